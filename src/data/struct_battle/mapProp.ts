/** Props and effects of a map. */
import type { CDMapEffect, CDMapProp } from '../excel';
import { battleRecord, flag, link, num, numMap, ownedMap, ref, slot } from '../runtimeRecord';
import type { SBDMapEffect1001, SBDMapEffect2001, SBDMapEffect3001, SBDMapEffect5001, SBDMapEffect6001 } from './mapEffectStates';
import type { SBDMapProp6001Target, SBDMapProp12001 } from './mapPropStates';

export class SBDMapProp extends battleRecord('SBDMapProp', {
  config: link<CDMapProp>(),
  param: ref<readonly number[]>(), // instead of the row's
  needHit: flag, // to be broken open first
  hitCount: num, // power of all hits
  closeTime: num,
}) {}

/** Mist: the player sees only what is within a radius. */
export class SBDMapProp10001 extends battleRecord('SBDMapProp10001', {
  config: link<CDMapProp>(),
  r: num,
  createTime: num,
  destroyTime: num,
}) {}

export class SBDMapPropMgr extends battleRecord('SBDMapPropMgr', {
  propExistNum: numMap<number>(), // by E_MapPropType
  prop10001: ownedMap<SBDMapProp10001, number>(),
  prop12001: ownedMap<SBDMapProp12001, number>(),
  targetMove6001: ownedMap<SBDMapProp6001Target, number>(), // by pushed monster
}) {}

/** A running effect of the map. Its kind keeps its state in a slot of its own. */
export class SBDMapEffect extends battleRecord('SBDMapEffect', {
  config: ref<CDMapEffect>(),
  param: ref<readonly number[]>(), // read only: it belongs to whoever gave it
  me1001: slot<SBDMapEffect1001>(),
  me2001: slot<SBDMapEffect2001>(),
  me3001: slot<SBDMapEffect3001>(),
  me5001: slot<SBDMapEffect5001>(),
  me6001: slot<SBDMapEffect6001>(),
}) {}

/** What the map does to everybody on it, and its bounds: those of the map where it is closed, else of the view. */
export class SBDMapEffectMgr extends battleRecord('SBDMapEffectMgr', {
  igron: num,
  me30001DxRate: num, // drift of the wind, a share of one's own speed
  me30001DyRate: num,
  minX: num,
  maxX: num,
  minY: num,
  maxY: num,
  containUiMaxY: num, // with the band under the top of the interface
}) {}
