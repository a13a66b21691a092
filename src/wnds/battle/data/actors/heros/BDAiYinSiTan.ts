// Throws balls that wander around him. The more critical hits his side has, the more balls there are and the harder they hit.
import { type HeroActor, SBDAiYinSiTan, SBDAiYinSiTanBall } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent, E_BulletType, E_CampMask, E_NumDepth } from '../../../../../shared/enums';
import { CampBonus } from '../../utils/CampBonus';
import { place, stepAll } from '../../utils/effects';
import { half, ms, none, perStep, rate, row } from '../../utils/params';
import { wanderAround } from '../../utils/paths';
import { BDPlayer } from '../BDPlayer';
import { launch, touch } from './flying';
import { faster, heroSkill } from './heroSkill';

/**
 * Keeps a set of wandering balls whose number and force both follow the summed critRateV of his
 * camp. A release counts the camp's crit once to fix the number of balls, then gives them a common
 * time of death. Each step moves the living balls, and those whose check time has come hit what
 * they touch, with the camp's crit of that moment added to the power. Apart from the balls, a
 * passive set up at the beginning counts his attacks in skill.hitCount and feeds a camp bonus from
 * it.
 */
const HIT_EVERY_MS = 1000;

export class BDAiYinSiTan extends heroSkill('aiYinSiTan', () => SBDAiYinSiTan, {
  bullet: E_BulletType.Hero_AiYinSiTan_ZiDan,
  levels: [
    row({ moveRadius: half, radius: half, moveSpeed: perStep, duration: ms, powerRate: rate, maxAddPowerCritRate: rate }),
    none,
    (_, skill, param) => {
      // Parameters come in pairs: a crit threshold, then the extra balls it brings. A last value
      // without a partner is dropped.
      for (let i = 0; i + 1 < param.length; i += 2) skill.putAddBallCrit(rate(param[i]), param[i + 1]);
    },
    faster(),
    row({ hitAddCritPowerOnce: rate, hitAddCritPowerMax: rate }),
    none,
  ],
  begin: sharpenWithAttacks,
  step(hero, skill) {
    let crit: number | null = null;
    // Summed at the first hit of the step.
    const critNow = (): number => {
      // The sum walks the camp, so it is taken once and shared by the balls that hit in this step.
      // A step without hits skips it.
      crit ??= Math.min(critOf(hero, E_CampMask.Player | E_CampMask.Hero), skill.maxAddPowerCritRate);
      return crit;
    };
    stepAll(hero, skill, skill.ball, (_hero, _skill, ball) => updateBall(hero, skill, ball, critNow));
  },
  effect: createBall,
  down: (_, skill) => skill.clearBallMap(true),
}) {}

const critOf = (hero: HeroActor, mask: number): number =>
  BDPlayer.getCampActorList(hero, [], true, mask).reduce((sum, { critRateV }) => sum + critRateV, 0);

/** His side's critical power grows with each of his attacks, until he releases his skill. */
function sharpenWithAttacks(hero: HeroActor, skill: SBDAiYinSiTan): void {
  const { hitAddCritPowerOnce: once, hitAddCritPowerMax: most } = skill;
  // A step of zero, or one above the cap, leaves the passive out entirely.
  if (once <= 0 || once > most) return;
  // With 0.02 a hit and a cap of 0.1, five attacks give 0.1 and the sixth adds nothing.
  const value = (): number => Math.min(skill.hitCount * once, most);
  const bonus = new CampBonus(hero, { of: (actor) => actor.critPowerRate, depth: E_NumDepth.TimeSkillBuff, value });
  hero.on(E_BDActorEvent.StartReleaseSkill, skill, (skillId) => {
    skill.hitCount = skillId < E_BattleConfig.HeroSpecialSkillStartId ? skill.hitCount + 1 : 0;
  });
  hero.on(E_BDActorEvent.StopReleaseSkill, skill, () => bonus.refresh());
}

function createBall(hero: HeroActor, skill: SBDAiYinSiTan): void {
  const crit = critOf(hero, E_CampMask.All);
  const needed = skill.getAddBallCritKeys();
  // Thresholds add up, and reaching one exactly is enough: with 0.2 for 1 ball and 0.5 for 2, a
  // crit of 0.5 gives 1 + 1 + 2 = 4.
  const count = skill.getAddBallCritValues().reduce((sum, more, i) => sum + (crit >= needed[i] ? more : 0), 1);
  for (let i = count - 1; i >= 0; i--) {
    const ball = launch(hero, skill.ball, SBDAiYinSiTanBall, skill.radius, i);
    ball.destroyTime = hero.world.gameTime + skill.duration;
    hero.dispatch(E_BDActorEvent.AiYinSiTanBall, ball.zone);
  }
}

function updateBall(hero: HeroActor, skill: SBDAiYinSiTan, ball: SBDAiYinSiTanBall, critNow: () => number): boolean {
  const { world } = hero;
  if (!ball.zone || ball.destroyTime < world.gameTime) return true;
  place(world, ball.zone, wanderAround(hero, ball.randomMove, skill.moveSpeed, skill.moveRadius));
  if (world.gameTime < ball.nextCheckTime) return false;
  // Crit is added to the rate, not multiplied with it: attack 100, rate 0.5 and crit 0.3 make 80.
  touch(hero, ball, hero.attackPowerV * (skill.powerRate + critNow()), HIT_EVERY_MS);
  return false;
}
