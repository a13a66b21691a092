// The tabs of the window for gifts of the moment: one for each kind of gift, and the customers' showcase.
import { HashMap } from '../../../api/struct/HashMap';
import { MyServer } from '../../../data/MyServer';
import { E_LimitGiftPermanent } from '../../../shared/enums';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { firstEndOf, GIFT_KINDS, kindOfTab } from './pushedGifts';

const { HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter, CustomerStore } = E_LimitGiftPermanent;

export class LimitGiftUtils {
  static getLoadUrl(tab: E_LimitGiftPermanent): string {
    return `prefabs/${GIFT_KINDS[kindOfTab(tab)]?.layout ?? 'ui/activity/customer_store'}`;
  }

  static getButtonName(tab: E_LimitGiftPermanent): string {
    return tab === CustomerStore ? '顾客橱窗' : (GIFT_KINDS[kindOfTab(tab)]?.label ?? '限时礼包');
  }

  /** Tabs that have something to show, with the time at which the first of it ends. */
  static updateTypeList(): HashMap<E_LimitGiftPermanent, number> {
    const tabs = new HashMap<E_LimitGiftPermanent, number>();
    for (const tab of [HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter]) {
      const end = firstEndOf(kindOfTab(tab));
      if (end) tabs.put(tab, end);
    }
    if (ButtonActiveUtils.getCustomerShopLockStateLeftTime() > 0)
      tabs.put(CustomerStore, MyServer.sdPlayer.shopMgr.customerShopMgr.endTime);
    return tabs;
  }
}
