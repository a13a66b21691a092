// Work that a world does beside its actors: calls put off to the end of a step, and functions that run in every step.
import { HashMap } from '../../../api/struct/HashMap';
import { ApiUtils, type Callback } from '../../../api/utils/ApiUtils';
import { ArrayUtils } from '../../../api/utils/ArrayUtils';
import type { SBDWorld } from '../../../data/struct_battle';

const TIDY_EVERY_MS = 1000;

/** A call that is put off. Every bullet brings one, so they are used again and hold their arguments themselves. */
interface Deferred {
  caller: object | null;
  func: ((a: unknown, b: unknown) => unknown) | null;
  a: unknown;
  b: unknown;
}

/** By world. */
const laterCallListMap = new HashMap<number, Deferred[]>();
const idle: Deferred[] = [];

export function defer(world: SBDWorld, caller: object, func: Callback, a: unknown, b: unknown): void {
  let calls = laterCallListMap.get(world.uniqId);
  if (!calls) laterCallListMap.put(world.uniqId, (calls = []));
  const call = idle.pop() ?? { caller: null, func: null, a: null, b: null };
  call.caller = caller;
  call.func = func as Deferred['func'];
  call.a = a;
  call.b = b;
  calls.push(call);
}

/** What is put off meanwhile waits for the next step. */
export function updateCallLater(world: SBDWorld): void {
  const calls = laterCallListMap.get(world.uniqId);
  if (!calls) return;
  const count = calls.length;
  for (let i = 0; i < count; i++) {
    const call = calls[i];
    const { caller, func, a, b } = call;
    call.caller = call.func = call.a = call.b = null;
    if (!ApiUtils.isDestroyed(caller)) func?.call(caller, a, b);
    // It may have ended the world.
    if (!calls.length) return;
  }
  for (let i = 0; i < count; i++) idle.push(calls[i]);
  ArrayUtils.del(calls, 0, count);
}

export function dropDeferred(world: SBDWorld): void {
  const calls = laterCallListMap.remove(world.uniqId);
  if (calls) ArrayUtils.clear(calls);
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
