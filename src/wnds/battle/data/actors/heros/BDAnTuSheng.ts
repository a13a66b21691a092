// Leaves a dream where he stands. It hurts, and later whoever enters it falls asleep.
import { type HeroActor, SBDAnTuSheng, SBDAnTuShengHalo } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType } from '../../../../../shared/enums';
import { isBeat, setCircle } from '../../utils/effects';
import { enlarge, more, ms, raise, rate, row, whole } from '../../utils/params';
import { BDSleep } from '../time_effect/timedStates';
import { CHECK_EVERY_MS, openArea, stepAreas } from './areas';
import { faster, heroSkill } from './heroSkill';

/**
 * Opens a circular area at his position on release and lets stepAreas do the rest: age the areas,
 * hurt those inside and notice who enters. That work runs on a fixed beat instead of at each step,
 * and once more when he goes down. The skill object carries the memory between two checks, in its
 * hit marks and in the lists of current and last targets.
 */
const HIT_EVERY_MS = 1000;

export class BDAnTuSheng extends heroSkill('anTuSheng', () => SBDAnTuSheng, {
  bullet: E_BulletType.Hero_AnTuSheng_Tonghua,
  levels: [
    row({ radius: whole, duration: ms, powerRate: rate }),
    faster(),
    enlarge('radius'),
    row({ sleepTime: ms }),
    more({ duration: ms }),
    raise('powerRate'),
  ],
  step(hero, skill) {
    if (isBeat(hero.world, CHECK_EVERY_MS)) act(hero, skill);
  },
  effect(hero, skill) {
    const zone = openArea(hero, skill.halo, SBDAnTuShengHalo, hero);
    setCircle(hero.world, zone, skill.radius);
    hero.dispatch(E_BDActorEvent.AnTuSheng_Halo, zone);
  },
  down: act,
}) {}

function act(hero: HeroActor, skill: SBDAnTuSheng): void {
  // Without an open area there is nothing to age or to hurt.
  if (skill.halo.size() === 0) return;
  stepAreas(hero, skill.halo, skill.curTarget, {
    life: skill.duration,
    power: hero.attackPowerV * skill.powerRate,
    every: HIT_EVERY_MS,
    marks: skill.hitTarget,
    inside: skill.lastTarget,
    // Sleep needs a positive sleepTime, which the fourth level sets. Entering at 5000 with 2000
    // means asleep until 7000.
    enter: (target) => skill.sleepTime > 0 && BDSleep.add(hero, target, hero.world.gameTime + skill.sleepTime),
  });
}
