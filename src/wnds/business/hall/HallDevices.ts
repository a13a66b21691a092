// The devices of a hall as they stand there. They follow the player's records: a new level replaces the pictures of that device
// alone.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { MyImage } from '../../../api/nodes/MyImage';
import { FlashLightUtils } from '../../../api/nodes/shader/FlashLightUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { type CDDevice, CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Device, E_Venue, Venue } from '../../../data/struct';
import type { VenueActor } from '../../../data/struct_business';
import { animate, Color, type Point } from '../../../engine';
import { E_AsyncEvent, E_BIZActorEvent, E_BIZConfig, E_BIZWorldEvent, E_BIZZIndex, E_SyncEvent } from '../../../shared/enums';
import { CEDevice, CEDeviceLevel } from '../../../shared/excel_extend/device';
import { follow } from '../../kit/follow';
import { GuideMain } from '../../new_guide/GuideMain';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { BIZCamera } from '../common/BIZCamera';
import { BIZDeviceNodeData, type NodeData } from '../data/BIZDeviceNodeData';
import { BIZWorld } from '../data/BIZWorld';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { BIZRenderSort } from '../sort/BIZRenderSort';
import { addDeviceConsumeShow } from './deviceGoods';
import { initSelectHandListener } from './deviceHands';
import { playUnlockProfit, playUpgradeProfit } from './deviceProfits';
import { showWear } from './deviceWear';

/** Why a device gets new pictures, as windows tell it. */
export enum E_DeviceChange {
  /**
   * The camera goes to the device, and profits and a light are shown as well. Its value travels
   * through local storage as text and comes back through Number, so it must stay numeric.
   */
  Bought = 1,
  /**
   * The camera goes to the device, without the profits of a purchase.
   */
  Shown = 2,
  /**
   * Nothing tests for this value: like 0, it sends the camera to the point 0, 0 of the hall.
   */
  Suit = 3,
}

const { CustomerMaxZIndex } = E_BIZConfig;
/**
 * A show type listed here goes to the Bg layer with its number passed to addChild, such as 1 for a
 * floor and 100 for a wall. Types without a number go to ActorCover and are handed to renderSort.
 */
export const FLAT: Partial<Record<string, number>> = { floor: 1, blanket: 2, wall: 100 };
/** The hammers of the forges hang before everybody. */
const IN_FRONT: Partial<Record<string, number>> = { 'duantiji1-2': CustomerMaxZIndex + 1, 'duantiji2-2': CustomerMaxZIndex + 2 };
const LIGHT = new Color(147, 147, 147);
const LIGHT_MS = 1200;
/**
 * How long a node stays white before the timer in flashWhite turns it back.
 */
const FLASH_MS = 100;

const keyOf = (name: string): string => GameDescUtils.getLocalStorageKey(name);
/**
 * WndDeviceDetail writes both keys and showWanted reads them. Both sides must pass them through
 * GameDescUtils.getLocalStorageKey, or the hall would look under another name.
 */
export const NEED_SHOW_DEVICE = '_need_show_device_';
export const NEED_SHOW_TYPE = '_need_show_type_';

/**
 * One record for one displayed level of a device. A new level gets a new record, so a picture that
 * arrives late still counts down on the record it was started for.
 */
interface Shown {
  readonly row: CDDevice;
  readonly level: number;
  /**
   * Top nodes alone, in the order of the art entries. The first serves as the place for camera and
   * effects; the children are found in pictures if they have one.
   */
  readonly nodes: MyImage[];
  /** Its pictures, and how many of them are still on their way. */
  readonly pictures: MyImage[];
  /**
   * Raised before a load starts and lowered when it reports back, even if the node is gone by
   * then. At 0 a celebration can run at once.
   */
  loading: number;
  /** What shall be celebrated when all of them are there. */
  change: E_DeviceChange | 0 | null;
}

