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
  /** The finger that had rested goes on its way, or lifts. */
  released?: () => unknown;
  /** How far the finger may slip while it rests. */
  slip?: number;
}

/** Tells short presses from long ones, in place of what the node did before. */
export function onPress(node: SceneNode, { click, held, released, slip = SLIP }: Presses, transition: 'scale' | 'none' = 'scale'): void {
  let isHeld = false;
  let isDown = false;
  const rest = (touch: NodeTouch): void => {
    // With a wide `slip` the finger may have left meanwhile.
    isHeld = node.holds(touch) && held(touch) !== false;
  };
  const end = (): void => {
    ITimer.clear(node, rest);
    if (isDown && isHeld) released?.();
    isDown = false;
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
    ({ x, y, startX, startY }) => {
      if (Math.hypot(x - startX, y - startY) > slip) end();
    },
    end,
    end,
  );
}
