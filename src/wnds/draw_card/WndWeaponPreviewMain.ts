/*
 * Shows the weapons in a list that scrolls sideways, and a tap on one opens its page. The list is
 * put together once, when the prefab is ready, and the cells read from it.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDPlayerWeapon } from '../../data/excel';
import { E_WeaponType } from '../../shared/enums';
import { fill, orHide } from '../kit/fill';
import { rows } from '../kit/rows';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';

export class WndWeaponPreviewMain extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/draw_card/weapon_preview_main');
  }

  /** Everybody knows the first weapon. */
  override initPrefabUI(): void {
    // Skips by position, not by id: whatever comes first in the table is left out, so its order
    // matters.
    const [, ...weapons] = CDPlayerWeapon.dataMap.getValues();
    // This one is left out by id, wherever it stands.
    const shown = weapons.filter(({ id }) => id !== E_WeaponType.HeiDongMoDaoShu);
    this.click('btn_back', () => this.close());
    rows(
      this,
      'scroll_view_root',
      'weapon_item',
      () => shown,
      (cell, { id, name }) =>
        fill(cell, {
          '': () => pages.weapon.open(id, 0),
          icon: GameIconUtils.getWeaponSpr(id),
          score: orHide(GameIconUtils.getWeaponScoreSpr(id)),
          name,
        }),
      { vertical: false, cellDx: 12, paddingLeft: 12, paddingRight: 12 },
    );
  }
}
