// Who leads in the happy fund's games, and what the last season's places have won.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { closable } from '../../kit/closable';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { lookUp } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { askRanking, type Entry, shareOf, showEntry, showPlace } from './fund';

enum Page {
  pass_rank = 1,
  cur_rank = 2,
}

/**
 * The season number decides whether the tab of the last season is offered, and the end time feeds
 * the countdown of the current one. A page asks for its ranking when its tab is shown.
 */
export class WndMonopolyFundRank extends PrefabUIWnd {
  override init(endTime: number, season: number): void {
    this.loadUIPrefab('ui/monopoly/monopoly_fund_rank', (root) => {
      closable(this);
      // Season 1 has no season before it, so the button appears from season 2 on.
      this.need('btn_1').active = season > 1;
      // After a failure the next visit asks again.
      const filled = new Set<Page>();
      // The page is marked before the request goes out, so that switching back and forth while it
      // runs does not ask twice. A result of false takes the mark away.
      const show = async (page: Page): Promise<void> => {
        if (filled.has(page)) return;
        filled.add(page);
        const isDone = await (page === Page.cur_rank ? this.showCurrent(endTime) : this.showPrevious());
        if (!isDone) filled.delete(page);
      };
      const tabs = [
        { key: Page.pass_rank, button: 'btn_1', page: 'pass_rank' },
        { key: Page.cur_rank, button: 'btn_2', page: 'cur_rank' },
      ];
      new Tabs<Page>(root, tabs, Page.cur_rank, (page) => void show(page));
    });
  }

  /**
   * The countdown is set up before the ranking is asked for, so the time stands there even when
   * the request fails. The result tells init whether the page counts as filled.
   */
  private async showCurrent(endTime: number): Promise<boolean> {
    const page = this.need('cur_rank');
    const text = (left: number): string => `本期结束时间:${TimerUtils.getTimeDesc(left)}`;
    countDown(NodeUtils.need(page, 'left_time'), endTime, { text, over: '本期活动已结束' });
    const ranking = await askRanking(0);
    // The window may have been closed during the wait, and its nodes must not be written to then.
    if (!ranking || this.destroyed) return false;
    const write = (cell: SceneNode, { score }: Entry): void => fill(cell, { res_num: `${score}分` });
    this.showList(page, ranking.rankList ?? [], ranking.myRank, write, false);
    return true;
  }

  private async showPrevious(): Promise<boolean> {
    const page = this.need('pass_rank');
    // Both requests run side by side, but just the ranking is required. Without the fund's data
    // the pot counts as 0, and the shares are worked out from that.
    const [fund, ranking] = await Promise.all([lookUp('mini_world/MWMiniGameInfo', { seq: -1 }), askRanking(-1)]);
    if (!ranking || this.destroyed) return false;
    const passReward = fund?.totalReward ?? 0;
    fill(NodeUtils.need(page, 'pop_box'), { res_num: StringUtils.getBigNumberCompleteShow(passReward) });
    const write = (cell: SceneNode, { score, rank }: Entry): void => fill(cell, { num: `${score}分`, res_num: shareOf(passReward, rank) });
    this.showList(page, ranking.rankList ?? [], ranking.myRank, write, true);
    return true;
  }

  /**
   * Draws the player's own row and the list with the same steps; the caller's write adds the
   * columns in which the two seasons differ.
   */
  private showList(
    page: SceneNode,
    entries: readonly Entry[],
    own: Entry | undefined,
    write: (cell: SceneNode, entry: Entry) => void,
    isOver: boolean,
  ): void {
    const show = (cell: SceneNode, entry: Entry, listed?: number): void => {
      showEntry(cell, entry);
      showPlace(cell, entry.rank, listed);
      write(cell, entry);
    };
    const { playerId, playerInfo } = MyServer.sdPlayer;
    const { nickname, headIcon: avatar, avatarFrame } = playerInfo;
    // The order of the spread matters: the zeros stand in for a player without an entry, his own
    // entry replaces them, and the person comes from the local data in either case. With no entry
    // the row shows rank 0 and score 0. The length of the list is handed on only for a finished
    // season.
    show(
      NodeUtils.need(page, 'my_item'),
      { rank: 0, score: 0, ...own, player: { playerId, nickname, avatar, avatarFrame } },
      isOver ? entries.length : undefined,
    );
    rows(
      page,
      'scroll_view_root',
      'rank_item',
      () => entries,
      (cell, entry) => show(cell, entry),
      { paddingTop: 10, paddingDown: 10, cellDy: 10 },
    );
  }
}
