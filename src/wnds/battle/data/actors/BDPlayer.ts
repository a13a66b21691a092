// The player characters. Their filters tell friend from foe for the whole battle.
import { MathUtils } from '../../../../api/math/MathUtils';
import { E_Timer } from '../../../../api/timer/E_Timer';
import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import { assign } from '../../../../api/utils/assign';
import { CDPlayerBase } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import type { Player } from '../../../../data/struct';
import { type PlayerActor, SBDActor, SBDLiving, SBDPlayer, type SBDWorld } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_ActorMainType,
  E_AttackTargetType,
  E_BattleConfig,
  E_BattleMode,
  E_BattleType,
  E_BDWorldEvent,
  E_Camp,
  E_CampMask,
  E_MonsterType,
  E_NormalAttackType,
  E_NumDepth,
  E_PlayerPropertyId,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { CommonConstant } from '../../../../shared/server_data/SDConstant';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { BDWorld } from '../BDWorld';
import { BDAddBuff } from '../buff/BDAddBuff';
import { favourWeapon } from '../buff/favours';
import { BDPlayType_PoisonZone } from '../play_type/BDPlayType_PoisonZone';
import { BDWeapon } from '../player_weapon/BDWeapon';
import { BDBattleCoverMode } from '../utils/BDBattleCoverMode';
import { BDCollision } from '../utils/BDCollision';
import { search, widen } from '../utils/search';
import { BDActor } from './BDActor';
import { BDLiving } from './BDLiving';
import { BDMove } from './BDMove';
import { steerPlayer, updateFindMonster } from './playerMove';
import { initListener, stepShield } from './playerTalents';

/** After a touch of the stick, and at the start, the game waits before it steers. */
const AI_WAIT_MS = 1618;
/**
 * In these three, players fight each other: `versusHpRate` raises their HP, and `place` gives them
 * their own starting points.
 */
const { Arena, MonopolyBattle, BattleKing } = E_BattleType;
/** How far apart the players of a duel begin. */
const DUEL_DISTANCE = 520;
/** How near they come to each other by themselves. */
const DUEL_REACH = 100;
/** The longest that the other one takes to see that his weapon is ready: about as long as a thumb. */
const RIVAL_WAIT_MS = 3000;

/**
 * Stands in for a missing or unwanted list, so the loops over it simply do not run.
 */
const NOBODY: readonly never[] = [];
/**
 * Scratch list of `getCampPowerCount`; it must be empty between calls, because `getCampActorList`
 * only appends.
 */
const counted: SBDActor[] = [];

export class BDPlayer {
  /**
   * Gives null for an unknown configuration before anything in the world has changed. Side 0
   * becomes the controlled player; any other side sets `haveOtherPlayer`, without which the
   * filters treat nobody on the players' side as an opponent.
   */
  static create(world: SBDWorld, configId: number, campIndex: number, owner: Player): PlayerActor | null {
    const config = BDPlayer.getConfig(configId);
    if (!config) return null;
    const player = SBDActor.create() as PlayerActor;
    if (campIndex === 0) world.ctrlPlayer = player;
    else world.haveOtherPlayer = true;
    const component = SBDPlayer.create();
    assign(player, { world, campIndex, camp: E_Camp.Player, actorMainType: E_ActorMainType.Player });
    assign(player, { living: SBDLiving.create(), player: component });
    component.config = config;
    component.campIndex = campIndex;
    // Stays null for the player of this client, so a value here marks somebody else's data.
    component.sdPlayer = owner === MyServer.sdPlayer ? null : owner;
    place(player);
    world.putCampPlayer(campIndex, player);
    const isSteered = !!world.bossBattle?.param.fms.supportAiMove;
    // Without steering by the game, the next move lies a month ahead, which no battle reaches;
    // with it, the first comes 1618 ms after the start.
    if (campIndex === 0) component.nextAiMoveTime = world.gameTime + (isSteered ? AI_WAIT_MS : E_Timer.Month);

    initNumbers(player, owner);
    BDWeapon.init(player);
    favourWeapon(player, owner);
    initListener(player);
    if (E_BattleConfig.AutoBattleCoverMode && world.battleMode === E_BattleMode.AutoFind) BDBattleCoverMode.setActorSuper(player);
    // Reads the HP when it is called, not when it is registered.
    const showHp = (): void => world.dispatch(E_BDWorldEvent.PlayerAddHP, player.living.hp, player.living.hp);
    player.living.maxHp.addReceiver(E_NumDepth.Final, showHp, player, 0, false);
    // Comes last, so that the player joins the world with place, numbers, weapon and listeners
    // ready.
    BDActor.addActor(player);
    return player;
  }

