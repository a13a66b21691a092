// Windows that open by themselves when it is their turn, and posters: those that advertise an activity over the mansion.
import { ISync } from '../../api/event/ISync';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import {
  E_GameFeature,
  type E_JumpType,
  type E_MutualExclusionWnd,
  type E_ServerActivityType,
  E_SyncEvent,
  E_WeakGuideFromType,
} from '../../shared/enums';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { SeenMark, seenMarks } from '../utils/seenMarks';
import { WndUtils } from '../utils/WndUtils';
import { countDown } from './countDown';
import { restBox } from './restBox';

/** Until the next login, opens something in each turn of its kind in which it is due. */
export function onTurn(kind: E_MutualExclusionWnd, isDue: () => boolean, open: () => unknown): void {
  ISync.on(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndMgr.gameRunNode, (turn) => {
    // A feature's hand is shown only once, and any window that closes ends it.
    const isLed = GuideWeak.inGuide && GuideWeak.guideFromType === E_WeakGuideFromType.Client;
    if (turn === kind && !isLed && !WndUtils.isHaveWndOrNodeInStack() && isDue()) open();
  });
}

/** What opens by itself takes no tap that was meant for something else. */
const PROTECTED_MS = 1000;

export function holdTaps(): void {
  const blocker = WndMgr.makeBlocker('held_taps');
  WndMgr.baseLayer.addChild(blocker, WndMgr.getZOrderIndex(E_WndPriority.PlayerGuide, 10));
  ITimer.once(PROTECTED_MS, blocker, () => blocker.destroy());
}

// ---- what is for sale ----

/** With this main quest the first lessons are over. */
const LAST_TAUGHT_QUEST = 25;
/** The finger has rested for so long. */
const IDLE_MS = 2000;
const BETWEEN_SALES_MS = 10 * E_Timer.Minute;

/** Prices stay away from newcomers, and from lessons and battles. */
export function maySell(): boolean {
  if (GameParamUtils.isAuditingVersion || (SDFeature.getQuestDistance(MyServer.sdPlayer, LAST_TAUGHT_QUEST) ?? -1) >= 0) return false;
  const isBusy = [GuideMain.guideState.inGuide];
  ISync.dispatch(E_SyncEvent.IsInBossBattle, isBusy);
  return !isBusy[0];
}

/** Whether an offer would interrupt nothing: the player rests, nothing is pointed out to him, and the last offer is some time ago. */
export const isQuiet = (): boolean =>
  !seenMarks.sale.isResting &&
  !TouchEventCtrl.inTouching &&
  ITimer.getFrameTime() - TouchEventCtrl.lastTouchEventDispatchTime >= IDLE_MS &&
  !GuideWeak.inGuide &&
  GuideMain.isCalm() &&
  !WndUtils.isHaveWndOrNodeInStack() &&
  WndUtils.isCalm &&
  maySell();

/** Whether an offer may open at home that nobody has asked for. */
export const isSaleTime = (): boolean => pages.mansion.isOnTop() && isQuiet();

export function openSale(open: () => unknown): void {
  seenMarks.sale.value = ITimer.getServerTime() + BETWEEN_SALES_MS;
  open();
  holdTaps();
}

/** Like `onTurn`, for everything with a price: it waits for a moment in which it interrupts nothing. */
export const onSale = (kind: E_MutualExclusionWnd, isDue: () => boolean, open: () => unknown): void =>
  onTurn(
    kind,
    () => isDue() && isSaleTime(),
    () => openSale(open),
  );

// ---- posters ----

export interface PosterInfo {
  readonly kind: E_MutualExclusionWnd;
  readonly activity: E_ServerActivityType;
  readonly feature?: E_GameFeature;
  /** Where "btn_go" leads, unless `go` says something else. */
  readonly jump?: E_JumpType;
  /** Layout with "btn_close", "btn_go", "left_time" and "check_layout" with its "check". */
  readonly path: string;
  /** Rests until tomorrow when the player wants to see no more of it. */
  readonly mark: SeenMark;
}

export abstract class Poster extends PrefabUIWnd {
  protected abstract readonly info: PosterInfo;

  override init(): void {
    this.loadUIPrefab(this.info.path);
  }

  override initPrefabUI(): void {
    const { activity, mark } = this.info;
    this.click('btn_close', () => this.close());
    this.click('btn_go', () => this.go());
    countDown(this.need('left_time'), MyServer.sdPlayer.activityMgr.getActivityInfo(activity)?.endTime ?? 0, {
      text: (ms) => TimerUtils.getTimeDesc(ms, 6),
      over: '已结束',
      done: () => this.close(),
    });
    restBox(this.need('check_layout'), mark);
  }

  protected go(): void {
    const { jump } = this.info;
    if (jump) JumpPageUtils.storePage(jump, 0, (ok) => ok && this.close());
  }
}

/** By kind: the login in which the poster takes part in the turns. */
const offeredIn = new Map<E_MutualExclusionWnd, object>();

/** Offers the poster once a day, when the player is at home with the activities' button before him. */
export function offerPoster(
  wnd: WndClass<Poster>,
  { kind, activity, feature = E_GameFeature.AllActivity, mark }: Pick<PosterInfo, 'kind' | 'activity' | 'feature' | 'mark'>,
): void {
  if (offeredIn.get(kind) === WndMgr.gameRunNode) return;
  offeredIn.set(kind, WndMgr.gameRunNode);
  const shown = new SeenMark(`poster_shown_${kind}_`);
  const isDue = (): boolean =>
    !shown.isResting && !mark.isResting && isUnlocked(feature) && SDActivity.isCanShow(MyServer.sdPlayer, activity) && isButtonThere();
  onSale(kind, isDue, () => {
    shown.restToday();
    WndMgr.push(wnd);
  });
}

function isButtonThere(): boolean {
  const answer = [false];
  ISync.dispatch(E_SyncEvent.MansionActivityBtnVisible, answer);
  return answer[0];
}
