/** The rules of heroes: SDHeroAttribute holds what they are worth in battle, here stands what they bring to the business. */
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { type CDBlockBuilding, type CDExerciseBasic, CDJobSkill } from '../../data/excel';
import type { Building, GameReward, Hero, Player, Venue } from '../../data/struct';
import { E_BIZBlockAttribute, E_BIZConfig, E_BIZJobSkillType, E_BIZVenueType, E_HeroAttrType } from '../enums';
import { CEExerciseBasic } from '../excel_extend/battleMode';
import { CEBlockBuildingLevel } from '../excel_extend/street';
import { type Amounts, heroesIn, scale } from './amounts';
import { SDBusiness } from './SDBusiness';
import { SDHeroAttribute } from './SDHeroAttribute';
import { SDManagePrivilege } from './SDManagePrivilege';
import { SDStreet } from './SDStreet';
import { SDVenue } from './SDVenue';

/** Where heroes are stationed: 1 a hall, 2 a shop of the street. */
export type PlaceKind = 1 | 2;
type Place = Venue | Building;

const type = E_BIZJobSkillType;
const { PERCENT_BASE } = E_BIZConfig;

/** What halls and shops have each of their own. */
interface PlaceRules {
  /** Raises the income of such a place by a rate. */
  readonly rateSkill: E_BIZJobSkillType;
  open(player: Player): Place[];
  /** What the place earns a minute without heroes. */
  income(player: Player, placeId: number): Amounts;
}

const PLACES: Readonly<Record<PlaceKind, PlaceRules>> = {
  1: {
    rateSkill: type.VenueAddPerMin,
    open: (player) => SDVenue.getOpenedVenueList(player),
    income: (player, venueId) => SDBusiness.getIndependentVenueIncomePerMin(player, venueId, undefined, true),
  },
  2: {
    rateSkill: type.BuildingAddPerMin,
    open: (player) => SDStreet.getOpenedBuildingList(player),
    income: (player, buildingId) => SDBusiness.getIndependentBuildingIncomePerMin(player, buildingId, undefined, true),
  },
};

export class SDHero extends SDHeroAttribute {
  /** The share by which the heroes of an open hall raise its income: all of them, or one. */
  static getHeroForVenueIncomeRate(player: Player, venueId: number, heroId = 0): number {
    return rateOf(player, 1, venueId, stationed(openPlace(player, 1, venueId), heroId));
  }

  static getHeroForBuildingIncomeRate(player: Player, buildingId: number, heroId = 0): number {
    return rateOf(player, 2, buildingId, stationed(openPlace(player, 2, buildingId), heroId));
  }

  /** The same for a hero who may be elsewhere. */
  static getHeroForVenueShowRate(player: Player, venueId: number, heroId: number): number {
    return rateOf(player, 1, venueId, [heroId]);
  }

  static getHeroForBuildingShowRate(player: Player, buildingId: number, heroId: number): number {
    return rateOf(player, 2, buildingId, [heroId]);
  }

  /** Adds what the heroes of an open hall earn a minute beside its own income. */
  static getJobSkillForVenueIncome(player: Player, venueId: number, heroId = 0, output: Amounts = new HashMap()): Amounts {
    return addEarnings(player, venueId, stationed(openPlace(player, 1, venueId), heroId), output);
  }

  static getJobSkillForBuildingIncome(player: Player, buildingId: number, heroId = 0, output: Amounts = new HashMap()): Amounts {
    return addEarnings(player, buildingId, stationed(openPlace(player, 2, buildingId), heroId), output);
  }

  /** Adds what the heroes of the street bring to each idle reward. */
  static getJobSkillForAFKAddRes(player: Player, output: Amounts = new HashMap()): Amounts {
    for (const building of SDStreet.getOpenedBuildingList(player))
      for (const { skill, amount } of effects(player, stationed(building), type.AFKAddRes)) HashMap.addV(output, skill.param[0], amount);
    return output;
  }

  /** Of several such skills only the last one counts, here and for the diamonds. Null while the mansion is closed. */
  static getJobSkillForEventHouse(player: Player): number | null {
    const mansion = openPlace(player, 1, E_BIZVenueType.Mansion);
    return mansion && (effects(player, stationed(mansion), type.EventHouseRate).at(-1)?.amount ?? 0);
  }

  static getJobSkillForBuildingDiamondMax(player: Player, buildingId: number): number {
    return effects(player, stationed(openPlace(player, 2, buildingId)), type.BuildingDiamondLimit).at(-1)?.amount ?? 0;
  }

  /** What the skills of the heroes at work in a shop have earned since the work began, not rounded. */
  static calcStreetHeroJobIncome(player: Player, buildingId: number): Amounts {
    const income = addEarnings(player, buildingId, SDStreet.getWorkingHeroes(player, buildingId), new HashMap());
    scale(income, SDBusiness.getWorkTime(player, buildingId) / E_Timer.Minute);
    return income;
  }

