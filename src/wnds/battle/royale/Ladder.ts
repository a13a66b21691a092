// One of the two royales as its windows know it: what tells it from its twin, and the player's standing in its season.
import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { Activity } from '../../../data/struct';
import type { E_BattleFormations, E_BattleType, E_ResId, E_ServerActivityType, E_TaskType } from '../../../shared/enums';
import type { RankEntry } from '../../kit/ranks';
import { lookUpQuietly } from '../../kit/requests';
import { readFirmly } from '../../kit/retry';

const ASK_AGAIN_MS = 2000;

export abstract class Ladder {
  /** How the paths of its layouts begin. */
  abstract readonly layouts: string;
  abstract readonly season: E_ServerActivityType;
  abstract readonly playType: E_BattleType;
  abstract readonly formations: E_BattleFormations;
  abstract readonly ticket: E_ResId;
  abstract readonly quest: E_TaskType;
  /** Events: the score is new; the battle's window has closed. */
  abstract readonly scoreEvent: string;
  abstract readonly leaveEvent: string;
  /** The player's heroes by seat, -1 for an empty one. */
  abstract get lineup(): readonly number[];
  abstract get myRankLevel(): number;

  myRank: RankEntry | null = null;
  rankList: readonly RankEntry[] | null = null;
  /** Of the game that runs. */
  roomLogId = '';

  get score(): number {
    return this.myRank?.score ?? 0;
  }

  /** The season; null until the standing was loaded. */
  get myRankInfo(): Activity | null {
    return this.myRank && MyServer.sdPlayer.activityMgr.getActivityInfo(this.season);
  }

  /** Nothing of one player is left for the next. */
  init(): void {
    this.myRank = this.rankList = null;
    this.roomLogId = '';
  }

  /** Whether there is a standing to show: the new one, or that of an earlier load. */
  async reqRank(hideRankList = false, question = readFirmly): Promise<boolean> {
    const res = await question('rank/GetRankList', { type: this.season, hideRankList });
    if (!res) return hideRankList ? !!this.myRank : !!this.rankList;
    this.myRank = res.myRank ?? { rank: 0, score: 0 };
    if (!hideRankList) this.rankList = res.rankList ?? [];
    this.resetRankLevel(this.myRank.score);
    return true;
  }

  /** For badges, which need the score before the mode was entered. Asks until it is known, or the owner gone; nobody waits for it. */
  async loadOnce(owner: { readonly isValid: boolean }): Promise<void> {
    if (this.myRank || (await this.reqRank(true, lookUpQuietly)) || !owner.isValid) return;
    ITimer.once(ASK_AGAIN_MS, owner, () => this.loadOnce(owner));
  }

  resetRankLevel(score: number): void {
    if (this.myRank) this.myRank.score = score;
    IAsync.dispatch(this.scoreEvent);
  }

  getSeasonLeftTime(): number {
    return Math.max(0, (this.myRankInfo?.endTime ?? 0) - ITimer.getServerTime());
  }
}
