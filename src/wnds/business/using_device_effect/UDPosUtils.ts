// Where customers sit and stand on devices whose shape changes with their level: x and y for each seat, from the device's anchor.
import type { Point } from '../../../engine';

const seats =
  (...levels: readonly (readonly number[])[]) =>
  (level: number, seat = 0): Point => ({ x: levels[level - 1]?.[2 * seat] ?? 0, y: levels[level - 1]?.[2 * seat + 1] ?? 0 });

/** The heights at which the far and the near half of the scanner's ring rest. */
export const SCANNER_RINGS = [86.016, 55.44];

export const UDPosUtils = {
  getFHSofaPos: seats(
    [-30, 115, 55, 65, -65, 110, 60, 45],
    [-75, 120, 65, 50, -75, 110, 25, 70],
    [-65, 115, 45, 55, -50, 110, 45, 55],
    [-50, 95, 25, 55, -35, 120, 25, 85],
    [-55, 110, 20, 70, -55, 80, 75, 35],
    [-60, 115, 50, 55, -55, 95, 70, 50],
    [25, 50, -50, 100, -65, 110, 75, 55],
  ),
  getFHVipSofa: seats(
    [-30, 85, 10, 65],
    [-25, 65, 15, 45],
    [-30, 70, 5, 55],
    [-40, 85, 5, 65],
    [-35, 50, 15, 20],
    [-20, 80, 15, 60],
    [-30, 85, 20, 65],
  ),
  getPowerStrengthenPos: seats([-10, 85], [0, 68], [-2, 68], [2, 70], [2, 80], [25, 70]),
  getFlamePracticePos: seats([-40, 100], [-30, 100], [-45, 105], [-45, 110], [-70, 90], [0, 110]),
  getIcePracticePos: seats(
    [70, 175, -65, 85],
    [105, 180, -55, 90],
    [80, 180, -45, 100],
    [85, 210, -65, 125],
    [90, 180, -70, 90],
    [75, 175, -90, 85],
  ),
  getTransformGlowPos: seats([-20, 70], [-20, 70], [-27, 65], [-35, 80], [-35, 75], [-25, 85]),
  getShockPos: seats([50, 230], [90, 210], [65, 230], [62, 200], [50, 230], [50, 230]),
  getAcupuncturePos: (level: number): Point => (level === 5 ? { x: -55, y: -70 } : { x: -50, y: -90 }),
  getMassageChairPos: (level: number, height: number): Point => seats([12, 55], [0, 1.25 * height], [8, 60], [-7, 80], [3, 76])(level),
};
