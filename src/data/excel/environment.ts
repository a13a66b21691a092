/** Days, weather and moods of the game world. Their ids, and 1 for day and 2 for night, form one space. Times are in minutes. */
import { string, table, u16, u32 } from '../table';

export class CDDate extends table('Date', {
  id: u32,
  week: string,
  daytime: u16,
  night: u16,
}) {}

/** Moods by the number of customers. The first row that is reached holds, so the highest number comes first. */
export class CDFeeling extends table('Feeling', {
  id: u32,
  typeName: string,
  customerCount: u16, // from here on
  tips: string,
}) {}

export class CDWeather extends table('Weather', {
  id: u32,
  typeName: string,
  duration: u16,
  weights: u16, // of the draw
  tips: string,
}) {}
