import { Button } from '../../api/nodes/button/Button';
import { ITimer } from '../../api/timer/ITimer';
import type { NodeTouch, SceneNode } from '../../engine';

export const HOLD_MS = 300;
/** Further away the finger has begun to scroll, or to carry something. */
const SLIP = 5;

interface Presses {
  /** A short press. */
  click?: (touch: NodeTouch) => unknown;
  /** The finger has rested on the node. With `false` nothing came of it, and the press counts as a short one. */
  held: (touch: NodeTouch) => unknown;
  /** The finger goes on its way before it has rested. */
  left?: () => unknown;
  /** The finger that had rested goes on its way, or lifts. */
  released?: () => unknown;
  /** How far the finger may slip while it rests. */
  slip?: number;
}

const wayOf = ({ x, y, startX, startY }: NodeTouch): number => Math.hypot(x - startX, y - startY);

/** Tells short presses from long ones, in place of what the node did before. */
export function onPress(
  node: SceneNode,
  { click, held, left, released, slip = SLIP }: Presses,
  transition: 'scale' | 'none' = 'scale',
): void {
  let isHeld = false;
  let isDown = false;
  const rest = (touch: NodeTouch): void => {
    // With a wide `slip` the finger may have left meanwhile; at the edge the node has shrunk away from it.
    isHeld = (node.holds(touch) || wayOf(touch) <= SLIP) && held(touch) !== false;
  };
  const end = (): void => {
    ITimer.clear(node, rest);
    if (isDown && isHeld) released?.();
    isDown = false;
  };
  const leave = (): void => {
    if (isDown && !isHeld) left?.();
    end();
  };
  Button.setDefaultListener(
    node,
    (touch) => isHeld || click?.(touch),
    transition,
    (touch) => {
      isHeld = false;
      isDown = true;
      ITimer.once(HOLD_MS, node, rest, [touch]);
    },
    (touch) => {
      if (wayOf(touch) > slip) leave();
    },
    end,
    leave,
  );
}
