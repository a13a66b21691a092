// What a training device has learned. Its bar stops at the next level, which the window then tells of.

import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { CDSpecialTraining } from '../../data/excel';
import { fill } from '../kit/fill';
import { levelAfter, levelRow, litDevice, recordOf } from './trainings';

const PAUSE_MS = 100;

export class WndTrainingExpAdd extends PrefabUIWnd {
  /**
   * Says that a new level has to be told of; showUpgrade says that this has been done. Together
   * they decide what a tap does.
   */
  private upgrade = false;
  private showUpgrade = false;

  override init(row: CDSpecialTraining, oldExp: number, exp: number): void {
    this.loadUIPrefab('ui/training/training_exp_add', () => this.count(row, oldExp, exp));
  }

  private count(row: CDSpecialTraining, oldExp: number, exp: number): void {
    // The rows themselves are compared below, so a gain within one level leaves upgrade false.
    const [now, reached] = [levelRow(oldExp), levelRow(exp)];
    const next = levelAfter(now);
    const gain = exp - oldExp;
    const start = now?.exp ?? 0;
    const end = next?.exp ?? exp;
    this.upgrade = now !== reached;
    // The first tap skips the bar if a new level is still to be told, and the next one closes.
    // Without a new level, the first tap closes.
    const goOn = (): unknown => (this.upgrade && !this.showUpgrade ? this.tellLevel() : this.close());
    NodeUtils.touchNodesOutside([this.need('box')], this, goOn);
    this.click('btn_close', goOn);
    fill(this, {
      name: row.titleDescription,
      ...litDevice(row),
      str_list: recordOf(row)?.trainingCustomer.specificDeviceId === row.id,
      cur_level: `等级${now?.level ?? 1}`,
      pre_level: `${now?.level ?? 1}级`,
      next_level: `${reached?.level ?? 1}级`,
      add_num: `+${gain}`,
      increase_tip: false,
      tip: false,
    });
    // Ten points take a second, within bounds: a gain of 5 takes 1 second, 20 takes 2 and 50 takes
    // 3.
    const seconds = MathUtils.clamp(gain / 10, 1, 3);
    const opened = ITimer.getFrameTime();
    const box = this.need('progress_list');
    const draw = (): void => {
      const share = Math.min((ITimer.getFrameTime() - opened) / E_Timer.Second / seconds, 1);
      // Cut off at the next level: going from 80 by 40 with the level at 100, the bar stops
      // halfway through its time. If the level began at 50, it started from 30 / 50 = 0.6.
      const value = Math.min(oldExp + gain * share, end);
      fill(box, { progress: (value - start) / (end - start), progress_num: `${Math.floor(value)}/${end}` });
      if (share === 1 || value >= end) ITimer.clear(box, draw);
      // Without a next level, end is the new experience itself, and reaching it is no new level.
      if (!next || value < end) return;
      this.upgrade = true;
      // The pause lets the full bar be seen. If a tap has told the level already, the second call
      // changes nothing.
      ITimer.once(PAUSE_MS, box, () => this.tellLevel());
    };
    // The loop is set up before the first draw, so that a draw which is already at its end can
    // clear it.
    ITimer.frameLoop(1, box, draw);
    draw();
  }

  private tellLevel(): void {
    this.showUpgrade = true;
    fill(this, { increase_tip: true, tip: true, cur_level: false, progress_list: false });
  }
}
