// What scenes show over people and things: bubbles, marks, income. Each kind has a line here.
import type { VenueActor } from '../../../data/struct_business';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZLayerActor } from './BIZLayerActor';
import { BIZLayerCustomer } from './BIZLayerCustomer';
import { BIZLayerHero } from './BIZLayerHero';
import { BIZLayerNpc } from './BIZLayerNpc';
import { BIZLayerPickupRes } from './BIZLayerPickupRes';
import { showSpecialRewards } from './specialRewards';

/**
 * Each entry is called with the venue and its scene. The arrows keep `init` a call on its own
 * class, and look that class up only when the entry runs, not while modules are still loading.
 * `showSpecialRewards` is a plain function and needs no arrow.
 */
export const overlays: readonly ((venue: VenueActor, layer: BIZBaseLayer) => void)[] = [
  (venue, layer) => BIZLayerActor.init(venue, layer),
  (venue, layer) => BIZLayerPickupRes.init(venue, layer),
  (venue, layer) => BIZLayerCustomer.init(venue, layer),
  (venue, layer) => BIZLayerHero.init(venue, layer),
  showSpecialRewards,
  (venue, layer) => BIZLayerNpc.init(venue, layer),
];
