/*
 * Flies a picture at steady speed towards a target, measuring the remaining way anew in each frame
 * and scaling the picture to fit on arrival. The callback gets 0 at the start and 1 at the end,
 * even when nothing can fly.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { Align, Blocker, SceneNode, Vector2 } from '../../engine';
import { WndUtils } from './WndUtils';

const ABOVE_ALL = 999;

/** Moves a picture into the layer and on to the target, which may move itself. Meanwhile nothing there can be touched. */
export function flyIcon(layer: SceneNode, icon: SceneNode | null, target: SceneNode, ms: number, progress: (phase: 0 | 1) => void): void {
  progress(0);
  if (!icon?.isValid || !layer.isValid || !target.isValid) {
    progress(1);
    return;
  }
  const blocker = new SceneNode('fly_blocker');
  blocker.width = layer.width * 10;
  blocker.height = layer.height * 10;
  blocker.add(Blocker);
  layer.addChild(blocker, ABOVE_ALL);
  // Taken before the icon changes its parent, which would shift it on screen.
  const place = NodeUtils.coverNodePos(icon, layer);
  icon.get(Align)?.destroy();
  layer.addChild(icon, ABOVE_ALL);
  icon.x = place.x;
  icon.y = place.y;
  // While the icon lives, WndUtils gives no window its turn.
  WndUtils.nodeList.push(icon);

  const goal = NodeUtils.coverNodePos(target, layer);
  const way = goal.sub(place).length();
  const fit = Math.min((target.width * target.scaleX) / icon.width, (target.height * target.scaleY) / icon.height);
  const endScale = Number.isFinite(fit) ? fit : 1;
  const left = new Vector2();
  ITimer.frameLoop(1, icon, () => {
    const step = (way / ms) * ITimer.frameDt;
    if (target.isValid) NodeUtils.coverNodePos(target, layer, undefined, goal).sub(icon, left);
    const distance = left.length();
    // Ending within one step prevents overshooting, and dividing by a zero distance below.
    if (!target.isValid || distance <= step) {
      icon.destroy();
      blocker.destroy();
      progress(1);
      return;
    }
    icon.x += (left.x / distance) * step;
    icon.y += (left.y / distance) * step;
    // With an end scale of 0.5, half the way left gives 0.75.
    icon.scale = endScale + ((1 - endScale) * distance) / way;
  });
}
