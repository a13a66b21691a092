/*
 * Checks how monsters enter a battle and how battles end: places around the view, sizes and timing
 * of waves, the boss and his arena, and what wins or loses under several battle types. Tests on a
 * bare `startBattle` world call the generator directly with prepared data, while those on
 * `startTeamBattle` let a configured level run and watch its events. Time moves only through `run`
 * and `runFrame`, so the order of hits, moves and frames within a test matters. Worlds left in
 * `BDWorld.worldMap` are destroyed after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDBossReward, type CDChapterBoss } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import { BattleRecordParam } from '../../../../src/data/struct';
import { type PlayerActor, SBDBossGenerateInfo, type SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleMode, E_BattleSkillType, E_BattleType, E_BDWorldEvent, E_PlayRule } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMonsterGenerator } from '../../../../src/wnds/battle/data/actors/BDMonsterGenerator';
import { randomMonsterPos, randomMonsterPosUnLimit } from '../../../../src/wnds/battle/data/actors/monsterPlaces';
import { BDWorld, E_BattleResult } from '../../../../src/wnds/battle/data/BDWorld';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, addPlayer, run, runFrame, startBattle, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

afterEach(() => {
  vi.restoreAllMocks();
  // The values are copied first, because destroying a world may take it out of the map while the
  // loop runs.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

const places = (count: number): { x: number; y: number }[] => Array.from({ length: count }, () => ({ x: 0, y: 0 }));

/** The view is 750 by 1334. */
function emptyField(borders: object): SBDWorld {
  const world = startBattle();
  world.viewCenterX = world.viewCenterY = 0;
  // A border of 0 means no limit: the places then still come to lie outside the view. Other
  // borders are measured from the centre, so 1000 gives a map 2000 wide.
  return Object.assign(world, { moveBorderWidth: 0, moveBorderHeight: 0 }, borders);
}

test('waves appear around the view, and only where the map has room', () => {
  const open = places(8);
  randomMonsterPos(emptyField({}), open);
  // Half the view is 375 by 667, and 412 and 733 lie about a tenth further out. A coordinate
  // counts as beside such a line when it is 19 to 51 away from it, on either side.
  const isBeside = (position: number, edge: number): boolean => Math.abs(Math.abs(Math.abs(position) - edge) - 35) <= 16;
  expect(open.every(({ x, y }) => isBeside(x, 412) || isBeside(y, 733))).toBe(true);
  expect(open.filter(({ x }) => x > 0).length).toBeGreaterThan(1);

  // Only to the right: evenly along that edge.
  const right = places(5);
  const world = emptyField({ moveBorderWidth: 900, moveBorderHeight: 700 });
  // The view now spans x from -875 to -125. The border of 900 leaves 25 on the left and the one of
  // 700 leaves 33 above and below, so just the right side has room.
  world.viewCenterX = -500;
  randomMonsterPos(world, right);
  expect(right.every(({ x, y }) => x >= -125 && x <= 43 && Math.abs(y) <= 667)).toBe(true);
  const ys = right.map(({ y }) => y).sort((a, b) => a - b);
  // Five places share the view's height of 1334, which puts neighbours 266.8 apart.
  expect(ys.slice(1).map((y, i) => y - ys[i])).toEqual(Array(4).fill(expect.closeTo(1334 / 5)));

  const sides = places(10);
  randomMonsterPos(emptyField({ moveBorderWidth: 1000 }), sides);
  // The ten places form two rows of five. Each row divides the width of 2000 into steps of 400,
  // centred on 0.
  expect(sides.map(({ x }) => Math.round(x))).toEqual([-800, -400, 0, 400, 800, -800, -400, 0, 400, 800]);
  // Flipping the sign for the second row leaves a single value only if the rows lie on opposite
  // sides; which side comes first is left open.
  expect(new Set(sides.map(({ y }, i) => (i < 5 ? 1 : -1) * Math.sign(y))).size).toBe(1);
  // Both rows begin 200 and end 500 beyond the edge of the view at 667.
  expect(sides.every(({ y }) => Math.abs(y) >= 867 && Math.abs(y) <= 1167)).toBe(true);

  const spot = places(6);
  randomMonsterPosUnLimit(emptyField({}), spot, true, 168);
  expect(Math.max(...spot.map(({ x }) => x)) - Math.min(...spot.map(({ x }) => x))).toBeLessThanOrEqual(168);
});

test('a place for new monsters may be set; an unknown one leaves them where they are', () => {
  const world = emptyField({});
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const row = places(3);
  world.monsterMgr.bornPosLimit = 1;
  randomMonsterPos(world, row);
  expect(row.map(({ x }) => x)).toEqual([-250, 0, 250]);
  expect(row.every(({ y }) => y >= 867 && y <= 1167)).toBe(true);
  world.monsterMgr.bornPosLimit = 2;
  // `randomMonsterPos` writes into the array it is given, so the comparison needs a deep copy from
  // before the call.
  const before = structuredClone(row);
  randomMonsterPos(world, row);
  expect([row, log.mock.calls]).toEqual([before, [['未实现其他方位锁定：2']]]);
});

