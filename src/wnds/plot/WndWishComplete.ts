// A wish has come true.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDMainPlot } from '../../data/excel';
import { E_ActivateType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { WndUtils } from '../utils/WndUtils';
import { showSpeaker, wisherPicture } from './speakers';

/**
 * Touch handling is set up in the load callback, so the player can leave once the prefab stands,
 * and the caller hears of it when he taps outside the root.
 */
export class WndWishComplete extends PrefabUIWnd {
  /** Calls back with the dialogue that closes the plot, 0 when there is none. */
  override init(plotId: number, callback: (endPlotId: number) => unknown): void {
    // Entered before the load starts, so the window is already listed while its prefab is on the
    // way.
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/business/wish_complete', (root) => {
      AudioMgr.playEffect('hope_complete');
      // With an unknown plot the prefab keeps its own texts and pictures, but the window can still
      // be left.
      const plot = CDMainPlot.getData(plotId);
      if (plot) {
        const isProject = plot.produceType === E_ActivateType.ClickCustomerProject;
        fill(this, { photo: GameIconUtils.getWishSpr(plotId, isProject), text: plot.questText });
        // False puts the wisher at the right, with the picture mirrored.
        showSpeaker(this.need('speaker_icon'), wisherPicture(plot), false);
      }
      const leave = (): void => {
        // Closing comes first, so whatever the callback opens follows this window's close.
        this.close();
        callback(plot?.endPlotId ?? 0);
      };
      NodeUtils.touchNodesOutside([root], this, leave);
    });
  }
}

WndMgr.register(WndWishComplete, E_WndPriority.ImportantTip);
