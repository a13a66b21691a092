// How monsters go: the common ones fade, bosses are eaten away in round blobs that shrink.
import { MyMask } from '../../../api/nodes/MyMask';
import { ITimer } from '../../../api/timer/ITimer';
import { Ease } from '../../../api/tween/Ease';
import { assign } from '../../../api/utils/assign';
import { type SBDActor, SBDCircle, SBDDeadMask } from '../../../data/struct_battle';
import { random, type SceneNode } from '../../../engine';
import type { ActorShow } from './ActorShow';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { ShowActorUtils } from './ShowActorUtils';

/**
 * Plays the death of a monster on its tween node, as a plain fade or through a mask of circles
 * that shrink. For a boss the circles are laid out once, then redrawn smaller by a frame loop on
 * the world's timer until the time is up. The node needs its size before the mask is made, because
 * the circles are measured by it.
 */
const SMALL_BLOBS = 7;
const GOLDEN = 1.618;

export const DeadDisappearShow = {
  /** The node's anchor is its middle. */
  create(node: SceneNode, duration: number, width = node.width, height = node.height): SBDDeadMask {
    const mask = SBDDeadMask.create();
    assign(mask, { node, duration });
    const [a, b] = [width / 2, height / 2];
    const blob = (spread: number, size: number): void => {
      const circle = SBDCircle.create();
      circle.x = (random() - 0.5) * a * spread + a;
      circle.y = (random() - 0.5) * b * spread + b;
      circle.r = Math.max(a, b) * size;
      mask.circle.push(circle);
    };
    // One big blob near the middle: on a node 100 by 100 its centre lies within about 15 of 50,
    // and its radius is about 81.
    blob(1 / GOLDEN, GOLDEN);
    for (let i = 0; i < SMALL_BLOBS; i++) blob(1, 0.6 + 0.8 * random());
    return mask;
  },

  /** True when it is over; its owner destroys it then. */
  update(mask: SBDDeadMask, dt: number): boolean {
    mask.playTime += dt;
    const node = mask.node as SceneNode | null;
    // Checked before the division below, so a duration of 0 ends at once.
    if (mask.playTime >= mask.duration || !node?.isValid) return true;
    const left = Ease.expoIn((mask.duration - mask.playTime) / mask.duration);
    const shape = node.get(MyMask) ?? node.add(MyMask);
    // Without this the larger circles of the last frame would stay and hide the shrinking.
    shape.clearAll();
    for (const { x, y, r } of mask.circle) shape.addCircle(x, y, r * left);
    return false;
  },
};

/** For as long as the actor takes to die. */
export function playDefDeadAni(layer: BattleLogicLayer, show: ActorShow, { dead, monster, world }: SBDActor): void {
  const { tweenNode, sysNode } = show;
  show.isVanishing = true;
  if (!monster?.isBoss) {
    ShowActorUtils.animate(layer, tweenNode, [{ to: { opacity: 0 }, in: dead.aniPlayTime / 1000 }]);
    return;
  }
  // A mirrored actor has a negative scaleX: 120 wide at -1.5 gives 180.
  tweenNode.width = Math.abs((sysNode?.width ?? 0) * (sysNode?.scaleX ?? 1));
  tweenNode.height = (sysNode?.height ?? 0) * (sysNode?.scaleY ?? 1);
  const mask = DeadDisappearShow.create(tweenNode, dead.aniPlayTime);
  const step = (): void => {
    if (!DeadDisappearShow.update(mask, world.frameShowDt)) return;
    tweenNode.opacity = 0;
    mask.destroy();
    // The same timer as in `frameLoop`, or the step would run on with a destroyed mask.
    ITimer.clear(tweenNode, step, layer.worldTimer);
  };
  ITimer.frameLoop(1, tweenNode, step, null, layer.worldTimer);
}
