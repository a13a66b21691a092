// Skills that send things over the field: a whirling hammer, burning lighters, arrows.
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { assign } from '../../../../../api/utils/assign';
import {
  type PlayerActor,
  SBDBattleSkill100000,
  SBDBattleSkill100000Bullet,
  SBDBattleSkill110000,
  SBDBattleSkill110000Fly,
  SBDBattleSkill110000Lighter,
  SBDBattleSkill120000,
  type SBDWorld,
} from '../../../../../data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillConfig,
  E_BDWorldEvent,
  E_BulletType,
  E_NormalAttackConfig,
  E_NumDepth,
} from '../../../../../shared/enums';
import { BDPlayer } from '../../actors/BDPlayer';
import { forgetGone, isDue, openZone, place, setCircle, setRect, shoot, stepAll, strike, turn } from '../../utils/effects';
import { half, more, ms, or, perStep, radians, rate, row, unread, whole } from '../../utils/params';
import { fan, flightMs, inSectors, towards } from '../../utils/paths';
import { Bonus } from '../../utils/stats';
import { stepOn } from '../../utils/worldTime';
import { battleSkill } from './battleSkill';
import { blowOf, isReleased } from './release';

/**
 * Moves a bouncing hammer that sends out bolts, throws lighters that become burning circles, and
 * shoots volleys of arrows. Hammer, bolts and fires move or resize their zones first and then
 * strike with a rate times the power count of the player's camp, while arrows are handed to shoot
 * with their damage fixed at launch. Bolts, flying lighters and fires are kept on the skill
 * object, and stepAll runs an update function over them that returns true once the object is
 * finished. A lighter passes through two such stages: updateFly ends by creating the fire that
 * updateLighter then keeps burning.
 */
const { WORLD_DT, WORLD_FPS } = E_BattleConfig;
/** No enemy suffers more often from the same thing. */
const HIT_AGAIN_MS = 1000;

// ---- The hammer ----

const HAMMER = blowOf(100000);
/**
 * Eight checks fit into HIT_AGAIN_MS, so an enemy is struck soon after the hammer reaches it, yet
 * not more than once in that time.
 */
const HAMMER_CHECK_MS = 125;
/**
 * 180 degrees spread over the steps of one second, so half a turn per second.
 */
const HAMMER_SPIN = radians(180 / WORLD_FPS);
/** A bounce is off by at most so many degrees. */
const BOUNCE = 15;
/**
 * Size of a bolt in flight only; updateLight widens the circle to smallRadius when it bursts.
 */
const BOLT_SIZE = 40;

/**
 * Both sides get the same share, so the two bonuses are in proportion.
 */
const grow = (player: PlayerActor, skill: SBDBattleSkill100000, [size = 0, speed = 0]: readonly number[]): void => {
  for (const side of [skill.bulletWidth, skill.bulletHeight]) Bonus.share(side, E_NumDepth.FixedSkillBuff, rate(size));
  hasten(player, skill, speed);
};
const hasten = (_: PlayerActor, { speed }: SBDBattleSkill100000, share: number): void =>
  void Bonus.share(speed, E_NumDepth.FixedSkillBuff, rate(share));
/**
 * The value at _3 is the speed share, which level 6 passes to hasten itself.
 */
const readLights = row<SBDBattleSkill100000>(
  { lightCd: ms, lightCount: whole, lightPowerRate: rate, _3: unread },
  { smallDistance: whole, smallTime: ms, smallRadius: half },
);

/** It whirls from edge to edge, and in the end lightning leaves it. */
export class BDSkill_100000 extends battleSkill(100000, () => SBDBattleSkill100000, {
  begin({ world }, skill) {
    const { zone, bulletWidth } = skill;
    // In the middle of the map, wherever the player is.
    openZone(world, { x: 0, y: 0 }, 0, zone);
    // Runs when the final width changes. Only the first time is there no direction yet, so a
    // random one is chosen then; later growth keeps the hammer on its course.
    const resize = (width: number): void => {
      setRect(world, zone, width, skill.bulletHeightV, true);
      if (skill.dx === 0 && skill.dy === 0) head(skill, world.dice.random(0, 360));
      world.dispatch(E_BDWorldEvent.Skill_100000_Bullet, zone);
    };
    bulletWidth.addReceiver(E_NumDepth.Final, resize, skill);
  },
  grows: grow,
  levels: {
    1: row({ bulletWidth: whole, bulletHeight: whole, powerRate: rate, speed: perStep }),
    6(player, skill, param) {
      readLights(player, skill, param);
      hasten(player, skill, param[3]);
      skill.lightOpen = true;
    },
  },
  announce: ({ world }, { skillLevel, zone }) => world.dispatch(E_BDWorldEvent.Skill_100000_Levelup, skillLevel, zone),
  step(player, skill) {
    whirl(player, skill);
    if (!skill.lightOpen) return;
    skill.unReleaseLightTime = stepOn(skill.unReleaseLightTime);
    if (skill.unReleaseLightTime >= skill.lightCd) {
      skill.unReleaseLightTime = 0;
      // At least one bolt leaves even when lightCount is below 1. The bolts are created before the
      // stepAll below, so they start moving in this same step.
      inSectors(player.world, Math.max(1, Math.floor(skill.lightCount)), (angle) => createLight(player.world, skill, angle), 0.5);
    }
    stepAll(player, skill, skill.light, updateLight);
  },
}) {}

