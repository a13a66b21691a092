/** The battle passes: levels with a free and an advanced track, and the quests that bring their experience. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, REWARDS } from './columns';

export class CDPermitBasic extends table('PermitBasic', {
  id: u16,
  name: string,
  nextId: u16,
  duration: u16, // days
  addLevel: u16, // levels that the dearer pass brings at once
}) {}

export class CDPermitLevel extends table('PermitLevel', {
  id: u32,
  permitId: u16,
  level: u16,
  needExp: u32, // from the level before
  buyExpPrice: u32, // diamonds for this level
  ...REWARDS,
  supperRewardType: list(u32),
  supperReward: list(u32),
  supperRewardNum: list(u32),
}) {}

export class CDPermitQuest extends table('PermitQuest', {
  id: u32,
  permitId: u16,
  countType: u8, // E_TaskCountType
  updateType: u8, // E_UpdateType: when it begins anew; 0: with the season
  ...CONDITION,
  rewardExp: u32, // experience of the pass
  questName: string,
  questTxt: string,
  skipWindow: u16, // E_JumpType
}) {}
