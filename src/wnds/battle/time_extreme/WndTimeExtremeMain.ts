// Where the online royale begins. The connection to the room lasts as long as this window is ready.

import { IAsync } from '../../../api/event/IAsync';
import { isLocal } from '../../../api/net/settings';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../../api/timer/E_Timer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { pause } from '../../../api/timer/until';
import { assign } from '../../../api/utils/assign';
import { platform } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { CERunBasic, CERunStarLevel } from '../../../shared/excel_extend/battleMode';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import type { OtherPlayer } from '../../utils/pages';
import { type MainLook, RoyaleMainWindow } from '../royale/RoyaleMainWindow';
import { initScoreZoneWordShow, initShowRankLevelAndStarLevel, rankLevelName } from './rankLevels';
import {
  Event_MyTimeExtreme_ConnectionLost,
  Event_MyTimeExtreme_OpenBattle,
  Event_MyTimeExtreme_PlayerJoin,
  Event_MyTimeExtreme_PlayerLeave,
} from './roomEvents';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';
import { WndTimeExtremeBattle } from './WndTimeExtremeBattle';
import { WndTimeExtremeHistory } from './WndTimeExtremeHistory';
import { WndTimeExtremeLevelUp } from './WndTimeExtremeLevelUp';
import { WndTimeExtremePlayInfo } from './WndTimeExtremePlayInfo';
import { WndTimeExtremeRank } from './WndTimeExtremeRank';
import { WndTimeExtremeRewardInfo } from './WndTimeExtremeRewardInfo';

/**
 * The first attempt counts: three tries have two pauses between them.
 */
const JOIN_TRIES = 3;
const JOIN_PAUSE_MS = 100;
/** A glance at something else costs nothing. */
const AWAY_MS = 20 * E_Timer.Second;
/** More than a big level has. */
const STARS = 256;

/**
 * Whole hours only, the minutes are dropped: a time of 12.5 hours gives "12:00".
 */
const clock = (ms: number): string => `${TimerUtils.pad(Math.floor(ms / E_Timer.Hour))}:00`;

/**
 * The way into a battle: match asks for a room, tryRoom connects and joins it, the callback given
 * to enter sets the player ready, and the OpenBattle event then opens the battle. The connection
 * belongs to ShowTimeExtremeUtils, not to this window, so it has to be dropped explicitly on each
 * way out.
 */
export class WndTimeExtremeMain extends RoyaleMainWindow {
  protected readonly look: MainLook = {
    mode: ShowTimeExtremeUtils,
    failure: '大逃杀信息载入失败，请稍后重试！',
    buffTexts: ['极限挑战', '每赛季'],
    mostHeroes: 3,
    windows: {
      btn_reward: () => WndTimeExtremeRewardInfo.open(),
      btn_rank: () => WndTimeExtremeRank.open(),
      btn_history: () => WndTimeExtremeHistory.open(),
      btn_more: () => WndTimeExtremePlayInfo.open(),
    },
  };

  /**
   * Cancels the timer set by watch. It does nothing at first, so watch can call it without a
   * check.
   */
  private stopWaiting = (): void => {};

  protected get players(): readonly OtherPlayer[] {
    return ShowTimeExtremeUtils.players;
  }

  protected get startMatchTime(): number {
    return ShowTimeExtremeUtils.roomData?.startMatchTime ?? 0;
  }

  protected gradeOf(score: number): number {
    // Level and star in one number, so that a higher level outweighs any star: level 2 with star 3
    // gives 515, level 1 with star 5 only 261. This holds as long as star values stay below STARS.
    return CERunStarLevel.getRankLevel(score) * STARS + CERunStarLevel.getStartLevel(score);
  }

  protected celebrate(): void {
    WndTimeExtremeLevelUp.open();
  }

  protected build(): void {
    // Only the first two periods have a label; a third in the table wouldn't show.
    const [time_1, time_2] = CommonConstant.PVPChickenActiveTime.map(({ startTime, endTime }) => `${clock(startTime)}-${clock(endTime)}`);
    // A season number that is missing or 0 is shown as season 1.
    fill(this, {
      time_1,
      time_2,
      season_word: `第${ShowTimeExtremeUtils.myRankInfo?.seq || 1}赛季`,
      btn_game_ready: [isLocal(), startByDev],
    });
    IAsync.on(Event_MyTimeExtreme_PlayerJoin, this, (player) => this.room.show(player));
    IAsync.on(Event_MyTimeExtreme_PlayerLeave, this, (playerId) => this.room.remove(playerId));
    IAsync.on(Event_MyTimeExtreme_OpenBattle, this, () => this.openBattle());
    IAsync.on(Event_MyTimeExtreme_ConnectionLost, this, () => this.abandon('与战斗服务器的连接已断开！'));
    IAsync.on(E_AsyncEvent.H5GameVisibilityState, this, (isSeen) => this.watch(isSeen));
  }

