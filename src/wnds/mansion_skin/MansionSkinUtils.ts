// Which looks of the mansion are on sale, and word of changes to the sales of both kinds.
import { E_Date } from '../../api/timer/E_Date';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDMansionSkin } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, ActivityMgr, SettingsMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_MansionSkinType, E_ServerActivityType } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { onChange } from '../kit/follow';
import { skinsForSale } from '../player/skin/skinSales';

/** Looks for a feast are only sold in the months around it. */
const FEASTS: Readonly<Record<number, readonly [first: number, last: number]>> = {
  [E_MansionSkinType.DragonBoat]: [5, 6],
  [E_MansionSkinType.MidAutumn]: [9, 10],
};
function isInSeason({ id }: CDMansionSkin): boolean {
  const [first, last] = FEASTS[id] ?? [1, 12];
  const month = Number(TimerUtils.getTimeDateZoneDsc(E_Date.Month));
  return first <= month && month <= last;
}

export class MansionSkinUtils {
  static get MANSION_SKIN_ACTIVITY_LIST(): number[] {
    return skinsForSale(E_ServerActivityType.MansionSkin, CDMansionSkin.dataMap.getValues().filter(isInSeason), (id) =>
      SDPlayer.isValidMansionSkin(MyServer.sdPlayer, id),
    );
  }

  /** As long as the node lives: when a sale begins or is settled, and when the player gets a look. */
  static setUpdateCall(node: SceneNode, action: () => unknown): void {
    onChange(node, action, ActivityMgr, Activity, SettingsMgr);
  }
}
