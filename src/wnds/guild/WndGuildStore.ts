/*
 * Sells the merchant's one offer for guild coins, at a price that falls as members bargain. The
 * window is opened with the store's state, and every newer state, from the player's own bargaining
 * or from the regular look at the server, goes through take(), which stores it and draws. What the
 * player has bought or bargained is read from his own data instead, so a change there or in his
 * resources draws again without a request. The window closes itself when the merchant's time is
 * up.
 */
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDGuildMerchant } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GuildMgr } from '../../data/struct';
import { E_AsyncEvent, E_ResId } from '../../shared/enums';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim, lookUpQuietly } from '../kit/requests';
import { countRes } from '../kit/resCounter';
import { rewardsOf, showRewards } from '../kit/rewards';
import { oneAtATime } from '../utils/oneAtATime';
import { GuildBase, type GuildStoreInfo, LOOK_AGAIN_MS } from './GuildBase';
import { GuildWnd } from './GuildWnd';

export class WndGuildStore extends GuildWnd {
  private store!: GuildStoreInfo;

  override init(store: GuildStoreInfo): void {
    this.store = store;
    this.loadUIPrefab('ui/guild/guild_store');
  }

  override initPrefabUI(): void {
    closable(this);
    const goods = CDGuildMerchant.getData(this.store.goodsId);
    // Goods that the table does not know leave a window that can only be closed.
    if (!goods) return;
    countRes(this.need('coin_num'), E_ResId.GuildCoin);
    // The merchant stays for a fixed time from his arrival, so the end follows from the guild's
    // info and needs no request.
    const end = (GuildBase.curGuildBaseInfo?.goodsUpdateTime ?? 0) + GuildConstant.GoodsDuration;
    countDown(this.need('left_time'), end, { text: (left) => `商贾离开：${TimerUtils.getTimeDesc(left, 1)}`, done: () => this.close() });
    showRewards(this.need('goods_list'), rewardsOf(goods.rewardItem, goods.rewardNum, goods.rewardType), { scale: 1 });
    const draw = (): void => {
      const { isBargain, isBuyGoods } = MyServer.sdPlayer.guildMgr;
      const { bargains } = this.store;
      const price = SDGuild.getMerchantPrice(goods, bargains);
      // Each player bargains once, and nobody can once the lowest price is reached: with a
      // lowPrice of 80, a price of 81 still allows it and 80 does not.
      const canBargain = !isBargain && price > goods.lowPrice;
      // "购买" takes its place right under the finger.
      if (this.need('btn_bargain').active && !canBargain) blockFirstTaps(this);
      showNeed(this.need('price'), MyServer.sdPlayer.getRes(E_ResId.GuildCoin), price, `${price}`);
      fill(this, {
        old_price: [price < goods.highPrice, `原价 ${goods.highPrice}`],
        bargain_tip: price > goods.lowPrice ? `已有${bargains}位成员砍价，最低可至${goods.lowPrice}` : '已经是最低价啦！',
        btn_bargain: canBargain,
        btn_buy: !isBuyGoods,
        sold_out: isBuyGoods,
      });
    };
    const take = (store?: GuildStoreInfo | null): void => {
      // A failed request keeps the last known state, and an answer that comes after the window has
      // gone must not touch its nodes.
      if (!store || this.destroyed) return;
      this.store = store;
      draw();
    };
    // The answer to bargaining already holds the new state, so no second request is needed.
    const bargain = async (): Promise<void> => take((await ask('guild/BargainGoods', {}))?.store);
    fill(this, { btn_bargain: bargain, btn_buy: () => claim('guild/BuyGoods', {}) });
    follow(this.need('main_box'), draw, GuildMgr, E_AsyncEvent.PlayerResUpdate);
    // The other members bargain meanwhile, and nobody tells.
    const renew = oneAtATime(async () => take(await GuildBase.reqToGetGuildStoreInfo(lookUpQuietly)));
    ITimer.loop(LOOK_AGAIN_MS, this.need('main_box'), renew);
  }
}
