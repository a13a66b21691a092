// Badges of short messages.
import type { Message } from '../../data/struct';
import { E_MessageSenderType, E_RedPointType as K } from '../../shared/enums';
import { addRedPointRules } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

const hasUnpaid = (thread: Message | null): boolean => !!thread?.getMessageListValues().some(({ recvRewardTime }) => recvRewardTime <= 0);

addRedPointRules({
  [K.messageNotRead]({ messageMgr }, sender) {
    if (sender) {
      const [id, type] = sender;
      return hasUnpaid(type === E_MessageSenderType.Hero ? messageMgr.getHeroMessage(id) : messageMgr.getCustomerMessage(id));
    }
    const threads = [...messageMgr.getHeroMessageValues(), ...messageMgr.getCustomerMessageValues()];
    return !seenMarks.message.isResting && threads.some(hasUnpaid);
  },
});
