/*
 * Plays the platform for a built package without a phone. Reads go to the files the game has
 * written and then to the package folder, requests to the address go to the "server" folder of the
 * release, and other requests and sockets use the real network. Touches, typing and the end of a
 * call pass through one emitter, `heard`, on which the `on...` fields put the game's listeners.
 * Drawing shows nothing, but leaves traces in `characters` and `drawCalls`, as failed lookups do
 * in `missing`. Time is real, so answers arrive on timers and a test has to wait for them.
 */
import { existsSync, readFileSync } from 'node:fs';
import { request } from 'node:http';
import { WebSocket } from 'ws';
import { Emitter, type Listener } from '../../src/engine/core/Emitter';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import type { MiniGameDevice, MiniGameFiles, MiniGameSocket } from '../../src/engine/platform/miniGameDevice';

/**
 * Takes the options from the device's own method type, so the parameters below follow
 * `MiniGameDevice` when it changes.
 */
type Options<T extends keyof MiniGameDevice> = MiniGameDevice[T] extends (options: infer O) => unknown ? O : never;

/**
 * Runs on real timers; what comes back cancels the call if it has not run yet.
 */
const clock = {
  after(ms: number, run: () => void) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};
/**
 * The copy matters: a Node `Buffer` can be a view into a larger shared block, and its `.buffer`
 * would bring bytes that belong to others.
 */
const bufferOf = (bytes: Uint8Array): ArrayBuffer => new Uint8Array(bytes).buffer;

/** The mini-game platform around a whole package: real files, real network, and a screen that notes what is drawn. */
export class RecordedMiniGame extends HeadlessMiniGame implements MiniGameDevice {
  /**
   * Paths that begin with this are the game's own files; `fromFolder` does not count them as
   * missing.
   */
  readonly env = { USER_DATA_PATH: 'wxfile://usr' };
  /** Files that the game asked the package or its server for and did not get. */
  readonly missing: string[] = [];
  /** All characters that were drawn on sheets. */
  readonly characters = new Set<string>();
  /** The device's files, by path. */
  readonly kept = new Map<string, ArrayBuffer>();
  /** What the address answers next in place of a file: such a status. */
  readonly failures: number[] = [];
  /** Bytes that the line to the address brings in a millisecond. */
  speed = Infinity;
  /** Calls of WebGL that draw. */
  drawCalls = 0;
  private readonly stored = new Map<string, string>();
  private readonly heard = new Emitter();

  /**
   * Each of these fields takes a listener and puts it on `heard` under its event, the name that
   * `tap`, `type` and the like emit.
   */
  readonly onTouchStart = this.hear('start');
  readonly onTouchMove = this.hear('move');
  readonly onTouchCancel = this.hear('cancel');
  readonly onKeyboardInput = this.hear('input');
  readonly onKeyboardComplete = this.hear('complete');
  readonly onAudioInterruptionEnd = this.hear('interruptionEnd');
  readonly showKeyboard = this.answering('showKeyboard');
  readonly hideKeyboard = (): void => {};
  readonly exitMiniProgram = (): void => {};

  /** A release as the build writes it; its folder "server" stands for the address. */
  constructor(
    private readonly release: string,
    private readonly address: string,
  ) {
    // The fields above get their values only after this call returns, so the base constructor has
    // to do without them.
    super(clock);
  }

  /**
   * `hear` passes listeners on unwrapped, so the game takes one off with the same function that it
   * gave.
   */
  offKeyboardInput(fn: unknown): void {
    this.heard.off('input', fn as Listener);
  }
  offKeyboardComplete(fn: unknown): void {
    this.heard.off('complete', fn as Listener);
  }

  getStorageSync(key: string): string {
    // A key that was never set reads like one set to an empty text.
    return this.stored.get(key) ?? '';
  }
  setStorageSync(key: string, value: string): void {
    this.stored.set(key, value);
  }
  removeStorageSync(key: string): void {
    this.stored.delete(key);
  }

  // ---- what the player does ----

  async tap(x: number, y: number): Promise<void> {
    // One object serves for start and end, so the finger lifts exactly where it came down.
    const event = { changedTouches: [{ identifier: 1, clientX: x, clientY: y }] };
    this.heard.emit('start', [event]);
    await new Promise((resolve) => setTimeout(resolve, 100));
    // The end goes through the inherited `tell`, since this class has no listener field for it.
    this.tell('touchEnd', event);
    // Leaves the game half a second to react; with the press before it, a tap takes at least 600
    // ms of real time.
    await new Promise((resolve) => setTimeout(resolve, 500));
  }

  type(value: string): void {
    this.heard.emit('input', [{ value }]);
  }
  endTyping(value: string): void {
    this.heard.emit('complete', [{ value }]);
  }
  endCall(): void {
    this.heard.emit('interruptionEnd', []);
  }

  // ---- screen ----

  createCanvas(): HTMLCanvasElement {
    // Any kind but "2d" gets WebGL. Each call makes a new context, so a font set on one is not
    // seen on another.
    const canvas = { width: 300, height: 150, getContext: (kind: string) => (kind === '2d' ? this.pen(canvas) : this.gl()) };
    return canvas as unknown as HTMLCanvasElement;
  }

  createImage(): HTMLImageElement {
    const image = {
      onload: () => {},
      set src(_: string) {
        // The timer lets the game set `onload` after `src`, as the handler is looked up only when
        // it fires. Any source counts as loaded.
        setTimeout(() => image.onload());
      },
    };
    return image as unknown as HTMLImageElement;
  }

