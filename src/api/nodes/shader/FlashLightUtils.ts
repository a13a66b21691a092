// A band of light that sweeps over a picture.
import { type Color, Material, type SceneNode, Vector2 } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { drawingOf, SimpleShader } from './SimpleShader';

/** Ends the band that runs over a node. */
const ends = new WeakMap<SceneNode, () => void>();

export class FlashLightUtils {
  /** Each node gets a copy, for values of its own. */
  static readonly material = Material.named('2d-flash-light');

  /**
   * The angle in degrees, the width as a part of the picture. A sweep takes `periodMs`, between two there is a pause; `times` below 0
   * means for ever. Afterwards the node looks as before, or with `restore` plain.
   */
  static show(
    node: SceneNode | null | undefined,
    color: Color | null,
    angle: number,
    width: number,
    periodMs: number,
    times: number,
    pauseMs: number,
    restore = false,
  ): void {
    const drawing = drawingOf(node);
    if (!node || !drawing) return;
    ends.get(node)?.();
    const own = drawing.material;
    const light = FlashLightUtils.material.copy();
    const center = new Vector2();
    const values = { lightAngle: angle, lightWidth: width, lightCenterPoint: center, ...(color && { lightColor: color }) };
    for (const [name, value] of Object.entries(values)) light.set(name, value);
    drawing.material = light;

    const cycle = periodMs + Math.max(pauseMs, 0);
    const last = times < 0 ? Infinity : (Math.max(times, 1) - 1) * cycle + periodMs;
    let time = 0;
    const move = (): void => {
      time += ITimer.frameDt;
      // Beyond 1, in the pause, it has left the picture.
      const place = (time % cycle) / periodMs;
      if (time < last) center.set(place, place);
      else end();
    };
    const end = (): void => {
      ITimer.clear(node, move);
      ends.delete(node);
      // Whoever gave it another look meanwhile keeps it.
      if (drawing.material !== light) return;
      if (restore) SimpleShader.recoverMaterial(node);
      else drawing.material = own;
    };
    ends.set(node, end);
    ITimer.frameLoop(1, node, move);
  }
}
