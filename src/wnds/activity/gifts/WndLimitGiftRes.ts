import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Offered when a resource has run short. */
export class WndLimitGiftRes extends LimitGiftNodeBase {}
