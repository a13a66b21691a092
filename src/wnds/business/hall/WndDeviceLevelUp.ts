// The catalogue of all devices with all their levels. Here levels that the player owns are put to use.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDDevice, type CDDeviceLevel, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Venue, Player, Venue } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../../shared/enums';
import { CEDevice, CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SuspendTip } from '../../com/SuspendTip';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { HALLS } from '../common/constants';
import { DeviceStatus, deviceCap, deviceIcon, WndDeviceDetail } from './WndDeviceDetail';

const big = StringUtils.getBigNumberShow;
const HALF = 128;

function statusOf(device: Device | null, { level, unlockPop }: CDDeviceLevel): DeviceStatus {
  if (device?.showLevel === level) return DeviceStatus.using;
  if (device?.getUnlockTime(level)) return DeviceStatus.unUsed;
  return MyServer.sdPlayer.getProperty(E_PlayerPropertyId.Popularity) >= unlockPop ? DeviceStatus.lock : DeviceStatus.unableLock;
}

export class WndDeviceLevelUp extends PrefabUIWnd {
  private hall = E_BIZVenueType.FightHall;

  override init(hall = E_BIZVenueType.FightHall, deviceId = 0): void {
    this.hall = hall;
    this.loadUIPrefab('ui/business/device_level_up_dialog', () => this.show(deviceId), false);
  }

  private show(deviceId: number): void {
    closable(this);
    const isOwned = (hall: number): boolean => {
      const has = !!MyServer.sdPlayer.business.getVenue(hall);
      if (!has) SuspendTip.add('该场馆未解锁');
      return has;
    };
    for (const hall of HALLS) fill(this, { [`tab_${hall}/text`]: CDVenue.getData(hall)?.name ?? '' });
    const tabs = HALLS.map((hall) => ({
      ...{ key: hall, button: `tab_${hall}`, page: `page_${hall}`, enter: () => isOwned(hall) },
      build: (page: SceneNode) => this.showHall(page, hall, deviceId),
    }));
    new Tabs<E_BIZVenueType>(this, tabs, this.hall);
    const showHead = (): void => {
      const [count, most] = deviceCap();
      const isLimit = count >= most;
      fill(this, {
        device_limit: `<color=${isLimit ? '#ec3b3b' : '#309f28'}>${count}</c><color=${isLimit ? '#ec3b3b' : '#512811'}>/${most}</c>`,
        res_num: big(SDRes.getResNum(MyServer.sdPlayer, E_ResId.Coin)),
      });
    };
    follow(this, showHead, [Venue, E_Venue.DEVICE], E_AsyncEvent.PlayerResUpdate);
  }

  private showHall(page: SceneNode, hall: E_BIZVenueType, deviceId: number): void {
    const all = [...(CEDevice.deviceMap.get(hall) ?? [])].sort((a, b) => a.rank - b.rank || a.deviceType - b.deviceType || a.id - b.id);
    const draw = (card: SceneNode, row: CDDevice): void => this.showDevice(card, row);
    rows(page, 'out_scroll_view', 'out_scroll_item', () => all, draw, { on: [[Venue, E_Venue.DEVICE], Device, Player], cellDy: 15 });
    const at = all.findIndex(({ id }) => id === deviceId);
    if (at >= 0) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(page, 'out_scroll_view'), at);
  }

  private showDevice(card: SceneNode, row: CDDevice): void {
    const device = MyServer.sdPlayer.business.getVenue(row.venueId)?.getDevice(row.id) ?? null;
    const [count, most] = deviceCap();
    fill(card, { title: row.name });
    const levels = CEDeviceLevel.deviceLevelMap.get(row.id)?.getValues() ?? [];
    copies(NodeUtils.need(card, 'level_list'), NodeUtils.need(card, 'device_item'), levels, (cell, level) => {
      const status = statusOf(device, level);
      const isNew = status === DeviceStatus.lock || status === DeviceStatus.unableLock;
      const shown = isNew && count >= most && !device ? DeviceStatus.limit : status;
      fill(cell, {
        dev_img: deviceIcon(row, level.level),
        use: status === DeviceStatus.using,
        lock: status === DeviceStatus.unableLock,
        price_box: status === DeviceStatus.lock,
        price: big(level.unlockCoin),
        '': () => WndDeviceDetail.open(row.id, level.id, shown, this.hall, (ok) => ok && this.close()),
      });
      NodeUtils.need(cell, 'bg').opacity = status === DeviceStatus.using ? 255 : HALF;
      NodeUtils.need(cell, 'dev_img').opacity = status === DeviceStatus.unableLock ? HALF : 255;
    });
  }
}

WndMgr.register(WndDeviceLevelUp, E_WndPriority.Normal);
