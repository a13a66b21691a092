// Before a dominator's battle the player takes three of nine skills. One that he takes twice begins on its second level.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../api/struct/HashMap';
import { CDBattleSkill } from '../../data/excel';
import { SBDBattleSelectSkill, type SBDWorld } from '../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillEffectType, E_BattleSkillSelType, E_BDWorldEvent, E_BuyItemType } from '../../shared/enums';
import { CEBattleSkill } from '../../shared/excel_extend/battle';
import { getDominatorSkillList } from '../battle/data/skill/skillOffers';
import { nextPrice, showPrice } from '../battle/modes/prices';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { HoldingWindow } from '../battle/ui/HoldingWindow';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { deliberate, notTwice } from '../kit/unhurried';
import { guideNode, unname } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';

const OFFERS = 9;
/**
 * Upper limit of the choice; the needed getter lowers it when fewer skills are offered.
 */
const PICKS = 3;
const { EnergyChallengeSkillRefresh } = E_BuyItemType;

interface Offer {
  /** First level of a family. */
  readonly id: number;
  isChosen: boolean;
}

export class WndDominatorSelectSkill extends HoldingWindow {
  /**
   * The same id can stand here more than once. Each place is an object of its own, which is how
   * one skill can be chosen twice.
   */
  private offers: Offer[] = [];
  private readonly isMeant = notTwice();
  /**
   * Does nothing until show() has found an unchosen offer. When all offers are chosen, the last
   * function stays.
   */
  private toldPick: (count: number) => void = () => {};

  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, 'dominator_select_skill');
    this.loadUIPrefab('ui/dominator/dominator_select_skill');
  }

  /** Otherwise the battle would ask for this window again and again. */
  override loadPrefabFail(): void {
    this.letBegin();
  }

  override initPrefabUI(): void {
    guideNode('dominator_ready_show_select_skill_zone', this.need('skill_list'));
    const told = guideNode('dominator_ready_enter_battle', this.need('btn_start'));
    // The lesson is told only when start() returns true, so a tap with too few skills does not
    // move it on.
    this.click('btn_start', () => this.start() && told());
    // The first one may be free, and the next is not.
    const once = deliberate();
    this.click(
      'btn_refresh',
      once(() => this.refresh()),
    );
    this.drawOffers();
  }

  /**
   * Ids in the order of the places, with repeats kept: two chosen places of 101 give 101 twice,
   * and levelOf() counts on that.
   */
  private get chosen(): number[] {
    return this.offers.flatMap(({ id, isChosen }) => (isChosen ? id : []));
  }

  /**
   * With only two offers, two are enough; otherwise the player could never start.
   */
  private get needed(): number {
    return Math.min(PICKS, this.offers.length);
  }

  /** Those that are chosen keep their places. */
  private drawOffers(): void {
    const picked = new HashMap<number, number>();
    // Counts how often each id is taken: 101, 101 and 205 become 2 for 101 and 1 for 205. The
    // offer function receives these counts along with the total of nine.
    for (const id of this.chosen) HashMap.addV(picked, id, 1);
    const ids = getDominatorSkillList(this.held.world, E_BattleConfig.BattleSkillNormalLevel, OFFERS, picked);
    const fresh = ids.map((id) => ({ id, isChosen: false }));
    // Each unchosen place takes the next fresh id, or disappears when none is left; ids left over
    // go to the end. The places are filled before the rest is spread, so no id is used twice. From
    // a, B, c with B chosen and fresh x, y, z comes x, B, y, z. At the first draw there are no
    // places and all are fresh.
    this.offers = [...this.offers.flatMap((offer) => (offer.isChosen ? offer : (fresh.shift() ?? []))), ...fresh];
    this.show();
  }

  private show(): void {
    const { offers, chosen, needed } = this;
    const list = this.need('skill_list');
    // The lesson's node moves on to the first offer that is still free each time the list is
    // drawn.
    const next = offers.find(({ isChosen }) => !isChosen);
    copies(list, this.need('skill_item'), offers, (cell, offer) => {
      const skill = CDBattleSkill.getData(offer.id);
      unname(cell);
      if (offer === next) this.toldPick = guideNode('dominator_ready_select_skill', cell);
      if (!skill) return;
      const level = this.levelOf(offer);
      const isActive = skill.effectType === E_BattleSkillEffectType.Active;
      // An offer that is not chosen lights one star. If 101 is chosen in two places, both light
      // two.
      for (const [i, star] of NodeUtils.need(cell, 'stars').children.entries()) fill(star, { lit: i < (offer.isChosen ? level : 1) });
      fill(cell, {
        '': () => this.isMeant(offer) && this.toggle(offer),
        quality_bg: GameIconUtils.getSkillBg(skill),
        icon: GameIconUtils.getSkillIcon(skill),
        name: skill.skillName,
        kind: skill.exclusiveHero > 0 ? '格斗家' : isActive ? '主动' : '被动',
        selected: offer.isChosen,
        btn_more: () => this.describe(offer),
      });
    });
    fill(this, { select_tip: `选择${needed}个技能进入战斗（${chosen.length}/${needed}）` });
    const price = nextPrice(EnergyChallengeSkillRefresh);
    showPrice(this.need('price'), price);
    fill(this, { 'btn_refresh/text': `刷新（${price.leftCount}）` });
  }

  private levelOf({ id }: Offer): number {
    // At least 1, so that an offer nobody has chosen is described and drawn on its first level.
    return Math.max(1, this.chosen.filter((one) => one === id).length);
  }

  /** On the level on which it would begin. */
  private describe(offer: Offer): void {
    // Relies on the levels of a family having consecutive ids: 101 chosen twice leads to 102. If
    // that row is missing, the old description stays.
    const skill = CDBattleSkill.getData(offer.id + this.levelOf(offer) - 1);
    if (skill) fill(this, { skill_desc: `${skill.skillName}：${skill.skillDesc}` });
  }

  /**
   * A chosen offer can be put back at any time; the limit stops only a further choice. The
   * description follows in both cases, after the change, so that its level is the new one.
   */
  private toggle(offer: Offer): void {
    if (!offer.isChosen && this.chosen.length >= PICKS) SuspendTip.add(`最多选择${PICKS}个技能`);
    else offer.isChosen = !offer.isChosen;
    this.describe(offer);
    this.show();
    // Called after show(), which may have replaced the function with that of the next free cell.
    this.toldPick(this.chosen.length);
  }

  private async refresh(): Promise<void> {
    // No request is sent once the day's refreshes are used up. After the answer the window may
    // already be gone, so destroyed is checked before drawing.
    if (!nextPrice(EnergyChallengeSkillRefresh).leftCount) SuspendTip.add('今日刷新次数已用完');
    else if ((await ask('expend_item/UseExpendItem', { expendItemId: EnergyChallengeSkillRefresh })) && !this.destroyed) this.drawOffers();
  }

  private start(): boolean {
    const { chosen, needed } = this;
    const { world } = this.held;
    if (chosen.length < needed) {
      SuspendTip.add(`请选择${needed}个技能`);
      return false;
    }
    // One event for each pick, with the level read anew each time. If the family base is 100 and
    // the skill is not yet known, the first pick is 101; when that event has raised the level to
    // 1, a second pick of the same family is 102.
    for (const id of chosen) {
      const family = CEBattleSkill.getBelongId(id);
      const pick = SBDBattleSelectSkill.create();
      pick.skill = CDBattleSkill.getData(family + (world.battleSkill?.getLevel(family) ?? 0) + 1);
      world.dispatch(E_BDWorldEvent.SelectSkillProcess, pick, E_BattleSkillSelType.Dominator);
      // The pick is given up right after the dispatch, so a listener must take what it needs
      // during the event.
      pick.destroy();
    }
    this.letBegin();
    this.close();
    return true;
  }

  /**
   * Marks the choice as done, both after start() and when the prefab fails to load. Nothing is
   * written if the held world is no longer the same or has no boss battle.
   */
  private letBegin(): void {
    const { world, isSame } = this.held;
    if (isSame && world.bossBattle) world.bossBattle.dominatorSkillSelectDone = true;
  }
}
