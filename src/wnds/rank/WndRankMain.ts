// The server's best, ranking by ranking: three of them on a podium, the others in a list, and the player himself.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode, TextLabel } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { nameOf, showPerson } from '../kit/person';
import { ask } from '../kit/requests';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { RedPointUtils } from '../utils/RedPointUtils';
import { groups, type Ranking } from './rankings';
import { WndRankReward } from './WndRankReward';

type Answer = GameReply<'rank/GetRankList'>;
type Entry = NonNullable<Answer['myRank']>;

const PODIUM = 3;
const LIGHT = new Color(0xff, 0xff, 0xea);
const DARK = new Color(0x51, 0x28, 0x11);
const place = ({ rank }: Entry): string => (rank > 0 ? `${rank}` : '未上榜');

export class WndRankMain extends PrefabUIWnd {
  override fullScreen = true;
  private ranking: Ranking = groups[0].rankings[0];
  /** The first answer for each ranking is what the player sees until he closes the window. */
  private readonly answers = new Map<Ranking, Answer>();

  override init(): void {
    this.loadUIPrefab('ui/rank/rank_main');
  }

  override initPrefabUI(): void {
    GameItemUtils.initBg(this.need('roll_bg'), null, 0xe0a86a, 0xd49a5a);
    this.click('btn_back', () => this.close());
    this.click('btn_reward', () => WndRankReward.open());
    RedPointUtils.setRedPoint(this.need('btn_reward'), [[E_RedPointType.RankRewardCanReceive]]);
    const tabs = groups.map(({ rankings }, i) => ({ key: i, button: `tab_${rankings[0].kind}` }));
    new Tabs(this.need('bottom_tab'), tabs, 0, (i) => {
      fill(this, { show_text: groups[i].title, top_tab: groups[i].rankings.length > 1 });
      this.show(groups[i].rankings[0]);
    });
  }

  /** Asks again whenever the ranking is turned to. */
  private async show(ranking: Ranking): Promise<void> {
    this.ranking = ranking;
    this.showSubTabs();
    this.draw();
    const answer = await ask('rank/GetRankList', { type: ranking.kind });
    if (!answer || this.answers.has(ranking) || this.destroyed) return;
    this.answers.set(ranking, answer);
    if (ranking === this.ranking) this.draw();
  }

  private showSubTabs(): void {
    const siblings = groups.find(({ rankings }) => rankings.includes(this.ranking))?.rankings ?? [];
    copies(this.need('tab_list'), this.need('tab'), siblings, (tab, one) => {
      const isShown = one === this.ranking;
      fill(tab, { clicked: isShown, tab_name: one.tab, '': () => one !== this.ranking && this.show(one) });
      const label = NodeUtils.need(tab, 'tab_name', TextLabel);
      label.node.color = isShown ? LIGHT : DARK;
      label.outline = isShown ? { width: 2, color: DARK } : null;
    });
  }

  private draw(): void {
    const { ranking } = this;
    const answer = this.answers.get(ranking);
    const list = answer?.rankList ?? [];
    fill(this, { top_three_box: !!answer, rank_show: this.answers.size > 0, root_bg: !!answer });
    if (!answer) return;
    for (const [i, box] of this.need('top_three_box').children.entries()) this.showWinner(box, list[i]);
    const draw = (row: SceneNode, entry: Entry): void => {
      const { player, score } = entry;
      if (player) showPerson(row, player);
      fill(row, { rank_place: place(entry), num: ranking.text(score), icon: ranking.icon() });
    };
    rows(this.need('root_bg'), 'scroll_view_root', 'board_normal', () => list.slice(PODIUM), draw, { cellDy: 8 });
    this.showMe(answer.myRank);
  }

  private showWinner(box: SceneNode, entry: Entry | undefined): void {
    const { player, score = 0 } = entry ?? {};
    const stars = NodeUtils.need(box, 'star_box');
    for (const part of ['info_layout', 'skeleton_box', 'value_box', 'star_box']) fill(box, { [part]: !!player });
    ITimer.clearAll(stars);
    showFigure(NodeUtils.need(box, 'skeleton_box'), player ? GameIconUtils.getPlayerSkeletonUrl(player.playerSkin || 1) : null, {
      action: 'Idle',
    });
    if (player) {
      showPerson(box, player);
      fill(NodeUtils.need(box, 'value_box'), { icon: this.ranking.icon(), num: this.ranking.text(score) });
      GameItemUtils.showBlinkStar(NodeUtils.need(box, 'star'), stars);
    } else fill(box, { name: '虚位以待' });
  }

  private showMe(entry: Entry | undefined): void {
    const me = MyServer.sdPlayer;
    const row = this.need('board_me');
    if (entry?.player) GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(row, 'head'), entry.player, false);
    GameItemUtils.showPlayerTitle(NodeUtils.need(row, 'title'), SDPlayer.getUseTitle(me));
    fill(row, {
      ...{ rank_place: entry ? place(entry) : '未上榜', player_name: nameOf(me.playerInfo) },
      ...{ num: this.ranking.text(entry?.score ?? 0), icon: this.ranking.icon() },
    });
  }
}

WndMgr.register(WndRankMain, E_WndPriority.Normal);
