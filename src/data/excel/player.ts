/** Properties, levels and dimensions of the player. */
import { list, string, table, u16, u32 } from '../table';
import { PROPERTIES } from './columns';

/** Properties (`E_PlayerPropertyId`). */
export class CDPlayerProperty extends table('PlayerProperty', {
  id: u16,
  type: string,
  numType: u16, // 1: a plain number, else a rate shown in per cent
  defaultValue: u32,
  fightCoeff: u16, // weight in the player's power
  getWay: list(u16), // rows of CDGetWay
  lackMsg: string,
}) {}

export class CDPlayerLevel extends table('PlayerLevel', {
  level: u16,
  exp: u32, // total experience of the level
  ...PROPERTIES,
  deviceMax: u32, // devices that may be unlocked
  heroLevelMax: u32,
  buildingLevelMax: u32,
}) {}

/** Levels of the five dimensions; ids rise with the level. */
export class CDPlayerExp extends table('PlayerExp', {
  id: u32,
  bigLevel: u16,
  exp: u32, // points beyond the level before
  type5d: u32, // Charm to Iq
  name: string,
  minLevel: u16,
  level: u16,
  addProType: u32, // 0: none
  addProNum: u32,
  rewardItem: u32, // 0: none
  rewardNum: u32,
  addVenueGains: u32, // E_BIZVenueType whose income rises, 0: none
  addGainsNum: u32, // over 10000
  addGainsType: u16, // resource of both kinds of income
  addSeverFixed: u16, // amount for each use of a device, in the street for each customer
}) {}

/** Characters that players appear as; without a row nobody moves in battle. */
export class CDPlayerBase extends table('PlayerBase', {
  id: u32,
  attack: u32,
  hp: u32,
  crit: u16,
  moveSpeed: u16,
  lowAddition: u32,
  middleAddition: u32,
  highAddition: u32,
}) {}

export class CDPlayerAddition extends table('PlayerAddition', {
  id: u32,
  effect: u32,
  level: u16,
  coin: u32,
  material: u32,
}) {}
