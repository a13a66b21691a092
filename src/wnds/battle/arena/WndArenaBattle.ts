// A duel in the arena. The line-up that defends the player attacks for him, too.

import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import { FillBar, type SceneNode } from '../../../engine';
import { E_BattleType, E_BDWorldEvent, E_SyncEvent } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { BDWorld } from '../data/BDWorld';
import { holdInRing, launchParam } from '../modes/launch';
import { report } from '../modes/report';
import { BattleWindow } from '../ui/BattleWindow';
import { type ArenaFighter, ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaResult } from './WndArenaResult';

/**
 * Runs one duel from the paid challenge to its result. The fighter from the server becomes a
 * Player and is filed under side 1 before the battle begins; once the world exists, its end is
 * listened for, and the loaded hud draws a panel for each side. The end is reported to the server
 * first, and only its answer opens the result window, whose closing closes this one.
 */
const OTHER_SIDE = 1;

export class WndArenaBattle extends BattleWindow {
  private fighter!: ArenaFighter;
  private opponent!: Player;

  override init(fighter: ArenaFighter, lift?: () => void): void {
    this.fighter = fighter;
    this.opponent = SDPlayer.pvpPlayerToPlayer(fighter);
    BDWorld.otherPlayerMap.put(OTHER_SIDE, this.opponent);
    const param = launchParam(ShowArenaUtils.battleHeroList, { playType: E_BattleType.Arena });
    this.begin(param, { hud: 'ui/arena/arena_battle_ui', lift }, () => this.listen());
  }

  private listen(): void {
    const { world } = this.battleLayer;
    holdInRing(world);
    world.putFreeWhenDestroy('opponent', this.opponent);
    world.on(E_BDWorldEvent.BossFightComplete, this, (won) => {
      this.end(won);
      return true;
    });
  }

  protected override hudLoaded(hud: SceneNode): void {
    const { world } = this.battleLayer;
    for (const [side, name] of ['my_side', 'other_side'].entries()) {
      const panel = NodeUtils.need(hud, name);
      const bar = NodeUtils.need(panel, 'life', FillBar);
      ShowArenaUtils.showIconNameScore(panel, side === OTHER_SIDE ? this.opponent : MyServer.sdPlayer);
      ITimer.frameLoop(1, panel, () => {
        // Hp may fall below zero and the maximum may be zero, so both are bounded: 100 of 400
        // gives 0.25, -20 of 400 gives 0. A side without a living player shows an empty bar.
        const living = world.getCampPlayer(side)?.living;
        bar.value = living ? Math.max(0, living.hp) / (living.maxHpV || 1) : 0;
      });
    }
  }

  private async end(isWin: boolean): Promise<void> {
    const result = await report(this, 'pvp/PVPChallengeResult', { isWin });
    if (result) WndArenaResult.open({ isWin, opponent: this.opponent, lineup: this.fighter.lineup, ...result }, () => this.close());
  }

  /** The challenge was paid, however it has ended. */
  override destroy(): boolean {
    // A second call must not tell the listeners again that a challenge was used.
    if (this.destroyed) return false;
    ISync.dispatch(E_SyncEvent.ArenaChallengeUpdate);
    return super.destroy();
  }
}
