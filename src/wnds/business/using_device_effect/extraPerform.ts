// What the figure of a customer does on some types of device, beyond its action.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { type Point, SceneNode } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { addAni, addImage, bob, by, forever, once, point, put, type Step, swing, times, to } from '../scenery/props';
import type { DeviceUse } from './DeviceUse';

/**
 * Adds motion and extras to a customer's figure once it has loaded, looked up by device type in
 * `EXTRAS`. An extra gets the use, the holder that stands at the device and the figure inside it:
 * moving the holder takes the shadow along, moving the figure does not. Things placed outside the
 * holder are handed to the use or check whether it is over, because they would not vanish with the
 * holder. Timings come from `use.seconds` where a motion has to fill the use.
 */
type Extra = (use: DeviceUse, holder: SceneNode, figure: SceneNode) => unknown;

const t = E_BIZDeviceType;
const PICTURES = 'images/dynamic_icon/device_extra';
export const SKIPPING = '24_Tiaosheng';
const PADS = 5;

/**
 * Moves the holder in one stretch over the whole use, from where `at` put it to a goal worked out
 * from the device's size. On a balance beam 400 wide he goes from x 100 to x -180.
 */
const walkTo =
  (goal: (width: number, height: number) => Point): Extra =>
  ({ node, seconds }, holder) =>
    once(holder, to({ ...goal(node.width, node.height) }, seconds));

/**
 * The showers have no shadow, so the holder's first child is the figure itself.
 */
const shower =
  (y: number): Extra =>
  (use, holder) =>
    use.addAni(holder.children[0], 'xizao', 100, { y, scale: 1.5 });

/**
 * Steam and water go beside the holder, not into it, as its inverted mask would cut them away.
 * Their z-indexes lie 1 and 2 above his, which puts them in front.
 */
const soak: Extra = (use, { parent, x, y, zIndex }) => {
  if (!parent) return;
  use.addAni(parent, 'paowenquan', 250, { x: x - 10, y: y + 56, zIndex: zIndex + 2 });
  use.keep(addImage(parent, `${PICTURES}/paowenquan_1`, { x: x - 6, y: y + 44, zIndex: zIndex + 1 }));
};

/** Two rounds fill the use; a special training has no end that is known here. */
const box: Extra = ({ seat, seconds, actor }, holder) => {
  const side = seat ? -1 : 1;
  // Each leg takes a quarter of the use: in 20 seconds he goes out and back twice, 5 seconds a
  // leg. Seat 1 moves the opposite way.
  const round = [by({ x: 100 * side, y: 50 * side }, seconds / 4), by({ x: -100 * side, y: -50 * side }, seconds / 4)];
  if (actor.customer.specializedTrainingDeviceId > 0) forever(holder, ...round);
  else once(holder, times(2, ...round));
};

/** He rises, his thoughts run wild and then clear, and he sinks again: all within the use. */
const meditate: Extra = (use, holder, figure) => {
  const delay = MathUtils.random(1, 3);
  // Rise and descent take a second each and a bob counts as one. A use of 15 seconds with a delay
  // of 2 leaves 9 bobs and ends at 13; a very short use leaves none.
  const bobs = Math.max(Math.floor(use.seconds - 4 - delay), 0);
  const thoughts = put(figure, new SceneNode('thoughts'), { x: -30, y: 570 });
  const think = (): void => {
    addAni(thoughts, 'device/luanma', 200, { scale: 2.5 });
    // The timer may fire after the thoughts have been destroyed, hence the check inside.
    use.afterWorld(MathUtils.random(2000, 3000), () => {
      if (!thoughts.isValid) return;
      thoughts.clearChildren();
      addImage(thoughts, `${PICTURES}/minxiang`, { scale: 1.5 });
    });
  };
  once(figure, delay, by({ y: 30 }, 1), think, times(bobs, bob(-5, 0.5)), () => thoughts.destroy(), by({ y: -30 }, 1));
  // On this device the first child is the shadow. It shrinks as he rises and waits `bobs` seconds,
  // in step with the figure.
  once(holder.children[0], delay, to({ scale: 0.1 }, 1), bobs, to({ scale: 0.15 }, 1));
};

const skip: Extra = (use) => {
  // Customers who were given the other exercise need no rope.
  if (use.config.animationName !== SKIPPING) return;
  const arrive = (rope: Skeleton | null): void => {
    // The rope hangs on the device, at the spot and depth of the figure, so it must not be added
    // once the use is over.
    if (rope && !use.isOver) use.keep(put(use.node, rope, { x: -2, y: 55, scale: 0.23, zIndex: use.config.zIndex })).play(SKIPPING);
  };
  Skeleton.createAsync('customer/Tiaoshen/Tiaosheng', arrive, use.node);
};

/** Where a customer stands on a pad, from its anchor. */
export const onPad = ({ height }: SceneNode, level: number): Point => (level === 1 ? point(5, height + 10) : point(0, height / 2));

/** From pad to pad and back again, seen only at the two ends. He stays a child of each pad that he is seen on. */
const extraPerformByJson: Extra = (use, holder) => {
  const pads = Array.from({ length: PADS }, (_, k) => use.entry(k)).filter((pad) => !!pad);
  // The route needs all five pads; if one is missing he simply stays where he is.
  if (pads.length < PADS) return;
  // A flash, a quick fade and a turn while unseen, 0.3 seconds in all. Opacity stays 0 afterwards,
  // so the pads in between show nothing but flashes.
  const hop = (from: SceneNode, facing: number): Step[] => [
    () => {
      const { x, y } = onPad(from, use.level);
      addAni(from, 'device/flash_light', 70, { x, y, zIndex: 1 }, { isOnce: true, isWanted: () => !use.isOver });
      AudioMgr.playEffect('shunyi');
    },
    0.05,
    to({ opacity: 0 }, 0.05),
    0.1,
    to({ scaleX: facing }, 0.1),
  ];
  // Hops off the first four pads and reappears on the fifth, already turned for the way back. With
  // the pause at the start one crossing takes 1.7 seconds.
  const cross = (way: SceneNode[], facing: number): Step[] => [
    0.5,
    ...way.slice(0, -1).flatMap((pad) => hop(pad, facing)),
    () => put(way[PADS - 1], holder, { ...onPad(way[PADS - 1], use.level), opacity: 255, scaleX: -facing }),
  ];
  // The way back ends on the pad where the first one starts, so the loop closes without a jump.
  forever(holder, ...cross(pads, 1), ...cross(pads.toReversed(), -1));
};

const EXTRAS: Partial<Record<number, Extra>> = {
  [t.BoxingRing]: box,
  [t.MeditationMat]: meditate,
  [t.BalanceWood]: walkTo((width, height) => point(20 - width / 2, height / 4)),
  [t.WindArea]: walkTo((width, height) => point(width / 4, height / 2 + 50)),
  [t.ChasingArea]: walkTo((width, height) => point(30 - width / 2, height / 4 - 10)),
  [t.StandShower]: shower(120),
  [t.SitShower]: shower(80),
  [t.HotSpringIn]: soak,
  [t.HotSpringOut]: soak,
  [t.HotSpringSmall]: soak,
  [t.MassageChair]: (_use, holder) => forever(holder, swing({ angle: 1 }, { angle: -1 }, 0.15)),
  [t.ExerciseArea]: skip,
  [t.FlashMove]: extraPerformByJson,
};

/**
 * Types without an extra do nothing here.
 */
export const extraPerform: Extra = (use, holder, figure) => EXTRAS[use.type]?.(use, holder, figure);
