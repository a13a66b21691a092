// What hangs over customers: what they say and want, what they wait for, and what they have given.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBlockBuilding, CDDeviceType, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { GameReward } from '../../../data/struct';
import type {
  CustomerActor,
  PlotCustomerActor,
  SBIZActor,
  SBIZCusInteractEvent,
  SBIZCusOrientedEvent,
  VenueActor,
} from '../../../data/struct_business';
import { animate, Prefab, Sprite } from '../../../engine';
import {
  E_BIZCustomerEventType,
  E_BIZNeedEventType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_DeviceProjectRewardStatus,
  E_TaskType,
} from '../../../shared/enums';
import { CECustomerLevel } from '../../../shared/excel_extend/customer';
import { CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDReward } from '../../../shared/server_data/SDReward';
import { WndGetRewardIntimate } from '../../customer/WndGetRewardIntimate';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { BIZCustomer } from '../data/customer/BIZCustomer';
import { BIZPlotCustomer } from '../data/customer/BIZPlotCustomer';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZShowUtils, E_HeadShowPriority, HEAD_SHOW_ACTIVE_CHECK_KEY } from './BIZShowUtils';
import { Bubbles, bringIntoView, say } from './bubbles';
import { listenCustomerSkill } from './customerMarks';

/**
 * Connects the events of customers with the bubbles over their heads. Each listener below owns one
 * or two Bubbles sets: an add event of the world shows a bubble, a delete event removes it, and a
 * tap is handed to the customer's own click logic. Where customers may already carry something
 * when the scene is built, a loop at the end of the listener catches up with them. Completed
 * events go through reqCompleteCustomerEvent, which asks the server and sends the gain back as a
 * world event for the number over the head.
 */
const events = E_BIZWorldEvent;
const sign = (name: string | number): string => `images/dynamic_icon/interact_event/${name}`;
const REWARD_GAP_MS = 228;
const REWARD_DY = 68;
/**
 * Tap handlers also receive the bubble; this hands on the actor alone.
 */
const click = (actor: CustomerActor): boolean => BIZCustomer.click(actor);

export class BIZLayerCustomer {
  static init(venue: VenueActor, layer: BIZBaseLayer): void {
    // World events reach the layers of other venues too, so the place is tested at the time of the
    // event. Removals skip the test, so a bubble goes even if the customer has already moved to
    // another venue.
    const isHere = (actor: SBIZActor): boolean => actor.currVenue === venue;
    listenInteractEvent(venue, layer, isHere);
    listenAnger(venue, layer, isHere);
    listenOrientedEvent(venue, layer, isHere);
    listenCustomerSkill(venue, layer);
    listenClick(venue, layer, isHere);
    listenDeviceProject(venue, layer, isHere);
    initPlotCustomerPop(venue, layer, isHere);
    // The amount is not kept for later: what is earned while the layer is hidden gets no line.
    venue.on(events.ShowCustomerAddRes, layer, (actor: SBIZActor, reward: GameReward) => {
      if (isHere(actor) && layer.activeInHierarchy) showConfigReward(layer, actor, reward);
    });
    venue.world.on(events.ShowCustomerSkillLoopAddRes, layer, (actor: CustomerActor) => {
      // Read at the time of the event, as the customer may have no such gain running.
      const { loopAddRes } = actor.customer;
      if (isHere(actor) && loopAddRes) BIZShowUtils.showResAdd(actor, layer, resIcon(loopAddRes.resId), loopAddRes.resNum);
    });
  }

