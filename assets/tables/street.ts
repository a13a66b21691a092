import {
  CDBlockBuilding,
  CDBlockBuildingLevel,
  CDBlockProfit,
  CDCustomerLabel,
  CDHeroBase,
  CDHeroQuest,
  CDHeroQuestGroup,
  CDItemType,
  CDJobSkill,
  CDJobSkillLevel,
  CDReputationLevelup,
  CDStarBusinessSkill,
} from '../../src/data/excel';
import {
  E_BIZBlockAttribute,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZJobSkillType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_FeelingType,
  E_JumpType,
  E_PlayerPropertyId,
  E_ResId,
  E_TaskType,
  E_WeatherType,
  E_Weekday,
} from '../../src/shared/enums';
import { WORK_PAY } from '../../src/shared/excel_extend/street';
import { cellAt, SHOPS as PLACES } from '../../tools/art/street';
import { gapless, rows } from '../../tools/tables/rows';
import { HEROES, jobOf } from './heroes';
import { RESOURCES, resources } from './rewards';

const shop = E_BIZStreetBuilding;
const { Sunny, Rainy, Cloudy, Storm, Windy, Snowy } = E_WeatherType;
const { Sensibility, Wise, Power, Enthusiasm, Affinity } = E_BIZBlockAttribute;

/** Shops: as which they open, what the work there asks for, and the weathers in which training there is best. Two neighbours train one attribute. */
const SHOPS: [
  id: E_BIZStreetBuilding,
  name: string,
  order: number,
  job: [E_BIZBlockAttribute, E_BIZBlockAttribute],
  weather: E_WeatherType[],
][] = [
  [shop.TattooStore, '纹身店', 3, [Sensibility, Power], [Rainy]],
  [shop.Bar, '酒吧', 7, [Enthusiasm, Affinity], [Snowy, Rainy]],
  [shop.SkatePark, '滑板公园', 6, [Enthusiasm, Power], [Sunny]],
  [shop.EquipmentStore, '装备店', 1, [Power, Wise], [Cloudy]],
  [shop.ArcadeHall, '街机厅', 8, [Wise, Enthusiasm], [Storm]],
  [shop.BasketballPark, '篮球场', 4, [Power, Enthusiasm], [Sunny, Cloudy]],
  [shop.FixingStore, '修理铺', 9, [Wise, Sensibility], [Windy]],
  [shop.Barbecue, '烧烤摊', 2, [Affinity, Enthusiasm], [Windy, Cloudy]],
  [shop.BookStore, '书店', 5, [Wise, Affinity], [Rainy, Snowy]],
  [shop.VideoStore, '音像店', 10, [Sensibility, Affinity], [Storm, Snowy]],
];
export const SHOP_NAMES = SHOPS.map(([id, name]) => ({ id, name }));

const LEVELS = 10;
/** Coins a minute of a new shop: each opens when the player earns about twice as much as at the one before. */
const coinsOf = (order: number): number => 10 * Math.round(8 * 1.8 ** (order - 1));
const DAYS = Object.values(E_Weekday).filter((day) => typeof day === 'number');
const MOODS = [E_FeelingType.Happy, E_FeelingType.Peaceful, E_FeelingType.Sad];
const DAY_OR_NIGHT = [1, 2];

/** Cells of a shop on the street's walk grid: customers stand in line before its door and look at it from the side. */
function cells(id: number) {
  const { x, y } = PLACES[id - 1];
  const [row, column] = cellAt(x, y - 62);
  const line = (at: number, from: number, count: number): number[] => gapless(count, (i) => [at, from + i - 1]).flat();
  return {
    // Stationed heroes stroll here: to the right, where their bubbles keep clear of the button for a hero's task.
    centerPos: [row, column - 2, row + 2, column],
    watchPos: line(row + 2, column, 3),
    waitPos: line(row, column, 5),
    exitPos: line(row + 1, column - 1, 1),
    rewardPos: [row + 2, column - 1],
  };
}

