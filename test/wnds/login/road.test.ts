/*
 * Walks the road from the login screen to the mansion against a server that runs in the same
 * process. One game and one server serve all tests, and accounts, roles, settings and the open
 * window pass from one to the next, so their order matters. Obstacles are set up through
 * server.trouble, through the socket hook and by holding files back, and each has to be lifted
 * before the next step. What the player is told is read from the mocked tips, and where he is from
 * the windows in the stack.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../../server/LocalServer';
import { useSettings } from '../../../src/api/net/settings';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { ResCleaner } from '../../../src/api/nodes/utils/ResCleaner';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import * as excel from '../../../src/data/excel';
import { type AnyTable, type TableRows, writeExcel } from '../../../src/data/excelFile';
import { MyServer } from '../../../src/data/MyServer';
import { assets, CheckBox, EditBox, RichText, type SceneNode, ScrollView, type Socket, TextLabel } from '../../../src/engine';
import { runLinks } from '../../../src/engine/core/links';
import { startHeadless } from '../../../src/engine/testing';
import { GameMain } from '../../../src/game/GameMain';
import { Reconnect } from '../../../src/game/Reconnect';
import { SDKMain } from '../../../src/sdk/SDKMain';
import { WeChatOnShowAction } from '../../../src/sdk/wechat/WeChatOnShowAction';
import { E_MsgCode, E_RecvWechatActionRewardType, E_ResId } from '../../../src/shared/enums';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { pathGrids } from '../../../src/wnds/business/venueFiles';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndLogin } from '../../../src/wnds/login/WndLogin';
import { WndLoginBg } from '../../../src/wnds/login/WndLoginBg';
import { WndLoginLoading } from '../../../src/wnds/login/WndLoginLoading';
import { WndNoticeBox } from '../../../src/wnds/login/WndNoticeBox';
import { WndServerSelect } from '../../../src/wnds/login/WndServerSelect';
import { openWindow } from '../../support/screens';
import { DEVELOPED, signIn, startServer } from '../../support/server';
import { fillSampleTables } from '../../support/tables';
import '../../../src/features';
import '../../../src/game/GameInterface';

vi.spyOn(console, 'log').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});
GameMain.hasLogin = true;
const t = await startHeadless({ scene: 'game' });
/**
 * Records everything that is written to the storage, for the check that the password is not part
 * of it.
 */
const stored = vi.spyOn(t.platform.storage, 'setItem');

fillSampleTables();
/**
 * Packed after the sample tables were filled, since the file takes the rows as they are at this
 * moment.
 */
const tables = Object.values<AnyTable & { dataMap: { getValues(): object[] } }>(excel);
const allRows = new Uint8Array(writeExcel(tables.map((table) => ({ table, rows: table.dataMap.getValues() as TableRows }))));
/**
 * As long as this is null the tables are missing, which the first test needs; from then on they
 * come from memory.
 */
let tableFile: Uint8Array<ArrayBuffer> | null = null;
/**
 * The original has to be taken before it is replaced, because the replacement calls it for all
 * other paths and would otherwise call itself without end. The binding keeps its this.
 */
const read = assets.source.read.bind(assets.source);
assets.source.read = (path, kind, done) => (path === 'excel' ? done(tableFile) : read(path, kind, done));

const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
/**
 * Takes the tips out of the record as it returns them, so each check covers the steps since the
 * last one.
 */
const told = (): unknown[] => tips.mock.calls.splice(0).map(([text]) => text);

/**
 * The never[] parameters let any window class fit, whatever its constructor takes, and abstract
 * admits those that cannot be created directly.
 */
type WndType<W> = abstract new (...args: never[]) => W;
async function seen<W extends PrefabUIWnd>(type: WndType<W>): Promise<W> {
  // A window stands in the stack before its layout is loaded, and its nodes can be looked up only
  // afterwards.
  await t.until(() => WndMgr.getWindowsByClass(type)?.prefabUINodeLoaded, 20_000);
  await t.run(500);
  return openWindow(type);
}

/** The name that the player reads when he is at home. */
async function arrived(): Promise<string> {
  // Both are needed: the mansion may be complete while the loading screen still covers it.
  const isHome = (): boolean => !!WndMgr.getWindowsByClass(WndMansion)?.initMansionEffectDone && !WndLoginLoading.instance;
  await t.until(isHome, 20_000);
  await t.run(200);
  return NodeUtils.need(openWindow(WndMansion), 'player_name').get(TextLabel)?.text ?? '';
}

