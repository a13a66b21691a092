// Curses of the online royale. They strike the player of this battle, whoever has picked them up.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { HashMap } from '../../../../api/struct/HashMap';
import { type PlayerActor, SBDMapProp10001, SBDMapProp13001, SBDMapPropCurse, type SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillType, E_BDWorldEvent, E_MapPropType } from '../../../../shared/enums';
import { BDMove } from '../actors/BDMove';
import { BDWorld } from '../BDWorld';
import type { PropEffect } from '../slots';
import { forWhile, hit, letRun, openZone, place, runBeside, setCircle, slowDown } from '../utils/effects';
import { rate } from '../utils/params';
import { towards } from '../utils/paths';

const { ShadowMist, ImprisoningShackles, MagicallyChange, Thunderbolt, SweepingAcross, Disorientation } = E_MapPropType;
const event = E_BDWorldEvent;
const LONG_MS = 5000;
const STRIKE_MS = 618;
const STRIKE_RADIUS = 60;
const SWEPT = 'map_prop_14001';
const DIZZY = 'map_prop_15001';

type Curse = (player: PlayerActor, world: SBDWorld, param: readonly number[]) => unknown;

const curse =
  (act: Curse): PropEffect =>
  ({ world }, _prop, param) =>
    world.ctrlPlayer && act(world.ctrlPlayer, world, param);

export const propCurses: Readonly<Record<number, PropEffect>> = {
  [ShadowMist]: curse((_player, world, [, width, ms]) => {
    const mist = Object.assign(SBDMapProp10001.create(), { r: (width || 150) / 2, createTime: world.gameTime });
    lastFor(world, world.propMgr.prop10001, mist, ms, () => world.dispatch(event.Prop_10001_Update));
  }),
  [ImprisoningShackles]: curse(shackle),
  [MagicallyChange]: curse((_player, world, [, ms]) =>
    lastFor(world, world.propMgr.prop12001, SBDMapPropCurse.create(), ms, () => world.dispatch(event.Prop_12001_Update)),
  ),
  [Thunderbolt]: curse(thunder),
  [SweepingAcross]: curse(sweepAway),
  [Disorientation]: curse(confuse),
};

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
  const wait = (): boolean => {
    if (world.gameTime < one.destroyTime) return false;
    all.remove(one.uniqId);
    one.destroy();
    changed();
    return true;
  };
  BDWorld.putAloneFunc(world, one, wait, null);
}

/** Several take their shares of the same speed. */
function shackle(player: PlayerActor, world: SBDWorld, [, share, ms]: readonly number[]): void {
  const { uniqId } = player;
  const weight = SBDMapPropCurse.create();
  weight.destroyTime = world.gameTime + (ms || LONG_MS);
  slowDown(weight, player, rate(share || 5000));
  world.dispatch(event.Prop_11001_Update, 1);
  runBeside(world, weight, () => {
    if (world.gameTime < weight.destroyTime) return false;
    if (player.isSame(uniqId)) letRun(weight, player);
    world.dispatch(event.Prop_11001_Update, -1);
    return true;
  });
}

function thunder(player: PlayerActor, world: SBDWorld, [, share]: readonly number[]): void {
  const { uniqId } = player;
  const bolt = SBDMapProp13001.create();
  const feet = (): { x: number; y: number } => ({ x: player.x, y: player.y - player.halfHeight });
  bolt.destroyTime = world.gameTime + STRIKE_MS;
  openZone(world, feet(), 0, bolt.zone);
  setCircle(world, bolt.zone, STRIKE_RADIUS);
  runBeside(world, bolt, () => {
    if (!player.isSame(uniqId)) return true;
    place(world, bolt.zone, feet());
    if (world.gameTime <= bolt.destroyTime) return false;
    hit(player, player, player.living.maxHpV * rate(share || 1000), { type: E_BattleSkillType.MapProp, id: 0 });
    return true;
  });
  world.dispatch(event.Prop_13001_FollowZone, bolt.zone);
}

function sweepAway(player: PlayerActor, world: SBDWorld, [, way, time]: readonly number[]): void {
  const [distance, ms] = [way || 300, time || 500];
  const step = towards({ x: 0, y: 0 }, awayFromBorder(player, world, distance * 0.68), (distance / ms) * E_BattleConfig.WORLD_DT);
  const { uniqId } = player;
  const endTime = world.gameTime + ms;
  player.living.putPassiveMove(SWEPT, endTime);
  const move = (): boolean => {
    if (world.gameTime > endTime || !player.isSame(uniqId)) return true;
    BDMove.move(player, step.x, step.y);
    return false;
  };
  BDWorld.putAloneFunc(world, player, move, null);
}

/** A direction in degrees. Close to a border it leads back onto the map. */
function awayFromBorder({ x, y }: PlayerActor, { dice, moveBorderWidth: w, moveBorderHeight: h }: SBDWorld, near: number): number {
  const atSide = w > 0 && w - Math.abs(x) < near;
  const atEnd = h > 0 && h - Math.abs(y) < near;
  if (atSide && atEnd) return MathUtils.atan2Angle(y, x) + 180 + dice.random(-105, 105);
  if (atSide) return x > 0 ? dice.random(75, 285) : dice.random(255, 465);
  if (atEnd) return y > 0 ? dice.random(165, 375) : dice.random(-15, 195);
  return dice.random(0, 360);
}

/** Until the last one ends. */
function confuse(player: PlayerActor, world: SBDWorld, [, ms]: readonly number[]): void {
  const state = player.player;
  const add = (count: number): void => {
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
