// Passers-by. The player wins them over with taps, which costs vitality, and they turn into customers. Some of the special
// guests win them over for him, one drives them away.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { MathUtils } from '../../../../api/math/MathUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { assign } from '../../../../api/utils/assign';
import { CDVisitor } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type MansionActor, SBIZVisitor, type VenueActor, type VisitorActor } from '../../../../data/struct_business';
import { type Point, random } from '../../../../engine';
import {
  E_ActorCanClickType,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZMoveStatus,
  E_BIZWorldEvent,
  E_GameFeature,
  E_PlayerPropertyId,
  E_ResId,
  E_VisitorClick,
} from '../../../../shared/enums';
import { CEVisitorRate } from '../../../../shared/excel_extend/customer';
import { SDRes } from '../../../../shared/server_data/SDRes';
import { GuideMain } from '../../../new_guide/GuideMain';
import { FeatureUnLockUtils } from '../../../utils/FeatureUnLockUtils';
import { BIZActor } from '../BIZActor';
import { BIZMove } from '../BIZMove';
import { businessHooks } from '../businessHooks';
import { BIZCustomer } from '../customer/BIZCustomer';
import { BIZNpc } from '../npc/BIZNpc';
import { BIZNpcDiPiXiaoHei } from '../npc/BIZNpcDiPiXiaoHei';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZMansion } from './BIZMansion';
import { getFarEnd, getHalfView, getViewMiddle } from './view';

const { WORLD_DT, VisitorWalkMinY, VisitorWalkMaxY, VisitorClickTimeInterval } = E_BIZConfig;
const MOST_IN_VIEW = 9;
/** When the world begins some are there already. */
const FIRST_ONES = 6;
/** Kinds with rules of their own. */
const SMALL_KIND = 1001;
const SMALL_SCALE = 0.23;
const PAIR_KIND = 1003;
/** Width and height over which the two of a pair appear. */
const PAIR_WIDTH = 72;
const PAIR_DY = [2, 6] as const;
/** From being won over to the first customer, and from the last one until a group walks on. */
const CHANGE_MS = 618;
const GO_ON_MS = 1000;
/** Driven away: units a second, and how far out of the mansion. */
const FLEE_SPEED = 968;
const FLEE_DISTANCE = 360;

export class BIZVisitor {
  /** Those on the screen, counted by the mansion's view while it is drawn. */
  static showVisitorCount = 0;
  /** Since the program started. */
  static createdCount = 0;
  private static isInitDone = false;
  private static lastCreatorDuring: number = E_BIZConfig.VisitorCreateIntervalActive;

  /** The next world begins with the first ones again. */
  static resetInit(): void {
    BIZVisitor.isInitDone = false;
  }

  /** One step: now and then somebody comes along, and at the beginning up to two at once. */
  static generate(mansion: MansionActor, isSecond = false): void {
    const { mansion: state, node, visitor } = mansion.venue;
    const { sdPlayer } = MyServer;
    state.visitorUnlock ||= FeatureUnLockUtils.isFeatureUnlock(sdPlayer, E_GameFeature.Visitor);
    if (!state.visitorUnlock) return;
    const isDrawn = !!node?.activeInHierarchy;
    const pause = isDrawn ? E_BIZConfig.VisitorCreateIntervalActive : E_BIZConfig.VisitorCreateIntervalNative;
    const isDue = !BIZVisitor.isInitDone || BIZVisitor.lastCreatorDuring >= pause;
    if (isDue && (isDrawn ? BIZVisitor.showVisitorCount : visitor.size()) < MOST_IN_VIEW) {
      BIZVisitor.lastCreatorDuring = 0;
      sendAcross(mansion);
    }
    BIZVisitor.lastCreatorDuring += WORLD_DT;
    if (BIZVisitor.isInitDone) return;
    if (visitor.size() >= FIRST_ONES) BIZVisitor.isInitDone = true;
    else if (!isSecond && !(GuideMain.GUIDE_ENABLE && GuideMain.isInGuideOrWaitToGuide())) BIZVisitor.generate(mansion, true);
  }

  static isFirstFill(): boolean {
    return !BIZVisitor.isInitDone;
  }

