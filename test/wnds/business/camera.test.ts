/*
 * Checks how the camera moves and scales a venue's node and which actor a tap picks, without
 * opening a window. The show helper hangs a bare SceneNode on the venue, and the camera then
 * writes its position and scale there. The unlock flag in GameParamUtils and the touched actor in
 * BIZWorld are static and outlive a test, so the flag is switched off again after use.
 */
import { expect, test } from 'vitest';
import { MyServer } from '../../../src/data/MyServer';
import type { CustomerActor, DeviceActor, VenueActor, VisitorActor } from '../../../src/data/struct_business';
import { type NodeTouch, SceneNode, Vector2 } from '../../../src/engine';
import {
  E_ActorCanClickType,
  E_BIZActorEvent,
  E_BIZCustomerCreateFrom,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ResId,
} from '../../../src/shared/enums';
import { BIZCamera } from '../../../src/wnds/business/common/BIZCamera';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZVisitor } from '../../../src/wnds/business/data/mansion/BIZVisitor';
import { BIZTouch } from '../../../src/wnds/business/data/venue/BIZTouch';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { deviceId, openBusiness } from '../../support/business';

const { Mansion, GravityChamber, Street } = E_BIZVenueType;
/** A venue with a node to show it, as on a screen of 750 by 1334. */
function show(type: E_BIZVenueType, scale = 1): { venue: VenueActor; node: SceneNode } {
  const venue = openBusiness().world.getVenue(type) as VenueActor;
  const node = new SceneNode();
  // Node and venue each hold the scale, and both must start out equal, since the camera keeps them
  // in step.
  node.scale = venue.venue.viewSale = scale;
  venue.venue.node = node;
  return { venue, node };
}

// The limits are half of what the venue is larger than the screen. GravityChamber is 1723 high, so
// (1723 - 1334) / 2 = 194.5 below; above there are 200 more, and another 400 while devices are on
// offer.
test.each([
  [GravityChamber, 1, false, [-629.5, 629.5, -194.5, 394.5]],
  [GravityChamber, 1, true, [-629.5, 629.5, -194.5, 794.5]],
  [Street, 1, false, [-562.5, 562.5, -395, 145]],
  [Mansion, 0.5, false, [-325, 325, -154.75, 154.75]],
])('the view of venue %i at scale %d ends at its edges (devices on offer: %s)', (type, scale, isOffering, [left, right, bottom, top]) => {
  const { venue } = show(type, scale);
  GameParamUtils.deviceUnlockShow = isOffering;
  const corners = [new Vector2(-9999, -9999), new Vector2(9999, 9999)];
  // clampInView changes the point it is given, so the corners themselves hold the result. They lie
  // so far out that each coordinate hits its limit.
  for (const corner of corners) BIZCamera.clampInView(venue, corner);
  GameParamUtils.deviceUnlockShow = false;
  expect(corners.map(({ x, y }) => [x, y])).toEqual([
    [left, bottom],
    [right, top],
  ]);
});

test('a place is shown above the devices that are on offer', () => {
  const { venue, node } = show(GravityChamber);
  const heights = [false, true].map((isOffering) => {
    GameParamUtils.deviceUnlockShow = isOffering;
    BIZCamera.moveToPos({ x: 0, y: -50 }, venue);
    return node.y;
  });
  GameParamUtils.deviceUnlockShow = false;
  // Bringing y = -50 to the middle lifts the node by 50; devices on offer add 240. Both values lie
  // within the limits above, so no clamping blurs the result.
  expect(heights).toEqual([50, 290]);
});

