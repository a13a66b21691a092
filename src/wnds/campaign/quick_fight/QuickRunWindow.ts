// The run through an elite stage: each step costs energy and brings something, and the last mini boss is fought against the clock.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDSmallBossChapter } from '../../../data/excel';
import { MyServer, REQ_TOO_QUICK_MSG } from '../../../data/MyServer';
import { BattleRecordParam, GameReward, HeroMgr, HeroTeam } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BattleType, E_BDWorldEvent, E_LevelType, E_ResId } from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { teamKey } from '../../battle/formation/Formation';
import { NO_PICKS } from '../../battle/modes/launch';
import { pointWhile } from '../../battle/show/guideHand';
import { initBattleSpeedUpBtn } from '../../battle/ui/hud/speedButton';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { WndGetReward } from '../../com/WndGetReward';
import { fill } from '../../kit/fill';
import { follow, onChange } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { rewardsOf } from '../../kit/rewards';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT } from '../../new_guide/guideEvents';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { floatRewards } from '../floatRewards';
import { QuickForwardUICom, TO_FIGHT_QUICK_BOSS } from '../QuickForwardUICom';
import { E_StageKind, QuickForwardUIUtils } from '../QuickForwardUIUtils';
import { currentStop } from '../steps';
import { initSmallBossTimeout } from './bossTimeout';
import { initMoving, showBam } from './dash';
import { leadOn } from './leadOn';
import { initAutoForwardBtn, OneKeyForward, tryStateBattle } from './OneKeyForward';
import { QuickBattleLayer } from './QuickBattleLayer';
import { WndQuickFightBossInfo } from './WndQuickFightBossInfo';
import { WndQuickFightLose } from './WndQuickFightLose';
import { WndQuickFightWin } from './WndQuickFightWin';

const FORWARD = 'quick_fight_forward';
/** The impact is seen before the next step may begin. */
const SETTLE_MS = 400;
const POWER_AFTER_MS = 100;
const NOBODY = { monsterType: [], monsterNum: 0 };
const { Energy } = E_ResId;
const { isCanAutoForward, energyCost } = QuickForwardUIUtils;

export interface RunLook {
  /** Below "prefabs/". */
  readonly layout: string;
  /** Owner of the music. */
  readonly name: string;
  /** Said when a step is refused. */
  readonly refusal: string;
}

export abstract class QuickRunWindow extends QuickForwardUICom {
  /** From the answer for a step, or the challenge of the boss, until the stop is settled. */
  inMoving = false;
  playerLost = false;
  protected readonly leadsToRun = false;
  protected abstract readonly look: RunLook;
  private battleParam!: BattleRecordParam;
  private _battleLayer: QuickBattleLayer | null = null;
  private oneKey!: OneKeyForward;
  /** What the steps of a run that goes on by itself have brought so far. */
  private readonly oneKeyReward = GameReward.create();
  private needResetBattleLayer = false;
  private waitToGuideQuick = false;
  /** The clock runs in the first fight only. */
  private hasCounted = false;

  get battleLayer(): QuickBattleLayer | null {
    return this._battleLayer;
  }

  get nextFinalSmallBoss(): boolean {
    return MyServer.sdPlayer.chapter.miniBossFightIndex >= this.finalStop.goIndex;
  }

  private get finalStop(): CDSmallBossChapter {
    return this.chapterConfigList[this.chapterConfigList.length - 1];
  }

  /** The level that is run through where no parameters name one. */
  protected abstract get bossLevel(): number;

  /** The window keeps the parameters. */
  override init(param: BattleRecordParam | null = null, lift?: () => void): void {
    this.battleParam = param ?? BattleRecordParam.create({ chapterId: MyServer.sdPlayer.chapter.chapterId, bossLevel: this.bossLevel });
    Object.assign(this.battleParam, NO_PICKS, { playType: E_BattleType.Quick });
    this.initResLoadedCb(lift);
    this.resetBattleLayer();
    this.loadUIPrefab(this.look.layout);
  }

