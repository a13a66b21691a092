import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { SBDWorld } from '../../../data/struct_battle';
import { retryFor } from '../../kit/retry';
import { RoyaleResultWindow } from '../royale/RoyaleResultWindow';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** For half a minute, with the pauses between them. */
const TRIES = 150;

/** The end of a game of the online royale, as its room has told it; after a break of the line, as the server's log has it. */
export class WndTimeExtremeResult extends RoyaleResultWindow {
  override init({ gameTime, monsterMgr }: SBDWorld, closed: () => unknown): void {
    const { outcome } = ShowTimeExtremeUtils;
    const lines = [`坚持时间 ${TimerUtils.getTimeDesc(gameTime, 2)}`, `击败怪物 ${monsterMgr.killMonsterCount}`];
    const settled = outcome ? Promise.resolve(outcome) : retryFor(this, TRIES, () => ShowTimeExtremeUtils.findOutcome());
    this.report({ rank: outcome?.rank ?? 0, lines, outcome: settled }, closed);
  }
}
