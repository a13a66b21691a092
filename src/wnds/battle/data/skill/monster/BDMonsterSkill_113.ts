// Flasks fly to where the player stands. What they spill burns for a while.
import { assign } from '../../../../../api/utils/assign';
import {
  type MonsterActor,
  type SBDMonsterSkill,
  SBDMonsterSkill113,
  SBDMonsterSkill113Bullet,
  SBDMonsterSkill113Fly,
} from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { isDue, openZone, place, setCircle, strike, sweep, turn } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { stepOn } from '../../utils/worldTime';
import { blowOf, monsterSkill } from './monsterSkill';

/**
 * The same for any distance, so a flask thrown farther flies faster.
 */
const FLY_MS = 800;
/**
 * Two full turns a second, divided among the steps: at 30 steps a second that is 24 degrees each.
 */
const SPIN = (4 * Math.PI) / E_BattleConfig.WORLD_FPS;

export class BDMonsterSkill_113 extends monsterSkill('info113', () => SBDMonsterSkill113, {
  row: row({ createInterval: ms, count: whole, radius: whole, duration: ms, powerRate: rate, hitInterval: ms }),
  start({ world }, flasks) {
    flasks.createCount = flasks.count;
    flasks.nextCreateTime = world.gameTime;
  },
  step(monster, flasks, skill) {
    // Flasks go before pools, so a pool spilled in this step is already there for the next sweep.
    // Both run before the early return, since they outlast the last throw.
    sweep(flasks.fly, (flask) => fly(monster, flasks, flask), null);
    sweep(flasks.bullet, (pool) => burn(monster, flasks, skill, pool), null);
    if (flasks.createCount <= 0 || !isDue(monster.world, flasks, 'nextCreateTime', flasks.createInterval)) return;
    // Counted before the throw, so a turn without a player uses up a flask too.
    flasks.createCount--;
    throwFlask(monster, flasks);
  },
}) {}

function throwFlask(monster: MonsterActor, flasks: SBDMonsterSkill113): void {
  const { world, x, y } = monster;
  if (!world.ctrlPlayer) return;
  const flask = SBDMonsterSkill113Fly.create();
  // Both ends of the flight are copied, so neither the monster nor the player can bend it by
  // moving on.
  assign(flask, { srcX: x, srcY: y, dstX: world.ctrlPlayer.x, dstY: world.ctrlPlayer.y });
  openZone(world, monster, 0, flask.zone);
  flasks.putFly(flask.uniqId, flask);
  world.dispatch(E_BDWorldEvent.Skill_Monster_113_Fly, flask);
}

function fly({ world }: MonsterActor, flasks: SBDMonsterSkill113, flask: SBDMonsterSkill113Fly): boolean {
  const { srcX, srcY, zone } = flask;
  const dx = flask.dstX - srcX;
  const dy = flask.dstY - srcY;
  flask.flyTime = stepOn(flask.flyTime);
  const share = Math.min(1, flask.flyTime / FLY_MS);
  // Worked out from the start each time instead of adding small moves, so the flask ends exactly
  // on its goal.
  place(world, zone, { x: srcX + dx * share, y: srcY + dy * share });
  turn(world, zone, zone.radian + SPIN);
  // An arc that is 0 at both ends and highest halfway, at half the distance: a way of 400 rises to
  // 200.
  zone.z = 2 * share * (1 - share) * Math.sqrt(dx * dx + dy * dy);
  flask.updateFunc?.(flask, flask.updateArgs);
  if (share < 1) return false;
  const pool = SBDMonsterSkill113Bullet.create();
  // The pool opens at the flask's zone, which was just placed on the goal because the share is 1.
  setCircle(world, openZone(world, zone, 0, pool.zone), flasks.radius);
  flasks.putBullet(pool.uniqId, pool);
  world.dispatch(E_BDWorldEvent.Skill_Monster_113_Bullet, pool);
  return true;
}

/** However many pools somebody stands in, he burns as often as in one. */
function burn(monster: MonsterActor, flasks: SBDMonsterSkill113, skill: SBDMonsterSkill, { zone }: SBDMonsterSkill113Bullet): boolean {
  // The hit times lie in the state of the skill, not in the pool; handing the same ones to each
  // strike is what keeps several pools from adding up.
  strike(monster, zone, monster.attackPowerV * flasks.powerRate, blowOf(skill), flasks.hitTarget, flasks.hitInterval);
  // Tested after the strike, so a pool can still burn in its last step.
  return monster.world.gameTime - zone.createTime >= flasks.duration;
}