test('a pinch keeps what lies between the fingers in its place, down to the smallest scale and up to the largest', () => {
  const { venue, node } = show(GravityChamber);
  const scales: unknown[] = [];
  venue.on(E_BIZActorEvent.VenueScaleUpdate, scales, (isLarge: boolean, isSmall: boolean) => scales.push([isLarge, isSmall]));
  // The first finger has moved by `moved` and the second rests, so the distance grew from span -
  // moved to span: 200 to 220 gives 1.1, then 220 to 330 multiplies that by 1.5.
  const pinch = (span: number, moved: number): void => {
    const touches = [
      { x: 100 + span, y: 50, dx: moved, dy: 0 },
      { x: 100, y: 50, dx: 0, dy: 0 },
    ];
    BIZCamera.zoomInAndOut({ touches } as unknown as NodeTouch, venue);
  };
  pinch(220, 20);
  // 210 is the middle of 320 and 100, where the fingers are now and where the next pinch starts.
  // That point stays fixed, not the new middle of 265.
  const middle = node.toLocal(new Vector2(210, 50));
  expect(node.scale).toBeCloseTo(1.1);
  pinch(330, 110);
  expect([node.scale > 1.6, scales]).toEqual([
    true,
    [
      [false, false],
      [true, false],
    ],
  ]);
  const now = node.toLocal(new Vector2(210, 50));
  expect([now.x, now.y].map((one) => one.toFixed(6))).toEqual([middle.x, middle.y].map((one) => one.toFixed(6)));
  // 0.1 is raised to 1334 / 1723, the scale at which the venue just fills the height of the
  // screen.
  BIZCamera.tranToScale(venue, 0.1);
  expect([node.scale, venue.venue.viewSale, scales.at(-1)]).toEqual([1334 / 1723, 1334 / 1723, [false, true]]);
  // Two fingers on one spot have no distance to divide by; the scale must stay a number and
  // unchanged.
  pinch(0, 0);
  expect(node.scale).toBe(1334 / 1723);
});

test('a tap goes to devices and to those who were tapped before, then by kind, and never to who has walked away', () => {
  const { hall, mansion, world } = openBusiness();
  MyServer.sdPlayer.putRes(E_ResId.Vitality, 9);
  const here = { x: 0, y: 0 };
  const tap = (venue: VenueActor): unknown => {
    BIZTouch.touchStart({ x: 1, y: 1 }, venue);
    BIZTouch.touchEnd({ x: 1, y: 1 }, venue);
    return BIZWorld.touchActor?.uniqId;
  };
  const handled: unknown[] = [];
  world.on(E_BIZWorldEvent.ClickActor, handled, (actor: CustomerActor) => handled.push(actor.uniqId));
  const customer = (venue: VenueActor): CustomerActor => {
    const actor = BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.DeviceTraining) as CustomerActor;
    // Sending him out may move him, so his position is set only afterwards.
    BIZCustomer.angryOutOfDeviceVenue(actor, '');
    return Object.assign(actor, here);
  };
  const [inHall, inMansion] = [customer(hall), customer(mansion)];
  const device = Object.assign(hall.venue.getDevice(deviceId(E_BIZDeviceType.Sofa)) as DeviceActor, here);
  expect(tap(hall)).toBe(inHall.uniqId);
  // Customer and sofa lie on the same point. The customer wins until the device may be clicked for
  // a selection.
  device.putCanClick(E_ActorCanClickType.PlayerSelectDevice, 1);
  expect([tap(hall), handled]).toEqual([device.uniqId, []]);

  const visitor = Object.assign(BIZVisitor.create(mansion, 1003) as VisitorActor, here);
  expect(tap(mansion)).toBe(inMansion.uniqId);
  // By kind the customer comes before the visitor, but one earlier click puts the visitor first.
  visitor.visitor.clickCount = 1;
  expect(tap(mansion)).toBe(visitor.uniqId);
  // A visitor who is done and a hidden customer are both passed over, so no touch begins and
  // touchTime stays 0.
  visitor.visitor.clickDone = true;
  inMansion.customer.showHideCount = 1;
  expect([tap(mansion), BIZWorld.touchTime]).toEqual([undefined, 0]);
  inMansion.customer.showHideCount = 0;
  BIZTouch.touchStart({ x: 1, y: 1 }, mansion);
  // He leaves between touchStart and touchEnd, so the end of the touch must let go of him.
  inMansion.x = 500;
  BIZTouch.touchEnd({ x: 1, y: 1 }, mansion);
  expect(BIZWorld.touchActor).toBeNull();
});
