// Lightning strikes everywhere around the monster. Only who stands under a cover is spared.
import { type MonsterActor, type SBDActor, type SBDMonsterSkill, SBDMonsterSkill125 } from '../../../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../../../shared/enums';
import { BDMonster } from '../../actors/BDMonster';
import { openZone, setCircle, strike, sweep } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { inSectors, towards } from '../../utils/paths';
import { blowOf, monsterSkill } from './monsterSkill';

/**
 * Covers laid with each announced strike.
 */
const COVERS = 3;
/** How far from the player they stand. */
const COVER_DISTANCE = 200;

/**
 * Each strike is first announced with its zone and its covers and falls after delay. hitZone
 * doubles as the mark that one is pending, so two strikes cannot overlap.
 */
export class BDMonsterSkill_125 extends monsterSkill('info125', () => SBDMonsterSkill125, {
  row: row({ radius: whole, count: whole, delay: ms, duration: ms, powerRate: rate }, { skillTime: ms, coverTime: ms, coverRadius: whole }),
  start({ world }, storm) {
    storm.fireIndex = storm.count;
    storm.nextFireTime = world.gameTime;
    // Ends the announcing even when fireIndex has not run down to 0.
    storm.stopTime = world.gameTime + storm.skillTime;
  },
  step(monster, storm, skill) {
    const { gameTime } = monster.world;
    // Withered covers go before the strike. With a delay and a coverTime of 1500 each, they would
    // be gone in the very step in which it falls, so coverTime has to be longer.
    sweep(storm.cover, (cover) => gameTime - cover.createTime >= storm.coverTime, null);
    // Stands before the test of stopTime, so a strike announced in time still falls. It also frees
    // hitZone, and the next one can be announced in the same step.
    if (storm.hitZone && gameTime >= storm.hitTime) strikeAll(monster, storm, skill);
    if (storm.fireIndex <= 0 || storm.hitZone || gameTime < storm.nextFireTime || gameTime >= storm.stopTime) return;
    storm.fireIndex--;
    storm.nextFireTime = gameTime + storm.duration;
    announce(monster, storm);
  },
}) {}

function announce(monster: MonsterActor, storm: SBDMonsterSkill125): void {
  const { world } = monster;
  storm.hitTime = world.gameTime + storm.delay;
  storm.hitZone = openZone(world, monster);
  setCircle(world, storm.hitZone, storm.radius);
  world.dispatch(E_BDWorldEvent.Skill_Monster_126_Warn, storm.hitZone);
  inSectors(world, COVERS, (angle) => {
    // The covers lie around the player, while the strike lies around the monster. Without a player
    // they surround the monster too.
    const cover = openZone(world, towards(world.ctrlPlayer ?? monster, angle, COVER_DISTANCE));
    setCircle(world, cover, storm.coverRadius);
    storm.putCover(cover.uniqId, cover);
    world.dispatch(E_BDWorldEvent.Skill_Monster_125_Cover, cover);
  });
}

function strikeAll(monster: MonsterActor, storm: SBDMonsterSkill125, skill: SBDMonsterSkill): void {
  const { hitZone } = storm;
  if (!hitZone) return;
  const covers = storm.cover.getValues();
  const isCovered = ({ x, y }: SBDActor): boolean =>
    covers.some((cover) => (cover.x - x) ** 2 + (cover.y - y) ** 2 < storm.coverRadius ** 2);
  // Whoever could be hit anyway is sorted out further by the covers, at the moment of the strike
  // and not of the warning.
  const filter = (one: SBDActor): boolean => BDMonster.filterMonsterTarget(one) && !isCovered(one);
  monster.world.dispatch(E_BDWorldEvent.Skill_Monster_126_ZoneHit, hitZone);
  strike(monster, hitZone, monster.attackPowerV * storm.powerRate, { ...blowOf(skill), filter });
  hitZone.destroy();
  // Has to become null, or no further strike would be announced.
  storm.hitZone = null;
}
