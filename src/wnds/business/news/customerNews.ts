// What the line of news tells of a world's customers: wishes that were met, and who waits for a word with the player.
import { ITimer } from '../../../api/timer/ITimer';
import type { CustomerActor, SBIZCusInteractEvent, SBIZCusOrientedEvent, SBIZWorld } from '../../../data/struct_business';
import { E_BIZCustomerEventType, E_BIZWorldEvent } from '../../../shared/enums';
import { PopImpInfoLayer } from '../../hud/PopImpInfoLayer';
import { BIZLayerCustomer, wishTarget } from '../layers/BIZLayerCustomer';

/**
 * Pause between a reward taken and the next wish.
 */
const NEXT_WISH_MS = 1268;

/** It outlasts the customer. */
interface MetWish {
  readonly text: string;
  readonly event: SBIZCusOrientedEvent;
  readonly actor: CustomerActor;
  /**
   * Copied when the wish is met. Comparing it with the actor later tells whether the actor still
   * stands for the same customer.
   */
  readonly uniqId: number;
  readonly customerId: number;
  readonly eventId: number;
}

/**
 * The line is emptied first, so entries of an earlier world do not stay beside those of this one.
 * Both kinds of news then listen on the world itself.
 */
export function announceCustomerEvents(world: SBIZWorld): void {
  PopImpInfoLayer.clear();
  announceWishes(world);
  announceCalls(world);
}

/** One at a time, each until the player has taken its reward. */
function announceWishes(world: SBIZWorld): void {
  const waiting: MetWish[] = [];
  let infoId = 0;
  const complete = async ({ actor, uniqId, customerId, eventId }: MetWish): Promise<void> => {
    // Kept apart from `infoId`, which may name another entry by the time the reply comes.
    const offered = infoId;
    // If the actor now stands for someone else, null is passed, and the ids saved with the wish
    // still say which event to complete.
    const there = actor.isSame(uniqId) ? actor : null;
    const isDone = await BIZLayerCustomer.reqCompleteCustomerEvent(there, E_BIZCustomerEventType.NeedEvent, eventId, customerId);
    // After a failure the entry stays where it is, so the player can tap it again.
    if (!isDone || !PopImpInfoLayer.isIdExist(offered)) return;
    PopImpInfoLayer.del(offered);
    ITimer.once(NEXT_WISH_MS, world, offer);
  };
  const offer = (): void => {
    // `shift` runs only when no entry is up; otherwise the wish would be taken from the queue and
    // lost.
    const wish = PopImpInfoLayer.isIdExist(infoId) ? null : waiting.shift();
    if (!wish) return;
    infoId = PopImpInfoLayer.add(wish.text, () => complete(wish));
    if (wish.actor.isSame(wish.uniqId)) wish.event.infoId = infoId;
  };
  world.on(E_BIZWorldEvent.UpdateOrientedEvent, world, (event: SBIZCusOrientedEvent, actor: CustomerActor) => {
    if (event.success !== 1) return;
    if (PopImpInfoLayer.isIdExist(event.infoId)) {
      PopImpInfoLayer.del(event.infoId);
      console.warn('定向事件出双在同一顾客');
    }
    const text = `<color=#e9653c>${actor.aAName}</c>如愿以偿体验到了<color=#e9653c>${wishTarget(event)}</c>`;
    waiting.push({ text, event, actor, uniqId: actor.uniqId, customerId: actor.customer.config.id, eventId: event.config.id });
    offer();
  });
}

/** One at a time, until it is over; then the newest of the others. */
function announceCalls(world: SBIZWorld): void {
  // A `Map` keeps the order of insertion, which is why the last value in `refresh` is the newest
  // call.
  const events = new Map<number, SBIZCusInteractEvent>();
  let offered = { uniqId: 0, infoId: 0 };
  const refresh = (): void => {
    // The entry goes once its event has left the map. If the event is still there, the entry
    // stays, even when newer calls have come in.
    if (!events.has(offered.uniqId)) PopImpInfoLayer.del(offered.infoId);
    const newest = [...events.values()].at(-1);
    if (!newest || PopImpInfoLayer.isIdExist(offered.infoId)) return;
    newest.infoId = PopImpInfoLayer.add(newest.config.text1, null, newest.config.id);
    offered = { uniqId: newest.uniqId, infoId: newest.infoId };
  };
  const forget = (): void => {
    // An event object can come to carry another `uniqId` than the key it was stored under. Such
    // entries are out of date and are dropped before the next call is picked.
    for (const [uniqId, event] of events) if (event.uniqId !== uniqId) events.delete(uniqId);
    refresh();
  };
  world.on(E_BIZWorldEvent.AddInteractEvent, world, (event: SBIZCusInteractEvent) => {
    if (PopImpInfoLayer.isIdExist(event.infoId)) {
      PopImpInfoLayer.del(event.infoId);
      console.warn('交互事件出双在同一顾客');
    }
    events.set(event.uniqId, event);
    forget();
  });
  world.on(E_BIZWorldEvent.DelInteractEvent, world, ({ uniqId }: SBIZCusInteractEvent) => {
    events.delete(uniqId);
    forget();
  });
}
