/*
 * Drags a card with one finger: the card stays behind, dimmed, while a copy moves, and the
 * callback runs once the copy is destroyed.
 */
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { type NodeTouch, type Point, type SceneNode, Vector2 } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';

const ABOVE_ALL = 999;

/** A copy of the card follows the finger until it is let go; its place counts in the root's space. */
export function carry(root: SceneNode, card: SceneNode, start: NodeTouch, dropped: (place: Point) => unknown): void {
  // Copied before the card is dimmed, or the copy would be faint too.
  const copy = NodeUtils.instantiate(card);
  const place = new Vector2();
  card.opacity = 90;
  root.addChild(copy, ABOVE_ALL);
  const follow = (finger: Point): void => {
    root.toLocal(finger, place);
    copy.x = place.x;
    copy.y = place.y;
  };
  // A touch that ends without moving drops here.
  follow(start);
  ISync.on(E_SyncEvent.TouchEvent, copy, (event) => {
    const touch = event as NodeTouch;
    if (touch.id !== start.id) return false;
    if (touch.type === 'touch-move') follow(touch);
    // A cancelled touch drops as well, at the place of the last move.
    if (touch.type !== 'touch-end' && touch.type !== 'touch-cancel') return false;
    card.opacity = 255;
    copy.destroy();
    dropped(place);
    return true;
  });
}
