/*
 * Builds the tables of the small games in the halls and on the street, and of the components that
 * their materials pay for. `MATERIALS` is the common ground: its ids become item types, appear
 * among the yields of the hall games and return as the cost of component levels. `COMPONENTS` is
 * unfolded into ten levels each before the default export, which turns the lists and formulas into
 * rows. Several tables carry a check that returns a message when a board or a range of depths does
 * not work out.
 */
import {
  CDAbilityChamberLevel,
  CDBasketballChapter,
  CDBbqIngredient,
  CDConnectGame,
  CDDeviceType,
  CDGameComponentLevel,
  CDGameConfig,
  CDGamePoint2048,
  CDHotspringGame,
  CDItemType,
  CDKnifeThrow,
  CDMiningGame,
  CDPlayerProperty,
  CDSmallGameId,
  CDSpecialPoint,
} from '../../src/data/excel';
import { E_BIZDeviceType, E_BIZVenueType, E_PlayerPropertyId, E_ResId, E_SmallGameType } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const { Point2048, EnergyStone, SuperCrystal, CoinMin5, BookMin5 } = E_ResId;
const { Attack, Health, DamageReductionValue, CriticalHitValue } = E_PlayerPropertyId;

/** What the games yield beside the points, to build components with. */
const MATERIALS: Readonly<Record<number, readonly [id: number, name: string][]>> = {
  [GravityChamber]: [
    [Point2048 + 1, '引力芯片'],
    [Point2048 + 2, '磁悬浮环'],
    [Point2048 + 3, '反重力核心'],
  ],
  [AbilityChamber]: [
    [EnergyStone + 1, '赤焰晶片'],
    [EnergyStone + 2, '寒冰晶片'],
    [EnergyStone + 3, '雷电晶片'],
  ],
  [Bathroom]: [
    [94002, '温泉浴球'],
    [94003, '香木桶'],
    [94004, '暖玉石'],
  ],
  [TherapyRoom]: [
    [95002, '银针包'],
    [95003, '艾草卷'],
    [95004, '修复凝胶'],
  ],
};
/**
 * Keeps the order of the list, which the callers rely on: the first material is the cheapest in
 * quality and is asked for in the largest number. A hall without an entry in `MATERIALS` makes
 * this throw.
 */
const materialOf = (hall: number): number[] => MATERIALS[hall].map(([id]) => id);

/**
 * One component without its levels. `hall` and `property` are also keys into the records of this
 * module, which accept any number, so the compiler won't notice a missing entry.
 */
interface Component {
  /**
   * Looks up materials and `GAINS`, and is also a factor in ids, books and most fees.
   */
  readonly hall: number;
  readonly name: string;
  readonly text: string;
  readonly device: E_BIZDeviceType;
  /**
   * Needs an entry in `STEPS`; without one the amount added would come out as NaN.
   */
  readonly property: E_PlayerPropertyId;
}

/**
 * Three components for a hall, one hall after the other. The number of a component is worked out
 * from its place here, so a fourth in a hall or a changed order would shift the ids and the
 * materials of those that follow.
 */
