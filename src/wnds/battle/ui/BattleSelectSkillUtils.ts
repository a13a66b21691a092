// Picks in a battle: what each one settles, and the panel for those of a battle that goes on meanwhile.
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDBattleSelectSkill, SBDWorld } from '../../../data/struct_battle';
import { animate, type SceneNode } from '../../../engine';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../shared/enums';
import { WAIT_HERO_PICK, WAIT_TALENT_PICK } from '../data/bossSetUp';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { SkillOffers } from './skillOffers';

const { FirstPay, Talent, LevelUp } = E_BattleSkillSelType;
const SLIDE_S = 0.36;
const MARGIN = 100;

export class BattleSelectSkillUtils {
  /** Offers slide in from the left, one set after the other. The panel has the same names as the window that stops a battle. */
  static initListener(layer: BattleLogicLayer, panel: SceneNode): void {
    const { world } = layer;
    const away = -panel.width - MARGIN;
    let isFree = true;
    const leave = (): void => {
      const hide = (): void => {
        panel.active = false;
        isFree = true;
      };
      animate(panel, [{ to: { x: away }, in: SLIDE_S }, hide]);
    };
    const offers = new SkillOffers(world, panel, leave, (left) => `x${left}`);
    panel.active = false;
    panel.x = away;
    const next = (): void => {
      const origin = isFree ? world.battleSkill?.waitToSelectSkill.shift() : undefined;
      if (origin === undefined || !offers.show(origin)) return;
      isFree = false;
      panel.active = true;
      animate(panel, [{ to: { x: 0 }, in: SLIDE_S }]);
    };
    ITimer.frameLoop(1, layer, next);
  }

  /** Settles a pick; without an offer there was none to be had. */
  static selProcess(world: SBDWorld, origin: E_BattleSkillSelType, offer: SBDBattleSelectSkill | null): void {
    const { bossBattle } = world;
    if (!bossBattle) return;
    const talents = bossBattle.getTalentSkill(0);
    if (origin === FirstPay) {
      bossBattle.firstPayHeroSelectDone = true;
      bossBattle.firstPayHeroSelectActive = !!offer;
      world.removePauseGame(WAIT_HERO_PICK);
    } else if (origin === Talent && talents && talents.selectThreeTimes > 0) {
      talents.selectThreeTimes--;
      world.dispatch(E_BDWorldEvent.TalentInfoUpdate);
    } else if (origin === LevelUp && bossBattle.levelupRes) bossBattle.levelupRes.skillSelectIndex++;
    world.dispatch(E_BDWorldEvent.SelectSkillProcess, offer, origin);
    if (origin !== Talent || (talents && talents.selectThreeTimes > 0)) return;
    bossBattle.talentSkillSelectDone = true;
    world.removePauseGame(WAIT_TALENT_PICK);
  }
}
