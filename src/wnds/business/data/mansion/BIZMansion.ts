// The mansion, a house of three floors: customers walk through it to the halls and to the street, and passers-by, special
// guests and heroes are in front of it. This is what happens to the house as a whole in each step.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { CDInteractEvent, CDVenue } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import {
  type CustomerActor,
  type MansionActor,
  type SBIZActor,
  SBIZMansion,
  SBIZPrivilegePromotion,
  type SBIZQueue,
  type SBIZWorld,
  type VenueActor,
} from '../../../../data/struct_business';
import { type Point, Vector2 } from '../../../../engine';
import {
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSpecialCome,
  E_BIZCustomerType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_GameFeature,
  E_PrivilegeType,
  E_ResId,
  E_ServerActivityType,
} from '../../../../shared/enums';
import { CEPrivilegeLevel } from '../../../../shared/excel_extend/vip';
import { SDActivity } from '../../../../shared/server_data/SDActivity';
import { SDRes } from '../../../../shared/server_data/SDRes';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { ButtonActiveUtils } from '../../../utils/ButtonActiveUtils';
import { FeatureUnLockUtils } from '../../../utils/FeatureUnLockUtils';
import { BIZActor } from '../BIZActor';
import type { MansionPlaces } from '../BIZPathFind';
import { BIZQueue } from '../BIZQueue';
import { BIZSync } from '../BIZSync';
import { BIZWorld } from '../BIZWorld';
import { HALLS } from '../constants';
import { BIZCustomer } from '../customer/BIZCustomer';
import { BIZCustomer_Mansion } from '../customer/BIZCustomer_Mansion';
import { BIZInteractEvent } from '../customer/BIZInteractEvent';
import { isHeldByGuide } from '../guideGate';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZVisitor } from './BIZVisitor';
import { getHalfView, getViewMiddle } from './view';

const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const { Click, Overview, TimeExtremeTip } = E_BIZCustomerCreateFrom;
const { WORLD_DT, WaitInQueenAngryTime } = E_BIZConfig;

/** What is not named here lies on the ground. */
const venueFloorMap: Partial<Record<number, number>> = { [GravityChamber]: 2, [AbilityChamber]: 2, [Bathroom]: 3, [TherapyRoom]: 3 };
/** Lines of guests: places, and units between two of them. */
const GUEST_SITES = 7;
const GUEST_STEP = 36;
/** The line before the fighting hall begins so far below its door. */
const LINE_DISTANCE = 30;
const LINE_STEP = 20;
const IDLE_CHECK_MS = 1000;
/** Who announces a match stands here, so far below the line of the guests. */
const MATCH_X = -150;
const MATCH_DY = -88;
const MATCH_EVENT = 252;
/** Nobody comes in so close to the mansion's edge. */
const EDGE = 100;

let debugAutoCustomerCount = 0;

export class BIZMansion {
  /** Development: the match is announced at any time of day. */
  static TEST_Show_Tip = false;

  /** Where things are; null while the mansion's map is not there. */
  static get places(): MansionPlaces | null {
    return BIZVenue.venuePathGridData.get(Mansion)?.places ?? null;
  }

  static getFloor(venueType: number): number {
    return venueFloorMap[venueType] ?? 1;
  }

  /** Gives a new venue what makes it the mansion. */
  static init(actor: VenueActor): void {
    const mansion = SBIZMansion.create();
    actor.venue.mansion = mansion;
    initNpcQueen(mansion);
    initFightingHallQueue(mansion);
    actor.on(E_BIZWorldEvent.VenueAddActor, actor, comeBack);
  }

