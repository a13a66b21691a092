// Skills around the player: circling blades, laser lines along his way, a statue that throws stones when it is hit, and bombs on legs.
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { assign } from '../../../../../api/utils/assign';
import {
  type AttackTargetActor,
  type PlayerActor,
  SBDBattleSkill260000,
  SBDBattleSkill260000Bullet,
  SBDBattleSkill260000Info,
  SBDBattleSkill270000,
  SBDBattleSkill270000Info,
  SBDBattleSkill270000Line,
  SBDBattleSkill290000,
  SBDBattleSkill290000Statue,
  SBDBattleSkill290000Stone,
  SBDBattleSkill300000,
} from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_AttackTargetType, E_BDWorldEvent, E_Camp, E_CampMask, E_SummonedConfigId } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDPlayer } from '../../actors/BDPlayer';
import { BDAttackTarget } from '../../attack_target/BDAttackTarget';
import { BDScreen } from '../../utils/BDScreen';
import { forWhile, isDue, openZone, place, setCircle, setRect, stepAll, strike, sweep, turn } from '../../utils/effects';
import { summon } from '../../utils/heroes';
import { half, more, ms, perStep, radians, rate, row, whole } from '../../utils/params';
import { inSectors, towards } from '../../utils/paths';
import { battleSkill } from './battleSkill';
import { blowOf, isBatchDue, isReleased, isTransformed } from './release';

/** No enemy suffers more often from the same thing. */
const HIT_AGAIN_MS = 1000;
/**
 * Blades and stones move in each step but look for enemies just once in this time, each by its own
 * nextCheckTime.
 */
const CHECK_MS = 100;
/**
 * Applies perStep first and radians second, so that spin can add the result to an angle once per
 * step without a further factor.
 */
const turning = (degrees: number): number => radians(perStep(degrees));

// ---- Blades ----

const BLADE = blowOf(260000);

export class BDSkill_260000 extends battleSkill(260000, () => SBDBattleSkill260000, {
  grows: more({ createNum: whole, powerRate: rate }),
  levels: {
    1: row(
      { createDuration: ms, createRadius: whole, createNum: whole, bulletRadius: whole, bulletContinueTime: ms },
      { bulletRadianSpeed: turning, zoneRadianSpeed: turning, powerRate: rate },
    ),
    6: more({ powerRate: rate, createNum: whole }),
  },
  // Blades already out are stepped before either exit, so they circle on and end in time even
  // while a transformed player puts off the next batch.
  step(player, skill) {
    const { world, uniqId } = player;
    stepAll(player, skill, skill.info, circle);
    if (skill.createNum < 1 || !isBatchDue(player, skill)) return;
    // isBatchDue reads 0 as "no batch yet". Without the 1, a batch made at game time 0 would be
    // followed by another in the next step.
    skill.lastCreateTime = world.gameTime || 1;
    // The player has one info under his id. If blades of an earlier batch still circle, the new
    // ones join them there.
    const info = skill.getInfo(uniqId) ?? SBDBattleSkill260000Info.create();
    info.belong = player;
    skill.putInfo(uniqId, info);
    // Drawn once for the whole batch: if blades of one batch turned different ways, their even
    // spacing would be lost.
    const clockwise = world.dice.chance(0.5);
    for (let i = 0; i < skill.createNum; i++) {
      const blade = SBDBattleSkill260000Bullet.create();
      // Spreads the batch evenly over the circle: with createNum 4 the blades start at 0, a
      // quarter, a half and three quarters of a turn.
      assign(blade, { createTime: world.gameTime, clockwise, radian: (2 * Math.PI * i) / skill.createNum });
      setCircle(world, openZone(world, around(player, skill, blade), 0, blade.zone), skill.bulletRadius);
      info.putBullet(blade.uniqId, blade);
      world.dispatch(E_BDWorldEvent.Skill_260000_Bullet, blade.zone);
    }
  },
}) {}

/** Sounds go on for as long as somebody has blades. */
function circle(player: PlayerActor, skill: SBDBattleSkill260000, { bullet }: SBDBattleSkill260000Info): boolean {
  stepAll(player, skill, bullet, spin);
  return bullet.size() === 0;
}

