// What the entrances share: how far a hall looks, its building site, the button that opens it, and the skin of the house.
import { IAsync } from '../../../api/event/IAsync';
import { FlashLightUtils } from '../../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type Point, random, type SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType, E_ExtendBuilding, E_MansionSkinType } from '../../../shared/enums';
import { SDPlayerProfile } from '../../../shared/server_data/SDPlayerProfile';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { ask } from '../../kit/requests';
import { addHandLight } from '../../new_guide/hand';
import { Attempts } from '../../utils/Attempts';
import { pages } from '../../utils/pages';
import { E_ME_Show } from '../scenery/E_ME_Show';
import { forever, loadPrefab, once, put, Slot, to } from '../scenery/props';
import { UnlockVenueEffectNode } from '../scenery/UnlockVenueEffectNode';
import { makeEntrance } from './entrance/makeEntrance';
import { MansionEffect } from './MansionEffect';

export type SkinDir = 'def' | 'dragon_boat';

/** Of a hall that the tables don't know. */
const CONSTRUCTION_MS = 120_000;
const CELEBRATE_MS = 520;
const DEBUG_CELEBRATE_MS = 1618;

/**
 * Tells the server that a finished hall may open. An empty answer counts as a refusal.
 */
const confirm = async (venueId: E_BIZVenueType): Promise<boolean> => !!(await ask('business/venue/VenueUnlockComplete', { venueId }));

export class MansionEffectUtils {
  static constructionMs(hall: E_BIZVenueType): number {
    const row = CDVenue.getData(hall);
    // The table counts in seconds: an unlockTime of 30 gives 30 * E_Timer.Second.
    return row ? row.unlockTime * E_Timer.Second : CONSTRUCTION_MS;
  }

  /** A finished hall looks open before the player has opened it. */
  static isVenueShowOpen(hall: E_BIZVenueType, player = MyServer.sdPlayer): boolean {
    // Only a hall that waits to be opened is judged by the clock. For the others the recorded
    // state decides.
    if (!SDVenue.isVenueWaitToOpen(player, hall)) return SDVenue.isVenueOpen(player, hall);
    // With a buildingTime of 1,000,000 and 120,000 ms of work, the hall looks open from server
    // time 1,120,000 on, that moment included. Without a record the start counts as 0.
    return (player.business.getVenue(hall)?.buildingTime ?? 0) + MansionEffectUtils.constructionMs(hall) <= ITimer.getServerTime();
  }

  static isVenueShowWaiting(hall: E_BIZVenueType): boolean {
    return SDVenue.isVenueWaitToOpen(MyServer.sdPlayer, hall);
  }

  static isPlazaBuilt(player = MyServer.sdPlayer): boolean {
    return player.overviewMgr.getExpansionLog(E_ExtendBuilding.Plaza) > 0;
  }

  // ---- skins ----

  static getSkinDir(player = MyServer.sdPlayer): SkinDir {
    return SDPlayerProfile.getUseMansionSkin(player) === E_MansionSkinType.DragonBoat ? 'dragon_boat' : 'def';
  }

  /** Draws now, and for each new skin. */
  static followSkin(owner: SceneNode, draw: (dir: SkinDir) => unknown): void {
    // The skin is read anew at each event, so a draw gets the one in use at that moment. Draw runs
    // more than once for the same owner and must cope with what it drew before.
    const show = (): void => void draw(MansionEffectUtils.getSkinDir());
    IAsync.on(E_AsyncEvent.MansionSkinUpdate, owner, show);
    show();
  }

  /** The layout of this name in the folder of the skin in use. */
  static loadSkinPrefab(parent: SceneNode, name: string, dress?: (node: SceneNode) => unknown, isCounted = true): void {
    // With isCounted false the loads stay out of MansionEffect's count, and the screen doesn't
    // wait for them.
    const slot = new Slot(parent, isCounted ? MansionEffect.countLoad : undefined);
    MansionEffectUtils.followSkin(parent, (dir) => slot.show(`business/mansion/skin/${dir}/${name}`, dress));
  }

  /** The open front of a hall. Each skin has a sibling of the node that tells its place. */
  static loadVenueOpenSkin(node: SceneNode, folder: string, name: string): void {
    // For the name "gate" the default skin uses the sibling "gate", and dragon_boat uses
    // "gate_dragon_boat", both as place and as picture. Without such a sibling the node stays
    // where it is and only its picture changes.
    MansionEffectUtils.followSkin(node, (dir) => {
      const image = dir === 'def' ? name : `${name}_${dir}`;
      moveTo(node, node.parent?.child(image));
      MansionEffect.loadDynamicSprite(node, `${folder}/${image}`);
    });
  }

  /**
   * The node joins its parent before dress runs, so dress may convert positions and use what is
   * around it. The load is counted from the moment of this call, not from the arrival.
   */
  static loadPrefab(name: string, parent: SceneNode, dress?: (node: SceneNode) => unknown): void {
    const arrive = (node: SceneNode): void => {
      parent.addChild(node);
      dress?.(node);
    };
    loadPrefab(`business/mansion/${name}`, parent, arrive, MansionEffect.countLoad());
  }

  // ---- from the building site to the open door ----