const ATTRIBUTES = ['sensibility', 'wise', 'power', 'enthusiasm', 'affinity'] as const;
/** Grades of the work, each attribute at least so high. */
const GRADES: [level: string, need: number][] = [
  ['C', 0],
  ['B-', 10],
  ['B', 20],
  ['B+', 30],
  ['A-', 42],
  ['A', 56],
  ['A+', 72],
  ['S', 90],
];

/** What four good heroes bring to a shop without any skill: the lesser of the two attributes that its work asks for. */
function bestCrew(asked: readonly E_BIZBlockAttribute[]): number {
  const jobs = HEROES.map((hero) => asked.map((attribute) => jobOf(hero)[attribute - 1]));
  const crew = jobs.sort((a, b) => b[0] + b[1] - a[0] - a[1]).slice(0, 4);
  return Math.min(...asked.map((_, i) => crew.reduce((sum, job) => sum + job[i], 0)));
}

/** The mansion itself earns nothing. */
const HALLS = gapless(E_BIZVenueType.TherapyRoom, (venue) => venue);

const kind = E_BIZJobSkillType;
/**
 * Skills for the business, with their parameters: most end in a first value and in what a level adds to it, and the text
 * shows the one that it names.
 */
const JOB_SKILLS: [id: number, effectType: E_BIZJobSkillType, text: string, param: number[], validVenue?: number[], readType?: number][] = [
  [101, kind.HeroJobAttribute, '感性提高&1&', [Sensibility, 10]],
  [102, kind.HeroJobAttribute, '睿智提高&1&', [Wise, 10]],
  [103, kind.HeroJobAttribute, '力量提高&1&', [Power, 10]],
  [104, kind.HeroJobAttribute, '热情提高&1&', [Enthusiasm, 10]],
  [105, kind.HeroJobAttribute, '亲和提高&1&', [Affinity, 10]],
  [201, kind.VenueAddPerMin, '驻守场馆时，该馆每分钟收益提高&0&%', [500, 200], HALLS],
  [202, kind.BuildingAddPerMin, '驻守店铺时，该店每分钟收益提高&0&%', [500, 200], SHOPS.map(([id]) => id)],
  // Coins lose their worth within days, books keep it.
  [203, kind.VenueMinuteReward, '驻守的地方每分钟多赚&2&格斗书', [60000, E_ResId.Book, 5, 10]],
  [301, kind.PickupRes, '在场馆里主动捡起掉落的资源', []],
  [302, kind.RepairOrReplenish, '在场馆里主动维修和补货', []],
  [303, kind.VenueHeroPay, '驻守场馆时，每分钟带来&2&格斗书', [60000, E_ResId.Book, 5, 5]],
  [304, kind.Solicit, '驻守武馆大厅时，每分钟至少招揽一位顾客，星级越高越快', [60000, 1, 3000]],
  [305, kind.DriveNpc, '驻守武馆大厅时，驱赶地痞小黑，移动速度提高&0&%', [1000, 500]],
  [401, kind.CustomerAddTip, '驻守武馆大厅或场馆时，每位顾客的小费增加&1&', [0, 2, 1]],
  [402, kind.StarCustomerRate, '驻守武馆大厅时，稀有顾客来访率提高&1&%', [3, 1000, 500]],
  [403, kind.CustomerGotoStreetRate, '驻守武馆大厅时，顾客更愿意去街区，几率提高&0&%', [500, 200]],
  [404, kind.DelUseDeviceTime, '驻守场馆时，顾客使用设施的速度提高&0&%', [500, 200]],
  [
    405,
    kind.UseDevicePay,
    '驻守格斗馆时，顾客使用设施有&1&%的几率多付@2@格斗书',
    [E_BIZVenueType.FightHall, 1000, 50, E_ResId.Book, 5, 2],
    [],
    2,
  ],
  [501, kind.EventHouseRate, '驻守武馆大厅时，高级委托出现的几率提高&0&%', [500, 200]],
  [502, kind.AFKAddRes, '驻守店铺时，每次领取挂机收益多得&1&格斗书', [E_ResId.Book, 10, 5]],
];

/** How many parameters each kind of effect reads. */
const PARAMETERS = [0, 2, 2, 4, 0, 0, 0, 4, 3, 2, 0, 0, 0, 3, 3, 2, 2, 2, 6, 2, 0, 3, 2, 2];

