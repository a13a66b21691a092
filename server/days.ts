// What begins anew with each day.
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import type { Player } from '../src/data/struct';
import type { GameApi, GameRequest } from '../src/shared/protocols/serviceProto_gameServer';
import { attachmentsOf, emptyParcel, pack } from './goods';
import { sendMail } from './mails';
import type { Role } from './Roles';
import type { Session } from './Session';
import { answer, logged } from './serve';

/** `since`: when the player was last here. */
type Work = (player: Player, now: number, since: number, role: Role, session: Session) => void;
const works: Work[] = [];
let left = emptyParcel();
let session: Session | null = null;

/** Features add what they do at a player's first sign of life in a day. */
export const eachDay = (work: Work): number => works.push(work);

/** Claims for the player what he has earned and not taken, before a new day or season wipes it out. It comes by mail. */
export function claimLeft<K extends GameApi>(player: Player, name: K, requests: readonly GameRequest<K>[]): void {
  owe(() => {
    for (const request of requests) answer(name, player, request, session);
  });
}

/** What is granted meanwhile comes with the same mail. */
export const owe = (work: () => void): void => pack(left, work);

/** A request for each id. */
export const each = <K extends string>(key: K, ids: readonly number[]) => ids.map((id) => ({ [key]: id }) as Record<K, number>);

/** `from`: the player's connection. */
export function beginDay(role: Role, from: Session, since: number, now: number): void {
  const { player } = role;
  const today = TimerUtils.getDayZeroTime(now);
  if (since >= today) return;
  const { playerInfo } = player;
  playerInfo.loginDays++;
  playerInfo.consecutiveLoginDays = since >= today - E_Timer.Day ? playerInfo.consecutiveLoginDays + 1 : 1;
  left = emptyParcel();
  session = from;
  // What one feature fails at costs the player nothing that he has earned elsewhere.
  for (const work of works) logged('a new day', () => work(player, now, since, role, from));
  const text = '你有任务、活动或通行证的奖励没来得及领取，现在补发给你。';
  if (left.rewardItem.length) sendMail(role, '未领取的奖励', text, attachmentsOf(left));
  playerInfo.todayGameTime = 0;
}
