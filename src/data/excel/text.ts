/** Longer texts: rules, tutorial lines, mails and notices. */
import { i16, list, string, table, u8, u16, u32 } from '../table';

/** Pages that explain a part of the game (`E_GamePlayInfo`). */
export class CDGameplayTips extends table('GameplayTips', {
  id: u8,
  gameplay: string,
  title: string,
  tips: string,
  tips2: string, // the rules line of the arena, ladder and online-royale windows
}) {}

/** Lines of the tutorial dialogue. */
export class CDGuideDialog extends table('GuideDialog', {
  id: u32,
  headType: u8, // 0 player, 1 customer, 2 hero, 3 NPC
  headId: u32,
  content: string,
}) {}

/** Tip bubbles of the tutorial. */
export class CDGuideTip extends table('GuideTip', {
  id: u32,
  headType: u8,
  headId: u32,
  content: string,
}) {}

/** Mails of the system; 1 welcomes a new player. */
export class CDMailText extends table('MailText', {
  id: u8,
  title: string,
  text: string,
  rewardType: list(u32),
  rewardId: list(u32),
  rewardNum: list(u32),
}) {}

/** Daily work in the game guide. */
export class CDDayWork extends table('DayWork', {
  id: u32,
  title: string,
  text: string,
  jump: u32, // E_JumpType
}) {}

export class CDPushNotice extends table('PushNotice', {
  id: u16,
  pushCondition: u8,
  param: u16,
  switch: list(u16),
  bannerContent: string,
  chatFromId: string,
  chatType: u16,
  chatBg: u16,
  chatIcon: string,
  chatBtnTxt: string,
  chatJump: list(u32),
  chatContent: string,
}) {}

export class CDWorldRadio extends table('WorldRadio', {
  id: i16,
  text: string,
  skipText: string,
  type: i16,
}) {}

export class CDSubscribe extends table('Subscribe', {
  id: u8,
  type: u8,
  title: string,
  text: string,
  systemMessage: u8,
  subscribeMsg: string,
}) {}

export class CDMarqueeText extends table('MarqueeText', {
  id: u16,
  text: string,
}) {}

export class CDPlayExplain extends table('PlayExplain', {
  id: u16,
  text: string,
}) {}

export class CDTipsLogin extends table('TipsLogin', {
  id: u16,
  text: string,
}) {}
