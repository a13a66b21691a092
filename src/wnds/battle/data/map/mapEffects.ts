/** The effects of maps by id. What needs the player waits for him; without an interval nothing happens. */
import { MathUtils } from '../../../../api/math/MathUtils';
import { QTBound } from '../../../../api/packages/collision/QuadTree';
import { SortUtils } from '../../../../api/utils/SortUtils';
import {
  type PlayerActor,
  type SBDActor,
  SBDMapEffect1001,
  SBDMapEffect2001,
  SBDMapEffect3001,
  SBDMapEffect5001,
  SBDMapEffect6001,
  SBDMe2001Target,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_BattleSkillType, E_BDWorldEvent, E_CampMask, E_MapEffectType, HERO_HAVE_HP } from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { BDCollision } from '../utils/BDCollision';
import { endSlows, hit, isDue, openZone, place, setCircle, setRect, slow, sweep } from '../utils/effects';
import { rate } from '../utils/params';
import { search } from '../utils/search';
import { mapEffect } from './mapEffect';

/**
 * Runs the hazards of a map: mud, lightning, wind, lava and gas. The table mapEffects links each
 * type to an effect built from a state class and one function, which gets the world, that state
 * and a row of parameters. The functions ask isDue whether something new has to appear, announce
 * it by an event and clear away what is over. Lava and gas share burn for their damage. Timers and
 * zones live in the state, so the effects keep nothing between steps in this module.
 */
const { Morass, Thunder, Wind, Lava, PoisonGas } = E_MapEffectType;
/** Rows of the table of bonuses. */
const SHOW_LAVA = -1;
const SHOW_GAS = -2;

const STRIKE_MS = 100;
/**
 * The circle is not searched for actors: thunder hits the marked target alone, not its neighbours.
 */
const STRIKE_RADIUS = 68;
const LIGHTNING = { type: E_BattleSkillType.MapEffect, id: 0, forceKill: true };

const PUFF_EVERY_MS = 333;
/**
 * With a new puff every 333 ms, about 18 are there at once.
 */
const PUFF_MS = 6000;
const PUFF_RADIUS = 36;

/**
 * Scratch box that beside sets anew before its query, so nothing may rely on its content
 * afterwards.
 */
const box = QTBound.create();

const BDMapEffect_1001 = mapEffect('me1001', () => SBDMapEffect1001, wade);
const BDMapEffect_2001 = mapEffect('me2001', () => SBDMapEffect2001, thunder);
const BDMapEffect_3001 = mapEffect('me3001', () => SBDMapEffect3001, blow);
const BDMapEffect_5001 = mapEffect('me5001', () => SBDMapEffect5001, scorch, SHOW_LAVA);
const BDMapEffect_6001 = mapEffect('me6001', () => SBDMapEffect6001, poison, SHOW_GAS);

export const mapEffects = {
  [Morass]: BDMapEffect_1001,
  [Thunder]: BDMapEffect_2001,
  [Wind]: BDMapEffect_3001,
  [Lava]: BDMapEffect_5001,
  [PoisonGas]: BDMapEffect_6001,
};

/** The player when the next one is due. */
function playerWhenDue(world: SBDWorld, state: { nextCreateTime: number }, every: number): PlayerActor | null {
  // isDue has to come last: without a player or an interval it isn't called, so nextCreateTime
  // stays untouched.
  return every > 0 && world.ctrlPlayer && isDue(world, state, 'nextCreateTime', every) ? world.ctrlPlayer : null;
}

function scatter({ dice, halfViewWidth, halfViewHeight }: SBDWorld, { x, y }: { x: number; y: number }): { x: number; y: number } {
  return { x: x + dice.random(-halfViewWidth, halfViewWidth), y: y + dice.random(-halfViewHeight, halfViewHeight) };
}

/** Mud appears around the player. Whoever is in it is slow, no slower in two pools than in one. */
function wade(world: SBDWorld, mud: SBDMapEffect1001, [every, share, width, height, life]: readonly number[]): void {
  const player = playerWhenDue(world, mud, every);
  if (player) {
    const zone = openZone(world, scatter(world, player));
    setRect(world, zone, width, height, true);
    mud.putZone(zone.uniqId, zone);
    world.dispatch(E_BDWorldEvent.MapEffect_1001_Zone, zone);
  }
  // Old pools go before the search, so they slow nobody in this step. A pool with a life of 5000
  // made at 1000 still counts at 6000 and goes in the first step after that.
  sweep(mud.zone, ({ createTime }) => world.gameTime - createTime > life, null);
  search((found) => {
    for (const zone of mud.getZoneValues()) BDCollision.retrieveZone(world, zone, filterZoneTarget, found);
    // Until the next step at least: then it is renewed, or ends.
    for (const actor of found.getValues()) slow(mud, actor, rate(share), mud.target, world.gameTime + 1);
  });
  // Has to follow the renewal above. A slow set at 1000 lasts until 1001; if the next step is at
  // 1016, whoever is still in the mud has 1017 by now, and only the others have run out.
  endSlows(mud, world, mud.target);
}

const filterZoneTarget = ({ monster, summoned, hero, player }: SBDActor): boolean => !!(monster || summoned || hero || player);

