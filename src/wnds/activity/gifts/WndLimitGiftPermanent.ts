// All gifts for the moment, a tab for each kind that has something to offer.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDPushGoods } from '../../../data/excel';
import { Prefab, type SceneNode } from '../../../engine';
import { E_LimitGiftPermanent, E_MutualExclusionWnd } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { onSale } from '../../kit/Poster';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { seenMarks } from '../../utils/seenMarks';
import { CustomerStoreNode } from './CustomerStoreNode';
import { LimitGiftNode } from './LimitGiftNode';
import { LimitGiftUtils } from './LimitGiftUtils';
import { giftsOf, kindOfTab } from './pushedGifts';

export class WndLimitGiftPermanent extends PrefabUIWnd {
  /**
   * The tab asked for on opening. It counts once: showTabs sets it back to 0, so later calls go to
   * the tab that ends first.
   */
  private goToPageIdx: E_LimitGiftPermanent | 0 = 0;
  /**
   * The gift to show first. The first gift page to arrive uses it up, even when that page is of
   * another kind.
   */
  private openGiftId = 0;
  /**
   * The tab in view. Layouts that arrive late and taps on the buttons compare with it as it is at
   * that moment.
   */
  private pageIndex: E_LimitGiftPermanent | 0 = 0;
  private tabs: E_LimitGiftPermanent[] = [];
  /** Null while the layout is on its way. */
  private readonly initDoneMap = new Map<E_LimitGiftPermanent, SceneNode | null>();

  /** The showcase opens by itself once a day. */
  static startCheck(): void {
    const isDue = (): boolean => !seenMarks.customerStore.isResting && ButtonActiveUtils.getCustomerShopLockStateLeftTime() > 0;
    onSale(E_MutualExclusionWnd.CustomerStore, isDue, () => {
      seenMarks.customerStore.restToday();
      WndLimitGiftPermanent.open(E_LimitGiftPermanent.CustomerStore);
    });
  }

  override init(tab: E_LimitGiftPermanent | 0 = 0, giftId = 0): void {
    this.goToPageIdx = tab;
    this.openGiftId = giftId;
    this.loadUIPrefab('ui/activity/limit_gift_permanent');
  }

  override initPrefabUI(): void {
    this.showTabs();
  }

  /** What ends first stands first. Closes when nothing is left. */
  private readonly showTabs = (): void => {
    const ends = LimitGiftUtils.updateTypeList();
    const tabs = [...ends.getKeys()].sort((a, b) => (ends.get(a) ?? 0) - (ends.get(b) ?? 0));
    this.tabs = tabs;
    const [first] = tabs;
    if (!first) {
      this.close();
      return;
    }
    const wish = this.goToPageIdx || first;
    this.goToPageIdx = 0;
    // The wished tab may have nothing to offer by now. With ends of 500 for heroes and 300 for
    // weapons, a wish for chapters leads to weapons.
    this.choose(tabs.includes(wish) ? wish : first);
  };

  private choose(tab: E_LimitGiftPermanent): void {
    this.pageIndex = tab;
    const { tabs } = this;
    fill(this, { button_list: tabs.length > 1 });
    copies(this.need('tab_row'), this.need('btn_prefab'), tabs, (button, one) => {
      fill(button, { sel: one === tab, lbl: LimitGiftUtils.getButtonName(one), '': () => one !== this.pageIndex && this.choose(one) });
    });
    // Asks for the key, not the page: a null entry is a layout still loading, and must not be
    // requested twice.
    if (!this.initDoneMap.has(tab)) this.load(tab);
    // Pages are kept and hidden, so coming back to a tab needs no second load. A page whose tab
    // has gone stays hidden as well.
    for (const [one, page] of this.initDoneMap) if (page) page.active = one === tab;
  }

  /** A layout that does not arrive is asked for again the next time. */
  private load(tab: E_LimitGiftPermanent): void {
    const { initDoneMap } = this;
    const kind = kindOfTab(tab);
    initDoneMap.set(tab, null);
    Loader.loadRes(LimitGiftUtils.getLoadUrl(tab), 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      if (!(prefab instanceof Prefab)) {
        initDoneMap.delete(tab);
        return;
      }
      const page = NodeUtils.instantiate(prefab);
      initDoneMap.set(tab, page);
      // Another tab may have been chosen while this one was loading.
      page.active = tab === this.pageIndex;
      this.need('limit_gift_box').addChild(page);
      fill(page, { btn_close: () => this.close() });
      // Only the showcase has no gift kind, so its tab gives 0. Either page calls showTabs when it
      // has run empty, which drops its tab or closes the window.
      if (!kind) CustomerStoreNode.init(page, this.showTabs);
      else {
        // The wish must belong to this page's kind; otherwise the first gift on offer is taken, or
        // 0 if there is none.
        const wish = CDPushGoods.getData(this.openGiftId)?.operateType === kind ? this.openGiftId : (giftsOf(kind)[0]?.id ?? 0);
        this.openGiftId = 0;
        new LimitGiftNode(page, kind, wish, () => this.tabs.length > 1, this.showTabs);
      }
    });
  }
}
