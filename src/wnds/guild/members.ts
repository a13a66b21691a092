// Members of the guild, as its lists show them.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { SceneNode } from '../../engine';
import { fill } from '../kit/fill';
import { showPerson } from '../kit/person';
import type { OtherPlayer } from '../utils/pages';
import type { GuildMember } from './GuildBase';

/** The higher job comes first, and of equals who has done more this week. */
export const byJob = (a: GuildMember, b: GuildMember): number =>
  a.memberInfo.job - b.memberInfo.job || b.memberInfo.contribution - a.memberInfo.contribution;

export const awayTime = ({ logoutTime = 0 }: OtherPlayer): number => (logoutTime ? ITimer.getServerTime() - logoutTime : 0);

/** Whoever was away for a day is not counted any further. */
export const awayText = (player: OtherPlayer): string =>
  awayTime(player) >= E_Timer.Day ? '最近登录' : TimerUtils.getPassTimeDesc(awayTime(player));

/** Fills head, title and name, "online" and "offline". */
export function showMember(cell: SceneNode, player: OtherPlayer, away = awayText(player)): void {
  showPerson(cell, player);
  fill(cell, { online: !!player.isOnline, offline: [!player.isOnline, away] });
}

/** Hides what is out of date until the answer is there; without one the old shows again. */
export async function renewing<T>(node: SceneNode, question: Promise<T>): Promise<T> {
  node.opacity = 0;
  const answer = await question;
  if (node.isValid) node.opacity = 255;
  return answer;
}
