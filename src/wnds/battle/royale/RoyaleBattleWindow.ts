// What the battles of both royales have in common: they wait until all are ready, can be given up, and end with one result.
import { IAsync } from '../../../api/event/IAsync';
import type { BattleRecordParam } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { WndTrans } from '../../com/WndTrans';
import { fill } from '../../kit/fill';
import { BattleWindow } from '../ui/BattleWindow';
import type { Ladder } from './Ladder';

const OVER = 'royale_game_over';

export interface BattleLook {
  readonly mode: Ladder;
  readonly hud: string;
  /** Holds the world until the event comes. */
  readonly pauseKey: string;
  readonly startEvent: string;
}

export abstract class RoyaleBattleWindow extends BattleWindow {
  /** The result has been opened. */
  gameOver = false;
  protected abstract readonly look: BattleLook;
  private question: WndConfirmDialog | null = null;

  protected abstract listen(): void;
  protected abstract openResult(leave: () => void): void;

  override init(param: BattleRecordParam, lift?: () => void): void {
    const { mode, hud, pauseKey, startEvent } = this.look;
    param.playType = mode.playType;
    this.begin(param, { hud, lift }, () => {
      const { world } = this.battleLayer;
      world.putPauseGame(pauseKey, world.gameTime);
      IAsync.on(startEvent, this, () => {
        if (!this.gameOver) world.removePauseGame(pauseKey);
      });
      this.listen();
    });
  }

  protected override hudLoaded(hud: SceneNode): void {
    fill(hud, { btn_back: () => this.askToLeave() });
  }

  private askToLeave(): void {
    this.question = WndConfirmDialog.open('退出战斗', '您确定要退出当前战斗吗？', (yes) => {
      if (yes && !this.gameOver && !this.destroyed && !this.battleLayer.world.battleCompleteState) this.giveUp();
    });
  }

  protected giveUp(): void {
    IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
  }

  protected end(): void {
    if (this.gameOver) return;
    this.gameOver = true;
    const { world } = this.battleLayer;
    world.putPauseGame(OVER, world.gameTime);
    // The battle runs on behind the question, and may end first.
    if (this.question?.isValid) this.question.close();
    this.openResult(() =>
      WndTrans.open((lift) => {
        this.close();
        lift();
      }),
    );
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    const done = super.destroy();
    IAsync.dispatch(this.look.mode.leaveEvent);
    return done;
  }
}
