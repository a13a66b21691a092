// What everybody may know of another player, and what the player may want of him.
import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDPlayerProperty } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_FriendAction, E_FriendListType, E_RewardType } from '../../shared/enums';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { loaded } from '../kit/loaded';
import { lookUp } from '../kit/requests';
import { notTwice } from '../kit/unhurried';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import type { OtherPlayer } from '../utils/pages';
import { FriendUIUtils } from './FriendUIUtils';

const { Friend, Block: Blocked } = E_FriendListType;
const { Add, Delete, Block, RemoveBlock } = E_FriendAction;

export class WndPlayerInfo extends PrefabUIWnd {
  /**
   * Whether an id or a whole player comes in, only the id is used. What the window shows is the
   * server's answer, so old data in a list row does no harm.
   */
  override init(player: string | OtherPlayer): void {
    const playerId = typeof player === 'string' ? player : player.playerId;
    loaded(
      this,
      'ui/friend/player_info',
      () => lookUp('player/GetPlayerInfo', { playerId }),
      (answer) => this.initUI(answer.player),
      '玩家信息载入失败！',
    );
  }

  private initUI(player: OtherPlayer): void {
    closable(this);
    // Parts that are missing count as empty, so a player without `heroArr` gets the `no_heroes`
    // sign and no cells.
    const { playerId, serverName = '', heroArr = [], attrArr = [] } = player;
    FriendUIUtils.showPlayerInfo(this.need('player_row'), player);
    GameItemUtils.showPlayerTitleByInfo(this.need('player_title'), player);
    fill(this, { server: serverName, no_heroes: !heroArr.length });
    copies(this.need('res_list'), this.need('res_item'), attrArr, (cell, { type = 0, value }) =>
      fill(cell, {
        icon: GameIconUtils.getPlayerAttrUrl(type),
        name: CDPlayerProperty.getData(type)?.type,
        num: StringUtils.getBigNumberShow(Math.floor(value)),
      }),
    );
    // The copies below are made from what this returns, so it has to come before them.
    const template = GameItemUtils.setRewardItemDef(this.need('hero_cell'));
    copies(this.need('hero_list'), template, heroArr, (cell, { heroId, level = 1, startLevel }) => {
      GameItemUtils.showAllForRewardType(cell, heroId, null, E_RewardType.Hero, true, true, startLevel);
      fill(cell, { level: `Lv.${level}` });
    });

    const isSomebodyElse = playerId !== MyServer.sdPlayer.playerId;
    const act = (action: E_FriendAction): unknown => FriendUIUtils.act(playerId, action);
    // The tip appears only if `act` resolves to true; a refused or repeated request shows none
    // here.
    const add = async (): Promise<unknown> => (await FriendUIUtils.act(playerId, Add)) && SuspendTip.add('已发送好友申请');
    const remove = (): unknown => WndConfirmDialog.open('删除好友', '确定要删除这位好友吗？', (yes) => yes && act(Delete));
    // Blocking ends a friendship, so a friend is blocked only after a question and anybody else at
    // once. Which of the two applies is decided at the tap, not when the button was drawn.
    const block = (): unknown =>
      FriendUIUtils.isIn(Friend, playerId)
        ? WndConfirmDialog.open('拉黑好友', '拉黑后TA将不再是你的好友，确定要拉黑吗？', (yes) => yes && act(Block))
        : act(Block);
    // Passes on the player from the server's answer, not the argument of `init`, which may have
    // been a mere id.
    const talk = (): void => {
      this.close();
      IAsync.dispatch(E_AsyncEvent.GotoTalkToPlayer, player);
    };
    // Made outside `drawButtons`, which runs again with each update of the lists; a guard made in
    // there would forget the last tap. Blocking, unblocking and adding share it, while deleting
    // has its question instead.
    const isMeant = notTwice();
    const drawButtons = (): void => {
      // A stranger can be added, blocked and talked to, a friend deleted, blocked and talked to,
      // and of a blocked player who is no friend only the block can be lifted. While an action is
      // pending `isIn` doesn't find him among the blocked: lifting a block therefore shows at
      // once, but a new block only after the lists are loaded again.
      const [isFriend, isBlocked] = [Friend, Blocked].map((type) => FriendUIUtils.isIn(type, playerId));
      fill(this, {
        buttons: isSomebodyElse,
        btn_block: [!isBlocked, () => isMeant(playerId) && block()],
        btn_unblock: [isBlocked, () => isMeant(playerId) && act(RemoveBlock)],
        btn_delete: [isFriend, remove],
        btn_add: [!isFriend && !isBlocked, () => isMeant(playerId) && add()],
        btn_chat: [!isBlocked, talk],
      });
    };
    // The lists can change while the window is open, also through its own buttons, so the buttons
    // are drawn from them anew each time.
    follow(this.need('buttons'), drawButtons, E_AsyncEvent.FriendListUpdate);
  }
}
