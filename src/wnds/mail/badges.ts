// Badges of mails.
import { ITimer } from '../../api/timer/ITimer';
import type { Mail } from '../../data/struct';
import { E_RedPointType as K } from '../../shared/enums';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';

/**
 * Attachments wait while there are some, they are untaken and the mail has not expired by server
 * time. A missing or zero expireTime means no expiry.
 */
const hasAttachment = (mail: Mail | null): boolean =>
  !!mail && mail.reward.size() > 0 && mail.recvTime <= 0 && (!mail.expireTime || mail.expireTime > ITimer.getServerTime());

// The mail's id picks one mail, as the list's cells do.
addRedPointRules({
  [K.mailCanReceiveReward]: oneOrAny(
    ({ mailMgr }) => mailMgr.getMailKeys(),
    ({ mailMgr }, id) => hasAttachment(mailMgr.getMail(id)),
  ),
});
