// Stands between the login and the game: loads what the game needs behind one progress bar, then enters it.
import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { isDev } from '../../api/net/settings';
import { PrefabRefCtrl } from '../../api/nodes/utils/PrefabRefCtrl';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { pause, until } from '../../api/timer/until';
import { SensitiveWord } from '../../api/utils/SensitiveWord';
import { ExcelData } from '../../data/ExcelData';
import { MyServer } from '../../data/MyServer';
import { type Asset, Prefab, platform, RichText, report, TextLabel } from '../../engine';
import { GameMain } from '../../game/GameMain';
import { gameHooks } from '../../game/gameHooks';
import { enterSteps } from '../../game/loginSteps';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BIZVenueType, E_BuryingType, E_ConfirmWndType, E_GameClientConfig } from '../../shared/enums';
import { CEExcel } from '../../shared/excel_extend/CEExcel';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { deviceData, pathGrids } from '../business/venueFiles';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { LoginTip } from './LoginTip';

/** Layouts that are there when the game begins. */
const FIRST_PREFABS: readonly string[] = [
  'login/login_bg',
  'login/login',
  'business/venue/mansion',
  'login/wnd_trans',
  'ui/com/suspend_tip',
  'ui/com/confirm',
  'ui/business/main',
];
/** With those that come behind the home screen. Who opens one before waits for it as for any other. */
export const PRE_LOAD_PREFABS: readonly string[] = [
  ...FIRST_PREFABS,
  'ui/com/get_reward',
  'ui/business/fight-hall-ui',
  'ui/customer/service_item/wnd_device_project',
  'ui/player/player_main',
  'ui/business/device_level_up_dialog',
  'ui/business/venue_overview',
  'ui/battle/battle_select_skill',
  'business/street/night_mask',
  'business/street/light_effect',
  'ui/business/street_main',
  'ui/hero/hero_share_main',
  'ui/store/passport_main',
  'ui/activity/privilege_activity',
];
/** Those among them that open without a load ever after. Whoever has lost his line comes back to the login, and can load nothing. */
const NOT_FREE_PREFABS = [
  'login/login_bg',
  'login/login',
  'business/venue/mansion',
  'ui/com/suspend_tip',
  'ui/com/get_reward',
  'ui/com/confirm',
  'ui/business/main',
  'ui/business/fight-hall-ui',
];
const PRE_LOAD_PLIST: readonly string[] = [];

/** A table or an index weighs so much of a layout. */
const TABLE_WEIGHT = 0.1;
/** The bar takes half as many frames at least. Long ones count as several. */
const SLOWNESS = 216;
const FRAME_MS = 1000 / 60;
const ENTER_AT = 0.979;
/** So often the tables are asked for again before the player is told. */
const TRIES = 3;
const RETRY_MS = 1000;
/** What the indexes may take of a frame. */
const SLICE_MS = 8;

export class WndLoginLoading extends PrefabUIWnd {
  /** The open one. */
  static instance: WndLoginLoading | null = null;
  /** The player's role is new. */
  static createRole = false;

  override fullScreen = true;
  /** What the bars show, from 0 to 1. */
  showProcessRate = 0;
  enterComplete = false;
  private frames = 0;
  private readonly prefabs = [...FIRST_PREFABS];
  private prefabExtended = false;
  private uiImageLoadIndex = 0;
  private plistLoadIndex = 0;
  private prefabLoadIndex = 0;

  override init(): void {
    WndLoginLoading.instance = this;
    // From now on a lost connection is brought back.
    MyServer.isOnLine = true;
    SDK_UMeng.buryingPoint(E_BuryingType.LoadingStart, 'loading', 'loading', 'Start');
    if (WndLoginLoading.createRole) SDK_Brisal.trackOnboarding('start_loading');
    WndLoginLoading.createRole = false;
    this.loadUIPrefab('login/login_loading', null, false);
  }

