// The client runs the game world and tells what it has come to.
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDDate, CDFeeling, CDWeather } from '../../src/data/excel';
import { E_MsgCode } from '../../src/shared/enums';
import { serve } from '../serve';

const { Success, ParamError } = E_MsgCode;

// The three handlers work alike: the client names an id, which must have a row in its table, and
// the moment of the change is taken from the server's clock.
serve('env/UpdateDate', ({ envMgr }, { dateId }) => {
  if (!CDDate.getData(dateId)) return ParamError;
  // The three values belong together. Without the 0, time used up under the previous date would
  // count for the new one.
  assign(envMgr, { dateId, dateUseTime: 0, dateUpdateTime: ITimer.getServerTime() });
  return Success;
});

serve('env/UpdateWeather', ({ envMgr }, { weatherId }) => {
  if (!CDWeather.getData(weatherId)) return ParamError;
  assign(envMgr, { weatherId, weatherUseTime: 0, weatherUpdateTime: ITimer.getServerTime() });
  return Success;
});

serve('env/UpdateFeeling', ({ envMgr }, { feelingId }) => {
  if (!CDFeeling.getData(feelingId)) return ParamError;
  assign(envMgr, { feelingId, feelingUseTime: 0, feelingUpdateTime: ITimer.getServerTime() });
  return Success;
});
