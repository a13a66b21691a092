// Badges of the lottery.
import { ITimer } from '../../../api/timer/ITimer';
import type { Player } from '../../../data/struct';
import { E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { addRedPointRules } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';

/** The drawn numbers belong to the season whose result was seen, and are of no use once the player has looked at his own. */
function hasWonLottery({ activityMgr }: Player): boolean {
  const { seq = 0 } = activityMgr.getActivityInfo(E_ServerActivityType.LuckyFish) ?? {};
  if (!ButtonActiveUtils.lotteryState() || !seenMarks.luckyNumbers.text || seenMarks.lotteryResult.value !== seq) return false;
  if (seenMarks.lotteryPoems.value === seq) {
    seenMarks.luckyNumbers.text = '';
    return false;
  }
  const drawn = readNumbers(seenMarks.luckyNumbers.text);
  const { luckyNum } = activityMgr.luckyFishActivity;
  return luckyNum.getKeys().some((number) => (luckyNum.get(number) ?? 0) > 0 && drawn.includes(number));
}

function readNumbers(text: string): number[] {
  try {
    const numbers: unknown = JSON.parse(text);
    return Array.isArray(numbers) ? numbers.map(Number) : [];
  } catch (error) {
    if (DEVELOPMENT) console.warn(`JSON解析异常: ${(error as Error).message}`);
    return [];
  }
}

function isLotteryResultNew({ activityMgr }: Player): boolean {
  const { seq = 0, endTime = 0, showTime = 0 } = activityMgr.getActivityInfo(E_ServerActivityType.LuckyFish) ?? {};
  const now = ITimer.getClientTime();
  return ButtonActiveUtils.lotteryState() && endTime <= now && now < showTime && seenMarks.lotteryResult.value !== seq;
}

addRedPointRules({
  [K.LotteryLuckyMan]: hasWonLottery,
  [K.LotteryOpenReward]: isLotteryResultNew,
  // Whoever comes after the end is led to the result, which has a badge of its own.
  [K.LotteryOpenShow]: (player) =>
    SDActivity.isValid(player, E_ServerActivityType.LuckyFish) && ButtonActiveUtils.lotteryState() && !seenMarks.lottery.isResting,
  [K.LotteryGetNewPoem]: () => ButtonActiveUtils.lotteryState() && seenMarks.newPoem.value === 1,
});
