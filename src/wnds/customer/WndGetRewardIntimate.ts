// A customer has come closer: his level rises before the player's eyes, and with it what he can do.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDCustomer, type CDCustomerLevel } from '../../data/excel';
import { RichText } from '../../engine';
import { CECustomerLevel } from '../../shared/excel_extend/customer';
import { tapAnywhere } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { turn } from '../kit/motions';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { WndUtils } from '../utils/WndUtils';
import { customerSkills, showCloseness, showSkill } from './closeness';

const TURN_SECONDS = 3.618;
const PATIENCE_MS = 1000;
const TEXT_MARGIN = 6;

/**
 * Seconds for counting up a gain, about 12 points per second within limits: 24 takes 2, while 6 is
 * raised to 0.618 and 60 is cut to 3.
 */
export const countSeconds = (gain: number): number => MathUtils.clamp(gain / 12, 0.618, 3);

export class WndGetRewardIntimate extends PrefabUIWnd {
  /**
   * True once the count has reached totalNum; from then on a tap closes without waiting for
   * PATIENCE_MS.
   */
  playComplete = false;
  private customerId = 0;
  private changeNum = 0;
  private totalNum = 0;

  override init(customerId: number, changeNum: number, totalNum: number): void {
    this.customerId = customerId;
    this.changeNum = changeNum;
    this.totalNum = totalNum;
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/customer/get_reward_intimate');
  }

  override initPrefabUI(): void {
    const { customerId, changeNum, totalNum } = this;
    const star = CDCustomer.getData(customerId)?.starLevel ?? 1;
    fill(this, {
      head: GameIconUtils.getCustomerHeadUrl(customerId),
      head_bg: GameIconUtils.getCustomerHeadQuality(star),
      grade: GameDescUtils.getCustomerLevelDesc(star),
      add_num: `+${changeNum}`,
    });
    this.need('grade').color = GameDescUtils.getCustomerLevelColor(star);
    GameItemUtils.showBlinkStar(this.need('blink_star'), this.need('head_area'));
    turn(this.need('light'), TURN_SECONDS);
    const opened = ITimer.getFrameTime();
    const close = (): void => {
      if (this.playComplete || ITimer.getFrameTime() - opened > PATIENCE_MS) this.close();
    };
    tapAnywhere(this, this.need('bg'), close);
    const box = this.need('favor_box');
    let isArmed = true;
    let shown = -1;
    let reached: CDCustomerLevel | null = null;
    const draw = (): void => {
      const share = Math.min((ITimer.getFrameTime() - opened) / E_Timer.Second / countSeconds(changeNum), 1);
      // Runs from the old favorability to the new: with totalNum 100 and a gain of 24, a share of
      // 0.25 gives 82. At share 1 it is totalNum itself.
      const value = totalNum - changeNum * (1 - share);
      // Lists are rebuilt when the whole number changes, not on each frame; the start value of -1
      // makes the first draw count as a change.
      if (Math.floor(value) !== shown) this.show((shown = Math.floor(value)));
      const row = CECustomerLevel.getCustomerLevel(customerId, shown);
      // A large gain passes several points in one frame.
      const isNew = !!row && (value - row.exp <= 1 || row !== (reached ?? row));
      // Set after isNew has compared the row with that of the frame before. On the first draw
      // there is none, so the row is compared with itself.
      reached = row;
      if (isNew && isArmed) AudioMgr.playEffect('customer_favorability_up');
      // One sound per level: near its start isNew stays true for several frames, such as at 100.2
      // and 100.6 for a level from 100, and the sound is armed again once it turns false.
      isArmed = !isNew;
      this.playComplete = share === 1;
      if (this.playComplete) ITimer.clear(box, draw);
    };
    ITimer.frameLoop(1, box, draw);
    draw();
  }

  private show(favor: number): void {
    const template = this.need('skill');
    showCloseness(this.need('favor_box'), this.customerId, favor);
    copies(this.need('skill_list'), template, customerSkills(this.customerId, favor), (row, skill) => {
      showSkill(row, skill, '<img src=arrow_add/>');
      const words = NodeUtils.need(row, 'text', RichText);
      // The height is read right below, so the text has to be laid out first; a text of 52 in a
      // template of 40 makes a row of 58.
      words.layout();
      row.height = Math.max(template.height, words.node.height + TEXT_MARGIN);
    });
  }
}