  static create(venue: VenueActor, kind: number): VisitorActor | null {
    const config = CDVisitor.getData(kind);
    if (!config) {
      console.warn(`can not find visitor config.id = ${kind}`);
      return null;
    }
    const visitor = assign(SBIZVisitor.create(), { config });
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.Visitor, name: config.name, currVenue: venue }, { visitor });
    actor.putCanClick(E_ActorCanClickType.Visitor, 1);
    const scale = kind === SMALL_KIND ? SMALL_SCALE : 1;
    assign(actor.showConfig, { action: 'Run', aniSpeed: 1, scaleX: scale, scaleY: scale });
    BIZMove.setMoveSpeed(actor, config.speed);
    BIZVenue.addActor(venue, actor);
    BIZNpc.check(venue);
    return actor;
  }

  static enterVenue(actor: VisitorActor): void {
    actor.currVenue.venue.putVisitor(actor.uniqId, actor);
  }

  static leftVenue(actor: VisitorActor): void {
    actor.currVenue.venue.removeVisitor(actor.uniqId);
  }

  /** One step. */
  static update(actor: VisitorActor): void {
    const { visitor, moveInfo, world } = actor;
    if (visitor.banishTime > 0 && world.gameTime - visitor.banishTime >= BIZNpcDiPiXiaoHei.driveDuration) {
      flee(actor);
      return;
    }
    if (moveInfo.moveStatus === E_BIZMoveStatus.Stop && visitor.generateCount < visitor.config.customerCount) {
      visitor.clickTimeInterval += WORLD_DT;
      if (!visitor.clickDone && visitor.clickTimeInterval >= VisitorClickTimeInterval) {
        visitor.clickTimeInterval = 0;
        moveInfo.moveStatus = E_BIZMoveStatus.Move;
      }
    }
    if (visitor.clickDone) change(actor);
  }

  /** The player taps him. Whoever has agreed answers no more. */
  static click(actor: VisitorActor): boolean {
    const { visitor, moveInfo } = actor;
    AudioMgr.playEffect('zhaolan');
    if (isTaken(visitor)) return false;
    if (BIZCustomer.customerIdMap.size() >= BIZCustomer.venueCustomerMaxCount) {
      SuspendTip.add('当前格斗馆可容纳的人数已达上限');
      return false;
    }
    if (SDRes.getResNum(MyServer.sdPlayer, E_ResId.Vitality) <= 0) {
      businessHooks.lacks(E_ResId.Vitality);
      return false;
    }
    visitor.clickTimeInterval = 0;
    visitor.clickCount++;
    if (visitor.config.isClickStop) moveInfo.moveStatus = E_BIZMoveStatus.Stop;
    if (visitor.clickCount < visitor.config.needClickCount) return true;
    BIZVisitor.clickComplete(actor, E_VisitorClick.Player);
    MyServer.report('business/customer/UseVitality', { count: 1 });
    return true;
  }

  /** He is won over, and stands until his customers are there. */
  static clickComplete(actor: VisitorActor, by: E_VisitorClick): void {
    const { visitor, moveInfo, world } = actor;
    if (isTaken(visitor)) return;
    visitor.clickDone = true;
    visitor.lastGenerateTime = world.gameTime;
    moveInfo.moveStatus = E_BIZMoveStatus.Stop;
    world.dispatch(E_BIZWorldEvent.VisitorClickComplete, actor, by);
  }

  /** Driven away, to the side where the other one isn't. */
  static banish(actor: VisitorActor, by: Point): void {
    const { visitor, moveInfo, world, currVenue: mansion } = actor;
    actor.removeCanClick(E_ActorCanClickType.Visitor);
    const dx = (by.x > actor.x ? -1 : 1) * (mansion.width / 2 + FLEE_DISTANCE) - actor.x;
    const dy = MathUtils.random(VisitorWalkMinY, mansion.height) - mansion.height / 2 - actor.y;
    const distance = Math.hypot(dx, dy);
    assign(visitor, { clickCount: 0, banishDx: dx / distance, banishDy: dy / distance, banishTime: world.gameTime });
    moveInfo.moveStatus = E_BIZMoveStatus.Move;
    world.dispatch(E_BIZWorldEvent.VisitorBanish, actor);
    BIZMove.setMoveSpeed(actor, FLEE_SPEED);
  }
}

/** Won over already, or driven away. */
const isTaken = ({ clickDone, generateCount, banishTime }: SBIZVisitor): boolean => clickDone || generateCount > 0 || banishTime > 0;
/** Whether he stands for several customers, who come one after the other. */
const isGroup = ({ config }: SBIZVisitor): boolean => config.id > PAIR_KIND;

// ---- coming ----

