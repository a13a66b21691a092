/** The cases of the event house: how far they are, how well heroes solve them, and who is free to go. */
import { ITimer } from '../../api/timer/ITimer';
import { CDAgentLevel, CDCustomer, CDEventBase, CDHeroBase } from '../../data/excel';
import type { Event, Player } from '../../data/struct';
import { E_BIZConfig, E_BIZEventGrade, E_BIZEventResult, E_BIZEventStatus, E_BIZEventType } from '../enums';
import { CEEventGrade, CEEventHouseLevel } from '../excel_extend/customerEvent';
import { CEAgentLevel } from '../excel_extend/hero';
import { SDHero } from './SDHero';
import { SDManagePrivilege } from './SDManagePrivilege';

const status = E_BIZEventStatus;
const LIVE = [status.DealComplete, status.NotDeal, status.Dealing];
const MAX_SUGGESTIONS = 2;

export class SDEvent {
  static getEventStatus({ eventId, createTime, dealTime, isRecvReward }: Event, player: Player): E_BIZEventStatus {
    const grade = CEEventGrade.eventGrade.get(CDEventBase.getData(eventId)?.grade);
    const house = CEEventHouseLevel.eventHouseLevel.get(player.eventMgr.level);
    if (!grade || !house) return status.None;
    const now = ITimer.getServerTime();
    if (!dealTime) return now - createTime > grade.duration ? status.Expire : status.NotDeal;
    if (isRecvReward) return status.RecvReward;
    const isDone = now - dealTime >= grade.disposeTime - house.eventTimeReduce || SDManagePrivilege.isCanFastCompleteEvent(player);
    return isDone ? status.DealComplete : status.Dealing;
  }

  /** What a hero's work as an agent has earned him and he was not given yet: one level after the other. */
  static getAgentReward({ heroMgr }: Player, heroId: number): CDAgentLevel | null {
    const { experience = 0, receivedLevelReward = 0 } = heroMgr.getHero(heroId)?.heroAgent ?? {};
    const next = Math.max(receivedLevelReward, 1) + 1;
    return (CEAgentLevel.getLevelByExp(experience) ?? 1) >= next ? CDAgentLevel.getData(next) : null;
  }

  /** Cases that can be dealt with or collected: the solved ones first, then the oldest. */
  static getEventsList(player: Player): Event[] {
    return player.eventMgr
      .getEventValues()
      .map((event) => ({ event, state: SDEvent.getEventStatus(event, player) }))
      .filter(({ state }) => LIVE.includes(state))
      .sort((a, b) => +(b.state === status.DealComplete) - +(a.state === status.DealComplete) || a.event.createTime - b.event.createTime)
      .map(({ event }) => event);
  }

  /** Others can come in place of these. */
  static getUntakenEvents(player: Player): Event[] {
    return SDEvent.getEventsList(player).filter(({ dealTime }) => !dealTime);
  }

  static isReachedMaxEventCount(player: Player): boolean {
    return SDEvent.getEventsList(player).length >= SDManagePrivilege.getEventCountLimit(player);
  }

  /** The weights of new cases, those for experts raised by the house and by the heroes in the mansion. */
  static calcEventWeight(player: Player, grades: readonly E_BIZEventGrade[], weights: readonly number[]): number[] | null {
    const house = CEEventHouseLevel.eventHouseLevel.get(player.eventMgr.level);
    if (!house || grades.length !== weights.length) return null;
    const rate = 1 + (house.expertEventOddsup + (SDHero.getJobSkillForEventHouse(player) ?? 0)) / E_BIZConfig.PERCENT_BASE;
    return weights.map((weight, i) => (grades[i] >= E_BIZEventGrade.Orange ? Math.floor(weight * rate) : weight));
  }

  /** The result that these heroes reach. More heroes than a case takes can go beyond the best one. */
  static getEventLevel(
    event: CDEventBase | number,
    heroIds: readonly number[],
    exclusiveHero: number,
    customerType: number,
  ): E_BIZEventResult {
    const row = typeof event === 'number' ? CDEventBase.getData(event) : event;
    if (!row) return E_BIZEventResult.CLevel;
    if (row.eventType === E_BIZEventType.Special && row.exclusiveHero)
      return exclusiveHero === row.exclusiveHero ? E_BIZEventResult.SLevel : E_BIZEventResult.CLevel;
    const fitting = heroIds.filter((heroId) => CDHeroBase.getData(heroId)?.agentLabel.includes(row.needLabel)).length;
    const isFriend = exclusiveHero > 0 && CDCustomer.getData(customerType)?.needHeroId.includes(exclusiveHero);
    return E_BIZEventResult.CLevel + fitting + (isFriend ? 1 : 0);
  }

  static eventLevelToStr(result: E_BIZEventResult): string {
    return ['C', 'B', 'A', 'S'][result - E_BIZEventResult.CLevel] ?? 'C';
  }

  /** Heroes with the label that a case asks for, whether the player has them or not. */
  static getFitLabelHero(_player: Player, eventId: number, excluded: readonly number[]): number[] {
    const label = CDEventBase.getData(eventId)?.needLabel;
    if (label === undefined) return [];
    const fitting = CDHeroBase.dataMap.getValues().filter(({ id, agentLabel }) => agentLabel.includes(label) && !excluded.includes(id));
    return fitting.slice(0, MAX_SUGGESTIONS).map(({ id }) => id);
  }

  /** The player's heroes who are not out on a case. */
  static getUndeployHeroList({ eventMgr, heroMgr }: Player): number[] {
    const out = eventMgr
      .getEventValues()
      .flatMap((event) => (event.isRecvReward ? [] : [event.deployExclusiveHero, ...event.getDeployNormalHeroValues()]));
    return heroMgr.getHeroKeys().filter((heroId) => !out.includes(heroId));
  }
}
