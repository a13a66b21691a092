import { blockTaps } from '../../../api/nodes/utils/blockTaps';
import { UNSEEN_MS } from '../../../api/nodes/wnd/Wnd';
import { animate, type SceneNode } from '../../../engine';

const LAST_BLOW_S = 0.35;
const FADE_S = 0.2;

/** The page of a result comes when the last blow has been seen, and stays until it was seen itself: taps may still be meant for the battle. */
export function showEnd(wnd: SceneNode, page: SceneNode): void {
  const blocker = blockTaps(wnd);
  animate(page, [{ set: { opacity: 0 } }, LAST_BLOW_S, { to: { opacity: 255 }, in: FADE_S }, UNSEEN_MS / 1000, () => blocker.destroy()]);
}
