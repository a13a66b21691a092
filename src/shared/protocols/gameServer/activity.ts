// Activities, draws, passes, privileges and the shop.
import { flag, int, list, optional, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, PlayerSummary, reward } from './common';

/**
 * One entry of the winningList in the reply of GetLuckyFishResult. The player is nested as a whole
 * PlayerSummary, of which only playerId must be filled, so whoever shows a winner has to cope
 * without nickname or avatar. The caller's luckyNumArr travels beside this list and not in it.
 */
const Winner = record({ luckyNum: uint, level: uint, player: PlayerSummary });
/**
 * A line of the draw log, kept flat: the nickname is required text here, unlike the optional one
 * of PlayerSummary, and no playerId comes along, so a line can't be traced back to a player. It
 * holds one type, id and number, so a draw with three different prizes needs three lines.
 */
const DrawnPrize = record({ nickname: text, rewardType: uint, rewardId: uint, rewardNum: uint });

/**
 * Maps the path of each service to its request and reply. A path built with claim replies with the
 * optional reward; one built with call names its reply fields itself, and even {} still carries
 * the optional change that call adds. So RecvWeaponActivityReward and RecvFreeVip tell what they
 * gave through change alone. Where a reward comes with more, as in BingoShoot or LuckDrawCard, it
 * is listed by hand under the same name. In BuyGoods the whole reply is optional: test each field
 * before use. Of the two calls that take an order, just OrderStatus can return a reward.
 */
export const activity = {
  'activity/AsyncActivity': call({}, {}),
  'activity/UpdateRank': call({}, {}),
  'activity/DailySignIn': claim({ day: uint, buyMethod: uint }),
  'activity/RecvDailySignInProcessReward': claim({ days: uint }),
  'activity/RecvFirstPaySectionReward': claim({ section: uint }),
  'activity/RecvFirstPayReward': claim({ giftId: uint, day: uint }),
  'activity/RecvLoginReward': claim({ type: uint, day: uint }),
  'activity/RecvLimitTimeTaskReward': claim({ taskId: uint }),
  'activity/RecvPiggyBankReward': claim({}),
  'activity/RecvLimitRankTaskReward': claim({ taskId: uint }),
  'activity/RecvWeaponActivityReward': call({ activityId: uint }, {}),
  'activity/RecvWeaponActivityTaskReward': claim({ activityId: uint, taskId: uint }),
  'activity/GetLuckyFishResult': call({ isSearchWinningList: flag }, { luckyNumArr: list(uint), winningList: list(Winner) }),
  'activity/RecvPayAmountReward': claim({ rewardId: uint }),
  'activity/RecvPayDayReward': claim({ rewardId: uint }),
  'activity/RecvPayDayAmountReward': claim({ rewardId: uint }),
  'activity/RecvOnlineReward': claim({ id: uint, buyMethod: optional(uint) }), // with a method: what the tier gives once more
  'activity/RecvGoldClickReward': claim({ buyMethod: uint, resId: uint }),
  'activity/RecvNewHappyReward': claim({ rewardId: uint }),
  'activity/RecvSevenDayReward': claim({ activityId: uint, level: uint }),
  'activity/RecvSevenDayTaskReward': claim({ activityId: uint, day: uint, taskId: uint }),
  'activity/bingo/BingoShoot': call({ shootCount: uint }, { shootResult: list(record({ number: uint, isDouble: flag })), reward }),
  'activity/bingo/BingoRecvLineReward': claim({ id: uint }),
  'activity/bingo/BingoRecvProgressReward': claim({ id: uint }),
  'activity/bingo/BingoRecvTaskReward': claim({ taskId: uint }),
  'activity/relic/RelicRecvPassportFinalReward': claim({}),
  'activity/relic/RelicRecvPassportLevelReward': claim({ levelId: uint }),
  'activity/relic/RelicRecvTaskChapterReward': claim({ chapterId: uint }),
  'activity/relic/RelicRecvTaskReward': claim({ taskId: uint }),

  'luck_draw/LuckDrawCard': call(
    { cardPoolType: uint, drawCountType: uint, wishIdArr: optional(list(uint)) },
    { reward, drawResult: optional(list(uint)) },
  ),
  'luck_draw/ExchangeHeroIntegral': claim({ campId: uint }),
  'luck_draw/GetLuckDrawLog': call({ cardPoolType: uint }, { logList: list(DrawnPrize) }),
  'luck_draw/RecvLuckDrawTaskReward': claim({ taskId: uint }),
  'luck_draw/GetDrawServerAchievement': call({ cardPoolType: uint }, { drawCount: uint }),
  'luck_draw/RecvDrawServerAchievementReward': claim({ cardPoolType: uint, rewardId: uint }),
  'luck_draw/LuckDrawChest': claim({ chestId: uint, count: uint }),
  'luck_draw/RecvChestIntegralReward': claim({ isAllRecv: flag }),
  'passport/BuyPassportLevel': call({}, {}),
  'passport/RecvPassportReward': claim({ level: uint }),
  'vip/RecvVipReward': claim({ vipType: uint }),
  'vip/RecvFreeVip': call({ buyMethod: uint }, {}),
  'vip/RecvVipLevelDailyExp': call({}, {}),
  'vip/RecvVipAfkIncome': claim({}),

  'shop/BuyGoods': call(
    { goodsId: uint, currencyType: uint, buyCount: uint, param: optional(uint) }, // param: the chosen content
    {
      reward,
      // To be paid with money, in yuan.
      amount: optional(real),
      count: optional(uint),
      order: optional(text),
      extras: optional(text),
      name: optional(text),
      desc: optional(text),
      payUrl: optional(text),
    },
  ),
  'shop/PaySuccess': call({ order: text }, {}),
  'shop/OrderStatus': claim({ order: text }),
  'shop/CheckTimeGiftPackage': call({ operateType: uint, operateParam: int, isPush: flag }, {}),
};
