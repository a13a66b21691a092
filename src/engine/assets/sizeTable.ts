/**
 * A table of picture sizes: groups of equal size, each with width, height, number of names and the names. All numbers have 16
 * bits, lowest byte first; names come with their length and end in ".png", whatever the file is.
 */
export function sizeTable(sizes: Iterable<[path: string, size: [number, number]]>): Uint8Array<ArrayBuffer> {
  const groups = new Map<string, string[]>();
  for (const [path, size] of sizes) {
    const key = size.map(Math.round).join();
    const names = groups.get(key);
    if (names) names.push(`${path}.png`);
    else groups.set(key, [`${path}.png`]);
  }
  const bytes: number[] = [];
  const int16 = (value: number): number => bytes.push(value & 255, (value >> 8) & 255);
  int16(groups.size);
  for (const [size, names] of groups) {
    for (const side of size.split(',')) int16(Number(side));
    int16(names.length);
    for (const name of names) {
      const text = new TextEncoder().encode(name);
      int16(text.length);
      bytes.push(...text);
    }
  }
  return new Uint8Array(bytes);
}