/** Marks the player and some monsters and creatures near him, follows them and strikes for a share of the HP that they have. */
function thunder(world: SBDWorld, clouds: SBDMapEffect2001, [every, strikes, share]: readonly number[]): void {
  const player = playerWhenDue(world, clouds, every);
  // The player is marked in any case. With 4 strikes up to 3 others join him, with 1 or 0 nobody
  // does.
  if (player) for (const target of [...beside(player, strikes - 1), player]) mark(world, clouds, target);
  sweep(
    clouds.target,
    ({ target, targetId, zone }) => {
      // Compared by the id from the moment of marking: if the object no longer stands for that
      // actor, it is neither followed nor hit, and the mark just stays until its time is over.
      const isThere = !!target?.isSame(targetId);
      const isOver = world.gameTime - zone.createTime >= STRIKE_MS;
      // The HP are read at the strike, not at the marking. With a share of one half, two strikes
      // on 800 HP ask for 400 and then 200.
      if (target && isThere && isOver) hit(target, target, (target.living?.hp ?? 0) * rate(share), LIGHTNING);
      else if (target && isThere) place(world, zone, target);
      return isOver;
    },
    null,
  );
}

/** To the left as far as up and down. */
function beside({ world, x, y }: PlayerActor, count: number): SBDActor[] {
  const { halfViewWidth, halfViewHeight, dice } = world;
  // Reaches from x - halfViewHeight to x + halfViewWidth. With half sizes 200 and 360 the centre
  // is x - 80 and the half width 280, so it spans x - 360 to x + 200.
  box.setTo(x + (halfViewWidth - halfViewHeight) / 2, y, (halfViewWidth + halfViewHeight) / 2, halfViewHeight);
  return search((found) => {
    const near = [...BDCollision.retrieve(world, box, ({ monster, summoned }) => !!(monster || summoned), found).getValues()];
    SortUtils.shuffle(near, dice);
    // Without the lower limit a count of -1 would make slice return all but the last one instead
    // of none.
    return near.slice(0, Math.max(0, count));
  });
}

function mark(world: SBDWorld, clouds: SBDMapEffect2001, target: SBDActor): void {
  const one = SBDMe2001Target.create();
  one.target = target;
  one.targetId = target.uniqId;
  openZone(world, target, 0, one.zone);
  setCircle(world, one.zone, STRIKE_RADIUS);
  clouds.putTarget(one.uniqId, one);
  world.dispatch(E_BDWorldEvent.MapEffect_2001_Zone, one.zone);
}

/** A gust lets everybody drift, in a direction of its own. */
function blow(world: SBDWorld, wind: SBDMapEffect3001, [every, across, up, duration]: readonly number[]): void {
  const { mapEffectMgr: drift, gameTime, dice } = world;
  if (every > 0 && isDue(world, wind, 'nextCreateTime', every)) {
    // A draw of 2 gives 180 degrees: the cosine is -1 and the sine 0, so the drift is
    // -rate(across) sideways and nothing up or down. The event below carries the same angle in
    // radians.
    const degrees = 90 * dice.random(0, 3);
    wind.unActiveTime = gameTime + duration;
    drift.me30001DxRate = MathUtils.cosAngle(degrees) * rate(across);
    drift.me30001DyRate = MathUtils.sinAngle(degrees) * rate(up);
    world.dispatch(E_BDWorldEvent.MapEffect_3001_Zone, (degrees * Math.PI) / 180);
  }
  // Checked in each step, not only when a gust is due. An unActiveTime of 0 means that no gust is
  // blowing; a gust that starts before the last one has ended simply replaces its rates and its
  // end.
  if (wind.unActiveTime > 0 && wind.unActiveTime < gameTime) wind.unActiveTime = drift.me30001DxRate = drift.me30001DyRate = 0;
}

/** Everybody on the player's side loses a share of his maximum HP, wherever he stands. */
function burn(world: SBDWorld, state: { nextCreateTime: number }, [every, share]: readonly number[], id: E_MapEffectType): void {
  const player = playerWhenDue(world, state, every);
  if (!player) return;
  const blow = { type: E_BattleSkillType.MapEffect, id };
  const mask = E_CampMask.Player | E_CampMask.Summoned | (HERO_HAVE_HP ? E_CampMask.Hero : 0);
  for (const actor of BDPlayer.getCampActorList(player, [], true, mask)) hit(actor, actor, (actor.living?.maxHpV ?? 0) * rate(share), blow);
}

function scorch(world: SBDWorld, lava: SBDMapEffect5001, param: readonly number[]): void {
  burn(world, lava, param, Lava);
}

function poison(world: SBDWorld, gas: SBDMapEffect6001, param: readonly number[]): void {
  burn(world, gas, param, PoisonGas);
  // Puffs have a timer of their own and spread around the centre of the view, so they depend
  // neither on the player nor on the damage above.
  if (isDue(world, gas, 'nextZoneTime', PUFF_EVERY_MS)) {
    const puff = openZone(world, scatter(world, { x: world.viewCenterX, y: world.viewCenterY }));
    setCircle(world, puff, PUFF_RADIUS);
    gas.putGas(puff.uniqId, puff);
    world.dispatch(E_BDWorldEvent.MapEffect_6001_Gas_Zone, puff);
  }
  sweep(gas.gas, ({ createTime }) => world.gameTime - createTime >= PUFF_MS, null);
}
