// What anybody in a scene says.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SBIZActor, VenueActor } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { E_BIZWorldEvent } from '../../../shared/enums';
import { once, to } from '../scenery/props';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { E_HeadShowPriority } from './BIZShowUtils';
import { Bubbles, say } from './bubbles';

/**
 * Puts a bubble with the spoken text over an actor when its venue sends ActorSpeak, and takes it
 * away after a while. Words spoken while the layer is hidden are dropped and not shown later.
 */
const HOLD_MS = 3000;
const FOLD_S = 0.2;

export class BIZLayerActor {
  static init(venue: VenueActor, layer: BIZBaseLayer): void {
    venue.on(E_BIZWorldEvent.ActorSpeak, layer, (actor: SBIZActor, text: string, ms = HOLD_MS) => {
      if (actor.currVenue !== venue || !layer.activeInHierarchy) return;
      const build = (bubble: SceneNode): void => {
        say(bubble, text);
        const [open, close] = [to({ scaleY: 1 }, FOLD_S), to({ scaleY: 0, opacity: 32 }, FOLD_S)];
        // Unfolds the background, holds it and folds it again. With the default of 3000 ms that
        // takes 0.2 + 3 + 0.2 = 3.4 s, and then the whole bubble goes.
        once(NodeUtils.need(bubble, 'bg'), { set: { scaleY: 0 } }, open, ms / 1000, close, () => bubble.destroy());
      };
      // Made anew for each speech, since build holds on to this text and this duration.
      new Bubbles<SBIZActor>(layer, { path: 'business/actor/actor_speed_word', priority: E_HeadShowPriority.SpeakWord, build }).show(actor);
    });
  }
}
