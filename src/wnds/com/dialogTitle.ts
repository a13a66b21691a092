import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';

/** Of the dialog that the player has before him. What comes by itself stays clear of it. */
export function dialogTitle(): SceneNode | null {
  let title: SceneNode | null = null;
  if (WndMgr.isMasked)
    WndMgr.foreachWindows((wnd) => {
      const isDialog = wnd.visible && wnd.isAutoMask();
      if (isDialog) title = NodeUtils.getChildByName(wnd, 'title_bg');
      return isDialog;
    });
  return title;
}
