// What the running business asks of features beside it, and what it leaves to the screens: it opens no window itself. They fill it
// in when the program loads.
import type { CallResult } from '../../../api/net/services';
import type { CustomerActor } from '../../../data/struct_business';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';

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

  /** The mansion is what the player looks at. */
  isMansionSeen: (): boolean => false,
  /** He taps a customer, or what is shown over his head. Whether that was of use. */
  tapCustomer: (_actor: CustomerActor): boolean => false,
  /** He taps a hero who works in the mansion. */
  tapHero: (_heroId: number): void => {},
  /** He has nothing left of what he would need now. */
  lacks: (_resId: number): void => {},
  /** A guest has left something for him. */
  rewarded: (_reply: CallResult<GameReply<'business/customer/CompleteNpcEvent'>>): void => {},
};
