// Windows that open by themselves when it is their turn, and posters: those that advertise an activity over the mansion.
import { ISync } from '../../api/event/ISync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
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
import { GuideWeak } from '../new_guide/GuideWeak';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import type { SeenMark } from '../utils/seenMarks';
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

/** By kind: the login in which the poster takes part in the turns, and whether it has had its turn. */
const offers = new Map<E_MutualExclusionWnd, { readonly login: object; isShown: boolean }>();

/**
 * Offers the poster once, in the first turn that finds the player at home with the activities' button before him. Offers that
 * have not had their turn do not add up.
 */
export function offerPoster(
  wnd: WndClass<Poster>,
  { kind, activity, feature = E_GameFeature.AllActivity, mark }: Pick<PosterInfo, 'kind' | 'activity' | 'feature' | 'mark'>,
): void {
  const last = offers.get(kind);
  if (last?.login === WndMgr.gameRunNode) {
    last.isShown = false;
    return;
  }
  const offer = { login: WndMgr.gameRunNode, isShown: false };
  offers.set(kind, offer);
  const isDue = (): boolean =>
    !GameParamUtils.isAuditingVersion &&
    !offer.isShown &&
    FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, feature) &&
    pages.mansion.isOnTop() &&
    SDActivity.isCanShow(MyServer.sdPlayer, activity) &&
    !mark.isResting &&
    isButtonThere();
  onTurn(kind, isDue, () => {
    offer.isShown = true;
    WndMgr.push(wnd);
  });
}

function isButtonThere(): boolean {
  const answer = [false];
  ISync.dispatch(E_SyncEvent.MansionActivityBtnVisible, answer);
  return answer[0];
}