/**
 * Starts from where the player stands now, so the circle travels with him. The blade keeps its
 * angle in radians while towards takes degrees, hence the factor.
 */
const around = (
  player: PlayerActor,
  { createRadius }: SBDBattleSkill260000,
  { radian }: SBDBattleSkill260000Bullet,
): { x: number; y: number } => towards(player, radian * RADIAN_TO_ANGLE, createRadius);

/**
 * Two angles change here: blade.radian is the place on the circle around the player, zone.radian
 * the blade's turn about itself. The drawn direction affects just the first.
 */
function spin(player: PlayerActor, skill: SBDBattleSkill260000, blade: SBDBattleSkill260000Bullet): boolean {
  const { world } = player;
  const { zone, clockwise, createTime } = blade;
  // A blade whose time is up leaves before it moves or strikes again; true reports it as finished.
  if (world.gameTime - createTime >= skill.bulletContinueTime) return true;
  blade.radian += clockwise ? -skill.bulletRadianSpeed : skill.bulletRadianSpeed;
  place(world, zone, around(player, skill, blade));
  turn(world, zone, zone.radian + skill.zoneRadianSpeed);
  if (isDue(world, blade, 'nextCheckTime', CHECK_MS)) {
    // The memory of who was hit belongs to the blade, so the pause of HIT_AGAIN_MS holds for one
    // blade and one enemy. Another blade may hit the same enemy meanwhile.
    strike(player, zone, skill.powerRate * BDPlayer.getCampPowerCount(player), BLADE, blade.target, HIT_AGAIN_MS);
  }
  return false;
}

// ---- Laser lines ----

const LASER = blowOf(270000);

export class BDSkill_270000 extends battleSkill(270000, () => SBDBattleSkill270000, {
  grows: more({ createNum: whole, powerRate: rate }),
  levels: {
    1: row({ createDuration: ms, createNum: whole, continueTime: ms, hitDuration: ms, width: whole, powerRate: rate }),
    6: more({ powerRate: rate, createNum: whole }),
  },
  // One set of lines exists at a time. When burn ends the old set, the next one begins in the same
  // step with a point at the player's feet.
  step(player, skill) {
    stepAll(player, skill, skill.info, burn);
    if (skill.info.size() > 0 || skill.createNum < 1) return;
    const info = SBDBattleSkill270000Info.create();
    info.belong = player;
    skill.putInfo(player.uniqId, info);
    layPoint(player, skill, info);
  },
}) {}

function layPoint(player: PlayerActor, skill: SBDBattleSkill270000, info: SBDBattleSkill270000Info): void {
  const { world } = player;
  const count = info.point.size();
  const point = openZone(world, player);
  info.putPoint(count, point);
  // Restarts the clock that burn reads: before completion it measures the time to the next point,
  // afterwards how long the finished lines stay.
  info.lastCreateTime = world.gameTime;
  info.complete = count + 1 >= skill.createNum;
  if (!info.complete) {
    const line = SBDBattleSkill270000Line.create();
    openZone(world, player, 0, line.zone);
    info.putLine(count, line);
  }
  world.dispatch(E_BDWorldEvent.Skill_270000_AddPoint, point);
  world.dispatch(E_BDWorldEvent.Skill_270000_AddZone, skill, info);
}

function burn(player: PlayerActor, skill: SBDBattleSkill270000, info: SBDBattleSkill270000Info): boolean {
  const { world, x, y } = player;
  // The memory of who was hit belongs to the whole set, so an enemy standing where two lines cross
  // suffers no more often than on one.
  const { line, lastCreateTime, target } = info;
  const passed = world.gameTime - lastCreateTime;
  if (info.complete && passed >= skill.continueTime) return true;
  if (!info.complete) {
    // The last line still ends at the player.
    const { zone } = line.getValues()[line.size() - 1];
    // The line's start stays fixed while its angle and length follow the player: if he is 30
    // across and 40 down from the start, the length is 50.
    turn(world, zone, MathUtils.atan2(y - zone.y, x - zone.x));
    setRect(world, zone, Math.sqrt((x - zone.x) ** 2 + (y - zone.y) ** 2), skill.width);
    // Must come after the resize above, so that the finished line ends exactly where the new point
    // is laid. From then on a newer line follows the player, or none does.
    if (passed >= skill.createDuration) layPoint(player, skill, info);
  }
  for (const one of line.getValues()) {
    // A line that layPoint has just opened gets its rectangle in the next step and is passed over
    // until then. The rest are tested five times per hitDuration, for 500 every 100 ms, so an
    // enemy who steps in is noticed soon.
    if (!one.zone.rect || !isDue(world, one, 'nextCheckTime', skill.hitDuration / 5)) continue;
    strike(player, one.zone, skill.powerRate * BDPlayer.getCampPowerCount(player), LASER, target, skill.hitDuration);
  }
  return false;
}