  /** He was heard, and may be gone by now: the server knows what that brings. */
  static async reqCompleteCustomerEvent(
    actor: CustomerActor | null,
    eventType: E_BIZCustomerEventType,
    eventId: number,
    customerId = actor?.customer.config.id ?? 0,
  ): Promise<boolean> {
    // Without a server the event counts as completed, and no gain is shown.
    if (MyServer.UnUseServer) return true;
    // Taken before the wait. Afterwards isSame compares it, because the actor may no longer stand
    // for this customer.
    const uniqId = actor?.uniqId ?? 0;
    const reply = await ask('business/customer/CompleteCustomerEvent', { customerId, eventType, eventId });
    const gain = reply?.addFavorability ?? 0;
    const known = MyServer.sdPlayer.business.customerMgr.getTypeInfo(customerId);
    // Without a gain, or for a customer the player's data does not know, nothing is shown, yet the
    // result below can still be true.
    if (gain && known) {
      const now = known.favorability;
      // The player's data is taken to hold the gain already, so the former value is now minus
      // gain. With a gain of 10 and 105 now, the levels at 105 and 95 are compared.
      const hasRisen = CECustomerLevel.getCustomerLevel(customerId, now) !== CECustomerLevel.getCustomerLevel(customerId, now - gain);
      // Needs and level rises get a window, which works without the actor. A lesser gain becomes a
      // number over his head, so he must still be there.
      if (eventType === E_BIZCustomerEventType.NeedEvent || hasRisen) WndGetRewardIntimate.open(customerId, gain, now);
      else if (actor?.isSame(uniqId)) actor.world.dispatch(events.ShowInteractEventResult, actor, gain);
    }
    // Tells whether the server answered, not whether anything was gained.
    return !!reply;
  }
}

type Test = (actor: SBIZActor) => boolean;

/** Whoever was tapped bounces. */
function listenClick(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  venue.world.on(events.ClickActor, layer, (actor: SBIZActor) => {
    if (actor.customer && isHere(actor)) layer.actorShows.get(actor.uniqId)?.playBounce();
  });
}

/**
 * Two sets share the same events: the usual bubble with its ring of remaining time, and an
 * invitation for customers with showTip set.
 */
function listenInteractEvent(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  const { world } = venue;
  const bubbles = new Bubbles<CustomerActor>(layer, {
    path: 'ui/business/guest_progress_bg',
    priority: E_HeadShowPriority.InteractEvent,
    isWanted: ({ customer }) => !!customer.interactEvent,
    build(bubble, actor) {
      const { interactEvent: event } = actor.customer;
      // The event may have ended between the request for the bubble and its building.
      if (!event) return;
      const { config, createTime } = event;
      fill(bubble, { icon: GameIconUtils.getInteractEventIcon(config) });
      guideNode('niu_mo_wang_coming', bubble, undefined, actor);
      const ring = NodeUtils.need(bubble, 'guest_progress', Sprite);
      // maxTime is in seconds, the game time in milliseconds. With a maxTime of 20 and 5 s gone,
      // the ring stands at 1 - 5000 / 20000 = 0.75. With a maxTime of zero the ring is left alone,
      // which also avoids dividing by it.
      const most = config.maxTime * 1000;
      if (most > 0) ITimer.frameLoop(1, bubble, () => void (ring.fillRange = Math.max(0, 1 - (world.gameTime - createTime) / most)));
    },
    tap(actor, bubble) {
      guideNode('click_interact_event', bubble)(actor);
      click(actor);
    },
  });
  const invitations = new Bubbles<CustomerActor>(layer, {
    path: 'ui/business/pop_show_tip',
    priority: E_HeadShowPriority.InteractEvent,
    dy: -20,
    build(bubble) {
      say(bubble, '星际极限挑战开始啦!');
      // Grows in 0.5 s and stands for 4.5 s, so the invitation pops up again every 5 s.
      animate(NodeUtils.need(bubble, 'bg'), [{ set: { scale: 0 } }, { to: { scale: 0.9 }, in: 0.5 }, 4.5], { times: Infinity });
    },
    tap: click,
  });
  // Chosen when the bubble is shown; a later change of showTip does not swap it.
  const show = (actor: CustomerActor): void => (actor.customer.showTip ? invitations : bubbles).show(actor);
  world.on(events.AddInteractEvent, layer, (_event: SBIZCusInteractEvent, actor: CustomerActor) => void (isHere(actor) && show(actor)));
  world.on(events.DelInteractEvent, layer, (_event: SBIZCusInteractEvent, actor: CustomerActor) => bubbles.remove(actor));
  // The test for the place keeps the layers of other venues from sending the same request. done is
  // optional and receives whether the server answered.
  world.on(events.ReqInteractEvent, layer, ({ config }: SBIZCusInteractEvent, actor: CustomerActor, done?: (isDone: boolean) => void) => {
    if (isHere(actor)) void BIZLayerCustomer.reqCompleteCustomerEvent(actor, E_BIZCustomerEventType.InteractEvent, config.id).then(done);
  });
  world.on(events.ShowInteractEventResult, layer, (actor: SBIZActor, gain: number) => {
    if (isHere(actor)) BIZShowUtils.showResAdd(actor, layer, null, gain);
  });
  // These customers got their event before the listeners stood, so no add event will come for
  // them.
  for (const actor of venue.venue.getCustomerValues()) if (actor.customer.interactEvent) show(actor);
}

