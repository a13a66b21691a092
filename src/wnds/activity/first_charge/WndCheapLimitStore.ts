/*
 * Sells the discounted goods of each first-purchase section, which bring a customer together with
 * a title or an avatar frame. The window keeps the wished section until its prefab is there, then
 * fills a strip whose choice callback draws the section, and that drawing passes the prices on to
 * the discount countdown. One function decides which sections are on offer; it is asked again when
 * goods change or the chosen section runs out, and the window closes once it returns none. Buying
 * also needs the total recharge that hasPaid checks.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDCustomer, CDFistPayActivityBase, CDGiftBag, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../../data/struct';
import { E_FirstPaySection, E_RewardType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDShop } from '../../../shared/server_data/SDShop';
import { WndCustomerSkillPreview } from '../../customer/WndCustomerSkillPreview';
import { closable } from '../../kit/closable';
import { countDown, preciseTime } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { buy } from '../../kit/requests';
import { showRewards } from '../../kit/rewards';
import type { Strip } from '../../kit/Strip';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { pages } from '../../utils/pages';
import { incomeOf } from '../gifts/CustomerStoreNode';
import { hasPaid, isSectionOpen, paidText, runningSections, sectionStrip } from './sections';

const { FirstSection, SecondSection } = E_FirstPaySection;

const goodsOf = (section: number): CDShopGoods | null => CDShopGoods.getData(CDFistPayActivityBase.getData(section)?.goodsId);

/**
 * A section is on offer while it is open, its goods are neither bought nor owned in another way,
 * and its time is not out. An empty result has a meaning of its own: renew closes the window on
 * it.
 */
function offeredSections(): number[] {
  const { sdPlayer } = MyServer;
  return CDFistPayActivityBase.dataMap
    .getValues()
    .filter(
      ({ section, goodsId }) => isSectionOpen(section) && !SDShop.hasBuyGoods(sdPlayer, goodsId) && !SDShop.isOwned(sdPlayer, goodsId),
    )
    .map(({ section }) => section)
    .filter((section) => !SDActivity.isCheapStoreOutTime(sdPlayer, section));
}

export class WndCheapLimitStore extends PrefabUIWnd {
  private wish = FirstSection;
  private strip!: Strip<number>;

  override init(section = FirstSection): void {
    this.wish = section;
    this.loadUIPrefab('ui/activity/cheap_limit_store');
  }

  override initPrefabUI(): void {
    closable(this);
    // The two buttons exclude each other. The advanced one shows while the second section is
    // running, that is, open and with something left to receive.
    const isAdvanced = runningSections().includes(SecondSection);
    fill(this, {
      first_charge: () => {
        this.close();
        pages.firstCharge.open();
      },
      btn_advance: isAdvanced,
      btn_shouchong: !isAdvanced,
    });
    GameItemUtils.showBtnLightOut(this.need('first_charge'));
    const caption = (section: number): string => goodsOf(section)?.name ?? '';
    this.strip = sectionStrip(this.need('type_list'), 'cheap_icon', caption, () => this.initMainBox());
    const offered = offeredSections();
    // The wished section counts only when nothing is on offer at opening, so that the strip is not
    // empty. The next renew closes the window if there is still nothing by then.
    this.strip.show(offered.length ? offered : [this.wish]);
    onChange(this, () => this.renew(), [ShopMgr, E_ShopMgr.GOODS]);
    // The listener above reacts to changed goods, but a section can also run out by time alone, so
    // the chosen one is checked every second. renew then drops it from the strip or closes the
    // window.
    ITimer.loop(E_Timer.Second, this, () => {
      if (SDActivity.isCheapStoreOutTime(MyServer.sdPlayer, this.strip.item ?? FirstSection)) this.renew();
    });
  }

  private renew(): void {
    const offered = offeredSections();
    if (offered.length) this.strip.show(offered);
    else this.close();
  }

  private initMainBox(): void {
    const section = this.strip.item ?? FirstSection;
    const base = CDFistPayActivityBase.getData(section);
    const goods = goodsOf(section);
    // The three arrays run in parallel: index 0 is the customer, index 1 the title or avatar
    // frame. The reward in item_box is therefore built from itemType[1], rewardItem[1] and
    // rewardNum[1].
    const { rewardItem, rewardNum, itemType } = CDGiftBag.getData(goods?.rewardItem) ?? {};
    const customer = CDCustomer.getData(rewardItem?.[0]);
    // Any missing table row ends the drawing before the first node is touched, so the box never
    // shows a mix of two sections.
    if (!base || !goods || !customer || !rewardItem || !rewardNum || !itemType) return;
    const { icon, name } = incomeOf(customer);
    fill(this, {
      name: customer.name,
      spr: GameIconUtils.getCustomerImgUrl(customer.id),
      count: paidText(base),
      unlock_tip: itemType[1] === E_RewardType.AvatarFrame ? '解锁专属头像框' : '解锁专属称号',
      'profit_row/icon': icon,
      profit: `${name}永久+${customer.addNum[0]}/分`,
      btn_preview: () => WndCustomerSkillPreview.open(customer.id),
      // The button can be pressed below the required recharge, because hasPaid itself tells the
      // player what is missing: with 100 needed and 70 paid, the tip names 30 and buy is not
      // reached.
      btn_purchase: () => hasPaid(base) && buy(goods),
    });
    showRewards(this.need('item_box'), [[itemType[1], rewardItem[1], rewardNum[1]]], { scale: 0.9 });
    this.initBtn(section, goods);
  }

  /** The sale goes on after the discount has ended. */
  private initBtn(section: number, { discount, buyPrice }: CDShopGoods): void {
    const label = this.need('left_time');
    // Draws both states of the price. With a discount of 6 and a buyPrice of [30], the price reads
    // ￥6 beside the countdown while the sale is cheap, and ￥30 with full_price shown afterwards.
    const show = (isCheap: boolean): void =>
      fill(this, {
        price: `￥${isCheap ? discount : buyPrice[0]}`,
        left_time: isCheap,
        cheap: isCheap,
        full_price: !isCheap,
        discount_price: `￥${discount}`,
        original_price: `￥${buyPrice[0]}`,
        'full_price/text': `￥${buyPrice[0]}`,
      });
    const end = SDActivity.getCheapStoreDiscountEnd(MyServer.sdPlayer, section);
    // Drawn once before the countdown starts, so goods whose discount has already ended show the
    // full price from the outset. The done callback makes the same switch if the end comes while
    // the window is open.
    show(end > ITimer.getServerTime());
    countDown(label, end, { text: preciseTime, over: '', everyMs: 1, done: () => show(false) });
  }
}
