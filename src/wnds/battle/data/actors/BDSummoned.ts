// Creatures that heroes, skills and other creatures bring into the battle. They stay near their owner and fight on their own; what
// is special about a kind stands in its own system.
import { assign } from '../../../../api/utils/assign';
import { CDSummoned } from '../../../../data/excel';
import { SBDActor, SBDLiving, SBDSummoned, SBDSummonedMgr, type SBDWorld, type SummonedActor } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_ActorMainType,
  E_BDActorEvent,
  E_BDUpdateIndex,
  E_BDWorldEvent,
  E_Camp,
  E_NumDepth,
  E_SummonedConfigId,
} from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';
import { members } from '../slots';
import { BDScreen } from '../utils/BDScreen';
import { search, widen } from '../utils/search';
import { base } from '../utils/stats';
import { BDActor } from './BDActor';
import { BDHero } from './BDHero';
import { BDLiving } from './BDLiving';
import { BDMove } from './BDMove';
import { BDNormalAttack } from './BDNormalAttack';
import { BDPlayer } from './BDPlayer';
import {
  aimAt,
  closeIn,
  enoughTargets,
  findNormalAttackTarget,
  forgetLostTarget,
  lookAround,
  shouldGoBack,
  strikeOrShoot,
} from './fighters';

/** How often a unit looks for another target when the present one is out of reach. */
const FIND_EVERY_MS = 200;
const RADIUS = 16;
/** Share of the follow distance within which a unit stops going back. */
const WITHIN = 0.382;

/**
 * A unit lives through create, then update until it dies, then dead and destroy. The special part
 * registered for its config id joins in through create, dead and updateFunc. Each update first
 * decides on the way back to the owner and only then on targets, so following has the last word on
 * movement.
 */
export class BDSummoned {
  /** Its place is set by whoever calls; a walking bomb needs no owner. */
  static create(world: SBDWorld, maker: SBDActor | null, id: number): SummonedActor | null {
    const config = BDSummoned.getConfig(id);
    // Only ZhaDanRen falls back on the controlled player. Any other id without a maker gives null,
    // and so does an unknown id, before anything has been registered.
    const owner = maker ?? (id === E_SummonedConfigId.ZhaDanRen ? world.ctrlPlayer : null);
    if (!config || !owner) return null;
    const { campIndex } = owner;
    const unit = SBDActor.create() as SummonedActor;
    assign(unit, { world, campIndex, camp: E_Camp.Player, actorMainType: E_ActorMainType.Summoned, aAName: config.name });
    assign(unit, { living: SBDLiving.create(), summoned: SBDSummoned.create() });
    assign(unit.summoned, { config, campIndex, belongActor: owner });
    BDLiving.setMaxHp(unit, 0);
    // Filed under camp and uniqId, the same pair by which destroy takes it out again.
    getCampMgr(world, campIndex).putCampSummoned(unit.uniqId, unit);

    // Base values come first, so that the special part can build on them or override them.
    initSummoned(unit);
    const special = members.summoned[id];
    if (special) special.create(unit);
    else console.error(`unknown summoned config when init with id = ${id}.`);
    // Zero makes wantsTarget answer yes at once, so a target is chosen afresh after a skill,
    // without waiting for FIND_EVERY_MS.
    unit.on(E_BDActorEvent.StopReleaseSkill, unit.summoned, () => {
      unit.summoned.findTargetTime = 0;
    });
    const player = BDPlayer.getCtrlPlayer(unit);
    // If the owner goes first, the unit passes to the player, and following and searching then
    // measure from him.
    owner.on(E_BDActorEvent.Destroy, unit.summoned, () => {
      if (player) unit.summoned.belongActor = player;
    });
    BDActor.addActor(unit);
    world.dispatch(E_BDWorldEvent.SummonedCreate, unit);
    // Asked only after the special part has run, because doNotAddCount may be set there.
    if (player && !unit.summoned.doNotAddCount) {
      player.player.summonedCount++;
      world.dispatch(E_BDWorldEvent.SummonedCountUpdate);
    }
    // The caller sets the place after create returns, so clamping has to wait. The uniqId goes
    // along because the record may by then belong to another actor.
    BDWorld.callLater(world, BDSummoned, holdOnMap, unit, unit.uniqId);
    return unit;
  }

