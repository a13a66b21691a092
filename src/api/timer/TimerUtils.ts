// Calendar and time texts. The game's days and weeks are those of UTC+8 wherever the device is; only date texts meant for
// this device's user, and times for analytics, follow its own zone. All moments are milliseconds since 1970 UTC.
import { E_Date } from './E_Date';
import { E_Timer } from './E_Timer';
import { ITimer } from './ITimer';

/** What each mode of `getTimeDesc` shows; days, hours, minutes and seconds by default. */
const SHOWN: Readonly<Record<number, string>> = { 1: 'HMS', 2: 'MS', 3: 'S', 4: 'HM', 5: 'HMS', 7: 'DH' };

/** First and last part of each mode of `getTimeDate`; the whole date and time by default. */
const DATE_MODES: Readonly<Record<number, readonly [E_Date, E_Date]>> = {
  1: [E_Date.Hour, E_Date.Second],
  2: [E_Date.Minute, E_Date.Second],
  3: [E_Date.Second, E_Date.Second],
  4: [E_Date.Day, E_Date.Second],
  5: [E_Date.Month, E_Date.Second],
  7: [E_Date.Year, E_Date.Hour],
  8: [E_Date.Year, E_Date.Minute],
  9: [E_Date.Year, E_Date.Day],
};

export class TimerUtils {
  /** Zones are given as the hours to add to their local time to reach UTC. */
  static readonly ZONE_INDEX = -8;
  static readonly ZONE_OFFSET = TimerUtils.ZONE_INDEX * E_Timer.Hour;
  /** Monday; weekdays count from Sunday, 0. */
  static readonly WEEK_FIRST_DAY = 1;

  static getDayZeroTime(ms: number | string, zone = TimerUtils.ZONE_INDEX): number {
    const local = Number(ms) - zone * E_Timer.Hour;
    return Number(ms) - (local % E_Timer.Day);
  }

  /** The beginning of the week of `ms`. */
  static getWeekZeroTime(ms: number): number {
    return TimerUtils.getDayZeroTime(ms) - ((TimerUtils.getWeekDay(ms) - TimerUtils.WEEK_FIRST_DAY + 7) % 7) * E_Timer.Day;
  }

  static isSameDay(ms: number, zone = TimerUtils.ZONE_INDEX, now = ITimer.getServerTime()): boolean {
    return TimerUtils.getDayZeroTime(ms, zone) === TimerUtils.getDayZeroTime(now, zone);
  }

  static getWeekDay(ms = ITimer.getServerTime(), zone = TimerUtils.ZONE_INDEX): number {
    return dateIn(zone, ms).getUTCDay();
  }

  /** The beginning of `weekday` in the week after this one. */
  static getNextWeekTime(
    now = ITimer.getServerTime(),
    weekday = 1,
    zone = TimerUtils.ZONE_INDEX,
    firstDay = TimerUtils.WEEK_FIRST_DAY,
  ): number {
    const today = TimerUtils.getWeekDay(now, zone);
    const daysToNextWeek = 7 - ((today - firstDay + 7) % 7);
    const days = daysToNextWeek + ((weekday - firstDay + 7) % 7);
    return TimerUtils.getDayZeroTime(now, zone) + days * E_Timer.Day;
  }

  /** The beginning of a day of next month. */
  static getNextMonthTime(now = ITimer.getServerTime(), day = 1, zone = TimerUtils.ZONE_INDEX): number {
    const date = dateIn(zone, now);
    return TimerUtils.getSpecialTime(date.getUTCFullYear(), date.getUTCMonth() + 1, day, 0, 0, 0, zone);
  }

  /** The first daily reset after `ms`, resets being so long after the day's beginning. */
  static getDayDelayUpdateTime(ms: number, offsetMs: number): number {
    const reset = TimerUtils.getDayZeroTime(ms) + offsetMs;
    return ms < reset ? reset : reset + E_Timer.Day;
  }

