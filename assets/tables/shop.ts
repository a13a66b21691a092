/*
 * Builds the goods of the shop and the tables that point at them, from daily sets and pushed
 * offers to first charge, funds and chests. The lists above the default export hold names, prices,
 * gifts and ids worked out by formula. `goods` turns them into goods of one shop, and `rows` reads
 * several of the same lists again for the tables that name those goods, so a change in a list
 * reaches both sides. A few ids, such as 7011, 7021 and 7031, are written out in both places and
 * have to change together. The exported helpers let other tables work out the same ids and
 * contents.
 */
import {
  CDChestBasic,
  CDChestPoint,
  CDCustomer,
  CDEveryDayGoods,
  CDFistPayActivity,
  CDFistPayActivityBase,
  CDFundBasic,
  CDFundReward,
  CDGiftBag,
  CDItemType,
  CDPushGoods,
  CDShopCustomer,
  CDShopGoods,
} from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_FirstChargeTab,
  E_FirstPaySection,
  E_FreeGoodsId,
  E_FundType,
  E_HeroConfigId,
  E_MansionSkinType,
  E_PushGoodsOperateType,
  E_ResId,
  E_RewardType,
  E_ShopId,
  E_ShopSubType,
  E_SpecialGoodsId,
  E_TaskCountType,
  E_TaskType,
  E_UpdateType,
  E_WeaponType,
  HeroEquipQualityDesc,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { smallLevel } from './chapter';
import { type Goods, goods } from './goods';
import { GIFTS } from './items';
import { items, REWARDS, type Reward, rewards, rewardsAs } from './rewards';

const { Diamond, Coin, Book, EnergyShards, DrawCoupon, DrawCouponSenior, DrawWeapon, CommonCampPiece, PassportToken } = E_ResId;

/**
 * Hero pieces are items whose id is the hero's id moved up by 10000, so hero 12 has the pieces
 * 10012. The offers below go through this function and don't write the sum out, which keeps the
 * item in step with the hero it belongs to.
 */
const heroPiece = (id: E_HeroConfigId): number => id + 10000;
/**
 * The same idea for weapons with a base of 29200: type 3 gives 29203. The two ranges stay apart
 * only while hero ids are smaller than 19200, where `heroPiece` would reach the first weapon
 * number.
 */
const weaponPiece = (id: E_WeaponType): number => id + 29200;

/** Goods that the tables of VIP levels and of skins name. */
export const vipGoods = (level: number): number => 9200 + level;
/** What the package of a VIP level holds: the level's row shows it, the goods bring it. */
export const vipPackage = (level: number): Reward[] => items(Diamond, 100 * level, DrawCouponSenior, level);
/**
 * The kind of reward fills the thousands and the skin is added to 300, so kind 12 with skin 2
 * becomes 12302. That lets player skins and hall skins use the same skin number without sharing a
 * goods id. Two kinds that follow each other collide once their skin numbers lie 1000 apart. The
 * special store calls this for its three skins, so whoever names such goods must pass the same
 * kind and skin.
 */
export const skinGoods = (kind: E_RewardType, skin: number): number => kind * 1000 + 300 + skin;

