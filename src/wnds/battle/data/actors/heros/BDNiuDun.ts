// Opens fields of gravity at his target: they slow and hurt his enemies, and later sharpen his friends.

import { type HeroActor, type SBDActor, SBDNiuDun, SBDNiuDunZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType, E_NumDepth } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { isBeat, letRun, setCircle, slowDown, tellChanges } from '../../utils/effects';
import { all, enlarge, more, ms, raise, rate, row, whole } from '../../utils/params';
import { search } from '../../utils/search';
import { CHECK_EVERY_MS, openArea, stepAreas } from './areas';
import { isFriend } from './halo';
import { faster, heroSkill } from './heroSkill';

/**
 * A release opens a round field at the attack target, or at the hero himself when he has none. On
 * each beat, and once more when the skill goes down, act hands all fields to stepAreas together
 * with the target maps of the skill. These maps are shared by all fields, so overlapping ones work
 * as a single area. Once canCrit is set, friends inside are looked up as well.
 */
const HIT_EVERY_MS = 1000;

export class BDNiuDun extends heroSkill('niuDun', () => SBDNiuDun, {
  bullet: E_BulletType.Hero_NiuDun_ZiDan,
  levels: [
    row({ radius: whole, speedRate: rate, powerRate: rate, lifeTime: ms }),
    faster(),
    enlarge('radius'),
    all(row({ critRate: rate }), (_, skill) => {
      skill.canCrit = true;
    }),
    more({ lifeTime: ms }),
    raise('powerRate'),
  ],
  step(hero, skill) {
    if (isBeat(hero.world, CHECK_EVERY_MS)) act(hero, skill);
  },
  effect(hero, skill) {
    const zone = openArea(hero, skill.zone, SBDNiuDunZone, hero.hero.attackTarget ?? hero);
    setCircle(hero.world, zone, skill.radius);
    hero.dispatch(E_BDActorEvent.NiuDunZone, zone);
  },
  down: act,
}) {}

function act(hero: HeroActor, skill: SBDNiuDun): void {
  if (skill.zone.size() === 0) return;
  stepAreas(hero, skill.zone, skill.curTarget, {
    life: skill.lifeTime,
    power: hero.attackPowerV * skill.powerRate,
    every: HIT_EVERY_MS,
    marks: skill.targetTime,
    inside: skill.lastTarget,
    // Both callbacks use the skill as the key, so leaving takes back just the slowness that this
    // skill gave.
    enter: (target) => slowDown(skill, target, skill.speedRate),
    leave: (target) => letRun(skill, target),
  });
  // Comes after stepAreas, so it looks at the fields as that call has left them.
  if (skill.canCrit) sharpen(hero, skill);
}

function sharpen(hero: HeroActor, skill: SBDNiuDun): void {
  search((found) => {
    // All fields fill the same map, so a friend who stands in two of them gets the bonus once.
    // With no field left the map stays empty, and those who had the bonus lose it.
    for (const { zone } of skill.getZoneValues()) BDCollision.retrieveZone(hero, zone, isFriend, found);
    // The sender is a function, so the rate is read from the skill when the stat is worked out;
    // the skill is also the key for its removal.
    const enter = ({ critRate }: SBDActor): unknown => critRate.addSender(E_NumDepth.TimeSkillBuff, () => skill.critRate, skill);
    tellChanges(found, skill.addCritTarget, enter, ({ critRate }) => critRate.removeSender(skill));
  });
}
