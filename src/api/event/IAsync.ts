import { AsyncEventDispatcher } from './AsyncEventDispatcher';
import { EventBus } from './EventBus';
import type { AsyncEvents } from './events';

/** News of the game. What listeners register, remove or raise takes effect when all have heard the present event. */
export const IAsync = new EventBus<AsyncEvents>(new AsyncEventDispatcher());
