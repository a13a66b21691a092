// The button of a hall's components.
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../engine';
import { E_BIZVenueType, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { weakNode } from '../../new_guide/guideNodes';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { COMPONENT_QUESTS } from './components';
import { WndMiningComponentUpgrade } from './mining/WndMiningComponentUpgrade';
import { showHallPicture } from './VenueUIBtn_SmallGame';
import { WndVenueComponentUpgrade } from './WndVenueComponentUpgrade';

export class VenueUIBtn_Component {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'component');
    showHallPicture(button, hall);
    // The mine has a window of its own, which needs no hall; the other halls share one and have to
    // name theirs.
    const isMine = hall === E_BIZVenueType.AbilityChamber;
    Button.addDefaultListener(button, () => (isMine ? WndMiningComponentUpgrade.open() : WndVenueComponentUpgrade.open(hall)));
    // The fight hall's button goes without a red point.
    if (hall !== E_BIZVenueType.FightHall) RedPointUtils.setRedPoint(button, [[E_RedPointType.venueComponentCanUpgrade, hall]]);
    // Only the mine's button is also pointed out for this quest, on top of the common ones below.
    if (isMine) weakNode(button, [E_TaskType.AbilityGetResCount]);
    // The same quests are registered for the button of each hall, so the hall goes along to tell
    // them apart.
    weakNode(button, COMPONENT_QUESTS, { param: hall });
  }
}
