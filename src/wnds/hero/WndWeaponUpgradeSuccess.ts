/*
 * Shows a weapon at the star it has just reached, with its name, its row of stars and the skill of
 * that star. The star is read when the layout has loaded, not when the window is opened, and falls
 * back to 1 without a weapon.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDPlayerWeapon } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameItemUtils } from '../utils/GameItemUtils';
import { showWeaponSkill, weaponSkill, weaponTier } from './weaponStars';

export class WndWeaponUpgradeSuccess extends PrefabUIWnd {
  override init(weaponId: number): void {
    this.loadUIPrefab('ui/player/weapon_upgrade_success', () => {
      closable(this);
      const star = MyServer.sdPlayer.weaponMgr.getWeapon(weaponId)?.topped ?? 1;
      fill(this, { weapon_name: CDPlayerWeapon.getData(weaponId)?.name });
      GameItemUtils.showWeaponByStar(this.need('weapon'), weaponId, star);
      // The row of stars gets the tier, whereas the picture and the skill take the star itself.
      GameItemUtils.updateStarLayout(this.need('star_list'), 0, null, weaponTier(star));
      showWeaponSkill(this.need('unlock_box'), weaponSkill(weaponId, star));
    });
  }
}
