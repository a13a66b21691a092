// The way from a hall to its training devices.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { type E_BIZVenueType, E_GameFeature, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { weakNode } from '../../new_guide/guideNodes';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { FeatureUnLockUtils, isUnlocked } from '../../utils/FeatureUnLockUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';

const { Training } = E_GameFeature;
const { TrainingCanOperate, TrainingCustomerIsComplete } = E_RedPointType;

export class VenueUIBtn_Training {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'sp_training');
    FeatureUnLockUtils.lockFeatureBtnInMain(button, Training);
    fill(button, {
      '': () => {
        // Checked at each click, so an unlock that happens while the hall is open takes effect
        // without new wiring.
        if (isUnlocked(Training)) pages.specialTraining.open(hall);
        else SuspendTip.add('暂未解锁');
      },
    });
    const about = { deviceId: null, vt: hall };
    RedPointUtils.setRedPoint(
      button,
      [
        [TrainingCanOperate, about],
        [TrainingCustomerIsComplete, about],
      ],
      Training,
    );
    // The hint appears just in the hall to which the device of the current quest belongs.
    weakNode(button, [E_TaskType.ScheduleTraining], { test: () => GuideWeak.deviceConfig?.venueId === hall });
    // Asks for the state until the button becomes active, then removes its own timer. After that
    // nothing here hides the button again.
    const show = (): void => {
      button.active = ButtonActiveUtils.specialTrainingState(hall);
      if (button.active) ITimer.clear(root, show);
    };
    // Started before the direct call below, so that show can clear the loop at once if the button
    // is active already. The other way round, the loop would have to run once more to end itself.
    ITimer.frameLoop(10, root, show);
    show();
  }
}