/**
 * The direction is a unit vector, so the speed is the same at every angle.
 */
function head(skill: SBDBattleSkill100000, angle: number): void {
  skill.dx = MathUtils.cosAngle(angle);
  skill.dy = MathUtils.sinAngle(angle);
}

function whirl(player: PlayerActor, skill: SBDBattleSkill100000): void {
  const { world } = player;
  const { zone, hitZone, hitTargetTime, speedV, bulletWidthV: width, bulletHeightV: height } = skill;
  place(world, zone, { x: zone.x + speedV * skill.dx, y: zone.y + speedV * skill.dy });
  turn(world, zone, zone.radian + HAMMER_SPIN);
  if (isDue(world, skill, 'nextCheckTime', HAMMER_CHECK_MS)) {
    // The striking zone is placed half a width back along the hammer's current direction: with the
    // hammer at 0, 0, radian 0 and width 200, it lies at x -100. It is brought up to date only
    // here, so place, turn and size must all come before the strike.
    place(world, hitZone, towards(zone, zone.radian * RADIAN_TO_ANGLE, -width / 2));
    turn(world, hitZone, zone.radian);
    setRect(world, hitZone, width, height);
    // hitTargetTime carries the times of earlier hits from check to check; without it each check
    // could hurt the same enemy again. forgetGone then tidies that record.
    strike(player, hitZone, skill.powerRate * BDPlayer.getCampPowerCount(player), HAMMER, hitTargetTime, HIT_AGAIN_MS);
    forgetGone(world, hitTargetTime);
  }
  bounce(world, skill, Math.min(width, height) / 2);
}

function bounce({ dice, mapEffectMgr: { minX, maxX, minY, maxY } }: SBDWorld, skill: SBDBattleSkill100000, margin: number): void {
  const { zone, dx, dy } = skill;
  // Only the edge that the hammer moves towards counts. Otherwise one that has already turned, but
  // is still within the margin, would be sent back outwards at the next step.
  const hitsSide = dx > 0 ? zone.x > maxX - margin : dx < 0 && zone.x < minX + margin;
  const hitsEnd = dy > 0 ? zone.y > maxY - margin : dy < 0 && zone.y < minY + margin;
  if (!hitsSide && !hitsEnd) return;
  // Moving right with dx 1 and dy 0 past maxX - margin gives atan2 of 0 and -1, which is 180
  // degrees, and then up to 15 either way. In a corner both parts are reversed.
  head(skill, MathUtils.atan2Angle(hitsEnd ? -dy : dy, hitsSide ? -dx : dx) + dice.random(-BOUNCE, BOUNCE));
}

function createLight(world: SBDWorld, skill: SBDBattleSkill100000, angle: number): void {
  const { zone, bulletWidthV, bulletHeightV, smallDistance, smallTime } = skill;
  const bolt = SBDBattleSkill100000Bullet.create();
  const cos = MathUtils.cosAngle(angle);
  const sin = MathUtils.sinAngle(angle);
  // Way per step: a distance of 300 in 600 ms with steps of 20 ms gives 10. The lower bound avoids
  // dividing by 0 and lets a very short time cover the distance in one step at most.
  const way = (smallDistance * WORLD_DT) / Math.max(smallTime, WORLD_DT);
  bolt.destroyTime = world.gameTime + smallTime;
  bolt.dx = cos * way;
  bolt.dy = sin * way;
  // Bolts start on the hammer's outline rather than in its middle: at angle 0 and width 200, 100
  // to the right.
  openZone(world, { x: zone.x + (cos * bulletWidthV) / 2, y: zone.y + (sin * bulletHeightV) / 2 }, 0, bolt.zone);
  setCircle(world, bolt.zone, BOLT_SIZE);
  skill.putLight(bolt.uniqId, bolt);
  world.dispatch(E_BDWorldEvent.Skill_100000_Light, bolt.zone);
}

