// Whom to send to a star.
import { MyServer } from '../../data/MyServer';
import type { Hero } from '../../data/struct';
import { heroListSort } from '../hero/heroOrder';
import { BigStarUtils } from './BigStarUtils';
import { type Condition, meets } from './meetings';

export const isBusy = ({ configId }: Hero): boolean => BigStarUtils.isSendAnotherStar(MyServer.sdPlayer, configId);

/** Free heroes first, then those who are chosen, then the strongest. */
export const listHeroes = (chosen: readonly number[]): Hero[] =>
  [...MyServer.sdPlayer.heroMgr.getHeroValues()].sort(
    (a, b) =>
      Number(isBusy(a)) - Number(isBusy(b)) ||
      Number(chosen.includes(b.configId)) - Number(chosen.includes(a.configId)) ||
      heroListSort(a, b),
  );

/**
 * A hero for each condition, as far as there are any. When nobody is left for one, the first hero who has another seat already moves over,
 * and the rest is filled anew: that happens once.
 */
export function chooseHeroes(heroes: readonly Hero[], conditions: readonly Condition[]): number[] {
  const seats: (Hero | null)[] = conditions.map(() => null);
  const freeFor = (condition: Condition): Hero | undefined => heroes.find((hero) => !seats.includes(hero) && meets(hero, condition));
  const fillUp = (): void => {
    for (const [i, condition] of conditions.entries()) seats[i] ??= freeFor(condition) ?? null;
  };
  for (const [i, condition] of conditions.entries()) {
    seats[i] = freeFor(condition) ?? null;
    const other = seats[i] ? -1 : seats.findIndex((hero) => hero && meets(hero, condition));
    if (other < 0) continue;
    [seats[i], seats[other]] = [seats[other], null];
    fillUp();
    break;
  }
  return seats.map((hero) => hero?.configId ?? 0);
}
