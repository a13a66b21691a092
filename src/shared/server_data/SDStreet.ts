/** The shops of the street: what they need to be built, who is in them, and what the heroes' work there is worth. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDBlockBuilding, type CDBlockProfit, CDJobSkill, type CDReputationLevelup } from '../../data/excel';
import type { Building, GameReward, Player } from '../../data/struct';
import { E_BIZBlockAttribute, E_BIZStreetBuilding, E_PlayerPropertyId, E_ResId } from '../enums';
import { CEBlockBuildingLevel, CEBlockProfit, CEReputationLevelup } from '../excel_extend/street';
import { heroesIn, scale } from './amounts';
import { SDBusiness } from './SDBusiness';
import { SDHero } from './SDHero';
import { SDPlayer } from './SDPlayer';
import { SDRes } from './SDRes';

const { Barbecue, BasketballPark, BookStore, EquipmentStore } = E_BIZStreetBuilding;
/** Above every level of a player. */
const NO_LEVEL = 9999;

/** What the player has of it, and what is asked for. */
interface Need {
  readonly held: number;
  readonly needed: number;
}

interface BuildNeeds {
  readonly level: Need;
  /** `id` tells which of the player's attributes. */
  readonly attribute: Need & { readonly id: number };
  readonly coins: Need;
}

export class SDStreet {
  /** What it costs to get the gain of a stroll twice. */
  static readonly doubleStrollDiamonds = 20;
  /** Shops where a stroll can end in a game. */
  static readonly gameShops: readonly number[] = [Barbecue, BasketballPark, BookStore, EquipmentStore];
  /** Heroes who can be stationed in a shop. */
  static readonly heroSlots = 2;

  static isBuildingOpen(player: Player, buildingId: number): boolean {
    return (player.business.streetMgr.getBuilding(buildingId)?.unlockTime ?? 0) > 0;
  }

  static isBuildingWaitToOpen(player: Player, buildingId: number): boolean {
    const building = player.business.streetMgr.getBuilding(buildingId);
    return !!building && building.buildingTime > 0 && !building.unlockTime;
  }

  static getOpenedBuildingList(player: Player): Building[] {
    return player.business.streetMgr.getBuildingValues().filter(({ unlockTime }) => unlockTime > 0);
  }

  static isStreetHaveBuilding(player: Player): boolean {
    return SDStreet.getUnlockBuildingNum(player) > 0;
  }

  static getUnlockBuildingNum(player: Player): number {
    return SDStreet.getOpenedBuildingList(player).length;
  }

  static isBuildingCanBuild(player: Player, buildingId: number): boolean {
    const needs = SDStreet.getBuildNeeds(player, buildingId);
    return !!needs && Object.values(needs).every(({ held, needed }) => held >= needed);
  }

  /** What a shop needs before it can be built. Null where there is no such shop. */
  static getBuildNeeds(player: Player, buildingId: number): BuildNeeds | null {
    const row = CDBlockBuilding.getData(buildingId);
    const first = CEBlockBuildingLevel.buildLevel.get(buildingId)?.get(1);
    if (!row || !first) return null;
    const [id] = row.unlockProperty;
    return {
      level: { held: SDPlayer.getPlayerLevel(player), needed: row.needPlayerLevel },
      attribute: { id, held: SDPlayer.calculatePlayerLevel(player, id), needed: row.unlockNum[0] ?? 0 },
      coins: { held: SDRes.getResNum(player, E_ResId.Coin), needed: first.needCoin },
    };
  }

  /** The level at which the player can build more shops than now. */
  static getUnreachableBuildingMinPlayerLevel(player: Player): number {
    const level = SDPlayer.getPlayerLevel(player);
    const missing = CDBlockBuilding.dataMap.getValues().filter(({ id }) => !player.business.streetMgr.getBuilding(id));
    return Math.min(NO_LEVEL, ...missing.map(({ needPlayerLevel }) => needPlayerLevel).filter((needed) => needed > level));
  }

  /** Null where the street has no reputation to gain. */
  static getReputationConfig(player: Player): CDReputationLevelup | null {
    return CEReputationLevelup.getConfig(player.getProperty(E_PlayerPropertyId.Reputation));
  }

