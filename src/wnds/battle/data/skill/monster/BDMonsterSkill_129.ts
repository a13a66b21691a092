// For a while the monster's own body hurts whoever touches it, in place of its usual contact hits.
import { type MonsterActor, type SBDActor, type SBDMonsterSkill, SBDMonsterSkill129 } from '../../../../../data/struct_battle';
import { E_BDWorldEvent, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDPlayer } from '../../actors/BDPlayer';
import { BDCollision } from '../../utils/BDCollision';
import { hitAll, openZone, place, setRect } from '../../utils/effects';
import { ms, or, radians, rate, row } from '../../utils/params';
import { search } from '../../utils/search';
import { blowOf, monsterSkill } from './monsterSkill';

const UP = radians(90);
/**
 * The pause of the contact hits is set and lifted under this same key.
 */
const keyOf = ({ skillConfig }: SBDMonsterSkill): string => `${MONSTER_SKILL_PREV}${skillConfig.id}`;
/**
 * Middle of the lower edge: at y 200 and a height of 80 it lies at 160. From there the zone points
 * upwards over the body.
 */
const feetOf = ({ x, y, height }: SBDActor): { x: number; y: number } => ({ x, y: y - height / 2 });
/** Bullets would end at the touch. */
const isTouchable = (one: SBDActor): boolean => !one.bullet && BDPlayer.filterCamp(one, null);

/**
 * While fury.zone exists the rage is on, and rage returns at once without it. The usual contact
 * hits are paused for exactly that span.
 */
export class BDMonsterSkill_129 extends monsterSkill('info129', () => SBDMonsterSkill129, {
  row: row({ lifeTime: ms, powerRate: rate, hitCd: or(1000) }),
  start(monster, fury, skill) {
    const { world, width, height } = monster;
    fury.destroyTime = world.gameTime + fury.lifeTime;
    // Whoever was hit in an earlier rage can be hit again at once.
    fury.target.clear();
    monster.monster.putPauseNearHit(keyOf(skill), world.gameTime);
    // A new cast may come before the last one has ended; its zone would otherwise be left behind.
    fury.zone?.destroy();
    fury.zone = openZone(world, feetOf(monster), UP);
    setRect(world, fury.zone, width, height);
    world.dispatch(E_BDWorldEvent.Skill_Monster_129_Zone, fury.zone, monster);
  },
  step: rage,
}) {}

function rage(monster: MonsterActor, fury: SBDMonsterSkill129, skill: SBDMonsterSkill): void {
  const { world, attackPowerV } = monster;
  if (!fury.zone) return;
  if (fury.destroyTime <= world.gameTime) {
    // Lifted before the fields are cleared and in the same step, so the usual hits take over
    // without a gap.
    monster.monster.removePauseNearHit(keyOf(skill));
    fury.destroyTime = 0;
    fury.zone.destroy();
    fury.zone = null;
    return;
  }
  place(world, fury.zone, feetOf(monster));
  search((found) => {
    // The touch is tested with the monster's own body. The zone merely moves along and plays no
    // part in the search.
    BDCollision.retrieve(monster, monster, isTouchable, found);
    // The record in fury.target spaces the hits: somebody who stays in touch is hurt again after
    // hitCd, not in every step.
    hitAll(monster, found, attackPowerV * fury.powerRate, blowOf(skill), fury.target, fury.hitCd);
  });
}
