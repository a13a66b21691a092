/*
 * Translates the engine's platform interface into calls on the mini-game object. The constructor
 * reads the system once and builds surface, storage, page and file store from that object.
 * Requests take one of two paths: an address with a scheme goes straight to `download`, any other
 * is a path for the file store, which comes back to `download` for what it has to fetch. Both
 * paths end in `read`, which turns bytes into the kind of answer that was asked for. Sockets are
 * wrapped in `MiniGameLink`, which passes the task's events on to replaceable handlers.
 */
import { MiniGameFileStore, own, PATIENCE_MS } from './MiniGameFileStore';
import { MiniGameSurface } from './MiniGameSurface';
import type { MiniGameDevice, MiniGameSocket } from './miniGameDevice';
import type { AnswerBodies, AnswerKind, HttpAnswer, HttpRequest, KeyValueStorage, Page, Platform, Socket, SocketData } from './types';

/** The platform's name for the global object. */
declare const GameGlobal: { channelSDK?: unknown };

/** The mini-game platform: no page, no browser, only its own object. */
export class MiniGamePlatform implements Platform {
  readonly isApp = false;
  readonly native = null;
  readonly os: Platform['os'];
  readonly isMobile: boolean;
  readonly isTablet = false;
  readonly isPhone: boolean;
  readonly surface: MiniGameSurface;
  readonly storage: KeyValueStorage;
  readonly page: Page;
  private readonly files: MiniGameFileStore;

  constructor(readonly miniGame: MiniGameDevice) {
    const system = miniGame.getSystemInfoSync().platform;
    // Any name outside these four becomes 'other', which counts as neither mobile nor phone.
    this.os = system === 'android' || system === 'ios' || system === 'mac' || system === 'windows' ? system : 'other';
    this.isMobile = this.isPhone = this.os === 'android' || this.os === 'ios';
    this.surface = new MiniGameSurface(miniGame);
    this.storage = {
      // What is missing reads as an empty text there.
      getItem: (key) => (miniGame.getStorageSync(key) as string) || null,
      setItem: (key, value) => miniGame.setStorageSync(key, value),
      removeItem: (key) => miniGame.removeStorageSync(key),
    };
    this.page = {
      query: '',
      onVisibility(fn) {
        miniGame.onShow(() => fn('visible'));
        miniGame.onHide(() => fn('hidden'));
      },
      // The address is put on the clipboard instead of being opened, for the player to paste
      // elsewhere.
      openUrl: (url) => miniGame.setClipboardData({ data: url }),
      // A failed copy rejects, while a failed paste below resolves to null, so callers must handle
      // the two differently.
      copy: (data) => new Promise((resolve, reject) => miniGame.setClipboardData({ data, success: () => resolve(true), fail: reject })),
      paste: () => new Promise((resolve) => miniGame.getClipboardData({ success: ({ data }) => resolve(data), fail: () => resolve(null) })),
    };
    // Always asks for bytes, because the store compares the length of what came with the expected
    // size. It also brings its own time limit, which grows with the file.
    this.files = new MiniGameFileStore(miniGame, (url, timeoutMs) => this.download({ url, answer: 'bytes', timeoutMs }));
  }

  /** The package's first file loads the publisher's module. */
  get modules(): Readonly<Record<string, unknown>> {
    // Looked up at each access, so a module that is set after this object was built is still
    // found.
    return { '3rd/channelSDK': GameGlobal.channelSDK };
  }

  now(): number {
    return Date.now();
  }

  after(ms: number, run: () => void): () => void {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  }

  ticks(run: (ms: number) => void): () => void {
    let frame = 0;
    // Some versions hand over another clock, or none.
    const tick = (): void => {
      // The next frame is asked for before `run`, so an error in `run` does not end the loop, and
      // a stop called from within `run` cancels the frame already pending.
      frame = requestAnimationFrame(tick);
      run(Date.now());
    };
    frame = requestAnimationFrame(tick);
    return () => cancelAnimationFrame(frame);
  }

