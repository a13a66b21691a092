/** States of the player's weapons. Lengths are world units, times ms of world time. */
import { battleRecord, num, ownedMap } from '../runtimeRecord';
import type { SBDWarnZone } from './zone';

export class SBDWeaponSkillPoDao extends battleRecord('SBDWeaponSkillPoDao', {
  fightAngle: num, // opening of a swing, in degrees
  width: num, // of a blade: how far it reaches
  height: num,
  powerRate: num,
  killTime: num, // how long each swing sends a blade
  killZone: ownedMap<SBDWarnZone, number>(),
}) {}
