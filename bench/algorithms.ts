/*
 * Times three algorithms apart from the game: a quad tree, a crowd simulation and a path search.
 * Each builder prepares its data once and returns a function that does one step on it. That
 * function is measured first for time and then for garbage, and the second measurement goes on
 * with the state that the first one left.
 */
import { Random } from '../src/api/math/Random';
import { type QTItem, QuadTree } from '../src/api/packages/collision/QuadTree';
import { JPFAtMostOneObstacle } from '../src/api/packages/pathfinding/JPFAtMostOneObstacle';
import { PFGrid } from '../src/api/packages/pathfinding/PFGrid';
import { HashMap } from '../src/api/struct/HashMap';
import { RvoSimulator } from '../src/data/rvo/RvoSimulator';
import { bench, benchHeap } from './bench';

/**
 * The fixed seed gives the same boxes and agents in every run. Both builders draw from it, so
 * their order matters, too.
 */
const random = new Random(1);

/** As a crowded battle does: 500 moving actors, each asks once for what is near it. */
function quadTree(): () => void {
  const tree = new QuadTree(4, 7);
  const found = new HashMap<number, QTItem>();
  const items = Array.from({ length: 500 }, (_, uniqId) => ({
    uniqId,
    x: random.random(-400, 400),
    y: random.random(-700, 700),
    halfWidth: random.random(8, 24),
    halfHeight: random.random(8, 24),
  }));
  let direction = 1;
  return () => {
    direction = -direction;
    tree.clear();
    tree.setBound(-567, -1051, 567, 1051);
    for (const item of items) {
      // Boxes move by 0 to 6 and return with the next call, so they never drift out of the bound,
      // however many calls there are.
      item.x += direction * (item.uniqId % 7);
      tree.insert(item);
    }
    // Only after all are inserted, so that every query searches the full tree.
    for (const item of items) {
      found.clear();
      tree.retrieve(item, found);
    }
  };
}

/** 300 monsters that press towards one point from all sides. */
function crowd(): () => void {
  const simulator = new RvoSimulator();
  simulator.setTimeStep(1 / 60);
  simulator.setAgentDefaults(256, 6, 60, 5, 20, 500);
  const agents = Array.from({ length: 300 }, () => simulator.addAgent(random.random(-600, 600), random.random(-900, 900)));
  return () => {
    // Set anew before each step, as it depends on the position: an agent at (300, -400) wants to
    // go (-300, 400).
    for (const { position, prefVelocity } of agents) prefVelocity.setTo(-position.x, -position.y);
    simulator.doStep();
  };
}

/** From corner to corner of a large hall with a wall every tenth column, each with one gap. */
function search(): () => void {
  const size = 200;
  // Walls stand in columns 5, 15, 25 and so on, with gaps in rows 185, 155 and 125: the path has
  // to wind from one to the next.
  const open = Array.from({ length: size }, (_, row) =>
    Array.from({ length: size }, (_, col) => col % 10 !== 5 || row === (col * 37) % size),
  );
  const grid = new PFGrid(size, size, (row, col) => open[row][col]);
  const finder = new JPFAtMostOneObstacle();
  return () => {
    // A search that gives up early would otherwise pass for a fast one.
    if (!finder.findPath(0, 0, size - 1, size - 1, grid)) throw new Error('no path');
  };
}

const boxes = quadTree();
const monsters = crowd();
const walk = search();
bench('quad tree: 500 moving boxes, 500 queries', boxes, { limitMs: 0.5 });
bench('crowd: a step of 300 agents', monsters, { limitMs: 1 });
bench('jump-point search across 200 × 200 cells with walls', walk, { limitMs: 1 });
benchHeap('quad tree: 600 steps', boxes);
benchHeap('crowd: 600 steps', monsters);
benchHeap('jump-point search: 600 searches', walk);
