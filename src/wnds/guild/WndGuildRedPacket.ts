// Red packets: those that were sent in the guild, and those that the player can earn and send.
import { IAsync } from '../../api/event/IAsync';
import { isDev } from '../../api/net/settings';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDGuildRedPacket } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GuildMgr } from '../../data/struct';
import { E_GuildMgr } from '../../data/struct/guild';
import type { SceneNode } from '../../engine';
import { E_GamePlayInfo, E_RedPointType } from '../../shared/enums';
import { CEGuildRedPacket } from '../../shared/excel_extend';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDTask } from '../../shared/server_data/SDTask';
import { WndComPlayInfo } from '../com/WndComPlayInfo';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { nameOf } from '../kit/person';
import { rows } from '../kit/rows';
import { jump } from '../kit/tasks';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { GuildBase, type GuildRedPacketInfo } from './GuildBase';
import { E_RedPacketState } from './GuildEnum';
import { GuildWnd } from './GuildWnd';
import { onNews } from './news';
import { WndGuildMain } from './WndGuildMain';
import { WndGuildOpenPacket } from './WndGuildOpenPacket';
import { WndGuildSendPacket } from './WndGuildSendPacket';

const { Receive, IsReceived, CannotReceive } = E_RedPacketState;
/**
 * Dispatched after a grab as well as after a sending; in both cases the list of received packets
 * loads again.
 */
const SENT = 'Event_Send_Red_Packet_WndGuildRedPacket';

declare module '../../api/event/events' {
  interface GameEvents {
    [SENT]: [];
  }
}

/**
 * A packet without a log counts as one that nobody has taken from yet.
 */
const isFull = ({ log = [] }: GuildRedPacketInfo): boolean => log.length >= GuildConstant.PacketRecvLimitCount;
/**
 * Nothing is left in it for this player, either because all shares are gone or because he has his.
 * A tap then only looks at it.
 */
const isOver = (packet: GuildRedPacketInfo): boolean => isFull(packet) || GuildBase.isRedPacketReceived(packet);

/**
 * Packets with shares left come first, and within both halves those the player has not taken from.
 * The order is thus: to be grabbed, taken but not yet full, full without him, full with him.
 */
const byChance = (a: GuildRedPacketInfo, b: GuildRedPacketInfo): number =>
  Number(isFull(a)) - Number(isFull(b)) || Number(GuildBase.isRedPacketReceived(a)) - Number(GuildBase.isRedPacketReceived(b));

/**
 * No entry for the packet means that it was not sent.
 */
const isSent = ({ id }: CDGuildRedPacket): boolean => (MyServer.sdPlayer.guildMgr.getRedPacket(id)?.recvTime ?? 0) > 0;
const progressOf = ({ id }: CDGuildRedPacket): number => SDTask.getGuildRedPacketTaskProcess(MyServer.sdPlayer, id);
/**
 * Progress may go beyond the target; showTask cuts it off for display.
 */
const isReached = (row: CDGuildRedPacket): boolean => progressOf(row) >= row.target;

/** The packets of a group are earned one after the other. */
export const packetTasks = (): CDGuildRedPacket[] =>
  CEGuildRedPacket.redPacketMap
    .getValues()
    .flatMap((group) => group.getValues().find((row) => !isSent(row)) ?? group.getValues().at(-1) ?? [])
    .sort((a, b) => Number(isSent(a)) - Number(isSent(b)) || Number(isReached(b)) - Number(isReached(a)) || a.id - b.id);

export class WndGuildRedPacket extends GuildWnd {
  override fullScreen = true;
  /**
   * Kept in the order of byChance; the rows read it through a function and so find the latest
   * list.
   */
  private packets: readonly GuildRedPacketInfo[] = [];
  /**
   * True from an accepted tap until the packet's details have been answered.
   */
  private isOpening = false;

  override init(packets: readonly GuildRedPacketInfo[]): void {
    // Before the prefab, as initReceive already needs the sorted list.
    this.take(packets);
    this.loadUIPrefab('ui/guild/guild_red_packet', () => {
      fill(this, { btn_back: () => this.close(), btn_more: () => WndComPlayInfo.open(E_GamePlayInfo.GuildRedPacket) });
      this.initReceive();
      this.initSend();
    });
  }

  private take(packets: readonly GuildRedPacketInfo[]): void {
    this.packets = packets.toSorted(byChance);
    // Also true of an empty list, so the red point goes out when there are no packets at all.
    if (packets.every(isOver)) RedPointUtils.guildRedMap.remove(E_RedPointType.GuildRedPacketCanReceive);
  }

  private initReceive(): void {
    const box = this.need('receive_box');
    const { guildMgr } = MyServer.sdPlayer;
    const count = (): void =>
      fill(box, { limit_num: `${guildMgr.recvRedPacketCount}/${GuildConstant.RecvPacketMaxNum}`, get_num: guildMgr.recvDiamondCount });
    // The two counters change without a new list, so they are followed separately from load.
    follow(box, count, [GuildMgr, E_GuildMgr.RECV_RED_PACKET_COUNT, E_GuildMgr.RECV_DIAMOND_COUNT]);
    const draw = (cell: SceneNode, packet: GuildRedPacketInfo): void => this.showPacket(cell, packet);
    const cells = rows(box, 'scroll_view_root', 'packet_item', () => this.packets, draw, { cellDx: 14, cellDy: 14, paddingTop: 10 });
    // Asks for the list anew after a SENT or a red point. A failed request keeps the old packets,
    // and a closed window is left alone.
    const load = async (): Promise<void> => {
      const packets = await GuildBase.reqToGetGuildRedPacket();
      if (!packets || this.destroyed) return;
      this.take(packets);
      cells.show(this.packets);
      fill(box, { no_packet: !packets.length });
    };
    // The first list came with init, so no request is made at the opening.
    fill(box, { no_packet: !this.packets.length });
    IAsync.on(SENT, box, load);
    onNews(box, E_RedPointType.GuildRedPacketCanReceive, load);
  }

