/*
 * Plays through the floors of the tower with different sets of heroes and lists the seats for
 * which nobody is left. The sets come from turning the list of all heroes, and the stages are
 * taken forwards and backwards.
 */
import { expect, test } from 'vitest';
import { CDHeroBase } from '../../../src/data/excel';
import { Hero } from '../../../src/data/struct';
import { CEExerciseBasic } from '../../../src/shared/excel_extend/battleMode';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDTower } from '../../../src/shared/server_data/SDTower';
import { loadTables } from '../../support/tables';

loadTables();

test.each([
  ['first', 3, [], 5],
  ['second', 11, [6, 6, 6, 6, 6, 6], 10],
  ['third', 16, [7, 6, 6, 6, 6, 6, 6], 20],
  ['eighth', 20, [8, 7, 7, 7, 7, 6, 6, 6, 6, 6, 6], 20],
])('on the %s day whoever sends those offered first has somebody left, whichever stage he begins with', (_, owned, stars, lastFloor) => {
  const all = CDHeroBase.dataMap.getKeys();
  const stuck = all.flatMap((_id, first) => {
    const ids = [...all.slice(first), ...all.slice(0, first)].slice(0, owned);
    // Heroes without an entry in stars get 5. The sorting decides who is tried first.
    const heroes = ids.map((configId, i) => Hero.create({ configId, starLevel: stars[i] ?? 5 })).sort(SDHero.byStars);
    return CEExerciseBasic.exerciseMap.getValues().flatMap((floor) => {
      const stages = floor.getValues().filter(({ chapterId }) => chapterId <= lastFloor);
      return [stages, stages.toReversed()].flatMap((order) => {
        // A copy for each order, since heroes are used up on the way.
        const free = [...heroes];
        return order.flatMap((stage) =>
          stage.needCamp.flatMap((_need, seat) => {
            const next = free.findIndex((hero) => !SDTower.getUnmetNeed(stage, seat, hero));
            // The test for next < 0 must come first: splice(-1, 1) would remove the last hero.
            return next < 0 || !free.splice(next, 1) ? [`${stage.id} after ${ids[0]}`] : [];
          }),
        );
      });
    });
  });
  expect(stuck).toEqual([]);
});
