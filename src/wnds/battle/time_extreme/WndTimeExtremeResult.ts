import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { SBDWorld } from '../../../data/struct_battle';
import { RoyaleResultWindow } from '../royale/RoyaleResultWindow';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** The end of a game of the online royale, as its room has told it. */
export class WndTimeExtremeResult extends RoyaleResultWindow {
  override init({ gameTime, monsterMgr }: SBDWorld, closed: () => unknown): void {
    const { outcome } = ShowTimeExtremeUtils;
    const lines = [`坚持时间 ${TimerUtils.getTimeDesc(gameTime, 2)}`, `击败怪物 ${monsterMgr.killMonsterCount}`];
    this.report({ rank: outcome?.rank ?? 0, lines, outcome: Promise.resolve(outcome) }, closed);
  }
}
