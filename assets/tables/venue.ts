/*
 * Builds the tables around the halls of the venue: the halls themselves, the extensions that open
 * them, the ranks the venue rises through, how visits are shared out, and the passers-by and
 * characters who turn up. Short lists and a helper hold what differs between rows, and the export
 * fills in the rest by formula or by default. Position carries meaning in these lists, since
 * ranks, rewards, thresholds and speeds are worked out from the index. Most tables also pass rules
 * along with their rows, such as ids that are needed, references to other tables and checks of
 * single rows.
 */
import {
  CDDeviceType,
  CDExtendBuilding,
  CDNpc,
  CDNpcInfo,
  CDPlayerProperty,
  CDVenue,
  CDVenueLevel,
  CDVenueVisit,
  CDVisitor,
} from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZNpcType,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_PlayerPropertyId,
  E_ResId,
  E_RewardType,
} from '../../src/shared/enums';
import { PLANS, waysOf } from '../../tools/art/halls';
import { gapless, rows } from '../../tools/tables/rows';
import { REWARDS, rewards } from './rewards';

const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;
const type = E_BIZDeviceType;

/** Customers who can wait inside a hall. */
const QUEUE = 8;

/** Where more come than can train at first, they hold each other's places and leave angry. */
const SMALL = [GravityChamber, AbilityChamber, TherapyRoom];

/** Seconds. Nobody waits long for the first halls. */
const BUILDING_TIMES: Partial<Record<E_BIZVenueType, number>> = { [FightHall]: 3, [GravityChamber]: 60 };

/**
 * Makes the row of a hall where customers train; the lobby and the street are written out by hand
 * because they have other columns. QUEUE goes both to waysOf and to maxQueueNumInside, so the ways
 * laid out for the queue and its limit change together. Without an entry in BUILDING_TIMES the
 * time grows with the id: an id of 4 gives 1200 seconds. Columns below the spread win over those
 * of the same name from waysOf, those above it lose.
 */
const hall = (id: E_BIZVenueType, name: string, needPlayerLevel: number, enterDevId: E_BIZDeviceType, exitDevId: E_BIZDeviceType) => ({
  id,
  name,
  needPlayerLevel,
  enterDevId,
  exitDevId,
  ...waysOf(PLANS[id], QUEUE),
  capacity: SMALL.includes(id) ? 6 : 20,
  enterWeight: 100,
  unlockTime: BUILDING_TIMES[id] ?? id * 300,
  waitingInLine: 15000,
  dispatchHeroNum: 3,
  maxQueueNumInside: QUEUE,
  maxQueueNumOutsite: 6,
});

const { Charm, Alert, Courage, Tenacity, Iq } = E_PlayerPropertyId;

/** Extensions: level of the player, popularity, an attribute and its level, price in coins. */
const EXTENSIONS: [id: E_ExtendBuilding, name: string, level: number, popularity: number, need5d: [number, number], coins: number][] = [
  [E_ExtendBuilding.FightingHall, '格斗馆', 1, 0, [Charm, 0], 100],
  [E_ExtendBuilding.Tip, '小费罐', 1, 20, [Charm, 0], 300],
  [E_ExtendBuilding.Plaza, '广场', 1, 20, [Charm, 0], 500],
  [E_ExtendBuilding.Street, '街区', 5, 55, [Alert, 1], 3000],
  [E_ExtendBuilding.GravityChamber, '重力室', 7, 60, [Courage, 1], 20000],
  [E_ExtendBuilding.AbilityChamber, '异能室', 12, 500, [Tenacity, 3], 1_500_000],
  [E_ExtendBuilding.Bathroom, '温泉浴室', 17, 1000, [Iq, 4], 10_000_000],
  [E_ExtendBuilding.TherapyRoom, '理疗室', 23, 1600, [Charm, 4], 120_000_000],
  [E_ExtendBuilding.MiniWorld, '迷你世界', 6, 60, [Alert, 1], 10000],
];

