/** The components of the halls' games. */
import type { CDGameComponentLevel } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_MsgCode } from '../enums';
import { CEGameComponentLevel } from '../excel_extend/smallGame';
import { SDRes } from './SDRes';
import { refusalOf } from './terms';

export class SDVenueGame {
  /** In ascending order. */
  static getComponentIds(venueId: number): readonly number[] {
    return CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.getKeys() ?? [];
  }

  /** 0 for a component that is not active. */
  static getComponentLevel({ business }: Player, venueId: number, componentId: number): number {
    return business.getVenue(venueId)?.venueGame.getComponent(componentId) ?? 0;
  }

  static getComponentRow(venueId: number, componentId: number, level: number): CDGameComponentLevel | null {
    return CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.get(componentId)?.get(level) ?? null;
  }

  /** Why the next level cannot be had, or `Success`. What a level asks for first is to be held, not paid. */
  static checkLevelUp(player: Player, venueId: number, componentId: number): E_MsgCode {
    const level = SDVenueGame.getComponentLevel(player, venueId, componentId);
    const next = SDVenueGame.getComponentRow(venueId, componentId, level + 1);
    if (!next) return level ? E_MsgCode.MaxLevel : E_MsgCode.ParamError;
    const { needItem, needItemNum, costMaterialsId, costMaterialsCount } = next;
    if (needItem.length && SDRes.getResNum(player, needItem[0]) < needItemNum[0]) return E_MsgCode.ConditionNotMet;
    return refusalOf(player, { ids: costMaterialsId, counts: costMaterialsCount });
  }
}
