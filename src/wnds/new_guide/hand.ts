// The hand that points at things: on which side of a thing it lies, and how it taps.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { animate, Passing, type Point, Prefab, SceneNode, stopMotions, Vector2 } from '../../engine';

/** Left of a thing the picture is as it was drawn, pointing right. */
const SIDES = [
  { x: -1, y: 0, angle: 0, flip: 1 },
  { x: 0, y: -1, angle: 90, flip: 1 },
  { x: 1, y: 0, angle: 0, flip: -1 },
  { x: 0, y: 1, angle: 90, flip: -1 },
];

const point = new Vector2();

export interface HandPlace {
  /** Degrees: 0 left of the thing, 90 below, 180 to the right, 270 above. */
  readonly angle: number;
  /** Beside the thing instead of on its middle. */
  readonly outside: boolean;
  readonly scale: number;
}

/** Puts the hand at a thing of this size whose middle is given. The hand's own scale turns along when `scaled`. */
export function placeHand(
  hand: SceneNode,
  middle: Point,
  size: { width: number; height: number },
  place: HandPlace,
  scaled: boolean,
): void {
  const quarter = ((place.angle % 360) + 360 + 45) % 360;
  const { x, y, angle, flip } = SIDES[Math.floor(quarter / 90)];
  const reach = (hand.width / 2) * (scaled ? 1 : place.scale);
  hand.x = middle.x + x * (reach + (place.outside ? size.width / 2 : 0));
  hand.y = middle.y + y * (reach + (place.outside ? size.height / 2 : 0));
  hand.angle = angle;
  hand.scaleX = flip * (scaled ? place.scale : 1);
  hand.scaleY = scaled && angle ? hand.scaleX : Math.abs(hand.scaleX);
}

/** By template: a hand is set anew for each step of a lesson. */
const ripples = new WeakMap<SceneNode, Passing>();

function ripplesOf(template: SceneNode): Passing {
  const known = ripples.get(template);
  if (known) return known;
  const made = new Passing(
    () => assign(NodeUtils.instantiate(template), { active: true }),
    () => [{ set: { scale: 0, opacity: 255 } }, { to: { scale: 1.2, opacity: 64 }, in: 1 }],
  );
  ripples.set(template, made);
  return made;
}

/** Starts the hand below the root anew: it comes, taps a few times, goes, and comes again. */
export function resetHandTween(root: SceneNode, hasRipples: boolean, scale = 1): void {
  const hand = NodeUtils.need(root, 'hand');
  const template = NodeUtils.need(root, 'hand_light');
  const tap = (): void => {
    if (!hasRipples || !hand.activeInHierarchy || !template.parent) return;
    assign(ripplesOf(template).show(template.parent, 0, template.zIndex), { x: template.x, y: template.y });
  };
  const far = { x: -61.8 * scale, scale: 1.1 * scale };
  const near = { x: 0, scale };
  const press = [{ to: { x: -30 * scale, scale: 1.05 * scale }, in: 0.3 }, { to: near, in: 0.3 }, tap];
  const twice = [0.8, ...press, ...press];
  template.active = false;
  stopMotions(hand);
  animate(
    hand,
    [
      { set: { ...far, opacity: 255 } },
      { to: near, in: 0.618 },
      tap,
      ...press,
      ...twice,
      ...twice,
      0.8,
      { to: { ...far, opacity: 0 }, in: 0.618 },
      2,
    ],
    { times: Infinity },
  );
}

/** A hand of its own at a point of the target, drawn in `follow` when that is given. Whoever destroys it takes it away. */
export function addHandLight(
  target: SceneNode,
  x: number,
  y: number,
  angle: number,
  scale = 1,
  outside = false,
  dx = 0,
  dy = 0,
  follow: SceneNode | null = null,
): SceneNode {
  const holder = new SceneNode('guide_hand');
  const move = (): void => {
    if (follow) NodeUtils.coverNodePos(target, follow, { x, y }, point);
    else [point.x, point.y] = [x, y];
    [holder.x, holder.y] = [point.x, point.y];
  };
  (follow ?? target).addChild(holder);
  move();
  if (follow) ITimer.frameLoop(1, holder, move);
  Loader.loadRes('prefabs/new_guide/hand_and_light', 'prefab', (_error, prefab) => {
    if (!(prefab instanceof Prefab) || !holder.isValid) return;
    const made = NodeUtils.instantiate(prefab);
    holder.addChild(made);
    resetHandTween(made, true, scale);
    placeHand(NodeUtils.need(made, 'hand_bg'), { x: dx, y: dy }, target, { angle, outside, scale }, false);
  });
  return holder;
}
