/*
 * Shows what a red packet holds and asks whether to send it; the two buttons, or else the end of
 * the window, hand the answer to the callback given to init().
 */
import { CDGuildRedPacket } from '../../data/excel';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { fill } from '../kit/fill';
import { restBox } from '../kit/restBox';
import { seenMarks } from '../utils/seenMarks';
import { GuildWnd } from './GuildWnd';

export class WndGuildSendPacket extends GuildWnd {
  private cb: (isSure: boolean) => unknown = () => {};

  override init(packetId: number, cb: (isSure: boolean) => unknown): void {
    this.cb = cb;
    this.loadUIPrefab('ui/guild/guild_send_packet', () => {
      const row = CDGuildRedPacket.getData(packetId);
      const answer = (isSure: boolean) => (): void => {
        // Emptied first, because destroy() answers false through this field and would otherwise
        // add a refusal to the answer the player has just given.
        this.cb = () => {};
        cb(isSure);
        this.close();
      };
      fill(this, {
        packet_name: row?.name,
        diamond: row?.rewardDiamond,
        people: `可领取人数: ${GuildConstant.PacketRecvLimitCount}`,
        btn_cancel: answer(false),
        btn_confirm: answer(true),
      });
      restBox(this.need('check_box'), seenMarks.sendPacket);
    });
  }

  /** Whoever waits for an answer gets one, however the window ends. */
  override destroy(): boolean {
    const done = super.destroy();
    // A destroy() that reports no success leaves the question open.
    if (done) this.cb(false);
    return done;
  }
}
