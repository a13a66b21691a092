import type { MouseType, NodeMouse } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';
import { Vector2 } from '../core/Vector2';
import { platform } from '../platform/platform';
import type { PointerInput } from '../platform/types';
import { display } from '../render/Display';
import { Blocker } from '../ui/Blocker';
import { TargetTouch } from './TargetTouch';
import { mouseTarget, touchTargets } from './targets';

const place = new Vector2();

/** Brings fingers, mouse and wheel to the nodes of the running scene. All places are in world space. */
export class Input {
  /** The top of the running scene. */
  root: SceneNode | null = null;
  /** A finger has its touches, one for each target; none when it went down on nothing. */
  private readonly fingers = new Map<number, TargetTouch[]>();
  private hovered: SceneNode | null = null;

  /** How many fingers are down. */
  get held(): number {
    return this.fingers.size;
  }

  start(id: number, x: number, y: number, time = platform.now()): void {
    // The device may have lost the end of the last touch.
    this.end(id, x, y, false, time);
    if (!this.root) return;
    place.set(x, y);
    const isSeen = x >= 0 && y >= 0 && x <= display.width && y <= display.height;
    // Nobody means a thing that he can't see, but he may mean all that lies around a dialog.
    const targets = touchTargets(this.root, place).filter((target) => isSeen || target.get(Blocker));
    const touches = targets.map((target) => new TargetTouch(id, target, x, y, this.allTouches, time));
    this.fingers.set(id, touches);
    for (const touch of touches) touch.start();
  }

  move(id: number, x: number, y: number, time = platform.now()): void {
    for (const touch of this.fingers.get(id) ?? []) touch.move(x, y, time);
  }

  /** `isLifted`: by the player, not by an interruption. */
  end(id: number, x: number, y: number, isLifted = true, time = platform.now()): void {
    const touches = this.fingers.get(id);
    if (!touches) return;
    this.fingers.delete(id);
    for (const touch of touches) {
      touch.x = x;
      touch.y = y;
      touch.end(isLifted, time);
    }
  }

  /** A hidden page or a system message takes all fingers away. */
  endAll(): void {
    for (const [id, touches] of [...this.fingers]) this.end(id, touches[0]?.x ?? 0, touches[0]?.y ?? 0, false);
  }

  /** Each frame: targets that were switched off get the end of their touches now. */
  endHidden(): void {
    if (!this.fingers.size) return;
    for (const [id, touches] of this.fingers) {
      const left = touches.filter((one) => one.isOnScreen);
      if (left.length === touches.length) continue;
      this.fingers.set(id, left);
      for (const touch of touches) if (!left.includes(touch)) touch.end(false, platform.now());
    }
  }

  mouse(type: MouseType, x: number, y: number, button = 0, delta = 0): void {
    if (!this.root) return;
    place.set(x, y);
    const target = mouseTarget(this.root, place, type);
    if (target) this.tell(target, type, x, y, button, delta);
    if (type === 'mouse-move') this.hover(this.root, x, y);
  }

  /** What the screen reports. The left mouse button is a finger too. */
  readonly take = ({ kind, id, x: px, y: py, isMouse, button, delta, time }: PointerInput): void => {
    const { x, y } = display.toWorld({ x: px, y: py }, place);
    if (kind === 'wheel') this.mouse('wheel', x, y, button, delta);
    else if (kind === 'cancel') this.end(id, x, y, false, time);
    else {
      if (isMouse) this.mouse(`mouse-${kind}`, x, y, button);
      if (kind === 'move') this.move(id, x, y, time);
      else if (button !== 0) return;
      else if (kind === 'down') this.start(id, x, y, time);
      else this.end(id, x, y, true, time);
    }
  };

  private readonly allTouches = (): readonly TargetTouch[] => [...this.fingers.values()].flat().sort((a, b) => a.id - b.id);

  private hover(root: SceneNode, x: number, y: number): void {
    const now = mouseTarget(root, place.set(x, y), 'mouse-enter') ?? mouseTarget(root, place, 'mouse-leave');
    if (now === this.hovered) return;
    if (this.hovered?.isValid) this.tell(this.hovered, 'mouse-leave', x, y);
    this.hovered = now;
    if (now) this.tell(now, 'mouse-enter', x, y);
  }

  private tell(target: SceneNode, type: MouseType, x: number, y: number, button = 0, delta = 0): void {
    target.emit(type, { type, target, x, y, button, delta } satisfies NodeMouse);
  }
}

export const input = new Input();