  /** Whether there was a daily reset since `lastMs`. */
  static isDailyTrigger(offsetMs: number, lastMs: number, now = ITimer.getServerTime()): boolean {
    return now >= TimerUtils.getDayDelayUpdateTime(lastMs, offsetMs);
  }

  /** Whether both moments lie in one period; the first one ends a period and the offset after the day of `baseMs`. */
  static isInSameDuration(period: number, offsetMs: number, lastMs: number, baseMs: number, now = ITimer.getServerTime()): boolean {
    const firstEnd = TimerUtils.getDayZeroTime(baseMs) + period + offsetMs;
    if (lastMs < firstEnd) return now < firstEnd;
    return Math.floor((lastMs - firstEnd) / period) === Math.floor((now - firstEnd) / period);
  }

  static isWeeklyTrigger(offsetMs: number, lastMs: number, baseMs: number, now = ITimer.getServerTime()): boolean {
    return !TimerUtils.isInSameDuration(E_Timer.Week, offsetMs, lastMs, baseMs, now);
  }

  /** A month has 30 days. */
  static isMonthlyTrigger(offsetMs: number, lastMs: number, baseMs: number, now = ITimer.getServerTime()): boolean {
    return !TimerUtils.isInSameDuration(E_Timer.Month, offsetMs, lastMs, baseMs, now);
  }

  /** When the zone's clock shows this date and time. January is 0. */
  static getSpecialTime(
    year: number,
    month: number,
    day: number,
    hour: number,
    minute: number,
    second: number,
    zone = TimerUtils.ZONE_INDEX,
  ): number {
    return Date.UTC(year, month, day, hour, minute, second) + zone * E_Timer.Hour;
  }

  /** Days, hours, minutes and seconds; half a second is rounded down. */
  static getTimeArray(ms: number): [days: number, hours: number, minutes: number, seconds: number] {
    const seconds = Math.ceil(ms / E_Timer.Second - 0.5);
    const minutes = Math.floor(seconds / 60);
    const hours = Math.floor(minutes / 60);
    return [Math.floor(hours / 24), hours % 24, minutes % 60, seconds % 60];
  }

  /**
   * A countdown or duration. Modes: 0 "1天02:03:04", 1 hours to seconds, 2 minutes and seconds, 3 seconds, 4 hours and
   * minutes, 5 as 1 with the days in the hours, 6 as 0 without "0天", 7 days and hours.
   */
  static getTimeDesc(
    ms: number,
    mode: number | null = 0,
    pad = true,
    hideZero = false,
    secSuffix = '',
    minSuffix = ':',
    hourSuffix = ':',
    daySuffix = '天',
  ): string {
    const [days, hours, minutes, seconds] = TimerUtils.getTimeArray(Math.max(ms, 0));
    const shown = SHOWN[mode ?? 0] ?? 'DHMS';
    let text = '';
    const add = (part: string, value: number, suffix: string, isHidden: boolean): void => {
      if (!shown.includes(part) || (value === 0 && isHidden)) return;
      text += `${pad && part !== 'D' ? TimerUtils.pad(value) : value}${suffix}`;
    };
    // Behind unit words a last part of 0 is left out; "05:00" keeps it.
    const hidesLast = (): boolean => text !== '' && minSuffix !== ':';

    add('D', days, daySuffix, hideZero || mode === 6);
    add('H', mode === 5 ? hours + 24 * days : hours, hourSuffix, hideZero);
    add('M', minutes, minSuffix, mode === 4 ? hidesLast() : hideZero);
    add('S', seconds, secSuffix, hidesLast());
    return text.replace(/:$/, '');
  }

  /** How long ago something was, with hours and minutes or days and hours. */
  static getPassTimeDesc(ms: number): string {
    if (ms < E_Timer.Hour) return TimerUtils.getPassTimeDescSimple(ms);
    if (ms < E_Timer.Day) return twoUnits(ms, E_Timer.Hour, '小时', E_Timer.Minute, '分钟前');
    return twoUnits(ms, E_Timer.Day, '天', E_Timer.Hour, '小时前');
  }

