// The battle against an invasion. It fights itself until the crowd or the player has fallen.

import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { CDMonsterInvade } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BattleMode, E_BattleType, E_BDWorldEvent } from '../../shared/enums';
import { launchParam } from '../battle/modes/launch';
import { report } from '../battle/modes/report';
import { BattleWindow } from '../battle/ui/BattleWindow';
import { WndBattleLose } from '../battle/ui/WndBattleLose';
import { WndBattleWin } from '../battle/ui/WndBattleWin';
import { fill } from '../kit/fill';

/**
 * init starts the battle, listen waits for its outcome, and end reports it once and opens the
 * matching result window. The result window gets a callback that closes this one.
 */
export class WndBattleInvasion extends BattleWindow {
  private levelId = 0;
  /**
   * Set by the first outcome. Later events find it true and are dropped, so one battle sends one
   * report.
   */
  private isOver = false;

  override init(levelId: number, lift?: () => void): void {
    const heroes = MyServer.sdPlayer.battleMgr.monsterInvade.getHeroValues();
    // A level missing from the table gives map 0 instead of throwing here.
    const battleMapId = CDMonsterInvade.getData(levelId)?.mapId ?? 0;
    const param = launchParam(heroes, { playType: E_BattleType.Invasion, battleConfigId: levelId, battleMapId });
    // Stored before begin, since hudLoaded and end read it later.
    this.levelId = levelId;
    this.begin(param, { mode: E_BattleMode.AutoFind, hud: 'ui/dungeon/invasion_battle_ui', lift }, () => this.listen());
  }

  /**
   * Three ways to finish: the crowd is gone, which is a win, or the player died or gave up, which
   * both count as a loss.
   */
  private listen(): void {
    const { world } = this.battleLayer;
    world.on(E_BDWorldEvent.AutoFindMonsterClean, this, () => void this.end(true));
    world.on(E_BDWorldEvent.PlayerDead, this, () => void this.end(false));
    IAsync.on(E_AsyncEvent.BossBattleGiveUp, this, () => void this.end(false));
  }

  protected override hudLoaded(hud: SceneNode): void {
    const { world } = this.battleLayer;
    const show = (): void => fill(hud, { left_num: `剩余徘徊者：${world.monster.size()}` });
    fill(hud, { level_name: `徘徊者入侵 难度${this.levelId}` });
    // The count is polled on a 10-frame loop, tied to hud, instead of being changed at each death.
    ITimer.frameLoop(10, hud, show);
  }

  private async end(isPass: boolean): Promise<void> {
    if (this.isOver) return;
    this.isOver = true;
    const { levelId } = this;
    const { world } = this.battleLayer;
    // Paused before the report is awaited, so the fight does not run on while the server answers.
    world.putPauseGame('invasion_over', world.gameTime);
    const reply = await report(this, 'battle/MonsterInvadePassLevel', { levelId, isPass });
    if (!reply) return;
    const close = (): void => this.close();
    if (isPass) WndBattleWin.open(levelId, 0, world.monsterMgr.killMonsterCount, world, true, false, close);
    else WndBattleLose.open(world, close, true);
  }
}
