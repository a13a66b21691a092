import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';

/** The mansion asks again whenever the player comes home; what lasts as long as the login is to begin once. */
export function oncePerLogin(begin: () => unknown): () => void {
  let begunFor: SceneNode | null = null;
  return () => {
    if (begunFor === WndMgr.gameRunNode) return;
    begunFor = WndMgr.gameRunNode;
    begin();
  };
}