  /** An address without a host means a file of the game: of its package, or of its server. */
  async request<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A>> {
    if (/^\w+:/.test(request.url)) return this.download(request);
    const bytes = await this.files.read(decodeURIComponent(request.url));
    // An empty file is still found and gives 200. For a missing one the empty bytes are read as
    // the kind asked for, so JSON gives null.
    return bytes ? { status: 200, body: read(bytes, request.answer) } : { status: 404, body: read(new Uint8Array(), request.answer) };
  }

  connect(url: string, protocols: string[]): Socket {
    return new MiniGameLink(this.miniGame.connectSocket({ url, protocols }));
  }

  /** Down to the lower edge of the menu button that the platform lays over every game. */
  topInset(): number {
    // The platform's measure is scaled to the surface's pixels: a lower edge at 80 with a ratio of
    // 2 gives 160. Without the button's measures the inset is 0.
    return Math.round((this.miniGame.getMenuButtonBoundingClientRect?.().bottom ?? 0) * this.surface.pixelRatio);
  }

  exit(): void {
    this.miniGame.exitMiniProgram();
  }

  restart(): void {
    if (this.miniGame.restartMiniProgram) this.miniGame.restartMiniProgram();
    else this.exit();
  }

  private download<A extends AnswerKind>({
    url,
    method = 'GET',
    headers,
    body,
    answer,
    timeoutMs = PATIENCE_MS,
  }: HttpRequest<A>): Promise<HttpAnswer<A>> {
    // Whatever status `success` reports resolves, 404 and 500 included, so callers must look at
    // `status`. Only the platform's `fail` rejects.
    return new Promise((resolve, reject) =>
      this.miniGame.request({
        url,
        method,
        header: headers,
        timeout: timeoutMs,
        data: typeof body === 'string' ? body : body && exact(body),
        // Always bytes: a text would be parsed, or not, by what it looks like.
        dataType: 'other',
        responseType: 'arraybuffer',
        success: ({ statusCode, data }) => resolve({ status: statusCode, body: read(own(data as ArrayBuffer), answer) }),
        fail: (error) => reject(new Error((error as { errMsg?: string }).errMsg)),
      }),
    );
  }
}

function read<A extends AnswerKind>(bytes: Uint8Array<ArrayBuffer>, answer: A): AnswerBodies[A] {
  if (answer === 'bytes') return bytes as AnswerBodies[A];
  const text = new TextDecoder().decode(bytes);
  if (answer === 'text') return text as AnswerBodies[A];
  try {
    return JSON.parse(text);
  } catch {
    // A body that is not JSON, such as an error page, gives null and leaves the status readable
    // instead of failing the request.
    return null as AnswerBodies[A];
  }
}

/** The platform sends the whole buffer, whatever part of it the array shows. */
function exact(bytes: Uint8Array<ArrayBuffer>): ArrayBuffer {
  // An array that shows 4 bytes of a buffer of 16 is copied into one of 4; an array that spans its
  // whole buffer goes without a copy.
  return bytes.byteLength === bytes.buffer.byteLength ? bytes.buffer : bytes.slice().buffer;
}

class MiniGameLink implements Socket {
  onOpen: (() => void) | null = null;
  onMessage: ((data: SocketData) => void) | null = null;
  onClose: ((code: number, reason: string) => void) | null = null;
  onError: (() => void) | null = null;
  private isOpen = false;

  constructor(private readonly task: MiniGameSocket) {
    // Handlers are looked up when an event comes, so the owner can set them after `connect` has
    // returned; an event without a handler is dropped.
    task.onOpen(() => {
      this.isOpen = true;
      this.onOpen?.();
    });
    task.onMessage(({ data }) => this.onMessage?.(typeof data === 'string' ? data : own(data)));
    task.onError(() => this.onError?.());
    task.onClose(({ code, reason }) => {
      this.isOpen = false;
      this.onClose?.(code, reason);
    });
  }

  send(data: SocketData): void {
    // Data sent before the opening or after the close is dropped silently, not queued.
    if (this.isOpen) this.task.send({ data: typeof data === 'string' ? data : exact(data) });
  }

  close(code = 1000, reason = ''): void {
    // `isOpen` changes only when the task reports the close, so the owner hears of it through
    // `onClose`, not from this call.
    this.task.close({ code, reason });
  }
}
