// Ours beside well-kept packages for the same work: first our time, then theirs.
import { EventDispatcher } from '../src/api/event/EventDispatcher';
import { Random } from '../src/api/math/Random';
import { decode, encode } from '../src/api/net/services';
import { type QTItem, QuadTree } from '../src/api/packages/collision/QuadTree';
import { JPFAtMostOneObstacle } from '../src/api/packages/pathfinding/JPFAtMostOneObstacle';
import { PFGrid } from '../src/api/packages/pathfinding/PFGrid';
import { HashMap } from '../src/api/struct/HashMap';
import { type GameReply, serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { printRatio, timeInTurns } from './peers/compare';
import { drawInPage } from './peers/drawInPage';
import { peer } from './peers/packages';

type Made<T> = new () => T;

// ---- a large reply ----

interface Codec {
  /**
   * The bytes exist only after `finish()`, so that call belongs to the measured work.
   */
  encode(value: unknown): { finish(): Uint8Array };
  decode(data: Uint8Array): unknown;
}
/**
 * The type describes just the parts used here and is not checked against the package when it is
 * loaded.
 */
const protobuf = peer<{ parse(text: string, options: object): { root: { lookupType(name: string): Codec } } }>('protobufjs');
/**
 * The field names have to equal those in `ranks`, because the same object goes to both encoders,
 * and protobufjs passes over properties that the schema does not know.
 */
const schema = `syntax = "proto3";
message Player {
  string playerId = 1; string nickname = 2; uint32 avatar = 3; uint32 avatarFrame = 4; uint32 title = 5; uint32 playerSkin = 6;
  uint32 level = 7; double power = 8; string serverName = 9; bool isOnline = 10; uint64 logoutTime = 11;
}
message Entry { int32 rank = 1; double score = 2; Player player = 3; }
message Reply { repeated Entry rankList = 1; }`;
const codec = protobuf.parse(schema, { keepCase: true }).root.lookupType('Reply');
const { reply } = serviceProto.declared['rank/GetRankList'];
const ranks: GameReply<'rank/GetRankList'> = {
  rankList: Array.from({ length: 10_000 }, (_, i) => ({
    rank: i + 1,
    score: 1e6 - i,
    player: { playerId: `s1_${i}`, nickname: `馆长${i}`, avatar: i % 90, title: 1, level: i % 120, power: i * 1e4, isOnline: i % 3 === 0 },
  })),
};
const large = encode(reply, ranks);
/**
 * Each side decodes its own bytes, as the two formats differ.
 */
const theirs = codec.encode(ranks).finish();
/**
 * Without a `goal`, `undefined` is passed on and `printRatio` falls back to its own default of
 * 1.2.
 */
const compare = (name: string, ours: () => unknown, other: () => unknown, goal?: number): void =>
  printRatio(name, timeInTurns(ours, other), goal);
compare(
  'encoding a reply of 0.5 MB',
  () => encode(reply, ranks),
  () => codec.encode(ranks).finish(),
);
compare(
  'decoding it',
  () => decode(reply, large),
  () => codec.decode(theirs),
);

// ---- events ----

class Counter {
  count = 0;

  add(a: number, b: number): void {
    this.count += a + b;
  }
}

interface Emitter {
  /**
   * The order differs from our dispatcher: here the function comes before its owner.
   */
  on(event: string, listener: Counter['add'], owner: Counter): void;
  emit(event: string, a: number, b: number): void;
}
const { EventEmitter } = peer<{ EventEmitter: Made<Emitter> }>('eventemitter3');
const dispatcher = new EventDispatcher();
const emitter = new EventEmitter();
// Both sides call the same three counters, so the work inside the listeners is alike. One `emit`
// with 1 and 2 adds 3 to each of them.
for (const owner of [new Counter(), new Counter(), new Counter()]) {
  dispatcher.on('hit', owner, owner.add);
  emitter.on('hit', owner.add, owner);
}
/**
 * Made once, so that our side does not pay for a new array with each event.
 */
const values = [1, 2];
compare(
  '1,000 events, three listeners',
  () => {
    for (let i = 0; i < 1000; i++) dispatcher.dispatch('hit', values);
  },
  () => {
    for (let i = 0; i < 1000; i++) emitter.emit('hit', 1, 2);
  },
);

// ---- maps ----

const ordered = new HashMap<number, number>();
const native = new Map<number, number>();
for (let i = 0; i < 50_000; i++) {
  ordered.put(i * 3, i);
  native.set(i * 3, i);
}
/**
 * 7919 shares no factor with 50,000, so the indexes jump about and still reach each key exactly
 * twice. For `i` = 7, 55,433 leaves 5,433, which gives the key 16,299.
 */
const keys = Array.from({ length: 100_000 }, (_, i) => ((i * 7919) % 50_000) * 3);
let sum = 0;
compare(
  '100,000 reads of the ordered map',
  () => {
    for (const key of keys) sum += ordered.get(key) as number;
  },
  () => {
    for (const key of keys) sum += native.get(key) as number;
  },
  1.3,
);
// Using the sum keeps the reads from being dropped as dead work. A key that is not found would
// make it `NaN`, which ends up here as well.
if (!sum) throw new Error('nothing was read');

// ---- ways and boxes ----

const SIZE = 200;
/**
 * Every tenth column from 5 on is a wall with a single gap: column 5 is open at row 185, column 15
 * at row 155, column 25 at row 125. A way across has to find all twenty gaps.
 */
const isOpen = (row: number, col: number): boolean => col % 10 !== 5 || row === (col * 37) % SIZE;
interface Grid {
  clone(): Grid;
}
interface Ways {
  Grid: new (matrix: number[][]) => Grid;
  JumpPointFinder: new (options: object) => { findPath(x: number, y: number, toX: number, toY: number, grid: Grid): number[][] };
  DiagonalMovement: { IfAtMostOneObstacle: number };
}
const ways = peer<Ways>('pathfinding');
const finder = new JPFAtMostOneObstacle();
const hall = new PFGrid(SIZE, SIZE, isOpen);
const theirFinder = new ways.JumpPointFinder({ diagonalMovement: ways.DiagonalMovement.IfAtMostOneObstacle });
const range = Array.from({ length: SIZE }, (_, i) => i);
/**
 * The package wants a matrix of rows in which 1 is blocked and 0 is free, hence the negation.
 */
const theirHall = new ways.Grid(range.map((row) => range.map((col) => Number(!isOpen(row, col)))));
// From corner to corner. The package leaves its search state in the grid it is given, so each
// search needs a fresh clone, and that copy counts in its time.
compare(
  'jump-point search, 200 × 200',
  () => finder.findPath(0, 0, SIZE - 1, SIZE - 1, hall),
  () => theirFinder.findPath(0, 0, SIZE - 1, SIZE - 1, theirHall.clone()),
);

interface Found {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}
interface Boxes {
  clear(): void;
  load(boxes: Found[]): void;
  search(box: Found): Found[];
}
const random = new Random(1);
const items = Array.from({ length: 500 }, (_, uniqId) => ({
  uniqId,
  x: random.random(-400, 400),
  y: random.random(-700, 700),
  halfWidth: random.random(8, 24),
  halfHeight: random.random(8, 24),
}));
/**
 * The same boxes given by their edges: a centre of 100 with a half width of 10 becomes 90 to 110.
 */
const theirItems = items.map(({ x, y, halfWidth, halfHeight }) => ({
  minX: x - halfWidth,
  minY: y - halfHeight,
  maxX: x + halfWidth,
  maxY: y + halfHeight,
}));
const tree = new QuadTree(4, 7);
const found = new HashMap<number, QTItem>();
const { default: RBush } = peer<{ default: Made<Boxes> }>('rbush');
const theirTree = new RBush();
compare(
  '500 boxes, 500 queries',
  () => {
    // Both sides build their tree afresh in each round, so filling it is measured along with the
    // queries.
    tree.clear();
    // Wide enough for all items: with centres up to 400 and 700 and halves up to 24, no box
    // reaches beyond 424 across or 724 down.
    tree.setBound(-567, -1051, 567, 1051);
    for (const item of items) tree.insert(item);
    for (const item of items) {
      // The map is reused for all queries and must be emptied, or it would still hold what earlier
      // boxes have found.
      found.clear();
      tree.retrieve(item, found);
    }
  },
  () => {
    theirTree.clear();
    theirTree.load(theirItems);
    for (const item of theirItems) theirTree.search(item);
  },
);

// Timed inside the browser, so the finished pair of medians goes straight to `printRatio`.
printRatio('drawing 10,000 turning sprites in the page', await drawInPage());
