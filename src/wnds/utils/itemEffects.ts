// Small effects that make a gain visible, and the drifting background of panels.
import { MathUtils } from '../../api/math/MathUtils';
import { type ColorLike, Label } from '../../api/nodes/label/Label';
import { MyImage } from '../../api/nodes/MyImage';
import { MyNode } from '../../api/nodes/MyNode';
import { GlowOuterUtils } from '../../api/nodes/shader/GlowOuterUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { animate, Color, Layout, type Point, type SceneNode } from '../../engine';
import { E_BIZVenueType } from '../../shared/enums';
import { VenueBgScrollLayer } from '../kit/VenueBgScrollLayer';
import { resIcon } from './GameIconUtils';

const TEXT = 0xffffea;
const OUTLINE = 0x291405;
const RISE_SECONDS = 0.618;

/** Fill and marks of each hall. */
const HALLS: Partial<Record<E_BIZVenueType, readonly [fill: number, marks: number]>> = {
  [E_BIZVenueType.FightHall]: [0xdfd3b8, 0xd3c7ae],
  [E_BIZVenueType.GravityChamber]: [0x95a7b5, 0x8cadb4],
  [E_BIZVenueType.AbilityChamber]: [0xbeb6de, 0xbfabcc],
  [E_BIZVenueType.Bathroom]: [0xe5d0b5, 0xdec3b1],
  [E_BIZVenueType.TherapyRoom]: [0xdeb6ce, 0xd5aac4],
};

/**
 * An icon flies from one node to another. With a side it swings out, to the right for odd ones and to the left for even ones, 0 being
 * either; the target then swells and comes back to `scale`. With a negative side the icon flies straight, and the scale is its own.
 */
export function flyToUI(start: SceneNode, target: SceneNode | null, icon: string, delayMs = 0, seconds = 1, side = 0, scale = 1): void {
  if (!target) {
    ApiUtils.logError('没有指定位置');
    return;
  }
  if (side < 0) {
    const flying = takeOff(start, target, icon);
    flying.scale = scale;
    const end = (): unknown => flying.destroy();
    animate(flying, [{ set: { opacity: 255 } }, { to: { x: 0, y: 0 }, in: seconds }, { to: { opacity: 0 }, in: 0.1 }, end]);
    return;
  }
  const direction = (side || MathUtils.random(1, 2)) % 2 ? 1 : -1;
  const out = (min: number, max: number): number => direction * (20 + MathUtils.random(min, max));
  const swing = [
    { x: out(100, 150), y: 10 },
    { x: out(120, 170), y: 168 },
  ] as const;
  flyInArc(start, target, icon, swing, delayMs / 1000, seconds - 0.2, scale);
}

/** Along a curve that these points, seen from the start, pull out; the target then swells and comes back to `scale`. */
export function flyInArc(
  start: SceneNode,
  target: SceneNode,
  icon: string,
  swing: readonly [Point, Point],
  delay: number,
  seconds: number,
  scale = 1,
): void {
  const flying = takeOff(start, target, icon);
  const { x, y } = flying;
  const [a, b] = swing;
  const curve = [
    { x: x + a.x, y: y + a.y },
    { x: x + b.x, y: y + b.y },
    { x: 0, y: 0 },
  ] as const;
  const arrive = (): void => {
    animate(target, [
      { to: { scale: 1.2 }, in: 0.2 },
      { to: { scale }, in: 0.2 },
    ]);
    flying.destroy();
  };
  animate(flying, [delay, { set: { opacity: 255 } }, { curve, in: seconds }, { to: { opacity: 0 }, in: 0.1 }, arrive]);
}

function takeOff(start: SceneNode, target: SceneNode, icon: string): SceneNode {
  const { x, y } = NodeUtils.coverNodePos(start, target);
  const flying = new MyImage(icon).pos(x, y);
  flying.opacity = 1;
  target.addChild(flying, 99);
  return flying;
}

/** Stars light up in the area until its timers are cleared. */
export function showBlinkStar(template: SceneNode, area: SceneNode, periodMs = 800): void {
  ITimer.loop(periodMs || 800, area, () => {
    const { x, y, width, height } = area;
    const star = NodeUtils.instantiate(template);
    star.active = true;
    star.x = MathUtils.random(x - width / 2, x + width / 2);
    star.y = MathUtils.random(y - height / 2, y + height / 2);
    area.parent?.addChild(star, 2);
    animate(star, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, 0.3, () => star.destroy()]);
  });
}

/** "+value" rises from the node. */
export function showAddEffect(node: SceneNode | null, _resId: number, value: number | string, size = 32, anchorX = 0.5, rise = 10): void {
  if (node) riseFrom(node, new Label(`+${value}`, TEXT, size || 32, 3, OUTLINE, anchorX), 0, rise);
}

/** The same with the icon of the resource. */
export function showAddIconEffect(
  node: SceneNode | null,
  resId: number,
  value: number | string,
  iconScale = 1,
  size = 32,
  offsetY = 0,
): void {
  if (!node) return;
  const row = new MyNode();
  row.add(Layout, { direction: 'row', resize: 'container', gapX: 10 });
  const icon = new MyImage(resIcon(resId));
  icon.scale = iconScale || 1;
  row.addChild(icon);
  row.addChild(new Label(`+${value}`, TEXT, size || 32, 3, OUTLINE, 0));
  riseFrom(node, row, offsetY, 20);
}

function riseFrom(node: SceneNode, shown: MyNode, offsetY: number, rise: number): void {
  shown.pos(node.anchorX === 0 ? node.x + node.width / 2 : node.x, node.y + node.height / 2 + offsetY);
  node.parent?.addChild(shown);
  animate(shown, [{ by: { y: rise }, in: RISE_SECONDS, ease: 'expoOut' }, () => shown.destroy()]);
}

/** Buttons that lead to something new glow. */
export function showBtnLightOut(button: SceneNode): void {
  GlowOuterUtils.show(button, new Color(255, 214, 90), 0.1, 0.8, true, 700, 0.1, 0.15);
}

/** Lets the pictures of a hall drift behind a panel, or any others in the colours that are given. */
export function initBg(
  node: SceneNode,
  venue?: E_BIZVenueType | null,
  fill?: ColorLike | null,
  marks?: ColorLike | null,
  alpha?: number | null,
  image?: string | null,
): void {
  const hall = HALLS[venue ?? E_BIZVenueType.Mansion];
  const layer = new VenueBgScrollLayer(hall?.[0] ?? fill ?? undefined, hall?.[1] ?? marks ?? undefined, image);
  layer.opacity = hall ? 255 : (alpha ?? 255);
  layer.height = node.height;
  node.addChild(layer);
}
