// A part of what the player spends is put aside, and comes back at the end of the season.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDConstant } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { PiggyBank } from '../../../data/struct';
import { E_GamePlayInfo } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { seenMarks } from '../../utils/seenMarks';

/** Row of the first season's capacities. */
const CAPACITIES = 4800;

/** "2天5小时" as long as a day and an hour are left. */
export function clearText(left: number): string {
  // Under 25 hours the text comes from `getTimeDesc`, because the form below would show 0 days or
  // 0 hours; 24 and a half hours would read as one day and 0 hours. Times that have run out go
  // this way too.
  if (left < E_Timer.Day + E_Timer.Hour) return TimerUtils.getTimeDesc(left, 5);
  // 53 hours give 2 whole days and 5 hours from the remainder. Minutes are dropped.
  return `${Math.floor(left / E_Timer.Day)}天${Math.floor((left % E_Timer.Day) / E_Timer.Hour)}小时`;
}

export class WndPiggyBank extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/wnd_piggy_bank');
  }

  override initPrefabUI(): void {
    // The button's handler keeps this object and reads `isRecv` from it at the moment of the tap.
    const bank = MyServer.sdPlayer.activityMgr.piggyBank;
    const rate = StringUtils.toFixedWithoutEndZero(100 * CommonConstant.saveInPiggyBankRate);
    closable(this);
    // Opening the window counts as today's visit, which is what the rule for PiggyBankDayOnce asks
    // about.
    seenMarks.piggyBank.visit();
    fill(this, {
      btn_info: () => WndComPlayInfo.open(E_GamePlayInfo.PiggyBank),
      rate_word: `消耗的金币、格斗书、电池的${rate}%会存储在银行中，倒计时结束后可免费领取`,
      // The handler is given once here. `showState` later passes a mere boolean under the same
      // name, to show or hide the button.
      btn_get: () => (bank.isRecv ? SuspendTip.add('奖励领取过了！') : claim('activity/RecvPiggyBankReward', {})),
    });
    // The texts and the moment when taking becomes possible depend on the clock, which sends no
    // event, so the state is also drawn every second.
    ITimer.loop(E_Timer.Second, this, this.showState);
    // `showState` returns false once it has closed the window, and the rows are then left alone.
    follow(this.need('content'), () => this.showState() && this.showRows(), PiggyBank.TOTAL_EVENT_ID);
  }

  /** Over for the player some weeks after his first day: then it closes. */
  private showState(): boolean {
    const { sdPlayer } = MyServer;
    if (SDPlayer.getCreateDays(sdPlayer) >= CommonConstant.piggyBankTotalDays) {
      SuspendTip.add('活动已过期！');
      this.close();
      return false;
    }
    const { finishTime, isRecv } = sdPlayer.activityMgr.piggyBank;
    const left = finishTime - ITimer.getServerTime();
    // Taking starts a day before `finishTime`, the same limit as in the badge rule. With 30 hours
    // left the layer counts down the 6 hours until then; with 20 left the button stands in its
    // place. `clear_word` counts to `finishTime` itself in both cases.
    const canTake = left <= E_Timer.Day;
    this.need('btn_get').gray = isRecv;
    fill(this, {
      btn_get: canTake,
      get_reward_layer: !canTake,
      'get_reward_layer/word': TimerUtils.getTimeDesc(left - E_Timer.Day, 5),
      clear_word: clearText(left),
    });
    return true;
  }

  /** The rows are named by what they save. */
  private showRows(): void {
    const { sdPlayer } = MyServer;
    // The season is added to 4800 to find its row. Without such a row the list is empty, and the
    // loop below skips every child.
    const capacities = CDConstant.getData(CAPACITIES + SDActivity.getPiggyBankSeason(sdPlayer))?.paramArr ?? [];
    // Two things in the prefab matter here: a child's position picks its capacity, and its name,
    // read as a number, picks the saved amount. Moving or renaming a child changes what it shows.
    for (const [i, row] of this.need('content').children.entries()) {
      const capacity = capacities[i];
      // Also keeps a capacity of 0 away from the division below.
      if (!capacity) continue;
      const saved = Math.min(capacity, sdPlayer.activityMgr.piggyBank.getResMap(Number(row.name)));
      const mask = NodeUtils.need(row, 'mask');
      // The mask covers the saved share of its parent's height: 300 of 1200 in a parent 400 high
      // gives 100. `saved` was capped before, so the mask can't grow past its parent.
      mask.height = ((mask.parent?.height ?? 0) * saved) / capacity;
      // Comes after the new height, since the label sits at the mask's moving edge.
      NodeUtils.need(row, 'now_info').y = mask.y + mask.height;
      fill(row, { reward_word: StringUtils.getBigNumberShow(capacity), cur_word: StringUtils.getBigNumberShow(saved) });
    }
  }
}
