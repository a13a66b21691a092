import type { MiniGameDevice } from './miniGameDevice';
import type { HttpAnswer } from './types';

type Bytes = Uint8Array<ArrayBuffer>;

/** The platform allows ten requests at a time, and the game's own calls must find room. */
const DOWNLOADS = 6;
/** For calls and small files: what a broken line has swallowed shall not hold up the others for long. */
export const PATIENCE_MS = 15_000;
/** For large ones, as long as the package's game.json allows. */
export const MOST_PATIENCE_MS = 60_000;
/** Bytes that a slow line brings in a millisecond. */
const SLOW = 15;

/** The platform's upload tool leaves out files with endings that it does not know. */
export const nameInPackage = (path: string): string => (path.endsWith('.json') ? path : `${path}.bin`);

/** The platform's buffers may come from another world, where `ArrayBuffer` is another class: what we keep is ours. */
export const own = (data: ArrayBuffer): Bytes => new Uint8Array(data).slice();

/** What the build writes into `files.json`. All other files lie in the package. */
interface Contents {
  /** Where the files outside the package lie, each under its name. */
  server: string;
  /** Names by path: a digest of the content, "-" and its size, and an ending for what web servers shall compress. */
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
    private readonly download: (url: string, timeoutMs: number) => Promise<HttpAnswer<'bytes'>>,
  ) {
    this.folder = `${device.env.USER_DATA_PATH}/files`;
  }

  /** Null for a file that the game does not have. Fails when it does not come whole: then it is worth another try. */
  async read(path: string): Promise<Bytes | null> {
    this.contents ??= this.open();
    const { server, files } = await this.contents;
    const name = files[path];
    if (!name) return this.fromDisk(nameInPackage(path));
    const size = Number.parseInt(name.slice(name.lastIndexOf('-') + 1), 10);
    const kept = `${this.folder}/${name}`;
    const known = await this.fromDisk(kept);
    // The player may have left while it was written.
    if (known?.length === size) return known;
    const { status, body } = await this.fetch(server + name, size);
    if (status >= 400 && status < 500) return null;
    if (body.length !== size) throw new Error(`${path}: ${body.length} of ${size} bytes, status ${status}`);
    // When the device is full, the file is downloaded again next time.
    this.device.getFileSystemManager().writeFile({ filePath: kept, data: body.buffer });
    return body;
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

  private async fetch(url: string, size: number): Promise<HttpAnswer<'bytes'>> {
    while (this.running >= DOWNLOADS) await new Promise<void>((resolve) => this.waiting.push(resolve));
    this.running++;
    try {
      return await this.download(url, Math.min(PATIENCE_MS + Math.ceil(size / SLOW), MOST_PATIENCE_MS));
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