  override initPrefabUI(): void {
    LoginTip.init(this.need('tip_words', RichText));
    CEExcel.readExtendLength();
    const showBars = this.bars();
    showBars(0);
    ITimer.frameLoop(1, this, () => showBars(this.advance()));
    MathUtils.init();
    WndLoginLoading.loadVenuePathGridData();
    WndLoginLoading.loadVenueDeviceData();
    this.load().catch(report);
  }

  /**
   * While the player signs in, what he will wait for comes already, one after the other, and what was left of it once he is home.
   * What is lost is asked for again then.
   */
  static async loadAhead(): Promise<void> {
    await WndLoginLoading.loadExcelConfig(null);
    for (const name of PRE_LOAD_PREFABS) {
      if (isTakenOver(null)) return;
      keep(name, await new Promise((done) => Loader.loadRes(`prefabs/${name}`, 'prefab', (_error, asset) => done(asset))));
    }
  }

  private async load(): Promise<void> {
    await WndLoginLoading.loadExcelConfig(this);
    await this.loadUIImage();
    await this.loadPlist();
    await this.loadPrefab();
    await this.allResLoaded();
  }

  /**
   * Reads the tables and builds their indexes, a bit in each frame. Start-up begins with it, without a window, while the player
   * signs in; the loading screen takes over what is left.
   */
  static async loadExcelConfig(wnd: WndLoginLoading | null): Promise<void> {
    const owner = wnd ?? WndLoginLoading;
    const isRead = (): boolean => ExcelData.loadedCount >= ExcelData.loadMaxCount;
    // Names are asked for before the loading screen.
    if (!SensitiveWord.dfaWordMap) SensitiveWord.init();
    log('load excel start. ');
    for (let tries = 1; !isRead(); tries++) {
      ExcelData.loadData();
      await until(owner, () => !ExcelData.inLoading || isTakenOver(wnd));
      if (isRead() || isTakenOver(wnd) || (!wnd && tries === TRIES)) break;
      await (tries % TRIES ? pause(owner, RETRY_MS) : askToRetry());
    }
    log('load excel end. complete = ', isRead(), !!wnd);
    if (isRead()) await WndLoginLoading.loadExcelExtend(wnd);
  }

  static async loadExcelExtend(wnd: WndLoginLoading | null): Promise<void> {
    log('load config extend start. ');
    CEExcel.readExtendLength();
    await until(wnd ?? WndLoginLoading, () => isTakenOver(wnd) || buildIndexes());
    log('load config extend end. complete = ', CEExcel.isExtendLoadComplete(), !!wnd);
  }

  private async loadUIImage(): Promise<void> {
    const paths = Array.from({ length: E_GameClientConfig.UIPacketSize }, (_, i) => `packer/ui${i}`);
    await this.loadAll('ui image', paths, 'atlas', () => this.uiImageLoadIndex++);
  }

  private async loadPlist(): Promise<void> {
    const paths = PRE_LOAD_PLIST.map((name) => `plist/${name}`);
    await this.loadAll('plist', paths, 'atlas', () => this.plistLoadIndex++);
  }

  private async loadPrefab(): Promise<void> {
    const { prefabs } = this;
    await until(this, () => this.prefabExtended || MyServer.UnUseServer);
    const paths = prefabs.map((name) => `prefabs/${name}`);
    await this.loadAll('prefab', paths, 'prefab', (asset) => keep(prefabs[this.prefabLoadIndex++], asset));
  }

  /** They come side by side and are counted in order. What cannot be loaded is passed over. */
  private async loadAll(what: string, paths: string[], kind: 'atlas' | 'prefab', each: (asset: Asset | null) => void): Promise<void> {
    log(`load ${what} start.`);
    const loads = paths.map((path) => new Promise<Asset | null>((done) => Loader.loadSimple<Asset>(path, done, kind, this)));
    for (const load of loads) each(await load);
    log(`load ${what} complete.`);
  }

  private async allResLoaded(): Promise<void> {
    log('all res loaded.');
    await until(this, () => this.isReady);
    this.enterGame();
  }

