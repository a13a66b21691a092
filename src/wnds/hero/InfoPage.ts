// A hero as he is, or as he would be at the top: his figure, skills and attributes.
import { IAsync } from '../../api/event/IAsync';
import { MathUtils } from '../../api/math/MathUtils';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { assign } from '../../api/utils/assign';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { HeroMgr } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_AttrAddType, E_GameFeature, E_HeroAttrType, E_RedPointType } from '../../shared/enums';
import { CEHeroAdvance, CEHeroLevel } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';
import { ItemInfo } from '../com/ItemInfo';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { growFigure } from '../kit/growStage';
import { GuideMain } from '../new_guide/GuideMain';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { HeroLevelUp } from './HeroLevelUp';
import {
  asRate,
  battleSkills,
  battleSkillText,
  businessSkill,
  businessSkillText,
  firstOfItsKind,
  heroAttribute,
  skillTag,
  starOfSkill,
} from './heroSkills';
import { WndHeroUpgradeInterface } from './WndHeroUpgradeInterface';
import type { WndHeroUpgradeMain } from './WndHeroUpgradeMain';
import { LEVEL_TASKS, STAR_TASKS } from './weakGuideHero';

enum E_View {
  Battle = 1,
  Business = 2,
}

const { Hp, Attack, CritRate, CritDamageRate, Sensibility, Affinity, Manage, Accredit } = E_HeroAttrType;
/**
 * Counted from 1, like the node names and the skill level they're compared with. Lists of skills
 * start at 0, hence the `number - 1` when one is read.
 */
const SKILLS = [1, 2, 3, 4, 5, 6];
/**
 * The star at which a hero is previewed; it sets the name's colour and the star row.
 */
const TOP_STAR = 10;
/** Of the name, from five stars on. */
const NAME_COLOURS = [0xfba535, 0xf25353, 0xc771f9, 0x6dd8c3, 0xff796a, 0xfcb5ff].map(
  (rgb) => new Color(rgb >> 16, (rgb >> 8) & 255, rgb & 255),
);
/**
 * Star 5 takes the first colour and 7 the third. The clamp gives stars below 5 the first as well,
 * and those above 10 the last.
 */
const getHeroNameColor = (star: number): Color => NAME_COLOURS[MathUtils.clamp(star - 5, 0, NAME_COLOURS.length - 1)];
const JOB_TIP = '这是格斗家的打工属性，会影响格斗家在街区店铺打工的评级。打工属性可以通过格斗家升星提升。';
const SHARE_TIP = '其他格斗家共享首席格斗家的最低等级';
const PREVIEW_TIP = '预览：升到满级、满星后的样子';
const VALUE_COLOUR = '#1794bd';

export class InfoPage {
  /**
   * Decides which skills and which attributes are drawn. It outlasts a change of hero, unlike
   * `explained`.
   */
  private skillShowState: E_View;
  /** The skill that is explained, counted from 1; 0 for none. */
  private explained = 0;
  /**
   * Starts at 0, which is no hero's id, so the first drawing always loads the figure.
   */
  private shownHero = 0;
  private readonly levelUp: HeroLevelUp;

