// Paints areas around himself. Whoever is in one is slow and suffers, later also critical hits from anybody.
import { type HeroActor, type SBDActor, SBDFanGao, SBDFanGaoZone, type SBDHit } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { isDue, letRun, setRect, slowDown } from '../../utils/effects';
import { all, enlarge, ms, none, or, raise, rate, row, unread, whole } from '../../utils/params';
import { apart } from '../../utils/paths';
import { Bonus } from '../../utils/stats';
import { openArea, stepAreas } from './areas';
import { heroSkill } from './heroSkill';

/**
 * A cast opens areas and keeps them in the skill's zone map; the step then works through them on a
 * timer of its own. Entering an area brings the slow and, with the right level, a listener for
 * critical hits, and leaving takes both away. The skill object is the key for the two, so what is
 * put on and what is taken off must name the same one. The down hook runs the same pass, without
 * the timer.
 */
const DISTANCE = 168;

export class BDFanGao extends heroSkill('fanGao', () => SBDFanGao, {
  levels: [
    all(
      row(
        { _0: unread, zoneWidth: whole, zoneHeight: whole, hitInterval: ms, speedSlowRate: rate, powerRate: rate },
        { duration: ms, createRadius: or(DISTANCE) },
      ),
      (_, skill) => {
        // No column of the row holds the number of areas, so it is set here.
        skill.zoneCount = 1;
      },
    ),
    (_, skill) => {
      skill.zoneCrit = true;
    },
    enlarge('zoneWidth', 'zoneHeight'),
    none,
    (hero, _, [share = 0]) => Bonus.amount(hero.critPowerRate, E_NumDepth.FixedSkillBuff, rate(share)),
    raise('duration'),
  ],
  step(hero, skill) {
    // Five looks for one hit interval: with 1000 ms the areas are checked every 200 ms, so coming
    // and going shows between two hits.
    if (skill.zone.size() > 0 && isDue(hero.world, skill, 'nextCheckTime', skill.hitIntervalV / 5)) updateZone(hero, skill);
  },
  effect(hero, skill) {
    for (let i = 0; i < skill.zoneCount; i++) createZone(hero, skill);
  },
  down: updateZone,
}) {}

function createZone(hero: HeroActor, skill: SBDFanGao): void {
  // The map holds area records, while the search for a free place needs the zones inside them.
  const others = skill.getZoneValues().map(({ zone }) => zone);
  const zone = openArea(hero, skill.zone, SBDFanGaoZone, apart(hero, others, skill.createRadius));
  setRect(hero.world, zone, skill.zoneWidthV, skill.zoneHeightV, true);
  hero.dispatch(E_BDActorEvent.FanGao_Zone, zone);
}

function updateZone(hero: HeroActor, skill: SBDFanGao): void {
  stepAreas(hero, skill.zone, skill.curTarget, {
    life: skill.durationV,
    power: hero.attackPowerV * skill.powerRateV,
    every: skill.hitIntervalV,
    marks: skill.hitTarget,
    inside: skill.slowTarget,
    enter(target) {
      // Without a living part there is nothing to slow, and no listener is added either.
      if (!target.living) return;
      slowDown(skill, target, skill.speedSlowRateV);
      if (skill.zoneCrit) target.on(E_BDActorEvent.CheckCrit, skill, (one, hit) => mayBeCritical(hero, one, hit));
    },
    leave(target) {
      letRun(skill, target);
      target.off(E_BDActorEvent.CheckCrit, skill);
    },
  });
}

/** At his rate, with the critical power of whoever is struck. */
function mayBeCritical(hero: HeroActor, target: SBDActor, hit: SBDHit): void {
  // A failed roll leaves the hit as it came, even if it was critical already.
  if (!hero.world.dice.chance(hero.critRateV)) return;
  hit.crit = true;
  // A power of 100 and a critPowerRateV of 1.5 make 150.
  hit.power *= target.critPowerRateV;
}
