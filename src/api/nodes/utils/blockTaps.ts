// Keeps taps from what they are not meant for: from all that stands in a node, and from what has just come under a hasty finger.
import { hooks, type NodeTouch, type Point, type SceneNode, ScrollView } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS, type Wnd } from '../wnd/Wnd';
import { WndMgr } from '../wnd/WndMgr';
import { whenSeen } from '../wnd/whenSeen';

/** Keeps taps from all that stands in the node, until what comes back is destroyed. */
export function blockTaps(node: SceneNode): SceneNode {
  const blocker = WndMgr.makeBlocker('blocker');
  node.addChild(blocker, 999);
  return blocker;
}

/** For what comes by itself, or changes right under the finger: whatever the player taps just now is not meant for it. */
export function blockFirstTaps(node: SceneNode): void {
  const blocker = blockTaps(node);
  whenSeen(blocker, () => blocker.destroy());
}

/** Second taps of hasty pairs land so near to the first. The next button of a bar is 80 away. */
const BESIDE = 70;

/** They lie at the same place on all pages, and whoever wants to leave two taps one after the other. */
const ARROWS = ['back', 'btn_back', 'button_back'];

/** So is called what gives, for a ticket at most, in the rows of lists. Whoever taps a gift away goes on with the next one. */
const GIFTS = ['btn_receive', 'btn_get', 'btn_sweep'];
/** The main quest, which pays over all screens, is a gift, too. */
const QUEST = 'main_task_info';
/** From one tap to the next. The second one of a hasty pair follows sooner, whoever taps on because he wants more is slower. */
export const PAIR_MS = 250;

/** Boxes to tick, and the number of dice for a roll. Right beside them stand buttons that pay. */
const BOXES = ['skip_bg', 'check_layout', 'check_box', 'btn_multiple'];

/** A finger that taps on without a rest stops so soon after it has tapped the last thing away. */
const RESTLESS_MS = 700;

/** Who says yes has read what he is asked, and that takes longer. */
const YES = ['btn_confirm', 'btn_buy'];
const READING_MS = 1500;

/** The lessons' light fills these in. */
export const lessonTaps = {
  /** Whether a lesson asks for this very tap. */
  isAskedFor: (_touch: NodeTouch): boolean => false,
  /** Whether the quest's hand points at the button that it presses. */
  isPointedAt: (_touch: NodeTouch): boolean => false,
};

type Pressed = NodeTouch['button'];

/** The last tap that was meant. All times are those of the touches: after a long frame the program hears late of them. */
const lastTap = { x: 0, y: 0, startTime: -Infinity, time: -Infinity, button: null as Pressed, wnd: null as Wnd | null };

/**
 * The latest touch. `goesOn`: it follows others at this place without a rest, and `button` is what the first of them met. `isWanted`: a
 * lesson or the quest's hand asks for it.
 */
const lastTouch = { x: 0, y: 0, time: -Infinity, goesOn: false, isWanted: false, button: null as Pressed };

/** The window that the latest touch has missed; undefined when it has hit one. */
let missed: Wnd | null | undefined;

/** The frame of the latest touch or tap. */
let touchedIn = -1;

/** Whether what happens now comes of a tap. Some things happen as soon as the finger is down. */
export const isTapped = (): boolean => touchedIn === ITimer.getFrame();

/** Whether the finger taps on at one place without a rest, whatever it meets there. */
export const isTappingOn = (): boolean => lastTouch.goesOn;

/** Whether the finger has hardly meant what it has hit: it taps on, and nothing asks for that. It may do so for ever. */
export const isStray = (): boolean => lastTouch.goesOn && !lastTouch.isWanted;

/** Whether the finger taps on where a button of the top window was until just now: the window has become smaller, and isn't left by that. */
export const isTappingBehind = (): boolean =>
  !!lastTap.button && missed === lastTap.wnd && isBeside(lastTap, lastTouch) && isSoon(lastTouch.time, lastTap.time);

/** When the finger went down, on the clock of the touches. */
export const tapTime = (): number => lastTouch.time;

/** The device's clock, which stands in where touches bring no time, may be set back. */
export const isSoon = (time: number, then: number, ms = UNSEEN_MS): boolean => Math.abs(time - then) < ms;

