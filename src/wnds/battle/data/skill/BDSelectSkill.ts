import type { CDBattleSkill } from '../../../../data/excel';
import type { SBDWorld } from '../../../../data/struct_battle';
import { E_BattleSkillEffectType } from '../../../../shared/enums';
import { CEBattleSkill } from '../../../../shared/excel_extend/battle';
import { members } from '../slots';

/** Puts the battle skills into effect that the player picks, and keeps the list of them. */
export class BDSelectSkill {
  static process(world: SBDWorld, skill: CDBattleSkill): void {
    const { battleSkill } = world;
    if (!battleSkill) return;
    const family = CEBattleSkill.getBelongId(skill);
    const level = battleSkill.getLevel(family);
    if (level === 0) {
      battleSkill.putSelectOrder((battleSkill.getSelectOrderKeys().at(-1) ?? 0) + 1, family);
      if (skill.effectType === E_BattleSkillEffectType.Active) battleSkill.activeCount++;
      else battleSkill.passiveCount++;
    }
    battleSkill.putLevel(family, Math.max(level, CEBattleSkill.getLevel(skill)));
    battleSkill.putTime(skill.id, 1);
    battleSkill.putSelectTime(family, world.gameTime);
    const logic = members.battleSkills[family];
    if (logic) logic.init(world, skill);
    else console.error(`unknown battle skill family = ${family}.`);
  }

  /** The skills at their levels, in the order in which their families were picked. */
  static getSkillIdList({ battleSkill }: SBDWorld): number[] {
    return battleSkill?.getSelectOrderValues().map((family) => family + battleSkill.getLevel(family)) ?? [];
  }
}
