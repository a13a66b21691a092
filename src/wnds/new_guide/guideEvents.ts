// How lessons and screens talk to each other, on the synchronous bus. They know nodes by guide names.
import type { SceneNode } from '../../engine';

/** Who shows the node of this name? Whoever does answers with it, and with what else the lesson should know. */
export const NEW_GUIDE_FIND_NODE_EVENT = 'new_guide_find_node';
/** The awaited node was used. */
export const NEW_GUIDE_CLICK_EVENT = 'new_guide_click';
/** What came of a guided action; or a lesson asks a screen to do something. */
export const NEW_GUIDE_CONTENT_EVENT = 'new_guide_content';

export type AnswerNode = (node: SceneNode | null, extra?: unknown) => void;

declare module '../../api/event/events' {
  interface GameEvents {
    [NEW_GUIDE_FIND_NODE_EVENT]: [name: string, answer?: AnswerNode, param?: unknown];
    [NEW_GUIDE_CLICK_EVENT]: [name: string, ...extra: unknown[]];
    [NEW_GUIDE_CONTENT_EVENT]: [name: string, ...extra: unknown[]];
  }
}
