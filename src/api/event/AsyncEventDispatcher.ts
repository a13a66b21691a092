import type { Callback } from '../utils/ApiUtils';
import { E_Type, EventDispatcher } from './EventDispatcher';

/** While it dispatches, every change, every further event and its own end wait until that dispatch is over. */
export class AsyncEventDispatcher extends EventDispatcher {
  private inDispatch = false;
  private inRunCallList = false;
  private readonly callDelayList: (() => void)[] = [];

  constructor() {
    super(E_Type.Async);
  }

  override off(id: string, caller: object, listener: Callback | null = null): this {
    return this.inDispatch ? this.postpone(super.off, id, caller, listener) : super.off(id, caller, listener);
  }

  override offCallerAll(caller: object): this {
    return this.inDispatch ? this.postpone(super.offCallerAll, caller) : super.offCallerAll(caller);
  }

  override offAll(id: string | null = null): this {
    return this.inDispatch ? this.postpone(super.offAll, id) : super.offAll(id);
  }

  override dispatch(id: string, data?: unknown): this {
    if (this.inDispatch) return this.postpone(this.dispatch, id, data);
    this.inDispatch = true;
    try {
      return super.dispatch(id, data);
    } finally {
      this.inDispatch = false;
      this.runDelayed();
    }
  }

  override destroy(): void {
    if (this.inDispatch) this.postpone(this.destroy);
    else {
      this.callDelayList.length = 0;
      super.destroy();
    }
  }

  protected override createListener(id: string, caller: object, listener: Callback, args: unknown): this {
    return this.inDispatch
      ? this.postpone(super.createListener, id, caller, listener, args)
      : super.createListener(id, caller, listener, args);
  }

  /** A function written in the caller would cost an object in each of its calls, also in those that postpone nothing. */
  private postpone<Args extends unknown[]>(change: (...args: Args) => unknown, ...args: Args): this {
    this.callDelayList.push(() => change.apply(this, args));
    return this;
  }

  /** What the calls postpone in their turn runs in the same pass. */
  private runDelayed(): void {
    if (this.inRunCallList || this.callDelayList.length === 0) return;
    const calls = this.callDelayList;
    let done = 0;
    this.inRunCallList = true;
    try {
      while (done < calls.length) calls[done++]();
    } finally {
      calls.splice(0, done);
      this.inRunCallList = false;
      // Only after a call that has thrown: the others still have their turn.
      if (calls.length > 0) this.runDelayed();
    }
  }
}
