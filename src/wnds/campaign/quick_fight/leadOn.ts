import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { E_TaskType } from '../../../shared/enums';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';

const LOOK_MS = 200;
/** The story asks for the first mini boss. */
const PLOT_TASK = 10;

/** Makes the button the way on for lessons and quests, and for the player whom the story has sent here. */
export function leadOn(name: string, button: SceneNode): (...extra: unknown[]) => void {
  weakNode(button, [E_TaskType.PassBossLevel]);
  if (JumpPageUtils.jumpNeedGuide && PlotActivateUtils.plotTaskId === PLOT_TASK && button.active) {
    const light = (): void => {
      if (GuideWeak.addClickNode(button, true, true, true)) ITimer.clear(button, light);
    };
    ITimer.loop(LOOK_MS, button, light);
    JumpPageUtils.jumpGuideState = true;
  }
  return guideNode(name, button);
}
