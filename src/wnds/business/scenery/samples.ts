// The mansion, the street and the halls with all that moves in them.
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding, CDCustomer, CDDeviceTrashArea, CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Building, Device, Venue } from '../../../data/struct';
import { sample } from '../../../samples';
import {
  E_BIZCustomerCreateFrom,
  E_BIZVenueType,
  E_BIZWndZIndex,
  E_BIZWorldEvent,
  E_ExtendBuilding,
  E_MansionSkinType,
  E_SyncEvent,
  E_WeatherType,
} from '../../../shared/enums';
import { CEDevice } from '../../../shared/excel_extend/device';
import { DAY, MyGameDate, NIGHT } from '../../env/MyGameDate';
import { BIZWorld } from '../data/BIZWorld';
import { HALLS } from '../data/constants';
import { BIZCustomer } from '../data/customer/BIZCustomer';
import { BIZVenue } from '../data/venue/BIZVenue';
import { WndVenue } from '../hall/WndVenue';
import { inBusiness } from '../inBusiness';
import type { BusinessScreen } from '../layers/BusinessScreen';
import { WndMansion } from '../mansion/WndMansion';
import { WndStreet } from '../street/WndStreet';

/**
 * Registers named samples that show the mansion, the street and the halls in fixed states. A
 * sample first writes what it needs into the shared `MyServer.sdPlayer`; `show` then sets weather
 * and time of day, opens the screen and, where asked, places the view and runs a last step on it.
 * `complete` joins both halves for places that need everything owned, and the loops near the end
 * fill venues with customers. The data has to be there before the screen opens.
 */
const { FightHall, Bathroom, TherapyRoom, Street } = E_BIZVenueType;
/**
 * Roughly eleven and a half days, taken off the server's time so that building and unlocking lie
 * in the past.
 */
const LONG_AGO_MS = 1e9;
const CUSTOMER = 1011;
const CROWD = 28;
const CROWD_GAP_MS = 1600;

interface Look {
  readonly isNight?: boolean;
  readonly weather?: E_WeatherType;
  /** Without the controls, from so far away, with this place in the middle. */
  readonly view?: readonly [scale: number, x: number, y: number];
}

function show(
  open: () => BusinessScreen,
  { isNight, weather = E_WeatherType.Sunny, view }: Look,
  then?: (screen: BusinessScreen) => unknown,
): void {
  // Set before the screen opens, so that it finds them in place. A look that names no weather gets
  // a sunny one, which also replaces what an earlier sample left.
  MyServer.sdPlayer.envMgr.weatherId = weather;
  MyGameDate.dayOrNight = isNight ? NIGHT : DAY;
  inBusiness(() => {
    const screen = open();
    // The time of day is static and outlives the screen, so a night sample gives the day back when
    // its screen goes.
    screen.on(E_SyncEvent.NodeDestroy, () => (MyGameDate.dayOrNight = DAY));
    if (view) {
      const [scale, x, y] = view;
      screen.layers[E_BIZWndZIndex.UI].opacity = 0;
      screen.layers[E_BIZWndZIndex.UI].x = 9999;
      screen.scene.scale = screen.scene.venueActor.venue.viewSale = scale;
      // The offset must be scaled too: for `WHOLE_HOUSE`, y = -38 at 0.52 puts the scene at 19.76.
      screen.scene.pos(-x * scale, -y * scale);
    }
    if (then) ITimer.frameOnce(2, screen, () => then(screen));
    return screen;
  });
}

/** Every hall with all its devices at one level, the plaza and every shop. */
function ownEverything(level = 3): void {
  const { business, overviewMgr } = MyServer.sdPlayer;
  const built = { buildingTime: ITimer.getServerTime() - LONG_AGO_MS, unlockTime: ITimer.getServerTime() - LONG_AGO_MS };
  for (const area of CDDeviceTrashArea.dataMap.getKeys()) business.putTrashCleanLog(area, true);
  overviewMgr.putExpansionLog(E_ExtendBuilding.Plaza, 1);
  // Raises a low level to 3 and leaves a higher one alone.
  business.level = Math.max(business.level, 3);
  for (const id of HALLS) {
    const venue = Venue.create({ id, ...built });
    for (const row of CEDevice.deviceMap.get(id) ?? [])
      venue.putDevice(row.id, Device.create({ id: row.id, showLevel: level, unlockTime: { [level]: built.unlockTime } }));
    business.putVenue(id, venue);
  }
  for (const id of CDBlockBuilding.dataMap.getKeys()) business.streetMgr.putBuilding(id, Building.create({ id, level: 1, ...built }));
}

