/*
 * Builds the store screen as tabbed pages, with the purse and the remaining pass time beside them.
 * The page asked for is turned into a start page once the prefab has loaded, because the day's set
 * may already be over. Two of the pages, limited gifts and the day's set, come from their own
 * modules, while the three plain shops share one grid builder. After that, redraws are driven by
 * events: goods changes for the grids, resource updates for the purse.
 */
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_RedPointType, E_ResId, E_ShopId } from '../../shared/enums';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDShop } from '../../shared/server_data/SDShop';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { follow } from '../kit/follow';
import { showGoods, stockOrder } from '../kit/goods';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { RedPointUtils } from '../utils/RedPointUtils';
import { DAY_SET, daySet, getDailyGoodsShowState, initDailyGoodsView, initPlateAllBuy, isPlateOffered, whenDaySetEnds } from './dayOffers';
import { showLimitedGifts } from './limitedGifts';
import { showPassTime } from './passTime';
import { WndDiamondBuy } from './WndDiamondBuy';

const { CashShop, DiamondShop, PassportShop, StoreLimit, StoreDailyDiscount } = E_ShopId;
export class WndStoreMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;

  /**
   * The default covers a missing argument, while `||` also covers an explicit 0, so both open the
   * day's page.
   */
  override init(page: E_ShopId | 0 = StoreDailyDiscount): void {
    this.loadUIPrefab('ui/store/store_main', () => this.show(page || StoreDailyDiscount));
  }

  private show(wish: E_ShopId): void {
    // Whole rows buy, also for money: when they come late, whatever the finger does meanwhile is not meant for them.
    blockFirstTaps(this.need('list_bg'));
    this.click('btn_back', () => this.close());
    this.showPurse();
    const pages = [
      { key: CashShop, button: 'btn_1', page: 'page_1', build: (page: SceneNode) => showShop(page, CashShop) },
      {
        key: DiamondShop,
        button: 'btn_2',
        page: 'page_2',
        // A tap here opens the window for diamonds with the chosen goods. The other two shop grids
        // pass no `choose`, so showGoods gets no tap handler from them.
        build: (page: SceneNode) => showShop(page, DiamondShop, (goods) => WndDiamondBuy.open(goods)),
      },
      { key: PassportShop, page: 'page_3', build: (page: SceneNode) => showShop(page, PassportShop) },
      { key: StoreLimit, button: 'btn_101', page: 'page_101', build: showLimitedGifts },
      { key: StoreDailyDiscount, button: 'btn_201', page: 'page_201', build: (page: SceneNode) => this.showDay(page) },
    ];
    // Read once, so that the start page and the first visibility of the day button rest on the
    // same answer.
    const isDayOffered = getDailyGoodsShowState();
    // A shop id without an entry in `pages` falls back to the day's page instead of reaching Tabs.
    const known = pages.some(({ key }) => key === wish) ? wish : StoreDailyDiscount;
    // With the set over, a wish for StoreDailyDiscount becomes StoreLimit; a wish for CashShop
    // stays CashShop either way.
    const start = known === StoreDailyDiscount && !isDayOffered ? StoreLimit : known;
    const tabs = new Tabs<E_ShopId>(this, pages, start, (page) =>
      fill(this, {
        title: `images/uis/store/title_${page}.png`,
        bg_up: `images/uis/store/bg_up_${page}.png`,
        recharge_box: page !== PassportShop,
        passport_box: page === PassportShop,
      }),
    );
    for (const { page } of pages) fitPanel(this.need('list_bg'), this.need(`${page}/scroll_view_root`));
    const dayButton = this.need('btn_201');
    dayButton.active = isDayOffered;
    // The button goes and the limited gifts open, so nobody is left on a page whose offers are
    // over. If the set was already over at the start, this callback never runs and the button
    // simply stays hidden.
    whenDaySetEnds(dayButton, () => {
      dayButton.active = false;
      tabs.open(StoreLimit);
    });
    RedPointUtils.setRedPoint(dayButton, [[E_RedPointType.WelfareCanReceiveFreeDailyGoodsGift]]);
    RedPointUtils.setRedPoint(this.need('btn_101'), [[E_RedPointType.WelfareCanReceiveFreeLimitGift]]);
  }

  /**
   * Both the first fill and later ones go through follow; nothing else calls `draw`.
   */
  private showPurse(): void {
    const held = (id: E_ResId): string => StringUtils.getBigNumberShow(SDRes.getResNum(MyServer.sdPlayer, id));
    const draw = (): void =>
      fill(this, { coin_num: held(E_ResId.Coin), diamond_num: held(E_ResId.Diamond), token_num: held(E_ResId.PassportToken) });
    follow(this.need('recharge_box'), draw, E_AsyncEvent.PlayerResUpdate);
    showPassTime(this.need('left_time'));
  }

  private showDay(page: SceneNode): void {
    initDailyGoodsView(page);
    const plate = this.need('plate');
    // The set can be null, and a single purchase can withdraw the plate. It is therefore looked up
    // again at every draw, and the plate is filled only while it is on offer.
    const draw = (): void => {
      const set = daySet();
      plate.active = !!set && isPlateOffered(set);
      if (set && plate.active) initPlateAllBuy(plate, set);
    };
    follow(page, draw, ...DAY_SET);
  }
}

/** The shop's goods in a grid, those that are left first. */
function showShop(page: SceneNode, shopId: E_ShopId, choose?: (goods: CDShopGoods) => unknown): void {
  // The comparator passed in calls any two goods equal, so it adds no preference of its own to the
  // stock order.
  const order = stockOrder(() => 0);
  // flatMap makes a new array, so the in-place sort leaves the shop table's own lists alone. A
  // shop without a sorted list gives an empty grid.
  const goods = (): CDShopGoods[] => (CEShopGoods.getSortedList(shopId)?.getValues() ?? []).flatMap((rank) => rank.getValues()).sort(order);
  const draw = (cell: SceneNode, one: CDShopGoods): void => {
    showGoods(cell, one, { scale: 0.75, tap: choose && (() => choose(one)) });
    // Goods of the pass shop with a stock of 0 or none get no remaining count.
    if (shopId === PassportShop && one.stock) fill(cell, { stock_text: `本期剩余：${SDShop.getGoodsStock(MyServer.sdPlayer, one.id)}` });
  };
  rows(page, 'scroll_view_root', 'goods_card', goods, draw, { on: [[ShopMgr, E_ShopMgr.GOODS]], cellDx: 18, cellDy: 18, paddingLeft: 9 });
}
