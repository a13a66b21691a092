// Shows the customers of the open hall at their devices. The simulation only knows who holds which place; here a second figure
// of the customer acts on the device while the walking one is hidden.
import { IAsync } from '../../../api/event/IAsync';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CustomerActor, DeviceActor, SBIZActor, VenueActor } from '../../../data/struct_business';
import { Mask, type Point, SceneNode, stopMotions } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZCustomerSubState,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_SyncEvent,
} from '../../../shared/enums';
import { BIZWorld } from '../data/BIZWorld';
import { BIZCustomer_Venue } from '../data/customer/venue/BIZCustomer_Venue';
import type { BIZLayer } from '../layers/BIZLayer';
import { addImage, put } from '../scenery/props';
import { AddEmojiEffect } from './AddEmojiEffect';
import { DeviceUse, type Performance } from './DeviceUse';
import { extraPerform } from './extraPerform';
import { UDAbilityChamber } from './UDAbilityChamber';
import { UDFightingHall } from './UDFightingHall';
import { UDGravityChamber } from './UDGravityChamber';
import { UDHotSpringRoom } from './UDHotSpringRoom';
import { UDTherapyRoom } from './UDTherapyRoom';

/**
 * Listens to the world's events about device use and keeps one `DeviceUse` for each customer at
 * work in this hall. A start looks up the performance for hall and device type, fills the config
 * of the use, runs its effects and then hides the walking customer behind a holder with a second
 * figure, once his art is known. An end puts the device back in order, removes the holder and
 * shows the walking customer again. Starting always ends the customer's earlier use first, so the
 * same start event also serves to rebuild a scene or refresh a changed device.
 */
const { UseDevice_Start, UseDevice_Complete, UseDevice_GiveUp, UseDevice_Change, VenueRemoveActor } = E_BIZWorldEvent;
const STEP_IN_MS = 500;
const RETRY_MS = 100;
/** What lies in this box around the feet is under water, in the figure's units. */
const WATER = { width: 295, height: 484, lift: 120 };

const HALLS = {
  [E_BIZVenueType.FightHall]: UDFightingHall,
  [E_BIZVenueType.GravityChamber]: UDGravityChamber,
  [E_BIZVenueType.AbilityChamber]: UDAbilityChamber,
  [E_BIZVenueType.Bathroom]: UDHotSpringRoom,
  [E_BIZVenueType.TherapyRoom]: UDTherapyRoom,
} as Partial<Record<number, typeof UDFightingHall>>;

/**
 * Gives undefined for a hall without a table as well as for a type its table lacks.
 */
export const performanceOf = (venueType: number, deviceType: number): Performance | undefined => HALLS[venueType]?.[deviceType];

export class UsingDevice {
  /** What stands in for each customer, by his `uniqId`. */
  static readonly actorUseSkeleton = new HashMap<number, SceneNode>();
  /**
   * Keyed by `uniqId`. An entry is made even if the device has no matching node, so `use.node` may
   * only be relied on once `isRegistered` is set.
   */
  private readonly uses = new Map<number, DeviceUse>();
  /** Most customers pay right after their use has ended. */
  private ended: DeviceUse | null = null;
  /**
   * Game time at which `ended` ended; the remembered use counts for a payment only at this very
   * time.
   */
  private endTime = 0;

  /** Binds a hall's scene, for as long as it lives. */
  static deviceListener(venue: VenueActor, layer: BIZLayer): void {
    // The instance is not stored: the listeners it binds to the layer hold it.
    new UsingDevice(venue, layer);
  }

  private constructor(
    private readonly venue: VenueActor,
    private readonly layer: BIZLayer,
  ) {
    const { world } = venue;
    world.on(UseDevice_Start, layer, (actor: CustomerActor, device: DeviceActor, seat: number) =>
      this.inDevicePerform(actor, device, seat),
    );
    for (const end of [UseDevice_Complete, UseDevice_GiveUp]) world.on(end, layer, (actor: CustomerActor) => this.outDevicePerform(actor));
    world.on(UseDevice_Change, layer, (actor: CustomerActor | undefined, deviceId: number) => {
      // A change concerns the customer only if it is his own device; the new start then ends the
      // old use and reads the new state.
      if (actor && this.uses.get(actor.uniqId)?.device.device.config.id === deviceId) startAgain(actor);
    });
    world.on(E_BIZActorEvent.Device_Use_Pos_Update, layer, (fly: Point, payer: SBIZActor) => {
      // The caller's point is filled in place. A use that ended at this same game time comes
      // first, then a running one; with neither, the point stays as it was.
      const hasJustEnded = this.ended?.customerId === payer.uniqId && this.endTime === world.gameTime;
      Object.assign(fly, (hasJustEnded ? this.ended : this.uses.get(payer.uniqId))?.position);
    });
    venue.on(VenueRemoveActor, layer, (actor: SBIZActor) => this.release(actor));
    layer.on(E_SyncEvent.NodeDestroy, () => this.close());
    // Customers may already be at their devices when the scene is built, and no start event would
    // come for them.
    ITimer.callLater(layer, () => this.createExist());
  }

