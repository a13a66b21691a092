/*
 * Plays the monopoly board in a headless scene: the layout of its ring, the walk of the piece,
 * opening again, and what touches and the camera do to the layer. `open` places the player in a
 * world, opens the board and waits for the piece; tests then steer the returned chessboard through
 * `curChess` or through touches in screen coordinates. Much of the board's state is static and
 * outlives a test, so player, windows and world are renewed before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import type { SMGChessboard } from '../../../src/data/struct_monopoly';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { E_AsyncEvent, E_GameFeature, E_MiniWorldEvent } from '../../../src/shared/enums';
import { MGWorld } from '../../../src/wnds/monopoly/data/MGWorld';
import { EVENT_Show_Block_Pop } from '../../../src/wnds/monopoly/MonopolyBlockShow';
import { MonopolyChess } from '../../../src/wnds/monopoly/MonopolyChess';
import { MonopolyLayer } from '../../../src/wnds/monopoly/MonopolyLayer';
import { MonopolyMain } from '../../../src/wnds/monopoly/MonopolyMain';
import { MonopolyScene } from '../../../src/wnds/monopoly/MonopolyScene';
import { openBoard } from '../../../src/wnds/monopoly/openBoard';
import { ringPlaces } from '../../../src/wnds/monopoly/ring';
import { MonopolyCommonParam } from '../../../src/wnds/utils/MonopolyCommonParam';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});

beforeEach(() => {
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.MiniWorld, 1);
  WndMgr.clear();
  // The old world has to go before a new one is created, since both are reached through the same
  // static class.
  MGWorld.destroy();
  MGWorld.create();
  MonopolyCommonParam.init();
});

/**
 * World 0 is the street and is kept apart from the normal worlds. The position has to be written
 * to the matching one before the board opens, because the piece is set up from there.
 */
async function open(worldId: number, pos: number): Promise<SMGChessboard> {
  const board = MyServer.sdPlayer.miniWorldMgr;
  board.isInStreet = worldId === 0;
  assign(board.isInStreet ? board.streetWorld : board.normalWorld, { worldId, pos });
  openBoard();
  await t.until(() => MonopolyChess.chessNode);
  return MonopolyChess.chessboard as SMGChessboard;
}

test('cells lie in a ring, the first one at the bottom', () => {
  // `flatMap` removes one level of nesting, so the extra brackets keep each triple whole while
  // unwanted cells vanish.
  const at = (board: number, count: number, cells: readonly number[]): unknown[] =>
    ringPlaces(board, count).flatMap(({ cellNum, x, y }) => (cells.includes(cellNum) ? [[cellNum, x, y]] : []));
  // The numbers run from the bottom up the left side and down the right. With 20 cells a side has
  // five steps, which puts the corners at 1, 6, 11 and 16; the top corner is the origin, so the
  // other cells have a negative y.
  expect(at(3, 20, [1, 2, 6, 11, 13, 16, 20])).toEqual([
    [1, 0, -630],
    [2, -100, -573],
    [6, -550, -315],
    [11, 0, 0],
    [13, 250, -144],
    [16, 550, -315],
    [20, 100, -573],
  ]);
  expect(at(1, 16, [1, 5, 9, 13])).toEqual([
    [1, 0, -788],
    [5, -610, -394],
    [9, 0, 0],
    [13, 610, -394],
  ]);
  // The mirrored cells are those of two opposite sides, bottom to left and top to right. Each
  // range holds one corner: 1 belongs to the first, 16 to the second.
  const mirrored = ringPlaces(3, 20).flatMap((place) => (place.isMirrored ? place.cellNum : []));
  expect(mirrored).toEqual([1, 2, 3, 4, 5, 12, 13, 14, 15, 16]);
});

// On board 2 the piece goes round: 5 steps from 18 lead over 20 to 3, and cell 1 reports being
// passed. Going backwards over 1 reports no passing. Board 0 ends at 20 when walked forwards, so 5
// steps from 18 stop after two and a start on 20 reports the stop alone, yet backwards it goes
// round as well.
test.each([
  { board: 2, from: 18, steps: 5, heard: '19 20 1 1- 2 3 3!' },
  { board: 2, from: 18, steps: 3, heard: '19 20 1 1!' },
  { board: 2, from: 3, steps: -5, heard: '2 1 20 19 18 18!' },
  { board: 0, from: 3, steps: -5, heard: '2 1 20 19 18 18!' },
  { board: 0, from: 18, steps: 5, heard: '19 20 20!' },
  { board: 0, from: 20, steps: 3, heard: '20!' },
])('board $board: $steps steps from cell $from', async ({ board: id, from, steps, heard }) => {
  const board = await open(id, from);
  const events: string[] = [];
  board.on(E_MiniWorldEvent.PopBlock, events, (cell) => void events.push(`${cell}`));
  // A bare number is a cell that popped, `!` marks the cell where the piece stops and `-` one that
  // is reached in passing.
  board.on(E_MiniWorldEvent.ReachBlock, events, (cell, isStop) => void events.push(`${cell}${isStop ? '!' : '-'}`));
  let stops = 0;
  IAsync.on(E_AsyncEvent.Monopoly_MoveStop, events, () => void stops++);
  // The walk is started by `move`. The time allows 250 ms for each step and 200 ms more, with
  // `Math.abs` because steps backwards are negative.
  assign(board.curChess, { stepNum: steps, move: true });
  await t.run(250 * Math.abs(steps) + 200);
  expect([events.join(' '), stops]).toEqual([heard, 1]);
  // `events` also serves as the caller's key. `IAsync` is shared by the tests, so the listener
  // would go on counting if it stayed.
  IAsync.offCaller(events);
});

