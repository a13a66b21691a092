/** Views of avatars and frames. */
import { MathUtils } from '../../api/math/MathUtils';
import { CDHeadFrameUnlock, CDHeardUnlock, CDUnlockRadio } from '../../data/excel';
import { E_AvatarUnlockType } from '../enums';
import { extension, rowBy, rowsBy } from './grouping';

export class CEHeadFrameUnlock extends extension({
  getTypeMap: rowsBy(CDHeadFrameUnlock, ['rankType'], { where: (row) => row.rankType !== 0 }),
}) {}

/**
 * In customerHeadMap the needType filter keeps out rows of other kinds, whose unlockParam could
 * otherwise take the key of a customer.
 */
export class CEHeardUnlock extends extension({
  unlockTaskMap: rowBy(CDHeardUnlock, ['needType', 'id']),
  /** Customer → the avatar that shows it. */
  customerHeadMap: rowBy(CDHeardUnlock, ['unlockParam'], { where: (row) => row.needType === E_AvatarUnlockType.CustomerUnlock }),
}) {
  static randomAvatar(): number {
    // Draws from the keys of the whole table, whatever a player has unlocked; with an empty table
    // the result is 1.
    return MathUtils.getRandomList(CDHeardUnlock.dataMap.getKeys(), 1)?.[0] ?? 1;
  }
}

export class CEUnlockRadio extends extension({
  contentMap: rowBy(CDUnlockRadio, ['criteria', 'param']),
}) {}
