// Skills that go for enemies in the field: gloves, falling weights, rays of ice, crossed slashes, chains of lightning.
import {
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill30000,
  SBDBattleSkill40000,
  SBDBattleSkill40000Bullet,
  SBDBattleSkill50000,
  SBDBattleSkill60000,
  SBDBattleSkill60000Bullet,
  SBDBattleSkill60000XInfo,
  SBDBattleSkill70000,
  SBDBattleSkill70000Bullet,
  type SBDWarnZone,
} from '../../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleSkillConfig,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_CampMask,
} from '../../../../../shared/enums';
import { BDPlayer } from '../../actors/BDPlayer';
import { BDFrost } from '../../actors/time_effect/timedStates';
import { BDCollision } from '../../utils/BDCollision';
import { flash, hit, isDue, openZone, place, setCircle, setRect, shoot, stepAll, strike } from '../../utils/effects';
import { half, more, ms, radians, rate, row, whole } from '../../utils/params';
import { directionTo, fan, flightMs, towards } from '../../utils/paths';
import { battleSkill } from './battleSkill';
import { blowOf, enemiesInView, isReleased } from './release';

const { SelectSkill_40000_FlyTime, SelectSkill_60000_Destroy, SelectSkill_70000_Link_Duration } = E_BattleSkillConfig;
/**
 * Given as the number of targets for a ray, high enough that it is not used up by those it passes
 * through.
 */
const NO_LIMIT = 99999;

// ---- Gloves ----

const GLOVE = blowOf(30000);
/**
 * The step between neighbouring directions that fan lays around the player's own.
 */
const GLOVE_SPACING = 15;
const GLOVE_SIZE = [60, 40] as const;

/** A row of them leaves where the player looks. In the end they burst. */
export class BDSkill_30000 extends battleSkill(30000, () => SBDBattleSkill30000, {
  grows: more({ count: whole, powerRate: rate }),
  levels: {
    1: row({ releaseCD: ms, count: whole, speed: whole, distance: whole, powerRate: rate }),
    // Power is added to what the levels before gave, while the size of the burst is set outright.
    // Gloves already in flight stay without a burst, as punch looks at canBoom when it shoots.
    6(_, skill, [power = 0, width = 0, height = 0]) {
      skill.powerRate += rate(power);
      skill.boomWidth = width;
      skill.boomHeight = height;
      skill.canBoom = true;
    },
  },
  step(player, skill) {
    if (!isReleased(player, skill)) return;
    player.world.dispatch(E_BDWorldEvent.Skill_30000_Fire);
    for (const angle of fan(player.move.angle, skill.count, GLOVE_SPACING)) punch(player, skill, angle);
  },
}) {}

function punch(player: PlayerActor, skill: SBDBattleSkill30000, angle: number): void {
  const { world } = player;
  const { speed, distance, boomWidth, boomHeight } = skill;
  // Fixed when the glove leaves; the burst at its end uses the same power.
  const power = skill.powerRate * BDPlayer.getCampPowerCount(player);
  // The lifetime follows from distance and speed, so a faster glove does not fly further but
  // arrives sooner.
  const shot = { ...GLOVE, kind: E_BulletType.SkillQuanTao, power, angle, speed, size: GLOVE_SIZE, life: flightMs(distance, speed) };
  const glove = shoot(player, shot);
  // This zone is just for the views: nothing is struck with it, since the glove itself deals the
  // hit.
  glove.on(E_BDActorEvent.BulletHitTargetAfter, skill, () => {
    const zone = flash(world, glove, glove.move.radian);
    setRect(world, zone, ...GLOVE_SIZE);
    world.dispatch(E_BDWorldEvent.Skill_30000_Bullet, zone);
  });
  if (!skill.canBoom) return;
  glove.on(E_BDActorEvent.Dead, skill, () => {
    const zone = flash(world, glove);
    setRect(world, zone, boomWidth, boomHeight, true);
    world.dispatch(E_BDWorldEvent.Skill_30000_Bullet_Boom, zone);
    // Passes no memory of earlier hits, so an enemy whom the glove has struck can suffer from the
    // burst as well.
    strike(player, zone, power, GLOVE);
  });
}

// ---- Weights ----

const WEIGHT = blowOf(40000);

/** They fall on enemies whom chance picks. */
export class BDSkill_40000 extends battleSkill(40000, () => SBDBattleSkill40000, {
  grows: more({ bulletCount: whole, powerRate: rate }),
  levels: {
    1: row({ releaseCD: ms, bulletCount: whole, bulletWidth: whole, bulletHeight: whole, powerRate: rate }),
    // Unlike the levels before, this one replaces the size of the weights, while its power still
    // adds up.
    6(_, skill, [power = 0, width = 0, height = 0]) {
      skill.powerRate += rate(power);
      skill.bulletWidth = width;
      skill.bulletHeight = height;
    },
  },
  step(player, skill) {
    stepAll(player, skill, skill.bullet, land);
    // The waiting time is set back before enemies are looked for, so a release with nobody in view
    // is spent.
    if (!isReleased(player, skill)) return;
    const enemies = enemiesInView(player);
    for (let i = 0; i < skill.bulletCount && enemies.length > 0; i++) drop(skill, player.world.dice.pick(enemies));
  },
}) {}

