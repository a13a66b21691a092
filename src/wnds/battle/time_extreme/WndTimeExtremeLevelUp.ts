/*
 * Shows the big level and stars of the score that ShowTimeExtremeUtils holds when the prefab is
 * ready; the score is read once. The window can't be closed by a tap at first: one timer callback
 * brings both the tip about closing and the handler on the touch layer, so neither comes without
 * the other.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { tapAnywhere } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { turn } from '../../kit/motions';
import { initShowRankLevelAndStarLevel, rankLevelName } from './rankLevels';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** A tap that was meant for the window before doesn't close it. */
const DEAF_MS = 1000;

export class WndTimeExtremeLevelUp extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/time_extreme/time_extreme_levelup');
  }

  override initPrefabUI(root: SceneNode): void {
    const { score } = ShowTimeExtremeUtils;
    fill(root, { rank_level: rankLevelName(score) });
    initShowRankLevelAndStarLevel(this.need('progress_layout'), score);
    turn(this.need('rays'));
    ITimer.once(DEAF_MS, this, () => {
      fill(root, { close_tip: true });
      tapAnywhere(this, this.need('touch_layer'), () => this.close());
    });
  }
}
