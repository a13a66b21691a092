// The frame of the monsters' skills. Passive ones begin once, at birth, the others each time that a monster releases them. A member
// says what its row sets, what a release begins and what happens in each step of the living monster.
import type { CDMonsterSkill } from '../../../../../data/excel';
import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent } from '../../../../../shared/enums';
import { isClearedByBoss } from '../../actors/monsterDeath';
import type { Blow } from '../../utils/effects';
import type { Apply } from '../../utils/params';
import type { StateClass } from '../../utils/StateClass';

type Slot = Extract<keyof SBDMonsterSkill, `info${number}`>;
type StateIn<K extends Slot> = NonNullable<SBDMonsterSkill[K]>;

/** What is the same in all hits of a skill. */
export const blowOf = ({ skillConfig }: SBDMonsterSkill): Blow => ({ type: E_BattleSkillType.Monster, id: skillConfig.id });

interface SkillRules<S> {
  /** The parameters of the row, into the state. */
  readonly row: Apply<S, MonsterActor>;
  readonly isPassive?: boolean;
  /** Keeps the monster's action going until `letGo`. */
  readonly holds?: boolean;
  /** Once, with the first release: for what the skill listens to. */
  begin?(monster: MonsterActor, state: S, skill: SBDMonsterSkill): void;
  start?(monster: MonsterActor, state: S, skill: SBDMonsterSkill, target: SBDActor): void;
  step?(monster: MonsterActor, state: S, skill: SBDMonsterSkill): void;
  /** When an action of the monster ends, also by its death. */
  stop?(monster: MonsterActor, state: S): void;
  /** When the monster has its place in a new wave; before everything else. */
  arrive?(monster: MonsterActor, skill: SBDMonsterSkill): void;
}

export interface MonsterSkill {
  create(monster: MonsterActor, target: SBDActor, skill: SBDMonsterSkill): void;
  arrive?(monster: MonsterActor, skill: SBDMonsterSkill): void;
}

export function monsterSkill<K extends Slot>(
  slot: K,
  state: () => StateClass<StateIn<K>>,
  rules: SkillRules<StateIn<K>>,
): MonsterSkill & (new () => object) {
  const stateOf = (skill: SBDMonsterSkill): StateIn<K> => skill[slot] as StateIn<K>;
  const update = (monster: MonsterActor, skill: SBDMonsterSkill): void => rules.step?.(monster, stateOf(skill), skill);

  function begin(monster: MonsterActor, skill: SBDMonsterSkill): void {
    const made = state().create();
    skill[slot] = made;
    skill.releaseUnwanted = !!rules.isPassive;
    rules.row(monster, made, skill.skillConfig.pa);
    if (rules.step) skill.updateFunc = update;
    if (rules.stop || rules.holds) {
      monster.on(E_BDActorEvent.StopReleaseSkill, made, () => {
        letGo(monster, made);
        rules.stop?.(monster, made);
      });
    }
    rules.begin?.(monster, made, skill);
  }

  return class {
    static readonly arrive = rules.arrive;

    static create(monster: MonsterActor, target: SBDActor, skill: SBDMonsterSkill): void {
      if (!skill[slot]) begin(monster, skill);
      const running = stateOf(skill);
      if (rules.holds) monster.releaseSkill.putSpecial(running.uniqId, monster.world.gameTime);
      rules.start?.(monster, running, skill, target);
    }
  };
}

/** Ends the hold of a skill: with nobody else's, the monster's action ends in its next step. */
export function letGo({ releaseSkill }: MonsterActor, state: { readonly uniqId: number }): void {
  releaseSkill.removeSpecial(state.uniqId);
}

/** A skill that acts when its monster dies; not when it only makes room for the boss. */
export function deathSkill(
  act: (monster: MonsterActor, pa: readonly number[], row: CDMonsterSkill) => void,
): MonsterSkill & (new () => object) {
  return class {
    static create(monster: MonsterActor, _target: SBDActor, skill: SBDMonsterSkill): void {
      const { skillConfig } = skill;
      skill.releaseUnwanted = true;
      monster.on(E_BDActorEvent.Dead, skill, () => {
        if (skillConfig.pa.length > 0 && !isClearedByBoss(monster)) act(monster, skillConfig.pa, skillConfig);
      });
    }
  };
}