/**
 * The place is fixed now, while the harm comes with the landing, so an enemy who walks on can
 * escape.
 */
function drop(skill: SBDBattleSkill40000, { world, x, y }: SBDActor): void {
  const { bulletWidth, bulletHeight } = skill;
  const weight = SBDBattleSkill40000Bullet.create();
  weight.maxFlyTime = SelectSkill_40000_FlyTime;
  // The rectangle reaches from its start to the right, so it begins half a width to the left: for
  // an enemy at x 300 and a width of 80, at 260.
  openZone(world, { x: x - bulletWidth / 2, y }, 0, weight.zone);
  setRect(world, weight.zone, bulletWidth, bulletHeight);
  skill.putBullet(weight.uniqId, weight);
  world.dispatch(E_BDWorldEvent.Skill_40000_Bullet, weight);
}

function land(player: PlayerActor, { powerRate }: SBDBattleSkill40000, { zone, maxFlyTime }: SBDBattleSkill40000Bullet): boolean {
  const { world } = player;
  // The zone's own creation time serves as the start of the fall. Until the time is up nothing is
  // struck; then it happens once and the weight is finished.
  if (world.gameTime - zone.createTime < maxFlyTime) return false;
  world.dispatch(E_BDWorldEvent.Skill_40000_Bullet_Hit);
  strike(player, zone, powerRate * BDPlayer.getCampPowerCount(player), WEIGHT);
  return true;
}

// ---- Rays of ice ----

const RAY = blowOf(50000);

/** They pass through the nearest enemies and all behind them. In the end they freeze. */
export class BDSkill_50000 extends battleSkill(50000, () => SBDBattleSkill50000, {
  grows: more({ count: whole, powerRate: rate }),
  levels: {
    1: row({ releaseCD: ms, count: whole, speed: whole, powerRate: rate }),
    6: more({ powerRate: rate, iceTime: ms }),
  },
  step(player, skill) {
    if (!isReleased(player, skill)) return;
    const { world } = player;
    const { speed, iceTime } = skill;
    const freeze = (target: SBDActor): void => {
      // Leaves out enemies whom the ray has just killed, and does nothing while iceTime is 0. The
      // frost takes the moment of its end, not a duration.
      if (iceTime > 0 && target.dead.type === E_ActorDeadType.UnDead) BDFrost.add(player, target, world.gameTime + iceTime);
    };
    const power = skill.powerRate * BDPlayer.getCampPowerCount(player);
    // The list runs from near to far, so the cut keeps the nearest. With fewer enemies than count
    // there are fewer rays, not several at one enemy.
    for (const enemy of enemiesInView(player).slice(0, skill.count)) {
      const angle = directionTo(player, enemy);
      const shot = { ...RAY, kind: E_BulletType.SelectSkill_HBSX, power, angle, speed, targets: NO_LIMIT, also: freeze };
      world.dispatch(E_BDWorldEvent.Skill_50000_Bullet, shoot(player, shot));
    }
  },
}) {}

// ---- Crossed slashes ----

const SLASH = blowOf(60000);
/**
 * Measured from each fighter and not from the player, so a hero far from him still finds enemies
 * of his own.
 */
const SLASH_REACH = 500;
const SLASHES = [45, 135];

/** The player and each hero strike the enemy next to them. In the end a burst comes with it. */
export class BDSkill_60000 extends battleSkill(60000, () => SBDBattleSkill60000, {
  grows: more({ powerRate: rate }),
  levels: {
    1: row({ releaseCD: ms, bulletWidth: whole, bulletHeight: whole, powerRate: rate }),
    6: more({ powerRate: rate, circleRadius: half }),
  },
  // Earlier crosses are stepped before new ones are made, which is why a new one strikes no sooner
  // than the next step.
  step(player, skill) {
    stepAll(player, skill, skill.bullet, cut);
    if (!isReleased(player, skill)) return;
    const fighters = BDPlayer.getCampActorList(player, [], true, E_CampMask.Player | E_CampMask.Hero);
    const crosses = fighters.flatMap((fighter) => {
      const enemy = BDCollision.findClosest(player, fighter.x, fighter.y, SLASH_REACH, BDPlayer.filterTarget);
      // A fighter with nobody in reach adds nothing to the list. The views hear of the rest in one
      // event.
      return enemy ? cross(skill, fighter, enemy) : [];
    });
    if (crosses.length > 0) player.world.dispatch(E_BDWorldEvent.Skill_60000_Bullet, crosses);
  },
}) {}

