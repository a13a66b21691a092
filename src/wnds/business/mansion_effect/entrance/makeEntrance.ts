// Things of the map that lead somewhere. They are large, so a finger that drags over one moves the view instead.
import { Button } from '../../../../api/nodes/button/Button';
import { type NodeTouch, PressButton, type SceneNode } from '../../../../engine';
import { guideNode } from '../../../new_guide/guideNodes';
import { BIZCamera } from '../../common/BIZCamera';
import { MansionEffect } from '../MansionEffect';

/** On the screen, at any zoom. */
const STILL = 16.8;
const PRESSED = 1.02;
const REVEAL_MS = 618;

/** Lessons know it by the name, if it has one. What comes back brings it into view. */
export function makeEntrance(node: SceneNode, guideName: string | null, enter: () => unknown): () => void {
  const { scene } = MansionEffect.wnd;
  const reveal = (): void => MansionEffect.gotoTargetNode(node, 0, 0, REVEAL_MS);
  const report = guideName ? guideNode(guideName, node, reveal) : null;
  let isDrag = false;
  node.on('touch-start', () => (isDrag = false));
  node.on('touch-move', ({ x, y, startX, startY, dx, dy }: NodeTouch) => {
    const way = isDrag ? { x: dx, y: dy } : { x: x - startX, y: y - startY };
    isDrag ||= Math.hypot(way.x, way.y) >= STILL;
    if (isDrag) BIZCamera.touchMove(scene.toLocal({ x: startX, y: startY }), scene.venueActor, way);
  });
  Button.addDefaultListener(node, () => {
    if (isDrag) return;
    enter();
    report?.();
  });
  const button = node.get(PressButton);
  if (button) button.zoom = PRESSED;
  return reveal;
}
