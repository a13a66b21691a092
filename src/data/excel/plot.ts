/** Story plots with their wishes, and the quests of the business book. */
import { list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES, REWARDS } from './columns';

export class CDMainPlot extends table('MainPlot', {
  startPlotId: u16, // also its opening dialogue
  produceCriteria: u32, // main quest after which it starts
  produceType: u8, // E_ActivateType
  customer: u16,
  hero: u16, // whose wish it is without a customer
  produceVenue: u8,
  text: string,
  endPlotId: u16, // closing dialogue, the next id; 0 for none
  ...REWARDS,
  produceRewardItem: u16, // names the service that is wished for
  produceRewardNum: u16,
  questText: string,
}) {}

/** Tasks of a wish. */
export class CDPlotQuest extends table('PlotQuest', {
  id: u16,
  plotId: u16,
  questType: u16, // E_TaskType
  param: list(u32),
  target: u32,
  questText: string,
  skip: u32, // E_JumpType
  countType: u16, // E_TaskCountType
  windowParam: u32,
}) {}

/** Lines of the dialogues. */
export class CDPlotTalk extends table('PlotTalk', {
  id: u32,
  type: u16, // dialogue
  endMark: u8, // the last line
  talkerType: u8, // 0 the player, 1 a customer, 2 a hero
  senderId: string,
  name: string,
  text: string,
}) {}

export class CDBusinessBookQuest extends table('BusinessBookQuest', {
  id: u32,
  bookId: u8,
  questType: u16, // E_TaskType
  countType: u16, // E_TaskCountType
  param: list(u32),
  target: u32,
  questText: string,
  ...RESOURCES,
  skip: u32, // E_JumpType
  windowParam: u32,
}) {}