  private showPacket(cell: SceneNode, packet: GuildRedPacketInfo): void {
    // May be missing for a packet whose id left the table. The cell then shows a substitute name
    // without sender or icon, and a tap does nothing.
    const row = CDGuildRedPacket.getData(packet.configId);
    const isOpened = isOver(packet);
    fill(cell, { opened: isOpened, not_open: !isOpened, '': () => row && this.press(packet) });
    cell.opacity = isOpened ? 204 : 255;
    if (!row && isDev()) ApiUtils.logError(`红包信息配置错误或已被删除：${packet.configId}`);
    // The cell holds two boxes, one for each state; the visible one gets the texts.
    fill(NodeUtils.need(cell, isOpened ? 'opened' : 'not_open'), {
      packet_name: row?.name ?? '某人删id导致',
      sender: row ? nameOf(packet.pusherPlayerInfo) : '',
      diamond: orHide(row?.rewardDiamond),
      icon: !!row,
    });
  }

  /** One packet at a time. */
  private async press(packet: GuildRedPacketInfo): Promise<void> {
    // Settled before the requests, since it later tells a share got now from one got earlier.
    const isGrab = !isOver(packet);
    if (this.isOpening) return;
    // The daily limit stops grabbing alone; packets that are over can still be looked at.
    if (isGrab && MyServer.sdPlayer.guildMgr.recvRedPacketCount >= GuildConstant.RecvPacketMaxNum) {
      SuspendTip.add('今日抢红包次数已达上限');
      return;
    }
    // Set after the check of the limit, whose return would otherwise leave it on and block all
    // later taps.
    this.isOpening = true;
    if (isGrab) {
      await GuildBase.reqToRecvGuildRedPacket(packet._id);
      // The list is up to date when the player comes back to it.
      IAsync.dispatch(SENT);
    }
    // The packet itself knows best whether he got something: an answer may have been lost.
    const fresh = await GuildBase.reqToGetGuildRedPacketInfo(packet._id);
    // Released before looking at the answer, so that the next tap works even if none came.
    this.isOpening = false;
    // A grab that left the player in the log gives Receive, one that came too late CannotReceive.
    // Looking at a packet he took from before gives IsReceived, and at a full one without him
    // CannotReceive.
    if (fresh) WndGuildOpenPacket.open(fresh, GuildBase.isRedPacketReceived(fresh) ? (isGrab ? Receive : IsReceived) : CannotReceive);
  }

  private initSend(): void {
    const box = this.need('send_box');
    const { guildMgr } = MyServer.sdPlayer;
    const count = (): void => fill(box, { send_num: `${guildMgr.sendRedPacketCount}/${GuildConstant.SendPacketMaxNum}` });
    follow(box, count, [GuildMgr, E_GuildMgr.SEND_RED_PACKET_COUNT]);
    const draw = (cell: SceneNode, row: CDGuildRedPacket): void => this.showTask(cell, row);
    // A change of RED_PACKET reads packetTasks again: a packet just sent makes room for the next
    // of its group, or stays as sent if it was the last.
    rows(box, 'scroll_view_root', 'task_item', packetTasks, draw, {
      on: [[GuildMgr, E_GuildMgr.RED_PACKET]],
      panel: 'send_box',
      cellDy: 10,
      paddingTop: 8,
    });
  }

  private showTask(cell: SceneNode, row: CDGuildRedPacket): void {
    // Three cases: sent shows a label alone, not reached shows a label and the way to the task,
    // reached shows the button for sending. A progress of 5 with a target of 3 reads 3/3.
    const [sent, reached] = [isSent(row), isReached(row)];
    // The jump leads away from the guild, so the grounds behind this window are closed along with
    // it.
    const go = (): void =>
      jump(row.skip, [], () => {
        this.close();
        WndMgr.close(WndGuildMain);
      });
    fill(cell, {
      task_title: `${row.questTypeTxt}(${Math.min(progressOf(row), row.target)}/${row.target})`,
      diamond: row.rewardDiamond,
      not_finish: [sent || !reached, sent ? '已发放' : '未达成'],
      btn_check: [!sent && !reached, go],
      btn_send: [!sent && reached, () => this.send(row)],
    });
    // Once seen, it calls no more.
    const { checkRedList } = RedPointUtils;
    // Noted once per row, although the cell is drawn many times.
    if (!sent && reached && !checkRedList.includes(row)) checkRedList.push(row);
  }

  private async send({ id }: CDGuildRedPacket): Promise<void> {
    // Without a resting mark the window asks first, and its answer settles the promise.
    const isSure = seenMarks.sendPacket.isResting || (await new Promise<boolean>((answer) => WndGuildSendPacket.open(id, answer)));
    // Not sure means no request, and a request that failed means no SENT, so the list loads again
    // only after a real sending.
    if (isSure && (await GuildBase.reqToSendGuildRedPacket(id))) IAsync.dispatch(SENT);
  }
}
