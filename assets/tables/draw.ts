/*
 * Describes the draw pools once, in POOLS, and derives from that list the tables of pools, prizes,
 * coupons on sale, point and gift shops, rankings and tasks. The prize lists are put together with
 * share, which splits a rate among rewards, and each list has to sum up to 10000, which the check
 * on CDLuckyDraw enforces. Most derived ids are computed from a pool id or from a position in a
 * list, so a changed id or order moves shops, goods, prizes and tasks along with it.
 */
import {
  CDDrawBasic,
  CDDrawRank,
  CDDrawTask,
  CDHeroBase,
  CDHeroDrawReward,
  CDItemType,
  CDLuckyDraw,
  CDShopGoods,
} from '../../src/data/excel';
import {
  E_CardPoolType,
  E_HeroConfigId,
  E_HeroEquipQuality,
  E_HeroRating,
  E_JumpType,
  E_LuckDrawCardPoolId,
  E_ResId,
  E_RewardType,
  E_ShopId,
  E_TaskCountType,
  E_TaskType,
  E_UpdateType,
  E_WeaponType,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { CUSTOMERS } from './customer';
import { goods } from './goods';
import { HEROES } from './heroes';
import { items, RESOURCES, REWARDS, type Reward, resources, rewards } from './rewards';

const { NormalHeroCardPool, NormalWeaponCardPool, LuckyWheelPoolId, BingoCardPoolId } = E_LuckDrawCardPoolId;
const { Diamond, OneHourCoins, OneHourBook, OneHourBattery, MeteoricIron, CommonCampPiece, DrawCoupon, DrawCouponSenior, DrawWeapon } =
  E_ResId;
const H = E_HeroConfigId;
const W = E_WeaponType;

/**
 * One entry of a pool. Marks that are left out end up as 0 in CDLuckyDraw, and the position in the
 * list becomes part of the row id.
 */
interface Prize {
  readonly gives: Reward;
  /** Chance over 10000. */
  readonly rate: number;
  /**
   * heroPool sets 1 on its entries and balloons on the main prize; weapons, treasure and wheel
   * leave it out.
   */
  readonly star?: number;
  readonly up?: boolean;
  /** Comes for sure after many draws without; with 2 also after those without the best kind. */
  readonly pity?: 1 | 2;
  /**
   * Counts as a large planet of the treasure, where the check allows three of them besides the
   * prize with pity.
   */
  readonly big?: boolean;
}

/** Shares a chance among several prizes; the first ones take what does not divide. */
function share(rate: number, gives: readonly Reward[], more: Partial<Prize> = {}): Prize[] {
  // Rounding down leaves a rest smaller than the number of rewards: 8500 over six is 1416 each
  // with 4 left. An empty list yields no prizes whatever the rate, so a rate above 0 with nothing
  // to give would be missing from the 10000 of the pool.
  const each = Math.floor(rate / gives.length);
  // The rest goes out one by one: of those six, four get 1417 and two get 1416, which makes 8500
  // again. The marks in more land on each of the entries.
  return gives.map((one, i) => ({ gives: one, rate: each + (i < rate % gives.length ? 1 : 0), ...more }));
}
/**
 * The third element is the kind of reward; CDLuckyDraw falls back to E_RewardType.Res where a
 * reward has none.
 */
const heroes = (...ids: E_HeroConfigId[]): Reward[] => ids.map((id) => [id, 1, E_RewardType.Hero]);
const weapons = (...ids: E_WeaponType[]): Reward[] => ids.map((id) => [id, 1, E_RewardType.Weapon]);
/**
 * Finds the piece of a hero or weapon by shifting its id, by 10000 or 29200. The result carries no
 * kind, so pieces count as plain resources, and count replaces the amount of the original reward.
 */
const pieces = (of: readonly Reward[], count: number): Reward[] =>
  of.map(([id, , kind]) => [id + (kind === E_RewardType.Weapon ? 29200 : 10000), count]);

/**
 * Keeps the order of HEROES, which decides who gets the extra point when a rate does not divide
 * evenly. A changed score moves a hero to another share and so alters the chances of the others in
 * both.
 */
const rated = (...ratings: E_HeroRating[]): Reward[] =>
  heroes(...HEROES.filter(({ score }) => ratings.includes(score)).map(({ id }) => id));
/** Customers whom a call also reaches; they come at once. */
const GUESTS: Reward[] = CUSTOMERS.slice(0, 4).map(({ id }) => [id, 2, E_RewardType.RecruitmentCustomer]);
const COMMON = rated(E_HeroRating.ARank);
const RARE = rated(E_HeroRating.SRank);
const GRAND = rated(E_HeroRating.SSRank, E_HeroRating.SSSRank);

/** Heroes of three ratings; a featured one takes half of the highest share. At a feast only featured ones come for sure. */
function heroPool(featured: readonly Reward[] = [], isFeast = false): Prize[] {
  // Featured heroes have a share of their own, so they are taken out here by id; otherwise one
  // could be listed twice in the same pool.
  const grand = GRAND.filter(([id]) => !featured.some(([up]) => up === id));
  // The empty object at a feast leaves pity unset, so pityType stays 0 for the heroes that are not
  // featured.
  const sure = (pity: 1 | 2): Partial<Prize> => (isFeast ? {} : { pity });
  // Both variants come to 10000: 200 + 800 + 3000 + 5000 + 1000 without featured heroes, 100 + 100
  // + 800 + 3000 + 6000 with them. Guests appear only in the first; the second passes an empty
  // list, since a rate of 0 alone would still create rows for them.
  return [
    ...share(featured.length ? 100 : 0, featured, { up: true, pity: isFeast ? 1 : 2 }),
    ...share(featured.length ? 100 : 200, grand, sure(2)),
    ...share(800, RARE, sure(1)),
    ...share(3000, COMMON),
    ...share(featured.length ? 6000 : 5000, pieces(COMMON, 5)),
    ...share(featured.length ? 0 : 1000, featured.length ? [] : GUESTS),
  ].map((prize) => ({ star: 1, ...prize }));
}
function weaponPool(featured: readonly Reward[] = []): Prize[] {
  // PoDao is absent because it is added for the pieces only, so this pool never gives it whole.
  const all = weapons(W.HeiJingQuanBi, W.PaoPaoQiang, W.HeiDongMoDaoShu, W.BingShuangZhiJian, W.MoYinQin);
  const others = all.filter(([id]) => !featured.some(([up]) => up === id));
  // The whole weapons keep 500 together in either case. With MoYinQin featured it takes 150 and
  // the other four split 350 as 88, 88, 87 and 87. Pity then moves to the featured weapon alone.
  return [
    ...share(featured.length ? 150 : 0, featured, { up: true, pity: 1 }),
    ...share(featured.length ? 350 : 500, others, featured.length ? {} : { pity: 1 }),
    ...share(9500, pieces([...all, ...weapons(W.PoDao)], 5)),
  ];
}

/** What the draws are paid with: price in diamonds, and the points that each one brings. */
interface Coupon {
  readonly res: E_ResId;
  readonly name: string;
  readonly diamonds: number;
  /**
   * Without it a pool gets neither a point shop nor the point columns. Both feast coupons name
   * FeastDrawPoint, so the shops of these two feasts take the same points.
   */
  readonly point?: E_ResId;
}
/**
 * The order matters, as couponGoods turns the position into a goods id. A new coupon belongs at
 * the end, or the ids of those after it would shift.
 */
const COUPONS = {
  hero: { res: DrawCoupon, name: '招募信标', diamonds: 180, point: E_ResId.NormalHeroLuckDrawPoint },
  senior: { res: DrawCouponSenior, name: '高级招募信标', diamonds: 280, point: E_ResId.LimitHeroLuckDrawPoint },
  weapon: { res: DrawWeapon, name: '武器钥匙', diamonds: 220 },
  feastHero: { res: E_ResId.FeastHeroCoupon, name: '盛宴信标', diamonds: 280, point: E_ResId.FeastDrawPoint },
  feastWeapon: { res: E_ResId.FeastWeaponCoupon, name: '盛宴钥匙', diamonds: 280, point: E_ResId.FeastDrawPoint },
  equipment: { res: E_ResId.HeroEquipCoupon, name: '藏宝图', diamonds: 100 },
  wheel: { res: E_ResId.LuckyWheelCoupon, name: '幸运转盘券', diamonds: 100, point: E_ResId.LuckyWheelPoint },
  arrow: { res: E_ResId.BingoGameArrow, name: '飞镖', diamonds: 100 },
} satisfies Record<string, Coupon>;
/**
 * Gives 2200 for hero up to 2207 for arrow. The search goes by identity, so it needs the very
 * object from COUPONS; a copy would not be found and end up at 2199.
 */
const couponGoods = (coupon: Coupon): number => 2200 + Object.values<Coupon>(COUPONS).indexOf(coupon);

interface Pool {
  /**
   * Has to be unique and leave room for derived ids. Prize i becomes id * 100 + i + 1, so pool 201
   * can hold 100 prizes before it runs into 20201, the first row of pool 202.
   */
  readonly id: number;
  /**
   * Not unique: the bingo rounds share one type, and prizesOf answers with the first pool it
   * finds, the round of PanGu.
   */
  readonly type: E_CardPoolType;
  readonly coupon: Coupon;
  readonly pity: number;
  readonly prizes: readonly Prize[];
  readonly free?: number;
  /**
   * Marks prizes only together with pity 2, as bigPityType needs both. Left out, it is written as
   * 0 and no prize of the pool gets that mark.
   */
  readonly bigPity?: number;
  /**
   * Becomes the single element of wishParams, which stays empty for a pool without it.
   */
  readonly colour?: E_HeroEquipQuality;
}
/**
 * The rates are 50 + 450 + 500 + 500 + 8500. Three large and six small prizes are as many as the
 * check lets through, so a further one has to replace another.
 */
const treasure: Prize[] = [
  { gives: [Diamond, 500], rate: 50, pity: 1 },
  { gives: [E_ResId.Chest5, 3], rate: 450, big: true },
  { gives: [E_ResId.CommonCampPiece, 30], rate: 500, big: true },
  { gives: [DrawCoupon, 5], rate: 500, big: true },
  ...share(8500, [
    [OneHourCoins, 1],
    [OneHourBook, 1],
    [OneHourBattery, 1],
    [MeteoricIron, 50],
    [E_ResId.Chest3, 1],
    [E_ResId.Chest2, 3],
  ]),
];
const WHEEL_SKIN = 3;
/**
 * 50 for the skin, 1450 split as 484, 483 and 483, and 8500 as four times 2125.
 */
const wheel: Prize[] = [
  { gives: [WHEEL_SKIN, 1, E_RewardType.PlayerSkin], rate: 50, pity: 1 },
  ...share(1450, [
    [Diamond, 300],
    [DrawCoupon, 10],
    [CommonCampPiece, 20],
  ]),
  ...share(8500, [
    [OneHourCoins, 1],
    [OneHourBook, 1],
    [OneHourBattery, 1],
    [MeteoricIron, 50],
  ]),
];
/**
 * The bingo rounds differ only in the main prize, which is why it is a parameter; the rates 400,
 * 3600 and 6000 hold for any.
 */
const balloons = (grand: Reward): Prize[] => [
  { gives: grand, rate: 400, star: 1, pity: 1 },
  ...share(3600, [
    [Diamond, 50],
    [DrawCoupon, 1],
    [DrawWeapon, 1],
  ]),
  ...share(6000, [
    [OneHourCoins, 1],
    [OneHourBook, 1],
    [OneHourBattery, 1],
  ]),
];

const pool = (
  id: number,
  type: E_CardPoolType,
  coupon: Coupon,
  pity: number,
  prizes: readonly Prize[],
  more: Partial<Pool> = {},
): Pool => ({ id, type, coupon, pity, prizes, ...more });
/**
 * Each bingo round takes the next id from BingoCardPoolId on, so another hero in that list needs
 * one more free id after it.
 */
const POOLS = [
  pool(NormalHeroCardPool, E_CardPoolType.Normal, COUPONS.hero, 30, heroPool(), { free: 1, bigPity: 100 }),
  pool(201, E_CardPoolType.Special, COUPONS.senior, 30, heroPool(heroes(H.SunWuKong)), { bigPity: 80 }),
  pool(202, E_CardPoolType.Special2, COUPONS.senior, 30, heroPool(heroes(H.HuaMuLan)), { bigPity: 80 }),
  pool(NormalWeaponCardPool, E_CardPoolType.NormalWeapon, COUPONS.weapon, 40, weaponPool()),
  pool(401, E_CardPoolType.FeastHero, COUPONS.feastHero, 60, heroPool(heroes(H.ZhuGeLiang, H.LvBu, H.WuZeTian), true)),
  pool(451, E_CardPoolType.FeastWeapon, COUPONS.feastWeapon, 60, weaponPool(weapons(W.MoYinQin))),
  pool(601, E_CardPoolType.HeroEquip, COUPONS.equipment, 60, treasure, { colour: E_HeroEquipQuality.Orange }),
  pool(LuckyWheelPoolId, E_CardPoolType.LuckyWheel, COUPONS.wheel, 100, wheel),
  ...[H.PanGu, H.NvWa].map((grand, round) =>
    pool(BingoCardPoolId + round, E_CardPoolType.Bingo, COUPONS.arrow, 25, balloons([grand, 1, E_RewardType.Hero])),
  ),
];
/** What the pools of a type can give, for the rules that tell the chances. */
export const prizesOf = (type: E_CardPoolType): readonly Prize[] => POOLS.find((one) => one.type === type)?.prizes ?? [];
/** The pools of the feasts have gifts, tasks and, but for the treasure, a ranking of their own. */
const FEASTS = POOLS.filter(({ type }) => [E_CardPoolType.FeastHero, E_CardPoolType.FeastWeapon, E_CardPoolType.HeroEquip].includes(type));

/**
 * Pool 401 has its gifts in shop 10401 and its points in shop 20401. Goods append one digit to the
 * shop, as in 104010 to 104013, so a shop has room for ten.
 */
const giftShop = (pool: number): number => 10000 + pool;
const pointShop = (pool: number): number => 20000 + pool;

/**
 * Here count is the number of coupons paid, not a column of the table; tasks turns it into the
 * reward.
 */
const SOCIAL = [
  { catalogue: 1, questTitle: '今日观看1次广告', questType: E_TaskType.AdCount, target: 1, count: 1, skip: 0 },
  { catalogue: 1, questTitle: '今日分享1次', questType: E_TaskType.ShareCount, target: 1, count: 1, skip: E_JumpType.Share },
];
/**
 * The reward grows with the position, not with the target: 30, 100 and 200 draws pay 2, 4 and 6
 * coupons.
 */
const drawTasks = (deed: string, questType: E_TaskType, skip: E_JumpType, targets: readonly number[]) =>
  targets.map((target, i) => ({ catalogue: 99, questTitle: `活动期间${deed}${target}次`, questType, target, count: 2 * (i + 1), skip }));
/** They lead back to the feast, so draws have to advance them: those from all pools of the kind. The treasure has no page for any. */
const FEAST_TASKS: Partial<Record<E_CardPoolType, ReturnType<typeof drawTasks>>> = {
  [E_CardPoolType.FeastHero]: drawTasks('招募格斗家', E_TaskType.DrawCardCount, E_JumpType.FeastHero, [30, 100, 200]),
  [E_CardPoolType.FeastWeapon]: drawTasks('招募武器', E_TaskType.DrawWeapon, E_JumpType.FeastWeapon, [10, 30, 60]),
};
/**
 * Ids follow the position: feast 401 gets 40101 to 40106, the treasure just 60101 and 60102. A
 * task inserted in front renumbers those behind it. The reward is paid in the coupon of the pool
 * that the task belongs to.
 */
const tasks = ({ id, type, coupon }: Pool) =>
  [
    { catalogue: 1, questTitle: '今日在线30分钟', questType: E_TaskType.OnlineTime, target: 30, count: 1, skip: E_JumpType.Mansion },
    ...(type === E_CardPoolType.HeroEquip
      ? [{ catalogue: 1, questTitle: '今日招募10次', questType: E_TaskType.DrawCardCount, target: 10, count: 2, skip: E_JumpType.DrawHero }]
      : SOCIAL),
    ...(FEAST_TASKS[type] ?? []),
  ].map(({ count, ...task }, i) => ({
    ...task,
    questId: id * 100 + i + 1,
    cardPool: id,
    countType: E_TaskCountType.Open,
    ...resources([coupon.res, count]),
  }));

/**
 * For 68 yuan a gift holds 22 coupons, as 68 / 3 is rounded down, and 690 diamonds. The free one
 * would come to 0 coupons, so it falls back to 1, with 10 diamonds and a stock of 1 instead of 3.
 * In the rankings the ranks 1, 2, 3 and 10 bring 20, 15, 10 and 5 coupons.
 */
export default [
  ...goods(
    E_ShopId.DiamondShop,
    Object.values<Coupon>(COUPONS).map((coupon) => ({
      id: couponGoods(coupon),
      name: coupon.name,
      diamonds: coupon.diamonds,
      gives: items(coupon.res, 1),
      hide: 1,
    })),
  ),
  ...POOLS.filter(({ coupon }) => coupon.point).flatMap(({ id, coupon: { res, name, point = 0 } }) =>
    goods(
      pointShop(id),
      [
        { name: '通用阵营碎片', price: [point, 50] as const, gives: items(CommonCampPiece, 10), stock: 10 },
        { name, price: [point, 20] as const, gives: items(res, 1), stock: 20 },
      ].map((one, i) => ({ ...one, id: pointShop(id) * 10 + i, updateType: E_UpdateType.Month })),
    ),
  ),
  ...FEASTS.flatMap(({ id, type, coupon }) =>
    goods(
      giftShop(id),
      [0, 6, 30, 68].map((yuan, i) => ({
        id: giftShop(id) * 10 + i,
        name: `${type === E_CardPoolType.HeroEquip ? '寻宝' : '盛宴'}${yuan ? `礼包${i}` : '见面礼'}`,
        yuan,
        gives: items(coupon.res, Math.floor(yuan / 3) || 1, Diamond, yuan * 10 + 10),
        stock: yuan ? 3 : 1,
        showRebate: yuan && 40,
      })),
    ),
  ),
  rows(
    CDDrawBasic,
    POOLS.map(({ id, type, coupon, pity, bigPity = 0, free = 0, colour }) => ({
      id,
      type,
      pityNum: pity,
      bigUpPityNum: bigPity,
      dayFreeCount: free,
      expendItem: coupon.res,
      expendDiamond: coupon.diamonds,
      drawGoods: couponGoods(coupon),
      ...(coupon.point ? { pointResId: coupon.point, rewardPoint: 1, pointShopId: pointShop(id) } : {}),
      goodsShopId: FEASTS.some((feast) => feast.id === id) ? giftShop(id) : 0,
      top3limit: 100,
      wishParams: colour ? [colour] : [],
    })),
    {
      refers: { expendItem: CDItemType, pointResId: CDItemType, drawGoods: CDShopGoods },
      owns: [[CDLuckyDraw, { id: 'raffleGrop' }]],
      // Examines the whole table but answers on the first row alone, so that a missing pool is
      // reported once and not for each row.
      check: (row, all) =>
        row === all[0] &&
        [E_CardPoolType.Normal, E_CardPoolType.NormalWeapon].some((type) => !all.some((pool) => pool.type === type)) &&
        'heroes and weapons have a pool each that is always open',
    },
  ),
  rows(
    CDLuckyDraw,
    POOLS.flatMap(({ id, type, bigPity, prizes }) =>
      prizes.map(({ gives: [rewardId, rewardNum, rewardType = E_RewardType.Res], rate, star = 0, up, pity = 0, big }, i) => ({
        id: id * 100 + i + 1,
        raffleType: type,
        raffleGrop: id,
        rewardType,
        rewardId,
        rewardStar: star,
        rewardNum,
        pityType: pity ? 1 : 0,
        bigPityType: pity === 2 && bigPity ? 1 : 0,
        isUp: up ? 1 : 0,
        isBigIcon: big ? 1 : 0,
        rewardWeight: rate,
        shopProbability: rate,
      })),
    ),
    {
      rewards: [['rewardType', 'rewardId', 'rewardNum']],
      check({ raffleGrop }, all) {
        // Adds up only the rows of the same pool. rewardWeight is filled from the same rate, so
        // this sum holds for both columns.
        const sum = all.reduce((total, row) => total + (row.raffleGrop === raffleGrop ? row.shopProbability : 0), 0);
        if (sum !== 10000) return `the chances of the pool sum up to ${sum}`;
        // Stays empty for pools of other types, which therefore pass the limit below. The prize
        // with pity is left out of the count.
        const planets = all.filter((row) => row.raffleType === E_CardPoolType.HeroEquip && row.raffleGrop === raffleGrop && !row.pityType);
        const big = planets.filter(({ isBigIcon }) => isBigIcon).length;
        // These are upper limits; fewer planets pass as well.
        return (big > 3 || planets.length - big > 6) && 'the treasure has three large planets and six small ones';
      },
    },
  ),
  rows(
    CDHeroDrawReward,
    [
      [H.LvBu, H.GuanYu, H.WuSong],
      [H.WuZeTian, H.YaDianNa, H.NeZha],
      [H.ZhuGeLiang, H.LiBai, H.DaJi],
    ].map((hero, i) => ({ id: i + 1, hero, weight: [10, 30, 60] })),
    {
      gapless: ['id'],
      parallel: [['hero', 'weight']],
      refers: { hero: CDHeroBase },
      // The row id doubles as the number of the camp, so the order of the three lists above
      // matters. A hero that HEROES does not know yields undefined, which differs from the id too
      // and is reported the same way.
      check: ({ id, hero }) =>
        hero.some((one) => HEROES.find((known) => known.id === one)?.camp !== id) && 'a camp sends only heroes of its own',
    },
  ),
  // Paid when the feast is over: with what opens the other pools. The next better prize is worth less than the draws that lead to it.
  rows(
    CDDrawRank,
    FEASTS.filter(({ type }) => type !== E_CardPoolType.HeroEquip).flatMap(({ id, type }) =>
      [1, 2, 3, 10].map((rank, i) => ({
        id: id * 100 + i + 1,
        cardPool: id,
        rank,
        ...rewards([type === E_CardPoolType.FeastWeapon ? DrawWeapon : DrawCouponSenior, 20 - i * 5], [Diamond, 1200 - i * 300]),
      })),
    ),
    { rewards: [REWARDS], refers: { cardPool: CDDrawBasic } },
  ),
  rows(CDDrawTask, FEASTS.flatMap(tasks), { rewards: [RESOURCES], refers: { cardPool: CDDrawBasic } }),
];
