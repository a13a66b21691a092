// The battles of the campaign and of the tower.
import { IAsync } from '../../../api/event/IAsync';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { BattleRecordParam } from '../../../data/struct';
import { E_AsyncEvent, E_BattleType, E_BDWorldEvent } from '../../../shared/enums';
import { BattleFightBossResult } from './BattleFightBossResult';
import { BattleUIUtils } from './BattleUIUtils';
import { BattleWindow } from './BattleWindow';
import { WndBattleLose } from './WndBattleLose';
import { WndBattleWin } from './WndBattleWin';

/**
 * Runs one battle and leads it to its result screen. `begin` sets up the world and calls `listen`
 * before the question of skipping is put, so an early end finds its listeners. A battle won by
 * fighting is reported first, and `afterUpload` shows the win or, if the report fails, closes the
 * window. A skipped one is reported from `BattleUIUtils`, so its success arrives here through the
 * upload event. Closing a result screen closes this window too.
 */
export class WndBattle extends BattleWindow {
  /** Without parameters, the boss at whom the player stands. */
  override init(param: BattleRecordParam | null = null, lift?: () => void): void {
    this.begin(param ?? nextBoss(), { lift }, () => this.listen());
  }

  private listen(): void {
    const { world } = this.battleLayer;
    // Kept from the start, because the world's record may later serve another battle; the upload
    // event below is matched against this number.
    const { uniqId } = world;
    BattleUIUtils.listenPlayerDead(this.battleLayer);
    world.on(E_BDWorldEvent.BossFightComplete, this, (won) => {
      if (won) BattleFightBossResult.reqFightBossResult(world, (ok) => this.afterUpload(ok), true, false);
      // The screen reports the loss itself.
      else WndBattleLose.open(world, () => this.close());
      return true;
    });
    // Wins that were fought out are left to `afterUpload`; without the test for `skipped` they
    // could open the win screen twice.
    IAsync.on(E_AsyncEvent.BossBattleUpLoadResult, this, (ok, _reply, skipped, _won, worldId) => {
      if (ok && skipped && worldId === uniqId) this.showWin();
    });
  }

  private afterUpload(ok: boolean): void {
    if (ok) this.showWin();
    else this.close();
  }

  private showWin(): void {
    const { world } = this.battleLayer;
    const { chapterId = 0, bossLevel = 0 } = world.bossBattle?.param ?? {};
    if (!this.destroyed) {
      WndBattleWin.open(chapterId, bossLevel, world.monsterMgr.killMonsterCount, world, false, true, () => this.close());
    }
  }
}

function nextBoss(): BattleRecordParam {
  const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
  return assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId, bossLevel });
}
