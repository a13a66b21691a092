// The gifts of one kind: a strip to choose from, and the chosen one with its price variants.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDPushGoods, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_GoodsBuyMethod, type E_PushGoodsOperateType, E_ResId } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { countDown } from '../../kit/countDown';
import { fill, orHide } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { contentsOf } from '../../kit/goods';
import { turn } from '../../kit/motions';
import { buy } from '../../kit/requests';
import { showRewards } from '../../kit/rewards';
import { Strip } from '../../kit/Strip';
import { discountText } from '../../utils/itemPrices';
import { endOf, GIFT_KINDS, giftsOf } from './pushedGifts';

/** Purchases change several records: the list waits until they are through. */
const AFTER_CHANGE_MS = 618;
/**
 * Lets the renewal run shortly after a gift's end rather than right on it, when the gift might
 * still be listed.
 */
const AFTER_END_MS = 100;

/**
 * The mere existence of a goods record counts as bought; its contents are not looked at.
 */
const isBought = (goodsId: number): boolean => !!MyServer.sdPlayer.shopMgr.getGoods(goodsId);

/**
 * Data runs from renew, which fetches the gifts of the kind, through the strip to showGift, which
 * picks a price variant, and on to showGoods, which draws it. A single timer on the root brings
 * the next renewal, either shortly after a shop change or at the nearest end of a gift. An empty
 * list is reported through emptied and sets no further timer.
 */
export class GiftHolder {
  private readonly strip: Strip<CDPushGoods>;
  /**
   * Goods already reported, so that redrawing the same price buttons does not report them again.
   */
  private readonly tracked = new Set<number>();

  /** `hasTabs`: a single gift has its strip all the same beside other kinds. */
  constructor(
    private readonly root: SceneNode,
    private readonly kind: E_PushGoodsOperateType,
    wish: number,
    private readonly hasTabs: () => boolean,
    private readonly emptied: () => unknown,
  ) {
    this.strip = new Strip(NodeUtils.need(root, 'type_list'), {
      draw: (cell, { icon, typeName }, isChosen) => showStripCell(cell, `main/limit_gift/a_${icon}`, typeName, isChosen),
      chosen: (gift) => this.showGift(gift),
    });
    onChange(
      root,
      () => {
        // The open gift is redrawn at once, so a price just bought disappears without waiting for
        // the delayed list.
        if (this.strip.item) this.showGift(this.strip.item);
        this.renewIn(AFTER_CHANGE_MS);
      },
      ShopMgr.TOTAL_EVENT_ID,
    );
    // Has to come after the strip is made, since renew fills it. The wished id matters only for
    // this first drawing; later renewals start from the strip's own item.
    this.renew(CDPushGoods.getData(wish));
  }

  /**
   * At most one renewal is pending: a new one replaces the old. A shop change may push out the
   * timer for the nearest end, but the renewal it brings sets that timer again.
   */
  private renewIn(ms: number): void {
    ITimer.clear(this.root, this.renewLater);
    ITimer.once(ms, this.root, this.renewLater);
  }

  /**
   * A field rather than a method, so that clear and once get the same bound function. It calls
   * renew without arguments, which keeps the strip's current item as the wish.
   */
  private readonly renewLater = (): void => this.renew();

  /** What the same thing has brought stays chosen, even when it is another gift now. */
  private renew(wish: CDPushGoods | null = this.strip.item): void {
    const gifts = giftsOf(this.kind);
    if (!gifts.length) {
      this.emptied();
      return;
    }
    // If the chosen gift has been replaced by one with the same operateType and operateParam, the
    // choice moves to that one, and to the last in the list if there are several. The identical
    // gift still wins when it is present.
    const same = gifts.findLast(({ operateType, operateParam }) => operateType === wish?.operateType && operateParam === wish.operateParam);
    fill(this.root, { type_list: gifts.length > 1 || this.hasTabs(), btn_left: gifts.length > 1, btn_right: gifts.length > 1 });
    this.strip.show(gifts, gifts.find((gift) => gift === wish) ?? same ?? null);
    // The list is not empty here, so the minimum is a real time. With ends at 50000 and 80000 and
    // a server time of 20000, the wait is 50000 + 100 - 20000 = 30100 ms.
    this.renewIn(Math.min(...gifts.map(endOf)) + AFTER_END_MS - ITimer.getServerTime());
  }

  /** Each gift can be bought at every price once; the lowest one that is left comes first. */
  private showGift(gift: CDPushGoods, wish = 0): void {
    const page = NodeUtils.need(this.root, 'page_prefab');
    // One pass drops both the bought goods and the ids without a goods row.
    const variants = gift.goodsId.flatMap((id) => (isBought(id) ? [] : (CDShopGoods.getData(id) ?? [])));
    // Lowest means the lowest id, not the lowest price. A copy is sorted, so the buttons keep the
    // order of the table: with ids 12, 10 and 11 and 10 already bought, 11 is chosen while the
    // buttons stay 12, 11.
    const chosen = variants.find(({ id }) => id === wish) ?? [...variants].sort((a, b) => a.id - b.id)[0];
    // With every variant bought there is nothing to draw, and the page stays as it is.
    if (!chosen) return;
    fill(page, { button_list: variants.length > 1 });
    copies(NodeUtils.need(page, 'button_list'), NodeUtils.need(page, 'btn_prefab'), variants, (button, { id, buyPrice }) => {
      // The button of the chosen variant does nothing; another one redraws the gift with its own
      // id as the wish.
      fill(button, { price: `￥${buyPrice[0]}`, sel: id === chosen.id, '': () => id !== chosen.id && this.showGift(gift, id) });
      if (!this.tracked.has(id)) SDK_Brisal.trackGoods(id);
      this.tracked.add(id);
    });
    this.showGoods(page, gift, chosen);
  }

  private showGoods(page: SceneNode, gift: CDPushGoods, goods: CDShopGoods): void {
    // A kind may have no entry here, in which case it gets no title and no dressing of its own.
    const look = GIFT_KINDS[this.kind];
    const { buyPrice, currencyType, originalPrice } = goods;
    // Diamond prices are a bare number, as the diamond node is shown with them; other prices carry
    // the ￥ sign. The original price appears for cash goods only.
    const isDiamond = currencyType[0] === E_ResId.Diamond;
    const isCash = currencyType[0] === E_GoodsBuyMethod.Cash;
    fill(page, {
      title_word: look?.title(gift),
      diamond: isDiamond,
      price_word: isDiamond ? buyPrice[0] : `￥${buyPrice[0]}`,
      price_original: orHide(isCash && originalPrice ? `￥${originalPrice}` : null),
      btn_buy: () => buy(goods),
      'btn_buy/price_word': discountText(goods),
    });
    countDown(NodeUtils.need(page, 'timeout_word'), endOf(gift), { text: (ms) => `${TimerUtils.getTimeDesc(ms, 1)}${look?.gone}` });
    showRewards(NodeUtils.need(page, 'reward_list'), contentsOf(goods), { scale: 0.8 });
    look?.dress(page, gift, goods);
  }
}

/** A cell of a strip: picture, caption, and a light behind the one that is chosen. */
export function showStripCell(cell: SceneNode, icon: string, caption: string, isChosen: boolean): void {
  // The light's state must be read before fill switches it on. Only a light that was off starts
  // turning, so redrawing a chosen cell does not start the motion again.
  const light = NodeUtils.need(cell, 'light');
  if (isChosen && !light.active) turn(light);
  fill(cell, {
    icon: `images/uis/${icon}`,
    light: isChosen,
    word_sel: isChosen && [caption, true],
    word_unsel: !isChosen && [caption, true],
  });
}