  static loadVenuePathGridData(): void {
    pathGrids.load(gameHooks.loadStreetOrder);
  }

  static loadVenueDeviceData(): void {
    deviceData.load();
  }

  /** Once in a frame; gives the rate to show. */
  private advance(): number {
    const { sdPlayer } = MyServer;
    if (!this.prefabExtended && sdPlayer.playerId) {
      gameHooks.loadMansion(this);
      gameHooks.addMansionPrefabs(this.prefabs, sdPlayer);
      // The comic comes first.
      if (!SDVenue.isVenueOpen(sdPlayer, E_BIZVenueType.FightHall)) this.prefabs.push('login/wnd_storyboard');
      this.prefabExtended = true;
    }
    const rate = this.frames / SLOWNESS;
    const passed = Math.max(Math.round(ITimer.frameDt / FRAME_MS), 1);
    this.frames += rate <= this.loadedRate ? 2 * passed : passed;
    this.showProcessRate = Math.min(rate, this.loadedRate);
    return this.showProcessRate;
  }

  /** Shows a rate on the crow's trail, and on the bar below it, which never goes back and is never full. */
  private bars(): (rate: number) => void {
    const [trail, crow, bar, frame] = ['progress_mask', 'crow', 'bar', 'bar_bg'].map((name) => this.need(name));
    const word = this.need('word', TextLabel);
    const trailWidth = trail.width;
    let best = 0;
    return (rate) => {
      trail.width = trailWidth * rate;
      crow.x = trail.x + trail.width;
      best = MathUtils.clamp(rate, best || 0.01, 0.98);
      bar.width = (frame.width - 15) * best;
      word.text = `${Math.floor(100 * best)}%`;
    };
  }

  /** Without sheets their share never completes. */
  private get loadedRate(): number {
    const { UseUIPacker, UIPacketSize } = E_GameClientConfig;
    const atlases = UIPacketSize || 1;
    const done = TABLE_WEIGHT * (ExcelData.loadedCount + CEExcel.loadedIndex) + (UseUIPacker ? this.uiImageLoadIndex : atlases);
    const total = TABLE_WEIGHT * (ExcelData.loadMaxCount + CEExcel.loadMaxCount) + atlases;
    return (done + this.plistLoadIndex + this.prefabLoadIndex) / (total + (PRE_LOAD_PLIST.length || 1) + this.prefabs.length);
  }

  /** The dialog about a lost connection is left to the player. */
  private get isReady(): boolean {
    const hasCaughtUp = this.showProcessRate > ENTER_AT || this.showProcessRate >= this.loadedRate;
    return hasCaughtUp && pathGrids.isComplete && deviceData.isComplete && !MyServer.bOfflineTipWndExist;
  }

  enterGame(): void {
    if (this.enterComplete) return;
    this.enterComplete = true;
    GameMain.reselectServer = false;
    enterSteps.run();
  }

  override destroy(): boolean {
    if (WndLoginLoading.instance === this) WndLoginLoading.instance = null;
    return super.destroy();
  }
}

function log(...what: unknown[]): void {
  if (isDev()) console.log(...what);
}

/** What start-up has begun without a window ends when there is one. */
const isTakenOver = (wnd: WndLoginLoading | null): boolean => !wnd && !!WndLoginLoading.instance;

/** Builds what the time allows, at least one. True when all are built. */
function buildIndexes(): boolean {
  const end = platform.now() + SLICE_MS;
  while (platform.now() <= end) if (CEExcel.init(true)) return true;
  return false;
}

function keep(name: string, asset: Asset | null): void {
  if (asset instanceof Prefab && NOT_FREE_PREFABS.includes(name)) PrefabRefCtrl.addDoNotReleasePrefab(asset);
}

function askToRetry(): Promise<void> {
  return new Promise((resolve) =>
    WndConfirmDialog.open('提示', '游戏数据加载失败，请检查网络后重试！', () => resolve(), E_ConfirmWndType.Notify),
  );
}

WndMgr.register(WndLoginLoading, E_WndPriority.ImportantTip);
