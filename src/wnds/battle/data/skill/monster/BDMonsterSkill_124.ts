// Streams of bullets. The first one goes for the player, the others turn to the side to which he has moved.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill124 } from '../../../../../data/struct_battle';
import { E_BulletType } from '../../../../../shared/enums';
import { shoot } from '../../utils/effects';
import { ms, or, rate, row, unread, whole } from '../../utils/params';
import { directionTo } from '../../utils/paths';
import { blowOf, monsterSkill } from './monsterSkill';

/**
 * Upper limit for the gap between two bullets of a stream, however long fireDuration is.
 */
const MOST_BETWEEN_MS = 168;

/**
 * bulletIndex counts within a stream and fireIndex counts the streams. A step fires at most one
 * bullet, and all bullets of a stream share the angle that aim set before its first.
 */
export class BDMonsterSkill_124 extends monsterSkill('info124', () => SBDMonsterSkill124, {
  row: row(
    { count: whole, _1: unread, fireCount: whole, fireDuration: ms, fireAngle: whole },
    { powerRate: rate, bulletSpeed: whole, hitMaxCount: or(1) },
  ),
  start({ world }, streams) {
    streams.fireIndex = streams.bulletIndex = 0;
    streams.nextFireTime = world.gameTime;
  },
  step(monster, streams, skill) {
    const { world } = monster;
    if (streams.fireIndex >= streams.fireCount || world.gameTime < streams.nextFireTime) return;
    // The next stream begins only when its first bullet is due, so the player's place is read as
    // late as possible.
    if (streams.bulletIndex >= streams.count) {
      streams.bulletIndex = 0;
      if (++streams.fireIndex >= streams.fireCount) return;
    }
    if (streams.bulletIndex === 0) aim(monster, streams);
    fire(monster, streams, skill);
  },
}) {}

/**
 * Stream 0 takes the player's direction, stream 1 picks the side, and later ones keep turning that
 * way by the same angle.
 */
function aim(monster: MonsterActor, streams: SBDMonsterSkill124): void {
  const toPlayer = directionTo(monster, monster.world.ctrlPlayer ?? monster);
  if (streams.fireIndex === 0) {
    streams.nextFireAngle = toPlayer;
    return;
  }
  if (streams.fireIndex === 1) {
    // The short way round.
    const off = (((toPlayer - streams.nextFireAngle) % 360) + 540) % 360;
    // The sign of an earlier cast is still in the field, hence the absolute value.
    streams.fireAngle = Math.abs(streams.fireAngle) * (off < 180 ? -1 : 1);
  }
  streams.nextFireAngle += streams.fireAngle;
}

/** What is due counts from when the bullet before was, not from when it came. */
function fire(monster: MonsterActor, streams: SBDMonsterSkill124, skill: SBDMonsterSkill): void {
  const { count, fireDuration, bulletSpeed: speed, hitMaxCount: targets, nextFireAngle: angle } = streams;
  // Four bullets in 1000 ms would be 200 apart and are held to 168; in 500 ms they are 100 apart.
  const between = Math.min(MOST_BETWEEN_MS, fireDuration / (count + 1));
  streams.bulletIndex++;
  // As between is at most fireDuration / (count + 1), the gap after the last bullet is at least as
  // long as the others.
  streams.nextFireTime += streams.bulletIndex < count ? between : fireDuration - count * between;
  const power = monster.attackPowerV * streams.powerRate;
  shoot(monster, { ...blowOf(skill), kind: E_BulletType.Monster_Skill_124, power, angle, speed, targets });
}
