/*
 * Checks how positions in the chapters are read and what idle time there pays. For rewards and for
 * looking ahead, standOn builds a tiny boss level with gaps between its small levels, so that
 * positions without a row can be tried too. The reward goes from the drops of the current level,
 * over the minutes and hours passed, to the additions by hero skills and privileges. The remaining
 * tests cover level keys, the cap on stored time and the passing of floors.
 */
import { expect, test } from 'vitest';
import { HashMap } from '../../../src/api/struct/HashMap';
import { assign } from '../../../src/api/utils/assign';
import { CDChapterAuto } from '../../../src/data/excel';
import { ChallengeLog } from '../../../src/data/struct';
import { E_ResId, E_VipType } from '../../../src/shared/enums';
import { CEExerciseBasic } from '../../../src/shared/excel_extend/battleMode';
import { CEChapterAuto } from '../../../src/shared/excel_extend/chapter';
import { SDBattleLevel } from '../../../src/shared/server_data/SDBattleLevel';
import { SDChapter } from '../../../src/shared/server_data/SDChapter';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDManagePrivilege } from '../../../src/shared/server_data/SDManagePrivilege';
import { fixturePlayer, HOUR, MINUTE, NOW } from '../../support/player';
import { setRows } from '../../support/tables';

const { Coin, Book } = E_ResId;

/** A boss level with the small levels 1, 3 and 5, where the player stands. */
function standOn(smallLevel: number, drops: Partial<CDChapterAuto>) {
  const player = fixturePlayer();
  const monsters = { monster1: 1, num1: 1 };
  // The drops are spread last, so a test can override any column, and they apply to all three rows
  // alike. The chapter map is filled by init(), which therefore has to follow.
  setRows(
    CDChapterAuto,
    [1, 3, 5].map((small) => ({ id: 90_100 + small, chapterId: 9, level: 1, smallLevel: small, ...monsters, ...drops })),
  );
  CEChapterAuto.init();
  assign(player.chapter, { chapterId: 9, bossLevel: 1, autoFightId: smallLevel });
  return player;
}

test('levels have keys', () => {
  expect(SDBattleLevel.levelToStr({ chapterId: 3, bossLevel: 2, autoFightId: 5 })).toBe('3-2-5');
  // A key needs exactly three positive whole numbers. A zero, a missing part or a letter gives
  // null instead of a half-filled level.
  expect(['3-2-5', '3-0-2', '3-2', '', '3-2-x'].map(SDBattleLevel.strToLevel)).toEqual([
    { chapterId: 3, bossLevel: 2, autoFightId: 5 },
    null,
    null,
    null,
    null,
  ]);
  expect(['3-2', '3-2-5'].map(SDBattleLevel.strToBossLevel)).toEqual([{ chapterId: 3, bossLevel: 2 }, null]);
});

test.each([
  ['less than a minute', 10, 59_999, undefined],
  ['a minute', 10, MINUTE, 10],
  ['a half is lost', 1.5, 3 * MINUTE, 4],
  ['almost a whole one counts', 1.5, 198_000, 5],
  ['nine tenths do not', 12.9, MINUTE, 12],
  ['a little more does', 12.95, MINUTE, 13],
])('idle reward: %s', (_, perMinute, elapsed, coins) => {
  const player = standOn(1, { dropItem: [Coin], dropNum: [0] });
  // A running privilege would raise the reward and blur the rounding that is tested here.
  player.vipMgr.clearVipMap();
  const row = CEChapterAuto.chapters.get(9)?.get(1)?.get(1);
  if (row) row.dropNum = [perMinute];
  const skills = SDHero.getJobSkillForAFKAddRes(player);
  // Skills add a fixed amount on top of the drops. Under a minute there is no entry at all, not
  // even for the skills, so undefined has to pass through the expectation unchanged.
  expect(SDBattleLevel.calcAfkReward(player, elapsed).get(Coin) ?? undefined).toBe(coins && coins + (skills.get(Coin) ?? 0));
});

