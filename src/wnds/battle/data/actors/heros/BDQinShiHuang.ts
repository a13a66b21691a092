// Calls swords that first circle him and then wander and cut. While there is one, his side fights better.
import { MathUtils } from '../../../../../api/math/MathUtils';
import type { DPNum } from '../../../../../api/struct/DPNum';
import { type HeroActor, type SBDActor, SBDQinShiHuang, SBDQinShiHuangSword, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_CampMask, E_NumDepth } from '../../../../../shared/enums';
import { CampBonus } from '../../utils/CampBonus';
import { type Blow, hit, place, stepAll, turn } from '../../utils/effects';
import { type Apply, all, more, ms, or, perStep, radians, rate, row, whole } from '../../utils/params';
import { wanderAround } from '../../utils/paths';
import { BDPlayer } from '../BDPlayer';
import { BDBlood } from '../time_effect/BDBlood';
import { launch, touch } from './flying';
import { HERO_BLOW, heroSkill } from './heroSkill';

/**
 * Swords are created evenly around the hero, circle him for standTime and then wander for flyTime,
 * cutting whoever they touch. Each one passes from circling to flying by itself in moveSword. The
 * bonuses for his side depend only on whether the sword map is empty, so an event goes out
 * whenever that may have changed. Cuts can also start a bleeding, which wound passes on to
 * BDBlood.
 */
const SWORD_RADIUS = 50;
/**
 * The arrow looks up BDPlayer when a blow is filtered, and not already while the modules are
 * loading.
 */
const CUT: Blow = { ...HERO_BLOW, filter: (candidate, by) => BDPlayer.filterLivingTarget(candidate, by), also: wound };

export class BDQinShiHuang extends heroSkill('qinShiHuang', () => SBDQinShiHuang, {
  paysAtStart: true,
  levels: [
    row(
      { createRadius: whole, swordCount: or(1), standTime: ms, flyRadius: whole, flyTime: ms, powerRate: rate, hitCd: ms },
      { flySpeed: perStep, circleRadian: (degrees) => perStep(radians(degrees)) },
    ),
    whileSwordsFly((actor) => actor.attackPower, true),
    more({ swordCount: whole }),
    all(row({ bloodCd: ms, bloodRate: rate, bloodDuration: ms }), bleed),
    more({ swordCount: whole, flyTime: ms }),
    whileSwordsFly((actor) => actor.injuryFreeRate, false),
  ],
  step: updateSword,
  effect: createSword,
  down(hero, skill) {
    // The map must be empty before the event goes out, since the bonus reads its size when it is
    // refreshed.
    skill.clearSwordMap(true);
    hero.dispatch(E_BDActorEvent.QinShiHuang_SwordNumUpdate);
  },
}) {}

/** He has it twice himself. */
function whileSwordsFly(of: (actor: SBDActor) => DPNum, isShare: boolean): Apply<SBDQinShiHuang, HeroActor> {
  return (hero, skill, [share = 0]) => {
    // With a rate of 0.1 he himself gets 0.2 and the others 0.1, however many swords there are;
    // without any it is 0.
    const value = (actor: SBDActor): number => (skill.sword.size() > 0 ? (actor === hero ? 2 : 1) * rate(share) : 0);
    const who = E_CampMask.Player | E_CampMask.Hero;
    const bonus = new CampBonus(hero, { of, isShare, who, value, depth: E_NumDepth.TimeSkillBuff });
    // The value changes with the sword map and not with a stat, so it has to be refreshed by hand
    // through this event.
    hero.on(E_BDActorEvent.QinShiHuang_SwordNumUpdate, skill, () => bonus.refresh());
  };
}

function bleed(hero: HeroActor, skill: SBDQinShiHuang): void {
  skill.haveBloodEffect = true;
  // Made once per skill, so each wound hands over the same function. It hits with the plain
  // HERO_BLOW and not with CUT, so bleeding does not renew itself.
  skill.bleedFunc = (target) => hit(hero, target, hero.attackPowerV * skill.bloodRate, HERO_BLOW);
}

