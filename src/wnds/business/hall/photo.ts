// Zoomed in as far as it goes, a hall is seen through a camera. The photo counts for the customers who use a device in it.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { CameraUtils } from '../../../api/nodes/utils/CameraUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils, E_GameCameraType } from '../../../api/utils/ApiUtils';
import { CDDeviceType } from '../../../data/excel';
import type { CustomerActor, VenueActor } from '../../../data/struct_business';
import { type Camera, Prefab, SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZActorEvent, E_BIZCustomerSubState, E_BIZWndZIndex, E_SyncEvent } from '../../../shared/enums';
import { WndDeviceProjectSelect } from '../../customer/service_item/WndDeviceProjectSelect';
import { WndPhotoResult } from '../../customer/WndPhotoResult';
import { fill } from '../../kit/fill';
import { BIZCamera } from '../common/BIZCamera';
import { BIZCustomer_Venue } from '../data/customer/venue/BIZCustomer_Venue';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import type { BusinessScreen } from '../layers/BusinessScreen';
import { UsingDevice } from '../using_device_effect/UsingDevice';

const { Photo_Ready, Photo_GiveUp, VenueScaleUpdate } = E_BIZActorEvent;
const CAMERA_DEPTH = -2;
/** The frame waits so long for the player to zoom in again. */
const KEEP_FRAME_MS = 5000;
const EXPOSURE_FRAMES = 2;
const RESULT_AFTER_MS = 1000;
/** Who stands so far beside the picture still counts; it is also taken for a little less zoomed than it is. */
const MARGIN = 200;
const SCALE_SLACK = 0.1;

/** Tells the hall when the view is near enough for a photo, and shows the camera's frame then. */
export function initPhotoReadyShow(screen: BusinessScreen): void {
  const venue = screen.scene.venueActor;
  let frame: SceneNode | null = null;
  let isReady = false;
  const drop = (): void => {
    frame?.destroy();
    frame = null;
  };
  const add = (_error: unknown, prefab: unknown): void => {
    if (!(prefab instanceof Prefab) || !screen.isValid || frame || !isReady) return;
    frame = NodeUtils.instantiate(prefab);
    screen.addChild(frame, E_BIZWndZIndex.UI);
    NodeUtils.updateAlignment(frame);
    fill(frame, {
      btn_shot: () => {
        drop();
        photo(screen);
      },
    });
  };
  venue.on(VenueScaleUpdate, screen, (isNearest: boolean) => {
    if (!WndMgr.isWindowsInStack(WndDeviceProjectSelect)) venue.dispatch(isNearest ? Photo_Ready : Photo_GiveUp);
  });
  venue.on(Photo_Ready, screen, () => {
    isReady = true;
    if (frame) {
      frame.active = true;
      ITimer.clear(frame, drop);
    } else Loader.loadRes('prefabs/ui/photo/photo_bg', 'prefab', add);
  });
  venue.on(Photo_GiveUp, screen, () => {
    isReady = false;
    if (!frame?.active) return;
    frame.active = false;
    ITimer.once(KEEP_FRAME_MS, frame, drop);
  });
}

function photo(screen: BusinessScreen): void {
  const camera = ApiUtils.getCamera(CAMERA_DEPTH);
  const capture = camera && expose(screen, camera);
  if (!capture) {
    SuspendTip.add('找不到摄像头，拍照失败了！');
    return;
  }
  const { scene } = screen;
  const users = findUsers(scene);
  AudioMgr.playEffect('takephoto');
  ITimer.once(RESULT_AFTER_MS, screen, () => {
    WndPhotoResult.open(capture, users);
    tellWhatIsMissing(scene.venueActor, users);
    capture.active = true;
    BIZCamera.tranToScale(scene.venueActor, scene.getVenueDefaultScale());
  });
  IAsync.on(E_AsyncEvent.PhotoComplete, capture, () => void capture.destroy());
}

/** A task asks for a photo of certain devices in this hall, and those who were photographed use others. */
function tellWhatIsMissing({ world, venue }: VenueActor, users: HashMap<number, number[]>): void {
  const wanted = world.getPhotoUseDeviceTypeKeys().filter((type) => venue.getTypeDevice(type));
  const seen = users.getKeys().map((id) => venue.getDevice(id)?.device.typeConfig.id ?? 0);
  if (!wanted.length || !seen.length || wanted.some((type) => seen.includes(type))) return;
  SuspendTip.add(`还没有拍到正在使用${CDDeviceType.getData(wanted[0])?.name}的顾客噢！`);
}

/** For a moment only the photo's camera sees the hall, and the player sees its picture. */
function expose(screen: BusinessScreen, camera: Camera): SceneNode | null {
  const sprite = CameraUtils.createRenderSprite(CAMERA_DEPTH);
  if (!sprite) return null;
  const capture = new SceneNode('capture');
  capture.addChild(sprite.node);
  screen.addChild(capture, E_BIZWndZIndex.Business);
  const see = (isExposed: boolean): void => {
    for (const layer of [screen.layers[E_BIZWndZIndex.Bg], screen.scene]) layer.groupIndex = isExposed ? E_GameCameraType.Battle : 0;
    camera.node.active = capture.active = isExposed;
  };
  see(true);
  ITimer.frameOnce(EXPOSURE_FRAMES, screen, () => see(false));
  capture.on(E_SyncEvent.NodeDestroy, () => {
    camera.node.active = false;
    CameraUtils.destroyRenderSprite(CAMERA_DEPTH, sprite);
  });
  return capture;
}

/** Kinds of customers by the device that they use. */
export function findUsers(scene: BIZBaseLayer): HashMap<number, number[]> {
  const users = new HashMap<number, number[]>();
  const { scale } = scene;
  const isWithin = (place: number, shift: number, size: number): boolean =>
    Math.abs(place + shift / scale) < size / 2 / (scale - SCALE_SLACK) + MARGIN;
  for (const actor of scene.venueActor.venue.getCustomerValues().toReversed()) {
    const device = isUsing(actor) && scene.actorShows.get(actor.uniqId) ? BIZCustomer_Venue.getUseDevice(actor)?.usingDevice : null;
    if (!device) continue;
    // A device may show its user by another figure, in another place.
    const figure = UsingDevice.actorUseSkeleton.get(actor.uniqId);
    const { x, y } = figure?.activeInHierarchy && figure.opacity > 0 ? NodeUtils.coverNodePos(figure, scene) : actor;
    if (!isWithin(x, scene.x, WndMgr.designWidth) || !isWithin(y, scene.y, WndMgr.designHeight)) continue;
    const { id } = device.device.config;
    users.put(id, [...(users.get(id) ?? []), actor.customer.config.id]);
  }
  return users;
}

function isUsing(actor: CustomerActor): boolean {
  const { subState } = actor.customer;
  return (
    BIZCustomer_Venue.inUseDeviceMainState(actor) &&
    (subState === E_BIZCustomerSubState.Use || subState === E_BIZCustomerSubState.CheckNext)
  );
}
