// Keeps what is shown true to what it shows.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import type { SceneNode } from '../../engine';

interface RecordClass {
  readonly EVENT_ID: string;
}

/** An event of `IAsync`, any change of a kind of state record, or changes of some of its fields. */
export type Source = number | string | RecordClass | readonly [record: RecordClass, ...fields: number[]];

/** The server has begun the player's next day. */
export const NEW_DAY = [PlayerInfo, E_PlayerInfo.LOGIN_TIME] as const;

/** The player has been here for another minute of today. */
export const ONLINE_MINUTE = 'Event_Online_Minute';

declare module '../../api/event/events' {
  interface GameEvents {
    [ONLINE_MINUTE]: [];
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

const isList = (source: RecordClass | readonly unknown[]): source is readonly [RecordClass, ...number[]] => Array.isArray(source);