test('the monsters of a level are counted, of passed waves only the first group', () => {
  const world = startBattle();
  // Builds a row with numbered pairs: `wave(3, 4)` gives monster1 = 7, num1 = 3, monster2 = 7 and
  // num2 = 4.
  const wave = (...nums: number[]) =>
    Object.fromEntries(
      nums.flatMap((num, i) => [
        [`monster${i + 1}`, 7],
        [`num${i + 1}`, num],
      ]),
    ) as unknown as CDChapterBoss;
  const waves = [wave(5), wave(3, 4), wave(6)];
  const count = (at: number, generateIndex = 0): number => {
    assign(world.bossBattle, { generateIndex });
    BDMonsterGenerator.calculateMonsterCount(world, waves, waves[at]);
    return world.monsterMgr.allMonsterCount;
  };
  // From the first wave all groups count: 5 + 3 + 4 + 6 = 18. At the second and third wave the
  // extra group of 4 drops out, which leaves 5 + 3 + 6 = 14.
  expect([count(0), count(1), count(2)]).toEqual([18, 14, 14]);
});

test('a wave comes in parts, and the next one early when the field is empty, but not before the boss was announced', () => {
  const world = startTeamBattle(E_BattleType.Chapter, [fixturePlayer()], BattleRecordParam.create({ chapterId: 1, bossLevel: 5 }));
  const log: string[] = [];
  // Writes the name and the game time in seconds with one decimal, so 12345 becomes "12.3". The
  // space between them is where the times are split off again below.
  const note = (what: string) => () => void log.push(`${what} ${Math.round(world.gameTime / 100) / 10}`);
  world.on(E_BDWorldEvent.BossMonsterToNextLevel, log, note('wave'));
  world.on(E_BDWorldEvent.BigBossComing, log, note('warning'));
  world.on(E_BDWorldEvent.BossExist, log, note('boss'));
  const clear = (): void => {
    // Bosses are spared, so that emptying the field hurries the waves without ending the battle.
    for (const monster of [...world.getMonsterValues()]) if (!monster.monster.isBoss) BDActor.destroy(monster);
  };
  const sizes: number[] = [];
  // The limit of 60000 makes a boss who never comes fail the expectations instead of hanging the
  // test.
  while (log.at(-1)?.startsWith('boss') !== true && world.gameTime < 60_000) {
    const before = world.monster.size();
    runFrame(world);
    // The field was cleared after the previous frame, so growth within this frame is the size of
    // one part.
    if (world.monster.size() > before) sizes.push(world.monster.size() - before);
    clear();
  }
  expect(sizes.slice(0, 4)).toEqual([5, 5, 8, 8]);
  expect(log.slice(-3)).toEqual([expect.stringMatching('warning'), expect.stringMatching('wave'), expect.stringMatching('boss')]);
  const [warned, , came] = log.slice(-3).map((line) => Number(line.split(' ')[1]));
  // The warning comes two seconds before the boss, although the field was empty all the while.
  expect(came - warned).toBeCloseTo(2);
});

test('a boss stands in an arena between the player and the farthest hero; with the last one the battle is won', () => {
  const world = startBattle(E_BattleType.Chapter);
  const { bossBattle } = world;
  if (!bossBattle) throw new Error('no boss battle');
  addPlayer(world, { x: 100 });
  const boss = addMonster(world, { x: 999 });
  // This common monster has to die when the boss takes his place.
  const other = addMonster(world);
  bossBattle.putBossInfo(0, SBDBossGenerateInfo.create());
  // A `monsterIndex` of -1 says that no further wave is to come; `bossDead` below wins the battle
  // on that condition.
  assign(bossBattle, { bossExist: true, bossExistTime: world.gameTime, monsterIndex: -1 });
  BDMonsterGenerator.initMonsterPosAndSkill(world, [boss]);
  expect([boss.x, boss.y, boss.monster.isBoss, other.dead.type > 0]).toEqual([100, 333.5, true, true]);
  expect([bossBattle.bossActionZone?.circle?.r, bossBattle.paling.size()]).toEqual([600, 48]);
  // The boss is still being shown after 1900 and no longer after 2050.
  run(world, 1900);
  expect(boss.monster.bossShowTime).toBeGreaterThan(0);
  run(world, 150);
  expect(boss.monster.bossShowTime).toBe(0);
  BDMonsterGenerator.bossDead(boss);
  expect([bossBattle.bossExist, bossBattle.bossActionZone, bossBattle.paling.size(), world.battleCompleteState]).toEqual([
    false,
    null,
    0,
    1,
  ]);
});

