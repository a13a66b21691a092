// The guild's members, and what it is like.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import { E_GamePlayInfo, E_RedPointType } from '../../shared/enums';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { WndComPlayInfo } from '../com/WndComPlayInfo';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { oneAtATime } from '../utils/oneAtATime';
import { RedPointUtils } from '../utils/RedPointUtils';
import { Event_Update_Guild_Info, GuildBase, type GuildBaseInfo } from './GuildBase';
import { E_GuildConfirmType, E_GuildMemberInfo } from './GuildEnum';
import { GuildItemUtils } from './GuildItemUtils';
import { GuildWnd } from './GuildWnd';
import { byJob, renewing, showMember } from './members';
import { WndGuildChangeInfo } from './WndGuildChangeInfo';
import { WndGuildConfirm } from './WndGuildConfirm';
import { WndGuildLog } from './WndGuildLog';
import { WndGuildManage } from './WndGuildManage';

/**
 * The keys of the two tabs, used both for building the pages and for telling which one was opened.
 */
const { MemberInfo, LeagueInfo } = E_GuildMemberInfo;

/** Draws now and whenever something new is known of the guild. */
const followGuild = (page: SceneNode, draw: (info: GuildBaseInfo) => unknown): void =>
  follow(page, () => GuildBase.curGuildBaseInfo && draw(GuildBase.curGuildBaseInfo), Event_Update_Guild_Info);

/**
 * Both pages redraw from the shared guild info whenever it changes, while the member list is
 * fetched on its own each time its page is opened.
 */
export class WndGuildMemberInfo extends GuildWnd {
  override fullScreen = true;
  /** Puts the member page up to date; there once that page was built. */
  private renew: ((isShown: boolean) => unknown) | null = null;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_member_info');
  }

  override initPrefabUI(): void {
    fill(this, { btn_back: () => this.close() });
    // Becomes the isShown argument of renew: true for the opening, false for each return from the
    // other page.
    let isFirst = true;
    const pages = [
      { key: MemberInfo, button: 'tab_1', page: 'member_info', build: (page: SceneNode) => this.initMembers(page) },
      { key: LeagueInfo, button: 'tab_2', page: 'league_info', build: (page: SceneNode) => this.initGuild(page) },
    ];
    // The member page shows what is known at first; somebody may have come or gone since.
    new Tabs<E_GuildMemberInfo>(this, pages, MemberInfo, (key) => {
      // At the opening the list is brought up to date quietly, with the known rows in place; on a
      // return the summary and the list go through renewing while they wait. Before the page is
      // built there is nothing to call.
      if (key === MemberInfo) this.renew?.(isFirst);
      isFirst = false;
    });
    // The same mark sits on btn_arrange within that page, so it leads the player from the tab to
    // the button.
    RedPointUtils.setRedPoint(this.need('tab_2'), [[E_RedPointType.GuildNeedCheckApply]]);
  }

  private initMembers(page: SceneNode): void {
    const summary = NodeUtils.need(page, 'guild_info');
    // This is how new guild info reaches the summary: renew asks for it but does not use the
    // answer itself.
    followGuild(page, (info) => showSummary(summary, info));
    // Wrapped in oneAtATime below, so that impatient taps do not open several logs. Without an
    // answer no window opens.
    const openLog = async (): Promise<void> => {
      const log = await GuildBase.reqToGetGuildLog();
      if (log) WndGuildLog.open(log);
    };
    fill(page, { btn_log: oneAtATime(openLog) });
    // Starts from the members already known, in a sorted copy; renew later hands fresh ones to the
    // same rows.
    const members = rows(
      page,
      'scroll_view_root',
      'member_item',
      () => GuildBase.curMemberList.toSorted(byJob),
      (cell, { playerInfo, memberInfo }) => {
        showMember(cell, playerInfo);
        GuildItemUtils.showGuildJobTag(NodeUtils.need(cell, 'job'), memberInfo.job);
        fill(cell, { contribution: memberInfo.contribution });
      },
      { cellDy: 10, paddingTop: 8, panel: 'list_bg' },
    );
    const list = NodeUtils.need(page, 'scroll_view_root');
    // Set at the end of the building, because it needs the rows and the list node made above.
    this.renew = async (isShown) => {
      // Both requests start here together, so neither waits for the other.
      const [info, all] = [GuildBase.reqToGetGuildInfo(), GuildBase.reqToGetMemberList()];
      // Deliberately not awaited: the summary and the list finish their waiting independently.
      if (!isShown) renewing(summary, info);
      const found = await (isShown ? all : renewing(list, all));
      // The window may have been closed during the request, and without an answer the old rows
      // stay.
      if (found && !this.destroyed) members.show(found.toSorted(byJob));
    };
  }

  private initGuild(page: SceneNode): void {
    // Runs again with each change of the info, so the two buttons for officers come and go with
    // the player's job while the window is open.
    const draw = (info: GuildBaseInfo): void => {
      showSummary(page, info);
      GuildItemUtils.showTags(NodeUtils.need(page, 'tag_list'), NodeUtils.need(page, 'guild_tag'), info.tagArr);
      fill(page, {
        'notice/content': info.notice,
        join_rule: GuildItemUtils.getRuleText(info, '无限制'),
        btn_arrange: [SDGuild.canReview(info.myJob), () => WndGuildManage.open()],
        btn_rewrite: [SDGuild.canManage(info.myJob), () => WndGuildChangeInfo.open()],
      });
    };
    followGuild(page, draw);
    // A refusal in the dialog sends nothing. Closing the window after leaving is not done here.
    const quit = (isSure: boolean): unknown => isSure && GuildBase.reqToQuitGuild();
    // These do not depend on the guild info and are therefore set once, outside draw.
    fill(page, {
      btn_more: () => WndComPlayInfo.open(E_GamePlayInfo.GuildInfo),
      btn_quit: () => WndGuildConfirm.open(E_GuildConfirmType.QuitGuild, null, quit),
    });
    RedPointUtils.setRedPoint(NodeUtils.need(page, 'btn_arrange'), [[E_RedPointType.GuildNeedCheckApply]]);
  }
}

/**
 * Serves the summary box of the member page and the whole guild page alike, so both need nodes of
 * the same names: area_flag, guild_name and level among them.
 */
function showSummary(box: SceneNode, info: GuildBaseInfo): void {
  GuildItemUtils.showFlagOf(NodeUtils.need(box, 'area_flag'), info);
  GuildItemUtils.showExp(box, info.exp);
  fill(box, {
    guild_name: info.name,
    level: GuildItemUtils.getLevelText(info.exp),
    'member_num?': GuildItemUtils.getMembersText(info),
  });
}
