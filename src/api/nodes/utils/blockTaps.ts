import type { SceneNode } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS } from '../wnd/Wnd';
import { WndMgr } from '../wnd/WndMgr';

/** Keeps taps from all that stands in the node, until what comes back is destroyed. */
export function blockTaps(node: SceneNode): SceneNode {
  const blocker = WndMgr.makeBlocker('blocker');
  node.addChild(blocker, 999);
  return blocker;
}

/** For what opens or changes right under the finger: the second tap of a hasty pair is not meant for it. */
export function blockFirstTaps(node: SceneNode): void {
  const blocker = blockTaps(node);
  ITimer.once(UNSEEN_MS, blocker, () => blocker.destroy());
}
