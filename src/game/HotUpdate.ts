// Brings the native app up to the newest published version before the player signs in, and starts it again. Everywhere else
// there is nothing to do.
import { AudioMgr } from '../api/audio/AudioMgr';
import { LocalStorage } from '../api/io/LocalStorage';
import { NodeUtils } from '../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { ITimer } from '../api/timer/ITimer';
import { ApiUtils } from '../api/utils/ApiUtils';
import { assign } from '../api/utils/assign';
import { md5 } from '../api/utils/md5';
import { StringUtils } from '../api/utils/StringUtils';
import { app, assets, BytesAsset, platform, type Updater, type UpdaterAsset, type UpdaterEvent } from '../engine';
import { E_HotUpdateStatus } from '../shared/enums';
import { HotUpdateComponent } from './HotUpdateComponent';

/**
 * The message is missing when a status needs no text, as with Check or a step that has nothing to
 * show.
 */
type OnStatus = (status: E_HotUpdateStatus, message?: string) => void;
/**
 * A kind without an entry yields undefined, and the handlers use that to tell whether an event
 * concerns them.
 */
type EventMap<T> = Partial<Record<UpdaterEvent['kind'], T>>;

const SEARCH_PATHS = 'HotUpdateSearchPaths';
/** So often failed files are asked for again, then the player is told. */
const MOST_FAILURES = 6;
const RESTART_MS = 500;
const TIP_MS = 3000;

/**
 * Events that end a check. Only `new-version` leads on to an update; kinds not listed here leave
 * the check running.
 */
const CHECKED: EventMap<[status: E_HotUpdateStatus, message: string]> = {
  'no-local-manifest': [E_HotUpdateStatus.Failed, '读取不到本地配置文件'],
  'manifest-download-failed': [E_HotUpdateStatus.Failed, '网络连接错误，请检查后重试'],
  'manifest-parse-error': [E_HotUpdateStatus.Failed, '解析配置文件错误'],
  'up-to-date': [E_HotUpdateStatus.Complete, '当前已是最新版本'],
  'new-version': [E_HotUpdateStatus.Start, '发现新版本，正尝试更新'],
};

/** Events that end an update without anything new. */
const ENDED: EventMap<[status: E_HotUpdateStatus, message: string]> = {
  'no-local-manifest': [E_HotUpdateStatus.Failed, '本地没有配置文件'],
  'manifest-download-failed': [E_HotUpdateStatus.Failed, '下载manifest文件失败'],
  'manifest-parse-error': [E_HotUpdateStatus.Failed, '下载manifest文件失败'],
  'up-to-date': [E_HotUpdateStatus.Complete, '已经是最新版本了'],
};

/**
 * Only `failed` can end the update. The other two are passed on with the status Doing, and the
 * update goes on.
 */
const TROUBLE: EventMap<(event: UpdaterEvent) => string> = {
  failed: ({ message }) => `更新失败，${message}`,
  'asset-error': ({ assetId, message }) => `资源更新出错:  ${assetId}, ${message}`,
  'decompress-error': ({ message }) => `解压失败，${message}`,
};

export class HotUpdate {
  /** Percentages. */
  static byteProgress = 0;
  static fileProgress = 0;
  /**
   * `note` fills these and the percentages by name from each progress event, so a field renamed
   * here must be renamed there too.
   */
  static downloadedBytes = 0;
  static totalBytes = 0;
  static downloadedFiles = 0;
  static totalFiles = 0;

  private static updater: Updater | null = null;
  /** A check or an update is running. */
  private static _updating = false;
  /** The last attempt left failed files. */
  private static _canRetry = false;
  /**
   * Counts the `failed` events of one update; `hotUpdate` sets it back to zero.
   */
  private static _failCount = 0;
  private static callback: OnStatus | null = null;

  /**
   * Off the native app the callback is called before `init` returns. While a check or update is
   * running, a second call only replaces the callback and resets the percentages.
   */
  static init(callback: OnStatus): void {
    HotUpdate.callback = callback;
    if (!platform.native) {
      callback(E_HotUpdateStatus.Complete);
      return;
    }
    HotUpdate.byteProgress = HotUpdate.fileProgress = 0;
    HotUpdate.tryUpdate(true);
  }

  /** Lets go of everything; called when the update is complete. */
  static onFinish(): void {
    if (HotUpdate.updater) HotUpdate.updater.onEvent = null;
    HotUpdate.updater = null;
  }

