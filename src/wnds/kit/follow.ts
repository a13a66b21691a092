// Keeps what is shown true to what it shows.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';

interface RecordClass {
  readonly EVENT_ID: string;
}

/** An event of `IAsync`, any change of a kind of state record, or changes of some of its fields. */
export type Source = number | string | RecordClass | readonly [record: RecordClass, ...fields: number[]];

/** The server has begun the player's next day, or has only counted his time: for what is drawn. */
export const NEW_DAY = [PlayerInfo, E_PlayerInfo.LOGIN_TIME] as const;

/** The player has been here for another minute of today. */
export const ONLINE_MINUTE = 'Event_Online_Minute';

/** The player is signed in again after a break. */
export const LINE_BACK = 'Event_Line_Back';

declare module '../../api/event/events' {
  interface GameEvents {
    [ONLINE_MINUTE]: [];
    [LINE_BACK]: [];
  }
}

/**
 * Draws now, and once at the end of each frame in which one of the sources has something new, as long as the owner lives:
 *
 *     follow(page, () => showTasks(), [TaskMgr, E_TaskMgr.MAIN_TASK], E_AsyncEvent.PlayerResUpdate);
 */
export function follow(owner: SceneNode, draw: () => unknown, ...sources: readonly Source[]): void {
  onChange(owner, draw, ...sources);
  draw();
}

/** The same without the first time. */
export function onChange(owner: object, changed: () => unknown, ...sources: readonly Source[]): void {
  const later = (): void => ITimer.callLater(owner, changed);
  for (const source of sources) {
    if (typeof source !== 'object' && typeof source !== 'function') IAsync.on(source, owner, later);
    else {
      const [record, ...fields] = isList(source) ? source : [source];
      IAsync.on(record.EVENT_ID, owner, (_id: unknown, field: number) => {
        if (!fields.length || fields.includes(field)) later();
      });
    }
  }
}

/**
 * The same for what asks the server, or begins anew: only when `read` gives something else. Some servers tell with each answer what they
 * have told before, and that must not bring the next question.
 */
export function onNewValue(owner: object, read: () => unknown, changed: () => unknown, ...sources: readonly Source[]): void {
  let known = read();
  const look = (): void => {
    const now = read();
    if (now === known) return;
    known = now;
    changed();
  };
  onChange(owner, look, ...sources);
  // What another player has is no news.
  IAsync.on(E_AsyncEvent.Login, owner, () => void (known = read()));
}

/** For what others change, too: on the player's next day, and when his line is back, without which he has heard nothing of them. */
export function onRenewal(owner: object, renew: () => unknown): void {
  let breaks = 0;
  IAsync.on(LINE_BACK, owner, () => void breaks++);
  onNewValue(owner, () => TimerUtils.getDayZeroTime(MyServer.sdPlayer.playerInfo.loginTime) + breaks, renew, NEW_DAY, LINE_BACK);
}

const isList = (source: RecordClass | readonly unknown[]): source is readonly [RecordClass, ...number[]] => Array.isArray(source);
