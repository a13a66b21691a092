// Which looks of the mansion are on sale, and word of changes to the sales of both kinds.
import { CDMansionSkin } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, ActivityMgr, SettingsMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_ServerActivityType } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { onChange } from '../kit/follow';
import { onSale } from '../player/skin/skinSales';

export class MansionSkinUtils {
  static get MANSION_SKIN_ACTIVITY_LIST(): number[] {
    return onSale(E_ServerActivityType.MansionSkin, CDMansionSkin.dataMap.getValues(), (id) =>
      SDPlayer.isValidMansionSkin(MyServer.sdPlayer, id),
    );
  }

  /** As long as the node lives: when a sale begins or is settled, and when the player gets a look. */
  static setUpdateCall(node: SceneNode, action: () => unknown): void {
    onChange(node, action, ActivityMgr, Activity, SettingsMgr);
  }
}
