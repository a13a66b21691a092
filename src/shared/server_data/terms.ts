/**
 * What a deed costs the player, or the code of what stands in its way whatever he pays. The server takes the price, buttons tell
 * the refusal, badges light up where there is none: the rule stands here for all three.
 */
import { CDChiefPower, CDConstant, CDDevice, type CDDeviceLevel, CDHeroAdvance, CDHeroLevelup } from '../../data/excel';
import type { HeroEquip, Player } from '../../data/struct';
import { E_ConstantParam, E_ExtendState, E_MsgCode, E_ResId } from '../enums';
import { CEEventHouseLevel } from '../excel_extend/customerEvent';
import { CEDeviceLevel } from '../excel_extend/device';
import { CEEquipLevel } from '../excel_extend/equipment';
import { CEHeroAdvance, CEHeroLevel } from '../excel_extend/hero';
import { CEPlayerLevel } from '../excel_extend/player';
import { CEJobSkillLevel, CEStreetBuilding } from '../excel_extend/street';
import { CEPrivilegeLevel } from '../excel_extend/vip';
import { CEWeaponLevel, CEWeaponTopped } from '../excel_extend/weapon';
import type { Amounts } from './amounts';
import { SDDevice } from './SDDevice';
import { SDHero } from './SDHero';
import { SDPlayer } from './SDPlayer';
import { SDRes } from './SDRes';
import { SDTask } from './SDTask';
import { SDVenue } from './SDVenue';

const { Success, ParamError, DataNotFound, ConditionNotMet, MaxLevel, AlreadyDone, ResNotEnough } = E_MsgCode;

export interface Price {
  readonly ids: readonly number[];
  readonly counts: readonly number[];
}

export type Terms = Price | E_MsgCode;

/** `Success` for a deed that the player may do and can pay. */
export function refusalOf(player: Player, terms: Terms): E_MsgCode {
  if (typeof terms === 'number') return terms;
  const missing = terms.ids.find((id, i) => SDRes.getResNum(player, id) < terms.counts[i]);
  return missing === undefined ? Success : ResNotEnough + missing;
}

export const isOpenTo = (player: Player, terms: Terms): boolean => refusalOf(player, terms) === Success;

/** The price of a next step: behind the last one the thing is at its top, if the player has it at all. */
const stepOf = <Row>(owned: unknown, next: Row | null | undefined, price: (row: Row) => Price): Terms =>
  next ? price(next) : owned ? MaxLevel : DataNotFound;

// ---- heroes ----

/** Of one level more, or of all up to `level`. Only chief fighters grow, and no further than the player's own level allows. */
export function priceOfHeroLevel(player: Player, heroId: number, level?: number): Terms {
  const { heroMgr } = player;
  const hero = heroMgr.getHero(heroId);
  const target = level ?? (hero?.level ?? 0) + 1;
  if (!hero || target <= hero.level) return ParamError;
  if (!heroMgr.startingHero.getHeroValues().includes(heroId)) return ConditionNotMet;
  const most = CEPlayerLevel.getConfig(SDRes.getResNum(player, E_ResId.Experience))?.heroLevelMax ?? 0;
  if (!CDHeroLevelup.getData(target) || target > most) return MaxLevel;
  const costs = CEHeroLevel.getReachLevelTotalResNum(target, hero.level);
  return { ids: costs.getKeys(), counts: costs.getValues() };
}

/** Some steps take `pieces` of other heroes, which the player chooses; nobody asks which ones as long as none are named. */
export function priceOfHeroStar(player: Player, heroId: number, pieces?: Price): Terms {
  const hero = player.heroMgr.getHero(heroId);
  const next = hero && CEHeroAdvance.getNextLevelConfig(heroId, hero.starLevel, hero.subStarLevel);
  if (!next) return hero ? MaxLevel : DataNotFound;
  // No step asks for both.
  const { expendCamp, expendAll } = CDHeroAdvance.index;
  const usable = SDHero.getHeroStarPieceRes(player, heroId, next.expendAll ? expendAll : expendCamp);
  const needed = next.expendAll + next.expendCamp;
  const { ids, counts } = pieces ?? firstOf(usable, needed);
  const isChoice = ids.length === counts.length && new Set(ids).size === ids.length && ids.every((id) => usable.get(id));
  if (!isChoice || counts.reduce((sum, count) => sum + count, 0) !== needed) return ParamError;
  return {
    ids: [...ids, SDHero.getHeroPieceId(heroId), E_ResId.CommonCampPiece],
    counts: [...counts, next.expendMyself, next.expendCommon],
  };
}