const COMPONENTS: readonly Component[] = [
  {
    hall: GravityChamber,
    name: '重力引擎',
    text: '让舱内重力更加稳定',
    device: E_BIZDeviceType.SimulatorCabin,
    property: DamageReductionValue,
  },
  {
    hall: GravityChamber,
    name: '气流涡轮',
    text: '风场的风更大，汗也更多',
    device: E_BIZDeviceType.WindArea,
    property: Attack,
  },
  {
    hall: GravityChamber,
    name: '平衡陀螺',
    text: '站得稳，才打得准',
    device: E_BIZDeviceType.BalanceWood,
    property: CriticalHitValue,
  },
  {
    hall: AbilityChamber,
    name: '闪现模块',
    text: '缩短每次瞬移的冷却',
    device: E_BIZDeviceType.FlashMove,
    property: CriticalHitValue,
  },
  {
    hall: AbilityChamber,
    name: '心灵放大器',
    text: '意念再小也能推动巨石',
    device: E_BIZDeviceType.SpiritPractice,
    property: Attack,
  },
  {
    hall: AbilityChamber,
    name: '恒温熔炉',
    text: '火焰训练从此不怕断火',
    device: E_BIZDeviceType.FlamePractice,
    property: Attack,
  },
  {
    hall: Bathroom,
    name: '泉水净化器',
    text: '清澈见底，百泡不厌',
    device: E_BIZDeviceType.HotSpringIn,
    property: Health,
  },
  { hall: Bathroom, name: '蒸汽炉', text: '三分钟蒸出一身轻松', device: E_BIZDeviceType.Sauna, property: DamageReductionValue },
  { hall: Bathroom, name: '花瓣喷头', text: '洗完自带香气', device: E_BIZDeviceType.StandShower, property: Health },
  {
    hall: TherapyRoom,
    name: '穴位投影仪',
    text: '一针下去，绝不扎偏',
    device: E_BIZDeviceType.AcupunctureBed,
    property: Attack,
  },
  {
    hall: TherapyRoom,
    name: '揉捏机械臂',
    text: '力道可调，请勿逞强',
    device: E_BIZDeviceType.MassageChair,
    property: DamageReductionValue,
  },
  {
    hall: TherapyRoom,
    name: '细胞修复仪',
    text: '昨天的淤青今天就消',
    device: E_BIZDeviceType.RecoveryCabin,
    property: Health,
  },
];
/**
 * Also the number of module levels in the 2048 table, so raising it lengthens both.
 */
const COMPONENT_LEVELS = 10;
/** What a level adds to the player's property. */
const STEPS: Readonly<Record<number, number>> = { [DamageReductionValue]: 20, [Attack]: 5, [CriticalHitValue]: 20, [Health]: 50 };
/** Their customers pay the income of the hall, and no fee. */
const MAIN: readonly E_BIZDeviceType[] = [
  E_BIZDeviceType.SimulatorCabin,
  E_BIZDeviceType.SpiritPractice,
  E_BIZDeviceType.HotSpringIn,
  E_BIZDeviceType.AcupunctureBed,
];
/** Coins a minute for each level: some hundredths of what a player earns who has just opened the hall. */
const GAINS: Readonly<Record<number, number>> = { [GravityChamber]: 400, [AbilityChamber]: 1500, [Bathroom]: 3000, [TherapyRoom]: 5000 };

/** In the two upper halls a level asks for points that are held and costs one material; in the others it costs all three. */
const componentLevels = COMPONENTS.flatMap(({ hall, name, text, device, property }, i) =>
  gapless(COMPONENT_LEVELS, (level) => {
    const materials = materialOf(hall);
    // 0 stands for a hall without points. Further down it switches `needItem` to an empty list and
    // the cost to three materials.
    const point = hall === GravityChamber ? Point2048 : hall === AbilityChamber ? EnergyStone : 0;
    // Place 4 in the list gives 4 % 3 + 1 = 2, the second component of the second hall. The number
    // also picks the extras: the first adds to `addMovetimes`, the second brings books.
    const component = (i % 3) + 1;
    // The 异能室 adds a coin to a fee for each level.
    const fee = MAIN.includes(device) ? 0 : hall === AbilityChamber ? 1 : hall * 10;
    // The id leaves two digits for the level: hall 3, component 2, level 10 is 30210. In a hall
    // with points, level 5 needs 2500 points and costs 50 of the one material that has the
    // component's number. In the other halls level 5 costs 60, 30 and 20 of the three materials,
    // since the amount is divided by the place in the list.
    return {
      id: hall * 10000 + component * 100 + level,
      venueId: hall,
      componentId: component,
      componentLevel: level,
      componentName: name,
      componenteDescription: text,
      deviceType: device,
      smallIcon: [101, ...(component === 2 ? [102] : []), ...(fee ? [103] : []), ...(component === 1 ? [105] : []), 106],
      addVenueCoin: level * GAINS[hall],
      addVenueBook: component === 2 ? level * hall * 5 : 0,
      addCoinUsed: level * fee,
      addMovetimes: component === 1 ? level : 0,
      addProperty1: [property],
      addPropertyNum1: [level * STEPS[property]],
      needItem: point ? [point] : [],
      needItemNum: point ? [level * level * 100] : [],
      costMaterialsId: point ? [materials[component - 1]] : materials,
      costMaterialsCount: point ? [level * 10] : materials.map((_, rank) => Math.ceil((level * 12) / (rank + 1))),
    };
  }),
);