/** Three skills for each hero; the stars from 5 to 10 bring them in turn, and then raise them. */
const skillsOf = (hero: number): number[] => [
  101 + (hero % 5),
  [201, 202, 203][hero % 3],
  [301, 302, 303, 304, 305, 401, 402, 403, 404, 405, 501, 502][hero % 12],
];
/** Neither knows levels: who has one of them learns the other. */
const NEXT: Partial<Record<number, number>> = { 301: 302, 302: 301 };
/** Of what heroes do for customers each star is a level, of the others each row. */
const levelAt = (skill: number, step: number): number => (skill > 300 && skill < 500 ? step + 4 : Math.ceil(step / 3));
const skillName = (id: number): string => ['', '专长', '驻守', '勤快', '招牌', '门路'][Math.floor(id / 100)];

/** What the tasks ask for; those that look for customers name them. */
const QUESTS: [id: number, type: E_TaskType, text: string, target: number, skip: E_JumpType, param?: number[]][] = [
  [
    1,
    E_TaskType.FindSpecialCustomer,
    '找到猪八戒和沙和尚',
    2,
    E_JumpType.Mansion,
    [E_BIZCustomerType.Zhubajie, E_BIZCustomerType.Shaheshang],
  ],
  [2, E_TaskType.FindSpecialCustomer, '找到小红帽', 1, E_JumpType.Mansion, [E_BIZCustomerType.XiaoHongMao]],
  [3, E_TaskType.RecruitCustomer, '招揽10位顾客', 10, E_JumpType.Mansion],
  [4, E_TaskType.PhotoDevice, '拍下正在擂台上练拳的顾客', 1, E_JumpType.FightHall, [1, E_BIZDeviceType.BoxingRing]],
  [5, E_TaskType.AfkRewardCount, '领取2次挂机收益', 2, E_JumpType.HangUpRewards],
  [6, E_TaskType.MonsterInvadeCount, '抵御2次徘徊者入侵', 2, E_JumpType.MonsterInvade],
  [7, E_TaskType.FindSpecialCustomer, '找到牛魔王', 1, E_JumpType.Mansion, [E_BIZCustomerType.Niumowang]],
  [8, E_TaskType.FindSpecialCustomer, '找到武大郎', 1, E_JumpType.Mansion, [E_BIZCustomerType.Wudalang]],
  [9, E_TaskType.FindSpecialCustomer, '找到罗密欧和朱丽叶', 2, E_JumpType.Mansion, [E_BIZCustomerType.Luomiou, E_BIZCustomerType.Zhuliye]],
  [10, E_TaskType.PhotoDevice, '拍下正在打沙袋的顾客', 1, E_JumpType.FightHall, [1, E_BIZDeviceType.Sandbag]],
  [11, E_TaskType.PhotoDevice, '拍下正在打木人桩的顾客', 1, E_JumpType.FightHall, [1, E_BIZDeviceType.WoodenDummy]],
  [12, E_TaskType.PVPCount, '挑战竞技场1次', 1, E_JumpType.Arena],
  [13, E_TaskType.SendCustomerGiftCount, '送出3份顾客礼物', 3, E_JumpType.CustomerCollection],
  [14, E_TaskType.DrawCardCount, '招募1次格斗家', 1, E_JumpType.DrawHero],
];
/** More for every shop than there are shops, so that no two need ask for the same. */
const TASKS: [id: number, quests: number[], shopId: number, text: string, color: number][] = [
  [1, [1], 0, '我的两个老朋友走散了，帮我找找？', 1],
  [2, [2], 0, '外婆托我照看小红帽，一转眼就不见了！', 1],
  [3, [3, 5], 0, '店里太冷清了，多带点人来吧。', 2],
  [4, [4], shop.TattooStore, '我想纹一场擂台赛，能拍张照片吗？', 2],
  [5, [3, 6], shop.EquipmentStore, '徘徊者打退得越多，装备卖得越快！', 3],
  [6, [6], 0, '最近手痒，带我们去会会徘徊者吧！', 1],
  [7, [7], 0, '有头牛借走了我的哑铃，见到他替我问一声！', 1],
  [8, [8], 0, '十个炊饼的钱都付了，卖炊饼的人呢？', 1],
  [9, [9], 0, '有人托我转交两封情书，可他们又走散了。', 1],
  [10, [10], 0, '沙袋该怎么打？拍张照片让我学学。', 2],
  [11, [11], 0, '听说木人桩能打出节奏来，拍给我看看！', 2],
  [12, [12], 0, '隔壁街说我们只会做生意，去擂台上露一手！', 2],
  [13, [13], 0, '老主顾好久没收到礼物了，替我送几份吧。', 1],
  [14, [14], 0, '店里缺一块活招牌，去请一位新格斗家吧！', 2],
];

