import { ISync } from '../../api/event/ISync';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_SyncEvent } from '../../shared/enums';

/** Opens the channel's customer service. Its adapter answers 1, or -1 when the player has to sign in first. */
export function askForService(): number {
  const answer = [0];
  ISync.dispatch(E_SyncEvent.GameCustomerService, answer);
  if (answer[0] === 0) SuspendTip.add('客服功能未接入，敬请期待！');
  return answer[0];
}
