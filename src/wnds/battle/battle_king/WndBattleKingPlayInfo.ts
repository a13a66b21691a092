import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_GamePlayInfo, E_MapPropType } from '../../../shared/enums';
import { RoyalePlayInfoWindow } from '../royale/RoyalePlayInfoWindow';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/** How the battle king is played. */
export class WndBattleKingPlayInfo extends RoyalePlayInfoWindow {
  override init(): void {
    this.explain(ShowBattleKingUtils, E_GamePlayInfo.BattleKing, E_MapPropType.BattleKingStart, E_MapPropType.BattleKingEnd);
  }
}

WndMgr.register(WndBattleKingPlayInfo, E_WndPriority.Normal);
