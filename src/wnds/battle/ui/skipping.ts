// What a player is asked before a battle: whether to go on with a saved one, and whether to skip one that is far below him.
import { CDExerciseBasic, CDTimeSpaceBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam, Player } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import { GameMain } from '../../../game/GameMain';
import { E_BattleType } from '../../../shared/enums';
import { CEBossReward } from '../../../shared/excel_extend/chapter';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { BDRecord } from '../data/BDRecord';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { BattleFightBossResult } from './BattleFightBossResult';
import { HeldWorld } from './HeldWorld';

const { Chapter, Tower, TimeSpaceRelics } = E_BattleType;
/** Those of the battle team that count. */
const STRONGEST = 3;

/** The battle begins when the question is settled. An accepted skip ends it before. */
export function ask2Skip({ world }: BattleLogicLayer): void {
  const { bossBattle } = world;
  if (!bossBattle) return;
  if (GameMain.UnUseServer || !bossBattle.param.fms.askSkipDialog || !isCanSkip(MyServer.sdPlayer, world)) {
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

export function isCanSkip(player: Player, world: SBDWorld): boolean {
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

/** Of the player with the heroes that he may take along. */
function powerOf(player: Player, { canSelectHero }: BattleRecordParam): number {
  const own = canSelectHero.filter((id) => id > 0 && player.heroMgr.getHero(id));
  return own.reduce((sum, id) => sum + Math.floor(SDHero.calculateHeroPower(player, id)), SDPlayer.getPlayerAttrPower(player));
}

/** Whether the player is asked. `answer` learns whether to go on with the saved battle, and how that was started. */
export function askContinueBattle(playType: E_BattleType, answer: (goOn: boolean, param: BattleRecordParam | null) => unknown): boolean {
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
