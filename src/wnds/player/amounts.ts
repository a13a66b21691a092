import { CDPlayerProperty } from '../../data/excel';
import { GameDescUtils } from '../utils/GameDescUtils';

/** What something adds to a property of the player's. */
export const propertyText = (id: number, amount: number): string =>
  `+${GameDescUtils.getNumStringByNumType(amount, CDPlayerProperty.getData(id)?.numType ?? 1)}`;
