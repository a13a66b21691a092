import { type SBDActor, SBDBleedItem } from '../../../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../../../shared/enums';

/** Bleeding: something that happens to an actor at an interval until an end. */
export class BDBlood {
  /** Renews the end when the same sender already does this; `tick` has to be the same function each time. */
  static add(sender: SBDActor, target: SBDActor, endTime: number, interval: number, tick: (actor: SBDActor) => void): void {
    const items = target.bleed.getItemValues();
    const running = items.findLast((one) => one.senderId === sender.uniqId && one.duration === interval && one.callBack === tick);
    if (running) {
      running.endTime = endTime;
      return;
    }
    const item = SBDBleedItem.create();
    item.sender = sender;
    item.senderId = sender.uniqId;
    item.endTime = endTime;
    item.duration = interval;
    item.callBack = tick;
    item.nextCallTime = target.world.gameTime + interval;
    target.bleed.putItem(item.uniqId, item);
    if (items.length === 1) target.world.dispatch(E_BDWorldEvent.BloodExist, target);
  }

  /** One tick of each in a step. It may kill the actor; the others go on all the same. */
  static update(actor: SBDActor): void {
    const { bleed, world } = actor;
    const items = bleed.getItemValues();
    for (let i = items.length - 1; i >= 0; i--) {
      const item = items[i];
      if (world.gameTime > item.endTime) {
        bleed.removeItem(item.uniqId, true);
        if (items.length === 0) world.dispatch(E_BDWorldEvent.BloodDisappear, actor);
      } else if (world.gameTime >= item.nextCallTime) {
        item.nextCallTime += item.duration;
        item.callBack?.(actor);
      }
    }
  }
}
