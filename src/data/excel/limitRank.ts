/** Ranking sprints: seasons in which players compete in one figure, with rewards, targets and goods of their own. */
import { string, table, u8, u16, u32 } from '../table';
import { CONDITION, REWARDS } from './columns';

export class CDLimitRankBasic extends table('LimitRankBasic', {
  id: u32,
  rankType: u8, // E_LimitRankType
  serverRankType: u16, // E_ServerActivityType
  rankName: string,
  propName: string, // of the figure
  onLimit: u32, // least score on the list; of the campaign: a small level
  top3limit: u32, // least score on the podium
  limitText: string,
  btnIcon: string,
  btnWord: string,
  banner: string,
  bannerColor: string, // RRGGBB
  titleTip: string,
  skip: u16, // E_JumpType
  nextId: u32,
  nextCd: u32, // minutes between two seasons
  startTime: u32, // minutes since the server opened, as endTime
  endTime: u32,
  showTime: u32, // minutes for which the result stays
}) {}

export class CDLimitRankTarget extends table('LimitRankTarget', {
  id: u32,
  basicId: u32,
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questText: string,
  ...REWARDS,
  skip: u16, // E_JumpType
}) {}

export class CDLimitRankGift extends table('LimitRankGift', {
  id: u32,
  basicId: u32,
  goodsId: u32,
}) {}

export class CDLimitRankReward extends table('LimitRankReward', {
  id: u32,
  basicId: u32,
  rank: u16, // last place of the band
  ...REWARDS,
}) {}
