// Where the manager sees to his house: the desk before it, for extensions and bonuses, and the sign with its rating.
import { ISync } from '../../../api/event/ISync';
import { FlashLightUtils } from '../../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import { Business, OverviewMgr, Venue } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BIZVenueType, E_ExtendBuilding, E_RedPointType, E_SyncEvent, E_TaskType } from '../../../shared/enums';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { showSign, WndBusinessRank } from '../rank/WndBusinessRank';
import { showInMiddle } from './doors';

/** The rating of the house on its front. Before the first hall and the plaza there is none. */
export function showRating(map: SceneNode): void {
  const box = NodeUtils.need(map, 'game_sign');
  const reveal = (): void => showInMiddle(box);
  const report = guideNode('enter_business_rank', box, reveal);
  weakNode(box, [E_TaskType.BusinessLevel], { reveal });
  fill(box, {
    '': () => {
      WndBusinessRank.open();
      report();
    },
  });
  // Below any level, so the first pass always draws the sign.
  let before = -1;
  const show = (): void => {
    const { business, overviewMgr } = MyServer.sdPlayer;
    // Both are needed: the fighting hall open and at least one extension of the plaza.
    const isRated =
      SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.FightHall) && overviewMgr.getExpansionLog(E_ExtendBuilding.Plaza) > 0;
    const level = isRated ? business.level : 0;
    // Three kinds of data call this, often without a new level; drawing again would be wasted.
    if (level === before) return;
    // The light marks a rise that the player witnesses. From -1 to 5 is the first drawing and
    // stays dark, 5 to 6 flashes, and so does 0 to 1, when the house gets its first rating.
    const hasRisen = before >= 0 && level > before;
    before = level;
    showSign(box, level, 1, (sign) => hasRisen && FlashLightUtils.show(sign, null, 60, 0.18, 1000, 2, 200));
  };
  follow(box, show, Business, Venue, OverviewMgr);
}

/**
 * Makes the desk a button for the overview, a target for the tutorial and for three kinds of
 * tasks, and the bearer of two red points.
 */
export function showDesk(map: SceneNode): void {
  const desk = NodeUtils.need(map, 'accredited_desk');
  const reveal = (): void => showInMiddle(desk);
  const report = guideNode('enter_venue_overview', desk, reveal);
  fill(desk, {
    '': () => {
      pages.venueOverview.open(0, 0);
      // Reported after the page has been opened, so the tutorial goes on with the overview already
      // requested.
      report();
    },
  });
  weakNode(desk, [E_TaskType.UnlockVenue, E_TaskType.ExpendBuilding, E_TaskType.ManagePrivilege], { reveal });
  RedPointUtils.setRedPoint(desk, [[E_RedPointType.VenueOverviewCanExtend], [E_RedPointType.VenueOverviewCanUpgrade]]);
  // The asker hands in an array and reads the desk from it after the event; void keeps the new
  // length from becoming the listener's result.
  ISync.on(E_SyncEvent.GetAccreditedDeskPosNode, desk, (answer) => void answer.push(desk));
}
