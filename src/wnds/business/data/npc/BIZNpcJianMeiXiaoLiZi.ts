// The fitness girl stands in a line and has an offer. When the player takes it she strolls about while her customers come,
// which the screen lets in.
import { MathUtils } from '../../../../api/math/MathUtils';
import { MyServer } from '../../../../data/MyServer';
import { type NpcActor, SBIZNpcXiaoLiZi } from '../../../../data/struct_business';
import { E_BIZActorEvent, E_BIZWorldEvent, E_GameFeature } from '../../../../shared/enums';
import { resetRandomMovePathForStrollInFloor1, updatePathForStrollInFloor1 } from '../mansion/strollPath';
import { BIZNpc } from './BIZNpc';

/**
 * Bounds for the number drawn in accept, where effectArg has 0 or nothing.
 */
const COUNT = [30, 50] as const;
const COUNT_MS = 888;

export class BIZNpcJianMeiXiaoLiZi {
  static readonly feature = E_GameFeature.NpcXL;

  static init({ npc }: NpcActor): void {
    npc.xiaoLiZi = SBIZNpcXiaoLiZi.create();
  }

  static update(actor: NpcActor): void {
    const { npc, world, createTime } = actor;
    const { stopDuration } = npc.config;
    if (npc.mainState === 0) {
      // An offer not taken ends after stopDuration; with 0 there she waits without limit.
      if (stopDuration > 0 && world.gameTime - createTime >= stopDuration) BIZNpc.generateLeave(actor);
      return;
    }
    const state = npc.xiaoLiZi as SBIZNpcXiaoLiZi;
    // createCount is her remaining time as well: it falls by one every 888 ms, so 40 last about
    // 35.5 seconds, and then she leaves.
    if (world.gameTime - state.lastCreate >= COUNT_MS) {
      state.lastCreate = world.gameTime;
      state.createCount--;
    }
    if (state.createCount > 0) updatePathForStrollInFloor1(actor, state.rm);
    else BIZNpc.generateLeave(actor);
  }

  /**
   * clickDone stays set, so the offer is made only once. The listener is put up before the
   * dispatch, or an immediate answer would be missed.
   */
  static complete(actor: NpcActor): void {
    const { world } = actor;
    actor.on(E_BIZActorEvent.NpcWatchADResult, actor, (accepted: number) => {
      if (accepted === 1) accept(actor);
      else if (actor.npc.mainState === 0) BIZNpc.generateLeave(actor);
      return true;
    });
    world.dispatch(E_BIZWorldEvent.NpcWatchAD, actor);
  }
}

/**
 * Nothing changes before the server agrees; a refusal sends her away. After the wait her uniqId
 * and mainState are compared, so that neither another actor nor a guest already leaving is set
 * strolling.
 */
async function accept(actor: NpcActor): Promise<void> {
  const { uniqId, npc } = actor;
  const reply = await MyServer.deliver('business/customer/CompleteNpcEvent', { npcId: npc.config.id });
  // Meanwhile she may have left.
  if (!actor.isSame(uniqId) || !npc.xiaoLiZi || npc.mainState !== 0) return;
  if (!reply.isSucc) {
    BIZNpc.generateLeave(actor);
    return;
  }
  const [least, most] = npc.config.effectArg;
  // The count must be there when update first sees mainState 1, since without a positive one it
  // would send her off.
  npc.xiaoLiZi.createCount = MathUtils.random(least || COUNT[0], most || COUNT[1]);
  npc.mainState = 1;
  npc.standInQueen = false;
  // Lays the first stretch, for a still empty path from where she stands.
  resetRandomMovePathForStrollInFloor1(actor, npc.xiaoLiZi.rm);
  actor.currVenue.dispatch(E_BIZWorldEvent.NpcStopStandInQueen, actor);
}
