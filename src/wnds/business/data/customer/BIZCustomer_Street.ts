// A customer in the street: he visits some shops, looks at others from outside, strolls while all are full, and goes home.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import {
  type BuildingActor,
  type CustomerActor,
  SBIZCusToStreetBuilding,
  SBIZStreetCustomer,
  SBIZVisitBuilding,
  type StreetActor,
} from '../../../../data/struct_business';
import { type Point, random } from '../../../../engine';
import {
  E_BIZActorEvent,
  E_BIZConfig,
  E_BIZCustomerMainState,
  E_BIZCustomerSkillType,
  E_BIZCustomerVisitBuildingState,
  E_BIZCustomerWatchBuildingState,
  E_BIZInteractEvent,
  E_BIZMoveStatus,
} from '../../../../shared/enums';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDStreet } from '../../../../shared/server_data/SDStreet';
import { BIZMove } from '../BIZMove';
import { BIZPathFind } from '../BIZPathFind';
import { BIZQueue } from '../BIZQueue';
import { BIZCustomer } from './BIZCustomer';
import { BIZInteractEvent } from './BIZInteractEvent';
import { BIZOrientedEvent } from './BIZOrientedEvent';
import { clearParts, setPart } from './parts';
import { customerPayForVisitBuilding } from './payForVisit';
import { BIZCustomer_Venue } from './venue/BIZCustomer_Venue';

const { EnterInit, Leave, VisitBuilding, WatchBuilding, StreetStroll } = E_BIZCustomerMainState;
/**
 * Begin uses Goto from this enum for watching and strolling too, so watch() can recognise a walk
 * under way only while both enums give Goto the same value.
 */
const visitState = E_BIZCustomerVisitBuildingState;
const watchState = E_BIZCustomerWatchBuildingState;
const config = E_BIZConfig;
/**
 * Rolled at each choice of what to do next, before any shop is considered. A look can also follow
 * without this roll, when no unvisited shop has room in its line.
 */
const WATCH_CHANCE = 0.3;
/** A stroll ends in any step with this chance, after a while. */
const STROLL_END_CHANCE = 0.2;
/**
 * Counted in game time from the start of the stroll. After that STROLL_END_CHANCE is rolled on
 * each step, so he strolls on for about five more steps on average unless he arrives first.
 */
const STROLL_MS = 3000;
/** He may want a word with the player so long after a visit. */
const WORD_MS = 1680;
/** Watchers stand so far inside the edge of their cell. */
const CELL_MARGIN = [8, 6] as const;

export class BIZCustomer_Street {
  /** One step. */
  static update(actor: CustomerActor): void {
    // Main states without an entry in the table simply do nothing here.
    STEPS[actor.customer.mainState]?.(actor);
    // The main state is read again because the step may just have sent him home. Between entering
    // a shop and paying he can't be stopped for a word, as its callback would pull him out of the
    // visit.
    if (actor.customer.mainState !== Leave && !isInside(actor)) checkWord(actor);
  }

  /** Into the line before a shop. False when he finds no place or no way. */
  static gotoVisitBuilding(actor: CustomerActor, shop: BuildingActor): boolean {
    const { customer, world, moveInfo } = actor;
    const { queue, config: row } = shop.building;
    // The old visit goes first, even if the new line then refuses him. After false he therefore
    // has no visit at all, and the caller must give him something else to do.
    destroyCurrentVisit(actor, false);
    BIZMove.stop(actor);
    if (!queue || !BIZQueue.pushActor(queue, actor)) return false;
    const visit = assign(SBIZVisitBuilding.create(), { buildingActor: shop, queenTime: world.gameTime, pathId: moveInfo.pathId });
    stayOf(actor).visiting = visit;
    begin(actor, VisitBuilding);
    moveInfo.moveStatus = E_BIZMoveStatus.Move;
    BIZCustomer.addTip(actor, `前往 ${shop.aAName}`);
    // The mark is set once, for the first shop he must visit, and stays until a completed visit to
    // that same shop clears it. Giving up his place in line doesn't remove it.
    if (customer.getHaveToVisitBuilding(row.id) && !customer.toStreetBuilding) {
      const mark = { skillType: E_BIZCustomerSkillType.SureToVisitStreetBuilding, buildingType: row.id };
      setPart(actor, 'toStreetBuilding', Object.assign(SBIZCusToStreetBuilding.create(), mark));
    }
    return true;
  }

