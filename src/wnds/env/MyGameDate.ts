// The date of the game world with its day and night. The server tells at login how far it is; from then on it runs here.
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDDate } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent } from '../../shared/enums';
import { SDEnv } from '../../shared/server_data/SDEnv';

export const [DAY, NIGHT] = [1, 2];

const lengths = (dateId: number): { daytime: number; night: number } | null => {
  const row = CDDate.getData(dateId);
  return row && { daytime: row.daytime * E_Timer.Minute, night: row.night * E_Timer.Minute };
};

export class MyGameDate {
  static dayOrNight = DAY;
  static dateId = 0;

  static init(): void {
    const { envMgr } = MyServer.sdPlayer;
    MyGameDate.dayOrNight = DAY;
    MyGameDate.dateId = envMgr?.dateId ?? 0;
    if (!envMgr || MyServer.UnUseServer) return;
    let length = lengths(envMgr.dateId);
    if (!length) {
      ApiUtils.logError(`no date ${envMgr.dateId}`);
      return;
    }
    let passed = envMgr.dateUseTime;
    // Apart from what is published, which the tutorial may turn to night.
    let phase = DAY;
    const turnTo = (next: number): void => {
      phase = MyGameDate.dayOrNight = next;
      IAsync.dispatch(E_AsyncEvent.UpdateTime, next);
    };
    // By ticks and not by the clock: the world stands still while nobody looks at it.
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      if (!length) return;
      passed += E_Timer.Second;
      const now = passed < length.daytime ? DAY : NIGHT;
      if (now !== phase) turnTo(now);
      if (passed < length.daytime + length.night) return;
      const next = SDEnv.getNextDateId(MyGameDate.dateId);
      void MyServer.deliver('env/UpdateDate', { dateId: next });
      MyGameDate.dateId = next;
      length = lengths(next);
      passed = 0;
      IAsync.dispatch(E_AsyncEvent.UpdateDate, next);
    });
  }

  /** The tutorial needs a night now. It lasts until the date's own time of day changes. */
  static turnToNight(): void {
    const { envMgr } = MyServer.sdPlayer;
    envMgr.dateUseTime += lengths(envMgr.dateId)?.daytime ?? 0;
    MyGameDate.dayOrNight = NIGHT;
    IAsync.dispatch(E_AsyncEvent.UpdateTime, NIGHT);
  }
}
