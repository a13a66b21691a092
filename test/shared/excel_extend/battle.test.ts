/*
 * Fills config tables with a few rows through setRows, lets init build the indexes over them, and
 * compares the lookups with results worked out by hand. The rows have to be set before init, which
 * derives the maps from them. Cases at the edges, such as empty waves, unknown chapters and ranks
 * past the last row, stand beside the ordinary ones.
 */
import { expect, test } from 'vitest';
import {
  CDBattleKingRankReward,
  CDBattleSkill,
  CDBattleSkillUnlock,
  CDChapterAuto,
  CDChapterBoss,
  CDChapterPassReward,
  CDDayReward,
  CDOutboardChapter,
  CDRunStarLevel,
} from '../../../src/data/excel';
import {
  CEBattleKingRankReward,
  CEBattleSkill,
  CEBattleSkillUnlock,
  CEChapterAuto,
  CEChapterBoss,
  CEChapterPassReward,
  CEDayReward,
  CEOutboardChapter,
  CERunStarLevel,
} from '../../../src/shared/excel_extend';
import { setRows } from '../../support/tables';

test('skills stand by family; combinations know their partners, and the campaign opens families step by step', () => {
  // Families lie 10,000 apart, so 10301 still belongs to A.
  const [A, B, C, X] = [10000, 20000, 30000, 40000];
  setRows(CDBattleSkill, [
    { id: A + 1, prevWeapon: 1001 },
    { id: A + 2, prevWeapon: 1002, prevSkill: [B + 1] },
    { id: A + 301 },
    { id: B + 1, prevSkill: [A + 2, X + 5] }, // a combination, for all its low level
    { id: B + 301, prevSkill: [A + 5, B + 5, C + 5] },
  ]);
  setRows(CDBattleSkillUnlock, [
    { id: 1, needChapterId: 10, unlockSkill: [B + 3] },
    { id: 2, needChapterId: 20, unlockSkill: [C + 1] },
    { id: 3, needChapterId: 20, unlockSkill: [X + 1] },
  ]);
  CEBattleSkill.init();
  CEBattleSkillUnlock.init();

  // B is missing because neither of its rows is an ordinary skill: B + 1 has partners but no
  // weapon, and B + 301 is a high one. A + 2 has partners too, yet its weapon keeps it here.
  expect(CEBattleSkill.battleSkills.getKeys()).toEqual([A]);
  expect(CEBattleSkill.battleSkills.get(A)?.getKeys()).toEqual([A + 1, A + 2]);
  expect(CEBattleSkill.specialSkill.map((row) => row.id)).toEqual([A + 301, B + 1, B + 301]);
  expect(CEBattleSkill.weaponSkill.get(A)).toBe(1002);
  expect(CEBattleSkill.toTopOtherSkill.get(A)).toEqual([X, C, B]);
  // Partners are given as families, without the family itself: B + 301 needs A, B and C, which
  // leaves A and C for B.
  expect(CEBattleSkill.toTopOtherSkill.get(B)).toEqual([A, C]);

  const open = (level: number) => CEBattleSkillUnlock.getCanSelSkillIdList(level)?.getKeys() ?? null;
  // Level 20 still offers just A and B, although the set stored for 20 already holds C and X. Past
  // the last needChapterId the answer is null.
  expect([1, 10, 15, 20, 21].map(open)).toEqual([[A, B], [A, B], [A, B], [A, B], null]);
  expect(CEBattleSkillUnlock.unlockMap.get(20)?.getKeys()).toEqual([A, B, C, X]);
  expect(CEBattleSkillUnlock.unlockMapUI.get(20)?.id).toBe(2);
});

test('waves fall due one after the other; in the idle battle one without an interval never does', () => {
  const waves = [5, 0, 10].map((bornInterval, i) => ({ id: 11 + i, chapterId: 1, bossLevel: 2, bornIndex: i + 1, bornInterval, num1: 2 }));
  // Shares chapter, boss level and bornIndex with wave 13, which comes later and replaces it in
  // the delays.
  setRows(CDChapterBoss, [{ id: 1, chapterId: 1, bossLevel: 2, bornIndex: 3, num4: 3, monster1: 7, monster3: 7 }, ...waves]);
  setRows(CDOutboardChapter, waves);
  CEChapterBoss.init();
  CEOutboardChapter.init();

  expect(CEChapterBoss.chapterDelay.getKeys()).toEqual([11, 12, 13]); // a later row has taken the place of the first one
  expect(CEChapterBoss.chapterDelay.getValues()).toEqual([5000, 5000, 15000]);
  expect(CEChapterBoss.chapterTotalTime.get(1)?.get(2)).toBe(15000);
  // Three waves of 2 make 6, and the replaced row still adds its 3. Its monster 7 is named twice
  // but listed once.
  expect(CEChapterBoss.monsterCountMap.get(1)?.get(2)).toBe(9);
  expect(CEChapterBoss.chapterMonsterMap.get(1)?.get(2)).toEqual([7]);
  // An interval of 0 counts as 3,600,000 seconds here, which puts the second wave at 5000 +
  // 3,600,000,000 ms; the third adds its 10 seconds to that.
  expect(CEOutboardChapter.chapterDelay.getValues()).toEqual([5000, 3_600_005_000, 3_600_015_000]);
});

