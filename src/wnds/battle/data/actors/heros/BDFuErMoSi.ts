// Sets magnifiers beside his enemies. Each burns a line through them, and leaves them slow.
import { type HeroActor, type SBDActor, SBDFuErMoSi, SBDFuErMoSiMagnifier } from '../../../../../data/struct_battle';
import { E_BDActorEvent } from '../../../../../shared/enums';
import { endSlows, openZone, setCircle, setRect, slow, stepAll, strike } from '../../utils/effects';
import { enlarge, more, ms, radians, rate, row, whole } from '../../utils/params';
import { directionTo, towards } from '../../utils/paths';
import { search, searchView } from '../../utils/search';
import { BDPlayer } from '../BDPlayer';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * A cast sets lenses, and the step leads them through two stages: first a lens only waits, then it
 * opens its line and strikes once. focus returns true when a lens is finished, which tells stepAll
 * to drop it. Slowed enemies are kept in skill.slowed with the time their slow ends, apart from
 * the lenses, so a slow can outlast the line that caused it.
 */
const LENS_RADIUS = 40;
/** The light gathers first, and the line stays in sight for a moment. */
const LINE_AFTER_MS = 400;
const LINE_MS = 600;

export class BDFuErMoSi extends heroSkill('fuErMoSi', () => SBDFuErMoSi, {
  levels: [
    row({ magnifierCount: whole, lineLength: whole, lineBreadth: whole, slowRate: rate, slowTime: ms, powerRate: rate }),
    faster(),
    enlarge('lineLength', 'lineBreadth'),
    more({ slowRate: rate }),
    more({ slowTime: ms }),
    more({ magnifierCount: whole }),
  ],
  step(hero, skill) {
    stepAll(hero, skill, skill.magnifier, focus);
    endSlows(skill, hero.world, skill.slowed);
  },
  effect(hero, skill) {
    search((found) => {
      searchView(hero, BDPlayer.filterLivingTarget, found);
      for (let i = 0; i < skill.magnifierCount; i++) {
        // Only the first lens goes to his attack target, if he has one. The others pick at random
        // from the enemies in view, and since nobody is taken out of found, two lenses may get the
        // same enemy. With nobody in view the hero himself is the target.
        const first = i === 0 ? hero.hero.attackTarget : null;
        const target = first ?? (found.size() > 0 ? hero.world.dice.pick(found.getValues()) : hero);
        setLens(hero, skill, target);
      }
    });
  },
  down(hero, skill) {
    skill.clearMagnifierMap(true);
    // Infinity lies past any end time, so no slow is left behind when he goes down.
    endSlows(skill, hero.world, skill.slowed, Number.POSITIVE_INFINITY);
  },
}) {}

/** So that the target is in the middle of the line. */
function setLens(hero: HeroActor, skill: SBDFuErMoSi, target: SBDActor): void {
  const { world } = hero;
  const lens = SBDFuErMoSiMagnifier.create();
  // The lens stands half a line away in a random direction and looks back at the target. With a
  // lineLength of 400 it is 200 away, and the line runs 200 beyond the target.
  const at = towards(target, world.dice.random(0, 359), skill.lineLength / 2);
  lens.createTime = world.gameTime;
  // This is the planned end, 1000 ms from now; focus sets it again when the line really starts.
  lens.destroyTime = world.gameTime + LINE_AFTER_MS + LINE_MS;
  openZone(world, at, radians(directionTo(at, target)), lens.zone);
  setCircle(world, lens.zone, LENS_RADIUS);
  skill.putMagnifier(lens.uniqId, lens);
  hero.dispatch(E_BDActorEvent.FuErMoSi_Magnifier, lens.zone);
}

function focus(hero: HeroActor, skill: SBDFuErMoSi, lens: SBDFuErMoSiMagnifier): boolean {
  const { world } = hero;
  const { zone, lineZone } = lens;
  // lineHitDone keeps the line to a single strike, however many steps follow until the end.
  if (!lens.lineHitDone && world.gameTime - lens.createTime >= LINE_AFTER_MS) {
    lens.lineHitDone = true;
    // Counted from now, so the line keeps its full 600 ms even if this step came late.
    lens.destroyTime = world.gameTime + LINE_MS;
    openZone(world, zone, zone.radian, lineZone);
    setRect(world, lineZone, skill.lineLength, skill.lineBreadth);
    hero.dispatch(E_BDActorEvent.FuErMoSi_Line, lineZone, lens);
    const also = (target: SBDActor): void => slow(skill, target, skill.slowRate, skill.slowed, world.gameTime + skill.slowTime);
    strike(hero, lineZone, hero.attackPowerV * skill.powerRate, { ...HERO_BLOW, also });
  }
  return world.gameTime >= lens.destroyTime;
}
