// The venues: how they are made, who is inside, and their part of a step.
import { MathUtils } from '../../../../api/math/MathUtils';
import { HashMap } from '../../../../api/struct/HashMap';
import { CDCustomerStar, CDVenue } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type CustomerActor, type SBIZActor, SBIZVenue, type SBIZWorld, type VenueActor } from '../../../../data/struct_business';
import { type Point, report, Vector2 } from '../../../../engine';
import {
  E_BIZActorEvent,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZNumDepth,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ResId,
} from '../../../../shared/enums';
import { CEDevice, CEDeviceTrashArea } from '../../../../shared/excel_extend/device';
import { SDBusiness } from '../../../../shared/server_data/SDBusiness';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDSpecificTraining } from '../../../../shared/server_data/SDSpecificTraining';
import { actorKinds } from '../actorKinds';
import { BIZActor } from '../BIZActor';
import { BIZDevice } from '../BIZDevice';
import { BIZMove } from '../BIZMove';
import { BIZPathFind, type WalkFile } from '../BIZPathFind';
import { BIZQueue } from '../BIZQueue';
import { clearParts } from '../customer/parts';
import { BIZHero } from '../hero/BIZHero';
import { BIZReward } from './BIZReward';
import { venueKinds } from './venueKinds';

const { FightHall, AutoInc, Street } = E_BIZVenueType;
const { DeviceTraining, PlotWish } = E_BIZCustomerCreateFrom;
/** A hero takes a pile over when its pick-up has lasted so long. */
const PICKUP_CLAIM_MS = E_BIZConfig.RewardFlyTime + 68;

/** Who is stepped, since steps bring and remove others. It is written over and never cut, so that it keeps its memory. */
const present: SBIZActor[] = [];

export class BIZVenue {
  /** Files of the venues by E_BIZVenueType, loaded once in a run. */
  static readonly venuePathGridData = new HashMap<number, WalkFile>();
  /** Venue → resource → income a minute. */
  static readonly venueResSpeedMap = new HashMap<number, HashMap<number, number>>();
  /** Venue → cells that can be walked on now, as pairs of row and column. */
  private static readonly myCanWalkPosMap = new HashMap<number, readonly number[]>();

  /** Makes a venue with all that stands in it. */
  static create(world: SBIZWorld, type: E_BIZVenueType): VenueActor {
    const kind = venueKinds[type];
    const venue = SBIZVenue.create();
    venue.config = CDVenue.getData(type);
    venue.venueType = type;
    venue.viewSale = 1;
    const actor = BIZActor.createIn(world, E_BIZActorMainType.Venue, venue.config?.name ?? `无配置场馆-${type}`, { venue });
    actor.width = kind?.width ?? 0;
    actor.height = kind?.height ?? 0;
    BIZPathFind.init(venue.pfInstance, BIZVenue.venuePathGridData.get(type));
    if (E_BIZConfig.ResUseSpeed) initResSpeed(actor);
    for (const { id } of CEDevice.deviceMap.get(type) ?? []) BIZDevice.create(actor, id);
    initQueue(actor);
    kind?.init?.(actor);
    BIZReward.recoverAllAreaReward(actor);
    return actor;
  }

  /** Brings a new actor into play. */
  static addActor(venue: VenueActor, actor: SBIZActor): void {
    actor.currVenue = venue;
    actor.world.putActor(actor.uniqId, actor);
    actorKinds[actor.actorMainType]?.().enterVenue?.(actor);
    actor.dispatch(E_BIZActorEvent.EnterVenue);
    if (!actor.hero) BIZPathFind.drawPos(venue, venue.venue.config?.enterPos ?? [], actor);
    venue.venue.putActor(actor.uniqId, actor);
    if (isCustomer(actor)) welcome(venue, actor);
    venue.dispatch(E_BIZWorldEvent.VenueAddActor, actor);
  }

