// The battle of the battle king: the whole room fights in this one world.

import { IAsync } from '../../../api/event/IAsync';
import { SortUtils } from '../../../api/utils/SortUtils';
import type { BattleRecordParam } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BDWorldEvent } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { BDWorld } from '../data/BDWorld';
import { type BattleLook, RoyaleBattleWindow } from '../royale/RoyaleBattleWindow';
import { showPlayerStatus } from './playerStatus';
import { BATTLE_KING_WORLD_PAUSE_KEY, Event_MyBattleKing_StartBattle, ShowBattleKingUtils } from './ShowBattleKingUtils';
import { WndBattleKingResult } from './WndBattleKingResult';

/**
 * Turns the matched opponents into fighters before the world is made, shows their status once the
 * HUD is there, and ends when the world reports the boss fight complete.
 */
export class WndBattleKingBattle extends RoyaleBattleWindow {
  protected readonly look: BattleLook = {
    mode: ShowBattleKingUtils,
    hud: 'ui/battle_king/battle_king_ui',
    pauseKey: BATTLE_KING_WORLD_PAUSE_KEY,
    startEvent: Event_MyBattleKing_StartBattle,
  };

  /** The next world that is made takes the opponents: nothing may come between. */
  override init(param: BattleRecordParam, lift?: () => void): void {
    // A skin that is missing or 0 becomes 1.
    const players = ShowBattleKingUtils.opponents.map((one) => SDPlayer.pvpPlayerToPlayer({ ...one, playerSkin: one.playerSkin || 1 }));
    SortUtils.shuffle(players);
    BDWorld.otherPlayerMap.clear();
    // Keys begin at 1, so three opponents lie under 1, 2 and 3. The map is shared by all worlds,
    // which is why it is cleared first.
    for (const [i, player] of players.entries()) BDWorld.otherPlayerMap.put(i + 1, player);
    super.init(param, lift);
    // The world exists only after super.init. From here on the players are tied to it, each under
    // a key of his own.
    for (const [i, player] of players.entries()) this.battleLayer.world.putFreeWhenDestroy(`opponent_${i}`, player);
  }

  protected listen(): void {
    this.battleLayer.world.on(E_BDWorldEvent.BossFightComplete, this, () => this.end());
  }

  protected override hudLoaded(hud: SceneNode): void {
    super.hudLoaded(hud);
    // Set up before the start is announced, so that the status lines already listen when the fight
    // begins.
    showPlayerStatus(this.battleLayer, hud);
    IAsync.dispatch(Event_MyBattleKing_StartBattle);
  }

  /** Who leaves takes the place of the next to fall. */
  protected override giveUp(): void {
    const { ctrlPlayer, playType } = this.battleLayer.world;
    if (ctrlPlayer) {
      ctrlPlayer.dead.type = E_ActorDeadType.MayBeDead;
      // Appended behind those who have fallen: after four of them, at 0 to 3, he gets index 4. The
      // result window works out the rank from this place, so with ten camps he comes sixth.
      playType.poisonZone?.putDeadIndex(playType.poisonZone.deadIndex.size(), ctrlPlayer);
    }
    // Comes last, so that whatever follows already finds him among the fallen.
    super.giveUp();
  }

  protected openResult(leave: () => void): void {
    const { world } = this.battleLayer;
    // Without a zone or a killer the name is empty, and the result then shows no line about who
    // did it.
    WndBattleKingResult.open(world, world.playType.poisonZone?.playerKiller ?? '', leave);
  }
}
