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

const isFreeHeroThere = (player: Player): boolean => heroIds(player).some((heroId) => !SDHero.isAccrediting(player, heroId));

/** As long as the second place of a hall is shut it counts as taken. */
function canStationInVenue(player: Player, venueId: number): boolean {
  const slots = player.business.getVenue(venueId)?.accreditMgr.accreditHero;
  if (!slots) return false;
  const isShut = !FeatureUnLockUtils.getLockStateForAccredit(1, venueId);
  const taken = heroesIn(slots.getValues()).length + (isShut && (slots.get(1) ?? 0) <= 0 ? 1 : 0);
  return taken < (CDVenue.getData(venueId)?.dispatchHeroNum ?? 0) && isFreeHeroThere(player);
}

function canStationInBuilding(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building || building.unlockTime <= 0 || !FeatureUnLockUtils.getLockStateForAccredit(2, buildingId)) return false;
  return heroesIn(building.accreditMgr.getAccreditHeroValues()).length < SDStreet.heroSlots && isFreeHeroThere(player);
}

addRedPointRules({
  [K.venueCanAccreditHero]: oneOrAny(
    ({ business }) => business.getVenueKeys().filter((id) => id !== Mansion && id !== Street),
    canStationInVenue,
  ),
  [K.buildingCanAccreditHero]: oneOrAny(({ business }) => business.streetMgr.getBuildingKeys(), canStationInBuilding),
  [K.HeroCanUpgradeWorkSkill]: oneOrAny(heroIds, (player, heroId) => isOpenTo(player, priceOfWorkSkill(player, heroId))),
});
