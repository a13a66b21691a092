// How long the player has been here today.
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { ONLINE_MINUTE } from '../kit/follow';

export class MyGameTime {
  /** In milliseconds. */
  static todayOnlineTime = 0;

  static init(): void {
    // The record is read again on every tick below, so login data that arrives later counts at
    // once.
    const { playerInfo } = MyServer.sdPlayer;
    MyGameTime.todayOnlineTime = playerInfo.todayGameTime;
    let minutes = SDPlayer.getTodayOnlineTime(MyServer.sdPlayer);
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      const { todayGameTime, loginTime } = MyServer.sdPlayer.playerInfo;
      // Time stored before this login plus the time since: 600000 ms stored and a login 30000 ms
      // ago give 630000.
      MyGameTime.todayOnlineTime = todayGameTime + ITimer.getClientTime() - loginTime;
      const now = SDPlayer.getTodayOnlineTime(MyServer.sdPlayer);
      // Any difference counts, so a count that falls back to a lower value is announced too.
      if (now !== minutes) IAsync.dispatch(ONLINE_MINUTE);
      minutes = now;
    });
  }
}
