// What somebody in the business world is seen doing. Of the rules for customers the first that holds decides.
import type { Skeleton } from '../../../api/nodes/ani/Skeleton';
import type { CustomerActor, HeroActor, NpcActor, SBIZActor } from '../../../data/struct_business';
import {
  E_BIZConfig,
  E_BIZCustomerMainState,
  E_BIZCustomerSubState,
  E_BIZCustomerWatchBuildingState,
  E_BIZMoveStatus,
  E_BIZVenueType,
  E_DeviceProjectRewardStatus,
} from '../../../shared/enums';
import { BIZCustomer_Venue } from '../data/customer/venue/BIZCustomer_Venue';
import { BIZDeviceProject } from '../data/customer/venue/BIZDeviceProject';
import { BIZNpcDiPiXiaoHei } from '../data/npc/BIZNpcDiPiXiaoHei';
import { sceneHooks } from './sceneHooks';

const { Mansion, Street, GravityChamber } = E_BIZVenueType;
const { WatchBuilding, StreetStroll } = E_BIZCustomerMainState;
const { Wait, RewardDoing } = E_DeviceProjectRewardStatus;
const { NPCLeaveState, CustomerTranPosPlayTime } = E_BIZConfig;

const Idle = '00_Idle';
const Strolling = '01_Zoulu';
const Calling = '15_Qianshouguanyin';
const Straining = '17_Jiannanzoulu';

/**
 * What a rule returns counts by its truthiness alone, so it may give an object or a number:
 * `moveInfo.stop.size()` holds from 1 on and fails at 0.
 */
type Rule = (actor: CustomerActor) => unknown;

const isStopped = ({ moveInfo }: SBIZActor): boolean => moveInfo.moveStatus === E_BIZMoveStatus.Stop;
const isIn = ({ currVenue }: SBIZActor, venueType: E_BIZVenueType): boolean => currVenue?.venue.venueType === venueType;
/**
 * Looks at `subState` alone, so whoever uses it has to check `mainState` first, as the watching
 * rule and the stroll in the street both do.
 */
const isWatching: Rule = ({ customer }) => customer.subState !== E_BIZCustomerWatchBuildingState.Goto;

/** Anywhere he stands still when one of these holds. */
const STANDS: readonly Rule[] = [
  ({ customer }) => customer.interactEvent || customer.createStandStopTime > 0,
  // On the way to his service he walks.
  ({ customer: { deviceProject: order } }) =>
    order && (!order.processComplete || order.allUseComplete) && (order.rewardStatus === Wait || order.rewardStatus === RewardDoing),
  (actor) => BIZCustomer_Venue.inUseDeviceMainState(actor) && actor.customer.subState !== E_BIZCustomerSubState.Goto,
  (actor) => actor.customer.mainState === WatchBuilding && isWatching(actor),
  ({ customer, moveInfo }) => customer.loopAddRes?.stopMove || moveInfo.stop.size(),
  (actor) => {
    // A time of 0 means no passage. Otherwise the pause is counted in world time from the moment
    // stored, and its last instant still belongs to it because of `<=`.
    const { inTransPointTime } = actor.customer;
    return isIn(actor, Mansion) && inTransPointTime > 0 && actor.world.gameTime - inTransPointTime <= CustomerTranPosPlayTime;
  },
];

/** The action, and whether it goes on for ever. The object is used again. */
const action = { name: '', isLooped: true };

/**
 * The first part the actor has decides, in the order customer, hero, npc, plot customer, then the
 * fixed action of `showConfig`. `isLooped` is set back to true here since the functions below only
 * ever clear it. Read the result before the next call, which overwrites it.
 */
export function chooseAction(actor: SBIZActor, figure: Skeleton): Readonly<typeof action> {
  const { customer, hero, npc, showConfig } = actor;
  action.isLooped = true;
  if (customer) action.name = updateCustomerShow(actor as CustomerActor, figure);
  else if (hero) action.name = updateHeroShow(actor as HeroActor);
  else if (npc) action.name = updateNpcShow(actor as NpcActor, figure);
  else action.name = actor.plotCustomer ? updatePlotCustomerShow(actor) : showConfig.action;
  return action;
}

/**
 * Without `pfDistance`, or when that has no path, he stands, even if his move status is not Stop.
 */
const updatePlotCustomerShow = (actor: SBIZActor): string => (isStopped(actor) || !actor.moveInfo.pfDistance?.getPath() ? Idle : Strolling);

/**
 * This does more than choose a name: it may store `arriveStopTime` on the tips and put sweat on
 * the figure. Whoever calls it only to ask changes the customer too.
 */
