// Now and then a customer stands still under a bubble and waits for the player, until he is tapped or has waited long enough.
// The screens show the bubble and report to the server that he was heard.
import { MathUtils } from '../../../../api/math/MathUtils';
import { E_Timer } from '../../../../api/timer/E_Timer';
import { assign } from '../../../../api/utils/assign';
import type { CDInteractEvent } from '../../../../data/excel';
import { type CustomerActor, SBIZCusInteractEvent, type SBIZWorld } from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_ActorCanClickType, E_BIZInteractEvent, E_BIZWorldEvent } from '../../../../shared/enums';
import { CEInteractEvent } from '../../../../shared/excel_extend/customerEvent';
import { isHeldByGuide } from '../guideGate';
import { BIZCustomer } from './BIZCustomer';

/** Bubbles of the tutorial and of the story. */
export const GUIDE_CUSTOMER_NMW_EVENT_ID = 250;
export const PLOT_CREATE_CUSTOMER = 251;

const CHANCE = 0.1;
const MOST_AT_ONCE = 3;
const STANDING_REASON = 'CUSTOMER_INTERACT_EVENT';

/** What can happen at each moment, by the place that it belongs to. */
const CANDIDATES: Readonly<Record<number, (place: number) => readonly CDInteractEvent[] | null>> = {
  [E_BIZInteractEvent.AfterRecruit]: () => CEInteractEvent.afterRecruit,
  [E_BIZInteractEvent.BeforeLeaveMansion]: () => CEInteractEvent.beforeLeaveMansion,
  [E_BIZInteractEvent.AfterEnterVenue]: (hall) => CEInteractEvent.afterEnterVenue.get(hall),
  [E_BIZInteractEvent.UseDevice]: (deviceType) => CEInteractEvent.useDeviceMap.get(deviceType),
  [E_BIZInteractEvent.VisitStreetBuilding]: (building) => CEInteractEvent.visitStreetBuilding.get(building),
};

export class BIZInteractEvent {
  /** Whether the customer stops for something at this moment. He does `then` when it is over, else he just goes on. */
  static trigger(actor: CustomerActor, moment: E_BIZInteractEvent, then: (() => void) | null = null, place = 0): boolean {
    const { customer, world } = actor;
    if (customer.interactEvent || customer.angry || random() >= CHANCE || isHeldByGuide()) return false;
    const rows = CANDIDATES[moment](place) ?? [];
    if (!rows.length || countWaiting(world) >= MOST_AT_ONCE) return false;
    BIZInteractEvent.addEvent(actor, MathUtils.pick(rows), then);
    return true;
  }

  static addEvent(actor: CustomerActor, config: CDInteractEvent, then: (() => void) | null = null): void {
    const { customer, world, moveInfo } = actor;
    BIZInteractEvent.removeEvent(actor, false);
    const event = SBIZCusInteractEvent.create();
    assign(event, { config, createTime: world.gameTime, callBack: then });
    customer.interactEvent = event;
    moveInfo.putStop(STANDING_REASON, world.gameTime);
    actor.putCanClick(E_ActorCanClickType.InteractEvent, 1);
    world.dispatch(E_BIZWorldEvent.AddInteractEvent, event, actor);
  }

  /** One step. True while the customer does nothing else. */
  static update(actor: CustomerActor): boolean {
    const { interactEvent: event } = actor.customer;
    if (!event) return false;
    const { maxTime } = event.config;
    if (maxTime > 0 && actor.world.gameTime - event.createTime >= maxTime * E_Timer.Second) BIZInteractEvent.removeEvent(actor, false);
    return !!actor.customer.interactEvent;
  }

  /** The event is over; `completed` when the player has answered it. */
  static removeEvent(actor: CustomerActor, completed: boolean): void {
    const { customer, world, moveInfo } = actor;
    const { interactEvent: event } = customer;
    if (!event) return;
    const { callBack } = event;
    if (completed) world.dispatch(E_BIZWorldEvent.ReqInteractEvent, event, actor, () => {});
    world.dispatch(E_BIZWorldEvent.DelInteractEvent, event, actor);
    customer.interactEvent = null;
    event.destroy();
    moveInfo.removeStop(STANDING_REASON);
    actor.removeCanClick(E_ActorCanClickType.InteractEvent);
    callBack?.();
  }
}

/** Those who wait for as long as it takes don't count. */
function countWaiting(world: SBIZWorld): number {
  const isWaiting = (id: number): boolean => (world.getActor(id)?.customer?.interactEvent?.config.maxTime ?? 0) > 0;
  return BIZCustomer.customerIdMap.getKeys().filter(isWaiting).length;
}
