import { toBase64 } from './base64';
import { FileUpdater } from './FileUpdater';
import type { FileTools, Native, UpdaterOptions } from './types';

/**
 * What the app's shell offers to the page as `gameShell`, before its first script runs, and to no other page or frame: those
 * could read and replace the game's files. The methods answer at once; only texts cross, bytes in Base64.
 *
 * The shell shows the release in a web view, under an HTTPS origin of its own. It looks for each requested file along the search
 * paths, which begin with the folder of the installed package. A newer package takes them back to that, and deletes
 * "remote-asset" in the writable folder: else old downloads would hide its files.
 */
export interface Shell {
  /**
   * A command for a native class; `method` is "call". What comes of it is told later: the shell calls `onShellAnswer` on the page,
   * with the command's name, unless another is given here.
   *
   * "sdk/MyDeviceBridge":
   * - get_game_version: the package's version, or ""
   * - vibrate ("short", "long"): no answer
   * - open_webview (pairs url, header_name, header_value): shows the page in a web view of its own; no answer
   * - copy_text (the text): "success" or "fail"
   * - paste_text: "success" and the text as `extra`, or "fail"
   *
   * "sdk/MyBrisalBridge":
   * - sdk_init, sdk_logout: "success" or another text
   * - sdk_login: "success" followed by the pairs of the SDK's data
   * - sdk_track (JSON): "success" or another text, for each event
   *
   * "sdk/MyTaKuADBridge":
   * - ad_init (pairs id, key, ad), ad_load, ad_is_ready, ad_is_loading, ad_personalized ("true", "false"), ad_clear_info
   * - ad_show: "ad_unready_reload", or another text once the video shows
   * - ad_load_info: pairs of results and extras that were told before
   * - as "ad_listener", with the video's data as `extra`: "loaded", "failed", "play_start", "play_end", "play_failed", "close",
   *   "click", "reward"
   *
   * Pairs are joined by "~;=;~" within and "~;~;~" between them.
   */
  call(cls: string, method: string, command: string, parameter: string): void;
  /** JSON: `writablePath`, which ends in "/", `searchPaths` and `packagedSearchPaths`. */
  paths(): string;
  /** Takes a JSON list. It holds for all later starts of the page. */
  setSearchPaths(paths: string): void;
  /** Nothing when there is no such file. Paths that do not begin with "/" are looked for along the search paths. */
  readFile(path: string): string | null | undefined;
  /** Makes the folders that are missing. Throws when it fails: the device may be full. */
  writeFile(path: string, content: string): void;
  /** Replaces what lies there, whole or not at all. Throws when it fails. */
  moveFile(from: string, to: string): void;
  /** In the system's browser. */
  openUrl(url: string): void;
  exit(): void;
}

declare global {
  var gameShell: Shell | undefined;
  var onShellAnswer: ((type: string, result: string, extra: string) => void) | undefined;
}

/** The native side of the app whose page this is. */
export class ShellNative implements Native {
  onAnswer: Native['onAnswer'] = null;
  readonly files: FileTools;

  constructor(private readonly shell: Shell) {
    globalThis.onShellAnswer = (type, result, extra) => this.onAnswer?.(type, result, extra);
    const { writablePath, packagedSearchPaths, searchPaths } = JSON.parse(shell.paths()) as FileTools;
    let paths = searchPaths;
    this.files = {
      writablePath,
      packagedSearchPaths,
      get searchPaths() {
        return paths;
      },
      set searchPaths(list) {
        paths = list;
        shell.setSearchPaths(JSON.stringify(list));
      },
      read(path) {
        const content = shell.readFile(path);
        return typeof content === 'string' ? Uint8Array.from(atob(content), (char) => char.charCodeAt(0)) : null;
      },
      write: (path, content) => shell.writeFile(path, toBase64(content)),
      move: (from, to) => shell.moveFile(from, to),
    };
  }

  call(cls: string, method: string, command: string, parameter: string): void {
    this.shell.call(cls, method, command, parameter);
  }

  updater(options: UpdaterOptions): FileUpdater {
    return new FileUpdater(options, this.files);
  }
}