  /** Home. Whom a shop has sent is counted off there. */
  static leaveVenue(actor: CustomerActor): void {
    const { justVisitBuilding: buildingId, config: row } = actor.customer;
    destroyCurrentVisit(actor, false);
    // Closes a wish that is still open as unfulfilled. One that has already come true keeps its
    // result, since only the first result counts.
    BIZOrientedEvent.giveUp(actor);
    BIZCustomer.leaveVenue(actor);
    if (!buildingId) return;
    const request = { buildingId, customerIdArr: [row.id], customerNumArr: [1] };
    MyServer.report('business/street_manager/SubUnRecruitCustomer', request);
  }

  /** He is gone, in whatever way. */
  static leftVenue(actor: CustomerActor): void {
    // Frees his place in the line or in the shop, which would otherwise stay taken by someone no
    // longer there.
    destroyCurrentVisit(actor, false);
    (actor.currVenue as StreetActor).venue.street.removeCustomer(stayOf(actor).visitIndex);
  }
}

const STEPS: Partial<Record<number, (actor: CustomerActor) => void>> = {
  [EnterInit]: checkVisitNextBuilding,
  // The visit may be null, so the steps check for it themselves.
  [VisitBuilding]: (actor) => VISIT_STEPS[actor.customer.subState]?.(actor, stayOf(actor).visiting),
  [WatchBuilding]: watch,
  [StreetStroll]: stroll,
};

/** What he does in the street, begun with the first call. */
function stayOf(actor: CustomerActor): SBIZStreetCustomer {
  // Safe to call from anywhere: the first call registers him with the street, later ones return
  // the same object. Its visitIndex is the key under which leftVenue takes him out again.
  const visit = BIZCustomer_Venue.createVisitVenue(actor);
  if (visit.street) return visit.street;
  const { street } = (actor.currVenue as StreetActor).venue;
  const { starLevel } = actor.customer.config;
  visit.street = SBIZStreetCustomer.create();
  // The first value that isn't zero wins. With both settings at 0, a customer of star level 3
  // wants three visits.
  visit.street.expectedBuildingCount = config.DebugStreetVisitCount || BusinessConstant.streetVisitCount || starLevel;
  visit.street.enterTime = actor.world.gameTime;
  visit.street.visitIndex = ++street.visitIndexInc;
  street.putCustomer(visit.street.visitIndex, actor);
  return visit.street;
}

function begin(actor: CustomerActor, state: E_BIZCustomerMainState): void {
  BIZCustomer.setMainState(actor, state);
  BIZCustomer.setSubState(actor, visitState.Goto);
}

/**
 * Asked afresh at each choice, so a shop that opens while he is in the street counts from his next
 * decision on.
 */
const getOpenShops = ({ currVenue }: CustomerActor): BuildingActor[] =>
  (currVenue as StreetActor).venue.street
    .getBuildingValues()
    .filter(({ building }) => SDStreet.isBuildingOpen(MyServer.sdPlayer, building.config.id));

/** A shop, or a look at one; home when he has seen enough. */
function checkVisitNextBuilding(actor: CustomerActor): void {
  const { customer } = actor;
  const stay = stayOf(actor);
  const shops = getOpenShops(actor);
  // Only completed visits count as done. A shop he merely looked at, or whose line he left, can
  // still be chosen.
  const unseen = shops.filter(({ building }) => !stay.getVisitDone(building.config.id));
  // He goes home at whichever limit comes first: wanting three visits with only two shops open, he
  // leaves after the second.
  if (stay.visitUnlock >= stay.expectedBuildingCount || !unseen.length) {
    BIZCustomer_Street.leaveVenue(actor);
    return;
  }
  // Looks draw on all open shops, visited ones included. If there is nothing to look at, he goes
  // on to choose a visit.
  if (random() < WATCH_CHANCE && gotoWatch(actor, shops)) return;
  const free = unseen.filter(({ building }) => building.queue && !BIZQueue.isFull(building.queue));
  const wanted = free.filter(({ building }) => customer.getHaveToVisitBuilding(building.config.id));
  const { streetManage } = MyServer.sdPlayer.business.streetMgr;
  // What the manager's plan has foreseen draws twice as many.
  const planned = free.filter(({ building }) => streetManage.getRightBuilding(building.config.id));
  // Shops he must visit push out all others, but only while their lines have room; otherwise the
  // normal draw applies. With A, B and C free and A planned, the list is A, B, C, A: A comes up
  // half the time, B and C a quarter each.
  const candidates = wanted.length ? wanted : [...free, ...planned];
  const isOnTheWay = candidates.length ? BIZCustomer_Street.gotoVisitBuilding(actor, MathUtils.pick(candidates)) : gotoWatch(actor, shops);
  if (!isOnTheWay) gotoStroll(actor);
}

