// A customer in the mansion: he looks around, goes to the halls that he wants to see and strolls while they are full. When he
// has seen enough he leaves a tip, and goes on to the street or home.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import {
  type CustomerActor,
  type MansionActor,
  SBIZCusToStreet,
  SBIZCusToVenue,
  type SBIZMansionTargetPos,
  type VenueActor,
} from '../../../../data/struct_business';
import { random } from '../../../../engine';
import {
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSkillType,
  E_BIZInteractEvent,
  E_BIZMoveStatus,
  E_BIZVenueType,
  E_BIZWorldEvent,
} from '../../../../shared/enums';
import { CECustomer } from '../../../../shared/excel_extend/customer';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDStreet } from '../../../../shared/server_data/SDStreet';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { BIZActor } from '../BIZActor';
import { BIZMove } from '../BIZMove';
import { BIZQueue } from '../BIZQueue';
import { HALLS } from '../constants';
import { BIZHeroSkill } from '../hero/BIZHeroSkill';
import { BIZMansion } from '../mansion/BIZMansion';
import { loadToVenuePath } from '../mansion/loadToVenuePath';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZCustomer } from './BIZCustomer';
import { BIZCustomerSkill } from './BIZCustomerSkill';
import { BIZInteractEvent } from './BIZInteractEvent';
import { BIZOrientedEvent } from './BIZOrientedEvent';
import { clearParts, setPart } from './parts';

const { FightHall, GravityChamber, Street } = E_BIZVenueType;
const { ReadyToEnterVenue } = E_BIZCustomerMainState;
const { GiveTip, RecruitGiveRes, RecruitGotoStreet, SureToVisitVenue, SureToVisitStreetBuilding } = E_BIZCustomerSkillType;
const { AfterRecruit, BeforeLeaveMansion } = E_BIZInteractEvent;
const { WORLD_DT, PERCENT_BASE, CustomerInitStandTime, CustomerEnterVenueTime, CustomerTranPosPlayTime } = E_BIZConfig;

/** Ages at which he gives something for his welcome, and begins to call others or stops for a word. */
const GIFT_DELAY_MS = 3000;
const SETTLED_MS = CustomerInitStandTime + 1618;
/** From one call to the next, and until he goes on after the last one. */
const CALL_MS = 1236;
const CALLED_MS = 2618;
/** So long a place in the line before a hall is kept for who is on his way. */
const WAY_MS = 6000;
const FAREWELL_MS = 1280;
const TIP_STAND_MS = 618;
/** So long after the jump to another floor the stairs still show him. */
const STAIRS_MS = 32;
const ELSEWHERE_CHANCE = 0.382;
/** Marks of what he does once. */
const LEAVING = `${BeforeLeaveMansion}`;
const TIPPED = 'tipped';

const candidates: E_BIZVenueType[] = [];

export class BIZCustomer_Mansion {
  /** One step of a customer who is here. */
  static update(actor: CustomerActor): void {
    const { customer, world } = actor;
    if (customer.mainState === ReadyToEnterVenue) {
      giveWelcome(actor);
      updateReadyToEnterVenue(actor);
      return;
    }
    if (!customer.enterVenue && world.gameTime - customer.enterVenueTime > CustomerEnterVenueTime) customer.enterVenueTime = 0;
    if (customer.createStandStopTime > world.gameTime) return;
    if (customer.createStandStopTime) {
      customer.createStandStopTime = 0;
      if (E_BIZConfig.DebugCustomerGoToStreetImmediately) BIZCustomer_Mansion.gotoVenue(actor, Street, false, false);
      else BIZCustomer_Mansion.gotoVenueOrStroll(actor);
    }
    if (giveWelcome(actor)) BIZCustomer_Mansion.stopWalk(actor);
    callOthers(actor);
    if (reaches(actor, SETTLED_MS)) triggerInteract(actor);
  }

  /** Back from a hall, or from a stroll: on to the next one, or what comes behind the last. */
  static checkNextActionForCustomer(actor: CustomerActor): void {
    const { customer } = actor;
    const { sdPlayer } = MyServer;
    if (!customer.angry) {
      if (wantsMore(actor) || HALLS.some((hall) => BIZCustomer_Mansion.isWanted(actor, hall))) {
        BIZCustomer_Mansion.gotoVenueOrStroll(actor);
        return;
      }
      if (!customer.giveTips && !customer.getCheckDone(TIPPED)) {
        customer.putCheckDone(TIPPED, 1);
        BIZCustomerSkill.process(actor, GiveTip);
        const known = sdPlayer.business.customerMgr.getTypeInfo(customer.config.id);
        if (known && !known.isNotFirstTraining)
          MyServer.report('business/customer/FirstCompleteTraining', { customerId: customer.config.id });
      }
    }
    if (customer.giveTips && !customer.angry) BIZCustomer_Mansion.gotoVenue(actor, FightHall, false, false);
    else checkGotoStreetOrLeave(actor);
  }

