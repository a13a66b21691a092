// What the windows of the campaign have in common: where the player stands, what he has, and the ways on from there.

import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDSmallBossChapter } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZConfig, E_SyncEvent, E_TaskType } from '../../shared/enums';
import type { BattleLayer } from '../battle/layers/BattleLayer';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { WndTrans } from '../com/WndTrans';
import { BIZUiLayerUtils } from '../hud/BIZUiLayerUtils';
import { addEntry } from '../hud/entry';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GuideMain } from '../new_guide/GuideMain';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, unname, wayToMansion, weakNode } from '../new_guide/guideNodes';
import { pages } from '../utils/pages';
import { BgHangupBattleLayer } from './BgHangupBattleLayer';
import { campaignEntries } from './entries';
import { beckon, GOTO_BOSS, initResBuy, initTop, payAndFightBoss, showFightKind } from './header';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';
import { initChapterProgress, stepsOfStage } from './steps';
import { WndBattleWanted } from './WndBattleWanted';

/** The player takes on the last mini boss of a stage, by himself or because the run goes on without him. */
export const TO_FIGHT_QUICK_BOSS = 'to_fight_quick_battle_boss';

declare module '../../api/event/events' {
  interface GameEvents {
    [TO_FIGHT_QUICK_BOSS]: [isAuto: boolean];
  }
}

const SIDE_GROUPS = ['left_top_btn', 'right_top_btn', 'right_bottom_btn'];

export abstract class QuickForwardUICom extends PrefabUIWnd {
  /** The next run goes on by itself from its first stop. */
  static nextInitAutoForward = false;

  override fullScreen = true;
  /** The stops on the way to the stage's last mini boss. */
  protected chapterConfigList: readonly CDSmallBossChapter[] = [];
  private heldForBoss: HeldWorld | null = null;

  abstract get battleLayer(): BattleLayer | null;
  /** Whether "fight_boss_btn" leads to the run of an elite stage, too. */
  protected abstract readonly leadsToRun: boolean;

  constructor() {
    super();
    ISync.on(E_SyncEvent.IsInAutoBattle, this, (answer) => void (answer[0] = true));
  }

  /** False when the tables don't know the stage: the player is sent home. */
  protected initUI(hud: SceneNode): boolean {
    BIZUiLayerUtils.initMainTaskInfo(hud);
    BIZUiLayerUtils.loadCleanButton(this, ...['top_bg', 'btn_back', ...SIDE_GROUPS].map((name) => this.need(name)));
    this.chapterConfigList = stepsOfStage();
    if (!this.chapterConfigList.length) {
      pages.mansion.open();
      this.close();
      SuspendTip.add('载入关卡配置信息异常');
      return false;
    }
    for (const entry of campaignEntries) addEntry(hud, entry);
    IAsync.on(TO_FIGHT_QUICK_BOSS, hud, () => this.hideSideGroups());
    this.initBackBtn();
    initTop(this.need('top_bg'));
    initResBuy(this.need('energy_bg'));
    initChapterProgress(this.need('progress_ks_bg'), this.chapterConfigList);
    this.initFightScore();
    this.initFightBossBtn();
    ITimer.loop(E_Timer.Second, this, this.tellNews);
    return true;
  }

  /** For good, and only where the fight takes place: a window beneath is needed again afterwards. */
  private hideSideGroups(): void {
    if (this.leadsToRun) return;
    for (const group of SIDE_GROUPS.map((name) => this.need(name))) {
      group.active = false;
      // A quest's hand waits for what is hidden: it shall lead back instead.
      unname(group);
    }
  }

  private initBackBtn(): void {
    const button = this.need('btn_back');
    const told = ['leave_auto_fight', 'go_to_mansion_for_guide'].map((name) => guideNode(name, button));
    wayToMansion(button);
    this.click('btn_back', () => {
      for (const tell of told) tell();
      pages.mansion.open();
      this.close();
    });
  }

  protected initFightScore(): void {
    const box = this.need('zhanli_bg');
    const draw = (): void => fill(box, { score: StringUtils.getBigNumberShow(MyServer.sdPlayer.playerInfo.power) });
    follow(box, draw, E_AsyncEvent.AllUpdateShowNode);
  }

  private tellNews(): void {
    if (!WndMgr.isInTop(this) || GuideMain.isLeading()) return;
    if (!QuickForwardUIUtils.checkToOpenMeetingStar()) QuickForwardUIUtils.checkToOpenChapterGift();
  }

  // ---- on to a fight ----

  private initFightBossBtn(): void {
    const button = this.need('fight_boss_btn');
    const told = guideNode('enter_boss_battle', button);
    const draw = (): void => {
      const kind = QuickForwardUIUtils.nextKind(E_StageKind.Normal);
      const isBoss = kind === E_StageKind.Boss;
      const fight = (): void => {
        if (isBoss) {
          told();
          this.gotoFightBoss();
        } else this.gotoRun();
      };
      fill(button, { '': [isBoss || (kind === E_StageKind.Elite && this.leadsToRun), fight] });
      showFightKind(button, isBoss);
    };
    follow(button, draw, Chapter.TOTAL_EVENT_ID);
    weakNode(button, [E_TaskType.PassBossLevel], { angle: 270, outside: true });
    beckon(button);
  }

  protected gotoRun(): void {
    // It would win this very stage behind the curtain.
    BgHangupBattleLayer.instance?.destroy();
    WndTrans.open((lift) => pages.quickForward.open(null, lift), '挑战强敌');
  }

  private gotoFightBoss(): void {
    const stage = QuickForwardUIUtils.getChapterConfig(1);
    if (!stage) return;
    WndBattleWanted.open(stage, async () => {
      const isPaid = await payAndFightBoss('踢馆赛');
      if (isPaid) QuickForwardUICom.nextInitAutoForward = false;
      // The idle battle ends by itself when another one begins.
      if (isPaid && !this.leadsToRun && this.battleLayer) this.heldForBoss = new HeldWorld(this.battleLayer.world, GOTO_BOSS);
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'enter_boss_battle_result', isPaid);
    });
  }

  override takeFocus(): void {
    super.takeFocus();
    this.heldForBoss?.release();
    this.heldForBoss = null;
  }

  /** Opens the curtain when screen and battle can be seen, or when that takes too long. */
  protected initResLoadedCb(lift: (() => void) | undefined): void {
    const since = ITimer.getFrameTime();
    const look = (): void => {
      const isReady = this.prefabUINodeLoaded && !!this.battleLayer?.activeInHierarchy;
      if (!isReady && ITimer.getFrameTime() - since < E_BIZConfig.TransWaitTime) return;
      ITimer.clear(this, look);
      lift?.();
    };
    ITimer.frameLoop(1, this, look);
  }
}
