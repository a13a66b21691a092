import { Random } from '../src/api/math/Random';
import { type QTItem, QuadTree } from '../src/api/packages/collision/QuadTree';
import { HashMap } from '../src/api/struct/HashMap';
import { RvoSimulator } from '../src/data/rvo/RvoSimulator';
import { bench, benchHeap } from './bench';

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
      item.x += direction * (item.uniqId % 7);
      tree.insert(item);
    }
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
    for (const { position, prefVelocity } of agents) prefVelocity.setTo(-position.x, -position.y);
    simulator.doStep();
  };
}

const boxes = quadTree();
const monsters = crowd();
bench('quad tree: 500 moving boxes, 500 queries', boxes, { limitMs: 0.5 });
bench('crowd: a step of 300 agents', monsters, { limitMs: 1 });
benchHeap('quad tree: 600 steps', boxes);
benchHeap('crowd: 600 steps', monsters);
