// A hero in a hall: he serves the customers who have ordered something, else he mends what is worn, collects what lies around,
// and strolls when there is nothing to do.
import type { HashMap } from '../../../../api/struct/HashMap';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import { GameReward } from '../../../../data/struct';
import {
  type DeviceActor,
  type HeroActor,
  type SBIZDeviceProject,
  SBIZHeroPay,
  SBIZHeroPickup,
  SBIZHeroRepair,
  type SBIZRewardArea,
  type SBIZVenueHeroSkillInfo,
} from '../../../../data/struct_business';
import type { Point } from '../../../../engine';
import {
  E_BIZActorEvent,
  E_BIZConfig,
  E_BIZJobSkillType,
  E_BIZMoveStatus,
  E_BIZWorldEvent,
  E_Guide_Main,
  E_Guide_Short,
  E_HeroConfigId,
} from '../../../../shared/enums';
import { CEHeroLevel } from '../../../../shared/excel_extend/hero';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { GuideMain } from '../../../new_guide/GuideMain';
import { BIZDevice } from '../BIZDevice';
import { BIZMove } from '../BIZMove';
import { BIZStroll } from '../BIZStroll';
import { businessHooks } from '../businessHooks';
import { BIZReward } from '../venue/BIZReward';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZHeroSkill } from './BIZHeroSkill';

/**
 * Decides in each step what a hero does in a hall. A customer's order comes before everything
 * else; without one he may earn something, then sees to devices and piles, and strolls when
 * nothing is left. A claim is noted twice, on the hero and on the order or in the hall's lock
 * maps, so that two heroes don't go for the same thing. Whatever ends a task has to clear both
 * notes. He has one walk at a time, so the old task is dropped before the walk of a new one
 * begins.
 */
const { RepairOrReplenish, PickupRes, VenueHeroPay } = E_BIZJobSkillType;
const { PERCENT_BASE, DeviceProjectFollowD, DeviceDuShowBtnRatio } = E_BIZConfig;
/** Pace of the hero whom the tutorial follows to a customer. */
const GUIDED_PACE = 150;

/** One step. */
export function updateInVenue(actor: HeroActor): void {
  // keepOrder drops an order that has lapsed and returns null, so he can take the next one within
  // the same step.
  const order = keepOrder(actor) ?? takeOrder(actor);
  if (order) {
    // The process id is 0 while he is on his way, so service begins once. Afterwards he just waits
    // here until the order is over.
    if (!order.heroProcessId && isThere(actor)) beginService(actor, order);
    return;
  }
  updatePay(actor);
  if (!updateRepairAndPickup(actor)) BIZStroll.update(actor, actor.hero.randomWalk);
}

/** Others can take over whatever he has taken on. */
export function leaveHall(actor: HeroActor): void {
  release(actor, RepairOrReplenish);
  release(actor, PickupRes);
  leaveOrder(actor);
}

// ---- orders ----

/** His order, as long as the customer waits for him and for nobody else. */
function keepOrder(actor: HeroActor): SBIZDeviceProject | null {
  const { hero, currVenue: hall } = actor;
  const { deviceProject: order } = hero;
  if (!order) return null;
  // During service the process id decides, before it the prepare id. With 0 and 12 the order
  // belongs to hero 12; with 15 and 12 he has lost it to hero 15. The stored `uniqId` shows
  // whether the object is still the order he took.
  const isHis = order.isSame(hero.deviceProjectId) && (order.heroProcessId || order.heroPrepareId) === hero.config.id;
  // He yields as soon as the player takes part. Reaching the longest waiting time already ends the
  // order, without exceeding it.
  const isOver = order.playerProcessCount > 0 || order.moveToProjectStatus >= 2 || order.waitTime >= order.maxWaitTime;
  if (isHis && !isOver && hall.venue.getCustomer(order.customerId)) return order;
  leaveOrder(actor);
  return null;
}

