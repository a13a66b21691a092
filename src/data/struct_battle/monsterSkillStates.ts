/** States of the monsters' skills, by type. Lengths are world units, times ms of world time. */
import { battleRecord, flag, layered, num, own, ref, slot } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

/** Bursts of speed. */
export class SBDMonsterSkill105 extends battleRecord('SBDMonsterSkill105', {
  inActive: flag,
  monsterActor: ref<SBDActor>(),
  moveSpeed: layered, // during a burst
  cd: layered, // between the starts of two bursts
  cdTime: num,
  maxActiveTime: layered,
  activeTime: num,
}) {}

/** A run straight across the screen. */
export class SBDMonsterSkill106 extends battleRecord('SBDMonsterSkill106', {
  inViewTime: num, // all in all
  notInViewTime: num, // since it was last in view
  dirToPlayer: flag, // it has its direction
}) {}

/** The swamp that a dead monster leaves. */
export class SBDMonsterSkill107 extends battleRecord('SBDMonsterSkill107', {
  zone: slot<SBDWarnZone>(),
  powerRate: layered,
  cd: layered, // between two hits on the same target
  cdTime: num,
  maxActiveTime: layered,
  activeTime: num,
  power: num, // of the monster
}) {}

/** The blast that follows a monster's death. */
export class SBDMonsterSkill119 extends battleRecord('SBDMonsterSkill119', {
  activeTime: num, // when it comes
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  power: num,
}) {}