  /** Every name in capitals is a number, every other one a call. */
  private gl(): object {
    // Objects and uniform locations come back as `{}`, other calls as true, so that checks of
    // shaders and programs pass. Only `isContextLost` answers false.
    const call = (name: string) => () => {
      if (name === 'drawElements') this.drawCalls++;
      return name.startsWith('create') || name === 'getUniformLocation' ? {} : name !== 'isContextLost';
    };
    // A constant is as large as its name is long: `TRIANGLES` is 9. Names of equal length share a
    // value, so nothing here may tell constants apart by number.
    return new Proxy({}, { get: (_, name: string) => (/^[A-Z0-9_]+$/.test(name) ? name.length : call(name)) });
  }

  private pen(canvas: object): object {
    const nothing = (): void => {};
    return {
      canvas,
      font: '',
      // The same for any text and font: a box 20 wide that reaches 20 above the baseline and 4
      // below it.
      measureText: () => ({
        width: 100,
        actualBoundingBoxLeft: 0,
        actualBoundingBoxRight: 20,
        actualBoundingBoxAscent: 20,
        actualBoundingBoxDescent: 4,
      }),
      // Keeps the whole text of a call as one entry; outlines are not noted.
      fillText: (text: string) => void this.characters.add(text),
      strokeText: nothing,
      drawImage: nothing,
      clearRect: nothing,
    };
  }

  // ---- files and network ----

  getFileSystemManager(): MiniGameFiles {
    return {
      readFile: ({ filePath, success, fail }) => {
        // A file that the game wrote hides the one in the package under the same path.
        const data = this.kept.get(filePath) ?? this.fromFolder('package', filePath);
        setTimeout(() => (data ? success?.({ data }) : fail?.({ errMsg: 'no such file' })));
      },
      writeFile: ({ filePath, data, success }) => {
        // The file is there at once, before `success` tells of it. The buffer is kept itself, not
        // a copy, so a later change to it changes the file.
        this.kept.set(filePath, data);
        setTimeout(() => success?.({}));
      },
      mkdirSync: () => {},
      unlinkSync: (path) => void this.kept.delete(path),
      // Folders do not exist here: the list has the last part of each kept path, whatever folder
      // was asked for.
      readdirSync: () => [...this.kept.keys()].map((path) => path.replace(/.*\//, '')),
    };
  }

  request({ url, method, header, data, success, fail, timeout = 0 }: Options<'request'>): void {
    if (url.startsWith(this.address)) {
      // Each request to the address uses up one entry. With a status, no file is looked up, so
      // nothing is added to `missing` and the body is empty.
      const status = this.failures.shift();
      const found = status ? null : this.fromFolder('server', url.slice(this.address.length));
      const needed = (found?.byteLength ?? 0) / this.speed;
      // At a speed of 10, a file of 1000 bytes needs 100 ms: a timeout of 60 fails after 60 ms,
      // one of 200 succeeds after 100. Without a timeout the limit is 0, which only an infinite
      // speed or an empty file can meet.
      if (needed > timeout) setTimeout(() => fail?.({ errMsg: 'request:fail timeout' }), timeout);
      else setTimeout(() => success?.({ statusCode: status ?? (found ? 200 : 404), data: found ?? new ArrayBuffer(0) }), needed);
      return;
    }
    // This is Node's function, not the method around it. `speed`, `failures` and the timeout have
    // no effect on it.
    request(url, { method, headers: header }, async (response) => {
      const parts = await response.toArray();
      success?.({ statusCode: response.statusCode ?? 0, data: bufferOf(Buffer.concat(parts)) });
    })
      .on('error', (error) => fail?.(error))
      .end(typeof data === 'string' ? data : data && new Uint8Array(data));
  }

  connectSocket({ url, protocols }: Options<'connectSocket'>): MiniGameSocket {
    // One emitter for each socket, so that two connections do not hear each other.
    const on = new Emitter();
    const socket = new WebSocket(url, protocols);
    socket.on('open', () => on.emit('open', []));
    socket.on('message', (data: Buffer, isBinary) => on.emit('message', [{ data: isBinary ? bufferOf(data) : data.toString() }]));
    socket.on('close', (code, reason) => on.emit('close', [{ code, reason: reason.toString() }]));
    // Node throws an "error" event that has no listener, so this line also keeps a failed
    // connection from ending the run.
    socket.on('error', () => on.emit('error', []));
    const hear = (event: string) => (fn: unknown) => on.on(event, fn as Listener);
    return {
      onOpen: hear('open'),
      onMessage: hear('message'),
      onClose: hear('close'),
      onError: hear('error'),
      send: ({ data }) => socket.send(data),
      close: ({ code, reason }) => socket.close(code, reason),
    };
  }

  private fromFolder(part: 'package' | 'server', path: string): ArrayBuffer | null {
    const file = `${this.release}/${part}/${path}`;
    // The platform's tool uploads no others.
    const isThere = part === 'server' || /\.(?:js|json|bin)$/.test(path);
    if (isThere && existsSync(file)) return bufferOf(readFileSync(file));
    // A package file with another ending, such as `.png`, lands here even if it is on the disk.
    // Repeated requests are noted each time.
    if (!path.startsWith(this.env.USER_DATA_PATH)) this.missing.push(path);
    return null;
  }

  private hear(event: string): (fn: unknown) => void {
    return (fn) => void this.heard.on(event, fn as Listener);
  }
}
