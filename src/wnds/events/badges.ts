// Badges of cases.

import { CDEventBase } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZEventStatus, E_RedPointType as K } from '../../shared/enums';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { isOpenTo, priceOfEventHouseLevel } from '../../shared/server_data/terms';
import { addRedPointRules, heroIds, oneOrAny } from '../utils/red_point/rules';

/**
 * Cases below this grade raise no notice. A case without a row in the table counts as grade 0 and
 * so falls below it too.
 */
const LEAST_EVENT_GRADE = 3;

addRedPointRules({
  [K.eventsRoomCanUpgrade]: (player) => isOpenTo(player, priceOfEventHouseLevel(player)),
  [K.eventsAgentCanReceiveReward]: oneOrAny(heroIds, (player, heroId) => !!SDEvent.getAgentReward(player, heroId)),
  // One finished case is enough, since `some` stops at the first that is in the status
  // DealComplete.
  [K.eventsRewardCanReceive]: (player) =>
    player.eventMgr.getEventValues().some((event) => SDEvent.getEventStatus(event, player) === E_BIZEventStatus.DealComplete),
});

/** An event worth a look waits, and a hero is free for it. */
export const isEventCanHandle = (player: Player): boolean =>
  SDEvent.getUndeployHeroList(player).length > 0 &&
  player.eventMgr.getEventValues().some((event) => {
    // Both conditions must hold for the same case: an open one of grade 3 counts, while an open
    // one of grade 2 beside a grade 5 already dealt with doesn't.
    const isOpen = SDEvent.getEventStatus(event, player) === E_BIZEventStatus.NotDeal;
    return isOpen && (CDEventBase.getData(event.eventId)?.grade ?? 0) >= LEAST_EVENT_GRADE;
  });
