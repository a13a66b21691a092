/*
 * Walks the sample campaign from its first small level along getNextBossLevelConfig and looks up
 * waves, boss, idle level and reward for every stop. The ids met on the way are counted against
 * the whole table at the end, so a chain that breaks off early fails too.
 */
import { expect, test } from 'vitest';
import { CDMonster } from '../../src/data/excel';
import { E_MonsterType } from '../../src/shared/enums';
import { CEBossReward, CEChapterAuto, CEChapterBoss, CEOutboardChapter, CESmallBossChapter } from '../../src/shared/excel_extend';
import { loadTables } from '../support/tables';

const isBoss = (monster: number): boolean => CDMonster.getData(monster)?.type === E_MonsterType.Boss;

test('every boss level of the sample campaign can be reached, fought and left idle', () => {
  loadTables();
  const reached: number[] = [];
  for (let at = CEChapterAuto.getConfig(1, 1, 1); at; at = CEChapterAuto.getNextBossLevelConfig(at.chapterId, at.level)) {
    const where = `${at.chapterId}-${at.level}`;
    reached.push(at.id);
    const waves = CEChapterBoss.chapters.get(at.chapterId)?.get(at.level)?.getValues() ?? [];
    // The last row for a small level names the boss that its wave must hold.
    const last = CESmallBossChapter.chapter.get(at.id)?.getValues().at(-1);
    // A small boss is fought in the first wave, the boss of a chapter in the last one; both come alone.
    const wave = at.gotoBossType === 1 ? waves[0] : waves[waves.length - 1];
    expect([wave.monster1, wave.num1, wave.num2], where).toEqual([last?.monsterType[0], 1, 0]);
    // Exactly one wave may have a boss in its first place, so a second boss in another wave fails
    // as well.
    expect(waves.filter((row) => isBoss(row.monster1)).length, where).toBe(1);
    expect(CEOutboardChapter.chapters.get(at.chapterId)?.get(at.level)?.size(), where).toBeGreaterThan(0);
    expect(CEBossReward.chapters.get(at.chapterId)?.get(at.level), where).toBeTruthy();
  }
  const all = CEChapterAuto.chapters.getValues().flatMap((levels) => levels.getValues().flatMap((small) => small.getKeys()));
  expect(reached.length).toBe(all.length);
});
