// Quests that ask for a photo: the hall shows the device and how to zoom in, or asks for the device to be built first.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Event_Button_Touch } from '../../../api/nodes/button/Button';
import { SimpleColorNode } from '../../../api/nodes/SimpleColorNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { VenueActor } from '../../../data/struct_business';
import { animate, Prefab, platform } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZVenueType,
  E_BIZWndZIndex,
  E_BIZWorldEvent,
  E_HeroConfigId,
  E_TaskType,
} from '../../../shared/enums';
import { CEDevice } from '../../../shared/excel_extend/device';
import { fill } from '../../kit/fill';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import type { BusinessScreen } from '../layers/BusinessScreen';

const LOOK_MS = 200;
/** The story in which LiBai wants photos. */
const PHOTO_PLOT = 5;
const SPREAD = { by: 60, seconds: 0.9 };
/**
 * Both the file name of the prefab and the name by which a hint already in the hud is found.
 */
const HINT = 'gesture_hint';
const LIFTED: readonly string[] = ['end', 'cancel', 'click'];

/** Until the player logs out, once he has zoomed with two fingers. */
let photoGestureGuideDone = false;

/**
 * Two wishes can lead to the hint: the quest of the weak guide and the device kind left in
 * JumpPageUtils. Both are polled, since either may be set while the hall is already open. The
 * story is looked at just once, on entry.
 */
export function initPhotoGuide(screen: BusinessScreen): void {
  if (!GuideWeak.enable) return;
  const venue = screen.scene.venueActor;
  // Returns true when it has taken up the quest, which keeps checkJump from running in the same
  // tick.
  const checkWeakGuide = (): boolean => {
    const { quest } = GuideWeak;
    const guideLiBai = quest?.questType === E_TaskType.RecruitHeroCount && quest.param[0] === E_HeroConfigId.LiBai;
    const deviceType = quest?.questType === E_TaskType.PhotoDevice ? quest.param[1] : 0;
    // isBuilt also sends the request to build. While it says no, the quest is left alone and
    // looked at again in the next tick.
    if (!guideLiBai && !(deviceType && isBuilt(venue, deviceType))) return false;
    // An explicit wish shows the hint again even to a player who has zoomed before; showHint would
    // return at once otherwise.
    photoGestureGuideDone = false;
    GuideWeak.giveUp();
    // The LiBai quest names no device, so its hint is kept to the FightHall. A device quest has
    // already been matched with this hall by isBuilt.
    if (!guideLiBai || venue.venue.venueType === E_BIZVenueType.FightHall) showHint(screen, deviceType);
    return true;
  };
  // Who has pressed a task for a photo may be here already.
  const checkJump = (): void => {
    const { photoDevice } = JumpPageUtils;
    // A kind that belongs to another hall stays in photoDevice until that hall is opened.
    if (CDDeviceType.getData(photoDevice)?.venueId !== venue.venue.venueType || GuideMain.isInGuideOrWaitToGuide()) return;
    photoGestureGuideDone = false;
    if (isBuilt(venue, photoDevice)) showHint(screen, photoDevice);
    // Cleared even if the device is not built, so a jump asks for building once and not in every
    // tick.
    JumpPageUtils.photoDevice = 0;
  };
  ITimer.loop(LOOK_MS, screen, () => void (checkWeakGuide() || checkJump()));
  if (!checkWeakGuide() && !GuideWeak.inGuide && PlotActivateUtils.plotTaskId === PHOTO_PLOT) showHint(screen, 0);
}

/** Where none of the hall's devices of this kind is, the first one is asked for. */
function isBuilt({ venue, world }: VenueActor, deviceType: number): boolean {
  const devices = (venue.getTypeDevice(deviceType) ?? []).map(({ device }) => device);
  // One device with a level is enough.
  if (devices.some(({ levelConfig }) => levelConfig.size() > 0)) return true;
  // The lowest id counts as first. The sort works on the array made by map, so the venue's own
  // list keeps its order.
  const [first] = devices.map(({ config }) => config).sort((a, b) => a.id - b.id);
  if (first) world.dispatch(E_BIZWorldEvent.ToBuildPhotoDevice, first);
  return false;
}

function showHint(screen: BusinessScreen, deviceType: number): void {
  const venue = screen.scene.venueActor;
  const hud = screen.layers[E_BIZWndZIndex.UI];
  if (photoGestureGuideDone || GuideMain.isInGuideOrWaitToGuide()) return;
  // Runs before photoDevice is cleared below. A kind the player has no device of moves nothing.
  for (const type of [deviceType, JumpPageUtils.photoDevice]) moveToDevice(venue.venue.venueType, type);
  JumpPageUtils.photoDevice = 0;
  Loader.loadRes(`prefabs/ui/photo/${HINT}`, 'prefab', (_error, prefab) => {
    // Several loads may be under way at once; whichever ends later finds the first hint and stops.
    if (!(prefab instanceof Prefab) || !hud.isValid || hud.child(HINT)) return;
    const hint = NodeUtils.instantiate(prefab);
    hint.addChild(new SimpleColorNode(2 * WndMgr.sw, 2 * WndMgr.sh, screen.wndAutoMaskColor, screen.wndAutoMaskAlpha), -1);
    hud.addChild(hint, 3);
    fill(hint, { wheel_text: platform.os === 'windows' });
    for (const [i, way] of [-SPREAD.by, SPREAD.by].entries()) {
      const finger = NodeUtils.need(hint, `finger_${i + 1}`);
      // The motion is relative, so each round first puts the finger back; otherwise the two would
      // drift ever further apart. One goes by -60 on both axes, the other by +60.
      animate(finger, [{ set: { x: finger.x, y: finger.y } }, { by: { x: way, y: way }, in: SPREAD.seconds }], { times: Infinity });
    }
    IAsync.on(Event_Button_Touch, hint, (phase) => void (LIFTED.includes(phase) && hint.destroy()));
    // Bound to the screen and not to the hint, so a zoom still counts after a lifted finger has
    // removed the hint.
    venue.on(E_BIZActorEvent.VenuePlayerZoom, screen, () => {
      hint.destroy();
      photoGestureGuideDone = true;
      // The flag outlives the screen, so the listener hangs on the function, which lasts as long
      // as the module.
      IAsync.on(E_AsyncEvent.Logout, initPhotoGuide, forgetGesture);
      return true;
    });
  });
}

function forgetGesture(): boolean {
  photoGestureGuideDone = false;
  return true;
}

/**
 * Looks for the last device of this kind, in table order, that the player's record of the hall
 * contains.
 */
function moveToDevice(hall: E_BIZVenueType, deviceType: number): void {
  const record = MyServer.sdPlayer.business.getVenue(hall);
  const row = CEDevice.deviceTypeMap.get(deviceType)?.findLast(({ id }) => record?.getDevice(id));
  if (row) IAsync.dispatch(E_AsyncEvent.VenueMoveToDevice, row);
}
