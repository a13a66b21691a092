/** Shop, pushed gifts, pass and privileges. */
import { stateRecord } from '../StateRecord';
import { Long, local, map, record, records, Uint32 } from '../stateFields';

export class ShopMgr extends stateRecord('ShopMgr', {
  goods: [0, records(Uint32, () => Goods)], // bought ones only
  timeGiftPackage: [1, records(Uint32, () => TimeGiftPackage)],
  customerShopMgr: [2, record(() => CustomerShopMgr)],
  totalPay: [3, Uint32], // yuan
}) {}
export const E_ShopMgr = ShopMgr.index;

export class Goods extends stateRecord('Goods', { id: [0, Uint32], buyTime: [1, Long], buyGoodsCount: [2, Uint32] }) {}

/** Gifts that the server offers for a while: end of each by goods. The last three fields are this side's view of the running ones. */
export class TimeGiftPackage extends stateRecord('TimeGiftPackage', {
  type: [0, Uint32],
  id: [1, Uint32],
  pushLog: [2, map(Uint32, Long)],
  activeLog: [3, local(map(Uint32, Long))],
  minFinishTime: [4, local(Long)],
  minFinishId: [5, local(Uint32)],
}) {}

/** The showcase: which customer is on offer. */
export class CustomerShopMgr extends stateRecord('CustomerShopMgr', { id: [0, Uint32], startTime: [1, Long], endTime: [2, Long] }) {}

export class PassportMgr extends stateRecord('PassportMgr', {
  id: [0, Uint32],
  type: [1, Uint32], // E_PassportType
  exp: [2, Uint32],
  finishTime: [3, Long],
  recvFreeRewardLog: [4, map(Uint32, Long)],
  recvPayRewardLog: [5, map(Uint32, Long)],
}) {}
export const E_PassportMgr = PassportMgr.index;

export class VipMgr extends stateRecord('VipMgr', {
  vip: [0, records(Uint32, () => Vip)], // cards by E_VipType
  vipLevel: [1, Uint32],
  recvFinalReward: [2, Long],
  recvTodayExp: [3, Long],
  recvVipPackage: [4, map(Uint32, Long)], // by level
  afkIncome: [5, map(Uint32, Long)], // amounts of the idle battle that the privileges added
  afkTime: [6, Long], // ms
}) {}
export const E_VipMgr = VipMgr.index;

export class Vip extends stateRecord('Vip', { vipType: [0, Uint32], endTime: [1, Long], recvReward: [2, map(Uint32, Long)] }) {}