/** Leaves the shop, the line before it or his place outside. */
function destroyCurrentVisit(actor: CustomerActor, isComplete: boolean): void {
  const { customer, uniqId } = actor;
  const stay = stayOf(actor);
  const { visiting: visit } = stay;
  // Without a visit there is nothing to undo, so callers needn't check first.
  if (!visit) return;
  const { building } = visit.buildingActor;
  const { id } = building.config;
  // Cleared before the event below goes out, so that a listener already finds him without a visit.
  stay.visiting = null;
  // Makes him visible again if he is taken out while inside the shop.
  customer.showHideCount = 0;
  if (building.queue) BIZQueue.removeActor(building.queue, actor);
  // The event goes out only if he was among the shop's visitors, not if he was still in line or
  // watching from outside.
  if (building.removeVisit(uniqId)) visit.buildingActor.dispatch(E_BIZActorEvent.Street_Building_DelCustomer, actor);
  if (!isComplete || visit.justWatch) {
    visit.destroy();
    return;
  }
  // From here on the visit counts, and its object is kept in the list of finished ones instead of
  // being destroyed.
  customer.removeHaveToVisitBuilding(id);
  if (customer.toStreetBuilding?.buildingType === id) clearParts(actor, 'toStreetBuilding');
  stay.putVisitDone(id, visit);
  stay.visitUnlock++;
  BIZOrientedEvent.visitBuilding(actor, id);
}

/** Before he goes on he may stop for a word about a shop that he has visited. */
function checkWord(actor: CustomerActor): void {
  const { customer, world } = actor;
  // Maps each shop to the time when he left it. The loop looks for the earliest entry that is old
  // enough: at game time 10000 the limit is 8320, so of 8000, 8300 and 9000 it takes 8000.
  const visits = customer.streetCheckInteractEvent;
  let oldest = -1;
  for (let i = visits.size() - 1; i >= 0; i--) {
    const time = visits.getValues()[i];
    if (time <= world.gameTime - WORD_MS && (oldest < 0 || time < visits.getValues()[oldest])) oldest = i;
  }
  if (oldest < 0) return;
  const shop = visits.getKeys()[oldest];
  // Removed before the roll, so a visit gets one chance for a word even if nothing comes of it.
  // The key has to be read first, since the index no longer points to it afterwards.
  visits.removeAtIndex(oldest);
  BIZInteractEvent.trigger(actor, E_BIZInteractEvent.VisitStreetBuilding, () => checkVisitNextBuilding(actor), shop);
}

// ---- a visit ----

const isInside = ({ customer: { mainState, subState } }: CustomerActor): boolean =>
  mainState === VisitBuilding && subState >= visitState.EnterWait && subState <= visitState.Pay;

