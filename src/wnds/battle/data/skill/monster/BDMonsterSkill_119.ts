// Explodes a moment after its death.
import { SBDMonsterSkill119 } from '../../../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../../../shared/enums';
import { openZone, runBeside, setCircle } from '../../utils/effects';
import { rate } from '../../utils/params';
import { deathSkill } from './monsterSkill';
import { strikeByDead } from './remains';

const TYPE = 119;

/**
 * The work is split in two: whatever depends on the monster is read at its death, and the later
 * blast uses just the stored zone, time and power.
 */
export class BDMonsterSkill_119 extends deathSkill((monster, [delay, radius, power]) => {
  const { world, attackPowerV } = monster;
  const blast = SBDMonsterSkill119.create();
  blast.activeTime = world.gameTime + delay;
  blast.power = rate(power) * attackPowerV;
  openZone(world, monster, 0, blast.zone);
  setCircle(world, blast.zone, radius);
  // Called again until it returns true. A death at 2000 with a delay of 500 strikes in the first
  // step from 2500 on.
  runBeside(world, blast, ({ activeTime, zone, power }) => {
    if (activeTime > world.gameTime) return false;
    strikeByDead(world, zone, power, TYPE);
    return true;
  });
  world.dispatch(E_BDWorldEvent.Skill_Monster_119_Zone, blast.zone);
}) {}
