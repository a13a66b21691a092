// The campaign: the idle battle with its weapon button, and around it the ways on.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { MyImage } from '../../api/nodes/MyImage';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Chapter } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_SyncEvent } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import type { BattleLayer } from '../battle/layers/BattleLayer';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { initActiveSkill } from '../battle/ui/hud/activeSkill';
import { WndTrans } from '../com/WndTrans';
import { addCopy } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { rewardsIn } from '../kit/rewards';
import { BgHangupBattleLayer } from './BgHangupBattleLayer';
import { floatRewards } from './floatRewards';
import { QuickForwardUICom } from './QuickForwardUICom';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';

/**
 * Shows the idle battle inside a window and puts the controls for moving on around it. The battle
 * lives in the shared BgHangupBattleLayer, which this window borrows: init starts the run and
 * holds its world, initPrefabUI releases it and takes the layer in, and destroy gives the layer
 * back. In between, events drive the window: a new world brings a fresh weapon button, and results
 * and rewards float over the battle. Progress in the chapter decides whether the ground for the
 * fight and the power box are shown.
 */
const ABOVE_ALL = 999;

export class WndBgHangupBattle extends QuickForwardUICom {
  protected readonly leadsToRun = true;
  /** The battle waits for its screen. */
  private held: HeldWorld | null = null;

  /**
   * Read anew on each use, because the layer or its battle can be missing or replaced while the
   * window stands.
   */
  get battleLayer(): BattleLayer | null {
    return BgHangupBattleLayer.instance?.battleLayer ?? null;
  }

  override init(lift?: () => void): void {
    BgHangupBattleLayer.startRun();
    // Held before the prefab starts to load, so that the battle does not run ahead of its
    // controls. This has to follow startRun, which comes before the layer is read.
    if (this.battleLayer) this.held = new HeldWorld(this.battleLayer.world, 'wait_boss_battle_ui_loaded');
    this.loadUIPrefab('ui/battle/bg_hangup/bg_hangup_ui');
    this.initResLoadedCb(lift);
  }

  override initPrefabUI(hud: SceneNode): void {
    AudioMgr.pushMusic('WndBgHangupBattle', 'BGM_battle');
    this.held?.release();
    this.showBattle();
    // The weapon button is tied to the battle it was made for, so another world needs a new one.
    ISync.on(E_SyncEvent.NewBgHangupWorld, this, () => this.showBattle());
    IAsync.on(E_AsyncEvent.BgHangupBattleResult, this, (won) => this.showResult(won));
    IAsync.on(E_AsyncEvent.BgHangupBattleGetReward, this, (_reply, chapterId, bossLevel) => this.showReward(chapterId, bossLevel));
    this.initUI(hud);
    fill(hud, { progress_ks_bg: false });
    // It carries the button for the fight, and is empty without.
    const isFightAhead = (): boolean => QuickForwardUIUtils.nextKind(E_StageKind.Normal) !== E_StageKind.Normal;
    follow(hud, () => fill(hud, { ground: isFightAhead() }), Chapter.TOTAL_EVENT_ID);
  }

  /** A run that goes all the way by itself is followed by the next one, up to the boss. */
  override takeFocus(): void {
    super.takeFocus();
    // With a WndTrans in the stack the flag is left as it is, so the next time the window gets the
    // focus it tries again.
    if (!QuickForwardUICom.nextInitAutoForward || WndMgr.isWindowsInStack(WndTrans)) return;
    // Only an elite stage ahead starts the next run, and the flag stays set for the one after.
    // Anything else, such as a boss or the end of the campaign, stops the chain.
    if (QuickForwardUIUtils.nextKind(E_StageKind.Normal) === E_StageKind.Elite) ITimer.callLater(this, this.gotoRun);
    else QuickForwardUICom.nextInitAutoForward = false;
  }

  /** After another battle there is none for a moment. */
  private showBattle(): void {
    BgHangupBattleLayer.instance?.showInWnd(this);
    const box = this.need('release_skill_box');
    // Emptied before the check below, so the button of the former battle goes even when the new
    // one has no player or no weapon.
    box.clearChildren();
    if (!this.battleLayer?.world.ctrlPlayer?.player.weapon?.config) return;
    addCopy(box, this.need('release_skill'));
    initActiveSkill(this.battleLayer, box);
  }

  private showResult(won: boolean): void {
    const hint = new MyImage(`images/uis/battle/auto_fight/hint_${won ? 'win' : 'lose'}`);
    this.addChild(hint, ABOVE_ALL);
    // The hint removes itself once it has faded; otherwise each result would leave another image
    // on top of the window.
    animate(hint, [1, { to: { opacity: 32 }, in: 0.6 }, () => hint.destroy()]);
  }

  private showReward(chapterId: number, bossLevel: number): void {
    const stage = CEChapterAuto.getBossLevelLastSmallLevel(chapterId, bossLevel);
    if (!stage) return;
    // Passes a function instead of the layer, so that the battle can be looked up at the time it
    // is needed, not only now.
    floatRewards(this, rewardsIn(stage), () => this.battleLayer);
    AudioMgr.playEffect('quick_fight_get_reward');
  }

  /** Only a boss asks for it. */
  protected override initFightScore(): void {
    super.initFightScore();
    const box = this.need('zhanli_bg');
    const show = (): void => {
      const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
      // The chapter is read inside the callback, so the box appears or goes as the player moves
      // on.
      box.active = CEChapterAuto.getBossLevelLastSmallLevel(chapterId, bossLevel)?.gotoBossType === E_StageKind.Boss;
    };
    follow(box, show, Chapter.TOTAL_EVENT_ID);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // Needed for a window that is closed before its prefab has loaded, where initPrefabUI never
    // came to release the battle.
    this.held?.release();
    // The layer is shared, so it is sent back only if it still hangs on this window; another may
    // have taken it over. This must happen before super.destroy, while the layer is still a child
    // here.
    if (BgHangupBattleLayer.instance?.parent === this) BgHangupBattleLayer.instance.hideToBg();
    AudioMgr.popMusic('WndBgHangupBattle');
    return super.destroy();
  }
}
