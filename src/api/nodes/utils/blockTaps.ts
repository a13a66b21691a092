import { hooks, type NodeTouch, type SceneNode } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS, type Wnd } from '../wnd/Wnd';
import { WndMgr } from '../wnd/WndMgr';

/** Keeps taps from all that stands in the node, until what comes back is destroyed. */
export function blockTaps(node: SceneNode): SceneNode {
  const blocker = WndMgr.makeBlocker('blocker');
  node.addChild(blocker, 999);
  return blocker;
}

/** For what comes by itself, or changes right under the finger: whatever the player taps just now is not meant for it. */
export function blockFirstTaps(node: SceneNode): void {
  const blocker = blockTaps(node);
  ITimer.once(UNSEEN_MS, blocker, () => blocker.destroy());
}

/** Second taps of hasty pairs land so near to the first. The next button of a bar is 80 away. */
const BESIDE = 70;

/** They lie at the same place on all pages, and whoever wants to leave two taps one after the other. */
const ARROWS = ['back', 'btn_back', 'button_back'];

/** A finger that taps on without a rest stops so soon after it has tapped the last thing away. */
const RESTLESS_MS = 700;

/** Whether a lesson asks for this very tap. The lessons' light fills it in. */
export const lessonTaps = { isAskedFor: (_touch: NodeTouch): boolean => false };

const isArrow = ({ button }: NodeTouch): boolean => ARROWS.includes(button?.node.name ?? '');

/** The last tap. What lets touches through has them in several windows. */
const last = { x: 0, y: 0, time: -Infinity, frame: -1, isArrow: false, wnds: [] as (Wnd | null)[] };

/** Taps on one place without a rest, and the button that they began with. */
const row = { x: 0, y: 0, time: -Infinity, frame: -1, isOn: false, button: null as NodeTouch['button'] };

/**
 * A second tap beside the first one, in a window that the first has opened or uncovered, is not meant; a tap anywhere else is, however
 * soon it comes. Nor does whoever taps away what a button has given him mean that button again, before his finger has rested. Drags go
 * on at once.
 */
export function holdHastyTaps(): void {
  let missed: Wnd | null = null;
  hooks.touch.add((touch) => {
    const wnd = WndMgr.getNodeWnd(touch.target);
    if (touch.type === 'touch-start') {
      noteRow(touch);
      if (!wnd) missed = missedWnd(touch);
      else if (isHasty(touch, wnd)) touch.onlyDrag();
    } else if (touch.type === 'touch-end' && touch.isClick) note(touch, wnd ?? missed);
  });
}

/** A tap that misses all buttons of a window opens nothing: the next one beside it is meant. Before it is seen it can't be missed. */
function missedWnd(touch: NodeTouch): Wnd | null {
  const wnd = WndMgr.getMissedWnd(touch.target);
  return wnd?.children.length && !wnd.isUnseen ? wnd : null;
}

/** Whether what happens now comes of a tap. */
export const isTapped = (): boolean => ITimer.getFrame() === last.frame;

function note(touch: NodeTouch, wnd: Wnd | null): void {
  // A window that lets touches through is used together with what lies beneath.
  if (wnd?.wndSwallowTouchEvent === false) return;
  const { x, y } = touch;
  const frame = ITimer.getFrame();
  const isSame = frame === last.frame && x === last.x && y === last.y;
  Object.assign(last, { x, y, frame, time: ITimer.getClientTime(), isArrow: isArrow(touch), wnds: isSame ? [...last.wnds, wnd] : [wnd] });
}

const isBeside = (touch: NodeTouch, { x, y }: { x: number; y: number }): boolean => Math.hypot(touch.x - x, touch.y - y) <= BESIDE;

/** The login may set the clock back. */
const isWithin = (ms: number, time: number): boolean => Math.abs(ITimer.getFrameTime() - time) < ms;

function noteRow(touch: NodeTouch): void {
  const frame = ITimer.getFrame();
  if (frame === row.frame) return;
  const { x, y, button } = touch;
  const isOn = isBeside(touch, row) && isWithin(UNSEEN_MS, row.time);
  Object.assign(row, { x, y, frame, isOn, time: ITimer.getFrameTime(), button: isOn ? row.button : button });
}

function isHasty(touch: NodeTouch, wnd: Wnd): boolean {
  if (last.wnds.includes(wnd) || !isBeside(touch, last)) return false;
  // Only what a frame has shown can be meant, however long that took.
  const isSoon = isTapped() || isWithin(UNSEEN_MS, last.time);
  const isRestless = row.isOn && !!row.button && touch.button === row.button && isWithin(RESTLESS_MS, last.time);
  return (isSoon || isRestless || wnd.isUnseen) && !(last.isArrow && isArrow(touch)) && !lessonTaps.isAskedFor(touch);
}