// ---- The statue ----

const STONE = blowOf(290000);
const STATUE_SIZE = [80, 110] as const;
/**
 * How far from the player the statue is raised, before the map border may shift it.
 */
const STATUE_DISTANCE = 150;
const STONE_RADIUS = 26;
/**
 * The least time between two throws of one statue, however often it is hit meanwhile.
 */
const THROW_AGAIN_MS = 500;

export class BDSkill_290000 extends battleSkill(290000, () => SBDBattleSkill290000, {
  grows: more({ stoneCount: whole, powerRate: rate }),
  levels: {
    1: row({ releaseCD: ms, continueTime: ms, stoneCount: whole, stoneSpeed: perStep, powerRate: rate }),
    6: more({ powerRate: rate, stoneCount: whole }),
  },
  // The stones are kept by the skill and not by the statue, so they fly on after the statue that
  // threw them is gone.
  step(player, skill) {
    sweep(skill.stone, fly, player);
    if (isReleased(player, skill)) raiseStatue(player, skill);
  },
}) {
  /** Every hit on a statue. */
  static receiveHit(statue: AttackTargetActor): void {
    const { world, attackTarget } = statue;
    const skill = BDSkill_290000.of(world);
    const state = attackTarget.statue;
    // An attack target without the state that raiseStatue attaches is no statue of this skill and
    // throws nothing.
    if (!skill || !state || !world.ctrlPlayer) return;
    // A time of 0 means that nothing was thrown yet, so the first hit is answered at once. After a
    // throw at 1000, a hit at 1300 is ignored and one at 1500 throws again.
    if (state.lastCreateStoneTime > 0 && world.gameTime - state.lastCreateStoneTime < THROW_AGAIN_MS) return;
    state.lastCreateStoneTime = world.gameTime;
    // Worked out once per throw and stored in the stones, so a later change of the player's power
    // does not reach those in flight.
    const power = skill.powerRate * BDPlayer.getCampPowerCount(world.ctrlPlayer);
    inSectors(world, skill.stoneCount, (angle) => throwStone(statue, skill, angle, power));
  }
}

/**
 * The statue does nothing by itself while it stands, hence the empty step function; receiveHit
 * does its work. It is removed when continueTime has passed.
 */
function raiseStatue(player: PlayerActor, { continueTime }: SBDBattleSkill290000): void {
  const { world } = player;
  const statue = BDAttackTarget.create(world, E_AttackTargetType.Statue);
  const state = SBDBattleSkill290000Statue.create();
  state.createTime = world.gameTime;
  // receiveHit knows the statue by this state and keeps the time of the last throw in it.
  statue.attackTarget.statue = state;
  statue.attackTarget.attackCamp = E_Camp.Player;
  Object.assign(statue, towards(player, world.dice.random(0, 359), STATUE_DISTANCE));
  BDActor.setWidthHeight(statue, ...STATUE_SIZE);
  // Has to follow the placing, since it corrects the position. Near the border the statue may
  // therefore stand elsewhere than at the drawn angle and distance.
  BDScreen.clampActorInMapMoveBorder(statue);
  world.dispatch(E_BDWorldEvent.Skill_290000_create_statue, statue);
  forWhile(
    statue,
    continueTime,
    () => {},
    () => BDActor.dead(statue, E_ActorDeadType.CanRemove),
  );
}