  static update(actor: VenueActor): void {
    const mansion = actor as MansionActor;
    if (!BIZMansion.places) return;
    if (!isHeldByGuide()) BIZVisitor.generate(mansion);
    bringForTest(mansion);
    updateVisit(mansion);
    const { walkCustomer } = mansion.venue.mansion;
    for (let i = walkCustomer.size() - 1; i >= 0; i--) BIZCustomer_Mansion.updateWalk(walkCustomer.getValues()[i]);
    updateWaitQueen(mansion);
    sendIdle(mansion);
    updateManagePrivilege(mansion);
    if (mansion.world.gameTime % IDLE_CHECK_MS < WORLD_DT) updateTimeExtremeTips(mansion);
  }

  /** The line before a hall; only the fighting hall has one. */
  static getVenueInMansionQueen(world: SBIZWorld, venueType: E_BIZVenueType): SBIZQueue | null {
    return venueType === FightHall ? (world.getVenue(Mansion)?.venue.mansion?.fightingHallQueue ?? null) : null;
  }

  /** Whether one more customer can set out for an open hall. */
  static hasRoom({ world }: SBIZActor, hallType: E_BIZVenueType): boolean {
    const hall = world.getVenue(hallType);
    if (!hall || !SDVenue.isVenueOpen(MyServer.sdPlayer, hallType)) return false;
    const queue = BIZMansion.getVenueInMansionQueen(world, hallType);
    return queue ? !BIZQueue.isFull(queue) : !BIZVenue.isFull(hall);
  }

  /** A customer comes in from the side of the screen; null while there is no room. Without a type he is drawn. */
  static autoRecruitCustomer(mansion: VenueActor | null, from: E_BIZCustomerCreateFrom, typeId = -1): CustomerActor | null {
    const house = mansion ?? BIZWorld.world?.getVenue(Mansion);
    if (!house || !BIZMansion.places || BIZVenue.isFull(house)) return null;
    const side = MathUtils.random(0, 1) ? 1 : -1;
    const furthest = house.width / 2 - EDGE;
    const x = MathUtils.clamp(getViewMiddle(house) + side * getHalfView(house), -furthest, furthest);
    return BIZCustomer.generate(house, 1, { x, y: BIZMansion.randomWalkPos(new Vector2()).y }, from, typeId);
  }

  /** Any point of the ground before the mansion. */
  static randomWalkPos<P extends Point>(out: P): P {
    const [x, y, width, height] = BIZMansion.places?.stroll ?? [0, 0, 0, 0];
    return Object.assign(out, { x: MathUtils.random(x, x + width), y: MathUtils.random(y, y + height) });
  }
}

function initNpcQueen(mansion: SBIZMansion): void {
  for (const [sort, [x, y]] of (BIZMansion.places?.npc ?? []).entries()) {
    const queue = BIZQueue.create();
    for (let i = 0; i < GUEST_SITES; i++) BIZQueue.addSite(queue, { x, y: y - GUEST_STEP * i }, sort);
    mansion.putNpcQueue(queue.uniqId, queue);
  }
}

function initFightingHallQueue(mansion: SBIZMansion): void {
  const [x, y] = BIZMansion.places?.enter[FightHall] ?? [0, 0];
  mansion.fightingHallQueue = BIZQueue.create();
  for (let i = 0; i < (CDVenue.getData(FightHall)?.maxQueueNumOutsite ?? 0); i++)
    BIZQueue.addSite(mansion.fightingHallQueue, { x, y: y - LINE_DISTANCE - LINE_STEP * i });
}

/** Whoever comes out of a hall stands before its door. */
function comeBack(actor: SBIZActor): void {
  const { customer, world } = actor;
  const { places } = BIZMansion;
  if (customer?.mainState !== E_BIZCustomerMainState.Leave) {
    if (customer?.visitVenue.size()) console.error('莫名其妙，切换场馆大概率出问题了.');
    return;
  }
  if (!places) {
    BIZActor.destroy(actor);
    return;
  }
  customer.enterVenueTime = world.gameTime;
  const hall = customer.visitVenueHistory.at(-1) ?? FightHall;
  const [x, y, width] = places.enter[hall];
  assign(actor, { x: x + MathUtils.random(-width / 2, width / 2), y });
  customer.mansionWalk.floor = BIZMansion.getFloor(hall);
  BIZCustomer_Mansion.checkNextActionForCustomer(actor as CustomerActor);
}

