// Balloons to shoot at: each hides a reward, and full lines bring more.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBingoConnect, type CDBingoProgress } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { BingoActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_GamePlayInfo, E_RedPointType, E_ResId, type E_RewardType, E_ServerActivityType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { WndGetReward } from '../../com/WndGetReward';
import { blink, claimState } from '../../kit/claims';
import { addCopy, copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask, claim } from '../../kit/requests';
import { countSeason } from '../../kit/season';
import { skipBox } from '../../kit/skipBox';
import { singly } from '../../kit/unhurried';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { BingoCell, Event_Multiple_Reward } from './BingoCell';
import { board, currentPool, currentTrack, grandPrize } from './rounds';
import { fillHeight, placeOf } from './track';
import { WndGameBingoRewardInfo } from './WndGameBingoRewardInfo';
import { WndGameBingoTask } from './WndGameBingoTask';

/**
 * Cells on one side of the board: 5 * 5 makes the numbers 1 to 25, and the nodes row_1 to row_5
 * have to match.
 */
const SIDE = 5;
const MANY = 5;
/** Colour of the balloons in each row, from the top one. */
const COLOURS = [0, 1, 0, 2, 0];
/**
 * Both delays count from the reply to a shot: the doubled cells are marked after 300 ms, and the
 * pop-up with the rewards follows at 600 ms, 300 ms behind them.
 */
const DOUBLE_MS = 300;
const REWARD_MS = 600;

/**
 * Two paths run side by side here. The record in BingoActivity drives all that is drawn, through
 * showBoard(); the reply to a shot only feeds the marks and the pop-up. A shot therefore never
 * opens a cell by itself.
 */
