import { E_Timer } from '../../api/timer/E_Timer';
import type { Mail } from '../../data/struct';

/** What needs attention comes first: unread mails, then those whose attachments wait, then the newest. */
export const sortList = (a: Mail, b: Mail): number =>
  Number(a.readTime > 0) - Number(b.readTime > 0) ||
  Number(a.recvTime > 0) - Number(b.recvTime > 0) ||
  b.createTime - a.createTime ||
  (a.id < b.id ? 1 : -1);

/** The server keeps mails for 30 days. */
export const endOf = ({ createTime }: Mail): number => createTime + 30 * E_Timer.Day;

/** Whole days; half a second counts for nothing. */
export const daysText = (leftMs: number): string => {
  const seconds = Math.max(Math.ceil((leftMs - 500) / E_Timer.Second), 0);
  return `剩余${Math.floor((seconds * E_Timer.Second) / E_Timer.Day)}天`;
};
