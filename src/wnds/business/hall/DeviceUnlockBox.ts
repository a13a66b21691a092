// The strip with the devices of a hall: what can be bought comes first. It also shows how far the next theme is, how many devices
// the player may have, and leads to the other halls.
import { IAsync } from '../../../api/event/IAsync';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDDevice, type CDDeviceLevel, type CDDeviceSuit, CDPlayerProperty, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Venue, Venue } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType, E_PlayerPropertyId, E_RedPointType, E_ResId, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceLevel, CEDeviceSuit } from '../../../shared/excel_extend/device';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { SuspendTip } from '../../com/SuspendTip';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { unname, weakNode } from '../../new_guide/guideNodes';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { HALLS } from '../common/constants';
import { DeviceStatus, deviceCap, deviceIcon, WndDeviceDetail } from './WndDeviceDetail';
import { WndDeviceLevelUp } from './WndDeviceLevelUp';
import { WndDeviceSuitMain } from './WndDeviceSuitMain';
import { WndDeviceSuitUnlock } from './WndDeviceSuitUnlock';

const { Popularity, CoinPerMin } = E_PlayerPropertyId;
const { UnlockDevice, PhotoDevice, Property } = E_TaskType;
const BADGES = [E_RedPointType.VenueDeviceCanUnlock, E_RedPointType.VenueDeviceCanUpgrade] as const;
/** Improvements that complete a level; the card has a mark for every other one. */
const SUB_LEVELS = 10;
const MARKS = 5;
const GREEN = '#3f9a2c';
const RED = '#ec3b3b';
const big = StringUtils.getBigNumberShow;

const owned = ({ venueId, id }: CDDevice): Device | null => MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id) ?? null;
const levelOf = (row: CDDevice): number => SDDevice.getMaxLevel(owned(row));
const rowOf = ({ id }: CDDevice, level: number): CDDeviceLevel | null => CEDeviceLevel.deviceLevelMap.get(id)?.get(level) ?? null;
const held = (resId: E_ResId): number => SDRes.getResNum(MyServer.sdPlayer, resId);
const colour = (text: string, isEnough: boolean): string => `<color=${isEnough ? GREEN : RED}>${text}</color>`;

/** Those that are still to be bought come first. */
export const sortedDevices = (hall: E_BIZVenueType): CDDevice[] =>
  [...(CEDevice.deviceMap.get(hall) ?? [])].sort(
    (a, b) => levelOf(a) - levelOf(b) || a.rank - b.rank || a.deviceType - b.deviceType || a.id - b.id,
  );

/** The cheapest level that the player could buy now; of equal prices the first. */
export function cheapest(devices: readonly CDDevice[]): CDDevice | null {
  const { sdPlayer } = MyServer;
  let best: CDDevice | null = null;
  let price = Infinity;
  for (const row of devices) {
    const had = levelOf(row);
    const next = rowOf(row, had + 1);
    if (!next || next.unlockCoin >= price) continue;
    const [attribute = 0, level = 0] = next.unlock5d;
    const isReached = sdPlayer.getProperty(Popularity) >= next.unlockPop && SDPlayer.calculatePlayerLevel(sdPlayer, attribute) >= level;
    if (!had && !isReached) continue;
    best = row;
    price = next.unlockCoin;
  }
  return best;
}

export class DeviceUnlockBox {
  static init(box: SceneNode, hall: E_BIZVenueType): void {
    const cards = new Map<number, SceneNode>();
    const view = NodeUtils.need(box, 'scroll_view_root');
    let devices: CDDevice[] = [];
    const items = (): readonly CDDevice[] => {
      devices = sortedDevices(hall);
      cards.clear();
      return devices;
    };
    const draw = (card: SceneNode, row: CDDevice): void => {
      for (const [id, other] of cards) if (other === card) cards.delete(id);
      cards.set(row.id, card);
      showCard(card, row, () => devices);
    };
    rows(box, 'scroll_view_root', 'device_box', items, draw, {
      on: [[Venue, E_Venue.DEVICE], Device, E_AsyncEvent.PlayerResUpdate],
      cellDy: 15,
    });
    const scrollTo = (id: number): void => {
      const at = devices.findIndex((row) => row.id === id);
      if (at >= 0) ScrollViewUtils.scrollItemInVisible(view, at);
      GameParamUtils.deviceJump = 0;
    };
    IAsync.on(E_AsyncEvent.JumpScrollToDevice, box, scrollTo);
    if (GameParamUtils.deviceJump) scrollTo(GameParamUtils.deviceJump);

    showTheme(NodeUtils.need(box, 'btn_scene'), hall);
    const cap = NodeUtils.need(box, 'device_limit');
    const showCap = (): void => {
      const [count, most] = deviceCap();
      fill(cap, { '': `${colour(`${count}`, count < most)}<color=${count < most ? '#512811' : RED}>/${most}</color>` });
    };
    follow(cap, showCap, [Venue, E_Venue.DEVICE], E_AsyncEvent.PlayerResUpdate);
    offerHalls(box, hall);
    fill(box, { btn_hide: () => IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false) });
    leadLesson(box, cards);
  }
}

