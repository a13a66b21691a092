// A hungry plant beside the house, and the flies that tease it. It belongs to the plain skin alone.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import { random, type SceneNode, stopMotions } from '../../../../engine';
import { E_BIZVenueType, E_MansionSkinType } from '../../../../shared/enums';
import { SDPlayerProfile } from '../../../../shared/server_data/SDPlayerProfile';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { every, everyFrame, nowAndEvery, once, Slot, swing, to } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';
import { pointIn, putOnCurve } from './paths';

const SWAY_MS = 2016;
/** From one point of a fly's way to the next. */
const LEG_MS = 1030;
/**
 * In seconds, as the steps of once take it; the two lengths above are in milliseconds.
 */
const STAY_S = 60;

export class Chomper {
  static init(map: SceneNode): void {
    const place = NodeUtils.need(map, 'chomper_bg');
    const slot = new Slot(place, MansionEffect.countLoad);
    // Run again through followSkin, so one slot is filled or emptied as the player changes skins.
    const show = (): void => {
      if (SDPlayerProfile.getUseMansionSkin(MyServer.sdPlayer) === E_MansionSkinType.Def) slot.show('business/mansion/chomper_p', dress);
      else slot.clear();
    };
    const isDue = (): unknown => E_ME_Show.Chomper || SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.AbilityChamber);
    MansionEffect.showWhen(map, isDue, () => MansionEffectUtils.followSkin(place, show));
  }
}

function dress(pot: SceneNode): void {
  const plant = NodeUtils.need(pot, 'chomper');
  every(SWAY_MS, plant, () => {
    // Ends what is left of the last sway before the plant is set back to rest; otherwise two
    // motions could pull at the same properties.
    stopMotions(plant);
    const rest = { scaleY: 1, skewX: 0 };
    // The stretch lies between 1 and 1.1 and the lean between -3.09 and 3.09. Draws of 0.75 for
    // both give scaleY 1.075 and skewX 1.545.
    once(plant, { set: rest }, swing({ scaleY: 1 + 0.1 * random(), skewX: 6.18 * (random() - 0.5) }, rest, 1));
  });
  const zone = NodeUtils.need(pot, 'fly_zone');
  for (const fly of pot.children) if (fly.name.startsWith('chomper_fly_')) buzz(fly, zone);
}

function buzz(fly: SceneNode, zone: SceneNode): void {
  // Four points because the fly moves on segment 1, from way[1] to way[2], while the outer two
  // shape the curve.
  const way = [0, 1, 2, 3].map(() => pointIn(zone));
  let since = 0;
  // The timer hangs on the zone and not on the fly, which is inactive between its visits.
  nowAndEvery(E_ME_Show.Chomper ? 63_000 : 120_000, zone, () => {
    const late = random();
    // Up to a second in the future. Until then now - since is negative, the share is held at 0,
    // and the fly waits at way[1] while it fades in.
    since = ITimer.getFrameTime() + 1000 * late;
    stopMotions(fly);
    assign(fly, { active: true, opacity: 32 });
    once(fly, to({ opacity: 255 }, 0.618 + late), STAY_S, to({ opacity: 0 }, 0.618 + random()), () => (fly.active = false));
  });
  everyFrame(fly, () => {
    const now = ITimer.getFrameTime();
    if (now - since > LEG_MS) {
      since = now;
      // The oldest point is taken out, given a new place and put at the end, so no vector is
      // created. The former way[2] becomes way[1], and the next leg begins where the last one
      // ended.
      way.push(pointIn(zone, way.shift()));
    }
    putOnCurve(fly, way, 1, Math.max(now - since, 0) / LEG_MS);
  });
}
