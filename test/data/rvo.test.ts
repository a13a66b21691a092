/*
 * Tests crowd movement in RvoSimulator: agents with a preferred velocity are advanced by doStep,
 * which looks for neighbours and changes velocities and positions. Whole runs are judged by the
 * distances between agents, while the two tree searches are compared with a plain pass over all
 * agents or edges. These search tests build the trees themselves, because they ask for neighbours
 * without a step.
 */
import { describe, expect, it } from 'vitest';
import { Random } from '../../src/api/math/Random';
import { RVOMath } from '../../src/data/rvo/RVOMath';
import type { RvoAgent } from '../../src/data/rvo/RvoAgent';
import type { RvoObstacle } from '../../src/data/rvo/RvoObstacle';
import { RvoSimulator } from '../../src/data/rvo/RvoSimulator';
import { RvoVector2 } from '../../src/data/rvo/RvoVector2';

function makeSimulator(radius = 50, neighborDist = 256): RvoSimulator {
  const simulator = new RvoSimulator();
  simulator.setTimeStep(1 / 60);
  // Later tests depend on these defaults: at most 6 neighbours are kept, and 500 is the top speed.
  simulator.setAgentDefaults(neighborDist, 6, 60, 5, radius, 500);
  return simulator;
}

function addWalker(simulator: RvoSimulator, x: number, y: number, speedX: number, speedY: number): RvoAgent {
  const agent = simulator.addAgent(x, y);
  agent.prefVelocity.setTo(speedX, speedY);
  return agent;
}

/** The corners go counter-clockwise. */
function addTriangle(obstacles: RvoObstacle[], ...points: [number, number][]): void {
  const corners = points.map(([x, y], i) => {
    // The id equals the index that the corner will have in the shared array, so the corners must
    // not be pushed before all ids are given.
    const corner = { point_: new RvoVector2().setTo(x, y), convex_: true, direction_: new RvoVector2(), id_: obstacles.length + i };
    return corner as RvoObstacle;
  });
  // Linking needs a second pass, since a corner points to one that may come after it; the modulo
  // closes the ring from the third corner to the first.
  corners.forEach((corner, i) => {
    const next = corners[(i + 1) % 3];
    corner.next_ = next;
    next.previous_ = corner;
    corner.direction_.setToUnit(next.point_.x - corner.point_.x, next.point_.y - corner.point_.y);
  });
  obstacles.push(...corners);
}

const distance = (a: RvoAgent, b: RvoAgent) => Math.hypot(a.position.x - b.position.x, a.position.y - b.position.y);