/** Sections of the limited gifts: one free goods, the others in ranks that open one after the other. */
const LIMITED = [
  { shopSon: E_ShopSubType.DailyLimitGift, updateType: E_UpdateType.Day, name: '每日', scale: 1 },
  { shopSon: E_ShopSubType.WeeklyLimitGift, updateType: E_UpdateType.Week, name: '每周', scale: 4 },
  { shopSon: E_ShopSubType.MonthlyLimitGift, updateType: E_UpdateType.Month, name: '每月', scale: 12 },
  { shopSon: E_ShopSubType.PermanentLimitGift, updateType: 0, name: '限量', scale: 20 },
].flatMap(({ name, scale, ...section }, i) => {
  // Each section owns a block of a hundred ids by its place in the list: daily starts at 5100,
  // weekly at 5200, monthly at 5300 and permanent at 5400. Moving a section therefore changes the
  // ids of its goods. The advanced recruiting gift names `id + 1` as the goods before it, which is
  // 5201 for the weekly 5202. `scale` multiplies the main contents but not the 60 or 300 diamonds
  // added to the recruiting gifts, so the weekly free goods bring 40 diamonds and the weekly 6
  // yuan gift brings 8 coupons. Goods without a price get a rebate of 0.
  const id = 5100 + i * 100;
  return [
    { id, rank: 1, name: `${name}免费福利`, gives: items(Diamond, 10 * scale) },
    { id: id + 1, rank: 2, name: `${name}招募礼包`, yuan: 6, gives: items(DrawCoupon, 2 * scale, Diamond, 60) },
    {
      id: id + 2,
      rank: 2,
      name: `${name}招募礼包·进阶`,
      yuan: 30,
      beforeGoods: id + 1,
      gives: items(DrawCouponSenior, 2 * scale, Diamond, 300),
    },
    { id: id + 3, rank: 3, name: `${name}经营礼包`, yuan: 12, gives: items(E_ResId.EightHourCoins, scale, E_ResId.EightHourBook, scale) },
  ].map((one) => ({ ...one, ...section, stock: 1, showRebate: one.yuan ? 50 : 0 }));
});

/**
 * A set must end with its bundle. The table of daily goods takes the last entry as `fastGoodsId`
 * and everything before it as the single goods, whose prices it adds up for the rebate. An entry
 * put after the bundle would be sold as the bundle, and the real one would count among the
 * singles.
 */
const DAY_SETS = gapless(3, (set): Goods[] => {
  // `set` counts from 1, so the sets start at 6010, 6020 and 6030, and their bundles are 6019,
  // 6029 and 6039. They lie between the goods of the fight store, which use 6001 to 6005 and 6051
  // to 6053. A fourth set still fits, but a fifth would start at 6050 and run into 6051.
  const id = 6000 + set * 10;
  // Spread into all five goods of a set, so that the singles and the bundle share one daily rhythm
  // and a stock of one.
  const sale = { updateType: E_UpdateType.Day, stock: 1 };
  // The contents grow with the set: the second brings 8 hours of coins, 8 of books and 5 coupons.
  // The bundle repeats these counts by the same formulas, so a change to a single has to be made
  // there too. Its 100 diamonds are the 10, 30 and 60 of the three paid goods; the 20 free ones
  // are not in it.
  return [
    { id, name: '今日免费', gives: items(Diamond, 20), ...sale },
    { id: id + 1, name: '金币特惠', yuan: 1, showRebate: 20, gives: items(E_ResId.OneHourCoins, 4 * set, Diamond, 10), ...sale },
    { id: id + 2, name: '格斗书特惠', yuan: 3, showRebate: 30, gives: items(E_ResId.OneHourBook, 4 * set, Diamond, 30), ...sale },
    { id: id + 3, name: '招募特惠', yuan: 6, showRebate: 30, gives: items(DrawCoupon, 3 + set, Diamond, 60), ...sale },
    {
      id: id + 9,
      name: '今日特惠全套',
      yuan: 8,
      showRebate: 80,
      gives: items(Diamond, 100, DrawCoupon, 3 + set, E_ResId.OneHourCoins, 4 * set, E_ResId.OneHourBook, 4 * set),
      ...sale,
    },
  ];
});

