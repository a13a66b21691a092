/*
 * Builds the tables of the ranking contests from one list of seasons, so that a season is
 * described once and its schedule, targets, shop packs and prizes all follow from it. A season's
 * position in the list decides its id and its day, and the rows of the other tables point back to
 * it through `basicId`. The packs are made twice over, as shop goods and as links from season to
 * goods, and the two meet only because both take their ids from the same function. Chapter is the
 * exception throughout: its figure is a stage and not an amount, so its limits and targets are
 * stage ids instead of multiples.
 */
import { CDLimitRankBasic, CDLimitRankGift, CDLimitRankReward, CDLimitRankTarget, CDShopGoods } from '../../src/data/excel';
import {
  E_JumpType,
  E_LimitRankType,
  E_PlayerPropertyId,
  E_ResId,
  E_ServerActivityType,
  E_TaskCountType,
  E_TaskType,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { levelName, smallLevel } from './chapter';
import { goods } from './goods';
import { items, REWARDS, rewards } from './rewards';

const { Power, Draw, Book, Battery, Manager, Chapter, IncomePerMinute, NormalDraw, WeaponDraw, Diamond, CustomerFavor, HeroStar } =
  E_LimitRankType;
const S = E_ServerActivityType;
const Q = E_TaskType;
const J = E_JumpType;

/**
 * A season feeds several tables at once, so a change to one field can show in the schedule, the
 * target rows and the packs together.
 */
interface Season {
  /**
   * Also names the pictures, as `rank_` plus this value serves for both icon and banner, and the
   * value Chapter switches the limits and targets to stages.
   */
  readonly rank: E_LimitRankType;
  readonly server: E_ServerActivityType;
  readonly name: string;
  /**
   * Worded as a noun, because it is set into longer sentences: the title tip and the text of each
   * target, as in 招募次数达到20.
   */
  readonly figure: string;
  readonly skip: E_JumpType;
  readonly quest: E_TaskType;
  /**
   * Narrows the quest, for instance to one property or one resource. Left out, it becomes an empty
   * list; for Chapter it is not used, since the stage id takes its place.
   */
  readonly param?: number[];
  /** The first target; the others are two, five and ten times as high. */
  readonly target: number;
  /** What the figure is raised with. */
  readonly gift: number;
}

/** One season a figure, a day each, in the order in which a new server runs them. */
export const SPRINTS: readonly Season[] = [
  {
    rank: Chapter,
    server: S.LimitChapter,
    name: '关卡冲刺',
    figure: '关卡',
    skip: J.Explore,
    quest: Q.PassBossLevel,
    target: 1,
    gift: E_ResId.BattleReborn,
  },
  {
    rank: Power,
    server: S.LimitAddPower,
    name: '战力冲刺',
    figure: '战力提升',
    skip: J.Hero,
    quest: Q.PowerGained,
    target: 500,
    gift: E_ResId.OneHourBook,
  },
  {
    rank: NormalDraw,
    server: S.LimitDrawCoupon,
    name: '招募冲刺',
    figure: '招募次数',
    skip: J.DrawHero,
    quest: Q.DrawCardCount,
    target: 10,
    gift: E_ResId.DrawCoupon,
  },
  {
    rank: IncomePerMinute,
    server: S.LimitAddCoinEarnSpeed,
    name: '营收冲刺',
    figure: '每分钟收益',
    skip: J.Mansion,
    quest: Q.Property,
    param: [E_PlayerPropertyId.CoinPerMin],
    target: 10_000,
    gift: E_ResId.OneHourCoins,
  },
  {
    rank: Manager,
    server: S.LimitAddPopularity,
    name: '人气冲刺',
    figure: '人气',
    skip: J.VenueOverview,
    quest: Q.Property,
    param: [E_PlayerPropertyId.Popularity],
    target: 300,
    gift: E_ResId.OneHourCoins,
  },
  {
    rank: Book,
    server: S.LimitBattleBook,
    name: '格斗书冲刺',
    figure: '消耗格斗书',
    skip: J.Hero,
    quest: Q.UseResCount,
    param: [E_ResId.Book],
    target: 5000,
    gift: E_ResId.EightHourBook,
  },
  {
    rank: WeaponDraw,
    server: S.LimitDrawWeapon,
    name: '武器冲刺',
    figure: '武器招募次数',
    skip: J.DrawWeapon,
    quest: Q.DrawWeapon,
    target: 10,
    gift: E_ResId.DrawWeapon,
  },
  {
    rank: Battery,
    server: S.LimitBattery,
    name: '电池冲刺',
    figure: '消耗电池',
    skip: J.Weapon,
    quest: Q.UseResCount,
    param: [E_ResId.EnergyShards],
    target: 5000,
    gift: E_ResId.EightHourBattery,
  },
  {
    rank: CustomerFavor,
    server: S.LimitCustomerFavor,
    name: '好感冲刺',
    figure: '顾客好感提升',
    skip: J.CustomerCollection,
    quest: Q.AnyCustomerFavorAdd,
    target: 200,
    gift: E_ResId.Vitality,
  },
  {
    rank: Draw,
    server: S.LimitDrawCouponSenior,
    name: '定向招募冲刺',
    figure: '定向招募次数',
    skip: J.DrawHero,
    quest: Q.UseResCount,
    param: [E_ResId.DrawCouponSenior],
    target: 10,
    gift: E_ResId.DrawCouponSenior,
  },
  {
    rank: HeroStar,
    server: S.LimitHeroStart,
    name: '升星冲刺',
    figure: '升星次数',
    skip: J.Hero,
    quest: Q.HeroStarLevelUpCount,
    target: 2,
    gift: E_ResId.CommonCampPiece,
  },
  {
    rank: Diamond,
    server: S.LimitDiamond,
    name: '钻石冲刺',
    figure: '消耗钻石',
    skip: J.StoreDiamond,
    quest: Q.UseResCount,
    param: [E_ResId.Diamond],
    target: 500,
    gift: E_ResId.DrawCouponSenior,
  },
];
/** Nobody counts these: they are read off the player. */
const STATES = [Q.PassBossLevel, Q.Property, Q.PowerGained];
/**
 * In minutes, 1440 to the day. The season at index 2 therefore runs from 2880 to 4320, and the
 * next one starts at the very minute it ends.
 */
const DAY = 24 * 60;
/**
 * Ids start at 1 and follow the position in the list. Putting a season in the middle shifts the
 * ids, days and pack ids of all seasons behind it; adding one at the end leaves them alone.
 */
const seasonId = (i: number): number => i + 1;
/**
 * The last digit is the pack within the season, which leaves room for ten. The first season has
 * 130010 to 130012, the twelfth 130120 to 130122.
 */
const giftId = (i: number, at: number): number => 130000 + seasonId(i) * 10 + at;

/**
 * The top three need three times the entry limit, so 1500 for a target of 500. The button word
 * drops the last two characters of the name, which must therefore end in a suffix of that length,
 * as 冲刺 is. Packs cost 0, 6 and 30 yuan and hold 1, 3 and 15 of the gift with 10, 70 and 310
 * diamonds; prices should stay even, because half the price is the count. Prizes fall from 400
 * diamonds and 4 coupons to 100 and 1 over the four rank rows.
 */
export default [
  rows(
    CDLimitRankBasic,
    SPRINTS.map(({ rank, server, name, figure, skip, target }, i) => ({
      id: seasonId(i),
      rankType: rank,
      serverRankType: server,
      rankName: name,
      propName: figure,
      onLimit: rank === Chapter ? smallLevel(1, 3) : target,
      top3limit: rank === Chapter ? smallLevel(1, 5) : target * 3,
      limitText: '达到门槛即可上榜',
      btnIcon: `rank_${rank}`,
      btnWord: name.slice(0, -2),
      banner: `rank_${rank}`,
      bannerColor: i % 2 ? 'F3AE81' : '90C8EC',
      titleTip: `活动期间按${figure}排名，结束后通过邮件发放奖励`,
      skip,
      startTime: i * DAY,
      endTime: (i + 1) * DAY,
      showTime: DAY,
    })),
    {
      gapless: ['id'],
      // Gives false for a row that passes and the message for one that does not. The test goes by
      // the numeric order of the enum, with both ends included, so a new season's server type has
      // to lie between these two.
      check: ({ serverRankType: type }) => (type < S.LimitAddPopularity || type > S.LimitHeroStart) && 'the server keeps no such ranking',
    },
  ),
  rows(
    CDLimitRankTarget,
    SPRINTS.flatMap(({ figure, quest, param = [], target, skip, rank }, i) =>
      [1, 2, 5, 10].map((times, at) => {
        // Turns the multiple into a chapter and a stage, counting five stages to a chapter: 1, 2
        // and 5 give stages 1, 2 and 5 of chapter 1, and 10 gives stage 5 of chapter 2.
        const level = [Math.ceil(times / 5), ((times - 1) % 5) + 1] as const;
        // For Chapter the stage moves into the param and the target is 1, since a stage is either
        // passed or not. Elsewhere the param stays and the target grows: 500 becomes 500, 1000,
        // 2500 and 5000.
        const goal =
          rank === Chapter
            ? { param: [smallLevel(...level)], target: 1, text: `通过${levelName(...level)}` }
            : { param, target: target * times, text: `${figure}达到${target * times}` };
        // The second season has rows 20 to 23. Their rewards rise by step and not by multiple: 30,
        // 60, 90 and 120 diamonds, with 1 to 4 of OneHourCoins.
        return {
          id: seasonId(i) * 10 + at,
          basicId: seasonId(i),
          countType: STATES.includes(quest) ? E_TaskCountType.History : E_TaskCountType.Open,
          questType: quest,
          param: goal.param,
          target: goal.target,
          questText: goal.text,
          ...rewards([E_ResId.Diamond, 30 * (at + 1)], [E_ResId.OneHourCoins, at + 1]),
          skip,
        };
      }),
    ),
    { rewards: [REWARDS], refers: { basicId: CDLimitRankBasic } },
  ),
  ...goods(
    130,
    SPRINTS.flatMap(({ name, gift }, i) =>
      [0, 6, 30].map((yuan, at) => ({
        id: giftId(i, at),
        name: yuan ? `${name}礼包` : `${name}补给`,
        yuan,
        gives: items(gift, yuan ? yuan / 2 : 1, E_ResId.Diamond, 10 + yuan * 10),
        stock: yuan ? 2 : 1,
        showRebate: yuan && 40,
      })),
    ),
  ),
  rows(
    CDLimitRankGift,
    SPRINTS.flatMap((_, i) => [0, 1, 2].map((at) => ({ id: seasonId(i) * 10 + at, basicId: seasonId(i), goodsId: giftId(i, at) }))),
    { refers: { goodsId: CDShopGoods, basicId: CDLimitRankBasic } },
  ),
  // Whoever buys a place pays more for it than it brings: also for books, bouquets and batteries, which are the cheapest way.
  rows(
    CDLimitRankReward,
    SPRINTS.flatMap((_, i) =>
      [1, 2, 3, 10].map((rank, at) => ({
        id: seasonId(i) * 10 + at,
        basicId: seasonId(i),
        rank,
        ...rewards([E_ResId.Diamond, 400 - at * 100], [E_ResId.DrawCoupon, 4 - at]),
      })),
    ),
    { rewards: [REWARDS], refers: { basicId: CDLimitRankBasic } },
  ),
];
