// Items that are good for something: packs, and minutes of income.
import { CDItemType } from '../../src/data/excel';
import { E_ItemType, E_MsgCode } from '../../src/shared/enums';
import { CERewardWeightGroup } from '../../src/shared/excel_extend/economy';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { grant, grantItems, MOST_PIECES, spend } from '../goods';
import { serve } from '../serve';

// Uses up items of one kind and pays out what they hold. Count, choice and income are worked out
// before the items are spent, so a refusal costs nothing; the type then decides between a chosen
// pack, income and random draws.
serve('backpack/UseItem', (player, { itemId, seq = 0, ...request }) => {
  const item = CDItemType.getData(itemId);
  const itemNum = Math.min(request.itemNum, MOST_PIECES);
  if (!item?.canUse || itemNum < 1) return E_MsgCode.ParamError;
  const { type, param, param2, param3 } = item;
  if (type === E_ItemType.SelectGiftPackage && seq >= param.length) return E_MsgCode.ParamError;
  const income = type === E_ItemType.BIZOfflineReward ? Math.floor(SDRes.transTimeResToNumByItem(player, itemId) * itemNum) : 0;
  // Without an income of that kind it would be used for nothing.
  if (type === E_ItemType.BIZOfflineReward && !income) return E_MsgCode.NoIncome;
  const code = spend(player, [itemId], [itemNum]);
  if (code) return code;
  // Position seq is read from three parallel lists: with param3 [5, 20], seq 1 and 3 packs the
  // number is 60.
  if (type === E_ItemType.SelectGiftPackage) return grant(player, [param[seq]], [param2[seq]], [param3[seq] * itemNum]);
  if (type === E_ItemType.BIZOfflineReward) return grantItems(player, [param[0]], [income]);
  // Each item draws once from each group, so 3 items with 2 groups make 6 draws.
  const drawn = Array.from({ length: itemNum }, () => param.flatMap((group) => CERewardWeightGroup.getRandomReward(group) ?? [])).flat();
  return grant(
    player,
    drawn.map((row) => row.rewardType),
    drawn.map((row) => row.item),
    drawn.map((row) => row.num),
  );
});
