// The server's best, ranking by ranking: three of them on a podium, the others in a list, and the player himself.
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode, TextLabel } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill, orHide } from '../kit/fill';
import { nameOf, showPerson } from '../kit/person';
import { lookUp } from '../kit/requests';
import { Tabs } from '../kit/Tabs';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { groups, type Ranking } from './rankings';
import { WndRankReward } from './WndRankReward';

/**
 * One line of a ranking, in the form the server gives the player's own.
 */
type Entry = NonNullable<GameReply<'rank/GetRankList'>['myRank']>;

/**
 * Places shown on the podium; the list starts with the entry after them.
 */
const PODIUM = 3;
const LIGHT = new Color(0xff, 0xff, 0xea);
const DARK = new Color(0x51, 0x28, 0x11);
/** The picture of the first title is empty. */
const NO_TITLE = 1;
/** Where the head on the podium stands beside a title, and the name in a row above one. */
const BESIDE_TITLE = -62;
const ABOVE_TITLE = 20;
/**
 * A missing title takes the default and counts as none, just as 1 does; 2 is the first that shows.
 */
const hasTitle = (title = NO_TITLE): boolean => title > NO_TITLE;
/**
 * Rank 0 and a missing entry both read as not ranked.
 */
const place = (entry?: Entry): string => `${entry?.rank || '未上榜'}`;

/** What the first answer for a ranking has built. It is what the player sees until he closes the window. */
interface View {
  readonly nodes: readonly SceneNode[];
  readonly myRank: Entry | undefined;
  /** What stands in an empty list. */
  readonly hint: string | null;
}

/**
 * Turning to a ranking sets the current one, shows what is already built for it and asks the
 * server. The first answer builds a podium and a list, which are kept in views and from then on
 * just switched on or off.
 */
export class WndRankMain extends PrefabUIWnd {
  override fullScreen = true;
  private ranking: Ranking = groups[0].rankings[0];
  /**
   * Keyed by the object itself, which works because the rankings are constants made once in
   * rankings.ts. A copied ranking would not find its view.
   */
  private readonly views = new Map<Ranking, View>();

  override init(): void {
    this.loadUIPrefab('ui/rank/rank_main');
  }

  /**
   * The tabs come last: their callback leads to updateRank, which relies on the templates hidden
   * here.
   */
  override initPrefabUI(): void {
    GameItemUtils.initBg(this.need('roll_bg'), null, 0xe0a86a, 0xd49a5a);
    // The podium and the list are templates and stay hidden; their copies are switched on instead.
    // The box rank_show waits for the first answer.
    fill(this, { top_three_box: false, rank_show: false, scroll_view_root: false });
    this.click('btn_back', () => this.close());
    RedPointUtils.setRedPoint(
      this.click('btn_reward', () => WndRankReward.open()),
      [[E_RedPointType.RankRewardCanReceive]],
    );
    this.initBottomTab();
  }

  private initBottomTab(): void {
    // Buttons are found by the kind of the group's first ranking, so reordering a group's rankings
    // also changes which button is looked for.
    const tabs = groups.map(({ rankings }, i) => ({ key: i, button: `tab_${rankings[0].kind}` }));
    new Tabs(this.need('bottom_tab'), tabs, 0, (i) => {
      // A group with a single ranking, such as the chapters, hides the upper tabs.
      fill(this, { show_text: groups[i].title, top_tab: groups[i].rankings.length > 1 });
      this.updateRank(groups[i].rankings[0]);
    });
  }

  private initTopTab(): void {
    // The group is found again by looking for the ranking in it, so the current group needs no
    // field of its own.
    const siblings = groups.find(({ rankings }) => rankings.includes(this.ranking))?.rankings ?? [];
    copies(this.need('tab_list'), this.need('tab'), siblings, (tab, one) => {
      const isShown = one === this.ranking;
      // Drawn anew on each change to move the highlight. A tap on the tab already shown does
      // nothing and asks for nothing.
      fill(tab, { clicked: isShown, tab_name: one.tab, '': () => one !== this.ranking && this.updateRank(one) });
      const label = NodeUtils.need(tab, 'tab_name', TextLabel);
      label.node.color = isShown ? LIGHT : DARK;
      label.outline = isShown ? { width: 2, color: DARK } : null;
    });
  }

