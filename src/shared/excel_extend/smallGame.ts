/** Views of the small games' tables. */
import { CDBbqIngredient, CDGameComponentLevel, CDGameConfig, CDMiningGame } from '../../data/excel';
import { extension, rowBy } from './grouping';

export class CEGameConfig extends extension({
  gameConfig: rowBy(CDGameConfig, ['stepResId']),
}) {}

export class CEGameComponentLevel extends extension({
  /** Hall → component → level. */
  venueGameComponentLevel: rowBy(CDGameComponentLevel, ['venueId', 'componentId', 'componentLevel']),
}) {}

/** Columns of foods and sauces, and the most portions that a player may choose of one. */
export class CEBbqIngredient {
  static readonly START_ID = CDBbqIngredient.index.dishName + 1;
  static readonly END_ID = CDBbqIngredient.index.EnumCount - 1;
  static readonly OTHER_START_ID = CDBbqIngredient.index.chiliSauce;
  static FOOD_MAX = 2;
  static OTHER_MAX = 3;

  static init(): void {
    const most = (from: number, to: number): number => {
      let max = 0;
      for (const recipe of CDBbqIngredient.dataMap.getValues())
        for (let column = from; column <= to; column++) max = Math.max(max, recipe.getAttr(column) as number);
      return max;
    };
    CEBbqIngredient.FOOD_MAX = most(CEBbqIngredient.START_ID, CEBbqIngredient.OTHER_START_ID - 1);
    CEBbqIngredient.OTHER_MAX = most(CEBbqIngredient.OTHER_START_ID, CEBbqIngredient.END_ID);
  }
}

export class CEMiningGame {
  /** The row of the depth, the deepest one beyond the table. */
  static getConfigByDepthNum(depth: number): CDMiningGame | null {
    if (depth < 0) return null;
    const rows = CDMiningGame.dataMap.getValues();
    return rows.find(({ depthRange: [from, to, more] }) => more === undefined && from <= depth && depth < to) ?? rows.at(-1) ?? null;
  }
}
