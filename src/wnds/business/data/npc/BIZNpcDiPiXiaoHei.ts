// The street thug drives the visitors away. Each tap of the player takes some of what he carries; when nothing is left he goes.
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import { type NpcActor, SBIZNpcDiPiXiaoHei, type VisitorActor } from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_BIZWorldEvent, E_GameFeature, E_ResId } from '../../../../shared/enums';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { BIZMove } from '../BIZMove';
import { businessHooks } from '../businessHooks';
import { BIZSpecialReward } from '../customer/BIZSpecialReward';
import { BIZVisitor } from '../mansion/BIZVisitor';
import { BIZNpc } from './BIZNpc';
import { findNearest, isFree } from './visitorsNear';

const BETWEEN_MS = 2000;
const LARGEST_GROUP = 2;
/** He hits whoever is within half his width, and so close in height. */
const REACH_Y = 6.18;
/** The kick lands so long before its end. */
const HIT_MS = 360;
const PACE = 0.316;
/** He begins to run after those who are so far inside, and gives up beyond this share of the screen's width. */
const EDGE = 168;
const SIGHT = 0.68;
/** Minutes of income, and the smallest portion. */
const MINUTES = 5;
const LEAST_PORTION = 5;

export class BIZNpcDiPiXiaoHei {
  static readonly feature = E_GameFeature.NpcXH;
  static readonly walk = {
    isToMiddle: true,
    band: 380,
    mark: 'first_show_DiPiXiaoHei_',
    arrive({ npc }: NpcActor): void {
      npc.mainState = 1;
    },
  };
  /** Of his kick. The view sets it, once, to the length of the animation. */
  static driveDuration = 800;
  static driveDurationSet = false;

  static init(actor: NpcActor): void {
    const { npc, world } = actor;
    npc.diPiXiaoHei = SBIZNpcDiPiXiaoHei.create();
    const resId = random() < 0.5 ? E_ResId.EnergyShards : E_ResId.Book;
    const portions = npc.config.needClickCount || BusinessConstant.specialRewardPortions;
    const total = MINUTES * (MyServer.sdPlayer.business.getEarnSpeed(resId) || portions);
    BIZSpecialReward.give(actor, resId, total, portions, LEAST_PORTION);
    world.on(E_BIZWorldEvent.UpdateActorSpecialReward, actor, (other: NpcActor) => {
      const { completeIndex = 0, reward } = actor.specialReward ?? {};
      if (other !== actor || npc.clickCount >= completeIndex) return;
      npc.clickCount = completeIndex;
      if (completeIndex === 1) BIZNpc.storeTap(actor);
      if (completeIndex === reward?.size()) BIZNpc.click(actor);
    });
  }

  static update(actor: NpcActor): void {
    const { npc, world } = actor;
    const state = npc.diPiXiaoHei;
    if (!state || npc.mainState === 0) return;
    if (world.gameTime >= state.lastDrive + (npc.config.effectArg[0] || BETWEEN_MS)) {
      const hit = findNearest(actor, actor.width, isInReach);
      if (hit) {
        assign(state, { lastDrive: world.gameTime, driveActor: hit, driveActorId: hit.uniqId });
        BIZMove.face(actor, hit.x);
      }
    }
    const passed = world.gameTime - state.lastDrive;
    if (state.driveActor && passed > BIZNpcDiPiXiaoHei.driveDuration - HIT_MS) {
      if (state.driveActor.isSame(state.driveActorId)) BIZVisitor.banish(state.driveActor, actor);
      state.driveActor = null;
    }
    if (passed >= BIZNpcDiPiXiaoHei.driveDuration) chase(actor, state);
  }

  static complete(actor: NpcActor): void {
    const { npc } = actor;
    BIZNpc.generateLeave(actor);
    MyServer.deliver('business/customer/CompleteNpcEvent', { npcId: npc.config.id }).then((reply) => businessHooks.rewarded(reply));
  }
}

const fits = (one: VisitorActor, { npc }: NpcActor): boolean =>
  isFree(one) && one.visitor.config.customerCount <= (npc.config.effectArg[1] || LARGEST_GROUP);
const isInReach = (one: VisitorActor, actor: NpcActor): boolean =>
  fits(one, actor) && Math.abs(one.x - actor.x) < actor.width / 2 && Math.abs(one.y - actor.y) < REACH_Y;
const isInside = (one: VisitorActor, actor: NpcActor): boolean => fits(one, actor) && Math.abs(one.x) < actor.currVenue.width / 2 - EDGE;

/** He keeps to one of them until that one is gone or far away. */
function chase(actor: NpcActor, state: SBIZNpcDiPiXiaoHei): void {
  const { selectActor: last, selectActorId } = state;
  const isKept = last?.isSame(selectActorId) && isFree(last) && Math.abs(last.x - actor.x) < SIGHT * WndMgr.sw;
  const target = isKept ? last : findNearest(actor, Number.POSITIVE_INFINITY, isInside);
  state.selectActor = target;
  state.selectActorId = target?.uniqId ?? 0;
  if (target) BIZMove.followWithNoObstacle(actor, target, PACE);
}
