// Starts the program, leads to the login screen, now and after each login, and drives every frame.

import { AudioMgr } from '../api/audio/AudioMgr';
import { IAsync } from '../api/event/IAsync';
import { ISync } from '../api/event/ISync';
import { Loader } from '../api/io/Loader';
import { MathUtils } from '../api/math/MathUtils';
import { isDev } from '../api/net/settings';
import { MyImage } from '../api/nodes/MyImage';
import { DynamicSprite } from '../api/nodes/utils/DynamicSprite';
import { NodeUtils } from '../api/nodes/utils/NodeUtils';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../api/nodes/wnd/WndNetLoading';
import { Api } from '../api/system/Api';
import { CallLater } from '../api/timer/CallLater';
import { ITimer } from '../api/timer/ITimer';
import { Timer } from '../api/timer/Timer';
import { pause, until } from '../api/timer/until';
import { ApiUtils } from '../api/utils/ApiUtils';
import { MyServer } from '../data/MyServer';
import { app, assets, display, platform, type SceneNode, TextLabel } from '../engine';
import { hearSDK, tellSDK } from '../sdk/events';
import { SDK_H5Quick } from '../sdk/SDK_H5Quick';
import { SDKMain } from '../sdk/SDKMain';
import { E_AsyncEvent, E_GameClientConfig, E_GameSDKType, E_SDKEvent, E_SyncEvent } from '../shared/enums';
import { WndConfirmDialog } from '../wnds/com/WndConfirmDialog';
import { WndHotUpdate } from '../wnds/login/WndHotUpdate';
import { WndLogin } from '../wnds/login/WndLogin';
import { WndLoginBg } from '../wnds/login/WndLoginBg';
import { WndLoginLoading } from '../wnds/login/WndLoginLoading';
import { GameParamUtils } from '../wnds/utils/GameParamUtils';
import { checkPackage } from './checkPackage';
import { gameHooks } from './gameHooks';
import { logoutSteps } from './loginSteps';
import { NodePrevProcess } from './NodePrevProcess';
import { Reconnect } from './Reconnect';

const ICONS = 'images/dynamic_icon/';
const STAND_IN = `${ICONS}com_res_def_icon`;
const AGREED = 'agree_privacy';
const CLICK = 'click';
/** Until the login screen has been drawn. */
const SIGHT_MS = 100;

export class GameMain {
  /** Tests and samples look at single screens: the program stops before it leads to the login. */
  static hasLogin = false;
  /** The player goes back to the login screen for another server, not for another account. */
  static reselectServer = false;
  static get UnUseServer(): boolean {
    return MyServer.UnUseServer;
  }
  static set UnUseServer(unused) {
    MyServer.UnUseServer = unused;
  }
  /** Pictures that show when the line is broken and nothing can be loaded. */
  static kept: MyImage[] = [];
  /** Icons of these kinds have stand-ins of their own. */
  static readonly dynamicIconPrefixList = ['battle_skill', 'player_skin/skin_text_'];

  static onLoad(): void {
    WndMgr.designWidth = display.design.width;
    WndMgr.designHeight = display.design.height;
  }

  static start(stage: SceneNode): void {
    Api.init(stage);
    MyServer.init();
    NodePrevProcess.init();
    DynamicSprite.setDynamicSpriteResCallback(GameMain.addDynamicSpriteResCallback);
    ITimer.frameLoop(1, GameMain, GameMain.playFrameEffect);
    MathUtils.init();
    GameParamUtils.isWeChatPlatform = !!platform.miniGame;
    GameParamUtils.isAndroidPlatform = !platform.miniGame && platform.isApp && platform.os === 'android';
    GameParamUtils.isAuditingVersion = false;
    if (!GameMain.hasLogin) return;
    GameMain.kept = [STAND_IN, ...WndNetLoading.PICTURES].map((path) => new MyImage(path));
    WndLoginBg.open();
    // It is needed soon, and comes while everything else gets ready.
    assets.load(WndLogin.layout, 'prefab', () => {});
    GameMain.chooseSDK();
  }

  // ---- from the start to the login screen ----

  private static chooseSDK(): void {
    const { isWeChatPlatform, isAndroidPlatform } = GameParamUtils;
    const { None, Wechat, Android_Brisal, H5_Quick } = E_GameSDKType;
    if (!isWeChatPlatform && !isAndroidPlatform) {
      GameMain.initSDK(SDK_H5Quick.isMe() ? H5_Quick : None);
      return;
    }
    const type = isWeChatPlatform ? Wechat : Android_Brisal;
    // Developers may do without the SDK of their platform.
    if (isDev()) WndConfirmDialog.open('SDK选择', '是否使用BrisalSDK登录？', (yes) => GameMain.initSDK(yes ? type : None));
    else GameMain.initSDK(type);
  }

  static initSDK(type: E_GameSDKType): void {
    SDKMain.init(type);
    GameMain.startLoadUIImage();
  }

