// Curses of the online royale. They strike the player of this battle, whoever has picked them up.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { HashMap } from '../../../../api/struct/HashMap';
import { assign } from '../../../../api/utils/assign';
import {
  type PlayerActor,
  SBDMapProp10001,
  SBDMapProp11001,
  SBDMapProp12001,
  SBDMapProp13001,
  SBDMapProp14001,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillType, E_BDWorldEvent, E_MapPropType } from '../../../../shared/enums';
import { BDMove } from '../actors/BDMove';
import { BDWorld } from '../BDWorld';
import type { PropEffect } from '../slots';
import { forWhile, hit, letRun, openZone, place, runBeside, setCircle, slowDown } from '../utils/effects';
import { rate } from '../utils/params';
import { towards } from '../utils/paths';

/**
 * Turns a picked up prop into a curse on the controlled player. The table propCurses holds one
 * PropEffect for each type, wrapped by curse, which finds the victim and passes the parameters on.
 * Mist and transformation are kept in maps of propMgr by lastFor; shackles, thunderbolt and gust
 * hand runBeside a step function that returns true when it is finished; the disorientation uses
 * forWhile. Whatever outlives its start compares the player's uniqId or its own end time before it
 * acts again.
 */
const { ShadowMist, ImprisoningShackles, MagicallyChange, Thunderbolt, SweepingAcross, Disorientation } = E_MapPropType;
const event = E_BDWorldEvent;
/**
 * Stands in wherever a row gives no duration or 0.
 */
const LONG_MS = 5000;
const STRIKE_MS = 618;
/**
 * Only the size of the zone that follows him. The hit doesn't test it, as the circle is centred on
 * his feet anyway.
 */
const STRIKE_RADIUS = 60;
const SWEPT = 'map_prop_14001';
const DIZZY = 'map_prop_15001';

/**
 * All six curses skip the first number of the row.
 */
type Curse = (player: PlayerActor, world: SBDWorld, param: readonly number[]) => unknown;

/**
 * Of the one who picked the prop up only the world is used. Without a controlled player the curse
 * is dropped, not postponed.
 */
const curse =
  (act: Curse): PropEffect =>
  ({ world }, _prop, param) =>
    world.ctrlPlayer && act(world.ctrlPlayer, world, param);

export const propCurses: Readonly<Record<number, PropEffect>> = {
  [ShadowMist]: curse(BDProp_10001),
  [ImprisoningShackles]: curse(BDProp_11001),
  [MagicallyChange]: curse(BDProp_12001),
  [Thunderbolt]: curse(BDProp_13001),
  [SweepingAcross]: curse(BDProp_14001),
  [Disorientation]: curse(BDProp_15001),
};

/** Mist. He sees only what is close to him. */
function BDProp_10001(_player: PlayerActor, world: SBDWorld, [, width, ms]: readonly number[]): void {
  // The parameter is a width, the mist keeps a radius: the default of 150 gives 75.
  const mist = assign(SBDMapProp10001.create(), { r: (width || 150) / 2, createTime: world.gameTime });
  lastFor(world, world.propMgr.prop10001, mist, ms, () => world.dispatch(event.Prop_10001_Update));
}

/** A transformation. */
function BDProp_12001(_player: PlayerActor, world: SBDWorld, [, ms]: readonly number[]): void {
  lastFor(world, world.propMgr.prop12001, SBDMapProp12001.create(), ms, () => world.dispatch(event.Prop_12001_Update));
}

/** Kept where the views and the player's state look for it. */
function lastFor<T extends { uniqId: number; destroyTime: number; destroy(): void }>(
  world: SBDWorld,
  all: HashMap<number, T>,
  one: T,
  ms: number | undefined,
  changed: () => unknown,
): void {
  one.destroyTime = world.gameTime + (ms || LONG_MS);
  all.put(one.uniqId, one);
  changed();
  // The entry leaves the map while its uniqId is still at hand, and the event comes last, so that
  // listeners find the map without it.
  const wait = (): boolean => {
    if (world.gameTime < one.destroyTime) return false;
    all.remove(one.uniqId);
    one.destroy();
    changed();
    return true;
  };
  BDWorld.putAloneFunc(world, one, wait, null);
}

