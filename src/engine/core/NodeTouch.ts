import type { Component } from './Component';
import type { SceneNode } from './SceneNode';

export const TOUCH_EVENTS = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'] as const;
export const MOUSE_EVENTS = ['mouse-down', 'mouse-move', 'mouse-up', 'mouse-enter', 'mouse-leave', 'wheel'] as const;
export const POINTER_EVENTS = [...TOUCH_EVENTS, ...MOUSE_EVENTS];

export type TouchType = (typeof TOUCH_EVENTS)[number];
export type MouseType = (typeof MOUSE_EVENTS)[number];

/** One event of one finger on its way through the nodes. All places are in world space. */
export interface NodeTouch {
  readonly type: TouchType;
  readonly id: number;
  getID(): number;
  /** The node that the touch belongs to. */
  readonly target: SceneNode;
  /** The node whose listeners run now. */
  readonly currentTarget: SceneNode;
  readonly x: number;
  readonly y: number;
  readonly startX: number;
  readonly startY: number;
  readonly dx: number;
  readonly dy: number;
  /** Milliseconds since what the finger did before. */
  readonly ms: number;
  /** When the player did it, and when he put the finger down. After a long frame the program hears of it late. */
  readonly time: number;
  readonly startTime: number;
  /** All held touches of the same target, by id. Only the one that this event is about has moved. */
  readonly touches: readonly NodeTouch[];
  /** A finger lifted inside the node's box that has not scrolled a view. */
  readonly isClick: boolean;
  /** What the finger presses: this alone shows it and clicks. */
  readonly button: Component | null;
  /** Whether lifting the finger may tap something. */
  readonly mayTap: boolean;
  /** From now on the finger only drags. */
  onlyDrag(): void;
  /** Ends the delivery after the current node. */
  stop(): void;
}

export interface NodeMouse {
  readonly type: MouseType;
  readonly target: SceneNode;
  readonly x: number;
  readonly y: number;
  /** 0 left, 1 middle, 2 right. */
  readonly button: number;
  /** Turns of the wheel, positive upwards; a trackpad tells parts of one. */
  readonly delta: number;
}
