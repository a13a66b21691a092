// The special guests before the mansion: when they come, how the player's taps hold them, and how they go. What each of them
// does there stands in a module of its own.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { MathUtils } from '../../../../api/math/MathUtils';
import { E_Timer } from '../../../../api/timer/E_Timer';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { CDNpc } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import {
  type MansionActor,
  type NpcActor,
  SBIZNpc,
  type SBIZQueue,
  type SBIZWorld,
  type VenueActor,
} from '../../../../data/struct_business';
import { random } from '../../../../engine';
import {
  E_ActorCanClickType,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZMoveStatus,
  E_BIZNpcType,
  E_BIZWorldEvent,
} from '../../../../shared/enums';
import { isUnlocked } from '../../../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../../../utils/GameParamUtils';
import { BIZActor } from '../BIZActor';
import { BIZMove } from '../BIZMove';
import { BIZQueue } from '../BIZQueue';
import { askFirstTap, storeFirstTap } from '../firstTaps';
import { isHeldByGuide } from '../guideGate';
import { getFarEnd, getHalfView, getViewMiddle } from '../mansion/view';
import { BIZVenue } from '../venue/BIZVenue';
import { type NpcKind, npcKinds } from './npcKinds';

const { WORLD_DT, VisitorWalkMinY, VisitorWalkMaxY, VisitorClickTimeInterval, NPCLeaveState } = E_BIZConfig;
const SCALE = 0.23;
/** Visitors, or ms, from one visit to the next. */
const VISITORS_BETWEEN = 68;
/**
 * Both spacings are fallbacks: isDue takes them where the config's generateArg holds 0 or nothing.
 */
const TIME_BETWEEN = E_Timer.Minute;
/** Place in the line. */
const STAND_SITE = 3;
/** Units a second by which a leaving guest grows faster in each step. */
const ACCELERATION = 1.6;

export class BIZNpc {
  /** One more visitor for those who wait for them. */
  static addVisitorGenCount({ npcMgr }: SBIZWorld): void {
    // Only walking kinds are counted, and only while npcMgr holds no visit time for them. check
    // sets that time and destroy removes it, so the count stands still for as long as the guest is
    // about.
    for (const { id } of CDNpc.dataMap.getValues())
      if (kindOf(id)?.walk && !npcMgr.getNpc(id)) npcMgr.putNpcExistVisitorCount(id, npcMgr.getNpcExistVisitorCount(id) + 1);
  }

  /** With each new visitor guests may come, too; one of each kind at a time. */
  static check(mansion: VenueActor): void {
    // Without a line in the mansion nobody is let in, since a guest who doesn't walk would find no
    // place in standInLine.
    if (isHeldByGuide() || !mansion.venue.mansion?.npcQueue.size()) return;
    const rows = CDNpc.dataMap.getValues();
    for (let i = rows.length - 1; i >= 0; i--) {
      const { id } = rows[i];
      // The order matters: isDue may use up the visitor count, and create already puts the guest
      // into the venue, so it must come last. A refusal skips only this row, and several kinds can
      // come in one call.
      if (!isDue(mansion.world, rows[i]) || !createCheck(mansion, id) || !BIZNpc.create(mansion, id)) continue;
      // For a walker this time stops the visitor count; for the others it starts the wait, which
      // destroy starts anew when they go.
      mansion.world.npcMgr.putNpc(id, ITimer.getServerTime());
      MyServer.report('business/customer/CreateNpc', { npcId: id });
    }
  }

