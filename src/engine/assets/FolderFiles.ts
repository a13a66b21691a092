/*
 * Scans folders on disk, answers asset requests from them and measures the art in them. Opening
 * comes first: it fills the file index and the map from file to folder, merges the manifests and
 * hands the shared art book a way to measure. A request then goes from path to file to bytes, and
 * on a miss the art book's entry for the path helps to make the placeholder. Measurements are
 * taken when first asked for and kept, so the art book, the size tables and the file list share
 * them.
 */
import type { Art } from './Art';
import { art } from './Art';
import type { AssetSource } from './AssetStore';
import type { AtlasData } from './Atlas';
import type { Kind } from './FileIndex';
import { FileIndex, kindOfFile, pathOfFile } from './FileIndex';
import { pictureHeader } from './pictureHeader';
import { artPath, placeholder } from './placeholder';
import { sizeTable } from './sizeTable';
import type { FileList } from './WebFiles';

type Bytes = Uint8Array<ArrayBuffer>;

const MANIFEST = /^art\/[^/]+\.json$/;
/** Beside the files, the folders may hold sources and notes. */
const NO_ASSET = /(?:^|\/)\.|\.(?:ts|md)$/;

/**
 * Files in folders of this machine, read by tools and by programs without a page. Art that is missing is answered with a
 * placeholder. Everything answers at once.
 */