  constructor(
    private readonly wnd: WndHeroUpgradeMain,
    private readonly page: SceneNode,
  ) {
    growFigure(this.need('figure'));
    const isFighting = isUnlocked(E_GameFeature.HeroEquipment);
    // Until hero equipment is unlocked the page opens on the business side; the player can still
    // switch.
    this.skillShowState = isFighting ? E_View.Battle : E_View.Business;
    const shake = (): void => {
      for (const name of ['level_label', 'score_label']) CommonEffectUtils.shake(this.need(name));
    };
    // Has to exist before the first `draw`, which reads `levelUp.shownLevel`. The hero is passed
    // as a function because the window may leaf to another one while this page stays. `draw` is a
    // class field and therefore already set here.
    this.levelUp = new HeroLevelUp(this.need('level_up_box'), this.need('btn_level_up'), () => wnd.heroId, this.draw);
    // Comes only once the server has granted a level, not at each step that the finger counts up.
    IAsync.on(E_AsyncEvent.HeroLevelUpSuccess, page, shake);
    this.bind();
    // Resources are followed too, because the price of the next level is drawn along with the
    // hero.
    follow(page, this.draw, HeroMgr, E_AsyncEvent.PlayerResUpdate);
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.page, name);
  }

  private bind(): void {
    const { wnd, page } = this;
    wnd.bindSwitches(page);
    const told = guideNode('open_hero_star_level_up', this.need('button_upgrade'));
    weakNode(this.need('button_upgrade'), STAR_TASKS);
    weakNode(this.need('btn_level_up'), LEVEL_TASKS);
    // Makes the listener for one view. A tap on the view already shown changes nothing and leaves
    // an open explanation alone; a real switch closes it, because the same number stands for
    // another skill there.
    const show = (view: E_View) => () => {
      if (view === this.skillShowState) return;
      this.skillShowState = view;
      this.explained = 0;
      this.draw();
    };
    fill(page, {
      preview: () => pages.weapon.open(0, wnd.heroId),
      btn_attr_battle: show(E_View.Battle),
      btn_attr_business: show(E_View.Business),
      hero_attr_box: () => ItemInfo.add(this.need('hero_attr_box'), 0, false, JOB_TIP),
      button_upgrade: () => {
        this.openStars();
        told();
      },
    });
    for (const number of SKILLS) Button.addDefaultListener(this.need(`skill_${number}`), () => this.explain(number));
    // 0 is the number for no skill, so a touch outside the box closes it.
    NodeUtils.touchNodesOutside([this.need('skill_desc_box')], this, () => this.explain(0));
  }

  private openStars(): void {
    const { heroId } = this.wnd;
    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    // A function and not a value, since the star may be set back between the two calls. It's false
    // for a hero the player doesn't own, who then gets the same tip as one at the top.
    const hasNext = (): boolean => !!hero && !!CEHeroAdvance.getNextLevelConfig(heroId, hero.starLevel, hero.subStarLevel);
    // Developers who look at the lesson again need a hero who can still grow.
    if (DEVELOPMENT && hero && !hasNext() && GuideMain.forceToGuideType && GuideMain.guideState.inGuide)
      assign(hero, { starLevel: 5, subStarLevel: 0 });
    if (hasNext()) WndHeroUpgradeInterface.open(heroId);
    else SuspendTip.add('已达到最大星级');
  }

  /** Also for another hero. */
  readonly draw = (): void => {
    // `check` is the preview: stars, level, power, skills and attributes are then shown as at the
    // top, and the controls for growing are hidden.
    const { heroId, check } = this.wnd;
    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    const star = check ? TOP_STAR : (hero?.starLevel ?? 0);
    // These steps run only for another hero. `draw` also runs at each level gained and each change
    // of resources, and would otherwise restart the figure and close the explanation every time.
    if (heroId !== this.shownHero) {
      this.shownHero = heroId;
      this.explained = 0;
      showFigure(this.need('hero_show'), GameIconUtils.getHeroSkeletonUrl(heroId), { speed: 0.5 });
      RedPointUtils.setRedPoint(this.need('button_upgrade'), [[E_RedPointType.heroCanIncreaseStar, heroId]]);
    }
    // A hero missing from the table gets an empty name and 0, so the drawing goes on.
    const { name = '', mp = 0 } = CDHeroBase.getData(heroId) ?? {};
    const score = GameIconUtils.getHeroScoreSpr(heroId);
    const isSeated = MyServer.sdPlayer.heroMgr.startingHero.getHeroValues().includes(heroId);
    // While the finger counts up, `level_label` includes levels only wished for, but the score
    // comes from the player's data. At level 40 with three steps counted, the label says 43 and
    // the score still belongs to 40 until the answer arrives. The level box is for seated heroes
    // alone; the others get the note about the shared level in its place.
    fill(this.page, {
      hero_name_label: name,
      camp_spr: GameIconUtils.getHeroCamp(heroId, 'name'),
      chief_show_node: isSeated,
      score: score ? [score, true] : null,
      mp_num: mp,
      score_label: Math.floor(SDHero.calculateHeroPower(MyServer.sdPlayer, heroId, check)),
      level_label: check ? CEHeroLevel.getHeroMaxLevel() : this.levelUp.shownLevel,
      button_upgrade: !check,
      level_up_box: !check && isSeated,
      share_tip: [check ? PREVIEW_TIP : SHARE_TIP, check || !isSeated],
      battle: this.skillShowState === E_View.Battle,
      business: this.skillShowState === E_View.Business,
    });
    this.need('hero_name_label').color = getHeroNameColor(star);
    // In the preview the sub-star is 0, since the top star is shown without steps beyond it.
    GameItemUtils.updateStarLayout(this.need('star_layout'), heroId, this.need('sub_star'), star, check ? 0 : hero?.subStarLevel);
    for (const [button, view] of [
      ['btn_attr_battle', E_View.Battle],
      ['btn_attr_business', E_View.Business],
    ] as const)
      GameItemUtils.updateTabBtn(this.need(button), view === this.skillShowState);
    this.drawSkills();
    this.drawAttributes();
    // Prices are worked out only when the box that holds them is visible.
    if (!check && isSeated) this.levelUp.show();
  };

  // ---- skills ----

  private get skillLevel(): number {
    const hero = MyServer.sdPlayer.heroMgr.getHero(this.wnd.heroId);
    // The preview opens all six skills, and a hero not owned has none. Level 3 leaves skills 1 to
    // 3 open and locks 4 to 6.
    return this.wnd.check ? SKILLS.length : hero ? SDHero.getSkillLevel(hero) : 0;
  }

  private drawSkills(): void {
    const { heroId } = this.wnd;
    const battle = battleSkills(heroId);
    for (const number of SKILLS) {
      const isLocked = this.skillLevel < number;
      const row = battle[number - 1];
      // Battle skills are found by their place in the list, business skills by number through
      // `firstOfItsKind`. Either may be missing, and then the slot is hidden in that view.
      const work = firstOfItsKind(heroId, number);
      const isBattle = this.skillShowState === E_View.Battle;
      const tag = isBattle && row ? skillTag(row) : null;
      const icon = isBattle ? row && GameIconUtils.getHeroSkillIcon(row.id) : work && GameIconUtils.getSkillTypeIcon(work.bigIcon);
      fill(this.need(`skill_${number}`), {
        '': !!(isBattle ? row : work),
        icon: icon ?? undefined,
        skill_tag: tag ? [tag, true] : null,
        tag_lock: isLocked,
        lock_mask: isLocked,
        icon_lock: isLocked,
        unlock_star: isLocked && [`${starOfSkill(number)}星`, true],
      });
    }
    // The open explanation is drawn again as well, because its unlock state may have changed with
    // the hero's stars.
    this.drawExplanation();
  }

  private explain(number: number): void {
    this.explained = number;
    this.drawExplanation();
  }

  private drawExplanation(): void {
    const { explained: number, skillShowState: view } = this;
    const { heroId } = this.wnd;
    const box = this.need('skill_desc_box');
    // For 0 the index is -1, which gives `undefined`.
    const battle = battleSkills(heroId)[number - 1];
    const work = businessSkill(heroId, starOfSkill(number));
    // The box opens only if the current view has a skill under this number. The return below then
    // spares the text functions a missing skill.
    box.active = number > 0 && !!(view === E_View.Battle ? battle : work);
    if (!box.active) return;
    const text = view === E_View.Battle ? battleSkillText(battle, VALUE_COLOUR) : businessSkillText(heroId, work);
    const isUnlocked = this.skillLevel >= number;
    fill(box, {
      skill_name: (view === E_View.Battle ? battle : work)?.skillName,
      desc_text: `<b><color=#ffffea>${text}</color>`,
      unlock_text: isUnlocked ? '已解锁' : '解锁',
      unlock_star_list: !isUnlocked,
    });
    // The stars needed are laid out only for a locked skill, as the list is hidden otherwise.
    if (!isUnlocked) GameItemUtils.updateStarLayout(NodeUtils.need(box, 'unlock_star_list'), heroId, null, starOfSkill(number));
  }

  // ---- attributes ----

  private drawAttributes(): void {
    const { heroId, check } = this.wnd;
    const text = (attribute: E_HeroAttrType): string => {
      const value = heroAttribute(heroId, attribute, check);
      // Bonuses leave fractions of a point, which no other screen shows either.
      const isWhole = attribute === Hp || attribute === Attack;
      // Only health and attack are rounded down, so 1520.7 goes on as 1520. The rates keep their
      // fraction, which rounding would wipe out.
      return GameDescUtils.getHeroEquipAttributeNum(E_AttrAddType.Hero, attribute, isWhole ? Math.floor(value) : value);
    };
    // Both views have nodes called `attr_item_`, so the view's name in front is needed to reach
    // the right one.
    const show = (view: string, attribute: number, value: string): void =>
      fill(this.need(`${view}/attr_item_${attribute}`), { attr_num: value });
    if (this.skillShowState === E_View.Battle) {
      for (const attribute of [Hp, Attack, CritRate, CritDamageRate]) show('battle', attribute, text(attribute));
      // The business side isn't filled while hidden. Whatever changes the view must therefore call
      // `draw`, as the listener in `bind` does.
      return;
    }
    // Counts through the enum, so the job attributes must keep consecutive numbers from
    // `Sensibility` to `Affinity`, each with an `attr_box_` node.
    for (let attribute = Sensibility; attribute <= Affinity; attribute++)
      fill(this.need(`attr_box_${attribute}`), {
        icon: GameIconUtils.getHeroJobAttr(attribute, 'icon'),
        name: GameDescUtils.getHeroEquipAttributeTitle(E_AttrAddType.Hero, attribute),
        num: Math.floor(heroAttribute(heroId, attribute, check)),
      });
    const { disposeSpeed = 0, moveSpeed2 = 0 } = CDHeroBase.getData(heroId) ?? {};
    // A hero the player doesn't own is shown with the speed bonuses of the highest level.
    const level = MyServer.sdPlayer.heroMgr.getHero(heroId)?.level ?? CEHeroLevel.getHeroMaxLevel();
    for (const attribute of [Manage, Accredit]) show('business', attribute, text(attribute));
    // The table counts in ten-thousandths: 12000 is 1.2, to which the level's bonus is added. A
    // missing or zero entry counts as 1, the plain speed.
    show('business', E_HeroAttrType.ServiceSpeed, asRate((disposeSpeed / 10_000 || 1) + CEHeroLevel.getDisposeSpeed(level)));
    // Here there is no such fallback: 5000 gives 0.5 and a zero entry leaves just the bonus of the
    // level.
    show('business', E_HeroAttrType.ServiceMoveSpeed, asRate(moveSpeed2 / 10_000 + CEHeroLevel.getMoveSpeed(level)));
  }
}