  /** Whether the customer has set his heart on an open hall that he has not seen yet. */
  static isWanted(actor: CustomerActor, hall: E_BIZVenueType): boolean {
    const isWanted = actor.customer.getHaveToVisitVenue(hall) > 0 || BIZOrientedEvent.isNeedGotoVenue(actor, hall);
    return isWanted && SDVenue.isVenueOpen(MyServer.sdPlayer, hall);
  }

  static gotoVenueOrStroll(actor: CustomerActor): void {
    const hall = checkCanVisitVenue(actor);
    if (hall) BIZCustomer_Mansion.gotoVenue(actor, hall, false, false);
    else BIZCustomer_Mansion.gotoStroll(actor);
  }

  /** On the ground, or before the door of another hall. */
  static gotoStroll(actor: CustomerActor): void {
    const { venueType: last } = actor.customer.mansionWalk;
    const others =
      random() < ELSEWHERE_CHANCE
        ? HALLS.filter((hall) => hall >= GravityChamber && hall !== last && SDVenue.isVenueOpen(MyServer.sdPlayer, hall))
        : [];
    const target = others.length ? MathUtils.pick(others) : FightHall;
    BIZCustomer_Mansion.gotoVenue(actor, target, true, false);
  }

  /** Sets out for a venue, or for a stroll before it. Whoever once leaves goes to no other place any more. */
  static gotoVenue(actor: CustomerActor, venueType: E_BIZVenueType, isStroll: boolean, isLeaving: boolean): void {
    const { customer, world, currVenue } = actor;
    const walk = customer.mansionWalk;
    BIZCustomer_Mansion.stopWalk(actor);
    walk.leave ||= isLeaving;
    walk.stroll = isStroll || walk.leave;
    (currVenue as MansionActor).venue.mansion.putWalkCustomer(actor.uniqId, actor);
    loadToVenuePath(actor, walk.leave ? FightHall : venueType);
    if (walk.stroll) {
      if (customer.toVenue) clearParts(actor, 'toVenue');
      return;
    }
    const queue = BIZMansion.getVenueInMansionQueen(world, venueType);
    if (queue && !customer.giveTips) BIZQueue.pushWant(queue, actor, WAY_MS);
    if (!customer.toVenue && customer.getHaveToVisitVenue(venueType))
      setPart(actor, 'toVenue', assign(SBIZCusToVenue.create(), { skillType: SureToVisitVenue }));
  }

  /** Forgets where he was going, and gives up his place in line. */
  static stopWalk(actor: CustomerActor): void {
    const { mansionWalk: walk } = actor.customer;
    const { walkCustomer, fightingHallQueue } = (actor.currVenue as MansionActor).venue.mansion;
    BIZMove.stop(actor);
    walkCustomer.remove(actor.uniqId);
    if (fightingHallQueue) BIZQueue.removeActor(fightingHallQueue, actor);
    walk.stroll = false;
    walk.clearPathInfoMap(true);
  }

  /** One step of his way. */
  static updateWalk(actor: CustomerActor): void {
    const { customer, world, moveInfo } = actor;
    const walk = customer.mansionWalk;
    if (customer.interactEvent || customer.enterVenueTime > 0) return;
    if (walk.leave && walk.floor === 1 && saysFarewell(actor)) return;
    if (moveInfo.pfDistance?.getPath()) return;
    const target = walk.getPathInfoValues()[0];
    if (!target) console.error(`出现顾客莫名其妙丢失事件 ${actor.aAName} ${customer.config.id}`);
    else if (!target.reachTime) walkOn(actor, target);
    else if (walk.pathInfo.size() > 1) takeStairs(actor, target, world.gameTime - target.reachTime);
    else arrive(actor);
  }

  /** He goes through the door: it takes him a moment, for which a place inside is kept. */
  static readyToChangeVenue(venue: VenueActor, actor: CustomerActor): void {
    const { customer, world } = actor;
    BIZCustomer_Mansion.stopWalk(actor);
    BIZCustomer.setMainState(actor, ReadyToEnterVenue);
    customer.enterVenue = venue;
    customer.enterVenueTime = world.gameTime;
    if (venue.venue.queue) BIZQueue.pushWant(venue.venue.queue, actor, CustomerEnterVenueTime + 2 * WORLD_DT);
    if (venue.venue.venueType === FightHall) world.dispatch(E_BIZWorldEvent.OpenFightingHallDoor);
  }

  /** To the way out. */
  static leaveHere(actor: CustomerActor): void {
    BIZOrientedEvent.giveUp(actor);
    BIZCustomer_Mansion.gotoVenue(actor, FightHall, true, true);
    actor.customer.putCheckTime(LEAVING, actor.world.gameTime);
  }
}

