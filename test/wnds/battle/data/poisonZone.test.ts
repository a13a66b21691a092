/*
 * Plays battles of the type BattleKing to check the shrinking circle, the kills with their buffs,
 * and props that change a player's speed, power or protection. The tables are loaded once, before
 * the first test, since the kill buffs are read from them. The tests build their world with start,
 * place actors by hand and move time on with run. Damage goes through strike and props through
 * pickUp, so a test sees their effect without a fight or a walk.
 */
import { beforeAll, expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDBattleKingKillBuff } from '../../../../src/data/excel';
import type { PlayerActor, SBDActor, SBDPtPoisonZone, SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleSkillType, E_BattleType, E_BDActorEvent, E_HeroConfigId, E_MapPropType } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { BDPlayType_PoisonZone } from '../../../../src/wnds/battle/data/play_type/BDPlayType_PoisonZone';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import '../../../../src/wnds/battle/feature';
import { ownerOf, run, runFrame, startTeamBattle } from '../../../support/battle';
import { loadTables } from '../../../support/tables';

beforeAll(loadTables);

/** The opponents stand still and far apart, unless they are to play. */
function start(count: number, heroes: E_HeroConfigId[] = [], isSteered = false) {
  const world = startTeamBattle(
    E_BattleType.BattleKing,
    Array.from({ length: count }, () => ownerOf(heroes)),
  );
  const zone = world.playType.poisonZone as SBDPtPoisonZone;
  const players = [...world.getCampPlayerValues()];
  // A next change of direction at infinity does not come, so nobody leaves the spot where a test
  // puts him. This holds for the player of side 0 as well.
  if (!isSteered) for (const { uniqId } of players) zone.putNextReDirectTime(uniqId, Number.POSITIVE_INFINITY);
  return { world, zone, players, own: players[0] };
}

/**
 * By default ten times the full HP, which still kills after the target's damage reduction. The
 * covers are tested with a power of 5 instead.
 */
const strike = (by: SBDActor, target: PlayerActor, power = 10 * target.living.maxHpV): void =>
  hit(by, target, power, { type: E_BattleSkillType.MapProp, id: 0 });

/**
 * The param must be replaced before the pick-up, as the effect takes its numbers from there. The
 * prop is ended by hand so that it does not lie about for a later touch.
 */
function pickUp(player: PlayerActor, type: E_MapPropType, param: number[]): void {
  const prop = BDMapProp.create(player.world, type);
  if (!prop) throw new Error('no such prop');
  prop.prop.param = param;
  BDMapProp.pickUp(player, prop);
  BDActor.dead(prop);
}

/**
 * Needs a world started with heroes: the cast hides the undefined that an empty side would give.
 */
const heroOf = (world: SBDWorld, side: number): SBDActor => world.getCampHero(side)?.getCampHeroValues()[0] as SBDActor;

test('the circle shrinks, and poisons by a clock for each actor from the far corner of his box on', () => {
  const { world, zone, own } = start(2);
  run(world, 1000);
  // A precision of -0.5 allows a difference below 10^0.5 / 2, about 1.58.
  expect(zone.curRadius).toBeCloseTo(2200 - 15, -0.5);
  const full = own.living.hp;
  const dose = Math.floor(own.living.maxHpV * 0.05 * (1 - own.injuryFreeRateV));
  // The centre is still inside by half of halfWidth, while the far corner is already outside.
  const outside = zone.curRadius - own.halfWidth / 2;
  // 600 ms with a trip inside bring one dose, and the second is there at 1100 ms. Going in and out
  // therefore does not start the clock afresh.
  for (const x of [outside, 0, outside]) {
    own.x = x;
    run(world, 200);
  }
  expect(full - own.living.hp).toBe(dose);
  run(world, 500);
  expect(full - own.living.hp).toBe(2 * dose);

  // With no circle left, one dose ends him. Such a death counts as a kill for nobody.
  zone.curRadius = 0;
  own.living.hp = 1;
  run(world, 1100);
  expect([zone.playerKiller, zone.killCount.size(), zone.getDeadIndexValues()]).toEqual([own.aAName, 0, [own]]);
});