export class WndGameBingo extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * Indexed by the number of the cell, 1 to 25; index 0 stays empty.
   */
  private readonly cells: BingoCell[] = [];
  /**
   * Stands in until initPrefabUI() puts the function of the skip box here.
   */
  private skips = (): boolean => false;

  override init(): void {
    this.loadUIPrefab('ui/activity/game_bingo');
  }

  override initPrefabUI(): void {
    // Arrows are dear.
    const isSingle = singly();
    // Both shoot buttons ask the same guard before they call shoot(), so a single shot and a
    // volley hold each other back, too.
    fill(this, {
      btn_back: () => this.close(),
      btn_info: () => WndComPlayInfo.open(E_GamePlayInfo.GmeBingo),
      btn_odds: () => WndGameBingoRewardInfo.open(),
      btn_task: () => WndGameBingoTask.open(),
      btn_shoot_1: () => isSingle() && this.shoot(1),
      btn_shoot_5: () => isSingle() && this.shoot(MANY),
    });
    this.skips = skipBox(this.need('skip_bg'), this.need('skip_tick'), seenMarks.skipBingo);
    RedPointUtils.setRedPoint(this.need('btn_task'), [[E_RedPointType.GameBingoTask]]);
    countSeason(this, E_ServerActivityType.Bingo, { over: '活动已结束' });
    // The cells have to exist before the first showBoard(), which calls show() on all 25 of them.
    for (let number = 1; number <= SIDE * SIDE; number++) this.cells[number] = this.makeCell(number);
    // What was hit before stands open from the beginning.
    this.showBoard(true);
    // Cells opened by the call above are in the state 'open' by now, so updates redraw them
    // without a burst whatever skips() says. Only new hits depend on the box.
    follow(this.need('board'), () => this.showBoard(this.skips()), BingoActivity.TOTAL_EVENT_ID);
    follow(
      this.need('arrow_box'),
      () => fill(this, { arrow_num: SDRes.getResNum(MyServer.sdPlayer, E_ResId.BingoGameArrow) }),
      E_AsyncEvent.PlayerResUpdate,
    );
  }

  /** Numbers run from the lower left corner, row by row; the first row of the layout is the top one. */
  private makeCell(number: number): BingoCell {
    // Number 1 gives 4 - 0 = 4 and lands in row_5; number 7 gives 4 - 1 = 3, row_4; number 25
    // gives 4 - 4 = 0, row_1.
    const row = SIDE - 1 - Math.floor((number - 1) / SIDE);
    const node = NodeUtils.instantiate(this.need('bingo_cell'));
    node.active = true;
    // Children are appended in the order of their numbers, so the loop that makes the cells has to
    // count upwards.
    this.need(`row_${row + 1}`).addChild(node);
    return new BingoCell(node, number, COLOURS[row]);
  }

  /**
   * Draws the whole window from the record: the cells first, then the lines and the track that
   * depend on them, and the grand prize of the round.
   */
  private showBoard(skip: boolean): void {
    for (let number = 1; number <= SIDE * SIDE; number++) this.cells[number].show(board().getCell(number), skip);
    this.showLines();
    this.showTrack();
    const grand = grandPrize(currentPool().filter(({ shopProbability }) => shopProbability > 0));
    // A round without a grand prize on offer leaves the item as it was.
    if (!grand) return;
    const item = GameItemUtils.setRewardItemDef(this.need('grand_prize'));
    GameItemUtils.showAllForRewardType(item, grand.rewardId, grand.rewardNum, grand.rewardType, false, true, grand.rewardStar);
  }

  // ---- lines ----

  private showLines(): void {
    for (const { id, rewardType, rewardItem, rewardNum } of CDBingoConnect.dataMap.getValues()) {
      // Whether a line is full is decided by SDActivity, the same check that the badge uses; the
      // log only tells whether its reward was taken.
      const isFull = SDActivity.isCanRecvBingoLineReward(MyServer.sdPlayer, id);
      const take = (): unknown => claim('activity/bingo/BingoRecvLineReward', { id });
      showPrize(this.need(`line_${id}`), [rewardType, rewardItem, rewardNum], isFull, board().getLineRewardLog(id) > 0, take);
    }
  }

  private showTrack(): void {
    const steps = currentTrack(MyServer.sdPlayer);
    const lines = SDActivity.getBingoLineCount(MyServer.sdPlayer);
    const track = this.need('track');
    const template = this.need('track_item');
    const { height } = track;
    copies(track, template, steps, (cell, step: CDBingoProgress, i) => {
      const { id, progress, rewardType, rewardItem, rewardNum } = step;
      // placeOf() measures from the foot, while y counts from the middle of the track. With a
      // height of 600, items of 60 and 4 steps the gap is (600 - 210) / 4 = 97.5; the first reward
      // stands at 30 + 97.5 = 127.5, so y is -172.5, and the last one at 600, so y is 300.
      cell.y = placeOf(i, steps.length, height, template.height) - height / 2;
      fill(cell, { step_word: `${progress}条` });
      const take = (): unknown => claim('activity/bingo/BingoRecvProgressReward', { id });
      // Of the reward lists of a step just the first entry is shown; the claim goes by id and
      // names no reward.
      showPrize(cell, [rewardType[0], rewardItem[0], rewardNum[0]], lines >= progress, board().getProgressRewardLog(id) > 0, take);
    });
    const reached = steps.map(({ progress }) => progress);
    // The bar uses the same height and item size as the rewards, or it would miss them. On that
    // track of 600 with steps at 2, 4, 6 and 8 lines, 3 lines fill it to 206.25, halfway up the
    // gap between the first two rewards.
    this.need('track_fill').height = fillHeight(reached, lines, height, template.height);
  }

  // ---- shooting ----

  /** The board follows the record; the reply tells which hits were doubled. */
  async shoot(shootCount: number): Promise<void> {
    // With all 25 cells hit nothing is sent; the player is told to collect the rewards first.
    if (board().cell.size() >= SIDE * SIDE) {
      SuspendTip.add('本轮射击已结束，请领取奖励。');
      return;
    }
    // Played before the request, so the sound doesn't wait for the reply.
    AudioMgr.playEffect(shootCount === 1 ? 'shoot_1' : 'shoot_2');
    const res = await ask('activity/bingo/BingoShoot', { shootCount });
    // The window may have been closed during the wait, and then there is nothing left to mark or
    // to time.
    if (!res || this.destroyed) return;
    const doubled = res.shootResult.filter(({ isDouble }) => isDouble);
    // The cells listen for this event themselves; those that were not doubled ignore it.
    ITimer.once(DOUBLE_MS, this, () => {
      for (const { number } of doubled) IAsync.dispatch(Event_Multiple_Reward, number);
    });
    ITimer.once(REWARD_MS, this, () => {
      WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res });
      // Has to come after the pop-up was asked for, since markDouble() looks for its window. After
      // a volley the pop-up gets no mark, even if something was doubled.
      if (shootCount === 1 && doubled.length) this.markDouble();
    });
  }

  /** On the one reward of the pop-up, as soon as that has its layout. */
  private markDouble(): void {
    // Runs once a frame and stops itself. As long as the pop-up exists without its nodes it tries
    // again; if there is no pop-up at all, it gives up at once.
    const mark = (): void => {
      const wnd = WndMgr.getWindowsByClass(WndGetReward);
      if (wnd && !wnd.prefabUINodeLoaded) return;
      // Cleared before the search for the cell, so the loop ends even if no reward_cell is found.
      // It has to be the same function that was given to frameLoop().
      ITimer.clear(this, mark);
      const cell = wnd && NodeUtils.getChildByName(wnd.need('scroll_view_root'), 'reward_cell');
      if (!cell) return;
      addCopy(cell, this.need('double_flag'), 99);
    };
    ITimer.frameLoop(1, this, mark);
  }
}

/** A reward for lines: "item", "mark_done" and "can_get_reward". */
function showPrize(
  cell: SceneNode,
  [kind, id, count]: readonly [E_RewardType, number, number],
  isReached: boolean,
  isTaken: boolean,
  take: () => unknown,
): void {
  const state = claimState(isReached, isTaken);
  const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'item'));
  GameItemUtils.showAllForRewardType(item, id, count, kind, state !== 'locked');
  // The state is fixed when the cell is drawn, so after a claim the handler changes with the next
  // showBoard().
  fill(cell, { mark_done: isTaken, '': () => state === 'ready' && take() });
  blink(NodeUtils.need(cell, 'can_get_reward'), state === 'ready');
}
