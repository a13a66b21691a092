// Methods of the language that phones before 2023 lack. They come before the rest of the program.

type List = unknown[];

const added: object = {
  at(this: List, index: number) {
    return this[index < 0 ? this.length + index : index];
  },
  findLast(this: List, test: (one: unknown, at: number) => unknown) {
    for (let i = this.length - 1; i >= 0; i--) if (test(this[i], i)) return this[i];
    return undefined;
  },
  findLastIndex(this: List, test: (one: unknown, at: number) => unknown) {
    let i = this.length - 1;
    while (i >= 0 && !test(this[i], i)) i--;
    return i;
  },
  toReversed(this: List) {
    return [...this].reverse();
  },
  toSorted(this: List, order?: (a: unknown, b: unknown) => number) {
    return [...this].sort(order);
  },
  with(this: List, index: number, value: unknown) {
    const list = [...this];
    list[index < 0 ? this.length + index : index] = value;
    return list;
  },
};

/** Like the language's own, they do not show up in loops. */
function add(to: object, methods: object): void {
  for (const [name, value] of Object.entries(methods))
    if (!(name in to)) Object.defineProperty(to, name, { value, writable: true, configurable: true });
}

add(Array.prototype, added);
add(String.prototype, { at: (added as { at: unknown }).at });
add(Object, { hasOwn: (of: object, name: PropertyKey) => Object.getOwnPropertyDescriptor(of, name) !== undefined });
