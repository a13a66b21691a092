// All gifts for the moment, a tab for each kind that has something to offer.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../../api/struct/HashMap';
import { CDPushGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Prefab, type SceneNode } from '../../../engine';
import { E_LimitGiftPermanent, E_MutualExclusionWnd } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { onTurn } from '../../kit/Poster';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { pages } from '../../utils/pages';
import { seenMarks } from '../../utils/seenMarks';
import { GiftHolder } from './GiftHolder';
import { firstEndOf, GIFT_KINDS, giftsOf, kindOfTab } from './pushedGifts';
import { showShowcase } from './showcase';

const { HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter, CustomerStore } = E_LimitGiftPermanent;

/** Tabs that have something to show, with the time at which the first of it ends. */
export function giftTabs(): HashMap<E_LimitGiftPermanent, number> {
  const tabs = new HashMap<E_LimitGiftPermanent, number>();
  for (const tab of [HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter]) {
    const end = firstEndOf(kindOfTab(tab));
    if (end) tabs.put(tab, end);
  }
  if (ButtonActiveUtils.getCustomerShopLockStateLeftTime() > 0) tabs.put(CustomerStore, MyServer.sdPlayer.shopMgr.customerShopMgr.endTime);
  return tabs;
}

export class WndLimitGiftPermanent extends PrefabUIWnd {
  private wish: E_LimitGiftPermanent | 0 = 0;
  private giftId = 0;
  private tab: E_LimitGiftPermanent | 0 = 0;
  private tabs: E_LimitGiftPermanent[] = [];
  /** Null while the layout is on its way. */
  private readonly built = new Map<E_LimitGiftPermanent, SceneNode | null>();

  /** The showcase opens by itself once a day. */
  static startCheck(): void {
    let isShown = false;
    const isDue = (): boolean =>
      !GameParamUtils.isAuditingVersion &&
      !isShown &&
      !seenMarks.customerStore.isResting &&
      pages.mansion.isOnTop() &&
      ButtonActiveUtils.getCustomerShopLockStateLeftTime() > 0;
    onTurn(E_MutualExclusionWnd.CustomerStore, isDue, () => {
      isShown = true;
      seenMarks.customerStore.restToday();
      WndLimitGiftPermanent.open(CustomerStore);
    });
  }

  override init(tab: E_LimitGiftPermanent | 0 = 0, giftId = 0): void {
    this.wish = tab;
    this.giftId = giftId;
    this.loadUIPrefab('ui/activity/limit_gift_permanent');
  }

  override initPrefabUI(): void {
    const ends = giftTabs();
    this.showTabs([...ends.getKeys()].sort((a, b) => (ends.get(a) ?? 0) - (ends.get(b) ?? 0)));
  }

  /** Closes when nothing is left. */
  private showTabs(tabs: E_LimitGiftPermanent[]): void {
    this.tabs = tabs;
    const [first] = tabs;
    if (!first) {
      this.close();
      return;
    }
    const wish = this.wish || first;
    this.wish = 0;
    this.choose(tabs.includes(wish) ? wish : first);
  }

  private readonly refresh = (): void => this.showTabs(giftTabs().getKeys());

  private choose(tab: E_LimitGiftPermanent): void {
    this.tab = tab;
    const { tabs } = this;
    fill(this, { button_list: tabs.length > 1 });
    copies(this.need('tab_row'), this.need('btn_prefab'), tabs, (button, one) => {
      const label = GIFT_KINDS[kindOfTab(one)]?.label ?? '顾客橱窗';
      fill(button, { sel: one === tab, lbl: label, '': () => one !== this.tab && this.choose(one) });
    });
    if (!this.built.has(tab)) this.load(tab);
    for (const [one, page] of this.built) if (page) page.active = one === tab;
  }

  /** A layout that does not arrive is asked for again the next time. */
  private load(tab: E_LimitGiftPermanent): void {
    const { built } = this;
    const kind = kindOfTab(tab);
    const path = GIFT_KINDS[kind]?.layout ?? 'ui/activity/customer_store';
    built.set(tab, null);
    Loader.loadRes(`prefabs/${path}`, 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      if (!(prefab instanceof Prefab)) {
        built.delete(tab);
        return;
      }
      const page = NodeUtils.instantiate(prefab);
      built.set(tab, page);
      page.active = tab === this.tab;
      this.need('limit_gift_box').addChild(page);
      fill(page, { btn_close: () => this.close() });
      if (!kind) showShowcase(page, this.refresh);
      else {
        const wish = CDPushGoods.getData(this.giftId)?.operateType === kind ? this.giftId : (giftsOf(kind)[0]?.id ?? 0);
        this.giftId = 0;
        new GiftHolder(page, kind, wish, () => this.tabs.length > 1, this.refresh);
      }
    });
  }
}

WndMgr.register(WndLimitGiftPermanent, E_WndPriority.Normal);
