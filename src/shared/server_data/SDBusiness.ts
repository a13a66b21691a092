/** What the business earns a minute, what waits to be collected, and when its rank can rise. */
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { CDDeviceArea, type CDDeviceLevel, CDVenueLevel } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZConfig, type E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../enums';
import { CEDeviceLevel } from '../excel_extend/device';
import { CEPlayerExp } from '../excel_extend/player';
import { CEGameComponentLevel } from '../excel_extend/smallGame';
import { CEBlockBuildingLevel } from '../excel_extend/street';
import { type Amounts, merged, scale } from './amounts';
import { SDDevice } from './SDDevice';
import { SDHero } from './SDHero';
import { SDManagePrivilege } from './SDManagePrivilege';
import { SDPlayer } from './SDPlayer';
import { SDStreet } from './SDStreet';
import { SDVenue } from './SDVenue';

const { PERCENT_BASE } = E_BIZConfig;
const { Coin, Book, EnergyShards, Diamond, StarSoul, BusinessBadge } = E_ResId;
const { Charm, Iq, Popularity, CoinPerMin, BookPerMin, BatteryPerMin } = E_PlayerPropertyId;

/** The book of a service is the item so far behind it. */
const BOOK_OFFSET = 60000;

/**
 * Methods that take an `output` differ in what they do to it: some empty it first, others add to
 * what it holds, so check before handing in a running total. `noHero` is passed down through the
 * totals to each hall and shop, so one flag gives the income without heroes at every stage.
 */
export class SDBusiness {
  /** Of the whole business, with what the player's attributes add. Each place is rounded down first, then the sum. */
  static getIncomePerMin(player: Player, output: Amounts = new HashMap(), noHero = false): Amounts {
    // `undefined` lets the default parameter make a fresh map for each half, so the two cannot
    // overwrite each other before they are merged.
    merged([SDBusiness.getFightMansionIncome(player, undefined, noHero), SDBusiness.getStreetIncome(player, undefined, noHero)], output);
    // These go in before the rank's rate, so the rank raises them too. Halls and shops of 150 with
    // 7 from attributes make 157; a rate of a tenth ends as 172.
    const attributes = SDPlayer.getPlayerAttr(player, true, noHero);
    HashMap.addV(output, Coin, attributes.get(CoinPerMin));
    HashMap.addV(output, Book, attributes.get(BookPerMin));
    HashMap.addV(output, EnergyShards, attributes.get(BatteryPerMin));
    const rank = CDVenueLevel.getData(player.business.level);
    if (rank) scale(output, 1 + rank.addEarnSpeed / PERCENT_BASE);
    HashMap.floorMap(output);
    return output;
  }

  /**
   * Each hall arrives already rounded down: three halls of 10.6 give 30, not 31.
   */
  static getFightMansionIncome(player: Player, output: Amounts = new HashMap(), noHero = false): Amounts {
    const halls = SDVenue.getOpenedVenueIdList(player);
    return merged(
      halls.map((id) => SDBusiness.getIndependentVenueIncomePerMin(player, id, undefined, noHero)),
      output,
    );
  }

  static getStreetIncome(player: Player, output: Amounts = new HashMap(), noHero = false): Amounts {
    const shops = SDStreet.getOpenedBuildingList(player);
    return merged(
      shops.map(({ id }) => SDBusiness.getIndependentBuildingIncomePerMin(player, id, undefined, noHero)),
      output,
    );
  }

