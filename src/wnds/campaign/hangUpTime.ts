/*
 * Keeps an idle-time label and its limit tip up to date, once a second for the given box.
 */
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { everySecond } from '../kit/countDown';
import { fill } from '../kit/fill';
/** Fills "time_bg": counts up to the longest idle time that is paid. */
export function showHangUpTime(box: SceneNode): void {
  const show = (): void => {
    const player = MyServer.sdPlayer;
    // Time and limit are both read at each tick, so a changed limit counts at once; the tip shows
    // from the exact limit on.
    const idle = SDBattleLevel.getAllowRecvAfkTime(player);
    fill(box, { hang_up_time: TimerUtils.getTimeDesc(idle, 1), limit_tip: idle >= SDManagePrivilege.getMaxAfkTime(player) });
  };
  everySecond(box, show);
}
