// What makes any node a button: the pressed look, callbacks for each phase of a touch, the click sound, and the
// announcement of every phase to whoever watches the player's hands.
import { type NodeTouch, PressButton, type SceneNode } from '../../../engine';
import { AudioMgr } from '../../audio/AudioMgr';
import { IAsync } from '../../event/IAsync';
import { ITimer } from '../../timer/ITimer';

/** Raised on the asynchronous bus for every phase of a touch on a button. */
export const Event_Button_Touch = 'Event_Button_Touch';

export type ButtonPhase = 'start' | 'move' | 'end' | 'cancel' | 'click';
export type OnButton = ((touch: NodeTouch) => unknown) | null | undefined;

declare module '../../event/events' {
  interface GameEvents {
    Event_Button_Touch: [phase: ButtonPhase, node: SceneNode, touch: NodeTouch];
  }
}

const MARK = '~def_button_listen_added~';
const PHASES = ['start', 'move', 'end', 'cancel'] as const;

type Callbacks = { readonly [P in ButtonPhase]: ((touch: NodeTouch) => unknown)[] };

const callbacksOf = (node: SceneNode): Callbacks | undefined => node.bag[MARK] as Callbacks | undefined;

/** Adds callbacks to those that the node has. */
export function addDefaultListener(
  node: SceneNode,
  onClick?: OnButton,
  transition: PressButton['transition'] = 'scale',
  onStart?: OnButton,
  onMove?: OnButton,
  onEnd?: OnButton,
  onCancel?: OnButton,
): void {
  const button = node.get(PressButton) ?? node.add(PressButton);
  button.transition = transition;
  const callbacks = callbacksOf(node) ?? install(node, button);
  const added = { click: onClick, start: onStart, move: onMove, end: onEnd, cancel: onCancel };
  for (const phase of [...PHASES, 'click'] as const) {
    const callback = added[phase];
    if (callback) callbacks[phase].push(callback);
  }
}

/** Removes all callbacks that were added above. */
export function removeDefaultListener(node: SceneNode): void {
  const callbacks = callbacksOf(node);
  if (callbacks) for (const list of Object.values(callbacks)) list.length = 0;
}

function install(node: SceneNode, button: PressButton): Callbacks {
  const callbacks: Callbacks = { start: [], move: [], end: [], cancel: [], click: [] };
  node.bag[MARK] = callbacks;
  const run = (phase: ButtonPhase, touch: NodeTouch): void => {
    IAsync.dispatch(Event_Button_Touch, phase, node, touch);
    for (const callback of [...callbacks[phase]]) callback(touch);
  };
  for (const phase of PHASES) node.on(`touch-${phase}`, (touch) => run(phase, touch));
  node.on('touch-end', (touch) => {
    if (!touch.isClick || !button.interactable || !button.enabled || !node.isValid) return;
    AudioMgr.playDefClickTime = ITimer.getFrame();
    run('click', touch);
  });
  return callbacks;
}
