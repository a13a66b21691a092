// What a whole map does to the battle on it: mud, thunder, wind, lava, gas. An effect begins with the battle and ends with it.
import { ITimer } from '../../../../api/timer/ITimer';
import { CDMapEffect } from '../../../../data/excel';
import { SBDMapEffect, type SBDWorld } from '../../../../data/struct_battle';
import { E_BDWorldEvent, E_MapEffectType } from '../../../../shared/enums';
import { members } from '../slots';
import { rowOf } from '../utils/rowOf';

/** Real time after which the views of a new battle listen. */
const VIEWS_READY_MS = 100;

export class BDMapEffect {
  static getConfig(source: CDMapEffect | number): CDMapEffect | null {
    return rowOf(CDMapEffect, source, 'map effect');
  }

  /** With parameters of the battle's own, if it brings some. */
  static create(world: SBDWorld, source: CDMapEffect | number, given: readonly number[] | null = null): void {
    const config = BDMapEffect.getConfig(source);
    if (!config) return;
    const effect = SBDMapEffect.create();
    effect.config = config;
    effect.param = given ?? config.param;
    world.putAutoDestroy(effect.uniqId, effect);
    const begin = members.mapEffects[config.id];
    if (begin) begin(world, effect, completeParam(effect.param, config));
    else if (config.id !== E_MapEffectType.Snow) console.warn(`unknown map effect with id = ${config.id}.`);
    const announce = (): void => world.dispatch(E_BDWorldEvent.MapEffectNew, config);
    if (world.gameTime === 0) ITimer.once(VIEWS_READY_MS, world, announce);
    else announce();
  }
}

/** What a battle leaves open is as the map's own row has it. */
const completeParam = (given: readonly number[], { param }: CDMapEffect): number[] =>
  Array.from({ length: Math.max(given.length, param.length) }, (_, i) => given[i] ?? param[i] ?? 0);
