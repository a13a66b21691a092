// Badges of the machines of the games.
import { CDAbilityChamberLevel, type CDGameComponentLevel } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_BIZVenueType, E_RedPointType as K } from '../../../shared/enums';
import { CEGameComponentLevel } from '../../../shared/excel_extend/smallGame';
import { addRedPointRules, affordable } from '../../utils/red_point/rules';

const { GravityChamber, AbilityChamber } = E_BIZVenueType;

const nextComponentLevel = (player: Player, venueId: number, componentId: number): CDGameComponentLevel | null => {
  const level = player.business.getVenue(venueId)?.venueGame.getComponent(componentId) ?? 0;
  return (
    CEGameComponentLevel.venueGameComponentLevel
      .get(venueId)
      ?.get(componentId)
      ?.get(level + 1) ?? null
  );
};

/** Some halls want a first item to be shown beside the price. */
function canUpgradeComponent(player: Player, venueId: number, componentId: number, wantsItem: boolean): boolean {
  const next = nextComponentLevel(player, venueId, componentId);
  if (!next || !affordable(player, next.costMaterialsId, next.costMaterialsCount)) return false;
  return !wantsItem || affordable(player, next.needItem.slice(0, 1), next.needItemNum.slice(0, 1));
}

addRedPointRules({
  [K.venueComponentCanUpgrade](player, venueId) {
    const [machine] = CDAbilityChamberLevel.dataMap.getValues();
    if (venueId === AbilityChamber) return affordable(player, machine.costMaterialsId.slice(0, 1), machine.costMaterialsCount);
    const components = CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.getKeys() ?? [];
    return components.some((id) => canUpgradeComponent(player, venueId, id, venueId === GravityChamber));
  },
  [K.venueComponentCanUpgradeSmall]: (player, [venueId, componentId]) =>
    canUpgradeComponent(player, venueId, componentId, venueId === GravityChamber || venueId === AbilityChamber),
});
