// The skills that monsters bring with them. Passive ones begin at birth; for the others they take turns.
import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import { assign } from '../../../../api/utils/assign';
import { CDMonsterSkillType } from '../../../../data/excel';
import { type MonsterActor, type SBDActor, SBDMonsterSkill } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';
import { BDSkill } from '../skill/BDSkill';
import { BDMonsterSkill } from '../skill/monster/BDMonsterSkill';
import { BDActor } from './BDActor';

/** Skills and their cool-downs stand in columns at the same places. */
const SKILL_COLUMNS = [
  ['skill1', 'attack1Speed'],
  ['skill2', 'attack2Speed'],
  ['skill3', 'attack3Speed'],
  ['skill4', 'attack4Speed'],
  ['skill5', 'attack5Speed'],
  ['skill6', 'attack6Speed'],
] as const;
/** A monster cannot die before its passive skills have begun. */
const BORN_SUPER_KEY = 'MonsterBornSuperKey';

/** Of the turn that is being taken. */
const ready: SBDMonsterSkill[] = [];

/** Without one of these ids or types. */
export function addSkills(actor: MonsterActor, skipSkill: number, skipType: number): void {
  const { monster, world } = actor;
  let hasPassive = false;
  for (const [skillColumn, coolDownColumn] of SKILL_COLUMNS) {
    const id = monster.config[skillColumn];
    const skillConfig = id && id !== skipSkill ? BDMonsterSkill.getConfig(id) : null;
    if (!skillConfig || skillConfig.type === skipType) continue;
    const typeConfig = CDMonsterSkillType.getData(skillConfig.type);
    if (!typeConfig) {
      console.error(`can not load monster skill type config with id = ${skillConfig.type}`);
      continue;
    }
    const skill = SBDMonsterSkill.create();
    assign(skill, { actor, skillConfig, typeConfig });
    monster.putSkill(id, skill)?.destroy();
    monster.skillConfigCD.put(id, monster.config[coolDownColumn]);
    hasPassive ||= !typeConfig.isInitiative;
    world.dispatch(E_BDWorldEvent.MonsterSkillNew, skillConfig);
  }
  if (!hasPassive) return;
  actor.putImmunePhysicalDamage(BORN_SUPER_KEY, world.gameTime || 1);
  BDWorld.stepTimer(world)?.frameOnce(1, actor, startPassiveSkills, [actor]);
}

/** They are no actions: one that runs goes on. */
function startPassiveSkills(actor: MonsterActor): void {
  const { monster, releaseSkill } = actor;
  actor.removeImmunePhysicalDamage(BORN_SUPER_KEY);
  const { doing } = releaseSkill;
  for (const skill of monster.getSkillValues()) if (!skill.typeConfig.isInitiative) BDMonsterSkill.release(actor, actor, skill);
  releaseSkill.doing = doing;
}

export function stepSkills(actor: MonsterActor): void {
  const skills = actor.monster.getSkillValues();
  for (let i = 0; i < skills.length; i++) {
    if (skills[i].specialCdV > 0) skills[i].specialTime += E_BattleConfig.WORLD_DT;
    skills[i].updateFunc?.(actor, skills[i]);
  }
}

/** Monsters queue for the right to release a skill, which the world gives to a few in each step. */
export function takeTurn(actor: MonsterActor): void {
  const { monster, world } = actor;
  if (monster.skill.size() === 0) return;
  if (monster.releaseSkillTime >= world.gameTime) releaseSkill(actor);
  else if (monster.putReleaseTime <= 1) {
    monster.putReleaseTime = world.gameTime;
    world.monsterMgr.releaseList.push(actor);
  }
}

/** Any of those that are ready and have somebody in reach. */
function releaseSkill(actor: MonsterActor): void {
  const { monster, world } = actor;
  if (!BDActor.canReleaseSkill(actor)) return;
  ArrayUtils.clear(ready);
  let nearest: SBDActor | null = null;
  for (const skill of monster.getSkillValues()) {
    if (!isReady(actor, skill)) continue;
    nearest ??= BDMonsterSkill.findTarget(actor);
    if (skill.typeConfig.unwantedTarget || reaches(actor, skill, nearest)) ready.push(skill);
  }
  if (ready.length === 0) return;
  const skill = world.dice.pick(ready);
  const { id } = skill.skillConfig;
  monster.putLastSkillReleaseTime(id, world.gameTime);
  BDSkill.release(actor, id, coolDownOf(actor, skill));
  BDMonsterSkill.release(actor, nearest && reaches(actor, skill, nearest) ? nearest : actor, skill);
}

const coolDownOf = (actor: MonsterActor, { specialCdV, skillConfig }: SBDMonsterSkill): number =>
  BDActor.paced(actor, specialCdV > 0 ? specialCdV : actor.monster.getSkillConfigCD(skillConfig.id));

function isReady(actor: MonsterActor, skill: SBDMonsterSkill): boolean {
  const { monster, world } = actor;
  const { typeConfig, releaseUnwanted, specialCdV, specialTime, skillConfig } = skill;
  if (releaseUnwanted || !typeConfig.isInitiative || (typeConfig.justBoss && !world.bossBattle?.bossExist)) return false;
  const waited = specialCdV > 0 ? specialTime : world.gameTime - monster.getLastSkillReleaseTime(skillConfig.id);
  return waited >= coolDownOf(actor, skill);
}

/** The reach of a skill is a box. */
function reaches(actor: MonsterActor, { skillConfig: { castDist }, typeConfig }: SBDMonsterSkill, target: SBDActor | null): boolean {
  if (!target) return false;
  if (typeConfig.notVerifyDist || castDist === 0) return true;
  const edge = E_BattleConfig.AttackDistanceRelative ? 1 : 0;
  const isAcross = Math.abs(target.x - actor.x) <= castDist + edge * target.halfWidth;
  return isAcross && Math.abs(target.y - actor.y) <= castDist + edge * target.halfHeight;
}
