// The way between the floors: a light flashes where a customer vanishes, and where he appears again.
import type { SceneNode } from '../../../../engine';
import { E_BIZWorldEvent } from '../../../../shared/enums';
import { BIZMansion } from '../../data/mansion/BIZMansion';
import { addAni } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';

const FRAME_MS = 70;
/** From his feet to the middle of his figure. */
const LIFT = 40;

export class MansionTrans {
  static init(map: SceneNode): void {
    const { overActors, wnd } = MansionEffect;
    const flash = (floor: number, index: number): void => {
      const place = BIZMansion.places?.trans[floor]?.[index];
      if (place && map.activeInHierarchy)
        addAni(overActors, 'device/flash_light', FRAME_MS, { x: place[0], y: place[1] + LIFT }, { isOnce: true });
    };
    const { scene } = wnd;
    for (const event of [E_BIZWorldEvent.MansionFlyFrom, E_BIZWorldEvent.MansionFlyTo]) scene.venueActor.world.on(event, scene, flash);
  }
}
