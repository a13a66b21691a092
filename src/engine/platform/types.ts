// Everything that the engine and the game need from the device, as one replaceable object. Nothing here ever answers
// inside the call that asked.

export interface Platform {
  readonly os: 'android' | 'ios' | 'mac' | 'windows' | 'other';
  /** The native app, not a page. */
  readonly isApp: boolean;
  readonly isMobile: boolean;
  readonly isPhone: boolean;
  readonly isTablet: boolean;
  /** Milliseconds since 1970 UTC. */
  now(): number;
  /** Calls `run` once after so much time, also while the program is hidden, unless the returned function is called before. */
  after(ms: number, run: () => void): () => void;
  /** Calls `run` at every display tick until the returned function is called. */
  ticks(run: (ms: number) => void): () => void;
  /** May throw when full or forbidden. */
  readonly storage: KeyValueStorage;
  /** Rejects only when the transport fails; a status of 500 is an answer. */
  request<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A>>;
  /** `certificates`: a file of those to trust, where the system's own cannot be used. */
  connect(url: string, protocols: string[], certificates?: string): Socket;
  readonly page: Page;
  /** How far a notch or the menu of the program around the game reaches into the surface from above, in its pixels. */
  topInset(): number;
  exit(): void;
  restart(): void;
  /** The object of the mini-game platform that the program runs in. */
  readonly miniGame: MiniGameObject | null;
  /** What publishers bring along, by name. */
  readonly modules: Readonly<Record<string, unknown>>;
  readonly native: Native | null;
  /** For the engine alone. */
  readonly surface: Surface;
}

export interface KeyValueStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

export interface AnswerBodies {
  text: string;
  bytes: Uint8Array<ArrayBuffer>;
  json: unknown;
}
export type AnswerKind = keyof AnswerBodies;

export interface HttpRequest<A extends AnswerKind = AnswerKind> {
  url: string;
  method?: string;
  headers?: Record<string, string>;
  body?: string | Uint8Array<ArrayBuffer>;
  answer: A;
  timeoutMs?: number;
  /** Browsers let the others go first, also those that are asked for later. */
  priority?: 'low';
}

export interface HttpAnswer<A extends AnswerKind = AnswerKind> {
  status: number;
  /** Null when a JSON answer cannot be read. */
  body: AnswerBodies[A];
}

export type SocketData = string | Uint8Array<ArrayBuffer>;

/** A WebSocket connection. Whoever connects sets the handlers before the next event can arrive. */
export interface Socket {
  onOpen: (() => void) | null;
  onMessage: ((data: SocketData) => void) | null;
  onClose: ((code: number, reason: string) => void) | null;
  onError: (() => void) | null;
  /** Does nothing unless the connection is open. */
  send(data: SocketData): void;
  close(code?: number, reason?: string): void;
}

export interface Page {
  /** The address's query string, without "?". */
  readonly query: string;
  /** The address of the list of all files, where a release names it. */
  readonly fileList?: string;
  onVisibility(fn: (state: 'visible' | 'hidden') => void): void;
  openUrl(url: string): void;
  /** False without a clipboard; fails with the reason when the device refuses. */
  copy(text: string): Promise<boolean>;
  /** Null when the player or the device refuses. */
  paste(): Promise<string | null>;
  /** Offers the player to keep the password in the browser's store. */
  keepPassword?(account: string, password: string): void;
}

// ---- mini-game platform ----

export interface MiniGameOptions {
  scene?: number | string;
  query?: Record<string, string>;
  shareTicket?: string;
  referrerInfo?: unknown;
  chatType?: number;
}

export interface Answers<T = unknown> {
  success?(result: T): void;
  fail?(error: unknown): void;
  complete?(): void;
}

