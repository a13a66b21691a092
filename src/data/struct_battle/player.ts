/** The player characters and their weapons. */

import type { CDPlayerBase, CDPlayerWeapon } from '../excel';
import { battleRecord, flag, layered, link, num, numMap, own, ownedMap, ref, slot } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { Player } from '../struct';
import type { PlayerActor, SBDActor } from './actor';
import type { SBDNormalAttack } from './hero';
import type {
  SBDWeaponSkillBingShuangZhiJian,
  SBDWeaponSkillHeiDongMoDaoShu,
  SBDWeaponSkillHeiJingQuanBi,
  SBDWeaponSkillMoYinQin,
  SBDWeaponSkillPaoPaoQiang,
  SBDWeaponSkillPoDao,
} from './weaponSkill';

export class SBDPlayer extends battleRecord('SBDPlayer', {
  sdPlayer: ref<Player>(), // none for the signed-in player's live record
  config: link<CDPlayerBase>(),
  skill: num,
  aiMove: num,
  inTouch: flag, // the stick is held
  showListenerInitComplete: flag,
  touchAngle: num, // where to run
  nextAiReleaseWeaponSkillTime: num,
  nextAiMoveTime: num,
  aiMoveAngleIdx: num, // of 20 directions, -1 after a touch
  inAiMove: flag,
  aiMoveStartTime: num,
  lossHp: num,
  weapon: own(() => SBDPlayerWeapon),
  agent: slot<RvoAgent>(), // among the heroes
  summonedCount: num,
  campIndex: num,
  disorientation: numMap<string>(), // runs the other way
  campPower: numMap<number>(), // sums of his side's attack power, by who counts
  campPowerFrame: num, // the step in which they hold
}) {}

/** The weapon in use; only its own state is filled. */
export class SBDPlayerWeapon extends battleRecord('SBDPlayerWeapon', {
  attackType: num, // E_NormalAttackType
  attackSubType: num,
  config: link<CDPlayerWeapon>(),
  starLevel: num,
  powerRate: layered,
  haveActiveSkill: flag,
  unAttackTime: num,
  attackDistance: layered,
  attackCD: layered,
  attackSpeed: layered,
  attackPower: layered,
  attackTarget: ref<SBDActor>(),
  normalAttack: ownedMap<SBDNormalAttack, number>(),
  mp: num,
  wantToRelease: flag,
  releaseActiveSkill: ref<(player: PlayerActor) => boolean>(),
  releaseActiveSkillCount: num,
  wsPoDao: slot<SBDWeaponSkillPoDao>(),
  wsHeiJingQuanBi: slot<SBDWeaponSkillHeiJingQuanBi>(),
  wsPaoPaoQiang: slot<SBDWeaponSkillPaoPaoQiang>(),
  wsHeiDongMoDaoShu: slot<SBDWeaponSkillHeiDongMoDaoShu>(),
  wsBingShuangZhiJian: slot<SBDWeaponSkillBingShuangZhiJian>(),
  wsMoYinQin: slot<SBDWeaponSkillMoYinQin>(),
}) {}
