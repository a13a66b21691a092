// Points that fly to the place where they are counted.
import { MathUtils } from '../../api/math/MathUtils';
import type { SceneNode } from '../../engine';
import { flyInArc, flyToUI } from '../utils/itemEffects';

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
  const side = MathUtils.random(0, 1) ? 1 : -1;
  const out = (): number => side * (20 + MathUtils.random(0, 10));
  const swing = [
    { x: out(), y: 0 },
    { x: out(), y: 168 },
  ] as const;
  flyInArc(from, to, picture, swing, delay, 0.8);
}
