// Whom the player may challenge. The challenge is paid when it begins.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { E_BuyItemType } from '../../../shared/enums';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndTrans } from '../../com/WndTrans';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { loaded } from '../../kit/loaded';
import { nameOf, showPerson } from '../../kit/person';
import { ask, lookUp } from '../../kit/requests';
import { deliberate } from '../../kit/unhurried';
import { guideNode, unname } from '../../new_guide/guideNodes';
import { nextPrice, showPrice } from '../modes/prices';
import { buyTickets, showTickets } from './arenaViews';
import { ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaBattle } from './WndArenaBattle';

/**
 * Offers opponents and begins a duel with the one who is tapped. Opening asks for those offered
 * last, a refresh asks for others by the next buy method, and both replies are drawn by the same
 * show. A challenge checks the ticket and the line-up before it asks the server, then opens the
 * battle behind a transition and closes this window. One flag keeps a refresh or a second
 * challenge from starting meanwhile.
 */
type Opponents = GameReply<'pvp/PVPGetOpponents'>['opponentArr'];

const { PVPChallenge, RefreshPVPOpponent } = E_BuyItemType;
/** Asks for those who were offered last. */
const PRESENT = 0;

export class WndArenaVS extends PrefabUIWnd {
  /**
   * True from the start of a challenge until it fails; after a success it stays true, as the
   * window is about to close.
   */
  private isBusy = false;

  override init(): void {
    const question = () => lookUp('pvp/PVPGetOpponents', { buyMethod: PRESENT });
    loaded(this, 'ui/arena/arena_vs', question, ({ opponentArr }) => this.initUI(opponentArr), '对手信息载入失败');
  }

  private initUI(opponents: Opponents): void {
    closable(this);
    ShowArenaUtils.showIconNameScore(this.need('my_info'), MyServer.sdPlayer);
    showTickets(this.need('tick_num'));
    // The first ones may be free, and the next are not.
    const once = deliberate();
    fill(this, { btn_add: buyTickets, btn_refresh: once(() => this.refresh()) });
    this.show(opponents);
  }

  private show(opponents: Opponents): void {
    showPrice(this.need('refresh_price'), nextPrice(RefreshPVPOpponent), 'res_num', '免费刷新');
    copies(this.need('opponent_list'), this.need('item_prefab'), opponents, (cell, { score, player }, index) => {
      // An entry without a player has nobody to challenge, so its cell is not filled.
      if (!player) return;
      // After a refresh a cell may be drawn again for someone else, so the guide's name is taken
      // off before the last cell gets it.
      unname(cell);
      // The weakest stands last.
      const told = index === opponents.length - 1 ? guideNode('to_play_arena_vs_player', NodeUtils.need(cell, 'btn_vs')) : null;
      showPerson(cell, player);
      showPrice(NodeUtils.need(cell, 'price'), nextPrice(PVPChallenge));
      fill(cell, {
        player_name: nameOf(player),
        'player_info/level': `Lv.${player.level ?? 1}`,
        'zhanli_bg/score': StringUtils.getBigNumberShow(player.power ?? 0),
        jifen_score: StringUtils.getBigNumberShow(score),
        btn_vs: () => {
          this.challenge(player.playerId);
          told?.();
        },
      });
    });
  }

  private async refresh(): Promise<void> {
    // The buy method is read at the tap, so it is the one whose price comes next, free or not.
    const reply = !this.isBusy && (await ask('pvp/PVPGetOpponents', { buyMethod: nextPrice(RefreshPVPOpponent).buyMethod }));
    if (reply && !this.destroyed) this.show(reply.opponentArr);
  }

  private async challenge(playerId: string): Promise<void> {
    const { buyMethod, resId, resNum } = nextPrice(PVPChallenge);
    if (this.isBusy) return;
    // Checked here to offer the tickets at once, without a question to the server. With 0 tickets
    // and a price of 1, the shop opens and no challenge begins.
    if (SDRes.getResNum(MyServer.sdPlayer, resId) < resNum) {
      SuspendTip.add('竞技场门票不足！');
      buyTickets();
      return;
    }
    // Set before the first wait; otherwise a second tap could pay for another challenge while the
    // line-up is loading.
    this.isBusy = true;
    // This must come before the paid request: the battle takes its heroes from battleHeroList,
    // which is filled by this load.
    const hasLineup = await ShowArenaUtils.loadDefenseHeroList();
    const reply = hasLineup && (await ask('pvp/PVPChallenge', { playerId, buyMethod }));
    // Only a failure frees the window for another try.
    this.isBusy = !!reply;
    if (!hasLineup) SuspendTip.add('获取防守阵容失败！');
    if (!reply) return;
    WndTrans.open((lift) => {
      // The battle gets lift to pass on when it begins, and this window closes once the battle has
      // been opened.
      WndArenaBattle.open(reply.opponent, lift);
      this.close();
    }, '竞技场');
  }
}
