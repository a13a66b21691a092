import type { Callback } from './ApiUtils';
import { ComHandler } from './ComHandler';

/** A callback to hand over, for one call unless told otherwise. */
export class Handler extends ComHandler {
  once = false;

  static create(caller: object | null, method: Callback | null, args: unknown = null, once = true): Handler {
    return new Handler().reuse().setTo(caller, method, args, once);
  }

  override setTo(caller: object | null, method: Callback | null, args: unknown = null, once = false): this {
    this.once = once;
    return super.setTo(caller, method, args);
  }

  override runWith(data?: unknown, destroyFirst = false): unknown {
    const id = this.uniqId;
    const result = super.runWith(data, destroyFirst);
    // The method may have set this very record up for another call.
    if (this.once && this.uniqId === id) this.destroy();
    return result;
  }
}
