/*
 * Reads the player's place and kills from the finished world, shows them and reports them to the
 * server. The window receives the upload as a promise, so its lines are ready before the server
 * has answered. The score in the reply then updates the ladder.
 */
import type { SBDWorld } from '../../../data/struct_battle';
import type { Outcome } from '../../../shared/protocols/serviceProto_roomServer';
import { tellEnd } from '../modes/report';
import { RoyaleResultWindow } from '../royale/RoyaleResultWindow';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

export class WndBattleKingResult extends RoyaleResultWindow {
  protected override readonly scoreName = '杯数';

  override init(world: SBDWorld, killer: string, closed: () => unknown): void {
    const { ctrlPlayer, playType, campPlayer } = world;
    const zone = playType.poisonZone;
    // His index in the order of falling, counted from 0, or -1 if he is not among the fallen or
    // there is no zone.
    const fallenBefore = zone?.getDeadIndexValues().findIndex(({ campIndex }) => campIndex === 0) ?? -1;
    // With ten camps and three fallen before him he is 10 - 3 = seventh; whoever never fell is
    // first.
    const rank = fallenBefore < 0 ? 1 : campPlayer.size() - fallenBefore;
    const killCount = zone?.getKillCount(ctrlPlayer?.uniqId ?? 0) ?? 0;
    // The poison kills in the player's own name.
    const cause = killer === ctrlPlayer?.aAName ? '毒圈' : killer;
    const lines = [`击败${killCount}人`, ...(cause ? [`你被 ${cause} 淘汰`] : [])];
    this.report({ rank, lines, outcome: upload(rank, killCount) }, closed);
  }
}

async function upload(rank: number, killCount: number): Promise<Outcome | null> {
  const game = { logId: ShowBattleKingUtils.roomLogId, rank, killCount };
  const outcome = await tellEnd('pvp_battle_king/BattleKingGameResult', game);
  // A failed report gives null and leaves the ladder's score as it was.
  if (outcome) ShowBattleKingUtils.resetRankLevel(outcome.score);
  return outcome;
}
