// The queue of calls for the end of the frame. Any number of requests for one method of one owner cost a single call,
// which is how refreshes that many changes ask for are brought together.
import { report } from '../../engine';
import { OwnerCounts } from '../struct/OwnerCounts';
import type { Callback } from '../utils/ApiUtils';
import { ComHandler } from '../utils/ComHandler';

export class CallLater {
  static readonly sysCallLater = new CallLater();

  private readonly queue: ComHandler[] = [];
  /** The waiting calls without bound arguments, by method and owner. */
  private readonly waiting = new WeakMap<Callback, Map<object, ComHandler>>();
  private readonly owners = new OwnerCounts();

  /** A call with bound arguments is never merged with another. */
  callLater(caller: object, method: Callback, args: unknown = null): void {
    if (!args && this.getHandler(caller, method)) return;
    const handler = new ComHandler().reuse().setTo(caller, method, args);
    this.queue.push(handler);
    this.owners.add(caller);
    if (args) return;
    const owners = this.waiting.get(method);
    if (owners) owners.set(caller, handler);
    else this.waiting.set(method, new Map([[caller, handler]]));
  }

  /** Runs the queue until it stays empty. */
  update(): void {
    const { queue } = this;
    for (let i = 0; i < queue.length; i++) this.runHandler(queue[i]);
    queue.length = 0;
  }

  /** The waiting call of this method without bound arguments. */
  getHandler(caller: object, method: Callback): ComHandler | null {
    const handler = this.waiting.get(method)?.get(caller);
    return handler && handler.getId() > 0 ? handler : null;
  }

  /** Runs a waiting call now instead of at the end of the frame. */
  runCallLater(caller: object, method: Callback): void {
    const handler = this.getHandler(caller, method);
    if (handler) this.runHandler(handler);
  }

  /** The method may ask for itself again: that is a new call of the same update. */
  runHandler(handler: ComHandler): void {
    this.forget(handler);
    try {
      handler.run(true);
    } catch (error) {
      report(error);
    }
  }

  /** Drops the owner's waiting calls. A pooled owner would otherwise get those of its former use. */
  clearAll(caller: object): void {
    if (!this.owners.has(caller)) return;
    for (const handler of this.queue) {
      if (handler.caller !== caller) continue;
      this.forget(handler);
      handler.destroy();
    }
  }

  private forget(handler: ComHandler): void {
    const { caller, method } = handler;
    if (!caller || !method) return;
    this.owners.remove(caller);
    const waiting = this.waiting.get(method);
    if (waiting?.get(caller) === handler) waiting.delete(caller);
  }
}
