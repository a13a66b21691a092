/** Progress in the campaign and in the battle modes. Line-ups run from seat to hero; an empty seat is absent, 0 or -1. */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, map, record, records, Text, Uint8, Uint16, Uint32 } from '../stateFields';

/** Logs are keyed by level: '3-2-5' is the small level 5 of boss level 2 in chapter 3, '3-2' the boss level. */
export class Chapter extends stateRecord('Chapter', {
  chapterId: [0, Uint32],
  bossLevel: [1, Uint16],
  autoFightId: [2, Uint16], // the small level of the idle battle …
  autoFightIndex: [3, Uint16], // … and its place among those of the boss level
  autoFightPass: [4, Bool],
  lastAfkRecvRewardTime: [5, Long],
  lastAfkRecvRewardLevel: [6, Text],
  passLog: [7, map(Text, Long)],
  recvProcessRewardLog: [8, map(Text, Long)],
  miniBossFightIndex: [9, Uint16],
  addResMin: [10, map(Uint32, Uint32)],
  unRecvAfkReward: [11, map(Uint32, Uint32)],
  unRecvAfkUpdateTime: [12, Long],
}) {}
export const E_Chapter = Chapter.index;

export class PvpMgr extends stateRecord('PvpMgr', {
  challengeTime: [0, Long],
  opponentId: [1, Text],
  score: [2, Uint32],
  rank: [3, Uint32], // 0 when not ranked
  rankLevel: [4, Uint8], // division of the arena, from 1
  pvpChickenHero: [5, map(Uint8, Int32)], // line-up of the online royale
  pvpBattleKingHero: [6, map(Uint8, Int32)],
  pvpBattleKingScoreReward: [7, map(Uint32, Bool)],
  pvpBattleKingMaxScore: [8, Uint32],
  pvpBattleKingPlayer: [9, map(Uint8, Text)],
  isPvpBattleKingSetHero: [10, Bool],
}) {}

export class BattleMgr extends stateRecord('BattleMgr', {
  energy: [0, record(() => Energy)],
  challengeMgr: [1, record(() => ChallengeMgr)],
  monsterInvade: [2, record(() => MonsterInvade)],
  energyChallenge: [3, record(() => EnergyChallenge)],
  pvpChickenFirst: [4, Uint32],
  battleBuff: [5, records(Uint8, () => BattleBuff)], // by E_BattleType
  timeSpaceRelics: [6, record(() => TimeSpaceRelics)],
  resurrectionCount: [7, Uint8], // revivals by advertisement that were used
}) {}
export const E_BattleMgr = BattleMgr.index;

/** Holds nothing: the energy is a resource with a counter. */
export class Energy extends stateRecord('Energy', {}) {}

export class BattleBuff extends stateRecord('BattleBuff', {
  type: [0, Uint8],
  heroBuff: [1, map(Uint32, Uint32)],
  weaponBuff: [2, map(Uint32, Uint32)],
  heroAttrBuff: [3, Uint32],
  weaponAttrBuff: [4, map(Uint32, Uint32)],
}) {}

export class MonsterInvade extends stateRecord('MonsterInvade', { level: [0, Uint32], hero: [1, map(Uint8, Int32)] }) {}
export const E_MonsterInvade = MonsterInvade.index;

/** The tower. */
export class ChallengeMgr extends stateRecord('ChallengeMgr', {
  nextUpdateTime: [0, Long],
  level: [1, Uint32], // the floor that the player stands on
  challengePassLog: [2, records(Uint32, () => ChallengeLog)], // by exercise
  achieveRewardLog: [3, map(Uint32, Long)],
}) {}
export const E_ChallengeMgr = ChallengeMgr.index;

export class ChallengeLog extends stateRecord('ChallengeLog', {
  id: [0, Uint32],
  passTime: [1, Long],
  hero: [2, map(Uint8, Uint32)],
  recvTime: [3, Long],
}) {}
export const E_ChallengeLog = ChallengeLog.index;

/** The dominator battle. */
export class EnergyChallenge extends stateRecord('EnergyChallenge', {
  level: [0, Uint32],
  hero: [1, map(Uint8, Int32)],
  start: [2, Long],
  challengePassLog: [3, records(Uint32, () => EnergyChallengeLog)],
}) {}
export const E_EnergyChallenge = EnergyChallenge.index;

export class EnergyChallengeLog extends stateRecord('EnergyChallengeLog', {
  level: [0, Uint32],
  passTime: [1, Long],
  damage: [2, Long],
}) {}
export const E_EnergyChallengeLog = EnergyChallengeLog.index;

export class TimeSpaceRelics extends stateRecord('TimeSpaceRelics', {
  level: [0, Uint32], // the highest one passed
  hero: [1, map(Uint8, Int32)],
  channelLog: [2, records(Uint8, () => TimeSpaceRelicsChangeLog)], // by level
}) {}
export const E_TimeSpaceRelics = TimeSpaceRelics.index;

/** The automatic battles of a relic level. */
export class TimeSpaceRelicsChangeLog extends stateRecord('TimeSpaceRelicsChangeLog', {
  level: [0, Uint32],
  afkStartTime: [1, Long],
  afkCount: [2, Uint32],
  recvRewardTime: [3, Long],
}) {}
