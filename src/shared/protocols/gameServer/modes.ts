// Duels in the arena, and what the tower, the dominators, the invasion and the relics give without a battle.
import { flag, int, list, optional, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, RankEntry, reward } from './common';

const rank = { level: uint, startLevel: uint, subStartLevel: uint };

/** All that a battle needs of another player. Lists of one name run side by side. */
const Fighter = record({
  playerId: text,
  info: record({ playerId: text, nickName: text, avatar: uint }),
  playerSkin: uint,
  attrIdArr: list(uint),
  attrValueArr: list(real),
  lineup: list(record({ heroId: uint, ...rank, equipPartArr: list(uint), equipArr: list(text) })),
  weapon: record({ weaponId: uint, ...rank }),
  talentIdArr: list(uint),
  talentLevelArr: list(uint),
  talentSkillIdArr: list(uint),
  talentSkillLevelArr: list(uint),
  vipLevel: optional(uint),
});

export const modes = {
  /** Without a way of paying, those who were offered last. */
  'pvp/PVPGetOpponents': call({ buyMethod: uint }, { opponentArr: list(RankEntry) }),
  'pvp/PVPChallenge': call({ playerId: text, buyMethod: uint }, { opponent: Fighter }),
  'pvp/PVPChallengeResult': call({ isWin: flag }, { scoreChange: int, opponentScoreChange: int, reward }),

  'battle/challenge/RecvChallengeReward': claim({ levelId: uint }),
  'battle/energy_challenge/EnergySweep': claim({ levelId: uint }),
  'battle/MonsterInvadePassLevel': claim({ levelId: uint, isPass: flag }),
  'battle/MonsterInvadeSweep': claim({ levelId: uint }),
  'battle/time_space_relics/TimeSpaceRelicsStartAFK': call({ level: uint, count: uint }, {}),
};
