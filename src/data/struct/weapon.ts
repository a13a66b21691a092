/** Weapons of the player's own fighter. */
import { stateRecord } from '../StateRecord';
import { map, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class WeaponMgr extends stateRecord('WeaponMgr', {
  weapon: [0, records(Uint32, () => Weapon)],
  resonance: [1, records(Uint32, () => Resonance)],
  useWeaponId: [2, Uint32],
  adUnlock: [3, map(Uint32, Uint8)], // advertisements watched towards a weapon
  maxUseRes: [4, map(Uint32, Uint32)],
}) {}
export const E_WeaponMgr = WeaponMgr.index;

export class Weapon extends stateRecord('Weapon', {
  id: [0, Uint32],
  level: [1, Uint16],
  topped: [2, Uint8], // star
  subTopped: [3, Uint8], // step within the star
}) {}
export const E_Weapon = Weapon.index;

/** A bonus for a set of weapons. One without a record is not active. */
export class Resonance extends stateRecord('Resonance', { id: [0, Uint32], level: [1, Uint16] }) {}
export const E_Resonance = Resonance.index;
