/*
 * Sets the limits and prices for repeating an action, the recovery of resources, and the contents
 * of supply groups, gift bags and offers. The lists at the top are compact tuples whose elements
 * go by position, and the export spreads them into named columns. The lists do not depend on each
 * other, but their ids have to exist in the item and goods tables that the refers options name.
 */
import {
  CDExpendNum,
  CDFreeSelect,
  CDGeneralCount,
  CDGiftBag,
  CDItemType,
  CDResourceNotEnough,
  CDRewardWeightGroup,
  CDShopGoods,
} from '../../src/data/excel';
import { E_BuyItemType, E_ResId } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { type Reward, rewardsAs } from './rewards';

const { Diamond } = E_ResId;

/** How often a day an action is to be had for nothing, for an ad, for sharing and for diamonds; the last price holds on. */
const ACTIONS: readonly (readonly [
  id: E_BuyItemType,
  desc: string,
  free: number,
  ads: number,
  shares: number,
  paid: number,
  prices: readonly number[],
])[] = [
  [E_BuyItemType.TemporalReset, '刷新顾客委托', 1, 2, 0, 6, [20, 40, 80]],
  [E_BuyItemType.SpecificTrainingRefreshCount, '刷新专项训练', 1, 2, 0, 6, [10, 20, 50]],
  [E_BuyItemType.SpeedUpAfk, '快速挂机', 1, 2, 0, 6, [50, 100, 150]],
  [E_BuyItemType.SpeedUpJob, '打工加速', 0, 3, 0, 2, [20]],
  [E_BuyItemType.Resurrection, '原地复活', 0, 1, 1, 4, [30, 60]],
  [E_BuyItemType.ADGetRes, '广告补给', 0, 10, 0, 0, []],
  [E_BuyItemType.RefreshHeroTask, '刷新打工任务', 3, 2, 0, 4, [10, 20]],
  [E_BuyItemType.RefreshPVPOpponent, '刷新对手', 5, 0, 0, 2, [10]],
  [E_BuyItemType.PVPChallenge, '竞技场挑战', 5, 0, 0, 0, [1]],
  [E_BuyItemType.NpcXLZ, '健美小李子的礼物', 0, 0, 0, 6, [20, 40, 60]],
  [E_BuyItemType.NpcAML, '闪耀艾美丽招揽顾客', 1, 0, 0, 0, []],
  [E_BuyItemType.GoldClick, '点金手', 1, 3, 1, 12, [0, 20, 20, 50, 50, 100]],
  [E_BuyItemType.EnergyChallengeSkillRefresh, '刷新支配者技能', 1, 1, 0, 4, [10, 20]],
  [E_BuyItemType.MiniWorldMiniGame, '迷你世界游戏', 1, 1, 0, 2, [20]],
  [E_BuyItemType.MiniWorldMiniGameReborn, '迷你世界游戏复活', 0, 1, 0, 2, [20]],
];

/** What recovers: cap, seconds for a point (0: once a day), and what a purchase gives. */
const COUNTS: readonly (readonly [id: E_ResId, cap: number, seconds: number, bought: number])[] = [
  [E_ResId.ActionValue, 30, 600, 10],
  [E_ResId.Vitality, 100, 120, 50],
  [E_ResId.Energy, 100, 360, 50],
  [E_ResId.Step2048, 100, 120, 50],
  [E_ResId.SheepPoint, 30, 600, 10],
  [E_ResId.Pickaxe, 60, 300, 30],
  [E_ResId.ConnectGamePoint, 30, 600, 10],
  [E_ResId.PVPChallenge, 5, 0, 1],
  [E_ResId.MonsterInvade, 5, 0, 1],
  [E_ResId.DominatorTest, 3, 0, 1],
  [E_ResId.ChickenPVPMatch, 5, 0, 1],
  [E_ResId.BattleKingMatch, 5, 0, 1],
  [E_ResId.Dice, 20, 1800, 10],
];

/**
 * The weights add up to 100 in either group, so each reads as a percentage of its group: 40 for
 * OneHourCoins in the first. Keep that sum when one changes. Row ids are counted through both
 * groups, so a line inserted in the first renumbers the second.
 */
