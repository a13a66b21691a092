// Strikes with a staff, for which he pays HP. It grows longer with each release; when it cannot any more, he grows stronger.
import { RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { type HeroActor, SBDSunWuKong, SBDSunWuKongGjqj } from '../../../../../data/struct_battle';
import { E_BattleSkillConfig, E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { type ActorMap, BDCollision } from '../../utils/BDCollision';
import { hit, hitAll, openZone, setCircle, setRect, stepAll, turn } from '../../utils/effects';
import { payerOf, priceOf } from '../../utils/heroes';
import { more, or, put, rate } from '../../utils/params';
import { Bonus, follow } from '../../utils/stats';
import { BDActor } from '../BDActor';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { faster, HERO_BLOW, healthier, heroSkill } from './heroSkill';

/**
 * Each release is paid for in HP and creates either one circle or a fan of strikes. A strike does
 * not hit at once: swing lets it follow its target at first, gathers whoever is in its zone after
 * a delay, and keeps it for a while after that. releaseCount drives the growth: range and attack
 * power are worked out from it by the senders that firstLevel adds, so effect has to raise it
 * first and then refresh the right stat.
 */
const { SunWuKong_GJQJ_Delay, SunWuKong_GJQJ_RotateDelay, SunWuKong_GJQJ_Time } = E_BattleSkillConfig;
const { Config, Equip, FixedSkillBuff } = E_NumDepth;
const PRICE = { ...HERO_BLOW, isPayment: true };

export class BDSunWuKong extends heroSkill('sunWuKong', () => SBDSunWuKong, {
  facesTarget: true,
  levels: [
    firstLevel,
    more({ gjqjNum: or(1) }),
    faster(),
    (_, skill, [share = 0]) => Bonus.share(skill.gjqjPower, FixedSkillBuff, rate(share)),
    (_, skill) => put(skill, 'costHpRate', 0),
    healthier,
  ],
  /** Not with exactly the HP that it costs. */
  canStart(hero, { costHpRateV }) {
    // Without a payer both values are 0 and he cannot start. With 1000 maximum HP and a rate of
    // 0.1 the cost is 100, so exactly 100 HP is refused and 101 is enough. At a rate of 0 he needs
    // at least 1 HP.
    const { hp, maxHpV } = payerOf(hero)?.living ?? { hp: 0, maxHpV: 0 };
    return Math.abs(hp - Math.floor(maxHpV * costHpRateV)) >= 1 && BDHero.defCheckReleaseSkill(hero);
  },
  step: updateGjqj,
  effect(hero, skill) {
    skill.releaseCount++;
    // With an addRangeMaxCount of 10, releases 1 to 10 refresh the range and the eleventh is the
    // first to refresh attack power.
    if (skill.releaseCount <= skill.addRangeMaxCount) skill.range.setRefresh(Config);
    else hero.attackPower.setRefresh(FixedSkillBuff);
    const payer = payerOf(hero);
    if (payer) hit(hero, payer, priceOf(payer, skill.costHpRateV), PRICE);
    if (skill.gjqjToCircle) strikeAround(hero, skill);
    else strikeAhead(hero, skill);
  },
}) {}

function firstLevel(hero: HeroActor, skill: SBDSunWuKong, [length, height, cost, step, most, growth]: readonly number[]): void {
  const { attackPower } = hero;
  skill.gjqjNum = 1;
  skill.hitHeight = height;
  // A step of 0 is replaced by 1 to avoid a division by zero. With most at 200 and a step of 20
  // the result is 10.
  skill.addRangeMaxCount = Math.round(most / (step || 1));
  put(skill, 'costHpRate', rate(cost));
  // The strikes have a power stat of their own that follows attack power, so a later level can
  // raise it without making the hero's other attacks stronger.
  follow(skill.gjqjPower, attackPower, () => hero.attackPowerV);
  skill.range.addSender(Config, () => Math.min(length + step * Math.min(skill.addRangeMaxCount, skill.releaseCount), most));
  const beyond = (): number => Math.max(0, skill.releaseCount - skill.addRangeMaxCount);
  // After 12 releases with an addRangeMaxCount of 10, a growth rate of 0.05 adds 0.05 * 2, a tenth
  // of the value at the Equip depth. That base leaves this bonus out, so it does not feed on
  // itself.
  attackPower.addSender(FixedSkillBuff, () => rate(growth) * beyond() * attackPower.getV(Equip));
}

function createGJQJ(hero: HeroActor, skill: SBDSunWuKong, radian: number): SBDSunWuKongGjqj {
  const { world, x, y, halfHeight } = hero;
  const strike = SBDSunWuKongGjqj.create();
  strike.createTime = world.gameTime;
  strike.sender = hero;
  strike.senderId = hero.uniqId;
  strike.zone.sizeConfirm = true;
  openZone(world, { x, y: y - halfHeight }, radian, strike.zone);
  skill.putGjqj(strike.uniqId, strike);
  return strike;
}

function strikeAround(hero: HeroActor, skill: SBDSunWuKong): void {
  const strike = createGJQJ(hero, skill, 0);
  setCircle(hero.world, strike.zone, skill.rangeV);
  hero.dispatch(E_BDActorEvent.SunWuKong_GJQJ, strike);
}

/** A fan around the direction to the target; a single strike goes straight at it. */
function strikeAhead(hero: HeroActor, skill: SBDSunWuKong): void {
  const { world } = hero;
  const { attackTarget, attackTargetId } = hero.hero;
  const spread = world.dice.random(45, 90) / RADIAN_TO_ANGLE;
  for (let i = skill.gjqjNum - 1; i >= 0; i--) {
    // With a spread of 60 degrees three strikes lie at +30, 0 and -30. For a single one the
    // formula would divide 0 by 0, hence the separate case.
    const offset = skill.gjqjNum > 1 ? spread * (i / (skill.gjqjNum - 1) - 0.5) : 0;
    const strike = createGJQJ(hero, skill, BDActor.getActorRadian(hero, attackTarget) + offset);
    strike.receiver = attackTarget;
    strike.receiverId = attackTargetId;
    // Kept so that swing can aim again without closing the fan.
    strike.receiveAngleOffset = offset;
    strike.createIndex = i;
    setRect(world, strike.zone, skill.rangeV, skill.hitHeight);
    hero.dispatch(E_BDActorEvent.SunWuKong_GJQJ, strike);
  }
}

/** Those that fall in the same step hit everybody once. */
function updateGjqj(hero: HeroActor, skill: SBDSunWuKong): void {
  if (skill.gjqj.size() === 0) return;
  const struck = BDCollision.getActorMap();
  stepAll(hero, struck, skill.gjqj, swing);
  // Comes after all strikes have added their targets. The map goes back for reuse right afterwards
  // and must not be kept.
  hitAll(hero, struck, skill.gjqjPowerV, HERO_BLOW);
  BDCollision.recoverActorMap(struck);
}

function swing(hero: HeroActor, struck: ActorMap, strike: SBDSunWuKongGjqj): boolean {
  const { world } = hero;
  const { createTime, zone, receiver, receiverId, receiveAngleOffset } = strike;
  const age = world.gameTime - createTime;
  // A strike that has hit stays in the map until its full time is over, but gathers nobody any
  // more.
  if (strike.hitDone) return age >= SunWuKong_GJQJ_Time;
  if (age >= SunWuKong_GJQJ_Delay) {
    strike.hitDone = true;
    BDCollision.retrieveZone(hero, zone, BDPlayer.filterTarget, struck);
  } else if (age < SunWuKong_GJQJ_RotateDelay && receiver?.isSame(receiverId)) {
    // Only a young strike follows its receiver; later its direction stands. strikeAround sets no
    // receiver, so a circle is not turned.
    turn(world, zone, BDActor.getActorRadian(hero, receiver) + receiveAngleOffset);
  }
  return false;
}