  static getPassTimeDescSimple(ms: number): string {
    if (ms < 10 * E_Timer.Minute) return '刚刚';
    if (ms < E_Timer.Hour) return `${Math.floor(ms / E_Timer.Minute)}分钟前`;
    if (ms < E_Timer.Day) return `${Math.floor(ms / E_Timer.Hour)}小时前`;
    return `${Math.floor(ms / E_Timer.Day)}天前`;
  }

  /**
   * Date and time on this device. Modes: 0 "2024-03-06 10:00:00", 1 from the hour, 2 from the minute, 3 seconds, 4 from
   * the day, as in "06-10:00:00", 5 from the month, 7 to the hour, 8 to the minute, 9 the date alone.
   */
  static getTimeDate(ms: number, mode: number | null = 4, sep = '-'): string {
    const shown = mode ?? 4;
    const [from, to] = DATE_MODES[shown] ?? [E_Date.Year, E_Date.Second];
    return dateText(localDate(ms), from, to, sep, shown === 4 ? sep : ' ');
  }

  /** Some parts of date and time on this device; `sep` stands before month, day and hour. */
  static getTimeDateZoneDsc(fromPart: E_Date, toPart = fromPart, ms = ITimer.getServerTime(), sep = '-'): string {
    return dateText(localDate(ms), fromPart, toPart, sep, sep);
  }

  /** As in "03.06 10:00:00". */
  static getHistoryTimeDesc(ms: number, zone = TimerUtils.ZONE_INDEX): string {
    return dateText(dateIn(zone, ms), E_Date.Month, E_Date.Second, '.', ' ');
  }

  /** As in "2024-03-06T10:00:00.000+08:00", in this device's zone. */
  static toRfc3339(ms: number): string {
    const local = localDate(ms);
    const offset = Math.round((local.getTime() - ms) / E_Timer.Minute);
    const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60];
    const zone = `${offset < 0 ? '-' : '+'}${TimerUtils.pad(hours)}:${TimerUtils.pad(minutes)}`;
    const fraction = String(local.getUTCMilliseconds()).padStart(3, '0');
    return `${dateText(local, E_Date.Year, E_Date.Second, '-', 'T')}.${fraction}${zone}`;
  }

  /** Reads a date text as a moment on this device; not a number when it is none. */
  static changeStrToNumber(text: string): number {
    return new Date(text.replaceAll('-', '/')).getTime();
  }

  static getDoubleStringForTimeDate(n: number): string {
    return n < 0 ? String(n) : TimerUtils.pad(n);
  }

  static pad(n: number): string {
    return n < 10 ? `0${n}` : String(n);
  }
}

/** A date whose UTC fields show the zone's clock. */
const dateIn = (zone: number, ms: number): Date => new Date(ms - zone * E_Timer.Hour);

/** The same for the clock of this device. */
const localDate = (ms: number): Date => new Date(ms - new Date(ms).getTimezoneOffset() * E_Timer.Minute);

function dateText(date: Date, from: E_Date, to: E_Date, dateSep: string, hourSep: string): string {
  const parts = [
    String(date.getUTCFullYear()).padStart(4, '0'),
    ...[date.getUTCMonth() + 1, date.getUTCDate(), date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds()].map(TimerUtils.pad),
  ];
  const before = (part: E_Date): string => (part === E_Date.Hour ? hourSep : part > E_Date.Hour ? ':' : dateSep);
  return parts.slice(from, to + 1).reduce((text, part, i) => text + before(from + i) + part);
}

function twoUnits(ms: number, unit: number, name: string, smallUnit: number, smallName: string): string {
  const rest = Math.floor((ms % unit) / smallUnit);
  return `${Math.floor(ms / unit)}${name}${rest > 0 ? `${rest}${smallName}` : ''}`;
}