  /**
   * Id 0 means no unit and gives null without a warning; `quiet` silences the warning for unknown
   * ids too.
   */
  static getConfig(id: number, quiet = false): CDSummoned | null {
    const config = id ? CDSummoned.getData(id) : null;
    if (id && !config && !quiet) console.warn(`can not find summoned config. id = ${id}`);
    return config;
  }

  static update(unit: SummonedActor): void {
    const { world, summoned: self, dead, createTime } = unit;
    if (!self.config) return;
    const { lifeTime } = self.config;
    // A lifeTime of 0 or less never runs out. The type is read again below, so a unit that expires
    // here no longer follows or fights in this update.
    if (lifeTime > 0 && dead.type === E_ActorDeadType.UnDead && world.gameTime - createTime >= lifeTime) BDActor.dead(unit);
    if (dead.type !== E_ActorDeadType.UnDead) {
      // The special part keeps running for dead units, so an updateFunc has to check for death
      // itself.
      self.updateFunc?.(unit, E_BDUpdateIndex.Common);
      return;
    }
    forgetLostTarget(self);
    // Joined here and not in create, because the place is known only by now. Without a crowd the
    // agent stays null and the next update tries again.
    if (!self.agent && !self.canNotMove) joinCrowd(unit);
    self.updateFunc?.(unit, E_BDUpdateIndex.Common);
    // A unit on its way back loses its target here, so the search below runs in every update. It
    // can still strike while walking, but updateAttackTarget does not let it close in.
    updateFollow(unit);
    BDNormalAttack.update(unit, self.normalAttack);
    if (!self.canNotAttack) {
      if (wantsTarget(unit)) findAttackTarget(unit);
      updateAttackTarget(unit);
    }
    // Whatever moved the unit, the crowd has to go on from where it really stands.
    self.agent?.position.setTo(unit.x, unit.y);
  }

  static dead(unit: SummonedActor): void {
    members.summoned[unit.summoned.config.id]?.dead?.(unit);
  }

  static destroy({ world, campIndex, uniqId }: SummonedActor): void {
    world.getCampSummoned(campIndex)?.removeCampSummoned(uniqId);
  }

  static getSummonedByConfigId(world: SBDWorld, id: number): SummonedActor | null {
    return world.getSummonedValues().find(({ summoned }) => summoned.config.id === id) ?? null;
  }
}

/**
 * Makes the camp's manager on first use, so a camp without summoned units has none.
 */
function getCampMgr(world: SBDWorld, campIndex: number): SBDSummonedMgr {
  const known = world.getCampSummoned(campIndex);
  if (known) return known;
  const camp = SBDSummonedMgr.create();
  camp.campIndex = campIndex;
  world.putCampSummoned(campIndex, camp);
  return camp;
}

function initSummoned(unit: SummonedActor): void {
  const { summoned: self, attackPower, world } = unit;
  const { config } = self;
  self.attackType = BDNormalAttack.getType(config.attackType);
  self.attackSubType = BDNormalAttack.getSubType(self.attackType, config.attackType);
  base(self.followDistance, config.followDistance);
  base(unit.attackDistance, config.attackDistance);
  base(unit.attackCD, config.attackSpeed);
  BDActor.setConfigBaseMoveSpeed(unit, config.moveSpeed);
  // With 100 at Equip and a summonedPowerV of 0.2, this sender yields 20.
  attackPower.addSender(E_NumDepth.FixedSkillBuff, () => attackPower.getV(E_NumDepth.Equip) * world.chapterBuff.summonedPowerV);
}

/** Without power of its own a unit never strikes. */
const hasPower = ({ attackPower }: SummonedActor): boolean => attackPower.getV(E_NumDepth.Config) > 0;

function holdOnMap(unit: SummonedActor, uniqId: number): void {
  if (unit.isSame(uniqId)) BDScreen.clampActorInMapMoveBorder(unit);
}

