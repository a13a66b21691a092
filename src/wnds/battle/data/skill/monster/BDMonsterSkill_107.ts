// Leaves a swamp where it dies. Whoever stands in several is hurt no more often than in one.
import { SBDMonsterSkill107, type SBDWorld } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { forgetGone, openZone, runBeside, setCircle } from '../../utils/effects';
import { ms, rate, row, unread } from '../../utils/params';
import { deathSkill } from './monsterSkill';
import { strikeByDead } from './remains';

const TYPE = 107;
const FORGET_EVERY_MS = 6000;
/**
 * The second number is skipped here because it is the radius, which is passed straight to
 * setCircle.
 */
const readRow = row<SBDMonsterSkill107>({ maxActiveTime: ms, _1: unread, cd: ms, powerRate: rate });

export class BDMonsterSkill_107 extends deathSkill((monster, pa) => {
  const { world, attackPowerV } = monster;
  const swamp = SBDMonsterSkill107.create();
  // Taken at the moment of death, since burn later works from the swamp and the world without the
  // monster.
  swamp.power = attackPowerV;
  readRow(monster, swamp, pa);
  swamp.zone = openZone(world, monster);
  setCircle(world, swamp.zone, pa[1]);
  world.dispatch(E_BDWorldEvent.Skill_Monster_107_Zone, swamp.zone);
  runBeside(world, swamp, burn);
}) {}

function burn(swamp: SBDMonsterSkill107, world: SBDWorld): boolean {
  const { gameTime, monsterMgr } = world;
  if (!swamp.zone || swamp.activeTime > swamp.maxActiveTimeV) return true;
  swamp.activeTime += E_BattleConfig.WORLD_DT;
  // The time of the last hit is kept per victim in the monster manager, not in the swamp, so all
  // swamps share it. With a cooldown of 1000, somebody burnt at 5000 by one swamp is spared by the
  // others until 6000. The callback has to store the time as it agrees to a hit, or the next swamp
  // would hit in the same step.
  strikeByDead(world, swamp.zone, swamp.power * swamp.powerRateV, TYPE, ({ uniqId }) => {
    const isDue = gameTime - monsterMgr.getHitSkill107(uniqId) >= swamp.cdV;
    if (isDue) monsterMgr.putHitSkill107(uniqId, gameTime);
    return isDue;
  });
  if (monsterMgr.nextClear107Time < gameTime) {
    monsterMgr.nextClear107Time = gameTime + FORGET_EVERY_MS;
    forgetGone(world, monsterMgr.hitSkill107);
  }
  return false;
}
