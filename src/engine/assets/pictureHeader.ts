/** What the first bytes of a picture say about it, without decoding it. */
export interface PictureHeader {
  type: 'image/png' | 'image/jpeg' | 'image/webp' | 'image/svg+xml';
  width: number;
  height: number;
}

/** Gives null for bytes that are no picture of a known kind. */
export function pictureHeader(bytes: Uint8Array): PictureHeader | null {
  if (bytes.length < 16) return null;
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  if (view.getUint32(0) === 0x89504e47) return { type: 'image/png', width: view.getUint32(16), height: view.getUint32(20) };
  if (view.getUint16(0) === 0xffd8) return jpeg(view);
  if (view.getUint32(0) === 0x52494646 && view.getUint32(8) === 0x57454250) return webp(view);
  return svg(new TextDecoder().decode(bytes.subarray(0, 4096)));
}

function jpeg(view: DataView): PictureHeader | null {
  for (let at = 2; at + 9 < view.byteLength; at += 2 + view.getUint16(at + 2)) {
    const mark = view.getUint8(at + 1);
    // C0 to CF begin a frame and hold its size, except for three that hold tables.
    if (mark >= 0xc0 && mark <= 0xcf && mark !== 0xc4 && mark !== 0xc8 && mark !== 0xcc)
      return { type: 'image/jpeg', width: view.getUint16(at + 7), height: view.getUint16(at + 5) };
  }
  return null;
}

function webp(view: DataView): PictureHeader | null {
  if (view.byteLength < 30) return null;
  const size = (width: number, height: number): PictureHeader => ({ type: 'image/webp', width, height });
  switch (view.getUint8(15)) {
    case 0x58: // VP8X: two sizes of 24 bits, one less each
      return size(1 + (view.getUint32(24, true) & 0xffffff), 1 + (view.getUint32(26, true) >>> 8));
    case 0x4c: {
      const bits = view.getUint32(21, true); // VP8L: two sizes of 14 bits, one less each
      return size(1 + (bits & 0x3fff), 1 + ((bits >>> 14) & 0x3fff));
    }
    default:
      return size(view.getUint16(26, true) & 0x3fff, view.getUint16(28, true) & 0x3fff);
  }
}

function svg(text: string): PictureHeader | null {
  const tag = /<svg\b[^>]*>/.exec(text)?.[0];
  if (!tag) return null;
  const value = (name: string): string | undefined => new RegExp(`\\s${name}\\s*=\\s*["']([^"']*)`).exec(tag)?.[1];
  const box = value('viewBox')
    ?.trim()
    .split(/[\s,]+/)
    .map(Number);
  const length = (name: string, side: number): number => {
    const text = value(name);
    return text && !text.endsWith('%') ? Number.parseFloat(text) : (box?.[side] ?? 0);
  };
  const width = length('width', 2);
  const height = length('height', 3);
  return width > 0 && height > 0 ? { type: 'image/svg+xml', width, height } : null;
}
