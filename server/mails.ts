import { ITimer } from '../src/api/timer/ITimer';
import { Mail } from '../src/data/struct';
import { E_MailSenderType, type E_RewardType } from '../src/shared/enums';
import type { Role } from './Roles';

type Attachment = readonly [kind: E_RewardType, id: number, count: number];

/** Where the client's texts lie, too, the body of a mail waits for whoever opens it. */
export const bodyKey = (mailId: string): string => `mail_${mailId}`;

export function sendMail({ player, storage }: Role, title: string, text: string, attachments: readonly Attachment[] = []): void {
  const createTime = ITimer.getServerTime();
  const last = Number(player.mailMgr.getMailKeys().at(-1)?.split('-')[1] ?? 0);
  const id = `m-${String(last + 1).padStart(6, '0')}`;
  const reward = Object.fromEntries(attachments.map(([type, rewardId, num], i) => [i + 1, { type, id: rewardId, num }]));
  player.mailMgr.putMail(id, Mail.create({ id, title, createTime, sendType: E_MailSenderType.System, reward }));
  storage[bodyKey(id)] = text;
}
