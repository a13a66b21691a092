// An order in the running hall, from the tap on the customer to his way to the device.

import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZVenueType, E_BIZWndZIndex, E_TaskType } from '../../../src/shared/enums';
import { BIZDeviceProject } from '../../../src/wnds/business/data/customer/venue/BIZDeviceProject';
import { WndVenue } from '../../../src/wnds/business/hall/WndVenue';
import { inBusiness } from '../../../src/wnds/business/inBusiness';
import { clickCustomer } from '../../../src/wnds/business/mansion/clickCustomer';
import { WndDeviceProjectSelect } from '../../../src/wnds/customer/service_item/WndDeviceProjectSelect';
import { WndServiceItemArrange } from '../../../src/wnds/customer/service_item/WndServiceItemArrange';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { openWindow } from '../../support/screens';
import { signedIn } from '../../support/signedIn';

const { t } = await signedIn();

test.each([
  ['is given its device by a tap through the overlay', true],
  ['is left to the heroes when the player goes back', false],
])('an order %s', async (_, isArranged) => {
  WndMgr.clear();
  // Both cases share one session, so each starts with a new sample player and without a server
  // client.
  MyServer.sdPlayer = samplePlayer(t.platform.now());
  MyServer.wsClient = null;
  inBusiness(() => WndVenue.open(E_BIZVenueType.FightHall));
  await t.run(600);
  const screen = openWindow(WndVenue);
  const [customer] = screen.scene.venueActor.venue.customer.getValues();
  // The order is hung on the customer before he is tapped, since the tap opens the window for the
  // order he carries.
  const order = (customer.customer.deviceProject = BIZDeviceProject.create(customer, 1000));
  clickCustomer(customer);
  await t.run(400);
  const arrange = openWindow(WndServiceItemArrange).need('btn_arrange');
  // Whoever has left the game in the middle of the lesson has only the hand of the quest.
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.ServiceXCustomerCount, param: [customer.customer.config.id] });
  // The quest asks for service to this very customer's config id, and the arrange button has to be
  // registered as a node that serves it.
  expect([...weakNodes].some((one) => one.node === arrange && servesQuest(one, quest))).toBe(true);
  t.tap(arrange);
  await t.run(600);
  const overlay = openWindow(WndDeviceProjectSelect);
  const areControlsShown = (): boolean => screen.layers[E_BIZWndZIndex.UI].active;
  // The mark over the device belongs to the hall, not to the overlay. It has to lie within the
  // width of the screen, or the player could not tap it.
  const hand = NodeUtils.need(screen, 'sel_device_project_device').toWorld({ x: 0, y: 0 });
  expect([areControlsShown(), hand.x > 0 && hand.x < WndMgr.sw]).toEqual([false, true]);
  // Who picks the service and its device goes on at once.
  t.tap(overlay.need('project_view'));
  t.tap(isArranged ? NodeUtils.need(screen, 'sel_device_project_device') : overlay.need('btn_back'));
  // The plus turns the flag into a count: an arranged order gives true and 1, going back gives
  // false and 0. The manager is free in both cases, and at once, as no time has run since the tap.
  expect([order.processComplete, order.playerProcessCount, customer.world.customerMgr.deviceProject]).toEqual([
    isArranged,
    +isArranged,
    null,
  ]);
  await t.run(300);
  // Closing the overlay has to clean up the hall as well: the mark is gone and the controls are
  // back.
  expect([NodeUtils.getChildByName(screen, 'sel_device_project_device'), areControlsShown()]).toEqual([null, true]);
});
