/** The small games: those of the halls with their components, and those that end with a score. */
import { i32, list, string, table, u8, u16, u32 } from '../table';

/** The games of the halls. */
export class CDGameConfig extends table('GameConfig', {
  venueId: u8,
  name: string,
  stepLimit: u16,
  stepResId: u32, // the resource that each step costs
  recoverTime: u32,
  defaultValue: u16,
  freeResetCount: u16,
  freeRevokeCount: u16,
  rank: list(i32), // resources to win, in display order; those below 10000 are not shown in the bag
  startWeekday: list(u16), // open on these days, 1 Monday to 7 Sunday, ascending
  firstTimeContinueDay: u8, // open every day up to this day of the server
}) {}

/** What merged tiles bring, by the level of the game's first component. */
export class CDGamePoint2048 extends table('GamePoint2048', {
  moduleLevel: u8,
  everyReward: list(u32),
  weight: list(u32),
  everyRewardNum: list(u32),
}) {}

/** Levels of the link game. Item -3 stands for customers, mystery item -2 for seconds, -1 for a surprise. */
export class CDConnectGame extends table('ConnectGame', {
  levelId: u8,
  mapsize: list(u8), // rows, columns
  itemGrids: u8, // cells that hold an item
  items: list(i32),
  itemNums: list(u32),
  itemsWeight: list(u8),
  probability: u32, // of a mystery pair, over 10000
  mysteryItems: list(i32),
  mysteryItemsCount: list(u8),
  mysteryItemsWeight: list(u8),
}) {}

/** Levels of the components that improve a hall and its game. The detail window walks the five gains from addVenueCoin on. */
export class CDGameComponentLevel extends table('GameComponentLevel', {
  id: u32,
  venueId: u8,
  componentId: u8,
  componentLevel: u16,
  componentName: string,
  componenteDescription: string,
  deviceType: u16,
  smallIcon: list(u32), // one for each gain
  addVenueCoin: u32,
  addVenueBook: u32,
  addCoinUsed: u32, // for each paid use of a device of that type
  addPop: u32,
  addMovetimes: u32, // to the number up to which steps recover
  addProperty1: list(u16), // E_PlayerPropertyId
  addPropertyNum1: list(u32),
  addProperty2: list(u16),
  addPropertyNum2: list(u32),
  needItem: list(u32), // what has to be held, not paid
  needItemNum: list(u32),
  costMaterialsId: list(u32),
  costMaterialsCount: list(u32),
}) {}

/** Components of the ability chamber, which the mining machine improves by chance. */
export class CDAbilityChamberLevel extends table('AbilityChamberLevel', {
  componentId: u8,
  componentName: string,
  componenteDescription: string,
  maxValue: u32,
  deviceType: u32,
  addCoinUsed: list(u16),
  costMaterialsId: list(u32), // for one run of the machine, read from the first row
  costMaterialsCount: list(u32),
  rewardItem: u32,
  weight: u16,
  rewardItemNum: u32,
}) {}

/** What the mining game holds, by depth. */
export class CDMiningGame extends table('MiningGame', {
  levelId: u8,
  depthRange: list(u16), // from the first depth up to below the second
  elementalRatio: list(u16),
  overallResourceRatio: u16,
  resourceDistributionWeights: list(u32),
  crystalsCount: list(u32),
}) {}

/** Levels of the tile game. Item -3 stands for customers. */
export class CDHotspringGame extends table('HotspringGame', {
  levelId: u8,
  mapsize: list(u8), // rows, columns
  itemGrids: list(u8), // tiles on each floor, the top one first
  items: list(i32),
  itemNums: list(u32),
  itemsWeight: list(u8),
  probability: u32,
  mysteryNum: u8, // mystery triples
  mysteryItems: list(i32),
  mysteryItemsCount: list(u32),
  mysteryItemsWeight: list(u8),
}) {}

/** What the score games do for the player's attributes. */
export class CDSmallGameId extends table('SmallGameId', {
  id: u16, // E_SmallGameType
  gameName: string,
  add5dType: u16, // E_PlayerPropertyId
  add5dNum: list(u16), // gain by result, the lowest first
}) {}

/** Recipes: portions of each food and sauce. The game walks these columns in their order. */
export class CDBbqIngredient extends table('BbqIngredient', {
  id: u32,
  dishName: string,
  beef: u8,
  chicken: u8,
  fish: u8,
  pepper: u8,
  potato: u8,
  corn: u8,
  mushroom: u8,
  chiliSauce: u8,
  yogurt: u8,
}) {}

/** Stages of the basketball game. */
export class CDBasketballChapter extends table('BasketballChapter', {
  chapter: u8,
  isMove: list(u8), // above 0: the rim moves
  moveSpeed: u16, // px a second
  needNum: u16, // baskets up to the next stage
  time: u32, // ms for each basket
}) {}

/** Extra points for baskets in a row. */
export class CDSpecialPoint extends table('SpecialPoint', {
  id: u8,
  firstBarrier: u8, // length of the row
  extraPoint: u16,
}) {}

/** Levels of the pin game. */
export class CDKnifeThrow extends table('KnifeThrow', {
  chapter: u8,
  passStar: u8,
  firstBarrier: u8, // pins that stick at the start
  firstSpeed: u16, // ms for a turn
  firstSpin: list(u8), // directions in turn, 1 clockwise
  knife: u8, // pins to throw
  reverseTime: u16, // ms between changes of direction
  reverseSpeedAdd: list(u8), // ms that each change takes off a turn
  point: u8, // for each pin
}) {}
