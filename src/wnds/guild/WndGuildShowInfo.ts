// For players without a guild: guilds to join, and the founding of a new one.
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { E_GuildMgr, GuildMgr } from '../../data/struct/guild';
import { EditBox, type SceneNode, ScrollView } from '../../engine';
import { E_AsyncEvent, E_GuildFlagType, E_ResId } from '../../shared/enums';
import { CEGuildFlag } from '../../shared/excel_extend';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { showNeed } from '../kit/amounts';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { oneAtATime } from '../utils/oneAtATime';
import { GuildBase, type GuildRecommendInfo } from './GuildBase';
import { E_GuildShowInfo } from './GuildEnum';
import { GuildForm, passed } from './GuildForm';
import { GuildItemUtils } from './GuildItemUtils';
import { WndGuildMain } from './WndGuildMain';

const NOBODY = '还没有俱乐部，快去创建本服第一个俱乐部吧！';
const NOT_FOUND = '未找到符合搜索条件的俱乐部';

export class WndGuildShowInfo extends PrefabUIWnd {
  override fullScreen = true;
  private guildList: readonly GuildRecommendInfo[] = [];
  /** Those to which the player has applied since the list came. */
  private readonly applied = new Set<string>();
  /**
   * Set when the recommend page is built. apply() and showList() rely on it, and both are reached
   * only through the controls of that page.
   */
  private cells!: ItemCells<GuildRecommendInfo>;

  override init(guildList: readonly GuildRecommendInfo[], page = E_GuildShowInfo.RecommendGuild): void {
    this.guildList = guildList;
    this.loadUIPrefab('ui/guild/guild_show_info', () => {
      fill(this, { btn_back: () => this.close() });
      const { RecommendGuild, CreateGuild } = E_GuildShowInfo;
      const pages = [
        { key: RecommendGuild, button: 'tab_1', page: 'recommend_guild', build: (root: SceneNode) => this.initRecommendGuild(root) },
        { key: CreateGuild, button: 'tab_2', page: 'create_guild', build: (root: SceneNode) => this.initCreateGuild(root) },
      ];
      new Tabs<E_GuildShowInfo>(this, pages, page);
    });
    // He is taken in at once, founds a guild, or an officer agrees while he is still looking.
    onChange(this, () => this.enter(), [GuildMgr, E_GuildMgr.GUILD_ID]);
  }

  // ---- joining ----

  private initRecommendGuild(page: SceneNode): void {
    const box = NodeUtils.need(page, 'guild_name_search', EditBox);
    const draw = (cell: SceneNode, guild: GuildRecommendInfo): void => this.showGuild(cell, guild);
    // The rows get their guilds through a function at first; later lists are handed straight to
    // cells.show() by showList().
    this.cells = rows(page, 'scroll_view_root', 'guild_box', () => this.guildList, draw, { cellDy: 12, paddingTop: 8, panel: 'list_bg' });
    fill(page, {
      no_guild_tip: !this.guildList.length,
      btn_refresh: () => this.refresh(),
      btn_search: () => this.search(box),
    });
    box.onEnter(() => this.search(box));
    // Holds the text as of the last event, so that only the step from some text to none brings the
    // recommended guilds back. From "ab" to "" refreshes; an event on a field that was empty
    // already asks for nothing.
    let before = box.text;
    box.events.push(() => {
      if (!box.text && before) this.refresh();
      before = box.text;
    });
  }

  private showGuild(cell: SceneNode, guild: GuildRecommendInfo): void {
    // The list is as old as its request, so an application made since then counts as well. Either
    // source hides the button and shows the mark instead.
    const isApplying = guild.isApplying || this.applied.has(guild._id);
    fill(cell, {
      guild_name: guild.name,
      condition: GuildItemUtils.getRuleText(guild, '直接加入'),
      level: GuildItemUtils.getLevelText(guild.exp),
      member_num: GuildItemUtils.getMembersText(guild),
      in_apply: isApplying,
      btn_apply: [!isApplying, () => this.apply(guild)],
    });
    GuildItemUtils.showFlagOf(NodeUtils.need(cell, 'guild_flag'), guild);
    GuildItemUtils.showTags(NodeUtils.need(cell, 'tag_layout'), NodeUtils.need(cell, 'guild_tag'), guild.tagArr);
  }

  private async apply({ _id }: GuildRecommendInfo): Promise<void> {
    // The waiting time is checked before anything is sent. After the answer the window may be
    // gone, or the player may be in a guild already because this one takes members at once; then
    // enter() takes over, and marking the row as pending would be wrong.
    if (mustWait() || !(await GuildBase.reqToApplyGuild(_id)) || this.destroyed || GuildBase.guildId) return;
    this.applied.add(_id);
    this.cells.show();
  }

