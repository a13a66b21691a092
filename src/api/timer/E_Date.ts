/** The parts of a date. */
export enum E_Date {
  Year,
  Month,
  Day,
  Hour,
  Minute,
  Second,
  Count,
}