  /** The building site at the hall's door, and what follows when it is finished. */
  static playUnlock(hall: E_BIZVenueType, done?: () => unknown): void {
    // A missing or zero buildingTime means that the work starts now. If it began 30 s ago and
    // takes 120 s, the site is put up and done follows in 90 s; if the time is already over, done
    // runs at once and no site appears.
    const now = ITimer.getServerTime();
    const start = MyServer.sdPlayer.business.getVenue(hall)?.buildingTime || now;
    const end = start + MansionEffectUtils.constructionMs(hall);
    if (now >= end) return void done?.();
    const { overActors } = MansionEffect;
    put(overActors, new UnlockVenueEffectNode(start, end), { ...doorOf(hall), zIndex: 100 });
    if (done) ITimer.once(end - now, overActors, done);
  }

  /** For what opens without the player. A refusal or a lost answer is followed by another try. */
  static confirmWhenBuilt(owner: SceneNode, hall: E_BIZVenueType): void {
    // The check itself never waits for the server: it sends the request, returns false, and is
    // done only when a later run finds the hall open. It runs every few frames, so attempts has to
    // decide when the next request is due.
    const attempts = new Attempts();
    MansionEffect.listenUpdate(owner, () => {
      if (SDVenue.isVenueOpen(MyServer.sdPlayer, hall)) return true;
      // A yes from the server isn't enough: the try succeeds only if the player's own data show
      // the hall as open too.
      const tell = async (): Promise<boolean> => (await confirm(hall)) && SDVenue.isVenueOpen(MyServer.sdPlayer, hall);
      if (attempts.isDue && MansionEffectUtils.isVenueShowOpen(hall)) void attempts.make(tell);
      return false;
    });
  }

  /**
   * Puts a button at the door of a finished hall. A tap asks the server, then lets the caller show
   * the open hall, removes the button, and after a short pause opens the page that celebrates it.
   */
  static createUnLockBtn(hall: E_BIZVenueType, unlocked: () => unknown): void {
    const { overActors } = MansionEffect;
    MansionEffectUtils.loadPrefab('venue_wait_open', overActors, (button) => {
      const { x, y } = doorOf(hall);
      assign(button, { x, y: y - button.height / 2, zIndex: 100 });
      const squash = (scaleY: number, seconds: number) => to({ scaleY }, seconds);
      forever(NodeUtils.need(button, 'door'), squash(0.9, 0.25), squash(1.05, 0.25), squash(0.95, 0.125), squash(1, 0.125), 1);
      // Each balloon's place is read once, before it moves, and remains the centre of its
      // drifting.
      for (const balloon of NodeUtils.need(button, 'balloon_bg').children) hover(balloon, balloon.x, balloon.y);
      addHandLight(button, 72, 44, 180, 0.75);
      const open = async (): Promise<void> => {
        const isDebug = !!E_ME_Show.DebugUnlockVenue;
        // Debugging skips the server. The button may have gone while the answer was on its way,
        // and then nothing more is done here; after a refusal it stays and can be tapped again.
        if (!(isDebug || (await confirm(hall))) || !button.isValid) return;
        unlocked();
        button.destroy();
        // The timer belongs to the layer, because the button that started it has just been
        // destroyed.
        ITimer.once(isDebug ? DEBUG_CELEBRATE_MS : CELEBRATE_MS, overActors, () => celebrate(hall, isDebug));
      };
      makeEntrance(button, null, open);
    });
  }

  /** Two bands of light pass over what is new. */
  static sweep(node: SceneNode, width: number): void {
    FlashLightUtils.show(node, null, 60, width, 1000, 2, 200);
  }
}

/**
 * Without a place the node stays where it is.
 */
export function moveTo(node: SceneNode, place: Point | null | undefined): void {
  if (!place) return;
  node.x = place.x;
  node.y = place.y;
}

/**
 * The door's place, converted from the scene's tree to the layer over the people, where the site
 * and the button are hung. It is returned as a plain x and y, which playUnlock spreads into the
 * properties of its node.
 */
function doorOf(hall: E_BIZVenueType): Point {
  const { x, y } = NodeUtils.coverNodePos(NodeUtils.need(MansionEffect.wnd.scene, `doors/door_${hall}`), MansionEffect.overActors);
  return { x, y };
}

/**
 * One round goes up and back, then starts the next with the same x and y. Passing the balloon's
 * current place instead would let it wander off bit by bit. If random() gave 0.75 each time, the
 * way up would end 9 to the right and 68 + 4.5 = 72.5 above, after 2.75 s.
 */
function hover(balloon: SceneNode, x: number, y: number): void {
  const drift = (dy: number) => to({ x: x + 36 * (random() - 0.5), y: y + dy + 18 * (random() - 0.5) }, 2 + random());
  once(balloon, drift(68), drift(0), () => hover(balloon, x, y));
}

function celebrate(hall: E_BIZVenueType, isDebug: boolean): void {
  const venue = MyServer.sdPlayer.business.getVenue(hall);
  // In debugging no server has recorded the opening, so the time is written into the local data
  // before the page opens.
  if (isDebug && venue) venue.unlockTime = ITimer.getServerTime();
  pages.hallOpened.open();
}
