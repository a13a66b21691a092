// The way from the first screen to the game server: the player signs in, chooses his server, and the role is there.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import type { CallResult, ReplyOf } from '../../api/net/services';
import { isDev } from '../../api/net/settings';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndNetLoading } from '../../api/nodes/wnd/WndNetLoading';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import { app, CheckBox, EditBox, platform, TextLabel } from '../../engine';
import { GameMain } from '../../game/GameMain';
import { gameHooks } from '../../game/gameHooks';
import { MyQuickDebug } from '../../game/MyQuickDebug';
import { httpClient } from '../../proto/HttpClient';
import { hearSDK, sdkEvent, tellSDK } from '../../sdk/events';
import { SDK_Gravity } from '../../sdk/SDK_Gravity';
import { SDKMain } from '../../sdk/SDKMain';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_ConfirmWndType, E_GameSDKType, E_MsgCode, E_SDKEvent, E_ServerStatus, E_SyncEvent } from '../../shared/enums';
import type { serviceProto } from '../../shared/protocols/serviceProto_loginServer';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { fill } from '../kit/fill';
import { showNotice } from './notices';
import { WndLoginLoading } from './WndLoginLoading';
import { WndRegisterCreateName } from './WndRegisterCreateName';
import { type ServerInfo, WndServerSelect } from './WndServerSelect';

const SHOW_SELECT_SERVER = 'WndLogin_Event_ShowSelectServer';
const NO_CONNECTION = '无法连接服务器';
const PROGRAM = 'program';
/** An SDK that has not answered until then is asked again at the next tap. */
const SDK_PATIENCE_MS = 15_000;
const [GRAY, GREEN, RED] = [0xa58a6c, 0x2f7f1e, 0xc22d20];
/**
 * A status that is not listed here shows as an empty text in gray.
 */
const STATES: Partial<Record<E_ServerStatus, readonly [text: string, color: number]>> = {
  [E_ServerStatus.Unopened]: ['未开放', GRAY],
  [E_ServerStatus.Maintenance]: ['维护中', GRAY],
  [E_ServerStatus.New]: ['新服', GREEN],
  [E_ServerStatus.Good]: ['流畅', GREEN],
  [E_ServerStatus.Full]: ['爆满', RED],
};

/**
 * Ends an attempt. The callbacks made here release their guard whatever `ok` says, so a path that
 * forgot to call it would leave the button dead.
 */
type Done = (ok: boolean) => void;
/**
 * `LoginBySdk` is answered in the same shape, so both ways meet in `signedIn`.
 */
type SignedIn = ReplyOf<(typeof serviceProto)['declared']['Login']>;

/**
 * Has two stages in one layout. In the first the player signs in, by password or through the SDK,
 * and `signedIn` stores the token and the address of the game server. Whoever has a role goes on
 * to the second stage to choose a server; whoever has none gets one straight away. Both ways run
 * through `doLoginGameAction`, which loads the rest of the program and connects, and end in
 * `loginGameSuccess`.
 */
export class WndLogin extends PrefabUIWnd {
  static readonly layout = 'prefabs/login/login';
  /**
   * Storage key of the last account that signed in. That something is stored here also sets the
   * agreement tick.
   */
  static readonly rememberAccountFlag = 'account_save';
  /** When the SDK was asked to begin; it tells when it is ready. */
  private static sdkAskedAt = 0;

  override wndAutoMask = false;
  /** The background's buttons stay within reach. */
  override wndSwallowTouchEvent = false;
  private isServerStage = false;
  /**
   * Shared by the password and the SDK: one request at a time, released in `signedIn`.
   */
  private isSigningIn = false;
  private isEntering = false;
  /**
   * Empty until the server has answered, and after a failure; `selectServer` then asks again.
   */
  private serverList: readonly ServerInfo[] = [];
  /** Whether the account has a role on the current server. */
  private hasRole = true;

  static setUser(account: string): void {
    Loader.setLocalStorage(WndLogin.rememberAccountFlag, account);
  }

  override init(): void {
    this.loadUIPrefab('login/login', null, false);
  }

