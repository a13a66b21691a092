// What a customer has ordered. The player takes the order over from the heroes and arranges it himself.

import { MathUtils } from '../../../api/math/MathUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDeviceProject, CDDeviceType, CDLearnProjectText } from '../../../data/excel';
import type { CustomerActor, SBIZDeviceProject } from '../../../data/struct_business';
import { E_TaskType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { showCustomer } from '../closeness';
import { CustomerServiceItemUtils } from './CustomerServiceItemUtils';
import { levelOf, rowAt, showFee } from './projects';
import { WndDeviceProjectSelect } from './WndDeviceProjectSelect';

/** The order that the player arranges, from the first window to the last device. */
export class Arrangement {
  /**
   * Copied once at the start, so that isAlive later checks the order against the id it had when
   * the player took it over.
   */
  private readonly id: number;
  /**
   * True until the first end(); a second call then changes nothing.
   */
  private isHeld = true;

  constructor(
    readonly customer: CustomerActor,
    readonly order: SBIZDeviceProject,
  ) {
    this.id = order.uniqId;
    customer.world.customerMgr.deviceProject = order;
    // Counts the player as busy with one service of this order. end() sets it back to 0 unless the
    // order is complete or no longer alive.
    order.playerProcessCount = 1;
  }

  /** The customer may have lost his patience. */
  get isAlive(): boolean {
    // Three things must hold: the order still answers to the remembered id, the actor still has
    // customer data, and that data still points at this very order object.
    return this.order.isSame(this.id) && !!this.customer.customer && this.customer.customer.deviceProject === this.order;
  }

  /** However the windows close: the next customer can be served, and heroes may take what is left of this order. */
  end(): void {
    if (!this.isHeld) return;
    this.isHeld = false;
    // The actor may have lost its world by now; the empty object then makes customerMgr undefined
    // and the next line does nothing.
    const { customerMgr } = this.customer.world ?? {};
    // Cleared only while it still holds this order, so that a later arrangement which has put its
    // own order there is not wiped out.
    if (customerMgr?.deviceProject === this.order) customerMgr.deviceProject = null;
    if (this.isAlive && !this.order.processComplete) this.order.playerProcessCount = 0;
  }
}

/**
 * A customer who leaves is noticed at the next check, so up to about 200 ms late.
 */
const CHECK_MS = 200;
const BUTTON_ROOM = 144;

export class WndServiceItemArrange extends PrefabUIWnd {
  private arrangement: Arrangement | null = null;

  override init(customer: CustomerActor): void {
    const order = customer.customer.deviceProject;
    if (!order) {
      this.close();
      return;
    }
    // Made before the prefab loads: the order is already held by the player during loading, and
    // destroy() gives it back even if the window is never drawn.
    const arrangement = new Arrangement(customer, order);
    this.arrangement = arrangement;
    // Started before loading as well, so the window closes even if the customer goes while the
    // prefab is on its way.
    ITimer.loop(CHECK_MS, this, () => arrangement.isAlive || this.close());
    this.loadUIPrefab('ui/customer/service_item/wnd_service_item_arrange', () => this.draw(arrangement));
  }

  private draw({ customer, order }: Arrangement): void {
    closable(this);
    const { config } = customer.customer;
    showCustomer(this.need('main_box'), config);
    const texts = CDLearnProjectText.dataMap.getValues();
    fill(this, {
      customer_spr: GameIconUtils.getCustomerImgUrl(config.id),
      talk: MathUtils.pick(texts)?.text ?? '',
    });
    // One cell for each service of the order. A service whose id is not in the table keeps its
    // cell but skips the filling and the guide node.
    copies(this.need('project_list'), this.need('item'), order.getInfoValues(), (cell, { projectId, deviceType, process }) => {
      const project = CDDeviceProject.getData(projectId);
      if (!project) return;
      CustomerServiceItemUtils.setDeviceProjectStar(cell, projectId);
      // The fee belongs to the level the player has now. Without a row for that level, showFee
      // shows no icon and a count of zero.
      showFee(cell, rowAt(project, levelOf(project)));
      fill(cell, {
        icon: GameIconUtils.getDeviceProjectIconUrl(project),
        project_name: project.name,
        complete: process,
        device_name: CDDeviceType.getData(deviceType)?.name ?? '',
      });
      guideNode('device_project_arrange_item', cell);
    });
    fitPanel(this.need('main_box'), this.need('project_list'), BUTTON_ROOM);
    const told = guideNode('device_project_arrange', this.need('btn_arrange'));
    weakNode(this.need('btn_arrange'), [E_TaskType.ServiceXCustomerCount], { param: config.id });
    this.click('btn_arrange', () => this.arrange(told));
  }

  private arrange(told: () => void): void {
    const { arrangement } = this;
    // Also stops a second tap: the first one has set the field to null, so the next window is not
    // opened twice.
    if (!arrangement?.isAlive) return;
    // The next window ends it.
    this.arrangement = null;
    WndDeviceProjectSelect.open(arrangement);
    told();
    this.close();
  }

  override destroy(): boolean {
    // After arrange() the field is null and nothing ends here, since the order has moved on with
    // the next window. Closed in another way, the window gives the order back at this point.
    this.arrangement?.end();
    this.arrangement = null;
    return super.destroy();
  }
}
