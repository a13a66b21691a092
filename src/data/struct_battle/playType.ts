/** Rules that only some battles have. Times are ms of world time. */
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot, text } from '../runtimeRecord';
import type { PlayerActor } from './actor';
import { SBDWarnZone } from './zone';

export class SBDPlayType extends battleRecord('SBDPlayType', {
  lightFormation: slot<SBDPtLightFormation>(),
  poisonZone: slot<SBDPtPoisonZone>(),
  defense: slot<SBDPtDefense>(),
}) {}

/** Circles of light in which the player has to stand, each for a while, before time is up. */
export class SBDPtLightFormation extends battleRecord('SBDPtLightFormation', {
  startTime: num,
  endTime: num,
  completeCount: num,
  allDoneProcess: flag,
  standInCircle: flag,
  circle: ownedMap<SBDPtLightFormationCircle, number>(),
}) {}

export class SBDPtLightFormationCircle extends battleRecord('SBDPtLightFormationCircle', {
  zone: own(() => SBDWarnZone),
  standTime: num,
  maxTime: num,
  complete: flag,
}) {}

/** The circle around the origin that closes on the players of a battle king. Maps go by the `uniqId` of an actor. */
export class SBDPtPoisonZone extends battleRecord('SBDPtPoisonZone', {
  startRadius: num,
  frameDelRadius: num, // lost in each step
  curRadius: num,
  delHpDuration: num, // between two hits of the poison on one actor
  delHpRate: layered, // their share of the maximum HP
  playerKiller: text, // whose side has felled the controlled player; his own name for the poison
  poisonTarget: numMap<number>(), // spared until then
  killCount: numMap<number>(),
  mayBeKill: numMap<number>(), // the last other player whose side has hurt him
  deadIndex: refMap<PlayerActor, number>(), // the fallen in their order, from 0
  buff: ownedMap<SBDPtPoisonZoneBuff, number>(),
  timeProp: ownedMap<SBDPtPoisonTimeProp, string>(), // by actor and kind of prop
  nextReDirectTime: numMap<number>(), // an opponent holds his course until then,
  nextCheckStandTime: numMap<number>(), // doesn't stop before then,
  escapePoisonTime: numMap<number>(), // and heads for the centre until then
}) {}

/** What a player has won by kills, in its order. */
export class SBDPtPoisonZoneBuff extends battleRecord('SBDPtPoisonZoneBuff', { info: ownedMap<SBDPtPoisonZoneBuffInfo, number>() }) {}

export class SBDPtPoisonZoneBuffInfo extends battleRecord('SBDPtPoisonZoneBuffInfo', { index: num, recvTime: num, buffId: num }) {}

/** The boosts of one kind of prop on one actor. */
export class SBDPtPoisonTimeProp extends battleRecord('SBDPtPoisonTimeProp', {
  skillType: num,
  param: numMap<number>(), // shares of those that run, by their number
  index: num, // the last number given
  update: ref<() => void>(), // applies the strongest
}) {}

/** Actors whose place in the formation was set. */
export class SBDPtDefense extends battleRecord('SBDPtDefense', { posSetDone: refMap<boolean, number>() }) {}
