import type { Component } from './Component';
import type { NodeTouch } from './NodeTouch';
import type { SceneNode } from './SceneNode';
import { Signal } from './Signal';

/** Where game code takes part in what the engine does with every node, text and picture. */
export const hooks = {
  /** A node is destroyed; its children and components went before, its own listeners still hear. */
  nodeEnd: new Signal<[node: SceneNode]>(),
  componentEnd: new Signal<[component: Component]>(),
  /** A node came to a new parent; not on removal. */
  parentChange: new Signal<[node: SceneNode, parent: SceneNode]>(),
  /** `gray` or `flashingWhite` was set to another value. */
  look: new Signal<[node: SceneNode]>(),
  /** Before a touch goes to its target. */
  touch: new Signal<[event: NodeTouch]>(),
  /** The life of labels and rich texts; `textLayout` comes before a `layout()` that code asked for. */
  textStart: new Signal<[text: Component]>(),
  textEnd: new Signal<[text: Component]>(),
  textShow: new Signal<[text: Component]>(),
  textHide: new Signal<[text: Component]>(),
  textLayout: new Signal<[text: Component]>(),
  spriteStart: new Signal<[sprite: Component]>(),
  spriteEnd: new Signal<[sprite: Component]>(),
};
