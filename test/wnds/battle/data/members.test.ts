// Every special skill, weapon and family of battle skills has to get through a fight at its lowest and its highest level.

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DPNum } from '../../../../src/api/struct/DPNum';
import { assign } from '../../../../src/api/utils/assign';
import {
  CDBattleSkill,
  CDHeroSkill,
  CDMonster,
  CDMonsterSkill,
  CDMonsterSkillType,
  CDPlayerWeapon,
  CDWeaponSkill,
} from '../../../../src/data/excel';
import { type Player, Weapon } from '../../../../src/data/struct';
import type { PlayerActor, SBDActor, SBDHit, SBDWorld } from '../../../../src/data/struct_battle';
import * as records from '../../../../src/data/struct_battle';
import { E_BattleType, E_BDWorldEvent, E_BulletType, E_HeroConfigId, E_NumDepth } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDLiving } from '../../../../src/wnds/battle/data/actors/BDLiving';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { BDSelectSkill } from '../../../../src/wnds/battle/data/skill/BDSelectSkill';
import { members } from '../../../../src/wnds/battle/data/slots';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, ownerOf, run, startTeamBattle } from '../../../support/battle';
import { loadTables } from '../../../support/tables';

// Has to come first: the loop that wraps the rows below reads the tables while this module loads,
// before any test runs.
loadTables();
/** Many members fight here: keep it short. */
const FIGHT_MS = 8000;
const ALL_STARS = 7;
/**
 * Filled by the console spies and by the watched rows. Neither throws, so a fight goes on after a
 * problem and the test fails only in afterEach.
 */
const problems: unknown[][] = [];
beforeEach(() => {
  problems.length = 0;
  for (const kind of ['error', 'warn'] as const) vi.spyOn(console, kind).mockImplementation((...args) => void problems.push(args));
});
afterEach(() => expect(problems).toEqual([]));

/** Parameters that complain when somebody wants more of them than there are. */
function watched(param: readonly number[], id: number): number[] {
  const missing = (): undefined => void problems.push([`row ${id} is too short`]);
  // Complains only when a reader asks for one value more than there is. With two parameters,
  // destructuring two names stops in time, a third name reaches the complaint, and a loop or
  // spread to the very end does so too.
  function* all(): Generator<number> {
    yield* param;
    missing();
  }
  return new Proxy([...param], {
    get(list, key) {
      if (key === Symbol.iterator) return all;
      if (key === 'slice') return (from: number) => watched(param.slice(from), id);
      // A name such as 'length' becomes NaN, which is never >= the length, so it is read as usual;
      // index 3 of three parameters complains and gives undefined. The toString is needed because
      // Number throws on a symbol.
      return Number(key.toString()) >= list.length ? missing() : Reflect.get(list, key);
    },
  });
}
for (const { dataMap } of [CDBattleSkill, CDHeroSkill, CDWeaponSkill]) {
  for (const row of dataMap.getValues()) assign(row, { param: watched(row.param, row.id) });
}

/** The player with his heroes, among monsters that cannot die. */
function fight(owner: Player, playType = E_BattleType.Tower): { world: SBDWorld; player: PlayerActor } {
  const world = startTeamBattle(playType, [owner]);
  if (!world.ctrlPlayer) throw new Error('no player');
  for (let i = 0; i < 16; i++) {
    // Four rings at 80, 150, 220 and 290. Turning by 2 radians each time spreads the monsters
    // around the player without putting two on one spot.
    const distance = 80 + (i % 4) * 70;
    addMonster(world, { x: distance * Math.cos(i * 2), y: distance * Math.sin(i * 2), hp: 1e12 });
  }
  return { world, player: world.ctrlPlayer };
}

/**
 * Changes the given owner and returns the same one. The battle is started from the owner, so the
 * weapon has to be in place before that.
 */
function armed(owner: Player, id: number, topped: number): Player {
  owner.weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped }));
  owner.weaponMgr.useWeaponId = id;
  return owner;
}

/** All numbers of a record but those that go on by themselves. */
function numbersOf(record: object): Record<string, number> {
  const numbers = Object.entries(record).flatMap(([name, value]) => {
    if (['uniqId', 'dx', 'dy'].includes(name) || name.endsWith('Time')) return [];
    // A layered number counts with its final value only, so it may be built up in different steps
    // as long as the result is equal.
    if (value instanceof DPNum) return [[name, value.getV(E_NumDepth.Final)]];
    return typeof value === 'number' ? [[name, value]] : [];
  });
  return Object.fromEntries(numbers) as Record<string, number>;
}