/**
 * Whoever taps twice in haste meets with his second tap what the first one has opened or uncovered, and does not mean that: such a tap
 * presses nothing. Drags go on at once.
 */
export function holdHastyTaps(): void {
  hooks.touch.add((touch) => {
    const { type, target, isClick, button } = touch;
    const wnd = WndMgr.getNodeWnd(target);
    if (type === 'touch-start') {
      touchedIn = ITimer.getFrame();
      noteTouch(touch);
      missed = wnd ? undefined : missedWnd(target);
      if (wnd && (isHasty(touch, wnd) || closesUnseen(touch, wnd)) && !lessonTaps.isAskedFor(touch)) {
        touch.onlyDrag();
        if (DEVELOPMENT && button) console.log(`tap on ${button.node.name} held back: it came too soon`);
      }
    } else if (isClick) {
      touchedIn = ITimer.getFrame();
      if (button || isShort(touch)) noteTap(touch, wnd ?? missed ?? null);
    }
  });
}

/** A tap that misses all buttons of a window opens nothing: the next one beside it is meant. Before it is seen it can't be missed. */
function missedWnd(target: SceneNode): Wnd | null {
  const wnd = WndMgr.getMissedWnd(target);
  return wnd?.children.length && !wnd.isUnseen ? wnd : null;
}

/** A finger that has steered is not the first of a pair. */
const isShort = ({ x, y, startX, startY, time, startTime }: NodeTouch): boolean =>
  time - startTime < UNSEEN_MS && Math.hypot(x - startX, y - startY) <= BESIDE;

function noteTap({ x, y, startTime, time, button }: NodeTouch, wnd: Wnd | null): void {
  Object.assign(lastTap, { x, y, startTime, time, button, wnd });
}

function noteTouch(touch: NodeTouch): void {
  const { x, y, time, button } = touch;
  // Each window that it goes through tells of it.
  if (time === lastTouch.time) return;
  // Whoever has missed a button taps it again at once.
  const goesOn = !!lastTouch.button && isBeside(lastTouch, touch) && isSoon(time, lastTouch.time);
  // By the end of the tap the light may be elsewhere.
  const isWanted = lessonTaps.isAskedFor(touch) || lessonTaps.isPointedAt(touch);
  Object.assign(lastTouch, { x, y, time, goesOn, isWanted }, !goesOn && { button });
}

const isBeside = (a: Point, b: Point): boolean => Math.hypot(a.x - b.x, a.y - b.y) <= BESIDE;

const isOneOf = (names: readonly string[], button: Pressed): boolean => !!button && names.includes(button.node.name);

function isGift(button: Pressed): boolean {
  let list = isOneOf(GIFTS, button) ? (button?.node ?? null) : null;
  while (list && !list.get(ScrollView)) list = list.parent;
  return !!list || button?.node.name === QUEST;
}

/** Whoever has not seen yet what has come by itself doesn't close it, wherever he has tapped before. */
const closesUnseen = ({ button }: NodeTouch, wnd: Wnd): boolean => wnd.isUnseen && !wnd.isExpected && button?.node.name === 'btn_close';

const isHasty = (touch: NodeTouch, wnd: Wnd): boolean =>
  isBeside(lastTap, touch) && isSoon(touch.time, lastTap.time, restBefore(touch.button, wnd));

/** How long the finger has to rest after its last tap before one beside it is meant for this button (ms). */
function restBefore(button: Pressed, wnd: Wnd): number {
  if (wnd === lastTap.wnd) return isOneOf(BOXES, lastTap.button) && button !== lastTap.button ? UNSEEN_MS : 0;
  if (isOneOf(ARROWS, lastTap.button) && isOneOf(ARROWS, button)) return 0;
  // A window that lets touches through is used together with what lies beneath, once both were seen.
  if (!wnd.isUnseen && (!wnd.wndSwallowTouchEvent || lastTap.wnd?.wndSwallowTouchEvent === false)) return 0;
  // The second of a pair begins so soon after the first has begun.
  if (isGift(button)) return PAIR_MS - (lastTap.time - lastTap.startTime);
  // However long it takes until the window was seen.
  if (wnd.isUnseen) return Infinity;
  if (lastTouch.goesOn && button === lastTouch.button) return RESTLESS_MS;
  if (lastTouch.goesOn && isOneOf(YES, button)) return READING_MS;
  return UNSEEN_MS;
}
