// The strip with the devices of a hall: what can be bought comes first. It also shows how far the next theme is, how many devices
// the player may have, and leads to the other halls.
import { IAsync } from '../../../api/event/IAsync';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { isStray, isTappingOn } from '../../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDDevice, type CDDeviceSuit, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Venue, Venue } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType, E_MsgCode, E_RedPointType, E_ResId, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceLevel, CEDeviceSuit } from '../../../shared/excel_extend/device';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { priceOfDeviceStep } from '../../../shared/server_data/terms';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { singly } from '../../kit/unhurried';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { unname, weakNode } from '../../new_guide/guideNodes';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { HALLS } from '../data/constants';
import {
  byRank,
  capText,
  cheapest,
  DeviceCards,
  deviceCap,
  deviceIcon,
  isFamous,
  isGrowthQuest,
  isSkilled,
  judged,
  levelOf,
  offerUnlock,
  owned,
  rowOf,
  skillText,
} from './deviceCards';
import { DeviceStatus, WndDeviceDetail } from './WndDeviceDetail';
import { WndDeviceLevelUp } from './WndDeviceLevelUp';
import { WndDeviceSuitMain } from './WndDeviceSuitMain';
import { WndDeviceSuitUnlock } from './WndDeviceSuitUnlock';

const { UnlockDeviceProject, DeviceProjectLevel } = E_TaskType;
const BADGES = [E_RedPointType.VenueDeviceCanUnlock, E_RedPointType.VenueDeviceCanUpgrade] as const;
/** Of a card, for the improvements that complete a level; one that is reached in part is lit half. */
const MARKS = 5;
const HALF = 140;
const LOOK_MS = 200;
const big = StringUtils.getBigNumberShow;

/** Those that are still to be bought come first. */
const sortedDevices = (hall: E_BIZVenueType): CDDevice[] =>
  (CEDevice.deviceMap.get(hall) ?? []).toSorted((a, b) => levelOf(a) - levelOf(b) || byRank(a, b));

type Purchase = 'level' | 'step';
let last: Purchase = 'level';
/** The hand has been there since the finger began to tap. */
let isLed = false;
const isSingle = singly();

/** Whether a tap on a card was meant for what it would buy. `isFirst`: it is not the second one of a hasty pair. */
function follows(next: Purchase, isFirst: boolean): boolean {
  isLed = GuideWeak.inGuide || (isLed && isTappingOn());
  // Steps are small, and each tap counts. But a level makes room for the next device, and a hasty second tap is not meant for that.
  if (next === 'step') return last === 'step' || isFirst;
  // Behind the last step stands the next level, at many times the price, and where the hand has led a finger that taps on, whatever
  // comes under it: that waits until the finger has rested, or the hand points there.
  return isFirst && !((last === 'step' || isLed) && isStray());
}

function isMeant(next: Purchase): boolean {
  const isIt = follows(next, isSingle());
  if (isIt) last = next;
  return isIt;
}

export class DeviceUnlockBox {
  static init(box: SceneNode, hall: E_BIZVenueType): void {
    let devices: CDDevice[] = [];
    const cards = new DeviceCards(NodeUtils.need(box, 'scroll_view_root'), () => devices);
    const draw = (card: SceneNode, row: CDDevice): void => {
      cards.put(card, row);
      showCard(card, row, devices);
    };
    rows(box, 'scroll_view_root', 'device_box', () => (devices = sortedDevices(hall)), draw, {
      on: [[Venue, E_Venue.DEVICE], Device, E_AsyncEvent.PlayerResUpdate],
      cellDy: 15,
    });
    const jump = (deviceId: number, highlight = true): void => {
      if (!cards.scrollTo(deviceId)) return;
      GameParamUtils.deviceJump = 0;
      if (highlight) cards.highLightDeviceZone(deviceId);
    };
    IAsync.on(E_AsyncEvent.JumpScrollToDevice, box, jump);
    jump(GameParamUtils.deviceJump);
    bringGuidedDevice(box, cards, () => devices);

    initBtnScene(NodeUtils.need(box, 'btn_scene'), hall);
    follow(box, () => fill(box, { device_limit: capText() }), [Venue, E_Venue.DEVICE], E_AsyncEvent.PlayerResUpdate);
    offerHalls(box, hall, () => jump(devices[0]?.id ?? 0, false));
    fill(box, { btn_hide: () => IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false) });
  }
}