  /** Over 10000. Unlike the income rates this counts only skills that name the place. */
  static getHeroAddRate(player: Player, heroId: number, placeId: number, kind: PlaceKind): number {
    if (!player.heroMgr.getHero(heroId)) {
      console.log('英雄非法解锁!');
      return 0;
    }
    const skills = SDHero.getHeroJobSkill(player, heroId);
    let rate = 0;
    for (const [i, skillId] of skills.getKeys().entries()) {
      const skill = CDJobSkill.getData(skillId);
      if (skill?.effectType === PLACES[kind].rateSkill && skill.validVenue.includes(placeId))
        rate += skill.param[0] * skills.getValues()[i];
    }
    return rate;
  }

  /** Factor on what customers pay at a place: 1 while nobody is there, 0 when nobody can be. */
  static getPlaceAddRate(player: Player, place: Place | null, kind: PlaceKind): number {
    if (!place?.accreditMgr.getAccreditHeroValues().length) return 0;
    return 1 + stationed(place).reduce((sum, heroId) => sum + SDHero.getHeroAddRate(player, heroId, place.id, kind), 0) / PERCENT_BASE;
  }

  /** The open halls (1) and shops (2) where a hero is stationed. */
  static getHeroAccreditPlace(player: Player, heroId: number): Record<PlaceKind, number[]> {
    const where = (kind: PlaceKind): number[] =>
      PLACES[kind].open(player).flatMap((place) => (stationed(place).includes(heroId) ? place.id : []));
    return { 1: where(1), 2: where(2) };
  }

  /** Whether a hero is stationed at any other place than these. */
  static isAccrediting(player: Player, heroId: number, exceptVenue = -1, exceptBuilding = -1): boolean {
    const { 1: venues, 2: buildings } = SDHero.getHeroAccreditPlace(player, heroId);
    return venues.some((id) => id !== exceptVenue) || buildings.some((id) => id !== exceptBuilding);
  }

  /** How many heroes are stationed outside a place. */
  static getAccreditOtherHero(player: Player, kind: PlaceKind, placeId: number): number {
    const others = ([1, 2] as const).flatMap((one) => PLACES[one].open(player).filter(({ id }) => one !== kind || id !== placeId));
    return new Set(others.flatMap((place) => stationed(place))).size;
  }

  /** Whether a hero works in a shop, or in any. */
  static isWorking(player: Player, heroId: number, buildingId = 0): boolean {
    const places = SDHero.getWorkingPlace(player, heroId);
    return buildingId ? places.includes(buildingId) : places.length > 0;
  }

  static getWorkingPlace(player: Player, heroId: number): number[] {
    return player.business.streetMgr.getBuildingKeys().filter((id) => SDStreet.getWorkingHeroes(player, id).includes(heroId));
  }

  /** His own attribute, without what his job skills add. */
  static getHeroAttribute(player: Player, heroId: number, attribute: E_BIZBlockAttribute): number {
    const all = SDHero.getHeroAttrNum(player, heroId, E_HeroAttrType.Sensibility + attribute - E_BIZBlockAttribute.Sensibility);
    return all - SDHero.getJobSkillAddAttribute(player, heroId, attribute);
  }

  static getLevelString(sum: number, attribute: E_BIZBlockAttribute, buildingId: number): string {
    return SDStreet.getLevelString(attribute, sum, buildingId);
  }

  /** The order in which the battle modes offer them. */
  static byStars(a: Hero, b: Hero): number {
    return b.starLevel - a.starLevel || b.subStarLevel - a.subStarLevel || a.configId - b.configId;
  }

  /** The heroes with whom levels of a floor of the tower were passed, for each of these levels. */
  static getDungeonSendHero(player: Player, floor: number): number[] {
    return passedLevels(player, floor).flatMap(({ heroes }) => heroes);
  }

  /** The level of the floor on which a hero was used. */
  static getHeroSendDungeon(player: Player, floor: number, heroId: number): CDExerciseBasic | null {
    return passedLevels(player, floor).find(({ heroes }) => heroes.includes(heroId))?.row ?? null;
  }

  /** Customers of a shop pay more for the skills of its heroes. */
  static processSkillAddStreetReward(player: Player, building: CDBlockBuilding | number, reward: GameReward): void {
    const place = openPlace(player, 2, CEBlockBuildingLevel.getConfig(building)?.id ?? 0);
    const rates = effects(player, stationed(place), type.StreetBuildingCustomerPay);
    if (rates.length) scale(reward.res, 1 + rates.reduce((sum, { amount }) => sum + amount, 0) / PERCENT_BASE);
  }