export class HallDevices {
  /**
   * Keyed by device id. A device without a level or without art has no entry, so lookups here must
   * allow for undefined.
   */
  private readonly shown = new Map<number, Shown>();
  /** What the hall shows without the player having it: floors and walls. */
  private readonly bare = new Map<number, Device>();
  /** What has changed since the hall opened and was not explained by a window yet. */
  private readonly fresh = new Set<number>();
  /**
   * While this is true, addDevice leaves fresh alone, so what stands there from the start does not
   * count as news.
   */
  private isStart = true;

  /**
   * The order matters: follow has to fill shown while isStart is still true, and showWanted looks
   * into shown afterwards.
   */
  constructor(
    private readonly venue: VenueActor,
    private readonly layer: BIZBaseLayer,
  ) {
    IAsync.on(E_AsyncEvent.UnlockDevice, layer, (deviceId, change) => {
      // The news of the record may still wait for the end of the frame.
      this.update();
      // Without a device id all fresh devices are celebrated, otherwise just that one. The set is
      // emptied either way: with 5 and 9 fresh, news of 5 celebrates 5 and forgets 9.
      for (const id of this.fresh) if (!deviceId || id === deviceId) this.celebrate(id, change);
      this.fresh.clear();
    });
    IAsync.on(E_AsyncEvent.VenueMoveToDevice, layer, (device, isSmooth = false) => this.moveTo(device as CDDevice, isSmooth));
    IAsync.on(E_AsyncEvent.DeviceLevelUpShine, layer, (device, level) => {
      const { id } = device as CDDevice;
      const [first, ...others] = this.shown.get(id)?.nodes ?? [];
      if (!first) return;
      // Nodes that are still transparent or fading in are left out of the flash; the profits play
      // on the first node regardless.
      for (const node of [first, ...others]) if (node.opacity === 255) flashWhite(node);
      playUpgradeProfit(first, id, level);
    });
    // The asker passes an array to be filled. It gets the last top node, or stays as it was if the
    // device is not shown.
    ISync.on(E_SyncEvent.GetVenueDeviceShowNode, layer, (id, answer) => {
      const node = this.shown.get(id)?.nodes.at(-1);
      if (node) answer.push(node);
    });
    // The nodes are looked up at each call, because update destroys and replaces them when the
    // level changes.
    initSelectHandListener(layer, (id) => this.shown.get(id)?.nodes ?? []);
    follow(layer, () => this.update(), [Venue, E_Venue.DEVICE], [Device, E_Device.SHOW_LEVEL, E_Device.UNLOCK_TIME]);
    this.isStart = false;
    this.showWanted();
  }

  /**
   * Compares the level in the records with the one on display, device by device. If 2 is shown and
   * the record says 3, the nodes of 2 are destroyed, those of 3 are built and the users are shown
   * again. A missing device or level 0 just removes what stood there.
   */
  private update(): void {
    const { venueType } = this.venue.venue;
    for (const row of CEDevice.deviceMap.get(venueType) ?? []) {
      const type = CDDeviceType.getData(row.deviceType);
      if (!type) {
        BIZWorld.addOnceTip(`无法找到设施 ${row.name} 的配置信息`);
        continue;
      }
      // The player's own record wins; a floor or wall stands in at its first level until there is
      // one.
      const device = MyServer.sdPlayer.business.getVenue(venueType)?.getDevice(row.id) ?? this.bareOf(row, type);
      const level = device?.showLevel ?? 0;
      const before = this.shown.get(row.id);
      // Without this test each change of any device would rebuild the whole hall and load its
      // pictures again.
      if (before?.level === level) continue;
      for (const node of before?.nodes ?? []) node.destroy();
      this.shown.delete(row.id);
      if (!device || !level) continue;
      // Art is looked up by hall, level and device. If there is none, shown gets no entry, so the
      // next update looks for it again.
      const art = BIZDeviceNodeData.getDeviceNode(venueType, level, row.id);
      if (!art) BIZWorld.addOnceTip(`no device show info config. ${row.id} - ${type.name} - ${level}`);
      else this.addDevice(row, type, device, art.node);
      // Set only if older pictures were on display; a device shown for the first time has nobody
      // to be put back.
      if (art && before) this.showUsersAgain(row.id, art.node);
    }
  }

