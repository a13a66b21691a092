// Customers: how they come, what they do in each step wherever they are, and how they go.
import { IAsync } from '../../../../api/event/IAsync';
import { Loader } from '../../../../api/io/Loader';
import { MathUtils } from '../../../../api/math/MathUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../../../api/struct/HashMap';
import { E_Timer } from '../../../../api/timer/E_Timer';
import { assign } from '../../../../api/utils/assign';
import { CDCustomer, CDVenue } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { CustomerMgr, E_CustomerMgr, type GameReward } from '../../../../data/struct';
import {
  type CustomerActor,
  type PlotCustomerActor,
  SBIZCusSpecialComing,
  SBIZCustomer,
  SBIZCustomerComeCount,
  SBIZWaitInfo,
  type SBIZWorld,
  type VenueActor,
} from '../../../../data/struct_business';
import { type Point, random } from '../../../../engine';
import {
  E_ActorCanClickType,
  E_AsyncEvent,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSkillType,
  type E_BIZCustomerSpecialCome,
  E_BIZCustomerType,
  E_BIZPropertyId,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ResId,
  E_UnRecruitCustomerType,
} from '../../../../shared/enums';
import { CECustomerHandbook, CEVenueVisit } from '../../../../shared/excel_extend/customer';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { SDTask } from '../../../../shared/server_data/SDTask';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { GameDescUtils } from '../../../utils/GameDescUtils';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { BIZActor } from '../BIZActor';
import { BIZDevice } from '../BIZDevice';
import { BIZMove } from '../BIZMove';
import { BIZPathFind } from '../BIZPathFind';
import { BIZQueue } from '../BIZQueue';
import { BIZWorld } from '../BIZWorld';
import { businessHooks } from '../businessHooks';
import { pickByWeight } from '../draws';
import { isHeldByGuide } from '../guideGate';
import { readCounts } from '../saves';
import { BIZReward } from '../venue/BIZReward';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZCustomer_Mansion } from './BIZCustomer_Mansion';
import { BIZCustomer_Street } from './BIZCustomer_Street';
import { BIZCustomerSkill } from './BIZCustomerSkill';
import { BIZInteractEvent } from './BIZInteractEvent';
import { BIZOrientedEvent } from './BIZOrientedEvent';
import { BIZSpecialReward } from './BIZSpecialReward';
import { clearParts, setPart } from './parts';
import { BIZCustomer_Venue } from './venue/BIZCustomer_Venue';
import { BIZDeviceProject } from './venue/BIZDeviceProject';

const from = E_BIZCustomerCreateFrom;
const skill = E_BIZCustomerSkillType;
const { Mansion, FightHall, GravityChamber, Street } = E_BIZVenueType;
const { Leave, EnterInit, UseLeaveDevice } = E_BIZCustomerMainState;
const { PERCENT_BASE, WORLD_DT, CustomerMoveSpeed, CustomerSkeletonScale, WaitInQueenForwardTime } = E_BIZConfig;

/** They are there for a purpose: no skills, no special reward. */
const ON_PURPOSE: readonly number[] = [from.StreetBuilding, from.PlayerGuide, from.PlotTalk, from.DeviceTraining, from.TimeExtremeTip];
/** Units a second. The pace of the animation follows `CustomerMoveSpeed`. */
const SPEED = 80;
const SLOW_SPEED = 40;
const BACK_TO_MANSION_MS = 1000;
const PAYING_REASON = 'CUSTOMER_GIVE_MUL_REWARD';
/** Each pays the rest of what somebody gives in portions. */
const unpaid = new Set<() => void>();

/** Who leads a customer, by the kind of venue; in the halls they do alike. */
const places: Partial<Record<number, () => { update(actor: CustomerActor): void }>> = {
  [Mansion]: () => BIZCustomer_Mansion,
  [Street]: () => BIZCustomer_Street,
};
const inHalls = (): { update(actor: CustomerActor): void } => BIZCustomer_Venue;

export class BIZCustomer {
  /** Everybody who lives, with the world's time at which he came. */
  static readonly customerIdMap = new HashMap<number, number>();
  /** Nobody more is called when so many are there. */
  static venueCustomerMaxCount = 0;
  /** The mansion may say once that the others are on their way. */
  static canTipCustomerWaitToCome = true;
  /** The player's customers and their weights, for the draw. Empty: to be made anew. */
  private static readonly types: number[] = [];
  private static readonly weights: number[] = [];

