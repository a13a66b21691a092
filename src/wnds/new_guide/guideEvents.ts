// How lessons and screens talk to each other, on the synchronous bus. They know nodes by guide names.
import type { SceneNode } from '../../engine';

/** Who shows the node of this name? Whoever does answers with it, and with what else the lesson should know. */
export const NEW_GUIDE_FIND_NODE_EVENT = 'new_guide_find_node';
/** The awaited node was used. */
export const NEW_GUIDE_CLICK_EVENT = 'new_guide_click';
/** What came of a guided action; or a lesson asks a screen to do something. */
export const NEW_GUIDE_CONTENT_EVENT = 'new_guide_content';

/** The street moves until this shop is in view, and tells when it is. */
export const STREET_EVENT_SCROLL_BUILDING_IN_VIEW = 'STREET_EVENT_SCROLL_BUILDING_IN_VIEW';
export const STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE = 'STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE';

/** The lesson leads to this extension of the overview. */
export const GUIDE_ENTER_OVERVIEW = 'guide_enter_over_view';

/** The page of the shop picks its hero for the lesson anew. */
export const GUIDE_RESET_WORK_HERO = 'guide_reset_work_hero_id';

/** 1: the battle points at the next circle of light, 0: it doesn't, -1: the player has found one. */
export const GUIDE_ENTER_CIRCLE = 'nextStep_FirstPlayLightFormation_guide_enter_circle';

export type AnswerNode = (node: SceneNode | null, extra?: unknown) => void;

declare module '../../api/event/events' {
  interface GameEvents {
    [NEW_GUIDE_FIND_NODE_EVENT]: [name: string, answer?: AnswerNode, param?: unknown];
    [NEW_GUIDE_CLICK_EVENT]: [name: string, ...extra: unknown[]];
    [NEW_GUIDE_CONTENT_EVENT]: [name: string, ...extra: unknown[]];
    [GUIDE_ENTER_OVERVIEW]: [extendType: number];
    [GUIDE_RESET_WORK_HERO]: [];
    [GUIDE_ENTER_CIRCLE]: [state: 1 | 0 | -1];
    [STREET_EVENT_SCROLL_BUILDING_IN_VIEW]: [buildingId: number, fast?: boolean];
    [STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE]: [];
  }
}
