// What the pooled value classes have in common: they come from a pool, can be handed to auto recover, which destroys
// them some frames later, and go back to their pool when they are destroyed.
import { AutoRecover } from '../timer/AutoRecover';
import { Pool } from '../utils/Pool';

export interface Pooled {
  _destroyed: boolean;
  _autoRecover: boolean;
  /** False when it was destroyed before. Whoever destroys a value must not touch it again. */
  destroy(): boolean;
  reset(): this;
  /** Destroys the value after so many frames; 0 keeps it until its owner destroys it. */
  autoRecover(frames?: number): this;
}

/** The engine's value type `base` with the life cycle of a pooled object. */
export function pooled<B extends new () => object>(base: B): new (...values: ConstructorParameters<B>) => InstanceType<B> & Pooled {
  class PooledValue extends (base as new () => object) implements Pooled {
    _destroyed = false;
    _autoRecover = false;
    /** Kept by auto recover. */
    recoverFrame = 0;

    destroy(): boolean {
      if (this._destroyed) return false;
      this._destroyed = true;
      if (this._autoRecover) this.autoRecover(0);
      Pool.recoverByClass(this);
      return true;
    }

    reset(): this {
      this._destroyed = false;
      return this;
    }

    autoRecover(frames = 1): this {
      if (frames > 0) AutoRecover.add(this, frames);
      else AutoRecover.remove(this);
      this._autoRecover = frames > 0;
      return this;
    }
  }
  return PooledValue as unknown as new (
    ...values: ConstructorParameters<B>
  ) => InstanceType<B> & Pooled;
}

interface Recoverable {
  reset(): unknown;
  autoRecover(): unknown;
}

/** An object of the class, from its pool if possible. */
export function takePooled<T extends Recoverable>(type: new () => T, autoRecover: boolean): T {
  const value = Pool.createByClass(type);
  value.reset();
  if (autoRecover) value.autoRecover();
  return value;
}