function leave(): Promise<WndLogin> {
  GameMain.reLogin();
  return seen(WndLogin);
}

async function press(wnd: PrefabUIWnd, name: string, ms = 300): Promise<void> {
  t.tap(wnd.need(name));
  // The tap itself only starts things; the answer of the server and what follows from it need this
  // time.
  await t.run(ms);
}

function type(login: WndLogin, account: string, password: string): void {
  const box = login.need('account/input', EditBox);
  box.text = account;
  // Setting the text from code does not count as typing, so the change is announced by hand. The
  // login screen relies on it to notice that the account is a different one.
  runLinks(box.events, 'change', box);
  login.need('password/input', EditBox).text = password;
}

let server: LocalServer;
beforeAll(async () => {
  server = await startServer(t.platform);
});
beforeEach(() => {
  tips.mockClear();
});

test('a new account reads the agreement, gets its role and arrives, whatever goes wrong on the way', async () => {
  const login = await seen(WndLogin);
  // The spy lets the requests through to the server. With a count of 0 it shows that the input is
  // checked before anything is sent.
  const calls = vi.spyOn(server, 'request');
  // Somebody else has played here before.
  SDKMain.serverList = [{ playerInfo: { nickName: '前任馆长' } }];
  // Each line gets one step further than the one before: no account, no password, no consent.
  // Blanks count as nothing.
  for (const [account, password, tip] of [
    [' ', 'x', '请输入账号'],
    ['test1', '  ', '请输入密码'],
    ['test1', 'geheim', '请阅读下方的用户协议和隐私政策，并勾选同意。'],
  ]) {
    type(login, account, password);
    await press(login, 'btn_game');
    expect([told(), calls.mock.calls.length]).toEqual([[tip], 0]);
  }
  // By keyboard alone.
  t.tap(login.need('account/input'));
  // Tab goes on from the account to the password and Enter submits. The inputs are still filled
  // from the loop, so the missing consent is what is complained about.
  for (const key of ['Tab', 'Enter'] as const) t.platform.surface.input?.onEnd(key);
  expect(told()).toEqual(['请阅读下方的用户协议和隐私政策，并勾选同意。']);
  t.tap(login.need('toggle'));
  // Whoever then corrects his name has still agreed.
  type(login, 'test1', 'geheim');

  server.trouble.isDown = true;
  await press(login, 'btn_game');
  expect(told()).toEqual(['联网失败，请检查网络！']);
  server.trouble.isDown = false;
  // An answer that is no JSON, as a proxy in between might give it. It is used up by one request,
  // so nothing has to be undone.
  calls.mockResolvedValueOnce({ status: 502, body: '<html>' });
  await press(login, 'btn_game');
  expect(told()).toEqual(['无法连接服务器']);
  server.trouble.refusals.set('Login', E_MsgCode.FeatureLocked);
  await press(login, 'btn_game');
  expect(told()).toEqual(['功能暂未解锁']);
  server.trouble.refusals.clear();
  const { onConnect } = t.platform;
  // The request for the login succeeds here and the socket closes as soon as it opens, which the
  // player hears of in the same words as of a broken answer.
  t.platform.onConnect = (socket) => socket.close();
  await press(login, 'btn_game');
  expect(told()).toEqual(['无法连接服务器']);
  t.platform.onConnect = onConnect;
  // The tip comes once for each of four attempts, and then the login gives up. The second round
  // shows that giving up leaves the screen ready for another press.
  for (let i = 0; i < 2; i++) {
    server.trouble.refusals.set('player/LoginGame', E_MsgCode.DataNotFound);
    await press(login, 'btn_game', 1000);
    expect(told()).toEqual([...Array(4).fill('数据不存在'), '联网失败，请检查网络！']);
  }
  server.trouble.refusals.clear();

  // Meanwhile the first screens have come.
  await t.until(() => assets.get('prefabs/ui/business/main', 'prefab'), 5000);

  // The second press changes nothing.
  calls.mockClear();
  t.tap(login.need('btn_game'));
  t.tap(login.need('btn_game'));
  const loading = await seen(WndLoginLoading);
  // Two taps without a frame between them make one request and one role.
  expect([calls.mock.calls.length, server.roles.all.length, login.destroyed]).toEqual([1, 1, true]);

  // Neither a lost line nor missing tables end the way.
  server.dropLines();
  const dialog = await seen(WndConfirmDialog);
  // The line was dropped on the server, yet the client is connected again, and the loading screen
  // waits beneath the dialog.
  expect([dialog.need('content').name, loading.destroyed, MyServer.wsClient?.isConnected]).toEqual(['content', false, true]);
  // The tables must be there before the button is pressed, because the press makes the game load
  // them again.
  tableFile = allRows;
  await press(dialog, 'btn_ok');
  // The list that the earlier player left behind has been replaced by that of this new account.
  expect([MyServer.sdPlayer.playerInfo.nickname !== '', SDKMain.isRoleListEmpty()]).toEqual([true, true]);
  expect([await arrived(), loading.destroyed, WndMgr.isWindowsInStack(WndLoginBg)]).toEqual([
    MyServer.sdPlayer.playerInfo.nickname,
    true,
    false,
  ]);
  expect(JSON.stringify(stored.mock.calls)).not.toContain('geheim');
});