  override initPrefabUI(): void {
    const { hasSDK } = this;
    this.showStage(false);
    this.rememberAccount();
    this.click('user_prot', () => tellSDK(E_SDKEvent.SDK_ShowPrivacy, 1));
    this.click('privacy_protect', () => tellSDK(E_SDKEvent.SDK_ShowPrivacy, 2));
    this.click('select_server', () => this.selectServer());
    this.click('btn_account', () => this.showStage(false));
    // The stage is looked up at each tap, as one button serves both.
    this.click('btn_game', () => (this.isServerStage ? this.enterServer() : hasSDK ? this.signInBySDK() : this.signIn()));
    const password = this.box('password');
    this.box('account').events.push((event: string) => ['Enter', 'Tab'].includes(event) && password.focus());
    password.onEnter(() => this.signIn());

    IAsync.on(SHOW_SELECT_SERVER, this, this.showServerStage);
    // A role that was just created arrives here instead of through `enterRole`, and counts as new.
    ISync.on(E_SyncEvent.CreatePlayerNameDone, this, (player) => this.loginGameSuccess(player, true));
    hearSDK(this, {
      [E_SDKEvent.SDK_LoginResult]: (ok, data) => this.onSDKLogin(ok, data),
      // Without an SDK the player signs in again here.
      [E_SDKEvent.SDK_Login]: () => {
        if (!hasSDK) this.showStage(false);
      },
    });
    SDKMain.inSwitchAccount = false;
    if (hasSDK) this.initSDK();
    if (GameMain.reselectServer) {
      // Whoever changes the server has agreed before.
      this.need('toggle', CheckBox).checked = true;
      // Nobody signs in on this path: the list is asked for with the token that `MyServer` still
      // holds.
      this.showServerStage();
    }
  }

  private get hasSDK(): boolean {
    return SDKMain.sdkType !== E_GameSDKType.None;
  }

  /**
   * The rows for account and password show only in the first stage, and only without an SDK.
   */
  private showStage(isServerStage: boolean): void {
    this.isServerStage = isServerStage;
    for (const row of ['account', 'password']) this.need(row).active = !isServerStage && !this.hasSDK;
    this.need('select_server').active = isServerStage;
    // An SDK has its own way to another account.
    fill(this, {
      btn_account: isServerStage && !this.hasSDK,
      'btn_account/name': Loader.getLocalStorage(WndLogin.rememberAccountFlag) ?? '',
    });
  }

  private box(row: 'account' | 'password'): EditBox {
    return NodeUtils.getComponentBFS(this.need(row), EditBox)[0];
  }

  /** Whoever has signed in before has agreed; for another account the player agrees anew. */
  private rememberAccount(): void {
    const box = this.box('account');
    const toggle = this.need('toggle', CheckBox);
    const known = Loader.getLocalStorage(WndLogin.rememberAccountFlag) ?? '';
    box.text = known;
    toggle.checked = !!known;
    box.events.push((phase) => {
      // With "abc1" remembered, typing "abc" takes the tick away, and going back to "abc1" doesn't
      // restore it. If no account is known, typing leaves the tick alone.
      if (phase === 'change' && known && box.text !== known) toggle.checked = false;
    });
  }

  /**
   * Also shows a tip when the tick is missing, so callers test it last, when nothing else stops
   * the tap.
   */
  private hasAgreed(): boolean {
    const { checked } = this.need('toggle', CheckBox);
    if (!checked) SuspendTip.add('请阅读下方的用户协议和隐私政策，并勾选同意。');
    return checked;
  }

  // ---- the account ----

  private async signIn(): Promise<void> {
    const account = this.box('account').text.trim();
    const password = this.box('password').text.trim();
    if (!account || !password) {
      SuspendTip.add(account ? '请输入密码' : '请输入账号');
      return;
    }
    if (this.isSigningIn || !this.hasAgreed()) return;
    if (DEVELOPMENT && isDev() && MyQuickDebug.signIn(account)) {
      WndLogin.setUser(account);
      this.close();
      WndLoginLoading.open();
      return;
    }
    // Set before the wait, so that further taps on the way are dropped.
    this.isSigningIn = true;
    const reply = await httpClient.callApi('Login', { account, password });
    // Only an account that the server accepted is remembered, because a remembered one counts as
    // having agreed.
    if (reply.isSucc) {
      WndLogin.setUser(account);
      platform.page.keepPassword?.(account, password);
    }
    this.signedIn(reply);
  }