  /** His listeners still find the actor's venue. */
  static removeActor(actor: SBIZActor): void {
    const { currVenue: venue, world } = actor;
    BIZMove.stop(actor);
    if (!venue) return;
    actorKinds[actor.actorMainType]?.().leftVenue?.(actor);
    actor.dispatch(E_BIZActorEvent.LeaveVenue);
    venue.venue.removeActor(actor.uniqId);
    if (venue.venue.queue) BIZQueue.removeActor(venue.venue.queue, actor);
    if (actor.customer) world.dispatch(E_BIZWorldEvent.VenueCustomerNumUpdate);
    venue.dispatch(E_BIZWorldEvent.VenueRemoveActor, actor);
    if (actor.currVenue === venue) (actor as { currVenue: VenueActor | null }).currVenue = null;
  }

  static changeVenue(venue: VenueActor, actor: SBIZActor): void {
    BIZVenue.removeActor(actor);
    BIZVenue.addActor(venue, actor);
  }

  /** Whether no customer can come any more; those for whom the queue keeps a place count as inside. */
  static isFull({ venue }: VenueActor): boolean {
    return venue.customer.size() + (venue.queue?.wantIn.size() ?? 0) >= (venue.config?.capacity ?? 0);
  }

  /** One step of the venue and of everybody in it, the newest first. */
  static update(venue: VenueActor): void {
    const { world } = venue;
    venueKinds[venue.venue.venueType]?.update?.(venue);
    BIZHero.updateHero(venue);
    const actors = venue.venue.getActorValues();
    for (let i = 0; i < actors.length; i++) present[i] = actors[i];
    for (let i = actors.length - 1; i >= 0; i--) if (present[i].currVenue === venue) updateActor(present[i]);
    BIZReward.update(venue);
    if (venue.venue.queue) BIZQueue.update(venue.venue.queue, world.gameTime);
  }

  /** Fills `needPickup` with the piles that nobody picks up, once a step. */
  static updateNeedPickupRes({ venue, world: { gameTime } }: VenueActor): void {
    const { heroSkillInfo: info, reward, pickUpReward } = venue;
    if (info.needPickupUpdateTime === gameTime) return;
    info.needPickupUpdateTime = gameTime;
    info.needPickup.clear();
    for (const area of reward.getValues()) {
      if (!area.reward.res.size() || pickUpReward.get(area.areaId)) continue;
      if (area.pickupTime < gameTime - PICKUP_CLAIM_MS) area.pickupTime = 0;
      if (!area.pickupTime) info.putNeedPickup(area.areaId, area);
    }
  }

  /** Cells that can be walked on and are clear of trash, as pairs of row and column. */
  static generateWalkablePos({ venue }: VenueActor): readonly number[] {
    let cells = BIZVenue.myCanWalkPosMap.get(venue.venueType);
    if (!cells) BIZVenue.myCanWalkPosMap.put(venue.venueType, (cells = findWalkable(venue)));
    return cells;
  }

  /** The middle of any such cell. */
  static getCanWalkRandomPos<P extends Point = Vector2>(venue: VenueActor, out = new Vector2() as Point as P): P {
    const cells = BIZVenue.generateWalkablePos(venue);
    return BIZPathFind.drawPos(venue, cells, out) ?? getEntrance(venue, out) ?? Object.assign(out, { x: 0, y: 0 });
  }

  /** Trash was cleared away: its cells are free. */
  static forgetWalkable(): void {
    BIZVenue.myCanWalkPosMap.clear();
  }

  static destroyWorld(world: SBIZWorld): void {
    for (const venue of world.getVenueValues()) {
      for (const device of venue.venue.getDeviceValues()) device.destroy();
      venue.destroy();
    }
    present.length = 0;
    BIZVenue.venueResSpeedMap.clear();
    BIZVenue.forgetWalkable();
  }
}

const isCustomer = (actor: SBIZActor): actor is CustomerActor => !!actor.customer;

/** Whoever fails is taken out, or he would stop the world in every frame. */
function updateActor(actor: SBIZActor): void {
  try {
    BIZActor.update(actor);
  } catch (error) {
    report(error);
    actor.currVenue?.venue.removeActor(actor.uniqId);
    BIZActor.destroy(actor);
  }
}