export default [
  rows(
    CDBlockBuilding,
    SHOPS.map(([id, name, order, jobRequirement, preferWeather]) => {
      const attribute = E_PlayerPropertyId.Charm + Math.floor((id - 1) / 2);
      return {
        id,
        name,
        needPlayerLevel: 5 + 2 * order,
        unlockProperty: [attribute],
        // The first five train one attribute each; their neighbours ask for what was learned there.
        unlockNum: [order > 5 ? order - 3 : 1],
        jobRequirement,
        develop5dNum: 10 + 5 * Math.floor(id / 4),
        experience5dNum: 4,
        preferWeather,
        preferDate: [DAYS[id % 7]],
        preferTime: [DAY_OR_NIGHT[id % 2]],
        preferMood: [MOODS[id % 3]],
        ...cells(id),
        dropRate: [8000, 2000],
      };
    }),
    {
      gapless: ['id'],
      known: E_BIZStreetBuilding,
      owns: [[CDBlockBuildingLevel, { id: 'buildingId' }]],
      check: (row) => row.jobRequirement.length !== 2 && 'work asks for two attributes',
    },
  ),
  rows(
    CDBlockBuildingLevel,
    SHOPS.flatMap(([buildingId, name, order]) =>
      gapless(LEVELS, (level) => ({
        id: buildingId * 100 + level,
        buildingId,
        level,
        bigLevel: Math.ceil(level / 5),
        name,
        needCoin: 1000 * Math.round(2 * 2.3 ** (order - 1) * level ** 2.5),
        needVisitorNum: (level - 1) * 30,
        // The tutorial waits for the first shop.
        unlockTime: buildingId === E_BIZStreetBuilding.EquipmentStore && level === 1 ? 5 : level * 60 * buildingId,
        // The label is read from the level below the one that asks for such customers.
        needCustomerLabel: 1 + (buildingId % 8),
        ...(level % 3 ? {} : { needCustomerLevel: 1 + level / 3, needCustomerCount: 1 }),
        coin: coinsOf(order) * level ** 2,
        // Customers pay in coins and in one thing more: books, or energy and later star souls.
        ...(order % 2 ? (level > 5 ? { starSoul: 1 } : { energy: 5 * level }) : { martial: 5 * level }),
        maxStarSoul: 20 * level,
        // Now and then somebody forgets a piece of iron at the counter.
        ...(order % 3 ? {} : { dropProb: 50, dropItem: E_ResId.MeteoricIron, dropNum: 1 }),
        heroWorkNum: Math.min(4, 1 + Math.floor(level / 3)),
        workTime: 4 + Math.floor(level / 2),
      })),
    ),
    { refers: { buildingId: CDBlockBuilding, needCustomerLabel: CDCustomerLabel, dropItem: CDItemType }, gapless: ['level:buildingId'] },
  ),
  rows(
    CDBlockProfit,
    SHOPS.flatMap(([buildId, , order, asked]) =>
      GRADES.map(([level, need], i) => ({
        id: buildId * 100 + i + 1,
        buildId,
        level,
        levelId: i + 1,
        ...Object.fromEntries(ATTRIBUTES.map((name, at) => [name, asked.includes(at + 1) ? need : 0])),
        coin: 2 * coinsOf(order) * (i + 1),
        martial: 10 * (i + 1),
        starSoul: i,
        energyFragments: 0,
        diamond: i > 4 ? i - 4 : 0,
        reward: [E_ResId.Coin, E_ResId.Book, E_ResId.StarSoul, E_ResId.Diamond],
      })),
    ),
    {
      refers: { buildId: CDBlockBuilding, reward: CDItemType },
      check: (row, all) =>
        (row.reward.length < 2 && 'two rewards are shown') ||
        (row.reward.some((id) => !WORK_PAY.has(id)) && 'no column tells how much of a reward the work pays') ||
        (Math.max(...ATTRIBUTES.map((name) => row[name])) > bestCrew(SHOPS.find(([id]) => id === row.buildId)?.[3] ?? []) &&
          'no crew is ever so good') ||
        (!all.some((one) => one.buildId === row.buildId && one.sensibility + one.wise + one.power + one.enthusiasm + one.affinity === 0) &&
          'the lowest grade must ask for nothing'),
    },
  ),
  rows(
    CDReputationLevelup,
    gapless(10, (level) => ({
      level,
      reputation: (level - 1) * level * 50,
      customerInRate: (level - 1) * 200,
      incomeAddtion: level * 100,
    })),
    { gapless: ['level'] },
  ),

  rows(
    CDHeroQuest,
    QUESTS.map(([questId, questType, questTypeTxt, target, skip, param = []]) => ({
      questId,
      questType,
      questTypeTxt,
      target,
      skip,
      param,
    })),
    { check: ({ questId }) => questId >= 10000 && 'hints of finished quests hold four digits' },
  ),
  rows(
    CDHeroQuestGroup,
    TASKS.map(([id, questArr, shopId, heroText, color]) => ({
      id,
      questArr,
      shopId,
      heroText,
      color,
      isCustomer: QUESTS[questArr[0] - 1][1] === E_TaskType.FindSpecialCustomer ? 1 : 0,
      weight: 100,
      hero: HEROES.map((hero) => hero.id),
      ...resources([E_ResId.FightRoll, 10 * color], [E_ResId.Diamond, 10 * color], [E_ResId.CoinMin5, color]),
    })),
    { refers: { questArr: CDHeroQuest, shopId: CDBlockBuilding, hero: CDHeroBase }, rewards: [RESOURCES] },
  ),

  rows(
    CDJobSkill,
    JOB_SKILLS.map(([id, effectType, skillEffect, param, validVenue = [], readType = 1]) => ({
      id,
      effectType,
      skillEffect,
      param,
      validVenue,
      readType,
      skillIcon: `job_${effectType}`,
    })),
    { check: ({ effectType, param }) => param.length !== PARAMETERS[effectType] && 'the effect reads another number of parameters' },
  ),
  rows(
    CDStarBusinessSkill,
    HEROES.flatMap(({ id: hero }) =>
      gapless(6, (step) => {
        const first = skillsOf(hero)[(step - 1) % 3];
        const businessSkill = (step > 3 && NEXT[first]) || first;
        return {
          id: hero * 100 + step,
          hero,
          star: step + 4,
          businessSkill,
          skillLevel: levelAt(businessSkill, step),
          skillName: skillName(businessSkill),
          bigIcon: `job_${JOB_SKILLS.find(([id]) => id === businessSkill)?.[1]}`,
        };
      }),
    ),
    { refers: { hero: CDHeroBase, businessSkill: CDJobSkill } },
  ),
  rows(
    CDJobSkillLevel,
    HEROES.flatMap(({ id: heroId, name }) =>
      gapless(10, (skillLevel) => ({
        id: heroId * 100 + skillLevel,
        heroId,
        name,
        skillLevel,
        jobSkill: skillsOf(heroId).slice(1, 2),
        expendItem: [E_ResId.JobSkillCoin],
        itemNum: [skillLevel * 20],
      })),
    ),
    {
      refers: { heroId: CDHeroBase, jobSkill: CDJobSkill },
      rewards: [[null, 'expendItem', 'itemNum']],
      places: { expendItem: 1 },
      gapless: ['skillLevel:heroId'],
    },
  ),
];