  /** They stood on the pictures that are gone. A forge has a new hammer, too, for whoever is at it. */
  private showUsersAgain(id: number, entries: readonly NodeData[]): void {
    const { world, venue } = this.venue;
    const actor = venue.getDevice(id);
    if (!actor) return;
    // Without a hammer among the entries one event for the device is enough. With one, each user
    // gets an event of his own; the loop runs over a copy, so listeners may change the list of
    // users meanwhile.
    if (!entries.some((entry) => IN_FRONT[entry.id])) world.dispatch(E_BIZWorldEvent.DeviceUseShowUpdate, actor);
    else for (const user of [...actor.device.getUserValues()]) world.dispatch(E_BIZWorldEvent.UseDevice_Change, user, id);
  }

  /**
   * Gives null for show types other than floor and wall, so such devices stay out of the hall
   * until the player has them.
   */
  private bareOf({ id }: CDDevice, { showType }: CDDeviceType): Device | null {
    if (showType !== 'floor' && showType !== 'wall') return null;
    // The first key of the level map becomes the level on display; a device without levels yields
    // null.
    const [showLevel] = CEDeviceLevel.deviceLevelMap.get(id)?.getKeys() ?? [];
    if (!showLevel) return null;
    const device = this.bare.get(id) ?? Device.create({ id, showLevel });
    this.bare.set(id, device);
    return device;
  }

  /**
   * Builds all nodes, records them, then hangs them into the layers. Loading begins already while
   * the nodes are built, so the callbacks hold the record itself and need no lookup in shown.
   */
  private addDevice(row: CDDevice, type: CDDeviceType, device: Device, entries: readonly NodeData[]): void {
    const { layer, venue } = this;
    const { showLevel: level } = device;
    const zones = BIZRenderSort.getZoneMap(row.venueId)?.get(level);
    const shown: Shown = { row, level, nodes: [], pictures: [], loading: 0, change: null };
    const { nodes } = shown;
    for (const entry of entries)
      nodes.push(makeDeviceNode(entry, row.venueId, level, (node, path) => this.resetDeviceShow(node, path, shown)));
    this.shown.set(row.id, shown);
    if (!this.isStart) this.fresh.add(row.id);
    for (const node of nodes) {
      const flat = FLAT[type.showType];
      // A name in IN_FRONT comes first, then the show type wall_sort; 0 leaves the node to be
      // sorted by its zone. Flat types skip this number altogether.
      const front = IN_FRONT[node.name] ?? (type.showType === 'wall_sort' ? CustomerMaxZIndex + 1 : 0);
      if (flat) layer.layers[E_BIZZIndex.Bg].addChild(node, flat);
      else {
        layer.layers[E_BIZZIndex.ActorCover].addChild(node);
        if (front) layer.renderSort.keep(node, front);
        else layer.renderSort.addZoneNode(node, zones?.get(node.name));
      }
      // Sent once the node hangs in its layer, one event for each top node.
      venue.dispatch(E_BIZActorEvent.VenueDeviceShow, node, device);
    }
    // Wear and consumed goods need at least one node to hang on.
    if (!nodes.length) return;
    if (type.isConsume || type.isDu) showWear(venue, layer, row, nodes);
    if (type.isConsume) addDeviceConsumeShow(venue, row, level, nodes);
  }

  /**
   * Called by makeDeviceNode for each entry with a picture, nested ones included, which is why
   * pictures can hold more than nodes.
   */
  private resetDeviceShow(node: MyImage, path: string, shown: Shown): void {
    const { layer } = this;
    // Counts for the whole layer, next to the count for this device. Both are raised before the
    // load starts, so done finds them raised even if it should be called at once.
    layer.unLoadedResCount++;
    shown.loading++;
    shown.pictures.push(node);
    node.opacity = 0;
    const done = (): void => {
      layer.unLoadedResCount--;
      shown.loading--;
      // This must follow the two countdowns: a node destroyed by a level change would otherwise
      // keep the layer's count above 0 for good.
      if (!node.isValid) return;
      animate(node, [{ to: { opacity: 255 }, in: 0.1 }]);
      // With three pictures on their way, the third arrival brings the count from 1 to 0 and
      // starts the celebration, if one was asked for.
      if (!shown.loading) this.showChange(shown);
    };
    Loader.loadDynamicSprite(node, path, done, null, false);
  }