test('a returning player chooses his server and arrives', async () => {
  // Without a line no file comes, and what nothing shows may have been cleaned up.
  ResCleaner.clean();
  // All files fail from here on, so the login screen has to manage with what was kept in memory.
  const files = vi.spyOn(assets.source, 'read').mockImplementation((_path, _kind, done) => done(null));
  const login = await leave();
  expect(openWindow(WndLoginBg).prefabUINodeLoaded).toBe(true);
  files.mockRestore();
  expect([login.need('account/input', EditBox).text, login.need('password/input', EditBox).text]).toEqual(['test1', '']);
  // Read out before the account changes, since the component itself will have another value then.
  // The consent belongs to the account: it is remembered for test1 and gone for test2, and typing
  // test1 again does not bring it back.
  const { checked } = login.need('toggle', CheckBox);
  type(login, 'test2', 'x');
  expect([checked, login.need('toggle', CheckBox).checked]).toEqual([true, false]);
  type(login, 'test1', 'x');
  t.tap(login.need('toggle'));
  await press(login, 'btn_game');
  (await seen(WndNoticeBox)).close();
  await t.run(100);
  const server1 = ['server_name', 'state'].map((name) => login.need(name, TextLabel).text);
  expect(server1).toEqual(['一区 初出茅庐', '流畅']);

  // A server that has started again does not know the token: back to the account, and in a new run of the program without the old news.
  WndNoticeBox.isNoticeTip = false;
  // The next press is therefore refused, and the account fields come back. The press after that
  // signs in with what is still in them.
  server.tokens.clear();
  await press(login, 'btn_game');
  expect([told(), login.need('account').active]).toEqual([['登录已失效，请重新登录'], true]);
  await press(login, 'btn_game');
  expect([login.need('account').active, WndMgr.isWindowsInStack(WndNoticeBox)]).toEqual([false, false]);

  // With a second of delay the line breaks while the answer is on its way. A Set is compared
  // because the same tip may come more than once.
  server.trouble.delayMs = 1000;
  await press(login, 'btn_game', 100);
  server.dropLines();
  await t.run(2000);
  expect(new Set(told())).toEqual(new Set(['无法连接服务器']));
  server.trouble.delayMs = 0;

  // On another server he begins anew.
  await press(login, 'select_server');
  const list = await seen(WndServerSelect);
  t.tap(list.need('tab_list/content').children[1]);
  // One frame for the list of the second tab to be filled before its first row is tapped.
  t.step();
  // The second scroll view in breadth-first order holds the servers.
  t.tap(NodeUtils.getComponentBFS(list.need('view_root'), ScrollView)[1].content?.children[0] as SceneNode);
  await t.run(100);
  expect([login.need('server_name', TextLabel).text, list.destroyed]).toEqual(['二区 华山论剑', true]);
  await press(login, 'btn_game');
  await arrived();
  // The role on the first server is kept beside the new one.
  expect(server.roles.all.map(({ serverId }) => serverId)).toEqual(['s1', 's2']);
  expect(MyServer.sdPlayer.playerInfo.serverId).toBe('s2');
});

