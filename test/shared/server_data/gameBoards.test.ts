/*
 * Plays the rule boards of four mini games without any window: merging chips, stacked tiles taken
 * in threes, links between equal tiles, and a mine. The chip game is an object that holds its own
 * map, the mine works on a VenueGame record that it changes in place, and the other two are given
 * their board with each call. Small boards written by hand pin down single rules, while generated
 * boards are checked for what has to hold however they were dealt.
 */
import { beforeAll, expect, test } from 'vitest';
import { CDHotspringGame } from '../../../src/data/excel';
import { VenueGame } from '../../../src/data/struct';
import { E_ItemValueType } from '../../../src/shared/enums';
import { type ConnectMap, ItemType, SDConnectGame } from '../../../src/shared/server_data/SDConnectGame';
import { SDGame3Tiles, E_RewardType as TileKind } from '../../../src/shared/server_data/SDGame3Tiles';
import { MoveDirection, SDGame2048 } from '../../../src/shared/server_data/SDGame2048';
import { GridType, SDGameMining } from '../../../src/shared/server_data/SDGameMining';
import { loadTables } from '../../support/tables';

beforeAll(loadTables);

test('a chip that was merged may merge again on the rule board', () => {
  const game = new SDGame2048();
  expect(game.map.flat().filter(Boolean)).toHaveLength(2);
  const map = [
    [1, 2, 0, 0],
    [1, 2, 0, 0],
    [2, 0, 0, 0],
    [0, 0, 0, 0],
  ];
  // The entries of from and to belong together by position, and those nearest the wall come first,
  // since they must settle before others can land on them. In column 0 the 2 falls to row 3, the
  // lower 1 to row 2, and the upper 1 joins it there as a 2. That new 2 does not go on to merge
  // with the 2 below it.
  expect(game.moveDown(map)).toEqual({
    from: [
      { pos: { row: 2, col: 0 }, level: 2 },
      { pos: { row: 1, col: 0 }, level: 1 },
      { pos: { row: 0, col: 0 }, level: 1 },
      { pos: { row: 1, col: 1 }, level: 2 },
      { pos: { row: 0, col: 1 }, level: 2 },
    ],
    to: [
      { pos: { row: 3, col: 0 }, level: 2 },
      { pos: { row: 2, col: 0 }, level: 1 },
      { pos: { row: 2, col: 0 }, level: 2 },
      { pos: { row: 3, col: 1 }, level: 2 },
      { pos: { row: 3, col: 1 }, level: 3 },
    ],
  });
  game.map = [
    [1, 1, 2, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
  ];
  // The second 1 joins the first to make a 2 in column 0. The 2 coming from column 2 then meets
  // this merged chip and makes a 3, all within one move.
  expect(game.move(MoveDirection.Left)?.to.at(-1)).toEqual({ pos: { row: 0, col: 0 }, level: 3 });
  // One chip is left after the merging, and the move itself adds a new one.
  expect(game.map.flat().filter(Boolean)).toHaveLength(2);
  // A full board without equal neighbours: nothing can slide or merge, and there is no empty cell
  // for a new chip.
  game.map = [
    [1, 2, 1, 2],
    [2, 1, 2, 1],
    [1, 2, 1, 2],
    [2, 1, 2, 1],
  ];
  expect([game.canMove(), game.move(MoveDirection.Up), game.generateNewTile()]).toEqual([false, null, null]);
});

test.each([
  [3, 3],
  [4, 5],
  [5, 4],
])('places and numbers of %i × %i tiles belong together', (rows, cols) => {
  let next = 0;
  for (let floor = 0; floor < 4; floor++) {
    // Even floors are one row and one column smaller than odd ones. With 3 × 3 tiles, floor 0
    // takes the indices 0 to 3, floor 1 takes 4 to 12, and floor 2 starts at 13, so there must be
    // no gaps between floors.
    const [r, c] = floor % 2 ? [rows, cols] : [rows - 1, cols - 1];
    for (let row = 0; row < r; row++)
      for (let col = 0; col < c; col++) {
        const index = SDGame3Tiles.calIndexByPos({ row, col, floor }, rows, cols);
        expect([index, SDGame3Tiles.calPosByIndex(index, rows, cols)]).toEqual([next++, { row, col, floor }]);
      }
  }
});

// Floor 0 is the topmost, so a cover has a smaller floor number. What is counted is corners, not
// tiles: between an even and an odd floor a tile covers one corner of each tile it touches, while
// one in the same place two floors up covers all 4. Covers from different floors add up, even when
// floors between them are empty.
test.each([
  ['a lone tile', [1, 1, 3], [], 0],
  ['one corner', [1, 1, 1], [[0, 0, 0]], 1],
  ['a neighbour that does not touch', [1, 1, 1], [[2, 0, 0]], 0],
  [
    'two floors above an odd one',
    [1, 1, 3],
    [
      [0, 0, 0],
      [1, 1, 2],
    ],
    2,
  ],
  [
    'two floors above an even one',
    [0, 0, 4],
    [
      [0, 0, 1],
      [1, 1, 3],
    ],
    2,
  ],
  ['the same place further up', [1, 1, 3], [[1, 1, 1]], 4],
  ['a tile beneath', [0, 0, 0], [[0, 0, 1]], 0],
] as const)('what lies on a tile: %s', (_, [row, col, floor], others, count) => {
  // The callback is handed an index, so the places have to be converted for the same 4 × 4 board
  // that getCoverCount is given.
  const there = others.map(([r, c, f]) => SDGame3Tiles.calIndexByPos({ row: r, col: c, floor: f }, 4, 4));
  expect(SDGame3Tiles.getCoverCount({ row, col, floor }, 4, 4, (index) => there.includes(index))).toBe(count);
});

test('tiles come in threes, and dealing anew keeps them', () => {
  const level = CDHotspringGame.getData(4) as CDHotspringGame;
  const board = SDGame3Tiles.generateMap(4) ?? expect.fail();
  // Sorting drops the places and keeps only which kinds there are and how many, which is just what
  // dealing anew may not change.
  const kinds = (): string[] =>
    board
      .getValues()
      .map((cell) => `${cell.getValue(E_ItemValueType.RewardType)}:${cell.getValue(E_ItemValueType.ResId)}`)
      .sort();
  const before = kinds();
  const count = (kind: string): number => before.filter((one) => one === kind).length;
  expect(before.every((kind) => count(kind) % 3 === 0)).toBe(true);
  // The level counts its mystery tiles in sets of three, and their resId is 0.
  expect(count(`${TileKind.Mystery}:0`)).toBe(level.mysteryNum * 3);
  expect(board.size()).toBe(level.itemGrids.reduce((sum, tiles) => sum + tiles, 0));
  const dealt = SDGame3Tiles.resetMap(board);
  // The id of each cell equals its key, also after dealing.
  expect([dealt.getKeys(), dealt.getValues().map(({ id }) => id), kinds()]).toEqual([board.getKeys(), board.getKeys(), before]);
  expect(SDGame3Tiles.generateMap(99)).toBeNull();
});

/** Letters are tiles, points are air; the ring is added. */
const linkMap = (...lines: string[]): ConnectMap => {
  // The width is taken from the first line, so all lines must have the same length. The ring moves
  // everything by one: the first letter of the first line stands at row 1, column 1, written 11
  // below.
  const width = lines[0].length + 2;
  const air = '.'.repeat(width);
  return [air, ...lines.map((line) => `.${line}.`), air].map((line) =>
    [...line].map((char) => (char === '.' ? null : { type: ItemType.Normal, resId: char.charCodeAt(0), num: 1 })),
  );
};

// The way lists both ends and the turns between them, each as row and column. In "aba" the link
// leaves the letters at 01, runs along the ring and comes back at 03. In the walled board the way
// round would have to turn at 02, 00, 60 and 62, more than the two turns of the longest links
// here.
test.each([
  ['side by side', ['aa'], '11 12'],
  ['past a gap', ['a.a'], '11 13'],
  ['around a corner', ['a.', 'ba'], '11 12 22'],
  ['through the ring', ['aba'], '11 01 03 13'],
  ['between two rows', ['ab.', '...', 'bca'], '11 21 23 33'],
  ['three turns are too many', ['bab', 'b.b', 'bbb', 'b.b', 'bab'], null],
  ['different tiles', ['ab'], null],
])('a link: %s', (_, lines, way) => {
  const map = linkMap(...lines);
  const spots = map.flatMap((line, row) => line.flatMap((item, col) => (item?.resId === 97 ? [{ row, col }] : [])));
  // With only one "a" on the board the second end is the "b" at 12, which gives the case of
  // different tiles.
  const found = SDConnectGame.connect(map, spots[0], spots[1] ?? { row: 1, col: 2 });
  expect(found?.map(({ row, col }) => `${row}${col}`).join(' ') ?? null).toBe(way);
});

test('a board of links can be begun, and is won when it is empty', () => {
  for (let level = 1; level <= 5; level++) {
    const map = SDConnectGame.generateMapCanOutLine(level) ?? expect.fail();
    expect([SDConnectGame.canEliminate(map), SDConnectGame.judgeWin(map)]).toEqual([true, false]);
    // The outer cells have to stay empty, because links may run through them.
    expect([...map[0], ...map.map((line) => line[0]), ...map.map((line) => line.at(-1))].some(Boolean)).toBe(false);
  }
  expect([SDConnectGame.generateMapCanOutLine(6), SDConnectGame.judgeWin(linkMap('...'))]).toEqual([null, true]);
  // From 11 to 22 a link would have to turn at 01, 03 and 23, and the same holds for the other
  // pair, so no move is left.
  expect(SDConnectGame.canEliminate(linkMap('ab', 'ba'))).toBe(false);
});

test('the mine opens from above, stone takes two digs, and the lowest row brings up new ground', () => {
  const { COLS, ROWS } = SDGameMining;
  const game = VenueGame.create({ level: 1 });
  SDGameMining.generateMap(game);
  expect([game.map.size(), SDGameMining.isCanDig(0, game), SDGameMining.isCanDig(COLS, game)]).toEqual([COLS * ROWS, true, false]);
  const dig = (index: number): void => {
    const cell = game.getMap(index) ?? expect.fail();
    // Whatever was generated here is turned into stone, so that each cell needs exactly two digs:
    // the first leaves soil, the second opens it.
    cell.putValue(E_ItemValueType.GridType, GridType.Stone);
    expect(SDGameMining.isCanDig(index, game)).toBe(true);
    expect([SDGameMining.dig(game, index), game.getMap(index)?.getValue(E_ItemValueType.GridType)]).toEqual([null, GridType.Soil]);
    SDGameMining.dig(game, index);
  };
  for (let row = 0; row < ROWS; row++) dig(row * COLS);
  // Reaching the lowest row brings the level from 1 to 5, and the board is full again except for
  // four open cells. Cells that moved must carry the id of their new key.
  expect([game.level, game.map.size()]).toEqual([5, COLS * ROWS - 4]);
  expect(game.getMapValues().every(({ id }, i) => id === game.getMapKeys()[i])).toBe(true);
  // One place lies beside the open shaft in the first column, the other right beneath it.
  expect([SDGameMining.isCanDig(3 * COLS + 1, game), SDGameMining.isCanDig(4 * COLS, game)]).toEqual([true, true]);
});
