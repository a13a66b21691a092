// What scenes show over people and things: bubbles, marks, income. Each kind has a line here.
import type { VenueActor } from '../../../data/struct_business';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZLayerCustomer } from './BIZLayerCustomer';
import { BIZLayerHero } from './BIZLayerHero';
import { BIZLayerNpc } from './BIZLayerNpc';
import { showCustomerMarks } from './customerMarks';
import { showPiles } from './piles';
import { showSpecialRewards } from './specialRewards';

export const overlays: readonly ((venue: VenueActor, layer: BIZBaseLayer) => void)[] = [
  (venue, layer) => BIZLayerHero.init(venue, layer),
  (venue, layer) => BIZLayerNpc.init(venue, layer),
  showPiles,
  showSpecialRewards,
  showCustomerMarks,
  (venue, layer) => BIZLayerCustomer.init(venue, layer),
];
