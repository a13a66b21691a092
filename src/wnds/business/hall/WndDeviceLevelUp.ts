// The catalogue of all devices with all their levels. Here levels that the player owns are put to use.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDDevice, type CDDeviceLevel, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Venue, Player, Venue } from '../../../data/struct';
import type { SceneNode, ScrollView } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_ExtendState, E_ResId, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { unname, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BIZWorld } from '../data/BIZWorld';
import { HALLS } from '../data/constants';
import {
  byRank,
  capText,
  cheapest,
  DeviceCards,
  deviceCap,
  deviceIcon,
  GROWTH_QUESTS,
  isFamous,
  isGrowthQuest,
  isSkilled,
  judged,
  offerUnlock,
  owned,
  plain,
  priceText,
  rowOf,
  skillText,
} from './deviceCards';
import { DeviceStatus, WndDeviceDetail } from './WndDeviceDetail';

const big = StringUtils.getBigNumberShow;
/**
 * About half of the full opacity of 255, for what is dimmed in a cell.
 */
const HALF = 128;

/**
 * The first match counts: in use, then owned, then what the unlock state says. If level 2 of a
 * device is shown, level 1 with an unlock time is unUsed, and level 3 without one goes on to the
 * unlock state.
 */
function statusOf(row: CDDevice, level: CDDeviceLevel): DeviceStatus {
  const device = owned(row);
  if (device?.showLevel === level.level) return DeviceStatus.using;
  if (device?.getUnlockTime(level.level)) return DeviceStatus.unUsed;
  const state = SDDevice.getDeviceUnlockState(MyServer.sdPlayer, row, level.level);
  // Tested before popularity, so a level stopped by the limit says so even if popularity is
  // missing, too.
  if (state === E_ExtendState.NeedLevel) return DeviceStatus.limit;
  // A level can be bought only if both hold: enough popularity and a state other than None.
  return isFamous(level) && state !== E_ExtendState.None ? DeviceStatus.lock : DeviceStatus.unableLock;
}

export class WndDeviceLevelUp extends PrefabUIWnd {
  /** How far the list of each hall was scrolled when it was last seen. */
  private static readonly venueShowItemIndex = new Map<E_BIZVenueType, number>();
  /**
   * Filled by showHall, so it knows the pages that were built in this window. The value is null
   * where no scroll view was found.
   */
  private readonly initDoneMap = new Map<E_BIZVenueType, ScrollView | null>();
  /**
   * The hall for which the catalogue was opened. It stays the same when tabs change, and purchases
   * compare it with the device's hall to choose between an event and a trip.
   */
  private wantGotoVenueId = E_BIZVenueType.FightHall;

  /** A device is brought into view and lit; with a level, that level's details open. */
  override init(hall = E_BIZVenueType.FightHall, deviceId = 0, level = 0): void {
    // Set before loading, since show takes the first tab from it.
    this.wantGotoVenueId = hall;
    this.loadUIPrefab('ui/business/device_level_up_dialog', () => this.show(deviceId, level), false);
  }

  private show(deviceId: number, level: number): void {
    closable(this);
    // Serves as the entry test of the tabs; for a closed hall it gives the tip along with its
    // refusal.
    const isOpen = (hall: number): boolean => {
      const has = SDVenue.isVenueOpen(MyServer.sdPlayer, hall);
      if (!has) SuspendTip.add('该场馆未解锁');
      return has;
    };
    for (const hall of HALLS) fill(this, { [`tab_${hall}/text`]: CDVenue.getData(hall)?.name ?? '' });
    const tabs = HALLS.map((hall) => ({
      key: hall,
      button: `tab_${hall}`,
      page: `page_${hall}`,
      enter: () => isOpen(hall),
      // All pages get the same device id. A page whose list lacks it goes back to its old scroll
      // position instead.
      build: (page: SceneNode) => this.showHall(page, hall, deviceId, level),
    }));
    new Tabs<E_BIZVenueType>(this, tabs, this.wantGotoVenueId);
    const showHead = (): void => fill(this, { device_limit: capText(), res_num: big(SDRes.getResNum(MyServer.sdPlayer, E_ResId.Coin)) });
    follow(this, showHead, [Venue, E_Venue.DEVICE], E_AsyncEvent.PlayerResUpdate, Player.TOTAL_EVENT_ID);
  }

  private showHall(page: SceneNode, hall: E_BIZVenueType, deviceId: number, level: number): void {
    // toSorted makes a new array; sorting in place would change the shared list that HallDevices
    // walks through as well.
    const all = (CEDevice.deviceMap.get(hall) ?? []).toSorted(byRank);
    const view = NodeUtils.need(page, 'out_scroll_view');
    const cards = new DeviceCards(view, () => all);
    const draw = (card: SceneNode, row: CDDevice): void => {
      cards.put(card, row);
      this.showDevice(card, row, all);
    };
    const on = [[Venue, E_Venue.DEVICE] as const, Device, Player, E_AsyncEvent.PlayerResUpdate];
    rows(page, 'out_scroll_view', 'out_scroll_item', () => all, draw, { on, cellDy: 15 });
    const scroll = ScrollViewUtils.find(view);
    this.initDoneMap.set(hall, scroll);

    // During a growth quest in the guide, the cheapest device goes before the one the caller asked
    // for. If there is none, the caller's id is used, and 0 means no wish.
    const wantedId = (GuideWeak.inGuide && isGrowthQuest() && cheapest(all)?.deviceId) || deviceId;
    const wanted = all.find(({ id }) => id === wantedId);
    if (!wanted) {
      // A hall not seen before starts at the top.
      scroll?.scrollTo(0, WndDeviceLevelUp.venueShowItemIndex.get(hall) ?? 0);
      return;
    }
    cards.scrollTo(wanted.id);
    // Details open just for the device that the caller named. Asked for device 12 with level 3,
    // the window opens that level; if the quest chose device 15 instead, 15 is merely lit.
    const asked = wanted.id === deviceId ? rowOf(wanted, level) : null;
    if (asked) this.showDetail(wanted, asked);
    else cards.highLightDeviceZone(wanted.id);
  }

