// Windows that open by themselves take turns: one is up at a time, and while none is, each kind is asked in its order
// whether it has something to show. Whoever comes back meets only a few before he does something himself.
import { ISync } from '../../api/event/ISync';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import type { SceneNode } from '../../engine';
import { E_MutualExclusionWnd, E_SyncEvent } from '../../shared/enums';
import { GuideMain } from '../new_guide/GuideMain';
import { pages } from './pages';

const TURN_MS = 100;
/** A kind that waits for its data is asked again for so long, then the others go on. */
const PATIENCE_MS = 5000;
/** So many windows greet the player; the others keep their turns until he has done something himself. */
const GREETINGS = 2;
const CALM_MS = 60_000;
/** What the last greeting has brought comes before the next one. */
const BETWEEN_GREETINGS_MS = 800;
/** The touch that closes a window is none of the player's own. */
const CLOSING_MS = 300;

export class WndUtils {
  /** Development: the shop whose parcel opens without the server; 0 for none. */
  static GUIDE_DEBUG_BUILD_BUILDING_ID = 0;
  private static readonly wnds: Wnd[] = [];
  private static readonly nodes: SceneNode[] = [];
  /** Raised by a kind whose turn came while its data is on its way: it is asked again. */
  static checkMutualExclusionWndPauseCount = 0;

  private static kind = E_MutualExclusionWnd.None;
  private static waitingSince = 0;
  // How this login has begun: the player is at home, his income was shown, so many windows have greeted him, and he has
  // touched something else than them.
  private static isBack = false;
  /** Lessons wait for it, too. */
  static isPaid = true;
  private static greetings = 0;
  private static hasActed = true;
  private static wasBusy = false;
  /** When one of them was last up. */
  private static calmSince = Number.NEGATIVE_INFINITY;

  /** Windows of this sort that are open. They add themselves; whoever is gone leaves by itself. */
  static get existWndList(): Wnd[] {
    return dropGone(WndUtils.wnds);
  }

  /** Likewise nodes, such as the icon of a new feature on its way to its button. */
  static get nodeList(): SceneNode[] {
    return dropGone(WndUtils.nodes);
  }

  static isHaveWndOrNodeInStack(): boolean {
    return WndUtils.existWndList.length > 0 || WndUtils.nodeList.length > 0;
  }

  /** For windows that open by themselves beside the turns. */
  static get mayOpen(): boolean {
    return !WndUtils.isHaveWndOrNodeInStack() && (WndUtils.hasActed || (WndUtils.isPaid && WndUtils.greetings < GREETINGS));
  }

  /** For offers: the last window that opened by itself is some time ago. */
  static get isCalm(): boolean {
    return WndUtils.hasActed && ITimer.getFrameTime() - WndUtils.calmSince >= CALM_MS;
  }

  /** Begins the turns of this login. */
  static init(): void {
    WndUtils.kind = E_MutualExclusionWnd.None;
    WndUtils.checkMutualExclusionWndPauseCount = 0;
    WndUtils.isBack = WndUtils.isPaid = WndUtils.hasActed = WndUtils.wasBusy = false;
    WndUtils.greetings = 0;
    ITimer.loop(TURN_MS, WndMgr.gameRunNode, WndUtils.offerTurn);
  }

  /** His income has been found, perhaps long after the login has begun: it is next, and greets him anew. */
  static payNext(): void {
    WndUtils.kind = E_MutualExclusionWnd.None;
    WndUtils.checkMutualExclusionWndPauseCount = 0;
    WndUtils.greetings = 0;
  }

  private static offerTurn(): void {
    const now = ITimer.getFrameTime();
    const isBusy = WndUtils.isHaveWndOrNodeInStack();
    if (isBusy && !WndUtils.wasBusy) WndUtils.greetings++;
    WndUtils.wasBusy = isBusy;
    // What came by behind the loading screen begins anew.
    if (!WndUtils.isBack && pages.mansion.isOnTop()) {
      WndUtils.isBack = true;
      WndUtils.greetings = 0;
      WndUtils.kind = E_MutualExclusionWnd.None;
      WndUtils.checkMutualExclusionWndPauseCount = 0;
      WndUtils.calmSince = now;
    }
    if (isBusy || (!WndUtils.hasActed && GuideMain.isPopupOpen())) WndUtils.calmSince = now;
    const { lastTouchEventDispatchTime: touched } = TouchEventCtrl;
    WndUtils.hasActed ||= WndUtils.isBack && touched - WndUtils.calmSince > CLOSING_MS;
    const isGreeted = WndUtils.greetings >= GREETINGS || (WndUtils.greetings > 0 && now - WndUtils.calmSince < BETWEEN_GREETINGS_MS);
    if (isBusy || (!WndUtils.hasActed && isGreeted)) return;
    const isWaiting = WndUtils.checkMutualExclusionWndPauseCount > 0 && now - WndUtils.waitingSince < PATIENCE_MS;
    if (!isWaiting) {
      WndUtils.isPaid ||= WndUtils.isBack && WndUtils.kind === E_MutualExclusionWnd.OfflineReward;
      WndUtils.kind = (WndUtils.kind + 1) % E_MutualExclusionWnd.EnumCount || E_MutualExclusionWnd.None + 1;
      WndUtils.waitingSince = now;
    }
    WndUtils.checkMutualExclusionWndPauseCount = 0;
    ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndUtils.kind);
  }
}

function dropGone<T extends object>(list: T[]): T[] {
  for (let i = list.length - 1; i >= 0; i--) if (ApiUtils.isDestroyed(list[i])) list.splice(i, 1);
  return list;
}
