// One difficulty of the invasion: a battle that fights itself, won when all invaders have fallen and lost with the player.

import { IAsync } from '../../../api/event/IAsync';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BattleMode, E_BattleType, E_BDWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { BDWorld } from '../data/BDWorld';
import { BattleWindow } from './BattleWindow';
import { stageName } from './stageName';
import { WndBattleLose } from './WndBattleLose';
import { WndBattleWin } from './WndBattleWin';

/**
 * Sets up an automatic battle with the invasion's lineup and reports how it ends. Clearing the
 * monsters, the player's death and giving up all go through `BDWorld.complete`; the result is then
 * handled in one place, `end`, which listens for the completed fight. There the battle is paused,
 * the server is told, and its reply decides between a result screen and simply closing.
 */
export class WndBattleInvasion extends BattleWindow {
  /** `battleConfigId` of the parameters names a row of the invasion's table. */
  override init(param: BattleRecordParam, lift?: () => void): void {
    // Ids of 0 or below are dropped: a lineup of 12, 0, 7 becomes 12, 7. If nothing remains,
    // `limitHeroSelect` is false.
    const lineup = MyServer.sdPlayer.battleMgr.monsterInvade.getHeroValues().filter((id) => id > 0);
    Object.assign(param, { playType: E_BattleType.Invasion, limitHeroSelect: lineup.length > 0, canSelectHero: lineup });
    this.begin(param, { mode: E_BattleMode.AutoFind, hud: 'ui/battle/battle_invasion', lift }, () => {
      const { world } = this.battleLayer;
      world.on(E_BDWorldEvent.AutoFindMonsterClean, this, () => BDWorld.complete(world, true));
      world.on(E_BDWorldEvent.PlayerDead, this, () => BDWorld.complete(world, false));
      world.on(E_BDWorldEvent.BossFightComplete, this, (won) => void this.end(param.battleConfigId, won));
    });
  }

  protected override hudLoaded(hud: SceneNode): void {
    fill(hud, { stage: stageName(this.battleLayer.world, true) });
    // Bound to the layout, so giving up is heard from the moment that has loaded.
    IAsync.on(E_AsyncEvent.BossBattleGiveUp, hud, () => BDWorld.complete(this.battleLayer.world, false));
  }

  private async end(levelId: number, isPass: boolean): Promise<void> {
    const { world } = this.battleLayer;
    // Holds the battle while the reply is awaited, before a result screen puts its own pause on
    // it.
    world.putPauseGame('battle_invasion_over', world.gameTime);
    const reply = await ask('battle/MonsterInvadeResult', { levelId, isPass });
    const close = (): void => this.close();
    // The window may have been closed during the wait; no result screen is opened for it then.
    if (this.destroyed) return;
    if (!reply) close();
    else if (isPass) WndBattleWin.open(levelId, 0, 0, world, true, false, close);
    else WndBattleLose.open(world, close, true);
  }
}
