// What a tap on a customer does, or on what is shown over his head.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { ISync } from '../../../api/event/ISync';
import { isStray } from '../../../api/nodes/utils/blockTaps';
import { MyServer } from '../../../data/MyServer';
import { GameReward } from '../../../data/struct';
import type { CustomerActor, SBIZCusInteractEvent, SBIZDeviceProject } from '../../../data/struct_business';
import {
  E_ActorCanClickType,
  E_BIZActorEvent,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ConfirmWndType,
  E_DeviceProjectRewardStatus,
  E_JumpType,
  E_TaskType,
} from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { SDTask } from '../../../shared/server_data/SDTask';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import { pages } from '../../utils/pages';
import { BIZInteractEvent, GUIDE_CUSTOMER_NMW_EVENT_ID, PLOT_CREATE_CUSTOMER } from '../data/customer/BIZInteractEvent';

/**
 * Decides what a tap on a customer means and carries it out. The first case that fits wins: a
 * complaint, a fee that is due, an order without a hero, then his event or the search for him. Fee
 * and search ask the server first and change the customer only after a good answer. As he may be
 * gone by then, both remember his uniqId before they wait and compare it afterwards.
 */
const RELEASED = 'released';

/** Whether the tap was of use. */
export function clickCustomer(actor: CustomerActor): boolean {
  const { angry, angryTip, config, deviceProject: order, interactEvent, showTip } = actor.customer;
  const isSought = SDTask.customerList.includes(config.id);
  // A finger that taps on may have meant somebody before him, whose bubble went with the first tap.
  const isMeant = !isStray();
  // A stray tap opens nothing, yet it still counts as used and does not fall through to the cases
  // below.
  if (angry && angryTip) isMeant && WndConfirmDialog.open('顾客反馈', angryTip, null, E_ConfirmWndType.Notify);
  else if (order?.processComplete && order.rewardStatus === E_DeviceProjectRewardStatus.RewardDoing) collectFee(actor, order);
  else if (order && !order.processComplete && !order.heroProcessId && order.waitTime <= order.maxWaitTime) {
    // The page stays shut while customerMgr already holds a deviceProject.
    if (isMeant && !actor.world.customerMgr.deviceProject) pages.serviceArrange.open(actor);
  } else {
    // One tap can do both: answer his event and report him as found.
    if (interactEvent) answer(actor, interactEvent);
    // The announcement of a match leads away from him.
    if (isSought && !(interactEvent && showTip)) find(actor);
    // False only if he had neither an event nor a task, so the caller can treat the tap as unused.
    return !!interactEvent || isSought;
  }
  return true;
}

function answer(actor: CustomerActor, { config }: SBIZCusInteractEvent): void {
  const { customer } = actor;
  // The two fixed ids go first, because they must not end in the general case, which removes the
  // event at once.
  if (config.id === GUIDE_CUSTOMER_NMW_EVENT_ID) release(actor);
  else if (config.id === PLOT_CREATE_CUSTOMER) PlotActivateUtils.clickActiveCustomer.add(customer.config.id);
  else if (customer.showTip) JumpPageUtils.storePage(E_JumpType.BattleTimeExtreme);
  else BIZInteractEvent.removeEvent(actor, true);
}

/** The tutorial talks to him first, and goes on when he has come into the fighting hall. */
function release(actor: CustomerActor): void {
  const { customer } = actor;
  // He can be tapped again while the tutorial still talks; without this mark each tap would add
  // another listener.
  if (customer.getCheckDone(RELEASED)) return;
  customer.putCheckDone(RELEASED, 1);
  ISync.on(NEW_GUIDE_CONTENT_EVENT, actor, (name) => {
    if (name !== 'release_niu_mo_wang') return false;
    BIZInteractEvent.removeEvent(actor, false);
    // Listened for only after his release, and halls other than the fighting hall do not move the
    // tutorial on.
    actor.on(E_BIZActorEvent.EnterVenue, actor, () => {
      if (actor.currVenue.venue.venueType === E_BIZVenueType.FightHall) GuideMain.nextStep();
    });
    return true;
  });
}

/** He pays for the services that he has had. */
async function collectFee(actor: CustomerActor, project: SBIZDeviceProject): Promise<void> {
  // Taken before the wait: the reward is shown in the venue where he was tapped, even if he has
  // walked on.
  const { currVenue, customer, world, uniqId } = actor;
  if (!project.heroProcessId) AudioMgr.playEffect('service_complete');
  const request = { customerId: customer.config.id, projectIdArr: [...project.getInfoKeys()] };
  const paid = await ask('business/device_project/RecvProjectFee', request, `fee ${uniqId}`);
  // Without an answer the order keeps RewardDoing, so a further tap can ask for the fee again.
  if (!paid || !actor.isSame(uniqId)) return;
  project.rewardStatus = E_DeviceProjectRewardStatus.RewardDone;
  world.dispatch(E_BIZWorldEvent.DelDeviceProject, project, actor);
  actor.removeCanClick(E_ActorCanClickType.DeviceProject);
  const reward = GameReward.create();
  SDReward.loadFromNet(reward, paid);
  if (!SDReward.isEmpty(reward)) currVenue.dispatch(E_BIZWorldEvent.ShowCustomerAddRes, actor, reward);
  // The reward lives only for the dispatch above; a listener that needs the amounts later has to
  // copy them.
  reward.destroy();
}

/** A task has sent the player to look for him. */
async function find(actor: CustomerActor): Promise<void> {
  const { customer, world, uniqId } = actor;
  const request = { taskType: E_TaskType.FindSpecialCustomer, value: 1, params: [customer.config.id] };
  if (!(await ask('task/StatisticsTaskByClient', request, `found ${uniqId}`))) return;
  // Comes before the check on the actor, since the list belongs to the player and has to be
  // renewed even if this customer has left.
  SDTask.getFindCustomerList(MyServer.sdPlayer);
  if (!actor.isSame(uniqId)) return;
  actor.removeCanClick(E_ActorCanClickType.HeroTask_FindCustomer);
  world.dispatch(E_BIZWorldEvent.CustomerFound, actor);
}
