import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { animate, Blocker, SceneNode } from '../../../engine';

const BLOCKED_MARGIN = -500;
const LAST_BLOW_S = 0.35;
const FADE_S = 0.2;

/** Keeps taps from the whole window until the node is destroyed: a finger that was fighting must not choose. */
export function blockTaps(wnd: SceneNode): SceneNode {
  const blocker = new SceneNode('blocker');
  blocker.add(Blocker);
  const sides = { left: BLOCKED_MARGIN, right: BLOCKED_MARGIN, top: BLOCKED_MARGIN, bottom: BLOCKED_MARGIN };
  wnd.addChild(blocker, 999);
  Object.assign(NodeUtils.addDefaultWidget(blocker), sides).apply();
  return blocker;
}

/** The page of a result comes when the last blow has been seen. */
export function showEnd(wnd: SceneNode, page: SceneNode): void {
  const blocker = blockTaps(wnd);
  animate(page, [{ set: { opacity: 0 } }, LAST_BLOW_S, () => blocker.destroy(), { to: { opacity: 255 }, in: FADE_S }]);
}