function showCard(card: SceneNode, row: CDDevice, all: () => readonly CDDevice[]): void {
  const { sdPlayer } = MyServer;
  const device = owned(row);
  const level = levelOf(row);
  const now = rowOf(row, level);
  const next = rowOf(row, level + 1);
  const isFull = !level || (device?.subLevel ?? 0) >= SUB_LEVELS;
  const venue = sdPlayer.business.getVenue(row.venueId);
  const theme = venue ? SDDevice.getCurrentSuitLevel(venue) : 0;
  const isAhead = level > 1 && level > theme && !isFull;
  const canBuy = isFull && !!next;
  const canImprove = !isFull && !isAhead;
  const shown = canBuy ? next : now;
  const price = canBuy ? next.unlockCoin : (now?.subLevelExpend ?? 0);
  const [attribute = 0, needed = 0] = next?.unlock5d ?? [];
  const isFamous = sdPlayer.getProperty(Popularity) >= (next?.unlockPop ?? 0);
  const isSkilled = SDPlayer.calculatePlayerLevel(sdPlayer, attribute) >= needed;
  const [count, most] = deviceCap();
  unname(card);
  fill(card, {
    name: shown?.name ?? row.name,
    icon: deviceIcon(row, shown?.level ?? 1),
    level_box: level ? [true, `Lv.${level}`] : null,
    add_106: `人气+${shown?.addPop ?? 0}`,
    add_1001: `收益+${canImprove ? (now?.subLevelAddCoin ?? 0) : (shown?.addCoinPerMin ?? 0)}/分`,
    unlock_condition_1: canBuy && next.unlockPop ? [true, colour(`人气达到${next.unlockPop}`, isFamous)] : null,
    unlock_condition_2:
      canBuy && needed ? [true, colour(`${CDPlayerProperty.getData(attribute)?.type ?? ''}Lv.${needed}`, isSkilled)] : null,
    price_box: canBuy || canImprove,
    price: colour(big(price), held(E_ResId.Coin) >= price),
    btn_unlock: canBuy,
    btn_increase: canImprove,
    increase_box: level > 0 && !canBuy,
    warning_tip: isAhead ? [true, `需要解锁${themeRow(row.venueId, theme + 1)?.name ?? ''}全套外观`] : null,
    full: isFull && !next,
  });
  for (let i = 1; i <= MARKS; i++) fill(card, { [`btn_${i}`]: (device?.subLevel ?? 0) >= (i * SUB_LEVELS) / MARKS });

  const status =
    level && !canBuy
      ? DeviceStatus.using
      : count >= most && !level
        ? DeviceStatus.limit
        : isFamous
          ? DeviceStatus.lock
          : DeviceStatus.unableLock;
  const showDetail = (): void => {
    if (shown) WndDeviceDetail.open(row.id, shown.id, status, row.venueId);
  };
  const button = NodeUtils.need(card, 'btn_unlock');
  // Lessons go on in the hall.
  const bought = (): void => {
    if (GuideMain.isInGuideOrWaitToGuide()) IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
  };
  const buy = (): void => {
    GuideWeak.mayBeComplete(button);
    if (status === DeviceStatus.lock && next) void WndDeviceDetail.reqDeviceLevelUp(row.id, next.level, bought, row.venueId, row.venueId);
    else showDetail();
  };
  const improve = async (): Promise<void> => {
    if (await ask('business/device/DeviceSubLevelUp', { deviceId: row.id })) IAsync.dispatch(E_AsyncEvent.DeviceLevelUpShine, row, level);
  };
  fill(card, { btn_detail: () => WndDeviceLevelUp.open(row.venueId, row.id), btn_unlock: buy, btn_increase: () => void improve() });
  const isWanted = (): boolean => GuideWeak.deviceConfig?.id === row.id;
  weakNode(button, [UnlockDevice, PhotoDevice], { test: isWanted });
  weakNode(button, [Property], {
    test: () => [Popularity, CoinPerMin].includes(GuideWeak.taskConfig?.param[0] ?? 0) && cheapest(all()) === row,
  });
}

