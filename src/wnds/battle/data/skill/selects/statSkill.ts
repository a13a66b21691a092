import type { DPNum } from '../../../../../api/struct/DPNum';
import type { SBDActor } from '../../../../../data/struct_battle';
import { E_NumDepth } from '../../../../../shared/enums';
import { CampBonus } from '../../utils/CampBonus';
import { type NumberOf, put, rate } from '../../utils/params';
import type { StateClass } from '../../utils/StateClass';
import { type BattleSkillFamily, battleSkill, type FamilyState } from './battleSkill';

interface Stat<S> {
  /** The field that holds by how much. */
  readonly by: NumberOf<S>;
  readonly of: (actor: SBDActor) => DPNum;
  /** Bits of E_CampMask: also those of them who come later. */
  readonly who: number;
  /** Of what the number is without it; else an amount. */
  readonly isShare?: boolean;
}

/** A family that raises one number on the player's side. Each level replaces the one before. */
export function statSkill<S extends FamilyState>(
  belongId: number,
  state: () => StateClass<S>,
  { by, of, who, isShare }: Stat<S>,
): BattleSkillFamily<S> & (new () => object) {
  const bonuses = new WeakMap<S, CampBonus>();
  const ratioOf = (skill: S): number => {
    const ratio = skill[by] as number | DPNum;
    return typeof ratio === 'number' ? ratio : ratio.getV(E_NumDepth.Final);
  };
  return battleSkill(belongId, state, {
    begin(player, skill) {
      const kind = { of, who, isShare, depth: E_NumDepth.FixedSkillBuff, value: () => ratioOf(skill) };
      bonuses.set(skill, new CampBonus(player, kind));
    },
    reached(_player, skill, [value = 0]) {
      put(skill, by, rate(value));
      bonuses.get(skill)?.refresh();
    },
  });
}
