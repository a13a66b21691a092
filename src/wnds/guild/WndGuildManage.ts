// The guild's officers appoint and remove members, and decide who may join.
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { escapeText, type SceneNode } from '../../engine';
import { E_GuildJob, E_RedPointType } from '../../shared/enums';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { nameOf } from '../kit/person';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { singly } from '../kit/unhurried';
import type { OtherPlayer } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { Event_Update_Guild_Info, GuildBase, type GuildMember } from './GuildBase';
import { E_GuildConfirmType, E_GuildManagePage } from './GuildEnum';
import { GuildItemUtils } from './GuildItemUtils';
import { GuildWnd } from './GuildWnd';
import { awayTime, byJob, renewing, showMember } from './members';
import { onNews } from './news';
import { WndGuildConfirm } from './WndGuildConfirm';

const { Manage, Apply } = E_GuildManagePage;
/**
 * Worked out at each call, so that it goes by the latest member count and not by that of the
 * window's opening.
 */
const isFull = (): boolean => {
  const { exp = 0, memberCount = 0 } = GuildBase.curGuildBaseInfo ?? {};
  return SDGuild.isFull(exp, memberCount);
};
const big = (value = 0): string => StringUtils.getBigNumberShow(value);

export class WndGuildManage extends GuildWnd {
  /**
   * Null until the member page is built, which may not happen for a player who sees applications
   * alone.
   */
  private members: ItemCells<GuildMember> | null = null;
  /**
   * Replaced by a new array and not changed in place; the rows and the empty flag both go by this
   * field.
   */
  private applicants: readonly OtherPlayer[] = [];
  /**
   * Keeps the empty flag from showing while the first request for applications is still under way.
   */
  private hasAsked = false;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_manage');
  }

  override initPrefabUI(): void {
    closable(this);
    const info = GuildBase.curGuildBaseInfo;
    if (!info) return;
    // Read once, at the opening. Who may not manage sees no member tab and starts on the
    // applications.
    const canManage = SDGuild.canManage(info.myJob);
    fill(this, { btn_1: canManage, empty_flag: false });
    follow(
      this,
      () => fill(this, { member_num: GuildItemUtils.getMembersText(GuildBase.curGuildBaseInfo ?? {}) }),
      Event_Update_Guild_Info,
    );
    const pages = [
      { key: Manage, button: 'btn_1', page: 'manage', build: (page: SceneNode) => this.initManage(page) },
      { key: Apply, button: 'btn_2', page: 'apply', build: (page: SceneNode) => this.initApply(page) },
    ];
    // Whichever page comes first clears it. Who starts on the applications and then turns to the
    // members therefore gets a fresh list at once.
    let isFirst = true;
    new Tabs<E_GuildManagePage>(this, pages, canManage ? Manage : Apply, (page) => {
      fill(this, { empty_flag: page === Apply && this.hasAsked && !this.applicants.length });
      // The first time it shows what is known.
      if (page === Manage && !isFirst) this.renew();
      isFirst = false;
    });
    RedPointUtils.setRedPoint(this.need('btn_2'), [[E_RedPointType.GuildNeedCheckApply]]);
  }

  // ---- members ----

  private initManage(page: SceneNode): void {
    // Starts with the members already known, without a request. toSorted leaves the shared list in
    // its own order.
    this.members = rows(
      page,
      'scroll_view_root',
      'member_item',
      () => GuildBase.curMemberList.toSorted(byJob),
      (cell, member) => this.showMember(cell, member),
      { cellDy: 10, paddingTop: 8, panel: 'main_box' },
    );
  }

  private async renew(): Promise<void> {
    // Callers come here after a request or a dialog, when the window may be gone; the same is
    // asked again below, after the wait for the answer.
    if (this.destroyed) return;
    const found = await renewing(this.need('manage'), GuildBase.reqToGetMemberList());
    if (!found || this.destroyed) return;
    // Reached only with an answer: a failed request leaves the old rows standing.
    this.members?.show(found.toSorted(byJob));
  }

  private showMember(cell: SceneNode, member: GuildMember): void {
    const { playerInfo, memberInfo, playerId } = member;
    const isMe = playerId === MyServer.sdPlayer.playerId;
    // The call goes to the imported function, not to this method of the same name, which would
    // need "this".
    showMember(cell, playerInfo, TimerUtils.getPassTimeDescSimple(awayTime(playerInfo)));
    GuildItemUtils.showGuildJobTag(NodeUtils.need(cell, 'job'), memberInfo.job);
    // The player's own row has neither button. Removal is further limited to jobs numbered from
    // VicePresident upwards.
    fill(cell, {
      power: big(playerInfo.power),
      contribution: big(memberInfo.contribution),
      btn_appoint: [!isMe, () => this.appoint(member)],
      btn_kick: [!isMe && memberInfo.job >= E_GuildJob.VicePresident, () => this.remove(member)],
    });
  }

  private appoint(target: GuildMember): void {
    // If no job comes back, the present one stands in for it, and the next line then takes that as
    // no change and sends nothing.
    WndGuildConfirm.open(E_GuildConfirmType.MemberAppointment, { target }, (isSure, job = target.memberInfo.job) => {
      if (!isSure || job === target.memberInfo.job) return;
      // Kept as a function because handing over the presidency asks a second time, while other
      // jobs are set straight away.
      const act = async (): Promise<void> => {
        const isDone = await GuildBase.reqToGuildAppoint(target.playerId, job);
        // Who hands over his job sees less from now on.
        if (isDone && job === E_GuildJob.President) this.close();
        else this.renew();
      };
      const text = `确定要将会长之位转让给${escapeText(nameOf(target.playerInfo))}吗？转让后你将成为普通成员。`;
      if (job === E_GuildJob.President) WndConfirmDialog.open('转让会长', text, (yes) => yes && act());
      else act();
    });
  }

  private remove({ playerId, playerInfo }: GuildMember): void {
    const act = async (isSure: boolean): Promise<void> => {
      if (!isSure) return;
      // Another member lies, or comes, under the finger: nobody may ask about him.
      blockFirstTaps(this);
      // The answer is not looked at, as the list is fetched again in either case.
      await GuildBase.reqToGuildRemoveMember(playerId);
      // He may have left by himself.
      await this.renew();
      // Once more, since the rows have moved only now, with the new list.
      if (!this.destroyed) blockFirstTaps(this);
    };
    // While the mark is resting the question is left out and the removal goes ahead as if
    // confirmed.
    if (seenMarks.removeMember.isResting) act(true);
    else WndGuildConfirm.open(E_GuildConfirmType.KickOutMember, { playerName: nameOf(playerInfo) }, act);
  }

  // ---- applications ----

  private async initApply(page: SceneNode): Promise<void> {
    // One guard for the whole page, shared by both buttons of all rows: a tap that it turns down
    // ends before anything is sent or taken off the list.
    const isSingle = singly();
    const draw = (cell: SceneNode, player: OtherPlayer): void => {
      showMember(cell, player);
      const decide = (agree: boolean): void => {
        if (!isSingle()) return;
        // A full guild stops only the acceptance; refusing still works, and the applicant stays in
        // the list.
        if (agree && isFull()) {
          SuspendTip.add('俱乐部成员已满');
          return;
        }
        // Not waited for: the row disappears at once, whatever the answer will be.
        GuildBase.reqToCheckGuildApply(player.playerId, agree);
        // Compares the objects themselves, so exactly the row that was tapped goes. Of three
        // applicants two remain; after the last one show raises the empty flag and takes the red
        // point away.
        this.applicants = this.applicants.filter((one) => one !== player);
        show();
      };
      fill(cell, { power: big(player.power), btn_agree: () => decide(true), btn_refuse: () => decide(false) });
    };
    const cells = rows(page, 'scroll_view_root', 'apply_item', () => this.applicants, draw, {
      cellDy: 10,
      paddingTop: 8,
      panel: 'main_box',
    });
    // Called after each change of applicants, as the rows do not notice a new array by themselves.
    const show = (): void => {
      cells.show(this.applicants);
      // The flag belongs to the window and not to this page, so an answer that comes while the
      // members are shown must not raise it.
      fill(this, { empty_flag: page.active && !this.applicants.length });
      if (!this.applicants.length) RedPointUtils.guildRedMap.remove(E_RedPointType.GuildNeedCheckApply);
    };
    const load = async (): Promise<void> => {
      const found = await renewing(page, GuildBase.reqToGetGuildApply());
      if (this.destroyed) return;
      // From now on the tab callback may raise the empty flag when the player comes back to this
      // page.
      this.hasAsked = true;
      this.applicants = found ?? [];
      show();
    };
    // Registered before the first load, so an application that comes in during the request brings
    // another load.
    onNews(page, E_RedPointType.GuildNeedCheckApply, load);
    await load();
  }
}