  static update(player: PlayerActor): void {
    const { config, agent } = player.player;
    if (!config) return;
    updateFindMonster(player);
    BDWeapon.update(player);
    stepShield(player);
    face(player);
    // Has to follow `face`, which may move the player in a duel; otherwise the crowd would reckon
    // with his old place.
    agent?.position.setTo(player.x, player.y);
  }

  static dead(_player: PlayerActor): void {}

  static destroy(_player: PlayerActor): void {}

  static updateAiMove(world: SBDWorld): void {
    steerPlayer(world);
  }

  static getConfig(id: number): CDPlayerBase | null {
    return CDPlayerBase.getData(id);
  }

  /** The player on whose side an actor fights; without one, the player of the battle that runs. */
  static getCtrlPlayer(actor: SBDActor | null): PlayerActor | null {
    // The running battle counts only when no actor is given: an actor whose side has no player
    // gives null.
    return (actor ? actor.world.getCampPlayer(actor.campIndex) : BDWorld.runningWorld?.ctrlPlayer) ?? null;
  }

  /** Whoever may be hit on behalf of `by`. */
  static filterTarget(candidate: SBDActor, by: SBDActor | null): boolean {
    // Nobody on the players' side can be hit unless `by` is known and belongs to another side;
    // heroes also need HP of their own.
    if (candidate.camp === E_Camp.Player) return isOpponent(candidate, by) && (!candidate.hero || HERO_HAVE_HP);
    const { monster, bullet, prop, attackTarget } = candidate;
    if (candidate.camp !== E_Camp.Monster || candidate.dead.type !== E_ActorDeadType.UnDead) return false;
    // A monster cannot be hit while its `bossShowTime` is above 0.
    if (monster) return monster.bossShowTime <= 0;
    if (bullet) return bullet.canHitDown;
    if (prop) return prop.needHit;
    if (!attackTarget) return true;
    // Without `by` a statue is not out of place, so it can still be hit.
    const isOutOfPlace = attackTarget.type === E_AttackTargetType.Statue && isRanged(by);
    return attackTarget.attackCamp === E_Camp.Player && !isOutOfPlace;
  }

  /** The living among them. */
  static filterLivingTarget(candidate: SBDActor, by: SBDActor | null): boolean {
    // Shots that can be hit down pass `filterTarget`, but they are not living and are dropped
    // here.
    if (candidate.camp === E_Camp.Player) return !candidate.bullet && BDPlayer.filterTarget(candidate, by);
    if (candidate.camp !== E_Camp.Monster || !candidate.living || candidate.dead.type !== E_ActorDeadType.UnDead) return false;
    return !candidate.monster || candidate.monster.bossShowTime <= 0;
  }

  /** Whoever is on the side of `by`; without one, on any player's side. */
  static filterCamp(candidate: SBDActor, by: SBDActor | null): boolean {
    if (candidate.camp !== E_Camp.Player) return false;
    // With a single player the whole camp is one side, so even bullets pass; with several, bullets
    // are left out and the side must match.
    if (!candidate.world.haveOtherPlayer) return true;
    return !candidate.bullet && (!by || by.campIndex === candidate.campIndex);
  }

