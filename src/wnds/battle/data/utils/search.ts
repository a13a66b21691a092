import { QTBound } from '../../../../api/packages/collision/QuadTree';
import type { ActorFilter, SBDActor } from '../../../../data/struct_battle';
import { type ActorMap, BDCollision } from './BDCollision';

const view = QTBound.create();

/** Lends a result map for a search. */
export function search<T>(use: (found: ActorMap) => T): T {
  const found = BDCollision.getActorMap();
  try {
    return use(found);
  } finally {
    BDCollision.recoverActorMap(found);
  }
}

/** Everybody in view, or within its edge. */
export function searchView(by: SBDActor, filter: ActorFilter, found: ActorMap, edge = 0): ActorMap {
  const { viewCenterX, viewCenterY, halfViewWidth, halfViewHeight } = by.world;
  return BDCollision.retrieve(by, view.setTo(viewCenterX, viewCenterY, halfViewWidth - edge, halfViewHeight - edge), filter, found);
}

/**
 * Searches areas of growing size until one holds enough actors, or the next would not be smaller than `limit`. Returns the size
 * at which it stopped; `found` holds what the last area did.
 */
export function widen(
  found: ActorMap,
  from: number,
  step: number,
  limit: number,
  enough: number,
  query: (size: number) => unknown,
): number {
  let size = from;
  for (; size < limit; size += step) {
    found.clear();
    query(size);
    if (found.size() >= enough) break;
  }
  return size;
}
