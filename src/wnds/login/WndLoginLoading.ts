// Stands between the login and the game: loads what the game needs behind one progress bar, then enters it.
import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { isDev } from '../../api/net/settings';
import { PrefabRefCtrl } from '../../api/nodes/utils/PrefabRefCtrl';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { pause, until } from '../../api/timer/until';
import { ExcelData } from '../../data/ExcelData';
import { MyServer } from '../../data/MyServer';
import { type Asset, Prefab, platform, RichText, report, TextLabel } from '../../engine';
import { GameMain } from '../../game/GameMain';
import { gameHooks } from '../../game/gameHooks';
import { enterSteps } from '../../game/loginSteps';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BuryingType, E_ConfirmWndType, E_GameClientConfig } from '../../shared/enums';
import { CEExcel } from '../../shared/excel_extend/CEExcel';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { coverScreen } from './coverScreen';
import { LoginTip } from './LoginTip';
import { deviceData, pathGrids } from './venueFiles';

/** Layouts that are there when the game begins. Those that are kept open without a load ever after. */
const KEPT = [
  'business/venue/mansion',
  'ui/com/suspend_tip',
  'ui/com/get_reward',
  'ui/com/confirm',
  'ui/business/main',
  'ui/business/fight-hall-ui',
];
const PREFABS = [
  'business/venue/mansion',
  'login/wnd_trans',
  'business/street/night_mask',
  'business/street/light_effect',
  'ui/com/suspend_tip',
  'ui/com/get_reward',
  'ui/com/confirm',
  'ui/business/main',
  'ui/business/street_main',
  'ui/business/fight-hall-ui',
  'ui/battle/battle_select_skill',
  'ui/player/player_main',
  'ui/business/device_level_up_dialog',
  'ui/business/venue_overview',
  'ui/hero/hero_share_main',
  'ui/store/passport_main',
  'ui/activity/privilege_activity',
];
const GUIDE_PREFAB = 'ui/customer/service_item/wnd_device_project';
const SHEETS: readonly string[] = [];

/** A table or an index weighs so much of a layout. */
const TABLE_WEIGHT = 0.1;
/** The bar takes half as many frames at least. */
const SLOWNESS = 216;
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
  private barRate = 0;
  private trailWidth = 0;
  private readonly prefabs = [...PREFABS];
  private prefabExtended = false;
  private readonly loaded = { atlases: 0, sheets: 0, prefabs: 0 };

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
    coverScreen(this.need('bg_loading'));
    LoginTip.init(this.need('tip_words', RichText));
    this.trailWidth = this.need('progress_mask').width;
    CEExcel.readExtendLength();
    ITimer.frameLoop(1, this, this.showProgress);
    MathUtils.init();
    WndLoginLoading.loadVenuePathGridData();
    WndLoginLoading.loadVenueDeviceData();
    this.load().catch(report);
  }

  private async load(): Promise<void> {
    const atlases = Array.from({ length: E_GameClientConfig.UIPacketSize }, (_, i) => `ui${i}`);
    await WndLoginLoading.loadExcelConfig(this);
    await this.loadAll('atlases', 'packer/', atlases);
    await this.loadAll('sheets', 'plist/', SHEETS);
    await until(this, () => this.prefabExtended || GameMain.UnUseServer);
    if (gameHooks.isGuideOn()) this.prefabs.push(GUIDE_PREFAB);
    await this.loadAll('prefabs', 'prefabs/', this.prefabs);
    await until(this, () => this.isReady);
    this.enterGame();
  }

  /** What cannot be loaded is passed over. */
  private loadAll(what: keyof WndLoginLoading['loaded'], folder: string, names: readonly string[]): Promise<void> {
    const paths = names.map((name) => folder + name);
    const count = (asset: Asset | null, _ok: boolean, i: number): void => {
      this.loaded[what] = i + 1;
      if (asset instanceof Prefab && KEPT.includes(names[i])) PrefabRefCtrl.addDoNotReleasePrefab(asset);
    };
    return new Promise((resolve) => {
      Loader.load(paths, () => resolve(), what === 'prefabs' ? 'prefab' : 'atlas', this, count);
    });
  }

  /**
   * Reads the tables and builds their indexes, a bit in each frame. Start-up begins with it, without a window, while the player
   * signs in; the loading screen takes over what is left.
   */
  static async loadExcelConfig(wnd: WndLoginLoading | null): Promise<void> {
    const owner = wnd ?? WndLoginLoading;
    const isOver = (): boolean => !wnd && !!WndLoginLoading.instance;
    const isRead = (): boolean => ExcelData.loadedCount >= ExcelData.loadMaxCount;
    for (let tries = 1; !isRead(); tries++) {
      ExcelData.loadData();
      await until(owner, () => !ExcelData.inLoading || isOver());
      if (isOver() || (!wnd && tries === TRIES)) return;
      if (isRead()) break;
      if (tries % TRIES) await pause(owner, RETRY_MS);
      else await askToRetry();
    }
    CEExcel.readExtendLength();
    await until(owner, () => isOver() || buildIndexes());
  }

  static loadVenuePathGridData(): void {
    pathGrids.load(gameHooks.loadStreetOrder);
  }

  static loadVenueDeviceData(): void {
    deviceData.load();
  }

  private showProgress(): void {
    const { sdPlayer } = MyServer;
    if (!this.prefabExtended && sdPlayer.playerId) {
      gameHooks.loadMansion(this);
      gameHooks.addMansionPrefabs(this.prefabs, sdPlayer);
      this.prefabExtended = true;
    }
    const rate = this.frames++ / SLOWNESS;
    if (rate <= this.loadedRate) this.frames++;
    this.showProcessRate = Math.min(rate, this.loadedRate);
    this.showBar(MathUtils.clamp(this.showProcessRate, 0.01, 0.98));
    const trail = this.need('progress_mask');
    trail.width = this.trailWidth * this.showProcessRate;
    this.need('crow').x = trail.x + trail.width;
  }

  /** Never goes back. */
  private showBar(rate: number): void {
    if (rate <= this.barRate) return;
    this.barRate = rate;
    this.need('bar').width = (this.need('bar_bg').width - 15) * rate;
    this.need('word', TextLabel).text = `${Math.floor(100 * rate)}%`;
  }

  /** Without sheets their share never completes. */
  private get loadedRate(): number {
    const { UseUIPacker, UIPacketSize } = E_GameClientConfig;
    const { loaded, prefabs } = this;
    const atlases = UIPacketSize || 1;
    const done = TABLE_WEIGHT * (ExcelData.loadedCount + CEExcel.loadedIndex) + (UseUIPacker ? loaded.atlases : atlases);
    const total = TABLE_WEIGHT * (ExcelData.loadMaxCount + CEExcel.loadMaxCount) + atlases;
    return (done + loaded.sheets + loaded.prefabs) / (total + (SHEETS.length || 1) + prefabs.length);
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

/** Builds a few of them, fewer when one takes long. True when all are built. */
function buildIndexes(): boolean {
  const end = platform.now() + SLICE_MS;
  for (let left = isDev() ? 1 : 3; left > 0 && platform.now() <= end; left--) if (CEExcel.init(true)) return true;
  return false;
}

function askToRetry(): Promise<void> {
  return new Promise((resolve) =>
    WndConfirmDialog.open('提示', '游戏数据加载失败，请检查网络后重试！', () => resolve(), E_ConfirmWndType.Notify),
  );
}

WndMgr.register(WndLoginLoading, E_WndPriority.ImportantTip);
