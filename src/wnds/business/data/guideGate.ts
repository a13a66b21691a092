import { E_Guide_Main } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';

/** Until the first lessons are over, only the player's taps and the lessons themselves bring people. */
export function isHeldByGuide(): boolean {
  const { GUIDE_ENABLE, guideState } = GuideMain;
  if (!GUIDE_ENABLE) return false;
  return !guideState.getSubState(E_Guide_Main.Comic)?.complete || !guideState.getSubState(E_Guide_Main.Mansion)?.complete;
}
