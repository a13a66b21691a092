import { E_BattleType } from '../../../shared/enums';
import { BDWorld } from '../../battle/data/BDWorld';

/** A battle behind the screens with more monsters and summoned ones than this takes all that a frame has. */
const LARGEST_CROWD = 64;

/** The business gives way to a battle before the player's eyes, and to a crowded one behind them. */
export function isHeldByBattle(): boolean {
  const { runningWorld: battle, autoWorld } = BDWorld;
  if (autoWorld && autoWorld.monster.size() + autoWorld.summoned.size() > LARGEST_CROWD) return true;
  if (!battle?.bossBattle || battle.pauseGame.size() > 0) return false;
  const { playType } = battle.bossBattle.param;
  return playType === E_BattleType.Quick ? battle.monster.size() > 0 : playType !== E_BattleType.BgHangup;
}
