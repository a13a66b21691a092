// Goods, for resources or for money.
import { isDev } from '../../src/api/net/settings';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDShopGoods } from '../../src/data/excel';
import { Goods, type Player } from '../../src/data/struct';
import { E_Command, E_GoodsBuyMethod, E_MsgCode } from '../../src/shared/enums';
import { SDShop } from '../../src/shared/server_data/SDShop';
import { grant, spend } from '../goods';
import { serve } from '../serve';

serve('shop/BuyGoods', (player, { goodsId, currencyType, buyCount }, { server }) => {
  const goods = CDShopGoods.getData(goodsId);
  const price = goods?.buyPrice[goods.currencyType.indexOf(currencyType)];
  if (!goods || price === undefined || buyCount < 1) return E_MsgCode.ParamError;
  if (goods.stock && SDShop.getGoodsStock(player, goodsId) < buyCount) return E_MsgCode.ExpendItemLimit;
  const deliver = () => hand(player, goods, buyCount);
  if (price && currencyType === E_GoodsBuyMethod.Cash) {
    const order = `${player.playerId}-${server.orders.size + 1}`;
    const pay = (): void => {
      const entry = server.orders.get(order);
      if (!entry || entry.reply) return;
      entry.reply = deliver();
      player.shopMgr.totalPay += price * buyCount;
      server.sessionOf(player.playerId)?.push(E_Command.PaySuccess, { orderId: order });
    };
    server.orders.set(order, { player, pay });
    return { order, amount: price * buyCount, count: buyCount, name: goods.name };
  }
  const code = spend(player, [currencyType], [price * buyCount]);
  return code || deliver();
});

function hand(player: Player, { id, itemType, rewardItem, rewardNum }: CDShopGoods, count: number): ReturnType<typeof grant> {
  const bought = player.shopMgr.getGoods(id) ?? Goods.create({ id });
  bought.buyTime = ITimer.getServerTime();
  bought.buyGoodsCount += count;
  player.shopMgr.putGoods(id, bought);
  return grant(player, [itemType], [rewardItem], [rewardNum * count]);
}

/** Without a channel nobody takes the money: developers say themselves that they have paid. */
serve('shop/PaySuccess', (player, { order }, { server }) => {
  if (!isDev()) return E_MsgCode.NoPermission;
  const entry = server.orders.get(order);
  if (entry?.player !== player) return E_MsgCode.DataNotFound;
  entry.pay();
  return E_MsgCode.Success;
});

serve('shop/OrderStatus', (player, { order }, { server }) => {
  const entry = server.orders.get(order);
  if (entry?.player !== player) return E_MsgCode.DataNotFound;
  return entry.reply ?? E_MsgCode.ConditionNotMet;
});
