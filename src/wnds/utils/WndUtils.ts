// Windows that open by themselves take turns: one is up at a time, and while none is, each kind is asked in its order
// whether it has something to show. Whoever comes back meets only a few before he does something himself.
import { ISync } from '../../api/event/ISync';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import type { SceneNode } from '../../engine';
import { E_MutualExclusionWnd, E_SyncEvent } from '../../shared/enums';
import { GuideMain } from '../new_guide/GuideMain';
import { Greeting } from './Greeting';
import { pages } from './pages';

const TURN_MS = 100;
/** A kind that waits for its data is asked again for so long, then the others go on. */
const PATIENCE_MS = 5000;

export class WndUtils {
  /** Development: the shop that its lesson has built again, and whose parcel opens without the server; 0 for none. */
  static GUIDE_DEBUG_BUILD_BUILDING_ID = 0;
  private static readonly wnds: Wnd[] = [];
  private static readonly nodes: SceneNode[] = [];
  /** Raised by a kind whose turn came while its data is on its way: it is asked again. */
  static checkMutualExclusionWndPauseCount = 0;

  private static kind = E_MutualExclusionWnd.None;
  /** Whose turn comes in between. */
  private static next = E_MutualExclusionWnd.None;
  private static waitingSince = 0;
  /** Of this login. */
  private static greeting = new Greeting(true);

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
    return !WndUtils.isHaveWndOrNodeInStack() && WndUtils.greeting.mayOpen;
  }

  /** For offers. */
  static get isCalm(): boolean {
    return WndUtils.greeting.isCalm;
  }

  /** Lessons wait for it. */
  static get isPaid(): boolean {
    return WndUtils.greeting.isPaid;
  }

  /** Begins the turns of this login. */
  static init(): void {
    WndUtils.greeting = new Greeting();
    WndUtils.startOver();
    ITimer.loop(TURN_MS, WndMgr.gameRunNode, WndUtils.offerTurn);
  }

  /** His income has been found, perhaps long after the login has begun: it is next, and greets him anew. */
  static payNext(): void {
    WndUtils.greeting.restart();
    WndUtils.startOver();
  }

  /** For what answers a tap: its turn is the next, and then the others go on from where they were. */
  static giveNextTurn(kind: E_MutualExclusionWnd): void {
    WndUtils.next = kind;
  }

  private static startOver(): void {
    WndUtils.kind = E_MutualExclusionWnd.None;
    WndUtils.checkMutualExclusionWndPauseCount = 0;
  }

  private static offerTurn(): void {
    const { greeting } = WndUtils;
    const isBusy = WndUtils.isHaveWndOrNodeInStack();
    greeting.follow(isBusy, GuideMain.isPopupOpen(), GuideMain.guideState.inGuide);
    // What came by behind the loading screen begins anew.
    if (!greeting.isAtHome && pages.mansion.isOnTop()) {
      greeting.comeHome();
      WndUtils.startOver();
    }
    if (isBusy || !greeting.isNextDue) return;
    const turn = WndUtils.next || WndUtils.goOn();
    WndUtils.next = E_MutualExclusionWnd.None;
    ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, turn);
  }

  private static goOn(): E_MutualExclusionWnd {
    const { greeting } = WndUtils;
    const now = ITimer.getFrameTime();
    const isWaiting = WndUtils.checkMutualExclusionWndPauseCount > 0 && now - WndUtils.waitingSince < PATIENCE_MS;
    if (!isWaiting) {
      greeting.isPaid ||= greeting.isAtHome && WndUtils.kind === E_MutualExclusionWnd.OfflineReward;
      WndUtils.kind = (WndUtils.kind + 1) % E_MutualExclusionWnd.EnumCount || E_MutualExclusionWnd.None + 1;
      WndUtils.waitingSince = now;
    }
    WndUtils.checkMutualExclusionWndPauseCount = 0;
    return WndUtils.kind;
  }
}

function dropGone<T extends object>(list: T[]): T[] {
  for (let i = list.length - 1; i >= 0; i--) if (ApiUtils.isDestroyed(list[i])) list.splice(i, 1);
  return list;
}