/** Who hears of the hall when it rises to the second rank, and so on. */
const ADMIRERS = [E_BIZCustomerType.Luozhuanghuangdi, E_BIZCustomerType.Wanglun, E_BIZCustomerType.Huatuo];
/**
 * The index sets everything about a rank, so a name put in the middle shifts the thresholds and
 * rewards of those behind it. The first rank has index 0 and asks for nothing. The fourth has
 * index 3 and asks for popularity 225, level 6 and 2 items, and pays 200 diamonds. Admirers are
 * read one place back: ranks two to four unlock one each, the others give diamonds only.
 */
const RANKS = ['无名小馆', '街坊熟客', '小有名气', '远近闻名', '城中名馆', '星际连锁'];

/**
 * Where defaults stand before the spread, a row can replace them, and where columns stand after
 * it, they win. So a visitor without generateArg gets [0, 0], but clicks and speed always follow
 * his place: 1, 2, then 3 clicks, and 5 more speed for each place. Characters may override all
 * their defaults, as those with a single click do. Extensions take rank and popularity from their
 * order too: the street, fourth in the list, gets rank 4 and 40 popularity.
 */
export default [
  rows(
    CDVenue,
    [
      { id: Mansion, name: '武馆大厅', capacity: 60, waitingInLine: 15000, dispatchHeroNum: 3, maxQueueNumOutsite: 6 },
      hall(FightHall, '格斗馆', 1, type.WelcomeDesk, type.WelcomeMat),
      hall(GravityChamber, '重力室', 7, type.ControlTable, type.EnergyCabin),
      hall(AbilityChamber, '异能室', 12, type.PowerStrengthen, type.TransformCabin),
      hall(Bathroom, '温泉浴室', 17, type.ClothChange, type.Dresser),
      hall(TherapyRoom, '理疗室', 23, type.Scanner, type.SupplyDepot),
      {
        id: Street,
        name: '街区',
        needPlayerLevel: 5,
        capacity: 40,
        enterWeight: 100,
        enterPos: [62, 32, 63, 33],
        exitPos: [35, 64, 36, 65],
      },
    ],
    {
      refers: { enterDevId: CDDeviceType, exitDevId: CDDeviceType },
      needs: [0, 1, 2, 3, 4, 5, 50],
      // A check returns false for a good row and a message for a bad one. A missing capacity
      // counts as bad, just like 0.
      check: ({ capacity }) => !capacity && 'nobody could come in',
    },
  ),
  rows(
    CDExtendBuilding,
    EXTENSIONS.map(([extendType, typeName, needPlayerLevel, needPopularity, need5d, expendNum], i) => ({
      extendType,
      typeName,
      needPlayerLevel,
      needPopularity,
      need5d,
      rank: i + 1,
      rewardPop: 10 * (i + 1),
      expendItem: E_ResId.Coin,
      expendNum,
    })),
    {
      rewards: [[null, 'expendItem', 'expendNum']],
      needs: EXTENSIONS.map(([id]) => id),
      // The pair is there even when no level is asked for: the first three extensions name Charm
      // with level 0.
      check: ({ need5d }) => need5d.length !== 2 && 'an attribute and its level',
    },
  ),
  rows(
    CDVenueLevel,
    RANKS.map((name, i) => ({
      level: i + 1,
      name,
      lvUpNeedPop: i * i * 25,
      lvUpNeedLevel: i * 2,
      lvUpNeedItem: Math.floor(i * 0.7),
      addEnergy: i * 10,
      addEarnSpeed: i * 500,
      reviveTime: i * 300,
      heroSpeedBus: i * 300,
      afkTime: i * 3600_000,
      fightTime: i * 3600_000,
      signDx: 0,
      signDy: 0,
      ...rewards([E_ResId.Diamond, 50 * (i + 1)], ...(ADMIRERS[i - 1] ? [[ADMIRERS[i - 1], 1, E_RewardType.UnlockCustomer] as const] : [])),
    })),
    { rewards: [REWARDS], gapless: ['level'] },
  ),
  rows(
    CDVenueVisit,
    gapless(5, (unlockNum) =>
      gapless(4, (customerStar) => {
        // Rates are in ten-thousandths and rounded down to whole numbers, so equal shares can fall
        // short of the total: three shares of 3333 make 9999.
        const share = Math.floor(10000 / unlockNum);
        // The first place takes what the rounding left over, which keeps the sum at exactly 10000:
        // three places get 3334, 3333 and 3333, a single one gets 10000. The star of the customer
        // has no influence on the shares.
        const visitRate = Array.from({ length: unlockNum }, (_, i) => (i ? share : 10000 - share * (unlockNum - 1)));
        // The id holds both numbers as digits, 32 for three places and two stars. It stays unique
        // only while there are fewer than ten stars.
        return { id: unlockNum * 10 + customerStar, customerStar, unlockNum, visitRate };
      }),
    ).flat(),
    { check: ({ visitRate }) => visitRate.reduce((sum, rate) => sum + rate, 0) !== 10000 && 'the rates must sum to 10000' },
  ),
  rows(
    CDVisitor,
    [
      { id: 1001, name: '路人', customerCount: 1 },
      { id: 1002, name: '快递小哥', customerCount: 1, generateArg: [3, 3000], unlockPopularity: 10 },
      { id: 1003, name: '广场舞阿姨', customerCount: 2, generateArg: [5, 3000], unlockPopularity: 50 },
      { id: 1004, name: '旅行团导游', customerCount: 5, generateArg: [10, 3000], unlockPopularity: 150 },
      { id: 1005, name: '健身博主', customerCount: 4, generateArg: [8, 2500], unlockPopularity: 400 },
      { id: 1006, name: '神秘富豪', customerCount: 6, generateArg: [20, 2000], unlockPopularity: 1000 },
    ].map((row, i) => ({ generateArg: [0, 0], ...row, needClickCount: Math.min(3, i + 1), speed: 60 + i * 5, isClickStop: 1 })),
    { needs: [1001, 1002, 1003, 1004, 1005, 1006], check: ({ generateArg }) => generateArg.length !== 2 && 'a period and a chance' },
  ),
  rows(
    CDNpc,
    [
      {
        id: E_BIZNpcType.HeiChangZhiNcJiaoGuan,
        name: '冷面教官',
        title: '替馆长招呼路人',
        effect: '自动拉来路过的客人',
        information: '她只说一个字：练。',
        effectArg: [20, 166, 2],
        npcBubble: '站住，来练一组！',
      },
      {
        id: E_BIZNpcType.DiPiXiaoHei,
        name: '地痞小黑',
        title: '专门吓跑客人',
        effect: '点他，把他赶走',
        information: '其实他只是想找人陪他跑步。',
        effectArg: [2000, 2],
        npcBubble: '看什么看！',
      },
      {
        id: E_BIZNpcType.ShanYaoAiMeiLi,
        name: '闪耀艾美丽',
        title: '人气主播',
        effect: '消耗活力，带来一批客人',
        // Those who stand in line open a window, at once.
        needClickCount: 1,
        information: '直播间里有三百万人等着看她举铁。',
        effectArg: [0, 200],
        npcBubble: '家人们，跟我来！',
        addPlayerProType: [E_PlayerPropertyId.CoinPerMin],
        addPlayerProValue: [100],
      },
      {
        id: E_BIZNpcType.JianMeiXiaoLiZi,
        name: '健美小李子',
        title: '健美冠军',
        effect: '带来自己的粉丝',
        needClickCount: 1,
        // Every ten minutes, for two, and not in the first two after a login: many stay for less than five.
        generateArg: [600_000, 120_000],
        stopDuration: 120_000,
        information: '看着不起眼，一抬手全是肌肉。',
        effectArg: [30, 50],
        npcBubble: '想看我的肱二头肌吗？',
      },
    ].map((row) => ({ generateArg: [60], speed: 60, needClickCount: 3, isClickStop: 1, addPlayerProType: [], ...row })),
    { refers: { addPlayerProType: CDPlayerProperty }, needs: [1001, 1002, 1003, 1004] },
  ),
  rows(CDNpcInfo, [{ id: 1, nickname: '热心街坊', avatar: 1 }]),
];