test('the campaign goes on behind boss levels without monsters', () => {
  const level = (id: number, chapterId: number, level: number, smallLevel: number, num2 = 1) =>
    ({ id, chapterId, level, smallLevel, monster2: 9, num2, gotoBossType: level }) as const;
  setRows(CDChapterAuto, [
    level(1, 1, 1, 0),
    level(2, 1, 1, 1),
    level(3, 1, 1, 2),
    level(4, 1, 2, 1, 0),
    level(5, 1, 3, 1),
    level(6, 2, 1, 1),
  ]);
  setRows(CDChapterPassReward, [
    { id: 1, chapterId: 1, bossLevel: 1, passKey: 'old' },
    { id: 2, chapterId: 1, bossLevel: 2 },
    { id: 3, chapterId: 2, bossLevel: 1 },
  ]);
  CEChapterAuto.init();
  CEChapterPassReward.init();

  expect(CEChapterAuto.firstBossChapter?.id).toBe(4);
  expect(CEChapterAuto.getBossLevelLastSmallLevel(1, 1)?.id).toBe(3);
  // The only row of this boss level has num2 0, so no small level is found.
  expect(CEChapterAuto.getBossLevelLastSmallLevel(1, 2)).toBeNull();
  expect(CEChapterAuto.getChapterLastSmallLevel(1)?.id).toBe(5);
  expect(
    [
      [1, 1, 1],
      [1, 1, 2],
      [1, 3, 1],
      [2, 1, 1],
    ].map(([c, l, s]) => CEChapterAuto.getNextAutoLevel(c, l, s)?.id),
  ).toEqual([3, 6, 6, undefined]);
  expect(
    [
      [1, 1],
      [1, 2],
      [1, 9],
      [2, 1],
      [3, 1],
    ].map(([c, l]) => CEChapterAuto.getNextBossLevelConfig(c, l)?.id),
  ).toEqual([6, 5, 2, undefined, undefined]);

  // The last part is the last small level with monsters: 2 for 1-1, nothing for 1-2, 1 for 2-1.
  // The key 'old' from the table gives way to the derived one.
  expect(CEChapterPassReward.passMap.getKeys()).toEqual(['1-1-2', '1-2-', '2-1-1']);
  expect(CEChapterPassReward.getRewardMap.get('2-1')?.id).toBe(3);
});

test('scores and ranks find their row, below the first and beyond the last one, too', () => {
  const stars = [0, 100, 200, 300, 500].map((exp, i) => ({ id: i + 1, exp, bigLevel: i < 3 ? 1 : 2, rank: i % 3, name: `${i}` }));
  setRows(CDRunStarLevel, stars);
  const bands = [1, 2, 3, 10, 50].map((rank) => ({ id: rank, rank, warPlace: 4 }));
  setRows(CDDayReward, bands);
  setRows(CDBattleKingRankReward, bands);
  for (const index of [CERunStarLevel, CEDayReward, CEBattleKingRankReward]) index.init();

  // The last row whose exp has been reached counts, so 250 finds 200; a score below the first row
  // still gets the first.
  expect([-5, 0, 250, 300, 1000].map((score) => CERunStarLevel.getConfig(score)?.exp)).toEqual([0, 0, 200, 300, 500]);
  expect([299, 300].map((score) => CERunStarLevel.getRankLevel(score))).toEqual([1, 2]);
  expect(CERunStarLevel.getStartLevel(150)).toBe(1);
  // A zone spans a whole bigLevel: 250 lies between 0 and 300, where the next one starts. The last
  // zone ends at the last row's exp, even for 600.
  expect([250, 600].map((score) => CERunStarLevel.getScoreZone(score))).toEqual([
    { minV: 0, maxV: 300 },
    { minV: 300, maxV: 500 },
  ]);
  // A row's rank is the lower end of its band: rank 4 falls to row 10 and rank 11 to row 50. Rank
  // 51 keeps the last row here, whereas the battle king table gives it nothing.
  expect([0, 3, 4, 10, 11, 51].map((rank) => CEDayReward.getReward(4, rank)?.id)).toEqual([1, 3, 10, 10, 50, 50]);
  expect(CEDayReward.getReward(5, 1)).toBeNull();
  expect([50, 51].map((rank) => CEBattleKingRankReward.getReward(rank)?.id)).toEqual([50, undefined]);
});
