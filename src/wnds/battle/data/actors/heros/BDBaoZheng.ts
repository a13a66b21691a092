// Throws blades that wander around him.
import { type HeroActor, SBDBaoZheng, SBDBaoZhengMoonBlade } from '../../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BulletType } from '../../../../../shared/enums';
import { forgetGone, place, stepAll } from '../../utils/effects';
import { all, enlarge, more, ms, perStep, rate, row, whole } from '../../utils/params';
import { wanderAround } from '../../utils/paths';
import { launch, touch } from './flying';
import { faster, heroSkill } from './heroSkill';

/**
 * Launches a set of blades per release, moves them around him at each step and lets them cut what
 * they touch until their life is over. The fourth level adds a second path through the hit event:
 * a hit of the hero skill type stores its time under the target's id, and a later hit of another
 * type looks that time up to decide whether it becomes critical. Both paths meet in the skill's
 * time map, which is tidied at each throw.
 */
export class BDBaoZheng extends heroSkill('baoZheng', () => SBDBaoZheng, {
  bullet: E_BulletType.Hero_BaoZheng_Lingpai,
  levels: [
    row({ flyRadius: whole, radius: whole, moveSpeed: perStep, lifeDuration: ms, hitInterval: ms, bladeCount: whole, powerRate: rate }),
    faster(),
    enlarge('radius'),
    all(row({ markTime: ms }), condemn),
    more({ lifeDuration: ms }),
    more({ bladeCount: whole }),
  ],
  step: (hero, skill) => stepAll(hero, skill, skill.moonBlade, fly),
  effect: throwBlades,
  down: (_, skill) => skill.clearMoonBladeMap(true),
}) {}

/** Whom a blade has cut suffers critical hits by his normal attacks for a while. */
function condemn(hero: HeroActor, skill: SBDBaoZheng): void {
  skill.bulletCrit = true;
  hero.on(E_BDActorEvent.ProcessToHit, skill, ({ uniqId }, hit) => {
    const { gameTime } = hero.world;
    const cutTime = skill.getTime(uniqId);
    // A skill hit renews the mark and is not raised itself. For other hits a time of 0 or less
    // counts as no mark. Cut at 10000 with a markTime of 3000, the target still suffers a crit at
    // 13000, but not at 13001. Hits that are critical already are passed over, so the crit rate is
    // not multiplied in twice.
    if (hit.skillType === E_BattleSkillType.Hero) skill.putTime(uniqId, gameTime);
    else if (!hit.crit && cutTime > 0 && gameTime - cutTime <= skill.markTime) {
      hit.crit = true;
      hit.power *= hero.critPowerRateV;
    }
  });
}

function throwBlades(hero: HeroActor, skill: SBDBaoZheng): void {
  forgetGone(hero.world, skill.time);
  for (let i = skill.bladeCount - 1; i >= 0; i--) {
    const blade = launch(hero, skill.moonBlade, SBDBaoZhengMoonBlade, skill.radius, i);
    blade.createTime = hero.world.gameTime;
    hero.dispatch(E_BDActorEvent.BaoZheng_MoonBlade, blade.zone);
  }
}

function fly(hero: HeroActor, skill: SBDBaoZheng, blade: SBDBaoZhengMoonBlade): boolean {
  const { world } = hero;
  // Thrown at 4000 with a life of 5000, a blade ends at 9000, before it could move or cut again.
  if (world.gameTime - blade.createTime >= skill.lifeDuration) return true;
  place(world, blade.zone, wanderAround(hero, blade.randomMove, skill.moveSpeed, skill.flyRadius));
  touch(hero, blade, hero.attackPowerV * skill.powerRate, skill.hitInterval);
  return false;
}
