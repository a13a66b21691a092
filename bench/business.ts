// What the income costs, which screens ask for on every change, for a player who has everything.
import sample from '../assets/tables';
import { CDBlockBuilding, CDDevice, CDHeroBase, CDVenue } from '../src/data/excel';
import { Player } from '../src/data/struct';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { SDBusiness } from '../src/shared/server_data/SDBusiness';
import { fillTables } from '../tools/tables/rows';
import { bench } from './bench';

// Must come before everything below: the keys of heroes, venues, devices and buildings are read
// from the filled tables.
fillTables(sample);
CEExcel.init();

/**
 * Makes an object with a value for each key: keyed([0, 1], () => 10) gives { 0: 10, 1: 10 }.
 */
const keyed = <V>(keys: readonly number[], value: (key: number) => V) => Object.fromEntries(keys.map((key) => [key, value(key)]));
const heroes = CDHeroBase.dataMap.getKeys();
const LEVELS = [1, 2, 3, 4, 5, 6];
/**
 * Runs on through all venues and buildings, so that neighbours get different heroes. After the
 * last hero it starts again with the first.
 */
let posted = 0;
/** The next three heroes. */
const accreditMgr = () => ({ accreditHero: keyed([0, 1, 2], () => heroes[posted++ % heroes.length]) });

/**
 * Every venue and building is unlocked, and a venue gets only the devices whose venueId is its
 * own, with all six levels unlocked.
 */
const player = Player.create({
  heroMgr: {
    hero: keyed(heroes, (configId) => ({ configId, level: 150, starLevel: 10, subStarLevel: 3 })),
    startingHero: { hero: keyed([0, 1, 2, 3, 4, 5], (seat) => heroes[seat]), isActive: true, level: 50 },
    heroTeam: { 0: { hero: keyed([0, 1, 2, 3, 4, 5], (seat) => heroes[seat]) } },
  },
  business: {
    level: 6,
    venue: keyed(CDVenue.dataMap.getKeys(), (id) => ({
      id,
      unlockTime: 1,
      accreditMgr: accreditMgr(),
      venueGame: { component: keyed(LEVELS, () => 10) },
      device: keyed(
        CDDevice.dataMap.getKeys().filter((device) => CDDevice.getData(device)?.venueId === id),
        (device) => ({ id: device, subLevel: 10, unlockTime: keyed(LEVELS, () => 1) }),
      ),
    })),
    streetMgr: {
      building: keyed(CDBlockBuilding.dataMap.getKeys(), (id) => ({ id, level: 10, unlockTime: 1, accreditMgr: accreditMgr() })),
    },
  },
});

// The player is built beforehand and used for every call, so the time is that of the calculation
// alone.
bench('income of the whole business', () => SDBusiness.getIncomePerMin(player), { limitMs: 0.5 });
