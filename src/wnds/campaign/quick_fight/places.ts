// Where everybody stands in the still pictures of a run: the team behind the player, monsters ahead beyond the screen's edge.

import type { MonsterActor, SBDWorld } from '../../../data/struct_battle';
import { E_ActorDeadType } from '../../../shared/enums';

/** Across from the player, and back. Null stands for the middle of the map. */
type Seat = readonly [dx: number | null, back: number];

/** Who is alone in his row stands in the middle. */
function heroSeat(posIndex: number, count: number): Seat | undefined {
  const isLast = posIndex === count;
  const seats: readonly Seat[] = [
    [-68, 50],
    [68, 50],
    [isLast ? null : -136, 100],
    [136, 100],
    [isLast ? null : -58.48, 125],
    [58.48, 125],
    isLast ? [null, 195] : [-96, 175],
    isLast ? [96, 175] : [null, 195],
    [96, 175],
  ];
  return seats[posIndex - 1];
}

export function resetHeroPos(world: SBDWorld): void {
  const { ctrlPlayer, gameTime } = world;
  const heroes = world.getHeroValues();
  for (const hero of heroes) {
    const seat = heroSeat(hero.hero.posIndex, heroes.length);
    hero.move.activeTime = gameTime;
    if (!seat || !ctrlPlayer) continue;
    hero.x = seat[0] === null ? 0 : ctrlPlayer.x + seat[0];
    hero.y = ctrlPlayer.y - seat[1];
  }
}

const BEYOND_EDGE = 128;
const ROW_GAP = 108;

/** Each row by how far its monsters stand across from the player. */
type Rows = readonly [near: readonly number[], far: readonly number[]];

const FULL: Rows = [
  [-128, 0, 128],
  [-192, -64, 64, 192],
];
/** By the number of those who live. Seats beyond these are those of the full rows. */
const SMALL: Readonly<Record<number, Rows | undefined>> = {
  1: [[0], []],
  3: [[0], [-64, 64]],
  5: [
    [-64, 64],
    [-128, 0, 128],
  ],
};

function monsterSeat([near, far]: Rows, posIndex: number): readonly [dx: number, dy: number] | null {
  const dx = [...near, ...far][posIndex - 1];
  return dx === undefined ? null : [dx, posIndex > near.length ? ROW_GAP : 0];
}

/** How far ahead of the player the near row stands. */
export const monsterDistance = (world: SBDWorld): number => world.halfViewHeight + BEYOND_EDGE;

export const livingMonsters = (world: SBDWorld): MonsterActor[] =>
  world.getMonsterValues().filter(({ dead }) => dead.type === E_ActorDeadType.UnDead);

export function resetMonsterPos(world: SBDWorld): void {
  const { ctrlPlayer, gameTime } = world;
  const monsters = livingMonsters(world);
  for (const monster of monsters) {
    const { posIndex } = monster.monster;
    const seat = monsterSeat(SMALL[monsters.length] ?? FULL, posIndex) ?? monsterSeat(FULL, posIndex);
    monster.move.activeTime = gameTime;
    if (!seat || !ctrlPlayer) continue;
    monster.x = ctrlPlayer.x + seat[0];
    monster.y = ctrlPlayer.y + monsterDistance(world) + seat[1];
  }
}
