/*
 * Wires the back button of a hall. A click looks up whether a lesson is waiting for it, chooses
 * between closing the hall directly and returning by way of the mansion, then reports to that
 * lesson.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../engine';
import type { E_BIZVenueType } from '../../../shared/enums';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { fill } from '../../kit/fill';
import { GuideLight } from '../../new_guide/GuideLight';
import { guideNode } from '../../new_guide/guideNodes';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { WndMansion } from '../mansion/WndMansion';
import { WndVenue } from './WndVenue';

const LESSON_NODES = ['leave_venue', 'go_to_mansion_for_guide'];

/** Back to the board from which the player came, or to the mansion. */
export class VenueUIBtn_ExitVenue {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'back');
    // Same order as LESSON_NODES, so one index serves for both arrays.
    const reports = LESSON_NODES.map((name) => guideNode(name, button));
    BIZUiLayerUtils.initBackBtnWeakGuide(button);
    fill(button, {
      '': () => {
        // Gives 0 or 1 for a lesson that waits for this button and -1 for none. With -1 there is
        // no entry in reports, and the optional call does nothing.
        const asked = LESSON_NODES.indexOf(GuideLight.listenEventName ?? '');
        const leave = (): void => void WndMgr.close(WndVenue);
        const { fromMonopolyToVenue, isInMonopoly } = MonopolyCommonParam;
        // A lesson that asks for it leads to the mansion.
        if (fromMonopolyToVenue && isInMonopoly && asked < 0) leave();
        else WndMansion.tryToReturn(leave);
        reports[asked]?.(hall);
      },
    });
  }
}