function updateCustomerShow(actor: CustomerActor, figure: Skeleton): string {
  const { customer } = actor;
  // These come before all rules of a single venue, so somebody invited who is also held by an
  // event stands and does not call.
  for (let i = 0; i < STANDS.length; i++) if (STANDS[i](actor)) return Idle;
  if (isIn(actor, Mansion)) {
    const { giveTips } = customer;
    if (customer.invite) return Calling;
    // He has arrived but not yet given: Idle plays once instead of looping. Its length is kept in
    // `arriveStopTime` the first time; a length of 0 is not kept, and is measured again at the
    // next call.
    if (giveTips && !giveTips.giveDone && giveTips.arriveTime > 0) {
      giveTips.arriveStopTime ||= figure.getPlayDuration(Idle);
      action.isLooped = false;
      return Idle;
    }
  }
  if (isIn(actor, Street) && customer.mainState === StreetStroll && isWatching(actor)) return Idle;
  // In line and everywhere else. Without a path of their own some follow a hero, and others step through a door.
  if (isStopped(actor) && !BIZDeviceProject.isLed(actor) && !customer.enterVenueTime) return Idle;
  // In the gravity chamber a customer of star level 1 strains, while one of level 2 strolls as he
  // would anywhere else.
  if (!isIn(actor, GravityChamber) || customer.config.starLevel > 1) return Strolling;
  // This point is reached again and again while he walks, so only a figure that has no children
  // yet is given sweat.
  if (!figure.children.length) sceneHooks.sweat(figure);
  return Straining;
}

/**
 * Moving along a path comes before everything, even a repair. After that a started repair makes
 * him stand; else the mansion goes by whether he is at his post, and other venues by whether he
 * has just strolled.
 */
function updateHeroShow(actor: HeroActor): string {
  const { hero, moveInfo, world } = actor;
  if (moveInfo.pfDistance && moveInfo.moveStatus === E_BIZMoveStatus.Move) return 'Run';
  // Whoever still has to introduce himself waits; afterwards he strolls about.
  const isAtPost = hero.unRecruit ? !hero.unRecruit.talkDone : !hero.driveNpc?.busy && (!hero.driveNpc || hero.inMansionStandTime >= 0);
  // An exact comparison: he counts as strolling only if his last step was made at this very world
  // time. One tick without a step, and he stands.
  const hasStrolled = hero.randomWalk.lastMoveTime === world.gameTime;
  // The `||` binds tighter than the `?` before 'Stand', so a repair that has started gives 'Stand'
  // in any venue.
  return hero.repair?.startTime || (isIn(actor, Mansion) ? isAtPost : !hasStrolled) ? 'Stand' : 'Run';
}

function updateNpcShow({ npc, moveInfo, world }: NpcActor, figure: Skeleton): string {
  const { diPiXiaoHei: thug, xiaoLiZi, hcz: coach, mainState } = npc;
  if (thug) {
    // `lastDrive` of 0 means no kick yet; without that check he would kick while the world is
    // younger than one kick. With a duration of 800 and a kick at 5000 he attacks up to 5799 and
    // walks from 5800.
    const isKicking = thug.lastDrive > 0 && world.gameTime - thug.lastDrive < BIZNpcDiPiXiaoHei.driveDuration;
    if (!isKicking) return 'Walk';
    measureKick(figure);
    action.isLooped = false;
    return 'Attack1';
  }
  if (xiaoLiZi) {
    // Until he is clicked he uses Stand and Walk, afterwards Stand2 and Walk2, except that he
    // leaves with the plain Walk.
    if (!npc.clickDone)
      return (npc.standInQueen && moveInfo.moveStatus !== E_BIZMoveStatus.Move) || npc.clickTimeInterval > 0 ? 'Stand' : 'Walk';
    if (mainState === NPCLeaveState) return 'Walk';
    return !mainState || npc.stopStandTime > 0 ? 'Stand2' : 'Walk2';
  }
  // The coach walks until he is clicked and again when he leaves, and stands in between. An npc of
  // none of the three kinds stands.
  return coach && !(npc.clickDone && mainState !== NPCLeaveState) ? 'Walk' : 'Stand';
}

/** The simulation goes by a guess until the figure is there. */
function measureKick(figure: Skeleton): void {
  // Both values are static, so one figure measures for all. The flag is set before the length is
  // known: a length of 0 leaves the guess in force, and no second try follows.
  if (BIZNpcDiPiXiaoHei.driveDurationSet) return;
  BIZNpcDiPiXiaoHei.driveDurationSet = true;
  const ms = figure.getPlayDuration('Attack1');
  if (ms > 0) BIZNpcDiPiXiaoHei.driveDuration = ms;
}
