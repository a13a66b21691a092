// How long the player has been here today.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';

export class MyGameTime {
  /** In milliseconds. */
  static todayOnlineTime = 0;

  static init(): void {
    const { playerInfo } = MyServer.sdPlayer;
    MyGameTime.todayOnlineTime = playerInfo.todayGameTime;
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      const { todayGameTime, loginTime } = MyServer.sdPlayer.playerInfo;
      MyGameTime.todayOnlineTime = todayGameTime + ITimer.getClientTime() - loginTime;
    });
  }
}
