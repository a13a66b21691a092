// How a game of a royale has ended for the player.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { Outcome } from '../../../shared/protocols/serviceProto_roomServer';
import { fill } from '../../kit/fill';
import { turn } from '../../kit/motions';
import { medalOf } from '../../kit/ranks';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { signed } from './scores';

const PATIENCE_MS = 3000;

export interface Report {
  /** 0 when nobody knows it. */
  readonly rank: number;
  readonly lines: readonly string[];
  /** What the server makes of it; null when it can't be reached. */
  readonly outcome: Promise<Outcome | null>;
}

export abstract class RoyaleResultWindow extends PrefabUIWnd {
  /** What the mode calls its points. */
  protected readonly scoreName: string = '积分';
  private closed: (() => unknown) | null = null;

  protected report({ rank, lines, outcome }: Report, closed: () => unknown): void {
    this.closed = closed;
    AudioMgr.stopAllEffects();
    AudioMgr.playEffect(medalOf(rank) ? 'manual_fight_success' : 'manual_fight_lost');
    this.loadUIPrefab('ui/royale/result', async (root) => {
      fill(root, { info_word: lines.join('\n') });
      this.showRank(rank);
      turn(this.need('rays'));
      // Nobody is held here by a server that can't be reached.
      ITimer.once(PATIENCE_MS, this, () => fill(this, { btn_confirm: [true, () => this.leave()] }));
      const settled = await outcome;
      if (!this.destroyed) this.showOutcome(settled);
    });
  }

  private showRank(rank: number): void {
    fill(this, {
      rays: rank === 1,
      medal: medalOf(rank) ?? 'images/uis/royale/shield',
      rank_word: rank ? `第${rank}名` : '战斗结束',
    });
  }

  private showOutcome(outcome: Outcome | null): void {
    if (outcome) this.showRank(outcome.rank);
    const { idArr = [], numArr = [] } = outcome?.reward?.res ?? {};
    fill(this, {
      score_word: outcome ? `${this.scoreName} ${outcome.score}（${signed(outcome.scoreChange)}）` : '未能获取结算结果',
      reward_box: idArr.length > 0,
      btn_confirm: [true, () => this.leave()],
    });
    showRewards(this.need('reward_list'), rewardsOf(idArr, numArr));
  }

  private leave(): void {
    const { closed } = this;
    this.closed = null;
    this.close();
    closed?.();
  }

  /** Nobody is left in a battle that is over. */
  override loadPrefabFail(): void {
    this.leave();
  }
}
