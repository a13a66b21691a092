// Badges of purchases that add up.
import type { HashMap } from '../../../api/struct/HashMap';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { CEDayAmountActivityReward, CEPayAmountActivityReward, CEPayDayActivityReward } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { addRedPointRules } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';

/** A row whose amount is reached and that was not taken. Only a day has a present for those who pay nothing. */
const anyPaid = (
  rows: readonly { readonly id: number; readonly payNum: number }[] | undefined | null,
  paid: number,
  { rewardLog }: { readonly rewardLog: HashMap<number, number> },
  least = 1,
): boolean => !!rows?.some(({ id, payNum }) => payNum >= least && payNum <= paid && (rewardLog.get(id) ?? 0) <= 0);

// Each rule reads the player's data or a mark and answers whether its badge is lit; none of them
// changes anything. The three recharge rules first ask whether the activity is running and then
// leave the rows to `anyPaid`, which takes missing rows as no reward.
addRedPointRules({
  [K.AccumulatedRecharge_Amount](player) {
    const { payAmountActivity } = player.activityMgr;
    const rows = CEPayAmountActivityReward.rewardMap.get(payAmountActivity.id);
    return SDActivity.isValid(player, E_ServerActivityType.PayAmount) && anyPaid(rows, payAmountActivity.payAmount, payAmountActivity);
  },
  // The 0 at the end lets the free row in: with nothing paid today, a `payNum` of 0 passes both
  // limits and lights the badge until it is taken. The rows of a day lie in a map of their own,
  // hence `getValues`.
  [K.AccumulatedRecharge_DayEach]({ activityMgr: { dailyPayAmountActivity: today } }) {
    return (
      ButtonActiveUtils.rechargeState() &&
      anyPaid(CEDayAmountActivityReward.rewardMap.get(today.id)?.getValues(), today.payAmount, today, 0)
    );
  },
  [K.AccumulatedRecharge_Day]: ({ activityMgr: { payDayActivity } }) =>
    ButtonActiveUtils.rechargeState() &&
    anyPaid(CEPayDayActivityReward.rewardMap.get(payDayActivity.id), payDayActivity.payDay, payDayActivity),
  // A `finishTime` of 0 has to be ruled out first, as the comparison with the server's time would
  // otherwise hold at once.
  [K.PiggyBankCanReceiveReward]: ({ activityMgr: { piggyBank } }) =>
    piggyBank.finishTime > 0 && !piggyBank.isRecv && ITimer.getServerTime() >= piggyBank.finishTime - E_Timer.Day,
  // Lit until the piggy bank window has been opened today.
  [K.PiggyBankDayOnce]: () => !seenMarks.piggyBank.isVisitedToday,
});
