// Finds new friends: players whom the server suggests, or whom the player looks for by name or number.

import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { EditBox, type SceneNode, ScrollView } from '../../engine';
import { E_FriendAction, E_FriendListType, E_TaskType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { lookUp } from '../kit/requests';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { unname, weakNode } from '../new_guide/guideNodes';
import type { OtherPlayer } from '../utils/pages';
import { FRIEND_ROWS, FriendUIUtils } from './FriendUIUtils';

export class WndFriendAddPlayer extends PrefabUIWnd {
  /** Whom the server suggested last, in this login. */
  static recommendResult: readonly OtherPlayer[] = [];
  /** What was looked for; null while the suggestions show. */
  private found: readonly OtherPlayer[] | null = null;
  /**
   * Ids of those whom the player has asked from this window with success. It belongs to the
   * instance, so a window opened anew starts without it.
   */
  private readonly waitAddMap = new Set<string>();
  private cells!: ItemCells<OtherPlayer>;

  /**
   * An empty search result is still a result: `??` falls back to the suggestions only while
   * `found` is null, not when it is an empty list.
   */
  private get players(): readonly OtherPlayer[] {
    return this.found ?? WndFriendAddPlayer.recommendResult;
  }

  override init(): void {
    this.loadUIPrefab('ui/friend/wnd_friend_add_player');
  }

  override initPrefabUI(): void {
    closable(this);
    const box = this.need('search_box', EditBox);
    const draw = (row: SceneNode, player: OtherPlayer): void => this.showRow(row, player);
    this.cells = rows(this, 'scroll_view_root', 'item_prefab', () => this.players, draw, FRIEND_ROWS);
    // Emptying the box leads back from the results to the suggestions. Text of nothing but spaces
    // counts as empty, and while the suggestions show already nothing is redrawn.
    box.events.push(() => {
      if (!this.found || box.text.trim()) return;
      this.found = null;
      this.show();
    });
    box.onEnter(() => this.search(box));
    fill(this, { btn_search: () => this.search(box), btn_add_friend: () => this.recommend() });
    this.show();
    // Suggestions outlive the window, so the server is asked on opening only if there are none.
    // The button asks for others at any time.
    if (!WndFriendAddPlayer.recommendResult.length) this.recommend();
  }

  private show(): void {
    // `nobody` is for searches alone: while `found` is null the comparison is undefined === 0,
    // hence false, even if there are no suggestions either.
    fill(this, { type_recommended: !this.found, btn_add_friend: !this.found, type_found: !!this.found, nobody: this.found?.length === 0 });
    this.cells.show(this.players);
    // A different list starts at its top. After a request to one player only the cells are
    // refreshed, without this jump, so the player keeps his place.
    this.need('scroll_view_root', ScrollView).jumpTo(0, 0);
  }

  private async recommend(): Promise<void> {
    const { playerList } = (await lookUp('friend/GetFriendRecommend', {})) ?? {};
    if (!playerList) return;
    WndFriendAddPlayer.recommendResult = playerList;
    // During the wait the window may have closed or a search may have come back. The suggestions
    // are kept for later either way, but are drawn only where they would be seen.
    if (!this.destroyed && !this.found) this.show();
  }

  private async search({ text, placeholder }: EditBox): Promise<void> {
    const query = text.trim();
    if (!query) {
      SuspendTip.add(placeholder);
      return;
    }
    const { playerList } = (await lookUp('friend/FindFriend', { query })) ?? {};
    // Without an answer the old list stays. An empty list passes this test and leads to the
    // `nobody` sign.
    if (!playerList || this.destroyed) return;
    this.found = playerList;
    this.show();
  }

  private showRow(row: SceneNode, player: OtherPlayer): void {
    const { playerId } = player;
    const isAsked = this.waitAddMap.has(playerId);
    const add = async (): Promise<void> => {
      GuideWeak.giveUp();
      // False means that the server refused or that the same request is still pending; the button
      // then isn't marked as asked.
      if (!(await FriendUIUtils.act(playerId, E_FriendAction.Add))) return;
      this.waitAddMap.add(playerId);
      if (!this.destroyed) this.cells.show();
    };
    FriendUIUtils.showPlayerInfo(row, player);
    const isFriend = FriendUIUtils.isIn(E_FriendListType.Friend, playerId);
    fill(row, { btn_add: [!isAsked && !isFriend, add], btn_wait: [isAsked || isFriend, isFriend ? '已是好友' : '已申请'] });
    unname(row);
    const canAsk = (id: string): boolean => !this.waitAddMap.has(id) && !FriendUIUtils.isIn(E_FriendListType.Friend, id);
    // The hint belongs to the first player who can still be asked. If the first of three has been
    // asked already, the second gets it at the next drawing.
    if (player === this.players.find((one) => canAsk(one.playerId)))
      weakNode(NodeUtils.need(row, 'btn_add'), [E_TaskType.FriendInvite], { outside: true });
  }
}
