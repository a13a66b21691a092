// What the player puts on the skewer: up to four foods and sauces, and how they compare with the recipe.
import { CDBbqIngredient } from '../../../../data/excel';
import { CEBbqIngredient } from '../../../../shared/excel_extend/smallGame';

/** Foods and sauces are numbered from 1 in the order of the recipes' columns; sauces come last. */
const FIRST_SAUCE = CEBbqIngredient.OTHER_START_ID - CEBbqIngredient.START_ID + 1;
const SLOTS = 4;

export interface Portion {
  readonly food: number;
  readonly count: number;
}
const EMPTY: Portion = { food: 0, count: 0 };

export const portionOf = (recipe: CDBbqIngredient, food: number): number =>
  Number(recipe.getAttr(CEBbqIngredient.START_ID - 1 + food)) || 0;

export const recipePortions = (recipe: CDBbqIngredient): Portion[] =>
  Array.from({ length: CDBbqIngredient.index.EnumCount - CEBbqIngredient.START_ID }, (_, i) => ({
    food: i + 1,
    count: portionOf(recipe, i + 1),
  })).filter(({ count }) => count > 0);

export class Dish {
  readonly slots: Portion[] = Array<Portion>(SLOTS).fill(EMPTY);

  clear(): void {
    this.slots.fill(EMPTY);
  }

  /** Why there is no room for it, or null. */
  add(food: number): string | null {
    const { slots } = this;
    const at = slots.findIndex((slot) => slot.food === food);
    const { count } = slots[at] ?? EMPTY;
    if (count > 0) {
      const [most, kind] = food < FIRST_SAUCE ? [CEBbqIngredient.FOOD_MAX, '食材'] : [CEBbqIngredient.OTHER_MAX, '酱料'];
      if (count >= most) return `每种${kind}最多选择${count}份`;
      slots[at] = { food, count: count + 1 };
      return null;
    }
    const free = slots.indexOf(EMPTY);
    if (free < 0) return `最多选择${SLOTS}种食材`;
    slots[free] = { food, count: 1 };
    return null;
  }

  remove(slot: number): void {
    const { food, count } = this.slots[slot];
    this.slots[slot] = count > 1 ? { food, count: count - 1 } : EMPTY;
  }

  /** Whatever was chosen has to be as in the recipe; nobody misses the rest. */
  checkFood(recipe: CDBbqIngredient): 'right' | 'empty' | 'wrong' {
    const chosen = this.slots.filter(({ count }) => count > 0);
    if (!chosen.length) return 'empty';
    return chosen.every(({ food, count }) => portionOf(recipe, food) === count) ? 'right' : 'wrong';
  }
}