  override initPrefabUI(hud: SceneNode): void {
    AudioMgr.pushMusic(this.look.name, 'BGM_battle');
    hud.zIndex = 2;
    if (!this.initUI(hud)) return;
    this.oneKey = new OneKeyForward(this.need('one_key_bg'));
    initAutoForwardBtn(this.need('btn_auto_forward'));
    initMoving(this.need('moving_bg'));
    this.showButtons();
    this.initGoForwardBtn();
    this.initSmallBossBtn();
    this.watchTeam();
    this.settle(true);
  }

  // ---- the battle ----

  private resetBattleLayer(): void {
    this.needResetBattleLayer = false;
    this._battleLayer?.destroy();
    const layer = new QuickBattleLayer(this.battleParam);
    this._battleLayer = layer;
    this.addChild(layer, 1);
    // Battles end in the middle of a step.
    layer.world.on(E_BDWorldEvent.BossFightComplete, layer, (won) => ITimer.callLater(layer, () => (won ? this.win(layer) : this.lose())));
  }

  /** A new team takes its place at once, or at the next stop. */
  private watchTeam(): void {
    let team = teamKey();
    const compare = (): void => {
      this.needResetBattleLayer ||= team !== teamKey();
      team = teamKey();
      if (this.needResetBattleLayer && !this.inMoving) this.resetBattleLayer();
    };
    onChange(this, compare, HeroMgr, HeroTeam);
  }

  // ---- buttons ----

  private get hasEnergy(): boolean {
    return MyServer.sdPlayer.getRes(Energy) >= energyCost(E_LevelType.MiniBoss);
  }

  private showButtons(): void {
    const isElite = QuickForwardUIUtils.nextKind(E_StageKind.Elite) === E_StageKind.Elite;
    const mayAct = isElite && !this.inMoving && !this.playerLost;
    fill(this, { btn_go: mayAct && !this.nextFinalSmallBoss, btn_battle: mayAct && this.nextFinalSmallBoss });
    if (!isElite) fill(this, { one_key_bg: false });
  }

  private initGoForwardBtn(): void {
    const button = this.need('btn_go');
    fill(button, { '': () => this.go(), cost_res_num: `x${energyCost(E_LevelType.MiniBoss)}` });
    follow(button, () => void (button.gray = !this.hasEnergy), E_AsyncEvent.PlayerResUpdate);
    leadOn(FORWARD, button);
    // The story's hand leads to one step only.
    if (button.active && JumpPageUtils.jumpGuideState) JumpPageUtils.jumpNeedGuide = false;
    pointWhile(button, () => (tryStateBattle() ? this.oneKey.oneKeySelected : null), { outside: true });
  }

  private initSmallBossBtn(): void {
    const button = this.need('btn_battle');
    leadOn(FORWARD, button);
    fill(button, { '': () => this.challenge() });
    IAsync.on(TO_FIGHT_QUICK_BOSS, button, () => this.fight());
  }

  private showPower(isShown: boolean): void {
    ITimer.once(POWER_AFTER_MS, this.need('zhanli_bg'), () => fill(this, { zhanli_bg: isShown }));
  }

  // ---- from stop to stop ----

  private async go(): Promise<void> {
    const button = this.need('btn_go');
    GuideWeak.mayBeComplete(button);
    if (this.inMoving) return;
    if (!this.hasEnergy) {
      WndBuyResDialog.open(Energy);
      return;
    }
    const reply = await MyServer.deliver('battle/energy/UseEnergy', { levelType: E_LevelType.MiniBoss });
    if (this.destroyed) return;
    if (reply.isSucc) this.runToNextStop();
    else if (reply?.err.message === REQ_TOO_QUICK_MSG) {
      this.showButtons();
      return;
    } else this.refused();
    if (GuideLight.listenEventName !== FORWARD) return;
    this.waitToGuideQuick = true;
    ISync.dispatch(NEW_GUIDE_CLICK_EVENT, FORWARD, 1);
  }

  private refused(): void {
    SuspendTip.add(this.look.refusal);
    this.oneKey.set(false);
    this.settle(false);
    if (!this.hasEnergy) WndBuyResDialog.open(Energy);
  }

  private setOut(): void {
    this.inMoving = true;
    this.showButtons();
    this.showPower(false);
    fill(this, { moving_bg: true });
    AudioMgr.playEffect('quick_fight_sprint');
  }

