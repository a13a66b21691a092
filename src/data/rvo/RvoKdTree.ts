/*
 * Each step copies the agents and their positions into flat arrays, then sorts both in place while
 * dividing them by ever smaller boxes, so that a node needs only a range of indices. A search goes
 * down from node 0, nearer box first, and passes agents in range to the asking agent, which keeps
 * its own neighbour list. Positions are those of the last build, so building comes before the
 * searches of a step. Obstacles have a separate tree that stays until it is built again.
 */
import type { RvoObserverObj } from './EvoCommonDefine';
import type { RvoAgent } from './RvoAgent';
import { RvoObstacleTree } from './RvoObstacleTree';
import type { RvoSimulator } from './RvoSimulator';
import type { RvoVector2 } from './RvoVector2';

/**
 * Building and searching both tell a leaf by this size; a leaf's `left_` and `right_` may be left
 * over from an earlier step.
 */
const MAX_LEAF_SIZE = 8;

/** The agents from `begin_` up to `end_`, and the box around them. */
class RvoAgentTreeNode {
  begin_ = 0;
  end_ = 0;
  minX_ = 0;
  maxX_ = 0;
  minY_ = 0;
  maxY_ = 0;
  left_ = 0;
  right_ = 0;

  /**
   * Squared distance to the box, 0 inside it. No agent in the box can be nearer. For x from 2 to 5
   * and y from 0 to 4, the point (0, 5) gives 2 * 2 + 1 * 1 = 5.
   */
  getDistanceSq({ x, y }: RvoVector2): number {
    const dx = x < this.minX_ ? this.minX_ - x : x > this.maxX_ ? x - this.maxX_ : 0;
    const dy = y < this.minY_ ? this.minY_ - y : y > this.maxY_ ? y - this.maxY_ : 0;
    return dx * dx + dy * dy;
  }
}

/** Finds the nearest agents, and obstacles if there are any. For agents it is built anew in each step; its nodes are kept. */
export class RvoKdTree {
  /**
   * A copy, since building reorders it and the map's own array must keep its order.
   */
  private readonly agentList: RvoAgent[] = [];
  private readonly agentTreeList: RvoAgentTreeNode[] = [];
  /** x and y of each agent in the list: most agents that a search meets are too far away, and are not even looked at. */
  private positions = new Float64Array(64);
  private obstacleTree: RvoObstacleTree | null = null;

  buildAgentTree(simulator: RvoSimulator): void {
    const agents = simulator.agentMap.getValues();
    const list = this.agentList;
    while (list.length > agents.length) list.pop();
    // Two numbers per agent, with room for twice as many: 40 agents need 80, so 64 grows to 160.
    // Nothing is carried over because the loop below fills it again.
    if (this.positions.length < agents.length * 2) this.positions = new Float64Array(agents.length * 4);
    for (let i = 0; i < agents.length; i++) {
      list[i] = agents[i];
      this.positions[2 * i] = agents[i].position.x;
      this.positions[2 * i + 1] = agents[i].position.y;
    }
    while (this.agentTreeList.length < agents.length * 2) this.agentTreeList.push(new RvoAgentTreeNode());
    if (agents.length > 0) this.buildAgentTreeRecursive(0, agents.length, 0);
  }

  /** To be called when the obstacles have changed. */
  buildObstacleTree(simulator: RvoSimulator): void {
    // The tree is built from a copy because cutting edges appends corners to `obstacles_`
    // meanwhile.
    this.obstacleTree = RvoObstacleTree.build([...simulator.obstacles_], simulator.obstacles_);
  }

  computeObstacleNeighbors(agent: RvoAgent, rangeSq: number): void {
    agent.obstacleNeighbors_.length = 0;
    this.obstacleTree?.query(agent, rangeSq);
  }

  computeAgentNeighbors(agent: RvoAgent, range: RvoObserverObj): void {
    if (this.agentList.length > 0) this.queryAgentTreeRecursive(agent, range, 0);
  }

  destroy(): void {
    this.agentList.length = 0;
    this.agentTreeList.length = 0;
    this.obstacleTree = null;
  }

