// The player's home: the mansion with its halls, who walks before it, and the ways to everything else.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { commonSounds } from '../../../api/audio/sounds';
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SBIZWorld } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { backgroundSteps } from '../../../game/loginSteps';
import { ProtoRpcTracker } from '../../../proto/ProtoRpcTracker';
import { tellSDK } from '../../../sdk/events';
import { E_BIZConfig, E_BIZVenueType, E_BIZWndZIndex, E_BIZWorldEvent, E_SDKEvent } from '../../../shared/enums';
import { WndCustomerUnlockTips } from '../../customer/WndCustomerUnlockTips';
import { BIZUILayer } from '../../hud/BIZUILayer';
import { homeChecks } from '../../kit/homeChecks';
import { BIZCamera } from '../common/BIZCamera';
import { BIZLayer } from '../layers/BIZLayer';
import { EVENT_BIZ_MAP_LOAD_COMPLETE } from '../layers/BIZMap';
import { BusinessScreen } from '../layers/BusinessScreen';
import { sceneHooks } from '../layers/sceneHooks';
import { Arrivals } from './arrivals';
import { Doors } from './doors';
import { hearCustomersComing, helpRecruitLesson, listenWeakGuide } from './guidance';
import { listenCustomerSkill } from './vitality';

const { Mansion } = E_BIZVenueType;
/** The view begins so far above the lower edge: on the ground floor. */
const GROUND_DY = 220;
const CHECKS_AFTER_MS = 200;
const ARRIVALS_AFTER_MS = 2000;
/** A screen that covers the mansion waits for it so long. */
const COVER_MS = 5000;
/** Until the player has seen it. */
const SIGHT_MS = 100;
const LIGHT_MS = 1200;

export class WndMansion extends BusinessScreen {
  override fullScreen = true;
  /** The map is there and dressed, or will not come. */
  initMansionEffectDone = false;
  private scenery = (): number => 0;

  override init(): void {
    const { playerId } = MyServer.sdPlayer;
    AudioMgr.pushMusic('WndMansion', 'BGM_home', true);
    const newRole = `new_create_role_${playerId}`;
    if (Loader.getLocalStorage(newRole)) tellSDK(E_SDKEvent.SDK_CreateRole, () => Loader.clearLocalStorage(newRole));

    const venue = this.venueOf(Mansion);
    this.showVenue(venue, new BIZLayer(venue), () => new BIZUILayer());
    const { scene } = this;
    scene.y = (venue.height - WndMgr.sh) / 2 - GROUND_DY;
    BIZCamera.clampInView(venue);
    const doors = new Doors(venue, scene);
    IAsync.on(EVENT_BIZ_MAP_LOAD_COMPLETE, this, (venueType, map) => {
      if (venueType !== Mansion) return false;
      // Loads are answered before the timers of their frame, and this one builds the controls as well.
      if (map) ITimer.frameOnce(2, this, () => this.dress(map, doors));
      else this.initMansionEffectDone = true;
      return !!map;
    });

    hearCustomersComing(this);
    listenCustomerSkill(scene);
    listenCustomerUnlock(this, venue.world);
    listenWeakGuide(scene, doors, this.layers[E_BIZWndZIndex.UI]);
    ITimer.once(CHECKS_AFTER_MS, this, () => homeChecks.run());
    const arrivals = new Arrivals(venue, scene);
    ITimer.once(ARRIVALS_AFTER_MS, this, () => {
      AudioMgr.prepareEffects(commonSounds);
      ITimer.frameLoop(1, this, () => arrivals.update());
    });
    tellSDK(E_SDKEvent.SDK_SetRoleInfo, false);
  }

  private dress(map: SceneNode, doors: Doors): void {
    doors.initDoor(map);
    helpRecruitLesson(this, this.scene, this.layers[E_BIZWndZIndex.UI], map);
    this.scenery = sceneHooks.dressMansion(map, this);
    this.initMansionEffectDone = true;
  }

  /** Closes the window over the mansion as soon as that can be seen. */
  static waitToOpen(cover: { close(): void }): void {
    const since = ITimer.getFrameTime();
    const look = (): void => {
      const mansion = WndMgr.getWindowsByClass(WndMansion);
      const isReady = !!mansion?.initMansionEffectDone && mansion.scenery() <= 0;
      if (!isReady && ITimer.getFrameTime() - since < COVER_MS) return;
      ITimer.clear(WndMgr.gameRunNode, look);
      cover.close();
      ITimer.once(SIGHT_MS, WndMgr.gameRunNode, () => backgroundSteps.run());
    };
    // The cover may be gone already: a comic that could not be loaded.
    ITimer.frameLoop(1, WndMgr.gameRunNode, look);
  }

  /** Brings the player home, and then goes on. */
  static tryToReturn(then: () => unknown): void {
    WndMansion.open();
    then();
  }
}

/** New kinds of customers are presented one after the other, the latest first, and not while a new device has its moment. */
function listenCustomerUnlock(screen: WndMansion, world: SBIZWorld): void {
  const { eventMgr } = world.customerMgr;
  let holdUntil = 0;
  const hold = (ms = LIGHT_MS): void => void (holdUntil = world.gameTime + ms + 2 * E_BIZConfig.WORLD_DT);
  for (const event of [E_BIZWorldEvent.UnlockDeviceLight, E_BIZWorldEvent.UnlockStreetBuildingLight]) world.on(event, screen, hold);
  const tell = (): void => {
    const newest = eventMgr.getNewUnlockKeys().at(-1);
    if (!newest) ITimer.clear(screen, tell);
    else if (!ProtoRpcTracker.isNetReqDoing() && world.gameTime >= holdUntil) {
      eventMgr.removeNewUnlock(newest);
      WndCustomerUnlockTips.checkToOpen(newest);
    }
  };
  world.on(E_BIZWorldEvent.CustomerUnlockNew, screen, () => void ITimer.frameLoop(1, screen, tell));
}
