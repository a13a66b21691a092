// Badges of things to use.
import { CDItemType } from '../../data/excel';
import type { Player } from '../../data/struct';
import { SDReward } from '../../shared/server_data/SDReward';
import { seenMarks } from '../utils/seenMarks';

/** Something to use came into the backpack and was not looked at. */
export function isBackPackHasUsefulItem(player: Player, itemId: number | null = null): boolean {
  if (!seenMarks.newUsefulItem.value) return false;
  const isUseful = (id: number): boolean => CDItemType.getData(id)?.canUse === 1 && player.getRes(id) > 0;
  return itemId ? SDReward.newUsefulItemList.includes(itemId) && isUseful(itemId) : player.getResKeys().some(isUseful);
}
