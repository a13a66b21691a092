// Badges of signing in.
import { E_LoginActivityType, E_RedPointType as K } from '../../../shared/enums';
import { CELoginActivityReward, CESignProcessReward, CESignReward } from '../../../shared/excel_extend/activity';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { addRedPointRules, loggedCount } from '../../utils/red_point/rules';

// Registers two red point conditions, one for daily signing and one for the seven day login, which
// work out their answer from the player's logs and the reward tables at each evaluation.
addRedPointRules({
  [K.DailySignCanReceiveReward]({ activityMgr: { signActivity } }) {
    const { period, day, signLog } = signActivity;
    const signed = loggedCount(signLog);
    const days = CESignReward.signRewardMap.get(period)?.size() ?? 0;
    const boxes = CESignProcessReward.signProcessRewardMap.get(period)?.getKeys() ?? [];
    const isOpen = (box: number): boolean => signActivity.getProcessRewardLog(box) <= 0;
    // Entry 0 of the process log waits for the whole period, the other boxes for their own number
    // of days. With 5 days signed and boxes at 3 and 7, box 3 can light the badge and box 7
    // cannot.
    return signActivity.getSignLog(day) <= 0 || (signed >= days && isOpen(0)) || boxes.some((box) => box <= signed && isOpen(box));
  },
  [K.SevenDayLoginCanReceiveReward]({ activityMgr }) {
    const login = activityMgr.getLoginActivity(E_LoginActivityType.SevenDay);
    const days = CELoginActivityReward.rewardMap.get(E_LoginActivityType.SevenDay)?.getKeys() ?? [];
    const isOpen = !!login && ButtonActiveUtils.sevenDayLoginState();
    return isOpen && days.some((day) => day <= login.loginDays && login.getRecvRewardLog(day) <= 0);
  },
});
