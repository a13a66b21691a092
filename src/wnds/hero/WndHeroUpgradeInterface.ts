// Raises a hero from star to star. Pieces pay for it: his own, and for some steps those of other heroes, which the player chooses.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDHeroAdvance, CDHeroProType, CDJobSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_Hero, Hero } from '../../data/struct';
import { E_AsyncEvent, E_ResId } from '../../shared/enums';
import { CEHeroAdvance } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';
import { WndUnlockWorkSkill } from '../com/WndUnlockWorkSkill';
import { showNeed } from '../kit/amounts';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { battleSkills, businessLevel, businessSkill, heroAttribute } from './heroSkills';
import { type Gain, type Step, StepTrackWnd } from './StepTrackWnd';
import { showBattleSkill, showBusinessSkill } from './skillCards';
import { WndHeroUpgradeChoosePiece } from './WndHeroUpgradeChoosePiece';
import { WndHeroUpgradeInfo } from './WndHeroUpgradeInfo';
import { WndHeroUpgradeSuccess } from './WndHeroUpgradeSuccess';
import { STAR_TASKS } from './weakGuideHero';

/**
 * Column keys of the table, not amounts. A row's amount for such a key is read with
 * getAttr(column), while row.expendAll and row.expendCamp are amounts already.
 */
const { expendMyself, expendCamp, expendCommon, expendAll } = CDHeroAdvance.index;
/** The skill that comes with the star behind this one, counted from 0. */
const SKILL_OFFSET = 4;
/**
 * Greying and guide marks are applied to the pair, so the code here needn't know which of them is
 * on show.
 */
const BUTTONS = ['button_rise', 'button_upgrade'];
/** Without a skill to show. */
const SMALL = { information: 190, window: 910 };
/** And without a next step, which costs something. */
const LAST_HEIGHT = 680;

/** One at a time. */
const STEP = 'star of a hero';

/** What pays a kind of pieces: name, picture, and how many the player has. */
function pieceKind(heroId: number, column: number): { name: string; icon: string; held: number } {
  // The column decides where the count comes from: the hero's own piece, the common piece, or a
  // sum over several resources.
  const player = MyServer.sdPlayer;
  // A hero the player doesn't have yet has no camp to read here, so camp 1 stands in for the
  // picture.
  const camp = player.heroMgr.getHero(heroId)?.basicConfig?.camp ?? 1;
  switch (column) {
    case expendMyself:
      return { name: '专属碎片', icon: GameIconUtils.getHeroIcon(heroId), held: player.getRes(SDHero.getHeroPieceId(heroId)) };
    case expendCommon:
      return { name: '通用碎片', icon: resIcon(E_ResId.CommonCampPiece), held: player.getRes(E_ResId.CommonCampPiece) };
    default: {
      // Same-camp and free pieces are spread over several resources, so their counts are added up:
      // 3, 0 and 5 give 8. An empty set gives 0.
      const held = SDHero.getHeroStarPieceRes(player, heroId, column)
        .getValues()
        .reduce((sum, count) => sum + count, 0);
      return column === expendCamp
        ? { name: '同阵营碎片', icon: resIcon(SDHero.getCampPieceId(camp)), held }
        : { name: '任意碎片', icon: resIcon(E_ResId.CommonCampPiece), held };
    }
  }
}

export class WndHeroUpgradeInterface extends StepTrackWnd {
  protected override readonly shaken = ['next_num'];
  private heroId = 0;
  /**
   * Does nothing until initPrefabUI puts the guide's callback here, so step can call it without a
   * check.
   */
  private told: (isDone: boolean) => void = () => {};

  override init(heroId: number): void {
    this.heroId = heroId;
    this.loadUIPrefab('ui/hero/hero_upgrade_interface');
  }

