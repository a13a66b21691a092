/*
 * Sends, removes and expires the mails of a role. Each mail lies in two places: its head with
 * title, times and reward in the player's mailMgr, its text in the role's storage under bodyKey.
 * Both are written together and must go together, so expiry also passes through removeMail.
 */
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { Mail } from '../src/data/struct';
import { E_MailSenderType, type E_RewardType } from '../src/shared/enums';
import type { Role } from './Roles';

type Attachment = readonly [kind: E_RewardType, id: number, count: number];

const KEPT = 30 * E_Timer.Day;

/** Where the client's texts lie, too, the body of a mail waits for whoever opens it. */
export const bodyKey = (mailId: string): string => `mail_${mailId}`;

export function sendMail({ player, storage }: Role, title: string, text: string, attachments: readonly Attachment[] = []): void {
  const createTime = ITimer.getServerTime();
  // Numbering continues from the last mail still kept: after m-000041 comes m-000042, and with
  // none left it starts at 1.
  const last = Number(player.mailMgr.getMailKeys().at(-1)?.split('-')[1] ?? 0);
  const id = `m-${String(last + 1).padStart(6, '0')}`;
  const reward = Object.fromEntries(attachments.map(([type, rewardId, num], i) => [i + 1, { type, id: rewardId, num }]));
  player.mailMgr.putMail(
    id,
    Mail.create({ id, title, createTime, expireTime: createTime + KEPT, sendType: E_MailSenderType.System, reward }),
  );
  storage[bodyKey(id)] = text;
}

export function removeMail({ player, storage }: Role, mailId: string): void {
  delete storage[bodyKey(mailId)];
  player.mailMgr.removeMail(mailId);
}

export function expireMails(role: Role): void {
  const now = ITimer.getServerTime();
  for (const { id } of role.player.mailMgr.getMailValues().filter(({ createTime }) => now > createTime + KEPT)) removeMail(role, id);
}
