// Sends volleys of lights at his target. They pass through everybody.
import { type HeroActor, SBDShangYang } from '../../../../../data/struct_battle';
import { E_BulletType } from '../../../../../shared/enums';
import { shoot } from '../../utils/effects';
import { aimOf } from '../../utils/heroes';
import { enlarge, more, ms, none, rate, row, whole } from '../../utils/params';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';
import { closeVolley, openVolley, stepVolley } from './shots';

/** Between two lights that leave together, and between a light and the small ones beside it. */
const SPREAD = 24;
const SMALL_SPREAD = 10;
/** The next light: there are many, and none needs a description of its own. */
const light = {
  ...HERO_BLOW,
  kind: E_BulletType.Hero_ShangYang,
  targets: 999,
  speed: 0,
  size: [0, 0] as [number, number],
  angle: 0,
  power: 0,
};

export class BDShangYang extends heroSkill('shangYang', () => SBDShangYang, {
  paysAtStart: true,
  facesTarget: true,
  levels: [
    row(
      { swordLightNum: whole, lightWidth: whole, lightHeight: whole, lightPowerRate: rate, moveSpeed: whole, fireInterval: ms },
      { maxFireCount: whole },
    ),
    faster(),
    enlarge('lightWidth', 'lightHeight'),
    row({ smallLightCount: whole, smallLightSizeRate: rate, smallLightPowerRate: rate }),
    more({ maxFireCount: whole }),
    more({ swordLightNum: whole }),
  ],
  start: openVolley,
  stop: closeVolley,
  step: (hero, skill) => stepVolley(hero, skill, skill.maxFireCount, skill.fireInterval, fire),
  effect: none,
}) {}

function fire(hero: HeroActor, skill: SBDShangYang): void {
  const { swordLightNum, smallLightCount, smallLightSizeRate, smallLightPowerRate } = skill;
  for (let i = 0; i < swordLightNum; i++) {
    const angle = aimOf(hero) + SPREAD * (i - (swordLightNum - 1) / 2);
    send(hero, skill, angle, 1, skill.lightPowerRate);
    // To the left and to the right in turn.
    for (let j = 0; j < smallLightCount; j++) {
      const offset = SMALL_SPREAD * (1 + Math.floor(j / 2)) * (j % 2 ? 1 : -1);
      send(hero, skill, angle + offset, smallLightSizeRate, smallLightPowerRate);
    }
  }
}

function send(hero: HeroActor, skill: SBDShangYang, angle: number, scale: number, powerRate: number): void {
  light.speed = skill.moveSpeed;
  light.size[0] = skill.lightWidth * scale;
  light.size[1] = skill.lightHeight * scale;
  light.angle = angle;
  light.power = hero.attackPowerV * powerRate;
  shoot(hero, light);
}
