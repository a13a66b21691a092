/** Damage, healing and death. Hits and healings live for one call: whoever receives them destroys them. */
import type { SceneNode } from '../../engine';
import { battleRecord, flag, list, num, ownedList, ref, text } from '../runtimeRecord';
import type { SBDActor } from './actor';
import type { SBDCircle, SBDRect } from './zone';

export class SBDHit extends battleRecord('SBDHit', {
  sender: ref<SBDActor>(), // none only for the skills of monsters that have died
  receiver: ref<SBDActor>(),
  power: num,
  skillType: num, // E_BattleSkillType
  skillId: num, // the source within its type; below 100 a normal attack
  deadSkill: flag,
  camp: num,
  crit: flag, // the power holds the bonus already
  forceKill: flag, // kills ordinary monsters outright
  paramTag: text,
  skip: flag, // a shield took it
  showDelZero: flag, // a skipped hit still shows a 0
  isPayment: flag, // the price of a skill: it leaves at least 1 HP
}) {}

export class SBDHealing extends battleRecord('SBDHealing', { sender: ref<SBDActor>(), num }) {}

export class SBDDead extends battleRecord('SBDDead', {
  type: num, // E_ActorDeadType
  updateTime: num,
  aniPlayTime: num,
  aniPlayTimeSetDone: flag,
  causeActor: ref<SBDActor>(),
  causeActorId: num,
  causeSkillType: num,
  causeSkillId: num,
  causeHitParamTag: text,
}) {}

/** Windows in a dying actor that dissolves. */
export class SBDDeadMask extends battleRecord('SBDDeadMask', {
  node: ref<SceneNode>(),
  playTime: num,
  duration: num,
  circle: ownedList<SBDCircle>(),
  rect: ownedList<SBDRect>(),
  rectAngle: list<number>(), // unread
}) {}
