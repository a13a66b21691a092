// What the right choice of shops has brought beyond their usual income.
import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { GameReward } from '../../data/struct';
import { E_AsyncEvent } from '../../shared/enums';
import { closable } from '../kit/closable';
import { everySecond } from '../kit/countDown';
import { fill, orHide } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { effectTime, manageOf, namesOf, rightPicks } from './management';

/**
 * Shows a reward that was found and lets the player claim it. The list passed in is for display:
 * the claim request carries no amounts.
 */
export class WndExtraProfit extends PrefabUIWnd {
  override init(found: GameReward): void {
    // The bag belongs to whoever has searched it.
    const rewards = rewardsOf([...found.getResKeys()], [...found.getResValues()]);
    this.loadUIPrefab('ui/street/street_extra_profit', () => {
      closable(this);
      // Since midnight other shops are right, and what yesterday's have brought still waits.
      const where = namesOf(rightPicks()).join('、') || '街区';
      fill(this, { information_text: `由于馆长经营有方，这段时间${where}的收入大幅度增加了！` });
      showRewards(this.need('reward_list'), rewards);
      const label = this.need('countdown_text');
      const draw = (): void => {
        // Null means there is no time to show, which hides the title and the countdown together.
        const time = effectTime();
        fill(this, { time_title: time !== null, countdown_text: orHide(time === null ? null : TimerUtils.getTimeDesc(time, 1)) });
        // Checked after the fill, so the last state is still drawn before the ticking stops. The
        // timer is cleared by label and function, so `draw` must be the same function that
        // everySecond was given.
        if (ITimer.getServerTime() >= manageOf().maxEffectiveTime) ITimer.clear(label, draw);
      };
      everySecond(label, draw);
      this.click('btn_get_reward', async () => {
        // A failed claim leaves the window open, so the button can be tried again. The event goes
        // out only after a successful one.
        if (!(await claim('business/street_manager/RecvStreetMgrReward', {}))) return;
        this.close();
        IAsync.dispatch(E_AsyncEvent.GetStreetBusinessAward);
      });
    });
  }
}