function leaveOrder(actor: HeroActor): void {
  const { hero } = actor;
  const { deviceProject: order } = hero;
  // Without an order nothing happens, not even to his walk, so leaveHall can call this whatever he
  // is doing.
  if (!order) return;
  // Only marks that bear his own id are cleared, and only on the order he took; otherwise he could
  // wipe out the claim of another hero.
  if (order.isSame(hero.deviceProjectId) && !order.processComplete) {
    if (order.heroPrepareId === hero.config.id) order.heroPrepareId = 0;
    if (order.heroProcessId === hero.config.id) order.heroProcessId = 0;
  }
  hero.deviceProject = null;
  hero.deviceProjectId = 0;
  BIZMove.stop(actor);
  // Takes back the pace set for the order, or he would go on strolling at that speed.
  BIZMove.setMoveSpeed(actor, BusinessConstant.BASE_STROLL_MOVE_SPEED);
}

/** The nearest customer whom nobody serves. */
function takeOrder(actor: HeroActor): SBIZDeviceProject | null {
  const { hero, currVenue: hall } = actor;
  let nearest: SBIZDeviceProject | null = null;
  let shortest = Number.POSITIVE_INFINITY;
  for (const order of hall.venue.getDeviceProjectValues()) {
    // A hero who is still on his way counts as well, so nobody else sets out for the same
    // customer.
    if (order.notAngryForever || order.playerProcessCount || order.heroProcessId || order.heroPrepareId) continue;
    // Way across plus way down, not the straight line: a customer 30 to the side and 40 below is
    // 70 away. Of two equally near ones the first stays chosen.
    const distance = Math.abs(order.customer.x - actor.x) + Math.abs(order.customer.y - actor.y);
    if (distance >= shortest) continue;
    nearest = order;
    shortest = distance;
  }
  if (!nearest || (hero.config.id === E_HeroConfigId.LiBai && !businessHooks.mayLiBaiServe())) return null;
  recvDeviceProject(actor, nearest);
  return nearest;
}

function recvDeviceProject(actor: HeroActor, order: SBIZDeviceProject): void {
  const { hero } = actor;
  // Has to come before the new order is stored, since it clears the order fields, stops his walk
  // and resets his pace. It also frees a device or pile he had claimed.
  leaveHall(actor);
  hero.deviceProject = order;
  hero.deviceProjectId = order.uniqId;
  order.heroPrepareId = hero.config.id;
  BIZMove.setMoveSpeed(actor, getDeviceProjectMoveSpeed(actor));
  BIZMove.walkTo(actor, order.customer, null, 'device_project_hero_find_customer');
}

const getLevel = ({ hero }: HeroActor): number => MyServer.sdPlayer.heroMgr.getHero(hero.config.id)?.level ?? 0;

function getDeviceProjectMoveSpeed(actor: HeroActor): number {
  const { id, moveSpeed2 } = actor.hero.config;
  const isFollowed = GuideMain.GUIDE_ENABLE && !GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.LiBaiDeviceProject);
  if (id === E_HeroConfigId.LiBai && isFollowed) return GUIDED_PACE;
  // The shares of configuration and level are added before they scale the base: 1.2 and 0.3 give
  // one and a half times the base speed.
  return BusinessConstant.BASE_PROJECT_MOVE_SPEED * (moveSpeed2 / PERCENT_BASE + CEHeroLevel.getMoveSpeed(getLevel(actor)));
}

function getDeviceProjectProcessTime(actor: HeroActor): number {
  // A configured speed of 0 counts as 1, which keeps the divisor from being 0 when the level adds
  // nothing. With 1 and 0.25 from the level, a base of 1000 becomes 800.
  const pace = (actor.hero.config.disposeSpeed / PERCENT_BASE || 1) + CEHeroLevel.getDisposeSpeed(getLevel(actor));
  return BusinessConstant.BASE_DISPOSE_SPEED / pace;
}

function isThere({ moveInfo }: HeroActor): boolean {
  const { pfDistance: way, moveStatus } = moveInfo;
  // A hero who stands still or has no path counts as arrived, so the customer isn't left waiting
  // for a walk that has ended. Otherwise the rest of the way decides: with 460 of 500 done, 40 are
  // left to compare.
  return moveStatus !== E_BIZMoveStatus.Move || !way || way.getTotalDistance() - way.getDoneDistance() <= DeviceProjectFollowD;
}

