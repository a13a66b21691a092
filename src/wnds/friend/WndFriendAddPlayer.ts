// Finds new friends: players whom the server suggests, or whom the player looks for by name or number.

import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { EditBox, type SceneNode } from '../../engine';
import { E_FriendAction, E_TaskType } from '../../shared/enums';
import { SuspendTip } from '../com/SuspendTip';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import type { OtherPlayer } from '../utils/pages';
import { FriendUIUtils } from './FriendUIUtils';

export class WndFriendAddPlayer extends PrefabUIWnd {
  /** What was looked for; null while the suggestions show. */
  private found: readonly OtherPlayer[] | null = null;
  private readonly asked = new Set<string>();
  private guided: SceneNode | null = null;
  private cells!: ItemCells<OtherPlayer>;

  override init(): void {
    this.loadUIPrefab('ui/friend/wnd_friend_add_player');
  }

  override initPrefabUI(): void {
    closable(this);
    const box = this.need('search_box', EditBox);
    const players = (): readonly OtherPlayer[] => this.found ?? FriendUIUtils.recommended;
    this.cells = rows(this, 'scroll_view_root', 'item_prefab', players, (row, player, i) => this.showRow(row, player, i), {
      paddingTop: 10,
      cellDy: 15,
    });
    box.events.push(() => {
      if (!this.found || box.text.trim()) return;
      this.found = null;
      this.show();
    });
    fill(this, { btn_search: () => this.search(box), btn_renew: () => this.recommend() });
    this.show();
    if (!FriendUIUtils.recommended.length) this.recommend();
  }

  private show(): void {
    fill(this, { type_recommended: !this.found, btn_renew: !this.found, type_found: !!this.found });
    this.cells.show(this.found ?? FriendUIUtils.recommended);
  }

  private async recommend(): Promise<void> {
    const { playerList } = (await ask('friend/GetFriendRecommend', {})) ?? {};
    if (!playerList) return;
    FriendUIUtils.recommended = playerList;
    if (!this.destroyed) this.show();
  }

  private async search({ text, placeholder }: EditBox): Promise<void> {
    const query = text.trim();
    if (!query) {
      SuspendTip.add(placeholder);
      return;
    }
    const { playerList } = (await ask('friend/FindFriend', { query })) ?? {};
    if (!playerList || this.destroyed) return;
    this.found = playerList;
    this.show();
  }

  private showRow(row: SceneNode, player: OtherPlayer, index: number): void {
    const { playerId } = player;
    const isAsked = this.asked.has(playerId);
    const add = async (): Promise<void> => {
      GuideWeak.giveUp();
      if (!(await ask('friend/FriendAction', { playerId, action: E_FriendAction.Add }))) return;
      this.asked.add(playerId);
      if (!this.destroyed) this.cells.show();
    };
    FriendUIUtils.showPlayerInfo(row, player);
    fill(row, { btn_add: [!isAsked, add], btn_wait: isAsked });
    const button = row.child('btn_add');
    if (index === 0 && button && !this.guided) weakNode((this.guided = button), [E_TaskType.FriendInvite], { outside: true });
  }
}

WndMgr.register(WndFriendAddPlayer, E_WndPriority.Normal);
