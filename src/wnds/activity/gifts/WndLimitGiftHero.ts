import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for heroes who have risen. */
export class WndLimitGiftHero extends LimitGiftNodeBase {}
