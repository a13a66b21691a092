// Results of battles, and the modes that players fight in.
import { flag, int, list, optional, real, secret, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, HeroSummary, lineup, PlayerSummary, ranks, reward } from './common';

/**
 * Heroes as replies show them: a lineup in the defence, opponent and king logs, heroArr in the
 * chicken log. Here heroId is a uint, so the -1 of an empty seat, which requests may send, has no
 * place in this list.
 */
const heroes = list(HeroSummary);
/**
 * Spread into the requests that report a finished fight, so its fields lie flat beside levelId or
 * chapterId. It stays a plain object because a record could not be spread that way. The hero ids
 * are int like those of seats, which leaves room for -1.
 */
const fought = { heroIdArr: list(int), skillIdArr: list(uint), skillMonsterCount: uint };
/**
 * Builds on PlayerSummary and adds two required parts. Name and power thus occur twice: as
 * optional nickname and power of the summary, and as required nickName and power within info.
 * Whoever writes a log entry must fill info even when the summary already has both.
 */
const Opponent = record({ info: record({ nickName: text, power: real }), lineup: heroes }, PlayerSummary);

/**
 * In TimeSpaceRelicsPassChallengeLevel the first pass has a reward of its own, wrapped in a
 * record: both firstPassReward and the reward inside it may be absent, so check the two in turn.
 * ChickenStartMatch may reply without serverUrl, roomId and token.
 */
export const battle = {
  'battle/energy/UseEnergy': call({ levelType: uint }, {}),
  'battle/energy/EnergyRecover': call({}, {}),
  'battle/PassBossLevel': claim({ chapterId: uint, bossLevel: uint, skillBossCount: uint, isPass: flag, ...fought }),
  'battle/PassAutoLevel': claim({}),
  'battle/challenge/PassChallengeLevel': claim({ levelId: uint, ...fought }),
  'battle/energy_challenge/EnergyPassChallengeLevel': claim({ levelId: uint, isPass: flag, damage: real, damagePercent: uint }),
  'battle/time_space_relics/TimeSpaceRelicsPassChallengeLevel': call(
    { level: uint, isPass: flag },
    { reward, firstPassReward: optional(record({ reward })) },
  ),
  'battle/RecvBattleAfkReward': claim({}),
  'battle/SearchBattleAfkReward': claim({}),
  /** Some hours of the idle battle at once. */
  'battle/RecvQuickAfkReward': claim({ buyMethod: uint }),
  'battle/RecvBattleProcessReward': claim({ isOneClickClaim: flag, chapterId: uint, bossLevel: uint }),
  'battle/Resurrection': call({ buyMethod: uint }, {}),
  'battle/MonsterInvadeSetHeroLineup': call(lineup, {}),
  'battle/challenge/RecvChallengeAchieveReward': claim({ achieveId: uint }),
  'battle/energy_challenge/EnergySetHeroLineup': call(lineup, {}),
  'battle/time_space_relics/TimeSpaceRelicsRecvAFKReward': claim({ level: uint }),
  'battle/time_space_relics/TimeSpaceRelicsSetHeroLineup': call(lineup, {}),
  'battle/time_space_relics/TimeSpaceRelicsStopAFK': claim({ level: uint }),

  'pvp/PVPGetDefendLineup': call({}, { lineup: heroes }),
  'pvp/PVPSetDefendLineup': call(lineup, {}),
  'pvp/PVPGetRank': call({}, ranks),
  'pvp/PVPGetLog': call({}, { logList: list(record({ isWin: flag, createTime: uint, scoreChange: int, opponent: Opponent })) }),
  'pvp_battle_king/BattleKingStartGame': call({}, { logId: text }),
  'pvp_battle_king/BattleKingSetHeroLineup': call(lineup, {}),
  'pvp_battle_king/BattleKingRecvScoreReward': claim({ rewardId: uint }),
  'pvp_battle_king/BattleKingGetLog': call(
    {},
    { logList: list(record({ createTime: uint, rank: uint, killCount: uint, scoreChange: int, lineup: heroes })) },
  ),
  'chicken/ChickenStartMatch': call({}, { serverUrl: optional(text), roomId: optional(text), token: optional(secret(text)) }),
  'chicken/ChickenSetHeroLineup': call(lineup, {}),
  'chicken/ChickenGetLog': call({}, { logList: list(record({ createTime: uint, rank: uint, score: int, heroArr: heroes })) }),
};
