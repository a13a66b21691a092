import { blockTaps } from '../../../api/nodes/utils/blockTaps';
import { animate, type SceneNode } from '../../../engine';

const LAST_BLOW_S = 0.35;
const FADE_S = 0.2;

/** The page of a result comes when the last blow has been seen. */
export function showEnd(wnd: SceneNode, page: SceneNode): void {
  const blocker = blockTaps(wnd);
  animate(page, [{ set: { opacity: 0 } }, LAST_BLOW_S, () => blocker.destroy(), { to: { opacity: 255 }, in: FADE_S }]);
}
