// Cuts through everybody in front of him.
import { type HeroActor, SBDPanGu, SBDPanGuAttack } from '../../../../../data/struct_battle';
import { E_BDActorEvent } from '../../../../../shared/enums';
import { openZone, setRect, stepAll, strike } from '../../utils/effects';
import { enlarge, more, ms, raise, rate, row, whole } from '../../utils/params';
import { BDActor } from '../BDActor';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * A release books all its cuts at once as entries with a start time, and each step carries out
 * those that are due. A cut opens its zone, strikes once and is finished, so only waiting cuts
 * stay in the map.
 */
export class BDPanGu extends heroSkill('panGu', () => SBDPanGu, {
  facesTarget: true,
  levels: [
    row({ cutWidth: whole, cutHeight: whole, powerRate: rate }),
    faster(),
    enlarge('cutWidth', 'cutHeight'),
    row({ cutCount: whole, cutInterval: ms }),
    raise('powerRate'),
    more({ cutCount: whole }),
  ],
  step: cutWhenDue,
  effect(hero, skill) {
    // One cut more than cutCount: with 2 and an interval of 200 ms they fall at 0, 200 and 400.
    for (let i = 0; i <= skill.cutCount; i++) {
      const attack = SBDPanGuAttack.create();
      attack.createTime = hero.world.gameTime + i * skill.cutInterval;
      skill.putAttack(attack.uniqId, attack);
    }
    // Makes the first cut fall in the step of the release itself.
    cutWhenDue(hero, skill);
  },
  down: (_, skill) => skill.clearAttackMap(true),
}) {}

function cutWhenDue(hero: HeroActor, skill: SBDPanGu): void {
  stepAll(hero, skill, skill.attack, cut);
}

function cut(hero: HeroActor, skill: SBDPanGu, { createTime, zone }: SBDPanGuAttack): boolean {
  const { world } = hero;
  if (world.gameTime < createTime) return false;
  // Place and direction are taken when the cut falls, so later cuts follow a hero who has moved or
  // turned.
  openZone(world, hero, BDActor.getActorRadian(hero, hero.hero.attackTarget), zone);
  setRect(world, zone, skill.cutWidth, skill.cutHeight);
  hero.dispatch(E_BDActorEvent.PanGu_Attack, zone);
  strike(hero, zone, hero.attackPowerV * skill.powerRate, HERO_BLOW);
  return true;
}
