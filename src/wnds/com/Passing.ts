// What passes by below the top bar, whoever sends it. Short notices take turns, and whoever has waited longest is next. Lines that
// slide across the screen stand still meanwhile, out of sight, and then go on.
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import type { Tween } from '../../api/tween/Tween';
import type { SceneNode } from '../../engine';
import { GuideTip } from '../new_guide/GuideTip';
import { isFighting } from '../utils/RedPointUtils';
import { WndUtils } from '../utils/WndUtils';

interface Notice {
  /** Whether what else is on the screen leaves it its place. Until then others go first. */
  hasRoom(): boolean;
  /** It passes until its node is gone. Null when there is nothing left to tell. */
  show(): SceneNode | null;
}

interface Turn {
  readonly notice: Notice;
  node: SceneNode | null;
}

interface Line {
  readonly banner: SceneNode;
  readonly way: Tween;
}

const LOOK_MS = 100;
/** For so long lines go on between two notices. */
const BREATH_MS = 1000;

export class Passing {
  /** In the order in which they were asked for. */
  private static turns: Turn[] = [];
  private static lines: Line[] = [];
  private static current: Turn | null = null;
  private static freeSince = Number.NEGATIVE_INFINITY;
  /** Waits for nobody. */
  private static herald: SceneNode | null = null;

  /** Whatever else stands there steps aside. */
  static get isTaken(): boolean {
    return !!Passing.current?.node?.isValid || !!Passing.herald?.isValid;
  }

  /** All others wait until it has passed. */
  static letThrough(banner: SceneNode): void {
    Passing.herald = banner;
  }

  /** There is no dialog whose title would be covered, no head of a battle, and nothing to read of a lesson. */
  static get isViewClear(): boolean {
    return !WndMgr.isMasked && !isFighting() && !GuideTip.reaches(0);
  }

  /** Other than the lines of a screen they slide above all windows, and would cover what answers a tap. */
  static get hasRoomForNews(): boolean {
    return !Passing.isTaken && !SuspendTip.allTips.length && !WndUtils.isHaveWndOrNodeInStack() && Passing.isViewClear;
  }

  /** The notice will have its turn, one however often it is asked for until then. */
  static ask(notice: Notice): void {
    if (!Passing.turns.some((turn) => turn.notice === notice && !turn.node)) Passing.turns.push({ notice, node: null });
    Passing.start();
  }

  /** What a login had to tell ends with it, also what still waits. */
  static clear(): void {
    for (const { node } of Passing.turns.splice(0)) node?.destroy();
    for (const { banner } of Passing.lines.splice(0)) banner.destroy();
    Passing.herald?.destroy();
  }

  /** Nobody waits for the end of this notice: it may as well begin anew. */
  static isAlone(node: SceneNode): boolean {
    return Passing.current?.node === node && Passing.turns.length === 1 && !Passing.hasLine();
  }

  static addLine(banner: SceneNode, way: Tween): void {
    Passing.lines.push({ banner, way });
    Passing.start();
  }

  private static start(): void {
    ITimer.loop(LOOK_MS, Passing, Passing.look);
    Passing.look();
  }

  private static look(): void {
    Passing.turns = Passing.turns.filter(({ node }) => !node || node.isValid);
    Passing.lines = Passing.lines.filter(({ banner }) => banner.isValid);
    Passing.changeTurns();
    const { turns, lines, isTaken, hasRoomForNews } = Passing;
    for (const { banner, way } of lines) {
      const hasRoom = banner.parent === WndMgr.topLayer ? hasRoomForNews : !isTaken;
      if (banner.active === hasRoom) continue;
      banner.active = hasRoom;
      if (hasRoom) way.resume();
      else way.pause();
    }
    if (!turns.length && !lines.length) ITimer.clearAll(Passing);
  }

  private static changeTurns(): void {
    const { turns, current } = Passing;
    const fits = ({ notice }: Turn): boolean => !Passing.herald?.isValid && !WndUtils.isHaveWndOrNodeInStack() && notice.hasRoom();
    if (current && turns.includes(current) && fits(current)) return;
    if (current) Passing.freeSince = ITimer.getFrameTime();
    if (current?.node?.isValid) current.node.active = false;
    Passing.current = null;
    if (Passing.hasLine() && ITimer.getFrameTime() - Passing.freeSince < BREATH_MS) return;
    const next = turns.find(fits);
    if (!next) return;
    next.node ??= next.notice.show();
    if (next.node) next.node.active = true;
    else turns.splice(turns.indexOf(next), 1);
    Passing.current = next;
  }

  /** One would go on now. What passes on a covered screen takes nobody's place. */
  private static hasLine(): boolean {
    return Passing.isViewClear && Passing.lines.some(({ banner }) => banner.isValid && banner.parent?.activeInHierarchy);
  }
}
