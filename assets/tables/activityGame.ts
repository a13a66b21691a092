/*
 * Builds the rows of three event games: poem collecting, a bingo board and a relic expedition with
 * a passport. Each game starts from a small constant, POEMS, BINGO_TASKS or CHAPTERS, which the
 * default export expands into quests, rewards and shop packs. The tables of a game find each other
 * through computed ids, so packOf and RELIC are used on both sides of a reference. Several limits
 * are derived from the same data, such as the stock of a poem pack from the number of lines at its
 * level.
 */
import {
  CDBingoConnect,
  CDBingoProgress,
  CDBingoQuest,
  CDLuckyFishBasic,
  CDLuckyFishCycle,
  CDLuckyFishLexicon,
  CDRelicBasic,
  CDRelicPassportReward,
  CDRelicQuest,
  CDRelicQuestChapter,
  CDShopGoods,
} from '../../src/data/excel';
import {
  E_GoodsBuyMethod,
  E_HeroConfigId,
  E_JumpType,
  E_ResId,
  E_RewardType,
  E_TaskCountType,
  E_TaskType,
  E_UpdateType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { goods } from './goods';
import { items, RESOURCES, REWARDS, resources, rewards, rewardsAs } from './rewards';

const { Diamond, OneHourCoins, OneHourBook, DrawCoupon, DrawCouponSenior, CommonCampPiece, BingoGameArrow } = E_ResId;

/** Poems by the level of their lines: the dearer the pack, the rarer the poem. */
const POEMS: readonly (readonly [level: number, name: string, lines: readonly string[]])[] = [
  [1, '静夜思', ['床前明月光', '疑是地上霜', '举头望明月', '低头思故乡']],
  [1, '春晓', ['春眠不觉晓', '处处闻啼鸟', '夜来风雨声', '花落知多少']],
  [1, '登鹳雀楼', ['白日依山尽', '黄河入海流', '欲穷千里目', '更上一层楼']],
  [2, '早发白帝城', ['朝辞白帝彩云间', '千里江陵一日还', '两岸猿声啼不住', '轻舟已过万重山']],
  [2, '望庐山瀑布', ['日照香炉生紫烟', '遥看瀑布挂前川', '飞流直下三千尺', '疑是银河落九天']],
  [3, '凉州词', ['葡萄美酒夜光杯', '欲饮琵琶马上催', '醉卧沙场君莫笑', '古来征战几人回']],
];
/**
 * Gives the goods their ids and CDLuckyFishBasic its goodsId, so the two cannot drift apart. Level
 * 2 gives 110002. The prices 6, 30 and 68 are listed in the order of the levels, which makes the
 * position of a price its level.
 */
const packOf = (level: number): number => 110000 + level;
/** Each brings a line that the player lacks. */
const PACKS = 5;
/**
 * Counts the lines of one level over the poems: 3 * 4 = 12 for level 1, 2 * 4 = 8 for level 2 and
 * 4 for level 3. A level without poems gives 0. The pack stock is the smaller of this and PACKS,
 * so the three packs can be bought 5, 5 and 4 times.
 */
const linesOf = (wanted: number): number => POEMS.reduce((sum, [level, , lines]) => sum + (level === wanted ? lines.length : 0), 0);

/**
 * Each target becomes a quest of its own, and the & in the title is the place for its number, so
 * 30 turns the first title into 在线30分钟. Only the first & is replaced. The export spreads the entry
 * before it sets questTitle, because in the other order the raw template would win. Ids are
 * catalogue * 100 + index, such as 302 for the third payment target, and a later target pays more:
 * 1, 2, then 3 arrows.
 */
const BINGO_TASKS = [
  { catalogue: 1, questTitle: '在线&分钟', questType: E_TaskType.OnlineTime, targets: [30, 60, 120], skip: E_JumpType.Mansion },
  {
    catalogue: 2,
    questTitle: '消耗&钻石',
    questType: E_TaskType.UseResCount,
    param: [Diamond],
    targets: [200, 1000, 3000],
    skip: E_JumpType.StoreDiamond,
  },
  {
    catalogue: 3,
    questTitle: '累计充值&元',
    questType: E_TaskType.GetResCount,
    param: [E_GoodsBuyMethod.Cash],
    targets: [6, 30, 98],
    skip: E_JumpType.Store,
  },
];

/**
 * Leading number of the relic ids: chapters are 101 to 104, passport levels 101 to 112 and quests
 * 1010 to 1042. Chapters and passport levels may share numbers because they are in different
 * tables. Quests repeat the chapter formula to fill their chapter column, so it has to be changed
 * in both places.
 */
const RELIC = 1;
/**
 * The order matters, as the goods below take their ids by index: the first has no price, the
 * others cost 6 and 30. Goods 120009 bundles the three for 32 instead of 36, and its contents are
 * their sum, with 20 + 60 + 300 = 380 diamonds, 3 coupons and 5 senior coupons. These totals are
 * written out by hand, so a change to one pack must be carried over.
 */
const DAY_PACKS = [120001, 120002, 120003];
/**
 * The position of a chapter gives its id and the tens digit of its quests: the second target of
 * the third chapter is quest 1031 in chapter 103. More than ten targets in a chapter would run
 * into the ids of the next one. Four chapters of three targets make 12 quests, the same number as
 * the passport levels and passportFinalNumber, so these should be kept in step. The quest text
 * ends in 位 for recruiting customers and in 次 for the other kinds.
 */
const CHAPTERS = [
  { type: E_TaskType.RecruitCustomer, text: '招揽顾客', skip: E_JumpType.Mansion, targets: [20, 50, 100] },
  { type: E_TaskType.MonsterInvadeCount, text: '抵御徘徊者入侵', skip: E_JumpType.MonsterInvade, targets: [5, 10, 20] },
  { type: E_TaskType.TimeSpaceRelicsCount, text: '探索时空遗迹', skip: E_JumpType.TimeSpaceRelics, targets: [1, 3, 5] },
  { type: E_TaskType.DrawCardCount, text: '招募格斗家', skip: E_JumpType.DrawHero, targets: [10, 20, 40] },
];

/**
 * Spread order decides the columns of the relic packs. updateType and stock come before the entry
 * and are defaults, which lets 120000 set updateType to 0, while hide comes after it and holds for
 * each of these packs. The second group under 120 is passed separately and so stays without hide.
 * On the bingo board 5 + 5 + 2 lines make 12, paying 50 diamonds and 2 coupons in turn. Passport
 * level 12 gives 1 + 4 = 5 coupons, and 1 + 6 = 7 senior coupons in the advance columns.
 */
export default [
  ...goods(
    110,
    [6, 30, 68].map((yuan, i) => ({
      id: packOf(i + 1),
      name: `诗签礼包${i + 1}`,
      yuan,
      gives: items(Diamond, yuan * 10, DrawCoupon, 2 * (i + 1)),
      stock: Math.min(linesOf(i + 1), PACKS),
    })),
  ),
  rows(
    CDLuckyFishBasic,
    gapless(3, (level) => ({
      id: level,
      cycle: 1,
      level,
      goodsId: packOf(level),
      ...rewards([Diamond, level ** 2 * 500]),
      prizeNum: 2,
    })),
    {
      gapless: ['level:cycle'],
      rewards: [REWARDS],
      refers: { goodsId: CDShopGoods, cycle: CDLuckyFishCycle },
      // Drawing 2 lines needs at least 2 in the pool; level 3 has the fewest with 4. A level for
      // which POEMS has no entry counts 0 lines and is reported here as well.
      check: ({ level, prizeNum }) =>
        level > 3 ? 'the window has three tabs' : prizeNum > linesOf(level) && 'more lines are drawn than there are',
    },
  ),
  rows(CDLuckyFishCycle, [{ cycle: 1, ...rewards([4, 1, E_RewardType.AvatarFrame]) }], { rewards: [REWARDS] }),
  rows(
    CDLuckyFishLexicon,
    POEMS.flatMap(([level, name, lines]) => lines.map((text) => ({ level, name, text }))).map((row, i) => ({ id: i + 1, ...row })),
    { gapless: ['level'] },
  ),
  rows(
    CDBingoConnect,
    [
      ...gapless(5, (siteId) => ({ siteType: 1, siteId })),
      ...gapless(5, (siteId) => ({ siteType: 2, siteId })),
      ...gapless(2, (siteId) => ({ siteType: 3, siteId })),
    ].map((line, i) => ({
      id: i + 1,
      ...line,
      rewardType: E_RewardType.Res,
      rewardItem: i % 2 ? DrawCoupon : Diamond,
      rewardNum: i % 2 ? 2 : 50,
    })),
    { gapless: ['id'], rewards: [REWARDS], check: ({ id }) => id > 12 && 'the board has twelve lines' },
  ),
  rows(
    CDBingoProgress,
    gapless(2, (round) =>
      [2, 5, 8, 12].map((progress, i) => ({
        id: round * 10 + i,
        cycle: 1,
        round,
        progress,
        ...rewards([DrawCouponSenior, round * (i + 1)]),
      })),
    ).flat(),
    { gapless: ['round:cycle'], rewards: [REWARDS] },
  ),
  rows(
    CDBingoQuest,
    BINGO_TASKS.flatMap(({ targets, ...quest }) =>
      targets.map((target, i) => ({
        ...quest,
        questTitle: quest.questTitle.replace('&', `${target}`),
        questId: quest.catalogue * 100 + i,
        countType: E_TaskCountType.Open,
        target,
        ...resources([BingoGameArrow, i + 1]),
      })),
    ),
    { gapless: ['catalogue'], rewards: [RESOURCES] },
  ),
  ...goods(
    120,
    [
      { id: 120000, name: '遗迹探险者令牌', yuan: 68, gives: items(Diamond, 680), updateType: 0 },
      { id: DAY_PACKS[0], name: '遗迹补给', gives: items(Diamond, 20) },
      { id: DAY_PACKS[1], name: '勘探工具箱', yuan: 6, gives: items(DrawCoupon, 3, Diamond, 60) },
      { id: DAY_PACKS[2], name: '考古队合同', yuan: 30, gives: items(DrawCouponSenior, 5, Diamond, 300) },
      { id: 120009, name: '遗迹特惠全套', yuan: 32, showRebate: 89, gives: items(DrawCoupon, 3, DrawCouponSenior, 5, Diamond, 380) },
    ].map((one) => ({ updateType: E_UpdateType.Day, stock: 1, ...one, hide: 1 })),
  ),
  ...goods(120, [
    { id: 120010, name: '陶罐碎片', diamonds: 100, gives: items(CommonCampPiece, 20), stock: 5 },
    { id: 120011, name: '青铜徽章', diamonds: 200, gives: items(DrawCoupon, 2), stock: 5 },
    { id: 120012, name: '黄金面具', yuan: 68, showRebate: 40, gives: items(DrawCouponSenior, 10, Diamond, 680), stock: 3 },
  ]),
  rows(
    CDRelicBasic,
    [
      {
        id: RELIC,
        passportGoodsId: 120000,
        passportFinalRewardType: E_RewardType.Hero,
        passportFinalRewardItem: E_HeroConfigId.FuXi,
        passportFinalRewardNum: 1,
        passportFinalNumber: 12,
        everyDayGoodsId: DAY_PACKS,
        everyDayGoodsPack: 120009,
        relicShop: 120,
      },
    ],
    {
      rewards: [['passportFinalRewardType', 'passportFinalRewardItem', 'passportFinalRewardNum']],
      refers: { passportGoodsId: CDShopGoods, everyDayGoodsId: CDShopGoods, everyDayGoodsPack: CDShopGoods },
    },
  ),
  rows(
    CDRelicQuestChapter,
    CHAPTERS.map((_, i) => ({ id: RELIC * 100 + i + 1, relicId: RELIC, ...rewards([CommonCampPiece, 10 * (i + 1)], [Diamond, 100]) })),
    {
      rewards: [REWARDS],
      refers: { relicId: CDRelicBasic },
      // For relic 1 with four chapters the accepted ids are 101 to 104. The lower bound excludes
      // 100 itself, since chapters count from 1, and the upper bound follows the number of rows,
      // so a skipped number pushes the last chapter out of range.
      check: ({ id, relicId }, all) => (id <= relicId * 100 || id > relicId * 100 + all.length) && 'not 100 times its period and a number',
    },
  ),
  rows(
    CDRelicQuest,
    CHAPTERS.flatMap(({ type, text, skip, targets }, chapter) =>
      targets.map((target, i) => ({
        id: RELIC * 1000 + (chapter + 1) * 10 + i,
        chapter: RELIC * 100 + chapter + 1,
        countType: E_TaskCountType.Open,
        questType: type,
        target,
        questText: `${text}${target}${type === E_TaskType.RecruitCustomer ? '位' : '次'}`,
        ...rewards([OneHourCoins, 1], [OneHourBook, 1]),
        skip,
      })),
    ),
    { rewards: [REWARDS], refers: { chapter: CDRelicQuestChapter } },
  ),
  rows(
    CDRelicPassportReward,
    gapless(12, (level) => ({
      id: RELIC * 100 + level,
      relicId: RELIC,
      needCompleteTaskCount: level,
      ...rewards([DrawCoupon, 1 + Math.floor(level / 3)]),
      ...rewardsAs('advanceRewardType', 'advanceReward', 'advanceRewardNum', [
        [DrawCouponSenior, 1 + Math.floor(level / 2)],
        [Diamond, 60],
      ]),
    })),
    { rewards: [REWARDS, ['advanceRewardType', 'advanceReward', 'advanceRewardNum']], refers: { relicId: CDRelicBasic } },
  ),
];
