// Sends magic balls after his target. They explode where they hit.
import { type BulletActor, type HeroActor, type SBDActor, SBDMoZhaTe } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, E_BulletType } from '../../../../../shared/enums';
import { shoot, strike } from '../../utils/effects';
import { aimOf } from '../../utils/heroes';
import { enlarge, more, ms, rate, row, whole } from '../../utils/params';
import { BDFrost } from '../time_effect/timedStates';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';
import { openBlast } from './shots';

/**
 * A release fires a fan of balls that carry no power of their own; the damage comes from the blast
 * that explode opens where a ball reports a hit. The listener on each ball keeps hero and skill,
 * so size, power and frost time are read at the moment of the hit and not when the ball leaves.
 */
const SPREAD = 30;
/** A ball that has missed would circle its target for ever. */
const FOLLOW_MS = 1500;

export class BDMoZhaTe extends heroSkill('moZhaTe', () => SBDMoZhaTe, {
  bullet: E_BulletType.Hero_MoZhaTe,
  facesTarget: true,
  levels: [
    row({ ballCount: whole, ballSpeed: whole, boomWidth: whole, boomHeight: whole, powerRate: rate }),
    faster(),
    enlarge('boomWidth', 'boomHeight'),
    row({ boomFrostTime: ms }),
    more({ boomFrostTime: ms }),
    more({ ballCount: whole }),
  ],
  effect(hero, skill) {
    const ball = { kind: E_BulletType.Hero_MoZhaTe_MagicBall, speed: skill.ballSpeed, follow: hero.hero.attackTarget, power: 0 };
    for (let i = 0; i < skill.ballCount; i++) {
      // The fan is centred on the aim: three balls leave at -30, 0 and +30 degrees from it, two at
      // -15 and +15.
      const angle = aimOf(hero) + SPREAD * (i - (skill.ballCount - 1) / 2);
      const actor = shoot(hero, { ...HERO_BLOW, ...ball, angle, followMs: FOLLOW_MS });
      actor.bullet.noPowerSelf = true;
      actor.on(E_BDActorEvent.BulletHitTargetBefore, hero, (one) => explode(hero, skill, one));
    }
  },
}) {}

function explode(hero: HeroActor, skill: SBDMoZhaTe, ball: BulletActor): void {
  const { world } = hero;
  const blast = openBlast(ball, skill.boomWidth, skill.boomHeight);
  hero.dispatch(E_BDActorEvent.MoZhaTe_BulletBoom, blast);
  world.dispatch(E_BDWorldEvent.MoZhaTe_BulletBoom);
  const until = world.gameTime + skill.boomFrostTime;
  // Without frost time the blow gets no extra callback at all, so nobody is frozen for zero
  // milliseconds.
  const freeze = skill.boomFrostTime > 0 ? { also: (target: SBDActor) => BDFrost.add(hero, target, until) } : {};
  strike(hero, blast, hero.attackPowerV * skill.powerRate, { ...HERO_BLOW, ...freeze });
  // The zone lives only within this call, so the strike has to come before.
  blast.destroy();
}
