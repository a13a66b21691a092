// Customers bring cases to the event house; heroes solve them.
import { MathUtils } from '../../src/api/math/MathUtils';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDConstant, CDCustomer, CDEventBase, CDHeroBase } from '../../src/data/excel';
import { Event, type Player } from '../../src/data/struct';
import {
  E_BIZCustomerType,
  E_BIZEventGrade,
  E_BIZEventResult,
  E_BIZEventStatus,
  E_BuyItemType,
  E_ConstantParam,
  E_GameFeature,
  E_MessageSenderType,
  E_MessageType,
  E_MsgCode,
  E_ResId,
  E_TaskType,
} from '../../src/shared/enums';
import { CEEventGrade, CEEventHouseLevel } from '../../src/shared/excel_extend/customerEvent';
import { SDEvent } from '../../src/shared/server_data/SDEvent';
import { priceOfEventHouseLevel } from '../../src/shared/server_data/terms';
import { countDeed } from '../deeds';
import { grantItems, pay, spend } from '../goods';
import { serve } from '../serve';
import { useNextItem } from './counters';
import { raiseFavor } from './customers';
import { sendMessage } from './messages';

const { Success, ParamError, DataNotFound, ConditionNotMet } = E_MsgCode;
const { CLevel, BLevel, ALevel, SLevel } = E_BIZEventResult;
const USUAL_FAVOR = 10;

/**
 * A case of a drawn grade; after enough of them one of a high grade is sure. Of those that the customer may bring it is one
 * that is not in the house yet, nor has just left it.
 */
function newCase(player: Player, customerId: number, gone: readonly number[] = []): void {
  const { eventMgr } = player;
  // A level of 0 means a house that has not been set up yet, and it must become 1 before the table
  // of levels is read.
  eventMgr.level ||= 1;
  const grades = CEEventGrade.weightMap.getKeys();
  const weights = SDEvent.calcEventWeight(player, grades, CEEventGrade.weightMap.getValues()) ?? [];
  // The count includes the case being made: if the level asks for 10, the tenth case since the
  // last high one is sure. A level without a row gives Infinity, so there is no guarantee.
  const isSure = ++eventMgr.createCount >= (CEEventHouseLevel.eventHouseLevel.get(eventMgr.level)?.expertEventNeednum ?? Infinity);
  const grade = isSure ? E_BIZEventGrade.Orange : (MathUtils.getRandomKeyByWeight(grades, weights) ?? E_BIZEventGrade.Blue);
  // A high grade that came by luck also starts the count again.
  if (grade >= E_BIZEventGrade.Orange) eventMgr.createCount = 0;
  const fits = ({ relationCustomer }: CDEventBase): boolean => !relationCustomer.length || relationCustomer.includes(customerId);
  const rows = CDEventBase.dataMap.getValues().filter((row) => row.grade === grade);
  // Cases that ResetEvent has just taken out are no longer in the manager, so they have to be
  // passed in as gone.
  const known = [...gone, ...eventMgr.getEventValues().map(({ eventId }) => eventId)];
  const fresh = rows.filter(({ id }) => !known.includes(id));
  const isMet = (id: number): boolean => !!player.business.customerMgr.getTypeInfo(id);
  const ofOthers = fresh.filter(({ relationCustomer }) => relationCustomer.some(isMet));
  // The first list that is not empty decides: new cases for this customer, then those of customers
  // the player has met, then any new one, and at last any of the grade, even one that is already
  // in the house.
  const row = MathUtils.pick([fresh.filter(fits), ofOthers, fresh, rows].find((some) => some.length) ?? []);
  if (!row) return;
  const index = ++eventMgr.index;
  // A case that does not fit the customer arrives with one of its own: the first whom the player
  // has met, or else the first it names. That list cannot be empty here, as a case without
  // customers fits everybody.
  const from = fits(row) ? customerId : (row.relationCustomer.find(isMet) ?? row.relationCustomer[0]);
  eventMgr.putEvent(index, Event.create({ index, eventId: row.id, customerId: from, createTime: ITimer.getServerTime() }));
}

/** The tutorial explains the house with this case, which waits there when it opens. */
const FIRST_CASE = { eventId: 1042, customerId: E_BIZCustomerType.Wanglun };

export function bringFirstCase(player: Player): void {
  const { eventMgr, guideMgr } = player;
  const first = eventMgr.index === 1 && eventMgr.getEvent(1);
  // Overnight it runs out, and waits anew for whoever comes back.
  if (first && SDEvent.getEventStatus(first, player) === E_BIZEventStatus.Expire) first.createTime = ITimer.getServerTime();
  // The index only grows, so a value above 0 tells that the house has had a case, even if that
  // case is gone by now.
  if (eventMgr.index || !guideMgr.getFeatureUnlockLog(E_GameFeature.Event)) return;
  eventMgr.level ||= 1;
  const index = ++eventMgr.index;
  eventMgr.putEvent(index, Event.create({ index, ...FIRST_CASE, createTime: ITimer.getServerTime() }));
}

serve('event/CreateEvent', (player, { customerIds }) => {
  const { eventMgr } = player;
  // The level is not stored here, only read as at least 1; newCase stores it. A level without a
  // row needs Infinity customers and so refuses.
  const needed = CEEventHouseLevel.eventHouseLevel.get(eventMgr.level || 1)?.needCustomer ?? Infinity;
  if (customerIds.length < needed || customerIds.some((id) => !CDCustomer.getData(id))) return ParamError;
  if (SDEvent.isReachedMaxEventCount(player)) return ConditionNotMet;
  // Finished and expired cases stay until a new one is made. Going before newCase, they may be
  // drawn again at once.
  for (const event of eventMgr.getEventValues())
    if ([E_BIZEventStatus.Expire, E_BIZEventStatus.RecvReward].includes(SDEvent.getEventStatus(event, player)))
      eventMgr.removeEvent(event.index);
  // Of the customers named, the last one brings the case.
  newCase(player, customerIds[customerIds.length - 1]);
  return Success;
});

