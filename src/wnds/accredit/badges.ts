// Badges of heroes who lend their names.

import { CDVenue } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZVenueType, E_RedPointType as K } from '../../shared/enums';
import { heroesIn } from '../../shared/server_data/amounts';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { isOpenTo, priceOfWorkSkill } from '../../shared/server_data/terms';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, heroIds, oneOrAny } from '../utils/red_point/rules';

const { Mansion, Street } = E_BIZVenueType;

/**
 * True as soon as one of the player's heroes has no work; which place he would go to does not
 * matter.
 */
const isFreeHeroThere = (player: Player): boolean => heroIds(player).some((heroId) => !SDHero.isAccrediting(player, heroId));

/**
 * A hall earns its badge when it is unlocked, open for stationing, has a slot left and somebody is
 * free. With 2 slots and 1 hero, 1 < 2 holds. A hall without config has 0 slots and so gets no
 * badge.
 */
function canStationInVenue(player: Player, venueId: number): boolean {
  const venue = player.business.getVenue(venueId);
  const places = CDVenue.getData(venueId)?.dispatchHeroNum ?? 0;
  if (!venue || venue.unlockTime <= 0 || !FeatureUnLockUtils.getLockStateForAccredit(1, venueId)) return false;
  return heroesIn(venue.accreditMgr.getAccreditHeroValues()).length < places && isFreeHeroThere(player);
}

/**
 * Same conditions as for a hall, but the number of slots is one value for all shops instead of a
 * column in the config.
 */
function canStationInBuilding(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building || building.unlockTime <= 0 || !FeatureUnLockUtils.getLockStateForAccredit(2, buildingId)) return false;
  return heroesIn(building.accreditMgr.getAccreditHeroValues()).length < SDStreet.heroSlots && isFreeHeroThere(player);
}

// Runs when the module is loaded, which is why feature.ts imports it without taking a name from
// it. Each rule pairs a source of ids with a check for one id; Mansion and Street are left out of
// the halls.
addRedPointRules({
  [K.venueCanAccreditHero]: oneOrAny(
    ({ business }) => business.getVenueKeys().filter((id) => id !== Mansion && id !== Street),
    canStationInVenue,
  ),
  [K.buildingCanAccreditHero]: oneOrAny(({ business }) => business.streetMgr.getBuildingKeys(), canStationInBuilding),
  [K.HeroCanUpgradeWorkSkill]: oneOrAny(heroIds, (player, heroId) => isOpenTo(player, priceOfWorkSkill(player, heroId))),
});
