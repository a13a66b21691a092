// Badges of cases.
import { CDEventBase } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZEventStatus, E_RedPointType as K } from '../../shared/enums';
import { CEEventHouseLevel } from '../../shared/excel_extend/customerEvent';
import { CEAgentLevel } from '../../shared/excel_extend/hero';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { addRedPointRules, affordable, heroIds, oneOrAny } from '../utils/red_point/rules';

const LEAST_EVENT_GRADE = 3;

addRedPointRules({
  [K.eventsRoomCanUpgrade](player) {
    const { level, experience } = player.eventMgr;
    const next = CEEventHouseLevel.eventHouseLevel.get(level + 1);
    const needed = CEEventHouseLevel.eventHouseLevelNeedExp.get(level + 1) ?? Infinity;
    return !!next && experience >= needed && affordable(player, next.needItem.slice(0, 1), next.needNum);
  },
  [K.eventsAgentCanReceiveReward]: oneOrAny(heroIds, ({ heroMgr }, heroId) => {
    const { experience = 0, receivedLevelReward = 0 } = heroMgr.getHero(heroId)?.heroAgent ?? {};
    return (CEAgentLevel.getLevelByExp(experience) ?? 1) > Math.max(receivedLevelReward, 1);
  }),
});

/** An event worth a look waits, and a hero is free for it. */
export const isEventCanHandle = (player: Player): boolean =>
  SDEvent.getUndeployHeroList(player).length > 0 &&
  player.eventMgr.getEventValues().some((event) => {
    const isOpen = SDEvent.getEventStatus(event, player) === E_BIZEventStatus.NotDeal;
    return isOpen && (CDEventBase.getData(event.eventId)?.grade ?? 0) >= LEAST_EVENT_GRADE;
  });
