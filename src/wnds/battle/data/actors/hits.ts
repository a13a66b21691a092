// What a hit and a healing do to an actor. Others change them only by listening to the questions that are asked on the way.
import { MyServer } from '../../../../data/MyServer';
import type {
  AttackTargetActor,
  PlayerActor,
  PropActor,
  SBDActor,
  SBDHealing,
  SBDHit,
  SBDLiving,
  SBDWorld,
} from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleConfig,
  E_BattleType,
  E_BDActorEvent,
  E_BDHPType,
  E_BDWorldEvent,
  E_Camp,
  E_MonsterType,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { BDAttackTarget } from '../attack_target/BDAttackTarget';
import { BDWorld, isFallen } from '../BDWorld';
import { BDMapProp } from '../map/BDMapProp';
import { BDHitCalculate } from '../utils/BDHitCalculate';
import { attackerOf } from './attackerOf';
import { BDActor } from './BDActor';

/** The largest share of a hit that protection takes. */
const maxInjuryFreeRate = 0.8;

/** Whether it cost HP. */
export function takeHit(actor: SBDActor, hit: SBDHit): boolean {
  const { world, living, hero, summoned } = actor;
  // A refused hit leaves here before any listener is asked, so it raises no event and its power
  // stays as it came.
  if (world.battleCompleteState || summoned?.notHitOrHealing || (actor.player && isDecided(world))) return false;
  if (hero && (!HERO_HAVE_HP || hero.deadTime > 0)) return false;
  if (!hit.sender && !hit.deadSkill) console.warn('receive hit with sender == null.');
  // Must be set before the listeners are asked: ProcessHit hands them the hit alone, and
  // `receiver` tells them whom it strikes.
  hit.receiver = actor;
  // Listeners come first and protection second, so `weaken` works on the power that they have
  // settled.
  askListeners(actor, hit);
  weaken(actor, hit);

  // `skip` is read only now because a listener may have set it. An actor without `living` has no
  // HP to lose, but still goes through the steps below.
  const isHurt = !!living && !hit.skip && BDActor.isCanInjury(actor);
  if (isHurt) hurt(actor, living, hit);
  // `hurt` did not run for a skipped hit, so this is its only ActorReceiveHit, with a power of 0.
  if (hit.skip && hit.showDelZero) {
    hit.power = 0;
    world.dispatch(E_BDWorldEvent.ActorReceiveHit, actor, hit);
  }
  // Props and attack targets deal with the hit themselves, even when it was skipped. A bullet that
  // is hit goes at once, whatever the power.
  if (actor.prop) BDMapProp.receiveHit(actor as PropActor, hit);
  else if (actor.attackTarget) BDAttackTarget.receiveHit(actor as AttackTargetActor, hit);
  if (actor.bullet) BDActor.dead(actor, E_ActorDeadType.CanRemove);
  if (hit.crit) world.dispatch(E_BDWorldEvent.Crit, actor, hit);
  if (hit.forceKill) world.dispatch(E_BDWorldEvent.ExecuteExist, actor);
  // True means that `hurt` ran: also when the power was rounded down to 0 or a rescue has refilled
  // the HP.
  return isHurt;
}

/** The last boss, or all who are left, are dying: what they have sent on its way takes the victory from nobody. */
const isDecided = ({ bossBattle, monster, monsterMgr: { bossMonster } }: SBDWorld): boolean =>
  !!bossBattle && bossBattle.monsterIndex < 0 && (bossMonster ? isFallen(bossMonster) : monster.getValues().every(isFallen));