  private initSDK(): void {
    const { sdkInitStatus } = SDKMain;
    // Status 0 means no answer yet. Asked at 100,000 ms, the SDK is left alone at 110,000 and
    // asked again from 115,000 on. A negative status is asked again without waiting.
    const isOnItsWay = sdkInitStatus === 0 && platform.now() < WndLogin.sdkAskedAt + SDK_PATIENCE_MS;
    if (sdkInitStatus > 0 || isOnItsWay) return;
    WndLogin.sdkAskedAt = platform.now();
    tellSDK(E_SDKEvent.SDK_Init);
  }

  /**
   * The answer to the login comes back through `onSDKLogin`. Until the SDK is ready a tap can only
   * start it, and the agreement isn't asked for yet.
   */
  private signInBySDK(): void {
    const { sdkInitStatus } = SDKMain;
    if (sdkInitStatus === 0) SuspendTip.add('等待SDK初始化完毕');
    if (sdkInitStatus < 1) this.initSDK();
    else if (this.hasAgreed()) tellSDK(E_SDKEvent.SDK_Login);
  }

  private async onSDKLogin(ok: boolean, data: unknown): Promise<void> {
    if (!ok) {
      SuspendTip.add('登录失败，请重试！');
      return;
    }
    // Results can come without a tap here, as when `enterRole` finds the token invalid, so the
    // guard is tested once more.
    if (this.isSigningIn) return;
    this.isSigningIn = true;
    this.signedIn(await httpClient.callApi('LoginBySdk', { channelId: SDKMain.channelName, data }));
  }

  private signedIn(reply: CallResult<SignedIn>): void {
    const done = (): void => {
      this.isSigningIn = false;
    };
    if (this.destroyed) return;
    // Another account may have played on this device.
    SDKMain.serverList = null;
    if (!reply.isSucc) {
      const { type, message } = reply.err;
      // The server's own message shows only if it has one and the network wasn't the cause.
      SuspendTip.add(type === 'ServerError' ? NO_CONNECTION : (type !== 'NetworkError' && message) || '联网失败，请检查网络！');
      done();
      return;
    }
    const { token, ipUrl, loginServerId, hasPlayer } = reply.res;
    // The game server is reached by WebSocket: an address with any other scheme, or none, ends the
    // attempt here.
    if (!/^wss?:\/\//i.test(ipUrl)) {
      SuspendTip.add(NO_CONNECTION);
      done();
      return;
    }
    // The server id that comes with the account is the one `getLastServer` looks for, so that
    // server is preselected.
    assign(MyServer, { token, serverUrl: ipUrl, serverId: loginServerId });
    this.loginGame(hasPlayer, done);
  }

  /** Whoever has no role yet gets one at once. */
  loginGame(hasPlayer: boolean | undefined, done: Done): void {
    // Without a role and without the tick the sign-in ends unfinished; the player can tick the box
    // and tap again.
    if (hasPlayer) {
      IAsync.dispatch(SHOW_SELECT_SERVER);
      done(true);
    } else if (this.hasAgreed()) this.doLoginGameAction(false, done);
    else done(false);
  }

  // ---- the server ----

  private async showServerStage(): Promise<void> {
    this.showStage(true);
    // Holds for the preselected server; choosing another one in `selectServer` sets it anew.
    this.hasRole = true;
    // Emptied before the request, so that no servers from an earlier list can be chosen meanwhile.
    SDKMain.serverList = this.serverList = [];
    this.showServer('获取中…');
    showNotice(true);
    await this.loadServerList();
  }

  private async loadServerList(): Promise<void> {
    const reply = await httpClient.callApi('GetServerList', { token: MyServer.token });
    if (this.destroyed) return;
    if (reply.isSucc) SDKMain.serverList = this.serverList = reply.res.serverList;
    // After a failure the list is still empty, no server is found, and the text invites a tap,
    // which loads again.
    const server = this.getLastServer(this.serverList);
    this.showServer(server?.name ?? '点击选择服务器', server?.status);
  }

  getLastServer(serverList: readonly ServerInfo[]): ServerInfo | undefined {
    return serverList.find(({ id }) => id === MyServer.serverId);
  }

  private showServer(name: string, status?: E_ServerStatus): void {
    this.need('server_name', TextLabel).text = name;
    const [text, color] = STATES[status ?? E_ServerStatus.EnumCount] ?? ['', GRAY];
    this.need('state', TextLabel).text = text;
    this.need('state').color = ApiUtils.rgba(color);
  }

