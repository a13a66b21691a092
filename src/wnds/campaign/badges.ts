// Badges of the campaign and the way to the battles.
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterPassReward } from '../../data/excel';
import { E_BuyItemType, E_ResBuyMethod, E_RedPointType as K } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { addRedPointRules, canPay } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

// Registers five red-point tests when this module is imported; nothing is exported. Apart from the
// first, which reads `seenMarks`, each one judges the player it is handed. A chapter reward lights
// its point once its pass log is above zero and its claim log is not.
addRedPointRules({
  [K.BattleEntranceDailyShow]: () => !seenMarks.battleEntrance.isResting,
  [K.chapterRewardCanReceive]: ({ chapter }) =>
    CDChapterPassReward.dataMap
      .getValues()
      .some(({ passKey, getRewardKey }) => chapter.getPassLog(passKey) > 0 && chapter.getRecvProcessRewardLog(getRewardKey) <= 0),
  // Lit from the exact limit on: with a limit of 1000 and a last claim at 5000, from 6000.
  [K.hangOutRewardIsFull]: (player) =>
    ITimer.getServerTime() - player.chapter.lastAfkRecvRewardTime >= SDManagePrivilege.getMaxAfkTime(player),
  [K.QuickHangupCanShare]: (player) => canPay(player, E_BuyItemType.SpeedUpAfk, E_ResBuyMethod.Share),
  [K.QuickHangupCanWatchAd]: (player) => canPay(player, E_BuyItemType.SpeedUpAfk, E_ResBuyMethod.AD),
});
