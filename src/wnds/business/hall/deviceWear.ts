// Panels over devices that run out of goods or wear out. A tap fills them up or mends them.

import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Label } from '../../../api/nodes/label/Label';
import { MyImage } from '../../../api/nodes/MyImage';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDConstant, type CDDevice } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { DeviceActor, VenueActor } from '../../../data/struct_business';
import { animate, Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZConfig, E_BIZZIndex, E_ResId, E_SyncEvent } from '../../../shared/enums';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { BIZDevice } from '../data/BIZDevice';
import { BIZWorld } from '../data/BIZWorld';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';

/**
 * How often, in ms, a panel looks at a device that wears out; goods are looked at once per world
 * step instead.
 */
const LOOK_MS = 200;
const ABOVE = 28;
/**
 * Row of CDConstant whose param is the factor in priceOf.
 */
const PRICE_ROW = 235;

/**
 * Goods are counted for the device as a whole, so place is ignored there. Wear is kept per place,
 * and a place without an entry falls back to the figure of the whole device.
 */
const usedOf = ({ device }: DeviceActor, place: number): number =>
  device.typeConfig.isConsume ? device.consumeGoodsNum : (device.useOrConsume.get(place)?.useV ?? device.useDu);
/**
 * Must pick its source the same way as usedOf, because follow subtracts one from the other.
 */
const mostOf = ({ device }: DeviceActor, place: number): number =>
  device.typeConfig.isConsume ? device.maxGoodsNumV : (device.useOrConsume.get(place)?.maxV ?? device.maxDuV);

/** In coins: what the hall earns in the meantime. */
export function priceOf(used: number, perMinute: number): number {
  // Without the row the factor is 0, and so is the price.
  const factor = Number(CDConstant.getData(PRICE_ROW)?.param ?? 0);
  // An income of 0 counts as 1. With used at two minutes' worth of E_Timer.Minute, an income of 50
  // and a factor of 1, the price is 100.
  return Math.round((used * (perMinute || 1) * factor) / E_Timer.Minute);
}

/** One panel for the device, or one over each of its places. They go with its pictures. */
export function showWear(venue: VenueActor, layer: BIZBaseLayer, row: CDDevice, nodes: readonly SceneNode[]): void {
  const actor = venue.venue.getDevice(row.id);
  if (!actor) {
    if (DEVELOPMENT) console.warn(`找不到设施 ${row.id} ${row.name}`);
    return;
  }
  const { isConsume } = actor.device.typeConfig;
  const path = `prefabs/business/device_${isConsume ? 'consume' : 'du'}_show`;
  Loader.loadRes(path, 'prefab', (_error, prefab) => {
    // The pictures may be gone by the time the prefab arrives. The first one speaks for all of
    // them, so the list must not be empty.
    if (!(prefab instanceof Prefab) || !nodes[0].isValid) return;
    const isSplit = !isConsume && row.showSplit > 0;
    // Three pictures a, b, c become [a], [b], [c] with a panel each when split, or one group [a,
    // b, c] under a single panel.
    const groups = isSplit ? nodes.map((node) => [node]) : [nodes];
    for (const [place, group] of groups.entries()) {
      const panel = NodeUtils.instantiate(prefab);
      panel.name = `${isConsume ? 'consume' : 'du'}_click_${row.id}`;
      loadNodeListPos(group, panel);
      layer.layers[E_BIZZIndex.ClickUI].addChild(panel, 1);
      // The panel is a child of the ClickUI layer and not of the picture, so it has to be told
      // when the picture goes.
      nodes[0].on(E_SyncEvent.NodeDestroy, () => panel.destroy());
      // The last argument is what the server gets as pos: 0 means the whole device, and single
      // places count from 1 although place counts from 0.
      follow(panel, layer, actor, place, isSplit ? place + 1 : 0);
    }
  });
}

/** Over the middle of them all. */
function loadNodeListPos(nodes: readonly SceneNode[], panel: SceneNode): void {
  // Takes the anchor out of the position: x 100, width 80 and anchorX 0 give a centre of 140.
  const centres = nodes.map(({ x, width, anchorX }) => x + width * (0.5 - anchorX));
  const tops = nodes.map(({ y, height, anchorY }) => y + height * (1 - anchorY));
  // Halfway between the outermost centres, not their average: 100, 110 and 200 give 150.
  assign(panel, { x: (Math.min(...centres) + Math.max(...centres)) / 2, y: Math.max(...tops) + ABOVE });
}