  /**
   * Has two uses: during an update it asks the same updater for the failed files again, otherwise
   * it builds a new updater and starts with the check.
   */
  private static tryUpdate(isFirst: boolean): void {
    if (HotUpdate._updating) {
      if (!HotUpdate._canRetry) return;
      // Used up before the request, so one failure permits one retry and further calls return
      // above.
      HotUpdate._canRetry = false;
      console.log(`Retry failed Assets...${HotUpdate._failCount}`);
      HotUpdate.updater?.downloadFailedAssets();
      return;
    }
    if (!isFirst) console.log('Retry init asset manager');
    // The old updater loses its handler first, or its late events would be taken for those of the
    // new one.
    HotUpdate.onFinish();
    const { native, os } = platform;
    if (!native) return;
    HotUpdate.updater = native.updater({
      storagePath: `${native.files.writablePath || '/'}remote-asset`,
      compare: HotUpdate.versionCompareHandle,
      verify: HotUpdate.verifyCallback,
      maxDownloads: os === 'android' ? 1 : undefined,
    });
    HotUpdate.checkUpdate();
  }

  private static checkUpdate(): void {
    const { updater } = HotUpdate;
    if (!updater) return;
    if (HotUpdate._updating) {
      console.log('checking or updating ...');
      return;
    }
    // The check compares against the local manifest, so that must be loaded first. On failure
    // `_updating` is still false, and a later `init` can begin afresh.
    if (!initAssetManagerState(updater)) {
      HotUpdate.tell(E_HotUpdateStatus.Failed, '加载本地manifest文件失败');
      return;
    }
    HotUpdate.tell(E_HotUpdateStatus.Check);
    // Handler and flag are set before the call, so even an event raised during `check` is handled.
    updater.onEvent = HotUpdate.checkUpdateCallback;
    HotUpdate._updating = true;
    updater.check();
  }

  private static checkUpdateCallback({ kind }: UpdaterEvent): void {
    const result = CHECKED[kind];
    if (!result) {
      console.log(`Code: ${kind}`);
      return;
    }
    // This must come before `hotUpdate`, which returns at once while `_updating` is set.
    HotUpdate.stopListening();
    if (kind === 'new-version') HotUpdate.byteProgress = HotUpdate.fileProgress = 0;
    HotUpdate.tell(...result);
    if (kind === 'new-version') HotUpdate.hotUpdate();
  }

  private static hotUpdate(): void {
    const { updater } = HotUpdate;
    if (!updater || HotUpdate._updating) return;
    // The same updater goes on with another handler, because kinds such as `up-to-date` are
    // reported differently from here on.
    updater.onEvent = HotUpdate.hotUpdateCallback;
    HotUpdate._failCount = 0;
    HotUpdate._updating = true;
    updater.update();
  }

  private static hotUpdateCallback(event: UpdaterEvent): void {
    const { kind } = event;
    const end = ENDED[kind];
    if (end) {
      // Stopping comes before telling, so a callback that calls `init` again finds nothing
      // running.
      HotUpdate.stopListening();
      HotUpdate.tell(...end);
    } else if (kind === 'finished') HotUpdate.finish();
    else if (kind === 'failed') HotUpdate.retry(TROUBLE.failed?.(event));
    else HotUpdate.tell(E_HotUpdateStatus.Doing, kind === 'progress' ? HotUpdate.note(event) : TROUBLE[kind]?.(event));
  }

  private static retry(message?: string): void {
    // Counted before comparing: failures 1 to 5 ask for the files again, the sixth gives up and
    // reports the last message.
    HotUpdate._canRetry = ++HotUpdate._failCount < MOST_FAILURES;
    if (HotUpdate._canRetry) {
      HotUpdate.tryUpdate(false);
      return;
    }
    HotUpdate.stopListening();
    HotUpdate.tell(E_HotUpdateStatus.Failed, message);
  }

  /**
   * Stores the numbers before the status is told, so the callback can already read them. While the
   * total shows as 0 there is no text.
   */
  private static note(event: UpdaterEvent): string | undefined {
    const { byteProgress, fileProgress, downloadedBytes, totalBytes, downloadedFiles, totalFiles, message } = event;
    assign(HotUpdate, { byteProgress, fileProgress, downloadedBytes, totalBytes, downloadedFiles, totalFiles });
    if (message) console.log(`Updated file: ${message}`);
    const total = StringUtils.getBigNumberShow(totalBytes);
    return total === '0' ? undefined : `${StringUtils.getBigNumberShow(downloadedBytes)}/${total}`;
  }