function updateLight(
  player: PlayerActor,
  { lightPowerRate, smallRadius }: SBDBattleSkill100000,
  { zone, dx, dy, destroyTime }: SBDBattleSkill100000Bullet,
): boolean {
  const { world } = player;
  if (world.gameTime <= destroyTime) {
    place(world, zone, { x: zone.x + dx, y: zone.y + dy });
    return false;
  }
  world.dispatch(E_BDWorldEvent.Skill_100000_LightBoom, zone);
  // The circle must grow before the strike, or only enemies within the small flying bolt would be
  // hit. No hit times are passed, since each bolt bursts just once.
  setCircle(world, zone, smallRadius);
  strike(player, zone, lightPowerRate * BDPlayer.getCampPowerCount(player), HAMMER);
  return true;
}

// ---- The lighters ----

const LIGHTER = blowOf(110000);
const THROW = 300;
const FLY_MS = E_BattleSkillConfig.SelectSkill_110000_FlyTime;
/**
 * Two full turns per second.
 */
const LIGHTER_SPIN = radians(720 / WORLD_FPS);
const SECTORS = 8;
const SECTOR = 360 / SECTORS;
const FIRE_SIZE = 180;
const fireRadius = or(FIRE_SIZE, half);

/** They fly to where nothing burns yet. */
export class BDSkill_110000 extends battleSkill(110000, () => SBDBattleSkill110000, {
  grows: row({ releaseCD: ms, lighterCount: whole, radius: fireRadius }),
  levels: {
    1: row({ releaseCD: ms, _1: unread, radius: fireRadius, lighterCount: whole, powerRate: rate, lighterContinue: ms }),
    6: row({ releaseCD: ms, lighterCount: whole, powerRate: rate, radius: fireRadius }),
  },
  step(player, skill) {
    // Flights come before fires, so a lighter that lands in this step can begin to burn in it.
    stepAll(player.world, skill, skill.fly, updateFly);
    stepAll(player, skill, skill.lighter, updateLighter);
    if (!isReleased(player, skill)) return;
    const { useAngle, lighterContinue } = skill;
    // A direction is free again once flight and fire are both over: thrown at 1000, with 500 of
    // flight and 3000 of burning, it is released after 4500. This is needed only when new lighters
    // are about to choose.
    for (let i = useAngle.size() - 1; i >= 0; i--) {
      if (useAngle.getValues()[i] < player.world.gameTime - FLY_MS - lighterContinue) useAngle.removeAtIndex(i);
    }
    for (let i = 0; i < skill.lighterCount; i++) createFly(player, skill, freeAngle(player.world, skill));
  },
}) {}

/** When all directions burn, those between them are next. */
function freeAngle({ dice, gameTime }: SBDWorld, skill: SBDBattleSkill110000): number {
  const { useAngle } = skill;
  // With all eight sectors taken, the whole pattern turns by 22.5 degrees and every sector is free
  // again. This also guarantees that the pick below has something to choose from.
  if (useAngle.size() >= SECTORS) {
    skill.offsetAngle += SECTOR / 2;
    useAngle.clear();
  }
  const sector = dice.pick([...Array(SECTORS).keys()].filter((one) => !useAngle.getKeys().includes(one)));
  useAngle.put(sector, gameTime);
  // With an offset of 22.5, sector 2 starts at 112.5 degrees, and the random part adds no more
  // than 22, so the throw stays in the first half of its sector. Marking the sector above keeps
  // the next lighter of the same release out of it.
  return skill.offsetAngle + SECTOR * sector + dice.random(0, Math.floor(SECTOR / 2));
}

function createFly(player: PlayerActor, skill: SBDBattleSkill110000, angle: number): void {
  const { world, x, y } = player;
  const lighter = SBDBattleSkill110000Fly.create();
  const end = towards(player, angle, THROW);
  // Start and end are fixed at the throw, so the path does not follow the player when he moves on.
  assign(lighter, { srcX: x, srcY: y, dstX: end.x, dstY: end.y, distance: THROW, maxFlyTime: FLY_MS });
  // Lighters thrown to the right spin the opposite way from the others.
  lighter.dRadian = end.x > x ? -LIGHTER_SPIN : LIGHTER_SPIN;
  openZone(world, player, radians(world.dice.random(0, 360)), lighter.zone);
  setRect(world, lighter.zone, skill.radius, skill.radius, true);
  skill.putFly(lighter.uniqId, lighter);
  world.dispatch(E_BDWorldEvent.Skill_110000_Fly, lighter);
}

