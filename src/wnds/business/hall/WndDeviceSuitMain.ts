// The themes of a hall, one on each page: what is collected, what a complete one gives, and in which the hall is shown.
import { IAsync } from '../../../api/event/IAsync';
import { Button } from '../../../api/nodes/button/Button';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { CDDeviceSuit } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_Venue, Venue } from '../../../data/struct';
import { animate, Color, type NodeTouch } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType } from '../../../shared/enums';
import { CEDeviceLevel, CEDeviceSuit } from '../../../shared/excel_extend/device';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask, claim } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { E_DeviceChange } from './HallDevices';

/**
 * Shows the themes of one hall as a strip of pages that slides sideways, with a frame for the
 * details of the chosen one. The prefab must be loaded before show builds the pages and wires the
 * buttons and touches. Arrows, swipes and taps meet in turn, which moves suitIdx, and draw renders
 * whatever suitIdx points at. Changes of the venue lead to draw as well, so whatever in the frame
 * depends on the player's progress belongs there.
 */
const GAP = 30;
const MOVE_S = 0.25;
/** A finger that moves so far turns the page, and taps nothing. */
const DRAG = 20;
/** Of the ground, by level: what the devices are painted with. */
const GROUNDS = ['#e39a5f', '#d06a58', '#7fa6d4', '#8d7cc8', '#6f9be0', '#e6b84a'].map((text) => Color.parse(text) ?? Color.WHITE);

export class WndDeviceSuitMain extends PrefabUIWnd {
  override fullScreen = true;
  private hall = 0;
  private suitIdx = 0;
  private isMove = false;
  private themes: readonly CDDeviceSuit[] = [];

  override init(hall: E_BIZVenueType): void {
    this.hall = hall;
    this.themes = CEDeviceSuit.deviceSuitMap.get(hall)?.getValues() ?? [];
    this.loadUIPrefab('ui/business/device_suit_main', () => this.show());
  }

  private get venue(): Venue {
    // Looked up anew at each use, so that draw sees the current state. Without such a hall it
    // yields a fresh Venue instead of null, which is not stored here.
    return MyServer.sdPlayer.business.getVenue(this.hall) ?? Venue.create();
  }

  /** Devices of a theme that the player has. */
  private countOf(level: number): number {
    return SDDevice.getVenueUnlockLevelDeviceCount(this.venue, level);
  }

  private show(): void {
    const maxLevel = SDDevice.getCurrentSuitLevel(this.venue);
    // Level 3 opens page 2; level 0, with no theme complete, opens page 0. This counts on the
    // themes being in order of level, from 1 on.
    this.suitIdx = Math.max(0, maxLevel - 1);
    const content = this.need('content');
    const template = this.need('suit_box');
    const stride = template.width + GAP;
    copies(content, template, this.themes, (page, { name, deviceLevel }, i) => {
      page.x = stride * i;
      const isComplete = deviceLevel <= maxLevel;
      const picture = GameIconUtils.getDeviceSuitSpr(this.hall, deviceLevel);
      // The padlock shows only when not one device of the theme is owned; a theme that is begun
      // keeps the lock overlay without it.
      const isLocked = !isComplete && !this.countOf(deviceLevel);
      fill(page, { mask: isComplete, lock: [!isComplete, picture], 'lock/icon': isLocked, suit_name: name, spr: picture });
    });
    content.x = -stride * this.suitIdx;

    const turn = (by: number): void => {
      // A turn during the slide is dropped, and so is one past either end, where themes has no
      // entry. If end did not clear isMove, the pages would not turn again.
      if (this.isMove || !this.themes[this.suitIdx + by]) return;
      this.isMove = true;
      this.suitIdx += by;
      const end = (): void => {
        this.isMove = false;
        this.draw();
      };
      animate(content, [{ to: { x: -stride * this.suitIdx }, in: MOVE_S }, end]);
    };
    this.click('btn_back', () => this.close());
    this.click('arrow_left', () => turn(-1));
    this.click('arrow_right', () => turn(1));
    const area = this.need('page_view_root');
    let hasDragged = false;
    const drag = ({ x, startX }: NodeTouch): void => {
      // One touch turns at most one page, as hasDragged stays set until the next touch begins. A
      // finger that goes from 300 to 270 has passed the 20 needed and turns to the next page.
      if (hasDragged || Math.abs(x - startX) < DRAG) return;
      hasDragged = true;
      turn(x > startX ? -1 : 1);
    };
    const lift = (touch: NodeTouch): unknown => hasDragged || turn(area.toLocal(touch).x > 0 ? 1 : -1);
    Button.addDefaultListener(area, null, 'none', () => (hasDragged = false), drag, lift);
    GameItemUtils.showBlinkStar(this.need('star'), this.need('star_show'));
    follow(this, () => this.draw(), [Venue, E_Venue.RECV_SUIT_REWARD_LOG]);
  }

  /** All that belongs to the page in the middle. */
  private draw(): void {
    const { hall, venue, suitIdx, themes } = this;
    const theme = themes[suitIdx];
    if (!theme) return;
    const level = theme.deviceLevel;
    const isComplete = level <= SDDevice.getCurrentSuitLevel(venue);
    const all = CEDeviceLevel.venueLevelMap.get(hall)?.get(level)?.size() ?? 0;
    const count = isComplete ? all : this.countOf(level);
    const isShown = isComplete && SDDevice.getCurrentSuitShowLevel(venue) === level;
    // Inactive children are left out, so that the index of a page is also the index of its theme.
    const pages = this.need('content').children.filter(({ active }) => active);
    for (const [i, page] of pages.entries()) {
      page.scale = i === suitIdx ? 1 : 0.9;
      fill(page, { chosen: i === suitIdx });
    }
    const picture = GameIconUtils.getDeviceSuitSpr(hall, level);
    this.need('back_ground').color = GROUNDS[(level - 1) % GROUNDS.length];
    // A complete theme offers btn_use unless it is shown already, one with some devices offers it
    // under another caption, and one with none offers btn_unlock, which just closes the window.
    // With 3 of 8 devices the bar stands at 0.375; when the level map has no devices it is 0, not
    // a division by zero.
    fill(this, {
      'frame_box/pic': isComplete ? [true, picture] : null,
      'frame_box/title': isComplete,
      'frame_box/word': theme.name,
      'frame_box/lock': [!isComplete, picture],
      'frame_box/lock/icon': !count,
      receive_reward: [
        isComplete && !venue.getRecvSuitRewardLog(level),
        () => void claim('business/device/RecvDeviceSuitReward', { venueId: hall, level }),
      ],
      'receive_reward/num': CommonConstant.deviceSuitReward,
      in_use: isShown,
      btn_use: [!isShown && (isComplete || count > 0), () => void this.use(level)],
      'btn_use/text': isComplete ? '使 用' : '使用已有设施',
      btn_unlock: [!isComplete && !count, () => this.close()],
      collect_bar: all && count / all,
      collect_num: `收集进度: ${count}/${all}`,
    });
  }

  private async use(level: number): Promise<void> {
    // When the request fails, the window stays open and no event goes out. After success it closes
    // first, so the events are handled with this window already closed.
    if (!(await ask('business/device/DeviceBatchUse', { venueId: this.hall, level }))) return;
    this.close();
    IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
    IAsync.dispatch(E_AsyncEvent.UnlockDevice, 0, E_DeviceChange.Suit);
  }
}
