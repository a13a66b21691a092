/** How dates follow each other in the game world, and what the weather becomes. */
import { MathUtils } from '../../api/math/MathUtils';
import { CDDate, CDWeather } from '../../data/excel';

export class SDEnv {
  /** The first date comes after the last one, and after an unknown one. */
  static getNextDateId(dateId: number): number {
    const dates = CDDate.dataMap.getKeys();
    return dates[dates.indexOf(dateId) + 1] ?? dates[0];
  }

  /** 0 when there is no weather to choose from. */
  static getWeatherIdByWeight(): number {
    const { dataMap } = CDWeather;
    return (
      MathUtils.getRandomKeyByWeight(
        dataMap.getKeys(),
        dataMap.getValues().map(({ weights }) => weights),
      ) ?? 0
    );
  }
}