/** Shackles. Several take their shares of the same speed. */
function BDProp_11001(player: PlayerActor, world: SBDWorld, [, share, ms]: readonly number[]): void {
  const { uniqId } = player;
  const weight = SBDMapProp11001.create();
  weight.destroyTime = world.gameTime + (ms || LONG_MS);
  // The weight is the key of this slowdown, so letRun later takes back this one alone and other
  // shackles go on.
  slowDown(weight, player, rate(share || 5000));
  world.dispatch(event.Prop_11001_Update, 1);
  runBeside(world, weight, () => {
    if (world.gameTime < weight.destroyTime) return false;
    if (player.isSame(uniqId)) letRun(weight, player);
    // Sent even if the player is gone. Each +1 is followed by a -1, so that a listener's count
    // comes back to 0.
    world.dispatch(event.Prop_11001_Update, -1);
    return true;
  });
}

/** A thunderbolt. It follows him until it strikes. */
function BDProp_13001(player: PlayerActor, world: SBDWorld, [, share]: readonly number[]): void {
  const { uniqId } = player;
  const bolt = SBDMapProp13001.create();
  // Computed anew at each call, as the player moves on: half his height below his centre.
  const feet = (): { x: number; y: number } => ({ x: player.x, y: player.y - player.halfHeight });
  bolt.destroyTime = world.gameTime + STRIKE_MS;
  openZone(world, feet(), 0, bolt.zone);
  setCircle(world, bolt.zone, STRIKE_RADIUS);
  runBeside(world, bolt, () => {
    if (!player.isSame(uniqId)) return true;
    place(world, bolt.zone, feet());
    // Cast at 1000, the bolt still follows him at 1618 and strikes in the first step after that.
    if (world.gameTime <= bolt.destroyTime) return false;
    hit(player, player, player.living.maxHpV * rate(share || 1000), { type: E_BattleSkillType.MapProp, id: 0 });
    return true;
  });
  world.dispatch(event.Prop_13001_FollowZone, bolt.zone);
}

/** A gust that sweeps him away, from this moment on. */
function BDProp_14001(player: PlayerActor, world: SBDWorld, [, way, time]: readonly number[]): void {
  const [distance, ms] = [way || 300, time || 500];
  // The way as an offset for one step. 300 in 500 ms is 0.6 per ms, times the length of a step.
  // Borders nearer than 0.68 of the distance, here 204, influence the direction.
  const step = towards({ x: 0, y: 0 }, awayFromBorder(player, world, distance * 0.68), (distance / ms) * E_BattleConfig.WORLD_DT);
  const { uniqId } = player;
  const gust = assign(SBDMapProp14001.create(), { dx: step.x, dy: step.y, destroyTime: world.gameTime + ms });
  player.living.putPassiveMove(SWEPT, gust.destroyTime);
  const move = (): boolean => {
    // If the player object stands for another actor by now, that one must not be moved.
    if (world.gameTime > gust.destroyTime || !player.isSame(uniqId)) return true;
    BDMove.move(player, gust.dx, gust.dy);
    return false;
  };
  move();
  runBeside(world, gust, move);
}

/** A direction in degrees. Close to a border it leads back onto the map. */
function awayFromBorder({ x, y }: PlayerActor, { dice, moveBorderWidth: w, moveBorderHeight: h }: SBDWorld, near: number): number {
  // The map's centre is 0 and the border a half size; 0 means no border on this axis. With a
  // border of 1000 and near 204, an x of 850 counts as close, since 150 are left.
  const atSide = w > 0 && w - Math.abs(x) < near;
  const atEnd = h > 0 && h - Math.abs(y) < near;
  if (atSide && atEnd) return MathUtils.atan2Angle(y, x) + 180 + dice.random(-105, 105);
  // Each range spreads 105 degrees to both sides of the way inwards. On the right that is 180, so
  // 75 to 285; on the left it is 360, so 255 to 465. Below, 270 and 90 play the same part.
  if (atSide) return x > 0 ? dice.random(75, 285) : dice.random(255, 465);
  if (atEnd) return y > 0 ? dice.random(165, 375) : dice.random(-15, 195);
  return dice.random(0, 360);
}

/** His steering is reversed, until the last one ends. */
function BDProp_15001(player: PlayerActor, world: SBDWorld, [, ms]: readonly number[]): void {
  const state = player.player;
  const add = (count: number): void => {
    // A count, not a flag: two overlapping curses give 1, 2, 1, and then the entry is removed.
    // Ending one must not free him from the other.
    const left = (state.getDisorientation(DIZZY) || 0) + count;
    if (left > 0) state.putDisorientation(DIZZY, left);
    else state.removeDisorientation(DIZZY);
    world.dispatch(event.Prop_15001_Update);
  };
  forWhile(
    player,
    ms || LONG_MS,
    () => add(1),
    () => add(-1),
  );
}
