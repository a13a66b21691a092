// The player has risen into a higher division.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDWarLevel } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import { proclaim } from '../modes/ladderViews';
import { ShowArenaUtils } from './ShowArenaUtils';

/**
 * Announces the player's present division with its name and icon. It reads the division when the
 * prefab is ready and does not check for a rise itself; the main window decides that before
 * opening it.
 */
export class WndShowRankLevel extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/arena/arena_show_rank_level', null, false);
  }

  override initPrefabUI(root: SceneNode): void {
    const { rankLevel } = ShowArenaUtils;
    fill(root, { level_name: CDWarLevel.getData(rankLevel)?.placeName, icon: ShowArenaUtils.getPlaceIcon(rankLevel) });
    proclaim(this, root, 0.6);
  }
}
