// The entry that shows which feature comes next tells how far that is.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_GameFeature, E_RedPointType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';

const REFRESH_MS = 200;

/** It goes for good when there is nothing left to look forward to. */
export function showPreview(button: SceneNode): void {
  const hint = NodeUtils.need(button, 'left_layer');
  const show = (): void => {
    const { sdPlayer } = MyServer;
    const next = FeatureUnLockUtils.getShowFunctionPreview(sdPlayer);
    // This check stands above the visibility test, so a hidden button is retired too. Clearing
    // needs the same hint and show that the loop was started with.
    if (!next) {
      button.active = false;
      ITimer.clear(hint, show);
      return;
    }
    if (!button.activeInHierarchy) return;
    // A missing status counts as num 0, which leaves just 即将开放. Type 'day' with 3 reads 3天后开启 and
    // drops text_1; another type with 3 reads 还差3个任务.
    const { type, num = 0 } = FeatureUnLockUtils.getUnlockStatus(sdPlayer, next.id) ?? {};
    const isFar = num > 0;
    const isDays = type === 'day';
    fill(hint, {
      '': isFar || !FeatureUnLockUtils.isFeatureUnlock(sdPlayer, next.id),
      task_num: [isFar, num],
      text_1: [!isFar || !isDays, isFar ? '还差' : '即将开放'],
      text_2: [isFar, isDays ? '天后开启' : '个任务'],
    });
  };
  ITimer.loop(REFRESH_MS, hint, show);
  // Fills the hint without waiting for the first tick. Since the loop is already registered, a
  // first call that finds nothing left can stop it.
  show();
  const { FunctionPreview } = E_GameFeature;
  RedPointUtils.setRedPoint(NodeUtils.need(button, 'icon'), [[E_RedPointType.FunctionPreviewCanReceive, null, FunctionPreview]]);
}
