/*
 * Plays the reward sound at once, before anything is loaded, then leaves the loading, the name and
 * the bonuses to presentSkin. The callback adds what is particular to a player look, its figure
 * and its quality picture, once the nodes exist. Importing the module also registers the window
 * under its priority.
 */
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { CDPlayerSkin } from '../../../data/excel';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { presentSkin } from './skinCards';

/** Presents a look of the player, one that he has won or one that he asks about. */
export class WndPlayerSkinUnlock extends PrefabUIWnd {
  override init(skinConfig: CDPlayerSkin): void {
    AudioMgr.playEffect('reward');
    presentSkin(this, 'ui/player/player_skin_unlock_tips', skinConfig, () => {
      showFigure(this.need('skeleton_pos'), GameIconUtils.getPlayerSkeletonUrl(skinConfig.id), { action: 'Idle' });
      fill(this, { quality: GameIconUtils.getPlayerSkinQualityDescUrl(skinConfig.color) });
    });
  }
}

WndMgr.register(WndPlayerSkinUnlock, E_WndPriority.ImportantTip);
