// How players stand in the two royales: the score of the season, and their last games.
import { ITimer } from '../src/api/timer/ITimer';
import type { Activity, Player } from '../src/data/struct';
import { E_ServerActivityType, E_TaskType } from '../src/shared/enums';
import { CEBattleKingGameReward, CEBattleKingRankReward } from '../src/shared/excel_extend/arena';
import { CERunReward, CERunStarLevel } from '../src/shared/excel_extend/battleMode';
import type { Prize } from '../src/shared/Prize';
import type { Outcome } from '../src/shared/protocols/serviceProto_roomServer';
import type { PlayerSummary } from '../src/shared/server_data/SDPlayerProfile';
import { countDeed } from './deeds';
import { attachmentsOf, grantPrize } from './goods';
import { isTogether } from './handlers/ranks';
import { sendMail } from './mails';
import { others } from './others';
import type { Role } from './Roles';

const { BattleKing, PVPChicken } = E_ServerActivityType;
export type Royale = typeof BattleKing | typeof PVPChicken;

/**
 * Kept for each royale; older games drop off the end.
 */
const LOGS = 20;

interface Rules {
  readonly name: string;
  /** What its score counts. */
  readonly unit: string;
  readonly quest: E_TaskType;
  /** Between the scores of two players whom nobody plays. */
  readonly step: number;
  /**
   * `score` is the one before the game. Null means neither a prize nor a change of score.
   */
  readonly forGame: (score: number, rank: number) => (Prize & { readonly rewardPoint: number }) | null;
  readonly forSeason: (score: number, rank: number) => Prize | null;
}

const RULES: Record<Royale, Rules> = {
  [BattleKing]: {
    name: '王者之战',
    unit: '杯',
    quest: E_TaskType.BattleKingGameCount,
    step: 70,
    forGame: (score, rank) => CEBattleKingGameReward.getRewardConfig(score, rank),
    // Only the place counts here, while the other royale pays its season by score alone.
    forSeason: (_score, rank) => CEBattleKingRankReward.getReward(rank),
  },
  [PVPChicken]: {
    name: '极限挑战',
    unit: '分',
    quest: E_TaskType.ChickenGameCount,
    step: 45,
    forGame: (score, rank) => CERunReward.getRewardConfig(score, rank),
    forSeason(score) {
      const rows = CERunStarLevel.starRankMap.get(CERunStarLevel.getRankLevel(score))?.getValues();
      // The first row that reaches the start level: with ranks 1, 3 and 5 and a level of 2, it is
      // the row of 3. No row means no prize.
      return rows?.find(({ rank }) => rank >= CERunStarLevel.getStartLevel(score)) ?? null;
    },
  },
};

export interface Game {
  readonly rank: number;
  readonly killCount: number;
  readonly heroArr: PlayerSummary['heroArr'];
}

interface Standing {
  /** Of the season that the score belongs to. */
  readonly seq: number;
  readonly score: number;
  /** The newest first. */
  readonly logs: readonly (Game & { createTime: number; score: number; scoreChange: number })[];
}

const keyOf = (royale: Royale): string => `royale_${royale}`;

/**
 * Without an activity the end is 0, so the answer is false. The moment of the end no longer
 * belongs to the season.
 */
export const isInSeason = ({ activityMgr }: Player, royale: Royale): boolean =>
  ITimer.getServerTime() < (activityMgr.getActivityInfo(royale)?.endTime ?? 0);

/**
 * The later in the list, the higher: with a step of 70 the third one has 210.
 */
const robotScores = (royale: Royale): [Player, number][] => others().map((one, i) => [one, (i + 1) * RULES[royale].step]);

/**
 * Reading can write: the first call after a new season has begun resets the score and stores that.
 */
export function standingOf(role: Role, royale: Royale): Standing {
  const seq = role.player.activityMgr.getActivityInfo(royale)?.seq ?? 0;
  // What is stored overrides the defaults, its seq included, and that shows whether it is of an
  // earlier season.
  const last: Standing = { seq, score: 0, logs: [], ...JSON.parse(role.storage[keyOf(royale)] ?? '{}') };
  if (last.seq === seq) return last;
  // The logs outlive the season, the score doesn't: 420 from seq 3 becomes 0 once seq is 4.
  const standing = { ...last, seq, score: 0 };
  role.storage[keyOf(royale)] = JSON.stringify(standing);
  return standing;
}

/** Of those whose seasons ran at the same time as the viewer's. */
export function scoresIn(royale: Royale, roles: readonly Role[], viewer: Player): ReadonlyMap<Player, number> {
  const seasonOf = ({ activityMgr }: Player): Activity | null => activityMgr.getActivityInfo(royale);
  const rivals = roles.filter(({ player }) => isTogether(seasonOf(player), seasonOf(viewer)));
  // Played ones go in first, and a Map keeps that order. The keys are the Player objects
  // themselves, so a copy of a player finds nothing.
  return new Map([...rivals.map((role) => [role.player, standingOf(role, royale).score] as const), ...robotScores(royale)]);
}

/** By mail, when the season is over. */
export function paySeason(role: Role, royale: Royale, { rank, score }: { readonly rank: number; readonly score: number }): void {
  // Rank and score come from the caller, since standingOf gives 0 as soon as the next season has
  // replaced the old one.
  const { name, unit, forSeason } = RULES[royale];
  const prize = forSeason(score, rank);
  // The mail goes out even without a prize, then with no attachments.
  sendMail(role, `${name}赛季奖励`, `上个赛季你以${score}${unit}位列第${rank}名，请收下奖励。`, prize ? attachmentsOf(prize) : []);
}

/** Books a game that is over for the player, and hands out what his place earns. */
export function settleGame(role: Role, royale: Royale, game: Game): Outcome {
  const { player } = role;
  const before = standingOf(role, royale);
  const prize = RULES[royale].forGame(before.score, game.rank);
  // Never below zero: 20 with a rewardPoint of -30 gives 0, and scoreChange below tells the real
  // difference, -20.
  const score = Math.max(0, before.score + (prize?.rewardPoint ?? 0));
  const result = { rank: game.rank, score, scoreChange: score - before.score };
  const logs = [{ ...game, ...result, createTime: ITimer.getServerTime() }, ...before.logs].slice(0, LOGS);
  // Stored before the deed is counted and the prize granted, so the booked game stands even if one
  // of those throws. Spreading `before` keeps its seq.
  role.storage[keyOf(royale)] = JSON.stringify({ ...before, score, logs });
  countDeed(player, RULES[royale].quest);
  return { ...result, ...(prize && grantPrize(player, prize)) };
}