  protected showScore(): void {
    const { score } = ShowTimeExtremeUtils;
    fill(this, { rank_level: rankLevelName(score) });
    initShowRankLevelAndStarLevel(this.need('progress_layout'), score);
    initScoreZoneWordShow(this.need('score_word'), score);
  }

  protected override showWait(): void {
    super.showWait();
    fill(this, { ready_num: `${this.players.length}人已准备` });
  }

  protected override get obstacle(): string | null {
    const { textType, leftTime } = ButtonActiveUtils.getPVPChickenActiveTime();
    // The inherited obstacle goes first. The hours count only when there is none, and a textType
    // of 2 means they are no obstacle.
    return super.obstacle ?? (textType === 2 ? null : `${TimerUtils.getTimeDesc(leftTime, 1)}后开启匹配`);
  }

  /** A room that refuses the player may have filled meanwhile: then all begins anew. */
  protected async match(): Promise<void> {
    let refusal = await this.tryRoom();
    // Null ends the loop, both after a success and after a failure that tryRoom has dealt with
    // itself. Three refusals in a row make two pauses and a single toast, with the words of the
    // last one.
    for (let tries = 1; refusal !== null && tries < JOIN_TRIES; tries++) {
      await pause(this, JOIN_PAUSE_MS);
      refusal = await this.tryRoom();
    }
    if (refusal !== null) SuspendTip.add(`加入房间失败！${refusal}`);
  }

  /** Gives the words of a room that has refused; null when there is nothing to try again. */
  private async tryRoom(): Promise<string | null> {
    // Asked anew on each try, so a retry isn't bound to the room that has just refused.
    const found = await ask('chicken/ChickenStartMatch', {});
    // The window may have been closed during any of the waits here, so destroyed is looked at
    // after each of them, before anything touches the window or the room.
    if (!found || this.destroyed) return null;
    const { serverUrl, roomId, token = '' } = found;
    // A missing token is passed on as empty text, but without address or room there is nothing to
    // join. Abandon returns null, so match doesn't try again.
    if (!serverUrl || !roomId) return this.abandon('参数异常！');
    const client = await ShowTimeExtremeUtils.createSocket(serverUrl);
    if (this.destroyed) return null;
    if (!client) return this.abandon('战斗服务器连接失败！');
    const reply = await client.callApi('JoinRoom', { token, roomId });
    if (this.destroyed) return null;
    // The player becomes ready through the callback, when enter calls it, not by the reply itself.
    // After a refusal the connection is dropped, as the next try makes its own.
    if (reply.isSucc) ShowTimeExtremeUtils.enter(reply.res.roomData, reply.res.logId, () => this.setReady(true));
    else ShowTimeExtremeUtils.disconnect();
    return reply.isSucc ? null : reply.err.message;
  }

  /**
   * Returns null so that tryRoom can give its result on as "nothing to try again".
   */
  private abandon(reason: string): null {
    SuspendTip.add(reason);
    this.setReady(false);
    return null;
  }

  protected readyChanged(): void {
    // Being ready and being connected end together.
    if (!this.inReady) ShowTimeExtremeUtils.disconnect();
  }

  /** A battle that nobody sees stands still: whoever stayed away would outlast those who fight. It ends for him like a broken line. */
  private watch(isSeen: boolean): void {
    // Whatever the news, the earlier timer goes first, so at most one runs: back after 15 seconds,
    // the player keeps the connection.
    this.stopWaiting();
    // The client is looked up when the time is over, so it is the one in use then, if there is
    // one.
    if (!isSeen) this.stopWaiting = platform.after(AWAY_MS, () => ShowTimeExtremeUtils.wsClient?.disconnect());
  }

  private openBattle(): void {
    // The event may come when the player is no longer ready; then no battle opens.
    if (!this.inReady) return;
    // The level of the room decides; the player's own stands in when the room gives none or 0.
    const row = CERunBasic.bigLevel.get(ShowTimeExtremeUtils.roomData?.levelId || ShowTimeExtremeUtils.myRankLevel);
    if (row) WndTimeExtremeBattle.open(assign(this.battleParam(row), { battleConfigId: row.id }));
    else this.abandon('无法找到战斗配置！');
  }

  override destroy(): boolean {
    // Must come before the inherited destroy, while destroyed still tells a first call from a
    // repeated one. The connection is shared, so a second call would cut whichever one is in use
    // by then.
    if (!this.destroyed) ShowTimeExtremeUtils.disconnect();
    return super.destroy();
  }
}

/**
 * Does nothing without a connection; a failure leaves no message.
 */
async function startByDev(): Promise<void> {
  const reply = await ShowTimeExtremeUtils.wsClient?.callApi('StartGameByDev', {});
  if (reply?.isSucc) console.log('start enter time extreme battle!');
}