/** As many as are needed, or all there are. */
function firstOf(usable: Amounts, needed: number): Price {
  let missing = needed;
  const counts = usable.getValues().map((held) => {
    const count = Math.min(held, missing);
    missing -= count;
    return count;
  });
  return { ids: usable.getKeys(), counts };
}

export function priceOfStartingTeamLevel({ heroMgr }: Player): Terms {
  const { isActive, level } = heroMgr.startingHero;
  if (!isActive) return ConditionNotMet;
  return stepOf(true, CDChiefPower.getData(level + 1), ({ expendId, consumeNum }) => ({ ids: expendId, counts: consumeNum }));
}

export function priceOfWorkSkill({ heroMgr }: Player, heroId: number): Terms {
  const hero = heroMgr.getHero(heroId);
  const next = hero && CEJobSkillLevel.heroLevelMap.get(heroId)?.get(hero.workLevel + 1);
  return stepOf(hero, next, ({ expendItem, itemNum }) => ({ ids: expendItem, counts: itemNum }));
}

export function priceOfEquipLevel(equip: Pick<HeroEquip, 'basicConfig' | 'level'> | null): Terms {
  const next = equip && CEEquipLevel.levelConfig.get(equip.basicConfig?.color)?.get(equip.level + 1);
  return stepOf(equip, next, ({ expendItem, expendNum }) => ({ ids: expendItem, counts: expendNum }));
}

// ---- seats of formations, counted from 0 ----

/** The level that the player needs for a seat. */
export const levelOfSeat = (seat: number): number => CDConstant.getData(E_ConstantParam.BattleSeatNeedLevel)?.paramArr[seat] ?? Infinity;

export const isSeatReached = (player: Player, seat: number): boolean => SDPlayer.getPlayerLevel(player) >= levelOfSeat(seat);

/** Opening one costs nothing. */
export function refusalOfSeat(player: Player, seat: number): E_MsgCode {
  if (player.heroMgr.getBattleTeamSiteStatus(seat) > 0) return AlreadyDone;
  return isSeatReached(player, seat) ? Success : ConditionNotMet;
}

// ---- weapons ----

export function priceOfWeaponLevel({ weaponMgr }: Player, weaponId: number): Terms {
  const weapon = weaponMgr.getWeapon(weaponId);
  const next = weapon && CEWeaponLevel.weaponLevel.get(weaponId)?.get(weapon.level + 1);
  return stepOf(weapon, next, ({ expendId, expendNum }) => ({ ids: expendId, counts: expendNum }));
}

export function priceOfWeaponStar({ weaponMgr }: Player, weaponId: number): Terms {
  const weapon = weaponMgr.getWeapon(weaponId);
  const next = weapon && CEWeaponTopped.getNextLevelConfig(weaponId, weapon.topped, weapon.subTopped);
  return stepOf(weapon, next, ({ expendId, expendNum }) => ({ ids: expendId, counts: expendNum }));
}

// ---- halls and street ----

/** A step within a level. The devices of a hall grow together: behind the first level each waits for the others of its theme. */
export function priceOfDeviceStep({ business }: Player, deviceId: number): Terms {
  const venue = business.getVenue(CDDevice.getData(deviceId)?.venueId ?? -1);
  const device = venue?.getDevice(deviceId) ?? null;
  const level = SDDevice.getMaxLevel(device);
  const row = CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(level);
  if (!venue || !device || !row) return DataNotFound;
  if (device.subLevel >= row.subLevelNum) return MaxLevel;
  if (level > 1 && level > SDDevice.getCurrentSuitLevel(venue)) return ConditionNotMet;
  return { ids: [E_ResId.Coin], counts: [row.subLevelExpend] };
}

function levelBehind({ business }: Player, { id, venueId }: CDDevice): CDDeviceLevel | null {
  const device = business.getVenue(venueId)?.getDevice(id) ?? null;
  return CEDeviceLevel.deviceLevelMap.get(id)?.get(SDDevice.getMaxLevel(device) + 1) ?? null;
}