function cross(skill: SBDBattleSkill60000, fighter: SBDActor, enemy: SBDActor): SBDBattleSkill60000XInfo {
  const { world } = fighter;
  const { bulletWidth, bulletHeight, circleRadius } = skill;
  const info = SBDBattleSkill60000XInfo.create();
  info.belong = fighter;
  info.createTime = world.gameTime;
  // Adds the slash to the list at once, so the order of the calls below is the order the views
  // see.
  const add = (at: { x: number; y: number }, angle = 0): SBDWarnZone => {
    const slash = SBDBattleSkill60000Bullet.create();
    info.addBullet(slash);
    return openZone(world, at, radians(angle), slash.zone);
  };
  // The views take the burst from the front of the list.
  if (circleRadius > 0) setCircle(world, add(enemy), circleRadius);
  // Each slash starts half its length before the enemy and runs through him, so that its middle
  // lies on him: with a width of 200, it starts 100 back along its angle.
  for (const angle of SLASHES) setRect(world, add(towards(enemy, angle, -bulletWidth / 2), angle), bulletWidth, bulletHeight);
  skill.putBullet(info.uniqId, info);
  return info;
}

/** Each zone strikes once, in the step after it was drawn. */
function cut(player: PlayerActor, { powerRate }: SBDBattleSkill60000, { bullet, createTime }: SBDBattleSkill60000XInfo): boolean {
  for (const slash of bullet) {
    if (!slash.done) strike(player, slash.zone, powerRate * BDPlayer.getCampPowerCount(player), SLASH);
    slash.done = true;
  }
  // The cross outlives its strike, so that the views can show it until this time has passed.
  return player.world.gameTime - createTime >= SelectSkill_60000_Destroy;
}

// ---- Chains of lightning ----

const LIGHTNING = blowOf(70000);
/**
 * Measured from the current end of the chain, so a chain can wander far from the player.
 */
const LINK_REACH = 400;
/** How long the views need the last link. */
const CHAIN_MS = 500;

/** They leap from the player to the nearest enemy and on to others. */
export class BDSkill_70000 extends battleSkill(70000, () => SBDBattleSkill70000, {
  grows: more({ fireCount: whole, powerRatio: rate }),
  levels: {
    1: row({ releaseCD: ms, fireCount: whole, maxLinkCount: whole, powerRatio: rate }),
    6: more({ powerRatio: rate, maxLinkCount: whole }),
  },
  step(player, skill) {
    stepAll(player, skill, skill.bullet, leap);
    if (!isReleased(player, skill)) return;
    for (let i = 0; i < skill.fireCount; i++) {
      const chain = SBDBattleSkill70000Bullet.create();
      // The player is link 0 and takes no hit; the first enemy follows when leap runs for this
      // chain.
      link(chain, player);
      skill.putBullet(chain.uniqId, chain);
    }
  },
}) {}

/**
 * Keeps three lists in step: actor, id and point share one index. The point must be stored before
 * the push, because link.length is still the new index then.
 */
function link({ link, linkId, linkPos }: SBDBattleSkill70000Bullet, actor: SBDActor): void {
  linkPos.put(link.length, openZone(actor.world, actor));
  link.push(actor);
  linkId.push(actor.uniqId);
}

/** Keeps the chain at its actors, and adds a link when it is time for one and somebody is near whom no chain holds. */
function leap(player: PlayerActor, skill: SBDBattleSkill70000, chain: SBDBattleSkill70000Bullet): boolean {
  const { world } = player;
  const points = chain.linkPos.getValues();
  // A point follows its actor while the id still matches. After that it stays where it last was,
  // so the chain keeps its shape.
  for (let i = 0; i < points.length; i++) if (chain.link[i].isSame(chain.linkId[i])) place(world, points[i], chain.link[i]);
  // Once an end is set the chain gains no more links; it just waits for the views and then goes.
  if (chain.endTime > 0) return world.gameTime >= chain.endTime;
  if (!isDue(world, chain, 'nextLinkTime', SelectSkill_70000_Link_Duration)) return false;
  const end = points[points.length - 1];
  // Looks through all chains the skill still keeps, this one and those fading out included, so
  // chains spread over different enemies and never run back to one they hold.
  const isFree = (one: SBDActor, by: SBDActor | null): boolean =>
    BDPlayer.filterTarget(one, by) && !skill.bullet.getValues().some(({ linkId }) => linkId.includes(one.uniqId));
  // The points include the player's own, hence <= and not <: with maxLinkCount 3 a link is allowed
  // at 1, 2 and 3 points, which makes three enemies.
  const next = points.length <= skill.maxLinkCount ? BDCollision.findClosest(player, end.x, end.y, LINK_REACH, isFree) : null;
  if (!next) {
    // The first failed search ends the chain for good, whether the links are used up or nobody is
    // near.
    chain.endTime = world.gameTime + CHAIN_MS;
    return false;
  }
  // Joined before the event and the hit, so the views get the chain with its new link, and chains
  // stepped later in the same step find this enemy taken.
  link(chain, next);
  world.dispatch(E_BDWorldEvent.Skill_70000_Bullet, chain);
  hit(player, next, skill.powerRatio * BDPlayer.getCampPowerCount(player), LIGHTNING);
  return false;
}
