// Three cards to choose from, in the window that stops the battle and in the panel beside one that goes on.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { SBDBattleSelectSkill, SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { guideNode } from '../../new_guide/guideNodes';
import { getBattleSelectList } from '../data/skill/skillOffers';
import { BattleSelectSkillUtils } from './BattleSelectSkillUtils';
import { showCard } from './skillCards';

const { FirstPay } = E_BattleSkillSelType;
const CHOICES = 3;

export class SkillOffers {
  private currentSkillList: SBDBattleSelectSkill[] = [];

  /** `taken` comes after each pick. `rollText` words how often other offers may still be had. */
  constructor(
    private readonly world: SBDWorld,
    private readonly page: SceneNode,
    private readonly taken: () => void,
    private readonly rollText = (left: number): string => `刷新（${left}）`,
  ) {
    const rolls = NodeUtils.need(page, 're_select_btn');
    fill(rolls, { '': () => this.roll() });
  }

  private origin = E_BattleSkillSelType.None;

  /** False when there is nothing to choose from: the pick counts as made then. */
  show(origin: E_BattleSkillSelType): boolean {
    this.origin = origin;
    this.clear();
    this.currentSkillList = getBattleSelectList(this.world, origin);
    fill(this.page, { title_tequan: origin === FirstPay });
    if (this.currentSkillList.length !== CHOICES) {
      this.clear();
      BattleSelectSkillUtils.selProcess(this.world, origin, null);
      SuspendTip.add('三选一技能不足');
      return false;
    }
    copies(
      NodeUtils.need(this.page, 'sel_skill_bg'),
      NodeUtils.need(this.page, 'skill_item_prefab'),
      this.currentSkillList,
      (card, offer) => {
        const tellGuide = offer.hero && guideNode('sel_skill_sel_hero', card);
        showCard(card, offer, () => {
          // The panel's cards can still be tapped while it slides out.
          if (!this.currentSkillList.length) return;
          tellGuide?.();
          BattleSelectSkillUtils.selProcess(this.world, this.origin, offer);
          this.clear();
          this.taken();
        });
      },
    );
    this.showRolls();
    return true;
  }

  /** Other offers in place of these, as often as a talent allows in this battle. */
  private roll(): void {
    const talents = this.world.bossBattle?.getTalentSkill(0);
    if (!talents || talents.reSelectTimes <= 0 || !this.currentSkillList.length) return;
    talents.reSelectTimes--;
    this.world.dispatch(E_BDWorldEvent.TalentInfoUpdate);
    if (!this.show(this.origin)) this.taken();
  }

  private showRolls(): void {
    const left = this.world.bossBattle?.getTalentSkill(0)?.reSelectTimes ?? 0;
    fill(this.page, { re_select_btn: left > 0 && this.origin !== FirstPay, 're_select_btn/text': this.rollText(left) });
  }

  clear(): void {
    for (const offer of this.currentSkillList) offer.destroy();
    this.currentSkillList = [];
  }
}
