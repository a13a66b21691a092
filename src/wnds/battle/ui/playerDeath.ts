// The player's own character has fallen: he may pay for a second life, once in a battle, or the battle is lost.
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { PlayerActor, SBDWorld } from '../../../data/struct_battle';
import { E_ActorDeadType, E_BDWorldEvent, E_ResId } from '../../../shared/enums';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { BDRecord } from '../data/BDRecord';
import { BDWorld } from '../data/BDWorld';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { WndBattleRebornOnlyRes } from './WndBattleReborn';

const LOST_KEY = 'battle_fail_by_player_dead';
const LOST_AFTER_MS = 360;

export function listenPlayerDead(layer: BattleLogicLayer, lost?: () => void): void {
  const { world } = layer;
  const fail = (): void => {
    world.putPauseGame(LOST_KEY, world.gameTime);
    BDRecord.clearBossBattleRecord(world);
    BDWorld.complete(world, false);
    if (lost) ITimer.once(LOST_AFTER_MS, layer, lost);
    console.log('战斗失败');
  };
  world.on(E_BDWorldEvent.PlayerDead, layer, (player) => {
    if (player.campIndex > 0) return;
    if (!mayReturn(world)) {
      fail();
      return;
    }
    WndBattleRebornOnlyRes.open(world, () => {
      if (player.living.hp <= 0) fail();
      else revive(player);
    });
  });
}

/** Players stay where they fell, so it is enough to call them alive again. */
function revive({ dead }: PlayerActor): void {
  dead.type = E_ActorDeadType.UnDead;
}

/** Revivals by item and by video share the day's count. */
export const revivalsLeft = (): number =>
  SDManagePrivilege.getAdResurrectionCount(MyServer.sdPlayer) - MyServer.sdPlayer.battleMgr.resurrectionCount;

function mayReturn({ bossBattle }: SBDWorld): boolean {
  if (GameParamUtils.isAuditingVersion || !bossBattle?.param.fms.playerCanReborn) return false;
  const isFirst = bossBattle.adRebornCount <= 0 && bossBattle.resRebornCount <= 0;
  return isFirst && MyServer.sdPlayer.getRes(E_ResId.BattleReborn) > 0 && revivalsLeft() > 0;
}