const VISIT_STEPS: Partial<Record<number, (actor: CustomerActor, visit: SBIZVisitBuilding | null) => void>> = {
  // Being first isn't enough: those ahead may leave while he is still walking, so he must also
  // have reached his place.
  [visitState.Goto](actor, visit) {
    if (!visit) checkVisitNextBuilding(actor);
    else if (BIZQueue.isInTheTop(queueOf(visit), actor) && BIZQueue.isArrivePos(queueOf(visit), actor)) {
      visit.readyTime = actor.world.gameTime;
      BIZCustomer.setSubState(actor, visitState.Ready);
      BIZCustomer.addTip(actor, `在 ${visit.buildingActor.aAName} 排队到第一个。`);
    }
  },
  [visitState.Ready](actor, visit) {
    if (!visit) return;
    const { building } = visit.buildingActor;
    // He keeps the head of the line while the shop is full, which holds back everyone behind him.
    if (building.visit.size() >= SDStreet.getMaxVisitCustomer(MyServer.sdPlayer, building.config.id)) return;
    BIZQueue.removeActor(queueOf(visit), actor);
    // From now on he takes up one of the shop's places, even during the short delay before he
    // disappears inside.
    building.putVisit(actor.uniqId, actor);
    visit.waitTime = actor.world.gameTime;
    BIZCustomer.setSubState(actor, visitState.EnterWait);
    BIZCustomer.addTip(actor, `在 ${visit.buildingActor.aAName} 排队完毕，准备消费。`);
    visit.buildingActor.dispatch(E_BIZActorEvent.Street_Building_AddCustomer, actor);
  },
  [visitState.EnterWait](actor, visit) {
    const { world, customer } = actor;
    if (!visit || world.gameTime < visit.waitTime + config.Street_CustomerEnterBuildingDelay) return;
    const duration = MathUtils.random(config.Street_CustomerInBuildingTime_min, config.Street_CustomerInBuildingTime_max);
    visit.visitTime = world.gameTime;
    // The end is fixed on entry. A debug time other than zero replaces the random duration.
    visit.completeTime = visit.visitTime + (config.DebugStreetBuildingTime || duration);
    customer.showHideCount = 1;
    customer.needAddShowResId = 0;
    clearParts(actor, 'specialComing');
    BIZCustomer.setSubState(actor, visitState.Visit);
    BIZCustomer.addTip(actor, `在 ${visit.buildingActor.aAName} 开始消费。`);
  },
  [visitState.Visit](actor, visit) {
    if (visit && actor.world.gameTime >= visit.completeTime) BIZCustomer.setSubState(actor, visitState.Pay);
  },
  [visitState.Pay](actor, visit) {
    if (!visit) return;
    actor.customer.showHideCount = 0;
    BIZPathFind.drawPos(actor.currVenue, visit.buildingActor.building.config.exitPos, actor);
    const hasPaid = customerPayForVisitBuilding(actor, visit.buildingActor);
    BIZCustomer.addTip(actor, `在 ${visit.buildingActor.aAName} 结束消费。 发生支付 = ${hasPaid}。`);
    BIZCustomer.setSubState(actor, visitState.Complete);
  },
  [visitState.Complete](actor, visit) {
    const { customer, world } = actor;
    if (visit) BIZCustomer.addTip(actor, `离开 ${visit.buildingActor.aAName} 。`);
    destroyCurrentVisit(actor, true);
    // The visit can still be read here because a completed one isn't destroyed above. The time
    // noted starts the wait that checkWord measures.
    if (visit) customer.putStreetCheckInteractEvent(visit.buildingActor.building.config.id, world.gameTime);
    // With justVisitBuilding set he goes home after one completed visit, however many he would
    // otherwise make.
    if (customer.justVisitBuilding) BIZCustomer_Street.leaveVenue(actor);
    else checkVisitNextBuilding(actor);
  },
};

/**
 * The cast holds because gotoVisitBuilding refuses shops without a queue, and only its visits
 * reach this point.
 */
const queueOf = ({ buildingActor }: SBIZVisitBuilding) => buildingActor.building.queue as NonNullable<typeof buildingActor.building.queue>;

// ---- a look from outside, and a stroll ----

/** False when there is nothing else to look at. */
function gotoWatch(actor: CustomerActor, shops: readonly BuildingActor[]): boolean {
  const { world, currVenue: street } = actor;
  // The look just finished is still stored here, so he doesn't turn to the same shop twice
  // running.
  const current = stayOf(actor).visiting?.buildingActor;
  const others = shops.filter((shop) => shop !== current && getWatchPos(actor, shop).length > 0);
  if (!others.length) return false;
  const shop = MathUtils.pick(others);
  const spot = BIZPathFind.drawPos(street, getWatchPos(actor, shop)) ?? actor;
  const { gridWidth, gridHeight } = street.venue.pfInstance;
  const dx = (random() - 0.5) * (gridWidth - CELL_MARGIN[0]);
  // Puts him on the outline of a diamond within the cell: the further sideways, the less up or
  // down. In a cell of 40 by 20, dx = 8 gives (0.5 - 0.2) * 14 = 4.2, and dx = 0 gives 7.
  const dy = (0.5 - Math.abs(dx) / gridWidth) * (gridHeight - CELL_MARGIN[1]);
  walk(actor, WatchBuilding, shop, { x: spot.x + dx, y: spot.y + (random() < 0.5 ? dy : -dy) });
  // Stored only after walk(), which drops whatever visit it finds and would throw this one away.
  const visit = { justWatch: true, buildingActor: shop, pathId: actor.moveInfo.pathId, gotoTime: world.gameTime };
  stayOf(actor).visiting = Object.assign(SBIZVisitBuilding.create(), visit);
  return true;
}

