/** The player's weapons by id. */
import { E_WeaponType } from '../../../../shared/enums';
import { BDWeapon_PoDao } from './BDWeapon_PoDao';

export const weapons = {
  [E_WeaponType.PoDao]: BDWeapon_PoDao,
};
