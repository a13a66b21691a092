// Hands the skills of monsters over to the system of their type, and finds whom they are for.
import { ArrayUtils } from '../../../../../api/utils/ArrayUtils';
import { CDMonsterSkill } from '../../../../../data/excel';
import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { BDMonster } from '../../actors/BDMonster';
import { BDPlayer } from '../../actors/BDPlayer';
import { members } from '../../slots';
import { BDTarget } from '../../utils/BDTarget';

const candidates: SBDActor[] = [];

export class BDMonsterSkill {
  static getConfig(id: number): CDMonsterSkill | null {
    return CDMonsterSkill.getData(id);
  }

  /** The nearest of those who stand and may be hit; the player when there is nobody. */
  static findTarget(monster: MonsterActor): SBDActor | null {
    ArrayUtils.clear(candidates);
    BDPlayer.getCampActorList(monster, candidates);
    return BDTarget.findClosest(monster, candidates, BDMonster.filterMonsterTarget) ?? monster.world.ctrlPlayer;
  }

  static release(monster: MonsterActor, target: SBDActor, skill: SBDMonsterSkill): void {
    members.monsterSkills[skill.skillConfig.type]?.create(monster, target, skill);
  }

  /** With its wave, which has its place. */
  static arrive(monster: MonsterActor): void {
    for (const skill of monster.monster.getSkillValues()) members.monsterSkills[skill.skillConfig.type]?.arrive?.(monster, skill);
  }
}
