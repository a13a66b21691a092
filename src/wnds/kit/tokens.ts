// Points that fly to the place where they are counted.
import { MathUtils } from '../../api/math/MathUtils';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { animate, type SceneNode } from '../../engine';
import { flyToUI } from '../utils/itemEffects';

const DELAYS = [0, 0.05, 0.1, 0.15, 0.2];

/** Five pictures, one after the other; the target swells with each. */
export function flyTokens(from: SceneNode, to: SceneNode, picture: string): void {
  for (const delay of DELAYS) fly(from, to, picture, delay);
}

/** The same on a wider arc, for icons of any size. */
export function flyIcons(from: SceneNode, to: SceneNode, icon: string, scale = 1): void {
  for (const delay of DELAYS) flyToUI(from, to, icon, delay * 1000, 0.8, 0, scale);
}

/** Swings out to either side. */
function fly(from: SceneNode, to: SceneNode, picture: string, delay: number): void {
  const { x, y } = NodeUtils.coverNodePos(from, to);
  const side = MathUtils.random(0, 1) ? 1 : -1;
  const swung = (): number => x + side * (20 + MathUtils.random(0, 10));
  const token = new MyImage(picture).pos(x, y);
  token.opacity = 1;
  to.addChild(token, 99);
  const curve = [
    { x: swung(), y },
    { x: swung(), y: y + 168 },
    { x: 0, y: 0 },
  ] as const;
  const arrive = (): void => {
    animate(to, [
      { to: { scale: 1.2 }, in: 0.2 },
      { to: { scale: 1 }, in: 0.2 },
    ]);
    token.destroy();
  };
  animate(token, [delay, { set: { opacity: 255 } }, { curve, in: 0.8 }, { to: { opacity: 0 }, in: 0.1 }, arrive]);
}