/** The members that the game uses. Those that older versions of the platform lack are optional. */
export interface MiniGameObject {
  onShow(fn: (options: MiniGameOptions) => void): void;
  onHide(fn: () => void): void;
  getEnterOptionsSync(): MiniGameOptions;
  showShareMenu(options: Answers & { withShareTicket?: boolean; menus?: string[] }): void;
  onShareAppMessage(fn: () => ShareMessage): void;
  shareAppMessage(message: ShareMessage): void;
  login?(options: Answers<{ code: string }>): void;
  checkSession?(options: Answers): void;
  openCustomerServiceConversation(options: Answers & Record<string, unknown>): void;
  setClipboardData(options: Answers & { data: string }): void;
  getClipboardData(options: Answers<{ data: string }>): void;
  onTouchEnd(fn: (event: { changedTouches: readonly unknown[] }) => void): void;
  offTouchEnd(fn: (event: { changedTouches: readonly unknown[] }) => void): void;
  getUpdateManager?(): {
    onCheckForUpdate(fn: (result: { hasUpdate: boolean }) => void): void;
    onUpdateReady(fn: () => void): void;
    onUpdateFailed(fn: () => void): void;
    applyUpdate(): void;
  };
  showModal?(options: Answers<{ confirm: boolean }> & { title: string; content: string; showCancel?: boolean; confirmText?: string }): void;
  showLoading(options: Answers & { title: string; mask?: boolean }): void;
  hideLoading(): void;
  /** The window in the platform's own pixels. */
  getSystemInfoSync(): { platform: string; SDKVersion: string; windowWidth: number; windowHeight: number; pixelRatio: number };
  checkIsAddedToMyMiniProgram?(options: Answers<{ added: boolean }>): void;
  triggerGC?(): void;
  onMemoryWarning?(fn: () => void): void;
  clearStorageSync(): void;
  clearStorage(options?: Answers): void;
  vibrateShort(options: Answers & { type?: string }): void;
  vibrateLong(options?: Answers): void;
  createRewardedVideoAd?(options: { adUnitId: string }): RewardedAd;
  /** What the player has done in the game's circle, encrypted. */
  getGameClubData?(options: Answers<GameClubReport | null> & { dataTypeList: readonly { type: number }[] }): void;
  /** A button that the platform lays over the game; it leads into the circle. */
  createGameClubButton?(options: { type: 'text'; text: string; style: object; openlink?: string }): GameClubButton;
  /** The player's answers to messages for which he has asked for the same answer always, by the message's template. */
  getSetting?(
    options: Answers<{ subscriptionsSetting?: { itemSettings?: Readonly<Record<string, string>> } }> & { withSubscriptions: boolean },
  ): void;
  /** Only while the platform handles a touch. The answers stand by template. */
  requestSubscribeMessage?(options: Answers<Readonly<Record<string, string>>> & { tmplIds: readonly string[] }): void;
}

export interface GameClubReport {
  /** 0 or none when the data is there. */
  errCode?: number;
  signature: string;
  encryptedData: string;
  iv: string;
}

export interface GameClubButton {
  onTap(fn: () => void): void;
  offTap(fn: () => void): void;
  show(): void;
  hide(): void;
  destroy(): void;
}

export interface ShareMessage {
  title: string;
  imageUrl?: string;
  query?: string;
}

export interface RewardedAd {
  onLoad(fn: () => void): void;
  onError(fn: (error: { errCode: number; errMsg?: string }) => void): void;
  /** Without a state on old platforms, where every closed video counts as seen. */
  onClose(fn: (state?: { isEnded: boolean }) => void): void;
  load(): Promise<void>;
  show(): Promise<void>;
}

// ---- native app ----

export interface Native {
  /** Calls a static method of a native class with two texts. */
  call(cls: string, method: string, a: string, b: string): void;
  /** What the native side has to say: the kind of answer, what came out, and more about it. */
  onAnswer: ((type: string, result: string, extra: string) => void) | null;
  readonly files: FileTools;
  updater(options: UpdaterOptions): Updater;
}

export interface FileTools {
  /** "/" when the device offers none. */
  readonly writablePath: string;
  searchPaths: readonly string[];
  /** Those of the installed app, before any update. */
  readonly packagedSearchPaths: readonly string[];
  read(path: string): Uint8Array<ArrayBuffer> | null;
  write(path: string, content: Uint8Array<ArrayBuffer>): void;
  /** Replaces what lies there. */
  move(from: string, to: string): void;
}

export interface UpdaterAsset {
  path: string;
  md5: string;
  size: number;
  compressed: boolean;
}

export interface UpdaterOptions {
  storagePath: string;
  /** Called with the local version first; a negative result means that the remote one is newer. */
  compare(local: string, remote: string): number;
  /** Called for every downloaded file, archives too; false makes it a failed one. */
  verify(path: string, asset: UpdaterAsset): boolean;
  /** Downloads at one time; the device's own number when left out. */
  maxDownloads?: number;
}

export type UpdaterEventKind =
  | 'no-local-manifest'
  | 'manifest-download-failed'
  | 'manifest-parse-error'
  | 'up-to-date'
  | 'new-version'
  | 'progress'
  | 'finished'
  | 'failed'
  | 'asset-error'
  | 'decompress-error'
  | 'other';

