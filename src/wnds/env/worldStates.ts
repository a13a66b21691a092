// The strip that shows how the game world is just now: date, time of day, weather and mood.
import { IAsync } from '../../api/event/IAsync';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { MyGameDate } from './MyGameDate';
import { MyGameMood } from './MyGameMood';
import { Weather } from './Weather';

export interface WorldStates {
  readonly date: number;
  /** 1 day, 2 night. */
  readonly time: number;
  readonly weather: number;
  readonly mood: number;
}

/** As they run now; the player's record only knows how it was when the server last wrote it. */
export const worldStates = (): WorldStates => ({
  date: MyGameDate.dateId,
  time: MyGameDate.dayOrNight,
  weather: Weather.weatherId,
  mood: MyGameMood.curMoodId,
});

export function showStates(row: SceneNode, states: WorldStates): void {
  for (const [name, id] of Object.entries(states)) fill(row, { [`${name}?`]: id > 0 ? [true, GameIconUtils.getStateSprUrl(id)] : false });
}

/** Fills the row's icons and calls `changed`, now and whenever the world changes. */
export function showWorld(row: SceneNode, changed: (states: WorldStates) => unknown = () => {}): void {
  const show = (): void => {
    const states = worldStates();
    showStates(row, states);
    changed(states);
  };
  const { UpdateDate, UpdateTime, UpdateWeather, UpdateMood } = E_AsyncEvent;
  for (const event of [UpdateDate, UpdateTime, UpdateWeather, UpdateMood]) IAsync.on(event, row, show);
  show();
}
