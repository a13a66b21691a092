import { SBDMonsterSkill118 } from '../../../../../data/struct_battle';
import { BDMonster } from '../../actors/BDMonster';
import { isDue } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { letGo, monsterSkill } from './monsterSkill';

/** Calls other monsters to its place, one after another. */
export class BDMonsterSkill_118 extends monsterSkill('info118', () => SBDMonsterSkill118, {
  row: row({ createCount: whole, createDuration: ms, monsterId: whole, hpRate: rate, powerRate: rate }),
  holds: true,
  start({ world }, call, skill) {
    call.unCreateCount = call.createCount;
    call.nextCreateTime = world.gameTime;
    skill.specialTime = 0;
  },
  step(monster, call) {
    const { world, living, attackPowerV, x, y } = monster;
    if (call.unCreateCount <= 0 || !isDue(world, call, 'nextCreateTime', call.createDuration)) return;
    const made = BDMonster.create(world, call.monsterId, living.maxHpV * call.hpRate, attackPowerV * call.powerRate);
    if (made) Object.assign(made, { x, y });
    if (--call.unCreateCount <= 0) letGo(monster, call);
  },
  stop(_, call) {
    call.unCreateCount = 0;
  },
}) {}
