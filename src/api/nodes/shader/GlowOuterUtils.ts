// A glow around the outline of a picture, for as long as the node lives.
import { type Color, Material, type SceneNode } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { drawingOf } from './SimpleShader';

/** What makes the glow of a node breathe. */
const swings = new WeakMap<SceneNode, () => void>();

export class GlowOuterUtils {
  /** Each node gets a copy, for values of its own. */
  static readonly material = Material.named('2d-glow-outer');

  /** Sizes are parts of the picture. With `breathe` the size swings between the least and the largest one. */
  static show(
    node: SceneNode | null | undefined,
    color: Color,
    size: number,
    threshold: number,
    breathe = false,
    periodMs = 0,
    minSize = 0,
    maxSize = 0,
  ): void {
    const drawing = drawingOf(node);
    if (!node || !drawing) return;
    const glow = GlowOuterUtils.material.copy();
    glow.set('glowColor', color);
    glow.set('glowColorSize', size);
    glow.set('glowThreshold', threshold);
    drawing.material = glow;
    const former = swings.get(node);
    if (former) ITimer.clear(node, former);
    if (!breathe) return;
    const msPerUnit = periodMs * 25 * (1 - (maxSize - minSize));
    let current = size;
    let growth = -1;
    const swing = (): void => {
      current += (growth * ITimer.frameDt) / msPerUnit;
      if (current <= minSize || current >= maxSize) {
        growth = current <= minSize ? 1 : -1;
        current = Math.min(Math.max(current, minSize), maxSize);
      }
      glow.set('glowColorSize', current);
    };
    swings.set(node, swing);
    ITimer.frameLoop(1, node, swing);
  }
}
