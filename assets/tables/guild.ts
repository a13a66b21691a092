/*
 * Builds the tables of the guild, from its constants, flags and levels to its merchant, quests and
 * red packets. The lists at the top hold what differs between rows, and the default export turns
 * them into rows, mostly taking ids, groups and start days from the position in a list. Moving an
 * entry therefore changes its id, and new ones belong at the end. Tasks of quests and red packets
 * share one shape and pass through the same converter, while costs and rewards come from formulas
 * over the level or index.
 */
import {
  CDGuildConst,
  CDGuildFlag,
  CDGuildHelp,
  CDGuildLabel,
  CDGuildLevel,
  CDGuildLog,
  CDGuildMerchant,
  CDGuildProcessReward,
  CDGuildQuest,
  CDGuildRedPacket,
} from '../../src/data/excel';
import { E_GuildFlagType, E_GuildLog, E_HeroRating, E_JumpType, E_ResId, E_TaskType, E_UpdateType } from '../../src/shared/enums';
import { countsAsMissing, gapless, rows } from '../../tools/tables/rows';
import { REWARDS, rewards } from './rewards';

const { Diamond, GuildCoin, GuildHelpStamp, CoinMin10, OneHourBook } = E_ResId;

/**
 * These names become the icon column, and their order fixes the ids of the flag pieces.
 */
const SHAPES = ['shield', 'round', 'banner', 'star'];
const EMBLEMS = ['fist', 'dragon', 'flame', 'tiger', 'lotus'];
const COLORS = ['red', 'blue', 'gold', 'green', 'purple'];
/**
 * The hundreds of an id tell the type: the third icon of a type with value 2 gets 203. A type has
 * room for 99 icons before its ids run into those of the next.
 */
const pieces = (type: E_GuildFlagType, icons: readonly string[]) => icons.map((icon, i) => ({ id: type * 100 + i + 1, type, icon }));

/**
 * One goal as daily quests, weekly quests and red packets all describe it; ids, rewards and points
 * are added where the rows are built.
 */
interface Task {
  readonly text: string;
  readonly type: E_TaskType;
  /**
   * The daily and weekly texts may repeat this number by hand, as the 30 minutes online do, so
   * change both together. Red packets build their text from it.
   */
  readonly target: number;
  readonly skip: E_JumpType;
  /**
   * Narrows down what counts, as Diamond does for UseResCount; without it the row gets an empty
   * list.
   */
  readonly param?: number[];
}

/** A task of each pool a day; all of pool 0. */
const DAILY: readonly (readonly Task[])[] = [
  [
    { text: '登录并在线30分钟', type: E_TaskType.OnlineTime, target: 30, skip: E_JumpType.Mansion },
    { text: '赠送好友活力', type: E_TaskType.FriendGiftVitality, target: 3, skip: E_JumpType.Friend },
  ],
  [
    { text: '领取挂机收益', type: E_TaskType.AfkRewardCount, target: 3, skip: E_JumpType.HangUpRewards },
    { text: '进行快速挂机', type: E_TaskType.FastAutoBattle, target: 2, skip: E_JumpType.HangUpRewards },
  ],
  [
    { text: '挑战竞技场', type: E_TaskType.PVPCount, target: 3, skip: E_JumpType.Arena },
    { text: '抵御徘徊者入侵', type: E_TaskType.MonsterInvadeCount, target: 2, skip: E_JumpType.MonsterInvade },
  ],
  [
    { text: '招募格斗家', type: E_TaskType.DrawCardCount, target: 5, skip: E_JumpType.DrawHero },
    { text: '挑战主宰者', type: E_TaskType.EnergyChallengeCount, target: 2, skip: E_JumpType.Dominator },
  ],
  [
    { text: '招揽顾客', type: E_TaskType.RecruitCustomer, target: 50, skip: E_JumpType.Mansion },
    { text: '处理顾客委托', type: E_TaskType.DealEventTotalCount, target: 3, skip: E_JumpType.Events },
  ],
];
/**
 * The index sets both the id and the first day: the three tasks get 200, 201 and 202 and start on
 * days 1, 8 and 15. Swapping two of them swaps their weeks.
 */
