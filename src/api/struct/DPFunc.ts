import { CallLater } from '../timer/CallLater';
import { ITimer } from '../timer/ITimer';
import type { Callback } from '../utils/ApiUtils';
import { Handler } from '../utils/Handler';
import { Pool } from '../utils/Pool';

type Method = Callback | null;

/** Calls in a tree of priorities. A node's children below 0 run before its own calls, the others behind them. */
export class DPFunc {
  private parent: DPFunc | null = null;
  private priority = 0;
  // Both lists are replaced, never changed: whoever runs them goes on undisturbed.
  private handles: readonly Handler[] = [];
  private children: readonly DPFunc[] = [];

  static create(): DPFunc {
    return Pool.createByClass(DPFunc);
  }

  run(): void {
    const { handles, children } = this;
    for (const child of children) if (child.priority < 0 && child.parent === this) child.run();
    for (const handler of handles) handler.run();
    for (const child of children) if (child.priority >= 0 && child.parent === this) child.run();
  }

  /** With `unique`, a method that is there already (for this caller, if one is given) is not added again. */
  addMethod(method: Method, caller: object | null = null, args: unknown = null, unique = true): void {
    if (!method || (unique && this.handles.some((handler) => matches(handler, method, caller)))) return;
    this.handles = [...this.handles, Handler.create(caller, method, args, false)];
  }

  /** Null stands for any; with `deep`, in the whole tree below too. */
  removeMethod(method: Method, caller: object | null = null, deep = false): void {
    const removed = this.handles.filter((handler) => matches(handler, method, caller));
    this.handles = this.handles.filter((handler) => !removed.includes(handler));
    for (const handler of removed) handler.destroy();
    if (deep) for (const child of this.children) child.removeMethod(method, caller, true);
    this.checkEmpty();
  }

  getChild(priority: number, create = false): DPFunc | null {
    const child = this.children.find((one) => one.priority === priority);
    if (child || !create) return child ?? null;
    return this.addChild(DPFunc.create(), priority);
  }

  addChild(child: DPFunc, priority = 1): DPFunc {
    child.parent?.removeChild(child, false);
    child.parent = this;
    child.priority = priority;
    this.children = [...this.children, child].sort((a, b) => a.priority - b.priority);
    return child;
  }

  removeChildByPriority(priority: number, destroy = true): void {
    const child = this.getChild(priority);
    if (child) this.removeChild(child, destroy);
  }

  /** With `deep`, the child may stand anywhere below. */
  removeChild(child: DPFunc, destroy = true, deep = false): void {
    if (deep && child.parent !== this) for (const one of this.children) one.removeChild(child, destroy, true);
    if (child.parent !== this) return;
    this.children = this.children.filter((one) => one !== child);
    child.parent = null;
    if (destroy) child.destroy();
    this.checkEmpty();
  }

  destroy(destroyChildren = true): void {
    this.parent?.removeChild(this, false);
    for (const handler of this.handles) handler.destroy();
    for (const child of this.children) {
      child.parent = null;
      if (destroyChildren) child.destroy();
    }
    this.handles = [];
    this.children = [];
    CallLater.sysCallLater.clearAll(this);
    Pool.recoverByClass(this);
  }

  private checkEmpty(): void {
    if (this.parent && this.handles.length + this.children.length === 0) ITimer.callLater(this, this.dropEmpty);
  }

  /** Its going may leave the parent empty in turn. The root stays: somebody holds it. */
  private dropEmpty(): void {
    if (this.parent && this.handles.length + this.children.length === 0) this.destroy();
  }
}

const matches = (handler: Handler, method: Method, caller: object | null): boolean =>
  (!method || handler.method === method) && (!caller || handler.caller === caller);