  /** A window may have asked for a device before the hall opened. */
  private showWanted(): void {
    const [id, change] = [NEED_SHOW_DEVICE, NEED_SHOW_TYPE].map((name) => Number(Loader.getLocalStorage(keyOf(name))));
    // If the wanted device is not in this hall, the keys stay in storage for the hall that has it.
    if (!this.shown.has(id)) return;
    // Cleared before the celebration, so the next opening does not repeat it.
    for (const key of [NEED_SHOW_DEVICE, NEED_SHOW_TYPE]) Loader.clearLocalStorage(keyOf(key));
    // The hall sets its first view after this.
    ITimer.callLater(this.layer, () => this.celebrate(id, change));
  }

  /**
   * Notes the change and shows it now or, while pictures are loading, leaves it to the last done.
   * A second call before that replaces the first change.
   */
  private celebrate(id: number, change: E_DeviceChange | 0): void {
    const shown = this.shown.get(id);
    if (!shown) return;
    shown.change = change;
    if (!shown.loading) this.showChange(shown);
  }

  /** What was just bought or chosen is brought into view; after a whole theme that is the hall. */
  private showChange(shown: Shown): void {
    const { row, level, nodes, change } = shown;
    const [first] = nodes;
    // Null means that nothing was asked for, while 0 is a change of its own and goes on.
    if (change === null || !first?.isValid) return;
    // Reset before the effects, so one request gives one celebration.
    shown.change = null;
    for (const node of shown.pictures) if (node.isValid) FlashLightUtils.show(node, LIGHT, 60, 0.2, 1000, 2, 200);
    if (change === E_DeviceChange.Bought || change === E_DeviceChange.Shown) this.moveTo(row, false);
    else BIZCamera.moveToPos({ x: 0, y: 0 }, this.venue);
    // Profits, the light over the hall and the question about trash belong to a purchase alone.
    if (change !== E_DeviceChange.Bought) return;
    playUnlockProfit(first, row.id, level);
    this.venue.world.dispatch(E_BIZWorldEvent.UnlockDeviceLight, LIGHT_MS);
    // It may stand in the trash.
    if (!GuideMain.isInGuideOrWaitToGuide()) IAsync.dispatch(E_AsyncEvent.ShowCleanTrash, row.id);
  }

  private moveTo(row: CDDevice, isSmooth: boolean): void {
    const [node] = this.shown.get(row.id)?.nodes ?? [];
    if (node) BIZCamera.moveToUnlockDevice(middleOf(node), this.venue, row, isSmooth);
  }
}

/** With all that hangs on it; `show` loads the picture of each. */
export function makeDeviceNode(entry: NodeData, venueId: number, level: number, show: (node: MyImage, path: string) => unknown): MyImage {
  const { x, y, anchorX, anchorY, width, height, scale, active, id, children, spriteFrame } = entry;
  const node = new MyImage();
  assign(node, { name: id, x, y, anchorX, anchorY, width, height, scale, active });
  // Children are built the same way with the same callback, so their pictures are loaded and
  // counted with the parent's.
  for (const child of children) node.addChild(makeDeviceNode(child, venueId, level, show));
  // An entry without a sprite frame is a mere holder. With hall 3, level 2 and frame a, the path
  // ends in venue-3/level-2/a.
  if (spriteFrame) show(node, `images/business/device/venue-${venueId}/level-${level}/${spriteFrame}`);
  return node;
}

function flashWhite(node: MyImage): void {
  node.flashingWhite = true;
  ITimer.once(FLASH_MS, node, () => (node.flashingWhite = false));
}

/**
 * Works out the centre from the anchor: with x 100 and width 80, anchorX 0 gives 140 and anchorX 1
 * gives 60, while 0.5 leaves x as it is.
 */
const middleOf = ({ x, y, width, height, anchorX, anchorY }: MyImage): Point => ({
  x: x + (0.5 - anchorX) * width,
  y: y + (0.5 - anchorY) * height,
});