/** The customer's own step goes on from here. */
function beginService(actor: HeroActor, order: SBIZDeviceProject): void {
  const { hero, world, currVenue } = actor;
  order.heroProcessId = hero.config.id;
  order.heroProcessStartTime = world.gameTime;
  order.heroProcessNeedTime = getDeviceProjectProcessTime(actor);
  // He counts as arrived a little before the end of his path, so the rest of the walk is cut off
  // here.
  BIZMove.stop(actor);
  currVenue.dispatch(E_BIZWorldEvent.HeroProcessDeviceProject, actor);
  world.dispatch(E_BIZWorldEvent.DelDeviceProject, order, order.customer);
}

// ---- what he takes on by himself ----

/** Marks of what the heroes of a hall have taken on. */
const locksOf = (info: SBIZVenueHeroSkillInfo, kind: E_BIZJobSkillType): HashMap<number, number> =>
  kind === PickupRes ? info.lockPickRes : info.lockRepair;

/** What he has taken on, as long as it waits for him, else the nearest thing that nobody has taken. */
function choose<T extends Point>(actor: HeroActor, kind: E_BIZJobSkillType, waiting: HashMap<number, T>): T | null {
  const { skillLockTarget } = actor.hero;
  // If his target is no longer waiting, because the work is done or someone else did it, the
  // lookup finds nothing and his claim is released before he searches again.
  const mine = waiting.get(skillLockTarget.get(kind));
  if (mine) return mine;
  release(actor, kind);
  const locks = locksOf(actor.currVenue.venue.heroSkillInfo, kind);
  let chosen = -1;
  let shortest = Number.POSITIVE_INFINITY;
  // From the end, and an equal distance doesn't replace the choice, so of two equally near things
  // the later in the list wins.
  for (let i = waiting.size() - 1; i >= 0; i--) {
    const { x, y } = waiting.getValues()[i];
    // Squares are enough for comparing, so no root is taken.
    const distance = (x - actor.x) ** 2 + (y - actor.y) ** 2;
    if (distance >= shortest || locks.get(waiting.getKeys()[i])) continue;
    chosen = i;
    shortest = distance;
  }
  if (chosen < 0) return null;
  const key = waiting.getKeys()[chosen];
  // His own note and the hall's lock are set together, and release removes them together. A lock
  // left behind would keep the thing from all heroes.
  skillLockTarget.put(kind, key);
  locks.put(key, 1);
  return waiting.getValues()[chosen];
}

function release(actor: HeroActor, kind: E_BIZJobSkillType): void {
  const { hero, currVenue } = actor;
  const target = hero.skillLockTarget.remove(kind);
  // Nothing of this kind was claimed, so his walk must go on. choose comes through here whenever
  // he has no target, and stopping him then would break off his stroll in each step.
  if (target === null) return;
  BIZMove.stop(actor);
  locksOf(currVenue.venue.heroSkillInfo, kind).remove(target);
  if (kind === PickupRes) hero.pickup = end(hero.pickup);
  else hero.repair = end(hero.repair);
}

function end(work: SBIZHeroPickup | SBIZHeroRepair | null): null {
  work?.destroy();
  return null;
}

/** A device comes before a pile. True while he has one of them to see to. */
function updateRepairAndPickup(actor: HeroActor): boolean {
  const device = findDevice(actor);
  if (device) {
    // This ends his present walk, so it comes before the new one.
    release(actor, PickupRes);
    gotoRepairDevice(actor, device);
    return true;
  }
  const area = findPile(actor);
  if (area) gotoPickupLockTarget(actor, area);
  // False lets the caller send him strolling; true keeps the walk to the pile from being replaced.
  return !!area;
}

function findDevice(actor: HeroActor): DeviceActor | null {
  if (!actor.hero.getJobSkill(RepairOrReplenish)) return null;
  // Brings the list up to date before the choice, so a device that has been mended meanwhile drops
  // out and his claim on it ends.
  BIZDevice.getNeedRepairOrAdd(actor.currVenue);
  return choose(actor, RepairOrReplenish, actor.currVenue.venue.heroSkillInfo.needRepairAdd);
}

