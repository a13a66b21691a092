// One level of a device: what it looks like and gives, and the one thing that the player can do with it.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { MyImage } from '../../../api/nodes/MyImage';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDDevice, CDDeviceLevel, CDDeviceText } from '../../../data/excel';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_BIZDeviceType, type E_BIZVenueType, E_TaskType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT } from '../../new_guide/guideEvents';
import { weakNode } from '../../new_guide/guideNodes';
import { wayToLevel } from '../../utils/experience';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { pages } from '../../utils/pages';
import { WndMansion } from '../mansion/WndMansion';
import { deviceCap, deviceIcon, isFamous, judged, plain, priceText } from './deviceCards';
import { E_DeviceChange, NEED_SHOW_DEVICE, NEED_SHOW_TYPE } from './HallDevices';
import { WndDeviceImg } from './WndDeviceImg';
import { WndDeviceLevelUp } from './WndDeviceLevelUp';

/**
 * Worked out by statusOf in WndDeviceLevelUp and passed in at opening. Of these, lock alone gives
 * a button that buys; unUsed gives one that puts the level to use.
 */
export enum DeviceStatus {
  using = 0,
  unUsed = 1,
  lock = 2,
  /**
   * Also given when popularity suffices but the unlock state is None; the window then asks for the
   * level before to be completed.
   */
  unableLock = 3, // too little popularity
  limit = 4, // as many devices as the player's level allows
}

/** What a level gives, with its icon. */
const GIVEN = [
  ['addCoinPerMin', 'ss_04', 1],
  ['addBookPerMin', 'ss_05', 1],
  ['addVenueCoin', 'ss_07', 1],
  ['addVenueBook', 'ss_08', 1],
  ['addCoinUsed', 'ss_07', 1],
  ['addPop', 'ss_02', 1],
  ['delUseTime', 'ss_03', 100],
] as const;

/** Another hall shows the device when it opens. */
function showThere({ id, venueId }: CDDevice, change: E_DeviceChange): void {
  // Both keys must be stored before the way to the hall begins, because HallDevices reads them
  // while it is being built.
  Loader.setLocalStorage(GameDescUtils.getLocalStorageKey(NEED_SHOW_DEVICE), `${id}`);
  Loader.setLocalStorage(GameDescUtils.getLocalStorageKey(NEED_SHOW_TYPE), `${change}`);
  WndMansion.open();
  JumpPageUtils.enterVenue?.(venueId, () => {});
}

function track({ id, name, deviceType }: CDDevice, level: number): void {
  if (!SDK_Brisal.inUse) return;
  const now = TimerUtils.toRfc3339(ITimer.getServerTime());
  // Two device types send extra events ahead of the general one, which goes out for each purchased
  // device.
  if (deviceType === E_BIZDeviceType.BoxingRing) {
    SDK_Brisal.track('#play', { first_play: true });
    SDK_Brisal.track('Onboarding', { unlock_device_boxing_ring: now });
  } else if (deviceType === E_BIZDeviceType.WelcomeDesk) SDK_Brisal.track('Onboarding', { unlock_device_welcome_desk: now });
  // A device without a name is sent as 设施 and its id, such as 设施12.
  SDK_Brisal.track('FacilityUnlocking', { device_id: id, device_name: name || `设施${id}`, device_level: level });
}

export class WndDeviceDetail extends PrefabUIWnd {
  /** Buys a level. Whether that is possible the server says; lessons hear of refusals, too. */
  static async reqDeviceLevelUp(
    deviceId: number,
    level: number,
    bought: (() => unknown) | null,
    hall: E_BIZVenueType | 0,
    deviceHall: E_BIZVenueType,
  ): Promise<void> {
    // An empty answer counts as a refusal: everything that follows a purchase is skipped, and just
    // the lesson is told.
    const isBought = !!(await ask('business/device/DeviceUnlock', { deviceId, level }));
    const row = CDDevice.getData(deviceId);
    if (isBought) {
      bought?.();
      // If the device belongs to the hall the player is in, the event makes HallDevices celebrate
      // it. Otherwise the wish is stored and the player is taken to the other hall.
      if (deviceHall === hall) IAsync.dispatch(E_AsyncEvent.UnlockDevice, deviceId, E_DeviceChange.Bought);
      else if (row) showThere(row, E_DeviceChange.Bought);
      AudioMgr.playEffect('unlock_device');
      MonopolyCommonParam.addUnlockDeviceMap(deviceId);
      if (row) track(row, level);
    }
    if (GuideMain.GUIDE_ENABLE) ISync.dispatch(NEW_GUIDE_CLICK_EVENT, 'unlock_device', deviceId, isBought);
  }