const WHOLE_HOUSE = [0.52, 0, -38] as const;
const mansion = (look: Look): void => show(() => WndMansion.open(), look);
/**
 * Hands back a function, so registering a sample gives the player nothing until that function is
 * called.
 */
const complete = (open: () => BusinessScreen, look: Look) => (): void => {
  ownEverything();
  show(open, look);
};

sample(
  'scenery/mansion',
  complete(() => WndMansion.open(), {}),
);
sample(
  'scenery/mansion whole',
  complete(() => WndMansion.open(), { view: WHOLE_HOUSE }),
);
sample(
  'scenery/mansion at night',
  complete(() => WndMansion.open(), { isNight: true, view: WHOLE_HOUSE }),
);
sample('scenery/mansion for the dragon boats', () => {
  const { playerInfo } = MyServer.sdPlayer;
  playerInfo.mansionSkin = E_MansionSkinType.DragonBoat;
  MyServer.sdPlayer.settingsMgt.putMansionSkinUnlock(E_MansionSkinType.DragonBoat, ITimer.getServerTime());
  complete(() => WndMansion.open(), { view: WHOLE_HOUSE })();
});
sample('scenery/mansion being built', () => {
  // Its building starts at this very moment and it has no unlock time, unlike the halls in
  // `ownEverything`.
  MyServer.sdPlayer.business.putVenue(Bathroom, Venue.create({ id: Bathroom, buildingTime: ITimer.getServerTime() }));
  mansion({ view: [0.85, 0, 0] });
});
for (const weather of [E_WeatherType.Rainy, E_WeatherType.Storm, E_WeatherType.Snowy, E_WeatherType.Windy])
  sample(`scenery/weather ${E_WeatherType[weather].toLowerCase()}`, () => mansion({ weather }));
sample(
  'scenery/street',
  complete(() => WndStreet.open(), {}),
);
sample(
  'scenery/street at night',
  complete(() => WndStreet.open(), { isNight: true }),
);

/** Somebody on every seat. */
function fillSeats({ scene: { venueActor: hall } }: BusinessScreen): void {
  for (const device of hall.venue.getDeviceValues())
    for (let seat = 0; seat < (CDDeviceType.getData(device.device.config.deviceType)?.maxUseNum ?? 0); seat++) {
      // When no customer can be created the seat stays empty; a device type without data counts as
      // having no seats.
      const actor = BIZCustomer.create(hall, CUSTOMER, E_BIZCustomerCreateFrom.PlayerGuide);
      if (actor) hall.world.dispatch(E_BIZWorldEvent.UseDevice_Start, actor, device, seat);
    }
}

for (const hall of HALLS)
  sample(`scenery/devices in use ${hall}`, () => {
    ownEverything(hall === TherapyRoom ? 2 : hall + 1);
    show(() => WndVenue.open(hall), { view: [hall === FightHall ? 0.37 : 0.5, 0, 0] }, fillSeats);
  });

/** Customers come one after the other and go their ways. */
function crowd({ scene: { venueActor: venue } }: BusinessScreen): void {
  const kinds = CDCustomer.dataMap.getKeys();
  for (let i = 0; i < CROWD; i++) {
    // `i` counts on even when the venue is full, so that turn's kind is passed over. With 10
    // kinds, turns 0 and 10 would bring the same one.
    if (!BIZVenue.isFull(venue)) BIZCustomer.create(venue, kinds[i % kinds.length], E_BIZCustomerCreateFrom.PlayerGuide);
    // Runs in full venues too, so that time passes for those inside; 28 turns of 1600 make 44,800
    // ms.
    BIZWorld.update(venue.world, CROWD_GAP_MS);
  }
}

for (const venue of [...HALLS, Street])
  sample(`scenery/crowd ${venue}`, () => {
    // The remainder keeps levels from 1 to 6: a venue numbered 7 would get 2.
    ownEverything(1 + (venue % 6));
    show(() => (venue === Street ? WndStreet.open() : WndVenue.open(venue)), {}, crowd);
  });