test('drops of the minute and of the hour add up, and privileges raise them', () => {
  const player = standOn(3, { dropItem: [Coin, Book, Book], dropNum: [10, 1, 2], dropHourItem: [Coin], dropHourNum: [30] });
  const reward = SDBattleLevel.calcAfkRewardForLevel(player.chapter, 2 * HOUR);
  // Coins add up over both lists: 10 * 120 minutes + 30 * 2 hours = 1260. Book stands twice within
  // one list, and there the last amount holds: 2 * 120 = 240.
  expect([reward.get(Coin), reward.get(Book)]).toEqual([1260, 240]);
  // Small level 2 has no row, and the result is an empty map instead of the drops of a neighbour.
  expect(SDBattleLevel.calcAfkRewardForLevel({ chapterId: 9, bossLevel: 1, autoFightId: 2 }, HOUR).size()).toBe(0);

  const skills = SDHero.getJobSkillForAFKAddRes(player, new HashMap()).get(Coin) ?? 0;
  expect(SDBattleLevel.calcAfkReward(player, 2 * HOUR).get(Coin)).toBe(1260 + skills);
  const card = player.vipMgr.getVip(E_VipType.MonthVip);
  if (card) card.endTime = NOW + HOUR;
  // The ten per cent apply to drops and skills together, after they have been added, and the 0.1
  // stands for the same rounding up of almost whole numbers.
  expect(SDBattleLevel.calcAfkReward(player, 2 * HOUR).get(Coin)).toBe(Math.floor((1260 + skills) * 1.1 + 0.1));
});

test('idle time is stored up to the cap, and never runs backwards', () => {
  const player = fixturePlayer();
  const cap = SDManagePrivilege.getMaxAfkTime(player);
  const state = (last: number): number[] => {
    player.chapter.lastAfkRecvRewardTime = last;
    return [SDBattleLevel.getAllowRecvAfkTime(player), SDBattleLevel.getAfkNextFullTime(player)];
  };
  // Past the cap the time stays at the cap and the next full time is 0, meaning that it is already
  // full. A last claim that lies in the future gives 0, not a negative time, and the cap is
  // counted from that later moment.
  expect([state(NOW - HOUR), state(NOW - cap - 1), state(NOW + 300)]).toEqual([
    [HOUR, NOW - HOUR + cap],
    [cap, 0],
    [0, NOW + 300 + cap],
  ]);
});

test('what lies ahead ends with the boss level', () => {
  const player = standOn(3, {});
  const ahead = (): unknown[] => [-2, -1, 0, 1, 2].map((offset) => SDChapter.getChapterConfig(player, offset)?.smallLevel);
  // The two ends differ: before the first small level there is nothing, but beyond the last one
  // the last is repeated.
  expect(ahead()).toEqual([undefined, 1, 3, 5, 5]);
  player.chapter.autoFightId = 4;
  // Small level 4 has no row, and the player is then treated as standing on the first one, so
  // offset 0 gives 1.
  expect(ahead()).toEqual([undefined, undefined, 1, 3, 5]);
  player.chapter.chapterId = 8;
  expect(ahead()).toEqual(Array(5).fill(undefined));
});

test('first fights are tries, floors are cleared with all their exercises', () => {
  const player = fixturePlayer();
  expect([1, 2, 4, 5].map((level) => SDBattleLevel.tryBattleState(player, { chapterId: 1, level }))).toEqual([false, true, true, false]);
  const { challengeMgr } = player.battleMgr;
  const floor = () => [1, 2, 3, 999].map((level) => SDBattleLevel.isPassChallengeLevel(player, level));
  expect(floor()).toEqual([true, false, false, true]);
  for (const id of CEExerciseBasic.exerciseMap.get(2)?.getKeys() ?? [])
    challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, recvTime: NOW }));
  // Only the floor whose exercises were all logged changes; floor 3 stays closed.
  expect(floor()).toEqual([true, true, false, true]);
});
