import { EventBus } from './EventBus';
import { EventDispatcher } from './EventDispatcher';
import type { SyncEvents } from './events';

/** Questions answered on the spot: what listeners put into the arguments is there when `dispatch` returns. */
export const ISync = new EventBus<SyncEvents>(new EventDispatcher());
