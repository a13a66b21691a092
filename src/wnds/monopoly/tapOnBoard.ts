import { Button } from '../../api/nodes/button/Button';
import type { Point, SceneNode } from '../../engine';

/** A finger that moves further drags the board. */
const TAP_RANGE = 16;

/** Makes a thing on the board a button from which the board can be dragged, too. */
export function tapOnBoard(node: SceneNode, onTap: (place: Point) => unknown): void {
  node.passTouches = true;
  Button.addDefaultListener(
    node,
    ({ x, y, startX, startY }) => {
      if (Math.hypot(x - startX, y - startY) < TAP_RANGE) onTap({ x, y });
    },
    'none',
  );
}
