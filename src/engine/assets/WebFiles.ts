import { askAgain } from '../platform/askAgain';
import { platform } from '../platform/platform';
import type { Art } from './Art';
import { art } from './Art';
import type { AssetSource } from './AssetStore';
import type { Kind } from './FileIndex';
import { FileIndex, kindOfFile } from './FileIndex';

/** Where the list of all files lies, unless the page tells another name. */
export const FILE_LIST = 'files/index.json';

export interface FileList {
  /** Every file with what was measured in it, or 0. */
  files: Record<string, Art | 0>;
  /** The art manifests in one. */
  art: Record<string, Art>;
  /** In releases for browsers: the sums in the files' names, one after the other. */
  sums?: string;
  /** What the login screen shows comes with the list, by file. */
  first?: Record<string, string>;
  /** The address of the small files in one: a line with their names and sizes, then their contents. */
  small?: string;
}

export const SUM_LENGTH = 8;

/** The name of a file in such a release. */
export function withSum(file: string, sum: string): string {
  const dot = file.lastIndexOf('.');
  return `${file.slice(0, dot)}-${sum}${file.slice(dot)}`;
}

/** To start a request costs the browser up to a millisecond, and a screen may ask for hundreds: so many start in one go. */
const STARTS = 8;
/** The program waits for these, and the player soon hears that they are missing. What he only looks at may come later. */
const DATA: readonly Kind[] = ['bytes', 'json'];
const PATIENCE_MS = [10_000, 10_000];
/** Whoever shows something asks for it every few seconds until it comes. A server that doesn't have it is asked only so often. */
const GONE_MS = 60_000;
/** Nobody waits longer for the small files in one. When they come later, they serve from then on. */
const GATHER_MS = 15_000;
const LINE_END = 10;

type Bytes = Uint8Array<ArrayBuffer>;

/** Files that lie beside the page, in the folder `files`. In development the server answers for art that is missing. */
export class WebFiles implements AssetSource {
  private index = new FileIndex();
  private sums = new Map<string, string>();
  /** Contents that have come together with others. */
  private contents = new Map<string, Bytes>();
  private small: string | undefined;
  private gathering: Promise<void> | null = null;
  private patience: Promise<void> | null = null;
  /** Addresses at which the server has just had nothing. */
  private readonly gone = new Set<string>();
  /** Requests that have yet to start, between the frames. */
  private readonly waiting: (() => void)[] = [];

  /** Reads the list of files. Nothing can be loaded before. */
  async open(): Promise<this> {
    const { status, body } = await askAgain({ url: platform.page.fileList ?? FILE_LIST, answer: 'json' });
    if (status !== 200 || !body) throw new Error(`the list of files is missing: ${status}`);
    const { files, art: declared, sums, first = {}, small } = body as FileList;
    const names = Object.keys(files);
    this.index = new FileIndex(names);
    if (sums) this.sums = new Map(names.map((file, i) => [file, sums.slice(i * SUM_LENGTH, (i + 1) * SUM_LENGTH)]));
    const encoder = new TextEncoder();
    this.contents = new Map(Object.entries(first).map(([file, text]) => [file, encoder.encode(text)]));
    this.small = small;
    art.open(declared, (path) => {
      const file = this.index.findMeasured(path);
      return (file && files[file]) || null;
    });
    return this;
  }

  gather(): Promise<void> {
    this.gathering ??= this.readSmall();
    this.patience ??= new Promise((done) => platform.after(GATHER_MS, done));
    return Promise.race([this.gathering, this.patience]);
  }

  private async readSmall(): Promise<void> {
    if (!this.small) return;
    const { status, body } = await askAgain({ url: this.small, answer: 'bytes' });
    const files = status === 200 && body && takeApart(body);
    if (files) for (const [file, content] of files) this.contents.set(file, content);
    else this.gathering = null;
  }

  kindOf(path: string): Kind | null {
    const file = this.index.find(path, 'any');
    return file ? kindOfFile(file) : null;
  }

  read(path: string, kind: Kind, done: (bytes: Uint8Array<ArrayBuffer> | null) => void): void {
    const file = this.index.find(path, kind);
    if (!file && !DEVELOPMENT) {
      done(null);
      return;
    }
    const content = file && this.contents.get(file);
    if (content) {
      // Data is taken with the whole buffer that it lies in.
      done(content.slice());
      return;
    }
    const url = file ? this.address(file) : `${this.address(path)}?kind=${kind}`;
    if (this.gone.has(url)) done(null);
    else if (this.waiting.push(() => void this.fetch(url, kind).then(done)) === 1) platform.after(0, this.startSome);
  }

  url(path: string): string {
    return this.address(this.index.find(path, 'any') ?? path);
  }

  private address(file: string): string {
    const sum = this.sums.get(file);
    const name = sum ? withSum(file, sum) : file;
    return `files/${name.split('/').map(encodeURIComponent).join('/')}`;
  }

  private async fetch(url: string, kind: Kind): Promise<Bytes | null> {
    const isData = DATA.includes(kind);
    // A battle asks for sixty sounds at once, and for the pictures of its effects after them.
    const priority = kind === 'audio' ? 'low' : undefined;
    const { status, body } = await askAgain({ url, answer: 'bytes', priority }, isData ? [] : PATIENCE_MS);
    if (!isData && status >= 400 && status < 500) {
      this.gone.add(url);
      platform.after(GONE_MS, () => this.gone.delete(url));
    }
    return status === 200 ? body : null;
  }

  private readonly startSome = (): void => {
    const due = this.waiting.splice(0, STARTS);
    if (this.waiting.length) platform.after(0, this.startSome);
    for (const start of due) start();
  };
}

/** Null unless all is there: an answer may end early, and some networks answer with a page of their own. */
function takeApart(small: Bytes): [file: string, content: Bytes][] | null {
  let at = small.indexOf(LINE_END) + 1;
  try {
    const sizes = JSON.parse(new TextDecoder().decode(small.subarray(0, at))) as [file: string, size: number][];
    const files = sizes.map(([file, size]): [string, Bytes] => [file, small.subarray(at, (at += size))]);
    return at === small.length ? files : null;
  } catch {
    return null;
  }
}
