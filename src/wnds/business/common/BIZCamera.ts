// Moving and scaling the node that shows a venue. Its anchor is the venue's middle, and its parent's origin the screen's.
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { assign } from '../../../api/utils/assign';
import type { CDDevice } from '../../../data/excel';
import type { VenueActor } from '../../../data/struct_business';
import { animate, type NodeTouch, type Point, type SceneNode, Vector2 } from '../../../engine';
import { E_BIZActorEvent, E_BIZDeviceType, E_BIZVenueType, E_EDWorldEventType, E_SyncEvent } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';
import { GameParamUtils } from '../../utils/GameParamUtils';

const { Mansion, FightHall, AutoInc, Street } = E_BIZVenueType;
const LARGEST = 1.618;
const LARGEST_MANSION = 1.2;
/** A change below this is none; from where on the view is near its largest and its smallest scale. */
const SAME_SCALE = 0.001;
const NEAR_LARGEST = 0.0888;
const NEAR_SMALLEST = 0.01;
/** Units that a hall can be moved beyond its edges: to the sides, up, and up while devices are offered below. */
const HALL_SIDE = 88;
const HALL_UP = 200;
const HALL_UP_OFFER = 600;
/** While devices are offered below, places are shown so far above the screen's middle. */
const OFFERED_UP = 240;
/** The street's lower edge stays hidden: half of this, at scale 1. */
const STREET_BAND = 250;
const MOVE_S = 0.5;
const DUMMY_DX = -150;

const isHall = (type: E_BIZVenueType): boolean => type >= FightHall && type < AutoInc;

export class BIZCamera {
  /** The street opens where it was left. */
  static readonly lastStreetVenuePos = new Vector2();

  /** One finger moves the view. */
  static touchMove(position: Point, venue: VenueActor, delta: Point): void {
    const { node, venueType } = venue.venue;
    if (!node || (GuideMain.GUIDE_ENABLE && GuideMain.guideState.inGuide)) return;
    node.x += delta.x;
    node.y += delta.y;
    BIZCamera.clampInView(venue);
    venue.useEvent().dispatch(E_EDWorldEventType.TouchMove, [position, delta]);
    if (venueType === Street) BIZCamera.lastStreetVenuePos.set(node.x, node.y);
  }

  /** Two fingers scale it, along the axis on which they are further apart. */
  static zoomInAndOut({ touches }: Pick<NodeTouch, 'touches'>, venue: VenueActor): void {
    const { node } = venue.venue;
    if (!node || touches.length < 2) return;
    const [a, b] = touches;
    const isWide = Math.abs(a.x - b.x) > Math.abs(a.y - b.y);
    const span = isWide ? a.x - b.x : a.y - b.y;
    if (!span) return;
    const change = isWide ? a.dx - b.dx : a.dy - b.dy;
    // The places are those after the movement.
    if (span !== change) BIZCamera.tranToScale(venue, (span / (span - change)) * node.scale, touches);
    venue.dispatch(E_BIZActorEvent.VenuePlayerZoom);
  }

  /** What lies between the fingers stays in its place, or the given device, until `zoomStartMidPos` is cleared. */
  static tranToScale(actor: VenueActor, scale: number, touches: readonly Point[] | null = null, deviceId = 0): void {
    const { venue, width, height } = actor;
    const { node } = venue;
    if (!node) return;
    const smallest = Math.max(WndMgr.sw / width, WndMgr.sh / height);
    const largest = venue.venueType === Mansion ? LARGEST_MANSION : LARGEST;
    const to = MathUtils.clamp(scale, smallest, largest);
    if (Math.abs(to - node.scale) >= SAME_SCALE)
      actor.dispatch(E_BIZActorEvent.VenueScaleUpdate, largest - to < NEAR_LARGEST, to - smallest < NEAR_SMALLEST);
    if (!venue.zoomStartMidPos) {
      venue.zoomStartWorldPos = touches ? middleOf(touches) : getDeviceMiddle(deviceId);
      venue.zoomStartMidPos = venue.zoomStartWorldPos && node.toLocal(venue.zoomStartWorldPos);
    }
    venue.viewSale = node.scale = to;
    const { zoomStartMidPos: anchor, zoomStartWorldPos: world } = venue;
    if (anchor && world) {
      const now = node.toLocal(world);
      node.x += (now.x - anchor.x) * to;
      node.y += (now.y - anchor.y) * to;
    }
    BIZCamera.clampInView(actor);
  }

  /** Keeps the node, or a position for it, within the venue. */
  static clampInView({ venue, width, height }: VenueActor, position: Point | null = venue.node): void {
    const { node, venueType } = venue;
    if (!node || !position) return;
    const right = (width * node.scale - WndMgr.sw) / 2 + (isHall(venueType) ? HALL_SIDE : 0);
    const edge = (height * node.scale - WndMgr.sh) / 2;
    const shift = venueType === Street ? (STREET_BAND / 2) * node.scale : 0;
    const up = !isHall(venueType) ? 0 : GameParamUtils.deviceUnlockShow ? HALL_UP_OFFER : HALL_UP;
    position.x = MathUtils.clamp(position.x, -right, right);
    position.y = MathUtils.clamp(position.y, -edge - shift, edge + up - shift);
  }

  /** Turns a place of the venue into the node's position that shows it in the middle of what can be seen. */
  static getInMiddleOffset({ venue }: VenueActor, point: Point): void {
    const scale = venue.node?.scale ?? 1;
    const up = isHall(venue.venueType) && GameParamUtils.deviceUnlockShow ? OFFERED_UP : 0;
    point.x *= -scale;
    point.y = up - point.y * scale;
  }

  static moveToPos(point: Point, venue: VenueActor): void {
    const to = new Vector2(point.x, point.y);
    BIZCamera.getInMiddleOffset(venue, to);
    BIZCamera.clampInView(venue, to);
    if (venue.venue.node) assign(venue.venue.node, { x: to.x, y: to.y });
  }

  /** The lessons lead to the first devices themselves, and want a dummy beside the middle. */
  static moveToUnlockDevice(place: Point, venue: VenueActor, { deviceType }: CDDevice, isSmooth = false): void {
    const { node } = venue.venue;
    const isGuided = GuideMain.GUIDE_ENABLE && GuideMain.isInGuideOrWaitToGuide();
    if (!node || (isGuided && deviceType === E_BIZDeviceType.Sandbag)) return;
    const to = new Vector2(place.x, place.y);
    BIZCamera.getInMiddleOffset(venue, to);
    BIZCamera.clampInView(venue, to);
    if (isSmooth) animate(node, [{ to: { x: to.x, y: to.y }, in: MOVE_S }]);
    else assign(node, { x: to.x, y: to.y });
    if (!isGuided || deviceType !== E_BIZDeviceType.WoodenDummy) return;
    node.x += DUMMY_DX;
    BIZCamera.clampInView(venue);
  }
}

const middleOf = ([a, b]: readonly Point[]): Vector2 => new Vector2((a.x + b.x) / 2, (a.y + b.y) / 2);

/** Of the picture that the venue's screen shows. */
function getDeviceMiddle(deviceId: number): Vector2 | null {
  const shown: SceneNode[] = [];
  if (deviceId > 0) ISync.dispatch(E_SyncEvent.GetVenueDeviceShowNode, deviceId, shown);
  const [node] = shown;
  return node?.toWorld({ x: 0, y: node.height * (0.5 - node.anchorY) }) ?? null;
}
