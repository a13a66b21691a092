/*
 * Summons monsters whose life and attack are shares of the caster's own. A cast only arms the
 * call; the steps then make one monster at a time until the wanted number is reached, after which
 * the counters are cleared and the caster is let go. The cast does not clear the counters itself,
 * so the next one relies on that ending.
 */
import { assign } from '../../../../../api/utils/assign';
import { type MonsterActor, SBDMonsterSkill118 } from '../../../../../data/struct_battle';
import { BDMonster } from '../../actors/BDMonster';
import { ms, rate, row, whole } from '../../utils/params';
import { letGo, monsterSkill } from './monsterSkill';

/** Calls other monsters to its place, one after another. */
export class BDMonsterSkill_118 extends monsterSkill('info118', () => SBDMonsterSkill118, {
  row: row({ createCount: whole, createDuration: ms, monsterId: whole, hpRate: rate, powerRate: rate }),
  holds: true,
  start(_monster, call, skill) {
    call.inCreate = true;
    skill.specialTime = 0;
  },
  step(monster, call) {
    const { world, living, x, y } = monster;
    // The first comes without a wait, as createDone is still 0.
    if (!call.inCreate || (call.createDone > 0 && world.gameTime - call.lastCreateTime < call.createDuration)) return;
    call.lastCreateTime = world.gameTime;
    const made = BDMonster.create(world, call.monsterId, living.maxHpV * call.hpRate, monster.attackPowerV * call.powerRate);
    if (made) assign(made, { x, y });
    // A failed creation counts too, so the caster cannot be held forever.
    if (++call.createDone >= call.createCount) stop(monster, call);
  },
  stop,
}) {}

function stop(monster: MonsterActor, call: SBDMonsterSkill118): void {
  call.inCreate = false;
  call.createDone = call.lastCreateTime = 0;
  letGo(monster, call);
}
