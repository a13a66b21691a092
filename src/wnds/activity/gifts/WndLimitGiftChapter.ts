import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for chapters that were passed. */
export class WndLimitGiftChapter extends LimitGiftNodeBase {}
