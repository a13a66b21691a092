// The weather of the game world. One follows the other by chance; the same may come again.
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDWeather } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent } from '../../shared/enums';
import { SDEnv } from '../../shared/server_data/SDEnv';

/**
 * A weather without a row lasts 0 ms and gives way at the next check.
 */
const durationOf = (weatherId: number): number => (CDWeather.getData(weatherId)?.duration ?? 0) * E_Timer.Minute;

export class Weather {
  static weatherId = 0;

  static init(): void {
    const { envMgr } = MyServer.sdPlayer;
    Weather.weatherId = 0;
    // Without an environment record or a server the weather stays 0 and no timer starts.
    if (!envMgr || MyServer.UnUseServer) return;
    Weather.weatherId = envMgr.weatherId;
    // Time already used is taken off: 10 minutes of duration with 4 used leave 6.
    let end = ITimer.getFrameTime() + durationOf(envMgr.weatherId) - envMgr.weatherUseTime;
    const change = (): void => {
      if (ITimer.getFrameTime() < end) return;
      const weatherId = SDEnv.getWeatherIdByWeight();
      if (!weatherId) {
        // The loop is cleared as well, or this error would be logged every second.
        ApiUtils.logError('no weather to choose from');
        ITimer.clear(WndMgr.gameRunNode, change);
        return;
      }
      void MyServer.deliver('env/UpdateWeather', { weatherId });
      // Set before the dispatch, because listeners read the weather from here through
      // worldStates().
      Weather.weatherId = weatherId;
      // Counted from now and not from the old end, so a late check doesn't shorten the new
      // weather.
      end = ITimer.getFrameTime() + durationOf(weatherId);
      IAsync.dispatch(E_AsyncEvent.UpdateWeather, weatherId);
    };
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, change);
  }
}