/** First charge: three gifts a section, each with a gift bag for three days, and a bundle of all. `times`: how much the bags hold. */
const FIRST_CHARGE = [
  {
    section: E_FirstPaySection.FirstSection,
    name: '首充好礼',
    tab: E_FirstChargeTab.SectionOneFirst,
    times: 1,
    yuan: [6, 12, 30],
    heroes: [E_HeroConfigId.GuanYu, E_HeroConfigId.DiaoChan],
  },
  {
    section: E_FirstPaySection.SecondSection,
    name: '成长好礼',
    tab: E_FirstChargeTab.SectionTwoFirst,
    times: 3,
    yuan: [30, 68, 128],
    heroes: [E_HeroConfigId.NvWa, E_HeroConfigId.PanGu],
  },
].flatMap(({ section, name, tab, yuan, times, heroes }) =>
  yuan.map((price, i) => ({
    id: tab + i,
    section,
    name: `${name}${i + 1}`,
    goodsId: 7000 + tab + i,
    yuan: price,
    days: [
      i ? [[heroes[i - 1], 1, E_RewardType.Hero]] : items(DrawCoupon, 10 * times),
      items(DrawCouponSenior, (3 + i * 2) * times, E_ResId.EightHourCoins, (i + 1) * times),
      items(CommonCampPiece, (10 + i * 10) * times, E_ResId.EightHourBook, (i + 1) * times),
    ] as Reward[][],
  })),
);
/**
 * Called for the rows of the bags and again for `giftIdArr`, which lists them, so both agree on
 * the id. Days count from 1, hence the `day + 1` at both calls: gift 2 on day 3 is bag 7523. Ten
 * numbers belong to a gift, so an eleventh day would land on the first day of the next gift. The
 * `days` above hold a hero on day one for the second and third price of a section, taken from
 * `heroes[i - 1]`, while the first price brings coupons, so a section needs one hero fewer than it
 * has prices.
 */
const dayBag = (gift: number, day: number): number => 7500 + gift * 10 + day;

/** Customers who are for sale one after the other. */
export const SHOWCASE = [{ id: 1, shopId: 7031, customer: E_BIZCustomerType.Boer }] as const;

/** What is offered when something happens: the condition, what it is about, and one gift at one or several prices. */
const on = E_PushGoodsOperateType;
/**
 * `what` is a plain number whose meaning hangs on `when`: a resource, a hero, a weapon type, a
 * small level from `smallLevel` or the level of the player. The compiler can't tell these apart,
 * so a hero's id under the weapon condition would pass. The offers are the open end of the tuple,
 * which allows one price or several in the same row.
 */
type Push = readonly [when: E_PushGoodsOperateType, what: number, name: string, text: string, ...offers: [yuan: number, gives: Reward[]][]];
/**
 * The place in this list becomes the id, the sort order and the block of goods ids. A new entry
 * belongs at the end, since one in the middle would renumber those after it. Within an entry, too,
 * the order of the offers decides which goods id a price gets.
 */
const PUSHES: readonly Push[] = [
  [on.ResNotEnough, Coin, '金币补给', '金币告急？老板，这里有货！', [6, items(E_ResId.EightHourCoins, 2, Diamond, 60)]],
  [on.ResNotEnough, Book, '格斗书补给', '书到用时方恨少', [6, items(E_ResId.EightHourBook, 2, Diamond, 60)]],
  [on.ResNotEnough, EnergyShards, '电池补给', '电量不足，请及时充电', [6, items(E_ResId.EightHourBattery, 2, Diamond, 60)]],
  [
    on.HeroStartUp,
    E_HeroConfigId.LiBai,
    '李白升星礼',
    '再来一杯，星光更亮',
    [30, items(heroPiece(E_HeroConfigId.LiBai), 30, Diamond, 300)],
  ],
  [
    on.WeaponStartUp,
    E_WeaponType.PaoPaoQiang,
    '武器升星礼',
    '好兵器配好拳头',
    [30, items(weaponPiece(E_WeaponType.PaoPaoQiang), 30, Diamond, 300)],
  ],
  [
    on.PassChapter,
    smallLevel(1, 5),
    '蔚蓝星通关礼',
    '下一颗星球的对手更强，带上这些再出发',
    [30, items(DrawCoupon, 15, E_ResId.BattleReborn, 5, Diamond, 300)],
  ],
  [
    ...([on.PlayerLevelUp, 10, '馆长升级礼', '恭喜馆长又进一步！'] as const),
    [6, items(DrawCoupon, 5, Diamond, 60)],
    [30, items(DrawCoupon, 15, Diamond, 300)],
    [68, items(DrawCouponSenior, 20, Diamond, 680)],
  ],
];
/**
 * Works out the goods ids once, for both the goods on sale and the `goodsId` column of the pushes.
 * The goods take `ids[i]` for offer `i`, so the two arrays must keep the same order. An entry has
 * ten numbers to itself: the level-up gift, seventh in the list, has id 7 and its three prices are
 * goods 8061, 8062 and 8063. An eleventh offer would take the first number of the next entry.
 */