export interface UpdaterEvent {
  kind: UpdaterEventKind;
  message?: string;
  assetId?: string;
  /** Percentages. */
  byteProgress: number;
  fileProgress: number;
  downloadedBytes: number;
  totalBytes: number;
  downloadedFiles: number;
  totalFiles: number;
}

/** Brings the app's files up to the published version. It takes HTTPS addresses only and writes nothing outside its folder. */
export interface Updater {
  onEvent: ((event: UpdaterEvent) => void) | null;
  readonly isInitialized: boolean;
  /** Takes the manifest's address in the app, or its text. */
  loadLocalManifest(manifest: { url: string } | { text: string }): boolean;
  readonly localManifest: { isLoaded: boolean; searchPaths: readonly string[] } | null;
  check(): void;
  update(): void;
  downloadFailedAssets(): void;
}

// ---- screen, sound and keyboard: for the engine alone ----

/** A finger, the mouse or the wheel. Places are canvas pixels from the top left. */
export interface PointerInput {
  kind: 'down' | 'move' | 'up' | 'cancel' | 'wheel';
  /** Of the finger; the mouse has 0. */
  id: number;
  x: number;
  y: number;
  isMouse: boolean;
  /** 0 left, 1 middle, 2 right. */
  button: number;
  /** Turns of the wheel, positive upwards; a trackpad tells parts of one. */
  delta: number;
  /** When the player did it, in ms of any clock: after a long frame the program hears of it late. */
  time?: number;
}

export interface Surface {
  /** What WebGL draws on; null without a display. */
  readonly canvas: HTMLCanvasElement | null;
  /** The canvas in pixels. */
  readonly pixelWidth: number;
  readonly pixelHeight: number;
  /** Device pixels for each pixel of the page. */
  readonly pixelRatio: number;
  onResize(fn: () => void): void;
  onPointer(fn: (input: PointerInput) => void): void;
  /** The picture in the given size, or in its own; null when it cannot be read or without a display. */
  decodePicture(bytes: Uint8Array<ArrayBuffer>, width?: number, height?: number): Promise<Picture | null>;
  /** A sheet to draw glyphs on and to measure texts with; null without a display. */
  sheet(width: number, height: number): CanvasRenderingContext2D | null;
  /** Makes a font file known under a family name. */
  loadFont(family: string, bytes: Uint8Array<ArrayBuffer>): Promise<boolean>;
  readonly sound: SoundOutput;
  /** Opens the keyboard over a box of the canvas. */
  textInput(options: TextInputOptions): TextField;
  /** Tells the player why there is nothing to see, and offers to try again. */
  refuse(reason: string): void;
  /** Shows a page in a sandboxed frame over a box of the canvas. */
  webFrame(url: string, onLoad: () => void): Overlay;
}

/** With its colours multiplied by their alpha. */
export type Picture = ImageBitmap;

/** Something of the page that lies over the canvas. */
export interface Overlay {
  /** A box in canvas pixels from the top left. */
  place(left: number, top: number, width: number, height: number): void;
  close(): void;
}

export interface TextField extends Overlay {
  text: string;
  /** The text can be read in the box itself; else the game goes on showing it there. */
  readonly isOverBox: boolean;
}

export interface TextInputOptions {
  text: string;
  /** The first letter takes the place of the text. */
  selected?: boolean;
  /** 0 means no limit. */
  maxLength: number;
  multiLine: boolean;
  password: boolean;
  sensitive: boolean;
  /** What the device's store of accounts fills in here. */
  kept: '' | 'username' | 'current-password';
  capitals: 'none' | 'words' | 'sentences' | 'characters';
  inputMode: string;
  tabIndex: number;
  /** As a part of the box's height. */
  fontSize: number;
  /** As pages name it; its size doesn't count. */
  font: string;
  /** Of several lines each, as a part of the letters' size. */
  lineHeight: number;
  color: string;
  align: string;
  onChange(text: string): void;
  /** The player is done: by one of these keys, or else by leaving the field. */
  onEnd(key?: 'Enter' | 'Tab'): void;
}

export interface SoundOutput {
  /** Seconds of a clock that stands still while sound is paused. */
  readonly time: number;
  /** False until the player's first touch, where the device wants one. */
  readonly isReady: boolean;
  onReady(fn: () => void): void;
  /** Pauses everything while the program is hidden. */
  pause(on: boolean): void;
  /** Null when the file cannot be read, or without a sound output. */
  decode(bytes: Uint8Array<ArrayBuffer>): Promise<Sound | null>;
  play(sound: Sound, options: { loop: boolean; volume: number; from: number }): Voice;
}

export interface Sound {
  readonly duration: number;
}

export interface Voice {
  volume: number;
  stop(): void;
}