/**
 * Keeps one panel in step with one place of the device. The timer, the choosing event and a
 * finished repair all go through show, which alone sets panel.active; repair reads that flag to
 * know whether there is anything to mend.
 */
function follow(panel: SceneNode, layer: BIZBaseLayer, actor: DeviceActor, place: number, pos: number): void {
  const { isConsume } = actor.device.typeConfig;
  const share = isConsume ? E_BIZConfig.DeviceConsumeShowBtnRatio : E_BIZConfig.DeviceDuShowBtnRatio;
  // NaN equals nothing, so the first show gets past the comparison below.
  let [shownLeft, shownMost] = [NaN, NaN];
  let isChoosing = false;
  const show = (): void => {
    const most = mostOf(actor, place);
    // Several may be at their last use at once.
    const left = Math.max(0, most - usedOf(actor, place));
    if (left === shownLeft && most === shownMost) return;
    [shownLeft, shownMost] = [left, most];
    // With most at 10 and a share of 0.3, the panel appears once fewer than 7 are left.
    panel.active = left < most * (1 - share) && !isChoosing;
    if (panel.active) fill(panel, { cur: left, max: `/${most}` });
  };
  // Runs on the world's timer, so the panel keeps the pace of the simulation. Without one, show
  // still runs once below and after events.
  if (BIZWorld.timer) ITimer.loop(isConsume ? E_BIZConfig.WORLD_DT : LOOK_MS, panel, show, null, BIZWorld.timer);
  show();
  // The hand over a device that the player gives to a customer points here.
  IAsync.on(E_AsyncEvent.SelectDeviceProject, panel, (isSelecting) => {
    isChoosing = isSelecting;
    // The numbers have not changed, so show would return early and miss the new isChoosing.
    shownLeft = NaN;
    show();
  });

  const repair = async (): Promise<void> => {
    const used = usedOf(actor, place);
    // A hidden panel does nothing, which lets the event for repairing everything pass over devices
    // that are not worn enough.
    if (!panel.active || used <= 0) return;
    const { config } = actor.device;
    const income = SDBusiness.getIndependentVenueIncomePerMin(MyServer.sdPlayer, config.venueId).get(E_ResId.Coin) ?? 0;
    const price = priceOf(used, income);
    // The price rises while the device goes on being used.
    const lock = `DeviceFix ${config.id} ${pos}`;
    // Prices under 1 are mended without a request. Otherwise the device stays as it is unless the
    // request succeeds.
    if (price >= 1 && !(await ask('business/device/DeviceFix', { deviceId: config.id, pos, price }, lock))) return;
    BIZDevice.repair(actor, place);
    // The hall may have been closed during the request. The device is mended all the same, but the
    // panel is touched only while it exists.
    if (panel.isValid) show();
    if (price >= 1 && panel.isValid) showDeviceRepairCost(layer.layers[E_BIZZIndex.ClickUI], panel, price);
  };
  IAsync.on(E_AsyncEvent.DeviceOneKeyRepair, panel, () => void repair());
  const press = (): void => {
    // With the privilege, one tap reaches every panel through the event, this one included, and
    // each pays for its own device.
    if (SDManagePrivilege.isCanOneKeyRepairAll(MyServer.sdPlayer)) IAsync.dispatch(E_AsyncEvent.DeviceOneKeyRepair);
    else void repair();
  };
  fill(panel, { btn: press });
}

/**
 * The line goes into the layer and not into the panel, because show has usually just hidden the
 * panel. It rises by 40 in half a second, fades in 0.2 s and destroys itself.
 */
function showDeviceRepairCost(parent: SceneNode, { x, y, zIndex }: SceneNode, price: number): void {
  const line = new MyNode().pos(x, y);
  const icon = new MyImage(`images/common/res/${E_ResId.Coin}`).pos(-25, 0);
  icon.scale = 0.5;
  const label = new Label(`-${price}`, 0xe65959, 24, 3, 0x291405, 0);
  label.anchorX = 0;
  line.addChild(icon);
  line.addChild(label);
  parent.addChild(line, zIndex);
  animate(line, [{ by: { y: 40 }, in: 0.5 }, { to: { opacity: 0 }, in: 0.2 }, () => line.destroy()]);
}