// The columns are the title, who is hit in which order, the wave still to come (-1 for none),
// whether the monster is a boss, and the result. The first death decides, except that a boss's
// death wins nothing while another is to come.
test.each([
  ['the last boss falls, then the player is hit', 'boss player', -1, true, E_BattleResult.Won],
  ['the player falls, then the last boss', 'player boss', -1, true, E_BattleResult.Lost],
  ['another boss is to come', 'boss player', 3, true, E_BattleResult.Lost],
  ['the last common monster falls, then the player is hit', 'boss player', -1, false, E_BattleResult.Won],
])('%s', (_, order, monsterIndex, isBoss, result) => {
  const world = startTeamBattle(E_BattleType.Tower, [fixturePlayer()], BattleRecordParam.create({ chapterId: 1, bossLevel: 1 }));
  const { ctrlPlayer: player, monsterMgr } = world;
  const boss = addMonster(world, { x: 300 });
  assign(world.bossBattle, { bossExist: isBoss, monsterIndex });
  if (isBoss) monsterMgr.bossMonster = assign(boss, { monster: assign(boss.monster, { isBoss }) });
  // The loss is reported from here when the player dies. A win that was settled before must
  // survive this call, as the first case shows.
  world.on(E_BDWorldEvent.PlayerDead, world, () => BDWorld.complete(world, false));
  runFrame(world);
  // Both hits fall between two frames, so nothing but their order tells the cases apart.
  for (const one of order.split(' '))
    hit(boss, one === 'boss' ? boss : (player as PlayerActor), 1e9, { type: E_BattleSkillType.Monster, id: 1 });
  // The result may come with a delay, and the later death must have had time to overturn it.
  run(world, 3000);
  expect(world.battleCompleteState).toBe(result);
});

test('a quick fight has its whole first wave at once', () => {
  const world = startTeamBattle(E_BattleType.Quick, [fixturePlayer()], BattleRecordParam.create({ chapterId: 1, bossLevel: 1 }));
  runFrame(world);
  expect([world.monster.size(), world.bossBattle?.monsterIndex, world.bossBattle?.bossExist]).toEqual([1, -1, false]);
});

test('invaders wait until the player is near or hits them; without them he has won', () => {
  const owner = fixturePlayer();
  MyServer.sdPlayer = owner;
  const world = startBattle(E_BattleType.Invasion, E_BattleMode.AutoFind, 1, BattleRecordParam.create({ battleConfigId: 1 }));
  const player = addPlayer(world, { hp: 1e9 });
  const clean: number[] = [];
  world.on(E_BDWorldEvent.AutoFindMonsterClean, clean, () => void clean.push(world.gameTime));
  // Moving him before the first frame keeps him out of reach when the invaders appear.
  player.x = 5000;
  runFrame(world);
  const monsters = [...world.getMonsterValues()];
  const awake = (): number => monsters.filter(({ monster }) => monster.activeType === 1).length;
  run(world, 100);
  expect([monsters.length > 10, awake()]).toEqual([true, 0]);
  // One point of damage is enough, and it wakes the monster that was hit but none of the others.
  hit(player, monsters[0], 1, { type: E_BattleSkillType.Hero, id: 100 });
  expect(awake()).toBe(1);
  assign(player, { x: monsters[1].x, y: monsters[1].y });
  run(world, 50);
  expect(awake()).toBeGreaterThan(1);
  for (const monster of monsters) BDActor.destroy(monster);
  run(world, 100);
  // The event comes once, not again for each frame in which the field stays empty.
  expect(clean).toHaveLength(1);
});

test('circles of light call the boss when the player has stood in all of them, and lose the battle when he is late', () => {
  const light = (): SBDWorld => {
    const owner = fixturePlayer();
    const rules = CDBossReward.dataMap.getValues().find((row) => row.chapterId === 1 && row.bossLevel === 5);
    // This changes the row in the loaded table itself, so worlds of chapter 1, level 5 that start
    // later in this file get the rule too.
    assign(rules, { playRule: E_PlayRule.LightFormation, playParam: [2, 100, 500, 20_000] });
    const world = startTeamBattle(E_BattleType.Chapter, [owner], BattleRecordParam.create({ chapterId: 1, bossLevel: 5 }));
    run(world, 2500);
    // With this much HP he outlasts the monsters, so a lost battle can only be put down to the
    // circles.
    if (world.ctrlPlayer) world.ctrlPlayer.living.hp = 1e9;
    return world;
  };
  const world = light();
  const circles = world.playType.lightFormation?.getCircleValues() ?? [];
  for (const { zone } of circles) {
    assign(world.ctrlPlayer, { x: zone.x, y: zone.y });
    run(world, 600);
  }
  expect([circles.length, world.playType.lightFormation?.allDoneProcess, world.bossBattle?.monsterIndex]).toEqual([2, true, 5]);
  // The boss follows the last circle after the same two seconds of warning as in an ordinary wave.
  run(world, 2100);
  expect(world.bossBattle?.bossExist).toBe(true);
  const late = light();
  run(late, 21_000);
  expect(late.battleCompleteState).toBe(2);
  // Whoever has been too slow for the boss is not beaten by circles behind his fence.
  const early = light();
  // With a boss on the field the circles count as done when their time is up, and the battle stays
  // open at 0.
  if (early.bossBattle) early.bossBattle.bossExist = true;
  run(early, 21_000);
  expect([early.playType.lightFormation?.allDoneProcess, early.battleCompleteState]).toEqual([true, 0]);
});