/** Cells before a shop from which it can be watched. */
function getWatchPos({ currVenue: { venue } }: CustomerActor, { building }: BuildingActor): number[] {
  const { watchPos } = building.config;
  return watchPos.filter((_, i) => {
    // The list is flat: row, column, row, column. Both numbers of a pair look up the same cell, so
    // they stay or go together. In [4, 7, 5, 9], indexes 2 and 3 both test row 5, column 9.
    const [row, col] = [watchPos[i - (i % 2)], watchPos[i - (i % 2) + 1]];
    return venue.pfInstance.walkAble[row]?.[col] ?? false;
  });
}

function gotoStroll(actor: CustomerActor): void {
  const { world, currVenue: street } = actor;
  // Drawn from all shops, closed ones too, as he only walks past.
  const shop = MathUtils.pick((street as StreetActor).venue.street.getBuildingValues());
  const stay = stayOf(actor);
  stay.strollStartTime = stay.lastWantStopStrollTime = world.gameTime;
  walk(actor, StreetStroll, shop, BIZPathFind.drawPos(street, shop.building.config.exitPos) ?? shop);
}

/** To a place before a shop. He keeps no place in a line meanwhile. */
function walk(actor: CustomerActor, state: E_BIZCustomerMainState, { aAName: name }: BuildingActor, to: Point): void {
  const [tag, purpose] = state === WatchBuilding ? ['STREET_WATCH_', '围观'] : ['STREET_STROLL_', '闲逛'];
  destroyCurrentVisit(actor, false);
  begin(actor, state);
  const arrive = (): void => {
    // Strolling shares this sub-state, and stroll() takes it as the sign that he has arrived.
    BIZCustomer.setSubState(actor, watchState.Ready);
    BIZCustomer.addTip(actor, `到达 ${name} ${purpose}地点。`);
  };
  const isFound = BIZMove.walkTo(actor, to, arrive, tag + name);
  BIZCustomer.addTip(actor, `前往 ${name} 的 (${to.x}, ${to.y}) ${purpose}，不走寻常路 = ${!isFound}。`);
}

function watch(actor: CustomerActor): void {
  const { customer, world, moveInfo } = actor;
  const stay = stayOf(actor);
  const { visiting: visit } = stay;
  // If his path is gone before he arrives, he chooses anew instead of standing there for good.
  if (!visit || (customer.subState === watchState.Goto && !moveInfo.pfDistance?.getPath())) checkVisitNextBuilding(actor);
  else if (customer.subState === watchState.Ready) {
    const duration = MathUtils.random(config.Street_CustomerWatchBuildingTime_min, config.Street_CustomerWatchBuildingTime_max);
    assign(visit, { arriveTime: world.gameTime, watchTime: world.gameTime, watchComplete: world.gameTime + duration });
    BIZCustomer.setSubState(actor, watchState.Watch);
  } else if (customer.subState === watchState.Watch && world.gameTime >= visit.watchComplete) {
    // Looks have their own count and don't bring him closer to the number of visits after which he
    // goes home.
    stay.watchCount++;
    BIZCustomer.addTip(actor, `围观 ${visit.buildingActor.aAName} 结束。`);
    checkVisitNextBuilding(actor);
  }
}

function stroll(actor: CustomerActor): void {
  const { customer, world } = actor;
  // A failed roll doesn't restart the time, so the chance comes again on the very next step.
  const isTired = world.gameTime - stayOf(actor).lastWantStopStrollTime >= STROLL_MS && random() < STROLL_END_CHANCE;
  if (customer.subState === watchState.Ready || isTired) checkVisitNextBuilding(actor);
}
