// Heroes stationed in halls and shops, and what they learn for it.
import { HashMap } from '../../src/api/struct/HashMap';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDVenue } from '../../src/data/excel';
import { AccreditInfo, type Building, type Player, Venue } from '../../src/data/struct';
import { E_MsgCode, E_TaskType } from '../../src/shared/enums';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { priceOfWorkSkill } from '../../src/shared/server_data/terms';
import { countDeed } from '../deeds';
import { grantItems, pay } from '../goods';
import { wholePart } from '../kept';
import { serve } from '../serve';

/**
 * Places heroes in halls and shops and pays what they earn there. Both kinds of place have an
 * accreditMgr, so they share one path: station replaces the slots, collect works out a hero's
 * earnings, and payOut grants the sum. Slots say who stands where, while a separate record per
 * hero holds the time of his last payment. That record has to outlive a mere change of slot and
 * may go only after its hero has been paid.
 */
const { Success, ParamError, DataNotFound, ConditionNotMet } = E_MsgCode;

/** Adds what a hero has earned at his place since he was last paid. Less than a whole one waits for the next time. */
function collect(player: Player, place: Venue | Building, { heroId }: AccreditInfo, total: HashMap<number, number>): void {
  const isHall = place instanceof Venue;
  const earned = new HashMap<number, number>();
  // The id of the kind of place that is not meant is passed as 0.
  SDHero.calcHeroAccreditIncome(player, isHall ? place.id : 0, isHall ? 0 : place.id, heroId, earned);
  // The key names place, hero and resource, so remainders do not mix: 1.5 each from two heroes
  // pays 1 and 1, with 0.5 kept for each.
  for (const [i, id] of earned.getKeys().entries())
    HashMap.addV(total, id, wholePart(player, `${isHall ? 'hall' : 'shop'}_${place.id}_${heroId}_${id}`, earned.getValues()[i]));
  // Comes after the calculation, which would otherwise find no time to pay for.
  assign(place.accreditMgr.getAccreditInfo(heroId), { lastRecvTime: ITimer.getServerTime() });
}

function payOut(player: Player, total: HashMap<number, number>): ReturnType<typeof grantItems> {
  // Resources that came to less than a whole unit stand in the total with 0 and are not granted.
  const ids = total.getKeys().filter((id) => total.get(id));
  return grantItems(
    player,
    ids,
    ids.map((id) => total.get(id) ?? 0),
  );
}

/** The whole list of slots comes at once. Whoever stays goes on earning, whoever leaves is paid. */
function station(player: Player, spot: Venue | Building, list: readonly number[], capacity: number): E_MsgCode {
  const { heroMgr } = player;
  const place = spot.accreditMgr;
  const heroes = list.filter((id) => id > 0);
  // Duplicates are looked for among real heroes only, since several slots may be empty at once.
  if (list.length > capacity || new Set(heroes).size < heroes.length) return ParamError;
  if (heroes.some((id) => !heroMgr.getHero(id))) return DataNotFound;
  const now = ITimer.getServerTime();
  const left = place.getAccreditInfoValues().filter(({ heroId }) => !heroes.includes(heroId));
  const earned = new HashMap<number, number>();
  // Leavers are paid while their records still exist; these are removed further down.
  for (const info of left) collect(player, spot, info, earned);
  payOut(player, earned);
  // Runs over the full capacity, so slots missing from the list are emptied: with three slots, [7,
  // 0] becomes 7, -1, -1.
  for (let slot = 0; slot < capacity; slot++) place.putAccreditHero(slot, list[slot] > 0 ? list[slot] : -1);
  for (const { heroId } of left) place.removeAccreditInfo(heroId);
  // Whoever stays keeps his record and thus his unpaid time; only newcomers start from now.
  for (const heroId of heroes)
    if (!place.getAccreditInfo(heroId))
      place.putAccreditInfo(heroId, AccreditInfo.create({ heroId, accreditTime: now, lastRecvTime: now }));
  place.accreditTime = now;
  return Success;
}

serve('business/venue/VenueAccreditHero', (player, { venueId, heroIdList }) => {
  const venue = player.business.getVenue(venueId);
  if (!venue?.unlockTime) return ConditionNotMet;
  // A hero stationed elsewhere makes the whole call fail, unlike shop work, where he is moved.
  if (heroIdList.some((id) => id > 0 && SDHero.isAccrediting(player, id, venueId))) return ConditionNotMet;
  // A hall without a table row has capacity 0, so just an empty list is accepted.
  const code = station(player, venue, heroIdList, CDVenue.getData(venueId)?.dispatchHeroNum ?? 0);
  if (!code) countDeed(player, E_TaskType.VenueAccredit, 1, [venueId]);
  return code;
});

serve('business/building/AccreditHero', (player, { buildingId, heroIdList }) => {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building?.unlockTime) return ConditionNotMet;
  // The hall is given as -1 because 0 is a valid hall id.
  if (heroIdList.some((id) => id > 0 && SDHero.isAccrediting(player, id, -1, buildingId))) return ConditionNotMet;
  const code = station(player, building, heroIdList, SDStreet.heroSlots);
  if (!code) countDeed(player, E_TaskType.BuildingAccredit, 1, [buildingId]);
  return code;
});

/** Of one hero; or, with the privilege, of all in a hall or the mansion, in a shop, or in the whole street. */
serve('business/RecvHeroAccreditIncome', (player, { venueId, buildingId = 0, heroId }) => {
  if (!heroId && !SDManagePrivilege.isCanOneClickPickupRes(player)) return ConditionNotMet;
  const { streetMgr } = player.business;
  const isShop = buildingId > 0;
  // A shop id takes precedence over a hall. With neither, every shop in the street is searched,
  // which also finds a single hero wherever he stands there.
  const isHall = !isShop && venueId >= 0;
  const shops = isShop ? [streetMgr.getBuilding(buildingId)] : streetMgr.getBuildingValues();
  const earners = (isHall ? [player.business.getVenue(venueId)] : shops)
    .flatMap((place) => place?.accreditMgr.getAccreditInfoValues().map((info) => [place, info] as const) ?? [])
    .filter(([, info]) => !heroId || info.heroId === heroId);
  if (!earners.length) return DataNotFound;
  const total = new HashMap<number, number>();
  // All earnings go into one total, so each resource is granted once as a sum.
  for (const [place, info] of earners) collect(player, place, info, total);
  return payOut(player, total);
});

serve('hero/HeroWorkLevelUp', (player, { heroId }) => {
  const hero = player.heroMgr.getHero(heroId);
  const code = pay(player, priceOfWorkSkill(player, heroId));
  if (!hero || code) return code;
  // Reached only when pay has returned no error code, so a refused payment leaves the level as it
  // was.
  hero.workLevel++;
  countDeed(player, E_TaskType.HeroWorkLevelUpCount, 1, [heroId]);
  return Success;
});
