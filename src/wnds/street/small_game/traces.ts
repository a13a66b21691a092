// What the publisher hears of the small games. It is remembered on the device, for each player.
import { Loader } from '../../../api/io/Loader';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { GameDescUtils } from '../../utils/GameDescUtils';

/** Reports the player's first game of a kind. */
export function traceFirstGame(game: string, event: string): void {
  const key = GameDescUtils.getLocalStorageKey(`trace_small_game_enter_${game}_`);
  if (!SDK_Brisal.inUse || Loader.getLocalStorage(key)) return;
  SDK_Brisal.track(event, {});
  Loader.setLocalStorage(key, '1');
}

/** Steps that the player has used and that the publisher has not heard of: they outlast the program. */
export class StepTrace {
  private readonly key: string;
  private traceUseStep = 0;

  constructor(private readonly game: string) {
    this.key = GameDescUtils.getLocalStorageKey(`trace_small_game_use_step_${game}_`);
    if (SDK_Brisal.inUse) this.traceUseStep = Number(Loader.getLocalStorage(this.key)) || 0;
  }

  add(): void {
    if (!SDK_Brisal.inUse) return;
    this.traceUseStep++;
    Loader.setLocalStorage(this.key, String(this.traceUseStep));
  }

  report(): void {
    if (!SDK_Brisal.inUse || this.traceUseStep <= 0) return;
    const { game } = this;
    SDK_Brisal.track(`MiniGame_${game[0].toUpperCase()}${game.slice(1)}`, { [`minigame_${game}_use_step`]: this.traceUseStep });
    Loader.clearLocalStorage(this.key);
    this.traceUseStep = 0;
  }
}
