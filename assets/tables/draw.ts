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
  E_TaskCountType,
  E_TaskType,
  E_UpdateType,
  E_WeaponType,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { goods } from './goods';
import { HEROES } from './heroes';
import { RESOURCES, REWARDS, type Reward, resources, rewards } from './rewards';

const { NormalHeroCardPool, NormalWeaponCardPool, LuckyWheelPoolId, BingoCardPoolId } = E_LuckDrawCardPoolId;
const { Diamond, Coin, Book, EnergyShards, MeteoricIron, CommonCampPiece, DrawCoupon, DrawWeapon } = E_ResId;
const H = E_HeroConfigId;
const W = E_WeaponType;

interface Prize {
  readonly gives: Reward;
  /** Chance over 10000. */
  readonly rate: number;
  readonly star?: number;
  readonly up?: boolean;
  readonly pity?: boolean;
  readonly big?: boolean;
}

/** Shares a chance among several prizes; the first ones take what does not divide. */
function share(rate: number, gives: readonly Reward[], more: Partial<Prize> = {}): Prize[] {
  const each = Math.floor(rate / gives.length);
  return gives.map((one, i) => ({ gives: one, rate: each + (i < rate % gives.length ? 1 : 0), ...more }));
}
const heroes = (...ids: E_HeroConfigId[]): Reward[] => ids.map((id) => [id, 1, E_RewardType.Hero]);
const weapons = (...ids: E_WeaponType[]): Reward[] => ids.map((id) => [id, 1, E_RewardType.Weapon]);
const pieces = (of: readonly Reward[], count: number): Reward[] =>
  of.map(([id, , kind]) => [id + (kind === E_RewardType.Weapon ? 29200 : 10000), count]);

const rated = (...ratings: E_HeroRating[]): Reward[] =>
  heroes(...HEROES.filter(({ score }) => ratings.includes(score)).map(({ id }) => id));
const COMMON = rated(E_HeroRating.ARank);
const RARE = rated(E_HeroRating.SRank);
const GRAND = rated(E_HeroRating.SSRank, E_HeroRating.SSSRank);

/** Heroes of three ratings; a featured one takes half of the highest share. */
function heroPool(featured: readonly Reward[] = []): Prize[] {
  const grand = GRAND.filter(([id]) => !featured.some(([up]) => up === id));
  return [
    ...share(featured.length ? 100 : 0, featured, { up: true, pity: true }),
    ...share(featured.length ? 100 : 200, grand, { pity: !featured.length }),
    ...share(800, RARE),
    ...share(3000, COMMON),
    ...share(6000, pieces(COMMON, 5)),
  ].map((prize) => ({ star: 1, ...prize }));
}
function weaponPool(featured: readonly Reward[] = []): Prize[] {
  const all = weapons(W.HeiJingQuanBi, W.PaoPaoQiang, W.HeiDongMoDaoShu, W.BingShuangZhiJian, W.MoYinQin);
  const others = all.filter(([id]) => !featured.some(([up]) => up === id));
  return [
    ...share(featured.length ? 150 : 0, featured, { up: true, pity: true }),
    ...share(featured.length ? 350 : 500, others, { pity: !featured.length }),
    ...share(9500, pieces(all, 5)),
  ];
}

interface Pool {
  readonly id: number;
  readonly type: E_CardPoolType;
  readonly coupon: number;
  readonly diamonds: number;
  readonly point: number;
  readonly pity: number;
  readonly prizes: readonly Prize[];
  readonly free?: number;
  readonly bigPity?: number;
  readonly colour?: E_HeroEquipQuality;
}
const normal = { coupon: DrawCoupon, diamonds: 180, point: E_ResId.NormalHeroLuckDrawPoint, pity: 30, bigPity: 100 };
const limited = { coupon: E_ResId.DrawCouponSenior, diamonds: 280, point: E_ResId.LimitHeroLuckDrawPoint, pity: 30, bigPity: 80 };
const treasure: Prize[] = [
  { gives: [Diamond, 500], rate: 50, pity: true },
  { gives: [E_ResId.Chest5, 3], rate: 450, big: true },
  { gives: [E_ResId.CommonCampPiece, 30], rate: 500, big: true },
  { gives: [DrawCoupon, 5], rate: 500, big: true },
  ...share(8500, [
    [Coin, 20000],
    [Book, 2000],
    [EnergyShards, 2000],
    [MeteoricIron, 50],
    [E_ResId.Chest3, 1],
    [E_ResId.Chest2, 3],
  ]),
];
const wheel: Prize[] = [
  { gives: [H.QinShiHuang, 1, E_RewardType.Hero], rate: 50, star: 1, pity: true },
  ...share(1450, [
    [Diamond, 300],
    [DrawCoupon, 10],
    [CommonCampPiece, 20],
  ]),
  ...share(8500, [
    [Coin, 20000],
    [Book, 2000],
    [EnergyShards, 2000],
    [MeteoricIron, 50],
  ]),
];
const balloons = (grand: Reward): Prize[] => [
  { gives: grand, rate: 400, star: 1, pity: true },
  ...share(3600, [
    [Diamond, 50],
    [DrawCoupon, 1],
    [DrawWeapon, 1],
  ]),
  ...share(6000, [
    [Coin, 20000],
    [Book, 2000],
    [EnergyShards, 2000],
  ]),
];

