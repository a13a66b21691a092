/*
 * Checks how a battle's switches and its waves are derived from what kind of battle it is.
 * BDParamUtils.init rewrites param.fms from the mode, the play type and, for a campaign level, the
 * play rule in that level's table row; the map getters choose the wave tables for a world. The
 * tables must be loaded before the tests, which happens once as the module is read.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDBossReward } from '../../../../src/data/excel';
import { BattleRecordParam } from '../../../../src/data/struct';
import { E_BattleMode, E_BattleType, E_PlayRule } from '../../../../src/shared/enums';
import { CEBossReward, CEExerciseChapter } from '../../../../src/shared/excel_extend/chapter';
import { BDParamUtils } from '../../../../src/wnds/battle/data/utils/BDParamUtils';
import { startBattle } from '../../../support/battle';
import { loadTables } from '../../../support/tables';

loadTables();

test('the switches of a battle follow from its play type alone, whatever a saved one says', () => {
  // Both saved switches are true where a Tower battle has false, so leftovers would show.
  const param = BattleRecordParam.create({ playType: E_BattleType.Tower, fms: { lockScreen: true, createHeroInStart: true } });
  BDParamUtils.init(E_BattleMode.Boss, param);
  const { lockScreen, createHeroInStart, levelUpRes, haveGameRecord, playerAutoFaceToMonster } = param.fms;
  expect([lockScreen, createHeroInStart, levelUpRes, haveGameRecord, playerAutoFaceToMonster]).toEqual([false, false, true, true, 0]);
  param.playType = E_BattleType.Quick;
  BDParamUtils.init(E_BattleMode.Boss, param);
  expect([param.fms.createHeroInStart, param.fms.levelUpRes, param.fms.playerAutoFaceToMonster]).toEqual([true, false, 1]);
  BDParamUtils.init(E_BattleMode.AutoFind, param);
  // An empty object means that nothing of the quick battle's switches is left.
  expect(param.fms.stringify(true)).toBe('{}');

  const level = CDBossReward.dataMap.getValues()[0];
  // The index hands out the very row of the table, so the play rule set on it next is what init
  // finds. The row is shared and stays changed afterwards.
  expect(CEBossReward.chapters.get(level.chapterId)?.get(level.bossLevel)).toBe(level);
  level.playRule = E_PlayRule.FormationDefense;
  assign(param, { playType: E_BattleType.Chapter, chapterId: level.chapterId, bossLevel: level.bossLevel });
  BDParamUtils.init(E_BattleMode.Boss, param);
  const { inFormationDefenseMode, normalAttackAddHeroMp, selectSkillWnd } = param.fms;
  expect([inFormationDefenseMode, normalAttackAddHeroMp, selectSkillWnd]).toEqual([true, true, false]);
});

test('each play type has its own waves', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const world = startBattle(E_BattleType.Tower);
  if (world.bossBattle) world.bossBattle.param.chapterId = 1;
  expect(BDParamUtils.getChapterConfigMap(world)).toBe(CEExerciseChapter.chapters.get(1));
  expect(BDParamUtils.getChapterDelayMap(world)).toBe(CEExerciseChapter.chapterDelay);
  expect(BDParamUtils.getChapterConfigMap(startBattle(E_BattleType.Arena))).toBeNull();
  // No waves for an arena is a regular answer without a message. This must be checked before the
  // Invasion call, which does log one.
  expect(error).not.toHaveBeenCalled();
  BDParamUtils.getChapterConfigMap(startBattle(E_BattleType.Invasion));
  expect(error).toHaveBeenCalledExactlyOnceWith('缺失战斗模式出怪配置：2');
});
