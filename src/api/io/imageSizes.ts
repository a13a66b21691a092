import { Byte } from '../struct/Byte';

export type ImageSize = readonly [width: number, height: number];

/** Reads a table of picture sizes: groups of one width and height, each followed by the names that have it. */
export function readImageSizes(data: ArrayBuffer, add: (name: string, size: ImageSize) => void): void {
  const bytes = new Byte(data);
  for (let groups = bytes.readInt16(); groups > 0; groups--) {
    const size = [bytes.readInt16(), bytes.readInt16()] as const;
    for (let names = bytes.readInt16(); names > 0; names--) {
      const name = bytes.readString();
      if (name) add(name, size);
    }
  }
}
