import { DestroyedObj } from '../system/DestroyedObj';
import { DPNum } from './DPNum';

/** Base of objects that hold a fixed number of plain and of layered numbers. */
export class DataBase extends DestroyedObj {
  private attrs: number[];
  private dpNums: DPNum[];

  constructor(attrCount: number, dpNumCount: number) {
    super();
    this.attrs = new Array(attrCount).fill(0);
    this.dpNums = Array.from({ length: dpNumCount }, () => DPNum.create());
  }

  getv(index: number): number {
    return this.attrs[index] ?? 0;
  }

  /** Adds to a plain number and gives its old value. */
  updatev(index: number, delta: number): number {
    const old = this.getv(index);
    if (index in this.attrs) this.attrs[index] = old + delta;
    return old;
  }

  getDPv(index: number, depth: number): number {
    return this.dpNums[index]?.getV(depth) ?? 0;
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    for (const num of this.dpNums) num.destroy();
    this.attrs = [];
    this.dpNums = [];
    return super.destroy();
  }
}
