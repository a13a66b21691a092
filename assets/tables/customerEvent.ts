/*
 * Builds the tables of events: cases that customers bring, their grades, the levels of the event
 * house, bubbles to tap, and wishes. The grade of a case runs through most of it as a number: it
 * scales the four rewards that `reward` writes as pairs of columns, and the handling time and
 * weight of the grade rows. BUBBLES and WAITING are written apart because their rows differ in
 * time, venue and icon, and then share one table. The wishes are merged with default texts at the
 * end. Nothing is kept between the steps; the default export holds the finished tables.
 */
import {
  CDCustomer,
  CDEventBase,
  CDEventGrade,
  CDEventHouseLevel,
  CDHeroBase,
  CDInteractEvent,
  CDLableId,
  CDNeedEvent,
  CDNeedEventBasic,
} from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZEventGrade,
  E_BIZEventType,
  E_BIZNeedEventType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_HeroConfigId,
  E_ResId,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { GIFTS } from './items';

const who = E_BIZCustomerType;
/**
 * These are used as factors and as an index into the weights, so they have to run from 1 to 4; the
 * 0 at the head of the weights fills the unused place. The weights add up to 10000. For an orange
 * case, grade 3, result B with share 2 pays 6 of each five-minute item, 30 skill coins, 6 event
 * points and 3 gifts.
 */
const { Blue, Purple, Orange, Red } = E_BIZEventGrade;
/**
 * In milliseconds. Handling takes half an hour for each grade, so 1.5 hours for grade 3. The house
 * levels write their time reduction in plain numbers of the same size: 120_000 is two minutes.
 */
const HOUR = 3600_000;

/** Cases: who brings them, and the label that a hero should have. */
const CASES: [
  id: number,
  grade: E_BIZEventGrade,
  name: string,
  customers: E_BIZCustomerType[],
  label: number,
  text: string,
  hero?: E_HeroConfigId,
][] = [
  [1001, Blue, '丢失的毛巾', [who.Zhubajie, who.Shaheshang], 8, '我的毛巾不见了，上面还绣着名字呢！'],
  [1002, Blue, '谁动了我的哑铃', [who.Huasheng, who.Tangjihede], 5, '哑铃的顺序乱了，看得我浑身难受。'],
  [1003, Blue, '迷路的小红帽', [who.XiaoHongMao], 7, '外婆家……到底是左转还是右转？'],
  [1004, Blue, '炊饼烙多了', [who.Wudalang], 3, '今天的炊饼烙多了，谁来帮忙吃几个？'],
  [1005, Blue, '没地方躺了', [who.Niumowang], 10, '我一躺下，别人就没地方躺了。'],
  [1006, Blue, '基本功好难', [who.ChouXiaoYa, who.Kongyiji], 1, '基本功练了三天还是不会，谁来给我打打气？'],
  [1042, Blue, '山头被占了', [who.Wanglun], 11, '有人占了我的山头，还占了我的储物柜！'],
  [1101, Purple, '阳台攀爬课', [who.Luomiou, who.Zhuliye], 9, '我想学一招，能爬上二楼的那种。'],
  [1102, Purple, '练还是不练', [who.Hamuleite], 10, '我已经在门口站了三个小时了。'],
  [1103, Purple, '隐形运动服', [who.Luozhuanghuangdi], 9, '请人当众夸夸我的新衣服，要真诚！'],
  [1104, Purple, '休假也不安生', [who.Zhanzhao], 4, '夜里总有人翻墙，谁能替我守一晚？'],
  [1105, Purple, '写给意中人', [who.Zixiaxianzi], 12, '他会踩着跑步机来，我想先写封信给他。'],
  [1201, Orange, '治水大会', [who.Dayu], 1, '水管爆了！都让开，我来！'],
  [1202, Orange, '推背比赛', [who.Yuantiangang], 12, '我们打个赌，看谁推得更准。'],
  [1203, Orange, '五禽戏缺一禽', [who.Huatuo], 2, '五禽戏还差一只鹤，要话少、站得住的。'],
  [1204, Orange, '老将不服老', [who.Huangzhong], 11, '都说我老了，谁来和我比射靶？'],
  [1301, Red, '失控的火轮', [who.Taiyizhenren], 1, '我徒弟把火轮停在擂台上了！', E_HeroConfigId.NeZha],
  [1302, Red, '笑不出来', [who.Mengnalisha], 9, '画师等了一上午，可我今天笑不出来。'],
  [1303, Red, '满街的灯', [who.Tesila], 6, '我点亮了整条街的灯，谁去和邻居们解释？'],
];

