// The beauty never leaves. While the player has vitality deposited with her she recruits visitors for it, one at a time;
// otherwise she stands in a line and offers her help.
import { E_Timer } from '../../../../api/timer/E_Timer';
import { ITimer } from '../../../../api/timer/ITimer';
import { TimerUtils } from '../../../../api/timer/TimerUtils';
import { CDGeneralCount } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type NpcActor, SBIZNpcAml } from '../../../../data/struct_business';
import { E_BIZWorldEvent, E_GameFeature, E_ResId, E_VisitorClick } from '../../../../shared/enums';
import { SDRes } from '../../../../shared/server_data/SDRes';
import { Attempts } from '../../../utils/Attempts';
import { BIZMove } from '../BIZMove';
import { BIZVisitor } from '../mansion/BIZVisitor';
import { BIZNpc } from './BIZNpc';
import { findNearest, isFree } from './visitorsNear';

const RADIUS = 200;
/** She recruits so far below the head of her line. */
const COLLECT_DY = -268;
/** New players are told about her for so long. */
const HINT_DAYS = 3;
const payments = new Attempts();

export class BIZNpcAml {
  static readonly feature = E_GameFeature.NpcAML;

  static init({ npc }: NpcActor): void {
    npc.aml = SBIZNpcAml.create();
  }

  static update(actor: NpcActor): void {
    const { npc } = actor;
    const state = npc.aml as SBIZNpcAml;
    const hasVitality = MyServer.sdPlayer.business.autoConsumeVitality.vitality > 0;
    if (!hasVitality && !npc.inQueen) {
      state.inCollect = false;
      BIZNpc.standInLine(actor);
    } else if (hasVitality && npc.inQueen) gotoCollect(actor, state);
    if (hasVitality && state.inCollect && payments.isDue) recruit(actor);
    showHint(actor, state);
  }

  /** She can be asked again and again. */
  static complete(actor: NpcActor): void {
    if (MyServer.sdPlayer.business.autoConsumeVitality.vitality <= 0) actor.world.dispatch(E_BIZWorldEvent.NpcWatchAD, actor);
    actor.npc.clickDone = false;
  }
}

function gotoCollect(actor: NpcActor, state: SBIZNpcAml): void {
  const { currVenue: mansion, world, npc } = actor;
  const { x = 0, y = 0 } = npc.inQueen?.siteList[0].pos ?? {};
  BIZNpc.leaveQueen(actor);
  mansion.dispatch(E_BIZWorldEvent.NpcStopStandInQueen, actor);
  BIZMove.goStraight(actor, { x, y: y + COLLECT_DY }, () => {
    state.inCollect = true;
    world.dispatch(E_BIZWorldEvent.NPC_AML_Halo, actor);
  });
}

/** The server takes a point of vitality for each. */
function recruit(actor: NpcActor): void {
  const visitor = findNearest(actor, actor.npc.config.effectArg[1] || RADIUS, isFree);
  if (!visitor) return;
  const { uniqId } = visitor;
  payments.make(async () => {
    const reply = await MyServer.report('business/AutoConsumeVitality', { num: 1 });
    if (reply.isSucc && visitor.isSame(uniqId)) BIZVisitor.clickComplete(visitor, E_VisitorClick.NpcAml);
    return reply.isSucc;
  });
}

/** New players with more vitality than they can hold are told to ask her. */
function showHint(actor: NpcActor, state: SBIZNpcAml): void {
  const { sdPlayer } = MyServer;
  const isFull = SDRes.getResNum(sdPlayer, E_ResId.Vitality) >= (CDGeneralCount.getData(E_ResId.Vitality)?.maxLimit ?? 0);
  if (!isFull && !state.checkShow) return;
  state.checkShow = false;
  if (!isFull) {
    actor.currVenue.dispatch(E_BIZWorldEvent.NpcFirstShowClick, actor);
    return;
  }
  const isNew = ITimer.getServerTime() < TimerUtils.getDayZeroTime(sdPlayer.playerInfo.createTime) + HINT_DAYS * E_Timer.Day;
  if (!isNew || state.tipInShow || !actor.npc.inQueen) return;
  state.tipInShow = true;
  actor.currVenue.dispatch(E_BIZWorldEvent.NpcFirstShow, actor);
}
