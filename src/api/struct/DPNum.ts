// A number made of contributions in layers ("depths"): table value, equipment, buffs, limits … Each layer builds on the
// value of the one below. Senders contribute and are asked again after a change was announced with `setRefresh`, once at
// the end of the frame (or of a battle's step) or as soon as somebody reads the value; then receivers are told.
import { report } from '../../engine';
import { ITimer } from '../timer/ITimer';
import { ApiUtils, type Callback } from '../utils/ApiUtils';
import { ArrayUtils } from '../utils/ArrayUtils';
import { Pool } from '../utils/Pool';
import { DPCallInfo } from './DPCallInfo';

/** How the contributions of a layer are combined. Sum, True and False build on the layer below, the others replace it. */
export enum E_DPType {
  Sum,
  Max,
  Min,
  And,
  Or,
  True,
  False,
  DirectSet,
}

type Combiner = (value: 0, depth: number, senders: readonly DPCallInfo[]) => number;
type Sender<O> = (this: O, info: DPCallInfo) => number | boolean;
type Receiver<O> = (this: O, value: number, info: DPCallInfo) => void;

class Layer {
  /** Read far more often than computed. A field that starts as a number would wrap a fraction into a new object for each reader. */
  value: number;
  /** The number's default when null. */
  type: E_DPType | Combiner | null = null;
  /** Both lists by priority, then in the order of adding. */
  readonly senders: DPCallInfo[] = [];
  readonly receivers: DPCallInfo[] = [];

  constructor() {
    this.value = 0;
  }
}

export class DPNum {
  /** Those whose changes were announced, in that order. */
  private static readonly queue: DPNum[] = [];
  private isQueued = false;
  private readonly layers: Layer[] = [];
  private defaultType: E_DPType | Combiner = E_DPType.Sum;
  /** The lowest layer that must be computed anew; -1 when none. */
  private needRefreshDepth = -1;
  private isInRefreshSend = false;
  /** Receivers from this layer on have yet to be told. */
  private untoldDepth = Number.POSITIVE_INFINITY;

  static create(): DPNum {
    return Pool.createByClass(DPNum);
  }

  /** The sender of a fixed value: set it as `param` of the record that `addSender` returns. */
  static defaultValueSender(info: DPCallInfo): number {
    return (info.param as number | null) || 0;
  }

  /** Brings all numbers up to date, and those that follow from them, without waiting for the end of the frame. */
  static settle(): void {
    const { queue } = DPNum;
    for (let i = 0; i < queue.length; i++) queue[i].refreshPending();
    ArrayUtils.clear(queue);
  }

  static isDestroyed(obj: object | null): boolean {
    return ApiUtils.isDestroyed(obj);
  }

  destroy(): void {
    this.clearAll(true);
    Pool.recoverByClass(this);
  }

  clearAll(noRefresh = false): void {
    this.clearSender(-1, noRefresh);
    this.clearReceiver();
    for (let i = 0; i < this.layers.length; i++) this.layers[i].type = null;
    this.reset(noRefresh);
  }

  reset(noRefresh = false): void {
    this.needRefreshDepth = -1;
    this.isInRefreshSend = false;
    this.untoldDepth = Number.POSITIVE_INFINITY;
    this.setDepthDpType(E_DPType.Sum, -1, noRefresh);
  }

  /** The value of a layer; above the highest one, the value of that. */
  getV(depth: number): number {
    // A sender may read the layers below its own while they are computed.
    if (this.needRefreshDepth >= 0 && this.needRefreshDepth <= depth && !this.isInRefreshSend) this.refresh();
    const { layers } = this;
    if (depth < 0 || layers.length === 0) return 0;
    return layers[depth < layers.length ? depth : layers.length - 1].value;
  }

  cmpV(a: number, b: number): number {
    return this.getV(a) - this.getV(b);
  }

  /** Null when the caller is gone. */
  addSender<O extends object>(
    depth: number,
    func: Sender<O>,
    caller: O | null = null,
    priority = 0,
    refreshNow = false,
    tip: string | null = null,
  ): DPCallInfo | null {
    const info = insert(this.layer(depth).senders, func as Callback, caller, priority, tip);
    if (info) this.setRefresh(depth, true, refreshNow);
    return info;
  }

  /** Null stands for any. */
  removeSender(
    caller: object | null,
    func: Callback | null = null,
    depth: number | null = null,
    priority: number | null = null,
    refreshNow = true,
  ): void {
    for (let i = 0; i < this.layers.length; i++) {
      if (depth !== null && depth !== i) continue;
      if (remove(this.layers[i].senders, caller, func, priority)) this.setRefresh(i, !refreshNow);
    }
    if (refreshNow && this.needRefreshDepth >= 0) this.refresh();
  }

  /** Without a depth, all. */
  clearSender(depth = -1, noRefresh = false): void {
    for (let i = 0; i < this.layers.length; i++) {
      if (depth >= 0 && depth !== i) continue;
      if (remove(this.layers[i].senders) && !noRefresh) this.setRefresh(i);
      if (depth < 0) this.layers[i].value = 0;
    }
  }

  isSenderEmpty(): boolean {
    return this.layers.every((layer) => layer.senders.length === 0);
  }

  /** Is called after every computation of its layer or one below, and at once unless `callNow` is false. */
  addReceiver<O extends object>(
    depth: number,
    func: Receiver<O>,
    caller: O | null = null,
    priority = 0,
    callNow = true,
    tip: string | null = null,
  ): DPCallInfo | null {
    const info = insert(this.layer(depth).receivers, func as Callback, caller, priority, tip);
    if (!info) return null;
    this.untoldDepth = Math.min(this.untoldDepth, depth);
    if (callNow) tell(info, this.getV(depth));
    return info;
  }

