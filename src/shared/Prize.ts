/** A row of a table that names its rewards in the usual columns: three lists that run side by side. */
export interface Prize {
  readonly rewardType: readonly number[];
  readonly rewardItem: readonly number[];
  readonly rewardNum: readonly number[];
}
