/** Durations in milliseconds. */
export enum E_Timer {
  Second = 1000,
  Minute = 60 * Second,
  Hour = 60 * Minute,
  Day = 24 * Hour,
  Week = 7 * Day,
  /** 30 days. */
  Month = 30 * Day,
}
