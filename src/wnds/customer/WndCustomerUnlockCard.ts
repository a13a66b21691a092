/*
 * Shows a customer's card with picture, grade and unlock condition, in one look for a customer
 * already met and another for one still locked. After the prefab has loaded, initPrefabUI takes an
 * existing customer record as proof of having met him and passes that on to draw. A missing table
 * row leaves the card undrawn.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDCustomer } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color } from '../../engine';
import { closable } from '../kit/closable';
import { fill, orHide } from '../kit/fill';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { showCustomer } from './closeness';

const WHITE = new Color(255, 255, 255);
const BLACK = new Color(0, 0, 0);
const HEIGHT_WITHOUT_CONDITION = 660;

export class WndCustomerUnlockCard extends PrefabUIWnd {
  private customerId = 0;

  override init(customerId: number): void {
    this.customerId = customerId;
    this.loadUIPrefab('ui/customer/customer_unlock_card');
  }

  override initPrefabUI(): void {
    closable(this);
    const row = CDCustomer.getData(this.customerId);
    if (row) this.draw(row, !!MyServer.sdPlayer.business.customerMgr.getTypeInfo(row.id));
  }

  /**
   * The answer comes in as isMet, so a subclass can settle it without the record.
   */
  protected draw(row: CDCustomer, isMet: boolean): void {
    showCustomer(this.need('main_box'), row);
    const condition = row.condition ? GameDescUtils.getCustomerUnlockCondition(row) : null;
    fill(this, {
      customer: GameIconUtils.getCustomerImgUrl(row.id),
      lock: !isMet,
      owned: isMet,
      condition_box: !!condition,
      condition: orHide(condition),
    });
    if (!condition) this.need('main_box').height = HEIGHT_WITHOUT_CONDITION;
    const picture = this.need('customer');
    // Tinted black, an unmet customer shows as a mere silhouette.
    picture.color = isMet ? WHITE : BLACK;
    picture.opacity = isMet ? 255 : 180;
  }
}
