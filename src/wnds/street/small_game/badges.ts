// Badges of the machines of the games.

import { CDAbilityChamberLevel } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_BIZVenueType, E_RedPointType as K } from '../../../shared/enums';
import { SDVenueGame } from '../../../shared/server_data/SDVenueGame';
import { addRedPointRules, affordable } from '../../utils/red_point/rules';

/**
 * Registers, when the module is loaded, the rules that decide whether a badge shows for a whole
 * venue or for a single component. Both rest on the same level-up check, except in the ability
 * chamber, where the price of a machine decides.
 */
const { AbilityChamber } = E_BIZVenueType;

/**
 * checkLevelUp returns a code, and 0 means that nothing stands in the way.
 */
const canUpgradeComponent = (player: Player, venueId: number, componentId: number): boolean =>
  !SDVenueGame.checkLevelUp(player, venueId, componentId);

addRedPointRules({
  [K.venueComponentCanUpgrade](player, venueId) {
    const [machine] = CDAbilityChamberLevel.dataMap.getValues();
    if (venueId === AbilityChamber) return affordable(player, machine.costMaterialsId.slice(0, 1), machine.costMaterialsCount);
    return SDVenueGame.getComponentIds(venueId).some((id) => canUpgradeComponent(player, venueId, id));
  },
  [K.venueComponentCanUpgradeSmall]: (player, [venueId, componentId]) => canUpgradeComponent(player, venueId, componentId),
});
