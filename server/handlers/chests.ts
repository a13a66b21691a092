// Chests hold coins, and now and then a piece of equipment as good as the chest. Opening them brings points.
import { CDChestBasic } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { random } from '../../src/engine';
import { E_MsgCode, E_ResId, E_RewardType } from '../../src/shared/enums';
import { CEEquipBasic } from '../../src/shared/excel_extend/equipment';
import { CEChestPoint } from '../../src/shared/excel_extend/shop';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { grant, grantItems, MOST_PIECES, spend } from '../goods';
import { serve } from '../serve';

/** Better chests hold more of them. There are some before the first hall earns anything, too. */
const coinsIn = (player: Player, level: number): number =>
  level * Math.max(500, Math.floor(SDRes.transTimeResToNumByItem(player, E_ResId.CoinMin5)));
const EQUIPMENT_CHANCE = 0.3;

serve('luck_draw/LuckDrawChest', (player, { chestId, ...request }) => {
  const chest = CDChestBasic.getData(chestId);
  // Cut down before the price is taken, so a larger request pays only for the chests that are
  // opened.
  const count = Math.min(request.count, MOST_PIECES);
  if (!chest || count < 1) return E_MsgCode.ParamError;
  const code = spend(player, [chestId], [count]);
  if (code) return code;
  // The level comes from the id, so chest ids must follow one another: Chest1 is level 1, the next
  // id level 2.
  const level = chestId - E_ResId.Chest1 + 1;
  const pieces = CEEquipBasic.quality.get(level)?.getKeys() ?? [];
  // Each chest rolls for itself, and a miss adds nothing to the list. Where no equipment has this
  // quality, there are no rolls and only coins come out.
  const found = Array.from({ length: pieces.length ? count : 0 }).flatMap(() =>
    random() < EQUIPMENT_CHANCE ? pieces[Math.floor(random() * pieces.length)] : [],
  );
  player.luckDrawMgr.chestIntegral += chest.textValue[0] * count;
  const kinds = [E_RewardType.Res, ...found.map(() => E_RewardType.HeroEquipment)];
  // The three lists go together by position, coins first. Ten chests of level 2, with 300 coins
  // earned in the measured time, bring 2 * 500 * 10 = 10000.
  return grant(player, kinds, [E_ResId.Coin, ...found], [coinsIn(player, level) * count, ...found.map(() => 1)]);
});

serve('luck_draw/RecvChestIntegralReward', (player, { isAllRecv }) => {
  const { luckDrawMgr } = player;
  const rewards: number[] = [];
  // The points already used decide which row is next, so both sums must move together. With 250
  // points and rows of 100 each, claiming all takes two rewards and leaves 50.
  for (let row = CEChestPoint.getConfigByPoint(luckDrawMgr.usedChestIntegral); row && luckDrawMgr.chestIntegral >= row.expendPoint; ) {
    luckDrawMgr.chestIntegral -= row.expendPoint;
    luckDrawMgr.usedChestIntegral += row.expendPoint;
    rewards.push(row.reward);
    row = isAllRecv ? CEChestPoint.getConfigByPoint(luckDrawMgr.usedChestIntegral) : null;
  }
  if (!rewards.length) return E_MsgCode.ConditionNotMet;
  return grantItems(
    player,
    rewards,
    rewards.map(() => 1),
  );
});
