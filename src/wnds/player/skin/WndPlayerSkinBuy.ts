/*
 * Offers a look that is for sale as soon as the login check finds one the player lacks. That check
 * hands a condition and an opener to onSale, and the opener passes the first id on the list to the
 * window. The window loads its prefab from that id, and showSale fills in everything but the
 * figure.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDPlayerSkin } from '../../../data/excel';
import { E_MutualExclusionWnd, E_ServerActivityType } from '../../../shared/enums';
import { showFigure } from '../../kit/figure';
import { oncePerLogin } from '../../kit/oncePerLogin';
import { onSale } from '../../kit/Poster';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { seenMarks } from '../../utils/seenMarks';
import { WndUtils } from '../../utils/WndUtils';
import { PlayerSkinUtils } from './PlayerSkinUtils';
import { showSale } from './skinSales';

/** Sells a look of the player. It opens by itself once a day. */
export class WndPlayerSkinBuy extends PrefabUIWnd {
  static readonly startCheck = oncePerLogin(() => {
    const isDue = (): boolean => !seenMarks.playerSkinSale.isResting && PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST.length > 0;
    onSale(E_MutualExclusionWnd.PlayerSkinUnlock, isDue, () => {
      // The day is marked before the window opens, so the mark stands even if init closes it again
      // for want of a row.
      seenMarks.playerSkinSale.restToday();
      WndPlayerSkinBuy.open(PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST[0]);
    });
  });

  override init(skinId: number): void {
    WndUtils.existWndList.push(this);
    const skin = CDPlayerSkin.getData(skinId);
    if (!skin) this.close();
    else
      this.loadUIPrefab('ui/player/player_skin_buy', () => {
        showSale(this, skin, E_ServerActivityType.PlayerSkin);
        showFigure(this.need('skeleton_pos'), GameIconUtils.getPlayerSkeletonUrl(skinId), { action: 'Idle' });
      });
  }
}
