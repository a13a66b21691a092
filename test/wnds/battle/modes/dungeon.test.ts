/*
 * Plays the tower and the monster invasion from the hall to their rewards, and also their
 * refusals, defeats and sweeps. Fights run in battle windows until a win or lose window appears,
 * or are skipped by calling the server with the heroes who would have won. The tests share one
 * role: the stage won in the first walk through the tower is taken for granted by the next one, so
 * their order matters.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../../src/api/event/IAsync';
import { assign } from '../../../../src/api/utils/assign';
import { CDExerciseBasic } from '../../../../src/data/excel';
import type { SceneNode } from '../../../../src/engine';
import { E_AsyncEvent, E_HeroCamp, E_HeroConfigId, E_ResId, E_TaskType } from '../../../../src/shared/enums';
import { SDTower } from '../../../../src/shared/server_data/SDTower';
import { WndBattle } from '../../../../src/wnds/battle/ui/WndBattle';
import { WndBattleLose } from '../../../../src/wnds/battle/ui/WndBattleLose';
import { WndBattleWin } from '../../../../src/wnds/battle/ui/WndBattleWin';
import { WndTrans } from '../../../../src/wnds/com/WndTrans';
import { WndBattleInvasion } from '../../../../src/wnds/dungeon/WndBattleInvasion';
import { WndDungeonInvasion } from '../../../../src/wnds/dungeon/WndDungeonInvasion';
import { WndDungeonSelectHero } from '../../../../src/wnds/dungeon/WndDungeonSelectHero';
import { WndDungeonUniverse } from '../../../../src/wnds/dungeon/WndDungeonUniverse';
import { WndDungeonUniverseRank } from '../../../../src/wnds/dungeon/WndDungeonUniverseRank';
import { WndDungeonUniverseReward } from '../../../../src/wnds/dungeon/WndDungeonUniverseReward';
import { weakNodes } from '../../../../src/wnds/new_guide/guideNodes';
import { modePlayer } from '../../../support/modes';
import { cellsOf, part, textOf } from '../../../support/screens';

const { t, role, give, find, shown, tap, backTo, call, enter, fightUntil, lastTip } = await modePlayer();
const { SunWuKong, YaDianNa, FanGao, CaoCao } = E_HeroConfigId;
const { challengeMgr, monsterInvade } = role.battleMgr;
const stage = (id: number): CDExerciseBasic => CDExerciseBasic.getData(id) as CDExerciseBasic;

// A seat asks for a camp or for stars, not for both. Where a camp is given its stars are dropped,
// so camp 1 with 6 stars needs 0 stars. A camp of -1 or none at all becomes 0 and lets the stars
// count, as in the last case with 7.
test.each([
  [
    [-1, 2],
    [6, 0],
    [
      { camp: 0, star: 6 },
      { camp: 2, star: 0 },
    ],
  ],
  [
    [1, 0],
    [6, 6],
    [
      { camp: 1, star: 0 },
      { camp: 0, star: 0 },
    ],
  ],
  [
    [],
    [0, 7],
    [
      { camp: 0, star: 0 },
      { camp: 0, star: 7 },
    ],
  ],
])('camps %j and stars %j', (needCamp, needStar, needs) => {
  expect([0, 1].map((seat) => SDTower.getSeatNeed({ needCamp, needStar } as unknown as CDExerciseBasic, seat))).toEqual(needs);
});

test('a stage of the tower from the hall to its reward; its hero is spent for this floor', async () => {
  await give(() => assign(role.heroMgr.getHero(CaoCao), { starLevel: 3 }));
  const tower = await enter('btn_dungeon', WndDungeonUniverse);
  const stages = tower.need('info_list').children;
  await tap(part(stages[0], 'btn_challenge'));
  const choice = await shown(WndDungeonSelectHero);
  // The first cell is passed over; SunWuKong may come, and the last of the others may not.
  const [, sunWuKong, ...others] = cellsOf(choice.need('hero_box/scroll_view_root'));
  expect(
    [sunWuKong, others.at(-1)].map((cell) => cell?.children[0].opacity),
    'who may not come is faint',
  ).toEqual([255, 110]);
  await tap(others.at(-1) as SceneNode);
  expect(lastTip()).toBe('格斗家星级未满足！');
  // The tap on the faint hero has only brought a tip, so the seat is still empty and the challenge
  // is refused.
  await tap(choice.need('btn_challenge'));
  expect(lastTip()).toBe('需要上阵1位格斗家才能挑战');
  await tap(sunWuKong);
  await tap(choice.need('btn_challenge'));
  const { world } = (await shown(WndBattle)).battleLayer;
  expect(world.bossBattle?.param.getChapterBuffKeys()).toHaveLength(2);
  await tap((await fightUntil(WndBattleWin)).need('main_bg'));
  // Both the battle and the transition must be gone before the tower beneath can be tapped.
  await t.until(() => !find(WndBattle) && !find(WndTrans), 3000);

  // Read only after the battle, so the difference is the reward of the stage alone.
  const diamonds = role.getRes(E_ResId.Diamond);
  await tap(part(stages[0], 'btn_receive'));
  // The first stage on show is number 4, which makes 4 to 6 the stages of this floor.
  expect([role.getRes(E_ResId.Diamond) - diamonds, part(stages[0], 'rw_complete').active]).toEqual([stage(4).rewardNum[0], true]);
  await backTo(tower);
  await tap(part(stages[2], 'btn_challenge'));
  // Another stage of the same floor, where the last cell now belongs to a hero who has been sent
  // out. Tapping him doesn't put him into the team.
  const last = cellsOf((await shown(WndDungeonSelectHero)).need('hero_box/scroll_view_root')).at(-1) as SceneNode;
  await tap(last);
  expect([textOf(last, 'info'), part(last, 'battle_in').active]).toEqual(['强者之约已派遣', false]);
}, 60_000);

test('the last reward opens the next floor; rewards of floors sort by what can be taken', async () => {
  // Reports a won stage straight to the server, with one hero and no battle. It gives null when
  // the server refuses.
  const pass = (levelId: number, hero: number) =>
    call('battle/challenge/PassChallengeLevel', { levelId, heroIdArr: [hero], skillIdArr: [], skillMonsterCount: 0 });
  // Changes the table itself, so from here on stage 5 takes only a hero of this camp.
  assign(stage(5), { needCamp: [E_HeroCamp.Exorcist] });
  // Three different refusals: SunWuKong was spent on stage 4, CaoCao isn't of the camp that stage
  // 5 wants, and stage 7 belongs to a floor that isn't open yet.
  expect([await pass(6, SunWuKong), await pass(5, CaoCao), await pass(7, FanGao)]).toEqual([null, null, null]);
  WndDungeonUniverse.open();
  const tower = await shown(WndDungeonUniverse);
  // The hand of the quest leads from fight to fight, and then to the rewards: with them the floor counts.
  const ledTo = (): string[] =>
    [...weakNodes]
      .filter(({ node, questTypes }) => node.activeInHierarchy && questTypes.includes(E_TaskType.ChallengeLevelCount))
      .map(({ node }) => node.name);
  await pass(5, YaDianNa);
  // Stage 6 is the only one left to fight, so there is a single button.
  expect(ledTo()).toEqual(['btn_challenge']);
  await pass(6, FanGao);
  // Nothing is left to fight. The reward of stage 4 was taken in the walk before, so 5 and 6 are
  // the two that remain.
  expect(ledTo()).toEqual(['btn_receive', 'btn_receive']);
  for (const levelId of [5, 6]) await call('battle/challenge/RecvChallengeReward', { levelId });
  // Passing the stages wasn't enough: the floor goes up to 3 only when the last reward has been
  // taken.
  expect([challengeMgr.level, textOf(tower, 'progress_text')]).toEqual([3, '第3层']);

  await tap(tower.need('btn_reward'));
  const rewards = await shown(WndDungeonUniverseReward);
  // Read anew each time, because taking a reward changes the order of the cells.
  const cells = (): SceneNode[] => cellsOf(rewards.need('reward_box'));
  await tap(part(cells()[0], 'btn_receive'));
  // The reward just taken has left the top. Floor 2, which can be taken, comes next, and floor 3,
  // which isn't passed yet, follows it.
  expect(
    cells()
      .slice(0, 2)
      .map((cell) => [textOf(cell, 'desc'), part(cell, 'btn_receive').active]),
  ).toEqual([
    ['通过第2层', true],
    ['通过第3层', false],
  ]);
  await backTo(tower);
  await tap(tower.need('btn_rank'));
  const ranks = await shown(WndDungeonUniverseRank);
  // The ranking names the last floor that was finished, with its 3 stages, although the tower
  // itself already stands at floor 3.
  expect([textOf(ranks, 'my_item/floor'), textOf(ranks, 'my_item/stages')]).toEqual(['第2层', '（3关）']);
});

test('an invasion from the hall to its reward, and one that is given up', async () => {
  await give(() => role.putRes(E_ResId.MonsterInvade, 3));
  const main = await enter('btn_invade', WndDungeonInvasion);
  const level = (index: number): SceneNode => cellsOf(main.need('chapter_box'))[index];
  const books = role.getRes(E_ResId.Book);
  await tap(part(level(0), 'btn_challenge'));
  const won = await fightUntil(WndBattleWin);
  // The first difficulty pays ten times the current earning speed of books. It is worked out here
  // because the speed belongs to this player.
  const tenMinutes = 10 * role.business.getEarnSpeed(E_ResId.Book);
  expect([textOf(won, 'chapter_info'), monsterInvade.level, role.getRes(E_ResId.Book) - books]).toEqual([
    '徘徊者入侵 难度1',
    1,
    tenMinutes,
  ]);
  await tap(won.need('main_bg'));
  // One of the three tickets is used, and a level that has been won can be swept.
  expect([find(WndBattleInvasion), textOf(main, 'left_count'), part(level(0), 'btn_sweep').active]).toEqual([null, '2/5', true]);

  await tap(part(level(1), 'btn_challenge'));
  await tap(await shown(WndBattleInvasion));
  IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
  // Giving up shows the lose window but leaves the level at 1, and the main window beneath is
  // still alive.
  expect([textOf(await shown(WndBattleLose), 'chapter_info'), monsterInvade.level, main.destroyed]).toEqual(['徘徊者入侵 难度2', 1, false]);
}, 60_000);

test('an invasion that is far too strong ends with the fall of the player', async () => {
  // Level 7 counts as won, which is what opens the eighth.
  await give(() => assign(monsterInvade, { level: 7 }));
  // Every seat is emptied, so no hero helps the player and the defeat is certain to come.
  await give(() => monsterInvade.getHeroKeys().map((seat) => monsterInvade.putHero(seat, -1)));
  WndBattleInvasion.open(8);
  await fightUntil(WndBattleLose);
  expect(monsterInvade.level).toBe(7);
}, 60_000);

test('whoever sweeps on and on at an easy pace misses no reward, and buys nothing when the tickets are gone', async () => {
  await give(() => assign(monsterInvade, { level: 1 }));
  await give(() => role.putRes(E_ResId.MonsterInvade, 4));
  const main = await enter('btn_invade', WndDungeonInvasion);
  const diamonds = role.getRes(E_ResId.Diamond);
  // The place is taken once in world coordinates. The finger keeps hitting this spot whatever
  // window lies on top, as that of a real player would.
  const sweep = part(cellsOf(main.need('chapter_box'))[0], 'btn_sweep').toWorld({ x: 0, y: 0 });
  const left: number[] = [];
  for (let i = 0; i < 20; i++) {
    // Press and release are 200 apart, so a whole tap takes 400.
    for (const phase of ['start', 'end'] as const) {
      t.touch(phase, sweep.x, sweep.y);
      await t.run(200);
    }
    left.push(role.getRes(E_ResId.MonsterInvade));
  }
  // One tap sweeps, the next comes too soon for the reward, and one puts it away.
  expect([left.slice(0, 10), role.getRes(E_ResId.Diamond)]).toEqual([[3, 3, 3, 2, 2, 2, 1, 1, 1, 0], diamonds]);
});
