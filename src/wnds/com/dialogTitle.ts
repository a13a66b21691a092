import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';

/** What the player has before him on a darkened screen. The sign that the server takes its time is nothing of that kind. */
export function openDialog(): Wnd | null {
  let dialog: Wnd | null = null;
  if (WndMgr.isMasked)
    WndMgr.foreachWindows((wnd) => {
      if (wnd.isFullScreen()) return true;
      const isDialog = wnd.visible && wnd.isAutoMask() && wnd.isResetOtherWndFocus();
      if (isDialog) dialog = wnd;
      return isDialog;
    });
  return dialog;
}

/** What comes by itself stays clear of it. Celebrations have none. */
export const dialogTitle = (): SceneNode | null => NodeUtils.getChildByName(openDialog(), 'title_bg');
