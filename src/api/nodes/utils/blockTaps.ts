import { Blocker, SceneNode } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS } from '../wnd/Wnd';
import { NodeUtils } from './NodeUtils';

/** Far beyond the screen: some windows have no size. */
const MARGIN = -2000;

/** Keeps taps from all that stands in the node, until what comes back is destroyed. */
export function blockTaps(node: SceneNode): SceneNode {
  const blocker = new SceneNode('blocker');
  blocker.add(Blocker);
  node.addChild(blocker, 999);
  Object.assign(NodeUtils.addDefaultWidget(blocker), { left: MARGIN, right: MARGIN, top: MARGIN, bottom: MARGIN }).apply();
  return blocker;
}

/** For what opens or changes right under the finger: the second tap of a hasty pair is not meant for it. */
export function blockFirstTaps(node: SceneNode): void {
  const blocker = blockTaps(node);
  ITimer.once(UNSEEN_MS, blocker, () => blocker.destroy());
}
