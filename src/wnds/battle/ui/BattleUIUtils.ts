// What all battles ask their player: whether to go on with a saved one, to skip one that is far below him, or to rise again.

import { ITimer } from '../../../api/timer/ITimer';
import { CDExerciseBasic, CDTimeSpaceBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam, Player } from '../../../data/struct';
import type { PlayerActor, SBDWorld } from '../../../data/struct_battle';
import { E_ActorDeadType, E_BattleType, E_BDWorldEvent, E_ResId } from '../../../shared/enums';
import { CEBossReward } from '../../../shared/excel_extend/chapter';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { BDRecord } from '../data/BDRecord';
import { BDWorld } from '../data/BDWorld';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { BattleFightBossResult } from './BattleFightBossResult';
import { HeldWorld } from './HeldWorld';
import { WndBattleRebornOnlyRes } from './WndBattleReborn';

const { Chapter, Tower, TimeSpaceRelics } = E_BattleType;
/** Those of the battle team that count. */
const STRONGEST = 3;
const LOST_KEY = 'battle_fail_by_player_dead';
const LOST_AFTER_MS = 360;

export class BattleUIUtils {
  /** The battle begins when the question is settled. An accepted skip ends it before. */
  static ask2Skip({ world }: BattleLogicLayer): void {
    const { bossBattle } = world;
    if (!bossBattle) return;
    if (MyServer.UnUseServer || !bossBattle.param.fms.askSkipDialog || !BattleUIUtils.isCanSkip(MyServer.sdPlayer, world)) {
      bossBattle.skipDialogDone = true;
      return;
    }
    const held = new HeldWorld(world, 'battle_ask_skip_wnd');
    const goOn = (): void => {
      held.release();
      if (held.isSame) bossBattle.skipDialogDone = true;
    };
    WndConfirmDialog.open('跳过战斗', '我们的战斗力很强，可以直接跳过关卡，要跳过吗？', (answer) => {
      if (answer && held.isSame) BattleFightBossResult.reqFightBossResult(world, goOn, true, true);
      else goOn();
    });
  }

  static isCanSkip(player: Player, world: SBDWorld): boolean {
    const { param } = world.bossBattle ?? {};
    if (!param) return false;
    const { playType, chapterId, bossLevel, configId } = param;
    if (playType === Chapter) {
      const row = CEBossReward.chapters.get(chapterId)?.get(bossLevel);
      if (!row?.skipNeedPower) return false;
      const heroes = SDPlayer.getBattleMaxHeroPowerInTeam(player, STRONGEST, player.heroMgr.onBattleTeam);
      return SDPlayer.getPlayerAttrPower(player) >= row.skipNeedPower && heroes >= row.skipHeroPower;
    }
    if (playType !== Tower && playType !== TimeSpaceRelics) {
      console.warn(`skip battle check not contain battle type = ${playType}.`);
      return false;
    }
    const row = playType === Tower ? CDExerciseBasic.getData(configId) : CDTimeSpaceBasic.getData(configId);
    return !!row && powerOf(player, param) >= row.skipNeedPower;
  }

  /** Whether the player is asked. `answer` learns whether to go on with the saved battle, and how that was started. */
  static askContinueBattle(playType: E_BattleType, answer: (goOn: boolean, param: BattleRecordParam | null) => unknown): boolean {
    if (!BDRecord.isHaveRecord(playType)) {
      answer(false, null);
      return false;
    }
    WndConfirmDialog.open('存档读取', '您有还未完成的战役，是否继续？', (yes) => {
      if (yes) {
        GuideWeak.giveUp();
        answer(true, playType === Chapter ? null : BDRecord.readBossBattleParam(playType));
      } else {
        BDRecord.clearBossBattleRecord(playType);
        answer(false, null);
      }
    });
    return true;
  }

  /** The player's own character has fallen: he may pay for a second life, once in a battle, or the battle is lost. */
  static listenPlayerDead(layer: BattleLogicLayer, lost?: () => void): void {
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
}

/** Of the player with the heroes that he may take along. */
function powerOf(player: Player, { canSelectHero }: BattleRecordParam): number {
  const own = canSelectHero.filter((id) => id > 0 && player.heroMgr.getHero(id));
  return own.reduce((sum, id) => sum + Math.floor(SDHero.calculateHeroPower(player, id)), SDPlayer.getPlayerAttrPower(player));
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
