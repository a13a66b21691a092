// Throws blades that wander around him.
import { type HeroActor, SBDBaoZheng, SBDBaoZhengMoonBlade } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillType, E_BDActorEvent, E_BulletType } from '../../../../../shared/enums';
import { forgetGone, isDue, openZone, place, setCircle, strike, sweep } from '../../utils/effects';
import { all, enlarge, more, ms, perStep, rate, row, whole } from '../../utils/params';
import { wanderAround } from '../../utils/paths';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

const CHECK_EVERY_MS = 100;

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
  step: stepBlades,
  effect: throwBlades,
  down: (_, skill) => skill.clearMoonBladeMap(true),
}) {}

/** Whom a blade has cut suffers critical hits by his normal attacks for a while. */
function condemn(hero: HeroActor, skill: SBDBaoZheng): void {
  skill.bulletCrit = true;
  hero.on(E_BDActorEvent.ProcessToHit, skill, ({ uniqId }, hit) => {
    const { gameTime } = hero.world;
    const cutTime = skill.getTime(uniqId);
    if (hit.skillType === E_BattleSkillType.Hero) skill.putTime(uniqId, gameTime);
    else if (!hit.crit && cutTime > 0 && gameTime - cutTime <= skill.markTime) {
      hit.crit = true;
      hit.power *= hero.critPowerRateV;
    }
  });
}

function throwBlades(hero: HeroActor, skill: SBDBaoZheng): void {
  const { world } = hero;
  forgetGone(world, skill.time);
  for (let i = skill.bladeCount - 1; i >= 0; i--) {
    const blade = SBDBaoZhengMoonBlade.create();
    blade.createTime = world.gameTime;
    // Their searches fall into different steps.
    blade.nextCheckTime = world.gameTime + i * (E_BattleConfig.WORLD_DT + 1);
    openZone(world, hero, 0, blade.zone);
    setCircle(world, blade.zone, skill.radius);
    skill.putMoonBlade(blade.uniqId, blade);
    hero.dispatch(E_BDActorEvent.BaoZheng_MoonBlade, blade.zone);
  }
}

function stepBlades(hero: HeroActor, skill: SBDBaoZheng): void {
  const { world } = hero;
  const step = (blade: SBDBaoZhengMoonBlade): boolean => {
    place(world, blade.zone, wanderAround(hero, blade.randomMove, skill.moveSpeed, skill.flyRadius));
    if (isDue(world, blade, 'nextCheckTime', CHECK_EVERY_MS)) {
      strike(hero, blade.zone, hero.attackPowerV * skill.powerRate, HERO_BLOW, blade.target, skill.hitInterval);
    }
    return world.gameTime - blade.createTime >= skill.lifeDuration;
  };
  sweep(skill.moonBlade, step, null);
}
