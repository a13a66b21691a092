/*
 * Shows the blocked players, each with a button that lifts the block. The number and the rows read
 * the same list from FriendUIUtils, and both are renewed by FriendListUpdate. Lifting a block goes
 * through `FriendUIUtils.act`, which takes the person off this list at once and then loads the
 * lists again.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_FriendAction, E_FriendListType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { rows } from '../kit/rows';
import { singly } from '../kit/unhurried';
import type { OtherPlayer } from '../utils/pages';
import { FRIEND_ROWS, FriendUIUtils } from './FriendUIUtils';

/** Whom the player has blocked. */
export class WndFriendBlack extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/friend/wnd_friend_black');
  }

  override initPrefabUI(): void {
    closable(this);
    const blocked = (): readonly OtherPlayer[] => FriendUIUtils.list(E_FriendListType.Block);
    follow(this.need('black_bg'), () => fill(this, { black_num_word: blocked().length }), E_AsyncEvent.FriendListUpdate);
    // Made once outside `draw`, so that all rows share one guard; made inside, each row would have
    // its own.
    const isSingle = singly();
    const draw = (row: SceneNode, player: OtherPlayer): void => {
      FriendUIUtils.showPlayerInfo(row, player);
      fill(row, { btn_remove: () => isSingle() && FriendUIUtils.act(player.playerId, E_FriendAction.RemoveBlock) });
    };
    rows(this, 'scroll_view_root', 'item_prefab', blocked, draw, FRIEND_ROWS);
  }
}
