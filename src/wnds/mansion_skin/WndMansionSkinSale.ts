/*
 * Offers one look for sale, either opened directly or through checkToOpen, which keeps to once a
 * day by a mark in seenMarks.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDMansionSkin } from '../../data/excel';
import { E_ServerActivityType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { openSale } from '../kit/Poster';
import { showSale } from '../player/skin/skinSales';
import { seenMarks } from '../utils/seenMarks';
import { mansionPicture } from './WndMansionSkinUnlockTip';

/** Sells a look of the mansion. */
export class WndMansionSkinSale extends PrefabUIWnd {
  /** By itself it opens once a day. */
  static checkToOpen(skinId: number): void {
    // The mark is shared by all looks: after one was offered, another has to wait as well.
    if (seenMarks.mansionSkinSale.isResting) return;
    seenMarks.mansionSkinSale.restToday();
    openSale(() => WndMansionSkinSale.open(skinId));
  }

  override init(skinId: number): void {
    const skin = CDMansionSkin.getData(skinId);
    // An id without a configuration closes the window before any prefab is loaded.
    if (!skin) this.close();
    else
      this.loadUIPrefab('ui/mansion_skin/mansion_skin_sale', () => {
        showSale(this, skin, E_ServerActivityType.MansionSkin);
        fill(this, { skin_node: mansionPicture(skinId) });
      });
  }
}
