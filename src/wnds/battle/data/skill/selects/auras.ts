// Skills that act on the ground around the player's side.

import {
  type SBDActor,
  SBDBattleSkill80000,
  SBDBattleSkill80000Zone,
  SBDBattleSkill90000,
  SBDBattleSkill90000Fire,
  SBDWarnZone,
} from '../../../../../data/struct_battle';
import { E_BattleSkillConfig, E_BDWorldEvent, E_CampMask, E_NumDepth } from '../../../../../shared/enums';
import { BDPlayer } from '../../actors/BDPlayer';
import { forgetGone, isDue, openZone, place, setCircle, strike, sweep } from '../../utils/effects';
import { visitCamp } from '../../utils/heroes';
import { more, ms, rate, row, unread, whole } from '../../utils/params';
import { battleSkill } from './battleSkill';
import { blowOf } from './release';

const AURA = blowOf(80000);
const TRAIL = blowOf(90000);
/** The aura looks for enemies, and a fire for those in it, so often between two hits of the same one. */
const CHECKS = 5;
/**
 * The least time between two burns of the same target, and the base for how often a fire checks.
 */
const BURN_EVERY_MS = 1000;
const FIRE_RADIUS = E_BattleSkillConfig.SelectSkill_90000_Radius;
/** Square of the way from one fire to the next. */
const FIRE_WAY = 1.5 * FIRE_RADIUS ** 2;

/** A circle around the player hurts whoever is in it. */
export class BDSkill_80000 extends battleSkill(80000, () => SBDBattleSkill80000, {
  // Runs before any row is read, so the receiver for the radius is in place when `reached` sets
  // the first one.
  begin(player, skill) {
    const { world } = player;
    const area = SBDBattleSkill80000Zone.create();
    area.belong = player;
    openZone(world, player, 0, area.zone);
    skill.putZone(player.uniqId, area);
    // The one place where this skill sizes its circle: a new radius has to come through
    // `skill.radius`.
    const resize = (radius: number): void => {
      setCircle(world, area.zone, radius);
      world.dispatch(E_BDWorldEvent.Skill_80000_Levelup, skill.skillLevel, skill.zone);
    };
    skill.radius.addReceiver(E_NumDepth.Final, resize, area);
  },
  grows: more({ _0: unread, _1: unread, powerRate: rate }),
  levels: {
    1: row({ _0: unread, _1: unread, releaseCD: ms, powerRate: rate }),
    6: row({ _0: unread, _1: unread, powerRate: rate }),
  },
  reached: row({ _0: unread, radius: whole }),
  announce: ({ world }, skill) => world.dispatch(E_BDWorldEvent.Skill_80000_Levelup, skill.skillLevel, skill.zone),
  step(player, { zone: areas, releaseCD, powerRate }) {
    const { world } = player;
    for (const area of areas.getValues()) {
      // The circle follows the player in each step, though it looks for targets less often.
      place(world, area.zone, player);
      // A releaseCD of 500 gives a check every 100 ms, so somebody who walks in between two hits
      // of others does not wait for the full time.
      if (!isDue(world, area, 'nextCheckTime', releaseCD / CHECKS)) continue;
      // The power is worked out anew for each check, so changes in the camp count at once.
      // `hitMonster` remembers who was hit and when.
      strike(player, area.zone, powerRate * BDPlayer.getCampPowerCount(player), AURA, area.hitMonster, releaseCD + 1);
      forgetGone(world, area.hitMonster);
    }
  },
}) {}

/** The player and his heroes leave fires where they walk. */
export class BDSkill_90000 extends battleSkill(90000, () => SBDBattleSkill90000, {
  every: more({ powerRatio: rate }),
  reached: row({ _0: unread, duration: ms }),
  // New fires are laid first, then all are swept, so a fresh one can already burn in the same
  // step.
  step(player, skill) {
    visitCamp(player, E_CampMask.Player | E_CampMask.Hero, updateActor, skill);
    sweep(skill.fire, burn, skill);
  },
}) {}

function updateActor(actor: SBDActor, skill: SBDBattleSkill90000): void {
  const { world, uniqId, x } = actor;
  const feet = { x, y: actor.y - actor.halfHeight };
  const last = skill.getLastReleasePos(uniqId);
  // The first visit only marks where the actor stands; a fire needs a way walked from there.
  if (!last) {
    const first = SBDWarnZone.create();
    place(world, first, feet);
    skill.putLastReleasePos(uniqId, first);
    return;
  }
  // Squares are compared, which spares the root. With a radius of 40 the limit is 2400, so the
  // next fire comes after about 49.
  if ((feet.x - last.x) ** 2 + (feet.y - last.y) ** 2 < FIRE_WAY) return;
  // The mark moves only when a fire is laid. Small steps therefore add up, but only as distance in
  // a straight line from the last mark.
  place(world, last, feet);
  const fire = SBDBattleSkill90000Fire.create();
  fire.belong = actor;
  fire.belongId = uniqId;
  // Fixed when the fire is laid: later changes of the actor's attack do not reach it.
  fire.power = skill.powerRatio * actor.attackPowerV;
  setCircle(world, openZone(world, feet, 0, fire.zone), FIRE_RADIUS);
  skill.putFire(fire.uniqId, fire);
  world.dispatch(E_BDWorldEvent.Skill_90000_Bullet, fire.zone, actor);
  // The map belongs to the skill and not to a fire, so it is tidied here, once for each new fire.
  forgetGone(world, skill.hitMonster);
}

/**
 * True means that the fire is over: its owner has gone or its time is up. All fires share one
 * `hitMonster`, so standing in three at once does not mean three times the burns.
 */
function burn(fire: SBDBattleSkill90000Fire, { duration, hitMonster }: SBDBattleSkill90000): boolean {
  const { belong, belongId, zone } = fire;
  if (!belong?.isSame(belongId)) return true;
  const { world } = belong;
  if (world.gameTime - zone.createTime >= duration) return true;
  // A check is due every 200 ms, and the dice add up to 40 ms to that.
  if (!isDue(world, fire, 'nextCheckTime', BURN_EVERY_MS / CHECKS)) return false;
  // The checks of fires that lie side by side drift apart.
  fire.nextCheckTime += (world.dice.fraction() * BURN_EVERY_MS) / CHECKS ** 2;
  strike(belong, zone, fire.power, TRAIL, hitMonster, BURN_EVERY_MS);
  return false;
}