test('a connection that is lost for good while the game loads leads back to the login screen', async () => {
  const login = await leave();
  type(login, 'test1', 'x');
  // The first press signs the account in, the second enters the game on the chosen server.
  await press(login, 'btn_game');
  await press(login, 'btn_game');
  await seen(WndLoginLoading);
  // The server goes down before the lines are cut; the other way round a reconnection could slip
  // in between.
  server.trouble.isDown = true;
  server.dropLines();
  // It takes its time, and ends while the player looks at the dialog.
  pathGrids.isComplete = false;
  // The loading is held back until the dialog is up and may then finish. The mansion must not open
  // behind the dialog, even after 5000 ms.
  const dialog = await seen(WndConfirmDialog);
  pathGrids.isComplete = true;
  await t.run(5000);
  expect([dialog.need('content', RichText).text, WndMgr.isWindowsInStack(WndMansion)]).toEqual(['您已掉线，请重新登录', false]);
  server.trouble.isDown = false;
  await press(dialog, 'btn_ok');
  await seen(WndLogin);
});

test('developers speak JSON all the way; a line that is lost in the middle of play comes back with what has changed', async () => {
  useSettings(DEVELOPED);
  const login = await seen(WndLogin);
  type(login, 'dev_1', 'x');
  t.tap(login.need('toggle'));
  await press(login, 'btn_game');
  // He came through his own message in a group.
  const { playerId, wechatMgr } = MyServer.sdPlayer;
  // Carries his own id and the present time, so that it is a message of his own from just now. The
  // reward is logged after he has arrived.
  const message = { qt: 'group_share', player_id: playerId, my_action_time: t.platform.now() };
  WeChatOnShowAction.setOnShowMessage({ scene: 1008, my_ps: message });
  await arrived();
  await t.until(() => wechatMgr.getActionRewardLog(E_RecvWechatActionRewardType.GroupShare));
  const session = server.sessionOf(MyServer.sdPlayer.playerId);
  const sent = vi.spyOn(session?.socket as Socket, 'send');
  // Text frames reach the client as strings and binary ones do not, so a string proves that the
  // server speaks JSON to him.
  await t.until(() => sent.mock.calls.some(([data]) => typeof data === 'string'), 60_000);

  // The delay holds the answer for 500 ms, and the line is cut after about 50. The open call must
  // then end with LOST_CONN instead of waiting forever, and the diamonds that changed on the
  // server must be known after the reconnection.
  server.trouble.delayMs = 500;
  const call = MyServer.wsClient?.callApi('other/GetStorage', { key: 'k' });
  await t.run(50);
  server.trouble.delayMs = 0;
  session?.player?.putRes(E_ResId.Diamond, 4711);
  server.dropLines();
  await t.run(3000);
  expect([(await call)?.err?.code, MyServer.sdPlayer.getRes(E_ResId.Diamond), MyServer.wsClient?.isConnected]).toEqual([
    'LOST_CONN',
    4711,
    true,
  ]);
  // What waits for the player's arrival can go on.
  expect([WndMgr.isWindowsInStack(WndConfirmDialog), WeChatOnShowAction.isAtHome()]).toEqual([false, true]);
});

// The first column completes the title of the test; the second is laid over server.trouble.
test.each([
  ['waits for the next attempt', { isDown: true }],
  ['waits for its answer', { delayMs: 3000 }],
])('a login that ends while the reconnection %s leaves the login screen in peace', async (_, trouble) => {
  await signIn(t);
  Object.assign(server.trouble, trouble);
  server.dropLines();
  await t.run(500);
  // Makes sure that the reconnection is really under way, as the test would otherwise pass without
  // showing anything.
  expect(Reconnect.inProcessReConnect).toBe(true);
  await leave();
  // The server is well again, so an attempt left over from before could now succeed. The 12
  // seconds give it time to do so, and a client or a dialog would give it away.
  assign(server.trouble, { isDown: false, delayMs: 0 });
  await t.run(12_000);
  expect([WndMgr.isWindowsInStack(WndConfirmDialog), MyServer.wsClient, WeChatOnShowAction.isAtHome()]).toEqual([false, null, false]);
});

test('developers look at the game without a server', async () => {
  const login = await seen(WndLogin);
  // The method is already spied on from the first test, and the same spy comes back with its old
  // calls, hence the clearing.
  const calls = vi.spyOn(server, 'request').mockClear();
  type(login, 'test1', 'x');
  t.tap(login.need('toggle'));
  await press(login, 'btn_game');
  // With no server to give him a name, the player is called by the account that was typed in.
  expect([await arrived(), calls.mock.calls.length]).toEqual(['test1', 0]);
});