export class FolderFiles implements AssetSource {
  placeholders = true;
  /** Files that cannot be read, with the reason. */
  readonly problems: string[] = [];
  private readonly folderOf = new Map<string, string>();
  private readonly index = new FileIndex();
  /**
   * Null is a result too: a file without measurements, or one that failed, is not read for them
   * again.
   */
  private readonly measured = new Map<string, Art | null>();
  private declared: Record<string, Art> = {};
  /**
   * Built anew at each request. One table goes by bare file name, "uis/shop/coin" giving "coin";
   * the other keeps what follows "bg/".
   */
  private readonly made: Record<string, () => Bytes> = {
    'uis/imgsizes.bin': () =>
      sizeTable(this.pictures((path) => !path.startsWith('bg/')).map(([path, size]) => [path.replace(/.*\//, ''), size])),
    'bg/imgsizes.bin': () => sizeTable(this.pictures((path) => path.startsWith('bg/')).map(([path, size]) => [path.slice(3), size])),
  };

  /** Files that tools make lie in a folder of their own. */
  constructor(private readonly folders: readonly string[] = ['assets', '.build/assets']) {}

  /** Looks which files there are, and opens the art manifest. */
  open(): this {
    const { existsSync, readdirSync } = process.getBuiltinModule('node:fs');
    this.declared = {};
    // Folders are taken in order, so for the same relative path the later one wins. A parent of
    // "assets/ui" leaves "ui/a.png"; at the top the rest is empty, and the leading slash of
    // "/a.png" is cut.
    for (const folder of this.folders.filter((one) => existsSync(one)))
      for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true }))
        if (entry.isFile()) this.add(folder, `${entry.parentPath.slice(folder.length + 1)}/${entry.name}`.replace(/^\//, ''));
    // These have no folder: `bytes` looks for them in `made` before it turns to the disk.
    for (const file of Object.keys(this.made)) this.index.add(file);
    art.open(this.declared, (path) => this.measure(path));
    return this;
  }

  kindOf(path: string): Kind | null {
    const file = this.index.find(path, 'any');
    return file ? kindOfFile(file) : null;
  }

  read(path: string, kind: Kind, done: (bytes: Bytes | null) => void): void {
    done(this.answer(path, kind)?.bytes ?? null);
  }

  url(path: string): string {
    const file = this.index.find(path, 'any') ?? path;
    return `${this.folderOf.get(file) ?? this.folders[0]}/${file}`;
  }

  /** The content for a path and kind; `file` is null when it is a placeholder. */
  answer(path: string, kind: Kind): { file: string | null; bytes: Bytes } | null {
    const file = this.index.find(path, kind);
    if (file) return { file, bytes: this.bytes(file) };
    // The art book also knows declared art that has no file yet, so a placeholder can follow its
    // declared size.
    const content = this.placeholders ? placeholder(path, kind, art.get(artPath(path))) : null;
    if (content === null) return null;
    return { file: null, bytes: new Uint8Array(typeof content === 'string' ? new TextEncoder().encode(content) : content) };
  }

  /** Everything that a program without access to the folders needs to know. */
  list(): FileList {
    const files: FileList['files'] = {};
    // Sorted, so the order does not depend on how folders are read. 0 marks a file without
    // measurements; declarations travel separately in `art`.
    for (const file of [...this.folderOf.keys(), ...Object.keys(this.made)].sort()) files[file] = this.measureFile(file) ?? 0;
    return { files, art: this.declared };
  }

  bytes(file: string): Bytes {
    const made = this.made[file];
    return made ? made() : new Uint8Array(process.getBuiltinModule('node:fs').readFileSync(`${this.folderOf.get(file)}/${file}`));
  }

  private add(folder: string, file: string): void {
    if (NO_ASSET.test(file)) return;
    // Set before the manifest is read, since `bytes` and `guard` look the folder up; removed
    // afterwards, which keeps manifests out of the list. A later manifest replaces a whole entry
    // of the same key.
    this.folderOf.set(file, folder);
    if (MANIFEST.test(file)) {
      this.guard(file, () => Object.assign(this.declared, JSON.parse(new TextDecoder().decode(this.bytes(file)))));
      this.folderOf.delete(file);
    } else this.index.add(file);
  }

  private pictures(wanted: (path: string) => boolean): [string, [number, number]][] {
    const found: [string, [number, number]][] = [];
    for (const file of this.folderOf.keys()) {
      const path = pathOfFile(file);
      // The kind is tested first, so other files are not measured here. The size comes from the
      // art book: a declared one wins, and a picture beside an atlas of its name counts with the
      // size of one frame.
      const size = kindOfFile(file) === 'frame' && wanted(path) && art.get(path)?.size;
      if (size) found.push([path, size]);
    }
    return found;
  }

  private measure(path: string): Art | null {
    const file = this.index.findMeasured(path);
    return file ? this.measureFile(file) : null;
  }

  private measureFile(file: string): Art | null {
    const known = this.measured.get(file);
    if (known !== undefined) return known;
    const found = this.guard(file, () => measure(kindOfFile(file), () => this.bytes(file))) ?? null;
    this.measured.set(file, found);
    return found;
  }

  /**
   * Undefined stands for failure; the problem is recorded and the work goes on with the next file.
   */
  private guard<T>(file: string, read: () => T): T | undefined {
    try {
      return read();
    } catch (error) {
      const problem = `${this.folderOf.get(file)}/${file}: ${error instanceof Error ? error.message : error}`;
      this.problems.push(problem);
      console.error(problem);
      return undefined;
    }
  }
}

/**
 * `read` is called only for kinds that can be measured, so sounds and fonts are not loaded for it.
 */
function measure(kind: Kind, read: () => Bytes): Art | null {
  if (kind === 'frame') {
    const header = pictureHeader(read());
    return header && { size: [header.width, header.height] };
  }
  if (kind !== 'atlas' && kind !== 'skeleton') return null;
  const data = JSON.parse(new TextDecoder().decode(read()));
  return kind === 'atlas' ? measureAtlas(data) : measureSkeleton(data);
}

/**
 * The first run gives the size, else the first frame: a box of [10, 0, 64, 32] gives [64, 32].
 * With neither, `size` is left out.
 */
function measureAtlas({ runs = {}, frames = {} }: AtlasData): Art {
  const [run] = Object.values(runs);
  const [frame] = Object.values(frames);
  const box = Array.isArray(frame) ? frame : frame?.rect;
  const size = run?.size ?? (box && [box[2], box[3]]);
  return { ...(size && { size }), frames: Object.fromEntries(Object.entries(runs).map(([name, { count }]) => [name, count])) };
}

function measureSkeleton({ size, actions = {} }: { size: [number, number]; actions?: Record<string, { seconds: number }> }): Art {
  // Whole milliseconds: 0.4167 seconds become 417.
  return { size, actionsMs: Object.fromEntries(Object.entries(actions).map(([name, { seconds }]) => [name, Math.round(seconds * 1000)])) };
}
