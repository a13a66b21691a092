// Games that end with a score, and their ranking.

import { ITimer } from '../../src/api/timer/ITimer';
import type { Player } from '../../src/data/struct';
import { E_BuyItemType, E_MsgCode } from '../../src/shared/enums';
import { partOf, placeIn } from '../fund';
import { Kept } from '../kept';
import { serve } from '../serve';
import { useExpendItem } from './counters';

/** A game that was begun for the fund, or in a shop of the street, where the first run costs nothing. */
interface Run {
  readonly startTime: number;
  /** What it had brought when it ended for the first time. */
  first: number;
  /** It was paid for, and its end is still to come. */
  isOpen: boolean;
  isReborn: boolean;
}

/** Nobody scores faster. */
const POINTS_PER_SECOND = 25;

const runs = new Kept<Run>('scoreGame');

export const beginRun = (player: Player): unknown =>
  runs.set(player, { startTime: ITimer.getServerTime(), first: 0, isOpen: true, isReborn: false });

serve('mini_world/MWMiniGameStart', (player, { buyMethod, isReborn }) => {
  const run = runs.get(player);
  if (isReborn && !run) return E_MsgCode.ConditionNotMet;
  const type = isReborn ? E_BuyItemType.MiniWorldMiniGameReborn : E_BuyItemType.MiniWorldMiniGame;
  const refusal = useExpendItem(player, type, buyMethod);
  if (refusal) return refusal;
  if (isReborn && run) run.isOpen = run.isReborn = true;
  else beginRun(player);
  return E_MsgCode.Success;
});

/** A continued run reports what it has gained since its first end. */
serve('mini_world/MWMiniGameUploadResult', (player, { score }, { server }) => {
  const run = runs.get(player);
  if (run?.isOpen) {
    const total = run.first + score;
    if (!(score >= 0 && total <= ((ITimer.getServerTime() - run.startTime) / 1000) * POINTS_PER_SECOND)) return E_MsgCode.ParamError;
    run.isOpen = false;
    if (!run.isReborn) run.first = score;
    const part = partOf(player, 0);
    part.score = Math.max(total, part.score);
  } else runs.delete(player);
  return { newRank: placeIn(server, 0, player) };
});
