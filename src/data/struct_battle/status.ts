/** Timed states of an actor. Each sender has an end time of its own; the state lasts as long as there is one. */
import { battleRecord, num, numMap, ownedMap, ref } from '../runtimeRecord';
import type { SBDActor } from './actor';

export class SBDSleep extends battleRecord('SBDSleep', { endTime: numMap<number>() }) {}
export class SBDVertigo extends battleRecord('SBDVertigo', { endTime: numMap<number>() }) {}
export class SBDFrost extends battleRecord('SBDFrost', { endTime: numMap<number>() }) {}

export class SBDBleed extends battleRecord('SBDBleed', { item: ownedMap<SBDBleedItem, number>() }) {}

export class SBDBleedItem extends battleRecord('SBDBleedItem', {
  sender: ref<SBDActor>(),
  senderId: num,
  endTime: num,
  duration: num, // between two ticks
  callBack: ref<(actor: SBDActor) => void>(),
  nextCallTime: num,
}) {}
