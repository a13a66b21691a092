import type { Callback } from '../utils/ApiUtils';
import { ApiUtils } from '../utils/ApiUtils';
import { Pool } from '../utils/Pool';

/** A function that contributes to a layered number or is told its value. */
export class DPCallInfo {
  caller: object | null = null;
  func: Callback = ApiUtils.emptyFunc;
  priority = 0;
  /** What the function is for, to be read while debugging. */
  tip: string | null = null;
  /** At the free use of whoever added the function. */
  param: unknown = null;

  static create(func: Callback, caller: object | null, priority: number, tip: string | null): DPCallInfo {
    const info = Pool.createByClass(DPCallInfo);
    info.func = func;
    info.caller = caller;
    info.priority = priority;
    info.tip = tip;
    return info;
  }

  destroy(): void {
    this.func = ApiUtils.emptyFunc;
    this.caller = this.tip = this.param = null;
    Pool.recoverByClass(this);
  }
}
