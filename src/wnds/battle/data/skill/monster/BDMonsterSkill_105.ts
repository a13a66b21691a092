// Runs faster for a moment, again and again.
import { SBDMonsterSkill105 } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_NumDepth } from '../../../../../shared/enums';
import { ms, row, whole } from '../../utils/params';
import { monsterSkill } from './monsterSkill';

const { SkillReplace } = E_NumDepth;

export class BDMonsterSkill_105 extends monsterSkill('info105', () => SBDMonsterSkill105, {
  isPassive: true,
  row: row({ cd: ms, moveSpeed: whole, maxActiveTime: ms }),
  begin(monster, burst) {
    const { speed } = monster.move;
    // The gain is measured against the speed one depth lower: 100 there and a moveSpeedV of 150
    // add 50, but 180 there adds 0.
    burst.monsterActor = monster;
    // Never slower than without it.
    const gain = (): number => (burst.inActive ? Math.max(0, burst.moveSpeedV - speed.getV(SkillReplace - 1)) : 0);
    speed.addSender(SkillReplace, gain, burst);
  },
  step(monster, burst) {
    let isActive = burst.inActive;
    if (isActive) burst.activeTime += E_BattleConfig.WORLD_DT;
    if (burst.activeTime > burst.maxActiveTimeV) isActive = false;
    burst.cdTime += E_BattleConfig.WORLD_DT;
    // The cooldown runs from one start to the next, not from the end of a burst. A cooldown
    // shorter than the active time therefore renews the burst without a break.
    if (burst.cdTime >= burst.cdV) {
      burst.cdTime = burst.activeTime = 0;
      isActive = true;
    }
    if (isActive === burst.inActive) return;
    burst.inActive = isActive;
    if (!isActive) burst.activeTime = 0;
    // The gain reads inActive, so the flag has to change before the refresh.
    monster.move.speed.setRefresh(SkillReplace);
  },
}) {}
