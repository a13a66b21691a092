// The roster: everybody who can be recruited. Stars of the player's heroes bring points, and points bring chests.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDHeroBase, CDHeroRosterPoint } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_Hero, E_HeroMgr, Hero, HeroMgr } from '../../data/struct';
import { animate, Color, type SceneNode, stopMotions } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import { CEHeroRoster } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { flyTokens } from '../kit/tokens';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { campTabs } from './campTabs';
import { WndHeroUpgradeMain } from './WndHeroUpgradeMain';

const FIRST_STAR = 5;
const TOKEN = 'images/uis/hero/hero_share_level/collect_point';
const CHEST = 'images/common/embellish/baoxiang';
const BAR_SECONDS = 0.618;
const UNKNOWN = { tint: new Color(120, 110, 130), opacity: 150 };

/** Owned heroes first, the best of each kind before the others. */
export function getRosterHeroList(camp: number): CDHeroBase[] {
  // A camp of 0 passes every hero. The filter yields a new array, so sorting it in place leaves
  // the table's own list alone.
  const { heroMgr } = MyServer.sdPlayer;
  // A hero the player lacks counts as star 0, so "stars above 0" doubles as the test for ownership
  // in the sort, which then goes by score, then stars, and last by the lower id to settle ties.
  const stars = (id: number): number => heroMgr.getHero(id)?.starLevel ?? 0;
  return CDHeroBase.dataMap
    .getValues()
    .filter((row) => !camp || row.camp === camp)
    .sort((a, b) => Number(stars(b.id) > 0) - Number(stars(a.id) > 0) || b.score - a.score || stars(b.id) - stars(a.id) || a.id - b.id);
}

/** The star whose points the hero offers, and whether they can be had now. */
export function offeredPoints(hero: Pick<Hero, 'starLevel' | 'receivedIntegralLevel'> | null): { star: number; canClaim: boolean } {
  // Without a hero both numbers fall to 0, so nothing can be claimed.
  const { starLevel = 0, receivedIntegralLevel: claimed = 0 } = hero ?? {};
  const canClaim = starLevel > claimed;
  // Stars are claimed one at a time, starting at FIRST_STAR. Star 7 with 0 claimed offers 5; with
  // 5 claimed it offers 6; with 7 claimed it stays at 7 and canClaim is false. A hero not owned
  // shows 5, also not claimable.
  return { star: !hero || (canClaim && !claimed) ? FIRST_STAR : canClaim ? claimed + 1 : starLevel, canClaim };
}

const getHeroReceivePoint = (): number =>
  MyServer.sdPlayer.heroMgr.getHeroKeys().reduce((sum, id) => sum + SDHero.calculateHeroRosterPoint(MyServer.sdPlayer, id), 0);

export class RosterPage {
  /** Where the player has claimed last. */
  private collectPoint: SceneNode | null = null;
  /**
   * Points as last drawn. They start at the present sum, so a first drawing with the same sum sets
   * the bar without any motion.
   */
  private points = getHeroReceivePoint();
  private level = MyServer.sdPlayer.heroMgr.integralLevel;
  /**
   * Written only by showChest and read at the moment of a tap, so while new points are still on
   * their way the chest answers by its former state.
   */
  private canOpenChest = false;

  constructor(private readonly page: SceneNode) {
    this.initRosterShow();
    follow(this.need('collect_num_box'), () => this.initCollectNum(), [HeroMgr, E_HeroMgr.HERO]);
    this.initCollectProgress();
  }

