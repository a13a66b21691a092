import type { Color } from '../core/Color';
import { Component } from '../core/Component';
import { registerComponent, type SettingKind } from '../core/settings';
import { type Point, Vector2 } from '../core/Vector2';
import type { Box } from './Box';
import { display } from './Display';
import type { RenderTexture } from './RenderTexture';

/** Shows the visible area around its node: the nodes of some render groups, on the screen or in a texture. */
export class Camera extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { depth: 'number', groups: 'numbers', clear: 'color' };

  private static readonly shown: Camera[] = [];
  groups: number[] = [0];
  target: RenderTexture | null = null;
  /** Fills the screen before this camera draws; a texture is always emptied. */
  clear: Color | null = null;
  private order = -1;

  /** The enabled cameras in the order in which they draw. */
  static get all(): readonly Camera[] {
    return Camera.shown;
  }

  /** Lower ones draw first. */
  get depth(): number {
    return this.order;
  }

  set depth(depth: number) {
    if (Number.isNaN(depth)) return;
    this.order = depth;
    Camera.shown.sort((a, b) => a.order - b.order);
  }

  override onShow(): void {
    Camera.shown.push(this);
    Camera.shown.sort((a, b) => a.order - b.order);
  }

  override onHide(): void {
    Camera.shown.splice(Camera.shown.indexOf(this), 1);
  }

  /** The part of the world that it shows. */
  look(out: Box): Box {
    const { tx, ty } = this.node.worldMatrix;
    out.left = tx - display.width / 2;
    out.bottom = ty - display.height / 2;
    out.right = out.left + display.width;
    out.top = out.bottom + display.height;
    return out;
  }

  /** From design units on the screen, counted from its lower left corner. */
  toWorld({ x, y }: Point, out: Vector2 = new Vector2()): Vector2 {
    const { tx, ty } = this.node.worldMatrix;
    return out.set(x + tx - display.width / 2, y + ty - display.height / 2);
  }
}

registerComponent('Camera', Camera, { word: 'camera' });