/** Whoever has lost his patience says why when he is tapped. */
function listenAnger(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  const angry = new Bubbles<CustomerActor>(layer, {
    path: 'ui/business/guest_progress_bg',
    priority: E_HeadShowPriority.Angry,
    build: (bubble) => fill(bubble, { icon: sign('guest_angry') }),
    tap: click,
  });
  // The timeout alone is not enough: angry must also be set on the customer when the event
  // arrives.
  venue.world.on(
    events.Customer_TimeoutAngry,
    layer,
    (actor: CustomerActor) => void (isHere(actor) && actor.customer.angry && angry.show(actor)),
  );
}

/** What he would like to try: a hall, a device or a shop. */
export function wishTarget({ config, deviceId, deviceLevel }: SBIZCusOrientedEvent): string {
  // needVenueId serves two tables: venues for a hall, block buildings for a shop in the street. An
  // unknown id gives an empty name.
  const { eventType, needVenueId, needDeviceId } = config;
  if (eventType === E_BIZNeedEventType.Venue) return CDVenue.getData(needVenueId)?.name ?? '';
  if (eventType === E_BIZNeedEventType.Street) return CDBlockBuilding.getData(needVenueId)?.name ?? '';
  if (eventType !== E_BIZNeedEventType.Device) return '';
  // The name of the exact device level comes first. If it is missing or empty, the level is put
  // before the name of the type, as in 3级 for level 3; an unknown type shows its id instead.
  const row = CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(deviceLevel);
  return row?.name || `${deviceLevel}级${CDDeviceType.getData(needDeviceId)?.name || ` device_type = ${needDeviceId}`}`;
}

function wishText(event: SBIZCusOrientedEvent): string {
  const { text, satisfyTxt, dissatisfyTxt } = event.config;
  // Three states: 1 for satisfied, -1 for dissatisfied, and anything else means that the wish is
  // still open.
  const said = event.success === 1 ? satisfyTxt : event.success === -1 ? dissatisfyTxt : text;
  // Replaces the first stretch between two ampersands, marks included, with the coloured name of
  // the target; a text without such a pair stays as it is. The replacement is a function, so a
  // dollar sign in a name has no special meaning.
  return said.replace(/&[^&]*&/, () => `<color=#e9653c>${wishTarget(event)}</c>`);
}

/**
 * The wish can outlast a visit to one venue, so outside the street the tip also follows the
 * customer as he enters and leaves.
 */
