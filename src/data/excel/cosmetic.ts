/** Skins, avatars, frames and titles. */
import { list, string, table, u8, u16, u32 } from '../table';

const DECORATION = {
  id: u16,
  name: string,
  buffType: u16, // E_DecorationBuffType
  param1: list(u32), // attributes
  param2: list(u32), // their amounts
  continueTime: u32, // minutes, 0: for ever
  unlock: u32,
};

export class CDPlayerSkin extends table('PlayerSkin', {
  ...DECORATION,
  rankType: u16,
  goodsId: u32,
  color: u8,
  getWay: u8, // E_SkinGetWay
  unlockHeard: u32,
  text: string,
  skeletonWay: string,
  text2: string,
  skip: u32,
  windowParam: u32, // VIP level, when it is won by that
  changeItem: u32,
  changeNum: u32,
}) {}

export class CDMansionSkin extends table('MansionSkin', {
  ...DECORATION,
  rankType: u16,
  goodsId: u32,
  color: u8,
  text2: string,
  skeletonWay: string,
  getWay: u8, // E_SkinGetWay
  skip: u32,
  windowParam: u32, // VIP level, when it is won by that
  text: string,
}) {}

/** Frames around avatars; everybody has frame 1. */
export class CDHeadFrameUnlock extends table('HeadFrameUnlock', {
  ...DECORATION,
  text: string,
  rankType: u16, // rank that gives the frame, 0: none
}) {}

/** Titles; 1 stands for none. */
export class CDTitleUnlock extends table('TitleUnlock', {
  ...DECORATION,
  text: string,
  rankType: u16,
}) {}

/** Avatars; everybody has avatar 1. */
export class CDHeardUnlock extends table('HeardUnlock', {
  id: u16,
  needType: u32, // E_AvatarUnlockType
  unlockParam: u32, // hero, customer or skin
  name: string,
  text: string,
}) {}

export class CDUnlockRadio extends table('UnlockRadio', {
  id: u16,
  criteria: u8,
  param: u16,
  text: string,
}) {}
