// Where the player wins the experience for his next level: in the battles, and after the last of them by the quests of the day.
import { MyServer } from '../../data/MyServer';
import { E_JumpType } from '../../shared/enums';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';

const BATTLES = {
  jump: E_JumpType.Explore,
  button: '去战斗',
  how: '前往战斗',
  advice: '快去踢馆提升等级吧',
  hint: '通关探险关卡可提升馆长等级！',
};
const QUESTS = {
  jump: E_JumpType.DailyTask,
  button: '去做任务',
  how: '完成任务',
  advice: '快去做任务提升等级吧',
  hint: '完成每日任务可提升馆长等级！',
};

export const wayToLevel = (): typeof BATTLES => (SDBattleLevel.hasWonAll(MyServer.sdPlayer) ? QUESTS : BATTLES);
