// What the levels of the five dimensions bring by now.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDItemType, CDPlayerProperty, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_BIZVenueType, E_PlayerPropertyId } from '../../shared/enums';
import { CEPlayerExp } from '../../shared/excel_extend/player';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { propertyText } from './amounts';

const { Charm, Alert, Courage, Tenacity, Iq } = E_PlayerPropertyId;
/**
 * Dark brown for what is raised, green for the amount; the text node has to read rich text for the
 * tags to work.
 */
const bonus = (what: string, amount: string): string => `<color=#512811>${what}</c><color=#309f28>${amount}</color>`;

export class WndPlayerUpgradeInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/player/player_upgrade_info');
  }

  override initPrefabUI(): void {
    closable(this);
    // The array fixes the order in which the dimensions stand in the window, and each one gets its
    // own copy of `skill_content`.
    copies(this.need('content'), this.need('skill_content'), [Charm, Alert, Courage, Tenacity, Iq], (cell, dimension) => {
      // The player's property value goes in, and the row for it gives level and name. Without a
      // row the heading reads level 0 with no name, and the lookups below go on with level 0.
      const { level = 0, name = '' } = CEPlayerExp.getConfig(dimension, MyServer.sdPlayer.getProperty(dimension)) ?? {};
      fill(cell, {
        condition: `${CDPlayerProperty.getData(dimension)?.type}Lv.${level} ${name}`,
        icon: GameIconUtils.getPlayerAttrUrl(dimension),
      });
      // The player's own attributes come first, the venues' income after them.
      const lines = [...addAttrProfit(dimension, level), ...addVenueIncomeProfit(dimension, level)];
      // The single `text` node of the window is the pattern for the lines of all five cells. The
      // empty key fills the copied line itself and not a child of it.
      copies(NodeUtils.need(cell, 'addition_box'), this.need('text'), lines, (line, text) => fill(line, { '': text }));
    });
  }
}

/**
 * Reads a nested map: dimension, then level, then property id with its amount. A missing dimension
 * or level leads to an empty list, so the cell merely has fewer lines.
 */
function addAttrProfit(dimension: number, level: number): string[] {
  const added = CEPlayerExp.addAttrNumMap.get(dimension)?.get(level);
  // Levels that add nothing stand there with property 0.
  const ids = (added?.getKeys() ?? []).filter((id) => id > 0);
  return ids.map((id) => bonus(`馆长${CDPlayerProperty.getData(id)?.type}`, propertyText(id, added?.get(id) ?? 0)));
}

/** Ends at the first venue or resource that the tables do not know. */
function addVenueIncomeProfit(dimension: number, level: number): string[] {
  const lines: string[] = [];
  // Maps a venue to a second map, from resource to amount.
  const income = CEPlayerExp.getVenueIncomeMap(dimension, level);
  // Keys and values are matched by position, so `i` must count along with the keys.
  for (const [i, venueId] of income.getKeys().entries()) {
    const amounts = income.getValues()[i];
    // One resource for each venue is shown: the first key.
    const [resId] = amounts.getKeys();
    const [venue, resource] = [CDVenue.getData(venueId), CDItemType.getData(resId)];
    if (!venue || !resource) break;
    const amount = amounts.get(resId) ?? 0;
    // The street's amount is a plain number of coins, so 50 reads +50. Elsewhere it is hundredths
    // of a percent, so 250 reads +2.5%.
    const isStreet = venueId === E_BIZVenueType.Street;
    lines.push(
      isStreet ? bonus(`顾客在${venue.name}消费金币`, `+${amount}`) : bonus(`${venue.name}${resource.name}收益`, `+${amount / 100}%`),
    );
  }
  return lines;
}
