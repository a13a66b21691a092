import { Api } from './Api';

/** Base of plain objects that release their listeners, timers and tweens when they are destroyed. */
export class DestroyedObj {
  private _destroyed = false;

  get destroyed(): boolean {
    return this._destroyed;
  }

  /** False when it was destroyed before. */
  destroy(): boolean {
    if (this._destroyed) return false;
    Api.offAll(this);
    this._destroyed = true;
    return true;
  }
}
