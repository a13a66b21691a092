/*
 * Opens real hall windows in a headless game and checks what is seen while customers use devices:
 * figures, hidden guests, sounds, dishes and steam. openHall builds a player with the hall's
 * devices at a given level, and its use helper seats a customer without letting him walk there.
 * World events then start and end each use, and the window answers them. Because
 * BIZCustomer.update is switched off, nothing changes a customer's state behind a test's back.
 * Each openHall clears the windows left by the one before.
 */
import { expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { IAsync } from '../../../src/api/event/IAsync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { Device, E_Device, Venue } from '../../../src/data/struct';
import { type CustomerActor, type DeviceActor, SBIZUseDeviceInfo, type VenueActor } from '../../../src/data/struct_business';
import { platform, type SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSubState,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_BIZZIndex,
} from '../../../src/shared/enums';
import { CEDevice } from '../../../src/shared/excel_extend/device';
import { HALLS } from '../../../src/wnds/business/data/constants';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { WndVenue } from '../../../src/wnds/business/hall/WndVenue';
import { performanceOf, UsingDevice } from '../../../src/wnds/business/using_device_effect/UsingDevice';
import { deviceData } from '../../../src/wnds/business/venueFiles';
import { deviceId, openSampleBusiness } from '../../support/business';
import { loadTables } from '../../support/tables';
import '../../../src/features';
import '../../../src/game/GameInterface';

const { UseDevice_Start, UseDevice_GiveUp, UseDevice_Complete } = E_BIZWorldEvent;
const { FightHall, GravityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const type = E_BIZDeviceType;
/**
 * The game must be running before the tables and device files load, and a hall can be built only
 * when the files are complete. Awaiting this at the top holds back the tests until then.
 */
const t = await startHeadless({ scene: 'game' });
loadTables();
deviceData.load();
await t.until(() => deviceData.isComplete);
// Customers do only what the tests tell them.
vi.spyOn(BIZCustomer, 'update').mockImplementation(() => {});

/**
 * Waits until the window covers the screen, then 300 ms more, so that what it does on opening is
 * over before a test looks.
 */
async function enter(hall: E_BIZVenueType) {
  const wnd = WndVenue.open(hall);
  await t.until(() => wnd.fullScreen);
  await t.run(300);
  return wnd;
}

async function openHall(id: E_BIZVenueType, level = 1) {
  WndMgr.clear();
  const player = samplePlayer(platform.now());
  const record = Venue.create({ id, buildingTime: 1, unlockTime: 1 });
  // Gives the hall each device from its table, unlocked at the level to be shown, so no seat is
  // missing for lack of a purchase.
  for (const row of CEDevice.deviceMap.get(id) ?? [])
    record.putDevice(row.id, Device.create({ id: row.id, showLevel: level, unlockTime: { [level]: 1 } }));
  player.business.putVenue(id, record);
  const { world } = openSampleBusiness(player);
  const hall = world.getVenue(id) as VenueActor;
  const wnd = await enter(id);
  const deviceOf = (kind: E_BIZDeviceType): DeviceActor => hall.venue.getDevice(deviceId(kind)) as DeviceActor;
  const come = (): CustomerActor => BIZCustomer.create(hall, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  // Does by hand what arriving at a device would do. The use record, the states and the seat are
  // set first and UseDevice_Start is sent last, since those who hear it find the customer already
  // seated. Without an actor each call creates a new customer, as the default is evaluated per
  // call.
  const use = (kind: E_BIZDeviceType, posIndex = 0, actor = come()): CustomerActor => {
    const usingDevice = deviceOf(kind);
    actor.customer.putUseDevice(0, assign(SBIZUseDeviceInfo.create(), { usingDevice, posIndex, startUseTime: world.gameTime }));
    actor.customer.mainState = E_BIZCustomerMainState.UseNormalDevice;
    actor.customer.subState = E_BIZCustomerSubState.Use;
    usingDevice.device.putUser(posIndex, actor);
    world.dispatch(UseDevice_Start, actor, usingDevice, posIndex);
    return actor;
  };
  return { world, hall, wnd, use, deviceOf };
}

const figureOf = ({ uniqId }: CustomerActor): SceneNode | undefined => UsingDevice.actorUseSkeleton.get(uniqId) ?? undefined;

/** How all that can be seen of the devices stands. */
function poses(node: SceneNode): string[] {
  // Hidden nodes and the customers' own nodes are left out, so two lists differ only where a
  // device itself looks different. One decimal absorbs the small remainders that animations leave.
  if (!node.active || !node.opacity || node.name.startsWith('actor')) return [];
  const { name, x, y, angle, scaleX, scaleY, opacity } = node;
  return [
    [name, x, y, angle, scaleX, scaleY, opacity].map((value) => (typeof value === 'number' ? value.toFixed(1) : value)).join(),
    ...node.children.flatMap(poses),
  ];
}

test.each(HALLS)(
  'hall %i shows somebody on every seat at every level, and is at rest again afterwards',
  async (id) => {
    for (let level = 1; level <= 6; level++) {
      const { world, hall, wnd, use } = await openHall(id, level);
      const devices = wnd.scene.layers[E_BIZZIndex.ActorCover];
      // Taken before anybody sits down, and sorted, because nodes may change their order among
      // their siblings during use.
      const atRest = poses(devices).sort();
      const users = hall.venue
        .getDeviceValues()
        .flatMap(({ device: { config, typeConfig } }) =>
          Array.from({ length: typeConfig.maxUseNum }, (_, seat) => ({ actor: use(config.deviceType, seat), kind: config.deviceType })),
        );
      await t.run(1500);
      for (const { actor, kind } of users) {
        // A count of 0, also the default for a device without a performance, fails the first
        // check. A positive count hides the customer that many times and needs a figure, unless
        // createCount is set; a negative one does neither.
        const { count = 0, createCount = 0 } = performanceOf(id, kind) ?? {};
        const seen = [count !== 0, actor.customer.showHideCount, !!figureOf(actor)?.children.length];
        expect(seen, `${type[kind]} at level ${level}`).toEqual([true, Math.max(count, 0), count > 0 && !createCount]);
        // Odd levels end by giving up and even ones by completing, so both ways must bring the
        // hall back to rest.
        world.dispatch(level % 2 ? UseDevice_GiveUp : UseDevice_Complete, actor);
      }
      await t.run(1200);
      expect(users.filter(({ actor }) => actor.customer.showHideCount || figureOf(actor))).toEqual([]);
      expect(poses(devices).sort()).toEqual(atRest);
    }
  },
  60_000,
);

test('a cabin hides its guest after half a second, and not at all if he gives up before', async () => {
  const { world, use } = await openHall(TherapyRoom);
  const [stays, leaves] = [use(type.RecoveryCabin), use(type.PhototherapyEquipment)];
  const hidden = (): number[] => [stays, leaves].map(({ customer }) => customer.showHideCount);
  await t.run(400);
  expect(hidden()).toEqual([0, 0]);
  // Half a second has not passed yet, so the pending hiding of this guest must be dropped. The
  // other is hidden by 600 ms.
  world.dispatch(UseDevice_GiveUp, leaves);
  await t.run(200);
  expect(hidden()).toEqual([1, 0]);
});

test('the end is told when the device stands upright and the figure is still there; coins start where it was put', async () => {
  const { world, wnd, use } = await openHall(GravityChamber);
  const [walker, watcher] = [use(type.BalanceWood), use(type.ControlTable)];
  await t.until(() => figureOf(walker));
  const figure = figureOf(walker) as SceneNode;
  // Measured while the figure is still in place, because it is destroyed before the coins ask for
  // this position.
  const start = NodeUtils.coverNodePos(figure, wnd.scene);
  await t.run(3000);
  const told: unknown[] = [];
  IAsync.on(E_AsyncEvent.OutDevice, wnd, (actor, node) => void told.push([actor, (node as SceneNode).angle, figure.isValid]));
  // Tilts the device, so that the angle of 0 seen by the listener proves it was set upright before
  // the end was told.
  (figure.parent as SceneNode).angle = 5;
  const fly = { x: 0, y: 0 };
  for (const actor of [watcher, walker]) world.dispatch(UseDevice_Complete, actor);
  // The listener writes the position into `fly`. The figure no longer exists by then, so its
  // starting place must have been remembered.
  world.dispatch(E_BIZActorEvent.Device_Use_Pos_Update, fly, walker);
  // Both uses end, but only the walker is reported. His figure is still valid inside the listener
  // and gone after the dispatch.
  expect([told, figure.isValid]).toEqual([[[walker, 0, true]], false]);
  expect(Math.hypot(fly.x - start.x, fly.y - start.y)).toBeLessThan(2);
});

test('the launcher fires at every other use, and goes on as it was when it gets new pictures', async () => {
  const { world, use } = await openHall(GravityChamber);
  const sounds = vi.spyOn(AudioMgr, 'playEffect');
  const volleys = async (): Promise<number> => {
    // Forgets earlier sounds, so each call counts only the shots within its own 2100 ms.
    sounds.mockClear();
    await t.run(2100);
    return sounds.mock.calls.filter(([name]) => name === 'fashezhuangzhi').length;
  };
  const actor = use(type.Launcher);
  expect(await volleys()).toBe(2);
  const before = figureOf(actor);
  const record = MyServer.sdPlayer.business.getVenue(GravityChamber)?.getDevice(deviceId(type.Launcher)) as Device;
  record.showLevel = 2;
  // Announces the new level of this one record, on which the device gets new pictures: the old
  // figure is destroyed and another takes its place.
  IAsync.dispatch(Device.EVENT_ID, record.id, E_Device.SHOW_LEVEL);
  await t.run(100);
  expect([await volleys(), before?.isValid, figureOf(actor)?.activeInHierarchy]).toEqual([2, false, true]);
  // The first use fired, so the next is silent and the one after fires again. The change of
  // pictures in between must not count as a use.
  for (const expected of [0, 2]) {
    world.dispatch(UseDevice_Complete, actor);
    use(type.Launcher, 0, actor);
    expect(await volleys()).toBe(expected);
  }
});

test('new pictures of a device show him who is done with it, too, and leave him alone who only holds a place there', async () => {
  const { world, use, deviceOf } = await openHall(GravityChamber);
  const [done, elsewhere] = [use(type.BalanceWood), use(type.ExerciseArea)];
  const beam = deviceOf(type.BalanceWood);
  // He is past using it but still registered at the beam, so he has to appear in the new pictures.
  done.customer.subState = E_BIZCustomerSubState.CheckNext;
  // This one is registered at the beam while his use record names the ExerciseArea. His figure
  // there must survive the update of the beam.
  beam.device.putUser(1, elsewhere);
  const before = [done, elsewhere].map(figureOf);
  world.dispatch(E_BIZWorldEvent.DeviceUseShowUpdate, beam);
  await t.run(50);
  expect([before.map((figure) => figure?.isValid), figureOf(done)?.isValid]).toEqual([[false, true], true]);
});

test('nobody stays hidden or in his robe when the hall is closed, and it shows them again when it opens', async () => {
  const { hall, wnd, use } = await openHall(Bathroom);
  const [bather, guest] = [use(type.HotSpringIn), use(type.ClothChange)];
  const looks = (): number[] => [bather.customer.showHideCount, guest.customer.showSkeletonExtra];
  await t.run(300);
  expect(looks()).toEqual([1, 1]);
  // Closing ends only the display. Both go on using their devices in the world, so hiding and robe
  // are undone now and applied again when the hall opens.
  wnd.close();
  await t.run(300);
  expect([looks(), figureOf(bather)]).toEqual([[0, 0], undefined]);
  await enter(Bathroom);
  expect(looks()).toEqual([1, 1]);
  // Leaving the venue while the window is open must clear the same marks as closing it.
  for (const actor of [bather, guest]) hall.dispatch(E_BIZWorldEvent.VenueRemoveActor, actor);
  expect([looks(), figureOf(bather)]).toEqual([[0, 0], undefined]);
});

test('dishes leave the table as they are eaten', async () => {
  const { wnd, deviceOf } = await openHall(FightHall);
  const { device } = deviceOf(type.SnacksTable);
  const left: number[] = [];
  for (const eaten of [0.2, 0.4, 1]) {
    // Sets the eaten share directly: after a fifth 4 dishes are left, after two fifths 3, and at
    // the full amount none.
    device.consumeGoodsNum = eaten * device.maxGoodsNumV;
    await t.run(100);
    left.push(NodeUtils.need(wnd, 'snacks_table-1').children.filter(({ active }) => active).length);
  }
  expect(left).toEqual([4, 3, 0]);
});

test('steam drifts into the therapy room cloud by cloud, with a word of where it comes from', async () => {
  const { wnd } = await openHall(TherapyRoom);
  // Counts the clouds now in the scene and tells whether the tip is shown. The first cloud is
  // there on opening, each six seconds add another, and the tip is up only at the second look.
  const seen = () => [wnd.scene.children.filter(({ name }) => name === 'steam').length, !!NodeUtils.getChildByName(wnd, 'venue_tip')];
  expect(seen()).toEqual([1, false]);
  await t.run(6000);
  expect(seen()).toEqual([2, true]);
  await t.run(6000);
  expect(seen()).toEqual([3, false]);
});