/** Foods and sauces of a recipe in the order of the columns: at most four kinds, two portions of a food, three of a sauce. */
type Portions = Partial<Record<'beef' | 'chicken' | 'fish' | 'pepper' | 'potato' | 'corn' | 'mushroom' | 'chiliSauce' | 'yogurt', number>>;
/**
 * The place in the list becomes the id, so new dishes belong at the end. The portions are spread
 * straight into the row, which is why their keys must be the names of the columns; a food left out
 * is simply missing from the row. The type checks those names but not the limits on kinds and
 * portions, which have to be kept by hand.
 */
const DISHES: readonly (readonly [dishName: string, portions: Portions])[] = [
  ['招牌牛肉串', { beef: 2, chiliSauce: 1 }],
  ['彩椒牛柳', { beef: 1, pepper: 2, chiliSauce: 1 }],
  ['香辣鸡翅', { chicken: 2, chiliSauce: 2 }],
  ['酸奶嫩鸡', { chicken: 1, yogurt: 2 }],
  ['蘑菇鸡肉卷', { chicken: 1, mushroom: 2 }],
  ['爆辣烤鱼', { fish: 2, chiliSauce: 3 }],
  ['鱼香地瓜', { fish: 1, potato: 1, yogurt: 1 }],
  ['黄金玉米', { corn: 2 }],
  ['奶香玉米', { corn: 2, yogurt: 1 }],
  ['烤地瓜', { potato: 2 }],
  ['拳手套餐', { beef: 1, chicken: 1, corn: 1, chiliSauce: 1 }],
  ['海陆双拼', { beef: 1, fish: 1, yogurt: 1 }],
  ['素食三拼', { pepper: 1, corn: 1, mushroom: 1 }],
  ['田园小炒', { pepper: 1, potato: 1, mushroom: 1, yogurt: 1 }],
  ['蘑菇塔', { mushroom: 2, chiliSauce: 1 }],
  ['火山牛排', { beef: 2, pepper: 1, chiliSauce: 3 }],
  ['全家福', { beef: 1, chicken: 1, fish: 1, yogurt: 2 }],
  ['减脂鸡胸', { chicken: 2, pepper: 1 }],
  ['渔夫的午餐', { fish: 2, corn: 1, yogurt: 1 }],
  ['双色烤椒', { pepper: 2, chiliSauce: 2 }],
  ['地瓜牛腩', { beef: 1, potato: 2, yogurt: 1 }],
  ['街角小食', { potato: 1, corn: 1, chiliSauce: 1 }],
  ['馆长特供', { beef: 2, mushroom: 1, corn: 1, yogurt: 3 }],
  ['深夜食堂', { chicken: 1, mushroom: 1, corn: 1, chiliSauce: 2 }],
];

/**
 * Columns that are read together by place: the item, how many of it, and its weight. An item added
 * to one list needs a number in the other two. Shared by the hot spring and the connecting game,
 * whose rows have the same six columns.
 */
const pairs = {
  parallel: [
    ['items', 'itemNums', 'itemsWeight'],
    ['mysteryItems', 'mysteryItemsCount', 'mysteryItemsWeight'],
  ],
} as const;

/**
 * The quality of a material is 2, 3 or 4 by its place among three, so a hall with another number
 * of materials would upset the halls after it. Most figures are formulas held within bounds by
 * `Math.min` and `Math.max`. In the mine the two ratios add up to 100 at any level, 84 and 16 at
 * the first, because their limits of 40 and 60 are reached together. The basketball time falls by
 * 700 a chapter from 11300 and meets its floor of 5000 exactly in the tenth.
 */
