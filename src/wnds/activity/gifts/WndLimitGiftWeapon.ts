import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for weapons that have risen. */
export class WndLimitGiftWeapon extends LimitGiftNodeBase {}