  private createExist(): void {
    const { venue } = this.venue;
    for (const actor of venue.getCustomerValues().toReversed()) {
      // Whoever is past the entrance of the bath already wears the robe, so it is restored here,
      // before his use is shown.
      if (venue.venueType === E_BIZVenueType.Bathroom && actor.customer.visitDoneEnter) actor.customer.showSkeletonExtra = 1;
      startAgain(actor);
    }
  }

  private inDevicePerform(actor: CustomerActor, device: DeviceActor, seat: number): void {
    // The events come from the world, not from this hall, so uses in other halls are turned away
    // here.
    if (device.currVenue !== this.venue || !actor.customer) return;
    // Without this a repeated start would leave the former holder and its effects behind.
    this.outDevicePerform(actor);
    const { deviceType } = device.device.config;
    const performance = performanceOf(this.venue.venue.venueType, deviceType);
    if (!performance) return void BIZWorld.addOnceTip(`un open device use show.${deviceType}`);
    // The functions are taken out here so that just plain fields reach the config. A performance
    // without `entry` uses the seat number as its entry.
    const { entry = seat, at, choose, effects, inside, ...fields } = performance;
    const use = new DeviceUse(this.layer, actor, device, seat);
    const node = use.entry(typeof entry === 'number' ? entry : entry(seat));
    // Stored before the check below, so `outDevicePerform` cleans up the use even when the device
    // has no such entry.
    this.uses.set(actor.uniqId, use);
    if (!node) return;
    use.node = node;
    // What `choose` returns comes last and wins over the fixed fields, but `choose` runs before
    // those are merged and can't read them from the config. `at` comes after the merge and sees
    // the final values.
    Object.assign(use.config, fields, { id: node.name, deviceType }, choose?.(use));
    const { x = 0, y = 0 } = at?.(use) ?? {};
    assign(use.config, { posX: x, posY: y });
    effects?.(use);
    // A negative count means that the customer himself stays visible and no figure is made; the
    // end then leaves the device's node alone.
    use.isRegistered = use.config.count >= 0;
    const show = (): void => {
      inside?.(use);
      putEffectInDevice(use);
    };
    // With a `createCount` the show waits half a second, and `putEffectInDevice` will add no
    // figure.
    if (use.config.createCount) use.after(STEP_IN_MS, show);
    else show();
  }

  private outDevicePerform(actor: CustomerActor): void {
    const use = this.uses.get(actor.uniqId);
    if (!use) return;
    const { customer } = actor;
    // Brings the walking customer back into view; the actor may have lost his customer data by
    // now.
    if (customer) customer.showHideCount = customer.showIdleAnime = 0;
    const isTold = use.isRegistered && use.node.isValid;
    if (isTold) {
      // The device is stopped and set upright before `endEffects`, because callbacks run there may
      // start closing motions of their own.
      stopMotions(use.node);
      assign(use.node, { active: true, angle: 0, opacity: 255 });
    }
    use.endEffects();
    if (isTold) IAsync.dispatch(E_AsyncEvent.OutDevice, actor, use.node);
    this.delOldNode(use);
    // Its position is plain x and y, so it can still be asked for after the holder is destroyed.
    this.ended = use;
    this.endTime = actor.world.gameTime;
  }

  /**
   * Drops the use from both maps and destroys what it made. The holder is missing if the use ended
   * before the figure's art was known, or if it never needed one.
   */
  private delOldNode(use: DeviceUse): void {
    this.uses.delete(use.customerId);
    UsingDevice.actorUseSkeleton.remove(use.customerId);
    use.holder?.destroy();
    use.config.destroy();
  }

  /** Nobody would show him again once he is elsewhere, or nobody looks. */
  private release(actor: SBIZActor): void {
    const { customer } = actor;
    this.outDevicePerform(actor as CustomerActor);
    if (customer) customer.showSkeletonExtra = 0;
  }