  /**
   * Without a player, or for a hall that is missing or closed, the result is empty.
   */
  static getIndependentVenueIncomePerMin(player: Player | null, venueId: number, output: Amounts = new HashMap(), noHero = false): Amounts {
    // This empties the caller's map even when nothing is earned afterwards. Passing one map for
    // several halls would keep only the last.
    output.clear();
    const venue = player?.business.getVenue(venueId);
    if (!player || !venue || !SDVenue.isVenueOpen(player, venueId)) return output;

    for (const device of venue.getDeviceValues()) {
      const levels = CEDeviceLevel.deviceLevelMap.get(device.id);
      const current = SDDevice.getMaxLevel(device);
      // Levels add up, a higher one does not replace those below. With levels 1 and 2 unlocked, 2
      // being the current one, 10 steps a level, 4 taken and 3 coins a step, the steps bring 30 +
      // 12 = 42, besides what each row earns itself.
      for (const level of device.getUnlockTimeKeys()) {
        const row = levels?.get(level);
        // A level whose row earns neither coins nor books is passed over whole, its steps
        // included.
        if (!row || !earns(row) || !device.getUnlockTime(level)) continue;
        // Of a level that is left behind, all steps were taken.
        HashMap.addV(output, Coin, row.subLevelAddCoin * (level < current ? row.subLevelNum : device.subLevel));
        addIncome(output, row);
      }
    }

    const { venueGame } = venue;
    // Keys and values are matched by position, the value being the component's level. Only the row
    // of that level counts here, unlike the devices above.
    for (const [i, component] of venueGame.getComponentKeys().entries()) {
      const row = CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.get(component)?.get(venueGame.getComponentValues()[i]);
      if (!row) continue;
      HashMap.addV(output, Coin, row.addVenueCoin);
      HashMap.addV(output, Book, row.addVenueBook);
    }

    // The rate is a plain fraction, 0.2 turning 100 into 120, and is not divided by PERCENT_BASE.
    // Job skills come second and so work on amounts already raised.
    if (!noHero) {
      scale(output, 1 + SDHero.getHeroForVenueIncomeRate(player, venueId));
      SDHero.getJobSkillForVenueIncome(player, venueId, 0, output);
    }
    HashMap.floorMap(output);
    return output;
  }

