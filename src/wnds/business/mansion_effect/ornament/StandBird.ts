// Birds that come to sit on the roof once there is a bath.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../../data/MyServer';
import type { SceneNode } from '../../../../engine';
import { E_BIZVenueType } from '../../../../shared/enums';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { forever, swing } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';

export class StandBird {
  /**
   * Nothing is loaded until the birds are due, which is when the bathroom is open or the show flag
   * is set.
   */
  static init(facade: SceneNode): void {
    const isDue = (): unknown => E_ME_Show.Bird || SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.Bathroom);
    MansionEffect.showWhen(facade, isDue, () =>
      MansionEffectUtils.loadSkinPrefab(NodeUtils.need(facade, 'bird'), 'building_bird', breathe, false),
    );
  }
}

/**
 * Two endless motions share the node without conflict, as one changes scaleY and the other skewX.
 * The lean is given 1.6 and the breath 0.8, so the birds breathe twice as fast as they sway.
 */
function breathe(birds: SceneNode): void {
  const bird = NodeUtils.need(birds, 'building_bird');
  forever(bird, swing({ scaleY: 1.1 }, { scaleY: 1 }, 0.8));
  forever(bird, swing({ skewX: 3 }, { skewX: -3 }, 1.6));
}
