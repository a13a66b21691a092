/*
 * Hands the shared rules window the mode, its text and the map props for start and end; the base
 * class does the rest.
 */
import { E_GamePlayInfo, E_MapPropType } from '../../../shared/enums';
import { RoyalePlayInfoWindow } from '../royale/RoyalePlayInfoWindow';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/** How the battle king is played. */
export class WndBattleKingPlayInfo extends RoyalePlayInfoWindow {
  override init(): void {
    this.explain(ShowBattleKingUtils, E_GamePlayInfo.BattleKing, E_MapPropType.BattleKingStart, E_MapPropType.BattleKingEnd);
  }
}
