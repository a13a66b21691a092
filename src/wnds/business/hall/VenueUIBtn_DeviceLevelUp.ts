/*
 * Wires the button that opens the strip of devices, with its guide hints and red points for one
 * hall. A click goes out as an event; in a lesson that wants a device built, it also scrolls the
 * strip there and reports the click. The hints share the rule that the strip must be closed, and
 * each adds a test of its own on the current quest.
 */
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType, E_BIZWorldEvent, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { fill } from '../../kit/fill';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { BIZWorld } from '../data/BIZWorld';
import { GROWTH_QUESTS, isGrowthQuest } from './deviceCards';

const { UnlockDevice, PhotoDevice, UnlockDeviceProject, DeviceProjectLevel } = E_TaskType;

/** Opens the strip with the devices of the hall. */
export class VenueUIBtn_DeviceLevelUp {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'dev_level_up_btn');
    const report = guideNode('to_level_up_device', button);
    fill(button, {
      '': () => {
        IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true);
        // Read at the click, because the lesson may have moved on since the button was wired.
        const { toBuildDevice, toBuildDeviceGuide } = GuideMain.guideState;
        // What a quest wants the strip brings into view itself.
        if (!GuideMain.isInGuideOrWaitToGuide() || !toBuildDeviceGuide || !toBuildDevice) return;
        // Comes after the request to open, as it scrolls the strip that was just asked for.
        IAsync.dispatch(E_AsyncEvent.JumpScrollToDevice, toBuildDevice.id, false);
        report(toBuildDevice.id, hall);
      },
    });
    // Once the strip is open, the hand goes on there.
    const isClosed = (): boolean => !GameParamUtils.deviceUnlockShow;
    weakNode(button, [UnlockDevice], {
      test: () => isClosed() && GuideWeak.deviceConfig?.venueId === hall && !BIZUiLayerUtils.guideToPickUpCoin(),
    });
    weakNode(button, GROWTH_QUESTS, { test: () => isClosed() && isGrowthQuest() });
    // Remembers the guide index at which a photo device was asked for. If the event came at index
    // 7, the hint holds while the index is 7 and ends as soon as the guide moves on.
    let photoGuide = 0;
    BIZWorld.world?.on(
      E_BIZWorldEvent.ToBuildPhotoDevice,
      WndMgr.getNodeWnd(button) ?? button,
      () => void (photoGuide = GuideWeak.guideIndex),
    );
    weakNode(button, [PhotoDevice], { test: () => isClosed() && photoGuide === GuideWeak.guideIndex });
    weakNode(button, [UnlockDeviceProject, DeviceProjectLevel], {
      // Holds for a project of this hall whose device type the player has not unlocked yet.
      test: () => {
        const project = GuideWeak.deviceProjectConfig;
        return project?.venueId === hall && isClosed() && !SDDevice.isUnlockByType(MyServer.sdPlayer, project.deviceType);
      },
    });
    const { VenueDeviceCanUnlock, VenueDeviceCanUpgrade } = E_RedPointType;
    RedPointUtils.setRedPoint(button, [
      [VenueDeviceCanUnlock, [hall, null]],
      [VenueDeviceCanUpgrade, [hall, null]],
    ]);
  }
}
