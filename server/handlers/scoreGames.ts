// Games that end with a score, and their ranking.
import { ITimer } from '../../src/api/timer/ITimer';
import type { Player } from '../../src/data/struct';
import { E_BuyItemType, E_MsgCode, E_ResBuyMethod } from '../../src/shared/enums';
import { SDExpendItem } from '../../src/shared/server_data/SDExpendItem';
import { spend } from '../goods';
import { serve } from '../serve';

interface Run {
  /** What the run had brought when it ended for the first time. */
  first: number;
  isReborn: boolean;
  /** When the last score came, or the player. */
  since: number;
}

/** Nobody scores faster. */
const POINTS_PER_SECOND = 25;
const COUNTERS = {
  [E_ResBuyMethod.OtherRes]: 'buyCountByRes',
  [E_ResBuyMethod.Free]: 'buyCountByFree',
  [E_ResBuyMethod.AD]: 'buyCountByAd',
  [E_ResBuyMethod.Share]: 'buyCountByShared',
} as const;

const runs = new WeakMap<Player, Run>();
/** The best run of each player. */
export const bestScores = new Map<Player, number>();

const runOf = (player: Player): Run => {
  const run = runs.get(player) ?? { first: 0, isReborn: false, since: player.playerInfo.loginTime };
  runs.set(player, run);
  return run;
};

serve('mini_world/MWMiniGameStart', (player, { buyMethod, isReborn }) => {
  const type = isReborn ? E_BuyItemType.MiniWorldMiniGameReborn : E_BuyItemType.MiniWorldMiniGame;
  const { code, resId = 0, resNum = 0 } = SDExpendItem.check(player, type, buyMethod);
  const refusal = code || spend(player, resNum ? [resId] : [], [resNum]);
  const item = SDExpendItem.getExpendItem(player, type);
  const counter = COUNTERS[buyMethod as keyof typeof COUNTERS];
  if (refusal || !item || !counter) return refusal || E_MsgCode.ParamError;
  item[counter]++;
  runOf(player).isReborn = isReborn;
  return E_MsgCode.Success;
});

/** A continued run reports what it has gained since its first end. */
serve('mini_world/MWMiniGameUploadResult', (player, { score }) => {
  const run = runOf(player);
  const now = ITimer.getServerTime();
  if (!(score >= 0 && score <= ((now - run.since) / 1000) * POINTS_PER_SECOND)) return E_MsgCode.ParamError;
  run.since = now;
  const total = run.isReborn ? run.first + score : score;
  if (!run.isReborn) run.first = score;
  run.isReborn = false;
  bestScores.set(player, Math.max(total, bestScores.get(player) ?? 0));
  const own = bestScores.get(player) ?? 0;
  return { newRank: 1 + [...bestScores.values()].filter((best) => best > own).length };
});
