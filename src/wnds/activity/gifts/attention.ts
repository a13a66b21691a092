import { ISync } from '../../../api/event/ISync';
import { E_SyncEvent } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';

/** Whether a lesson or a battle has the player's attention: what is for sale doesn't open by itself then. */
export function isAbsorbed(): boolean {
  const answer = [GuideMain.guideState.inGuide];
  ISync.dispatch(E_SyncEvent.IsInBossBattle, answer);
  return answer[0];
}
