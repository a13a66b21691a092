interface Rows<R> {
  new (): R;
  getData<T>(this: new () => T, id: number): T | null;
}

/** The row itself, or the one with that id; 0 stands for none. A missing one is reported. */
export function rowOf<R extends object>(table: Rows<R>, source: R | number, name: string): R | null {
  if (typeof source !== 'number') return source;
  const row = source ? table.getData(source) : null;
  if (source && !row) console.warn(`can not find ${name} config. id = ${source}`);
  return row;
}
