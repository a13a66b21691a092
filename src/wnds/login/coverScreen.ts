import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';

/** Enlarges a picture until it fills the screen. */
export function coverScreen(picture: SceneNode): void {
  picture.scale = Math.max(WndMgr.sw / picture.width, WndMgr.sh / picture.height);
}
