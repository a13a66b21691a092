/*
 * Lists the weekdays, the moods of the hall by number of customers, and the kinds of weather with
 * their duration and weight.
 */
import { CDDate, CDFeeling, CDWeather } from '../../src/data/excel';
import { E_FeelingType, E_WeatherType, E_Weekday } from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';

const { Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday } = E_Weekday;
const DAYS: [id: E_Weekday, week: string][] = [
  [Monday, '周一'],
  [Tuesday, '周二'],
  [Wednesday, '周三'],
  [Thursday, '周四'],
  [Friday, '周五'],
  [Saturday, '周六'],
  [Sunday, '周日'],
];

/**
 * Day and night make 24 together, 16 and 8. The weather weights add up to 100, so Sunny with 40
 * stands for 40 percent; changing one shifts the share of the others.
 */
export default [
  rows(
    CDDate,
    DAYS.map(([id, week]) => ({ id, week, daytime: 16, night: 8 })),
  ),
  rows(
    CDFeeling,
    [
      { id: E_FeelingType.Happy, typeName: '热闹', customerCount: 30, tips: '武馆里人声鼎沸，大家都干劲十足！' },
      { id: E_FeelingType.Peaceful, typeName: '平静', customerCount: 10, tips: '客人们不紧不慢地练着。' },
      { id: E_FeelingType.Sad, typeName: '冷清', customerCount: 0, tips: '馆里有点冷清，出门招揽客人吧。' },
    ],
    {
      needs: [E_FeelingType.Sad],
      // A mood with a lower id must ask for strictly more customers than those after it, as 30, 10
      // and 0 do. Raising the second to 30 would be reported, since equal counts are refused too.
      check: ({ id, customerCount }, all) =>
        all.some((row) => row.id < id && row.customerCount <= customerCount) && 'hides behind the moods before it',
    },
  ),
  rows(CDWeather, [
    { id: E_WeatherType.Sunny, typeName: '晴天', duration: 30, weights: 40, tips: '阳光正好，适合出门锻炼。' },
    { id: E_WeatherType.Rainy, typeName: '下雨', duration: 15, weights: 15, tips: '下雨了，客人们都躲进了武馆。' },
    { id: E_WeatherType.Cloudy, typeName: '多云', duration: 20, weights: 20, tips: '云来了，正好不晒。' },
    { id: E_WeatherType.Storm, typeName: '暴雨', duration: 10, weights: 5, tips: '打雷了，注意别在户外举铁。' },
    { id: E_WeatherType.Windy, typeName: '大风', duration: 15, weights: 10, tips: '起风了，跑步要顶着风。' },
    { id: E_WeatherType.Snowy, typeName: '下雪', duration: 15, weights: 10, tips: '下雪了，打一套拳暖暖身子。' },
  ]),
];