/** Keeps what the venue earns a minute, counted anew at most once a step when somebody asks for it. */
function initResSpeed(actor: VenueActor): void {
  const { world, venue } = actor;
  const speed = new HashMap<number, number>();
  const earn = (resId: number) => () => (speed.get(resId) ?? 0) * BusinessConstant.venueIncomeRate;
  let countedIn = -1;
  const count = (): void => {
    if (countedIn === world.frameIndex) return;
    countedIn = world.frameIndex;
    if (venue.venueType === Street) SDBusiness.getStreetIncome(MyServer.sdPlayer, speed);
    else SDBusiness.getIndependentVenueIncomePerMin(MyServer.sdPlayer, venue.venueType, speed);
    venue.addCoin.setRefresh(E_BIZNumDepth.Config, true, true);
    venue.addBook.setRefresh(E_BIZNumDepth.Config, true, true);
    world.dispatch(E_BIZWorldEvent.VenueResSpeedUpdate, venue.venueType);
  };
  BIZVenue.venueResSpeedMap.put(venue.venueType, speed);
  venue.addCoin.addSender(E_BIZNumDepth.Config, earn(E_ResId.Coin), actor);
  venue.addBook.addSender(E_BIZNumDepth.Config, earn(E_ResId.Book), actor);
  actor.on(E_BIZActorEvent.UpdateResSpeed, actor, count);
  count();
}

function initQueue(actor: VenueActor): void {
  const { config } = actor.venue;
  const queue = BIZQueue.create();
  actor.venue.queue = queue;
  if (!config) return;
  const { queenPos, maxQueueNumInside: count, name } = config;
  for (let i = 0; i < Math.min(count, queenPos.length >> 1); i++)
    BIZQueue.addSite(queue, BIZPathFind.getPosByRowCol(actor, queenPos[2 * i], queenPos[2 * i + 1]));
  if (count > 0 && !queenPos.length) console.warn(`venue not config queue inside. ${name}`);
  else if (queenPos.length < 2 * count)
    console.warn(`venue config queue error in ${name}, pos len = ${queenPos.length / 2} and inside = ${count}.`);
}

function getEntrance<P extends Point>(venue: VenueActor, out: P): P | null {
  const { enterPos = [], exitPos = [] } = venue.venue.config ?? {};
  const [row, col] = enterPos.length ? enterPos : exitPos;
  return col === undefined ? null : BIZPathFind.getPosByRowCol(venue, row, col, out);
}

function welcome(venue: VenueActor, actor: CustomerActor): void {
  const { fromType } = actor.customer;
  if (venue.venue.queue && fromType !== DeviceTraining && fromType !== PlotWish) BIZQueue.pushActor(venue.venue.queue, actor);
  actor.world.dispatch(E_BIZWorldEvent.VenueCustomerNumUpdate);
  clearParts(actor, 'toVenue', 'toStreet', 'specialComing');
  updateCustomerToTraining(venue, actor);
}

/** Now and then somebody who comes into a hall would like to train there. */
function updateCustomerToTraining({ venue: { venueType } }: VenueActor, { customer: { config } }: CustomerActor): void {
  const { sdPlayer } = MyServer;
  if (venueType < FightHall || venueType >= AutoInc || SDSpecificTraining.venueIsFull(sdPlayer, venueType)) return;
  if (SDSpecificTraining.customerIsBusy(sdPlayer, venueType, config.id)) return;
  const { trainProb = 0 } = CDCustomerStar.getData(config.starLevel) ?? {};
  if (MathUtils.random(1, 100) > trainProb / 100) return;
  MyServer.report('business/venue/training/VenueAddTrainingCustomer', { venueId: venueType, customerId: config.id });
}

function findWalkable({ venueType, pfInstance: { walkAble } }: SBIZVenue): number[] {
  const { business } = MyServer.sdPlayer;
  const trash =
    CEDeviceTrashArea.venueTrash
      .get(venueType)
      ?.getValues()
      .filter(({ id }) => !business.getTrashCleanLog(id)) ?? [];
  const isBlocked = (row: number, col: number): boolean =>
    trash.some(({ noWalkPos: [r1, c1, r2, c2] }) => isBetween(row, r1, r2) && isBetween(col, c1, c2));
  const cells: number[] = [];
  for (const [row, cols] of walkAble.entries()) {
    for (const [col, isOpen] of cols.entries()) if (isOpen && !isBlocked(row, col)) cells.push(row, col);
  }
  return cells;
}

const isBetween = (value: number, a: number, b: number): boolean => value >= Math.min(a, b) && value <= Math.max(a, b);
