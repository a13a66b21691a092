/*
 * Lists what other players have taken from this one, with a line of rich text for each event. A
 * request does not open the window itself: it puts the entries into a static field, and the queue
 * of mutually exclusive windows opens them when their turn comes. The login check registers with
 * that queue and asks for new entries, while a plain request takes the whole log.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_MiniWorldAction, E_MutualExclusionWnd, E_ResId } from '../../../shared/enums';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { onTurn } from '../../kit/Poster';
import { nameOf, showPerson } from '../../kit/person';
import { lookUp } from '../../kit/requests';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';

type Entry = GameReply<'mini_world/MWGetLog'>['logList'][number];

const { Rent, TreasureHunt, PVP } = E_MiniWorldAction;

export function logText({ action, actionParam, resNumArr }: Pick<Entry, 'action' | 'actionParam' | 'resNumArr'>): string {
  const amount = StringUtils.getBigNumberShow(resNumArr[0] ?? 0);
  const coins = `<img src=${E_ResId.Coin}/><color=#e9653c><size=30> ${amount} </size></c>`;
  const isRobbed = (resNumArr[0] ?? 0) > 0;
  // A set actionParam means that the raid succeeded, and the amount picks the ending. A success
  // with 0 says that nothing was taken; a repelled raid with 500 says that the raider still got
  // away with 500.
  const raid = actionParam
    ? `来【踢馆】成功，${isRobbed ? `拿走了 ${coins}` : '但什么也没拿到'}`
    : `来【踢馆】，被你三两下<color=#577bd0>打跑了</c>${isRobbed ? `，但还是被他拿走了 ${coins}` : ''}`;
  const texts: Partial<Record<number, string>> = {
    [Rent]: `从你这里收取了 ${coins}租金`,
    [TreasureHunt]: `从你这里盗取了 ${coins}离线收益`,
    [PVP]: raid,
  };
  // An unknown action gives an empty text and a warning, so its entry still appears in the list,
  // without a description.
  const text = texts[action];
  if (!text) console.warn('未找到对应显示战报类型：', action);
  return text ? `<color=#512811>${text}</color>` : '';
}

export class WndMonopolyLog extends PrefabUIWnd {
  /**
   * Null means that nothing waits to be shown. An empty list does wait, and opens the window with
   * its empty hint.
   */
  private static gameLogList: readonly Entry[] | null = null;
  private static inReqMonopolyLog = false;

  /** After each login: offers what has happened since the player left, once no hand leads him. */
  static startCheck(): void {
    if (MyServer.UnUseServer) return;
    // Entries that still waited from an earlier login are dropped.
    WndMonopolyLog.gameLogList = null;
    const isDue = (): boolean =>
      !!WndMonopolyLog.gameLogList &&
      !GuideWeak.inGuide &&
      SDMiniWorld.isOpen(MyServer.sdPlayer) &&
      (pages.mansion.isOnTop() || pages.board.isOnTop());
    // The condition can be registered before the request, because it stays false until entries
    // have arrived.
    onTurn(E_MutualExclusionWnd.MonopolyLog, isDue, WndMonopolyLog.showWaiting);
    void WndMonopolyLog.reqToOpen(false);
  }

  private static showWaiting(): void {
    const { gameLogList } = WndMonopolyLog;
    // A list may still be waiting while a newer request runs. Then the pause count is raised
    // instead of opening the older entries.
    if (WndMonopolyLog.inReqMonopolyLog) WndUtils.checkMutualExclusionWndPauseCount++;
    else if (gameLogList) {
      // Emptied before opening, so that the same entries do not come up a second time.
      WndMonopolyLog.gameLogList = null;
      WndMonopolyLog.open(gameLogList);
    }
  }

  /** The list opens when it is its turn. */
  static async reqToOpen(isWhole = true): Promise<void> {
    WndMonopolyLog.inReqMonopolyLog = true;
    const reply = await lookUp('mini_world/MWGetLog', {});
    WndMonopolyLog.inReqMonopolyLog = false;
    // Without a reply the entries that wait already stay as they are.
    if (!reply) return;
    const { logoutTime } = MyServer.sdPlayer.playerInfo;
    // The login check keeps what is newer than the last logout: with a logout at 1000, an entry of
    // 1000 is dropped and one of 1001 stays.
    const entries = isWhole ? reply.logList : reply.logList.filter(({ createTime }) => createTime > logoutTime);
    // Having nothing new keeps the login check silent, but a request for the whole log shows even
    // an empty one.
    if (isWhole || entries.length) WndMonopolyLog.gameLogList = entries;
  }

  override init(entries: readonly Entry[]): void {
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/monopoly/monopoly_log', () => {
      closable(this);
      this.need('empty').active = !entries.length;
      this.list('scroll_view_root', 'log_item', entries, showEntry, { paddingTop: 10, cellDy: 15 });
      fitPanel(this.need('main_box'), this.need('scroll_view_root'));
    });
  }
}

function showEntry(cell: SceneNode, entry: Entry): void {
  const { playerInfo: player = { playerId: '' }, createTime } = entry;
  showPerson(cell, player);
  fill(cell, {
    player_name: nameOf(player),
    show_time: TimerUtils.getPassTimeDescSimple(ITimer.getServerTime() - createTime),
    log: logText(entry),
  });
}
