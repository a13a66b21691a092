// Badges of short messages.
import { E_MessageSenderType, E_RedPointType as K } from '../../shared/enums';
import { addRedPointRules } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';
import { isNeedDeal } from './talks';

addRedPointRules({
  [K.messageNotRead]({ messageMgr }, sender) {
    // With a sender, his thread alone decides, and a missing thread gives no badge. Without one,
    // any waiting thread is enough, unless the mark that TalkView sets after several claims is
    // still resting.
    if (sender) {
      const [id, type] = sender;
      const thread = type === E_MessageSenderType.Hero ? messageMgr.getHeroMessage(id) : messageMgr.getCustomerMessage(id);
      return !!thread && isNeedDeal(thread);
    }
    const threads = [...messageMgr.getHeroMessageValues(), ...messageMgr.getCustomerMessageValues()];
    return !seenMarks.message.isResting && threads.some(isNeedDeal);
  },
});
