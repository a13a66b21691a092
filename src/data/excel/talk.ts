/** What is said and read on the street. */
import { list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES } from './columns';

/** Branching talks at a shop; a section starts with its lowest id. */
export class CDTalkEvent extends table('TalkEvent', {
  id: u32,
  buildingId: u8,
  sectionGroup: u16,
  sectionId: u32,
  textId: u16,
  talkerId: u16, // 0 for the narrator, 1 for the player, else a hero
  name: string,
  conteng: string, // when empty, the player says the chosen answer
  optionA: string,
  optionB: string,
  optionCorrect: list(u8), // right answers of a key question
  optionAJump: u32,
  optionBJump: u32,
  textJump: u32, // next line: 0 for the following id, 1 for the end
  passId: u16,
  unpassId: u16,
  ifKeyIssues: u8,
}) {}

/** What a talk gives: the first set for the first answer to the key question, else the second. */
export class CDTalkReward extends table('TalkReward', {
  sectionId: u16,
  reward15d: u16, // attribute of the owner
  reward15dNum: u16,
  reward1Item: list(u32),
  reward1ItemNum: list(u32),
  reward25d: u16,
  reward25dNum: u16,
  reward2Item: list(u32),
  reward2ItemNum: list(u32),
}) {}

/** What is said before a training; YY stands for the attribute, the last line holds the choice. */
export class CDTalkExp extends table('TalkExp', {
  id: u32,
  buildingId: u8,
  textId: u16,
  talkerId: u16,
  name: string,
  conteng: string,
  optionA: string,
  optionB: string,
}) {}

export class CDTalkBeforeBuy extends table('TalkBeforeBuy', {
  id: u32,
  buildingId: u8,
  textId: u16,
  talkerId: u16,
  name: string,
  conteng: string,
  satisfyOptionA: string,
  satisfyOptionB: string,
  dissatisfy: string,
}) {}

/** Talk that hints at a shop; xxx stands for its name. */
export class CDRelevantChat extends table('RelevantChat', {
  id: u32,
  buildingId: u8,
  buildingName: string,
  informationContent: string,
}) {}

export class CDIrrelevantChat extends table('IrrelevantChat', {
  id: u32,
  buildingId: u8,
  buildingName: string,
  informationContent: string,
}) {}

/** News that hint at a shop; xxx stands for its name. */
export class CDRelevantNews extends table('RelevantNews', {
  id: u32,
  buildingId: u8,
  informationTitle: string,
  informationContent: string,
  type: u8, // 2 for news, others for luck
}) {}

export class CDIrrelevantNews extends table('IrrelevantNews', {
  id: u32,
  buildingId: u8,
  informationTitle: string,
  informationContent: string,
  type: u8,
}) {}

export class CDNewspaper extends table('Newspaper', {
  newspaperId: u16,
  produceCriteria: u32,
  day: string,
  outline: string,
  text: string,
  transpond: u32,
  commentNum: u32,
  upvote: u32,
  ...RESOURCES,
  head1: u32,
  name1: string,
  comment1: string,
  head2: u32,
  name2: string,
  comment2: string,
}) {}