/** A service needs a device of its kind: the first one, while the player has none. */
function deviceForProject(devices: readonly CDDevice[]): CDDevice | null {
  const { taskConfig, deviceProjectConfig: project } = GuideWeak;
  const isAsked = taskConfig?.questType === UnlockDeviceProject || taskConfig?.questType === DeviceProjectLevel;
  if (!isAsked || !project || SDDevice.isUnlockByType(MyServer.sdPlayer, project.deviceType)) return null;
  return devices.find((row) => row.deviceType === project.deviceType && !owned(row)) ?? null;
}

/** The device that serves the quest comes into view and stays there, whatever a tap has stopped. */
function bringGuidedDevice(box: SceneNode, cards: DeviceCards, devices: () => readonly CDDevice[]): void {
  let [shownFor, shown, isLeft] = [0, 0, false];
  const scroll = ScrollViewUtils.find(NodeUtils.need(box, 'scroll_view_root'));
  // Whoever turns the wheel looks elsewhere; a finger that scrolls ends the explanation.
  scroll?.node.on('wheel', () => void (isLeft = true));
  ITimer.loop(LOOK_MS, box, () => {
    if (!GuideWeak.inGuide || !box.activeInHierarchy) return;
    const named = GuideWeak.taskConfig?.questType === E_TaskType.UnlockDevice ? GuideWeak.deviceConfig : deviceForProject(devices());
    const wanted = (isGrowthQuest() ? cheapest(devices())?.deviceId : named?.id) ?? 0;
    if (shownFor !== GuideWeak.guideIndex || shown !== wanted) isLeft = false;
    [shownFor, shown] = [GuideWeak.guideIndex, wanted];
    if (!isLeft && !scroll?.isScrolling) cards.scrollTo(wanted);
  });
}

function showCard(card: SceneNode, row: CDDevice, all: readonly CDDevice[]): void {
  const { sdPlayer } = MyServer;
  const level = levelOf(row);
  const now = rowOf(row, level);
  const next = rowOf(row, level + 1);
  const step = priceOfDeviceStep(sdPlayer, row.id);
  const isAhead = step === E_MsgCode.ConditionNotMet;
  const canImprove = typeof step !== 'number';
  const canBuy = !isAhead && !canImprove && !!next;
  const shown = canBuy ? next : now;
  const price = canBuy ? next.unlockCoin : (now?.subLevelExpend ?? 0);
  unname(card);
  fill(card, {
    name: shown?.name || row.name,
    icon: deviceIcon(row, shown?.level ?? 1),
    level_box: level ? [true, `Lv.${level}`] : null,
    // Only a whole level makes the hall more popular.
    add_106: canImprove ? null : [true, `人气+${shown?.addPop ?? 0}`],
    add_1001: `收益+${canImprove ? (now?.subLevelAddCoin ?? 0) : (shown?.addCoinPerMin ?? 0)}/分`,
    unlock_condition_1: canBuy && next.unlockPop ? [true, judged(`人气达到${next.unlockPop}`, isFamous(next))] : null,
    unlock_condition_2: canBuy && next.unlock5d[1] ? [true, judged(skillText(next), isSkilled(next))] : null,
    price_box: canBuy || canImprove,
    price: judged(big(price), SDRes.getResNum(sdPlayer, E_ResId.Coin) >= price),
    btn_unlock: canBuy,
    btn_increase: canImprove,
    increase_box: level > 0 && !canBuy,
    warning_tip: isAhead ? [true, `需要解锁${nextTheme(row.venueId)?.name ?? ''}全套外观`] : null,
    full: !isAhead && !canImprove && !next,
  });
  const subLevel = owned(row)?.subLevel ?? 0;
  for (let i = 1; i <= MARKS; i++) {
    const share = (subLevel * MARKS) / (now?.subLevelNum || 1) - (i - 1);
    fill(card, { [`btn_${i}`]: share > 0 });
    NodeUtils.need(card, `btn_${i}`).opacity = share < 1 ? HALF : 255;
  }
  connectCard(card, row, all);
}

