// The player's last duels, whoever began them.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { loaded } from '../../kit/loaded';
import { lookUp } from '../../kit/requests';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { seenMarks } from '../../utils/seenMarks';
import { showLineup } from '../modes/ladderViews';

/**
 * Loads the log of duels together with the prefab and shows one cell for each entry, with the
 * outcome, the opponent and his line-up. Showing the log also marks it as read, which puts out the
 * badge on the main window's record button. If the log cannot be loaded, nothing is marked.
 */
type Entry = GameReply<'pvp/PVPGetLog'>['logList'][number];

export class WndArenaRecord extends PrefabUIWnd {
  override init(): void {
    const question = () => lookUp('pvp/PVPGetLog', {});
    loaded(this, 'ui/arena/arena_record', question, ({ logList }) => this.show(logList), '挑战记录下载失败！');
  }

  private show(logList: readonly Entry[]): void {
    closable(this);
    // The badge compares the player's challengeTime with this mark, so storing the present value
    // puts it out until a later challenge raises the time.
    seenMarks.arenaLog.value = MyServer.sdPlayer.pvpMgr.challengeTime;
    fill(this, { empty_tip: logList.length === 0 });
    this.list('scroll_view_root', 'item_prefab', logList, (cell, entry) => this.showEntry(cell, entry), { cellDy: 10 });
  }

  private showEntry(cell: SceneNode, { isWin, createTime, scoreChange, opponent }: Entry): void {
    // Both times are the server's; the clock of the device could be wrong and would falsify the
    // difference.
    const ago = TimerUtils.getPassTimeDesc(ITimer.getServerTime() - createTime);
    const change = StringUtils.getBigNumberShow(scoreChange);
    // Only the time below the visible half is filled: time_win for a victory, time_fail for a
    // defeat. The points get a plus in a victory, while in a defeat the number is shown as it
    // comes.
    fill(cell, {
      time_win: isWin,
      time_fail: !isWin,
      [`${isWin ? 'time_win' : 'time_fail'}/time`]: ago,
      player_name: opponent.info.nickName,
      'zhanli_bg/score': StringUtils.getBigNumberShow(opponent.info.power),
      mark_win: isWin,
      mark_fail: !isWin,
      score_win: [isWin, `+${change}`],
      score_fail: [!isWin, change],
    });
    GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(cell, 'head'), opponent, false, false);
    // The hero's prefab belongs to the window and not to the cell, so it is looked up from the
    // window.
    showLineup(NodeUtils.need(cell, 'hero_list'), this.need('hero_item_prefab'), opponent.lineup);
  }
}