function throwStone(statue: AttackTargetActor, skill: SBDBattleSkill290000, angle: number, power: number): void {
  const { world } = statue;
  const stone = SBDBattleSkill290000Stone.create();
  // Splits the speed into its two parts once, as the direction never changes; at angle 0 all of it
  // goes into dx. The speed is already per step, so fly just adds the parts.
  stone.dx = MathUtils.cosAngle(angle) * skill.stoneSpeed;
  stone.dy = MathUtils.sinAngle(angle) * skill.stoneSpeed;
  stone.power = power;
  setCircle(world, openZone(world, statue, 0, stone.zone), STONE_RADIUS);
  skill.putStone(stone.uniqId, stone);
  world.dispatch(E_BDWorldEvent.Skill_290000_Stone, stone.zone, statue);
}

/** Each stone hits an enemy once, and ends out of view. */
function fly(stone: SBDBattleSkill290000Stone, player: PlayerActor): boolean {
  const { world } = player;
  const { zone, dx, dy, power, target } = stone;
  place(world, zone, { x: zone.x + dx, y: zone.y + dy });
  if (isDue(world, stone, 'nextCheckTime', CHECK_MS)) strike(player, zone, power, STONE, target);
  // The radius is passed along so that the size of the stone counts, and not just its centre.
  return !BDScreen.isXYInView(world, zone.x, zone.y, STONE_RADIUS, STONE_RADIUS);
}

// ---- Bombs ----

/** How far they stand from their actor, and by how much that may be off. They do nothing but go off. */
const BOMB_PLACE = { distance: 30.9, spread: 10, hp: 1 };
/**
 * Levels 3 to 5 have the same two parameters, so they share one reader.
 */
const moreBombs = row<SBDBattleSkill300000>({ createNum: whole, powerRate: rate });

export class BDSkill_300000 extends battleSkill(300000, () => SBDBattleSkill300000, {
  levels: {
    1: row({ createDuration: ms, createNum: whole, boomRadius: half, powerRate: rate }),
    2: row({ createNum: whole, powerRate: rate, interval: ms }),
    3: moreBombs,
    4: moreBombs,
    5: moreBombs,
  },
  // row gives back a function, which is called here at once, because this level has to set a flag
  // besides reading its numbers.
  top(player, skill, param) {
    row<SBDBattleSkill300000>({ boomRadius: half, powerRate: rate })(player, skill, param);
    skill.reach6 = true;
  },
  // A round starts after createDuration and queues createNum placings; a step carries out one of
  // them at most, with interval between them. The placing stands before the refill, so the first
  // bombs of a round come in a later step.
  step(player, skill) {
    const { gameTime } = player.world;
    if (skill.createNum < 1) return;
    if (skill.unCreateNum > 0 && gameTime - skill.lastIntervalTime >= skill.interval) {
      placeBombs(player, skill);
      skill.lastIntervalTime = gameTime;
      skill.unCreateNum--;
    }
    // Unlike isBatchDue, this gives a lastCreateTime of 0 no special meaning: from 0, the first
    // round waits until the game time reaches createDuration.
    if (skill.lastCreateTime + skill.createDuration > gameTime) return;
    skill.lastCreateTime = gameTime;
    // Set and not added to: placings left over from the last round lapse instead of piling up.
    skill.unCreateNum = skill.createNum;
  },
}) {}

function placeBombs(player: PlayerActor, skill: SBDBattleSkill300000): void {
  for (const actor of BDPlayer.getCampActorList(player, [], true, E_CampMask.Player | E_CampMask.Hero)) {
    // Whoever is transformed or has no HP left misses this placing and does not get it later. An
    // actor without living data passes the HP test.
    if (isTransformed(actor) || actor.living?.hp === 0) continue;
    for (const { summoned } of summon(actor, E_SummonedConfigId.ZhaDanRen, 1, BOMB_PLACE)) {
      summoned.notBeMonsterTarget = true;
      // Gives the bomb its way back to the skill's numbers and to the actor it came from.
      if (summoned.zhaDanRen) assign(summoned.zhaDanRen, { mgr: skill, belong: actor });
    }
  }
}
