/*
 * Checks the helpers for calendar moments, resets and duration texts. Days, weeks and months
 * follow the game's clock at UTC+8 wherever the device is, while dates shown to the user follow
 * the device's zone. The first group therefore repeats its cases in three zones, set through
 * process.env.TZ. Tables for resets, rounding and the modes of duration texts come after it.
 */
import { afterAll, describe, expect, test } from 'vitest';
import { E_Date } from '../../../src/api/timer/E_Date';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { TimerUtils } from '../../../src/api/timer/TimerUtils';

const zone = process.env.TZ;
afterAll(() => {
  process.env.TZ = zone;
});

/** A moment by the game's clock. */
const at = (text: string): number => Date.parse(`${text}+08:00`);
const wednesday = at('2024-03-06T10:00:00');

// The Etc names carry the reverse sign: Etc/GMT+11 is eleven hours behind UTC and Etc/GMT-14
// fourteen ahead, so the device's date can differ from the game's in either direction.
describe.each(['Etc/GMT+11', 'Etc/GMT-14', 'Asia/Shanghai'])('on a device in %s', (device) => {
  test('days, weeks and months are the game’s', () => {
    process.env.TZ = device;
    expect(TimerUtils.getDayZeroTime(wednesday)).toBe(at('2024-03-06T00:00:00'));
    expect(TimerUtils.getDayZeroTime(String(wednesday))).toBe(at('2024-03-06T00:00:00'));
    expect(TimerUtils.getWeekZeroTime(wednesday)).toBe(at('2024-03-04T00:00:00'));
    // Weeks begin on Monday, so late Sunday the 10th still belongs to the week of the 4th.
    expect(TimerUtils.getWeekZeroTime(at('2024-03-10T23:00:00'))).toBe(at('2024-03-04T00:00:00'));
    // Without a day it is Monday. Wednesday asked for on a Wednesday is the one a week later, and
    // 0, Sunday, closes the next week: the 17th, not the 10th.
    expect([undefined, 3, 0].map((day) => TimerUtils.getNextWeekTime(wednesday, day))).toEqual(
      ['2024-03-11T00:00:00', '2024-03-13T00:00:00', '2024-03-17T00:00:00'].map(at),
    );
    expect(TimerUtils.getNextWeekTime(at('2024-03-10T23:00:00'))).toBe(at('2024-03-11T00:00:00'));
    // The result lies strictly after the given moment, so Monday's midnight leads to the Monday
    // after.
    expect(TimerUtils.getNextWeekTime(at('2024-03-11T00:00:00'))).toBe(at('2024-03-18T00:00:00'));
    expect(TimerUtils.getNextMonthTime(at('2024-12-31T23:59:59'))).toBe(at('2025-01-01T00:00:00'));
    expect(TimerUtils.isSameDay(at('2024-03-06T23:59:59'), undefined, at('2024-03-07T00:00:00'))).toBe(false);
    expect(TimerUtils.getHistoryTimeDesc(wednesday)).toBe('03.06 10:00:00');
  });

  test('texts for the user are the device’s', () => {
    process.env.TZ = device;
    // Parsed and printed in the same zone, so the expected texts hold for each device.
    const local = TimerUtils.changeStrToNumber('2024-03-06 07:08:09');
    const texts = Array.from({ length: 10 }, (_, mode) => TimerUtils.getTimeDate(local, mode, '/'));
    expect(texts).toEqual([
      '2024/03/06 07:08:09',
      '07:08:09',
      '08:09',
      '09',
      '06/07:08:09',
      '03/06 07:08:09',
      '2024/03/06 07:08:09',
      '2024/03/06 07',
      '2024/03/06 07:08',
      '2024/03/06',
    ]);
    expect(TimerUtils.getTimeDateZoneDsc(E_Date.Day, E_Date.Hour, local, '天')).toBe('06天07');
    expect(Date.parse(TimerUtils.toRfc3339(local + 7))).toBe(local + 7);
    expect(TimerUtils.toRfc3339(local + 7)).toMatch(/^2024-03-06T07:08:09\.007[+-]\d\d:\d\d$/);
  });
});

