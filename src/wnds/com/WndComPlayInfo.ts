// The rules of a game or an activity, behind the "?" of its screen.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDGameplayTips } from '../../data/excel';
import { RichText, TextLabel } from '../../engine';
import type { E_GamePlayInfo } from '../../shared/enums';

/** For the title and the lower edge. */
const FRAME_HEIGHT = 100;

export class WndComPlayInfo extends PrefabUIWnd {
  override init(infoId: E_GamePlayInfo): void {
    this.loadUIPrefab('ui/com/com_play_info', (node) => {
      NodeUtils.touchNodesOutside([node], this);
      const info = CDGameplayTips.getData(infoId);
      this.need('title', TextLabel).text = info?.title ?? '';
      this.need('content', RichText).text = `<color=#512811>${info?.tips ?? ''}</color>`;
      const box = this.need('content_box');
      NodeUtils.updateLayout(box);
      node.height = box.height + FRAME_HEIGHT;
      NodeUtils.updateAlignment(node);
    });
  }
}