  static initMgr(world: SBIZWorld): void {
    BIZCustomer.customerIdMap.clear();
    BIZCustomer.forgetTypes();
    BIZCustomer.canTipCustomerWaitToCome = true;
    BIZCustomer.updateVenueCustomerMaxCount();
    world.customerMgr.nextHandBookAddResTime = E_Timer.Minute;
    IAsync.on(CustomerMgr.EVENT_ID, world, (_first: unknown, property: number) => {
      if (property === E_CustomerMgr.TYPE_INFO) BIZCustomer.forgetTypes();
    });
    world.on(E_BIZWorldEvent.DeviceUseShowUpdate, world, BIZCustomer_Venue.showUseAgain);
    BIZCustomerSkill.init(world);
  }

  /** One step of what concerns no single customer. */
  static updateMgr(world: SBIZWorld): void {
    BIZCustomer.updateCustomerHandBook(world);
  }

  /** The handbook pays once a minute. */
  private static updateCustomerHandBook({ customerMgr, gameTime }: SBIZWorld): void {
    if (gameTime < customerMgr.nextHandBookAddResTime) return;
    customerMgr.nextHandBookAddResTime = gameTime + E_Timer.Minute;
    const { sdPlayer } = MyServer;
    const coins = CECustomerHandbook.getBonus(sdPlayer.getRes(E_ResId.CustomerHandbookExp), E_BIZPropertyId.CoinPerMinute);
    if (coins <= 0) return;
    IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffect, coins, E_ResId.Coin);
    SDReward.addResNum(sdPlayer.business.income.unConfirm, E_ResId.Coin, coins);
  }

  /** The largest place that is open sets the limit; the mansion's own doesn't count. */
  static updateVenueCustomerMaxCount(): void {
    const open = CDVenue.dataMap.getValues().filter(({ id }) => id !== Mansion && SDVenue.isVenueOpen(MyServer.sdPlayer, id));
    BIZCustomer.venueCustomerMaxCount = Math.max(0, ...open.map(({ capacity }) => capacity));
  }

  // ---- coming ----

  static create(venue: VenueActor, typeId: number, fromType: E_BIZCustomerCreateFrom): CustomerActor | null {
    const config = CDCustomer.getData(typeId);
    if (!config) return null;
    const { world } = venue;
    const customer = SBIZCustomer.create();
    customer.config = config;
    customer.mansionWalk.floor = 1;
    customer.fromType = fromType;
    customer.clickTime = world.gameTime;
    customer.unlockDeviceProjectWhenCreate = world.customerMgr.unlockDeviceProject;
    customer.expectedVenueCount = E_BIZConfig.DebugVisitVenueCount || drawVenueCount(config);
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.Customer, name: config.name, currVenue: venue }, { customer });
    const scale = CustomerSkeletonScale;
    assign(actor.showConfig, {
      action: '01_Zoulu',
      aniSpeed: (CustomerMoveSpeed + 2 * random()) / 100,
      scaleX: scale,
      scaleY: scale,
    });
    if (SDTask.customerList.includes(typeId)) actor.putCanClick(E_ActorCanClickType.HeroTask_FindCustomer, 1);
    BIZCustomer.customerIdMap.put(actor.uniqId, world.gameTime);
    if (!ON_PURPOSE.includes(fromType)) {
      if (venue.venue.venueType === Mansion)
        for (const kind of [skill.RecruitCustomer, skill.RecruitRecoverHuoLi]) BIZCustomerSkill.process(actor, kind);
      for (const kind of [skill.SureToVisitVenue, skill.SureToVisitStreetBuilding]) BIZCustomerSkill.process(actor, kind);
      if (!BIZCustomer.checkCreateSpecialReward(actor)) BIZOrientedEvent.trigger(actor);
    }
    BIZVenue.addActor(venue, actor);
    return actor;
  }

  /** Lets so many customers come, one after the other, and gives the first. Without a type each is drawn. */
  static generate(
    venue: VenueActor,
    count: number,
    position: Point | null,
    fromType: E_BIZCustomerCreateFrom,
    typeId = -1,
  ): CustomerActor | null {
    if (count <= 0) return null;
    if (fromType !== from.Click && fromType !== from.PlayerGuide && isHeldByGuide()) return null;
    const type = fromType === from.Click && typeId < 0 ? E_BIZConfig.DebugCustomerType || getGuidedType() : typeId;
    const actor = BIZCustomer.create(venue, type >= 0 ? type : BIZCustomer.getTypeByRate(venue), fromType);
    if (!actor) return null;
    if (position) assign(actor, { x: position.x, y: position.y });
    const { world, customer } = actor;
    if (fromType === from.Click) {
      BIZCustomer.updateCustomerCreateCount(world, E_UnRecruitCustomerType.Handle, customer.config.id);
      customer.createStandStopTime = world.gameTime + E_BIZConfig.CustomerInitStandTime;
    } else if (fromType !== from.StreetBuilding && fromType !== from.Draw)
      // Those who had waited to be let in are counted with their list.
      BIZCustomer.updateCustomerCreateCount(world, E_UnRecruitCustomerType.Auto, customer.config.id);
    if (fromType !== from.Click && venue.venue.mansion) BIZCustomer_Mansion.gotoVenueOrStroll(actor);
    IAsync.dispatch(E_AsyncEvent.UpdateCustomerNum, customer.config.id);
    if (count > 1)
      BIZWorld.timer?.once(E_BIZConfig.CustomerCreateInterval, world, () => BIZCustomer.generate(venue, count - 1, position, fromType));
    return actor;
  }

  /** A customer who takes the place of another figure, ready for the ordinary devices of the hall. */
  static cloneOtherPosAndJoinToVenue(
    figure: CustomerActor | PlotCustomerActor | VenueActor,
    typeId: number,
    fromType: E_BIZCustomerCreateFrom,
  ): CustomerActor | null {
    const hall = figure.venue ? (figure as VenueActor) : figure.currVenue;
    const actor = BIZCustomer.create(hall, typeId, fromType);
    if (!actor) return null;
    if (hall.venue.queue) BIZQueue.removeActor(hall.venue.queue, actor);
    if (figure !== hall) assign(actor, { x: figure.x, y: figure.y });
    if (fromType === from.PlotWish) IAsync.dispatch(E_AsyncEvent.PlotWishCustomerToNewActor, figure.uniqId, actor.uniqId);
    actor.customer.visitDoneEnter = actor.customer.visitDonePrimary = true;
    return actor;
  }

  /** Draws one of the player's customers. The weights are those of the venue for which they were made. */
  static getTypeByRate({ venue }: VenueActor): number {
    const { types, weights } = BIZCustomer;
    if (!types.length) {
      for (const id of MyServer.sdPlayer.business.customerMgr.getTypeInfoKeys()) {
        const weight = CDCustomer.getData(id)?.weight ?? 0;
        if (!weight || !GameIconUtils.getCustomerSkeletonUrl(id, false)) continue;
        types.push(id);
        weights.push(weight * (1 + venue.heroSkillInfo.getVisitorRate(id)));
      }
    }
    const all = weights.reduce((sum, weight) => sum + weight, 0);
    return types[pickByWeight(weights, MathUtils.random(0, Math.max(0, Math.ceil(all) - 1)))] ?? 0;
  }

  /** The player's customers have changed, or what the heroes add to their weights. */
  static forgetTypes(): void {
    BIZCustomer.types.length = BIZCustomer.weights.length = 0;
  }

  static updateCustomerCreateCount({ customerMgr }: SBIZWorld, kind: E_UnRecruitCustomerType, typeId: number): void {
    let counted = customerMgr.getCreateCount(kind);
    if (!counted) {
      counted = SBIZCustomerComeCount.create();
      counted.type = kind;
      customerMgr.putCreateCount(kind, counted);
    }
    counted.putCount(typeId, counted.getCount(typeId) + 1);
  }

  /** Now and then somebody has coins to give away, a portion for each tap. The device counts on from login to login. */
  static checkCreateSpecialReward(actor: CustomerActor): boolean {
    const { customerMgr } = actor.world;
    const { specialRewardMin, specialRewardMax, specialRewardPortions: count } = BusinessConstant;
    const key = GameDescUtils.getLocalStorageKey('special_reward_index_');
    customerMgr.specialRewardMax ||= MathUtils.random(specialRewardMin, specialRewardMax);
    customerMgr.specialRewardIndex ||= readCounts(Loader.getLocalStorage(key))[0];
    const isDue = ++customerMgr.specialRewardIndex >= customerMgr.specialRewardMax;
    if (isDue) customerMgr.specialRewardIndex = customerMgr.specialRewardMax = 0;
    Loader.setLocalStorage(key, `${customerMgr.specialRewardIndex}`);
    if (!isDue) return false;
    const total = 2 * (MyServer.sdPlayer.business.getEarnSpeed(E_ResId.Coin) || count);
    BIZSpecialReward.give(actor, E_ResId.Coin, total, count, 2);
    return true;
  }

  static createSpecial(actor: CustomerActor, comeType: E_BIZCustomerSpecialCome): void {
    setPart(actor, 'specialComing', assign(SBIZCusSpecialComing.create(), { comeType }));
  }

  /** The player has got to know new customers: the mansion presents them. */
  static addShowNewCustomer(ids: readonly number[]): void {
    const { world } = BIZWorld;
    for (const id of ids) world?.customerMgr.eventMgr.putNewUnlock(id, 1);
    world?.dispatch(E_BIZWorldEvent.CustomerUnlockNew);
  }

  // ---- being there ----

  static enterVenue(actor: CustomerActor): void {
    const { customer, currVenue } = actor;
    const { venueType } = currVenue.venue;
    currVenue.venue.putCustomer(actor.uniqId, actor);
    customer.wait?.destroy();
    customer.wait = SBIZWaitInfo.create();
    customer.wantToLeaveStartTime = 0;
    // Who comes back to the mansion is known by his state.
    if (venueType !== Mansion) BIZCustomer.setMainState(actor, EnterInit);
    BIZMove.setMoveSpeed(actor, venueType === GravityChamber && customer.config.starLevel <= 1 ? SLOW_SPEED : SPEED);
  }

  static leftVenue(actor: CustomerActor): void {
    const { customer, currVenue, world } = actor;
    customer.wait?.destroy();
    customer.wait = null;
    if (customer.useDevice.size()) console.log(`leave venue with use device.${customer.useDevice.size()}`);
    BIZCustomer_Venue.clearUseDevice(actor, true);
    BIZDeviceProject.end(actor);
    if (currVenue.venue.mansion) BIZCustomer_Mansion.stopWalk(actor);
    if (currVenue.venue.street) BIZCustomer_Street.leftVenue(actor);
    currVenue.venue.removeCustomer(actor.uniqId);
    if (currVenue.venue.venueType === FightHall) world.dispatch(E_BIZWorldEvent.OpenFightingHallDoor);
  }

  /** One step. */
  static update(actor: CustomerActor): void {
    const { customer, world, currVenue } = actor;
    if (customer.heroSkill18 && customer.heroSkill18.destroyTime <= world.gameTime) clearParts(actor, 'heroSkill18');
    if (BIZInteractEvent.update(actor)) return;
    BIZOrientedEvent.update(actor);
    BIZCustomerSkill.update(actor);
    (places[currVenue.venue.venueType] ?? inHalls)().update(actor);
  }

  static destroy(actor: CustomerActor): void {
    const { interactEvent } = actor.customer;
    if (interactEvent) interactEvent.callBack = null;
    BIZInteractEvent.removeEvent(actor, false);
    BIZCustomer.customerIdMap.remove(actor.uniqId);
  }

  /** Begins with the first sub-state. */
  static setMainState({ customer }: CustomerActor, state: E_BIZCustomerMainState): void {
    customer.mainState = state;
    customer.subState = 0;
  }

  /** Of which enumeration tells the main state. */
  static setSubState({ customer }: CustomerActor, state: number): void {
    customer.subState = state;
  }

  /** One step of his patience on a place behind the head of a line: moving up gives some of it back. */
  static waitInQueue({ customer }: CustomerActor, place: number): void {
    customer.waitInQueenTime += WORLD_DT;
    if (place >= customer.waitInQueenPos) return;
    customer.waitInQueenPos = place;
    customer.waitInQueenTime = Math.max(0, customer.waitInQueenTime - WaitInQueenForwardTime);
  }

  /** He gives up what he waits for, and goes when nothing is left. */
  static makeAngry(actor: CustomerActor, tip: string, leaveNow = false): void {
    const { customer, world } = actor;
    BIZCustomer.angryOutOfDeviceVenue(actor, tip);
    if (customer.mainState === UseLeaveDevice) return;
    for (let i = customer.useDevice.size() - 1; i >= 0; i--) {
      const { usingDevice, posIndex } = customer.getUseDeviceValues()[i];
      world.dispatch(E_BIZWorldEvent.UseDevice_GiveUp, actor, usingDevice, posIndex);
      BIZDevice.unUse(actor, usingDevice);
    }
    customer.clearUseDeviceMap(true);
    BIZMove.stop(actor);
    if (leaveNow) BIZCustomer.leaveVenue(actor);
    else BIZCustomer_Venue.gotoUseLeaveDevice(actor);
  }

  /** The tip is what he tells whoever taps him. */
  static angryOutOfDeviceVenue(actor: CustomerActor, tip: string): void {
    actor.customer.angry = true;
    actor.customer.angryTip = tip;
    actor.putCanClick(E_ActorCanClickType.CustomerAngry, 1);
    actor.world.dispatch(E_BIZWorldEvent.Customer_TimeoutAngry, actor);
  }

  // ---- going ----

  /** Walks out of a hall, back to the mansion, or out of the street for good. */
  static leaveVenue(actor: CustomerActor): void {
    const { currVenue: venue } = actor;
    BIZCustomer_Venue.clearUseDevice(actor, true);
    BIZCustomer.setMainState(actor, Leave);
    BIZOrientedEvent.leaveVenue(actor);
    BIZMove.walkTo(
      actor,
      BIZPathFind.drawPos(venue, venue.venue.config?.exitPos ?? []) ?? actor,
      () => (venue.venue.venueType === Street ? BIZActor.destroy(actor) : payAtExit(actor)),
      `LEAVE_VENUE_${venue.aAName}`,
    );
  }

  /** Pays in portions, one now and then. He stands still until all is paid. */
  static loopAddRes(actor: CustomerActor, reward: GameReward, pay: (part: GameReward) => void, parts = 0, done = (): void => {}): void {
    const { world, uniqId, moveInfo } = actor;
    const bags = SDReward.splitToSmall(reward, parts || E_BIZConfig.CustomerSkillMulPayPlayTime, actor.customer.needAddShowResId);
    moveInfo.putStop(PAYING_REASON, world.gameTime);
    const payOne = (): boolean => {
      const bag = actor.isSame(uniqId) && bags.pop();
      if (!bag) return false;
      pay(bag);
      bag.destroy();
      return true;
    };
    const payRest = (): void => {
      while (payOne());
    };
    unpaid.add(payRest);
    const payNext = (): void => {
      if (payOne()) {
        BIZWorld.timer?.once(E_BIZConfig.CustomerSkillMulPayDelay, world, payNext);
        return;
      }
      unpaid.delete(payRest);
      if (!actor.isSame(uniqId)) return;
      moveInfo.removeStop(PAYING_REASON);
      done();
    };
    payNext();
  }

  /** Pays at once all that customers were about to pay in portions. */
  static payAll(world: SBIZWorld): void {
    for (const payRest of unpaid) payRest();
    unpaid.clear();
    for (const { venue } of world.getVenueValues()) for (const actor of [...venue.getCustomerValues()]) BIZCustomerSkill.payRest(actor);
  }

  /** Development: he says what he is doing. */
  static addTip(actor: CustomerActor, text: string): void {
    const level: number = E_BIZConfig.DebugTipCustomer;
    if (level > 0) actor.currVenue.dispatch(E_BIZWorldEvent.ActorSpeak, actor, text);
    if (level > 1) SuspendTip.add(`${actor.aAName} ${text}`);
  }

  /** The player taps him, or what is shown over his head. */
  static click(actor: CustomerActor): boolean {
    return businessHooks.tapCustomer(actor);
  }
}

