// Free lists of objects, by class or by a sign of the caller's choice. Objects come back out as they went in: who takes
// one resets it.

type Sign = number | string;
type Pooled = { [Pool.POOL_SIGN]?: boolean };

const lists = new Map<Sign, object[]>();
const classSigns = new WeakMap<object, string>();

export class Pool {
  /** Field that is true while its object lies in a pool, so that none can lie there twice. */
  static readonly POOL_SIGN = '__IN_POOL_SIGN__';
  private static lastClass = 0;
  private static lastSign = 0;

  static createByClass<T extends object>(type: new () => T): T {
    return Pool.getItemByClass(Pool.getClassSign(type), type);
  }

  /** False when the object lies in a pool already, or when none of its class was ever taken from one. */
  static recoverByClass(obj: object | null | undefined): boolean {
    const sign = obj && classSigns.get(obj.constructor);
    return sign ? Pool.recover(sign, obj) : false;
  }

  static getClassSign(type: object): string {
    let sign = classSigns.get(type);
    if (!sign) classSigns.set(type, (sign = `~~~pool_class_id_${++Pool.lastClass}`));
    return sign;
  }

  static getItemByClass<T extends object>(sign: Sign, type: new () => T): T {
    return (Pool.getItem(sign) as T | null) ?? new type();
  }

  static getItemByCreateFun<T extends object>(sign: Sign, create: () => T, owner?: unknown): T {
    return (Pool.getItem(sign) as T | null) ?? create.call(owner);
  }

  static getItem(sign: Sign): object | null {
    const item = lists.get(sign)?.pop();
    if (!item) return null;
    (item as Pooled)[Pool.POOL_SIGN] = false;
    return item;
  }

  static recover(sign: Sign, obj: object | null | undefined): boolean {
    if (!obj || Pool.isInPool(obj)) return false;
    (obj as Pooled)[Pool.POOL_SIGN] = true;
    Pool.getPoolBySign(sign).push(obj);
    return true;
  }

  static getPoolBySign(sign: Sign): object[] {
    let list = lists.get(sign);
    if (!list) lists.set(sign, (list = []));
    return list;
  }

  static clearBySign(sign: Sign): void {
    Pool.getPoolBySign(sign).length = 0;
  }

  /** A number that no other pool uses. */
  static getSignId(): number {
    return ++Pool.lastSign;
  }

  static isInPool(obj: object | null | undefined): boolean {
    return (obj as Pooled | null | undefined)?.[Pool.POOL_SIGN] === true;
  }
}