const SUPPLIES: readonly (readonly [group: number, item: E_ResId, num: number, weight: number])[] = [
  [1, Diamond, 20, 10],
  [1, E_ResId.OneHourCoins, 2, 40],
  [1, E_ResId.OneHourBook, 2, 30],
  [1, E_ResId.OneHourBattery, 2, 20],
  [2, E_ResId.DrawCoupon, 1, 60],
  [2, E_ResId.AdCoupon, 1, 30],
  [2, E_ResId.DrawCouponSenior, 1, 10],
];

/** Goods that help out when a resource runs short. They are paid with money: the tip knows no other price. */
const OFFERS: readonly (readonly [resource: E_ResId, ...goods: number[]])[] = [
  [Diamond, 1001, 1002, 1003],
  [E_ResId.DrawCoupon, 7604],
  [E_ResId.DrawCouponSenior, 7605],
  [E_ResId.DrawWeapon, 7606],
];

/**
 * Spreads the rewards over three columns whose names have to match those in the rewards options of
 * the two gift tables below. The self-chosen part of CDFreeSelect uses columns of its own, so both
 * kinds fit in one row.
 */
const contents = (...list: Reward[]) => rewardsAs('itemType', 'rewardItem', 'rewardNum', list);

/**
 * An action without prices gets resId 0, and PVPChallenge is paid with its own resource instead of
 * diamonds. Its needs option asks for the ids up to EnumCount - 1, so a new action in the enum
 * also needs a line in ACTIONS. For what recovers, ad, diamonds and share all give the same
 * amount: 10 for Dice, which otherwise takes 20 * 1800 seconds, or ten hours, to fill from
 * nothing. In CDResourceNotEnough the goods id is the row id too, so a good can help out for one
 * resource only; sort restarts at 1 for each resource.
 */
export default [
  rows(
    CDExpendNum,
    ACTIONS.map(([id, desc, freeMax, adMax, shareMax, buyMax, resNum]) => ({
      id,
      desc,
      freeMax,
      adMax,
      shareMax,
      buyMax,
      resId: !resNum.length ? 0 : id === E_BuyItemType.PVPChallenge ? E_ResId.PVPChallenge : Diamond,
      resNum: [...resNum],
    })),
    { needs: gapless(E_BuyItemType.EnumCount - 1, (id) => id), refers: { resId: CDItemType } },
  ),
  rows(
    CDGeneralCount,
    COUNTS.map(([id, maxLimit, recover, bought]) => ({
      id,
      maxLimit,
      recover,
      advertisingRecover: bought,
      diamondRecover: bought,
      shareRecover: bought,
      adBuyLimit: 2,
      diamondBuyLimit: 5,
      shareBuyLimit: 1,
      diamondNum: [50],
    })),
    // Without its row nobody would ever get any.
    { needs: [1023, 1028, 1036, 1038, 1039, 1040, 1041, 1056, 1057, 1058, 1059, 1060, 1103], refers: { id: CDItemType } },
  ),
  rows(
    CDRewardWeightGroup,
    SUPPLIES.map(([gropId, item, num, weight], i) => ({ id: i + 1, gropId, rewardType: 1, item, num, weight })),
    { rewards: [['rewardType', 'item', 'num']] },
  ),
  rows(
    CDGiftBag,
    [
      { id: 1, giftQuality: 3, giftName: '新馆长礼包', ...contents([Diamond, 100], [E_ResId.OneHourCoins, 1], [E_ResId.DrawCoupon, 10]) },
      { id: 2, giftQuality: 5, giftName: '三卡尊享礼包', ...contents([Diamond, 1000], [E_ResId.DrawCouponSenior, 10]) },
    ],
    { rewards: [['itemType', 'rewardItem', 'rewardNum']] },
  ),
  rows(
    CDFreeSelect,
    [
      {
        id: 1,
        giftQuality: 4,
        giftName: '自选补给礼包',
        ...contents([Diamond, 50]),
        ...rewardsAs('selectType', 'selectItem', 'selectNum', [
          [E_ResId.EightHourCoins, 2],
          [E_ResId.EightHourBook, 2],
          [E_ResId.EightHourBattery, 2],
        ]),
      },
    ],
    {
      rewards: [
        ['itemType', 'rewardItem', 'rewardNum'],
        ['selectType', 'selectItem', 'selectNum'],
      ],
    },
  ),
  rows(
    CDResourceNotEnough,
    OFFERS.flatMap(([resId, ...goods]) => goods.map((goodsId, i) => ({ id: goodsId, resId, goodsId, sort: i + 1 }))),
    { refers: { resId: CDItemType, goodsId: CDShopGoods } },
  ),
];