/** What a result pays, in minutes of income, and a gift for customers. */
const reward = <L extends 'C' | 'B' | 'A' | 'S'>(result: L, grade: number, share: number, gift: number, books: readonly number[] = []) =>
  ({
    [`reward${result}`]: [E_ResId.CoinMin5, E_ResId.BookMin5, E_ResId.JobSkillCoin, E_ResId.EventPoint, gift, ...books],
    [`num${result}`]: [grade * share, grade * share, 5 * grade * share, grade * share, grade, ...books.map(() => 1)],
  }) as Record<`reward${L}` | `num${L}`, number[]>;

/** A perfect result brings one of the books for services; the first one comes with the campaign. */
const serviceBook = (place: number): number => 61001 + (place % 6);

/** Bubbles: the code names the moment, see the table. */
const BUBBLES: [id: number, enumId: number, text: string, venue?: E_BIZVenueType][] = [
  [1, 1, '新来的客人想和你打个招呼'],
  [2, 2, '客人临走前还想说句话'],
  [3, 300 + E_BIZVenueType.FightHall, '格斗馆里有人在找你', E_BIZVenueType.FightHall],
  [4, 400 + E_BIZStreetBuilding.Bar, '酒吧里有人想请你喝一杯', E_BIZVenueType.Street],
  [5, 5000 + E_BIZDeviceType.Sandbag, '有人打沙袋打得太投入了', E_BIZVenueType.FightHall],
  [6, 5000 + E_BIZDeviceType.MeditationMat, '冥想的客人好像睡着了', E_BIZVenueType.FightHall],
];
/** Of the tutorial, of the story and of the online royale: they wait until they are tapped. */
const WAITING: [id: number, text: string][] = [
  [250, '那位客人好像遇到了麻烦'],
  [251, '有位客人想和你聊聊'],
  [252, '听说极限挑战就要开始了'],
];

/**
 * These are kinds of wishes. `Bubbles` has nothing to do with the BUBBLES list, which fills
 * another table, and `Street` is not the venue of that name.
 */
const { Bubbles, Device, Venue, Street } = E_BIZNeedEventType;
/** One goes to a place, but uses a device. */
const trial = { eventType: Device, text: '好想试试&目标&啊！', dissatisfyTxt: '没试成&目标&，好可惜……' };

/**
 * A case that names a hero becomes `Special`; without one `exclusiveHero` is 0 and the case is
 * `Normal`. The book for result S follows from the place in CASES, not from the id: places 0 to 5
 * give 61001 to 61006, and place 6 starts over. Inserting a case therefore changes the books of
 * those after it, while adding at the end leaves them alone. The ids have to match the service
 * books of the device tables, which are 60000 plus the service number.
 */