/** Nobody has lost or gained what is no number. */
function expectNumbers({ actor }: SBDWorld): void {
  // One sum tests all three values, since NaN or an infinity in any of them makes it non-finite.
  // Actors without a living part count as 0.
  const odd = actor.getValues().filter(({ x, y, living }: SBDActor) => !Number.isFinite(x + y + (living?.hp ?? 0)));
  expect(odd.length).toBe(0);
}

test.each(Object.keys(members.battleSkills).map(Number))('battle skill %i, level by level and at once', (family) => {
  const rows = CDBattleSkill.dataMap.getValues().filter(({ id }) => id > family && id <= family + 6);
  expect(rows.length).toBeGreaterThanOrEqual(5);
  // The first pass takes all levels in turn with 300 ms between them, the second only the last
  // one. Both must leave the skill with the same numbers, so no level may rely on an earlier one
  // having been taken.
  const states = [rows, rows.slice(-1)].map((picks) => {
    const { world } = fight(ownerOf([E_HeroConfigId.NeZha]));
    const isStepwise = picks.length > 1;
    for (const row of picks) {
      BDSelectSkill.process(world, row);
      if (isStepwise) run(world, 300);
    }
    const state = members.battleSkills[family]?.of(world) as { destroyed: boolean };
    // Read before the long fight, so that only the levels taken can make a difference between the
    // two passes.
    const numbers = numbersOf(state);
    expect(Object.values(numbers).every(Number.isFinite)).toBe(true);
    if (isStepwise) run(world, FIGHT_MS);
    expectNumbers(world);
    BDWorld.destroy(world);
    expect(state.destroyed).toBe(true);
    return numbers;
  });
  expect(states[1]).toEqual(states[0]);
});

test.each(Object.keys(members.heroSkills).map(Number))('the special skill of hero %i', (id) => {
  for (const starLevel of [5, 10]) {
    const { world } = fight(ownerOf([id], starLevel), E_BattleType.Quick);
    const [hero] = world.getHeroValues();
    const bullets = new Set<E_BulletType>();
    world.on(E_BDWorldEvent.ActorCreate, bullets, ({ bullet }) => void (bullet?.fireActor === hero && bullets.add(bullet.bulletType)));
    // Four rounds of 2000 ms, each begun with more than enough mp, so the skill gets several
    // chances to be released.
    for (let time = 0; time < FIGHT_MS; time += 2000) {
      BDHero.setMp(hero, 1e9);
      run(world, 2000);
    }
    expect(hero.hero.skillReleaseCount).toBeGreaterThan(1);
    // The player would take them for an enemy's.
    expect([bullets.has(E_BulletType.MonsterLine), bullets.has(E_BulletType.MonsterFollow)]).toEqual([false, false]);
    // The skill has to cope with its hero falling and coming back while the fight goes on.
    BDHero.dead(hero);
    run(world, 500);
    BDHero.reborn(hero);
    run(world, 500);
    expectNumbers(world);
    BDWorld.destroy(world);
  }
});

test.each(Object.keys(members.monsterSkills).map(Number))('the monster skill of type %i', (type) => {
  const { world, player } = fight(ownerOf([E_HeroConfigId.NeZha]));
  BDLiving.setMaxHp(player, 1e12);
  const [skill] = CDMonsterSkill.dataMap.getValues().filter((row) => row.type === type);
  const [sample] = CDMonster.dataMap.getValues();
  // Copies a real row, prototype included, so the shared table stays as it is. The other two
  // skills are switched off, and a cool-down of 3000 ms leaves time for a release within the
  // fight.
  const row = Object.assign(Object.create(CDMonster.prototype), sample, { skill1: skill.id, attack1Speed: 3000, skill2: 0, skill3: 0 });
  const monster = BDMonster.create(world, row as CDMonster, 1e9, 50);
  if (!monster) throw new Error('no monster');
  assign(monster, { x: 150, y: 40 });
  let releases = 0;
  world.on(E_BDWorldEvent.ActorStartReleaseSkill, monster, (actor, id) => void (actor === monster && id === skill.id && releases++));
  run(world, FIGHT_MS);
  const kind = CDMonsterSkillType.getData(type);
  // Skills that are not released actively, or are for bosses only, must show no release here at
  // all. A type without a row counts as such.
  expect(releases > 0).toBe(kind?.isInitiative === 1 && kind.justBoss === 0);
  expectNumbers(world);
  BDActor.dead(monster);
  // Gives whatever the monster has left behind time to go on without it.
  run(world, 3000);
  expectNumbers(world);
  // Whatever held the player has let him go.
  expect(player.move.canNotMove.size()).toBe(0);
  BDWorld.destroy(world);
});