function askListeners(actor: SBDActor, hit: SBDHit): void {
  const { world, living } = actor;
  // Asked only while the answer is still open: a hit that arrives as a crit or a forced kill is
  // not asked about again.
  if (!hit.crit) actor.dispatch(E_BDActorEvent.CheckCrit, actor, hit);
  if (!hit.forceKill) world.dispatch(E_BDWorldEvent.CheckForceKill, actor, hit);
  // Players, elites and bosses drop the forced kill here, whoever asked for it.
  if (!isCommon(actor)) hit.forceKill = false;
  // Raises the power just past the HP, so that the number reported fits the kill: 120.5 HP and a
  // power of 30 give 121. A power that is already enough stays.
  if (hit.forceKill && living && living.hp > hit.power) hit.power = Math.floor(living.hp) + 1;

  // The order decides who has the last word on the power: first the receiver, then the sender,
  // then the one behind the sender, and the world at the end.
  actor.dispatch(E_BDActorEvent.ProcessHit, hit);
  const { sender } = hit;
  if (sender) {
    sender.dispatch(E_BDActorEvent.ProcessToHit, actor, hit);
    // What a bullet hits, its firer hits.
    const attacker = attackerOf(sender);
    // Without this check a sender who is his own attacker would be asked twice, and a bonus of his
    // would count double.
    if (attacker !== sender) attacker.dispatch(E_BDActorEvent.ProcessToHit, actor, hit);
  }
  world.dispatch(E_BDWorldEvent.ProcessActorHit, actor, hit);
}

/** Neither elite nor boss: skills may seize it and kill it outright. */
export const isCommon = ({ player, monster }: SBDActor): boolean =>
  !player && !monster?.isBoss && (!monster || monster.config.type === E_MonsterType.Normal);

function weaken({ injuryFreeRateV, injuryFreeNumV }: SBDActor, hit: SBDHit): void {
  // The share goes first and the fixed number second. With a power of 100, a rate of 0.9 is cut to
  // 0.8 and leaves 20; a fixed 30 then stops at 1.
  if (injuryFreeRateV > 0) hit.power -= hit.power * Math.min(injuryFreeRateV, maxInjuryFreeRate);
  // A power of 1 or less is left alone, so a hit of 0 is not lifted to 1.
  if (injuryFreeNumV > 0 && hit.power > 1) hit.power = Math.max(1, hit.power - injuryFreeNumV);
}

function hurt(actor: SBDActor, living: SBDLiving, hit: SBDHit): void {
  const { world, monster } = actor;
  // Kept because a rescue or `die` may overwrite the HP; the events below report the change from
  // this value.
  const before = living.hp;
  hit.power = Math.floor(hit.power);
  // Nobody dies of a price that he pays.
  if (hit.isPayment) hit.power = Math.min(hit.power, before - 1);
  // With BeHitTime the HP count hits: each takes 1, whatever its power.
  if (hit.forceKill || (monster && E_BattleConfig.DebugMonsterDeadQuick)) living.hp = 0;
  else living.hp -= living.hpType === E_BDHPType.BeHitTime ? 1 : hit.power;
  // Has to come before the rescue and `die`, which replace the HP that this hit has left.
  if (E_BattleConfig.StatsSkillAndHeroPower && before > 0 && living.hp < before) BDHitCalculate.receiveHit(actor, hit, before, living);

  if (living.hp <= 0 && before > 0) rescue(actor, living);
  // Asked anew, since the rescue may have lifted the HP above 0.
  if (living.hp <= 0) die(actor, living, hit);
  if (actor.player || actor === world.monsterMgr.bossMonster) tellLoss(actor, living.hp, before, hit);
  if (actor.isHeard(E_BDActorEvent.ReceiveHit)) actor.dispatch(E_BDActorEvent.ReceiveHit, hit, living.hp, before);
  world.dispatch(E_BDWorldEvent.ActorReceiveHit, actor, hit);
}

/** What keeps a fallen actor on its feet: for players a skill or the showcase, for all a development switch. */
function rescue(actor: SBDActor, living: SBDLiving): void {
  const { DebugMonsterUnDead, DebugHeroUnDead, DebugBattleBug, DebugPlayerInSuperMode } = E_BattleConfig;
  const { world, monster, hero, player } = actor;
  // A switch of up to 1 keeps all monsters up, a higher one only bosses. They get half of their HP
  // back: 1001 become 500.
  if (monster && DebugMonsterUnDead > 0 && (DebugMonsterUnDead <= 1 || monster.isBoss)) living.hp = Math.floor(living.maxHpV / 2);
  if (hero && DebugHeroUnDead > 0) living.hp = Math.floor(living.maxHpV);
  if (!player) return;
  // Listeners may revive the player first; the two refills below step in only if he is still at 0
  // or less.
  world.dispatch(E_BDWorldEvent.ProcessPlayerReBorn, actor as PlayerActor);
  const isProtected = DebugPlayerInSuperMode > 0 && (DebugPlayerInSuperMode < 2 || actor.campIndex === 0);
  if (living.hp <= 0 && (world.bossBattle?.param.playType === E_BattleType.Gif || isProtected)) living.hp = Math.floor(living.maxHpV);
  if (living.hp <= 0 && (DebugBattleBug || MyServer.UnUseServer)) living.hp = Math.floor(living.maxHpV / 2);
  // UnDead is the state that `takeHealing` demands, so a rescued player can be healed again.
  if (living.hp > 0) BDActor.dead(actor, E_ActorDeadType.UnDead);
}