/** Null also while its hall, its theme or the number of devices keeps it from the player. */
export function nextDeviceLevel(player: Player, device: CDDevice): CDDeviceLevel | null {
  const next = levelBehind(player, device);
  const isKept =
    !next ||
    !SDVenue.isVenueOpen(player, device.venueId) ||
    priceOfDeviceStep(player, device.id) === ConditionNotMet ||
    SDDevice.getDeviceUnlockState(player, device.id, next.level) === E_ExtendState.NeedLevel;
  return isKept ? null : next;
}

/** Whether only coins are missing for the next level of a device, and for the steps before it. */
export function canGrow(player: Player, device: CDDevice): boolean {
  const next = nextDeviceLevel(player, device);
  const needs = next && { resId: 0, count: 0, dimension: next.unlock5d, popularity: next.unlockPop };
  return !!needs && SDVenue.getNeedState(player, needs) === E_ExtendState.Ready;
}

/** Of the next levels of these devices the cheapest for which only coins are missing; of equal prices the first. */
export function cheapestGrowth(player: Player, devices: readonly CDDevice[]): CDDeviceLevel | null {
  const levels = devices.map((device) => ({ device, next: levelBehind(player, device) }));
  // The hand asks often: most are too dear to be looked at.
  const byPrice = levels.toSorted((a, b) => (a.next?.unlockCoin ?? Infinity) - (b.next?.unlockCoin ?? Infinity) || 0);
  return byPrice.find(({ device }) => canGrow(player, device))?.next ?? null;
}

export function priceOfPrivilege(player: Player, type: number): Terms {
  const levels = CEPrivilegeLevel.privilegeLevel.get(type);
  const next = levels?.get(Math.max(1, player.overviewMgr.getManagerPrivilege(type)) + 1);
  if (next && SDPlayer.getPlayerLevel(player) < next.needPalyerLevel) return ConditionNotMet;
  return stepOf(levels, next, ({ expendId, expendNum }) => ({ ids: [expendId], counts: [expendNum] }));
}

export function priceOfEventHouseLevel({ eventMgr }: Player): Terms {
  const next = CEEventHouseLevel.eventHouseLevel.get(eventMgr.level + 1);
  if (next && eventMgr.experience < (CEEventHouseLevel.eventHouseLevelNeedExp.get(eventMgr.level + 1) ?? 0)) return ConditionNotMet;
  return stepOf(true, next, ({ needItem, needNum }) => ({ ids: needItem, counts: needNum }));
}

/** What a shop wants to see before its next level, beside the price. */
export interface ShopNeeds {
  readonly visitors: { readonly held: number; readonly needed: number };
  /** Customers of a kind who are so close to the player. */
  readonly regulars: { readonly held: number; readonly needed: number; readonly label: number; readonly closeness: number };
}

/** Null where there is no next level. */
export function needsOfShopLevel(player: Player, buildingId: number): ShopNeeds | null {
  const shop = player.business.streetMgr.getBuilding(buildingId);
  const levels = CEStreetBuilding.streetBuilding.get(buildingId);
  const next = shop && levels?.get(shop.level + 1);
  if (!next) return null;
  const { needVisitorNum, needCustomerLevel: closeness, needCustomerCount } = next;
  // Whose company counts is told by the present level.
  const label = levels?.get(shop.level)?.needCustomerLabel ?? 0;
  const held = SDTask.getCustomerTagLevelCount(player, label, closeness);
  return { visitors: { held: shop.visitorCount, needed: needVisitorNum }, regulars: { held, needed: needCustomerCount, label, closeness } };
}

export function priceOfShopLevel(player: Player, buildingId: number): Terms {
  const shop = player.business.streetMgr.getBuilding(buildingId);
  if (!shop?.unlockTime || shop.levelUpTime) return ConditionNotMet;
  const needs = needsOfShopLevel(player, buildingId);
  if (needs && Object.values(needs).some(({ held, needed }) => held < needed)) return ConditionNotMet;
  const next = CEStreetBuilding.streetBuilding.get(buildingId)?.get(shop.level + 1);
  return stepOf(shop, next, ({ needCoin }) => ({ ids: [E_ResId.Coin], counts: [needCoin] }));
}
