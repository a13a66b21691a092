// The starting team: six chief fighters, whose lowest level all others share, and below them the others, who can be carried up.

import { ISync } from '../../api/event/ISync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDChiefPower } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_Hero, Hero, HeroMgr, StartingTeam } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { onPress } from '../kit/hold';
import { claim } from '../kit/requests';
import { rows } from '../kit/rows';
import type { Tabs } from '../kit/Tabs';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { WndGuideLight } from '../new_guide/WndGuideLight';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { campTabs } from './campTabs';
import { CHIEF_POWER } from './chiefPower';
import { HeroEquipUtils } from './equipment/HeroEquipUtils';
import { EVENT_Move_Hero_Node, HeroDrag } from './HeroDrag';
import { heroListSort } from './heroOrder';
import { WndHeroDownConfirm } from './WndHeroDownConfirm';
import { WndHeroShareUpgrade } from './WndHeroShareUpgrade';
import { WndHeroUpgradeMain } from './WndHeroUpgradeMain';
import { CHIEF_TASKS, CHOICE_TASKS, HERO_TASKS, selectWeakGuideHero } from './weakGuideHero';

/**
 * Seats count from 0 here and in what the server is sent, but from 1 in node names: seat 0 is
 * `showing_hero_node_1`, `hero_skeleton_1` and `hero_mark_1`.
 */
const SEATS = [0, 1, 2, 3, 4, 5];
/**
 * Pairs of a label and a function that turns a `CDChiefPower` row into text. The position picks
 * the node, entry 0 going to `add_1`, so a new entry needs its own `add_` node and reordering
 * moves the lines on screen.
 */
const POWER: typeof CHIEF_POWER = [...CHIEF_POWER, ['共享上限', ({ shareLeavelMax }) => `${shareLeavelMax}级`]];
const FIGURE_SCALE = 0.3;
/**
 * `guide` registers nodes under these names and `openHero` reports presses under them, so both
 * must use the same strings.
 */
const [FIRST_SEATED, FIRST_CARD] = ['select_first_start_hero', 'select_first_un_start_hero'];
/** The tutorial's hand lies beside what it points at. */
const HAND = { dx: 28, dy: -74, rise: 20 };
/** The finger rests on the card before it carries it. */
const HOLD_S = 0.8;

/**
 * Looked up at each call, so no method here holds on to an older team object.
 */
const team = (): StartingTeam => MyServer.sdPlayer.heroMgr.startingHero;
const seatedHeroes = (): number[] => SDHero.getStartingTeam(MyServer.sdPlayer);

export class FighterPage {
  /**
   * Its `moveHeroId` also governs the card list: while it isn't 0, the list isn't worked out
   * again.
   */
  private readonly drag: HeroDrag;
  private readonly seats: readonly SceneNode[];
  private readonly camps: Tabs<number>;
  /** What each card shows. */
  private readonly heroOf = new WeakMap<SceneNode, number>();
  /**
   * The ids behind the cards, in display order. Only `list` in `initFighterHeroShowDown` writes
   * it, and `weakGuideSelectHeroId` chooses from it, so the quest can point only at heroes who
   * pass the current camp filter.
   */
  private bottomShowHeroKeyList: number[] = [];
  /**
   * Does nothing until `initFighterHeroShowDown` puts in the real function. The tabs are built
   * before the cards, so their callback needs something it can call already.
   */
  private showCards = (): unknown => null;
  private hand: SceneNode | null = null;
  /**
   * Where the present hand leads. `showHand` compares it to tell whether a running animation can
   * go on.
   */
  private handTarget: SceneNode | null = null;

