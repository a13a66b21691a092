/*
 * Gives the inherited explain the mode, its entry in E_GamePlayInfo and two values of
 * E_MapPropType; the window itself is inherited.
 */
import { E_GamePlayInfo, E_MapPropType } from '../../../shared/enums';
import { RoyalePlayInfoWindow } from '../royale/RoyalePlayInfoWindow';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** How the online royale is played. */
export class WndTimeExtremePlayInfo extends RoyalePlayInfoWindow {
  override init(): void {
    this.explain(ShowTimeExtremeUtils, E_GamePlayInfo.TimeExtreme, E_MapPropType.TimeExtremeStart, E_MapPropType.TimeExtremeEnd);
  }
}
