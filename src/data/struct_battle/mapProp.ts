/** Props and effects of a map. */
import type { CDMapProp } from '../excel';
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, link, num, numMap, ownedMap, ref } from '../runtimeRecord';

export class SBDMapProp extends battleRecord('SBDMapProp', {
  config: link<CDMapProp>(),
  param: ref<readonly number[]>(), // instead of the row's
  needHit: flag, // to be broken open first
  hitCount: num, // power of all hits
  closeTime: num,
}) {}

export class SBDMapPropMgr extends battleRecord('SBDMapPropMgr', {
  propExistNum: numMap<number>(), // by E_MapPropType
  prop10001: ownedMap<SBDBase, number>(),
  prop12001: ownedMap<SBDBase, number>(),
  targetMove6001: ownedMap<SBDBase, number>(), // by pushed monster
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