test('a board that opens again starts afresh, and nothing of a closed one is left', async () => {
  const first = await open(2, 5);
  openBoard();
  await t.run(5000);
  openBoard();
  await t.run(5000);
  const presented = vi.spyOn(IAsync, 'dispatch');
  expect(MonopolyChess.chess).toBe(first.curChess);
  expect(first.block.size()).toBe(20);
  // One step has to end in one stop event. Handlers left over from the earlier openings would show
  // up here as further ones.
  assign(first.curChess, { stepNum: 1, move: true });
  await t.run(1000);
  expect(presented.mock.calls.filter(([event]) => event === E_AsyncEvent.Monopoly_MoveStop)).toHaveLength(1);
  presented.mockRestore();

  WndMgr.close(MonopolyMain);
  // No time runs after closing, so all of this has to be released within the call itself. `first`
  // is still held here, which makes its emptied fields visible.
  expect([MonopolyChess.chess, first.curChess, first.node, first.block.size(), MonopolyLayer.tenantMap.size()]).toEqual([
    null,
    null,
    null,
    0,
    0,
  ]);
});

test('a tap explains the tile that is seen there, not one whose box reaches so far', async () => {
  const board = await open(0, 5);
  await t.run(2000);
  const told: number[] = [];
  IAsync.on(EVENT_Show_Block_Pop, told, (cell) => void told.push(board.getBlockValues().findIndex(({ showNode }) => showNode === cell)));
  const tapped: number[] = [];
  // The three points lie high up in the cell's box, 0.4 of its height above the origin or 0.3 and
  // a little to the side, where a neighbour's box may reach too.
  for (const [i, { showNode: cell }] of board.getBlockValues().entries())
    for (const [x, y] of [
      [0, 0.4],
      [0.1, 0.3],
      [-0.1, 0.3],
    ]) {
      const place = cell?.toWorld({ x: x * cell.width, y: y * cell.height });
      // Keeps to cells in the middle part of the screen.
      if (!place || place.x < 150 || place.x > 600 || place.y < 450 || place.y > 1000) continue;
      tapped.push(i);
      t.touch('start', place.x, place.y);
      t.touch('end', place.x, place.y);
      await t.run(20);
    }
  // Without this, two empty lists would agree and the test would pass with nothing tapped.
  expect(tapped.length).toBeGreaterThan(10);
  expect(told).toEqual(tapped);
});

test('the board can be dragged from a cell, and a pinch keeps the point between the fingers', async () => {
  const board = await open(2, 5);
  const layer = board.node as MonopolyLayer;
  // The curtain opens.
  await t.run(2000);
  layer.pos(0, 0);
  const cell = board.getBlock(2)?.showNode;
  if (!cell) throw new Error('no cell');
  const { x, y } = cell.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  t.touch('move', x + 30, y - 20);
  t.touch('end', x + 30, y - 20);
  expect([layer.x, layer.y]).toEqual([30, -20]);

  layer.pos(0, 0);
  const middle = { x: 300, y: 640 };
  // The point of the layer that lies under the middle of the fingers; turning it back into screen
  // coordinates later shows how far it has slipped.
  const held = layer.toLocal(middle);
  const { scale } = layer;
  t.touch('start', middle.x - 100, middle.y, 1);
  t.touch('start', middle.x + 100, middle.y, 2);
  t.touch('move', middle.x + 120, middle.y, 2);
  // The expected factor is the new distance plus its change, over the new distance. Going from 200
  // to 220 gives 240 / 220, and the way back to 200 below gives 180 / 200.
  expect(layer.scale).toBeCloseTo((scale * 240) / 220);
  const now = layer.toWorld(held);
  // Within the way that the middle has moved itself.
  expect(Math.hypot(now.x - middle.x, now.y - middle.y)).toBeLessThan(15);
  // A palm that touches the screen meanwhile doesn't end it.
  t.touch('start', middle.x, middle.y + 200, 3);
  t.touch('end', middle.x, middle.y + 200, 3);
  const { scale: before } = layer;
  t.touch('move', middle.x + 100, middle.y, 2);
  expect(layer.scale).toBeCloseTo((before * 180) / 200);
  t.touch('end', middle.x + 100, middle.y, 2);
  const left = layer.x;
  // With the second finger lifted, the first one drags the layer again. It goes from 100 to 90
  // left of the middle, so the layer follows by 10 and doesn't jump.
  t.touch('move', middle.x - 90, middle.y, 1);
  expect(layer.x).toBeCloseTo(left + 10);
  t.touch('end', middle.x - 90, middle.y, 1);

  // Scales beyond the range are held at its ends: 0.1 becomes about 0.52, and 9 becomes 1.2.
  MonopolyScene.tranToScale(board, 0.1, null);
  expect(layer.scale).toBeCloseTo(1334 / 2556);
  MonopolyScene.tranToScale(board, 9, null);
  expect(layer.scale).toBe(1.2);
});

test('on a tall screen, too, the ground reaches to the edges wherever the piece goes', async () => {
  const board = await open(5, 1);
  const { sh } = WndMgr;
  WndMgr.sh = 1623;
  const { node: layer } = board;
  if (!layer) return expect.fail();
  for (const cell of board.getBlockValues()) {
    MonopolyScene.moveCamera(board, cell);
    await t.run(600);
    // Half of what the scaled ground has beyond the screen is the furthest the layer may shift
    // before an edge shows. A ground 2000 high on this screen would allow (2000 - 1623) / 2 =
    // 188.5. The tiny addition absorbs rounding.
    expect(Math.abs(layer.y)).toBeLessThanOrEqual((board.height * layer.scale - WndMgr.sh) / 2 + 1e-6);
  }
  // The height is a static field, so later tests would otherwise run on the tall screen.
  WndMgr.sh = sh;
});
