/*
 * Gives the shared run its layout, texts and stage, and resets the player's fight index in the
 * chapter when the window goes.
 */
import { MyServer } from '../../../data/MyServer';
import { SDBattleLevel } from '../../../shared/server_data/SDBattleLevel';
import { QuickRunWindow } from './QuickRunWindow';
/** The run that the automatic battle leads to. */
export class WndQuickFight extends QuickRunWindow {
  protected readonly look = { layout: 'ui/battle/battle_ui_quick', name: 'WndQuickFight', refusal: '请求战斗失败，请稍候重试' };

  protected get bossLevel(): number {
    return MyServer.sdPlayer.chapter.bossLevel;
  }

  override destroy(): boolean {
    const done = super.destroy();
    // The base returns false for a window that is already destroyed, so a repeated call does not
    // reset again.
    if (done) SDBattleLevel.resetChapterFightIndex(MyServer.sdPlayer);
    return done;
  }
}
