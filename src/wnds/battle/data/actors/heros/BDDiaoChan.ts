// Sets up batteries that shoot by themselves. They neither move nor can be hit.

import { assign } from '../../../../../api/utils/assign';
import { type SBDActor, SBDDiaoChan, SBDDiaoChanBattery, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BDActorEvent, E_BDWorldEvent, E_BulletType, E_SummonedConfigId } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { shoot } from '../../utils/effects';
import { setRowByHero } from '../../utils/heroes';
import { enlarge, more, ms, rate, row, whole } from '../../utils/params';
import { apart, directionTo } from '../../utils/paths';
import { BDActor } from '../BDActor';
import { BDPlayer } from '../BDPlayer';
import { BDSummoned } from '../BDSummoned';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * A cast places battery summons around the hero, and each battery then runs on its own update
 * function until its time is over. initBattery links the fresh summon to its owner and enters it
 * in the skill's battery map. On its steps update reads the skill through that owner, so a level
 * taken later also changes batteries that already stand. The battery lends only its position: the
 * shots are made in the hero's name and with his attack power.
 */
const { DiaoChanBattery } = E_SummonedConfigId;
const BULLET_SPEED = 500;
const SPREAD = 12;

export class BDDiaoChan extends heroSkill('diaoChan', () => SBDDiaoChan, {
  levels: [
    row(
      { batteryCrateRadius: whole, batteryCount: whole, batteryFightRadius: whole, bulletCount: whole, powerRate: rate },
      { batteryDuration: ms, batteryAttackCount: whole },
    ),
    faster(),
    enlarge('batteryFightRadius'),
    more({ bulletCount: whole }),
    more({ batteryDuration: ms, batteryAttackCount: whole }),
    more({ batteryCount: whole }),
  ],
  effect(hero, skill) {
    setRowByHero(hero, DiaoChanBattery, { name: '貂蝉的炮台', attackType: '发射' });
    for (let i = 0; i < skill.batteryCount; i++) {
      // The batteries in the map are handed over as the places to keep away from, next to the
      // radius around the hero.
      const at = apart(hero, skill.getBatteryValues(), skill.batteryCrateRadius);
      const battery = BDSummoned.create(hero.world, hero, DiaoChanBattery);
      if (battery) Object.assign(battery, at);
    }
  },
}) {
  static initBattery(battery: SummonedActor): void {
    const { world, uniqId, summoned } = battery;
    const skill = summoned.belongActor.hero?.diaoChan;
    // canNotAttack does not silence it, because the shots come from update, which calls fire
    // itself.
    assign(summoned, { doNotAddCount: true, notHaveHp: true, notHitOrHealing: true, canNotMove: true, canNotAttack: true });
    summoned.updateFunc = update;
    summoned.dcBattery = SBDDiaoChanBattery.create();
    summoned.dcBattery.createTime = world.gameTime;
    summoned.dcBattery.diaoChan = summoned.belongActor;
    skill?.putBattery(uniqId, battery);
    // Once out of the map, a dead battery no longer counts when effect looks for the next place.
    battery.on(E_BDActorEvent.Dead, battery, () => void skill?.removeBattery(uniqId));
  }
}

/**
 * Its shots are spread over its life, the first at once; without a target it waits with the next one. How long it lives does not
 * stand in its row, which all sides and all battles share.
 */
function update(battery: SummonedActor): void {
  const { world, dead, summoned } = battery;
  const { dcBattery } = summoned;
  const hero = dcBattery?.diaoChan;
  const skill = hero?.hero?.diaoChan;
  if (!dcBattery || dead.type !== E_ActorDeadType.UnDead) return;
  // A battery whose owner or skill is gone ends in the same way as one that is too old.
  if (!hero || !skill || world.gameTime - dcBattery.createTime >= skill.batteryDuration) {
    BDActor.dead(battery);
    return;
  }
  const { lastFireTime } = dcBattery;
  // A lastFireTime of 0 stands for not yet fired. A duration of 6000 with 3 attacks gives a gap of
  // 2000, so shots at ages 0, 2000 and 4000; at 6000 the check above ends it first.
  const isLoaded = lastFireTime === 0 || world.gameTime - lastFireTime >= skill.batteryDuration / skill.batteryAttackCount;
  // The time is noted only after a real shot, so a loaded battery looks again at its next update.
  if (isLoaded && fire(hero, skill, battery)) dcBattery.lastFireTime = world.gameTime;
}

/** Whether there was somebody to fire at. */
function fire(hero: SBDActor, skill: SBDDiaoChan, battery: SummonedActor): boolean {
  const { world, x, y } = battery;
  const target = BDCollision.findClosest(hero, x, y, skill.batteryFightRadius, BDPlayer.filterLivingTarget);
  if (!target) return false;
  const shot = { kind: E_BulletType.Hero_DiaoChanBattery, power: hero.attackPowerV * skill.powerRate, speed: BULLET_SPEED, at: { x, y } };
  for (let i = 0; i < skill.bulletCount; i++) {
    // The fan lies evenly around the target: 3 bullets are turned by -12, 0 and 12 degrees, 2
    // bullets by -6 and 6.
    const angle = directionTo(battery, target) + SPREAD * (i - (skill.bulletCount - 1) / 2);
    shoot(hero, { ...HERO_BLOW, ...shot, angle });
  }
  world.dispatch(E_BDWorldEvent.DiaoChanCannonFire);
  return true;
}