const WEEKLY: readonly Task[] = [
  { text: '全体成员累计消耗钻石', type: E_TaskType.UseResCount, target: 20000, skip: E_JumpType.StoreDiamond, param: [Diamond] },
  { text: '全体成员累计赢得竞技场胜利', type: E_TaskType.PVPWinCount, target: 200, skip: E_JumpType.Arena },
  { text: '全体成员累计招揽顾客', type: E_TaskType.RecruitCustomer, target: 10000, skip: E_JumpType.Mansion },
];
/**
 * Renames the fields to the columns that CDGuildQuest and CDGuildRedPacket have in common, so that
 * its result can be spread into rows of either.
 */
const task = ({ text, type, target, skip, param = [] }: Task) => ({ questTypeTxt: text, questType: type, target, skip, param });

/**
 * Each entry becomes a group, counted from 1, and each step a row: the second step of the third
 * group has id 31 and gives 100 diamonds. More than ten steps would run into the ids of the next
 * group.
 */
const PACKETS: readonly (readonly [name: string, cycle: E_UpdateType, steps: readonly Task[]])[] = [
  [
    '勤勉红包',
    E_UpdateType.Day,
    [20, 50, 100].map((target) => ({
      text: `今日招揽${target}位顾客`,
      type: E_TaskType.RecruitCustomer,
      target,
      skip: E_JumpType.Mansion,
    })),
  ],
  [
    '豪气红包',
    E_UpdateType.Day,
    [200, 1000, 3000].map((target) => ({
      text: `今日消耗${target}钻石`,
      type: E_TaskType.UseResCount,
      target,
      param: [Diamond],
      skip: E_JumpType.StoreDiamond,
    })),
  ],
  [
    '擂主红包',
    E_UpdateType.Week,
    [5, 20].map((target) => ({ text: `本周竞技场获胜${target}场`, type: E_TaskType.PVPWinCount, target, skip: E_JumpType.Arena })),
  ],
];

/** What each bargain takes off the merchant's price, in hundredths; the last one brings it to the lowest. */
const CUTS = [13, 10, 7, 3, 2];

/**
 * Daily quest ids are 100 + pool * 10 + index, so the second task of pool 3 is 131; ten pools of
 * ten tasks fit below the weekly ids from 200 on. Level experience grows as 500 * level * (level -
 * 1): 0, 1000, 3000 and so on.
 */
