/** Views of notices. */
import { CDPushNotice, CDWorldRadio } from '../../data/excel';
import { extension, rowBy } from './grouping';

/**
 * Indexes push notices by condition and parameter, and radio messages by type and id, for direct
 * lookup.
 */
export class CEPushNotice extends extension({
  pushMap: rowBy(CDPushNotice, ['pushCondition', 'param']),
}) {}

export class CEWorldRadio extends extension({
  worldRadio: rowBy(CDWorldRadio, ['type', 'id']),
}) {}
