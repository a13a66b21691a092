// A call that is made later: an owner, a method that runs with the owner as receiver, and bound arguments.
import { ApiUtils, type Callback } from './ApiUtils';
import { ArrayUtils } from './ArrayUtils';

const NONE: readonly unknown[] = [];
/** For the arguments of calls, used again and again. */
const idleLists: unknown[][] = [];

/** Bound arguments as callers give them: a list is spread, another value is one argument, and null, 0, false and '' bind nothing. */
export function boundArgs(args: unknown): readonly unknown[] {
  if (Array.isArray(args)) return args;
  return args ? [args] : NONE;
}

type Run = (...args: unknown[]) => unknown;

/** Calls with few arguments are several times as fast as those with a list. */
function callWith(run: Run, caller: object, args: readonly unknown[]): unknown {
  if (args.length === 0) return run.call(caller);
  if (args.length === 1) return run.call(caller, args[0]);
  if (args.length === 2) return run.call(caller, args[0], args[1]);
  return run.apply(caller, args as unknown[]);
}

/** Calls with the bound arguments first, then the data: a list is spread, undefined is no argument. */
export function invoke(caller: object, method: Callback, bound: readonly unknown[], data?: unknown): unknown {
  const run = method as Run;
  if (data === undefined) return callWith(run, caller, bound);
  if (bound.length === 0) return Array.isArray(data) ? callWith(run, caller, data) : run.call(caller, data);
  const args = idleLists.pop() ?? [];
  for (let i = 0; i < bound.length; i++) args.push(bound[i]);
  if (Array.isArray(data)) for (let i = 0; i < data.length; i++) args.push(data[i]);
  else args.push(data);
  try {
    return run.apply(caller, args);
  } finally {
    ArrayUtils.clear(args);
    idleLists.push(args);
  }
}

export class ComHandler {
  private static lastId = 0;

  caller: object | null = null;
  method: Callback | null = null;
  args = NONE;
  /** 0 when new, positive while live, negative when dead. */
  protected uniqId = 0;

  /** One text for each pair of owner and method. */
  static getHandlerKey(caller: object | null, method: Callback): string {
    return `${ApiUtils.getCallerHandlerId(caller)}.${ApiUtils.getMethodHandlerId(method)}`;
  }

  /** Makes the record live for a new call. */
  reuse(): this {
    this.uniqId = ++ComHandler.lastId;
    return this;
  }

  setTo(caller: object | null, method: Callback | null, args: unknown = null): this {
    this.caller = caller;
    this.method = method;
    this.args = boundArgs(args);
    return this;
  }

  destroy(): this {
    this.caller = null;
    this.method = null;
    this.args = NONE;
    if (this.uniqId > 0) this.uniqId = -this.uniqId;
    return this;
  }

  getId(): number {
    return this.uniqId;
  }

  run(destroyFirst = false): unknown {
    return this.runWith(undefined, destroyFirst);
  }

  /** Gives the method's result. A record whose owner is gone is destroyed instead. */
  runWith(data?: unknown, destroyFirst = false): unknown {
    const { caller, method, args } = this;
    const ownerIsGone = ApiUtils.isDestroyed(caller);
    if (ownerIsGone || destroyFirst) this.destroy();
    return ownerIsGone || !method ? undefined : invoke(caller as object, method, args, data);
  }
}
