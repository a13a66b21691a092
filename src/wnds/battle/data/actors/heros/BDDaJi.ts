// Encloses monsters, who can do nothing then. Later the enclosures burst and stun whoever is near.
import { assign } from '../../../../../api/utils/assign';
import { type HeroActor, SBDDaJi, SBDDaJiParclose } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BDActorEvent, E_BulletType, E_CampMask, E_MonsterType, E_NumDepth } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { CampBonus } from '../../utils/CampBonus';
import { stepAll } from '../../utils/effects';
import { all, more, ms, rate, row, whole } from '../../utils/params';
import { search, searchView } from '../../utils/search';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { BDVertigo } from '../time_effect/timedStates';
import { faster, heroSkill } from './heroSkill';

/** In one release. */
const MOST = 5;

/**
 * The enclosures live in skill.parclose: enclose adds them, end decides at each step whether one
 * is over, and down clears them without a burst. Whoever changes their number has to call
 * tellNumber afterwards, because the heroes' power bonus depends on it.
 */
export class BDDaJi extends heroSkill('daJi', () => SBDDaJi, {
  bullet: E_BulletType.Hero_DaJi,
  levels: [
    row({ parcloseTime: ms, parcloseRate: rate }),
    faster(),
    row({ releaseAddMp: whole }),
    row({ vertigoRadius: whole, vertigoTime: ms }),
    more({ parcloseTime: ms }),
    all(row({ addHeroPowerRate: rate }), strengthen),
  ],
  step(hero, skill) {
    // The size before and after shows whether an enclosure ended, so listeners hear of real
    // changes only.
    const before = skill.parclose.size();
    stepAll(hero, skill, skill.parclose, end);
    if (skill.parclose.size() !== before) tellNumber(hero, skill);
  },
  effect(hero, skill) {
    enclose(hero, skill);
    for (const other of BDPlayer.getCampActorList(hero, [], true, E_CampMask.Hero)) {
      if (other !== hero && skill.releaseAddMp > 0) BDHero.addMp(other as HeroActor, skill.releaseAddMp);
    }
  },
  down(hero, skill) {
    // The events go out before the map is cleared, as its entries are needed for them. The number
    // is told last, when it is 0 and the bonus falls away.
    for (const parclose of skill.getParcloseValues()) hero.dispatch(E_BDActorEvent.DaJi_ParcloseDestroy, parclose);
    skill.clearParcloseMap(true);
    tellNumber(hero, skill);
  },
}) {}

/** All heroes, while somebody is enclosed. */
function strengthen(hero: HeroActor, skill: SBDDaJi): void {
  const bonus = new CampBonus(hero, {
    of: (actor) => actor.attackPower,
    who: E_CampMask.Hero,
    depth: E_NumDepth.TimeSkillBuff,
    isShare: true,
    // One enclosure brings the full rate, and more of them add nothing.
    value: () => (skill.parclose.size() > 0 ? skill.addHeroPowerRate : 0),
  });
  skill.addFunc = () => bonus.refresh();
}

function tellNumber(hero: HeroActor, skill: SBDDaJi): void {
  // The bonus exists from the sixth level on; until then addFunc is unset and the call is skipped.
  skill.addFunc?.();
  hero.dispatch(E_BDActorEvent.DaJi_ParcloseNumUpdate);
}

function enclose(hero: HeroActor, skill: SBDDaJi): void {
  const { world } = hero;
  const until = world.gameTime + skill.parcloseTime;
  // Ids of monsters enclosed by earlier releases, so that nobody gets a second enclosure around
  // the first.
  const taken = skill.getParcloseValues().map(({ targetId }) => targetId);
  search((found) => {
    searchView(hero, BDPlayer.filterLivingTarget, found);
    const free = found.getValues().filter((one) => one.monster?.config.type === E_MonsterType.Normal && !taken.includes(one.uniqId));
    // Each free monster draws its chance before the cut: if 7 of 12 succeed, the first 5 are
    // enclosed. Cutting first would give just 5 monsters a chance.
    for (const target of free.filter(() => world.dice.chance(skill.parcloseRate)).slice(0, MOST)) {
      const parclose = SBDDaJiParclose.create();
      assign(parclose, { target, targetId: target.uniqId, destroyTime: until });
      skill.putParclose(parclose.uniqId, parclose);
      // The stun ends at the same time as the enclosure, so both have to use the same value.
      BDVertigo.add(hero, target, until);
      hero.dispatch(E_BDActorEvent.DaJi_ParcloseCreate, parclose);
    }
  });
  tellNumber(hero, skill);
}

/** With its time, or quietly with whoever is in it. */
function end(hero: HeroActor, skill: SBDDaJi, parclose: SBDDaJiParclose): boolean {
  const { world } = hero;
  const { target, targetId, destroyTime } = parclose;
  // The object must still answer to the stored id and be alive, or a burst could start from an
  // actor who was never enclosed.
  const isThere = !!target?.isSame(targetId) && target.dead.type === E_ActorDeadType.UnDead;
  if (isThere && world.gameTime < destroyTime) return false;
  // Reached with the target still there, this means that the time is over. A radius of 0, as
  // before the fourth level, ends the enclosure without a burst.
  if (target && isThere && skill.vertigoRadius > 0) {
    hero.dispatch(E_BDActorEvent.DaJi_ParcloseBoom, parclose);
    search((found) => {
      // The circle lies around the target's present position, not around the place where it was
      // enclosed.
      BDCollision.retrieveCircle(hero, target.x, target.y, skill.vertigoRadius, BDPlayer.filterLivingTarget, found);
      for (const one of found.getValues()) BDVertigo.add(hero, one, world.gameTime + skill.vertigoTime);
    });
  } else hero.dispatch(E_BDActorEvent.DaJi_ParcloseDestroy, parclose);
  return true;
}