  /** The new files take effect when the program starts again: then the launcher looks for files along the stored paths. */
  private static finish(): void {
    const { updater } = HotUpdate;
    const files = platform.native?.files;
    if (!updater || !files) return;
    HotUpdate.stopListening();
    const paths = [...files.searchPaths];
    // Each path goes to the front, so walking backwards keeps the order. With current C, packaged
    // P1, P2 and manifest M1, M2 the result is M1, M2, P1, P2, C: updated files are found before
    // packaged ones. A path already in the list keeps its place.
    for (const path of [...files.packagedSearchPaths.toReversed(), ...(updater.localManifest?.searchPaths ?? []).toReversed()])
      if (!paths.includes(path)) paths.unshift(path);
    const text = JSON.stringify(paths);
    console.log(`newest search path: ${text}`);
    LocalStorage.setItem(SEARCH_PATHS, text);
    files.searchPaths = paths;
    LocalStorage.setItem(ApiUtils.GameTitle + SEARCH_PATHS, text);
    AudioMgr.stopMusic();
    AudioMgr.stopAllEffects();
    // The paths must be stored by now. No status is told for this ending; the restart follows
    // instead.
    ITimer.once(RESTART_MS, HotUpdate, () => app.restart());
  }

  /**
   * Keeps the updater, since `hotUpdate` goes on with the one that made the check; `onFinish`
   * drops it.
   */
  private static stopListening(): void {
    if (HotUpdate.updater) HotUpdate.updater.onEvent = null;
    HotUpdate._updating = false;
  }

  private static tell(status: E_HotUpdateStatus, message?: string): void {
    HotUpdate.callback?.(status, message);
  }

  /** Negative when `b` is newer. Further parts make it newer, even if they are zeros. */
  static versionCompareHandle(a: string, b: string): number {
    // Parts are compared as numbers: 1.10 against 1.9 gives 1, where text would sort the other
    // way.
    const [partsA, partsB] = [a, b].map((version) => version.split('.').map((part) => Number.parseInt(part, 10)));
    for (let i = 0; i < partsA.length; i++) {
      // A part missing in `b` counts as 0, so 1.2.1 against 1.2 gives 1. A part that isn't a
      // number gives NaN, which passes as equal.
      const difference = partsA[i] - (partsB[i] ?? 0);
      if (difference) return difference;
    }
    // Reached when all parts of `a` match: 1.2 against 1.2.0 gives -1, 1.2.0 against 1.2 gives 0.
    return partsB.length > partsA.length ? -1 : 0;
  }

  /** Only files that are what the manifest says are used, archives too. */
  static verifyCallback(path: string, asset: UpdaterAsset): boolean {
    // A file that can't be read, or an asset without an md5, is refused.
    const bytes = platform.native?.files.read(path);
    return !!bytes && md5(bytes) === asset.md5?.toLowerCase();
  }
}

/** Gives it the manifest that the app was packed with. */
function initAssetManagerState(updater: Updater): boolean {
  const canvas = app.scene?.canvas;
  // The canvas itself is asked first, then the nodes below it, where the first find counts.
  const component = canvas && (canvas.get(HotUpdateComponent) ?? NodeUtils.getComponentBFS(canvas, HotUpdateComponent)[0]);
  const manifest = component?.hotUpdateUrl;
  if (!canvas) SuspendTip.add('hot update can not find canvas.', TIP_MS);
  else if (!component) SuspendTip.add('hot update can not find component.', TIP_MS);
  else if (!manifest) {
    SuspendTip.add('hot update native url not exist.', TIP_MS);
    SuspendTip.add('hot update config url not exist.', TIP_MS);
  }
  // The manifest is loaded by its address first; if that fails and its bytes are at hand, their
  // text is used.
  const isLoaded =
    !!manifest &&
    (updater.loadLocalManifest({ url: assets.url(manifest.path) }) ||
      (manifest instanceof BytesAsset && updater.loadLocalManifest({ text: new TextDecoder().decode(manifest.bytes) })));
  if (isLoaded) console.log('hot update init success.');
  else console.error('can not load local manifest');
  return isLoaded;
}
