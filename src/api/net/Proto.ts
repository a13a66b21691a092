import { E_Proto } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import { ITimer } from '../timer/ITimer';

/** Events and time of the raw socket's protocol. */
export class Proto {
  static EVENT_IDS: string[] = [];

  static init(): void {
    if (Proto.EVENT_IDS.length) return;
    for (let type = 0; type < E_Proto.EnumCount; type++) Proto.EVENT_IDS.push(`event_id_proto_type_${type}`);
  }

  static getEventID(type: E_Proto): string {
    return Proto.EVENT_IDS[type];
  }

  /** The request itself carries nothing. */
  static reqServerTime(): null {
    return null;
  }

  /** `t`: the server's time; `ct`: the client's when the server answered. */
  static respServerTime(code: number, res: { t: number; ct: number }, eventId: string): true | undefined {
    if (code !== 0) return undefined;
    ITimer.setServerTime(res.t, res.ct);
    IAsync.dispatch(eventId, code);
    return true;
  }
}
