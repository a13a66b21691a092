// A customer has come closer: his level rises before the player's eyes, and with it what he can do.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Button } from '../../api/nodes/button/Button';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDCustomer } from '../../data/excel';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { turn } from '../kit/motions';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { WndUtils } from '../utils/WndUtils';
import { closenessAt, customerSkills, showCloseness } from './closeness';

const TURN_SECONDS = 3.618;
const PATIENCE_MS = 1000;

export const countSeconds = (gain: number): number => Math.min(Math.max(gain / 12, 0.618), 3);

export class WndGetRewardIntimate extends PrefabUIWnd {
  playComplete = false;
  private customerId = 0;
  private changeNum = 0;
  private totalNum = 0;

  override init(customerId: number, changeNum: number, totalNum: number): void {
    Object.assign(this, { customerId, changeNum, totalNum });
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
    Button.addDefaultListener(this.need('bg'), close, 'none');
    const box = this.need('favor_box');
    let isArmed = true;
    const draw = (): void => {
      const share = Math.min((ITimer.getFrameTime() - opened) / E_Timer.Second / countSeconds(changeNum), 1);
      const value = totalNum - changeNum * (1 - share);
      const now = closenessAt(customerId, Math.floor(value));
      showCloseness(box, customerId, Math.floor(value));
      copies(this.need('skill_list'), this.need('skill'), customerSkills(customerId, Math.floor(value)), (row, { icon, text }) =>
        fill(row, { icon, text: `<color=#512811>${text}</color>` }),
      );
      const isNew = !!now && value - now.row.exp <= 1;
      if (isNew && isArmed) AudioMgr.playEffect('customer_favorability_up');
      isArmed = !isNew;
      this.playComplete = share === 1;
      if (this.playComplete) ITimer.clear(box, draw);
    };
    ITimer.frameLoop(1, box, draw);
    draw();
  }
}

WndMgr.register(WndGetRewardIntimate, E_WndPriority.Normal);
