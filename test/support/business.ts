/*
 * Opens the business part of the game on data alone and lets its time pass step by step.
 * `openBusiness` fills the tables with a small world and `openSampleBusiness` loads the full ones;
 * both then go through `logIn`, which replaces the world, the server connection and the sources of
 * chance. Requests end up in `calls` and are answered from `answers`. Much of the state is global,
 * so tables, maps and player have to be in place before the world is created.
 */
import { readFileSync } from 'node:fs';
import { Loader } from '../../src/api/io/Loader';
import { LocalStorage } from '../../src/api/io/LocalStorage';
import { MathUtils } from '../../src/api/math/MathUtils';
import { Random } from '../../src/api/math/Random';
import { CallLater } from '../../src/api/timer/CallLater';
import { ITimer } from '../../src/api/timer/ITimer';
import { Timer } from '../../src/api/timer/Timer';
import { CDBlockBuilding, CDBlockBuildingLevel, CDCoinArea, CDDevice, CDDeviceLevel, CDDeviceType, CDVenue } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { Player } from '../../src/data/struct';
import type { VenueActor } from '../../src/data/struct_business';
import { platform, setRandomSource } from '../../src/engine';
import { collectErrors, throwCollected } from '../../src/engine/core/errors';
import type { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { E_BIZDeviceType, E_BIZStreetBuilding, E_BIZVenueType } from '../../src/shared/enums';
import type { MansionPlaces, WalkFile } from '../../src/wnds/business/data/BIZPathFind';
import { BIZWorld } from '../../src/wnds/business/data/BIZWorld';
import { MapWalkPrefix } from '../../src/wnds/business/data/constants';
import { BIZVenue } from '../../src/wnds/business/data/venue/BIZVenue';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { loadChangedTables, loadTables, setRows } from './tables';

const { Mansion, FightHall, Street } = E_BIZVenueType;
const { WelcomeDesk, BoxingRing, Sandbag, Sofa, WelcomeMat } = E_BIZDeviceType;
const { Bar } = E_BIZStreetBuilding;
const STEP_MS = 40;

/**
 * A type of 3 gives device 301. The rows of levels carry this on: level 2 of that device is 30102.
 */
export const deviceId = (type: E_BIZDeviceType): number => type * 100 + 1;

/**
 * One hall with a device at the entrance, a primary one, two ordinary ones and one at the exit; a street with one shop, which
 * is closed, and the mansion. Each has 10 rows of 10 square cells of 40 around its middle.
 */
const TYPES = [
  { id: WelcomeDesk, name: '迎宾台', maxUseNum: 1 },
  { id: BoxingRing, name: '擂台', maxUseNum: 1, isPrimary: 1 },
  { id: Sandbag, name: '沙袋', maxUseNum: 2, isVisitor: 1, isPay: 1, isDu: 1 },
  { id: Sofa, name: '沙发', maxUseNum: 1, isVisitor: 1, isPay: 1 },
  { id: WelcomeMat, name: '迎宾垫', maxUseNum: 1 },
].map((row) => ({ waitTime: 10000, useTime: 2000, venueId: FightHall, ...row }));

/**
 * The rows refer to each other by id: halls name their devices by type, and devices name their
 * hall and coin area. A change to one table has to fit the others.
 */
function smallWorld(): void {
  const street = { id: Street, name: '街区', capacity: 10, enterWeight: 10, enterPos: [0, 0], exitPos: [0, 9] };
  setRows(CDVenue, [
    { id: Mansion, name: '大厅', capacity: 60 },
    {
      id: FightHall,
      name: '格斗馆',
      capacity: 6,
      enterWeight: 10,
      enterDevId: WelcomeDesk,
      exitDevId: WelcomeMat,
      maxQueueNumInside: 3,
      maxQueueNumOutsite: 3,
      queenPos: [0, 2, 0, 1, 0, 0],
      enterPos: [1, 0],
      exitPos: [9, 9],
    },
    street,
  ]);
  setRows(CDDeviceType, TYPES);
  // Places of use are pairs of cells in one flat list, and each device has its own column. The
  // third type has two places, so it gets [4, 5, 4, 6].
  setRows(
    CDDevice,
    TYPES.map(({ id, name, maxUseNum }, i) => ({
      id: deviceId(id),
      deviceType: id,
      name,
      venueId: FightHall,
      coinAreaId: 1,
      usePos: Array.from({ length: maxUseNum }, (_, place) => [2 + i, 5 + place]).flat(),
    })),
  );
  // Two levels for each device, while the owner below shows only the first, which leaves one to
  // upgrade to.
  setRows(
    CDDeviceLevel,
    TYPES.flatMap(({ id, isPay, isDu }) =>
      [1, 2].map((level) => ({
        id: deviceId(id) * 100 + level,
        deviceId: deviceId(id),
        level,
        addCoinPerMin: 10,
        addPop: 1,
        addCoinUsed: isPay ? 5 : 0,
        maxDuNum: isDu ? 50 : 0,
        maxGoodsNum: isDu ? 50 : 0,
      })),
    ),
  );
  setRows(CDCoinArea, [{ id: 1, coinPos: [8, 5] }]);
  // Positions are flat pairs here too: `waitPos` holds the three cells [3, 0], [3, 1] and [3, 2].
  const shop = { id: Bar, name: '酒吧', waitPos: [3, 0, 3, 1, 3, 2], exitPos: [6, 6], watchPos: [7, 7], centerPos: [4, 4, 5, 5] };
  setRows(CDBlockBuilding, [{ ...shop, rewardPos: [6, 5], dropRate: [1, 0] }]);
  setRows(CDBlockBuildingLevel, [{ id: 1, buildingId: Bar, level: 1, bigLevel: 1, coin: 60, maxStarSoul: 10 }]);
}

/**
 * Ten cells of 40 from -200 reach to 200, which puts the middle at 0. All cells are alike, so no
 * obstacle shapes a path.
 */
const floor: WalkFile = {
  orientation: 0,
  originX: -200,
  originY: -200,
  gridWidth: 40,
  gridHeight: 40,
  rows: Array.from({ length: 10 }, () => '1'.repeat(10)),
};

/**
 * Only the mansion's grid gets these, in `openBusiness`.
 */
const places: MansionPlaces = {
  enter: { 1: [60, -100, 0, 0], 2: [-100, 200, 0, 0], 50: [-150, -100, 0, 0], '-1': [150, -100, 0, 0] },
  walk: { 2: [-50, 200, 100] },
  trans: { 1: [[100, -60]], 2: [[100, 200]], 3: [[100, 400]] },
  npc: [
    [-100, 40],
    [100, 40],
  ],
  tips: [0, -60, 40, 0],
  hero: [0, 0],
  line: 40,
  stroll: [-180, -180, 360, 200],
};

/** Whoever owns the first level of all devices. */
const owner = (): Player => {
  // `unlockTime` is keyed by level, so only level 1 has been unlocked.
  const device = Object.fromEntries(TYPES.map(({ id }) => [deviceId(id), { id: deviceId(id), showLevel: 1, unlockTime: { 1: 1 } }]));
  const venue = {
    [Mansion]: { unlockTime: 1 },
    [FightHall]: { id: FightHall, unlockTime: 1, device },
    [Street]: { id: Street, unlockTime: 1 },
  };
  return Player.create({ playerId: 'owner', business: { venue, customerMgr: { typeInfo: { 1011: { id: 1011 }, 1012: { id: 1012 } } } } });
};

/** Requests of the game in their order; `answers` holds what the server says, by path. */
export const calls: [path: string, request: unknown][] = [];
/**
 * `logIn` empties `calls` but not this, so an answer stays for later tests until it is deleted.
 */
export const answers: Record<string, object> = {};

/** The small business, as it stands at a login, after a change of its owner. Use `run` for the time to pass. */
export function openBusiness(change?: (player: Player) => void) {
  loadChangedTables(smallWorld);
  // Hall and street share one grid object; the mansion gets a copy, so that its places do not show
  // up in theirs.
  for (const venue of [FightHall, Street]) BIZVenue.venuePathGridData.put(venue, floor);
  BIZVenue.venuePathGridData.put(Mansion, { ...floor, places });
  const player = owner();
  // Changes come before the login, so the world is built from the changed player.
  change?.(player);
  return logIn(player);
}

/** The business of the sample world, with all its halls and maps. Not in one file with the small one. */
export function openSampleBusiness(player: Player) {
  loadTables();
  // The keys come from the tables just loaded, which is why those go first. The map files are
  // found from the working directory.
  for (const venue of CDVenue.dataMap.getKeys())
    BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
  return logIn(player);
}

function logIn(player: Player) {
  // From here on errors are gathered rather than thrown where they occur; `frame` throws them.
  collectErrors(true);
  // The world is global, and one from an earlier test would otherwise live on.
  BIZWorld.destroy();
  // Emptied in place, because tests hold this same array.
  calls.length = 0;
  MyServer.sdPlayer = player;
  GuideMain.GUIDE_ENABLE = false;
  LocalStorage.init();
  // Fixed seeds for both the game's own dice and the engine's source of chance, so that a test
  // runs the same way each time.
  MathUtils.comRandom.setSeed(7);
  const chance = new Random(7);
  setRandomSource(() => chance.randBySeed(1));
  // No customers greet him.
  Loader.setLocalStorage(`LastGenLoginCustomerTime_${player.playerId}`, `${ITimer.getServerTime()}`);
  MyServer.wsClient = {
    isConnected: true,
    // The request is noted before it is answered. A path without an entry in `answers` succeeds
    // with an empty result.
    async callApi(path: string, request: unknown) {
      calls.push([path, request]);
      return answers[path] ?? { isSucc: true, res: {} };
    },
  } as unknown as typeof MyServer.wsClient;
  // Comes after all the above, so that the new world finds its player, chance and server ready.
  const world = BIZWorld.create();
  const [mansion, hall, street] = [Mansion, FightHall, Street].map((type) => world.getVenue(type) as VenueActor);
  return { world, mansion, hall, street };
}

/** Frames of one step each. Throws what went wrong in them. */
export function run(ms: number): void {
  // Rounds up to whole steps: 100 ms become three frames, or 120 ms.
  for (let passed = 0; passed < ms; passed += STEP_MS) frame(STEP_MS);
}

export function frame(ms: number): void {
  // The clock moves first, so that timers and put-off calls of this frame already see the new
  // time.
  (platform as HeadlessPlatform).clock.advance(ms);
  ITimer.markFrameUpdate(ms);
  Timer.sysTimer.update(ITimer.getFrameTime());
  CallLater.sysCallLater.update();
  // Last, so that the frame is complete before a test fails on it.
  throwCollected();
}
