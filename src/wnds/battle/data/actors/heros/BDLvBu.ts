// Whirls through his enemies and hits everybody around him. What he suffers makes the whirl wider and faster.
import { type HeroActor, SBDLvBu, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { forgetGone, heal, isDue, openZone, place, setCircle, strike, turn } from '../../utils/effects';
import { onHpLoss, payerOf } from '../../utils/heroes';
import { all, half, more, ms, none, or, rate, row, whole } from '../../utils/params';
import { replace } from '../../utils/stats';
import { BDHero } from '../BDHero';
import { HERO_BLOW, heroSkill } from './heroSkill';

/**
 * The whirl exists exactly as long as skill.zone does, and the other parts read their state from
 * it: the move speed, the answer on normal attacks and whether a new release may start.
 * startRotate opens the zone, updateRotate moves it and strikes with it on each step, and
 * stopRotate clears it when the time is over or he goes down. Growth from lost HP is written to
 * the skill itself, so it lasts beyond the current whirl.
 */
const HIDDEN = 'BDLvBu_Skill_Hide';
const HEAL_EVERY_MS = 618;
const TURN_MS = 1000;
/** More than a second after the last hit. */
const HIT_AGAIN_MS = 1001;

export class BDLvBu extends heroSkill('lvBu', () => SBDLvBu, {
  levels: [
    all(row({ rotate360: whole, rotateRadius: half, rotateDuration: ms, powerRate: rate, rotateMoveSpeed: whole }), (_, skill) => {
      // The first values are kept because growWithLoss raises the live ones; its steps are shares
      // of the start and do not compound.
      skill.rotateRadiusInit = skill.rotateRadius;
      skill.rotateSpeedInit = skill.rotateMoveSpeed;
    }),
    all(row({ costPlayerHpRate: rate, radiusExtendRate: rate, rotateRadiusAddMax: whole, speedExtendRate: rate }), growWithLoss),
    none,
    row({ addPlayerHpRate: rate, addPlayerHpCd: or(HEAL_EVERY_MS) }),
    more({ rotateDuration: ms }),
    row({ ignoreMpRate: rate, ignoreCD: ms, ignoreDuration: ms }),
  ],
  begin(hero, skill) {
    replace(hero.move.speed, () => (skill.zone ? skill.rotateMoveSpeed : 0));
    // Answers no to normal attacks while he whirls.
    hero.on(E_BDActorEvent.CheckNormalAttack, skill, (_strikesAir, answer) => void answer.push(!skill.zone));
  },
  canStart,
  isFree: (_, { ignoreStartTime }) => ignoreStartTime > 0,
  step(hero, skill) {
    if (skill.ignoreStartTime + skill.ignoreDuration < hero.world.gameTime) skill.ignoreStartTime = 0;
    if (skill.zone) updateRotate(hero, skill, skill.zone);
  },
  effect: startRotate,
  down: stopRotate,
}) {}

/** While he is low on HP, whenever he is idle. Now and then that opens a time in which he keeps his MP. */
function canStart(hero: HeroActor, skill: SBDLvBu): boolean {
  if (skill.zone) return false;
  const living = payerOf(hero)?.living;
  // With a maximum of 1000 and a rate of 0.3, the usual check applies from 300 HP upwards; below
  // that it is enough to be idle. A rate of 0 keeps him on the usual check.
  if (!living || living.hp >= living.maxHpV * skill.ignoreMpRate) return BDHero.defCheckReleaseSkill(hero);
  if (!BDHero.isIdle(hero, true)) return false;
  const { gameTime } = hero.world;
  hero.hero.releaseNoCostMp = false;
  // The wait is counted from the last start: 10000 with an ignoreCD of 20000 allows the next one
  // after 30000.
  if (skill.ignoreStartTime === 0 && skill.lastIgnoreStartTime + skill.ignoreCD < gameTime) {
    skill.ignoreStartTime = skill.lastIgnoreStartTime = gameTime;
  }
  return true;
}

/** At most one step for each loss; what is left counts for the next one. */
function growWithLoss(hero: HeroActor, skill: SBDLvBu): void {
  let lost = 0;
  let added = 0;
  onHpLoss(hero, (hp) => {
    lost += hp;
    const part = (payerOf(hero)?.living.maxHpV ?? 0) * skill.costPlayerHpRate;
    if (lost < part) return;
    // With a part of 50, a loss of 120 brings one step and leaves 70, so the next loss brings
    // another, however small.
    lost -= part;
    // The last step is cut to what is left. A first radius of 100, a rate of 0.1 and a limit of 25
    // give 10, 10 and 5; after that the speed stops growing too.
    const more = Math.min(skill.rotateRadiusInit * skill.radiusExtendRate, skill.rotateRadiusAddMax - added);
    if (more <= 0) return;
    added += more;
    skill.rotateRadius += more;
    skill.rotateMoveSpeed += skill.rotateSpeedInit * skill.speedExtendRate;
    refreshMoveSpeed(hero);
  });
}

const refreshMoveSpeed = ({ move }: HeroActor): void => move.speed.setRefresh(E_NumDepth.SkillReplace);

function startRotate(hero: HeroActor, skill: SBDLvBu): void {
  const { world } = hero;
  // The healing time is set to now, so the first healing does not wait for a full interval.
  skill.rotateStartTime = skill.nextAddPlayerHpTime = world.gameTime;
  skill.zone?.destroy();
  // Has to be there before refreshMoveSpeed below, because the replaced speed depends on it.
  skill.zone = openZone(world, hero);
  setCircle(world, skill.zone, skill.rotateRadius);
  hero.dispatch(E_BDActorEvent.LvBu_Rotate, skill.zone);
  hero.hero.normalAttackStopAddMp = true;
  hero.putCanNotShow(HIDDEN, world.gameTime);
  refreshMoveSpeed(hero);
}

function stopRotate(hero: HeroActor, skill: SBDLvBu): void {
  skill.zone?.destroy();
  // Cleared before the speed is refreshed, or the whirl's speed would stay. It may run without a
  // whirl: there is then nothing to destroy, and the rest only sets values back.
  skill.zone = null;
  skill.rotateStartTime = skill.nextAddPlayerHpTime = 0;
  hero.hero.normalAttackStopAddMp = false;
  hero.removeCanNotShow(HIDDEN);
  refreshMoveSpeed(hero);
}

function updateRotate(hero: HeroActor, skill: SBDLvBu, zone: SBDWarnZone): void {
  const { world } = hero;
  const passed = world.gameTime - skill.rotateStartTime;
  if (passed > skill.rotateDuration) {
    // Returns at once afterwards, since the zone is destroyed and must not be moved or used to
    // strike.
    stopRotate(hero, skill);
    return;
  }
  if (isDue(world, skill, 'nextCleanRotateTargetTime', skill.rotateDuration)) forgetGone(world, skill.rotateTarget);
  const payer = payerOf(hero);
  if (payer && skill.addPlayerHpRate > 0 && isDue(world, skill, 'nextAddPlayerHpTime', skill.addPlayerHpCd)) {
    heal(hero, payer, payer.living.maxHpV * skill.addPlayerHpRate);
  }
  // growWithLoss changes only the number; the circle itself catches up here, in the middle of a
  // whirl if need be.
  if (zone.circle?.r !== skill.rotateRadius) setCircle(world, zone, skill.rotateRadius);
  place(world, zone, hero);
  // One full turn a second: after 250 ms, and again after 1250 ms, it stands at a quarter turn.
  turn(world, zone, (2 * Math.PI * (passed % TURN_MS)) / TURN_MS);
  // Comes last, so that it strikes with the circle at its present size and place.
  strike(hero, zone, hero.attackPowerV * skill.powerRate, HERO_BLOW, skill.rotateTarget, HIT_AGAIN_MS);
}
