// Which pool and which track belong to the present round of the bingo. Behind the last ones there are no others.
import type { CDBingoProgress, CDDrawBasic, CDLuckyDraw } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { BingoActivity, Player } from '../../../data/struct';
import { E_CardPoolType, E_ServerActivityType } from '../../../shared/enums';
import { CEBingoProgress } from '../../../shared/excel_extend/activity';
import { CEDrawBasic, CELuckDraw } from '../../../shared/excel_extend/draw';

/**
 * Fetched at each call instead of being kept, so callers see the record as it is now.
 */
export const board = (): BingoActivity => MyServer.sdPlayer.activityMgr.bingoActivity;

export const roundPools = (): CDDrawBasic[] => CEDrawBasic.typeMap.get(E_CardPoolType.Bingo) ?? [];
/**
 * Rounds count from 1. With 6 pools, round 2 takes index 1, and round 8 is held at 6 and takes
 * index 5. Without pools the index is -1, which finds nothing and gives an empty list.
 */
export function currentPool(): CDLuckyDraw[] {
  const pools = roundPools();
  const pool = pools[Math.min(board().roundIndex, pools.length) - 1];
  return (pool && CELuckDraw.cardPool.get(pool.id)) ?? [];
}
/**
 * The first row with a pityType above 0 wins; null if there is none.
 */
export const grandPrize = (rows: readonly CDLuckyDraw[]): CDLuckyDraw | null => rows.find(({ pityType }) => pityType > 0) ?? null;

/**
 * Two steps, each with its own fallback: an unknown season takes the last one in the table, and a
 * round beyond the listed ones takes the last round of that season. An empty table gives an empty
 * track.
 */
export function currentTrack({ activityMgr }: Player): CDBingoProgress[] {
  const cycle = activityMgr.getActivityInfo(E_ServerActivityType.Bingo)?.id ?? 0;
  const { rewardMap } = CEBingoProgress;
  const rounds = rewardMap.get(cycle) ?? rewardMap.getValues().at(-1);
  return (rounds?.get(activityMgr.bingoActivity.roundIndex) ?? rounds?.getValues().at(-1))?.getValues() ?? [];
}
