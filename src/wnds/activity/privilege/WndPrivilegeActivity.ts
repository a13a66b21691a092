/*
 * Hosts the pages for cards, limited gifts, gifts and funds behind one set of toggles. init turns
 * its arguments into a start page and a start tab and then loads the prefab, whose callback runs
 * show. There each page gets a builder, which reads the start tab for cards or funds, so those
 * fields must be set before loading. The page builders share this window, and through it the one
 * expose function for goods that come on display.
 */
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_FundType, E_RedPointType, E_ShopId, E_VipType } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { exposures } from '../../kit/goods';
import { Tabs } from '../../kit/Tabs';
import { showLimitedGifts } from '../../store/limitedGifts';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { showCards } from './cards';
import { initFundMain } from './funds';
import { showGifts } from './gifts';

/** The funds have no shop. */
export const FUNDS_PAGE = 200;
const { PrivilegeShop, GiftLimitShop, GiftShop } = E_ShopId;
const { PrivilegeCanReceiveDailyCard, FreeVipCanShare, WelfareCanReceiveFreeLimitGift, FundCanReceiveReward } = E_RedPointType;

export class WndPrivilegeActivity extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  private tabIndex = E_VipType.LifetimeVip;
  private fundTabIndex = E_FundType.PowerRes;
  readonly expose = exposures();

  /** The tab is a fund with the funds' page, else a card; 1 is the lifetime card, a negative one the month card. */
  override init(page: number = PrivilegeShop, tab = 0): void {
    // Every non-zero tab on the funds' page is taken as a fund. Elsewhere the negative month value
    // is turned into the plain one, because the cards page uses that same negative key for its
    // double-month tab. A tab above 100 is taken as a card's key, while 0 and 1 leave the lifetime
    // card chosen.
    if (page === FUNDS_PAGE && tab) this.fundTabIndex = tab;
    else if (tab === -E_VipType.MonthVip) this.tabIndex = E_VipType.MonthVip;
    else if (tab > 100) this.tabIndex = tab;
    // The default parameter replaces only undefined; a page of 0 gets as far as this and is led to
    // the cards as well.
    this.loadUIPrefab('ui/activity/privilege_activity', () => this.show(page || PrivilegeShop));
  }

  static getGiftShopList(shopId: number, shopSon?: number): CDShopGoods[] {
    return CEShopGoods.getGiftShopList(MyServer.sdPlayer, shopId, shopSon);
  }

  private show(start: number): void {
    // Their buttons ask for money, and may come late: whatever the finger does meanwhile is not meant for them.
    for (const page of ['privilege_main', 'limit_main', 'gift_main', 'fund_main']) blockFirstTaps(this.need(page));
    this.click('btn_back', () => this.close());
    const tabs: Tabs<number> = new Tabs<number>(
      this,
      [
        {
          key: PrivilegeShop,
          button: 'toggle_100',
          page: 'privilege_main',
          build: (page: SceneNode) => showCards(this, page, this.tabIndex),
        },
        { key: GiftLimitShop, button: 'toggle_5', page: 'limit_main', build: (page: SceneNode) => showLimitedGifts(page, this.expose) },
        {
          key: GiftShop,
          button: 'toggle_4',
          page: 'gift_main',
          // The inner function reads tabs only when it is called. A builder that called it while
          // the constructor is still running would reach the constant before it has a value.
          build: (page: SceneNode) => showGifts(this, page, () => tabs.open(GiftLimitShop)),
        },
        {
          key: FUNDS_PAGE,
          button: 'toggle_200',
          page: 'fund_main',
          build: (page: SceneNode) => initFundMain(this, page, this.fundTabIndex),
        },
      ],
      start,
      (page) => fill(this, { title: `images/uis/privilege/title_${page}` }),
    );
    // The gift page keeps its builder, but with its button hidden this window reaches it only as
    // the start page.
    this.need('toggle_4').active = false;
    const fundButton = this.need('toggle_200');
    // Both states must hold. It is handed to follow together with Player, so that the button can
    // appear or vanish while the window is open.
    const showFundButton = (): void => {
      fundButton.active = ButtonActiveUtils.fundUnlockState() && ButtonActiveUtils.fundShowState();
    };
    follow(fundButton, showFundButton, Player);
    RedPointUtils.setRedPoint(this.need('toggle_100'), [
      [PrivilegeCanReceiveDailyCard, null],
      [FreeVipCanShare, E_VipType.FreeVip],
    ]);
    RedPointUtils.setRedPoint(this.need('toggle_5'), [[WelfareCanReceiveFreeLimitGift]]);
    // With null the rule looks through the funds that have badges; the tabs on the funds' page
    // pass one fund and rank instead.
    RedPointUtils.setRedPoint(fundButton, [[FundCanReceiveReward, null]]);
  }
}
