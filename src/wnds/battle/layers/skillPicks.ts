import type { SBDWorld } from '../../../data/struct_battle';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../shared/enums';
import { BDLevelupRes } from '../data/levelup/BDLevelupRes';
import { WndBattleSelectSkill } from '../ui/WndBattleSelectSkill';

/** Whether a window was opened. Where picks don't stop the battle they wait for the panel beside it instead. */
export function openSelectSkillWnd(world: SBDWorld, origin: E_BattleSkillSelType, count: number): boolean {
  if (!world.bossBattle?.param.fms.selectSkillNotStopBattle) {
    WndBattleSelectSkill.open(world, origin);
    return true;
  }
  for (let i = 0; i < count; i++) world.battleSkill?.waitToSelectSkill.push(origin);
  world.dispatch(E_BDWorldEvent.NotPauseShowSelectSkill);
  if (origin === E_BattleSkillSelType.LevelUp) {
    BDLevelupRes.resetLevelConfig(world);
    world.dispatch(E_BDWorldEvent.SelectSkillDone, origin);
  }
  return false;
}
