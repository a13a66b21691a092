// The player has a pick: a skill, a hero or a meal. The battle waits.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDWorld } from '../../../data/struct_battle';
import { animate, type SceneNode } from '../../../engine';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { guideNode } from '../../new_guide/guideNodes';
import { BDLevelupRes } from '../data/levelup/BDLevelupRes';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { BattleSelectSkillUtils } from './BattleSelectSkillUtils';
import { HeldWorld } from './HeldWorld';
import { HoldingWindow } from './HoldingWindow';
import { SkillOffers } from './skillOffers';
import { showTakenSkills } from './takenSkills';

const BLINK_MS = 168;

export class WndBattleSelectSkill extends HoldingWindow {
  private openType = E_BattleSkillSelType.None;
  private leftSelectCount = 1;
  /**
   * Stays null until the layout is there, which is why destroy() and showOffers() allow for its
   * absence.
   */
  private offers: SkillOffers | null = null;

  override init(world: SBDWorld, origin: E_BattleSkillSelType, picks = 1): void {
    this.held = new HeldWorld(world, 'select_three_one_skill');
    this.openType = origin;
    // The default covers only a missing count; a 0 passed in also becomes one pick.
    this.leftSelectCount = picks || 1;
    this.closeAtEnd();
    this.loadUIPrefab('ui/battle/battle_select_skill', (node) => this.popIn(node), false);
  }

  override initPrefabUI(node: SceneNode): void {
    const { held, openType } = this;
    const { world } = held;
    if (!held.isSame) {
      this.close();
      return;
    }
    BDAudioUtils.playInBattle(world, 'three_sel_1');
    showTakenSkills(node, world);
    const isLevelUp = openType === E_BattleSkillSelType.LevelUp;
    fill(node, { levelup_exp_bg: isLevelUp, level: `Lv${world.bossBattle?.levelupRes?.config.level ?? 1}` });
    const bar = this.need('bar');
    // The bar is switched every 168 ms, so a full blink takes 336 ms. Other origins than a
    // level-up hide its background and need no blinking.
    if (isLevelUp) ITimer.loop(BLINK_MS, bar, () => void (bar.active = !bar.active));
    guideNode('game_battle_select_first_pay_hero', node);
    // Has to exist before showOffers() reads it. A card taken comes back through next(), which
    // either offers again or closes.
    this.offers = new SkillOffers(world, node, () => this.next());
    this.showOffers();
  }

  /** Otherwise the battle would wait for ever. */
  override loadPrefabFail(): void {
    // No card can be tapped without a layout, so the pick is processed with null in place of a
    // skill.
    if (this.held.isSame) BattleSelectSkillUtils.selProcess(this.held.world, this.openType, null);
  }

  private showOffers(): void {
    // A tap takes one: neither the fight's last nor the second one on the card before is meant for these.
    blockFirstTaps(this);
    // When there is nothing to show, the window closes, and destroy() reports the selection as
    // done.
    if (!this.offers?.show(this.openType)) this.close();
  }

  private next(): void {
    // With 3 picks, the first card leaves 2 and the second leaves 1, each bringing new offers; the
    // third leaves 0 and closes.
    if (--this.leftSelectCount > 0) this.showOffers();
    else this.close();
  }

  private popIn(node: SceneNode): void {
    // Grows from nothing to slightly over its size and settles back, 0.3 s in all.
    animate(node, [{ set: { scale: 0 } }, { to: { scale: 1.05 }, in: 0.24, ease: 'expoOut' }, { to: { scale: 1 }, in: 0.06 }]);
  }

  override destroy(): boolean {
    // SelectSkillDone must go out once for each window, so a second call stops here.
    if (this.destroyed) return false;
    const { held, openType } = this;
    AudioMgr.stopAllEffects();
    this.offers?.clear();
    if (held.isSame) {
      // The level config is reset before SelectSkillDone, so its listeners find it already
      // renewed. Both steps are skipped when the held world is no longer the same.
      if (openType === E_BattleSkillSelType.LevelUp) BDLevelupRes.resetLevelConfig(held.world);
      held.world.dispatch(E_BDWorldEvent.SelectSkillDone, openType);
    }
    return super.destroy();
  }
}
