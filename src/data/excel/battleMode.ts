/** Tower, online royale, relics, dominator and invasion. */
import { i8, i16, list, long, string, table, u8, u16, u32 } from '../table';
import { RESOURCES, REWARDS } from './columns';

/** Levels of the tower. The parameters of a bonus stand right behind it. */
export class CDExerciseBasic extends table('ExerciseBasic', {
  id: u32,
  chapterId: u16, // floor
  bossLevel: u16,
  title: string,
  heroNum: u8,
  needCamp: list(i8), // for each seat: 0 for any, below 0 where needStar holds
  needStar: list(u8),
  mapId: u32,
  skipNeedPower: long,
  buff: i16, // E_ChapterBuffType
  buffParam: list(u32),
  buff2: i16,
  buff2Param: list(u32),
  ...REWARDS,
}) {}

/** Rewards of whole floors. */
export class CDExerciseReward extends table('ExerciseReward', {
  id: u16,
  chapterId: u16, // floor
  itemType: list(u32),
  ...RESOURCES,
}) {}

/** Battles of the online royale. */
export class CDRunBasic extends table('RunBasic', {
  id: u16,
  chapterId: u8,
  bossLevel: u8,
  mapId: u16,
  starWeekday: list(u8),
  starTime: list(i16),
  endTime: list(i16),
  bigLevel: u8,
  robotSkillCd: list(u16),
  robotDiedTime: list(u16),
}) {}

/** Ranks of the royale by score: a big level, and the stars in it. */
export class CDRunStarLevel extends table('RunStarLevel', {
  id: u16,
  name: string,
  exp: u16, // lowest score
  returnLevel: u16,
  bigLevel: u8,
  rank: u8, // stars less one
  ...REWARDS,
  sectionLabel: u8, // whether the star has a reward
}) {}

/** Rewards of the royale by placing. */
export class CDRunReward extends table('RunReward', {
  id: u16,
  rank: u16,
  rewardType: list(u16),
  ...RESOURCES,
  rewardPoint: i16,
  bigLevel: i16,
}) {}

/** Relics, cleared one after another and then fought automatically. */
export class CDTimeSpaceBasic extends table('TimeSpaceBasic', {
  id: u32,
  chapterId: u16,
  level: u16,
  rewardGrop: list(u32), // weighted reward groups
  dropNum: list(u32),
  expendItem: u32,
  expendNum: u16,
  maxPassTime: u32, // seconds of an automatic run, 0 for 1
  mapId: u32,
  skipNeedPower: long,
  failReturn: u16,
  firstRewardType: list(u32),
  firstRewardItem: list(u32),
  firstRewardNum: list(u32),
}) {}

/** Difficulties of the dominator. */
export class CDEnergyBoss extends table('EnergyBoss', {
  id: u32,
  level: u16,
  monster1: u32,
  num1: u16,
  hp1: long,
  attack1: u32,
  attHp: list(u16), // shares of his health over 10000, each with an amount in rewardNum
  ...RESOURCES,
  chapterId: u16, // with bossLevel, his waves
  bossLevel: u16,
  mapId: u32,
}) {}

/** Difficulties of the invasion. */
export class CDMonsterInvade extends table('MonsterInvade', {
  id: u32,
  mapId: u32,
  monster1: u32,
  num1: u16,
  hp1: long,
  attack1: u32,
  monster2: u32,
  num2: u16,
  hp2: long,
  attack2: u32,
  reward: list(u32),
  ...RESOURCES,
}) {}