export default [
  rows(
    CDItemType,
    Object.values(MATERIALS)
      .flat()
      .map(([id, name], i) => ({ id, name, quality: (i % 3) + 2, text: '升级场馆组件的材料，可在场馆小游戏中获得。' })),
  ),
  rows(
    CDGameConfig,
    [
      {
        venueId: GravityChamber,
        name: '重力芯片',
        stepResId: E_ResId.Step2048,
        rank: [Point2048, ...materialOf(GravityChamber)],
        startWeekday: [1, 3, 5, 7],
      },
      {
        venueId: AbilityChamber,
        name: '能量矿坑',
        stepResId: E_ResId.Pickaxe,
        rank: [SuperCrystal, EnergyStone, ...materialOf(AbilityChamber)],
        startWeekday: [2, 4, 6, 7],
      },
      {
        venueId: Bathroom,
        name: '汤池叠叠乐',
        stepResId: E_ResId.SheepPoint,
        rank: materialOf(Bathroom),
        startWeekday: [1, 2, 5, 6],
        freeResetCount: 1,
        freeRevokeCount: 3,
      },
      {
        venueId: TherapyRoom,
        name: '穴位连连看',
        stepResId: E_ResId.ConnectGamePoint,
        rank: materialOf(TherapyRoom),
        startWeekday: [3, 4, 6, 7],
      },
    ].map((row) => ({ ...row, firstTimeContinueDay: 7 })),
    { needs: [GravityChamber, AbilityChamber, Bathroom, TherapyRoom], refers: { rank: CDItemType, stepResId: CDItemType } },
  ),
  rows(CDGameComponentLevel, componentLevels, {
    refers: { deviceType: CDDeviceType, addProperty1: CDPlayerProperty },
    rewards: [
      [null, 'needItem', 'needItemNum'],
      [null, 'costMaterialsId', 'costMaterialsCount'],
    ],
    parallel: [
      ['addProperty1', 'addPropertyNum1'],
      ['addProperty2', 'addPropertyNum2'],
    ],
  }),
  rows(
    CDGamePoint2048,
    gapless(COMPONENT_LEVELS, (moduleLevel) => ({
      moduleLevel,
      everyReward: [Point2048, ...materialOf(GravityChamber)],
      weight: [60, 20, 12, 8],
      everyRewardNum: [moduleLevel * 4, moduleLevel + 1, moduleLevel, Math.ceil(moduleLevel / 2)],
    })),
    { gapless: ['moduleLevel'], rewards: [[null, 'everyReward', 'everyRewardNum']], parallel: [['everyReward', 'weight']] },
  ),
  rows(
    CDAbilityChamberLevel,
    COMPONENTS.filter(({ hall }) => hall === AbilityChamber).map(({ name, text, device }, i) => ({
      componentId: i + 1,
      componentName: name,
      componenteDescription: text,
      maxValue: 5000,
      deviceType: device,
      addCoinUsed: [5, 10, 20],
      costMaterialsId: [SuperCrystal],
      costMaterialsCount: [10],
      rewardItem: EnergyStone + 1 + i,
      rewardItemNum: 5,
      weight: 100 - i * 30,
    })),
    { gapless: ['componentId'], refers: { deviceType: CDDeviceType, rewardItem: CDItemType, costMaterialsId: CDItemType } },
  ),
  rows(
    CDMiningGame,
    gapless(8, (levelId) => ({
      levelId,
      depthRange: [(levelId - 1) * 25, levelId * 25],
      elementalRatio: [Math.max(40, 90 - levelId * 6), Math.min(60, 10 + levelId * 6)],
      overallResourceRatio: 2500 + levelId * 200,
      resourceDistributionWeights: [60, 20, 8, 5, 7], // crystals, coins, pickaxes, diamonds, customers
      crystalsCount: [levelId * 5, levelId * 8, levelId * 12],
    })),
    {
      gapless: ['levelId'],
      // Levels count from 1 and the array from 0, so `levelId - 2` is the row before. Level 3
      // starts at 50, where level 2 ends. The first level has no row before it and is passed over.
      check: ({ levelId, depthRange: [from] }, all) => levelId > 1 && all[levelId - 2].depthRange[1] !== from && 'a gap in the depths',
    },
  ),
  rows(
    CDHotspringGame,
    gapless(5, (levelId) => ({
      levelId,
      mapsize: [5, 5],
      itemGrids: [6, 9, 9, 12].slice(0, Math.min(levelId + 1, 4)),
      items: [...materialOf(Bathroom), CoinMin5, BookMin5, -3],
      itemNums: [levelId * 2, levelId, levelId, 1, 1, 2],
      itemsWeight: [30, 20, 10, 20, 10, 10],
      probability: 1000,
      mysteryNum: Math.min(levelId - 1, 2),
      mysteryItems: [E_ResId.Diamond],
      mysteryItemsCount: [5],
      mysteryItemsWeight: [1],
    })),
    {
      gapless: ['levelId'],
      ...pairs,
      // Gives a message for a bad row and false for a good one. The slice of `itemGrids` gives
      // level 1 two floors, level 2 three and the later levels four.
      check({ mapsize: [r, c], itemGrids }) {
        // The sums are 15, 24 and 36. Any remainder would leave tiles that can't be cleared in
        // threes.
        if (itemGrids.reduce((sum, tiles) => sum + tiles, 0) % 3) return 'the tiles do not come in threes';
        // Floors alternate in size, counted from 0: on a board of 5 by 5 the even ones have 4 * 4
        // = 16 places and the odd ones 25. The fullest floor has 12 tiles.
        return itemGrids.some((tiles, floor) => tiles > (floor % 2 ? r * c : (r - 1) * (c - 1))) && 'more tiles on a floor than places';
      },
    },
  ),
  rows(
    CDConnectGame,
    gapless(5, (levelId) => ({
      levelId,
      mapsize: levelId < 3 ? [6, 5] : [8, 6],
      itemGrids: levelId < 3 ? 30 : 48,
      items: [...materialOf(TherapyRoom), CoinMin5, BookMin5, -3],
      itemNums: [levelId, levelId, 1, 1, 1, 1],
      itemsWeight: [35, 25, 15, 8, 5, 12],
      probability: 1500,
      mysteryItems: [-2, -1, E_ResId.Diamond],
      mysteryItemsCount: [5, 1, 2],
      mysteryItemsWeight: [50, 30, 20],
    })),
    {
      gapless: ['levelId'],
      ...pairs,
      // An odd tile would have no partner. Both boards are filled to the last place, 30 tiles on 6
      // by 5 and 48 on 8 by 6, so more tiles need a larger `mapsize`.
      check: ({ mapsize: [r, c], itemGrids }) =>
        (itemGrids % 2 > 0 || itemGrids > r * c) && 'the tiles must be pairs that fit on the board',
    },
  ),
  rows(
    CDBbqIngredient,
    DISHES.map(([dishName, portions], i) => ({ id: i + 1, dishName, ...portions })),
    { gapless: ['id'] },
  ),
  rows(
    CDSmallGameId,
    [
      { id: E_SmallGameType.Barbecue, gameName: '街头烧烤', add5dType: E_PlayerPropertyId.Charm },
      { id: E_SmallGameType.Basketball, gameName: '街头投篮', add5dType: E_PlayerPropertyId.Courage },
      { id: E_SmallGameType.Library, gameName: '整理书架', add5dType: E_PlayerPropertyId.Iq },
    ].map((row) => ({ ...row, add5dNum: [2, 5, 8, 12] })),
    { needs: [E_SmallGameType.Barbecue, E_SmallGameType.Basketball, E_SmallGameType.Library], refers: { add5dType: CDPlayerProperty } },
  ),
  rows(
    CDBasketballChapter,
    gapless(10, (chapter) => ({
      chapter,
      isMove: [chapter > 2 ? 1 : 0],
      moveSpeed: chapter > 2 ? 40 + chapter * 15 : 0,
      needNum: 4 + chapter,
      time: Math.max(5000, 12000 - chapter * 700),
    })),
    { gapless: ['chapter'] },
  ),
  rows(
    CDSpecialPoint,
    [2, 4, 6, 10, 15].map((firstBarrier, i) => ({ id: i + 1, firstBarrier, extraPoint: i + 1 })),
    { gapless: ['id'] },
  ),
  rows(
    CDKnifeThrow,
    gapless(20, (chapter) => ({
      chapter,
      passStar: 1,
      firstBarrier: Math.min(8, Math.floor(chapter / 2)),
      firstSpeed: Math.max(1800, 4000 - chapter * 110),
      firstSpin: chapter < 4 ? [1] : [1, 2],
      knife: Math.min(12, 5 + Math.floor(chapter / 2)),
      reverseTime: Math.max(1500, 4000 - chapter * 120),
      reverseSpeedAdd: [Math.min(200, chapter * 10)],
      point: 1 + Math.floor(chapter / 5),
    })),
    { gapless: ['chapter'], check: ({ firstBarrier }) => firstBarrier > 8 && 'the pins touch each other from the start' },
  ),
];
