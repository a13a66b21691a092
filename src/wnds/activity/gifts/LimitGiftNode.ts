// The gifts of one kind: a strip to choose from, and the chosen one with its price variants.

import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDItemType, CDPushGoods, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ShopMgr } from '../../../data/struct';
import { type SceneNode, stopMotions } from '../../../engine';
import { E_GoodsBuyMethod, E_ItemType, type E_PushGoodsOperateType, E_ResId, E_RewardType } from '../../../shared/enums';
import { SDRes } from '../../../shared/server_data/SDRes';
import { copies } from '../../kit/copies';
import { countDown } from '../../kit/countDown';
import { fill, orHide } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { contentsOf, exposures } from '../../kit/goods';
import { float, turn } from '../../kit/motions';
import { buy } from '../../kit/requests';
import { type Reward, showRewards } from '../../kit/rewards';
import { Strip } from '../../kit/Strip';
import { discountText } from '../../utils/itemPrices';
import { endOf, GIFT_KINDS, giftsOf } from './pushedGifts';

/** Purchases change several records: the list waits until they are through. */
const AFTER_CHANGE_MS = 618;
const AFTER_END_MS = 100;
/** The time stands above the prices, or in the middle of their place when there is only one. */
const TIME_Y = -140;
const TIME_ALONE_Y = -194;

const isBought = (goodsId: number): boolean => !!MyServer.sdPlayer.shopMgr.getGoods(goodsId);

function goodsRow(goodsId: number): CDShopGoods[] {
  const row = CDShopGoods.getData(goodsId);
  if (!row && DEVELOPMENT) console.warn(`无法找到礼包：${goodsId}.`);
  return row ? [row] : [];
}

export class LimitGiftNode {
  private readonly strip: Strip<CDPushGoods>;
  private readonly trackGoods = exposures();

  /** `hasTabs`: a single gift has its strip all the same beside other kinds. */
  constructor(
    private readonly root: SceneNode,
    private readonly kind: E_PushGoodsOperateType,
    wish: number,
    private readonly hasTabs: () => boolean,
    private readonly emptied: () => unknown,
  ) {
    this.strip = new Strip(NodeUtils.need(root, 'type_list'), {
      above: 20,
      draw: (cell, { icon, typeName }, isChosen) =>
        showStripCell(cell, `main/limit_gift/a_${icon}`, typeName, isChosen, `first_charge/good_icon/${icon || 'default'}`),
      chosen: (gift) => this.initPage(gift),
    });
    onChange(
      root,
      () => {
        if (this.strip.item) this.initPage(this.strip.item);
        this.renewIn(AFTER_CHANGE_MS);
      },
      ShopMgr.TOTAL_EVENT_ID,
    );
    this.resetPushGoodsMap(CDPushGoods.getData(wish));
  }

  private renewIn(ms: number): void {
    ITimer.clear(this.root, this.renewLater);
    ITimer.once(ms, this.root, this.renewLater);
  }

  private readonly renewLater = (): void => this.resetPushGoodsMap();

  /** What the same thing has brought stays chosen, even when it is another gift now. */
  private resetPushGoodsMap(wish: CDPushGoods | null = this.strip.item): void {
    const gifts = giftsOf(this.kind);
    if (!gifts.length) {
      this.emptied();
      return;
    }
    const same = gifts.findLast(({ operateType, operateParam }) => operateType === wish?.operateType && operateParam === wish.operateParam);
    fill(this.root, { type_list: gifts.length > 1 || this.hasTabs(), btn_left: gifts.length > 1, btn_right: gifts.length > 1 });
    this.strip.show(gifts, gifts.find((gift) => gift === wish) ?? same ?? null);
    this.renewIn(Math.min(...gifts.map(endOf)) + AFTER_END_MS - ITimer.getServerTime());
  }

  /** Each gift can be bought at every price once; the lowest one that is left comes first. */
  private initPage(gift: CDPushGoods, wish = 0): void {
    const page = NodeUtils.need(this.root, 'page_prefab');
    const variants = gift.goodsId.flatMap((id) => (isBought(id) ? [] : goodsRow(id)));
    const chosen = variants.find(({ id }) => id === wish) ?? [...variants].sort((a, b) => a.id - b.id)[0];
    if (!chosen) return;
    fill(page, { button_list: variants.length > 1 });
    NodeUtils.need(page, 'time').y = variants.length > 1 ? TIME_Y : TIME_ALONE_Y;
    copies(NodeUtils.need(page, 'button_list'), NodeUtils.need(page, 'btn_prefab'), variants, (button, { id, buyPrice }) => {
      fill(button, { price: `￥${buyPrice[0]}`, sel: id === chosen.id, '': () => id !== chosen.id && this.initPage(gift, id) });
      this.trackGoods(id);
    });
    this.updateGift(page, gift, chosen);
  }

  private updateGift(page: SceneNode, gift: CDPushGoods, goods: CDShopGoods): void {
    const look = GIFT_KINDS[this.kind];
    const { buyPrice, currencyType, originalPrice } = goods;
    const isDiamond = currencyType[0] === E_ResId.Diamond;
    const isCash = currencyType[0] === E_GoodsBuyMethod.Cash;
    fill(page, {
      title_word: look?.title(gift),
      diamond: isDiamond,
      price_word: isDiamond ? buyPrice[0] : `￥${buyPrice[0]}`,
      price_original: orHide(isCash && originalPrice ? `￥${originalPrice}` : null),
      btn_buy: () => buy(goods),
      off_bg: goods.showRebate > 0,
      off_word: discountText(goods),
    });
    countDown(NodeUtils.need(page, 'timeout_word'), endOf(gift), { text: (ms) => `${TimerUtils.getTimeDesc(ms, 1)}${look?.gone}` });
    showRewards(NodeUtils.need(page, 'reward_list'), contentsOf(goods).map(asWorth), { scale: 0.85, dress: fly });
    look?.dress(page, gift, goods);
  }
}

/** Hours of income come as items, but here they are to show what they are worth. */
function asWorth(reward: Reward): Reward {
  const [kind, id, count] = reward;
  const item = kind === E_RewardType.Res ? CDItemType.getData(id) : null;
  const worth = item?.type === E_ItemType.BIZOfflineReward ? SDRes.transTimeResToNumByItem(MyServer.sdPlayer, id) * count : 0;
  return item && worth ? [kind, item.param[0], worth] : reward;
}

/** Out of the chest: those in the middle fly highest, each at its own pace. */
function fly(cell: SceneNode, _reward: unknown, i: number): void {
  stopMotions(cell);
  const side = i - ((cell.parent?.children.filter(({ active }) => active).length ?? 1) - 1) / 2;
  cell.y = -12 * side * side;
  cell.angle = -6 * side;
  float(cell, 10, 0.9 + (i % 3) * 0.2);
}

/** A cell of a strip: picture, caption, and a light behind the one that is chosen. `spare` stands in for a missing picture. */
export function showStripCell(cell: SceneNode, icon: string, caption: string, isChosen: boolean, spare = ''): void {
  const [light, picture] = ['light', 'icon'].map((name) => NodeUtils.need(cell, name));
  stopMotions(light);
  if (isChosen) turn(light);
  Loader.loadDynamicSprite(picture, `images/uis/${icon}`, (ok) => !ok && fill(picture, { '': `images/uis/${spare}` }), null, !spare);
  fill(cell, {
    light: isChosen,
    word_sel: isChosen && [caption, true],
    word_unsel: !isChosen && [caption, true],
  });
}