  private close(): void {
    // Loops over a copy, since `delOldNode` removes entries from the map on the way.
    for (const use of [...this.uses.values()]) {
      const { customer } = use.actor;
      // The actor may stand for another customer by now, whose counters must not be touched.
      if (use.actor.isSame(use.customerId) && customer) customer.showHideCount = customer.showIdleAnime = 0;
      use.endEffects();
      this.delOldNode(use);
    }
    // No uses are left at this point, so this only clears the extra look of the customers still in
    // the hall.
    for (const actor of this.venue.venue?.getCustomerValues() ?? []) this.release(actor);
  }
}

/**
 * Sends the start event again for a customer who is using a device or between two steps of it, and
 * does nothing for one who holds no device.
 */
function startAgain(actor: CustomerActor): void {
  const { subState } = actor.customer;
  const held = BIZCustomer_Venue.getUseDevice(actor);
  const isUsing = subState === E_BIZCustomerSubState.Use || subState === E_BIZCustomerSubState.CheckNext;
  if (isUsing && held?.usingDevice) actor.world.dispatch(UseDevice_Start, actor, held.usingDevice, held.posIndex);
}

function putEffectInDevice(use: DeviceUse): void {
  const { config, actor } = use;
  const { customer, showConfig } = actor;
  customer.showIdleAnime = config.idleCount;
  if (config.count < 0) {
    customer.showSkeletonExtra = config.addSkeletonChild;
    return;
  }
  // His art is chosen when the scene first shows him.
  if (!config.createCount && !(showConfig.url && showConfig.scaleX && showConfig.scaleY)) {
    // Tries again every 100 ms until the address and both scales of his art are set.
    use.afterWorld(RETRY_MS, () => putEffectInDevice(use));
    return;
  }
  // Set only now, so the walking customer stays visible for as long as the retries go on.
  customer.showHideCount = config.count;
  if (!config.createCount) addFigure(use, addHolder(use));
}

/**
 * Makes the node that carries the figure. As a child of the device it is placed at the offset
 * itself; beside it, the device's position is added, so a device at x 300 with an offset of 20
 * puts it at 320.
 */
function addHolder(use: DeviceUse): SceneNode {
  const { config, node, layer } = use;
  const { posX, posY, zIndex, isChild } = config;
  const holder = new SceneNode('performer');
  // Beside the device it is sorted like everybody who stands in the hall, unless it is tied to the device.
  if (isChild) put(node, holder, { x: posX, y: posY, zIndex });
  else put(node.parent ?? layer, holder, { x: node.x + posX, y: node.y + posY, zIndex });
  if (!isChild && !config.sortInVenue && config.zConnectDeviceId) {
    const { zConnectOffset } = config;
    // Nothing else moves the holder with its device once that is sorted anew, as it is only a
    // sibling.
    IAsync.on(E_AsyncEvent.VenueDeviceZIndexUpdate, holder, () => void (holder.zIndex = node.zIndex + zConnectOffset));
  }
  // Measured in the layer's coordinates while the holder exists; this is the position handed out
  // when he pays.
  const { x, y } = NodeUtils.coverNodePos(holder, layer);
  assign(use, { holder, position: { x, y } });
  UsingDevice.actorUseSkeleton.put(use.customerId, holder);
  return holder;
}

/**
 * Fills the holder in a fixed order, shadow first and figure after it, since `extraPerform` picks
 * the holder's first child by index. The figure loads on its own time and is dropped if the use is
 * over by then.
 */
function addFigure(use: DeviceUse, holder: SceneNode): void {
  const { config, type } = use;
  const { url, scaleX, scaleY } = use.actor.showConfig;
  const isOnMat = type === E_BIZDeviceType.MeditationMat;
  if (config.showShadow) addImage(holder, 'images/battle/com/shadow', { scale: 0.15, opacity: isOnMat ? 180 : 70, y: isOnMat ? 15 : 0 });
  if (config.isMask) {
    // The holder carries the customer's scale, so that the water box shrinks with him; the masked
    // figure therefore gets no further scale but its direction.
    assign(holder, { width: WATER.width, height: WATER.height, scale: scaleY });
    // Inverted, the mask hides what lies inside the box and shows the rest.
    holder.add(Mask).inverted = true;
  }
  const arrive = (figure: Skeleton | null): void => {
    if (!figure || use.isOver) return;
    if (config.isMask) put(holder, figure, { y: WATER.lift, scaleX: config.scaleX });
    else put(holder, figure, { scaleX: Math.abs(scaleX) * config.scaleX, scaleY, angle: config.angle });
    figure.play(config.animationName, true, config.actionTime);
    AddEmojiEffect.addOnFace(figure, type);
    extraPerform(use, holder, figure);
  };
  Skeleton.createAsync(url, arrive, holder);
}