  /** Null stands for any. */
  removeReceiver(caller: object | null, func: Callback | null = null, depth: number | null = null, priority: number | null = null): void {
    for (let i = 0; i < this.layers.length; i++) {
      if (depth === null || depth === i) remove(this.layers[i].receivers, caller, func, priority);
    }
  }

  clearReceiver(): void {
    this.removeReceiver(null);
  }

  /** Announces that contributions from this layer on have changed. */
  setRefresh(depth: number, doRefresh = true, immediately = false): void {
    if (this.needRefreshDepth < 0 || depth < this.needRefreshDepth) this.needRefreshDepth = depth;
    if (!doRefresh) return;
    if (immediately) this.refresh();
    else this.enqueue();
  }

  /** Computes what is out of date, or everything when nothing is known to be, and tells the receivers. */
  refresh(): void {
    this.compute(Math.max(this.needRefreshDepth, 0));
    this.tellReceivers();
  }

  /** Without a depth, the type of all layers that have none of their own. */
  setDepthDpType(type: E_DPType | Combiner, depth = -1, noRefresh = false): void {
    if (depth < 0) this.defaultType = type;
    else if (this.layer(depth).type === type) return;
    else this.layer(depth).type = type;
    if (!noRefresh) this.setRefresh(Math.max(depth, 0));
  }

  getDepthDpType(depth: number | null): E_DPType | Combiner {
    return this.layers[depth ?? -1]?.type ?? this.defaultType;
  }

  private enqueue(): void {
    if (this.isQueued) return;
    this.isQueued = true;
    if (DPNum.queue.push(this) === 1) ITimer.callLater(DPNum, DPNum.settle);
  }

  private refreshPending(): void {
    this.isQueued = false;
    try {
      if (this.needRefreshDepth >= 0) this.refresh();
    } catch (error) {
      report(error);
    }
  }

  private layer(depth: number): Layer {
    const { layers } = this;
    while (layers.length <= depth) {
      const layer = new Layer();
      layer.value = layers.at(-1)?.value ?? 0;
      layers.push(layer);
    }
    return layers[depth];
  }

  private compute(from: number): void {
    const { layers } = this;
    this.untoldDepth = Math.min(this.untoldDepth, from);
    this.isInRefreshSend = true;
    try {
      for (let depth = from; depth < layers.length; depth++) {
        const below = depth > 0 ? layers[depth - 1].value : 0;
        const { senders } = layers[depth];
        const type = this.getDepthDpType(depth);
        if (senders.length === 0) layers[depth].value = below;
        else layers[depth].value = typeof type === 'function' ? type(0, depth, senders) : combine(type, below, senders);
      }
    } finally {
      // A sender's reading may have touched a layer below those that were computed: that one is still to do.
      if (this.needRefreshDepth >= from) this.needRefreshDepth = -1;
      this.isInRefreshSend = false;
    }
  }

  private tellReceivers(): void {
    const from = this.untoldDepth;
    this.untoldDepth = Number.POSITIVE_INFINITY;
    for (let depth = from; depth < this.layers.length; depth++) {
      const { receivers } = this.layers[depth];
      for (let i = 0; i < receivers.length; ) {
        const info = receivers[i];
        tell(info, this.getV(depth));
        // A receiver may have removed itself or one before it: then the next one has moved here.
        if (receivers[i] === info) i++;
      }
    }
  }
}

function combine(type: E_DPType, below: number, senders: readonly DPCallInfo[]): number {
  let value = below;
  for (let i = 0; i < senders.length; i++) {
    const info = senders[i];
    const given = Number((info.func as unknown as Sender<object | null>).call(info.caller, info));
    value = join(type, value, given, i === 0);
  }
  return value;
}

function join(type: E_DPType, value: number, given: number, isFirst: boolean): number {
  switch (type) {
    case E_DPType.Max:
      return isFirst || given > value ? given : value;
    case E_DPType.Min:
      return isFirst || given < value ? given : value;
    case E_DPType.And:
      return isFirst ? given : value & given;
    case E_DPType.Or:
      return isFirst ? given : value | given;
    case E_DPType.True:
      return given === 1 ? 1 : value;
    case E_DPType.False:
      return given === 0 ? 0 : value;
    case E_DPType.DirectSet:
      return given;
    default:
      return value + given;
  }
}

function tell(info: DPCallInfo, value: number): void {
  (info.func as unknown as Receiver<object | null>).call(info.caller, value || 0, info);
}

function insert(list: DPCallInfo[], func: Callback, caller: object | null, priority: number, tip: string | null): DPCallInfo | null {
  if (!func || (caller && ApiUtils.isDestroyed(caller))) return null;
  if (typeof func !== 'function') ApiUtils.logError('DPNum listener must be func');
  const info = DPCallInfo.create(func, caller, priority, tip);
  let at = list.length;
  while (at > 0 && list[at - 1].priority > priority) at--;
  ArrayUtils.insert(list, at, info);
  return info;
}

/** Whether any was removed. Null stands for any. */
function remove(list: DPCallInfo[], caller: object | null = null, func: Callback | null = null, priority: number | null = null): boolean {
  let kept = 0;
  const before = list.length;
  for (let i = 0; i < before; i++) {
    const info = list[i];
    const matches =
      (!caller || info.caller === caller) && (!func || info.func === func) && (priority === null || info.priority === priority);
    if (matches) info.destroy();
    else list[kept++] = info;
  }
  // A shorter length would drop the storage that the next use needs.
  ArrayUtils.del(list, kept, before - kept);
  return kept < before;
}
