// Buttons. Any node becomes one by a call: it shows the press, calls back for each phase of a touch, clicks audibly, and
// announces every phase to whoever watches the player's hands. Code that builds its nodes by hand uses the class itself.
import { type NodeTouch, PressButton, type SceneNode, TargetTouch } from '../../../engine';
import { AudioMgr } from '../../audio/AudioMgr';
import { IAsync } from '../../event/IAsync';
import { ITimer } from '../../timer/ITimer';
import type { Callback } from '../../utils/ApiUtils';
import { Handler } from '../../utils/Handler';
import { MyImage } from '../MyImage';

/** Raised on the asynchronous bus for every phase of a touch on a button. */
export const Event_Button_Touch = 'Event_Button_Touch';

export type ButtonPhase = 'start' | 'move' | 'end' | 'cancel' | 'click';
export type OnButton = ((touch: NodeTouch) => unknown) | null | undefined;

declare module '../../event/events' {
  interface GameEvents {
    Event_Button_Touch: [phase: ButtonPhase, node: SceneNode, touch: NodeTouch];
  }
}

const PHASES = ['start', 'move', 'end', 'cancel'] as const;

type Callbacks = { readonly [P in ButtonPhase]: ((touch: NodeTouch) => unknown)[] };

const buttons = new WeakMap<SceneNode, Callbacks>();

export class Button extends MyImage {
  readonly sysButton = this.add(PressButton, { transition: 'none' });

  /** Makes the node a button, or adds callbacks to those that it has. One finger clicks one button: the innermost. */
  static addDefaultListener(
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
    const callbacks = buttons.get(node) ?? install(node, button);
    const added = { click: onClick, start: onStart, move: onMove, end: onEnd, cancel: onCancel };
    for (const phase of [...PHASES, 'click'] as const) {
      const callback = added[phase];
      if (callback) callbacks[phase].push(callback);
    }
  }

  /** Removes all callbacks that were added above, or this one alone. */
  static removeDefaultListener(node: SceneNode, callback?: OnButton): void {
    for (const list of Object.values(buttons.get(node) ?? {}))
      if (!callback) list.length = 0;
      else if (list.includes(callback)) list.splice(list.indexOf(callback), 1);
  }

  /** The same in place of what the node did before: for cells, which are filled again and again. */
  static setDefaultListener(...args: Parameters<typeof Button.addDefaultListener>): void {
    Button.removeDefaultListener(args[0]);
    Button.addDefaultListener(...args);
  }

  static hasClick(node: SceneNode): boolean {
    return !!buttons.get(node)?.click.length || !!node.get(PressButton)?.clicks.length;
  }

  /** Does what a tap on the node does. */
  static click(node: SceneNode): void {
    node.get(PressButton)?.click(new TargetTouch(-1, node, 0, 0, () => []));
  }

  /** Each click calls the method of its owner, as long as that lives. */
  addClickEvent(caller: object, click: Callback, args?: unknown): void {
    const handler = Handler.create(caller, click, args, false);
    this.sysButton.clicks.push(() => handler.run());
  }
}

function install(node: SceneNode, button: PressButton): Callbacks {
  const callbacks: Callbacks = { start: [], move: [], end: [], cancel: [], click: [] };
  buttons.set(node, callbacks);
  // A view may be dragged by its buttons, too: only the press belongs to one of them.
  const run = (phase: ButtonPhase, touch: NodeTouch): void => {
    if (phase === 'click' || touch.button === button) IAsync.dispatch(Event_Button_Touch, phase, node, touch);
    for (const callback of [...callbacks[phase]]) callback(touch);
  };
  for (const phase of PHASES) node.on(`touch-${phase}`, (touch) => run(phase, touch));
  button.listener = {
    get isUsed() {
      return Object.values(callbacks).some((list) => list.length > 0);
    },
    click(touch) {
      AudioMgr.playDefClickTime = ITimer.getFrame();
      run('click', touch);
    },
  };
  return callbacks;
}
