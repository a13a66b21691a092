// The gate on the ground floor, whose doors slide open for customers, and the sign with the rating of the house.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { CDVenueLevel } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { Business, E_Business, OverviewMgr, Venue } from '../../../../data/struct';
import { type SceneNode, stopMotions } from '../../../../engine';
import { E_BIZVenueType, E_BIZWorldEvent, E_TaskType } from '../../../../shared/enums';
import { SDBusiness } from '../../../../shared/server_data/SDBusiness';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { follow } from '../../../kit/follow';
import { weakNode } from '../../../new_guide/guideNodes';
import { WndBusinessRank } from '../../rank/WndBusinessRank';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { fadeWithNight, followTheNight, isNight } from '../../scenery/night';
import { everyFrame, forever, once, Slot, swing, times, to } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';
import { makeEntrance } from './makeEntrance';

const { FightHall } = E_BIZVenueType;
/** So much of an open door is still seen. */
const DOOR_EDGE = 9;
/**
 * The time is looked at only every CLOSE_CHECK_MS, so the doors begin to close between 2618 and
 * about 4236 ms after the last customer.
 */
const STAY_OPEN_MS = 2618;
const CLOSE_CHECK_MS = 1618;

export class FightingHall {
  /**
   * Three things run side by side: the request that opens the hall at the server, the building
   * site while it waits, and the open front once it looks finished. The sign with the rating is
   * independent of them.
   */
  static init(map: SceneNode): void {
    const back = NodeUtils.need(map, 'venue_back/fighting_hall');
    const front = NodeUtils.need(map, 'venue_font/fighting_hall');
    const [board, rating] = ['venue_back', 'venue_font'].map((side) => NodeUtils.need(map, `${side}/mansion_sign`).children[0]);
    // Gates come and go with the skins of the house. The scene hears for them, and ends with its listeners.
    let openDoors = (): void => {};
    const { scene } = MansionEffect.wnd;
    // The arrow looks up openDoors at each event. Handing over the function itself would keep the
    // empty one from above, and no gate would ever move.
    scene.venueActor.world.on(E_BIZWorldEvent.OpenFightingHallDoor, scene, () => openDoors());
    const isShown = (): boolean => !!E_ME_Show.FightingHall || MansionEffectUtils.isVenueShowOpen(FightHall);
    // Taken before anything is set up: a hall that is already open on entering the mansion gets no
    // sweep of light, one that is finished while the player is here does.
    let isNew = !isShown();
    FightingHall.initGameSign(rating);
    MansionEffectUtils.confirmWhenBuilt(back, FightHall);
    // No callback goes with the site, because the check below notices by itself when the time is
    // over.
    if (isNew)
      MansionEffect.showWhen(
        back,
        () => MansionEffectUtils.isVenueShowWaiting(FightHall),
        () => MansionEffectUtils.playUnlock(FightHall),
      );
    MansionEffect.showWhen(back, isShown, () => {
      board.active = false;
      MansionEffectUtils.loadSkinPrefab(NodeUtils.need(map, 'venue_font/hall_name'), 'sign_open');
      MansionEffectUtils.loadSkinPrefab(front, 'fighting_hall', (gate) => {
        // Every new skin brings another gate, so the function that moves the old doors is replaced
        // here.
        openDoors = updateDoorSkin(gate);
        // The light passes over the frame that shows at this hour, as the other one is faded out.
        // Clearing isNew afterwards keeps a later change of skin from repeating it.
        if (isNew) MansionEffectUtils.sweep(NodeUtils.need(gate, isNight() ? 'door_frame_night' : 'door_frame_day'), 0.1);
        isNew = false;
      });
    });
  }

