/** The ladders: arena, battle king and the boards of the best. The rank of a reward is the last one of its band. */
import { i8, i16, i32, list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES, REWARDS } from './columns';

/** Divisions of the arena. */
export class CDWarLevel extends table('WarLevel', {
  warPlace: u16,
  placeName: string,
  playerNum: u16,
  robotNum: u16,
  upperPlayer: u16,
  lowerPlayer: u16,
  scoreBasic: u32,
  scoreEach: u32,
  refreshPlayerCount: u16,
  map: u32,
  randomRobotByPlayerCount: u16,
  robotHeroCount: u8,
  roundHeroLevel: list(u16),
  roundHeroSubstar: list(u16),
  roundWeaponLevel: list(u16),
  roundWeaponSubstar: list(u16),
  roundPlayerAtt: list(u32),
  roundPlayerHp: list(u32),
  startTime: u32,
  rewardType: list(u16),
  ...RESOURCES,
  beenChallengeScore: i32,
}) {}

export class CDDayReward extends table('DayReward', {
  id: u32,
  warPlace: u16,
  rank: u16,
  rewardType: list(u16),
  ...RESOURCES,
}) {}

export class CDCycleReward extends table('CycleReward', {
  id: u32,
  warPlace: u16,
  rank: u16,
  rewardType: list(u16),
  ...RESOURCES,
}) {}

/** Looked up by id. */
export class CDPvpConstant extends table('PvpConstant', {
  id: u16,
  name: string,
  param: u32,
  paramArr: list(u32),
  str: string,
}) {}

export class CDPvpMap extends table('PvpMap', {
  mapId: u32,
  mapName: string,
  resourceId: u32,
}) {}

/** Levels of the battle king, each from a score on. */
export class CDBattleKingLevel extends table('BattleKingLevel', {
  level: u8,
  chapterId: u16,
  bossLevel: u16,
  score: u32,
  mapId: u16,
  robotSkillCd: list(u16),
  poisonRange: list(u16), // radius at the start, then how far it shrinks (third) in how many ms (second)
  scoreSection: list(i16),
  scoreExtra: u16,
  name: string,
  hpReduce: list(i32), // ms between two hits of the poison, their share of the health over 10000
}) {}

/** Rewards for the best score. */
export class CDBattleKingCupReward extends table('BattleKingCupReward', {
  id: u16,
  score: u16,
  ...REWARDS,
}) {}

/** Rewards of one game. */
export class CDBattleKingGameReward extends table('BattleKingGameReward', {
  id: u16,
  rank: u16, // placing
  rewardType: list(u16),
  ...RESOURCES,
  rewardPoint: i16,
  bigLevel: i16, // level of the battle king
  losePoint: i8,
}) {}

/** Bonuses won by kills. */
export class CDBattleKingKillBuff extends table('BattleKingKillBuff', {
  id: u8,
  param: list(u32), // share over 10000
  text: string,
}) {}

/** Rewards of a season. */
export class CDBattleKingRankReward extends table('BattleKingRankReward', {
  id: u32,
  rank: u16,
  rewardType: list(u16),
  ...RESOURCES,
}) {}

export class CDRankReward extends table('RankReward', {
  id: u32,
  rankType: u16,
  rank: u16,
  rewardType: list(u16),
  ...RESOURCES,
}) {}

/** Rewards that a board gives everybody once somebody reaches an amount. */
export class CDRankSuccessReward extends table('RankSuccessReward', {
  id: u32,
  rankType: u16, // E_ServerActivityType
  rank: u16,
  needNum: u32,
  text: string,
  ...RESOURCES,
}) {}