serve('event/ResetEvent', (player) => {
  const untaken = SDEvent.getUntakenEvents(player);
  // The item is used only if there is a case to replace.
  const code = untaken.length ? useNextItem(player, E_BuyItemType.TemporalReset) : ConditionNotMet;
  if (code) return code;
  const gone = untaken.map(({ eventId }) => eventId);
  for (const { index } of untaken) player.eventMgr.removeEvent(index);
  for (const { customerId } of untaken) newCase(player, customerId, gone);
  return Success;
});

serve('event/DealEvent', (player, { siteNum, heroIdArr, exclusiveHeroId }) => {
  const event = player.eventMgr.getEvent(siteNum);
  if (!event || SDEvent.getEventStatus(event, player) !== E_BIZEventStatus.NotDeal) return DataNotFound;
  // An id of 0 stands for an empty seat and is left out of the checks.
  const heroes = [...heroIdArr, exclusiveHeroId].filter((id) => id > 0);
  const free = SDEvent.getUndeployHeroList(player);
  // One to three heroes, at most two of them normal, and nobody twice: for 5, 5 and 8 the set has
  // 2 entries against 3, which is refused.
  if (!heroes.length || heroIdArr.length > 2 || new Set(heroes).size < heroes.length) return ParamError;
  if (heroes.some((id) => !free.includes(id))) return ConditionNotMet;
  for (const [seat, id] of heroIdArr.entries()) event.putDeployNormalHero(seat, id);
  // The result is settled when the heroes are sent out, and RecvEventReward reads it later from
  // the event.
  assign(event, {
    deployExclusiveHero: exclusiveHeroId,
    dealResultLevel: Math.min(SDEvent.getEventLevel(event.eventId, heroIdArr, exclusiveHeroId, event.customerId), SLevel),
    dealTime: ITimer.getServerTime(),
  });
  countDeed(player, E_TaskType.DealEventTotalCount);
  return Success;
});

serve('event/RecvEventReward', (player, { siteNum, isAd }) => {
  const { eventMgr, heroMgr, business } = player;
  const event = eventMgr.getEvent(siteNum);
  const row = CDEventBase.getData(event?.eventId ?? 0);
  if (!event || !row || SDEvent.getEventStatus(event, player) !== E_BIZEventStatus.DealComplete) return DataNotFound;
  // Asking for the best result costs diamonds only where the case ended lower; a case that has
  // reached SLevel is simply paid out.
  const result = isAd ? SLevel : event.dealResultLevel;
  if (result > event.dealResultLevel) {
    const code = spend(player, [E_ResId.Diamond], [CDConstant.getData(E_ConstantParam.EventSExpend)?.param ?? 0]);
    if (code) return code;
  }
  event.isRecvReward = true;
  const { rewardSpyExp = 0 } = CEEventGrade.eventGrade.get(row.grade) ?? {};
  // Empty seats find no hero and are skipped below.
  for (const id of [...event.getDeployNormalHeroValues(), event.deployExclusiveHero]) {
    const hero = heroMgr.getHero(id);
    if (!hero) continue;
    hero.heroAgent.experience += rewardSpyExp;
    // A tag awakens once, and only if the hero's own row lists the label that this case needs. So
    // the message is sent a single time for each hero and tag.
    if (hero.heroAgent.getTag(row.needLabel) || !CDHeroBase.getData(id)?.agentLabel.includes(row.needLabel)) continue;
    hero.heroAgent.putTag(row.needLabel, row.needLabel);
    sendMessage(player, E_MessageSenderType.Hero, id, E_MessageType.ActiveHeroAgentTag);
  }
  // The number of the grade is the experience itself: a case of grade 3 brings the house 3.
  eventMgr.experience += row.grade;
  const known = business.customerMgr.getTypeInfo(event.customerId);
  if (known) raiseFavor(player, known, USUAL_FAVOR);
  // The best result has no entry here and falls through to rewardS below.
  const rewards = { [CLevel]: [row.rewardC, row.numC], [BLevel]: [row.rewardB, row.numB], [ALevel]: [row.rewardA, row.numA] };
  const [ids, counts] = rewards[result as keyof typeof rewards] ?? [row.rewardS, row.numS];
  return { ...grantItems(player, ids, counts), addFavorability: known ? USUAL_FAVOR : 0 };
});

serve('event/EventHouseLevelUp', (player) => {
  const code = pay(player, priceOfEventHouseLevel(player));
  if (!code) player.eventMgr.level++;
  return code;
});

/** One level after the other. */
serve('event/RecvAgentLevelReward', (player, { heroId }) => {
  const agent = player.heroMgr.getHero(heroId)?.heroAgent;
  const row = SDEvent.getAgentReward(player, heroId);
  // A hero whom the player lacks is answered differently from one who has no reward to take now.
  if (!agent || !row) return agent ? ConditionNotMet : DataNotFound;
  // Storing the level of this row moves the agent on, so that the next request is measured against
  // it.
  agent.receivedLevelReward = row.agentLevel;
  return grantItems(player, row.agentLevelReward, row.reward);
});
