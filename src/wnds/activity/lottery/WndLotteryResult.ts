// Who has won with which line.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDLuckyFishLexicon } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_GamePlayInfo, E_RedPointType } from '../../../shared/enums';
import { CELuckyFishBasic } from '../../../shared/excel_extend/activity';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { showPerson } from '../../kit/person';
import { lookUp } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { lotterySeq } from './lotteryMarks';
import { WndLotteryPoem } from './WndLotteryPoem';

type Winners = GameReply<'activity/GetLuckyFishResult'>['winningList'];

export class WndLotteryResult extends PrefabUIWnd {
  private drawn: readonly number[] = [];
  private winners: Winners = [];

  /** Notes the drawn numbers, too: badges tell whether the player's are among them. */
  static async reqToOpen(): Promise<void> {
    // Without a reply nothing is noted and no window opens, so the badges keep their earlier
    // state.
    const reply = await lookUp('activity/GetLuckyFishResult', { isSearchWinningList: true });
    if (!reply) return;
    // Kept as JSON text for readNumbers, so [3, 17] becomes "[3,17]". Even an empty draw gives
    // "[]", which passes the badge's test for text and then matches no number.
    seenMarks.luckyNumbers.text = JSON.stringify(reply.luckyNumArr);
    WndLotteryResult.open(reply.luckyNumArr, reply.winningList);
  }

  override init(drawn: readonly number[], winners: Winners): void {
    this.drawn = drawn;
    this.winners = winners;
    this.loadUIPrefab('ui/activity/lottery_result');
  }

  override initPrefabUI(): void {
    // Set before the badges below are attached, since hasWonLottery asks for this mark to equal
    // the current season. The same mark turns off the badge for an unseen result.
    seenMarks.lotteryResult.value = lotterySeq();
    // Sorting works in place, so it is done on a copy and the array passed to init keeps its
    // order. Higher levels come first: 1, 3, 2 becomes 3, 2, 1.
    const winners = [...this.winners].sort((a, b) => b.level - a.level);
    // Start of the server's current day plus one day. Opened at 15:00, the window counts down nine
    // hours and then closes itself.
    const tomorrow = TimerUtils.getDayZeroTime(ITimer.getServerTime()) + E_Timer.Day;
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    fill(this, {
      btn_info: () => WndComPlayInfo.open(E_GamePlayInfo.Lottery),
      btn_poem: () => WndLotteryPoem.open(this.drawn),
    });
    RedPointUtils.setRedPoint(this.need('btn_poem'), [[E_RedPointType.LotteryLuckyMan], [E_RedPointType.LotteryGetNewPoem]]);
    countDown(this.need('show_time'), tomorrow, { done: () => this.close() });
    rows(this, 'scroll_view_root', 'winner_item', () => winners, showWinner, { cellDy: 8, panel: 'main_box' });
  }
}

/**
 * Fills one row of the list. A number without a lexicon row counts as level 1 with an empty line,
 * and a level without a prize in this season shows no icon and "x0". Only the first reward of a
 * prize is displayed. Of the three plates the one matching the level is on: level 2 gives plate_1
 * off, plate_2 on and plate_3 off.
 */
function showWinner(cell: SceneNode, { luckyNum, player }: Winners[number]): void {
  const line = CDLuckyFishLexicon.getData(luckyNum);
  const level = line?.level ?? 1;
  const prize = CELuckyFishBasic.levelMap.get(MyServer.sdPlayer.activityMgr.luckyFishActivity.id)?.get(level);
  showPerson(cell, player);
  fill(cell, {
    line: line?.text ?? '',
    prize_icon: prize ? GameIconUtils.getResIcon(prize.rewardType[0], prize.rewardItem[0]) : null,
    prize_num: `x${prize?.rewardNum[0] ?? 0}`,
    ...Object.fromEntries([1, 2, 3].map((one) => [`plate_${one}`, one === level])),
  });
}
