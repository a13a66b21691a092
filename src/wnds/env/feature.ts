/*
 * Puts the start of date, mood, weather and online time into the login steps, and lets the
 * business code ask for the current state by number.
 */
import { enterSteps } from '../../game/loginSteps';
import { businessHooks } from '../business/data/businessHooks';
import { MyGameDate } from './MyGameDate';
import { MyGameMood } from './MyGameMood';
import { MyGameTime } from './MyGameTime';
import { Weather } from './Weather';
import { worldStates } from './worldStates';

enterSteps.fill('MyGameDate.init', MyGameDate.init);
enterSteps.fill('MyGameMood.init', MyGameMood.init);
enterSteps.fill('Weather.init', Weather.init);
enterSteps.fill('MyGameTime.init', MyGameTime.init);
businessHooks.getEnvironment = (kind) => {
  const { time, weather, mood } = worldStates();
  // 1 is time, 2 weather and 3 mood; 0 and unknown kinds give 0.
  return [0, time, weather, mood][kind] ?? 0;
};
