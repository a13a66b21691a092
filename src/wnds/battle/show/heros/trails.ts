// What things that fly leave behind.
import { ITimer } from '../../../../api/timer/ITimer';
import type { SBDActor, SBDWarnZone } from '../../../../data/struct_battle';
import { E_BattleZIndex } from '../../../../shared/enums';
import type { ActorShow } from '../../layers/ActorShow';
import type { BattleLogicLayer } from '../../layers/BattleLogicLayer';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { withPrefab } from '../pins';

/** A trail fades after the end of what it followed. */
const FADE_MS = 500;

/**
 * The followed object's uniqId is kept from the call on. isSame(uniqId) then tells, after a wait
 * or on a later frame, whether the object still is the one the trail was made for.
 */
export function addTrail(layer: BattleLogicLayer, followed: SBDWarnZone | SBDActor, prefab: string, framesLater = 0): void {
  if (!layer.activeInHierarchy) return;
  const { uniqId } = followed;
  if (framesLater > 0) {
    // The second call leaves out framesLater, so it falls back to 0 and goes on to load the prefab
    // instead of waiting again.
    ITimer.frameOnce(framesLater, layer, () => followed.isSame(uniqId) && addTrail(layer, followed, prefab));
    return;
  }
  withPrefab(layer, prefab, null, (trail) => {
    const follow = (): void => {
      if (followed.isSame(uniqId)) {
        trail.x = followed.x;
        trail.y = followed.y;
      } else {
        // The loop has to stop here, or each further frame of the fade would schedule another
        // destroy.
        ITimer.clear(trail, follow, layer.worldTimer);
        ITimer.once(FADE_MS, trail, trail.destroy, null, layer.worldTimer);
      }
    };
    // Sets the position before the trail enters the layer, ahead of the loop's first tick.
    follow();
    layer.layers[E_BattleZIndex.KnifeLight].addChild(trail);
    ITimer.frameLoop(1, trail, follow, null, layer.worldTimer);
  });
}

/** Half a turn in so many seconds, for ever. */
export const spin = (layer: BattleLogicLayer, { tweenNode }: ActorShow, seconds: number): unknown =>
  ShowActorUtils.animate(layer, tweenNode, [{ by: { angle: 180 }, in: seconds }], Infinity);
