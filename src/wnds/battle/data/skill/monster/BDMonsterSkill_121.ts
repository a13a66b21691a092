// Volleys of missiles. Each goes off where it ends, a moment later and also without its monster.
import { assign } from '../../../../../api/utils/assign';
import {
  type BulletActor,
  type MonsterActor,
  type SBDMonsterSkill,
  SBDMonsterSkill121,
  SBDMonsterSkill121Boom,
  type SBDWorld,
} from '../../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BDWorldEvent, E_BulletType } from '../../../../../shared/enums';
import { isDue, openZone, runBeside, setCircle, shoot, strike } from '../../utils/effects';
import { half, ms, rate, row, whole } from '../../utils/params';
import { directionTo, fan, flightMs } from '../../utils/paths';
import { blowOf, monsterSkill } from './monsterSkill';
import { strikeByDead } from './remains';

/**
 * Time from the opening of the blast zone to its strike.
 */
const BLAST_MS = 68;
/** By how much of their spacing the missiles are off. */
const OFF = 0.168;

/**
 * A missile passes through three stages: fire shoots it, its death opens a zone through
 * boomTarget, and updateBoomZone strikes there once. Since the last two hang on the missile and
 * the world, they go on when the monster is dead.
 */
export class BDMonsterSkill_121 extends monsterSkill('info121', () => SBDMonsterSkill121, {
  row: row(
    { count: whole, angle: whole, fireCount: whole, fireDuration: ms },
    { boomRadius: half, powerRate: rate, flyDistance: whole, flySpeed: whole },
  ),
  start({ world }, volleys) {
    volleys.nextFireIndex = 0;
    // Due at once, so the first volley leaves without a wait.
    volleys.nextFireTime = world.gameTime;
  },
  step(monster, volleys, skill) {
    const { world } = monster;
    // The test of the index comes first, so isDue is no longer asked once the volleys are used up.
    if (volleys.nextFireIndex > volleys.fireCount || !isDue(world, volleys, 'nextFireTime', volleys.fireDuration)) return;
    volleys.nextFireIndex++;
    for (const angle of fan(directionTo(monster, world.ctrlPlayer ?? monster), volleys.count, volleys.angle)) {
      fire(monster, volleys, skill, angle + OFF * world.dice.fraction() * volleys.angle);
    }
  },
}) {}

function fire(monster: MonsterActor, volleys: SBDMonsterSkill121, skill: SBDMonsterSkill, angle: number): void {
  const { boomRadius, flyDistance, flySpeed: speed } = volleys;
  const { uniqId } = monster;
  // Fixed when the missile leaves: a later change of the monster's attack does not alter the
  // blast.
  const power = monster.attackPowerV * volleys.powerRate;
  // The life is the time needed for flyDistance, so a missile that meets nobody dies at the end of
  // its way and goes off there.
  const shot = { ...blowOf(skill), kind: E_BulletType.Monster_Skill_121_Fly, power, angle, speed, life: flightMs(flyDistance, speed) };
  const missile = shoot(monster, shot);
  missile.bullet.noPowerSelf = true;
  // Its skill may have gone by then.
  const { skillConfig } = skill;
  // Hangs on the death itself, whatever caused it, so a hit and the end of the flight lead to the
  // same blast.
  missile.on(E_BDActorEvent.Dead, missile, () => {
    const boom = SBDMonsterSkill121Boom.create();
    // The sender is kept as an id and looked up again at the strike, because the actor may be gone
    // by then.
    assign(boom, { power, senderActorId: uniqId, config: skillConfig });
    boomTarget(missile, boom, boomRadius);
  });
}

function boomTarget({ world, move, x, y }: BulletActor, boom: SBDMonsterSkill121Boom, radius: number): void {
  setCircle(world, openZone(world, { x, y }, move.radian, boom.zone), radius);
  if (boom.config) world.dispatch(E_BDWorldEvent.Skill_Monster_121_Zone, boom.zone, boom.config);
  runBeside(world, boom, updateBoomZone);
}

function updateBoomZone({ zone, power, senderActorId, config }: SBDMonsterSkill121Boom, world: SBDWorld): boolean {
  // A zone opened at 1000 waits until the first step from 1068 on.
  if (world.gameTime - zone.createTime < BLAST_MS) return false;
  const sender = world.getActor(senderActorId);
  const id = config?.id ?? 0;
  // With the sender still in the world the hit is his; otherwise it is dealt from the stored power
  // alone.
  if (sender) strike(sender, zone, power, { type: E_BattleSkillType.Monster, id });
  else strikeByDead(world, zone, power, id);
  return true;
}
