/** Constants and other tables that belong to no single feature. */
import { i32, list, string, table, textTable, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

/** One constant a row; `E_ConstantParam` names those that code reads. */
export class CDConstant extends table('Constant', {
  id: u16,
  name: string,
  param: u32, // the value of a constant with one
  paramArr: list(u32), // the values of one with several
  str: string,
}) {}

/** Constants of the chat: 101 messages kept, 102 longest message. */
export class CDImConstant extends table('ImConstant', {
  id: u16,
  name: string,
  param: u32,
  paramArr: list(u32),
  str: string,
}) {}

/** What players read when a request fails with a code (`E_MsgCode`). */
export class CDErrorCode extends table('ErrorCode', {
  code: i32,
  msg: string,
}) {}

/** Readable names of the game server's services, by path. */
export class CDApi extends textTable('Api', {
  api: string,
  apiName: string,
}) {}

/** What opens a feature (`E_GameFeature`). Code steps from the type of a condition to its parameter by column number. */
export class CDUnlockFeature extends table('UnlockFeature', {
  id: u32,
  feature: string,
  unlockConditionType: u8, // E_GameFeatureUnlockType, here and below
  parameters: u32, // main quest, days, player level or popularity
  unlockConditionType2: u8,
  parameters2: u32,
  unLockByClient: u8, // 1: the client reports the unlock
  ...REWARDS,
  rank: u16, // position in the feature preview, 0: none
  title: string, // lock text; "&&" stands for the number of main quests left
  title2: string,
  text: string,
}) {}

export class CDQuestType extends table('QuestType', {
  typeId: u32,
  text: string,
  clientStatistics: u8,
  skip: u16,
}) {}

export class CDWindow extends table('Window', {
  id: u32,
}) {}

/** Parts of random role names; either may be empty. */
export class CDRandName extends table('RandName', {
  id: u32,
  surname: string,
  name: string,
}) {}
