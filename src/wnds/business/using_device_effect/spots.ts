import type { Point } from '../../../engine';
import type { DeviceUse } from './DeviceUse';

/** As wide as a device of one picture is drawn. */
const DRAWN_WIDTH = 252;

/**
 * Places on a device of one picture, one for each seat: so many columns to the lower left and rows to the lower right from the
 * far corner of its ground, and so many units above it.
 */
export const spots =
  (...places: readonly (readonly [col: number, row: number, up: number])[]) =>
  ({ seat, node }: DeviceUse): Point => {
    const [col, row, up] = places[seat % places.length];
    const scale = node.width / DRAWN_WIDTH;
    return { x: (18 + 36 * (row - col)) * scale, y: (126 - 18 * (col + row) + up) * scale };
  };

/** Of those who share a device the later seats are nearer. */
export const bySeat = ({ seat }: DeviceUse): { zIndex: number } => ({ zIndex: 1 + 3 * seat });
