// Stars in town. Everybody who has heroes to send meets one now and then, with wishes that he can fulfil.
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { CDMeetingStar } from '../src/data/excel';
import type { Player } from '../src/data/struct';
import { random } from '../src/engine';
import { E_ChatContentType, E_Command } from '../src/shared/enums';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { others, summaryOf } from './others';
import type { Session } from './Session';

export type Meeting = GameReply<'meeting_star/MeetingStarGetInfo'>['info'];

const SEATS = 3;
const PAUSE = E_Timer.Hour;
const CAMP = 1;
const STAR = 2;

/**
 * Held in memory under the meeting's id; old entries are dropped when somebody meets a star.
 */
export const meetings = new Map<string, Meeting>();
const lastMet = new Map<string, number>();

/** He alone has its poster; others hear of it in the chat. */
export const hasMet = ({ playerId }: Player, id: string): boolean => id.startsWith(`${playerId}_`);

export function meetStar(player: Player, session: Session): void {
  const now = ITimer.getServerTime();
  // The first three heroes shape the wishes: the camps of the first two and the star level of the
  // third, so their owner has heroes to match.
  const heroes = player.heroMgr.getHeroValues();
  // Whoever has not met a star yet counts as -PAUSE, so the difference is at least a full pause
  // and the first meeting is never held up.
  if (heroes.length < SEATS || now - (lastMet.get(player.playerId) ?? -PAUSE) < PAUSE) return;
  lastMet.set(player.playerId, now);
  // Those who have joined know theirs themselves.
  for (const [old, { createTime }] of meetings) if (now - createTime > E_Timer.Day) meetings.delete(old);
  const rows = CDMeetingStar.dataMap.getKeys();
  const configId = rows[Math.floor(random() * rows.length)];
  // Starts with the player's id and an underscore, the prefix that hasMet looks for.
  const id = `${player.playerId}_${now}`;
  // Takes the others at indexes 0, 3, 6 and so on. The first is the discoverer and announces the
  // star in the chat; the rest have already joined.
  const fans = others().filter((_, i) => i % 3 === 0);
  meetings.set(id, {
    configId,
    createTime: now,
    discoverer: summaryOf(fans[0]),
    joinPlayerArr: fans.slice(1).map(summaryOf),
    conditionArr: heroes
      .slice(0, SEATS)
      .map(({ basicConfig, starLevel }, i) =>
        i < SEATS - 1 ? { type: CAMP, value: basicConfig?.camp ?? CAMP } : { type: STAR, value: starLevel },
      ),
  });
  session.push(E_Command.MeetingStar, { id, configId });
  session.server.chat.say(fans[0], 'world', JSON.stringify({ id, configId }), E_ChatContentType.MeetingStar);
}