function die(actor: SBDActor, living: SBDLiving, hit: SBDHit): void {
  const { dead, monster, world } = actor;
  // Removes what the hit took beyond 0, so no event reports negative HP.
  living.hp = 0;
  if (hit.sender) {
    // The cause is filled in before BDActor.dead, so that whoever reacts to the death can read it.
    // The id is stored beside the actor because `reward` compares the two before it credits a
    // kill.
    dead.causeActor = attackerOf(hit.sender);
    dead.causeActorId = dead.causeActor.uniqId;
  }
  dead.causeHitParamTag = hit.paramTag;
  dead.causeSkillType = hit.skillType;
  dead.causeSkillId = hit.skillId;
  BDActor.dead(actor);
  if (!monster) return;
  const { monsterMgr } = world;
  // Counts only deaths by a hit. `reward` keeps `deadMonsterCount` apart, which also rises for
  // those who make room for a boss.
  monsterMgr.putKillMonster(monster.config.id, monsterMgr.getKillMonster(monster.config.id) + 1);
  monsterMgr.killMonsterCount++;
}

/** Of a player or the boss. */
function tellLoss(actor: SBDActor, hp: number, before: number, hit: SBDHit): void {
  const { world, player } = actor;
  if (player) {
    world.dispatch(E_BDWorldEvent.PlayerLossHP, hp, before, hit, actor as PlayerActor);
    // Only the hit that takes the HP from above 0 down to 0 reports a death; later ones don't
    // repeat it.
    if (hp > 0 || before <= 0) return;
    if (actor.campIndex > 0) world.dispatch(E_BDWorldEvent.PlayerDead, actor as PlayerActor, hit.sender);
    else BDWorld.callLater(world, BDActor, tellDeath, actor as PlayerActor, hit.sender);
  } else world.dispatch(E_BDWorldEvent.MonsterBossLossHP, hp, before);
}

/** The player's own death counts only if nobody has healed him within the step. */
function tellDeath(player: PlayerActor, sender: SBDActor | null): void {
  const { world, living } = player;
  // The battle may have ended between the hit and this delayed call, and then the death no longer
  // matters.
  if (living.hp <= 0 && !world.battleCompleteState) world.dispatch(E_BDWorldEvent.PlayerDead, player, sender);
}

export function takeHealing(actor: SBDActor, healing: SBDHealing): void {
  const { world, living, hero, player, summoned, dead } = actor;
  if (summoned?.notHitOrHealing) return;
  if (actor.camp === E_Camp.Player) healing.num += healing.num * world.chapterBuff.healHpRateV;
  // A rate of 0 or none counts as 1. For the player's camp, 50 with a chapter rate of 0.2 become
  // 60, and a heal rate of 1.5 makes them 90.
  healing.num = Math.floor(healing.num * (living?.healRateV || 1));
  if (!living || dead.type !== E_ActorDeadType.UnDead || (hero && hero.deadTime > 0)) return;
  const before = living.hp;
  // Only the HP are capped, not `num`: 90 of 100 HP healed by 30 end at 100, and the listeners
  // below still read 30.
  if (healing.num !== 0) living.hp = Math.min(before + healing.num, living.maxHpV);
  // Sent even when the HP were full already. The boss's gain uses the same event as his loss, so
  // its listeners must compare both values.
  if (player) world.dispatch(E_BDWorldEvent.PlayerAddHP, living.hp, before, actor);
  else if (actor === world.monsterMgr.bossMonster) world.dispatch(E_BDWorldEvent.MonsterBossLossHP, living.hp, before);
  actor.dispatch(E_BDActorEvent.ReceiveHealing, healing);
  world.dispatch(E_BDWorldEvent.ActorReceiveHealing, actor, healing);
}