function joinCrowd(unit: SummonedActor): void {
  const { world, campIndex, x, y, attackDistanceV } = unit;
  const agent = BDHero.getCampMgr(world, campIndex).heroRvo?.addAgent(x, y) ?? null;
  // Short reach makes a unit heavier in the crowd: a reach of 100 gives a mass of 308, one of 400
  // gives 208, plus a random part of up to 32 that keeps equal units apart.
  if (agent) assign(agent, { radius: RADIUS, mass: (1024 - attackDistanceV) / 3 + world.dice.random(0, 32) });
  unit.summoned.agent = agent;
}

function updateFollow(unit: SummonedActor): void {
  const self = unit.summoned;
  // The former state keeps the unit from wavering at the limit. With a limit of 300 it leaves
  // beyond 300, or beyond about 333 while busy with a target, and walks until it is nearer than
  // about 115.
  const wasGoing = self.followActor;
  self.followActor = false;
  // The flag is already cleared, so a unit that is held still gives up its return and starts again
  // only beyond the limit.
  if (self.canNotMove || !BDMove.canMove(unit)) return;
  const distance = BDActor.getActorDistance(unit, self.belongActor);
  self.followActor = shouldGoBack(self, wasGoing, distance, self.followDistanceV, WITHIN);
  if (!self.followActor) return;
  aimAt(self, null);
  if (self.agent) BDMove.moveByAgent(unit, self.agent, self.belongActor, !wasGoing);
}

function updateAttackTarget(unit: SummonedActor): void {
  const { summoned: self } = unit;
  strikeOrShoot(unit, self, self.config.hitBulletNum, hasPower);
  if (self.attackTarget && !self.followActor) closeIn(unit, self.agent, self.attackTarget);
}

/**
 * Without a target, or after a reset to 0, it searches at once. Otherwise it waits 200 ms, unless
 * the target is done, and even then keeps one in reach: with a reach of 100 and a half width of
 * 16, a target at 110 stays and one at 120 starts a search.
 */
function wantsTarget({ world, summoned, attackDistanceV, halfWidth, x, y }: SummonedActor): boolean {
  const { attackTarget, attackTargetDone, findTargetTime } = summoned;
  if (!attackTarget || findTargetTime === 0) return true;
  if (!attackTargetDone && world.gameTime - findTargetTime < FIND_EVERY_MS) return false;
  return BDActor.getActorDistanceByPos(attackTarget, x, y) > attackDistanceV + halfWidth;
}

/** Near the unit first; then, if it can go there, as far as it may, around its owner and around the player. */
function findAttackTarget(unit: SummonedActor): void {
  const { world, summoned: self } = unit;
  const player = BDPlayer.getCtrlPlayer(unit);
  const edge = Math.max(unit.halfWidth, unit.halfHeight);
  const limit = self.followDistanceV;
  // Noted even if nobody is found, but this only slows units that have a target; the others search
  // in every update.
  self.findTargetTime = world.gameTime;
  search((found) => {
    const look = (half: number): unknown => lookAround(unit, unit, half, found);
    const half = widen(found, edge + 32, 128, BDActor.getReach(unit) + edge, enoughTargets(unit), look);
    if (found.size() === 0 && !self.canNotMove && BDMove.canMove(unit)) {
      // Goes on from the width already searched and now settles for a single candidate. With a
      // limit of 300 and a distance of 200, it looks as far as 130.
      widen(found, half, 68, limit - BDActor.getActorDistance(unit) + 30, 1, look);
      if (found.size() === 0) lookAround(unit, self.belongActor, 0.618 * limit, found);
      if (found.size() === 0 && player) lookAround(unit, player, 0.8 * limit, found);
    }
    // An empty search leaves the present target as it is.
    if (found.size() === 0) return;
    aimAt(self, findNormalAttackTarget(unit, self.attackTarget, found.getValues()));
    if (self.attackTarget) self.targetDistance = BDActor.getActorDistance(unit, self.attackTarget);
  });
}
