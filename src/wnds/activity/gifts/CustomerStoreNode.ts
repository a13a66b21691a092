// A customer who is for sale for a while.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDCustomer, CDShopCustomer, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_PlayerPropertyId } from '../../../shared/enums';
import { CEHeardUnlock } from '../../../shared/excel_extend/cosmetic';
import { customerSkills } from '../../customer/closeness';
import { copies } from '../../kit/copies';
import { countDown } from '../../kit/countDown';
import { fill, orHide } from '../../kit/fill';
import { buy } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * A fixed value for customerSkills, so that the skills listed do not depend on the player's
 * progress with this customer.
 */
const MOST_FAVOR = 19_000;

interface Income {
  readonly icon: string;
  readonly name: string;
}
/** What a customer's first attribute earns. */
export function incomeOf({ addAttr }: Pick<CDCustomer, 'addAttr'>): Income {
  // Only addAttr[0] decides. BookPerMin gives the icon ending in icon_shouyi2, BatteryPerMin the
  // one ending in icon_shouyi3, and anything else falls back to the plain icon_shouyi with the
  // gold caption.
  const { BookPerMin, BatteryPerMin } = E_PlayerPropertyId;
  const [form, name] = { [BookPerMin]: ['2', '格斗书赚速'], [BatteryPerMin]: ['3', '电池赚速'] }[addAttr[0]] ?? ['', '金币赚速'];
  return { icon: `images/common/embellish/icon_shouyi${form}`, name };
}

/**
 * Fills a page that the caller owns and keeps no state of its own; the timer for the end is bound
 * to that page.
 */
export class CustomerStoreNode {
  /** Calls back when the customer was bought, or is gone. */
  static init(page: SceneNode, ended: () => unknown): void {
    const { id, endTime } = MyServer.sdPlayer.shopMgr.customerShopMgr;
    // The shop manager holds the id of the current offer, and the offer's row leads to both the
    // customer and the goods.
    const offer = CDShopCustomer.getData(id);
    const customer = CDCustomer.getData(offer?.customer);
    const goods = CDShopGoods.getData(offer?.shopId);
    // The page is filled and the goods are tracked only when both rows exist.
    if (!customer || !goods) return;
    SDK_Brisal.trackGoods(goods.id);
    fill(page, {
      send_head: GameIconUtils.getPlayerHead(CEHeardUnlock.customerHeadMap.get(customer.id)?.id ?? 1),
      icon: incomeOf(customer).icon,
      profit: `+${customer.addNum[0]}/分`,
      pic_name: GameIconUtils.getCustomerStorePic(goods.id, 'name'),
      pic: GameIconUtils.getCustomerStorePic(goods.id, 'pic'),
      // The same callback serves a purchase and the end of the offer, so the caller should not
      // assume which of the two brought it.
      btn_buy: () => buy(goods, {}, ended),
      price: `￥${goods.buyPrice[0]}`,
      price_original: orHide(goods.originalPrice ? `￥${goods.originalPrice}` : null),
    });
    copies(
      NodeUtils.need(page, 'skill_list'),
      NodeUtils.need(page, 'skill_node'),
      customerSkills(customer.id, MOST_FAVOR),
      (cell, { icon, text }) => fill(cell, { skill_icon: icon, text }),
    );
    countDown(NodeUtils.need(page, 'time_left'), endTime, {
      text: (ms) => `${TimerUtils.getTimeDesc(ms, 1)}后消失`,
      // The offer ends by the frame's time, which may be a little behind.
      done: () => ITimer.frameOnce(1, page, ended),
    });
  }
}