  /**
   * Only the row of the shop's present level counts, lower levels add nothing. Without a row the
   * map is returned empty.
   */
  static getIndependentBuildingIncomePerMin(player: Player, buildingId: number, output: Amounts = new HashMap(), noHero = false): Amounts {
    output.clear();
    const row = CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player);
    if (!row) return output;
    HashMap.addV(output, Coin, row.coin);
    HashMap.addV(output, Book, row.martial);
    HashMap.addV(output, EnergyShards, row.energy);
    if (!noHero) {
      scale(output, 1 + SDHero.getHeroForBuildingIncomeRate(player, buildingId));
      SDHero.getJobSkillForBuildingIncome(player, buildingId, 0, output);
    }
    HashMap.floorMap(output);
    return output;
  }

  /**
   * Straight from the table: no books, no heroes, no rounding. Both keys are put even without a
   * row, so readers find 0 and not a gap.
   */
  static getStreetBuildingIncome(player: Player, buildingId: number): Amounts {
    const row = CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player);
    const income: Amounts = new HashMap();
    income.put(Coin, row?.coin ?? 0);
    income.put(EnergyShards, row?.energy ?? 0);
    return income;
  }

  /** Adds the rates over 10000 that the player's dimensions bring to a hall, each by the level that it stands at. */
  static getVenueIncomeBonus(player: Player, venueType: E_BIZVenueType, output: Amounts = new HashMap()): Amounts {
    const dimensions = CEPlayerExp.addIncomeNumMap.get(venueType);
    // This walks the enum's numbers, so whatever is numbered between Charm and Iq is counted as a
    // dimension.
    for (let dimension = Charm; dimension <= Iq; dimension++)
      HashMap.mergeMap(output, dimensions?.get(dimension)?.get(SDPlayer.calculatePlayerLevel(player, dimension)) ?? null);
    return output;
  }

  /** Adds what the levels that the player has reached bring in an area. */
  static getDeviceAreaIncome(player: Player, areaId: number, output: Amounts = new HashMap()): Amounts {
    // `output` is not emptied, so several areas can be summed in one map.
    for (const row of levelsIn(areaId)) if (player.business.getAllDeviceLevel(row.id)) addIncome(output, row);
    return output;
  }

  /** What all levels up to this one bring in an area, reached or not. */
  static getDeviceAreaIncomeByExactLevel(_player: Player, areaId: number, level: number): Amounts {
    const income: Amounts = new HashMap();
    for (const row of levelsIn(areaId)) if (row.level <= level) addIncome(income, row);
    return income;
  }

  /** Milliseconds of offline income that can be collected. */
  static getOfflineIncomeTime(player: Player): number {
    const { offlineIncomeTime, robbedFflineIncomeTime } = player.business;
    // What was robbed comes off before the limit is applied: 10 hours less 3 robbed, under a limit
    // of 8, leave 7, not 5.
    return Math.max(Math.min(offlineIncomeTime - robbedFflineIncomeTime, SDManagePrivilege.getMaxOfflineIncomeTime(player)), 0);
  }

  /** What the work in a shop has brought so far. */
  static calcBuildingAccreditIncome(player: Player, buildingId: number): Amounts {
    const building = player.business.streetMgr.getBuilding(buildingId);
    if (!building?.unlockTime) return new HashMap();
    // The copy keeps the stored income as it is; merging into the original would add the heroes'
    // part again at each call.
    const income = building.workMgr.confirmCalcIncome.clone();
    HashMap.mergeMap(income, SDHero.calcStreetHeroJobIncome(player, buildingId));
    HashMap.floorMap(income);
    return income;
  }

  /** Milliseconds of the running work in a shop, up to all that its level allows. */
  static getWorkTime(player: Player, buildingId: number, now = ITimer.getServerTime()): number {
    const building = player.business.streetMgr.getBuilding(buildingId);
    if (!building?.unlockTime) return 0;
    if (!CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player)) {
      console.log(`error getBuildingLevelConfig: buildingId = ${buildingId}`);
      return 0;
    }
    const { scheduleTime, jobTime } = building.workMgr;
    // Time since `scheduleTime` is added to what `jobTime` holds: 20 minutes and 45 under a limit
    // of 60 give 60. A `now` that lies too early gives 0, not a negative time.
    return Math.max(Math.min(now - scheduleTime + jobTime, SDStreet.getMaxWorkTime(player, buildingId)), 0);
  }

  /** What the heroes' work pays in all shops of the street. */
  static getWorkTotalIncome(player: Player, output: Amounts = new HashMap()): Amounts {
    const rows = player.business.streetMgr.getBuildingKeys().map((id) => SDStreet.getBuildingProfitConfig(player, id, false));
    // Former contents are dropped here, and both keys are put even when their sum is 0.
    output.clear();
    output.put(
      Diamond,
      rows.reduce((sum, row) => sum + (row?.diamond ?? 0), 0),
    );
    output.put(
      StarSoul,
      rows.reduce((sum, row) => sum + (row?.starSoul ?? 0), 0),
    );
    return output;
  }

  /** Whether the rank of the business can rise. */
  static isCanLevelUp(player: Player): boolean {
    // The demands stand in the row of the next rank; at the last rank there is none, and the
    // answer is false. Nothing is spent here.
    const next = CDVenueLevel.getData(player.business.level + 1);
    return (
      !!next &&
      player.getProperty(Popularity) >= next.lvUpNeedPop &&
      SDPlayer.getPlayerLevel(player) >= next.lvUpNeedLevel &&
      player.getRes(BusinessBadge) >= next.lvUpNeedItem
    );
  }

  static getDeviceProjectBookId(projectId: number): number {
    return BOOK_OFFSET + projectId;
  }
}

const earns = ({ addCoinPerMin, addBookPerMin }: CDDeviceLevel): boolean => addCoinPerMin > 0 || addBookPerMin > 0;

/**
 * Coins for steps within a level are left out; the hall's income adds them itself, and the sums by
 * area go without them.
 */
function addIncome(income: Amounts, row: CDDeviceLevel): void {
  if (!earns(row)) return;
  HashMap.addV(income, Coin, row.addCoinPerMin);
  HashMap.addV(income, Book, row.addBookPerMin);
}

/**
 * An unknown area or device yields no rows, so callers can loop without a check.
 */
const levelsIn = (areaId: number): CDDeviceLevel[] =>
  (CDDeviceArea.getData(areaId)?.param ?? []).flatMap((deviceId) => CEDeviceLevel.deviceLevelMap.get(deviceId)?.getValues() ?? []);