  override initPrefabUI(): void {
    for (const name of ['trail_figure', 'top_figure', 'skeleton_node_1', 'skeleton_node_2'])
      showFigure(this.need(name), GameIconUtils.getHeroSkeletonUrl(this.heroId));
    this.click('btn_info', () => WndHeroUpgradeInfo.open(this.heroId));
    this.track([Hero, E_Hero.STAR_LEVEL, E_Hero.SUB_STAR_LEVEL]);
    // Pieces can change while the star stays the same, so the costs follow the player's resources
    // separately from what track watches.
    follow(this.need('reward_list'), () => this.drawCosts(), E_AsyncEvent.PlayerResUpdate);
    guideNode('show_hero_star_level_up_map', this.need('rise_star_box'));
    guideNode('show_hero_star_level_up_skill', this.need('unlock_box'));
    guideNode('show_hero_star_level_up_attribute', this.need('upgrade_attr_list'));
    for (const name of BUTTONS) {
      this.told = guideNode('to_level_up_hero_star', this.need(name));
      weakNode(this.need(name), STAR_TASKS);
    }
  }

  /**
   * Looked up on every read, so the getters built on it see the present star after a step.
   */
  private get hero(): Hero | null {
    return MyServer.sdPlayer.heroMgr.getHero(this.heroId);
  }

  /**
   * The table row of the step after the present place. Null means the hero has reached the end,
   * and gains, drawMore, drawSkills, drawCosts and advance all depend on that.
   */
  private get row(): CDHeroAdvance | null {
    const { star, small } = this.place;
    return CEHeroAdvance.getNextLevelConfig(this.heroId, star, small);
  }

  /**
   * A hero the player doesn't have counts as star 0 with no small star.
   */
  protected override get place(): Step {
    return { star: this.hero?.starLevel ?? 0, small: this.hero?.subStarLevel ?? 0 };
  }

  protected override get next(): Step | null {
    const { row } = this;
    return row && { star: row.star, small: row.minStar };
  }

  /**
   * Here the star is its own tier; the weapon window converts it first.
   */
  protected override tier(star: number): number {
    return star;
  }

  /** At the end of the way the last ones stay. */
  protected override get gains(): readonly Gain[] {
    // The two arrays run in parallel: the number at index i belongs to the type at index i.
    // Without a next row both are empty, and the types come from the row of the present place
    // instead.
    const { propertyType = [], propertyNum = [] } = this.row ?? {};
    const { star, small } = this.place;
    const last = this.row ? null : CEHeroAdvance.heroAdvance.get(this.heroId)?.get(star)?.get(small);
    return (last?.propertyType ?? propertyType).map((type, i) => {
      const { proType = '', numType = 1 } = CDHeroProType.getData(type) ?? {};
      // With numType 2 the value is in hundredths of a percent and is rounded down: 1250 shows as
      // "+12%", and a gain of 100 makes it 1350, so "+13%". Other values lose just their fraction.
      const text = (value: number): string => (numType === 2 ? `+${Math.floor(value / 100)}%` : `+${Math.floor(value)}`);
      const now = heroAttribute(this.heroId, type);
      const icon = GameIconUtils.getHeroPropertyIconUrl(type, 'white');
      // The row holds the increase, not the new total, so it is added to the present value. A null
      // tells that nothing comes after.
      return { icon, name: proType, now: text(now), next: last ? null : text(now + propertyNum[i]) };
    });
  }

  protected override drawMore(): void {
    // The skill box looks one star ahead, to what the player is working towards.
    const { star, small } = this.place;
    this.drawSkills(star + 1);
    // The last key of the present star's map is taken as its final small star. If that is 5 and
    // the hero stands at 2, 3 are left; at 5 the result is 0 and the text speaks of the star
    // itself. A star without a map gives 0 minus small, which also falls to that text.
    const left = (CEHeroAdvance.heroAdvance.get(this.heroId)?.get(star)?.getKeys().at(-1) ?? 0) - small;
    fill(this, {
      rise_label: !this.next
        ? '<size=38><color=#d9861a>已达到最大星级</color></size>'
        : left > 0
          ? `<color=#84664a>还需点亮<color=#27be1c>${left}</c>个小星，即可升品质，解锁以下效果</color>`
          : '<color=#512811>升星即可解锁以下效果</color>',
    });
    fill(this, { cost_bg: !!this.next });
    this.drawCosts();
  }