/** The first four who are called in the tutorial are known beforehand; -1 for the others. */
function getGuidedType(): number {
  const count = businessHooks.getGuideRecruitCount();
  if (count < 0 || count > 3) return -1;
  return count < 3 ? E_BIZCustomerType.ChouXiaoYa : E_BIZCustomerType.XiaoHongMao;
}

/** How many halls he means to visit. */
function drawVenueCount({ starLevel }: CDCustomer): number {
  const halls = MyServer.sdPlayer.business.getVenueKeys().filter((id) => id !== Mansion && id !== Street).length;
  const { visitRate = [] } = CEVenueVisit.getConfig(halls, starLevel) ?? {};
  const drawn = pickByWeight(visitRate, PERCENT_BASE * random());
  return drawn < 0 ? halls : Math.min(drawn + 1, halls);
}

function payAtExit(actor: CustomerActor): void {
  const { customer, currVenue: hall, world, uniqId } = actor;
  const visit = customer.getVisitVenue(hall.venue.venueType);
  if (visit && !visit.checkLeaveSkillTime) {
    BIZCustomerSkill.process(actor, skill.LeaveVenueGiveRes);
    visit.checkLeaveSkillTime = world.gameTime;
  }
  const goBack = (): void => {
    const mansion = world.getVenue(Mansion);
    if (!mansion || !actor.isSame(uniqId)) return;
    BIZCustomer.setMainState(actor, Leave);
    BIZVenue.changeVenue(mansion, actor);
  };
  if (!customer.leaveVenue) goBack();
  else
    BIZCustomer.loopAddRes(
      actor,
      customer.leaveVenue.reward,
      (part) => BIZReward.addActorPay(hall, actor, part),
      0,
      () => {
        clearParts(actor, 'leaveVenue');
        BIZWorld.timer?.once(BACK_TO_MANSION_MS, world, goBack);
      },
    );
}
