// Marks over the special guests: that they have something for the player, and that they want to be tapped.
import type { NpcActor, VenueActor } from '../../../data/struct_business';
import { E_BIZNpcType, E_BIZWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { BIZNpc } from '../data/npc/BIZNpc';
import { tapActor } from '../data/tapActor';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { Bubbles } from './bubbles';

export class BIZLayerNpc {
  static init(venue: VenueActor, layer: BIZBaseLayer): void {
    const quests = new Bubbles<NpcActor>(layer, {
      path: 'ui/business/guest_progress_bg',
      dy: 12,
      build: (bubble) => fill(bubble, { icon: 'images/dynamic_icon/interact_event/guest_quest' }),
      tap: (npc) => BIZNpc.click(npc),
    });
    // Whoever reads that he should tap taps here as often as on the guest, who walks on meanwhile.
    const calls = new Bubbles<NpcActor>(layer, {
      path: ({ npc }) => `ui/business/${npc.config.id === E_BIZNpcType.ShanYaoAiMeiLi ? 'click_auto' : 'click_me'}`,
      dy: 12,
      tap: tapActor,
    });
    const { NpcStandInQueen, NpcFirstShow, NpcLeave, NpcStopStandInQueen, NpcFirstShowClick } = E_BIZWorldEvent;
    venue.on(NpcStandInQueen, layer, (npc: NpcActor) => void (npc.npc.aml || quests.show(npc)));
    venue.on(NpcFirstShow, layer, (npc: NpcActor) => void calls.show(npc));
    for (const event of [NpcLeave, NpcStopStandInQueen, NpcFirstShowClick])
      venue.on(event, layer, (npc: NpcActor) => {
        quests.remove(npc);
        calls.remove(npc);
        if (npc.npc.aml) npc.npc.aml.tipInShow = false;
      });
  }
}
