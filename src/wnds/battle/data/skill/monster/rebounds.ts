// Where monsters and their bullets turn back: at the edge of the boss's arena, without one at that of the view.
import { assign } from '../../../../../api/utils/assign';
import {
  type BulletActor,
  type MonsterActor,
  type SBDActor,
  type SBDMonsterSkill,
  type SBDMonsterSkill112,
  SBDMonsterSkill112Bullet,
  type SBDWorld,
} from '../../../../../data/struct_battle';
import type { E_BulletType } from '../../../../../shared/enums';
import { BDMove } from '../../actors/BDMove';
import { place, runBeside, shoot, turn } from '../../utils/effects';
import { directionTo, fan } from '../../utils/paths';
import { blowOf } from './monsterSkill';

type Point = { readonly x: number; readonly y: number };
const HERE = { x: 0, y: 0 };
const SIZE = [44, 44] as const;

/** For somebody outside the vector back in. */
export function wayBack(world: SBDWorld, { x, y }: Point, margin = 0): Point | null {
  const zone = world.bossBattle?.bossActionZone;
  const dx = (zone?.x ?? world.viewCenterX) - x;
  const dy = (zone?.y ?? world.viewCenterY) - y;
  if (zone?.circle) return dx * dx + dy * dy >= (zone.circle.r - margin) ** 2 ? { x: dx, y: dy } : null;
  const reachX = zone?.rect ? zone.rect.w / 2 : world.halfViewWidth;
  const reachY = zone?.rect ? zone.rect.h / 2 : world.halfViewHeight;
  const back = { x: Math.abs(dx) > reachX - margin ? dx : 0, y: Math.abs(dy) > reachY - margin ? dy : 0 };
  return back.x || back.y ? back : null;
}

export const isLeaving = ({ move }: SBDActor, back: Point): boolean => move.dx * back.x + move.dy * back.y < 0;

/** The direction after a wall that faces this way; both in degrees. */
export const reflected = ({ move }: SBDActor, facing: number): number => 2 * facing - (move.angle + 180);

/** A fan of bullets that rebound, also when their monster has gone. */
export function fireRebounding(
  monster: MonsterActor,
  state: SBDMonsterSkill112,
  skill: SBDMonsterSkill,
  kind: E_BulletType,
): BulletActor[] {
  const { world } = monster;
  const { count, spacing, speed, powerRate, maxRebound, lifeTime } = state;
  // The edge of an arena may lie out of view: they have to last until they get there.
  const life = lifeTime || Number.POSITIVE_INFINITY;
  const shot = { ...blowOf(skill), kind, power: monster.attackPowerV * powerRate, speed, size: SIZE, life };
  return fan(directionTo(monster, world.ctrlPlayer ?? monster), count, spacing).map((angle) => {
    const actor = shoot(monster, { ...shot, angle });
    runBeside(world, assign(SBDMonsterSkill112Bullet.create(), { actor, actorId: actor.uniqId, maxRebound }), fly);
    return actor;
  });
}

function fly(one: SBDMonsterSkill112Bullet, world: SBDWorld): boolean {
  const { actor } = one;
  if (!actor?.isSame(one.actorId)) return true;
  const { bullet, move } = actor;
  const back = one.rebound < one.maxRebound ? wayBack(world, actor, actor.halfWidth) : null;
  if (back && isLeaving(actor, back)) {
    one.rebound++;
    BDMove.setMoveAngle(actor, reflected(actor, directionTo(HERE, back)));
  }
  // After the last rebound it ends like any other, out of view.
  if (one.rebound >= one.maxRebound && bullet.destroyTime === Number.POSITIVE_INFINITY) bullet.destroyTime = 0;
  place(world, bullet.zone, actor);
  turn(world, bullet.zone, move.radian);
  return false;
}
