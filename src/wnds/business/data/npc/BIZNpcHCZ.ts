// The coach walks up and down before the mansion. Once the player has won her she stands still and calls everybody who passes.
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../../../data/MyServer';
import { type NpcActor, SBIZNpcHcz, type VisitorActor } from '../../../../data/struct_business';
import { E_BIZWorldEvent, E_VisitorClick } from '../../../../shared/enums';
import { BIZMove } from '../BIZMove';
import { BIZVisitor } from '../mansion/BIZVisitor';
import { BIZNpc } from './BIZNpc';
import { findNearest, isFree } from './visitorsNear';

/**
 * These three stand in where effectArg has 0 or nothing.
 */
const CUSTOMERS = 20;
const RADIUS = 166.5;
const LARGEST_GROUP = 2;
/** She turns so far before the mansion's ends. */
const TURN_MARGIN = 100;

/**
 * In mainState 0 she patrols; complete sets 1, and she recruits until her number is full and
 * generateLeave takes over.
 */
export class BIZNpcHCZ {
  static readonly feature = 0;
  static readonly walk = { isToMiddle: false, band: 61.8, mark: 'first_show_HeiChangZhiNcJiaoGuan_', arrive: patrol };

  static init({ npc }: NpcActor): void {
    npc.hcz = SBIZNpcHcz.create();
  }

  static update(actor: NpcActor): void {
    const { npc, world } = actor;
    if (npc.mainState === 0) return;
    const customers = npc.config.effectArg[0];
    const radius = npc.config.effectArg[1];
    const state = npc.hcz as SBIZNpcHcz;
    const nearest = findNearest(actor, radius || RADIUS, fits);
    if (nearest) BIZMove.face(actor, nearest.x);
    // Takes everybody in reach within one step. A visitor must stop being free once clickComplete
    // has had him, or the same one would be found and counted again.
    for (let visitor = nearest; visitor; visitor = findNearest(actor, radius || RADIUS, fits)) {
      state.lastRecruitTime = world.gameTime;
      state.transCount += visitor.visitor.config.customerCount;
      BIZVisitor.clickComplete(visitor, E_VisitorClick.NpcHcz);
      // Heads count, not visitors, so the limit can be passed: 19 and a group of two make 21, and
      // she leaves.
      if (state.transCount < (customers || CUSTOMERS)) continue;
      BIZNpc.generateLeave(actor);
      break;
    }
    world.dispatch(E_BIZWorldEvent.NPC_HCZ_Halo, actor);
  }

  static complete({ npc }: NpcActor): void {
    // She starts at once, without waiting for the server's answer.
    npc.mainState = 1;
    MyServer.report('business/customer/CompleteNpcEvent', { npcId: npc.config.id });
  }
}

const fits = (one: VisitorActor, { npc }: NpcActor): boolean =>
  isFree(one) && one.visitor.config.customerCount <= (npc.config.effectArg[2] || LARGEST_GROUP);

function patrol(actor: NpcActor): void {
  // With a screen of 750 and a mansion of 2000 she turns at 900 and -900. Each arrival calls
  // patrol again, which picks the other side by the sign of x.
  const end = Math.max(WndMgr.sw, actor.currVenue.width) / 2 - TURN_MARGIN;
  BIZMove.goStraight(actor, { x: actor.x > 0 ? -end : end, y: actor.y }, () => patrol(actor));
}
