// Nothing hurts the monster until enough of its copies have fallen.
import { assign } from '../../../../../api/utils/assign';
import {
  type MonsterActor,
  SBDLiving,
  type SBDMonsterSkill,
  SBDMonsterSkill128,
  SBDMonsterSkill128Copy,
} from '../../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_AttackTargetType,
  E_BattleConfig,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_Camp,
  MONSTER_SKILL_PREV,
} from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDLiving } from '../../actors/BDLiving';
import { BDAttackTarget } from '../../attack_target/BDAttackTarget';
import { BDScreen } from '../../utils/BDScreen';
import { rate, row, unread, whole } from '../../utils/params';
import { towards } from '../../utils/paths';
import { monsterSkill } from './monsterSkill';

/**
 * The same for every copy, whatever life the monster has.
 */
const COPY_HP = 15_000;
const EDGE = 30;
/**
 * Names this skill as the cause of the immunity. start and step must use the same key, or the
 * immunity would stay.
 */
const keyOf = ({ skillConfig }: SBDMonsterSkill): string => `${MONSTER_SKILL_PREV}${skillConfig.id}`;

/**
 * Each cast makes a set of copies stamped with createIndex. The deaths within the present set are
 * counted, and step ends the immunity at unSuperCount. With five copies and an unSuperCount of 3,
 * the third death ends it and the other two fall one step later.
 */
export class BDMonsterSkill_128 extends monsterSkill('info128', () => SBDMonsterSkill128, {
  row: row({ count: whole, bodyScale: rate, _2: unread, unSuperCount: whole }),
  begin: (monster, set) => void monster.on(E_BDActorEvent.Dead, set, () => fellCopies(set, true)),
  start(monster, set, skill) {
    const { world } = monster;
    monster.putImmuneMagicDamage(keyOf(skill), world.gameTime);
    monster.putImmunePhysicalDamage(keyOf(skill), world.gameTime);
    world.dispatch(E_BDWorldEvent.InvincibleUpdate, monster);
    set.inSuper = true;
    set.destroyCount = 0;
    // Makes the copies of an earlier cast outdated, so the next step fells them. It has to precede
    // placeCopy, which stamps the new ones with it.
    set.createIndex++;
    const start = 180 * world.dice.fraction();
    // Evenly spread from a random start: four copies stand 90 degrees apart.
    for (let i = set.count - 1; i >= 0; i--) placeCopy(monster, set, start + (360 / set.count) * i);
  },
  step(monster, set, skill) {
    // Also runs without immunity, as the copies left over at its end are felled here.
    fellCopies(set);
    // unSuperCount must not exceed the number of copies, or the count could not reach it.
    if (!set.inSuper || set.destroyCount < set.unSuperCount) return;
    set.inSuper = false;
    // The others fall in the next step.
    set.createIndex++;
    monster.removeImmuneMagicDamage(keyOf(skill));
    monster.removeImmunePhysicalDamage(keyOf(skill));
    monster.world.dispatch(E_BDWorldEvent.InvincibleUpdate, monster);
  },
}) {}

/** Those of earlier sets, or all. */
function fellCopies(set: SBDMonsterSkill128, all = false): void {
  // Backwards, because removing an entry shifts those behind it.
  for (let i = set.copy.size() - 1; i >= 0; i--) {
    const copy = set.copy.getValues()[i];
    // The object may by now stand for another actor than the one it was stored as. Then the entry
    // is dropped, but nobody is killed.
    const isThere = copy.isSame(set.copy.getKeys()[i]);
    if (isThere && !all && copy.attackTarget?.ms128Copy?.createIndex === set.createIndex) continue;
    set.copy.removeAtIndex(i);
    // One that is already dying is not killed a second time.
    if (isThere && copy.dead.type === E_ActorDeadType.UnDead) BDActor.dead(copy);
  }
}

function placeCopy(monster: MonsterActor, set: SBDMonsterSkill128, angle: number): void {
  const { world, width, height } = monster;
  const { bodyScale } = set;
  const arena = world.bossBattle?.bossActionZone;
  const copy = BDAttackTarget.create(world, E_AttackTargetType.MS_128_Copy);
  const { createIndex } = set;
  copy.on(E_BDActorEvent.Dead, set, () => {
    // The number is the one from the copy's creation. Copies felled because their set is outdated
    // therefore do not count towards the present one.
    if (createIndex === set.createIndex) set.destroyCount++;
    return true;
  });
  set.copy.put(copy.uniqId, copy);
  const centre = { x: arena?.x || world.viewCenterX, y: arena?.y || world.viewCenterY };
  // Placed on a circle around the centre first, then moved inside the borders below, so a copy
  // near the edge can end up closer.
  Object.assign(copy, towards(centre, angle, E_BattleConfig.BossZoneRadius), { living: SBDLiving.create() });
  BDActor.setWidthHeight(copy, width * bodyScale, height * bodyScale);
  if (arena) BDScreen.clampActorInBossZone(world, copy, -EDGE);
  else BDScreen.clampActorInMapMoveBorder(copy, EDGE, EDGE);
  BDLiving.setMaxHp(copy, COPY_HP);
  copy.attackTarget.attackCamp = E_Camp.Player;
  const state = SBDMonsterSkill128Copy.create();
  assign(state, { createTime: world.gameTime, createIndex, config: monster.monster.config, showScale: bodyScale });
  // Carries the stamp that fellCopies compares. Without it the copy would count as outdated and
  // fall in the next step.
  copy.attackTarget.ms128Copy = state;
  world.dispatch(E_BDWorldEvent.Skill_Monster_128_Copy, copy);
}