// ---- around the list ----

const themeRow = (hall: number, level: number): CDDeviceSuit | null => CEDeviceSuit.deviceSuitMap.get(hall)?.get(level) ?? null;

function showTheme(button: SceneNode, hall: E_BIZVenueType): void {
  let awaited: CDDeviceSuit | null = null;
  const show = (): void => {
    const venue = MyServer.sdPlayer.business.getVenue(hall);
    // What was next until now may have become complete.
    if (venue && awaited && SDDevice.getCurrentSuitLevel(venue) >= awaited.deviceLevel) WndDeviceSuitUnlock.open(awaited);
    const next = themeRow(hall, (venue ? SDDevice.getCurrentSuitLevel(venue) : 0) + 1);
    awaited = next;
    const all = next ? (CEDeviceLevel.venueLevelMap.get(hall)?.get(next.deviceLevel)?.size() ?? 0) : 0;
    const share = next && venue && all ? Math.min(1, SDDevice.getVenueUnlockLevelDeviceCount(venue, next.deviceLevel) / all) : 0;
    fill(button, {
      scene_name: next ? [true, next.name] : null,
      progress_box: next ? [true, share] : null,
      progress_rate: `${Math.floor(100 * share)}%`,
      all_finish: !next,
    });
  };
  follow(button, show, [Venue, E_Venue.DEVICE], Device);
  fill(button, { '': () => WndDeviceSuitMain.open(hall) });
}

function offerHalls(box: SceneNode, hall: E_BIZVenueType): void {
  const list = NodeUtils.need(box, 'venue_select_box');
  const toggle = (): void => {
    list.active = !list.active;
    NodeUtils.need(box, 'switch_arrow').scaleY *= -1;
  };
  list.active = false;
  const button = NodeUtils.need(box, 'btn_switch');
  fill(button, { venue_name: CDVenue.getData(hall)?.name ?? '', '': toggle });
  RedPointUtils.setRedPoint(
    button,
    BADGES.map((badge) => [badge, [0, 0]] as const),
  );
  for (const id of HALLS) {
    const entry = NodeUtils.need(list, `venue_${id}`);
    const isOpen = SDVenue.isVenueOpen(MyServer.sdPlayer, id);
    const enter = (): void => {
      if (id === hall) toggle();
      else if (!isOpen) SuspendTip.add('场馆尚未解锁');
      else {
        GameParamUtils.deviceTrans = true;
        JumpPageUtils.enterVenue?.(id, () => {});
      }
    };
    fill(entry, { clicked: id === hall, icon_lock: !isOpen, venue_name: [isOpen, CDVenue.getData(id)?.name ?? ''], '': enter });
    RedPointUtils.setRedPoint(
      entry,
      BADGES.map((badge) => [badge, [id, 0]] as const),
    );
  }
}

/** The light of a lesson goes over to the button of the device that is to be built. */
function leadLesson(box: SceneNode, cards: ReadonlyMap<number, SceneNode>): void {
  if (!GuideMain.GUIDE_ENABLE) return;
  ITimer.frameLoop(1, box, () => {
    const { light, toBuildDevice, toBuildDeviceGuide } = GuideMain.guideState;
    const isWanted = toBuildDeviceGuide && !!toBuildDevice && !levelOf(toBuildDevice);
    const card = isWanted ? cards.get(toBuildDevice.id) : null;
    if (!light || !card?.activeInHierarchy) return;
    const button = NodeUtils.need(card, 'btn_unlock');
    if (light.node !== button) light.node = button;
  });
}
