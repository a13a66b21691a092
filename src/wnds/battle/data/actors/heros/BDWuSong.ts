// Grows for a while: he reaches farther, strikes harder and more often, and later throws a fist with each attack.
import { type HeroActor, SBDWuSong } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent, E_BulletType, E_NumDepth } from '../../../../../shared/enums';
import { shoot } from '../../utils/effects';
import { enlarge, ms, raise, rate, row, whole } from '../../utils/params';
import { Bonus } from '../../utils/stats';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

const { Config, SkillReplace, TimeSkillBuff } = E_NumDepth;
const THROUGH = 999;

/**
 * The state turns on stopTime: 0 means his usual size, any other value is the game time at which
 * the growth ends. grow sets it and adds three bonuses; shrink clears it and ends them.
 */
export class BDWuSong extends heroSkill('wuSong', () => SBDWuSong, {
  levels: [
    row({ bodyScale: rate, attackDistance: whole, powerRate: rate, attackCD: ms, continueTime: ms }),
    faster(),
    enlarge('bodyScale', 'attackDistance'),
    row({ bulletPowerRate: rate, bulletDuration: ms, bulletSpeed: whole }),
    raise('powerRate'),
    raise('powerRate'),
  ],
  begin(hero, skill) {
    hero.on(E_BDActorEvent.StartReleaseSkill, skill, (skillId) => {
      const isAttack = skillId < E_BattleConfig.HeroSpecialSkillStartId;
      // Fists need a growth that is under way and a bulletPowerRate, which the fourth entry of the
      // levels fills. Skill ids from HeroSpecialSkillStartId upwards throw none.
      if (isAttack && skill.stopTime > 0 && skill.bulletPowerRate > 0) throwFist(hero, skill);
    });
  },
  step(hero, skill) {
    if (skill.stopTime > 0 && hero.world.gameTime >= skill.stopTime) shrink(hero, skill);
  },
  effect: grow,
  down: shrink,
}) {}

function grow(hero: HeroActor, skill: SBDWuSong): void {
  // A cast during a growth ends the old bonuses first. Otherwise their handles would be
  // overwritten below, and nothing could end them any more.
  shrink(hero, skill);
  const { attackDistance, attackCD, attackPower } = hero;
  skill.stopTime = hero.world.gameTime + skill.continueTime;
  // The skill gives a final value, the bonus needs a difference: 150 in Config and 220 in the
  // skill make +70. For the attack interval below, 1000 and 600 make -400.
  skill.attackDistanceCallback = Bonus.amount(attackDistance, SkillReplace, skill.attackDistance - attackDistance.getV(Config));
  skill.attackCDCallback = Bonus.amount(attackCD, SkillReplace, skill.attackCD - attackCD.getV(Config));
  // The rate is a factor, of which the bonus is the part above 1: 1.5 becomes 0.5.
  skill.attackPowerCallback = Bonus.share(attackPower, TimeSkillBuff, skill.powerRate - 1);
  hero.dispatch(E_BDActorEvent.WuSong_BodyScale, true);
}

function shrink(hero: HeroActor, skill: SBDWuSong): void {
  // Makes it harmless to call this at any time, as grow and the going down do: without a growth
  // nothing is ended and no event goes out.
  if (skill.stopTime === 0) return;
  skill.stopTime = 0;
  for (const bonus of [skill.attackDistanceCallback, skill.attackCDCallback, skill.attackPowerCallback]) bonus?.end();
  hero.dispatch(E_BDActorEvent.WuSong_BodyScale, false);
}

function throwFist(hero: HeroActor, { bulletPowerRate, bulletDuration, bulletSpeed }: SBDWuSong): void {
  const power = hero.attackPowerV * bulletPowerRate;
  const fist = { kind: E_BulletType.Hero_WuSong, speed: bulletSpeed, life: bulletDuration, targets: THROUGH };
  // The fist flies along his direction of movement, not at a chosen target. Its power is fixed at
  // the throw.
  hero.dispatch(E_BDActorEvent.WuSong_Bullet, shoot(hero, { ...HERO_BLOW, ...fist, power, angle: hero.move.angle }));
}
