/** The campaign: chapters, their boss levels and the small levels inside, and the waves of monsters. */
import { i16, i32, list, long, string, table, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

/** Small levels. The monsters are those of the idle battle, in groups of evenly spaced columns. */
export class CDChapterAuto extends table('ChapterAuto', {
  id: u32,
  chapterId: u16,
  level: u16, // boss level
  smallLevel: u16,
  gotoBossType: u8, // what follows: 1 a small boss, 2 the boss
  monster1: u32,
  num1: u16,
  hp1: long,
  attack1: u32,
  monster2: u32,
  num2: u16,
  hp2: long,
  attack2: u32,
  dropItem: list(u32), // gained while idle, a minute
  dropNum: list(u32),
  dropHourItem: list(u32), // gained while idle, an hour
  dropHourNum: list(u32),
  maxPassTime: u32,
  monsterIndex: u32,
  dropResources: list(u32),
  monsterGroup: list(u32),
  monsterRange: list(u32),
  hatredDistance: u16, // monsters hunt who comes nearer
  spawnRange: list(u32),
  mapId: u32,
  ...REWARDS,
}) {}

/** A wave of monsters in up to four groups of evenly spaced columns; all tables of waves share these columns. */
const WAVE = {
  id: u32,
  chapterId: u16,
  bossLevel: u16,
  bornIndex: u16,
  monster1: u32,
  num1: u16,
  hp1: long,
  attack1: u32,
  monster2: u32,
  num2: u16,
  hp2: long,
  attack2: u32,
  monster3: u32,
  num3: u16,
  hp3: long,
  attack3: u32,
  monster4: u32,
  num4: u16,
  hp4: long,
  attack4: u32,
  bornInterval: u32, // seconds since the wave before
  generateNum: u8, // parts in which it appears, 0 for 1
};
/** Boss battles, and every play type without waves of its own. */
export class CDChapterBoss extends table('ChapterBoss', WAVE) {}
export class CDExerciseChapter extends table('ExerciseChapter', WAVE) {}
export class CDRunChapter extends table('RunChapter', WAVE) {}
export class CDEnergyChapter extends table('EnergyChapter', WAVE) {}
export class CDTimeSpaceRelics extends table('TimeSpaceRelics', WAVE) {}
/** The idle battle behind the main screen. */
export class CDOutboardChapter extends table('OutboardChapter', WAVE) {}

/** Steps on the way to the small boss that ends a small level; the last one is himself. */
export class CDSmallBossChapter extends table('SmallBossChapter', {
  id: u32,
  autoChapterId: u32, // small level
  goIndex: u8,
  monsterType: list(u32), // the first one is shown
  monsterNum: u16,
  passNeedPower: long,
  smallBosProperty: list(u32),
  rewardItme: list(u32),
  rewardNum: list(u32),
  mapId: u16,
}) {}

/** Bonuses of a whole battle. */
export class CDChapterBuff extends table('ChapterBuff', {
  id: i16, // E_ChapterBuffType
  buff: string,
  name: string,
  icon: u8,
}) {}

export class CDChapterShowConfig extends table('ChapterShowConfig', {
  chapterId: u16,
  name: string,
  icon: string,
  test: string, // a line about the chapter
}) {}

/** Energy that a fight costs, and what a lost one gives back. */
export class CDEnergyExpend extends table('EnergyExpend', {
  id: u8, // E_LevelType
  expend: u8,
  failReturn: u8,
}) {}

/** Rewards of the passed boss levels. */
export class CDChapterPassReward extends table('ChapterPassReward', {
  id: u32,
  chapterId: u16,
  bossLevel: u16,
  rewardType: list(u32),
  reward: list(u32),
  rewardNum: list(u32),
  getRewardKey: string, // chapter-bossLevel, written by the index
  passKey: string, // chapter-bossLevel-smallLevel of its last small level, written by the index
}) {}

/** Props and effect of a map during a battle. */
export class CDChapterProp extends table('ChapterProp', {
  id: u16,
  chapterId: u16,
  bossLevel: u16,
  mapPropId: list(u32),
  time: list(u32), // ms between two props of the same place in mapPropId
  place: list(i32), // spread around the player, across and up
  chapterType: u8, // play types that the row serves, see the index
  randProp: list(u32), // without mapPropId: one of these at a time
  mapEffect: u32,
  mapEffectParam: list(u32),
}) {}

/** Boss battles of the campaign. */
export class CDBossReward extends table('BossReward', {
  id: u32,
  chapterId: u16,
  bossLevel: u16,
  needPlayerLevel: u16,
  mapId: u32,
  skipNeedPower: long, // player's power from which the fight may be skipped, 0 for never
  skipHeroPower: long, // power that the three strongest heroes need as well
  reward: list(u32),
  rewardNum: list(u32),
  playRule: u8, // a battle with rules of its own, 0 for none
  playParam: list(u32),
}) {}