test.each(Object.keys(members.weapons).map(Number))('weapon %i', (id) => {
  for (const topped of [1, ALL_STARS]) {
    const { world, player } = fight(armed(ownerOf([]), id, topped));
    const { weapon } = player.player;
    expect(weapon.config).toBe(CDPlayerWeapon.getData(id));
    run(world, FIGHT_MS / 2);
    // Fighting alone must have earned some mp before the rest is filled up by hand.
    expect(weapon.mp).toBeGreaterThan(0);
    weapon.mp = weapon.config.mp;
    weapon.wantToRelease = true;
    run(world, FIGHT_MS);
    // One request gives one release, and the first half of the fight, without a request, must have
    // given none.
    expect(weapon.releaseActiveSkillCount).toBe(1);
    expectNumbers(world);
    BDWorld.destroy(world);
  }
});

// ---- All at once ----

const HEROES = Object.keys(members.heroSkills).map(Number);
const WEAPONS = Object.keys(members.weapons).map(Number);
/**
 * Rounded up so that the teams cover all heroes: 10 heroes and 4 weapons would make teams of 3, 3,
 * 3 and 1.
 */
const TEAM = Math.ceil(HEROES.length / WEAPONS.length);

/** Monsters come and die, heroes fall and return, creatures die, all at any moment. Tells how it has ended. */
function brawl(weapon: number): number[] {
  const team = HEROES.slice(WEAPONS.indexOf(weapon) * TEAM).slice(0, TEAM);
  const owner = armed(ownerOf(team, 10), weapon, ALL_STARS);
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  // Every random choice below uses the dice of the world itself; another source of chance would
  // make two brawls differ.
  const { dice, monsterMgr } = world;
  const player = world.ctrlPlayer as PlayerActor;
  // Adds only those heroes that the start of the battle has not already put on the field.
  for (const id of team) if (!BDHero.getHeroByConfigId(player, id)) BDHero.create(world, owner.heroMgr.getHero(id));
  for (const row of CDBattleSkill.dataMap.getValues()) if (!row.prevWeapon || row.prevWeapon === weapon) BDSelectSkill.process(world, row);
  while (world.gameTime < 12_000) {
    addMonster(world, { x: dice.random(-250, 250), y: dice.random(-250, 250), hp: 200 * player.attackPowerV });
    for (const hero of world.getHeroValues()) {
      if (dice.chance(0.2)) BDHero.setMp(hero, 1e9);
      if (dice.chance(0.02)) BDHero.dead(hero);
      // Not limited to the fallen, so a rebirth also meets heroes who are still standing.
      if (dice.chance(0.2)) BDHero.reborn(hero);
    }
    // Dice are thrown only for creatures that are still alive, so even one creature more or less
    // shifts all later throws.
    for (const unit of world.getSummonedValues()) if (unit.living.hp > 0 && dice.chance(0.03)) hit(player, unit, 1e9, { type: 0, id: 0 });
    // Healed at each step, so that the brawl does not end early with the player's death.
    player.living.hp = player.living.maxHpV;
    player.player.weapon.wantToRelease = player.player.weapon.mp >= player.player.weapon.config.mp;
    run(world, 100);
  }
  expectNumbers(world);
  // The next throw serves as a fingerprint: if one brawl has used the dice once more than the
  // other, it will almost surely differ.
  const outcome = [monsterMgr.killMonsterCount, dice.fraction()];
  BDWorld.destroy(world);
  return outcome;
}

test.each(WEAPONS)('a brawl with weapon %i and all battle skills goes the same way twice, and gives back all its records', (weapon) => {
  // Runs before the second brawl so that the latter works with records given back by this one.
  // Anything left over in them could change its outcome.
  const first = brawl(weapon);
  const taken = new Set<{ destroyed: boolean }>();
  const pooled = Object.values<object>(records).filter((type) => 'POOL' in type) as unknown as (typeof SBDHit)[];
  const spies = pooled.map(({ prototype }) => {
    const { reuse } = prototype;
    // A plain function, not an arrow, because the record being taken is its this. The original
    // still has to run for the record to be usable.
    return vi.spyOn(prototype, 'reuse').mockImplementation(function (this: SBDHit) {
      taken.add(this);
      reuse.call(this);
    });
  });
  const second = brawl(weapon);
  // The prototypes are shared with the tests that follow, so the spies must not stay on them.
  for (const spy of spies) spy.mockRestore();
  // The world has been destroyed by now, so any record not marked as destroyed was never given
  // back. Class names tell where to look.
  const kept = [...taken].filter(({ destroyed }) => !destroyed).map((record) => (record.constructor as { className?: string }).className);
  // At least one kill is required, since two brawls in which nothing dies would agree too easily.
  expect([second, first[0] > 0, [...new Set(kept)]]).toEqual([first, true, []]);
});