/** True in the step in which he has been here for so long. */
function reaches({ world, createTime }: CustomerActor, age: number): boolean {
  const now = world.gameTime - createTime;
  return now >= age && now - WORLD_DT < age;
}

/** Once, wherever he is by then. True when he stops for it. */
function giveWelcome(actor: CustomerActor): boolean {
  const { customer } = actor;
  const isTapped = customer.fromType === E_BIZCustomerCreateFrom.Click;
  if (!reaches(actor, CustomerInitStandTime + (isTapped ? 0 : GIFT_DELAY_MS))) return false;
  BIZCustomerSkill.process(actor, RecruitGiveRes);
  return !!customer.loopAddRes?.stopMove;
}

function updateReadyToEnterVenue(actor: CustomerActor): void {
  const { customer, world } = actor;
  const { enterVenue: venue } = customer;
  if (!venue || world.gameTime - customer.enterVenueTime < CustomerEnterVenueTime) return;
  customer.enterVenue = null;
  customer.enterVenueTime = 0;
  BIZVenue.changeVenue(venue, actor);
}

/** He may stop for a word, and goes on after it. */
function triggerInteract(actor: CustomerActor): void {
  const isHeld = BIZInteractEvent.trigger(actor, AfterRecruit, () => BIZCustomer_Mansion.gotoVenueOrStroll(actor));
  if (isHeld) BIZCustomer_Mansion.stopWalk(actor);
}

/** Customers whom he knows come because of him, one by one. */
function callOthers(actor: CustomerActor): void {
  const { customer, world, createTime } = actor;
  const { invite } = customer;
  if (!invite) return;
  const waited = world.gameTime - invite.lastTime;
  if (invite.lastTime ? waited < CALL_MS : world.gameTime - createTime < SETTLED_MS) return;
  if (invite.unRecruit > 0) {
    const known = CECustomer.underLevelMap.get(invite.starLevel) ?? [];
    const types = known.filter(({ id }) => MyServer.sdPlayer.business.customerMgr.getTypeInfo(id));
    BIZCustomer_Mansion.stopWalk(actor);
    if (types.length) BIZMansion.autoRecruitCustomer(actor.currVenue, E_BIZCustomerCreateFrom.CustomerInvite, MathUtils.pick(types).id);
    if (!invite.lastTime) world.dispatch(E_BIZWorldEvent.CustomerHeadShow, actor);
    if (--invite.unRecruit > 0) invite.lastTime = world.gameTime;
  } else if (waited >= CALLED_MS) {
    clearParts(actor, 'invite');
    BIZCustomer_Mansion.gotoStroll(actor);
  }
}

// ---- where to ----

/** He means to see so many halls, as far as they are open. */
function wantsMore({ customer }: CustomerActor): boolean {
  let open = 0;
  for (const hall of HALLS) if (SDVenue.isVenueOpen(MyServer.sdPlayer, hall)) open++;
  return customer.visitVenue.size() < MathUtils.clamp(customer.expectedVenueCount, 1, Math.max(1, open));
}

/** Draws one of the halls that he wants to see and that have room. What the others weigh falls to the last one. */
function checkCanVisitVenue(actor: CustomerActor): E_BIZVenueType | undefined {
  const { customer, world } = actor;
  const { DebugJustVisitVenueType: only, DebugFirstVisitVenueType: first } = E_BIZConfig;
  const isCurious = wantsMore(actor);
  candidates.length = 0;
  for (const hall of HALLS) {
    if (only && hall !== only) continue;
    const isNew = !customer.getVisitVenue(hall) && isCurious;
    if ((isNew || BIZCustomer_Mansion.isWanted(actor, hall)) && BIZMansion.hasRoom(actor, hall)) candidates.push(hall);
  }
  if (candidates.includes(first)) return first;
  let drawn = MathUtils.random(0, world.customerEnterWeightAll - 1);
  for (const hall of candidates) {
    drawn -= world.getCustomerEnterVenueWeight(hall);
    if (drawn < 0) return hall;
  }
  return candidates.at(-1);
}

/** Nobody goes on to the street in anger. */
function checkGotoStreetOrLeave(actor: CustomerActor): void {
  const { customer } = actor;
  const { sdPlayer } = MyServer;
  const reputation = SDStreet.getReputationConfig(sdPlayer);
  if (customer.angry || !reputation || !SDStreet.isStreetHaveBuilding(sdPlayer)) {
    BIZCustomer_Mansion.leaveHere(actor);
    return;
  }
  const hasToGo = customer.getHaveToVisitBuildingKeys().some((building) => SDStreet.isBuildingOpen(sdPlayer, building));
  const bySkill = BIZCustomerSkill.getStreetChance(actor);
  const byHeroes = actor.currVenue.venue.heroSkillInfo.gotoStreetRate;
  const chance = byHeroes + (reputation.customerInRate + BusinessConstant.gotoStreetRate) / PERCENT_BASE + bySkill;
  if (!hasToGo && random() >= chance && !E_BIZConfig.DebugCustomerGoToStreetAfterLeave) {
    BIZCustomer_Mansion.leaveHere(actor);
    return;
  }
  if (!customer.toStreet && (hasToGo || bySkill > 0)) {
    const skillType = hasToGo ? SureToVisitStreetBuilding : RecruitGotoStreet;
    setPart(actor, 'toStreet', assign(SBIZCusToStreet.create(), { skillType }));
  }
  BIZCustomer_Mansion.gotoVenue(actor, Street, false, false);
}

