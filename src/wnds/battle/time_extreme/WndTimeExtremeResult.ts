import { E_Timer } from '../../../api/timer/E_Timer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { pause } from '../../../api/timer/until';
import type { SBDWorld } from '../../../data/struct_battle';
import type { Outcome } from '../../../shared/protocols/serviceProto_roomServer';
import { retryFor } from '../../kit/retry';
import { RoyaleResultWindow } from '../royale/RoyaleResultWindow';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** For half a minute, with the pauses between them. */
const TRIES = 150;
/** As long for a server that gives no answer at all. */
const SILENCE_MS = 30 * E_Timer.Second;

/** The end of a game of the online royale, as its room has told it; after a break of the line, as the server's log has it. */
export class WndTimeExtremeResult extends RoyaleResultWindow {
  override init({ gameTime, monsterMgr }: SBDWorld, closed: () => unknown): void {
    const { outcome } = ShowTimeExtremeUtils;
    const lines = [`坚持时间 ${TimerUtils.getTimeDesc(gameTime, 2)}`, `击败怪物 ${monsterMgr.killMonsterCount}`];
    const find = (): Promise<Outcome | null> =>
      Promise.race([retryFor(this, TRIES, () => ShowTimeExtremeUtils.findOutcome()), pause(this, SILENCE_MS).then(() => null)]);
    this.report({ rank: outcome?.rank ?? 0, lines, outcome: outcome ? Promise.resolve(outcome) : find() }, closed);
  }
}
