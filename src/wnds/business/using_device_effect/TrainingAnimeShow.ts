// A device with the customer who trains on it, for the page of a special training.
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { CDDevice, CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { SceneNode } from '../../../engine';
import { E_BIZConfig, E_BIZDeviceType, E_BIZVenueType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { addAni, addImage, forever, put, to } from '../scenery/props';
import { ShowVenueGravity } from './moods';
import { performanceOf } from './UsingDevice';

/** The cabin's glow and its door are placed in a space whose origin lies so far from the middle of the page. */
const CABIN = { x: -180, y: -125 };
const DOORS: Partial<Record<number, { x: number; y: number }>> = { 2: { x: 185, y: 130 }, 4: { x: 170, y: 125 } };
const [ON_IT, BEFORE_IT] = [{ y: -62 }, { x: -56, y: -96 }];
/** These are struck, not stood on. */
const BESIDE: readonly number[] = [E_BIZDeviceType.WoodenDummy, E_BIZDeviceType.Sandbag];
const GLOW = { x: 180, y: 125 };

export class TrainingAnimeShow {
  /** What the node showed before is gone with all that is still on its way. */
  static add(node: SceneNode, venueType: number, deviceId: number, customerId: number): void {
    node.clearChildren();
    const stage = put(node, new SceneNode('training_show'));
    const type = CDDevice.getData(deviceId)?.deviceType ?? 0;
    const level = MyServer.sdPlayer.business.getVenue(venueType)?.getDevice(deviceId)?.showLevel || 1;
    addImage(stage, GameIconUtils.getDeviceIconUrl(venueType, level, CDDeviceType.getData(type)?.imgName ?? ''));
    const arrive = (figure: Skeleton | null): void => {
      if (figure)
        put(stage, figure, { ...(BESIDE.includes(type) ? BEFORE_IT : ON_IT), scale: E_BIZConfig.CustomerSkeletonScale, zIndex: 1 }).play(
          action,
        );
    };
    const action = performanceOf(venueType, type)?.animationName ?? '04_Duanti';
    Skeleton.createAsync(GameIconUtils.getCustomerSkeletonUrl(customerId), arrive, stage);
    if (type === E_BIZDeviceType.SimulatorCabin) closeCabin(put(stage, new SceneNode('cabin'), { ...CABIN, zIndex: 2 }), venueType, level);
    if (venueType === E_BIZVenueType.GravityChamber && level > 1) haunt(stage, Math.min(level, 6));
  }
}

function closeCabin(cabin: SceneNode, venueType: number, level: number): void {
  addAni(cabin, 'device/texiao_1', 100, { ...GLOW, zIndex: level === 1 ? 2 : 1 });
  addImage(cabin, `images/business/device/venue-${venueType}/level-${level}/men`, {
    ...(DOORS[level] ?? GLOW),
    zIndex: level === 1 ? 1 : 2,
  });
}

function haunt(stage: SceneNode, number: number): void {
  ShowVenueGravity.addSiShen(stage, number, (figure) => {
    const half = figure.height / 2;
    figure.zIndex = 10;
    forever(figure, { set: { x: 90, y: 90 - half } }, to({ x: -90, y: -20 - half }, 5));
  });
}
