import { E_ResId } from '../enums';

/** What the first, second … friend of a week brings whom the player has invited. */
export const INVITE_REWARDS: readonly (readonly [id: E_ResId, count: number])[] = [
  [E_ResId.Diamond, 50],
  [E_ResId.DrawCoupon, 1],
  [E_ResId.Diamond, 80],
  [E_ResId.DrawCoupon, 2],
  [E_ResId.Diamond, 150],
];
