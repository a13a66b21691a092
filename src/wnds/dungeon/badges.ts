// Badges of the tower.
import { CDExerciseReward } from '../../data/excel';
import { E_RedPointType as K } from '../../shared/enums';
import { CEExerciseBasic } from '../../shared/excel_extend/battleMode';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

// The first rule has two parts: the keys of the stages on the current floor, and a test for one of
// them. A badge set with a stage id, as on the receive buttons, asks about that stage.
addRedPointRules({
  [K.DungeonUniverseCanReceiveReward]: oneOrAny(
    ({ battleMgr }) => CEExerciseBasic.exerciseMap.get(battleMgr.challengeMgr.level)?.getKeys() ?? [],
    ({ battleMgr }, floor) => {
      // Lit while a stage is passed and its reward untaken; a stage without a log stays dark.
      const log = battleMgr.challengeMgr.getChallengePassLog(floor);
      return !!log && log.passTime > 0 && log.recvTime <= 0;
    },
  ),
  // One passed floor with an untaken reward is enough.
  [K.DungeonUniverseAchieveReward]: (player) =>
    CDExerciseReward.dataMap
      .getValues()
      .some(
        ({ id, chapterId }) =>
          player.battleMgr.challengeMgr.getAchieveRewardLog(id) <= 0 && SDBattleLevel.isPassChallengeLevel(player, chapterId),
      ),
  [K.DungeonUniverseDailyShow]: () => !seenMarks.dungeonUniverse.isResting,
});