  /**
   * Null means that the type has no config row or no kind; check then records no visit.
   */
  static create(mansion: VenueActor, type: E_BIZNpcType): NpcActor | null {
    const config = CDNpc.getData(type);
    const kind = kindOf(type);
    if (!config || !kind) {
      if (config) console.error(`未知的或者未实现的npc类型：${type}`);
      else console.warn(`can not find npc config. id = ${type}`);
      return null;
    }
    const npc = assign(SBIZNpc.create(), { config });
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.Npc, name: config.name, currVenue: mansion }, { npc });
    actor.putCanClick(E_ActorCanClickType.Npc, 1);
    assign(actor.showConfig, { action: 'Walk', aniSpeed: 1, scaleX: SCALE, scaleY: SCALE });
    BIZMove.setMoveSpeed(actor, config.speed);
    // init makes the kind's own state, such as npc.hcz, which the kind's update reads later
    // without a test. It has to run before the guest's first step.
    kind.init(actor);
    BIZVenue.addActor(mansion, actor);
    if (kind.walk) generateEnter(actor, kind.walk);
    else BIZNpc.standInLine(actor, true);
    return actor;
  }

  /**
   * Enters him twice: by uniqId in the venue, where createCheck looks for his kind, and by config
   * id in npcMgr, which has room for one of each kind. leftVenue must undo both and needs
   * currVenue to be still set.
   */
  static enterVenue(actor: NpcActor): void {
    actor.currVenue.venue.putNpc(actor.uniqId, actor);
    actor.world.npcMgr.putNpcActor(actor.npc.config.id, actor);
  }

  static leftVenue(actor: NpcActor): void {
    actor.currVenue.venue.removeNpc(actor.uniqId);
    actor.world.npcMgr.removeNpcActor(actor.npc.config.id);
  }

  /**
   * A walker's visit time is removed, so that addVisitorGenCount counts for him again. The others
   * get the present time, so their wait in isDue runs from the departure and not from the arrival.
   */
  static destroy({ npc, world }: NpcActor): void {
    const { id } = npc.config;
    if (kindOf(id)?.walk) world.npcMgr.removeNpc(id);
    else world.npcMgr.putNpc(id, ITimer.getServerTime());
  }

  /** Takes a place in the line with the fewest guests: at once, or by walking there. */
  static standInLine(actor: NpcActor, isAtOnce = false): void {
    const queue = getStandQueen(actor);
    if (!queue) return;
    // The fourth place, or the last one of a shorter line: with two places the index is 1.
    const { pos } = queue.siteList[Math.min(STAND_SITE, queue.siteList.length - 1)];
    actor.npc.inQueen = queue;
    // He announces himself before he gets there, because getStandQueen weighs those who want in as
    // well as those who stand. inQueen is set from now on, standInQueen only on arrival.
    BIZQueue.pushWant(queue, actor);
    if (isAtOnce) assign(actor, { x: pos.x, y: pos.y });
    BIZMove.goStraight(actor, pos, () => {
      // On the way he may have given the place back; inQueen is then no longer this line, and he
      // must not be entered in it.
      if (actor.npc.inQueen === queue) BIZQueue.pushActor(queue, actor);
      // He stays where he is, whatever his number in the line.
      BIZMove.stop(actor);
      actor.npc.standInQueen = true;
      actor.currVenue.dispatch(E_BIZWorldEvent.NpcStandInQueen, actor);
    });
  }

  /** Gives his place in the line back. */
  static leaveQueen(actor: NpcActor): void {
    // Walkers get here too, through generateLeave; without a line only the two fields are reset.
    const { npc } = actor;
    if (npc.inQueen) BIZQueue.removeActor(npc.inQueen, actor);
    npc.inQueen = null;
    npc.standInQueen = false;
  }

  /** Sends him away, ever faster: along the mansion, or down out of it. */
  static generateLeave(actor: NpcActor): void {
    const { npc, currVenue: mansion, x, y, height } = actor;
    // This comes first because update announces him to his line in each step for as long as
    // inQueen is set.
    BIZNpc.leaveQueen(actor);
    mansion.dispatch(E_BIZWorldEvent.NpcLeave, actor);
    // From now on click refuses him, and update only makes him faster without calling his kind.
    npc.mainState = NPCLeaveState;
    const middle = getViewMiddle(mansion);
    const half = getHalfView(mansion);
    // Walkers leave by the side of the view they are on: at x 50 with the middle of the view at 80
    // he goes left. The others go to a random spot below the mansion's lower edge, by their own
    // height.
    const end = kindOf(npc.config.id)?.walk
      ? { x: (x > middle ? 1 : -1) * getFarEnd(mansion), y }
      : { x: middle + MathUtils.random(-half, half), y: -mansion.height / 2 - height };
    BIZMove.goStraight(actor, end, () => BIZActor.destroy(actor));
  }

  /** The player taps him, or somebody does it for the player. */
  static click(actor: NpcActor): boolean {
    // True when the tap counted. Nothing counts once he is done or on his way out.
    const { npc, moveInfo, world } = actor;
    const { config } = npc;
    if (npc.clickDone || npc.mainState === NPCLeaveState) return false;
    if (config.isClickStop) {
      moveInfo.moveStatus = E_BIZMoveStatus.Stop;
      // Zero means that no pause is running, so the pause starts at 1. Each further tap sets it
      // back to 1 and holds him longer.
      npc.clickTimeInterval = 1;
    }
    if (!npc.clickCount) BIZNpc.storeTap(actor);
    // With needClickCount 3 the third tap completes him; with 0 the first one does.
    if (++npc.clickCount >= config.needClickCount) {
      npc.clickDone = true;
      npc.transTime = world.gameTime;
      kindOf(config.id)?.complete(actor);
      // complete may have changed both fields. BIZNpcAml clears clickDone to be asked again, and a
      // guest sent away by generateLeave must keep moving or he would never reach the end where he
      // is destroyed.
      if (npc.clickDone && (npc.mainState as number) !== NPCLeaveState) moveInfo.moveStatus = E_BIZMoveStatus.Stop;
    }
    AudioMgr.playEffect('zhaolan');
    return true;
  }

  /** The player knows this one now. */
  static storeTap(actor: NpcActor): void {
    // Only walking kinds have a mark, so for guests in a line nothing is stored.
    const mark = kindOf(actor.npc.config.id)?.walk?.mark;
    if (mark) storeFirstTap(actor, mark, () => actor.currVenue?.dispatch(E_BIZWorldEvent.NpcFirstShowClick, actor));
  }

  /** One step. */
  static update(actor: NpcActor): void {
    const { npc, moveInfo } = actor;
    if (npc.inQueen) BIZQueue.pushWant(npc.inQueen, actor);
    if (npc.mainState === NPCLeaveState) {
      // moveSpeedV is kept per millisecond while setMoveSpeed takes units a second: 0.05 becomes
      // 50 + 1.6 = 51.6, and 53.2 a step later.
      BIZMove.setMoveSpeed(actor, moveInfo.moveSpeedV * 1000 + ACCELERATION);
      return;
    }
    if (npc.clickTimeInterval > 0 && !npc.clickDone) {
      npc.clickTimeInterval += WORLD_DT;
      if (npc.clickTimeInterval > VisitorClickTimeInterval) {
        npc.clickTimeInterval = 0;
        // After the pause he walks on only if he has a path left and doesn't stand in a line.
        if (!npc.standInQueen && moveInfo.pfDistance?.getPath()) moveInfo.moveStatus = E_BIZMoveStatus.Move;
      }
    }
    // The kind's own step runs during a pause, too; only leaving ends it.
    kindOf(npc.config.id)?.update(actor);
  }
}