  private buildAgentTreeRecursive(begin: number, end: number, index: number): void {
    const node = this.agentTreeList[index];
    this.setRange(node, begin, end);
    if (end - begin <= MAX_LEAF_SIZE) return;

    // Halves the longer side of the box; a square is divided along y.
    const isWide = node.maxX_ - node.minX_ > node.maxY_ - node.minY_;
    const middle = isWide ? (node.maxX_ + node.minX_) / 2 : (node.maxY_ + node.minY_) / 2;
    // Agents that all stand on one spot have nothing below the middle.
    const split = Math.max(begin + 1, this.partition(begin, end, isWide ? 0 : 1, middle));
    node.left_ = index + 1;
    // A part with n agents takes up at most 2n - 1 nodes, so the right one starts clear of the
    // left. With 12 of 20 agents on the left, the root's children are 1 and 24.
    node.right_ = index + 2 * (split - begin);
    this.buildAgentTreeRecursive(begin, split, node.left_);
    this.buildAgentTreeRecursive(split, end, node.right_);
  }

  private setRange(node: RvoAgentTreeNode, begin: number, end: number): void {
    const { positions } = this;
    let minX = Infinity;
    let maxX = -Infinity;
    let minY = Infinity;
    let maxY = -Infinity;
    for (let i = 2 * begin; i < 2 * end; i += 2) {
      const x = positions[i];
      const y = positions[i + 1];
      if (x < minX) minX = x;
      if (x > maxX) maxX = x;
      if (y < minY) minY = y;
      if (y > maxY) maxY = y;
    }
    node.begin_ = begin;
    node.end_ = end;
    node.minX_ = minX;
    node.maxX_ = maxX;
    node.minY_ = minY;
    node.maxY_ = maxY;
  }

  /** Brings the agents below the middle to the front and returns where the others begin. The axis is 0 for x, 1 for y. */
  private partition(begin: number, end: number, axis: number, middle: number): number {
    const { positions } = this;
    let left = begin;
    let right = end;
    // Everything before `left` is below the middle, everything from `right` on is not. With middle
    // 5, the values 7, 2, 9, 1 become 1, 2, 9, 7 and 2 is returned.
    while (left < right) {
      while (left < right && positions[2 * left + axis] < middle) left++;
      while (left < right && positions[2 * right - 2 + axis] >= middle) right--;
      if (left < right) this.swap(left++, --right);
    }
    return left;
  }

  private swap(a: number, b: number): void {
    const { agentList, positions } = this;
    const agent = agentList[a];
    const x = positions[2 * a];
    const y = positions[2 * a + 1];
    agentList[a] = agentList[b];
    positions[2 * a] = positions[2 * b];
    positions[2 * a + 1] = positions[2 * b + 1];
    agentList[b] = agent;
    positions[2 * b] = x;
    positions[2 * b + 1] = y;
  }

  private queryAgentTreeRecursive(agent: RvoAgent, range: RvoObserverObj, index: number): void {
    const node = this.agentTreeList[index];
    if (node.end_ - node.begin_ <= MAX_LEAF_SIZE) {
      this.offerAgents(agent, range, node);
      return;
    }
    const left = this.agentTreeList[node.left_].getDistanceSq(agent.position);
    const right = this.agentTreeList[node.right_].getDistanceSq(agent.position);
    const leftFirst = left < right;
    if ((leftFirst ? left : right) >= range.value) return;
    this.queryAgentTreeRecursive(agent, range, leftFirst ? node.left_ : node.right_);
    // The range is read again here, so if the first half has lowered it, the second may be
    // skipped.
    if ((leftFirst ? right : left) < range.value) this.queryAgentTreeRecursive(agent, range, leftFirst ? node.right_ : node.left_);
  }

  private offerAgents(agent: RvoAgent, range: RvoObserverObj, { begin_, end_ }: RvoAgentTreeNode): void {
    const { positions } = this;
    const { x, y } = agent.position;
    for (let i = begin_; i < end_; i++) {
      const dx = positions[2 * i] - x;
      const dy = positions[2 * i + 1] - y;
      if (dx * dx + dy * dy < range.value) agent.insertAgentNeighbor(this.agentList[i], range);
    }
  }
}
