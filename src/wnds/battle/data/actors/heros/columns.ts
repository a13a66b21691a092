import { MathUtils } from '../../../../../api/math/MathUtils';
import type { SBDActor, SBDWarnZone } from '../../../../../data/struct_battle';
import { openZone, setRect } from '../../utils/effects';
import { radians } from '../../utils/params';

const UP = radians(90);

/** Opens an upright zone at a hero's feet, from where it will run in this direction. */
export function openColumn(
  hero: SBDActor,
  column: { dx: number; dy: number },
  degrees: number,
  width: number,
  height: number,
  zone?: SBDWarnZone,
): SBDWarnZone {
  const { world, x, y, halfWidth, halfHeight } = hero;
  column.dx = MathUtils.cosAngle(degrees);
  column.dy = MathUtils.sinAngle(degrees);
  const opened = openZone(world, { x: x + column.dx * halfWidth, y: y - halfHeight }, UP, zone);
  setRect(world, opened, height, width);
  return opened;
}
