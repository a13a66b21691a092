// Throws fans that fly out, wait for a moment and come back to him.
import { type HeroActor, SBDZhuGeLiang, SBDZhuGeLiangFan } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { place, stepAll, turn } from '../../utils/effects';
import { aimOf } from '../../utils/heroes';
import { enlarge, more, ms, perStep, raise, rate, row, whole } from '../../utils/params';
import { nearer, towards } from '../../utils/paths';
import { launch, touch } from './flying';
import { faster, heroSkill } from './heroSkill';

enum E_Flight {
  Out,
  Stay,
  Back,
}

/** In radians, each step. */
const SPIN = 0.3;

/**
 * A fan goes through Out, Stay and Back in fly, and enter makes each change. Apart from the fans,
 * a cast can also speed up his attacks, which the step takes back when the time is up.
 */
export class BDZhuGeLiang extends heroSkill('zhuGeLiang', () => SBDZhuGeLiang, {
  levels: [
    row(
      { fanCount: whole, fanRadius: whole, flyDistance: whole, stayTime: ms },
      { powerRateOut: rate, speedOut: perStep, powerRateIn: rate, speedIn: perStep },
    ),
    faster(),
    enlarge('fanRadius'),
    row({ attackSpeed: rate, attackSpeedDuration: ms }),
    raise('powerRateOut', 'powerRateIn'),
    more({ fanCount: whole }),
  ],
  step(hero, skill) {
    stepAll(hero, skill, skill.fan, fly);
    if (!skill.addAttackSpeedFunc || hero.world.gameTime < skill.addAttackSpeedStopTime) return;
    // Has to be the very function that was added, which is why it is kept in the skill. Setting it
    // to null lets the next cast add it again.
    hero.attackSpeed.removeSender(null, skill.addAttackSpeedFunc);
    skill.addAttackSpeedFunc = null;
  },
  effect(hero, skill) {
    for (let i = 0; i < skill.fanCount; i++) throwFan(hero, skill, i);
    if (skill.attackSpeed <= 0) return;
    skill.addAttackSpeedStopTime = hero.world.gameTime + skill.attackSpeedDuration;
    // A cast while the bonus lasts has already moved its end above; adding it again would count it
    // twice.
    if (skill.addAttackSpeedFunc) return;
    skill.addAttackSpeedFunc = () => skill.attackSpeed;
    hero.attackSpeed.addSender(E_NumDepth.TimeSkillBuff, skill.addAttackSpeedFunc);
  },
  down: (_, skill) => skill.clearFanMap(true),
}) {}

/** The first one at the target. */
function throwFan(hero: HeroActor, skill: SBDZhuGeLiang, i: number): void {
  const fan = launch(hero, skill.fan, SBDZhuGeLiangFan, skill.fanRadius, i);
  // Spreads the fans evenly from his aim: three of them with an aim of 30 go to 30, 150 and 270
  // degrees. The goal is fixed at the throw and does not follow the target.
  const goal = towards(hero, aimOf(hero) + (360 / skill.fanCount) * i, skill.flyDistance);
  fan.tx = goal.x;
  fan.ty = goal.y;
  fan.stateTime = hero.world.gameTime;
  hero.dispatch(E_BDActorEvent.ZhuGeLiangFan, fan.zone);
}

/** Whether it is back. It hits everybody once on each way. */
function fly(hero: HeroActor, skill: SBDZhuGeLiang, fan: SBDZhuGeLiangFan): boolean {
  const { world } = hero;
  const { zone, state } = fan;
  if (!zone) return true;
  turn(world, zone, zone.radian + SPIN);
  if (state === E_Flight.Stay) {
    // Only the state changes here; the way back begins with the next step. A waiting fan spins but
    // touches nobody.
    if (world.gameTime - fan.stateTime >= skill.stayTime) enter(hero, fan, E_Flight.Back);
    return false;
  }
  const isOut = state === E_Flight.Out;
  // On the way back the goal is the hero himself, so the fan follows him if he walks.
  const goal = isOut ? { x: fan.tx, y: fan.ty } : hero;
  place(world, zone, nearer(zone, goal, isOut ? skill.speedOut : skill.speedIn));
  touch(hero, fan, hero.attackPowerV * (isOut ? skill.powerRateOut : skill.powerRateIn), Number.POSITIVE_INFINITY);
  // An exact comparison, which counts on nearer ending right on the goal when it is within reach.
  if (zone.x !== goal.x || zone.y !== goal.y) return false;
  enter(hero, fan, E_Flight.Stay);
  // Arriving outside begins the wait, arriving at the hero ends the fan. The Stay that was just
  // entered has no effect in that case.
  return !isOut;
}

function enter({ world }: HeroActor, fan: SBDZhuGeLiangFan, state: E_Flight): void {
  fan.state = state;
  fan.stateTime = world.gameTime;
  // Those hit on the way out have to be forgotten here, or the way back would pass them by.
  fan.clearTargetMap();
}
