// The desk before the mansion, where the manager sees to extensions and bonuses.
import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../engine';
import { E_RedPointType, E_SyncEvent, E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { showInMiddle } from './doors';

export function showDesk(map: SceneNode): void {
  const desk = NodeUtils.need(map, 'accredited_desk');
  const reveal = (): void => showInMiddle(desk);
  const report = guideNode('enter_venue_overview', desk, reveal);
  fill(desk, {
    '': () => {
      pages.venueOverview.open(0, 0);
      report();
    },
  });
  weakNode(desk, [E_TaskType.UnlockVenue, E_TaskType.ExpendBuilding, E_TaskType.ManagePrivilege], { reveal });
  RedPointUtils.setRedPoint(desk, [[E_RedPointType.VenueOverviewCanExtend], [E_RedPointType.VenueOverviewCanUpgrade]]);
  ISync.on(E_SyncEvent.GetAccreditedDeskPosNode, desk, (answer) => void answer.push(desk));
}