// ---- on the way ----

/** Once, a while after he has set out for the exit. */
function saysFarewell(actor: CustomerActor): boolean {
  const { customer, world } = actor;
  if (customer.getCheckDone(LEAVING) || world.gameTime - customer.getCheckTime(LEAVING) < FAREWELL_MS) return false;
  customer.putCheckDone(LEAVING, 1);
  return BIZInteractEvent.trigger(actor, BeforeLeaveMansion);
}

function walkOn(actor: CustomerActor, target: SBIZMansionTargetPos): void {
  const { customer, world, currVenue } = actor;
  const walk = customer.mansionWalk;
  const reach = (): void => {
    target.reachTime = world.gameTime;
  };
  const isToLine = !walk.stroll && !customer.giveTips && walk.venueType === FightHall;
  if (walk.floor > 1) BIZMove.goStraight(actor, target, reach);
  else if (isToLine) joinLine(actor);
  else BIZMove.walkTo(actor, target, reach, `WALKING_${currVenue.aAName}`);
}

/** Before the fighting hall. Who finds no place goes for a stroll. */
function joinLine(actor: CustomerActor): void {
  const { customer, world, moveInfo } = actor;
  const queue = BIZMansion.getVenueInMansionQueen(world, FightHall);
  BIZCustomer_Mansion.stopWalk(actor);
  if (!queue || !BIZQueue.pushActor(queue, actor)) {
    BIZCustomer_Mansion.gotoStroll(actor);
    return;
  }
  customer.waitInQueenTime = 0;
  customer.waitInQueenPos = BIZQueue.getPosIndex(queue, actor);
  moveInfo.moveStatus = E_BIZMoveStatus.Move;
}

/** He vanishes on this floor and appears on the next one. */
function takeStairs(actor: CustomerActor, { floor, transIndexSrc, transIndexDst, reachTime }: SBIZMansionTargetPos, passed: number): void {
  const { customer, world } = actor;
  const walk = customer.mansionWalk;
  if (customer.inTransPointTime < reachTime) {
    customer.inTransPointTime = world.gameTime;
    world.dispatch(E_BIZWorldEvent.MansionFlyFrom, floor, transIndexSrc);
  }
  if (passed < CustomerTranPosPlayTime) return;
  walk.floor = walk.getPathInfoValues()[1].floor;
  const [x, y] = BIZMansion.places?.trans[walk.floor][transIndexDst] ?? [actor.x, actor.y];
  assign(actor, { x, y });
  world.dispatch(E_BIZWorldEvent.MansionFlyTo, walk.floor, transIndexDst);
  customer.inTransPointTime = world.gameTime - CustomerTranPosPlayTime + STAIRS_MS;
  walk.removePathInfo(walk.getPathInfoKeys()[0], true);
}

function arrive(actor: CustomerActor): void {
  const { customer, world } = actor;
  const walk = customer.mansionWalk;
  const venue = world.getVenue(walk.venueType);
  if (walk.leave) BIZActor.destroy(actor);
  else if (walk.stroll) BIZCustomer_Mansion.checkNextActionForCustomer(actor);
  else if (customer.giveTips) giveTips(actor);
  else if (!venue || BIZVenue.isFull(venue)) BIZCustomer_Mansion.gotoStroll(actor);
  else BIZCustomer_Mansion.readyToChangeVenue(venue, actor);
}

/** The tip jar fills when he has stood there for a moment. */
function giveTips(actor: CustomerActor): void {
  const { customer, world } = actor;
  const { giveTips: tips } = customer;
  if (!tips) return;
  tips.arriveTime ||= world.gameTime;
  if (world.gameTime - tips.arriveTime < (tips.arriveStopTime || TIP_STAND_MS)) return;
  BIZHeroSkill.addCustomerTipRes(actor);
  MyServer.sdPlayer.business.income.unConfirmTips += tips.resNum;
  world.dispatch(E_BIZWorldEvent.CustomerGiveTips, actor);
  clearParts(actor, 'giveTips');
  BIZCustomer_Mansion.stopWalk(actor);
  checkGotoStreetOrLeave(actor);
}
