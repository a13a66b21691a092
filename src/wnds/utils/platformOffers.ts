import type { E_SubscribeId } from '../../shared/enums';

/** What the platform may put in front of an action. Its adapters bring the calls. */
export const platformOffers = {
  /** True when it takes over to offer a message to subscribe to: the caller then stops. */
  subscription: (_kind: E_SubscribeId): boolean => false,
};
