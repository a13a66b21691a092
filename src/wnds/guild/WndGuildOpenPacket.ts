// A red packet that was opened: what the player got, and what the others did.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDGuildRedPacket } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { showPerson } from '../kit/person';
import { rows } from '../kit/rows';
import { GuildBase, type GuildRedPacketInfo } from './GuildBase';
import { E_RedPacketState } from './GuildEnum';
import { GuildWnd } from './GuildWnd';

/**
 * One entry of a packet's log; the log itself may be missing, hence NonNullable.
 */
type Grab = NonNullable<GuildRedPacketInfo['log']>[number];

/** Who got most, the first of several; nobody before all shares are gone. */
export function bestOf(log: readonly Grab[]): string | null {
  // Also keeps the empty log away from reduce, which throws there without a start value; this
  // holds as long as the limit is above 0.
  if (log.length < GuildConstant.PacketRecvLimitCount) return null;
  // Only a larger share takes the lead: of 30, 50 and 50 the second entry wins.
  return log.reduce((best, one) => (one.num > best.num ? one : best)).playerId;
}

export class WndGuildOpenPacket extends GuildWnd {
  /**
   * The caller decides the state, since the packet alone does not tell a share got just now from
   * one got earlier.
   */
  override init(packet: GuildRedPacketInfo, state: E_RedPacketState): void {
    this.loadUIPrefab('ui/guild/guild_open_packet', () => this.show(packet, state));
  }

  private show(packet: GuildRedPacketInfo, state: E_RedPacketState): void {
    closable(this);
    const { log = [] } = packet;
    // A packet whose row is no longer in the table can still be shown, with 0 as its full amount.
    const { name = '', rewardDiamond = 0 } = CDGuildRedPacket.getData(packet.configId) ?? {};
    const isLate = state === E_RedPacketState.CannotReceive;
    // Found once for all rows. While it is null no row matches, so no mark appears.
    const best = bestOf(log);
    showPerson(this.need('myself'), SDPlayer.playerDataToPlayerInfo(MyServer.sdPlayer), undefined, false);
    // Exactly one of too_late and get_box is visible. The total sets what was taken against the
    // whole: shares of 20 and 35 from a packet of 100 give 55/100.
    fill(this, {
      packet_name: name,
      too_late: isLate,
      get_box: !isLate,
      get_num: GuildBase.getRedPacketReceivedNum(packet),
      people: `已领${log.length}/${GuildConstant.PacketRecvLimitCount}`,
      total: `${log.reduce((sum, { num }) => sum + num, 0)}/${rewardDiamond}`,
    });
    rows(
      NodeUtils.need(this, 'log_list'),
      'scroll_view_root',
      'log_item',
      () => log,
      (cell, { playerId, num, playerInfo }) => {
        showPerson(cell, playerInfo);
        fill(cell, { num, mark_best: playerId === best });
      },
      { cellDy: 8, paddingTop: 6, panel: 'main_box' },
    );
    // Just for a share got this moment, not on looking at an old packet again.
    if (state === E_RedPacketState.Receive) AudioMgr.playEffect('open_redenvelope');
  }
}