  /**
   * Takes the star to look at, which drawMore gives as the present one plus 1.
   */
  private drawSkills(star: number): void {
    // At star 4 this is called with 5, and 5 - 1 - 4 = 0 picks the first skill. Lower stars give a
    // negative index, which finds nothing, so the box is hidden.
    const skill = battleSkills(this.heroId)[star - 1 - SKILL_OFFSET];
    const box = this.need('unlock_box');
    box.active = !!skill;
    if (!skill) {
      this.need('upgrade_information_box').height = SMALL.information;
      this.need('main_box').height = this.next ? SMALL.window : LAST_HEIGHT;
      return;
    }
    if (this.next)
      for (const mark of ['skill_unlock', 'unlock_ready', 'ready_fight', 'ready_business']) fill(box, { [mark]: this.isStarNext });
    showBattleSkill(NodeUtils.need(box, 'unlock_skill_fight'), skill);
    showBusinessSkill(
      NodeUtils.need(box, 'unlock_skill_business'),
      this.heroId,
      businessSkill(this.heroId, star),
      businessLevel(this.heroId, star),
    );
  }

  /**
   * Runs from drawMore and again when resources change, so it reads the row afresh. At the last
   * star there are no kinds, the list becomes empty and the buttons are not grey.
   */
  private drawCosts(): void {
    const { row } = this;
    const kinds = row ? CEHeroAdvance.getShowPieceArr(row) : [];
    let isShort = false;
    copies(this.need('reward_list'), this.need('piece_item'), kinds, (cell, column) => {
      const { name, icon, held } = pieceKind(this.heroId, column);
      fill(cell, { icon, piece_name: name });
      // One kind that falls short is enough to grey both buttons. The flag is read right after
      // copies, so the cells have to be filled by then.
      if (!showNeed(NodeUtils.need(cell, 'num'), held, Number(row?.getAttr(column)))) isShort = true;
    });
    for (const name of BUTTONS) this.need(name).gray = isShort;
  }

  // ---- the step ----

  /** Pieces of others are chosen first. */
  protected override async advance(): Promise<boolean> {
    // Row and hero are held fixed before the first wait, so the request matches what the player
    // saw when he tapped.
    const { row, heroId } = this;
    if (!row) return false;
    // A non-zero expendAll decides the column, otherwise it is expendCamp. With expendAll 0 and
    // expendCamp 20, 20 pieces are chosen under expendCamp.
    const column = row.expendAll ? expendAll : expendCamp;
    const needed = row.expendAll + row.expendCamp;
    // A step that takes no pieces of others skips the window and sends two empty lists. A null
    // from the window ends the step before anything is asked of the server.
    const pieces = needed ? await WndHeroUpgradeChoosePiece.choose(heroId, column, needed) : new Map<number, number>();
    if (!pieces) return false;
    // Keys and values of a Map come in the same order, so the entry at index i of both arrays
    // describes one kind of piece. STEP is the name step checks for a request still under way.
    return !!(await ask('hero/HeroStarUp', { heroId, resIdArr: [...pieces.keys()], resNumArr: [...pieces.values()] }, STEP));
  }

  /**
   * Wraps the inherited step to pass its outcome to the guide. While a request is under way it
   * returns early, and the guide hears nothing of that tap.
   */
  protected override async step(): Promise<boolean> {
    // A second tap is no refusal.
    if (MyServer.isUnderWay(STEP)) return false;
    const isDone = await super.step();
    this.told(isDone);
    return isDone;
  }

  /**
   * Opens the success window, then a second one if the star brought a business skill not seen at a
   * lower star.
   */
  protected override celebrate(): void {
    WndHeroUpgradeSuccess.open(this.heroId);
    const { star } = this.place;
    const skill = businessSkill(this.heroId, star)?.businessSkill;
    // Goes through stars 0 to star - 1; for star 3 these are 0, 1 and 2. A skill that merely rises
    // in level is found there and opens nothing.
    const isKnown = Array.from({ length: star }, (_, lower) => businessSkill(this.heroId, lower)?.businessSkill).includes(skill);
    const row = isKnown ? null : CDJobSkill.getData(skill);
    if (row) WndUnlockWorkSkill.open(row);
  }
}
