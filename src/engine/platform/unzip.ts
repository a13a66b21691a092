/**
 * Unpacks a zip archive held in memory: the directory near its end leads to each entry, whose
 * content is copied out and, unless stored plain, inflated.
 */
type Bytes = Uint8Array<ArrayBuffer>;

const END = 0x06054b50;
const ENTRY = 0x02014b50;
const STORED = 0;

/** The files of a zip archive by their paths. Throws when it is damaged. */
export async function unzip(archive: Bytes): Promise<Map<string, Bytes>> {
  const view = new DataView(archive.buffer, archive.byteOffset, archive.byteLength);
  let end = archive.length - 22;
  // A note may follow the end record, so the search runs backwards; without a record the offset
  // drops below 0 and getUint32 throws.
  while (view.getUint32(end, true) !== END) end--;
  const files = new Map<string, Bytes>();
  let at = view.getUint32(end + 16, true);
  for (let left = view.getUint16(end + 10, true); left > 0; left--) {
    if (view.getUint32(at, true) !== ENTRY) throw new Error('the archive is damaged');
    const [nameSize, extraSize, noteSize] = [28, 30, 32].map((offset) => view.getUint16(at + offset, true));
    const path = new TextDecoder().decode(archive.subarray(at + 46, at + 46 + nameSize));
    const local = view.getUint32(at + 42, true);
    // The local header's extra field can differ in size from the directory's. With sizes 5 and 0,
    // content starts at local + 35.
    const from = local + 30 + view.getUint16(local + 26, true) + view.getUint16(local + 28, true);
    const content = archive.slice(from, from + view.getUint32(at + 20, true));
    // Folders are left out; of equal paths the last wins.
    if (!path.endsWith('/')) files.set(path, view.getUint16(at + 10, true) === STORED ? content : await inflate(content));
    at += 46 + nameSize + extraSize + noteSize;
  }
  return files;
}

async function inflate(content: Bytes): Promise<Bytes> {
  const stream = new Blob([content]).stream().pipeThrough(new DecompressionStream('deflate-raw'));
  return new Uint8Array(await new Response(stream).arrayBuffer());
}
