// The way from a hall to its services.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { type E_BIZVenueType, E_GameFeature, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { fill } from '../../kit/fill';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { weakNode } from '../../new_guide/guideNodes';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { WndDeviceProject } from './WndDeviceProject';

const { DeviceProject } = E_GameFeature;

/**
 * Holds no state: `init` sets up the button of one hall, and the handlers keep that hall in their
 * closures.
 */
export class VenueUIBtn_Project {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'btn_device_project');
    // Before the feature is unlocked, the button is under the lock set here.
    FeatureUnLockUtils.lockFeatureBtnInMain(button, DeviceProject, true);
    fill(button, { '': () => WndDeviceProject.open(hall) });
    RedPointUtils.setRedPoint(button, [[E_RedPointType.VenueProjectCanUnlockOrLevelUp, hall]], DeviceProject);
    weakNode(button, [E_TaskType.UnlockDeviceProject, E_TaskType.DeviceProjectLevel], {
      // Points here only if the guide's project belongs to this hall and its device type is
      // unlocked. With no project in the guide the comparison with `hall` fails, and the hint
      // stays away.
      test: () => {
        const project = GuideWeak.deviceProjectConfig;
        return project?.venueId === hall && SDDevice.isUnlockByType(MyServer.sdPlayer, project.deviceType);
      },
      // A window that is already in the stack is enough; opening another would lay a second list
      // over the first.
      reveal: () => WndMgr.isWindowsInStack(WndDeviceProject) || WndDeviceProject.open(hall),
    });
  }
}