export default [
  rows(
    CDEventBase,
    CASES.map(([id, grade, eventName, relationCustomer, needLabel, eventText1, exclusiveHero = 0], i) => ({
      id,
      eventName,
      grade,
      relationCustomer,
      needLabel,
      eventText1,
      exclusiveHero,
      triggerPlace: E_BIZVenueType.FightHall,
      eventType: exclusiveHero ? E_BIZEventType.Special : E_BIZEventType.Normal,
      ...reward('C', grade, 1, GIFTS.coffee),
      ...reward('B', grade, 2, GIFTS.coffee),
      ...reward('A', grade, 3, GIFTS.flowers),
      ...reward('S', grade, 5, GIFTS.gloves, [serviceBook(i)]),
    })),
    {
      refers: { relationCustomer: CDCustomer, needLabel: CDLableId, exclusiveHero: CDHeroBase },
      rewards: [
        [null, 'rewardC', 'numC'],
        [null, 'rewardB', 'numB'],
        [null, 'rewardA', 'numA'],
        [null, 'rewardS', 'numS'],
      ],
      needs: [1042],
    },
  ),
  rows(
    CDEventGrade,
    [Blue, Purple, Orange, Red].map((grade) => ({
      id: grade,
      grade,
      duration: 8 * HOUR,
      disposeTime: (grade * HOUR) / 2,
      weight: [0, 6000, 3000, 800, 200][grade],
    })),
    { gapless: ['grade'] },
  ),
  rows(
    CDEventHouseLevel,
    gapless(10, (level) => ({
      id: level,
      eventHouseLevel: level,
      eventHouseExp: (level - 1) * 20,
      needCustomer: 12 - level,
      eventLimit: 3 + Math.floor(level / 3),
      expertEventOddsup: (level - 1) * 500,
      expertEventNeednum: 30 - level * 2,
      eventTimeReduce: (level - 1) * 120_000,
      freeResetNum: 1,
      needItem: [E_ResId.Coin],
      needNum: [(level - 1) * (level - 1) * 5000],
    })),
    {
      rewards: [[null, 'needItem', 'needNum']],
      places: { needItem: 1 },
      gapless: ['eventHouseLevel'],
      // Level 10 needs 12 - 10 = 2 customers, the lowest number that passes; an eleventh level
      // would need 1 and be stopped here. The other columns have room at that end too:
      // `eventLimit` is 3 + 3 = 6 and `expertEventNeednum` is 10. Level 1 costs nothing, level 10
      // costs 9 * 9 * 5000 = 405000 coins.
      check: ({ needCustomer }) => needCustomer < 2 && 'too few customers',
    },
  ),
  rows(
    CDInteractEvent,
    [
      ...BUBBLES.map(([id, enumId, text1, venue = E_BIZVenueType.Mansion]) => ({ id, enumId, text1, venue, maxTime: 30, iconId: 1 })),
      ...WAITING.map(([id, text1]) => ({ id, enumId: 0, text1, maxTime: 0, iconId: id })),
    ],
    { needs: [250, 251, 252] },
  ),
  rows(
    CDNeedEvent,
    [
      { id: 1, eventType: Bubbles, text: '今天的音乐真不错！' },
      { id: 2, eventType: Bubbles, text: '练完这组就回家……再练一组。' },
      { id: 11, ...trial, needVenueId: E_BIZVenueType.FightHall, needDeviceId: E_BIZDeviceType.Sandbag },
      { id: 12, ...trial, needVenueId: E_BIZVenueType.FightHall, needDeviceId: E_BIZDeviceType.RunningMachine },
      { id: 21, eventType: Venue, needVenueId: E_BIZVenueType.GravityChamber },
      { id: 22, eventType: Venue, needVenueId: E_BIZVenueType.Bathroom },
      { id: 31, eventType: Street, needVenueId: E_BIZStreetBuilding.Barbecue, needDeviceId: E_BIZStreetBuilding.Barbecue },
    ].map((row) => ({ text: '好想去&目标&啊！', satisfyTxt: '&目标&果然名不虚传！', dissatisfyTxt: '没去成&目标&，好可惜……', ...row })),
    {
      // The other kinds of wishes skip this, as a device wish has a hall in one column and a
      // device in the other. The row is spread after the default texts, so its own words win: the
      // `trial` rows replace two of the three texts and keep `satisfyTxt`.
      check: (row) => row.eventType === Street && row.needVenueId !== row.needDeviceId && 'a street wish names its shop in both columns',
    },
  ),
  rows(CDNeedEventBasic, []),
];
