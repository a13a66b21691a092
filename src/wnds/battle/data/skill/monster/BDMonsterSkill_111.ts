// Meteors fall on where the player stands.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill111, SBDMonsterSkill111Bullet } from '../../../../../data/struct_battle';
import { E_BattleSkillConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { isDue, openZone, setCircle, strike, sweep } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { blowOf, monsterSkill } from './monsterSkill';

const HEIGHT = E_BattleSkillConfig.MonsterSkill_111_BulletHeight;

export class BDMonsterSkill_111 extends monsterSkill('info111', () => SBDMonsterSkill111, {
  row: row({ count: whole, interval: ms, radius: whole, flyTime: ms, stayTime: ms, powerRate: rate }),
  start({ world }, storm) {
    storm.unFireCount = storm.count;
    // The first meteor is due at once.
    storm.nextFireTime = world.gameTime;
  },
  step(monster, storm, skill) {
    // Runs before the early return below, so meteors in the air still come down when none are left
    // to launch.
    sweep(storm.bullet, (meteor) => fall(monster, storm, skill, meteor), null);
    if (storm.unFireCount <= 0 || !isDue(monster.world, storm, 'nextFireTime', storm.interval)) return;
    // Counted before the drop, so a turn without a player uses up a meteor too.
    storm.unFireCount--;
    drop(monster, storm);
  },
}) {}

function drop({ world }: MonsterActor, storm: SBDMonsterSkill111): void {
  if (!world.ctrlPlayer) return;
  const meteor = SBDMonsterSkill111Bullet.create();
  // The circle stays where the player stands now, so he can walk out of it before the impact.
  setCircle(world, openZone(world, world.ctrlPlayer, 0, meteor.zone), storm.radius);
  meteor.height = HEIGHT;
  meteor.flyTime = storm.flyTime;
  // With 1000 ms of flight and 500 ms of stay, the meteor is over 1500 ms after its launch.
  meteor.stopTime = world.gameTime + storm.flyTime + storm.stayTime;
  storm.putBullet(meteor.uniqId, meteor);
  world.dispatch(E_BDWorldEvent.Skill_Monster_111_Zone, meteor);
  world.dispatch(E_BDWorldEvent.Skill_Monster_111_Bullet, meteor);
}

function fall(monster: MonsterActor, storm: SBDMonsterSkill111, skill: SBDMonsterSkill, meteor: SBDMonsterSkill111Bullet): boolean {
  const { world, attackPowerV } = monster;
  // A height above 0 also means that it has not struck yet, so the impact happens once and later
  // steps just wait for stopTime.
  if (meteor.height > 0) {
    // At least 1 ms, or a flight time of 0 would divide by zero. After 250 of 1000 ms the share is
    // 0.25 and three quarters of the height are left.
    const share = (world.gameTime - meteor.zone.createTime) / Math.max(1, meteor.flyTime);
    meteor.height = Math.max(0, HEIGHT * (1 - share));
    meteor.updateFunc?.(meteor, meteor.updateArgs);
    // The clamp above makes the height exactly 0 on arrival, which this test relies on. The blow
    // uses the attack power the monster has now, not that at the launch.
    if (meteor.height === 0) {
      world.dispatch(E_BDWorldEvent.Skill_Monster_111_BulletHit, meteor);
      strike(monster, meteor.zone, attackPowerV * storm.powerRate, blowOf(skill));
    }
  }
  return world.gameTime >= meteor.stopTime;
}
