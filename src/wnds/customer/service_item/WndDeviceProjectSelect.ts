// Lies over the hall while the player shows a customer his devices: first the service, then the device with a hand over it.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { clearOfNotch } from '../../../api/nodes/utils/clearOfNotch';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDeviceProject } from '../../../data/excel';
import type { DeviceActor, SBIZDeviceProjectInfo } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_SyncEvent } from '../../../shared/enums';
import { BIZDevice } from '../../business/data/BIZDevice';
import { BIZDeviceProject } from '../../business/data/customer/venue/BIZDeviceProject';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { guideNode, unname } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { Arrangement } from './WndServiceItemArrange';

const { SelectDevice_ClearHand, SelectDevice_HandClick, SelectDevice_ShowHand } = E_SyncEvent;
/**
 * How often to check that the arrangement is still alive; the window closes itself when it is not.
 */
const CHECK_MS = 200;
/** The customer finds the way by himself. */
const ALONE = 2;
/** So far above a device reaches its hand. */
const HAND = 70;
/** Nearer to the side of the screen it is cut. */
const SIDE = 120;

/**
 * Goes through the customer's projects one at a time. `select` puts hands over the fitting
 * devices, a press on one comes back as an event, and `assign` settles the project and selects the
 * next. It owns the arrangement it is given and ends it in `destroy`, however it is closed.
 */
export class WndDeviceProjectSelect extends PrefabUIWnd {
  private arrangement: Arrangement | null = null;
  /**
   * The project being assigned now. A press on a hand is judged against its device type.
   */
  private item: SBIZDeviceProjectInfo | null = null;

  override init(arrangement: Arrangement): void {
    this.arrangement = arrangement;
    // The hall beneath is touched through it.
    this.wndAutoMask = this.wndSwallowTouchEvent = false;
    WndMgr.fillScreen(this);
    // Its counterpart with false is sent from `destroy`, so listeners hear both the start and the
    // end of the choosing.
    IAsync.dispatch(E_AsyncEvent.SelectDeviceProject, true);
    ITimer.loop(CHECK_MS, this, () => arrangement.isAlive || this.close());
    ISync.on(SelectDevice_HandClick, this, (device) => {
      this.assign(device as DeviceActor);
    });
    this.loadUIPrefab('ui/customer/service_item/wnd_device_project_select', null, false);
  }

  override initPrefabUI(root: SceneNode): void {
    clearOfNotch(root);
    this.click('btn_back', () => this.close());
    // The first project not yet settled. If none is left, there is nothing to ask and the window
    // closes at once.
    const next = this.items.find(({ process }) => !process);
    if (next) this.select(next);
    else this.close();
  }

  private get items(): readonly SBIZDeviceProjectInfo[] {
    // A dead arrangement counts as having no projects, so its order is not touched any more.
    return this.arrangement?.isAlive ? this.arrangement.order.getInfoValues() : [];
  }

  private select(item: SBIZDeviceProjectInfo): void {
    this.item = item;
    this.draw();
    // The hands of the project before are cleared first, or they would mix with the new ones.
    ISync.dispatch(SelectDevice_ClearHand);
    const hall = this.arrangement?.customer.currVenue.venue;
    // Devices with an empty `levelConfig` are left out.
    const devices = (hall?.getTypeDevice(item.deviceType) ?? []).filter(({ device }) => device.levelConfig.size() > 0);
    const free = devices.filter((device) => BIZDevice.isDeviceHaveEmptyPos(device, null));
    // Without a free one he waits at any of them.
    const hands: SceneNode[] = [];
    // The listeners put their hand nodes into `hands`. The next line reads the array right away,
    // so they must do it within the dispatch.
    for (const device of free.length ? free : devices) ISync.dispatch(SelectDevice_ShowHand, device, null, hands);
    // The hall scrolls only if no hand can be seen, and then to the first one. With one in view
    // the player's position is left alone.
    if (hands.length && !hands.some((hand) => this.isInView(hand))) IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, hands[0]);
  }

  /** Between the two bars, with its hand. */
  private isInView(target: SceneNode): boolean {
    const [top, bottom] = ['di_arrange_top', 'di_arrange_bottom'].map((name) => this.need(name));
    // The point tested is the tip of the hand, not the device: for a height of 100 it lies 50 + 70
    // = 120 above the middle.
    const { x, y } = target.toWorld({ x: 0, y: target.height / 2 + HAND });
    const isBelow = y < top.toWorld({ x: 0, y: -top.height / 2 }).y;
    // On a screen 750 wide, x must lie between 120 and 630. The edges of the two bars limit y.
    return x > SIDE && x < WndMgr.sw - SIDE && isBelow && y > bottom.toWorld({ x: 0, y: bottom.height / 2 }).y;
  }

  private draw(): void {
    copies(this.need('project_view'), this.need('item_prefab'), this.items, (cell, item) => {
      // The cells are reused at each drawing, so the old guide name is removed before the new one
      // is given.
      unname(cell);
      const project = CDDeviceProject.getData(item.projectId);
      const told = guideNode('select_device_project', cell, undefined, item.projectId);
      fill(cell, {
        icon: project ? GameIconUtils.getDeviceProjectIconUrl(project) : null,
        sel_flag: item === this.item,
        complete: item.process,
        '': () => {
          // A settled project cannot be chosen again, but the guide hears of the press all the
          // same.
          if (!item.process) this.select(item);
          told(item.projectId);
        },
      });
    });
  }

  private assign(device: DeviceActor): void {
    const { arrangement, item } = this;
    // Presses are ignored once the customer is gone, before a project is selected, or on a device
    // of another type.
    if (!arrangement?.isAlive || !item || device.device?.typeConfig.id !== item.deviceType) return;
    // Has to come before the search below, which relies on `process` to pass over the project just
    // settled.
    BIZDeviceProject.processProjectDone(arrangement.customer, item, device);
    const next = this.items.find(({ process }) => !process);
    if (next) {
      this.select(next);
      return;
    }
    // Reached only when all projects have a device. Leaving by the back button does not set it.
    arrangement.order.moveToProjectStatus = ALONE;
    this.close();
  }

  override destroy(): boolean {
    // The arrangement doubles as the mark that the window is still in use: it is null after the
    // first call, so the events are not sent twice.
    if (this.arrangement) {
      ISync.dispatch(SelectDevice_ClearHand);
      IAsync.dispatch(E_AsyncEvent.SelectDeviceProject, false);
    }
    this.arrangement?.end();
    this.arrangement = null;
    return super.destroy();
  }
}