  /** Adds the actors of an actor's side: the player, the heroes from the highest id down, then the summoned units. */
  static getCampActorList(actor: SBDActor, out: SBDActor[] = [], onlyLiving = true, mask: number = E_CampMask.All): SBDActor[] {
    // Appends to `out` without clearing it, so a caller who reuses a list has to empty it himself.
    const { world, campIndex } = actor;
    const player = world.getCampPlayer(campIndex);
    if (mask & E_CampMask.Player && player) out.push(player);
    const heroes = (mask & E_CampMask.Hero && world.getCampHero(campIndex)?.getCampHeroValues()) || NOBODY;
    for (let i = heroes.length - 1; i >= 0; i--) {
      const { living } = heroes[i];
      // Heroes count as living by their HP, and one without a `living` part is kept; the units
      // below go by their type of death.
      if (!onlyLiving || !living || living.hp > 0) out.push(heroes[i]);
    }
    const units = (mask & E_CampMask.Summoned && world.getCampSummoned(campIndex)?.getCampSummonedValues()) || NOBODY;
    for (let i = units.length - 1; i >= 0; i--) {
      const { summoned, dead } = units[i];
      // Such units are left out even when the dead are asked for.
      if (summoned.notHaveHp || summoned.notHitOrHealing) continue;
      if (!onlyLiving || dead.type === E_ActorDeadType.UnDead) out.push(units[i]);
    }
    return out;
  }

  /** The attack power of an actor's side, as it was when first asked for in this step. */
  static getCampPowerCount(actor: SBDActor, mask: number = E_CampMask.Player | E_CampMask.Hero): number {
    const side = BDPlayer.getCtrlPlayer(actor)?.player;
    if (!side) return 0;
    // Sums are kept for each mask and thrown away at the first question in a new step. A player
    // with 100 and two heroes with 50 give 200, and the same mask keeps giving 200 in this step
    // even if a power changes.
    if (side.campPowerFrame !== actor.world.frameIndex) side.campPower.clear();
    side.campPowerFrame = actor.world.frameIndex;
    let sum = side.getCampPower(mask);
    // A sum of 0 looks like one not yet counted, so it is counted again each time.
    if (sum) return sum;
    for (const one of BDPlayer.getCampActorList(actor, counted, true, mask)) sum += one.attackPowerV;
    ArrayUtils.clear(counted);
    side.putCampPower(mask, sum);
    return sum;
  }
}

/** Players who fight each other have many times the HP. */
export const versusHpRate = ({ bossBattle }: SBDWorld): number =>
  [Arena, MonopolyBattle, BattleKing].includes(bossBattle?.param.playType ?? 0) ? CommonConstant.versusHpRate : 1;

function place(player: PlayerActor): void {
  const { world, campIndex } = player;
  const playType = world.bossBattle?.param.playType;
  // Side 0 begins at -260 and side 1 at 260, which makes the 520 between them.
  if (playType === Arena || playType === MonopolyBattle) player.y = DUEL_DISTANCE * (campIndex - 0.5);
  if (playType !== BattleKing || campIndex === 0) return;
  // The zone must exist before its radius is asked for below, so side 1 has to be created before
  // the higher ones.
  if (campIndex === 1) BDPlayType_PoisonZone.create(world);
  // Keeps half a view and a little more from the edge: a radius of 2000 and a half view of 600
  // give between 1272 and 1400.
  const distance = BDPlayType_PoisonZone.getRadius(world) - world.halfViewHeight - world.dice.random(0, 128);
  // Each side gets its own quarter: side 1 between 0 and 54 degrees, side 2 between 90 and 144.
  // Neighbours are thus at least 36 degrees apart, but a fifth side would share the quarter of the
  // first.
  const angle = 90 * (campIndex - 1) + world.dice.random(0, 54);
  player.x = distance * MathUtils.cosAngle(angle);
  player.y = distance * MathUtils.sinAngle(angle);
}