  override init(
    deviceId: number,
    levelId: number,
    status: DeviceStatus,
    hall: E_BIZVenueType,
    done: ((ok: boolean) => unknown) | null = null,
  ): void {
    const row = CDDevice.getData(deviceId);
    const level = CDDeviceLevel.getData(levelId);
    // An unknown device or level closes the window before anything is loaded; done is not called
    // then.
    if (!row || !level) this.close();
    else this.loadUIPrefab('ui/business/device_detail_dialog', () => this.show(row, level, status, hall, done));
  }

  private show(
    row: CDDevice,
    level: CDDeviceLevel,
    status: DeviceStatus,
    hall: E_BIZVenueType,
    done: ((ok: boolean) => unknown) | null,
  ): void {
    closable(this);
    const icon = deviceIcon(row, level.level);
    const { count, most } = deviceCap();
    // Levels the player owns and those stopped by the device limit are not locked in this sense,
    // so they get neither price nor unlock button.
    const isLocked = status === DeviceStatus.lock || status === DeviceStatus.unableLock;
    // Missing popularity is named first, whatever the status. If there is enough, unableLock asks
    // for the level before, and any other status gives false, which is passed to fill as null.
    const hindrance = !isFamous(level)
      ? `${plain('人气值达到')} ${judged(level.unlockPop, true)}`
      : status === DeviceStatus.unableLock && plain('需先升满上一级');
    fill(this, {
      dev_name: level.name,
      dev_desc: level.desc,
      dev_img: icon,
      fangdajing: () => WndDeviceImg.open(icon),
      pop_attribute_item: hindrance || null,
      unlock_tip: isLocked,
      limit_box: status === DeviceStatus.limit,
      limit_num: plain('(') + judged(`${count}/${most}`, false) + plain(')'),
      use_status: status === DeviceStatus.using,
      use_btn: [status === DeviceStatus.unUsed, () => void this.use(row, level.level, hall, done)],
      'btn_go/text': wayToLevel().button,
      // The windows close only after storePage has answered with ok: this one, the catalogue and
      // the hall.
      btn_go: () =>
        JumpPageUtils.storePage(wayToLevel().jump, 0, (ok) => {
          if (!ok) return;
          this.close();
          WndMgr.close(WndDeviceLevelUp);
          pages.venue.close();
        }),
    });
    this.showGiven(row, level);
    if (!isLocked) return;
    const price = this.need('price');
    // The price text is made anew whenever the player's resources change while the window is open.
    follow(price, () => fill(price, { '': priceText(level.unlockCoin) }), E_AsyncEvent.PlayerResUpdate);
    const button = this.need('btn_unlock');
    if (status === DeviceStatus.unableLock) {
      // The button turns grey and the method ends here, so no purchase is wired to it.
      MyImage.setSpriteGray(button);
      return;
    }
    // Runs after the server has agreed. The true passed to done lets the catalogue that opened
    // this window close as well.
    const bought = (): void => {
      this.close();
      done?.(true);
    };
    const buy = (): void => {
      GuideWeak.mayBeComplete(button);
      // The player's hall and the device's hall are passed separately, as the catalogue can offer
      // devices of other halls.
      void WndDeviceDetail.reqDeviceLevelUp(row.id, level.level, bought, hall, row.venueId);
    };
    fill(button, { '': buy });
    // Needs the very row that the quest names, and the player in the hall of that device.
    weakNode(button, [E_TaskType.UnlockDevice], { angle: 90, test: () => GuideWeak.deviceConfig === row && row.venueId === hall });
  }

  private showGiven({ deviceType }: CDDevice, level: CDDeviceLevel): void {
    const texts = CDDeviceText.getData(deviceType);
    // Columns that are 0 for this level get no line.
    const given = GIVEN.filter(([column]) => level[column] > 0);
    // The unit scales the number: a delUseTime of 250 is shown as 2.5, the other columns as they
    // are. Every second line gets the background, and a missing text leaves the line empty.
    copies(this.need('add_layout'), this.need('dev_attribute_item'), given, (cell, [column, icon, unit], i) =>
      fill(cell, {
        bg: i % 2 === 1,
        icon: GameIconUtils.getSkillTypeIcon(icon),
        text: (texts?.[column] ?? '').replace('{X}', `${level[column] / unit}`),
      }),
    );
  }

  /**
   * A refusal leaves the window open and done uncalled.
   */
  private async use(row: CDDevice, level: number, hall: E_BIZVenueType, done: ((ok: boolean) => unknown) | null): Promise<void> {
    if (!(await ask('business/device/DeviceUse', { deviceId: row.id, level }))) return;
    this.close();
    if (row.venueId !== hall) showThere(row, E_DeviceChange.Shown);
    done?.(true);
    // Sent for both cases, unlike after a purchase. A hall that does not have this device among
    // its fresh ones celebrates nothing.
    IAsync.dispatch(E_AsyncEvent.UnlockDevice, row.id, E_DeviceChange.Shown);
  }
}