/** Development: a customer every so many ms. */
function bringForTest(mansion: MansionActor): void {
  const { DebugAutoCustomerTime: pause, DebugAutoCustomerCount: most } = E_BIZConfig;
  const state = mansion.venue.mansion;
  if (!pause || (most > 0 && debugAutoCustomerCount >= most)) return;
  state.autoGenerateCustomerTime += WORLD_DT;
  if (state.autoGenerateCustomerTime < pause) return;
  state.autoGenerateCustomerTime = 0;
  debugAutoCustomerCount++;
  BIZMansion.autoRecruitCustomer(mansion, Click);
}

/** Each hall with room calls one of those who stroll. */
function updateVisit(mansion: MansionActor): void {
  if (!mansion.venue.mansion.walkCustomer.size()) return;
  const { DebugJustVisitVenueType: only } = E_BIZConfig;
  for (let i = 0; i < HALLS.length; i++) {
    const hall = HALLS[i];
    if ((only && only !== hall) || !BIZMansion.hasRoom(mansion, hall)) continue;
    const chosen = chooseStroller(mansion, hall);
    if (chosen) BIZCustomer_Mansion.gotoVenue(chosen, hall, false, false);
  }
}

/** Who wants to go there most, else who has strolled long and is near. */
function chooseStroller({ venue, world }: MansionActor, hall: E_BIZVenueType): CustomerActor | null {
  const queue = BIZMansion.getVenueInMansionQueen(world, hall);
  const site = queue?.siteList[queue.actorCount]?.pos;
  const door = BIZMansion.places?.enter[hall];
  const x = site ? site.x : (door?.[0] ?? 0);
  const y = site ? site.y : (door?.[1] ?? 0);
  const strollers = venue.mansion.walkCustomer.getValues();
  let chosen: CustomerActor | null = null;
  for (let i = strollers.length - 1; i >= 0; i--) {
    const actor = strollers[i];
    const { mansionWalk: walk } = actor.customer;
    if (!walk.stroll || walk.leave) continue;
    if (BIZCustomer_Mansion.isWanted(actor, hall)) return actor;
    if (actor.customer.getVisitVenue(hall)) continue;
    const hasWaited = 0.1 * (world.gameTime - walk.startTime) > (actor.x - x) ** 2 + (actor.y - y) ** 2;
    if (!chosen || hasWaited) chosen = actor;
  }
  return chosen;
}

/** The head of the line goes in when there is room; the others lose their patience. */
function updateWaitQueen({ venue, world, aAName }: MansionActor): void {
  const { npcQueue, fightingHallQueue: queue } = venue.mansion;
  const guests = npcQueue.getValues();
  for (let i = 0; i < guests.length; i++) BIZQueue.update(guests[i], world.gameTime);
  const hall = world.getVenue(FightHall);
  if (!queue || !hall) return;
  BIZQueue.update(queue, world.gameTime);
  for (let place = queue.actorCount - 1; place >= 0; place--) {
    const { actor, arrive } = queue.siteList[place];
    const customer = actor?.customer;
    if (!arrive || !customer) continue;
    if (place === 0) {
      if (!BIZVenue.isFull(hall)) BIZCustomer_Mansion.readyToChangeVenue(hall, actor as CustomerActor);
      continue;
    }
    BIZCustomer.waitInQueue(actor as CustomerActor, place);
    if (customer.waitInQueenTime < WaitInQueenAngryTime + (venue.config?.waitingInLine ?? 0)) continue;
    BIZCustomer.angryOutOfDeviceVenue(actor as CustomerActor, `在${aAName}等待进入${hall.aAName}排队等太久了`);
    BIZCustomer_Mansion.leaveHere(actor as CustomerActor);
  }
}