function initNumbers(player: PlayerActor, owner: Player): void {
  const attributes = SDPlayer.getFightAttr(owner);
  // An attribute that the owner lacks counts as 0.
  const get = (property: E_PlayerPropertyId): number => attributes.get(property) ?? 0;
  const { Health, MovementSpeed, Attack, DamageReduction, CriticalChance, CriticalDamage } = E_PlayerPropertyId;
  BDLiving.setMaxHp(player, get(Health) * versusHpRate(player.world));
  BDActor.setConfigBaseMoveSpeed(player, get(MovementSpeed));
  for (const property of [Attack, CriticalDamage]) BDAddBuff.processActorBuff(player, get(property), E_NumDepth.Config, property);
  // These two are shares already.
  for (const property of [DamageReduction, CriticalChance]) {
    // Brings a share to the scale of the battle: if the base were 10000, 0.05 would become 500.
    BDAddBuff.processActorBuff(player, get(property) * E_BattleConfig.PERCENT_BASE, E_NumDepth.Config, property);
  }
}

/** In battles where nobody holds a stick, players turn to their enemies by themselves. */
function face(player: PlayerActor): void {
  const { world } = player;
  if (!world.bossBattle) return;
  const { fms, gifWeaponId } = world.bossBattle.param;
  if (fms.playerAutoFaceToMonster === 1) {
    // Takes the last in the list that is not a normal monster; if there is none, the player keeps
    // his direction.
    const rare = world.getMonsterValues().findLast(({ monster }) => monster.config.type !== E_MonsterType.Normal);
    if (rare) BDMove.turnTo(player, rare);
  } else if (fms.playerAutoFaceToMonster === 2) {
    // Turns now and then instead of in every step: at steps 30, 98 and 166, or with `gifWeaponId`
    // at 30, 75 and 120.
    if (world.frameIndex % (gifWeaponId ? 45 : 68) === 30) turnToSomebody(player);
  } else if (fms.playerAutoFaceToEnemy) approach(player, world.getCampPlayer(1));
}

function turnToSomebody(player: PlayerActor): void {
  search((found) => {
    // Each circle collects into the same map that is then drawn from; if it stays empty, the
    // player keeps his direction.
    widen(found, 80, 80, 321, 1, (r) => BDCollision.retrieveCircle(player, 0, 0, r, BDPlayer.filterLivingTarget, found));
    if (found.size() > 0) BDMove.turnTo(player, player.world.dice.pick(found.getValues()));
  });
}

function approach(player: PlayerActor, opponent: PlayerActor | null): void {
  if (!opponent || opponent === player) return;
  // Both turn before they step, because a step follows the `dx` and `dy` that turning has set.
  BDMove.turnTo(player, opponent);
  BDMove.turnTo(opponent, player);
  if (BDMove.canMove(opponent)) BDWeapon.useAtTimes(opponent, 0, RIVAL_WAIT_MS);
  // Measured before the step, and both walk, so they can end a little nearer: from 104 with steps
  // of 3 each they come to 98 and stop.
  if (BDActor.getActorDistance(player, opponent) <= DUEL_REACH) return;
  BDMove.activeMoveBySpeed(player);
  BDMove.activeMoveBySpeed(opponent);
}

/** Shots are in nobody's way, unless they can be hit down. */
const isOpponent = (candidate: SBDActor, by: SBDActor | null): boolean =>
  candidate.world.haveOtherPlayer && !!by && by.campIndex !== candidate.campIndex && candidate.bullet?.canHitDown !== false;

/** Heroes who shoot and chant leave statues alone. */
const isRanged = (by: SBDActor | null): boolean =>
  by?.hero?.attackType === E_NormalAttackType.Chant || by?.hero?.attackType === E_NormalAttackType.Fire;
