/*
 * Shows one device at a given level with its icon, name and description, and offers a way to it
 * while it is not reached. The button first checks that the device's venue is open and then tries
 * the jump. This window and the world view close only after the jump has gone through, so a
 * refusal leaves the player where he was.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDDevice } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { jumpFromBoard } from '../goToHall';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { WndMonopolyWorldView } from './WndMonopolyWorldView';

export class WndMonopolyDeviceDetail extends PrefabUIWnd {
  override init(deviceId: number, level: number, isReached: boolean): void {
    // An id without a row in the table gives venue 0 and an empty name, so the window still opens.
    const { venueId = 0, name = '' } = CDDevice.getData(deviceId) ?? {};
    this.loadUIPrefab('ui/monopoly/monopoly_device_detail', (root) => {
      closable(this);
      fill(root, {
        icon: MonopolyItemUtils.getDeviceIcon(deviceId, level),
        name,
        desc: CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(level)?.desc ?? '',
        btn_go: [!isReached, () => this.go(deviceId, venueId)],
      });
    });
  }

  private go(deviceId: number, venueId: number): void {
    if (!SDVenue.isVenueOpen(MyServer.sdPlayer, venueId)) {
      SuspendTip.add('场馆暂未解锁');
      return;
    }
    if (!jumpFromBoard(() => JumpPageUtils.jumpToDevice({ id: deviceId, venueId }))) return;
    this.close();
    WndMgr.close(WndMonopolyWorldView);
  }
}