/** Nobody stands around for long without a reason. */
function sendIdle({ venue, world }: MansionActor): void {
  const { mansion } = venue;
  if (world.gameTime <= mansion.nextCheckCustomerStopTime) return;
  mansion.nextCheckCustomerStopTime = world.gameTime + IDLE_CHECK_MS;
  const customers = venue.getCustomerValues();
  for (let i = customers.length - 1; i >= 0; i--) if (isIdle(customers[i], mansion)) BIZCustomer_Mansion.gotoVenueOrStroll(customers[i]);
}

function isIdle(actor: CustomerActor, { walkCustomer, fightingHallQueue }: SBIZMansion): boolean {
  const { interactEvent, invite, loopAddRes, enterVenueTime, createStandStopTime } = actor.customer;
  const isBusy = interactEvent || invite || loopAddRes?.stopMove || enterVenueTime || createStandStopTime;
  if (isBusy || actor.createTime === actor.world.gameTime || walkCustomer.get(actor.uniqId)) return false;
  return !fightingHallQueue || !BIZQueue.isExist(fightingHallQueue, actor);
}

/** The manager's privilege brings customers, up to so many a day. The server counts them, others don't use them up. */
function updateManagePrivilege(mansion: MansionActor): void {
  const { overviewMgr, business } = MyServer.sdPlayer;
  const { gameTime } = mansion.world;
  const level = overviewMgr.getManagerPrivilege(E_PrivilegeType.Promotion);
  const row = level > 0 && CEPrivilegeLevel.privilegeLevel.get(E_PrivilegeType.Promotion)?.get(level);
  if (!row || business.customerMgr.todayAutoRecruitCount >= row.param[2]) return;
  const state = mansion.venue.mansion;
  state.promotion ??= SBIZPrivilegePromotion.create();
  const { promotion } = state;
  if (promotion.durationLevel !== level) assign(promotion, { durationLevel: level, duration: drawPause(row.param) });
  if (promotion.lastTime && gameTime - promotion.lastTime < promotion.duration) return;
  const actor = BIZMansion.autoRecruitCustomer(mansion, Overview);
  if (actor) {
    BIZSync.promoted++;
    BIZCustomer.createSpecial(actor, E_BIZCustomerSpecialCome.Overview);
  }
  assign(promotion, { lastTime: gameTime, duration: drawPause(row.param) });
}

const drawPause = (seconds: readonly number[]): number => MathUtils.random(1000 * seconds[0], 1000 * seconds[1]);

/** While a match is on and the player has a ticket, somebody stands there and tells him. */
function updateTimeExtremeTips(mansion: MansionActor): void {
  const { sdPlayer } = MyServer;
  const isOn =
    FeatureUnLockUtils.isFeatureUnlock(sdPlayer, E_GameFeature.TimeExtreme) &&
    SDRes.getResNum(sdPlayer, E_ResId.ChickenPVPMatch) > 0 &&
    (BIZMansion.TEST_Show_Tip ||
      (SDActivity.isValid(sdPlayer, E_ServerActivityType.PVPChicken) && ButtonActiveUtils.getPVPChickenActiveTime().textType === 2));
  const there = mansion.venue.getCustomerValues().find(({ customer }) => customer.showTip);
  if (!!there === isOn) return;
  if (there) {
    BIZActor.destroy(there);
    return;
  }
  const actor = BIZCustomer.create(mansion, E_BIZCustomerType.Taiyizhenren, TimeExtremeTip);
  const event = CDInteractEvent.getData(MATCH_EVENT);
  if (!actor || !event) return;
  assign(actor, { x: MATCH_X, y: (BIZMansion.places?.line ?? 0) + MATCH_DY });
  actor.customer.showTip = true;
  BIZInteractEvent.addEvent(actor, event);
}