  /** Before the first hall and the plaza the house has no rating. */
  private static initGameSign(parent: SceneNode): void {
    const slot = new Slot(parent, MansionEffect.countLoad);
    const reveal = makeEntrance(parent, 'enter_business_rank', () => WndBusinessRank.open());
    weakNode(parent, [E_TaskType.BusinessLevel], { reveal });
    // No level is above Infinity, so the first sign appears without a sweep. After that a step
    // from 3 to 4 gets one, and a step down doesn't.
    let shownLevel = Infinity;
    const show = (): void => {
      const { sdPlayer } = MyServer;
      const level = SDVenue.isVenueOpen(sdPlayer, FightHall) && MansionEffectUtils.isPlazaBuilt() ? sdPlayer.business.level : 0;
      slot.show(`business/mansion/game_sign/sign_${level}`, (sign) => {
        dressSign(sign, level);
        // A motion waits until the sign can be seen.
        if (level > shownLevel) once(sign, () => MansionEffectUtils.sweep(sign, 0.18));
        // Set when the sign has arrived, not when it was asked for, so the next one is compared
        // with what was really on show.
        shownLevel = level;
      });
    };
    // The level alone isn't enough to listen to: sign 0 gives way to the real one when the hall
    // opens or the plaza is built, too.
    follow(parent, show, [Business, E_Business.LEVEL, E_Business.VENUE], Venue.TOTAL_EVENT_ID, OverviewMgr);
  }
}

function dressSign(sign: SceneNode, level: number): void {
  // A level without a row, or a row without offsets, leaves the sign at 0, 0.
  const { signDx = 0, signDy = 0 } = CDVenueLevel.getData(level) ?? {};
  assign(sign, { x: signDx, y: signDy });
  followTheNight(sign.child('game_sign_light'));
  const pop = sign.child('pop_sign');
  // Not every sign has this mark; those without it are finished here.
  if (!pop) return;
  everyFrame(sign, () => (pop.active = SDBusiness.isCanLevelUp(MyServer.sdPlayer)));
  forever(pop, times(2, swing({ angle: -15 }, { angle: 0 }, 0.1)), 5);
}

/** Gives what opens its doors. */
function updateDoorSkin(gate: SceneNode): () => void {
  const part = (name: string): SceneNode => NodeUtils.need(gate, name);
  fadeWithNight(part('door_frame_day'), 255, 0);
  followTheNight(part('door_frame_night'));
  followTheNight(part('door_floor__night_light'));
  return slideDoors(gate, part('door_left'), part('door_right'));
}

/** Each customer keeps them open a while longer. They move at one speed, wherever they stand. */
function slideDoors(gate: SceneNode, left: SceneNode, right: SceneNode): () => void {
  // The narrower door sets the way for both, less the edge that remains in sight: widths of 100
  // and 110 give 100 - 9 = 91.
  const travel = Math.min(left.width, right.width) - DOOR_EDGE;
  // These are the places to which the doors return, so this function must be called while the gate
  // still stands closed.
  const [leftClosed, rightClosed] = [left.x, right.x];
  let closeTime = 0;
  // Way is the distance from the closed position, 0 for shut and travel for open. The full way
  // takes 1 s; with a travel of 91 and the right door 45.5 from its goal, it takes 0.5 s. The
  // right door is measured for both, since they always move by the same amount in opposite
  // directions.
  const move = (way: number): number => {
    const seconds = Math.abs(rightClosed + way - right.x) / travel;
    // The old motions have to end first, or they would go on pulling the doors the other way when
    // a customer comes while they close.
    stopMotions(left);
    stopMotions(right);
    once(left, to({ x: leftClosed - way }, seconds));
    once(right, to({ x: rightClosed + way }, seconds));
    return seconds;
  };
  const check = (): void => {
    // A closeTime of 0 means that the doors are shut or already closing, so they aren't sent off
    // again at each check.
    if (!closeTime || ITimer.getClientTime() < closeTime) return;
    closeTime = 0;
    move(0);
  };
  ITimer.loop(CLOSE_CHECK_MS, gate, check);
  return () => {
    // The time is set anew and not added up, so a crowd arriving together keeps the doors open no
    // longer than its last customer does.
    closeTime = ITimer.getClientTime() + STAY_OPEN_MS;
    move(travel);
  };
}