test('a side falls with its player; the side of the last hit has the kill, and a buff as long as the deck lasts', () => {
  const { world, zone, players, own } = start(7, [E_HeroConfigId.SunWuKong]);
  strike(heroOf(world, 2), players[1]);
  expect([zone.getKillCount(players[2].uniqId), zone.getKillCount(own.uniqId), heroOf(world, 1).living?.hp]).toEqual([1, 0, 0]);
  // The striker has already fallen: his kill is counted, but he draws no buff.
  strike(players[1], players[3]);
  expect([zone.getKillCount(players[1].uniqId), zone.getBuff(players[1].uniqId)]).toEqual([1, null]);
  // With the earlier kill of side 2 this makes five kills that could draw, yet only four buffs
  // come out, each id once, because the sides share one deck.
  for (const side of [2, 4, 5, 6]) strike(own, players[side]);
  const drawn = [own, players[2]].flatMap(({ uniqId }) => zone.getBuff(uniqId)?.getInfoValues() ?? []);
  expect(drawn.map(({ buffId }) => buffId).sort()).toEqual([1, 2, 3, 4]);
  expect(zone.getDeadIndexValues().map(({ campIndex }) => campIndex)).toEqual([1, 3, 2, 4, 5, 6]);
});

test('the buff of health adds its rise to the HP once', () => {
  const { own } = start(2);
  const full = own.living.maxHpV;
  own.living.hp = full / 2;
  BDPlayType_PoisonZone.processBuff(own, CDBattleKingKillBuff.getData(1) as CDBattleKingKillBuff);
  runFrame(own.world);
  // The maximum rises by 0.2 of the old one and the HP by the same amount: 0.5 + 0.2 = 0.7.
  // Scaling the HP would give 0.6, adding the rise twice 0.9.
  expect(own.living.maxHpV / full).toBeCloseTo(1.2);
  expect(own.living.hp / full).toBeCloseTo(0.7);
});

test('of several shoes the strongest counts', () => {
  const { world, own } = start(2);
  const plain = own.move.speedV;
  pickUp(own, E_MapPropType.SkatingShoes, [5000, 5000]);
  pickUp(own, E_MapPropType.SkatingShoes, [8000, 3000]);
  // At 3 s both pairs last and 1.5 wins; at 6 s the first has ended and 1.3 is left; at 9 s
  // neither works.
  for (const factor of [1.5, 1.3, 1]) {
    run(world, 3000);
    expect(own.move.speedV / plain).toBeCloseTo(factor);
  }
});

test('covers take their hits one after the other, and each ends once', () => {
  const { world, players, own } = start(2);
  const changes: number[] = [];
  own.on(E_BDActorEvent.UpdateBuffStatus, own, (_row, change) => void changes.push(change));
  const full = own.living.hp;
  pickUp(own, E_MapPropType.ProtectionCover, [1000, 2]);
  pickUp(own, E_MapPropType.ProtectionCover, [1000, 2]);
  // The first cover is used up by two hits and ends; the third hit falls on the second, which then
  // ends by its time.
  for (let i = 0; i < 3; i++) strike(players[1], own, 5);
  expect([own.living.hp, changes]).toEqual([full, [1, 1, -1]]);
  run(world, 1100);
  strike(players[1], own, 5);
  expect([own.living.hp < full, changes]).toEqual([true, [1, 1, -1, -1]]);
});

test('an opponent runs back from the poison, and to a prop that he sees', () => {
  const { world, zone, players } = start(2, [], true);
  const [, other] = players;
  zone.putNextCheckStandTime(other.uniqId, Number.POSITIVE_INFINITY);
  // Still inside the circle, but less than 128 from its edge.
  assign(other, { x: 2100, y: 0 });
  run(world, 1000);
  expect(Math.hypot(other.x, other.y)).toBeLessThan(zone.curRadius - 128);

  assign(other, { x: 300, y: 0 });
  BDActor.setWidthHeight(assign(BDMapProp.create(world, E_MapPropType.BoxingGlove) as SBDActor, { x: 300, y: 400 }), 50, 50);
  const plain = other.attackPowerV;
  // At most 10 s, and it stops at the first change, so that the boost is read before it can run
  // out.
  for (let i = 0; i < 100 && other.attackPowerV === plain; i++) run(world, 100);
  expect(other.attackPowerV / plain).toBeCloseTo(1.5);
});
