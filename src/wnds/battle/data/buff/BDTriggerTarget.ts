import { HashMap } from '../../../../api/struct/HashMap';
import type { SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { BDWorld } from '../BDWorld';
import { type ActorMap, BDCollision } from '../utils/BDCollision';

export class BDTriggerTarget {
  /**
   * Makes a trigger: whoever `query` finds when it is pulled is affected for so many ms of world time, unless it still is.
   * `apply` puts the effect on and takes it off; not from actors that have gone.
   */
  static justOnceInDuration(
    actor: SBDActor,
    duration: number,
    query: (found: ActorMap) => void,
    apply: (target: SBDActor, on: boolean) => void,
  ): () => void {
    const { world } = actor;
    const ends = new HashMap<number, number>();
    const takeOff = ({ gameTime }: SBDWorld): void => {
      for (let i = ends.size() - 1; i >= 0; i--) {
        if (ends.getValues()[i] > gameTime) continue;
        const target = world.getActor(ends.getKeys()[i]);
        ends.removeAtIndex(i);
        if (target) apply(target, false);
      }
    };
    BDWorld.putAloneFunc(world, actor, takeOff, null);

    return () => {
      const found = BDCollision.getActorMap();
      query(found);
      for (const target of found.getValues()) {
        if (ends.get(target.uniqId)) continue;
        ends.put(target.uniqId, world.gameTime + duration);
        apply(target, true);
      }
      BDCollision.recoverActorMap(found);
    };
  }
}
