// The halls of the upper floors: boarded up, a building site, finished and waiting for the player, and open.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { CDGameConfig, CDVenue } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { MAX_Z, type SceneNode } from '../../../../engine';
import { E_BIZVenueType, E_ExtendBuilding, E_ExtendState, E_RedPointType } from '../../../../shared/enums';
import { SDGeneralCount } from '../../../../shared/server_data/SDGeneralCount';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { fill } from '../../../kit/fill';
import { RedPointUtils } from '../../../utils/RedPointUtils';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { followTheNight } from '../../scenery/night';
import { blink, forever, Slot } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';

/**
 * The strings build node names and picture paths: 'gravity' and 'gravity_room' lead to
 * venue_back/gravity, gravity_room_lock and gravity_room_light_door_2, so a change here needs the
 * same change in the map and the prefab.
 */
interface Row {
  readonly hall: E_BIZVenueType;
  readonly extension: E_ExtendBuilding;
  /** Names its nodes in the map and the folder of its pictures. */
  readonly folder: string;
  /** Begins the names of its pictures and parts. */
  readonly room: string;
  /**
   * Kept apart from the folder because the two can differ: the bathroom's folder is 'bathroom',
   * its prefab 'batch_room'.
   */
  readonly prefab: string;
  /**
   * A truthy value under this key in E_ME_Show makes the hall count as open whatever the state of
   * its venue.
   */
  readonly forced: keyof typeof E_ME_Show;
}

const [V, X] = [E_BIZVenueType, E_ExtendBuilding];
export const FLOOR_HALLS: readonly Row[] = [
  { hall: V.GravityChamber, extension: X.GravityChamber, folder: 'gravity', room: 'gravity_room', prefab: 'gravity', forced: 'Gravity' },
  { hall: V.AbilityChamber, extension: X.AbilityChamber, folder: 'ability', room: 'ability_room', prefab: 'ability', forced: 'Ability' },
  { hall: V.Bathroom, extension: X.Bathroom, folder: 'bathroom', room: 'bathroom', prefab: 'batch_room', forced: 'BathRoom' },
  { hall: V.TherapyRoom, extension: X.TherapyRoom, folder: 'therapy', room: 'therapy_room', prefab: 'therapy', forced: 'Therapy' },
];

export class FloorHall {
  private readonly lock: SceneNode;
  private readonly open: SceneNode;
  private readonly front: SceneNode;
  private readonly offer: Slot;
  /**
   * Goes from false to true once and is not reset, so a hall that stays waiting through many
   * updates starts its unlocking a single time.
   */
  private isSiteShown = false;

  static initAll(map: SceneNode): void {
    for (const row of FLOOR_HALLS) new FloorHall(map, row);
  }

  private constructor(
    map: SceneNode,
    private readonly row: Row,
  ) {
    const { folder, room, hall } = row;
    const back = NodeUtils.need(map, `venue_back/${folder}`);
    this.lock = NodeUtils.need(back, `${room}_lock`);
    this.open = NodeUtils.need(back, `${room}_open_show`);
    this.front = NodeUtils.need(map, `venue_font/${folder}`);
    this.offer = new Slot(this.lock, MansionEffect.countLoad);
    fill(this.front, { name: CDVenue.getData(hall)?.name ?? '' });
    // A hall that is already open skips this picture, since showOpen hides the lock node anyway.
    if (!this.isShown) MansionEffect.loadDynamicSprite(this.lock, `${folder}/${room}_lock`);
    MansionEffect.listenUpdate(back, () => this.check());
  }

  private get isShown(): boolean {
    return !!E_ME_Show[this.row.forced] || MansionEffectUtils.isVenueShowOpen(this.row.hall);
  }

  private check(): boolean {
    const { hall, extension } = this.row;
    const { isShown } = this;
    const isWaiting = MansionEffectUtils.isVenueShowWaiting(hall);
    if (isWaiting && !this.isSiteShown) {
      // Raised before the playback starts, so that an update arriving while it runs can't start a
      // second one.
      this.isSiteShown = true;
      // Each step hangs on the callback of the one before: playUnlock leads to the unlock button,
      // and the button to the sweep over the open hall.
      MansionEffectUtils.playUnlock(hall, () => MansionEffectUtils.createUnLockBtn(hall, () => MansionEffectUtils.sweep(this.open, 0.08)));
    }
    // The building offer is left for one case: the hall is neither open nor waiting, and its
    // extension is in some state other than NeedLevel. It is decided anew at each check, so the
    // offer also goes away once building moves on to waiting.
    if (isShown || isWaiting || SDVenue.getExtendState(MyServer.sdPlayer, extension) === E_ExtendState.NeedLevel) this.offer.clear();
    else this.offer.show('business/mansion/can_build');
    if (isShown) this.showOpen();
    return isShown;
  }

  private showOpen(): void {
    const { hall, folder, room, prefab, forced } = this.row;
    this.lock.active = false;
    MansionEffectUtils.loadVenueOpenSkin(this.open, folder, `${room}_open`);
    MansionEffectUtils.loadPrefab(prefab, this.front, (lights) => {
      // Puts the lights behind those children of the front node that have a z-index of 0 or more.
      lights.zIndex = -1;
      followTheNight(NodeUtils.need(lights, 'just_night'));
      forever(NodeUtils.need(lights, `${room}_light_door_2`), E_ME_Show[forced] ? 3 : 60, blink(1));
      pointAtGame(lights, hall);
    });
  }
}

/** A bubble tells that the steps of the hall's game are full, on the days when it can be played. */
function pointAtGame(host: SceneNode, venueId: E_BIZVenueType): void {
  // A missing config row and a row without a step resource both end as 0, and the hall then gets
  // no bubble.
  const resId = CDGameConfig.getData(venueId)?.stepResId ?? 0;
  if (!resId) return;
  // The hall opens before the player's eyes, and has steps a little later.
  const needNum = (): number => {
    const { sdPlayer } = MyServer;
    const most = SDVenue.isGameOpen(sdPlayer, venueId) ? SDGeneralCount.getCountRecoverConfig(sdPlayer, resId)?.maxValue : null;
    // With the game closed, or no recovery config for the resource, the threshold becomes a number
    // that no real count reaches, so reachedRes can't be met. A plain 0 here would be met at once.
    return most ?? Number.MAX_SAFE_INTEGER;
  };
  RedPointUtils.setRedPoint(host, [[E_RedPointType.reachedRes, { resId, needNum, venueId }]], 0, MAX_Z, -100, 40, true);
}