  /** A hero's own share of what his place earns a minute, in whole amounts. The hall counts when no shop is given. */
  static calcHeroAccreditIncomePerMin(
    player: Player,
    venueId: number,
    buildingId: number,
    heroId: number,
    output: Amounts = new HashMap(),
  ): Amounts {
    output.clear();
    const kind = buildingId > 0 ? 2 : 1;
    const placeId = buildingId > 0 ? buildingId : venueId;
    const place = openPlace(player, kind, placeId);
    if (!place?.accreditMgr.getAccreditInfo(heroId)) return output;
    const heroes = stationed(place, heroId);
    const rate = rateOf(player, kind, placeId, heroes);
    if (rate > 0) {
      HashMap.mergeMap(output, PLACES[kind].income(player, placeId));
      scale(output, rate);
      HashMap.floorMap(output);
    }
    return addEarnings(player, placeId, heroes, output);
  }

  /** Fills `output` with what a hero has earned since it was last collected, not rounded. True when no more can gather. */
  static calcHeroAccreditIncome(
    player: Player,
    venueId: number,
    buildingId: number,
    heroId: number,
    output: Amounts = new HashMap(),
  ): boolean {
    SDHero.calcHeroAccreditIncomePerMin(player, venueId, buildingId, heroId, output);
    const place = buildingId > 0 ? openPlace(player, 2, buildingId) : openPlace(player, 1, venueId);
    const info = place?.accreditMgr.getAccreditInfo(heroId);
    if (!info) return false;
    const longest = SDManagePrivilege.getMaxOfflineIncomeTime(player);
    // The client's clock may run behind that of the server, which noted the last collection.
    const elapsed = Math.max(Math.min(ITimer.getServerTime() - info.lastRecvTime, longest), 0);
    scale(output, elapsed / E_Timer.Minute);
    return elapsed >= longest;
  }
}

function openPlace({ business }: Player, kind: PlaceKind, placeId: number): Place | null {
  const place = kind === 1 ? business.getVenue(placeId) : business.streetMgr.getBuilding(placeId);
  return place?.unlockTime ? place : null;
}

/** The heroes of a place, or one of them if he is there. */
function stationed(place: Place | null, heroId = 0): number[] {
  const heroes = heroesIn(place?.accreditMgr.getAccreditHeroValues() ?? []);
  return heroId ? heroes.filter((one) => one === heroId) : heroes;
}

/** How many parameters the effects have: the last two are what the first level brings, and what each further one adds. */
const PARAMETERS: Partial<Record<E_BIZJobSkillType, number>> = {
  [type.StreetBuildingCustomerPay]: 2,
  [type.VenueMinuteReward]: 4,
  [type.BuildingDiamondLimit]: 2,
  [type.EventHouseRate]: 2,
  [type.AFKAddRes]: 3,
  [type.VenueAddPerMin]: 2,
  [type.BuildingAddPerMin]: 2,
};

interface Effect {
  readonly skill: CDJobSkill;
  readonly amount: number;
}

/** The heroes' skills of a kind, and what they bring at their levels. Rows with other parameters are left out. */
function effects(player: Player, heroes: readonly number[], effect: E_BIZJobSkillType): Effect[] {
  const found: Effect[] = [];
  for (const heroId of heroes) {
    const skills = SDHero.getHeroJobSkill(player, heroId);
    for (const [i, skillId] of skills.getKeys().entries()) {
      const skill = CDJobSkill.getData(skillId);
      if (skill?.effectType !== effect || skill.param.length !== PARAMETERS[effect]) continue;
      const [first, step] = skill.param.slice(-2);
      found.push({ skill, amount: first + step * (skills.getValues()[i] - 1) });
    }
  }
  return found;
}

/** Of those that have an effect at a place: skills that name no place have it everywhere. */
const at =
  (placeId: number) =>
  ({ skill: { validVenue } }: Effect): boolean =>
    !validVenue.length || validVenue.includes(placeId);

function rateOf(player: Player, kind: PlaceKind, placeId: number, heroes: readonly number[]): number {
  const skills = effects(player, heroes, PLACES[kind].rateSkill).filter(at(placeId));
  let sum = skills.reduce((all, { amount }) => all + amount, 0);
  for (const heroId of heroes) {
    const hero = player.heroMgr.getHero(heroId);
    // Stars alone raise this attribute: to gather the others as well would take most of the time.
    if (hero) sum += SDHero.getHeroStarAttrNum(player, heroId, E_HeroAttrType.Accredit, hero.starLevel, hero.subStarLevel);
  }
  return sum / PERCENT_BASE;
}

function addEarnings(player: Player, placeId: number, heroes: readonly number[], output: Amounts): Amounts {
  for (const { skill, amount } of effects(player, heroes, type.VenueMinuteReward).filter(at(placeId)))
    HashMap.addV(output, skill.param[1], amount);
  return output;
}

function passedLevels({ battleMgr: { challengeMgr } }: Player, floor: number): { row: CDExerciseBasic; heroes: readonly number[] }[] {
  const rows = CEExerciseBasic.exerciseMap.get(floor)?.getValues() ?? [];
  return rows.flatMap((row) => {
    const log = challengeMgr.getChallengePassLog(row.id);
    return log && log.passTime > 0 ? { row, heroes: log.getHeroValues() } : [];
  });
}
