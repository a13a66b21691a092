// What the running business asks of features beside it. They fill it in when the program loads.

export const businessHooks = {
  /** A battle before the player's eyes, or a crowded one behind them: the business stands still and loses the time. */
  isHeldByBattle: (): boolean => false,
  /** In the editor venues are drawn and not run. */
  isEditorMode: (): boolean => false,
  /** The time of day (kind 1; 1 day, 2 night), the weather (2) or the mood (3). */
  getEnvironment: (_kind: number): number => 0,
  /** Customers whom the player has called since the tutorial asks for them; -1 while it doesn't. */
  getGuideRecruitCount: (): number => -1,
  /** LiBai looks after the customers' orders by himself; the tutorial wants to be there when he begins. */
  mayLiBaiServe: (): boolean => true,
  /** The plot whose wish the player is fulfilling; 0 for none. */
  getPlotTask: (): number => 0,
};