  constructor(
    root: SceneNode,
    private readonly page: SceneNode,
  ) {
    // The seats come first: `HeroDrag` measures against them, and `guide` and the seat drawing
    // reach into them.
    this.seats = SEATS.map((seat) => this.need(`showing_hero_node_${seat + 1}`));
    this.drag = new HeroDrag(root, this.seats, this.need('scroll_view_root'));
    this.guide();
    // Besides changes of the team itself, star, sub-star and level of a hero redraw the seats,
    // since the seats show them and the mark of the lowest level may move.
    follow(this.need('showing_hero'), () => this.initShowingHero(), StartingTeam, [
      Hero,
      E_Hero.STAR_LEVEL,
      E_Hero.SUB_STAR_LEVEL,
      E_Hero.LEVEL,
    ]);
    this.initSharingBox();
    this.camps = campTabs(this.need('select_team_box'), () => this.showCards());
    this.initFighterHeroShowDown();
    // A change in the team brings back the tab of all camps. This stands after
    // `initFighterHeroShowDown`, so that the tab finds the real `showCards`.
    follow(page, () => this.camps.open(0), StartingTeam);
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.page, name);
  }

  /** 0 for all camps. */
  private get selectCamp(): number {
    return this.camps.key;
  }

  // ---- seats ----

  private initShowingHero(): void {
    const { heroMgr } = MyServer.sdPlayer;
    const levels = seatedHeroes().map((id) => heroMgr.getHero(id)?.level ?? 0);
    // The mark needs a full team, for only then does a position in `levels` match a seat. With
    // levels 80, 75, 90, 75, 82, 88 the minimum is 75 and `indexOf` gives 1, so of the two equals
    // only seat 1 is marked. With five heroes the result is -1, which no seat equals.
    const lowest = levels.length === SEATS.length ? levels.indexOf(Math.min(...levels)) : -1;
    // An empty seat may hold 0 or a negative number. `Math.max` makes both 0, so the code below
    // can test `heroId` for truth.
    for (const seat of SEATS) this.updateShowListUp(seat, Math.max(team().getHero(seat), 0), seat === lowest);
  }

  private updateShowListUp(seat: number, heroId: number, isLowest: boolean): void {
    const node = this.seats[seat];
    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    this.updateHeroListUp(seat, heroId);
    fill(node, {
      quality: heroId > 0 && [GameIconUtils.getHeroQuality(MyServer.sdPlayer, heroId, 3), true],
      showing_nothing: !heroId,
      showing_lowest: isLowest,
      item_level_box: heroId > 0,
      level: `Lv.${hero?.level ?? 1}`,
      star_show: heroId > 0,
    });
    if (heroId) GameItemUtils.updateStarLayout(NodeUtils.need(node, 'star_layout'), heroId, NodeUtils.need(node, 'sub_star'));
    const { heroCanUpgrade, heroCanIncreaseStar, startingHeroCanActivate } = E_RedPointType;
    // Before the figure, which covers the seat's corner.
    RedPointUtils.setRedPoint(
      this.need(`hero_mark_${seat + 1}`),
      heroId ? [[heroCanUpgrade, heroId], [heroCanIncreaseStar, heroId], ...HeroEquipUtils.marksOf(heroId)] : [[startingHeroCanActivate]],
    );
    // Both handlers keep the `heroId` of this drawing, so they're bound again at each redraw;
    // otherwise a press would act on the seat's former hero.
    const click = (): unknown => (heroId ? this.openHero(heroId) : SuspendTip.add('长按下方的格斗家，拖动到这里'));
    // Whoever presses long on what a lesson has lit means a tap.
    const held = (): unknown => heroId > 0 && !GuideMain.guideState.inGuide && this.takeDown(seat, heroId);
    onPress(node, { click, held }, 'none');
  }

  /** A figure that stays goes on moving. */
  private updateHeroListUp(seat: number, heroId: number): void {
    const slot = this.need(`hero_skeleton_${seat + 1}`);
    // An empty seat stores 0, while a slot never drawn gives `undefined`. So the first drawing of
    // an empty seat still reaches `showFigure` with null.
    if (this.heroOf.get(slot) === heroId) return;
    this.heroOf.set(slot, heroId);
    showFigure(slot, heroId ? GameIconUtils.getHeroSkeletonUrl(heroId) : null, { scale: FIGURE_SCALE });
  }

  /** The team first, then the others, can be leafed through. */
  private openHero(heroId: number): void {
    // Seated heroes are among the owned ones too, and the Set keeps just their first place. Seated
    // 7, 3 and owned 9, 7, 3, 5 give 7, 3, 9, 5; a tap on 9 opens the window at index 2.
    const list = [...new Set([...seatedHeroes(), ...ownedHeroes()])];
    WndHeroUpgradeMain.open(heroId, list, list.indexOf(heroId));
    ISync.dispatch(NEW_GUIDE_CLICK_EVENT, seatedHeroes().includes(heroId) ? FIRST_SEATED : FIRST_CARD);
  }

  private takeDown(siteNum: number, heroId: number): void {
    const leave = (): unknown => claim('hero/OutStartingTeam', { siteNum });
    // The question is skipped while `takeDownHero` is resting. Otherwise only the answer 1 empties
    // the seat, and any other leaves the team as it is.
    if (seenMarks.takeDownHero.isResting) leave();
    else WndHeroDownConfirm.open(heroId, (answer) => answer === 1 && leave());
  }

  // ---- power of the team ----

  private initSharingBox(): void {
    const button = this.need('button_chief_power');
    const told = guideNode('chief_power', button);
    RedPointUtils.setRedPoint(button, [[E_RedPointType.StartingTeamCanUpgrade]]);
    const open = (): void => {
      WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr);
      told();
    };
    // `told` is called only from `open`, so a tap that merely brings the tip doesn't count as the
    // lesson's step.
    fill(button, { '': () => (team().isActive ? open() : SuspendTip.add('阵法未生效')) });
    // Labels are the same at every level and are written once; `draw` refreshes the numbers alone.
    for (const [i, [name]] of POWER.entries()) fill(this.need(`add_${i + 1}`), { name });
    const draw = (): void => {
      // Without an active team, or without a row for its level, `row` is empty: the page shows as
      // inactive and no value function is called.
      const row = team().isActive ? CDChiefPower.getData(team().level) : null;
      fill(this.page, { inactive: !row });
      for (const [i, [, value]] of POWER.entries()) fill(this.need(`add_${i + 1}`), { '': !!row, add_num: row ? value(row) : '' });
    };
    follow(button, draw, StartingTeam, HeroMgr);
  }

  // ---- cards ----

  private initFighterHeroShowDown(): void {
    const told = guideNode('long_press_hero', this.need('first_card'));
    const draw = (cell: SceneNode, heroId: number): void => {
      GameItemUtils.showHero(cell, heroId);
      fill(cell, { battle_in: SDHero.isHeroOnDefBattleTeam(MyServer.sdPlayer, heroId) });
      // A cell can be drawn again for another hero, so its quest nodes are registered only the
      // first time. Their tests look into `heroOf` when asked and thus follow the hero the cell
      // shows now.
      if (!this.heroOf.has(cell)) {
        const test = (): boolean => this.weakGuideSelectHeroId === this.heroOf.get(cell);
        weakNode(cell, HERO_TASKS, { test });
        weakNode(cell, CHIEF_TASKS, { test, isWithoutHand: true, reveal: () => this.showHand(cell) });
      }
      // Must come after the `has` check above, or that check would find each cell known and never
      // register it.
      this.heroOf.set(cell, heroId);
      RedPointUtils.setRedPoint(cell, HeroEquipUtils.marksOf(heroId));
      const held = (touch: Parameters<HeroDrag['begin']>[2]): void => {
        this.drag.begin(cell, heroId, touch);
        told();
      };
      const remind = (): boolean => this.remindToHold();
      // `remind` answers true while the hand is on show, and then `openHero` isn't reached.
      onPress(cell, { click: () => remind() || this.openHero(heroId), held, left: remind });
    };
    const list = (): number[] => {
      // The finger holds on to the cell from which it carries a card. The end of the way draws anew.
      if (this.drag.moveHeroId) return this.bottomShowHeroKeyList;
      this.bottomShowHeroKeyList = this.getShowHeroList(this.selectCamp);
      fill(this.page, { hint_tip: !this.bottomShowHeroKeyList.length, first_card: this.bottomShowHeroKeyList.length > 0 });
      // 0 means that the quest found no suitable hero among the cards, and it's given up; null
      // means that no quest runs. The list has to be stored before, because the getter reads it.
      if (this.weakGuideSelectHeroId === 0) GuideWeak.giveUp();
      return this.bottomShowHeroKeyList;
    };
    // `HeroDrag` clears `moveHeroId` before it sends `EVENT_Move_Hero_Node`, so the redraw that
    // follows works out a fresh list, whether the card was placed or fell back.
    const cells = rows(this.page, 'scroll_view_root', 'hero_card', list, draw, {
      cellDx: 14,
      cellDy: 12,
      paddingTop: 6,
      paddingDown: 20,
      paddingLeft: 44,
      on: [StartingTeam, HeroMgr, EVENT_Move_Hero_Node],
      panel: 'list_bg',
    });
    this.showCards = () => cells.show(list());
    // Without a quest 0 is looked for, which is no hero's id, so the result is -1 and nothing
    // scrolls.
    const guided = this.bottomShowHeroKeyList.indexOf(this.weakGuideSelectHeroId ?? 0);
    if (guided >= 0) ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), guided);
  }

  /** Those of a camp who have no seat; 0 for all camps. */
  getShowHeroList(camp: number): number[] {
    // The travelling hero is left out like a seated one. When nobody travels this adds 0, which
    // matches no hero.
    const busy = [...seatedHeroes(), this.drag.moveHeroId];
    const { heroMgr } = MyServer.sdPlayer;
    // The filter keeps the order of `ownedHeroes`. A hero without a basic config appears under all
    // camps but under no single one.
    return ownedHeroes().filter((id) => !busy.includes(id) && (!camp || heroMgr.getHero(id)?.basicConfig?.camp === camp));
  }

  // ---- tutorial ----

  private get weakGuideSelectHeroId(): number | null {
    return GuideWeak.quest && selectWeakGuideHero(GuideWeak.quest, this.bottomShowHeroKeyList);
  }

  private guide(): void {
    const card = this.need('first_card');
    guideNode('hero_show_box', this.need('fighter_bottom_box'));
    guideNode('showing_hero_list', this.need('showing_hero_list'));
    guideNode('long_press_hero_six', card);
    guideNode('long_press_hero_to_put_on', this.need('new_guide_to_put_on_hero'));
    guideNode(FIRST_CARD, card);
    // Only taken seats show their frame, and of several nodes the last one counts.
    for (const seat of this.seats.toReversed()) guideNode(FIRST_SEATED, NodeUtils.need(seat, 'quality'));
    for (const seat of SEATS)
      weakNode(this.seats[seat], CHOICE_TASKS, {
        // The first condition keeps an empty seat from matching when the quest has found nobody
        // and both sides are 0.
        test: () => team().getHero(seat) > 0 && this.weakGuideSelectHeroId === team().getHero(seat),
      });
    ISync.on(NEW_GUIDE_CONTENT_EVENT, this.page, (name) => {
      if (name === 'play_long_press_hero_to_put_on') this.showHand();
      if (name === 'stop_long_press_hero_to_put_on') this.hideHand();
    });
  }

  /** A hand carries the card up to the first empty seat, again and again: for a lesson, or for the quest that has lit `card`. */
  private showHand(card?: SceneNode): void {
    // With seats 0 and 1 taken, 2 is found. A full team gives `undefined`, which is tested as such
    // below, because 0 is a valid seat.
    const free = SEATS.find((seat) => team().getHero(seat) <= 0);
    const target = free === undefined ? this.need('new_guide_to_put_on_hero') : this.seats[free];
    const layer = WndMgr.getWindowsByClass(WndGuideLight);
    // The loop below calls this method on every frame for a quest. As long as the target is the
    // same the running hand stays; without this check it would start over each frame and never
    // reach the seat.
    if (!layer || (this.hand?.isValid && this.handTarget === target)) return;
    this.hideHand();
    const at = (node: SceneNode): { x: number; y: number } => {
      const { x, y } = NodeUtils.coverNodePos(node, layer);
      return { x: x + HAND.dx, y: y + HAND.dy };
    };
    // The way begins at the quest's card, else at the cell of the last journey if it still exists,
    // else at the first card's place.
    const from = at(card ?? (this.drag.moveHeroCell?.isValid ? this.drag.moveHeroCell : this.need('first_card')));
    const hand = new MyImage('images/new_guide/hand');
    hand.angle = 90;
    layer.addChild(hand, 99);
    // One round takes 0.618 + 0.8 + 1 = 2.418 seconds. For a card at y 100 the hand rests at 26;
    // it starts 20 away, at 6, shrinks onto 26, waits, then travels.
    animate(
      hand,
      [
        { set: { x: from.x, y: from.y - HAND.rise, scale: 1.2 } },
        { to: { y: from.y, scale: 1 }, in: 0.618 },
        HOLD_S,
        { to: at(target), in: 1, ease: 'expoOut' },
      ],
      { times: Infinity },
    );
    // A tap on a card opens its hero over this page.
    ITimer.frameLoop(1, hand, () => {
      hand.opacity = GuideMain.isCovered(target) ? 0 : 255;
      if (!card) return;
      // The quest may want more seats taken.
      if (GuideMain.guideState.light?.node === card) this.showHand(card);
      else this.hideHand();
    });
    this.hand = hand;
    this.handTarget = target;
  }

  private hideHand(): void {
    this.hand?.destroy();
    // `handTarget` may keep its old value, since `showHand` looks at it only while the hand is
    // valid.
    this.hand = null;
  }

  /** While a card is to be carried a tap opens no other page. */
  private remindToHold(): boolean {
    // The hand hangs in the guide's layer and can vanish with it, so validity is asked and not
    // just whether the field is set.
    const isAsked = !!this.hand?.isValid;
    if (isAsked) SuspendTip.add('按住卡片，拖到上面的空位');
    return isAsked;
  }
}

/**
 * Sorting works on a copy, so the order in `heroMgr` isn't touched.
 */
const ownedHeroes = (): number[] => [...MyServer.sdPlayer.heroMgr.getHeroValues()].sort(heroListSort).map(({ configId }) => configId);
