/*
 * Checks the 2048 board without a window: how a line slides and merges in each direction, and how
 * a board is written to text and read back.
 */
import { expect, test } from 'vitest';
import { MoveDirection } from '../../../../src/shared/server_data/SDGame2048';
import { fromText, move, toText, type Values } from '../../../../src/wnds/street/small_game/gravity_chamber/board2048';

/** The line stands in the second row, read from the side that it moves to. */
const turned: Record<keyof typeof MoveDirection, (line: number[]) => Values> = {
  Left: (line) => [[0, 0, 0, 0], line, [0, 0, 0, 0], [0, 0, 0, 0]],
  Right: (line) => [[0, 0, 0, 0], line.toReversed(), [0, 0, 0, 0], [0, 0, 0, 0]],
  Up: (line) => line.map((value) => [0, value, 0, 0]),
  Down: (line) => line.toReversed().map((value) => [0, value, 0, 0]),
};

// The last number is how many tiles move: in 2, 2, 2, 2 the first stands still and three move. A
// merged tile does not merge again, so 4, 4, 8 ends as 8, 8.
test.each([
  [[2, 2, 2, 2], [4, 4, 0, 0], 3],
  [[4, 4, 8, 0], [8, 8, 0, 0], 2],
  [[2, 0, 2, 4], [4, 4, 0, 0], 2],
  [[0, 0, 0, 2], [2, 0, 0, 0], 1],
  [[2, 4, 8, 0], [2, 4, 8, 0], 0],
  [[1024, 0, 0, 1024], [2048, 0, 0, 0], 1],
])('%j becomes %j on every side', (line, result, steps) => {
  for (const direction of ['Left', 'Right', 'Up', 'Down'] as const) {
    // `move` changes the board in place, so each direction needs its own copy of the line.
    const values = turned[direction]([...line]);
    expect([move(values, MoveDirection[direction]).length, values], direction).toEqual([steps, turned[direction](result)]);
  }
});

test('a board comes back from its text, anything else does not', () => {
  const board = [
    [2, 0, 0, 0],
    [0, 2048, 0, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 4],
  ];
  expect(fromText(toText(board))).toEqual(board);
  // Refused are, among others, a flat list, a 3 as a tile and a fifth row.
  for (const text of [null, '', '[]', 'null', '[1,2,3,4]', toText([[3, 0, 0, 0], ...board.slice(1)]), toText([...board, board[0]])])
    expect(fromText(text), `${text}`).toBeNull();
});
