// Lessons and marks ask a scene to bring something into view. A touch of the player ends the movement.
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { VenueActor } from '../../../data/struct_business';
import { animate, type Motion, SceneNode, Vector2 } from '../../../engine';
import { E_AsyncEvent, E_EDWorldEventType } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { BIZCamera } from '../common/BIZCamera';
import type { BIZBaseLayer } from './BIZBaseLayer';

const SCROLL_MS = 618;

/** In the scene's space; null for what is shown elsewhere. Of several nodes it is their middle. */
function locate(layer: BIZBaseLayer, target: object, nodes: readonly object[] = []): Vector2 | null {
  if (!(target instanceof SceneNode)) {
    // For a bare point `z` is no depth but the type of the venue it lies in.
    const { x, y, z } = target as { x: number; y: number; z: number };
    return z === layer.venueActor.venue.venueType ? new Vector2(x, y) : null;
  }
  // A node in another window has no place in this scene.
  if (!target.isValid || WndMgr.getNodeWnd(target) !== WndMgr.getNodeWnd(layer)) return null;
  // With two or more nodes the target itself is left out of the middle; it only served for the
  // checks above. A single node in the list is ignored in favour of the target.
  const shown = nodes.length > 1 ? nodes.filter((node) => node instanceof SceneNode) : [target];
  const sum = new Vector2();
  for (const node of shown) sum.addSelf(NodeUtils.coverNodePos(node, layer));
  // Nodes at (100, 0) and (300, 40) give (200, 20).
  return sum.mulSelf(1 / shown.length);
}

/**
 * `VenueInMiddle` moves the scene at once, `VenueScrollInMiddle` glides there. The scroll
 * remembers its last target and guide step, so that a weak guide asking repeatedly does not start
 * it over.
 */
export function initPosInView(venue: VenueActor, layer: BIZBaseLayer): void {
  let motion: Motion | null = null;
  let last = new Vector2();
  let lastStep = GuideWeak.guideIndex;

  IAsync.on(E_AsyncEvent.VenueInMiddle, layer, (target, nodes) => {
    const point = locate(layer, target, nodes);
    if (!point) return;
    // Half the way only: whoever is followed keeps moving.
    const to = new Vector2((layer.x - point.x) / 2, (layer.y - point.y) / 2);
    // From x 0 towards a point at 400, repeated calls give -200, -300, -350, unless the clamp
    // holds the scene back earlier.
    BIZCamera.clampInView(venue, to);
    layer.pos(to.x, to.y);
  });

  IAsync.on(E_AsyncEvent.VenueScrollInMiddle, layer, (target, ms = SCROLL_MS, nodes) => {
    const point = locate(layer, target, nodes);
    if (!point) return;
    // Offsets of 0.4 and 0.5 add up to 0.9 and still count as the same place. Outside a weak guide
    // even the same place is scrolled to again.
    const isSame = GuideWeak.guideIndex === lastStep && Math.abs(point.x - last.x) + Math.abs(point.y - last.y) < 1;
    if (GuideWeak.inGuide && isSame) return;
    lastStep = GuideWeak.guideIndex;
    last = point;
    // A copy, because the two calls below change it in place while `last` has to keep the target
    // itself.
    const to = new Vector2(point.x, point.y);
    BIZCamera.getInMiddleOffset(venue, to);
    BIZCamera.clampInView(venue, to);
    // Otherwise two motions would pull at the same scene.
    motion?.stop();
    const end = (): void => {
      motion = null;
      // The same place may now be asked for again, as long as the current guide step is not 0
      // itself.
      lastStep = 0;
    };
    motion = animate(layer, [{ to: { x: to.x, y: to.y }, in: ms / 1000 }, end]);
  });

  const stop = (): void => {
    // During a lesson the scroll runs to its end, whatever the player touches.
    if (!GuideMain.guideState.inGuide) motion?.stop();
  };
  for (const touch of [E_EDWorldEventType.TouchStart, E_EDWorldEventType.TouchMove]) venue.useEvent().on(touch, layer, stop);
}
