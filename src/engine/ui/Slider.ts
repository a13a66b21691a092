import { Component } from '../core/Component';
import { type EventLink, runLinks } from '../core/links';
import type { NodeTouch } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Vector2 } from '../core/Vector2';
import { Blocker } from './Blocker';
import { watched } from './watched';

const place = new Vector2();

/** A handle that the player moves along the node: to the right, or upwards when the node is higher than wide. */
export class Slider extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { value: 'number', handle: 'node', changes: 'links' };

  /** From 0 to 1. */
  declare value: number;
  declare handle: SceneNode | null;
  /** Called with the new value when the player changes it. */
  changes: EventLink[] = [];

  override onLoad(): void {
    const { node } = this;
    node.on('touch-start', this.follow, this);
    node.on('touch-move', this.follow, this);
    // At both ends half of it lies outside the node, which hears of touches on its parts.
    this.handle?.add(Blocker);
  }

  /** A list around the slider must not scroll instead. */
  override takesDrag(): boolean {
    return true;
  }

  override onBoxChange(): void {
    this.moveHandle();
  }

  moveHandle(): void {
    const { node, handle } = this;
    this.value = Math.min(Math.max(this.value, 0), 1);
    if (!handle) return;
    if (node.width >= node.height) handle.x = (this.value - node.anchorX) * node.width;
    else handle.y = (this.value - node.anchorY) * node.height;
  }

  private follow(touch: NodeTouch): void {
    if (!this.isShown) return;
    const { node, value } = this;
    const { x, y } = node.toLocal(touch, place);
    this.value = node.width >= node.height ? x / (node.width || 1) + node.anchorX : y / node.height + node.anchorY;
    if (this.value !== value) runLinks(this.changes, this.value);
  }
}

watched(Slider, { value: 0, handle: null }, (slider) => slider.moveHandle());
registerComponent('Slider', Slider, { word: 'slider' });