  /** Asks again whenever the ranking is turned to. */
  private async updateRank(ranking: Ranking): Promise<void> {
    // Set before the request, so tabs and view change at once. The code after the wait uses the
    // parameter, because the player may have turned to another ranking by then.
    this.ranking = ranking;
    this.initTopTab();
    this.showView();
    const answer = await lookUp('rank/GetRankList', { type: ranking.kind });
    // A later answer for the same ranking is dropped, and so is one that arrives after the window
    // was destroyed.
    if (!answer || this.views.has(ranking) || this.destroyed) return;
    const { rankList = [], myRank } = answer;
    fill(this, { rank_show: true });
    // With up to three entries this is empty. The hint then says that the later places are free,
    // or, with no entries, that nobody is ranked yet.
    const others = rankList.slice(PODIUM);
    // Built before views.set, so both copies take the same number from views.size.
    const nodes = [this.initTopThree(ranking, rankList), this.initRankShow(ranking, others)];
    const hint = others.length ? null : rankList.length ? '后面的名次还空着' : '还没有人上榜';
    // Stored first, as showView reads from the map. If another ranking is shown by now, that call
    // hides the new nodes at once.
    this.views.set(ranking, { nodes, myRank, hint });
    this.showView();
  }

  /** The own row keeps what it shows until there is an answer. */
  private showView(): void {
    fill(this, { nobody: orHide(this.views.get(this.ranking)?.hint) });
    // Goes through the views of all rankings, so the nodes of the one just left are switched off
    // as well. Without a view for the current ranking, the page is empty until the answer.
    for (const [ranking, { nodes, myRank }] of this.views) {
      for (const node of nodes) node.active = ranking === this.ranking;
      if (ranking === this.ranking) showMe(this.need('board_me'), ranking, myRank);
    }
  }

  /** A copy where the template stands. */
  private copy(name: string): SceneNode {
    const template = this.need(name);
    const node = NodeUtils.instantiate(template);
    // The number sets the copy apart from its template, which later calls look up again under the
    // plain name. The first ranking gets top_three_box_0.
    node.name = `${name}_${this.views.size}`;
    node.active = true;
    template.parent?.addChild(node);
    // Done after addChild, since alignment depends on the parent.
    NodeUtils.updateAlignment(node);
    return node;
  }

  private initTopThree(ranking: Ranking, entries: readonly Entry[]): SceneNode {
    const podium = this.copy('top_three_box');
    // Child i takes entry i, so the boxes in the prefab must stand in the order of the places.
    // With two entries the third box gets undefined and shows a free place.
    for (const [i, box] of podium.children.entries()) showWinner(box, ranking, entries[i]);
    return podium;
  }

  private initRankShow(ranking: Ranking, entries: readonly Entry[]): SceneNode {
    const list = this.copy('scroll_view_root');
    const draw = (row: SceneNode, entry: Entry): void => {
      if (entry.player) showPerson(row, entry.player);
      // The height is set with and without a title, so drawing a row for somebody else does not
      // leave the old one behind.
      NodeUtils.need(row, 'name').y = hasTitle(entry.player?.title) ? ABOVE_TITLE : 0;
      fill(row, { rank_place: place(entry) });
      showScore(row, ranking, entry);
    };
    ScrollViewUtils.showItems(list, this.need('root_bg/board_normal'), entries, draw, { cellDy: 8 });
    return list;
  }
}

/**
 * Icon and wording come from the ranking; a missing entry counts as a score of 0.
 */
const showScore = (box: SceneNode, { icon, text }: Ranking, entry?: Entry): void =>
  fill(box, { icon: icon(), num: text(entry?.score ?? 0) });

function showWinner(box: SceneNode, ranking: Ranking, entry: Entry | undefined): void {
  const player = entry?.player;
  // A free place hides the parts that need a player and keeps just the box with its placeholder
  // name.
  for (const part of ['info_layout', 'skeleton_box', 'value_box', 'star_box']) fill(box, { [part]: !!player });
  if (!player) {
    fill(box, { name: '虚位以待' });
    return;
  }
  showPerson(box, player);
  NodeUtils.need(box, 'info_layout/head').x = hasTitle(player.title) ? BESIDE_TITLE : 0;
  // A missing skin, or skin 0, is drawn as skin 1.
  showFigure(NodeUtils.need(box, 'skeleton_box'), GameIconUtils.getPlayerSkeletonUrl(player.playerSkin || 1), { action: 'Idle' });
  showScore(NodeUtils.need(box, 'value_box'), ranking, entry);
  GameItemUtils.showBlinkStar(NodeUtils.need(box, 'star'), NodeUtils.need(box, 'star_box'));
}

/**
 * Rank and score come from the server's entry, name and title from the local player data, so these
 * two are right without an entry. The head prefers the entry's player and falls back on local
 * data.
 */
function showMe(row: SceneNode, ranking: Ranking, entry: Entry | undefined): void {
  const me = MyServer.sdPlayer;
  GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(row, 'head'), entry?.player ?? SDPlayer.playerDataToPlayerInfo(me), false);
  const title = SDPlayer.getUseTitle(me);
  GameItemUtils.showPlayerTitle(NodeUtils.need(row, 'title'), title);
  NodeUtils.need(row, 'player_name').y = hasTitle(title) ? ABOVE_TITLE : 0;
  fill(row, { rank_place: place(entry), player_name: nameOf(me.playerInfo) });
  showScore(row, ranking, entry);
}