describe('RvoSimulator', () => {
  it('never lets two agents overlap that walk at each other', () => {
    const simulator = makeSimulator();
    const [a, b] = [addWalker(simulator, -200, 0, 100, 0), addWalker(simulator, 200, 0, -100, 0)];
    let nearest = Number.POSITIVE_INFINITY;
    for (let i = 0; i < 300; i++) {
      simulator.doStep();
      nearest = Math.min(nearest, distance(a, b));
    }
    // Two radii of 50 touch at a distance of 100. The upper bound shows that the agents really
    // came close and did not just swerve widely.
    expect(nearest).toBeGreaterThan(100 - 0.001);
    expect(nearest).toBeLessThan(101);
  });

  it('lets the lighter one give way', () => {
    const simulator = makeSimulator();
    const [light, heavy] = [simulator.addAgent(0, 0), simulator.addAgent(95, 0)];
    heavy.mass = 2048;
    simulator.doStep();
    // At a distance of 95 the two overlap by 5, which is split against the masses 100 and 2048:
    // the light one moves about 4.77, the heavy one about 0.23, and after one step they just
    // touch.
    expect(light.position.x).toBeCloseTo((-5 * 2048) / 2148, 9);
    expect(heavy.position.x).toBeCloseTo(95 + (5 * 100) / 2148, 9);
  });

  it('brings a crowd through its own middle', () => {
    const simulator = makeSimulator(10, 120);
    const agents = Array.from({ length: 24 }, (_, i) => {
      // The small extra angle, from 0 to 0.018, keeps the circle from being perfectly symmetric.
      const angle = (i / 24) * Math.PI * 2 + (i % 7) * 0.003;
      return addWalker(simulator, Math.cos(angle) * 400, Math.sin(angle) * 400, -Math.cos(angle) * 80, -Math.sin(angle) * 80);
    });
    let nearest = Number.POSITIVE_INFINITY;
    // At a speed of 80 the centre is 5 seconds away, and 900 steps of 1/60 give 15 seconds, so
    // there is time left for the jam in the middle.
    for (let i = 0; i < 900; i++) {
      simulator.doStep();
      agents.forEach((a, k) => {
        for (const b of agents.slice(k + 1)) nearest = Math.min(nearest, distance(a, b));
      });
    }
    // Where nobody has a free way left, they press into each other a little.
    expect(nearest).toBeGreaterThan(18);
    expect(agents.filter((agent) => Math.hypot(agent.position.x, agent.position.y) > 300).length).toBe(24);
  });

  it('knows the nearest neighbours, sorted', () => {
    const simulator = makeSimulator(1, 150);
    const random = new Random(5);
    // The first 20 agents stand on the same point, which no dividing line of the tree can
    // separate.
    const agents = Array.from({ length: 200 }, (_, i) =>
      simulator.addAgent(random.random(0, i < 20 ? 0 : 999), random.random(0, i < 20 ? 0 : 999)),
    );
    simulator.kdTree_.buildAgentTree(simulator);
    for (const agent of agents) {
      // Keys of the found pairs are squared distances, so the expected ones are squared too.
      const expected = agents.filter((other) => other !== agent).map((other) => distance(agent, other) ** 2);
      const nearest = expected.filter((d) => d < 150 ** 2).sort((a, b) => a - b);
      agent.computeNeighbors(simulator);
      const found = agent.agentNeighborList.map((pair) => pair.Key);
      expect(found.length).toBe(Math.min(6, nearest.length));
      for (let i = 0; i < found.length; i++) expect(found[i]).toBeCloseTo(nearest[i], 6);
    }
  });

  it('knows the obstacles in reach, sorted, though their edges cross', () => {
    const simulator = makeSimulator();
    const random = new Random(8);
    for (let i = 0; i < 30; i++) {
      const [x, y] = [random.random(0, 900), random.random(0, 900)];
      addTriangle(simulator.obstacles_, [x, y], [x + random.random(20, 300), y], [x, y + random.random(20, 300)]);
    }
    // Edges are noted before the tree is built, because building cuts crossing edges and adds the
    // pieces to obstacles_.
    const edges = simulator.obstacles_.map(({ point_, next_ }) => [point_, next_.point_] as const);
    simulator.kdTree_.buildObstacleTree(simulator);
    expect(simulator.obstacles_.length).toBeGreaterThan(edges.length);
    for (let i = 0; i < 50; i++) {
      const agent = simulator.addAgent(random.random(0, 900), random.random(0, 900));
      simulator.kdTree_.computeObstacleNeighbors(agent, 100 ** 2);
      const found = agent.obstacleNeighbors_.map((pair) => pair.Key);
      // An edge is an obstacle for those outside, to whose left its line does not have them.
      const facing = edges.filter(([a, b]) => RVOMath.leftOf(a, b, agent.position) < 0);
      const distances = facing.map(([a, b]) => RVOMath.distSqPointLineSegment(a, b, agent.position));
      expect(found).toEqual([...found].sort((a, b) => a - b));
      // With nothing in reach both sides fall back to the squared range of 100.
      expect(found[0] ?? 100 ** 2).toBeCloseTo(Math.min(100 ** 2, ...distances), 6);
      // An edge that was cut can be found once for each piece, so there may be more hits than
      // whole edges, but not fewer.
      expect(found.length).toBeGreaterThanOrEqual(distances.filter((d) => d < 100 ** 2).length);
    }
  });

  it('keeps to the top speed', () => {
    const simulator = makeSimulator();
    const [fast, still] = [addWalker(simulator, 0, 0, 3000, 4000), addWalker(simulator, 900, 0, 10, 0)];
    still.maxSpeed = 0;
    simulator.doStep();
    // The wish of 3000 and 4000 has length 5000; cut to 500, it keeps its direction and becomes
    // 300 and 400.
    expect([fast.velocity.x, fast.velocity.y]).toEqual([expect.closeTo(300), expect.closeTo(400)]);
    expect(still.position).toMatchObject({ x: 900, y: 0 });
  });

  it('takes agents out, back in, and frees the destroyed ones', () => {
    const simulator = makeSimulator();
    const [a, b] = [addWalker(simulator, 0, 0, 50, 0), addWalker(simulator, 120, 0, 0, 0)];
    // Makes one step first, because agentNeighborList is filled anew during a step.
    const seen = () => {
      simulator.doStep();
      return a.agentNeighborList.map((pair) => pair.Value);
    };
    let moves = 0;
    b.setUpdateCallBack(simulator, () => moves++);
    expect(seen()).toEqual([b]);
    // This takes the agent out at the next step but leaves the object usable, so addOldAgent can
    // bring it back.
    b.needDeleteType = 1;
    expect(seen()).toEqual([]);
    simulator.addOldAgent(b);
    expect(seen()).toEqual([b]);
    // Of the three steps so far, the callback ran in the two in which b took part.
    expect(moves).toBe(2);
    b.destroy();
    expect(seen()).toEqual([]);
    expect(b.uniqId).toBeLessThan(0);
    const next = simulator.addAgent(1, 2);
    // The freed object comes back with the default mass of 100 and no velocity left over from its
    // earlier use.
    expect([next === b, next.mass, next.velocity.x]).toEqual([true, 100, 0]);
    expect(next.uniqId).toBeGreaterThan(a.uniqId);
  });
});
