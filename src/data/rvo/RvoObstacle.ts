import type { RvoVector2 } from './RvoVector2';

/** A corner of an obstacle's outline; its edge leads to the next corner. */
export interface RvoObstacle {
  point_: RvoVector2;
  next_: RvoObstacle;
  previous_: RvoObstacle;
  convex_: boolean;
  /** Towards the next corner, of length 1. */
  direction_: RvoVector2;
  id_: number;
}
