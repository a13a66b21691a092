// Which looks of the player are on sale.
import { CDPlayerSkin } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ServerActivityType } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { skinsForSale } from './skinSales';

export class PlayerSkinUtils {
  /**
   * Worked out anew at each read from the running activity, the shop goods and what the player
   * owns, so two reads may differ; callers check for an empty list.
   */
  static get PLAYER_SKIN_ACTIVITY_LIST(): number[] {
    return skinsForSale(E_ServerActivityType.PlayerSkin, CDPlayerSkin.dataMap.getValues(), (id) =>
      SDPlayer.isValidPlayerSkin(MyServer.sdPlayer, id),
    );
  }
}