export default [
  rows(
    CDGuildConst,
    [
      { id: 0, name: '每日发布心愿次数', param: 3 },
      { id: 1, name: '创建消耗钻石', param: 500 },
      { id: 2, name: '每日领取红包上限', param: 30 },
      { id: 3, name: '每日发送红包上限', param: 5 },
      { id: 4, name: '单个红包领取人数', param: 10 },
      { id: 5, name: '退出后再次加入间隔（分钟）', param: 120 },
      { id: 6, name: '商人停留（分钟）与到达时刻（点）', param: 360, paramArr: [9, 10, 11, 12, 13, 14] },
      { id: 7, name: '心愿协助人数', param: 4 },
      { id: 8, name: '加入等级条件', paramArr: [0, 10, 20, 30, 40, 50] },
      { id: 9, name: '公告字数', param: 50 },
      { id: 10, name: '创建等级', param: 10 },
    ],
    { check: countsAsMissing },
  ),
  rows(CDGuildFlag, [
    ...pieces(E_GuildFlagType.Shape, SHAPES),
    ...pieces(E_GuildFlagType.Icon, EMBLEMS),
    ...pieces(E_GuildFlagType.Color, COLORS),
  ]),
  rows(
    CDGuildHelp,
    [E_HeroRating.ARank, E_HeroRating.SRank, E_HeroRating.SSRank, E_HeroRating.SSSRank].map((id) => ({
      id,
      rewardNum: 12 - id * 2,
      extraRewardItem: [GuildCoin],
      extraRewardNum: [20],
    })),
    { gapless: ['id'], rewards: [[null, 'extraRewardItem', 'extraRewardNum']] },
  ),
  rows(
    CDGuildLabel,
    [
      ['佛系养老', '7FB77E'],
      ['每日活跃', 'F3AE81'],
      ['冲榜争霸', 'F38381'],
      ['萌新乐园', '90C8EC'],
      ['夜猫子', '8F7FD1'],
      ['聊天唠嗑', 'C597E6'],
    ].map(([text, color], i) => ({ id: i + 1, text, color, type: (i % 3) + 1 })),
  ),
  rows(
    CDGuildLevel,
    gapless(10, (level) => ({
      level,
      exp: 500 * level * (level - 1),
      maxPlayer: 20 + level * 2,
      vicePresident: level < 5 ? 1 : 2,
      officer: 2 + Math.floor(level / 3),
    })),
    { gapless: ['level'] },
  ),
  rows(
    CDGuildLog,
    [
      { id: E_GuildLog.Create, text: '&0&创建了俱乐部' },
      { id: E_GuildLog.LevelUp, text: '俱乐部升到了&0&级' },
      { id: E_GuildLog.Join, text: '&0&加入了俱乐部' },
      { id: E_GuildLog.Remove, text: '&0&将&1&移出了俱乐部' },
      { id: E_GuildLog.Exit, text: '&0&离开了俱乐部' },
      { id: E_GuildLog.AppointJob, text: '&0&任命&1&为&2&' },
    ],
    { gapless: ['id'], needs: [E_GuildLog.AppointJob] },
  ),
  rows(
    CDGuildMerchant,
    // A club that rises gets more for its coins at once, at the same price for each piece.
    gapless(10, (guildLevel) => {
      // Levels 1 to 4 get one hour, 5 to 8 two, 9 and 10 three; highPrice uses the same number, so
      // an hour costs 100 at any level.
      const hours = Math.ceil(guildLevel / 4);
      return [
        { ...rewards([E_ResId.DrawCoupon, 2 + guildLevel]), highPrice: 100 * (2 + guildLevel) },
        { ...rewards([E_ResId.EightHourCoins, hours], [E_ResId.EightHourBook, hours]), highPrice: 100 * hours },
        { ...rewards([E_ResId.CommonCampPiece, guildLevel]), highPrice: 120 * guildLevel },
      ].map((one) => ({ ...one, guildLevel }));
    })
      .flat()
      .map((one, i) => {
        // Each cut is rounded by itself to a whole price: 120 gives 16, 12, 8, 4 and 2.
        const cutPrice = CUTS.map((cut) => Math.round((one.highPrice * cut) / 100));
        // Subtracting the rounded cuts, not a flat 35 per cent, makes the last bargain end exactly
        // on lowPrice: 120 - 42 = 78. The sum has no start value, so CUTS must not be empty. Ids
        // run on over all levels, three each, so level 2 has 4 to 6.
        return { ...one, id: i + 1, lowPrice: one.highPrice - cutPrice.reduce((sum, cut) => sum + cut), cutPrice };
      }),
    { gapless: ['id', 'guildLevel'], rewards: [REWARDS] },
  ),
  rows(
    CDGuildProcessReward,
    gapless(5, (id) => ({ id, needPoint: id * 200, ...rewards([GuildCoin, id * 20], [Diamond, id * 10]) })),
    { gapless: ['id'], rewards: [REWARDS] },
  ),
  rows(
    CDGuildQuest,
    [
      ...DAILY.flatMap((pool, randPool) =>
        pool.map((one, i) => ({
          id: 100 + randPool * 10 + i,
          poolType: 1,
          randPool,
          ...task(one),
          ...(randPool ? rewards([GuildCoin, 15], [CoinMin10, 1]) : rewards([GuildHelpStamp, 1], [GuildCoin, 10])),
          addPoint: 5,
          addGuildExp: 10,
          startDay: 1,
        })),
      ),
      ...WEEKLY.map((one, i) => ({
        id: 200 + i,
        poolType: 2,
        ...task(one),
        ...rewards([GuildCoin, 100], [OneHourBook, 1]),
        addPoint: 100,
        addGuildExp: 300,
        startDay: 1 + i * 7,
      })),
    ],
    { rewards: [REWARDS] },
  ),
  rows(
    CDGuildRedPacket,
    PACKETS.flatMap(([name, cycle, steps], group) =>
      steps.map((step, i) => ({ id: (group + 1) * 10 + i, group: group + 1, cycle, name, ...task(step), rewardDiamond: 50 * (i + 1) })),
    ),
  ),
];
