/** Card pools: what a draw costs and can bring, and the rankings and tasks of the feasts. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES, REWARDS } from './columns';

export class CDDrawBasic extends table('DrawBasic', {
  id: u32, // E_LuckDrawCardPoolId names some
  type: u8, // E_CardPoolType
  expendItem: u32, // one for each draw
  expendDiamond: u32, // price of one
  drawGoods: u32, // goods that sell it
  dayFreeCount: u8, // free single draws a day
  pointResId: u32,
  rewardPoint: u32, // points for each draw
  pointShopId: u16,
  pityNum: u16, // draws within which a grand prize is sure
  bigUpPityNum: u16, // as pityNum, for the highest grade
  goodsShopId: u16, // shop of the pool's gifts
  top3limit: u32, // least score on the podium
  wishParams: list(u32), // first the colour of the grand prizes to choose from
}) {}

/** The entries of the pools. */
export class CDLuckyDraw extends table('LuckyDraw', {
  id: u32,
  raffleType: u8, // E_CardPoolType
  raffleGrop: u32, // the pool
  rewardType: u8, // E_RewardType
  rewardId: u32,
  rewardStar: u8,
  rewardNum: u32,
  pityType: u8, // above 0: what pityNum makes sure, as bigPityType for bigUpPityNum
  bigPityType: u8,
  isUp: u8, // featured
  isBigIcon: u8,
  rewardWeight: u32,
  shopProbability: u32, // the chance as shown, over 10000
}) {}

/** Heroes to exchange draw points for, by camp. */
export class CDHeroDrawReward extends table('HeroDrawReward', {
  id: u8, // camp
  hero: list(u32),
  weight: list(u32),
}) {}

export class CDDrawRank extends table('DrawRank', {
  id: u32,
  cardPool: u32,
  rank: u16, // last place of the band
  ...REWARDS,
}) {}

export class CDDrawTask extends table('DrawTask', {
  questId: u32,
  cardPool: u32,
  catalogue: u8, // 99: once for the whole activity, others daily
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questTitle: string,
  ...RESOURCES,
  skip: u16, // E_JumpType
}) {}