test('daily resets', () => {
  const midnight = at('2024-03-06T00:00:00');
  // Without a delay this midnight's reset is already reached, so the next is a day away; with an
  // hour's delay it is still ahead.
  expect(TimerUtils.getDayDelayUpdateTime(midnight, 0)).toBe(midnight + E_Timer.Day);
  expect(TimerUtils.getDayDelayUpdateTime(midnight, E_Timer.Hour)).toBe(midnight + E_Timer.Hour);
  const five = 5 * E_Timer.Hour;
  expect([five - 1, five, five + E_Timer.Day].map((ms) => TimerUtils.isDailyTrigger(five, midnight, midnight + ms))).toEqual([
    false,
    true,
    true,
  ]);
  expect(TimerUtils.isDailyTrigger(five, midnight + five, midnight + five + 1)).toBe(false);
});

// Weeks are counted in sevens from the start's day, here a Wednesday, and not from Monday: day 6
// is in the first week, day 7 in the second. Day 7 is taken at 00:00, before the start's 10:00,
// and triggers all the same.
test.each([
  [0, 6, false],
  [0, 7, true],
  [8, 13, false],
  [8, 14, true],
  [15, 20, false],
])('weekly: last on day %i, now day %i: %s', (last, now, triggers) => {
  const day = (n: number): number => wednesday + n * E_Timer.Day - 10 * E_Timer.Hour;
  expect(TimerUtils.isWeeklyTrigger(0, day(last), wednesday, day(now))).toBe(triggers);
});

// Rounds to the nearest second, with an exact half going down: 3723500 ms ends in 3 seconds, one
// more ms in 4.
test.each([
  [59600, [0, 0, 1, 0]],
  [3723500, [0, 1, 2, 3]],
  [3723501, [0, 1, 2, 4]],
])('%i ms in parts', (ms, parts) => {
  expect(TimerUtils.getTimeArray(ms)).toEqual(parts);
});

const { Day, Hour, Minute, Second } = E_Timer;
const words = ['秒', '分', '时'] as const;
// Mode 0 prints the days even when they are 0, mode 6 only when there are some. Mode 1 drops them
// and mode 5 turns them into hours, 24 + 1 = 25. Negative time reads as zero.
test.each([
  ['1天01:01:01', Day + Hour + Minute + Second, 0],
  ['1天01:01:01', Day + Hour + Minute + Second, 6],
  ['01:01:01', Day + Hour + Minute + Second, 1],
  ['25:01:01', Day + Hour + Minute + Second, 5],
  ['1天01', Day + Hour + Minute, 7],
  ['0天01:00:00', Hour, 0],
  ['01:02:03', Hour + 2 * Minute + 3 * Second, 6],
  ['01:02', Hour + 2 * Minute + 3 * Second, 4],
  ['00:59', 59 * Second, 2],
  ['00:00', -5, 2],
  ['00', 0, 3],
])('%s from %i ms in mode %i', (text, ms, mode) => {
  expect(TimerUtils.getTimeDesc(ms, mode)).toBe(text);
});

test('durations in words', () => {
  expect(TimerUtils.getTimeDesc(Day + Hour + Minute + Second, 0, true, false, ...words)).toBe('1天01时01分01秒');
  expect(TimerUtils.getTimeDesc(Hour, 1, true, true, ...words)).toBe('01时');
  // map calls the function without its class and adds the index as a second argument, so the text
  // must depend on neither.
  expect([2 * Hour, 2 * Hour + 15 * Minute, 10 * Minute - 1, 3 * Day, 3 * Day + 4 * Hour].map(TimerUtils.getPassTimeDesc)).toEqual([
    '2小时',
    '2小时15分钟前',
    '刚刚',
    '3天',
    '3天4小时前',
  ]);
  expect([10 * Minute, 2 * Hour, 3 * Day].map(TimerUtils.getPassTimeDescSimple)).toEqual(['10分钟前', '2小时前', '3天前']);
});
