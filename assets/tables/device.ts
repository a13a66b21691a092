/*
 * Builds the tables of the halls' equipment from one list, HALLS. The list is flattened into
 * `devices`, which adds the hall and the rank of each entry, and from there come the types, the
 * devices, their levels and their texts. Prices drive the rest: costs, income and step costs of a
 * level are all computed from the price of the first one. Services and special trainings name
 * device types and look up their hall in `devices`. `deviceOf` and `levelOf` are exported so that
 * other tables can build the same numbers.
 */
import {
  CDCoinArea,
  CDDevice,
  CDDeviceArea,
  CDDeviceLevel,
  CDDeviceProject,
  CDDeviceProjectLevel,
  CDDeviceSuit,
  CDDeviceText,
  CDDeviceTrashArea,
  CDDeviceType,
  CDDeviceVisit,
  CDItemType,
  CDLearnProjectText,
  CDProduceCriteria,
  CDSpecialTraining,
  CDTrainLevel,
  CDVenue,
} from '../../src/data/excel';
import { E_BackPackLabel, E_BIZDeviceType, E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../src/shared/enums';
import { blockOf, PLANS } from '../../tools/art/halls';
import { gapless, rows } from '../../tools/tables/rows';
import { RESOURCES, REWARDS, resources, rewards } from './rewards';

/**
 * Written through the helpers `decoration`, `main`, `door` and `usual`, which set the flags that
 * belong together. Flags left out become 0 in the table.
 */
interface Device {
  /**
   * The ids of the device, its levels and its texts derive from it, so a type may stand in one
   * hall only. The type table needs a row for each type below `EnumCount`.
   */
  readonly type: E_BIZDeviceType;
  /**
   * Without a style: the level rows put the suit's name before it, so the first sandbag is 街头沙袋.
   */
  readonly name: string;
  /** Of the first level, in coins. */
  readonly price: number;
  /** Customers that it serves at once. */
  readonly places: number;
  /**
   * Time of one use, written to the table in milliseconds; 0 when left out.
   */
  readonly seconds?: number;
  /** Comes with the hall. */
  readonly own?: boolean;
  /**
   * Brings books every minute, but from the second level on only.
   */
  readonly primary?: boolean;
  /** Customers choose it themselves; not so at the entrance and the exit. */
  readonly visitor?: boolean;
  /**
   * Holds goods: 50 in the row of the first level and 10 in each later one. It also cuts
   * `waitTime` from 10000 to 1.
   */
  readonly stocked?: boolean;
  /**
   * Like `stocked`, with 100 for the first level and 20 for each later one, and the same short
   * `waitTime`.
   */
  readonly wears?: boolean;
  /**
   * The device type written to `nextDevId`; 0 if there is none. It has to be a type with a row of
   * its own.
   */
  readonly next?: E_BIZDeviceType;
  /**
   * Becomes 'device' in the table when left out, so decorations without it are shown as devices
   * are.
   */
  readonly show?: 'floor' | 'wall';
}

const t = E_BIZDeviceType;
/**
 * No places is what marks a decoration further on: it gets 4 popularity a level instead of 2, no
 * shorter use time, and no part in the areas. A price of 0 does not make it come with the hall
 * here, so floor and wall add `own` themselves.
 */
const decoration = (type: E_BIZDeviceType, name: string, price: number, show?: 'floor' | 'wall'): Device => ({
  type,
  name,
  price,
  show,
  places: 0,
});
/**
 * It is never `own` and not for visitors, so it has to be bought and gets 0 in `isPay`.
 */
const main = (type: E_BIZDeviceType, name: string, price: number, places = 2): Device => ({
  type,
  name,
  price,
  places,
  primary: true,
  seconds: 10,
});
/**
 * Free ones come with the hall, through `own: !price`: the mat costs 0 and is there, the desk
 * costs 60 and is not.
 */
const door = (type: E_BIZDeviceType, name: string, price: number): Device => ({ type, name, price, places: 3, own: !price, seconds: 3 });
/**
 * `more` is spread last, so it can replace any of the values above it, such as `seconds`.
 */
const usual = (type: E_BIZDeviceType, name: string, price: number, places = 1, more: Partial<Device> = {}): Device => ({
  type,
  name,
  price,
  places,
  own: !price,
  visitor: true,
  seconds: 8,
  ...more,
});

/** What stands in the halls. In the fighting hall the ring, the dummy and the desk are built first, one after the other. */
const HALLS: Record<number, Device[]> = {
  [E_BIZVenueType.FightHall]: [
    { ...decoration(t.Floor, '训练地板', 0, 'floor'), own: true },
    { ...decoration(t.Wall, '复古砖墙', 0, 'wall'), own: true },
    main(t.BoxingRing, '擂台', 100),
    main(t.WoodenDummy, '木人桩', 30, 1),
    door(t.WelcomeDesk, '迎宾台', 60),
    usual(t.Sandbag, '沙袋', 150, 2, { wears: true }),
    door(t.WelcomeMat, '迎宾垫', 0),
    usual(t.MeditationMat, '冥想垫', 0, 2),
    usual(t.Barbell, '杠铃', 0),
    usual(t.Sofa, '长沙发', 0, 3),
    usual(t.DrinksMachine, '饮料机', 400, 1, { stocked: true }),
    usual(t.SnacksTable, '点心桌', 500, 2, { stocked: true, next: t.Sofa }),
    usual(t.RunningMachine, '跑步机', 600, 2, { wears: true }),
    usual(t.Bicycle, '动感单车', 800, 2),
    usual(t.StrengthenMachine, '力量训练器', 1200, 2, { wears: true }),
    usual(t.VIPSofa, '贵宾沙发', 2000, 2),
    decoration(t.Lamp, '霓虹灯', 200, 'wall'),
    decoration(t.Statue, '武神像', 900),
    decoration(t.MeditationTable, '冥想香案', 300),
    decoration(t.FoldingScreen, '山水屏风', 350),
    decoration(t.WeaponRack, '兵器架', 450),
    decoration(t.EquipmentRack, '护具架', 450),
    decoration(t.TV, '大电视', 700, 'wall'),
    decoration(t.VIPTable, '贵宾茶几', 1000),
    decoration(t.BoxingRack, '拳套架', 500),
    decoration(t.HonorRack, '荣誉柜', 1500),
  ],
  [E_BIZVenueType.GravityChamber]: [
    door(t.ControlTable, '重力控制台', 0),
    main(t.SimulatorCabin, '模拟舱', 4000),
    usual(t.WindArea, '风场', 0, 2),
    usual(t.ExerciseArea, '负重区', 0, 2),
    usual(t.ChasingArea, '追光区', 5000),
    usual(t.BalanceWood, '平衡木', 6000),
    usual(t.Launcher, '弹射器', 8000),
    door(t.EnergyCabin, '能量舱', 0),
  ],
  [E_BIZVenueType.AbilityChamber]: [
    door(t.PowerStrengthen, '异能强化仪', 0),
    main(t.SpiritPractice, '念力台', 15000),
    usual(t.FlashMove, '瞬移台', 0, 2),
    usual(t.ElectricityTool, '放电装置', 0, 2),
    usual(t.FlamePractice, '火焰炉', 18000),
    usual(t.IcePractice, '寒冰台', 20000),
    door(t.TransformCabin, '变身舱', 0),
  ],
  [E_BIZVenueType.Bathroom]: [
    door(t.ClothChange, '更衣间', 0),
    main(t.HotSpringIn, '室内温泉', 50000, 4),
    usual(t.StandShower, '淋浴间', 0, 2),
    usual(t.SitShower, '坐浴区', 0, 2),
    usual(t.HotSpringOut, '露天温泉', 60000, 4),
    usual(t.HotSpringSmall, '小汤池', 70000, 2),
    usual(t.Sauna, '桑拿房', 80000, 3),
    door(t.Dresser, '梳妆台', 0),
  ],
  [E_BIZVenueType.TherapyRoom]: [
    door(t.Scanner, '扫描仪', 0),
    main(t.AcupunctureBed, '针灸床', 200000, 1),
    usual(t.MassageChair, '按摩椅', 0, 2),
    usual(t.WashPool, '足浴池', 0, 2),
    usual(t.RecoveryCabin, '恢复舱', 240000),
    usual(t.PhototherapyEquipment, '光疗仪', 280000),
    door(t.SupplyDepot, '补给站', 0),
  ],
};

/**
 * PRICES, STEP_PRICES and SUITS are read at `level - 1`, so each needs this many entries; a
 * missing price would turn the costs into NaN.
 */
const LEVELS = 6;
/** What the levels cost, in times the first one. A level pays for itself in an hour, the next in six, the later ones in days. */
const PRICES = [1, 12, 100, 450, 1600, 6500];
/** The same for the steps between them, whose gains grow by less. */
const STEP_PRICES = [1, 12, 60, 200, 550, 1500];
/** Parts of a hall, each a cell of the board. */
const AREAS = ['东区', '西区', '南区', '北区', '内场', '外场', '中庭'];
/**
 * In the order of the levels, since the position gives `deviceLevel`. The suits of hall 2 are
 * numbered 21 to 26.
 */
const SUITS = ['街头', '国风', '都市', '赛博', '星际', '王者'];

/** The number of the device that stands for a type, and of its level. */
export const deviceOf = (type: E_BIZDeviceType): number => type * 100 + 1;
/**
 * For type 7 and level 3, device 701 gives 70103. Two digits are left for the level.
 */
export const levelOf = (type: E_BIZDeviceType, level: number): number => deviceOf(type) * 100 + level;

/**
 * The rank counts from 1 within a hall and follows the order in HALLS. It enters `unlockPop`, so
 * moving an entry also changes what its levels require.
 */
const devices = Object.entries(HALLS).flatMap(([venue, list]) =>
  list.map((device, i) => ({ ...device, venueId: Number(venue), rank: i + 1 })),
);
/**
 * Sets an underscore before each capital that a small letter follows, except at the start. So
 * WelcomeDesk gives welcome_desk, while capitals in a row stay together: VIPSofa gives vip_sofa
 * and TV gives tv. Pictures and resources are both named this way, so renaming an enum member
 * renames its files.
 */
const nameOf = (type: E_BIZDeviceType): string => E_BIZDeviceType[type].replace(/(?!^)([A-Z][a-z])/g, '_$1').toLowerCase();

/** Customers use a device from the row before it. */
function places({ venueId, type, places }: Device & { venueId: number }): number[] {
  // The place on the board comes from the hall plans; a type without a block there gets no
  // positions.
  const block = blockOf(venueId, type);
  // Up to two customers stand one column in from the edge; three or more need the first column as
  // well.
  const first = places > 2 ? 0 : 1;
  // One flat list of row and column pairs. With rows [4, 6], columns [2, 5] and two places it is
  // [7, 3, 7, 4]; with three places it is [7, 2, 7, 3, 7, 4].
  return block ? gapless(places, (place) => [block.rows[1] + 1, block.cols[0] + first + place - 1]).flat() : [];
}

/** Trash lies where a device of the fighting hall is to stand. */
function trashOn(type: E_BIZDeviceType) {
  // Without a block both lists are empty, and the check for two corners then stops the row instead
  // of letting trash lie nowhere.
  const { rows = [], cols = [] } = blockOf(E_BIZVenueType.FightHall, type) ?? {};
  // Pairs up the ends: rows [4, 6] and columns [2, 5] become [4, 2, 6, 5], the first and the last
  // cell.
  return { deviceIdArr: [deviceOf(type)], noWalkPos: rows.flatMap((row, i) => [row, cols[i]]) };
}

/**
 * Doubles with each level and rounds up, so a base above 0 never gives nothing: 1.5 gives 2, 3 and
 * 6 for levels 1 to 3.
 */
const bonus = (base: number, level: number): number => Math.ceil(base * 2 ** (level - 1));

/** Services: the device type, and the popularity that research takes. */
const PROJECTS: [id: number, name: string, type: E_BIZDeviceType, popularity: number][] = [
  [1000, '冥想指导', t.MeditationMat, 0],
  [1001, '沙袋陪练', t.Sandbag, 60],
  [1002, '擂台切磋', t.BoxingRing, 150],
  [1003, '重力慢跑', t.ExerciseArea, 700],
  [1004, '瞬移体验', t.FlashMove, 1400],
  [1005, '搓背服务', t.SitShower, 2800],
  [1006, '肩颈按摩', t.MassageChair, 3000],
];
/**
 * Also bounds the device level that a star needs, half the star rounded up: star 10 needs level 5,
 * within LEVELS. As for the fees, the first service, rank 0, takes 50 at star 1 and 130 at star 2;
 * the second takes 150 and then 360, a smaller step in proportion.
 */
const PROJECT_STARS = 10;
/** The fee of a star: a part of a minute's income in the days in which players reach it. Later services begin higher and grow slower. */
const feeOf = (rank: number, star: number): number => 10 * Math.round(5 * 3 ** rank * (2.6 * 0.92 ** rank) ** (star - 1));
/**
 * Added to a service's number to give the id of its book, 61000 for service 1000. The event
 * rewards write such ids out as numbers, so they have to follow a change here.
 */
const BOOKS = 60000;

/**
 * The primary devices and the sandbag. The list is kept by hand, so a new primary device gets no
 * training by itself.
 */
const TRAININGS = [t.BoxingRing, t.WoodenDummy, t.Sandbag, t.SimulatorCabin, t.SpiritPractice, t.HotSpringIn, t.AcupunctureBed];

const sum = (counts: readonly number[]): number => counts.reduce((total, count) => total + count, 0);
/**
 * 0 if the type stands in no hall.
 */
const venueOf = (type: E_BIZDeviceType): number => devices.find((device) => device.type === type)?.venueId ?? 0;

/**
 * The type table has to cover the whole enumeration. The keys of a numeric enum include its names,
 * which turn into NaN and fail both comparisons, and `EnumCount` is shut out as well. In the visit
 * table the three rates of a star add up to 10000, and the numbers of visits move up by one from
 * the third star: 2, 3 and 4 instead of 1, 2 and 3.
 */
export default [
  rows(
    CDDeviceType,
    devices.map((device) => ({
      id: device.type,
      name: device.name,
      imgName: nameOf(device.type),
      venueId: device.venueId,
      projectRank: device.rank,
      showType: device.show ?? 'device',
      maxUseNum: device.places,
      nextDevId: device.next ?? 0,
      isVisitor: device.visitor ? 1 : 0,
      isPrimary: device.primary ? 1 : 0,
      isPay: device.visitor ? 1 : 0,
      isDu: device.wears ? 1 : 0,
      isConsume: device.stocked ? 1 : 0,
      useTime: (device.seconds ?? 0) * 1000,
      waitTime: device.wears || device.stocked ? 1 : 10000,
    })),
    {
      needs: Object.keys(E_BIZDeviceType)
        .map(Number)
        .filter((type) => type > 0 && type < t.EnumCount),
      refers: { nextDevId: CDDeviceType },
    },
  ),
  rows(
    CDDevice,
    devices.map((device) => ({
      id: deviceOf(device.type),
      venueId: device.venueId,
      deviceType: device.type,
      name: device.name,
      rank: device.rank,
      resName: nameOf(device.type),
      usePos: places(device),
      coinAreaId: device.venueId,
      isDefaultUnlock: device.own ? 1 : 0,
    })),
    { refers: { deviceType: CDDeviceType, venueId: CDVenue, coinAreaId: CDCoinArea } },
  ),
  rows(
    CDDeviceLevel,
    devices.flatMap(({ type, name, price, places, primary, stocked, wears, venueId, rank }) =>
      gapless(LEVELS, (level) => {
        const base = price || 20 * 5 ** (venueId - 1);
        // The sandbag, with price 150 and rank 6, costs 150 * 12 = 1800 at level 2, takes
        // popularity 52 times the hall number, and 150 * 0.2 * 12 = 360 for a step. Its income
        // base is about 4.67, so level 1 brings 5 coins a minute and level 2 brings 10.
        // `delUseTime` is set at odd levels only, and just for devices with places.
        return {
          id: levelOf(type, level),
          deviceId: deviceOf(type),
          level,
          name: `${SUITS[level - 1]}${name}`,
          desc: `${SUITS[level - 1]}风格的${name}。`,
          unlockCoin: Math.round((price || (level > 1 ? base : 0)) * PRICES[level - 1]),
          unlockPop: (level - 1) * (40 + rank * 2) * venueId,
          unlock5d: [E_PlayerPropertyId.Charm + (type % 5), Math.max(0, level - 2)],
          // The last one is so dear that it has to bring twice as much.
          addCoinPerMin: bonus(base ** 0.8 / 15 + 1, level < LEVELS ? level : level + 1),
          addBookPerMin: primary && level > 1 ? Math.ceil((base ** 0.5 / 32) * 1.7 ** (level - 1)) : 0,
          addPop: places ? level * 2 : level * 4,
          delUseTime: places && level % 2 ? 300 : 0,
          maxGoodsNum: stocked ? (level === 1 ? 50 : 10) : 0,
          maxDuNum: wears ? (level === 1 ? 100 : 20) : 0,
          subLevelNum: 10,
          subLevelAddCoin: bonus(base ** 0.8 / 150 + 0.5, level),
          subLevelExpend: Math.round(base * 0.2 * STEP_PRICES[level - 1]),
        };
      }),
    ),
    {
      refers: { deviceId: CDDevice },
      gapless: ['level:deviceId'],
      // A pair, not a list of any length. The attribute is one of five numbers starting at
      // `Charm`, picked by the type, so those five must follow each other. Levels 1 and 2 ask for
      // attribute level 0, level 6 asks for 4.
      check: ({ unlock5d }) => unlock5d.length !== 2 && 'an attribute and its level',
    },
  ),
  rows(
    CDCoinArea,
    Object.keys(HALLS).map((venue) => ({ id: Number(venue), coinPos: [...PLANS[Number(venue)].pile] })),
  ),
  rows(
    CDDeviceVisit,
    gapless(4, (customerStar) =>
      [2500, 4500, 3000].map((visitRate, i) => ({
        id: customerStar * 10 + i,
        customerStar,
        visitNum: i + 1 + Math.floor(customerStar / 3),
        visitRate,
      })),
    ).flat(),
  ),
  rows(
    CDDeviceText,
    devices.map(({ type, name }) => ({
      id: type,
      name,
      addVenueCoin: '主设施每次收费+{X}金币',
      addVenueBook: '主设施每次收费+{X}格斗书',
      addCoinPerMin: '每分钟+{X}金币',
      addBookPerMin: '每分钟+{X}格斗书',
      addCoinUsed: '每次使用+{X}金币',
      addPop: '人气+{X}',
      delUseTime: '使用时间缩短{X}%',
    })),
  ),
  rows(
    CDDeviceTrashArea,
    [
      { id: 1, name: '废弃纸箱', ...trashOn(t.Bicycle), prefab: 'trash_1', needPop: 20, expendCoin: 200 },
      { id: 2, name: '旧器材堆', ...trashOn(t.VIPSofa), prefab: 'trash_2', needPop: 80, expendCoin: 800 },
    ].map((row) => ({ ...row, venueId: E_BIZVenueType.FightHall })),
    { refers: { deviceIdArr: CDDevice }, check: ({ noWalkPos }) => noWalkPos.length !== 4 && 'two corners' },
  ),
  rows(
    CDDeviceSuit,
    Object.keys(HALLS).flatMap((venue) =>
      SUITS.map((name, i) => ({ themeId: Number(venue) * 10 + i + 1, venueId: Number(venue), deviceLevel: i + 1, name: `${name}套装` })),
    ),
    { gapless: ['deviceLevel:venueId'] },
  ),
  rows(
    CDDeviceArea,
    Object.entries(HALLS).flatMap(([venue, list]) => {
      // Decorations take no part, having no places; the others keep the order of the hall.
      const used = list.filter((device) => device.places > 0).map((device) => deviceOf(device.type));
      // Two devices to an area, the last one taking a single device if their number is odd: area 2
      // takes entries 2 and 3. The fighting hall has 14 such devices and so uses all seven names
      // of AREAS; a fifteenth would need another name.
      return gapless(Math.ceil(used.length / 2), (area) => ({
        id: Number(venue) * 10 + area,
        name: AREAS[area - 1],
        venueId: Number(venue),
        param: used.slice(area * 2 - 2, area * 2),
      }));
    }),
    { refers: { param: CDDevice } },
  ),

  rows(
    CDDeviceProject,
    PROJECTS.map(([projectId, name, deviceType, unlockPopNum], i) => ({
      projectId,
      name,
      deviceType,
      unlockPopNum,
      icon: projectId,
      venueId: venueOf(deviceType),
      text: `顾客点名要的${name}。`,
      unlockDeviceId: [deviceOf(deviceType)],
      unlockDeviceLevel: [i ? 2 : 1],
    })),
    {
      refers: { deviceType: CDDeviceType, unlockDeviceId: CDDevice },
      needs: [1000],
      // 60000 + 5535 is 65535, the largest number that 16 bits can hold, and no book may go beyond
      // it.
      check: ({ projectId }) => projectId > 5535 && 'its book has no id',
    },
  ),
  rows(
    CDItemType,
    PROJECTS.map(([id, name]) => ({
      id: BOOKS + id,
      name: `《${name}》`,
      quality: 4,
      text: `研究“${name}”所需的秘籍。`,
      backpackLabel: E_BackPackLabel.Others,
      giftSort: 100,
    })),
  ),
  rows(
    CDDeviceProjectLevel,
    PROJECTS.flatMap(([projectId, , type], i) =>
      gapless(PROJECT_STARS, (projectLevel) => ({
        id: projectId * 100 + projectLevel,
        projectId,
        projectLevel,
        venueId: venueOf(type),
        needPop: projectLevel * 45 * (i + 1),
        needDeviceLevel: Math.min(LEVELS, Math.ceil(projectLevel / 2)),
        needPlayerLevel: projectLevel * 3,
        ...rewards([E_ResId.Coin, feeOf(i, projectLevel)]),
        expendItem: [E_ResId.DeviceProjectLevelUp],
        expendNum: [projectLevel * 5],
      })),
    ),
    { rewards: [REWARDS, [null, 'expendItem', 'expendNum']], gapless: ['projectLevel:projectId'] },
  ),
  rows(CDLearnProjectText, [
    { id: 1, text: '馆长，今天想试点新的！' },
    { id: 2, text: '听说你们这里的服务特别好？' },
    { id: 3, text: '我赶时间，快一点哦。' },
  ]),
  rows(CDProduceCriteria, [{ id: 1, type: 1, text: '开业大吉', target: 1 }]),

  rows(
    CDSpecialTraining,
    TRAININGS.map((type) => {
      // A type that stands in no hall would get an empty name and hall 0, so TRAININGS may only
      // hold types listed in HALLS.
      const name = devices.find((device) => device.type === type)?.name ?? '';
      const venueId = venueOf(type);
      // A training has the number of its device, which allows one for each device. Items and
      // amounts are paired by position. From 2 to 8 hours the coins and books double with the
      // time, while vitality stays at 1.
      return {
        id: deviceOf(type),
        venueId,
        name: `${name}专项训练`,
        titleDescription: `${name}突破训练`,
        resName: nameOf(type),
        deviceType: type,
        // Levels add only to what a training gives anyway: coins and vitality.
        rewardItem2h: [E_ResId.CoinMin5, E_ResId.Vitality],
        rewardNum2h: [1, 1],
        rewardItem4h: [E_ResId.CoinMin5, E_ResId.BookMin5, E_ResId.Vitality],
        rewardNum4h: [2, 2, 1],
        rewardItem8h: [E_ResId.CoinMin5, E_ResId.BookMin5, E_ResId.Vitality],
        rewardNum8h: [4, 4, 1],
        exp: [10, 25, 60],
        extraExp: 20,
        dayCount: 3,
        text1: [`我想试试&${name}&！`, `今天状态正好，帮我安排&${name}&吧。`],
        text2: ['还没练够，再来！', `果然还是&${name}&最适合我。`],
      };
    }),
    {
      refers: { id: CDDevice, deviceType: CDDeviceType },
      rewards: [
        [null, 'rewardItem2h', 'rewardNum2h'],
        [null, 'rewardItem4h', 'rewardNum4h'],
        [null, 'rewardItem8h', 'rewardNum8h'],
      ],
      // In the order of the rewards above: 10 for two hours, 25 for four and 60 for eight.
      check: ({ exp }) => exp.length !== 3 && 'experience for each duration',
    },
  ),
  rows(
    CDTrainLevel,
    // Each level adds something: coins every third one, vitality the others.
    gapless(10, (level) => {
      // Grows at levels 3, 6 and 9.
      const coins = Math.floor(level / 3);
      // Hides the function `bonus` of this module. The two amounts always add up to `level - 1`,
      // so each level gives one more than the last: level 7 has 2 coin items and 4 vitality. Level
      // 1 gives 0 of both.
      const bonus = resources([E_ResId.CoinMin5, coins], [E_ResId.Vitality, level - 1 - coins]);
      // Level 2 needs 60 experience, level 10 needs 9 * 9 * 60 = 4860.
      return { level, exp: (level - 1) * (level - 1) * 60, ...bonus };
    }),
    {
      rewards: [RESOURCES],
      gapless: ['level'],
      // Rows lie in order from level 1 at index 0, so `level - 2` is the row before; level 1 has
      // none and is skipped. The sums count items of both kinds alike, so swapping one for the
      // other does not pass as a gain.
      check: ({ level, rewardNum }, all) => level > 1 && sum(rewardNum) <= sum(all[level - 2].rewardNum) && 'a level that adds nothing',
    },
  ),
];
