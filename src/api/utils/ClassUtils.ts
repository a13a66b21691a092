import { HashMap } from '../struct/HashMap';

type Class = abstract new (...args: never[]) => unknown;

/** Questions about classes. Release builds shorten class names: these are for debugging only. */
export class ClassUtils {
  private static readonly ctorNameMap = new HashMap<string, string[]>();

  static getSuper(type: Class): Class | null {
    const base = Object.getPrototypeOf(type);
    return base === Function.prototype ? null : base;
  }

  static isChildClassOf(type: unknown, base: unknown): boolean {
    if (typeof type !== 'function' || typeof base !== 'function') return false;
    return type === base || Object.prototype.isPrototypeOf.call(base, type);
  }

  /** Names of the class and its ancestors. `stopAt` ends the list before the direct base, when the list is first made. */
  static getClassExtendNameList(type: Class, copy = false, stopAt: Class | null = null): string[] {
    let names = ClassUtils.ctorNameMap.get(type.name);
    if (!names) {
      const base = ClassUtils.getSuper(type);
      names = [type.name, ...(base && base !== stopAt ? ClassUtils.getClassExtendNameList(base) : [])];
      ClassUtils.ctorNameMap.put(type.name, names);
    }
    return copy ? [...names] : names;
  }

  /** The name that follows the word "function" in the value's text; null when there is none. */
  static getFuncName(value: unknown): string | null {
    if (typeof value !== 'function' && typeof value !== 'object') return null;
    return /function\s+([\w$]+)\s*\(/.exec(String(value))?.[1] ?? null;
  }
}
