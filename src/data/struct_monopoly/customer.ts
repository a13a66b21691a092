/** Customers who stroll about the halls' boards. Times are ms of the walkers' own clock. */
import { boardRecord, flag, num, ownedMap, text } from '../runtimeRecord';

export class SMGCustomerMgr extends boardRecord('SMGCustomerMgr', {
  belong: text, // player
  runTime: num,
  nextGenerateTime: num,
  nextShibbolethTime: num,
  customer: ownedMap<SMGCustomer, number>(), // by `uniqId`
}) {}
export const E_SMGCustomerMgr = SMGCustomerMgr.index;

export class SMGCustomer extends boardRecord('SMGCustomer', {
  type: num, // row of the customer
  leaveTime: num,
  stopStandTime: num, // 0 while it walks
  startMoveTime: num,
  posX: num,
  posY: num,
  dx: num, // of the present leg
  showShibbolethDone: flag,
  hideShibbolethTime: num, // 0 without a bubble
  targetZone: num, // E_MGWalkZone
  moveInfo: ownedMap<SMGCustomerMove, number>(), // way points in order
}) {}
export const E_SMGCustomer = SMGCustomer.index;

export class SMGCustomerMove extends boardRecord('SMGCustomerMove', {
  x: num,
  y: num,
  startTime: num, // of the leg to this point, since the walk began
  needTime: num,
}) {}
export const E_SMGCustomerMove = SMGCustomerMove.index;