  /** The levels of a device that the player has; else its price, or what he still lacks for it. */
  private showDevice(card: SceneNode, row: CDDevice, all: readonly CDDevice[]): void {
    const levels = CEDeviceLevel.deviceLevelMap.get(row.id)?.getValues() ?? [];
    // The first level in the map stands for the device as long as the player does not own it: its
    // price, picture and conditions are shown.
    const [first] = levels;
    const isOwned = !!owned(row);
    const isOffered = !isOwned && !!first && isFamous(first) && isSkilled(first);
    unname(card);
    // A card is in one of three states: owned with its levels, offered with a price, or locked
    // with what is missing. The preview picture belongs to the last two.
    fill(card, { title: row.name, level_list: isOwned, preview: !isOwned, unlock_tip: isOffered, unlock_info: !isOwned && !isOffered });
    if (isOwned)
      copies(NodeUtils.need(card, 'level_list'), NodeUtils.need(card, 'device_item'), levels, (cell, level) =>
        this.showLevel(cell, row, level, all),
      );
    if (isOwned || !first) return;
    const button = NodeUtils.need(card, 'btn_unlock');
    const buy = (): void => {
      GuideWeak.mayBeComplete(button);
      // At the limit no request is sent; the details of the first level open instead.
      if (deviceCap().isLimit) this.showDetail(row, first);
      else void WndDeviceDetail.reqDeviceLevelUp(row.id, first.level, () => this.close(), this.wantGotoVenueId, row.venueId);
    };
    // Each condition is visible only while it is unmet, so both can appear together. The icon of
    // the attribute is looked up only if the skill is lacking.
    fill(card, {
      preview: deviceIcon(row, first.level),
      'unlock_tip/price': priceText(first.unlockCoin),
      btn_unlock: buy,
      unlock_condition_1: !isFamous(first),
      'unlock_condition_1/condition': plain('人气达到') + judged(first.unlockPop, false),
      unlock_condition_2: !isSkilled(first),
      'unlock_condition_2/condition': judged(skillText(first), false),
      'unlock_condition_2/icon': isSkilled(first) ? undefined : GameIconUtils.getPlayerAttrUrl(first.unlock5d[0]),
    });
    offerUnlock(button, row, all);
  }

  private showLevel(cell: SceneNode, row: CDDevice, level: CDDeviceLevel, all: readonly CDDevice[]): void {
    const status = statusOf(row, level);
    // The lock picture belongs to unableLock, while a level with the status lock can be bought and
    // shows its price and the mark for new.
    fill(cell, {
      dev_img: deviceIcon(row, level.level),
      use: status === DeviceStatus.using,
      lock: status === DeviceStatus.unableLock,
      price_box: status === DeviceStatus.lock,
      new: status === DeviceStatus.lock,
      price: big(level.unlockCoin),
      '': () => this.showDetail(row, level),
    });
    // The background is at full strength for the level in use alone, whereas the picture below is
    // dimmed only for unableLock.
    NodeUtils.need(cell, 'bg').opacity = status === DeviceStatus.using ? 255 : HALF;
    NodeUtils.need(cell, 'dev_img').opacity = status === DeviceStatus.unableLock ? HALF : 255;
    // What completes the level below is bought in the hall.
    if (status !== DeviceStatus.lock) return;
    // The level id ties the hint to this one cell among all levels of the device.
    weakNode(cell, [E_TaskType.UnlockDevice], { param: level.id });
    // Compares the rows themselves, not their ids, so cheapest has to return the same object that
    // the level map holds.
    weakNode(cell, GROWTH_QUESTS, { test: () => isGrowthQuest() && cheapest(all) === level });
  }

  private showDetail(row: CDDevice, level: CDDeviceLevel): void {
    // The status is worked out again at the click and may differ from the one the cell was drawn
    // with. When the details report success, the catalogue closes, too.
    WndDeviceDetail.open(row.id, level.id, statusOf(row, level), this.wantGotoVenueId, (isDone) => isDone && this.close());
  }

  override destroy(): boolean {
    // The positions must be read before super.destroy takes the nodes down. They go into a static
    // map that outlives the window; halls whose page was not built keep their older value.
    for (const [hall, scroll] of this.initDoneMap) if (scroll) WndDeviceLevelUp.venueShowItemIndex.set(hall, scroll.scrolled.y);
    this.initDoneMap.clear();
    BIZWorld.world?.offCaller(this);
    return super.destroy();
  }
}