  /** The server has moved the player on already. At the last stop the boss is still to be challenged. */
  private runToNextStop(): void {
    const stop = currentStop(this.chapterConfigList);
    const isFinal = this.nextFinalSmallBoss;
    this.setOut();
    this._battleLayer?.runTo(isFinal ? NOBODY : stop, () => {
      fill(this, { moving_bg: false });
      if (!isFinal) this.reach(stop);
      ITimer.once(SETTLE_MS, this, () => this.settle(false));
    });
  }

  private reach({ monsterNum, rewardItme, rewardNum }: CDSmallBossChapter): void {
    if (monsterNum > 0) {
      showBam(this.need('bam'));
      AudioMgr.playEffect('quick_fight_crash');
    }
    floatRewards(this, rewardsOf(rewardItme, rewardNum));
    // A window with them would halt a run that is to go all the way.
    if (!this.oneKey.oneKeySelected || isCanAutoForward()) return;
    for (const [i, id] of rewardItme.entries()) SDReward.addResNum(this.oneKeyReward, id, rewardNum[i]);
  }

  /** The player may act again, or the run goes on by itself; with `waits` only when the run before has asked for that. */
  private settle(waits: boolean): void {
    this.inMoving = false;
    if (this.needResetBattleLayer) this.resetBattleLayer();
    this.showButtons();
    if (this.waitToGuideQuick) ISync.dispatch(NEW_GUIDE_CLICK_EVENT, FORWARD, 2);
    this.waitToGuideQuick = false;
    const goesOn = this.oneKey.oneKeySelected && (!waits || QuickForwardUICom.nextInitAutoForward);
    QuickForwardUICom.nextInitAutoForward = false;
    if (goesOn && this.need('btn_go').active) {
      if (this.hasEnergy) {
        this.go();
        fill(this, { btn_go: false });
        return;
      }
      SuspendTip.add('体力不足，请补充体力！');
    }
    this.showPower(true);
    if (!SDReward.isEmpty(this.oneKeyReward)) {
      WndGetReward.open(this.oneKeyReward);
      SDReward.clear(this.oneKeyReward);
    } else if (goesOn && this.need('btn_battle').active) this.challenge();
  }

  // ---- the last mini boss ----

  private get isAuto(): boolean {
    return this.oneKey.oneKeySelected && isCanAutoForward();
  }

  private challenge(): void {
    ISync.dispatch(NEW_GUIDE_CLICK_EVENT, FORWARD);
    WndQuickFightBossInfo.open(this.finalStop, this.isAuto);
  }

  private fight(): void {
    const layer = this._battleLayer;
    if (!layer || this.inMoving) return;
    this.setOut();
    fill(this, { one_key_bg: false, 'btn_auto_forward?': false });
    initBattleSpeedUpBtn(this.need('btn_speed'), layer.world, tryStateBattle());
    layer.runToBoss(() => {
      fill(this, { moving_bg: false });
      if (!this.hasCounted) initSmallBossTimeout(layer, this.need('boss_timeout_bg'));
      this.hasCounted = true;
    });
  }

  /** The request does not name its stage, so it is never repeated: a win that was not heard of is fought again. */
  private async win({ world }: QuickBattleLayer): Promise<void> {
    world.stopRunLogic = true;
    const reply = await ask('battle/PassAutoLevel', {});
    if (this.destroyed) return;
    if (!reply) {
      SuspendTip.add('数据上报未成功，请检测网络！');
      this.beginAnew();
      return;
    }
    const bag = GameReward.create();
    SDReward.loadFromNet(bag, reply);
    WndQuickFightWin.open(this.finalStop, bag, this.isAuto);
    QuickForwardUICom.nextInitAutoForward = this.isAuto;
    bag.destroy();
  }

  private lose(): void {
    this.playerLost = true;
    WndQuickFightLose.open(() => this.beginAnew());
  }

  private beginAnew(): void {
    this.playerLost = false;
    this.needResetBattleLayer = true;
    fill(this, { btn_speed: false });
    this.settle(true);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    AudioMgr.popMusic(this.look.name);
    const done = super.destroy();
    this.battleParam.destroy();
    this.oneKeyReward.destroy();
    IAsync.dispatch(E_AsyncEvent.LeaveQuickFight);
    return done;
  }
}
