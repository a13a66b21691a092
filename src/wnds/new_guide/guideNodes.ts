// What screens do for the tutorial: they let it find their nodes, and tell it when one is used.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { CDMainQuest } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { GuideMain } from './GuideMain';
import { type AnswerNode, NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from './guideEvents';

interface Named {
  readonly node: SceneNode;
  /** What it is about, where several nodes share a name, or what the lesson should know of it. Cells of lists tell it when asked. */
  readonly param: unknown;
  readonly reveal: (() => unknown) | undefined;
}

/** Nodes on screen by guide name, the latest last. */
const named = new Map<string, Named[]>();
let lastFound: Named | undefined;

type Extra = [a?: unknown, b?: unknown];

/**
 * Lessons find the node by this name while it can be seen; `reveal` brings it into view for each lesson that begins to look for
 * it. What comes back tells them that it was used, and what else they should know.
 */
export function guideNode(name: string, node: SceneNode, reveal?: () => unknown, param?: unknown): (...extra: Extra) => void {
  const entry = { node, param, reveal };
  const nodes = named.get(name) ?? [];
  nodes.push(entry);
  named.set(name, nodes);
  watch(node);
  return (...extra) => ISync.dispatch(NEW_GUIDE_CLICK_EVENT, name, ...extra);
}

const paramOf = ({ param }: Named): unknown => (typeof param === 'function' ? param() : param);

const watched = new WeakSet<SceneNode>();

function watch(node: SceneNode): void {
  if (!watched.has(node)) node.on(E_SyncEvent.NodeDestroy, () => unname(node));
  watched.add(node);
}

/** For cells that show something else from now on: they, and what is in them, lose the names and quests that they had. */
export function unname(root: SceneNode): void {
  const isThere = ({ node }: { readonly node: SceneNode }): boolean => !NodeUtils.isChildOf(node, root);
  for (const [name, nodes] of named) named.set(name, nodes.filter(isThere));
  for (const entry of weakNodes) if (!isThere(entry)) weakNodes.delete(entry);
}

const find = (name: string, param?: unknown): Named | undefined =>
  named.get(name)?.findLast((one) => one.node.activeInHierarchy && (param === undefined || paramOf(one) === param));

/** Whether the player has such a node before him. */
export function isNodeShown(name: string): boolean {
  const found = find(name);
  return !!found && !GuideMain.isCovered(found.node);
}

function answer(name: string, tell?: AnswerNode, param?: unknown): void {
  const found = find(name, param);
  // In a screen that was built anew it lies where it was at first.
  const isNew = found !== lastFound;
  lastFound = found;
  if (!found) return;
  if (isNew) found.reveal?.();
  tell?.(found.node, paramOf(found));
}

ISync.on(NEW_GUIDE_FIND_NODE_EVENT, guideNode, answer);

/** A node to which the hand leads when the player asks how to do a quest. */
export interface WeakNode {
  readonly node: SceneNode;
  /** Kinds of quests that it serves, client guides as negative numbers; none for the way back to the mansion. */
  readonly questTypes: readonly number[];
  /** What the quest has to be about, in its first parameter. */
  readonly param?: number;
  /** It serves the quest only while this holds. */
  readonly test?: () => boolean;
  /** Side of the node from which the hand points, in degrees. */
  readonly angle?: number;
  /** The hand lies beside the node. */
  readonly outside?: boolean;
  /** Size of the hand, where the usual one is too large. */
  readonly handScale?: number;
  /** Whether the hand comes with its light; unless said, it does on buttons. */
  readonly hasHandLight?: boolean;
  /** The node is only lit. */
  readonly isWithoutHand?: boolean;
  /** Brings the node into view. */
  readonly reveal?: () => unknown;
}

export const servesQuest = ({ questTypes, param, test }: WeakNode, quest: CDMainQuest): boolean =>
  questTypes.includes(quest.questType) && (param === undefined || param === quest.param[0]) && (test?.() ?? true);

/** All that are on screen; the later ones lie above. */
export const weakNodes = new Set<WeakNode>();

export function weakNode(node: SceneNode, questTypes: readonly number[], more: Omit<WeakNode, 'node' | 'questTypes'> = {}): void {
  const entry = { node, questTypes, ...more };
  weakNodes.add(entry);
  watch(node);
}

/** Where a screen leads back to the mansion: the hand points at it when the quest goes on there. */
export const wayToMansion = (node: SceneNode): void => weakNode(node, []);