const POOLS: readonly Pool[] = [
  { id: NormalHeroCardPool, type: E_CardPoolType.Normal, ...normal, free: 1, prizes: heroPool() },
  { id: 201, type: E_CardPoolType.Special, ...limited, prizes: heroPool(heroes(H.SunWuKong)) },
  { id: 202, type: E_CardPoolType.Special2, ...limited, prizes: heroPool(heroes(H.HuaMuLan)) },
  {
    id: NormalWeaponCardPool,
    type: E_CardPoolType.NormalWeapon,
    coupon: DrawWeapon,
    diamonds: 220,
    point: 0,
    pity: 40,
    prizes: weaponPool(),
  },
  {
    id: 401,
    type: E_CardPoolType.FeastHero,
    coupon: E_ResId.FeastHeroCoupon,
    diamonds: 280,
    point: E_ResId.FeastDrawPoint,
    pity: 60,
    prizes: heroPool(heroes(H.ZhuGeLiang, H.LvBu, H.WuZeTian)),
  },
  {
    id: 451,
    type: E_CardPoolType.FeastWeapon,
    coupon: E_ResId.FeastWeaponCoupon,
    diamonds: 280,
    point: E_ResId.FeastDrawPoint,
    pity: 60,
    prizes: weaponPool(weapons(W.MoYinQin)),
  },
  {
    id: 601,
    type: E_CardPoolType.HeroEquip,
    coupon: E_ResId.HeroEquipCoupon,
    diamonds: 100,
    point: 0,
    pity: 60,
    prizes: treasure,
    colour: E_HeroEquipQuality.Orange,
  },
  {
    id: LuckyWheelPoolId,
    type: E_CardPoolType.LuckyWheel,
    coupon: E_ResId.LuckyWheelCoupon,
    diamonds: 100,
    point: E_ResId.LuckyWheelPoint,
    pity: 100,
    prizes: wheel,
  },
  ...[H.PanGu, H.NvWa].map((id, round) => ({
    id: BingoCardPoolId + round,
    type: E_CardPoolType.Bingo,
    coupon: E_ResId.BingoGameArrow,
    diamonds: 100,
    point: 0,
    pity: 25,
    prizes: balloons([id, 1, E_RewardType.Hero]),
  })),
];
/** The pools of the feasts have gifts, tasks and, but for the treasure, a ranking of their own. */
const FEASTS = POOLS.filter(({ type }) => [E_CardPoolType.FeastHero, E_CardPoolType.FeastWeapon, E_CardPoolType.HeroEquip].includes(type));

const giftShop = (pool: number): number => 10000 + pool;
const pointShop = (pool: number): number => 20000 + pool;
const couponGoods = (pool: number): number => 20000 + pool;

const tasks = (pool: Pool) =>
  [
    { catalogue: 1, questTitle: '今日在线30分钟', questType: E_TaskType.OnlineTime, target: 30, count: 1, skip: E_JumpType.Mansion },
    { catalogue: 1, questTitle: '今日观看1次广告', questType: E_TaskType.AdCount, target: 1, count: 1, skip: 0 },
    { catalogue: 1, questTitle: '今日分享1次', questType: E_TaskType.ShareCount, target: 1, count: 1, skip: E_JumpType.Share },
    ...[500, 2000, 5000].map((target, i) => ({
      catalogue: 99,
      questTitle: `活动期间累计消耗${target}钻石`,
      questType: E_TaskType.UseResCount,
      param: [Diamond],
      target,
      count: 2 * (i + 1),
      skip: E_JumpType.StoreDiamond,
    })),
  ].map(({ count, ...task }, i) => ({
    ...task,
    questId: pool.id * 100 + i + 1,
    cardPool: pool.id,
    countType: E_TaskCountType.Open,
    ...resources([pool.coupon, count]),
  }));

