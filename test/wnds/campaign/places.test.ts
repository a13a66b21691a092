/*
 * Checks the spots at which heroes and monsters are placed around the player in a quick fight.
 * Small hand-made worlds hold just a player, a view height and numbered actors, and each row of a
 * table names one actor and the spot where he must end up.
 */
import { expect, test } from 'vitest';
import type { SBDWorld } from '../../../src/data/struct_battle';
import { E_ActorDeadType } from '../../../src/shared/enums';
import { resetHeroPos, resetMonsterPos } from '../../../src/wnds/campaign/quick_fight/places';

const PLAYER = { x: 10, y: 1000 };

/**
 * The same actors serve as heroes and as monsters. All start at -1, -1, so an actor who was left
 * out can be told from one who was placed. Numbers begin at 1, so a deadIndex of 0 means that
 * nobody is dead.
 */
function worldOf(count: number, deadIndex = 0) {
  const actors = Array.from({ length: count }, (_, i) => ({
    x: -1,
    y: -1,
    move: {},
    hero: { posIndex: i + 1 },
    monster: { posIndex: i + 1 },
    dead: { type: i + 1 === deadIndex ? E_ActorDeadType.Death : E_ActorDeadType.UnDead },
  }));
  const world = { ctrlPlayer: PLAYER, gameTime: 1, halfViewHeight: 600, getHeroValues: () => actors, getMonsterValues: () => actors };
  return { world: world as unknown as SBDWorld, placeOf: (posIndex: number) => [actors[posIndex - 1].x, actors[posIndex - 1].y] };
}

// The spot depends on the total: number 7 is 195 behind the player's y of 1000 among seven, but
// 175 behind among eight. There he shares a row with number 8, each 96 from the player's x of 10.
test.each([
  [3, 3, 0, 900],
  [4, 3, -126, 900],
  [5, 5, 0, 875],
  [7, 7, 0, 805],
  [8, 7, -86, 825],
  [8, 8, 106, 825],
  [9, 8, 0, 805],
])('of %i heroes number %i stands at %i, %i', (count, posIndex, x, y) => {
  const { world, placeOf } = worldOf(count);
  resetHeroPos(world);
  expect(placeOf(posIndex)).toEqual([x, y]);
});

// Half a view from the player is 1000 + 600 = 1600, so both rows, 1728 and 1836, begin out of
// sight. The dead number 2 is passed over and keeps -1, -1.
test.each([
  [1, 0, 1, 10, 1728],
  [2, 0, 1, -118, 1728],
  [3, 0, 2, -54, 1836],
  [5, 0, 4, 10, 1836],
  [6, 2, 6, 74, 1836],
  [6, 2, 2, -1, -1],
])('of %i monsters, number %i dead, number %i stands at %i, %i', (count, dead, posIndex, x, y) => {
  const { world, placeOf } = worldOf(count, dead);
  resetMonsterPos(world);
  expect(placeOf(posIndex)).toEqual([x, y]);
});
