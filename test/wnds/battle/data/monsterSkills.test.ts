/*
 * Plays out single monster skills with small hand-made tables, so that times and damage can be
 * worked out from the parameters. The tables are set once for all tests; each test then starts a
 * world, puts in monsters with chosen skills, lets time run and looks at health, speed, events or
 * the list of monsters. Worlds are destroyed after each test. Several tests let time pass before
 * the first blow, because a monster with a passive skill cannot be hurt until that skill has
 * begun.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { type CDMonster, CDMonsterSkill, CDMonsterSkillType } from '../../../../src/data/excel';
import type { MonsterActor, SBDActor, SBDWorld } from '../../../../src/data/struct_battle';
import { FolderFiles } from '../../../../src/engine/assets/FolderFiles';
import { E_BattleSkillType, E_BattleType, E_BDWorldEvent } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDMonsterGenerator } from '../../../../src/wnds/battle/data/actors/BDMonsterGenerator';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addPlayer, run, runFrame, startBattle } from '../../../support/battle';
import { setRows } from '../../../support/tables';

const BLOW = { type: E_BattleSkillType.Hero, id: 100 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);
/**
 * Milliseconds for a number of frames at 60 a second: 20 frames take about 333 ms.
 */
const steps = (count: number): number => (count * 1000) / 60;

/** By type, with their parameters. */
const SKILLS: Record<number, number[]> = {
  101: [20_000, 600, 600, 1],
  105: [1000, 240, 300],
  106: [3],
  107: [3000, 90, 500, 20_000],
  108: [2, 3000],
  119: [1000, 100, 30_000],
  120: [700],
};

beforeAll(() => {
  // For the size of bullets.
  new FolderFiles().open();
  const types = Object.keys(SKILLS).map(Number);
  setRows(
    CDMonsterSkillType,
    types.map((id) => ({ id, isInitiative: id === 101 ? 1 : 0 })),
  );
  // Each skill has its type as its id, so a test can name a skill by its type. Only 101 is
  // released actively.
  setRows(
    CDMonsterSkill,
    types.map((type) => ({ id: type, type, pa: SKILLS[type], castDist: 300 })),
  );
});
afterEach(() => {
  // Walks over a copy, since destroying a world may change the list it is taken from.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

/** With 1000 HP and an attack of 50. */
function bear(world: SBDWorld, skills: readonly number[], { x = 0, y = 0, moveSpeed = 0 } = {}): MonsterActor {
  // Skills that are not given become 0, which stands for none.
  const [skill1 = 0, skill2 = 0] = skills;
  const row = { id: 7, name: '', type: 0, weight: 10, moveSpeed, skill1, skill2, attack1Speed: 800, attack2Speed: 800 };
  const monster = BDMonster.create(world, row as CDMonster, 1000, 50);
  if (!monster) throw new Error('no monster');
  BDActor.setWidthHeight(monster, 40, 40);
  return assign(monster, { x, y });
}

test('who has a passive skill cannot be hurt before it has begun; all others can be at once', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const [passive, active] = [bear(world, [105]), bear(world, [101])];
  for (const monster of [passive, active]) hit(player, monster, 5, BLOW);
  runFrame(world);
  for (const monster of [passive, active]) hit(player, monster, 5, BLOW);
  // The blow before the first frame reaches only the active one, the blow after it reaches both: 5
  // against 5 + 5.
  expect([lost(passive), lost(active)]).toEqual([5, 10]);
});

test('a skill waits for its cool-down and for somebody in reach; its plain bullet goes through one more than it counts', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const other = addPlayer(world, { x: -60 }, 1);
  // With a reach of 300, the first is close enough at 290, while the second is about 468 away from
  // the player.
  const [near, far] = [bear(world, [101], { x: 290 }), bear(world, [101], { x: 350, y: 310 })];
  const released: number[] = [];
  // A release by anybody else is noted as -1, so it cannot pass for one of the expected times.
  world.on(E_BDWorldEvent.ActorStartReleaseSkill, released, (actor) => void released.push(actor === near ? world.gameTime : -1));
  run(world, 700);
  expect(released).toEqual([]);
  run(world, 200);
  // The precision of -2 allows a difference of less than 50 ms, enough for the length of a frame.
  expect(released).toEqual([expect.closeTo(800, -2)]);
  run(world, 600);
  // The parameter 20_000 stands for 200 percent, so an attack of 50 takes 100. Both players stand
  // in the line of fire and lose it once, as the next release is not due before 1600.
  expect([lost(player), lost(other), far.releaseSkill.doing]).toEqual([100, 100, false]);
});

test('bursts of speed come at their rhythm and never slow anybody down', () => {
  const world = startBattle();
  addPlayer(world);
  const speedAfter = (monster: MonsterActor, ms: number): number => {
    run(world, ms);
    return monster.move.speedFinal;
  };
  const slow = bear(world, [105], { moveSpeed: 80 });
  const fast = bear(world, [105], { moveSpeed: 300 });
  // The entries are worked out from left to right and move time on, so the moments are 900, 1150,
  // 1150 and 1450. A burst starts at 1000 with a speed of 240 and lasts 300 ms; whoever runs at
  // 300 keeps that.
  expect([speedAfter(slow, 900), speedAfter(slow, 250), fast.move.speedFinal, speedAfter(slow, 300)]).toEqual([80, 240, 300, 80]);
  // At 2150 the second burst is on: the rhythm of 1000 ms counts from the start of a burst, not
  // from its end.
  expect(speedAfter(slow, 700)).toBe(240);
});

