// The frame of the effects of a map: each runs in every step from the set-up of the battle to its end.
import type { SBDMapEffect, SBDWorld } from '../../../../data/struct_battle';
import { BDWorld } from '../BDWorld';
import type { MapEffect } from '../slots';
import type { StateClass } from '../utils/StateClass';

type Slot = Extract<keyof SBDMapEffect, `me${number}`>;
type StateIn<K extends Slot> = NonNullable<SBDMapEffect[K]>;

export function mapEffect<K extends Slot>(
  slot: K,
  state: () => StateClass<StateIn<K>>,
  step: (world: SBDWorld, state: StateIn<K>, param: readonly number[]) => void,
  /** Under which id it stands among the bonuses of the battle. */
  shownAs = 0,
): MapEffect {
  return (world, effect, param) => {
    const made = state().create();
    effect[slot] = made as SBDMapEffect[K];
    const update = (): void => step(world, made, param);
    BDWorld.putAloneFunc(world, effect, update, null);
    update();
    if (shownAs) BDWorld.addMapEffectBuffShow(world, shownAs);
  };
}
