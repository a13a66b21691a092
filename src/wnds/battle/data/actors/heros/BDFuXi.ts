// Discs circle around him.
import { MathUtils } from '../../../../../api/math/MathUtils';
import { type HeroActor, SBDFuXi, SBDFuXiBaGua } from '../../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent } from '../../../../../shared/enums';
import { place, stepAll } from '../../utils/effects';
import { aimOf } from '../../utils/heroes';
import { all, enlarge, more, ms, perStep, radians, rate, row, whole } from '../../utils/params';
import { flightMs } from '../../utils/paths';
import { BDVertigo } from '../time_effect/timedStates';
import { launch, touch } from './flying';
import { faster, heroSkill } from './heroSkill';

/**
 * A cast sends out discs at even angles, and the steps move them along a circle. The position is
 * worked out anew from the hero's own place and the disc's angle, so the whole orbit travels with
 * him. A disc lives as long as it needs for its circles at flySpeed, then circle returns true and
 * stepAll drops it.
 */
const HIT_EVERY_MS = 1000;

export class BDFuXi extends heroSkill('fuXi', () => SBDFuXi, {
  levels: [
    row({ bulletRadius: whole, flyRadius: whole, flyCircleCount: whole, powerRate: rate, flySpeed: whole }),
    faster(),
    enlarge('bulletRadius'),
    all(row({ vertigoTime: ms, normalAttackVertigo: ms }), stun),
    more({ flyCircleCount: whole }),
    more({ buffAddHit: whole }),
  ],
  step: (hero, skill) => stepAll(hero, skill, skill.baGua, circle),
  effect: throwDiscs,
  down: (_, skill) => skill.clearBaGuaMap(true),
}) {}

/**
 * The two times are read once, when the level is taken, so the row has to be filled before this
 * runs. Hits of the hero skill use vertigoTime; any other skill type uses normalAttackVertigo.
 */
function stun(hero: HeroActor, { vertigoTime, normalAttackVertigo }: SBDFuXi): void {
  hero.on(E_BDActorEvent.ProcessToHit, hero, (target, { skillType }) => {
    const time = skillType === E_BattleSkillType.Hero ? vertigoTime : normalAttackVertigo;
    BDVertigo.add(hero, target, hero.world.gameTime + time);
  });
}

function throwDiscs(hero: HeroActor, skill: SBDFuXi): void {
  const { world } = hero;
  const count = 1 + skill.buffAddHit;
  // The circumference times the number of circles: a radius of 100 and 2 circles make a way of
  // about 1257.
  const way = 2 * Math.PI * skill.flyRadius * skill.flyCircleCount;
  for (let i = 0; i < count; i++) {
    const disc = launch(hero, skill.baGua, SBDFuXiBaGua, skill.bulletRadius, i);
    disc.createTime = world.gameTime;
    disc.destroyTime = world.gameTime + flightMs(way, skill.flySpeed);
    // Length per step divided by the radius is the angle per step in radians, so a wider orbit
    // turns more slowly at the same flySpeed.
    disc.radianSpeed = perStep(skill.flySpeed) / skill.flyRadius;
    // With 3 discs they start at 0, 120 and 240 degrees from his aim.
    disc.radian = radians(aimOf(hero) + (360 / count) * i);
    place(world, disc.zone, onOrbit(hero, skill, disc));
    hero.dispatch(E_BDActorEvent.FuXi_BaGua, disc.zone);
  }
}

const onOrbit = (hero: HeroActor, { flyRadius }: SBDFuXi, { radian }: SBDFuXiBaGua): { x: number; y: number } => ({
  x: hero.x + MathUtils.cos(radian) * flyRadius,
  y: hero.y + MathUtils.sin(radian) * flyRadius,
});

function circle(hero: HeroActor, skill: SBDFuXi, disc: SBDFuXiBaGua): boolean {
  const { world } = hero;
  if (world.gameTime >= disc.destroyTime) return true;
  disc.radian += disc.radianSpeed;
  place(world, disc.zone, onOrbit(hero, skill, disc));
  // After the move, so that the disc hits where it is now and not where it was a step ago.
  touch(hero, disc, hero.attackPowerV * skill.powerRate, HIT_EVERY_MS);
  return false;
}