test('a wave comes in four lines from the corners, runs across the view and ends beyond it', () => {
  const world = startBattle(E_BattleType.Chapter);
  addPlayer(world);
  BDMonsterGenerator.initMonsterPosAndSkill(world, [bear(world, [106], { moveSpeed: 900 })]);
  // This is the live list of the world, so its length can be read again later to see who is left.
  const all = world.getMonsterValues();
  // Four lines of three make 12, the given monster included. The signs of x and y tell the corner.
  expect([all.length, new Set(all.map(({ x, y }) => `${Math.sign(x)} ${Math.sign(y)}`)).size]).toEqual([12, 4]);
  expect(world.monsterMgr.allMonsterCount).toBe(11);
  for (const monster of all) BDActor.setWidthHeight(monster, 40, 40);
  const { halfViewWidth, halfViewHeight } = world;
  // The diagonal between opposite starting corners, divided by 0.9 units per millisecond, which is
  // the speed of 900. Until then nobody may be gone.
  const across = Math.hypot(2 * (halfViewWidth + 168), 2 * (halfViewHeight + 168)) / 0.9;
  run(world, across);
  expect(all.length).toBe(12);
  run(world, 3500);
  expect(all.length).toBe(0);
});

test('the dying fall apart into weaker ones, which do so no more', () => {
  const world = startBattle();
  const player = addPlayer(world, { x: 3000 });
  const monster = bear(world, [105, 108]);
  runFrame(world);
  hit(player, monster, 5000, BLOW);
  const copies = world.getMonsterValues().filter((one) => one !== monster);
  // The parameters 2 and 3000 mean two copies at 30 percent: 1000 HP become 300, an attack of 50
  // becomes 15. Skill 108 is missing from the copies, which keeps them from falling apart again.
  expect(copies.map((one) => [one.living.maxHpV, one.attackPowerV, one.monster.getSkillKeys(), one.logicForShowScale])).toEqual([
    [300, 15, [105], 0.3],
    [300, 15, [105], 0.3],
  ]);
  expect(copies.every((one) => Math.hypot(one.x, one.y) < 42)).toBe(true);
});

test('what the dead leave hurts without them: a swamp for a while, a blast once; two swamps no more than one', () => {
  const world = startBattle();
  const player = addPlayer(world, { hp: 100_000 });
  const dead = [bear(world, [107], { x: 30 }), bear(world, [107], { x: -30 }), bear(world, [119], { y: 30 })];
  run(world, 1000);
  const blows: string[] = [];
  world.on(E_BDWorldEvent.ActorReceiveHit, blows, (target, { skillId, power, sender }) => {
    // The word sent would show that a blow still refers to a sender. These must not, as the
    // monster behind them is dead.
    if (target === player && skillId > 0) blows.push(`${skillId}: ${power}${sender ? ' sent' : ''}`);
  });
  for (const monster of dead) {
    monster.monster.pauseNearHit.put('test', 1);
    hit(player, monster, 5000, BLOW);
  }
  run(world, 900);
  expect(blows).toEqual(['107: 100', '107: 100']);
  run(world, 6000);
  // One swamp hurts every 500 ms for 3000 ms, with a blow at both ends: 3000 / 500 + 1 = 7. Two
  // swamps counted separately would give 14.
  expect(blows.filter((blow) => blow === '107: 100')).toHaveLength(7);
  expect(blows.filter((blow) => blow !== '107: 100')).toEqual(['119: 150']);
});

test('who lives only for a while takes nobody along who uses its record next', () => {
  const world = startBattle();
  const [stays, killed] = [bear(world, [120]), bear(world, [120])];
  runFrame(world);
  run(world, 300);
  BDActor.destroy(killed);
  // Takes over the record just given back by the destroyed monster, whose time of 700 ms would
  // still be running.
  const next = bear(world, []);
  run(world, steps(20));
  // About 650 ms have passed, so the one with the skill has not yet reached its 700.
  expect(world.getMonsterValues().includes(stays)).toBe(true);
  run(world, 1000);
  expect(world.getMonsterValues()).toEqual([next]);
});

test('whose time runs out while he is dying counts once', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const monster = bear(world, [120], { x: 200 });
  const deaths: number[] = [];
  world.on(E_BDWorldEvent.KillEnemy, deaths, () => void deaths.push(world.gameTime));
  run(world, 200);
  hit(player, monster, 5000, BLOW);
  run(world, 2000);
  // The blow at 200 starts a dying of about 618 ms. The lifetime ends at 700, in the middle of it,
  // and must neither add a second death nor move the first.
  expect(deaths).toEqual([expect.closeTo(200 + 618, -2)]);
});

test('a monster that has gone leaves the queue, whoever gets its record', () => {
  const world = startBattle();
  addPlayer(world);
  const [gone, other] = [bear(world, [101], { x: 200 }), bear(world, [101], { x: -200 })];
  runFrame(world);
  BDActor.destroy(gone);
  // Compared by id, because a record can be handed to another monster while an id tells them
  // apart.
  expect(world.monsterMgr.releaseList.map(({ uniqId }) => uniqId)).toEqual([other.uniqId]);
});