const pushed = PUSHES.map(([when, what, name, text, ...offers], i) => ({
  id: i + 1,
  when,
  what,
  name,
  text,
  offers,
  goods: offers.map((_, offer) => 8001 + i * 10 + offer),
}));

/** Resources have icons of their own, all other gifts one for their kind. */
const iconOf = (when: E_PushGoodsOperateType, what: number): number => (when === on.ResNotEnough ? what : when);

/** The funds: what they pay out, and the figure that rises by a step for each reward, up to what can be reached. */
const FUNDS = (
  [
    [
      E_FundType.BreakStone,
      E_SpecialGoodsId.BreakStoneFund,
      '陨铁基金',
      E_ResId.MeteoricIron,
      200,
      E_TaskType.HeroMaxLevel,
      '格斗家最高等级',
      10,
    ],
    [
      E_FundType.PowerRes,
      E_SpecialGoodsId.BatteryFund,
      '电池基金',
      E_ResId.OneHourBattery,
      2,
      E_TaskType.WeaponMaxLevel,
      '武器最高等级',
      5,
    ],
    [E_FundType.Book, E_SpecialGoodsId.BookFund, '格斗书基金', E_ResId.OneHourBook, 2, E_TaskType.AllDimension, '馆长五维总和', 200],
    [
      E_FundType.Exercise,
      E_SpecialGoodsId.ExerciseFund,
      '修炼基金',
      DrawCoupon,
      5,
      E_TaskType.ChallengeLevelCount,
      '宇宙试炼场层数',
      5 / 3,
    ],
    [E_FundType.Diamond, 9105, '钻石基金', Diamond, 200, E_TaskType.BuildingTotalLevel, '店铺总等级', 5],
  ] as const
).map(([type, goodsId, name, res, num, quest, figure, step]) => ({ type, goodsId, name, res, num, quest, figure, step }));

/**
 * Where this is spread decides who wins. In the goods of `E_SpecialGoodsId.AML` the daily
 * `updateType` stands after it and replaces the 0; with the order turned round, the goods would
 * lose their daily renewal.
 */
const special = { updateType: 0, hide: 1 };
/** The beauty stays for good with this card, and names its price. */
const LIFETIME_YUAN = 98;

/**
 * `goods` hands back a list and is spread, while a call of `rows` is a single entry. `refers`
 * names the table that a column of ids points into. The rebate of a daily set is what the singles
 * cost in ten-thousandths of the bundle's price: 0 + 1 + 3 + 6 yuan against 8 gives 12500, with
 * goods without a price counting as 0. `nextId` runs 2, 3, 1, so the sets go round in a circle.
 * The second stage of a fund is goods 9111 plus its place in `FUNDS`, and `CDFundBasic` repeats
 * that sum, so the order there fixes which goods belong to which fund.
 */