/** Evenly around him, turned by chance. */
function createSword(hero: HeroActor, skill: SBDQinShiHuang): void {
  const { world } = hero;
  // One phase for the whole release keeps the gaps equal: four swords with 0.25 stand at 22.5,
  // 112.5, 202.5 and 292.5 degrees.
  const phase = world.dice.fraction();
  for (let i = skill.swordCount - 1; i >= 0; i--) {
    const sword = launch(hero, skill.sword, SBDQinShiHuangSword, SWORD_RADIUS, i);
    sword.zone.radian = radians(90);
    sword.standRadian = radians((360 / skill.swordCount) * (i + phase));
    sword.createTime = world.gameTime;
    sword.destroyTime = world.gameTime + skill.standTime + skill.flyTime;
    hero.dispatch(E_BDActorEvent.QinShiHuang_Sword, sword.zone);
  }
  hero.dispatch(E_BDActorEvent.QinShiHuang_SwordNumUpdate);
}

function updateSword(hero: HeroActor, skill: SBDQinShiHuang): void {
  if (skill.sword.size() === 0) return;
  stepAll(hero, skill, skill.sword, moveSword);
  // Some swords fewer make no difference to the bonus, so only the loss of the last is told. The
  // check at the top keeps this from being repeated in later steps.
  if (skill.sword.size() === 0) hero.dispatch(E_BDActorEvent.QinShiHuang_SwordNumUpdate);
}

function moveSword(hero: HeroActor, skill: SBDQinShiHuang, sword: SBDQinShiHuangSword): boolean {
  const { gameTime } = hero.world;
  if (!sword.zone || sword.destroyTime < gameTime) return true;
  // createTime is also the mark for circling. With 2000 ms standing and 5000 ms flying, a sword
  // made at 1000 circles up to 3000 and wanders up to 8000.
  if (sword.createTime > 0 && sword.createTime + skill.standTime >= gameTime) circle(hero, skill, sword, sword.zone);
  else fly(hero, skill, sword, sword.zone);
  return false;
}

function circle(hero: HeroActor, { circleRadian, createRadius }: SBDQinShiHuang, sword: SBDQinShiHuangSword, zone: SBDWarnZone): void {
  // The angle grows by a fixed amount per step, and the place is worked out anew from the hero's
  // position, so the ring moves along with him.
  sword.standRadian += circleRadian;
  const x = hero.x + MathUtils.cos(sword.standRadian) * createRadius;
  place(hero.world, zone, { x, y: hero.y + MathUtils.sin(sword.standRadian) * createRadius });
}

function fly(hero: HeroActor, skill: SBDQinShiHuang, sword: SBDQinShiHuangSword, zone: SBDWarnZone): void {
  const { world } = hero;
  if (sword.createTime > 0) {
    // Zero means that the sword has left the ring: it cannot go back to circling, and the event is
    // sent once.
    sword.createTime = 0;
    hero.dispatch(E_BDActorEvent.QinShiHuang_SwordFly, zone);
  }
  const next = wanderAround(hero, sword.randomMove, skill.flySpeed, skill.flyRadius);
  // The direction needs the old place, so the turn comes before the move.
  turn(world, zone, MathUtils.atan2(next.y - zone.y, next.x - zone.x));
  place(world, zone, next);
  touch(hero, sword, hero.attackPowerV * skill.powerRate, skill.hitCd, CUT);
}

/** All swords keep the same bleeding going. */
function wound(target: SBDActor, by: SBDActor): void {
  const skill = by.hero?.qinShiHuang;
  // Bleeding needs the level that sets bleedFunc and a target that has survived the cut.
  if (!skill?.haveBloodEffect || !skill.bleedFunc || skill.bloodRate <= 0 || !target.living || target.living.hp <= 0) return;
  BDBlood.add(by, target, by.world.gameTime + skill.bloodDuration, skill.bloodCd, skill.bleedFunc);
}