/**
 * The kinds import this module in turn, so they are looked up at use and not while the modules
 * load. Undefined for an unknown type.
 */
const kindOf = (type: number): NpcKind | undefined => npcKinds[type]?.();

/** Counted visitors begin anew even if he can't come. */
function isDue({ npcMgr }: SBIZWorld, { id, generateArg: [between, afterLogin = between] }: CDNpc): boolean {
  if (id === E_BIZNpcType.ShanYaoAiMeiLi) return true;
  if (kindOf(id)?.walk) {
    // With 0 in the config, 67 visitors are too few and the 68th makes him due.
    if (npcMgr.getNpcExistVisitorCount(id) < (between || VISITORS_BETWEEN)) return false;
    npcMgr.removeNpcExistVisitorCount(id);
    return true;
  }
  const { business, playerInfo } = MyServer.sdPlayer;
  const last = Math.max(business.npcMgr.getNpcInfo(id)?.param ?? 0, npcMgr.getNpc(id));
  const now = ITimer.getServerTime();
  // Both waits must be over. With 300000 for each, a last visit 400000 ms ago and a login 200000
  // ms ago, he isn't due yet. A missing second value equals the first, but a 0 there means a
  // minute.
  return now - last >= (between || TIME_BETWEEN) && now - playerInfo.loginTime >= (afterLogin || TIME_BETWEEN);
}

function createCheck({ venue }: VenueActor, type: E_BIZNpcType): boolean {
  // A feature of 0, as BIZNpcHCZ has it, needs no unlocking.
  const feature = kindOf(type)?.feature;
  if (feature && !isUnlocked(feature)) return false;
  if (type === E_BIZNpcType.ShanYaoAiMeiLi && GameParamUtils.isAuditingVersion) return false;
  return venue.getNpcValues().every(({ npc }) => npc.config.id !== type);
}

/** From one side of the screen. */
function generateEnter(actor: NpcActor, { isToMiddle, band, mark, arrive }: NonNullable<NpcKind['walk']>): void {
  const { currVenue: mansion, width } = actor;
  const side = random() < 0.5 ? -1 : 1;
  // The band's heights count from the lower edge, the actor's y from the middle: for 100 to 200 in
  // a mansion 1000 high this gives (300 - 1000) / 2 = -350.
  const middle = (VisitorWalkMinY + VisitorWalkMaxY - mansion.height) / 2;
  const drawY = (): number => MathUtils.random(middle - band / 2, middle + band / 2);
  assign(actor, { x: getViewMiddle(mansion) + side * (getHalfView(mansion) + width / 2), y: drawY() });
  // Zero is the middle of the mansion, not of the view. Otherwise he crosses to the far side, and
  // as y is drawn again his way may slant.
  const end = { x: isToMiddle ? 0 : -side * (getFarEnd(mansion) + width / 2), y: drawY() };
  BIZMove.goStraight(actor, end, () => arrive(actor));
  askFirstTap(actor, mark, (isNew) => isNew && actor.currVenue?.dispatch(E_BIZWorldEvent.NpcFirstShow, actor));
}

/** Of equal lines the last one. */
function getStandQueen({ currVenue }: NpcActor): SBIZQueue | null {
  const queues = (currVenue as MansionActor).venue.mansion.npcQueue.getValues();
  const load = ({ actorCount, wantIn }: SBIZQueue): number => actorCount + wantIn.size();
  // Loads of 2, 1 and 1 give the third line; without lines the result is null.
  return queues.reduceRight<SBIZQueue | null>((least, queue) => (least && load(least) <= load(queue) ? least : queue), null);
}
