import type { Point, SpriteFrame } from '../../../engine';

/** Where a place of the picture lies in its texture. `across` and `up` are parts of its size, from the lower left. */
export function frameUv({ uv }: SpriteFrame, across: number, up: number, out: Point = { x: 0, y: 0 }): Point {
  out.x = uv[0] + (uv[2] - uv[0]) * across + (uv[4] - uv[0]) * up;
  out.y = uv[1] + (uv[3] - uv[1]) * across + (uv[5] - uv[1]) * up;
  return out;
}
