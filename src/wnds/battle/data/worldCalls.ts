// Work that a world does beside its actors: calls put off to the end of a step, and functions that run in every step.
import { HashMap } from '../../../api/struct/HashMap';
import type { Callback } from '../../../api/utils/ApiUtils';
import { ArrayUtils } from '../../../api/utils/ArrayUtils';
import { ComHandler } from '../../../api/utils/ComHandler';
import { Pool } from '../../../api/utils/Pool';
import type { SBDWorld } from '../../../data/struct_battle';

const TIDY_EVERY_MS = 1000;

/** By world. */
const laterCallListMap = new HashMap<number, ComHandler[]>();

export function defer(world: SBDWorld, caller: object, func: Callback, args: readonly unknown[]): void {
  let calls = laterCallListMap.get(world.uniqId);
  if (!calls) laterCallListMap.put(world.uniqId, (calls = []));
  calls.push(Pool.createByClass(ComHandler).reuse().setTo(caller, func, args));
}

/** What is put off meanwhile waits for the next step. */
export function updateCallLater(world: SBDWorld): void {
  const calls = laterCallListMap.get(world.uniqId);
  if (!calls) return;
  const count = calls.length;
  for (let i = 0; i < count; i++) {
    calls[i].run(true);
    Pool.recoverByClass(calls[i]);
  }
  ArrayUtils.del(calls, 0, count);
}

export function dropDeferred(world: SBDWorld): void {
  for (const call of laterCallListMap.remove(world.uniqId) ?? []) {
    call.destroy();
    Pool.recoverByClass(call);
  }
}

/** Registrations are independent of each other: they are numbered, and run in that order. */
export function addStandAlone<P>(world: SBDWorld, caller: object, func: (world: SBDWorld, param: P) => unknown, param: P): void {
  const number = (world.standAloneFunc.getKeys().at(-1) ?? 0) + 1;
  world.standAloneFunc.put(number, () => func.call(caller, world, param));
}

export function updateStandAlone(world: SBDWorld): void {
  const functions = world.standAloneFunc.getValues();
  for (let i = 0, count = functions.length; i < count; i++) {
    if (functions[i]?.() === true) functions[i] = null;
  }
}

/** Drops the functions that have ended. */
export function cleanStandAlone(world: SBDWorld): void {
  if (world.gameTime < world.nextStandAloneClearTime) return;
  world.nextStandAloneClearTime = world.gameTime + TIDY_EVERY_MS;
  const { standAloneFunc } = world;
  for (let i = standAloneFunc.size() - 1; i >= 0; i--) if (!standAloneFunc.getValues()[i]) standAloneFunc.removeAtIndex(i);
}
