import { stopMotions } from '../../engine';
import { IAsync } from '../event/IAsync';
import { ISync } from '../event/ISync';
import { ITimer } from '../timer/ITimer';

export class Api {
  /** What else releases an owner; filled by the modules that bind things to owners. */
  static readonly releases: ((owner: object) => void)[] = [];

  /** Ends everything bound to an owner: listeners on both buses, timers, tweens. Listeners on records are the records' own matter. */
  static offAll(owner: object): void {
    IAsync.offCaller(owner);
    ISync.offCaller(owner);
    ITimer.clearAll(owner);
    for (const release of Api.releases) release(owner);
    stopMotions(owner);
  }
}