function listenOrientedEvent(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  const { world } = venue;
  const tips = new Bubbles<CustomerActor>(layer, {
    path: 'ui/business/oriented_tip_bg',
    priority: E_HeadShowPriority.OrientedEvent,
    isWanted: ({ customer }) => !!customer.orientedEvent,
    build: (tip, { customer }) => customer.orientedEvent && say(tip, wishText(customer.orientedEvent)),
  });
  // VenueAddActor brings actors of other kinds too. The test for orientedEvent passes over them,
  // which is what allows the cast.
  const show = (actor: SBIZActor): void => void (actor.customer?.orientedEvent && isHere(actor) && tips.show(actor as CustomerActor));
  world.on(events.AddOrientedEvent, layer, (_event: SBIZCusOrientedEvent, actor: CustomerActor) => show(actor));
  world.on(events.DelOrientedEvent, layer, (_event: SBIZCusOrientedEvent, actor: CustomerActor) => tips.remove(actor));
  world.on(events.UpdateOrientedEvent, layer, (event: SBIZCusOrientedEvent, actor: CustomerActor) => {
    const tip = tips.get(actor);
    // The event carries its outcome by now, so the same call can yield the answer instead of the
    // wish.
    if (tip) say(tip, wishText(event));
    // How it went is told until he goes.
    tips.forget(actor);
  });
  // In the street a tip comes from the add event alone: neither arrivals nor those already present
  // are looked at.
  if (venue.venue.venueType === E_BIZVenueType.Street) return;
  venue.on(events.VenueAddActor, layer, show);
  venue.on(events.VenueRemoveActor, layer, (actor: CustomerActor) => tips.remove(actor));
  for (const actor of venue.venue.getCustomerValues()) show(actor);
}

/** Services that customers have ordered: the sign tells whether they wait, or want to pay. */
function listenDeviceProject(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  const bubbles = new Bubbles<CustomerActor>(layer, {
    path: 'ui/customer/service_item/service_pop_customer',
    priority: E_HeadShowPriority.DeviceProject,
    isWanted: ({ customer }) => !!customer.deviceProject,
    build(bubble, actor) {
      const { uniqId, customer } = actor;
      // Held for the life of the bubble. The loop below reads its fields again each time, so
      // changes to the order show without a new event.
      const order = customer.deviceProject;
      if (!order) return;
      guideNode('click_device_project_customer', bubble, undefined, uniqId);
      // Lessons and quests point at it only while a tap does something.
      const [reward, need] = ['reward', 'need'].map((name) => NodeUtils.need(bubble, name));
      guideNode('get_device_project_reward', reward, undefined, uniqId);
      const look = { param: customer.config.id, angle: 270, reveal: () => bringIntoView(actor) };
      weakNode(bubble, [E_TaskType.ServiceXCustomerCount], { ...look, test: () => reward.active || need.active });
      // The service is finished and its reward has yet to be collected.
      const isReady = (): boolean => order.processComplete && order.rewardStatus === E_DeviceProjectRewardStatus.RewardDoing;
      // Neither finished nor taken up by a hero. While a hero is at work both tests fail, and the
      // bubble has nothing to show.
      const isWaiting = (): boolean => !order.processComplete && !order.heroProcessId;
      // On his way, and while he is served, he wants nothing.
      bubble.bag[HEAD_SHOW_ACTIVE_CHECK_KEY] = () => isReady() || isWaiting();
      const show = (): void => {
        // Anger replaces the need sign but leaves the mask running. With a waitTime of 40, an
        // angryTime of 30 and a maxWaitTime of 60, need is off, angry is on and the mask stands at
        // 40 / 60, about 0.67. A maxWaitTime of zero is taken as 1 to avoid dividing by it.
        const isAngry = isWaiting() && order.waitTime >= order.angryTime;
        fill(bubble, {
          reward: isReady(),
          need: isWaiting() && !isAngry,
          angry: isAngry,
          mask: [isWaiting(), Math.min(1, order.waitTime / (order.maxWaitTime || 1))],
        });
      };
      ITimer.frameLoop(5, bubble, show);
      // Sets the signs at once, since the loop comes round just every fifth frame.
      show();
    },
    tap(actor, bubble) {
      // Name and uniqId match those given in build, so the lesson step belongs to this very
      // customer.
      guideNode('click_device_project_customer', bubble)(actor.uniqId);
      click(actor);
    },
  });
  venue.world.on(events.AddDeviceProject, layer, (_order: unknown, actor: CustomerActor) => void (isHere(actor) && bubbles.show(actor)));
  venue.world.on(events.DelDeviceProject, layer, (_order: unknown, actor: CustomerActor) => bubbles.remove(actor));
  // Orders placed before the scene was built send no further add event.
  for (const actor of venue.venue.getCustomerValues()) if (actor.customer.deviceProject) bubbles.show(actor);
}

