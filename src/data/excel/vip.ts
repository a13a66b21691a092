/** VIP cards, VIP levels and manager privileges. */
import { list, string, table, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

export class CDVipCard extends table('VipCard', {
  vipCardId: u16, // E_VipType
  privilegeType: string, // name of the card
  price: u16,
  durations: u16,
  originalPrice: u16,
  goodsId: u16,
}) {}

/** What a card grants while it is valid. */
export class CDVipPrivilege extends table('VipPrivilege', {
  id: u16,
  vipCardId: u16,
  privilegeType: u8, // E_VipPrivilegeType
  param: list(u32), // an amount; for attributes and resources what and how much
  privilegeText: string,
}) {}

export class CDVipLevel extends table('VipLevel', {
  level: u8,
  exp: u32, // total VIP experience of the level
  ...REWARDS,
  goodsId: u32,
  everydayExp: u32, // VIP experience for the first day of logging in
  continuousExtraExp: u32, // more for each further day
  expMax: u32, // most for a day
  text: string,
}) {}

/** What holds at exactly this VIP level; nothing is taken over from lower ones. */
export class CDVipLevelPrivilege extends table('VipLevelPrivilege', {
  id: u16,
  levelId: u16,
  privilegeType: u8, // E_VipPrivilegeType
  param: list(u32),
  privilegeText: string,
  isNew: u8,
}) {}

/** Privileges that are raised in the business overview (`E_PrivilegeType`). */
export class CDManagePrivilege extends table('ManagePrivilege', {
  type: u16,
  name: string,
  effect: string,
  nextLevelEffect: string,
  text: string,
  rank: u16,
}) {}

export class CDPrivilegeLevel extends table('PrivilegeLevel', {
  id: u32,
  type: u16, // E_PrivilegeType
  level: u16,
  param: list(u32), // [shortest, longest interval in seconds, customers a day], or [minutes]
  expendId: u32, // what the step up to this level costs
  expendNum: u32,
  needPalyerLevel: u16,
}) {}
