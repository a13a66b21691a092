/** Orbs of experience: they lie in cells of the map and fly to the player. Times are ms of world time. */
import type { CDBattleEnergy, CDBattleLevelup, CDExpCreate } from '../excel';
import { battleRecord, flag, layered, link, num, ownedMap, refMap, slot, text } from '../runtimeRecord';
import type { SBDWarnZone } from './zone';

export class SBDLevelupResMgr extends battleRecord('SBDLevelupResMgr', {
  unAddResTime: num, // gathered towards the next wave
  nextCheckVisibleTime: num,
  addResCD: layered, // between two waves
  energy: num,
  config: link<CDBattleLevelup>(), // the level
  expConfig: link<CDExpCreate>(),
  resZone: ownedMap<SBDLevelupResZone, string>(),
  flyingRes: ownedMap<SBDLevelupRes, number>(),
  lastVisibleZone: refMap<boolean, string>(),
  curVisibleZone: refMap<boolean, string>(),
  resCheckZone: slot<SBDWarnZone>(), // what the player collects in
  jzscRate: num, // bonus of a talent
  jzscCheckDone: flag,
  updateCount: num, // steps since the player last collected
  pickUpResZone: ownedMap<SBDWarnZone>(),
  skillSelectIndex: num, // level-up picks made
}) {}

export class SBDLevelupResZone extends battleRecord('SBDLevelupResZone', {
  key: text,
  visibleTime: num, // when the view last covered it
  res: ownedMap<SBDLevelupRes, number>(),
}) {}

export class SBDLevelupRes extends battleRecord('SBDLevelupRes', {
  zoneKey: text,
  x: num,
  y: num,
  dx: num, // direction of flight
  dy: num,
  config: link<CDBattleEnergy>(),
  flyTime: num,
  flySpeed: num, // a second
  flySpeedUp: flag, // it has turned and homes in on the player
  exp: num,
  skillChangeValue: num,
}) {}