  private selectServer(): void {
    // This tap only loads the list; the choice opens with a later one.
    if (!this.serverList.length) {
      SuspendTip.add('暂无服务器列表');
      this.loadServerList();
      return;
    }
    WndServerSelect.open(this.serverList, ({ id, name, status, playerInfo }) => {
      MyServer.serverId = id;
      // Decides what `enterServer` does: log in with the role that is there, or create one.
      this.hasRole = !!playerInfo;
      this.showServer(name, status);
    });
  }

  private enterServer(): void {
    if (this.isEntering || !this.hasAgreed()) return;
    this.isEntering = true;
    if (DEVELOPMENT && isDev() && MyQuickDebug.account) MyQuickDebug.signIn(MyQuickDebug.account);
    // The guard is released after failures too, so the player can try again.
    this.doLoginGameAction(this.hasRole, () => {
      this.isEntering = false;
    });
  }

  // ---- the role ----

  private async doLoginGameAction(hasRole: boolean, done: Done): Promise<void> {
    // Whoever is quicker than the rest of the program sees that his tap was heard.
    WndNetLoading.addShow(PROGRAM);
    try {
      await gameHooks.loadFeatures();
    } catch {
      // Released before the dialog, which doesn't wait for an answer here.
      done(false);
      // Browsers keep a failed import: only a new start asks for it again.
      WndConfirmDialog.open('提示', '游戏数据加载失败，请检查网络后重试！', () => app.restart(), E_ConfirmWndType.Notify);
      return;
    } finally {
      // Runs after the `return` above as well, so the loading sign goes in either case.
      WndNetLoading.removeShow(PROGRAM);
    }
    // If the window ended during the loading, no connection is opened for it.
    if (this.destroyed) return;
    MyServer.initNet((isConnected) => {
      if (!isConnected) {
        SuspendTip.add(NO_CONNECTION);
        done(false);
      } else if (hasRole) this.enterRole(done);
      else WndRegisterCreateName.reqCreateRole('', done);
    });
  }

  private async enterRole(done: Done): Promise<void> {
    // Read only now, after the choice of server, which may have changed the id.
    const { token, serverId } = MyServer;
    const reply = await MyServer.wsClient?.callApi('player/LoginGame', {
      token,
      serverId,
      inviterPlayerId: WeChatUtils.friendSharePlayerId,
    });
    // Comes before the checks below, so the guard is released even without a reply.
    done(!!reply?.isSucc);
    if (this.destroyed || !reply) return;
    // For an invalid token `SDK_Login` is raised: without an SDK this window hears it itself and
    // goes back to the account stage.
    if (reply.isSucc) this.loginGameSuccess(reply.res.player, reply.res.isNew);
    else if (reply.err.code === E_MsgCode.TokenInvalid) tellSDK(E_SDKEvent.SDK_Login);
    else if (typeof reply.err.code === 'string') SuspendTip.add(NO_CONNECTION);
  }

  private loginGameSuccess(json: unknown, isNew = false): void {
    const player = Player.create().parse(json, true);
    // Must be in place before `SDK_PlayerInfoLoaded` is raised: that bus is synchronous, and its
    // listeners run at once.
    MyServer.sdPlayer = player;
    ITimer.setServerTime(player.playerInfo.loginTime);
    ISync.dispatch(sdkEvent(E_SDKEvent.SDK_PlayerInfoLoaded));
    if (isNew) {
      // Set before the loading window opens, so that it is there from the window's start.
      WndLoginLoading.createRole = true;
      Loader.setLocalStorage(`new_create_role_${player.playerId}`, '1');
    }
    WndLoginLoading.open().openSuccessCloseCb = this;
    // The inviter was named in `enterRole`; cleared, so that a later login in the same session
    // doesn't name him again.
    WeChatUtils.friendSharePlayerId = '';
    // An old role on a device without this mark is reported as registering, just like a new role.
    const isKnown = !isNew && Loader.getLocalStorage(SDK_Gravity.getStorageName()) === 'true';
    tellSDK(isKnown ? E_SDKEvent.Gravity_Login : E_SDKEvent.Gravity_Register);
    tellSDK(E_SDKEvent.UMeng_Login);
    // A frame later, and held by the class instead of this window, which is about to give way to
    // the loading window.
    ITimer.frameOnce(1, WndLogin, () => tellSDK(E_SDKEvent.AD_Load));
    if (isNew) tellSDK(E_SDKEvent.SDK_SetRoleInfo, true);
  }
}