function findPile(actor: HeroActor): SBIZRewardArea | null {
  if (!actor.hero.getJobSkill(PickupRes)) return null;
  BIZVenue.updateNeedPickupRes(actor.currVenue);
  return choose(actor, PickupRes, actor.currVenue.venue.heroSkillInfo.needPickup);
}

/** He mends it, or fills it up. The time for that counts from when he sets out. */
function gotoRepairDevice(actor: HeroActor, device: DeviceActor): void {
  const { hero, world, moveInfo } = actor;
  hero.repair ??= SBIZHeroRepair.create();
  const work = hero.repair;
  // Runs in each step, but he sets out only for another device or when his present path is not the
  // one begun here, for instance after another walk has replaced it.
  if (work.deviceId !== device.uniqId || work.pathId !== moveInfo.pathId) {
    const setOutTime = world.gameTime;
    // The first place worn far enough is taken: if the ratio were 0.8, a place with a maximum of
    // 50 would count from 40 on. Without one it is place 0.
    const worn = device.device.getUseOrConsumeValues().find(({ useV, maxV }) => useV >= maxV * DeviceDuShowBtnRatio);
    assign(work, { deviceId: device.uniqId, pos: worn?.pos ?? 0, startTime: 0, needTime: BusinessConstant.BASE_DISPOSE_SPEED });
    const arrive = (): void => {
      // Until he arrives the start time is 0 and nothing is mended. Setting out at 1000, arriving
      // at 4000 and needing 5000, he is done at 6000, not at 9000.
      work.startTime = setOutTime;
    };
    BIZMove.walkTo(actor, BIZDevice.getUsePos(device, work.pos) ?? device, arrive, `REPAIR_${device.aAName}`);
    // Read after walkTo, which begins the new path. The id of the old one would not match in the
    // next step, and he would set out again and again.
    work.pathId = moveInfo.pathId;
  } else if (work.startTime && world.gameTime >= work.startTime + work.needTime) {
    BIZDevice.repair(device, work.pos);
    // Forgetting the device makes him start over if it is still on the list, so another worn place
    // gets its own walk and time.
    work.deviceId = work.startTime = 0;
  }
}

function gotoPickupLockTarget(actor: HeroActor, area: SBIZRewardArea): void {
  const { hero, currVenue: hall, moveInfo } = actor;
  const { areaId } = area;
  hero.pickup ??= SBIZHeroPickup.create();
  // He is already on the walk begun for this pile; a new one in each step would keep him from
  // arriving.
  if (hero.pickup.areaId === areaId && hero.pickup.pathId === moveInfo.pathId) return;
  hero.pickup.areaId = areaId;
  const arrive = (): void => {
    // Destroys `hero.pickup` and frees the lock, which is why the id of the pile was taken out
    // beforehand.
    release(actor, PickupRes);
    hall.dispatch(E_BIZActorEvent.VenuePickUpRes, areaId);
    // No screen has begun to show it.
    if (!area.pickupTime) BIZReward.pickUpReward(hall, areaId);
  };
  BIZMove.walkTo(actor, area, arrive, `PICK_UP_RES_${areaId}`);
  hero.pickup.pathId = moveInfo.pathId;
}

/** Some heroes earn something themselves, now and then. */
function updatePay(actor: HeroActor): void {
  const { hero, world, currVenue } = actor;
  const param = BIZHeroSkill.getParam(actor, VenueHeroPay);
  if (!param) return;
  hero.pay ??= SBIZHeroPay.create();
  // The last two are the amount at one star and the addition for each further star: 10 and 5 give
  // 20 at three stars.
  const [pause, resId, first, more] = param;
  const amount = BIZHeroSkill.grow(actor, first, more);
  // Time counts from the last payment, and a hero busy with an order doesn't get here. However
  // many pauses have passed by then, he is paid once.
  if (amount <= 0 || world.gameTime - hero.pay.lastPayTime < pause) return;
  hero.pay.lastPayTime = world.gameTime;
  const bag = GameReward.create();
  SDReward.addResNum(bag, resId, amount);
  BIZReward.addActorPay(currVenue, actor, bag);
  bag.destroy();
}
