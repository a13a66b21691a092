import type { Answers, MiniGameObject } from './types';

/** What the engine itself needs of the mini-game platform's object; what the game calls stands in `MiniGameObject`. */
export interface MiniGameDevice extends MiniGameObject {
  readonly env: { readonly USER_DATA_PATH: string };
  /** The first one is the screen, all others are sheets in memory. */
  createCanvas(): HTMLCanvasElement;
  createImage(): HTMLImageElement;
  getFileSystemManager(): MiniGameFiles;
  request(
    options: Answers<{ statusCode: number; data: unknown }> & {
      url: string;
      method: string;
      header?: Record<string, string>;
      data?: string | ArrayBuffer;
      dataType: string;
      responseType: 'text' | 'arraybuffer';
      timeout?: number;
    },
  ): unknown;
  connectSocket(options: Answers & { url: string; protocols: string[] }): MiniGameSocket;
  onTouchStart(fn: (event: MiniGameTouches) => void): void;
  onTouchMove(fn: (event: MiniGameTouches) => void): void;
  onTouchCancel(fn: (event: MiniGameTouches) => void): void;
  /** Where the platform's own menu button lies over the game, in its own pixels. */
  getMenuButtonBoundingClientRect?(): { bottom: number };
  showKeyboard(
    options: Answers & { defaultValue: string; maxLength: number; multiple: boolean; confirmHold: boolean; confirmType: string },
  ): void;
  updateKeyboard?(options: Answers & { value: string }): void;
  hideKeyboard(options?: Answers): void;
  onKeyboardInput(fn: (result: { value: string }) => void): void;
  offKeyboardInput(fn: (result: { value: string }) => void): void;
  onKeyboardComplete(fn: (result: { value: string }) => void): void;
  offKeyboardComplete(fn: (result: { value: string }) => void): void;
  /** Has the shape of the browser's, except that decoding calls back. */
  createWebAudioContext?(): AudioContext;
  onAudioInterruptionEnd?(fn: () => void): void;
  getStorageSync(key: string): unknown;
  setStorageSync(key: string, value: string): void;
  removeStorageSync(key: string): void;
  exitMiniProgram(options?: Answers): void;
  restartMiniProgram?(options?: Answers): void;
}

export interface MiniGameTouches {
  /** Places are the platform's own pixels. */
  changedTouches: readonly { identifier: number; clientX: number; clientY: number }[];
  timeStamp?: number;
}

export interface MiniGameFiles {
  readFile(options: Answers<{ data: ArrayBuffer }> & { filePath: string }): void;
  writeFile(options: Answers & { filePath: string; data: ArrayBuffer }): void;
  mkdirSync(path: string, recursive: boolean): void;
  readdirSync(path: string): string[];
  unlinkSync(path: string): void;
}

export interface MiniGameSocket {
  onOpen(fn: () => void): void;
  onMessage(fn: (message: { data: string | ArrayBuffer }) => void): void;
  onError(fn: () => void): void;
  onClose(fn: (end: { code: number; reason: string }) => void): void;
  send(options: Answers & { data: string | ArrayBuffer }): void;
  close(options: Answers & { code: number; reason: string }): void;
}
