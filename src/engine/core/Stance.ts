import { Color } from './Color';
import type { Component } from './Component';
import { Matrix } from './Matrix';
import type { SceneNode } from './SceneNode';

const RADIANS = Math.PI / 180;
const local = new Matrix();

/**
 * All that drawing asks of a node in each frame. Nodes come in hundreds of classes, and code that meets them all has to look up
 * each field anew and wrap each fraction into an object; a stance is of one class for all. Only its node changes it.
 */
export class Stance {
  readonly children: SceneNode[] = [];
  components: readonly Component[] = [];
  active = true;
  isValid = true;
  groupIndex = 0;
  lockGroupIndex = false;
  zIndex = 0;
  /** False while the children wait to be sorted. */
  isOrdered = true;

  x = 0;
  y = 0;
  scaleX = 1;
  scaleY = 1;
  angle = 0;
  skewX = 0;
  skewY = 0;
  width = 0;
  height = 0;
  anchorX = 0.5;
  anchorY = 0.5;
  color = Color.WHITE;
  opacity = 255;
  /** With all above it, from 0 to 1; as of the last time that it was drawn. */
  worldOpacity = 1;

  /** Rebuilt when the node has moved, or its parent's was rebuilt since. */
  readonly world = new Matrix();
  hasMoved = true;
  private version = 0;
  private parentVersion = -1;

  /** Nothing of the node, nor of those below it, can be seen. */
  get isHidden(): boolean {
    return !this.active || this.opacity === 0 || this.scaleX === 0 || this.scaleY === 0 || !this.isValid;
  }

  /** Takes over place, size and look. */
  copy(from: Stance): void {
    this.active = from.active;
    this.groupIndex = from.groupIndex;
    this.lockGroupIndex = from.lockGroupIndex;
    this.zIndex = from.zIndex;
    this.x = from.x;
    this.y = from.y;
    this.scaleX = from.scaleX;
    this.scaleY = from.scaleY;
    this.angle = from.angle;
    this.skewX = from.skewX;
    this.skewY = from.skewY;
    this.width = from.width;
    this.height = from.height;
    this.anchorX = from.anchorX;
    this.anchorY = from.anchorY;
    this.color = from.color;
    this.opacity = from.opacity;
  }

  /**
   * For motions: writes what most of them change, as the node's setters do; false for anything else. A setter that is found by a
   * computed name takes each fraction as a new object, and so would an argument.
   */
  move({ key: property, now: value }: { readonly key: string; readonly now: number }): boolean {
    if (!Number.isFinite(value)) return false;
    if (property === 'opacity') {
      this.opacity = Math.min(Math.max(value, 0), 255);
      return true;
    }
    if (property === 'x') this.x = value;
    else if (property === 'y') this.y = value;
    else if (property === 'angle') this.angle = value;
    else if (property === 'scale') this.scaleX = this.scaleY = value;
    else if (property === 'scaleX') this.scaleX = value;
    else if (property === 'scaleY') this.scaleY = value;
    else return false;
    this.hasMoved = true;
    return true;
  }

  /** Brings the world matrix up to date, when the parent's is. */
  follow(parent: Stance): void {
    if (!this.hasMoved && parent.version === this.parentVersion) return;
    this.world.combine(parent.world, this.localMatrix());
    this.hasMoved = false;
    this.parentVersion = parent.version;
    this.version++;
  }

  private localMatrix(): Matrix {
    const { scaleX, scaleY, angle, skewX, skewY } = this;
    const cos = angle === 0 ? 1 : Math.cos(angle * RADIANS);
    const sin = angle === 0 ? 0 : Math.sin(angle * RADIANS);
    const tanX = skewX === 0 ? 0 : Math.tan(skewX * RADIANS);
    const tanY = skewY === 0 ? 0 : Math.tan(skewY * RADIANS);
    local.a = cos * scaleX - sin * scaleY * tanY;
    local.b = sin * scaleX + cos * scaleY * tanY;
    local.c = cos * scaleX * tanX - sin * scaleY;
    local.d = sin * scaleX * tanX + cos * scaleY;
    local.tx = this.x;
    local.ty = this.y;
    return local;
  }
}

/** What a node without a parent stands in. */
export const WORLD = new Stance();
