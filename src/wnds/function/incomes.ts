// Where the player's income comes from, place by place.
import { StringUtils } from '../../api/utils/StringUtils';
import { CDBlockBuilding, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, Business, E_Building, E_Business } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BIZVenueType, E_ResId } from '../../shared/enums';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { fill } from '../kit/fill';
import type { Source } from '../kit/follow';
import { rows } from '../kit/rows';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';

const { Coin, Book, EnergyShards, Diamond, StarSoul } = E_ResId;

/** When places earn more or less than before. */
export const EARNINGS: readonly Source[] = [
  [Business, E_Business.EARN_SPEED],
  [Building, E_Building.WORK_MGR],
];

/**
 * What one cell shows. `showIncomes` draws the first three amounts and switches off the places
 * that a shorter list leaves over.
 */
export interface Income {
  readonly name: string;
  readonly icon: string;
  readonly amounts: readonly (readonly [resId: E_ResId, amount: number])[];
}

/** A minute. */
export const hallIncomes = (): Income[] =>
  SDVenue.getOpenedVenueIdList(MyServer.sdPlayer).flatMap((id) => {
    // An empty array adds nothing to the result of `flatMap`, so these two venues get no row at
    // all.
    if (id === E_BIZVenueType.Mansion || id === E_BIZVenueType.Street) return [];
    // A resource that the income lacks counts as 0, which gives each hall the same three amounts
    // in the same order.
    const income = SDBusiness.getIndependentVenueIncomePerMin(MyServer.sdPlayer, id);
    return {
      name: CDVenue.getData(id)?.name ?? '',
      icon: GameIconUtils.getVenueSpr(id, 'icon'),
      amounts: [Coin, Book, EnergyShards].map((res) => [res, income.get(res) ?? 0] as const),
    };
  });

export const shopIncomes = (): Income[] =>
  SDStreet.getOpenedBuildingList(MyServer.sdPlayer).map(({ id }) => {
    // Same rule as for the halls: three amounts in fixed order, with 0 for what is missing.
    const income = SDBusiness.getIndependentBuildingIncomePerMin(MyServer.sdPlayer, id);
    return { ...shop(id), amounts: [Coin, Book, EnergyShards].map((res) => [res, income.get(res) ?? 0]) };
  });

/** An hour, of the heroes who work in the shops. */
export const workIncomes = (): Income[] =>
  SDStreet.getOpenedBuildingList(MyServer.sdPlayer).map(({ id }) => {
    // Without a config both amounts fall back to 0, so the shop keeps its row even when it yields
    // nothing.
    const { diamond = 0, starSoul = 0 } = SDStreet.getBuildingProfitConfig(MyServer.sdPlayer, id, false) ?? {};
    return {
      ...shop(id),
      amounts: [
        [Diamond, diamond],
        [StarSoul, starSoul],
      ],
    };
  });

/**
 * What both shop lists have in common. They call it when they are themselves called, after the
 * module has run through, so it may be declared below them. A building without data gets an empty
 * name.
 */
const shop = (id: number): Omit<Income, 'amounts'> => ({
  name: CDBlockBuilding.getData(id)?.name ?? '',
  icon: GameIconUtils.getBuildingSpr(id),
});

/** The box holds the list, its template with three amounts, and the words for none. */
export function showIncomes(box: SceneNode, items: () => readonly Income[], per: string): void {
  const draw = (cell: SceneNode, { name, icon, amounts }: Income): void => {
    fill(cell, { name, icon });
    for (const i of [0, 1, 2]) {
      // With the two amounts of `workIncomes`, i = 2 finds no pair and takes [0, 0]: `res_3` is
      // switched off, as 2 < 2 fails, and its icon is undefined. Fractions are cut before
      // formatting, so 12.7 is handed over as 12.
      const [resId, amount] = amounts[i] ?? [0, 0];
      fill(cell, {
        [`res_${i + 1}`]: i < amounts.length,
        [`res_${i + 1}/icon`]: resId ? resIcon(resId) : undefined,
        [`res_${i + 1}/num`]: `${StringUtils.getBigNumberShow(Math.floor(amount))}${per}`,
      });
    }
  };
  fill(box, { empty: !items().length });
  // `items` goes in as a function, so that a change named in `EARNINGS` can lead to new figures
  // instead of the old ones.
  rows(box, 'scroll_view_root', 'income_item', items, draw, { on: EARNINGS, cellDy: 8, panel: 'main_box' });
}