  private enter(): void {
    // The id can also change to an empty one, and then there is no guild window to go to.
    if (!GuildBase.guildId) return;
    WndGuildMain.open();
    this.close();
  }

  private async refresh(): Promise<void> {
    const guilds = await GuildBase.reqToGetRecommendGuild();
    // Without an answer the old list stays. An empty list is an answer too: it clears the rows and
    // shows the tip about founding the first guild.
    if (guilds && !this.destroyed) this.showList(guilds, NOBODY);
  }

  private async search({ text }: EditBox): Promise<void> {
    // A name of nothing but blanks counts as empty and gets a tip instead of a request.
    const name = text.trim();
    if (!name) {
      SuspendTip.add('请输入需要查找的俱乐部名称');
      return;
    }
    const guilds = await GuildBase.reqToSearchGuild(name);
    // A failed search keeps the rows that are there, while a search without a match empties them,
    // with a short tip on top of the lasting text.
    if (!guilds || this.destroyed) return;
    if (!guilds.length) SuspendTip.add(NOT_FOUND);
    this.showList(guilds, NOT_FOUND);
  }

  private showList(guilds: readonly GuildRecommendInfo[], none: string): void {
    // The marks belong to the list before; the new one brings its own isApplying. They have to go
    // before the rows are drawn, since showGuild() reads them.
    this.applied.clear();
    this.cells.show(guilds);
    // Another list starts at its top, however far the player had scrolled in the last one.
    this.need('recommend_guild/scroll_view_root', ScrollView).jumpTo(0, 0);
    fill(this, { no_guild_tip: !guilds.length, tip_text: none });
  }

  // ---- founding ----

  private initCreateGuild(page: SceneNode): void {
    // The order of the types must match the order of the three names on the left. Each part starts
    // with the first key of its type, or with 0 if the type has none.
    const [iconShape, iconImg, iconColor] = [E_GuildFlagType.Shape, E_GuildFlagType.Icon, E_GuildFlagType.Color].map(
      (type) => CEGuildFlag.flagTypeMap.get(type)?.getKeys()[0] ?? 0,
    );
    // What the form starts with: no notice, no tags, and a guild that anyone may join at once from
    // level 0.
    const look = { notice: '', iconShape, iconImg, iconColor, isNeedApproval: false, joinNeedLevel: 0, tagArr: [] };
    const form = new GuildForm(NodeUtils.need(page, 'guild_form'), look, { free: '无需审核', from: '级以上直接加入' });
    const { CreateGuildCost, CreateGuildLevel } = GuildConstant;
    const showPrice = (): void => {
      showNeed(NodeUtils.need(page, 'price'), MyServer.sdPlayer.getRes(E_ResId.Diamond), CreateGuildCost, `${CreateGuildCost}`);
      fill(page, {
        need_level: [SDPlayer.getPlayerLevel(MyServer.sdPlayer) < CreateGuildLevel, `馆长等级达到${CreateGuildLevel}级可创建`],
      });
    };
    // Drawn again with each change of resources, so that the price compares with the diamonds the
    // player has now.
    follow(page, showPrice, E_AsyncEvent.PlayerResUpdate);
    fill(page, { btn_create: oneAtATime(() => this.create(form, NodeUtils.need(page, 'name_edit', EditBox))) });
  }

  private async create(form: GuildForm, { text, placeholder }: EditBox): Promise<void> {
    const { CreateGuildLevel } = GuildConstant;
    // The checks that need no waiting come first, and the first that fails speaks alone. Only then
    // is the name examined, and the form is read only if the name has passed, so a bad name never
    // gets as far as the rest. Nothing is opened here on success: the new guild id sets off
    // enter(), which shows the guild and closes this window.
    if (!text.trim()) SuspendTip.add(placeholder);
    else if (SDPlayer.getPlayerLevel(MyServer.sdPlayer) < CreateGuildLevel)
      SuspendTip.add(`馆长等级达到${CreateGuildLevel}级才能创建俱乐部`);
    else if (!mustWait()) {
      const name = await passed(text.trim(), '名称');
      const look = name && (await form.read());
      if (look) await GuildBase.reqToCreateGuild(name, look);
    }
  }
}

/** Whoever has left a club a short while ago is told when he can have another. */
function mustWait(): boolean {
  // A wait of 0 means that the player is free to join. Otherwise the tip is shown right here, so
  // callers just stop when this returns true and need not say anything themselves.
  const ms = SDGuild.getRejoinWait(MyServer.sdPlayer);
  if (ms) SuspendTip.add(`刚退出俱乐部，${TimerUtils.getTimeDesc(ms, 1)}后才能再加入`);
  return ms > 0;
}
