import { RVOMath } from './RVOMath';
import type { RvoAgent } from './RvoAgent';
import type { RvoObstacle } from './RvoObstacle';
import { RvoVector2 } from './RvoVector2';

const { RVO_EPSILON, leftOf } = RVOMath;

/** Divides the plane by the line of one edge, the two sides again by others, until each edge has had its turn. */
export class RvoObstacleTree {
  private constructor(
    private readonly obstacle_: RvoObstacle,
    private readonly left_: RvoObstacleTree | null,
    private readonly right_: RvoObstacleTree | null,
  ) {}

  /** Cuts edges that lie on both sides of a line in two; the new corners are added to `all`. */
  static build(obstacles: readonly RvoObstacle[], all: RvoObstacle[]): RvoObstacleTree | null {
    if (obstacles.length === 0) return null;
    const divider = mostEven(obstacles);
    const left: RvoObstacle[] = [];
    const right: RvoObstacle[] = [];
    for (const obstacle of obstacles) {
      if (obstacle === divider) continue;
      const side = sideOf(divider, obstacle);
      if (side > 0) left.push(obstacle);
      else if (side < 0) right.push(obstacle);
      else {
        const startsLeft = leftOf(divider.point_, divider.next_.point_, obstacle.point_) > 0;
        (startsLeft ? left : right).push(obstacle);
        (startsLeft ? right : left).push(cut(divider, obstacle, all));
      }
    }
    return new RvoObstacleTree(divider, RvoObstacleTree.build(left, all), RvoObstacleTree.build(right, all));
  }

  /** Offers the agent what may be in its range. Edges count only for those on their right, the outer side. */
  query(agent: RvoAgent, rangeSq: number): void {
    const from = this.obstacle_.point_;
    const to = this.obstacle_.next_.point_;
    const toLeft = leftOf(from, to, agent.position);
    const [near, far] = toLeft >= 0 ? [this.left_, this.right_] : [this.right_, this.left_];
    near?.query(agent, rangeSq);
    if ((toLeft * toLeft) / (RVOMath.absSq(to.x - from.x, to.y - from.y) || 1) >= rangeSq) return;
    if (toLeft < 0) agent.insertObstacleNeighbor(this.obstacle_, rangeSq);
    far?.query(agent, rangeSq);
  }
}

/** 1 when an edge lies to the left of the line, -1 to its right, 0 on both sides. */
function sideOf(line: RvoObstacle, edge: RvoObstacle): number {
  const start = leftOf(line.point_, line.next_.point_, edge.point_);
  const end = leftOf(line.point_, line.next_.point_, edge.next_.point_);
  if (start >= -RVO_EPSILON && end >= -RVO_EPSILON) return 1;
  return start <= RVO_EPSILON && end <= RVO_EPSILON ? -1 : 0;
}

/** The edge whose line leaves the least on its fuller side, then on the other one. An edge on both sides counts twice. */
function mostEven(obstacles: readonly RvoObstacle[]): RvoObstacle {
  let best = obstacles[0];
  let fewest = [Infinity, Infinity];
  for (const line of obstacles) {
    let left = 0;
    let right = 0;
    for (const edge of obstacles) {
      if (edge === line) continue;
      const side = sideOf(line, edge);
      if (side >= 0) left++;
      if (side <= 0) right++;
    }
    const counts = [Math.max(left, right), Math.min(left, right)];
    if (counts[0] > fewest[0] || (counts[0] === fewest[0] && counts[1] >= fewest[1])) continue;
    best = line;
    fewest = counts;
  }
  return best;
}

/** Ends the edge at the line and returns the corner from which its rest goes on. */
function cut(line: RvoObstacle, edge: RvoObstacle, all: RvoObstacle[]): RvoObstacle {
  const next = edge.next_;
  const start = leftOf(line.point_, line.next_.point_, edge.point_);
  const end = leftOf(line.point_, line.next_.point_, next.point_);
  const ratio = start / (start - end || 1);
  const { x, y } = edge.point_;
  const point_ = new RvoVector2().setTo(x + ratio * (next.point_.x - x), y + ratio * (next.point_.y - y));
  const corner: RvoObstacle = { point_, next_: next, previous_: edge, convex_: true, direction_: edge.direction_, id_: all.length };
  edge.next_ = next.previous_ = corner;
  all.push(corner);
  return corner;
}