export default [
  ...goods(
    E_ShopId.CashShop,
    [6, 30, 68, 128, 328, 648].map((yuan, i) => ({
      id: 1001 + i,
      name: `钻石x${yuan * 10}`,
      yuan,
      gives: items(Diamond, yuan * 10),
      isHot: i === 2 ? 1 : 0,
    })),
  ),
  ...goods(E_ShopId.DiamondShop, [
    { id: 2001, name: '8小时金币', diamonds: 80, gives: items(E_ResId.EightHourCoins, 1) },
    { id: 2002, name: '8小时格斗书', diamonds: 100, gives: items(E_ResId.EightHourBook, 1) },
    { id: 2003, name: '8小时电池', diamonds: 100, gives: items(E_ResId.EightHourBattery, 1) },
    { id: 2004, name: '招募信标', diamonds: 180, gives: items(DrawCoupon, 1) },
    { id: 2005, name: '高级招募信标', diamonds: 280, gives: items(DrawCouponSenior, 1) },
    { id: 2006, name: '武器钥匙', diamonds: 220, gives: items(DrawWeapon, 1) },
    { id: 2007, name: '一束鲜花', diamonds: 60, gives: items(GIFTS.flowers, 5) },
    { id: E_SpecialGoodsId.ArenaTicket, name: '竞技场门票', diamonds: 50, gives: items(E_ResId.PVPChallenge, 1), ...special },
    { id: E_SpecialGoodsId.InvasionDefendTicket, name: '入侵防御次数', diamonds: 50, gives: items(E_ResId.MonsterInvade, 1), ...special },
    { id: E_SpecialGoodsId.DominatorTicket, name: '主宰者考验次数', diamonds: 50, gives: items(E_ResId.DominatorTest, 1), ...special },
    { id: E_SpecialGoodsId.TimeExtremeTicket, name: '极限挑战次数', diamonds: 50, gives: items(E_ResId.ChickenPVPMatch, 1), ...special },
    { id: E_SpecialGoodsId.BattleKingTicket, name: '王者之战次数', diamonds: 50, gives: items(E_ResId.BattleKingMatch, 1), ...special },
  ]),
  ...goods(
    E_ShopId.PassportShop,
    (
      [
        ['突破钥匙', 60, E_ResId.BreakthroughKey, 1, 10],
        ['通用阵营碎片', 20, CommonCampPiece, 5, 20],
        ['招募信标', 30, DrawCoupon, 1, 20],
        ['24小时金币', 25, E_ResId.TwentyFourHourCoins, 1, 5],
      ] as const
    ).map(([name, tokens, id, count, stock], i) => ({
      id: 3001 + i,
      name,
      price: [PassportToken, tokens],
      gives: items(id, count),
      stock,
    })),
  ),
  ...goods(
    E_ShopId.FightStore,
    (
      [
        ['突破钥匙', 80, E_ResId.BreakthroughKey, 1, 10],
        ['通用阵营碎片', 30, CommonCampPiece, 5, 20],
        ['招募信标', 50, DrawCoupon, 1, 10],
        ['24小时金币', 40, E_ResId.TwentyFourHourCoins, 1, 5],
        ['包拯碎片', 60, heroPiece(E_HeroConfigId.BaoZheng), 5, 10],
      ] as const
    ).map(([name, rolls, id, count, stock], i) => ({
      id: 6001 + i,
      name,
      price: [E_ResId.FightRoll, rolls],
      gives: items(id, count),
      stock,
      updateType: E_UpdateType.Week,
    })),
  ),
  ...goods(
    E_ShopId.FightStore,
    (
      [
        ['高级招募信标', 200, DrawCouponSenior, 1, 5],
        ['通用阵营碎片', 150, CommonCampPiece, 5, 5],
        ['陨铁', 60, E_ResId.MeteoricIron, 20, 10],
      ] as const
    ).map(([name, souls, id, count, stock], i) => ({
      id: 6051 + i,
      name,
      price: [E_ResId.StarSoul, souls],
      gives: items(id, count),
      stock,
      updateType: E_UpdateType.Week,
    })),
  ),
  ...goods(
    E_ShopId.ArenaStore,
    (
      [
        ['招募信标', 200, DrawCoupon, 1, 5],
        ['通用阵营碎片', 120, CommonCampPiece, 5, 10],
        ['突破钥匙', 300, E_ResId.BreakthroughKey, 1, 5],
        ['陨铁', 60, E_ResId.MeteoricIron, 50, 10],
        ['1小时金币', 20, E_ResId.OneHourCoins, 1, 20],
        ['1小时格斗书', 20, E_ResId.OneHourBook, 1, 20],
      ] as const
    ).map(([name, coins, id, count, stock], i) => ({
      id: 6101 + i,
      name,
      price: [E_ResId.ArenaCoin, coins],
      gives: items(id, count),
      stock,
      updateType: E_UpdateType.Week,
    })),
  ),
  ...goods(E_ShopId.GiftShop, [
    {
      id: E_FreeGoodsId.GiftPrivilegeFree,
      name: '每日福利',
      gives: items(Diamond, 30, E_ResId.CoinMin10, 2),
      stock: 1,
      updateType: E_UpdateType.Day,
    },
    { id: 4011, name: '新馆开张礼', yuan: 6, showRebate: 30, gives: items(DrawCoupon, 10, Diamond, 60), stock: 1 },
    {
      id: 4012,
      name: '名师指点礼',
      yuan: 30,
      showRebate: 40,
      gives: items(heroPiece(E_HeroConfigId.BaoZheng), 40, Diamond, 300),
      stock: 1,
    },
    { id: 4014, name: '自选补给礼包', yuan: 12, itemType: E_RewardType.SelectGiftPackage, rewardItem: 1, rewardNum: 1, stock: 3 },
    {
      id: 4013,
      name: '神兵利器礼',
      yuan: 68,
      showRebate: 50,
      gives: items(weaponPiece(E_WeaponType.PaoPaoQiang), 40, DrawWeapon, 10),
      stock: 1,
    },
  ]),
  ...goods(
    E_ShopId.PrivilegeShop,
    gapless(15, (level) => ({
      id: vipGoods(level),
      name: `大师${level}专享礼包`,
      stock: 1,
      gives: vipPackage(level),
    })),
  ),
  ...goods(
    E_ShopId.SpecialStore,
    [
      { skin: 2, kind: E_RewardType.PlayerSkin, name: '冠军战袍', yuan: 68 },
      { skin: E_MansionSkinType.DragonBoat, kind: E_RewardType.MansionSkin, name: '端午龙舟', yuan: 98 },
      { skin: E_MansionSkinType.MidAutumn, kind: E_RewardType.MansionSkin, name: '中秋月圆', yuan: 98 },
    ].map(({ skin, kind, name, yuan }) => ({ id: skinGoods(kind, skin), name, yuan, gives: [[skin, 1, kind]], stock: 1 })),
  ),
  // For whoever has run short of something, once a day.
  ...goods(
    E_ShopId.SpecialStore,
    (
      [
        ['招募补给包', 12, DrawCoupon, 3],
        ['高级招募补给包', 18, DrawCouponSenior, 3],
        ['武器招募补给包', 18, DrawWeapon, 3],
      ] as const
    ).map(([name, yuan, item, count], i) => ({
      id: 7604 + i,
      name,
      yuan,
      gives: items(item, count, Diamond, yuan * 10),
      showRebate: 50,
      stock: 1,
      updateType: E_UpdateType.Day,
    })),
  ),
  ...goods(E_ShopId.GiftLimitShop, LIMITED),
  ...goods(E_ShopId.StoreDailyDiscount, DAY_SETS.flat()),
  ...goods(
    E_ShopId.PushGoods,
    pushed.flatMap(({ name, offers, goods: ids }) =>
      offers.map(([yuan, gives], i) => ({ id: ids[i], name, yuan, gives, showRebate: 40, stock: 1 })),
    ),
  ),
  ...goods(E_ShopId.SpecialStore, [
    ...FIRST_CHARGE.map(({ goodsId, name, yuan }) => ({
      id: goodsId,
      name,
      yuan,
      gives: items(Diamond, yuan * 10),
      stock: 1,
    })),
    { id: 7011, name: '首充·全部带走', yuan: 30, showRebate: 62, gives: items(Diamond, 300), stock: 1 },
    { id: 7012, name: '成长·全部带走', yuan: 128, showRebate: 57, gives: items(Diamond, 1280), stock: 1 },
    {
      id: 7021,
      name: '首充',
      yuan: 68,
      discount: 30,
      gives: [
        [E_BIZCustomerType.Taiyizhenren, 1, E_RewardType.UnlockCustomer],
        [2, 1, E_RewardType.AvatarFrame],
      ],
      stock: 1,
    },
    {
      id: 7022,
      name: '成长',
      yuan: 128,
      discount: 68,
      gives: [
        [E_BIZCustomerType.Mengnalisha, 1, E_RewardType.UnlockCustomer],
        [2, 1, E_RewardType.Title],
      ],
      stock: 1,
    },
    {
      id: 7031,
      name: '玻尔来访',
      yuan: 68,
      showRebate: 50,
      gives: [
        [E_BIZCustomerType.Boer, 1, E_RewardType.UnlockCustomer],
        [Diamond, 680],
      ],
      stock: 1,
    },
    {
      id: E_SpecialGoodsId.AML,
      name: '艾美丽的秘方',
      yuan: LIFETIME_YUAN,
      gives: items(E_ResId.Vitality, 100, Diamond, 60),
      stock: 1,
      ...special,
      updateType: E_UpdateType.Day,
    },
    { id: E_SpecialGoodsId.PassPortNormal, name: '格斗家令牌', yuan: 68, gives: items(PassportToken, 50), stock: 1, ...special },
    { id: E_SpecialGoodsId.PassPortAdvance, name: '无双令牌', yuan: 98, gives: items(PassportToken, 100), stock: 1, ...special },
    { id: E_SpecialGoodsId.VipWeek, name: '周卡', yuan: 12, gives: items(Diamond, 120), ...special },
    { id: E_SpecialGoodsId.VipMonth, name: '月卡', yuan: 30, gives: items(Diamond, 300), ...special },
    { id: E_SpecialGoodsId.VipLifetime, name: '终身卡', yuan: LIFETIME_YUAN, gives: items(Diamond, 980), stock: 1, ...special },
    { id: E_SpecialGoodsId.DoubleVipMonth, name: '双月卡', yuan: 45, originalPrice: 60, gives: items(Diamond, 600), stock: 1, ...special },
    ...FUNDS.flatMap(({ goodsId, name }, i) => [
      { id: goodsId, name, yuan: 68, gives: items(Diamond, 680), stock: 1, ...special },
      { id: 9111 + i, name: `${name}·二期`, yuan: 98, gives: items(Diamond, 980), stock: 1, ...special, beforeGoods: goodsId },
    ]),
  ]),
  rows(
    CDEveryDayGoods,
    DAY_SETS.map((set, i) => ({
      id: i + 1,
      nextId: ((i + 1) % DAY_SETS.length) + 1,
      duration: 1,
      goodsId: set.slice(0, -1).map((one) => one.id),
      fastGoodsId: set[set.length - 1].id,
      // What the same goods cost one by one.
      rebate: Math.round((10_000 * set.slice(0, -1).reduce((sum, { yuan = 0 }) => sum + yuan, 0)) / (set[set.length - 1].yuan ?? 1)),
      ...rewardsAs('fastExtraRewardType', 'fastExtraRewardItem', 'fastExtraRewardNum', [[DrawCouponSenior, 1]]),
    })),
    {
      refers: { nextId: CDEveryDayGoods, goodsId: CDShopGoods, fastGoodsId: CDShopGoods },
      rewards: [['fastExtraRewardType', 'fastExtraRewardItem', 'fastExtraRewardNum']],
    },
  ),
  rows(
    CDPushGoods,
    pushed.map(({ id, when, what, name, text, goods: ids }) => ({
      id,
      type: when,
      operateType: when,
      operateParam: what,
      param: [what],
      goodsId: ids,
      showTime: 120,
      cd: 1440,
      sort: id,
      typeName: name,
      text,
      icon: `${iconOf(when, what)}`,
      picture: `${what}`,
    })),
    { refers: { goodsId: CDShopGoods } },
  ),
  rows(CDShopCustomer, SHOWCASE, {
    refers: { shopId: CDShopGoods, customer: CDCustomer },
  }),
  rows(
    CDFistPayActivity,
    FIRST_CHARGE.map(({ id, section, goodsId, days }) => ({ id, section, goodsId, giftIdArr: days.map((_, day) => dayBag(id, day + 1)) })),
    { gapless: ['id'], refers: { goodsId: CDShopGoods, giftIdArr: CDGiftBag } },
  ),
  rows(
    CDGiftBag,
    FIRST_CHARGE.flatMap(({ id, days }) =>
      days.map((gives, day) => ({
        id: dayBag(id, day + 1),
        giftName: `第${day + 1}天`,
        giftQuality: 4,
        ...rewardsAs('itemType', 'rewardItem', 'rewardNum', gives),
      })),
    ),
    { rewards: [['itemType', 'rewardItem', 'rewardNum']] },
  ),
  rows(
    CDFistPayActivityBase,
    [
      {
        section: E_FirstPaySection.FirstSection,
        goodsId: 7021,
        fastGoodsId: 7011,
        needPrice: 100,
        rewardType: E_RewardType.AvatarFrame,
        rewardItem: 3,
        rewardNum: 1,
      },
      {
        section: E_FirstPaySection.SecondSection,
        goodsId: 7022,
        fastGoodsId: 7012,
        needPrice: 300,
        rewardType: E_RewardType.Title,
        rewardItem: 3,
        rewardNum: 1,
      },
    ].map((row) => ({ ...row, discountDuration: 24, duration: 72 })),
    { rewards: [REWARDS], refers: { goodsId: CDShopGoods, fastGoodsId: CDShopGoods } },
  ),
  rows(
    CDFundBasic,
    FUNDS.flatMap(({ type, goodsId }, i) => [
      { id: type * 10 + 1, type, rank: 1, goodsId },
      { id: type * 10 + 2, type, rank: 2, goodsId: 9111 + i },
    ]),
    { gapless: ['rank:type'], refers: { goodsId: CDShopGoods } },
  ),
  rows(
    CDFundReward,
    FUNDS.flatMap(({ type, res, num, quest, figure, step }) =>
      gapless(12, (level) => {
        // Rewards 1 to 6 belong to the first stage of a fund and 7 to 12 to the second, which is
        // sold as goods of its own and names the first stage's goods as `beforeGoods`. Only ranks
        // 1 and 2 have a row in `CDFundBasic`, so a third would leave `fundId` pointing at
        // nothing.
        const rank = level > 6 ? 2 : 1;
        // Rounded down because a step may be a fraction. With 5 / 3 the first targets are 1, 3, 5
        // and 6, and the twelfth is 20; with a step of 10 they are simply 10 to 120. A step below
        // 1 would give neighbouring rewards the same target, or a first target of 0.
        const target = Math.floor(level * step);
        // The type stands in the thousands: for type 2 the seventh reward is 2007 and belongs to
        // fund 22, the id `CDFundBasic` builds for type 2 and rank 2. The free reward is `num`,
        // the other one five times as much plus diamonds. A fund with 200 therefore gives 200 free
        // and 1000 beside 80 diamonds in the first stage, or 160 diamonds in the second. The text
        // is made from the rounded target, so players read the very figure that is stored.
        return {
          id: type * 1000 + level,
          fundId: type * 10 + rank,
          countType: E_TaskCountType.History,
          questType: quest,
          target,
          questText: `${figure}达到${target}`,
          ...rewardsAs('freeRewardType', 'freeRewardItem', 'freeRewardNum', [[res, num]]),
          ...rewards([res, num * 5], [Diamond, 80 * rank]),
        };
      }),
    ),
    { rewards: [REWARDS, ['freeRewardType', 'freeRewardItem', 'freeRewardNum']], refers: { fundId: CDFundBasic } },
  ),
  rows(
    CDChestBasic,
    ['木宝箱', '青铜宝箱', '白银宝箱', '黄金宝箱', '钻石宝箱'].map((chestName, i) => ({
      id: E_ResId.Chest1 + i,
      chestName,
      text: ['开启后获得xx积分', `有机会获得${HeroEquipQualityDesc[i + 1]}色装备`],
      textValue: [10 * (i + 1)],
      showRedNum: i < 2 ? 20 : 1,
    })),
    { needs: gapless(5, (i) => E_ResId.Chest1 + i - 1), check: (_, all) => all.length > 5 && 'the window has five places' },
  ),
  rows(
    CDChestPoint,
    [100, 200, 300, 500].map((expendPoint, i) => ({ id: i + 1, expendPoint, reward: Math.min(E_ResId.Chest2 + i, E_ResId.Chest5) })),
    { gapless: ['id'], refers: { reward: CDItemType } },
  ),
];
