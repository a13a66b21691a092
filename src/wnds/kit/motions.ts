// Motions that many screens share.
import { animate, type SceneNode, stopMotions } from '../../engine';

/** Turns for ever, as the light behind something precious does. */
export const turn = (node: SceneNode, secondsPerTurn = 5): unknown =>
  animate(node, [{ by: { angle: -360 }, in: secondsPerTurn }], { times: Infinity });

/** Floats from its place to this height above it and back, for ever. */
export const float = (node: SceneNode, height: number, seconds: number, delay = 0): unknown =>
  animate(node, [delay, () => void bob(node, height, seconds)]);

const bob = (node: SceneNode, height: number, seconds: number): unknown =>
  animate(
    node,
    [
      { by: { y: height }, in: seconds },
      { by: { y: -height }, in: seconds },
    ],
    { times: Infinity },
  );

/** Shows the node for a while, then lets it fade. Begun anew it stays as long again. */
export function flash(node: SceneNode, seconds: number): void {
  stopMotions(node);
  node.active = true;
  const end = (): void => {
    node.active = false;
    node.opacity = 255;
  };
  animate(node, [{ set: { opacity: 255 } }, seconds, { to: { opacity: 0 }, in: 0.5 }, end]);
}
