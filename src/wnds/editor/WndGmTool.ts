// A line for developers' commands. Some are carried out here; all others go to the game server, as a number (E_GmCmd) and words.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDItemType } from '../../data/excel';
import { app, EditBox, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_GmCmd, E_RewardType } from '../../shared/enums';
import { WndGameBingo } from '../activity/bingo/WndGameBingo';
import { WndTimeTreasureMain } from '../activity/treasure/WndTimeTreasureMain';
import { E_DeviceChange } from '../business/hall/HallDevices';
import { BIZRenderSort } from '../business/sort/BIZRenderSort';
import { Attention } from '../com/Attention';
import { WndResLessTip } from '../com/WndResLessTip';
import { WndVipLevelTip } from '../com/WndVipLevelTip';
import { WndCustomerUnlockTips } from '../customer/WndCustomerUnlockTips';
import { WndLuckyTurntable } from '../draw_card/WndLuckyTurntable';
import { findGuild } from '../guild/guildPages';
import { ask, claim } from '../kit/requests';
import { plotPeople } from '../utils/PlotActivateUtils';
import { pages } from '../utils/pages';

/**
 * Receives the window too, so that each command decides for itself whether the line stays open,
 * and the words after the first one, still as text.
 */
type Command = (wnd: WndGmTool, ...words: string[]) => unknown;

const NEWS = '运气爆棚，<color=#fc7e4c>&[昵称]&</c>馆长获得5星格斗家 <color=#ffd450>&[英雄]&</c>，战力更上一层楼！';

/**
 * Wraps an action so that the window closes before it runs; whatever the action opens is then not
 * covered by the command line. The window itself is not passed on, only the words.
 */
const closing =
  (run: (...words: string[]) => unknown): Command =>
  (wnd, ...words) => {
    wnd.close();
    run(...words);
  };

/** By the whole line. */
const LINES = new Map<string, Command>([
  ['render sort', closing(switchSort)],
  ['open bingo game', closing(() => WndGameBingo.open())],
  ['open lucky wheel', closing(() => WndLuckyTurntable.open())],
  ['open guild', closing(() => findGuild())],
  ['open lottery', closing(() => WndTimeTreasureMain.open())],
  ['hide display stats', closing(() => app.showStatistics(false))],
  ['check attention', (wnd) => ITimer.loop(E_Timer.Second, wnd, () => Attention.addAttention(NEWS))],
  ['hide ui toggle', closing(() => IAsync.dispatch(E_AsyncEvent.ToggleUIShow))],
]);

/** By the first word. */
const WORDS = new Map<string, Command>([
  ['player_skin', closing((id) => pages.playerSkinSale.open(Number(id)))],
  ['change_device', closing((id, level) => useDevice(Number(id), Number(level)))],
  ['unlock_customer', closing((id) => WndCustomerUnlockTips.checkToOpen(Number(id)))],
  ['open_vip_level_tip', closing((level) => WndVipLevelTip.open(Number(level)))],
  ['create', (_wnd, kind, id, venue) => kind === 'customer' && plotPeople.stand(Number(id), Number(venue), 1, true)],
  ['less_res', (_wnd, id) => tellShortage(Number.parseInt(id, 10))],
]);

/**
 * Flips the flag for the whole game, and the tip names the state that now holds.
 */
function switchSort(): void {
  BIZRenderSort.USE_SORT = !BIZRenderSort.USE_SORT;
  SuspendTip.add(`绘制排序 ${BIZRenderSort.USE_SORT ? '开启' : '关闭'}`);
}

/**
 * The hall is told of the change only after the server has agreed; a refused request leaves the
 * device as it was.
 */
async function useDevice(deviceId: number, level: number): Promise<void> {
  if (await ask('business/device/DeviceUse', { deviceId, level }))
    IAsync.dispatch(E_AsyncEvent.UnlockDevice, deviceId, E_DeviceChange.Shown);
}

/**
 * An id that the item table does not have, or a word that is no number, does nothing.
 */
function tellShortage(itemId: number): void {
  const row = CDItemType.getData(itemId);
  if (row) WndResLessTip.open(itemId, row.getWay, E_RewardType.Res);
}

/** What begins with no number is sent as the command that does not exist. */
async function send(first: string, argArr: string[]): Promise<void> {
  // Digits at the start suffice: "12abc" is sent as 12. Zero and negative numbers fall back to
  // Start just as plain words do.
  const number = Number.parseInt(first, 10);
  if (await claim('gm_cmd/GmCmd', { cmd: number > 0 ? number : E_GmCmd.Start, argArr })) SuspendTip.add('操作成功');
  // Closes whether or not the command succeeded; only the tip depends on the answer.
  WndMgr.close(WndGmTool);
}

export class WndGmTool extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/gm_tool/gm_tool');
  }

  override initPrefabUI(root: SceneNode): void {
    NodeUtils.touchNodesOutside([...root.children], this);
    // The text is read at the click, so the latest input counts.
    this.click('btn_confirm', () => this.run(this.need('editbox', EditBox).text));
  }

  /**
   * An empty line is ignored and leaves the window open.
   */
  private run(line: string): void {
    if (!line) return;
    // Split at single spaces: "create customer 5 2" gives "create" and the words "customer", "5",
    // "2". Two spaces in a row would yield an empty word between them.
    const [first, ...words] = line.split(' ');
    // The whole line is tried before its first word, and both must match exactly. "open guild" is
    // found among the lines, but "open guild x" is in neither table and goes to the server with
    // "guild" and "x" as its arguments.
    const command = LINES.get(line) ?? WORDS.get(first);
    if (command) command(this, ...words);
    else void send(first, words);
  }
}
