// Long lists have cells only for what is in view. What the tutorial wants to point at is brought there.

import { ISync } from '../../api/event/ISync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import type { SceneNode } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../new_guide/guideEvents';

/** When a lesson first looks for a cell of this name, the list scrolls to it and stays there. */
export function revealForLesson(list: SceneNode, name: string, indexOf: (param: unknown) => number): void {
  ISync.on(NEW_GUIDE_FIND_NODE_EVENT, list, (asked, _answer, param) => {
    const index = asked === name ? indexOf(param) : -1;
    const view = ScrollViewUtils.find(list);
    if (index < 0 || !view) return false;
    // The stage before may still hold the list.
    ISync.dispatch(E_SyncEvent.GuideScrollViewResetCheck);
    ScrollViewUtils.scrollItemInVisible(view, index);
    GuideLight.whenStopCanNotScroll(view);
    return true;
  });
}

/** While the hand leads to such a quest, the list scrolls to the item that serves it; without one (-1) the hand gives up. */
export function revealForQuest(list: SceneNode, questTypes: readonly number[], index: number): void {
  if (!questTypes.includes(GuideWeak.quest?.questType ?? 0)) return;
  if (index < 0) GuideWeak.giveUp();
  else ScrollViewUtils.scrollItemInVisible(list, index);
}