function sendAcross(mansion: MansionActor): void {
  const kind = getTypeByRate();
  const actor = BIZVisitor.create(mansion, kind);
  if (!actor) return;
  const isFromLeft = BIZVisitor.createdCount % 2 === 0;
  const far = getFarEnd(mansion);
  const margin = actor.width / 2;
  const drawY = (): number => MathUtils.random(VisitorWalkMinY, VisitorWalkMaxY) - mansion.height / 2;
  let from: number;
  let to: number;
  if (BIZVisitor.isFirstFill()) {
    from = (isFromLeft ? 1 : -1) * MathUtils.random(0, far / 2);
    to = from > 0 ? -far : far;
  } else {
    from = getViewMiddle(mansion) + (isFromLeft ? -1 : 1) * getHalfView(mansion);
    to = isFromLeft ? far : -far;
  }
  assign(actor, { x: from + (from > 0 ? margin : -margin), y: drawY() });
  BIZMove.goStraight(actor, { x: to - (to > 0 ? margin : -margin), y: drawY() }, () => BIZActor.destroy(actor));
  BIZVisitor.createdCount++;
  BIZNpc.addVisitorGenCount(mansion.world);
}

/** Some kinds come only once in so many visitors, and only to a popular house. */
function getTypeByRate(): number {
  const usual = CDVisitor.dataMap.getKeys()[0];
  const popularity = MyServer.sdPlayer.getProperty(E_PlayerPropertyId.Popularity);
  if (!BIZVisitor.createdCount) return usual;
  const { visitorRate } = CEVisitorRate;
  for (const [i, period] of visitorRate.getKeys().entries()) {
    if (period > 0 && BIZVisitor.createdCount % period) continue;
    const kinds = visitorRate.getValues()[i];
    for (const [at, kind] of kinds.getKeys().entries())
      if ((CDVisitor.getData(kind)?.unlockPopularity ?? 0) <= popularity && random() < kinds.getValues()[at]) return kind;
  }
  return usual;
}

// ---- going ----

/** Turns into customers, once the mansion can take them in. */
function change(actor: VisitorActor): void {
  const { visitor, moveInfo, world } = actor;
  const { config, generateCount } = visitor;
  const waited = world.gameTime - visitor.lastGenerateTime;
  if (!BIZMansion.places) return;
  if (!isGroup(visitor)) {
    if (waited > 0 && waited <= WORLD_DT) world.dispatch(E_BIZWorldEvent.CreateCustomerBulb, actor, config.id === PAIR_KIND ? 2 : 1);
    if (waited < CHANGE_MS) return;
    createCustomer(actor);
    BIZActor.destroy(actor);
  } else if (generateCount < config.customerCount) {
    if (waited < CHANGE_MS) return;
    world.dispatch(E_BIZWorldEvent.CreateCustomerBulb, actor, 1);
    createCustomer(actor);
  } else if (waited >= GO_ON_MS) {
    moveInfo.moveStatus = E_BIZMoveStatus.Move;
    BIZMove.setMoveSpeed(actor, config.speed * (1 + waited / 200));
  }
}

/** The next customer, or both of a pair side by side. */
function createCustomer(actor: VisitorActor): void {
  const { visitor, currVenue, world, uniqId, moveInfo } = actor;
  const { id, customerCount } = visitor.config;
  const count = id === PAIR_KIND ? 2 : 1;
  visitor.lastGenerateTime = world.gameTime;
  for (let i = count - 1; i >= 0; i--) {
    visitor.generateCount++;
    const beside = count > 1 ? (PAIR_WIDTH / count) * (i + 0.618 * random()) - PAIR_WIDTH / 2 : 0;
    const place = { x: actor.x + beside, y: actor.y + 1 + (count > 1 ? MathUtils.random(...PAIR_DY) : 0) };
    const made = BIZCustomer.generate(currVenue, 1, place, E_BIZCustomerCreateFrom.Click);
    if (!made) continue;
    assign(made.customer, { visitorId: uniqId, visitorGenerateCount: customerCount });
    made.moveInfo.currDirX = moveInfo.currDirX;
  }
}

/** On his own way he runs as well. */
function flee(actor: VisitorActor): void {
  const { visitor, moveInfo, currVenue: mansion } = actor;
  actor.x += visitor.banishDx * moveInfo.moveSpeedV;
  actor.y += visitor.banishDy * moveInfo.moveSpeedV;
  const isOut = Math.abs(actor.x) >= mansion.width / 2 + actor.width || actor.y < -mansion.height / 2 - actor.height;
  if (isOut) BIZActor.destroy(actor);
}
