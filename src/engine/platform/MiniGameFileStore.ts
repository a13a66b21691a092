import type { MiniGameDevice } from './miniGameDevice';
import type { HttpAnswer } from './types';

type Bytes = Uint8Array<ArrayBuffer>;

/** The platform allows ten requests at a time, and the game's own calls must find room. */
const DOWNLOADS = 6;

/** The platform's buffers may come from another world, where `ArrayBuffer` is another class: what we keep is ours. */
export const own = (data: ArrayBuffer): Bytes => new Uint8Array(data).slice();

/** What the build writes into `files.json`. Without that file, all files lie in the package. */
interface Contents {
  /** Where the files outside the package lie, each under its name. */
  server: string;
  /** Names by path: a digest of the content, "-" and its size. */
  files: Record<string, string>;
}

/** The game's files: some lie in the package, the others are downloaded once and kept on the device. */
export class MiniGameFileStore {
  private contents: Promise<Contents> | null = null;
  private readonly folder: string;
  private running = 0;
  private readonly waiting: (() => void)[] = [];

  constructor(
    private readonly device: MiniGameDevice,
    private readonly download: (url: string) => Promise<HttpAnswer<'bytes'>>,
  ) {
    this.folder = `${device.env.USER_DATA_PATH}/files`;
  }

  /** Null for a file that the game does not have. */
  async read(path: string): Promise<Bytes | null> {
    this.contents ??= this.open();
    const { server, files } = await this.contents;
    const name = files[path];
    if (!name) return this.fromDisk(path);
    const isWhole = (bytes: Bytes | null): boolean => !!bytes && name.endsWith(`-${bytes.length}`);
    const kept = `${this.folder}/${name}`;
    const known = await this.fromDisk(kept);
    // The player may have left while it was written.
    if (isWhole(known)) return known;
    const bytes = await this.fetch(server + name);
    if (!bytes || !isWhole(bytes)) return null;
    // When the device is full, the file is downloaded again next time.
    this.device.getFileSystemManager().writeFile({ filePath: kept, data: bytes.buffer });
    return bytes;
  }

  private async open(): Promise<Contents> {
    const bytes = await this.fromDisk('files.json');
    const contents: Contents = bytes ? JSON.parse(new TextDecoder().decode(bytes)) : { server: '', files: {} };
    const files = this.device.getFileSystemManager();
    try {
      files.mkdirSync(this.folder, true);
    } catch {
      // It is there.
    }
    try {
      // Files of older versions go.
      const names = new Set(Object.values(contents.files));
      for (const name of files.readdirSync(this.folder)) if (!names.has(name)) files.unlinkSync(`${this.folder}/${name}`);
    } catch (error) {
      console.warn('old files stay', error);
    }
    return contents;
  }

  private async fetch(url: string): Promise<Bytes | null> {
    while (this.running >= DOWNLOADS) await new Promise<void>((resolve) => this.waiting.push(resolve));
    this.running++;
    try {
      // A phone's line has holes.
      const { status, body } = await this.download(url).catch(() => this.download(url));
      return status === 200 ? body : null;
    } finally {
      this.running--;
      this.waiting.shift()?.();
    }
  }

  private fromDisk(filePath: string): Promise<Bytes | null> {
    return new Promise((resolve) =>
      this.device.getFileSystemManager().readFile({ filePath, success: ({ data }) => resolve(own(data)), fail: () => resolve(null) }),
    );
  }
}