export default [
  ...POOLS.flatMap(({ id, coupon, diamonds, point }) => [
    ...goods(couponGoods(id), [{ id: couponGoods(id), name: '召唤券', diamonds, plain: true, gives: [[coupon, 1]], hide: 1 }]),
    ...(point
      ? goods(pointShop(id), [
          {
            id: pointShop(id) * 10 + 1,
            name: '通用碎片',
            price: [point, 50],
            plain: true,
            gives: [[CommonCampPiece, 10]],
            stock: 10,
            updateType: E_UpdateType.Month,
          },
          {
            id: pointShop(id) * 10 + 2,
            name: '召唤券',
            price: [point, 20],
            plain: true,
            gives: [[coupon, 1]],
            stock: 20,
            updateType: E_UpdateType.Month,
          },
        ])
      : []),
  ]),
  ...FEASTS.flatMap(({ id, coupon }) =>
    goods(
      giftShop(id),
      [0, 6, 30, 68].map((yuan, i) => ({
        id: giftShop(id) * 10 + i,
        name: yuan ? `盛典礼包${i}` : '盛典见面礼',
        yuan,
        gives: [
          [coupon, yuan ? yuan / 3 : 1],
          [Diamond, yuan * 10 + 10],
        ],
        stock: yuan ? 3 : 1,
        showRebate: yuan && 40,
      })),
    ),
  ),
  rows(
    CDDrawBasic,
    POOLS.map(({ id, type, coupon, diamonds, point, pity, bigPity = 0, free = 0, colour }) => ({
      id,
      type,
      expendItem: coupon,
      expendDiamond: diamonds,
      drawGoods: couponGoods(id),
      dayFreeCount: free,
      pointResId: point,
      rewardPoint: point && 1,
      pointShopId: point && pointShop(id),
      pityNum: pity,
      bigUpPityNum: bigPity,
      goodsShopId: FEASTS.some((feast) => feast.id === id) ? giftShop(id) : 0,
      top3limit: 100,
      wishParams: colour ? [colour] : [],
    })),
    { refers: { expendItem: CDItemType, pointResId: CDItemType, drawGoods: CDShopGoods } },
  ),
  rows(
    CDLuckyDraw,
    POOLS.flatMap(({ id, type, bigPity, prizes }) =>
      prizes.map(({ gives: [rewardId, rewardNum, rewardType = E_RewardType.Res], rate, star = 0, up, pity, big }, i) => ({
        id: id * 100 + i + 1,
        raffleType: type,
        raffleGrop: id,
        rewardType,
        rewardId,
        rewardStar: star,
        rewardNum,
        pityType: pity ? 1 : 0,
        bigPityType: pity && bigPity ? 1 : 0,
        isUp: up ? 1 : 0,
        isBigIcon: big ? 1 : 0,
        rewardWeight: rate,
        shopProbability: rate,
      })),
    ),
    {
      rewards: [['rewardType', 'rewardId', 'rewardNum']],
      check({ raffleGrop }, all) {
        const sum = all.reduce((total, row) => total + (row.raffleGrop === raffleGrop ? row.shopProbability : 0), 0);
        return sum !== 10000 && `the chances of the pool sum up to ${sum}`;
      },
    },
  ),
  rows(
    CDHeroDrawReward,
    [
      [H.LvBu, H.WuSong, H.GuanYu],
      [H.SunWuKong, H.ChangE, H.HouYi],
      [H.ZhuGeLiang, H.DaJi, H.LiBai],
    ].map((hero, i) => ({ id: i + 1, hero, weight: [10, 30, 60] })),
    { gapless: ['id'], parallel: [['hero', 'weight']], refers: { hero: CDHeroBase } },
  ),
  rows(
    CDDrawRank,
    FEASTS.filter(({ type }) => type !== E_CardPoolType.HeroEquip).flatMap(({ id, coupon }) =>
      [1, 2, 3, 10, 50, 100].map((rank, i) => ({
        id: id * 100 + i + 1,
        cardPool: id,
        rank,
        ...rewards([coupon, 60 - i * 10], [Diamond, 3000 - i * 500]),
      })),
    ),
    { rewards: [REWARDS] },
  ),
  rows(CDDrawTask, FEASTS.flatMap(tasks), { rewards: [RESOURCES] }),
];
