import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for levels of the player. */
export class WndLimitGiftPlayer extends LimitGiftNodeBase {}