  private initRosterShow(): void {
    // campTabs wants its callback before the list exists, and the list needs camps.key. The
    // callback looks this variable up when it runs, so it does nothing until the real function is
    // assigned below.
    let showCamp = (): unknown => null;
    const camps = campTabs(this.need('select_team_box'), () => showCamp());
    const list = (): CDHeroBase[] => getRosterHeroList(camps.key);
    const cells = rows(this.page, 'scroll_view_root', 'roster_hero_node', list, (cell, row) => this.drawHero(cell, row), {
      cellDx: 14,
      cellDy: 14,
      paddingTop: 6,
      paddingDown: 20,
      paddingLeft: 21,
      on: [
        [Hero, E_Hero.STAR_LEVEL, E_Hero.RECEIVED_INTEGRAL_LEVEL],
        [HeroMgr, E_HeroMgr.HERO],
      ],
    });
    showCamp = () => cells.show(list());
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.page, name);
  }

  private drawHero(cell: SceneNode, { id, name }: CDHeroBase): void {
    const hero = MyServer.sdPlayer.heroMgr.getHero(id);
    // A change of star or claimed level is among the list's sources, which keeps canClaim,
    // captured by the button below, in step with the data.
    const { star, canClaim } = offeredPoints(hero);
    const score = hero && GameIconUtils.getHeroScoreSpr(id);
    fill(cell, {
      hero_name: name,
      hero_quality: GameIconUtils.getHeroQuality(MyServer.sdPlayer, id, 2),
      drawing: GameIconUtils.getHeroDrawingSpr(id),
      hero_camp: GameIconUtils.getHeroCamp(id),
      score: score ? [score, true] : null,
      can_click: canClaim,
      add_point: `+${CDHeroRosterPoint.getData(star)?.starPoint ?? 0}`,
      button_collect: () => this.collect(cell, id, canClaim),
      '': () => hero && WndHeroUpgradeMain.open(id, [], 0, true),
    });
    const drawing = NodeUtils.need(cell, 'drawing');
    // Tint and opacity are set in both cases, so the look never depends on what an earlier drawing
    // left on the cell.
    drawing.color = hero ? Color.WHITE : UNKNOWN.tint;
    drawing.opacity = hero ? 255 : UNKNOWN.opacity;
    NodeUtils.need(cell, 'button_collect').gray = !hero;
  }

  private async collect(cell: SceneNode, heroId: number, canClaim: boolean): Promise<void> {
    // Set before the request, because the new points may reach showProgress, which starts the
    // tokens here, before the await is over.
    this.collectPoint = NodeUtils.need(cell, 'collect_point');
    if (!canClaim) SuspendTip.add('当前积分已领取');
    else if (await ask('hero/ReceiveIntegral', { heroId })) AudioMgr.playEffect('collect_tokens');
  }

  private initCollectNum(): void {
    fill(this.page, { collect_num: `${MyServer.sdPlayer.heroMgr.getHeroKeys().length}/${CDHeroBase.dataMap.size()}` });
  }

  // ---- the chest ----

  private initCollectProgress(): void {
    const chest = this.need('reward_box');
    RedPointUtils.setRedPoint(chest, [[E_RedPointType.heroRosterCanReceiveChest]]);
    const refuse = (): void => {
      const hasNext = CEHeroRoster.levelNeedAllExp.get(MyServer.sdPlayer.heroMgr.integralLevel + 1);
      SuspendTip.add(hasNext ? '未达到积分要求' : '奖励已全部领取');
    };
    fill(chest, { '': () => (this.canOpenChest ? claim('hero/RecvIntegralReward', {}) : refuse()) });
    // The sum of points can change with the heroes or their claimed levels, the threshold with the
    // integral level.
    const sources = [
      [HeroMgr, E_HeroMgr.INTEGRAL_LEVEL, E_HeroMgr.HERO],
      [Hero, E_Hero.RECEIVED_INTEGRAL_LEVEL],
    ] as const;
    follow(chest, () => this.showProgress(), ...sources);
  }

  /** New points are seen to arrive before the bar moves and the chest opens; a new level shows at once. */
  private showProgress(): void {
    const { integralLevel: level } = MyServer.sdPlayer.heroMgr;
    const { levelNeedAllExp: needs } = CEHeroRoster;
    const points = getHeroReceivePoint();
    const next = needs.get(level + 1);
    // Past the last level there is no next threshold, so the text keeps showing the last one, or 0
    // for an empty table.
    const needed = next ?? needs.getValues().at(-1) ?? 0;
    const bar = this.need('collect_progress');
    // 30 points of 40 fill three quarters of the box. From the threshold on the factor is 1, which
    // also avoids dividing by a threshold of 0.
    const width = this.need('collect_progress_box').width * (points < needed ? points / needed : 1);
    const showChest = (): void => {
      this.canOpenChest = !!next && points >= next;
      fill(this.page, { reward_box: `${CHEST}${this.canOpenChest ? 1 : 0}` });
    };
    fill(this.page, { point_text: `积分：${points}/${needed}` });
    // Ends a motion still under way before a new width is set. Each branch below then calls
    // showChest or queues it anew, so the chest's state does not depend on the stopped motion.
    stopMotions(bar);
    // A level that rises while the points stay the same ends up here too, so the bar jumps to its
    // share of the new threshold.
    if (points === this.points) {
      bar.width = width;
      this.level = level;
      showChest();
    } else if (level === this.level) {
      animate(bar, [1, { to: { width }, in: BAR_SECONDS }, showChest]);
      // Points can also change without a claim on this page, and the cell may be gone by now; then
      // the bar moves without tokens.
      if (this.collectPoint?.isValid) flyTokens(this.collectPoint, this.need('roster_info_box/collect_point'), TOKEN);
    } else {
      animate(bar, [{ to: { width }, in: BAR_SECONDS }]);
      this.level = level;
      showChest();
    }
    // Stored last, since the branches above compare with the former sum.
    this.points = points;
  }
}
