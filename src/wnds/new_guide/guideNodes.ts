// What screens do for the tutorial: they let it find their nodes, and tell it when one is used.
import { ISync } from '../../api/event/ISync';
import type { SceneNode } from '../../engine';
import { E_SyncEvent, type E_TaskType } from '../../shared/enums';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from './guideEvents';

/**
 * Lessons find the node by this name while it can be seen; `reveal` brings it into view for each lesson that begins to look for
 * it. What comes back tells them that it was used.
 */
export function guideNode(name: string, node: SceneNode, reveal?: () => unknown): () => void {
  let lastAsked = '';
  ISync.on(NEW_GUIDE_FIND_NODE_EVENT, node, (asked, answer) => {
    const isNew = asked !== lastAsked;
    lastAsked = asked;
    if (asked !== name || !node.activeInHierarchy) return;
    if (isNew) reveal?.();
    answer?.(node);
  });
  return () => ISync.dispatch(NEW_GUIDE_CLICK_EVENT, name);
}

/** A node to which the hand leads when the player asks how to do a quest. */
export interface WeakNode {
  readonly node: SceneNode;
  readonly questTypes: readonly E_TaskType[];
  /** What the quest has to be about, in its first parameter. */
  readonly param?: number;
  /** Side of the node from which the hand points, in degrees. */
  readonly angle?: number;
  /** The node is only lit. */
  readonly isWithoutHand?: boolean;
  /** Brings the node into view. */
  readonly reveal?: () => unknown;
}

/** All that are on screen; the later ones lie above. */
export const weakNodes = new Set<WeakNode>();

export function weakNode(node: SceneNode, questTypes: readonly E_TaskType[], more: Omit<WeakNode, 'node' | 'questTypes'> = {}): void {
  const entry = { node, questTypes, ...more };
  weakNodes.add(entry);
  node.on(E_SyncEvent.NodeDestroy, () => weakNodes.delete(entry));
}
