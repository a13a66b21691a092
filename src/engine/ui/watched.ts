// Fields whose change must be noticed, declared as one table of their first values.

type Holder = Record<string, unknown>;

/**
 * Gives the class a property for each entry; writing another value calls `changed`. The class itself only declares their types
 * (`declare size: number`). A number that is not a number is ignored, so one bad sum doesn't lose a layout.
 */
export function watched<T extends object>(type: { prototype: T }, first: Partial<T>, changed: (owner: T) => void): void {
  for (const [name, value] of Object.entries(first)) {
    const store = `_${name}`;
    Reflect.defineProperty(type.prototype, store, { value, writable: true });
    Reflect.defineProperty(type.prototype, name, {
      configurable: true,
      get(this: Holder) {
        return this[store];
      },
      set(this: Holder, next: unknown) {
        if (next === this[store] || Number.isNaN(next)) return;
        this[store] = next;
        changed(this as T);
      },
    });
  }
}