function initPlotCustomerPop(venue: VenueActor, layer: BIZBaseLayer, isHere: Test): void {
  const bubbles = new Bubbles<PlotCustomerActor>(layer, {
    path: 'ui/business/guest_progress_bg',
    priority: E_HeadShowPriority.InteractEvent,
    // The loop at the end offers all plot customers of the venue without looking at showPop, so
    // the condition has to stand here.
    isWanted: ({ plotCustomer }) => plotCustomer.showPop,
    build(bubble, actor) {
      const { uniqId, plotCustomer } = actor;
      const reveal = (): void => bringIntoView(actor);
      fill(bubble, { icon: sign(250) });
      guideNode('click_plot_customer', bubble, reveal, uniqId);
      // plotConfig may be missing; the hint then has no customer as its param.
      weakNode(bubble, [E_TaskType.CustomerChat], { param: plotCustomer.plotConfig?.customer, angle: 270, reveal });
    },
    tap(actor, bubble) {
      guideNode('click_plot_customer', bubble)(actor.uniqId);
      BIZPlotCustomer.click(actor);
    },
  });
  venue.world.on(events.AddPlotCustomerPop, layer, (actor: PlotCustomerActor) => void (isHere(actor) && bubbles.show(actor)));
  venue.world.on(events.DelPlotCustomerPop, layer, (actor: PlotCustomerActor) => bubbles.remove(actor));
  for (const actor of venue.venue.getPlotCustomerValues()) bubbles.show(actor);
}

/**
 * Takes the position at the moment of the gain. The lines hang in the layer and not on the figure,
 * so they stay in place when the customer walks on or leaves.
 */
function showConfigReward(layer: BIZBaseLayer, { x, y, height }: SBIZActor, reward: GameReward): void {
  const [kinds, ids, counts]: [number[], number[], number[]] = [[], [], []];
  // Fills three lists that belong together by index: the same i gives kind, id and count of one
  // gain.
  SDReward.getRewardIdNumType(MyServer.sdPlayer, reward, kinds, ids, counts);
  // Each line starts 228 ms after the one before, so the third comes at 456 ms and they do not
  // cover each other.
  for (const [i, count] of counts.entries())
    ITimer.once(
      REWARD_GAP_MS * i,
      layer,
      () =>
        Loader.loadRes('prefabs/ui/battle/quick_fight_add_res', 'prefab', (_error, prefab) => {
          // The layer may have been destroyed while the prefab was loading.
          if (!(prefab instanceof Prefab) || !layer.isValid) return;
          const line = NodeUtils.instantiate(prefab);
          fill(line, {
            icon: GameItemUtils.getIconUrlForRewardType(kinds[i], ids[i]) ?? '',
            count: `+${StringUtils.getBigNumberShow(count)}`,
          });
          assign(line, { x, y: y + REWARD_DY + height });
          layer.addChild(line, 999);
          // Runs beside the animation below. The rise takes 0.68 s; the other waits 0.38 s and
          // fades for 0.3 s, so the line is destroyed just as the rise ends.
          animate(line, [{ by: { y: 168 }, in: 0.68 }]);
          animate(line, [0.38, { to: { opacity: 0 }, in: 0.3 }, () => line.destroy()]);
        }),
      null,
      undefined,
      false,
    );
}
