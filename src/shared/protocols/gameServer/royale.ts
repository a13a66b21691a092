// Matches of the battle king, and what a game of either royale brings.
import { int, list, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, PlayerSummary, reward } from './common';

const grade = { level: uint, startLevel: uint, subStartLevel: uint };

/** A player of the battle king, with all that a battle needs to fight in his place. Lists of one name run side by side. */
export const MatchPlayer = record(
  {
    info: record({ playerId: text, nickName: text, avatar: uint }),
    attrIdArr: list(uint),
    attrValueArr: list(real),
    lineup: list(record({ heroId: uint, ...grade })),
    weapon: record({ weaponId: uint, ...grade }),
    talentIdArr: list(uint),
    talentLevelArr: list(uint),
    talentSkillIdArr: list(uint),
    talentSkillLevelArr: list(uint),
  },
  PlayerSummary,
);

/** What a game has brought: the place in it, and the score after it. */
export const outcome = { rank: uint, score: uint, scoreChange: int, reward };

export const royale = {
  /** The player himself comes first. */
  'pvp_battle_king/BattleKingMatch': call({}, { playerArr: list(MatchPlayer) }),
  'pvp_battle_king/BattleKingGameResult': call({ logId: text, rank: uint, killCount: uint }, outcome),
};
