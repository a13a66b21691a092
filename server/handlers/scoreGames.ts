// Games that end with a score, and their ranking.

import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import type { Player } from '../../src/data/struct';
import { E_BuyItemType, E_MsgCode, type E_ResBuyMethod, E_RewardType } from '../../src/shared/enums';
import { partOf, placeIn, seasonAt } from '../fund';
import { cutOff, Kept } from '../kept';
import { sendMail } from '../mails';
import { serve } from '../serve';
import { returnExpendItem, useExpendItem } from './counters';

/** A game that was begun for the fund, or in a shop of the street, where the first run costs nothing. */
interface Run {
  readonly startTime: number;
  /** What it had brought when it ended for the first time. */
  first: number;
  /** It was paid for, and its end is still to come. */
  isOpen: boolean;
  isReborn: boolean;
  /** What was used last to begin or to continue it; a stroll's run costs nothing of the kind. */
  used?: readonly [E_BuyItemType, E_ResBuyMethod];
}

/** Nobody scores faster. */
const POINTS_PER_SECOND = 25;

const runs = new Kept<Run>('scoreGame');

export const beginRun = (player: Player, used?: Run['used']): unknown =>
  runs.set(player, { startTime: ITimer.getServerTime(), first: 0, isOpen: true, isReborn: false, used });

/** The day on which a run was last given back. */
const returned = new Kept<number>('returnedRun');

/** The price of a run comes back, but once a day: nobody reloads a bad one again and again. */
cutOff.push((role) => {
  const { player } = role;
  const run = runs.get(player);
  if (!run?.isOpen || !run.used) return;
  runs.delete(player);
  const today = TimerUtils.getDayZeroTime(ITimer.getServerTime());
  if (returned.get(player) === today) return;
  returned.set(player, today);
  const { resId = 0, resNum = 0 } = returnExpendItem(player, ...run.used);
  const text = '上一局小游戏中途断开，这次机会已经退还。每天最多退还一次。';
  sendMail(role, '小游戏中断', text, resNum ? [[E_RewardType.Res, resId, resNum]] : []);
});

serve('mini_world/MWMiniGameStart', (player, { buyMethod, isReborn }) => {
  const run = runs.get(player);
  if (isReborn && !run) return E_MsgCode.ConditionNotMet;
  const type = isReborn ? E_BuyItemType.MiniWorldMiniGameReborn : E_BuyItemType.MiniWorldMiniGame;
  const refusal = useExpendItem(player, type, buyMethod);
  if (refusal) return refusal;
  const used = [type, buyMethod] as const;
  if (isReborn && run) assign(run, { isOpen: true, isReborn: true, used });
  else beginRun(player, used);
  return E_MsgCode.Success;
});

/** A run counts in the season in which it began. A continued one reports what it has gained since its first end. */
serve('mini_world/MWMiniGameUploadResult', (player, { score }, { server }) => {
  const run = runs.get(player);
  const seq = run ? seasonAt(run.startTime) : 0;
  if (run?.isOpen) {
    const total = run.first + score;
    if (!(score >= 0 && total <= ((ITimer.getServerTime() - run.startTime) / 1000) * POINTS_PER_SECOND)) return E_MsgCode.ParamError;
    run.isOpen = false;
    if (!run.isReborn) run.first = score;
    const part = partOf(player, seq);
    part.score = Math.max(total, part.score);
  } else runs.delete(player);
  return { newRank: placeIn(server, seq, player) };
});
