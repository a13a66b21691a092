/*
 * Puts the running time to the next online reward on the button's label. Each finished countdown
 * picks the following tier, and NEW_DAY starts the choice afresh.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDOnlineReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { follow, NEW_DAY } from '../../kit/follow';

/** Counts down to the next reward for the time that the player spends in the game today. */
export function showNextTier(button: SceneNode): void {
  const label = NodeUtils.need(button, 'count_down');
  follow(label, () => countToTier(label), NEW_DAY);
}

function countToTier(label: SceneNode): void {
  const { loginTime, todayGameTime } = MyServer.sdPlayer.playerInfo;
  // Earlier play today moves the start back: login at minute 1000 with 20 minutes played gives
  // 980, so a 30-minute tier falls at 1010. The find takes the first later time in table order, so
  // rows must ascend by onlineTime.
  const begin = loginTime - todayGameTime;
  const next = CDOnlineReward.dataMap
    .getValues()
    .map(({ onlineTime }) => begin + onlineTime * E_Timer.Minute)
    .find((time) => time > ITimer.getServerTime());
  fill(label, { '': !!next });
  if (next) countDown(label, next, { text: (ms) => TimerUtils.getTimeDesc(ms, 1), done: () => countToTier(label) });
}
