/** The player's weapons by id, and the battle skills that belong to them. */
import { E_WeaponType } from '../../../../shared/enums';
import { BDSkill_1400000, BDWeapon_BingShuangZhiJian } from './BDWeapon_BingShuangZhiJian';
import { BDSkill_1300000, BDWeapon_HeiDongMoDaoShu } from './BDWeapon_HeiDongMoDaoShu';
import { BDSkill_1100000, BDWeapon_HeiJingQuanBi } from './BDWeapon_HeiJingQuanBi';
import { BDSkill_1500000, BDWeapon_MoYinQin } from './BDWeapon_MoYinQin';
import { BDSkill_1200000, BDWeapon_PaoPaoQiang } from './BDWeapon_PaoPaoQiang';
import { BDWeapon_PoDao } from './BDWeapon_PoDao';

/**
 * Ties each weapon type to the class whose static init, update and releaseActiveSkill run it, and
 * gathers the skill classes in a second table.
 */
export const weapons = {
  [E_WeaponType.PoDao]: BDWeapon_PoDao,
  [E_WeaponType.HeiJingQuanBi]: BDWeapon_HeiJingQuanBi,
  [E_WeaponType.PaoPaoQiang]: BDWeapon_PaoPaoQiang,
  [E_WeaponType.HeiDongMoDaoShu]: BDWeapon_HeiDongMoDaoShu,
  [E_WeaponType.BingShuangZhiJian]: BDWeapon_BingShuangZhiJian,
  [E_WeaponType.MoYinQin]: BDWeapon_MoYinQin,
};

/**
 * The keys are the class names themselves, so renaming a class renames its key. PoDao has no entry
 * because its module exports no battle skill.
 */
export const weaponFamilies = { BDSkill_1100000, BDSkill_1200000, BDSkill_1300000, BDSkill_1400000, BDSkill_1500000 };