  /** The interface's pictures come in atlases or, as now, one by one. */
  private static startLoadUIImage(): void {
    const { UseUIPacker, UIPacketSize } = E_GameClientConfig;
    if (!UseUIPacker) Loader.loadImageSizes();
    const count = ApiUtils.RELEASED ? Math.min(UIPacketSize, 1) : UIPacketSize;
    const atlases = Array.from({ length: UseUIPacker ? count : 0 }, (_, i) => `${ApiUtils.PackerUIVersion}packer/ui${i ? i + 1 : ''}`);
    Loader.load(atlases, GameMain.uiLoadComplete, 'atlas');
  }

  private static uiLoadComplete(): void {
    IAsync.offCaller(GameMain);
    Reconnect.init();
    ITimer.once(platform.isApp ? 64 : 256, GameMain, () => {
      GameMain.gotoLoginOrHotUpdate();
      void GameMain.loadBehindLogin();
    });
  }

  /** The rest of the program, the tables and the first layouts come while the player signs in. */
  private static async loadBehindLogin(): Promise<void> {
    await until(GameMain, () => app.scene?.name === 'editor' || !!WndMgr.getWindowsByClass(WndLogin)?.prefabUINodeLoaded);
    await pause(GameMain, SIGHT_MS);
    // Whoever goes on without it hears of the failure.
    await gameHooks.loadFeatures().catch(() => {});
    await WndLoginLoading.loadAhead();
  }

  /** On phones the app first looks whether it is up to date. */
  private static gotoLoginOrHotUpdate(): void {
    if (!platform.isApp || platform.os === 'mac' || platform.os === 'windows') GameMain.enterLogin();
    else if (SDKMain.sdkType === E_GameSDKType.Android_Quick_Root && Loader.getLocalStorage(AGREED) !== '1') {
      const agreed = (): boolean => {
        Loader.setLocalStorage(AGREED, '1');
        GameMain.updateApp();
        return true;
      };
      hearSDK(GameMain, { [E_SDKEvent.SDK_AgreePrivacy]: agreed });
      tellSDK(E_SDKEvent.SDK_ShowPrivacy);
    } else GameMain.updateApp();
  }

  private static updateApp(): void {
    GameMain.checkPackageUpdate((isRequired) => isRequired || WndHotUpdate.open());
  }

  static checkPackageUpdate(done: (isRequired: boolean) => void): void {
    checkPackage(done);
  }

  static enterLogin(): void {
    gameHooks.loadSettings();
    AudioMgr.pushMusic('GameMain', 'login', true);
    AudioMgr.prepareEffects([CLICK]);
    if (app.scene?.name !== 'editor') WndLogin.open();
    ITimer.callLater(GameMain, GameMain.prepareStatistics);
    GameMain.test();
  }

  private static prepareStatistics(): void {
    for (const name of ['LEFT-PANEL', 'RIGHT-PANEL']) {
      const label = app.scene?.root.child(name)?.get(TextLabel);
      if (!label) continue;
      label.cache = 'char';
      ISync.dispatch(E_SyncEvent.LabelModeUpdateCtrl, label);
    }
  }

  /** Developers see how fast the program runs. */
  static test(): void {
    app.showStatistics(isDev() && GameParamUtils.isAuditing <= 0);
  }

  // ---- back to it ----

  /** Ends the login, however far it has got. */
  static reLogin(): void {
    MyServer.logoutPlayer?.destroy();
    MyServer.logoutPlayer = MyServer.sdPlayer.playerId ? MyServer.sdPlayer.clone() : null;
    WndMgr.clear();
    logoutSteps.run();
    MyServer.init();
    WndMgr.resetGameRunNode(false);
    WndLoginBg.open();
    GameMain.gotoLoginOrHotUpdate();
    IAsync.dispatch(E_AsyncEvent.Logout);
  }

  // ---- every frame ----

  /** The first half of a frame: everything that is due. */
  static update(dt: number): void {
    ITimer.markFrameUpdate(dt * 1000);
    Timer.sysTimer.update(ITimer.getFrameTime());
  }

  /** The second half: what was put off to the end of the frame. */
  static lateUpdate(): void {
    CallLater.sysCallLater.update();
    NodeUtils.update();
  }

  /** A button's click sounds one frame later, unless its handler had a sound of its own. */
  static playFrameEffect(): void {
    const { playDefClickTime, notPlayDefClickTime } = AudioMgr;
    if (playDefClickTime > notPlayDefClickTime && playDefClickTime === ITimer.getFrame() - 1) AudioMgr.playEffect(CLICK);
  }

  /** What is shown in place of an icon that cannot be loaded. */
  static addDynamicSpriteResCallback(url: string): string {
    const icon = url.replace(ICONS, '');
    const prefix = GameMain.dynamicIconPrefixList.find((one) => icon.startsWith(one));
    if (!prefix) return STAND_IN;
    return ICONS + prefix + (url.includes('player_skin/skin_text_') ? 'com' : '/def_icon');
  }
}
