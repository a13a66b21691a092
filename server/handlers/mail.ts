/*
 * Shows, empties and deletes the player's mails, with two times on each mail as its state:
 * readTime for opening it, recvTime for having nothing left to take. Both keep their first value,
 * and they decide what can still be taken and what a bulk delete covers. The text is not in the
 * mail itself but in the role's storage, under bodyKey.
 */
import { ITimer } from '../../src/api/timer/ITimer';
import type { Mail } from '../../src/data/struct';
import { E_MsgCode } from '../../src/shared/enums';
import { grant } from '../goods';
import { bodyKey, removeMail } from '../mails';
import { serve } from '../serve';

serve('mail/AsyncMail', () => E_MsgCode.Success);

serve('mail/GetMailDetail', (player, { mailId }, { role }) => {
  const mail = player.mailMgr.getMail(mailId);
  if (!mail) return E_MsgCode.DataNotFound;
  mail.readTime ||= ITimer.getServerTime();
  // Nothing is left to take: the player may delete it.
  if (!mail.getRewardKeys().length) mail.recvTime ||= mail.readTime;
  return { content: role?.storage[bodyKey(mailId)] ?? '' };
});

/** A mail without attachments counts as taken, too: then it can be deleted. */
serve('mail/RecvMailReward', (player, { mailId, isRecvAll }) => {
  const { mailMgr } = player;
  const mails = isRecvAll ? mailMgr.getMailValues() : [mailMgr.getMail(mailId)];
  const open = mails.filter((mail): mail is Mail => !!mail && mail.recvTime <= 0);
  if (!open.length) return E_MsgCode.AlreadyReceived;
  // Stamped before the grant, and only on mails still open, so a second request finds nothing to
  // take.
  for (const mail of open) mail.recvTime = ITimer.getServerTime();
  const rewards = open.flatMap((mail) => mail.getRewardValues());
  return grant(
    player,
    rewards.map(({ type }) => type),
    rewards.map(({ id }) => id),
    rewards.map(({ num }) => num),
  );
});

serve('mail/DeleteMail', (player, { mailId, isDeleteRead }, { role }) => {
  const { mailMgr } = player;
  const isDone = (mail: Mail): boolean => (mail.getRewardKeys().length ? mail.recvTime : mail.readTime) > 0;
  const mails = isDeleteRead ? mailMgr.getMailValues().filter(isDone) : [mailMgr.getMail(mailId ?? '')];
  // Only the lookup of a single mail can bring null. A bulk delete that finds nothing to delete is
  // a Success without effect.
  if (mails.includes(null)) return E_MsgCode.DataNotFound;
  for (const mail of mails) if (mail && role) removeMail(role, mail.id);
  return E_MsgCode.Success;
});