function connectCard(card: SceneNode, row: CDDevice, all: readonly CDDevice[]): void {
  const level = levelOf(row);
  const next = rowOf(row, level + 1);
  const button = NodeUtils.need(card, 'btn_unlock');
  // Lessons go on in the hall.
  const bought = (): void => {
    if (GuideMain.isInGuideOrWaitToGuide()) IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
  };
  const buy = (): void => {
    if (!isMeant('level')) return;
    // A better hall takes several: the hand goes on to the next one.
    if (!isGrowthQuest()) GuideWeak.mayBeComplete(button);
    if (!next) return;
    const hindrance = !level && deviceCap().isLimit ? DeviceStatus.limit : isFamous(next) ? null : DeviceStatus.unableLock;
    if (hindrance) WndDeviceDetail.open(row.id, next.id, hindrance, row.venueId);
    else void WndDeviceDetail.reqDeviceLevelUp(row.id, next.level, bought, row.venueId, row.venueId);
  };
  // Each tap takes a step of its own, however late the answers come.
  const improve = async (): Promise<void> => {
    if (!isMeant('step')) return;
    let step = owned(row)?.subLevel ?? 0;
    while (MyServer.isUnderWay(`step ${row.id} ${step}`)) step++;
    if (step >= (rowOf(row, level)?.subLevelNum ?? 0)) return;
    const isTaken = await ask('business/device/DeviceSubLevelUp', { deviceId: row.id }, `step ${row.id} ${step}`);
    if (isTaken) IAsync.dispatch(E_AsyncEvent.DeviceLevelUpShine, row, level);
  };
  fill(card, { btn_detail: () => WndDeviceLevelUp.open(row.venueId, row.id), btn_unlock: buy, btn_increase: improve });
  // The next level is offered once this one is complete.
  for (const one of [button, NodeUtils.need(card, 'btn_increase')]) offerUnlock(one, row, all);
  weakNode(button, [UnlockDeviceProject, DeviceProjectLevel], { test: () => deviceForProject(all) === row });
}

// ---- around the list ----

/** What the devices of a hall will look like when the player has the next level of each. */
function nextTheme(hall: number): CDDeviceSuit | null {
  const venue = MyServer.sdPlayer.business.getVenue(hall);
  const level = venue ? SDDevice.getCurrentSuitLevel(venue) : 0;
  return CEDeviceSuit.deviceSuitMap.get(hall)?.get(level + 1) ?? null;
}

function initBtnScene(button: SceneNode, hall: E_BIZVenueType): void {
  let awaited: CDDeviceSuit | null = null;
  const show = (): void => {
    const venue = MyServer.sdPlayer.business.getVenue(hall);
    // What was next until now may have become complete.
    if (venue && awaited && SDDevice.getCurrentSuitLevel(venue) >= awaited.deviceLevel) WndDeviceSuitUnlock.open(awaited);
    const next = nextTheme(hall);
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

function offerHalls(box: SceneNode, hall: E_BIZVenueType, toFirst: () => void): void {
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
    BADGES.map((badge) => [badge] as const),
  );
  for (const id of HALLS) {
    const entry = NodeUtils.need(list, `venue_${id}`);
    const isOpen = SDVenue.isVenueOpen(MyServer.sdPlayer, id);
    const enter = (): void => {
      if (id === hall) {
        toggle();
        if (RedPointUtils.getBadge(entry)?.active) toFirst();
      } else if (!isOpen) SuspendTip.add('场馆尚未解锁');
      else JumpPageUtils.jumpToDevice({ id: 0, venueId: id });
    };
    const name = CDVenue.getData(id)?.name ?? '';
    fill(entry, { clicked: id === hall, clicked_name: name, icon_lock: !isOpen, venue_name: [isOpen && id !== hall, name], '': enter });
    RedPointUtils.setRedPoint(
      entry,
      BADGES.map((badge) => [badge, [id, null]] as const),
    );
  }
}