function updateFly(world: SBDWorld, skill: SBDBattleSkill110000, lighter: SBDBattleSkill110000Fly): boolean {
  const { srcX, srcY, dstX, dstY, distance, zone, maxFlyTime } = lighter;
  // Arrival is checked before moving, so the fire appears one step after the flight time is used
  // up, exactly at the destination.
  if (lighter.flyTime >= maxFlyTime) {
    createLighter(world, skill, dstX, dstY);
    return true;
  }
  lighter.flyTime = stepOn(lighter.flyTime);
  const share = lighter.flyTime / maxFlyTime;
  place(world, zone, { x: srcX + (dstX - srcX) * share, y: srcY + (dstY - srcY) * share });
  turn(world, zone, zone.radian + lighter.dRadian);
  // The height follows a parabola: 0 at both ends, and at half way 2 * 0.5 * 0.5 * 300 = 150.
  zone.z = 2 * share * (1 - share) * distance;
  lighter.updateFunc?.(lighter, lighter.updateArgs);
  return false;
}

function createLighter(world: SBDWorld, skill: SBDBattleSkill110000, x: number, y: number): void {
  const fire = SBDBattleSkill110000Lighter.create();
  // The radius is read on landing, so growth gained during the flight still counts for this fire.
  setCircle(world, openZone(world, { x, y }, 0, fire.zone), skill.radius);
  skill.putLighter(fire.uniqId, fire);
  world.dispatch(E_BDWorldEvent.Skill_110000_Lighter, fire.zone);
}

function updateLighter(
  player: PlayerActor,
  { lighterContinue, powerRate }: SBDBattleSkill110000,
  fire: SBDBattleSkill110000Lighter,
): boolean {
  const { world } = player;
  const { zone, hitMonster } = fire;
  if (world.gameTime - zone.createTime >= lighterContinue) return true;
  if (!isDue(world, fire, 'nextCheckTime', HIT_AGAIN_MS / 5)) return false;
  // A random part of one step is added after isDue has set the next time, so that fires lit
  // together drift apart and do not all check in the same step.
  fire.nextCheckTime += world.dice.fraction() * WORLD_DT;
  // Each fire has its own hit times, so an enemy standing in two fires suffers from both.
  strike(player, zone, powerRate * BDPlayer.getCampPowerCount(player), LIGHTER, hitMonster, HIT_AGAIN_MS);
  return false;
}

// ---- The arrows ----

const ARROW = blowOf(120000);
const ARROW_SIZE = [100, 30] as const;
/**
 * At the maximum count the arrows are spread evenly over the full circle.
 */
const SPACING = 360 / E_BattleSkillConfig.SelectSkill_120000_MaxCount;
const NO_LIMIT = 99999;
const sharpen = more<SBDBattleSkill120000>({ _0: unread, _1: unread, powerRate: rate });

/** A fan of them leaves where the player looks, and they pass through everybody. */
export class BDSkill_120000 extends battleSkill(120000, () => SBDBattleSkill120000, {
  every: row({ _0: unread, bulletCount: whole }),
  grows: sharpen,
  levels: {
    1: row({
      _0: unread,
      _1: unread,
      distance: whole,
      powerRate: rate,
      flySpeed: or(E_NormalAttackConfig.BulletSpeedFire),
    }),
    6: sharpen,
  },
  reached(_, skill, [interval = 0]) {
    skill.releaseCD = interval;
    // Only level 1 fills the waiting time, which makes the first volley due at once; later levels
    // change the interval and leave the running wait alone.
    if (skill.skillLevel === 1) skill.unReleaseTime = interval;
  },
  step(player, skill) {
    if (!isReleased(player, skill)) return;
    const { world, attackPowerV, move } = player;
    const { bulletCount, flySpeed, distance, powerRate } = skill;
    const shot = { ...ARROW, kind: E_BulletType.SelectSkill_DCSJ, power: attackPowerV * powerRate, speed: flySpeed, size: ARROW_SIZE };
    for (const angle of fan(move.angle, bulletCount, SPACING)) {
      // The life is the flight time for the distance at this speed, and that is what limits the
      // range, as the target limit is set too high to stop an arrow. Unlike the hammer and the
      // fires, the power comes from the player's own attack alone.
      const arrow = shoot(player, { ...shot, angle, targets: NO_LIMIT, life: flightMs(distance, flySpeed) });
      world.dispatch(E_BDWorldEvent.Skill_120000_Fire_Bullet, arrow);
    }
  },
}) {}