  /** Customers who can be inside at the same time. */
  static getMaxVisitCustomer(player: Player, buildingId: number): number {
    return 2 + (CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player)?.bigLevel ?? 0);
  }

  /** What a shop yields in a day: as many diamonds as star souls, and more by its heroes. */
  static getBuildingMaxDiamondLimit(player: Player, buildingId: number): number {
    const { maxStarSoul = 0 } = CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player) ?? {};
    return maxStarSoul + SDHero.getJobSkillForBuildingDiamondMax(player, buildingId);
  }

  /** Places for heroes who work there. */
  static getWorkPlaces(player: Player, buildingId: number): number {
    return CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player)?.heroWorkNum ?? 0;
  }

  /** Whether heroes work there. */
  static isWorkingHero(player: Player, buildingId: number): boolean {
    return SDStreet.getWorkingHeroes(player, buildingId).length > 0;
  }

  static getWorkingHeroes(player: Player, buildingId: number): number[] {
    return heroesIn(player.business.streetMgr.getBuilding(buildingId)?.workMgr.getWorkHeroValues() ?? []);
  }

  /** Milliseconds after which the work brings nothing more. */
  static getMaxWorkTime(player: Player, buildingId: number): number {
    return (CEBlockBuildingLevel.getBuildingLevelConfig(buildingId, player)?.workTime ?? 0) * E_Timer.Hour;
  }

  static isWorkingTimeOut(player: Player, buildingId: number, time = ITimer.getServerTime()): boolean {
    return SDBusiness.getWorkTime(player, buildingId, time) >= SDStreet.getMaxWorkTime(player, buildingId);
  }

  /** The grade that an attribute's sum over all heroes reaches in a shop; '' below the lowest. */
  static getLevelString(attribute: E_BIZBlockAttribute, sum: number, buildingId: number): string {
    const column = CEBlockProfit.getProfitConfigTypeByAttributeType(attribute);
    let grade = '';
    for (const row of CEBlockProfit.buildLevel.get(buildingId) ?? []) {
      if ((row.getAttr(column) as number) > sum) break;
      grade = row.level;
    }
    return grade;
  }

  /** What the work in a shop pays: its heroes' weakest attribute decides. Null when nobody works there. */
  static getBuildingProfitConfig(
    player: Player | null,
    buildingId: number,
    checkTimeOut = true,
    now = ITimer.getServerTime(),
    noSkill = false,
  ): CDBlockProfit | null {
    if (!player || !SDStreet.isBuildingOpen(player, buildingId)) return null;
    const heroes = SDStreet.getWorkingHeroes(player, buildingId);
    if (!heroes.length || (checkTimeOut && SDStreet.isWorkingTimeOut(player, buildingId, now))) return null;
    let lowest: string | null = null;
    for (let attribute = E_BIZBlockAttribute.Affinity; attribute >= E_BIZBlockAttribute.Sensibility; attribute--) {
      let sum = 0;
      for (const heroId of heroes) {
        sum += SDHero.getHeroAttribute(player, heroId, attribute);
        if (!noSkill) sum += SDHero.getJobSkillAddAttribute(player, heroId, attribute);
      }
      const grade = SDStreet.getLevelString(attribute, sum, buildingId);
      if (lowest === null || CEBlockProfit.cmpLevelString(grade, lowest) < 0) lowest = grade;
    }
    return CEBlockProfit.getBuildingProfitConfig(buildingId, lowest ?? '');
  }

  /** Factor on what customers pay there; 0 without any slot for heroes. */
  static buildingAddRate(player: Player, buildingId: number): number {
    const building = player.business.streetMgr.getBuilding(buildingId);
    return building?.unlockTime ? SDHero.getPlaceAddRate(player, building, 2) : 0;
  }

  static processAddRewardRate(player: Player, reward: GameReward, building: CDBlockBuilding): void {
    scale(reward.res, SDStreet.buildingAddRate(player, building.id));
  }

  /** Visits the job skills, with their levels, of the heroes stationed in a shop. */
  static foreachBuildingHeroSkill<C, E>(
    player: Player,
    buildingId: number,
    owner: C,
    visit: (this: C, skill: CDJobSkill, level: number, extra: E) => void,
    extra: E,
  ): void {
    for (const heroId of heroesIn(player.business.streetMgr.getBuilding(buildingId)?.accreditMgr.getAccreditHeroValues() ?? [])) {
      const skills = SDHero.getHeroJobSkill(player, heroId);
      for (const [i, skillId] of skills.getKeys().entries()) {
        const skill = CDJobSkill.getData(skillId);
        if (skill) visit.call(owner, skill, skills.getValues()[i], extra);
      }
    }
  }
}
