import { AutoRecover } from './AutoRecover';

/** Base of objects that auto recover can destroy. */
export class AutoRecoverObject {
  protected _destroyed = false;
  protected _autoRecover = false;

  /** 0 keeps the object until its owner destroys it. */
  autoRecover(count = 1): this {
    if (count > 0) AutoRecover.add(this);
    else AutoRecover.remove(this);
    this._autoRecover = count > 0;
    return this;
  }

  destroy(): boolean {
    if (this._destroyed) return false;
    this._destroyed = true;
    if (this._autoRecover) this.autoRecover(0);
    return true;
  }

  reset(): this {
    this._destroyed = false;
    return this;
  }
}
