import type { NodeTouch, SceneNode } from '../../../engine';
import { E_SyncEvent } from '../../../shared/enums';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS, type Wnd } from '../wnd/Wnd';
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

/** The arrows of screens lie where those of pages do, and whoever wants to leave both taps one after the other. */
const ARROWS = ['back', 'btn_back'];

/** Whether a lesson lets only those taps through that it asks for. The lessons' light fills it in. */
export const lessonTaps = { areChosen: (): boolean => false };

/**
 * The same for a screen under windows, as long as it lives: a tap that follows one on them so soon is not meant for the screen. Drags
 * go on at once.
 */
export function blockReturnTaps(screen: Wnd): void {
  let lastElsewhere = -Infinity;
  let lastFrame = 0;
  ISync.on(E_SyncEvent.TouchEvent, screen, (event) => {
    const touch = event as NodeTouch;
    const wnd = WndMgr.getNodeWnd(touch.target);
    if (wnd !== screen) {
      // A window that lets touches through is used together with the screen.
      if (wnd?.wndSwallowTouchEvent === false) return;
      lastElsewhere = ITimer.getClientTime();
      lastFrame = ITimer.getFrame();
    } else if (touch.type === 'touch-start') {
      // Only what a frame has shown can be meant, however long that took. The login may set the clock back.
      const isHasty = ITimer.getFrame() === lastFrame || Math.abs(ITimer.getFrameTime() - lastElsewhere) < UNSEEN_MS;
      if (isHasty && !ARROWS.includes(touch.button?.node.name ?? '') && !lessonTaps.areChosen()) touch.onlyDrag();
    }
  });
}
