import type { Callback } from '../../api/utils/ApiUtils';
import { Handler } from '../../api/utils/Handler';
import { RvoKeyValuePair, RvoObserverObj } from './EvoCommonDefine';
import { linearProgram2, linearProgram3 } from './linearProgram';
import { RVOMath } from './RVOMath';
import { RvoLine } from './RvoLine';
import type { RvoObstacle } from './RvoObstacle';
import type { RvoSimulator } from './RvoSimulator';
import { RvoVector2 } from './RvoVector2';

/** One of a crowd, pooled. Its owner sets where it wants to go; the simulator finds the nearest velocity without collisions. */
export class RvoAgent {
  private static readonly unUsePool: RvoAgent[] = [];
  private static readonly unUseAgentNeighbor: RvoKeyValuePair<RvoAgent>[] = [];
  private static readonly _computeNeighborsTmp = new RvoObserverObj();
  private static AGENT_UNIQ_ID_INC = 0;

  /** New for each use, negative once the simulator has freed the agent. */
  uniqId = 0;
  readonly position = new RvoVector2();
  readonly velocity = new RvoVector2();
  readonly prefVelocity = new RvoVector2();
  readonly newVelocity = new RvoVector2();
  radius = 0;
  maxSpeed = 0;
  /** How strongly agents react from afar: one over the seconds that they look ahead. */
  timeHorizon = 0;
  maxNeighborCount = 0;
  /** Heavier agents give way less. */
  mass = 100;
  /** 0 takes part; 1 is taken out at the next step and may come back; 2 is destroyed and freed at the next step. */
  needDeleteType = 0;
  /** The nearest others, the nearest first. */
  readonly agentNeighborList: RvoKeyValuePair<RvoAgent>[] = [];
  readonly obstacleNeighbors_: RvoKeyValuePair<RvoObstacle>[] = [];
  private readonly orcaLineList: RvoLine[] = [];
  private handler: Handler | null = null;

  static create(): RvoAgent {
    const agent = RvoAgent.unUsePool.pop() ?? new RvoAgent();
    agent.uniqId = ++RvoAgent.AGENT_UNIQ_ID_INC;
    for (const vector of [agent.position, agent.velocity, agent.prefVelocity, agent.newVelocity]) vector.setTo(0, 0);
    agent.mass = 100;
    agent.needDeleteType = 0;
    return agent;
  }

  /** The simulator frees the agent at its next step; drop the reference now. */
  destroy(): void {
    this.needDeleteType = 2;
  }

  freeRes(): void {
    if (this.uniqId < 0) return;
    this.uniqId = -this.uniqId;
    this.handler?.destroy();
    this.handler = null;
    this.freeUnUse();
    this.needDeleteType = 0;
    RvoAgent.unUsePool.push(this);
  }

  /** The method is called after each move; none removes it. */
  setUpdateCallBack(caller: object | null, method: Callback | null, args: unknown = null): void {
    this.handler?.destroy();
    this.handler = method && Handler.create(caller, method, args, false);
  }

  /** Forgets all that the last step found. */
  freeUnUse(): void {
    this.destroyAgentNeighbor();
    this.obstacleNeighbors_.length = 0;
    this.freeOrcaLineList();
  }

  freeOrcaLineList(): void {
    RvoLine.free(this.orcaLineList);
  }

  /** A pair from the pool. */
  getAgentNeighbor(distanceSq: number, agent: RvoAgent): RvoKeyValuePair<RvoAgent> {
    const pair = RvoAgent.unUseAgentNeighbor.pop() ?? new RvoKeyValuePair(agent);
    pair.Key = distanceSq;
    pair.Value = agent;
    return pair;
  }

  destroyAgentNeighbor(): void {
    const list = this.agentNeighborList;
    for (let pair = list.pop(); pair; pair = list.pop()) RvoAgent.unUseAgentNeighbor.push(pair);
  }

  computeNeighbors(simulator: RvoSimulator): void {
    this.destroyAgentNeighbor();
    const range = RvoAgent._computeNeighborsTmp;
    range.value = simulator.neighborDist ** 2;
    simulator.kdTree_.computeAgentNeighbors(this, range);
  }

  /** Takes another agent in when it is nearer than the range, which shrinks once the list is full. */
  insertAgentNeighbor(other: RvoAgent, range: RvoObserverObj): void {
    if (other === this) return;
    const distance = RVOMath.absSq(this.position.x - other.position.x, this.position.y - other.position.y);
    if (distance >= range.value) return;

    const list = this.agentNeighborList;
    let at = list.length;
    while (at > 0 && list[at - 1].Key > distance) at--;
    if (at >= this.maxNeighborCount) return;

    const farthest = list.length === this.maxNeighborCount && list.pop();
    if (farthest) RvoAgent.unUseAgentNeighbor.push(farthest);
    const pair = this.getAgentNeighbor(distance, other);
    list.push(pair);
    for (let i = list.length - 1; i > at; i--) list[i] = list[i - 1];
    list[at] = pair;
    if (list.length === this.maxNeighborCount) range.value = list[list.length - 1].Key;
  }

  /** Obstacles are kept without a limit, the nearest first. */
  insertObstacleNeighbor(obstacle: RvoObstacle, rangeSq: number): void {
    const distance = RVOMath.distSqPointLineSegment(obstacle.point_, obstacle.next_.point_, this.position);
    if (distance >= rangeSq) return;
    const list = this.obstacleNeighbors_;
    let at = list.length;
    while (at > 0 && list[at - 1].Key > distance) at--;
    const pair = new RvoKeyValuePair(obstacle);
    pair.Key = distance;
    list.splice(at, 0, pair);
  }

  /** Sets the allowed velocity that comes closest to the wanted one. */
  computeNewVelocity(simulator: RvoSimulator): void {
    const lines = this.orcaLineList;
    for (let i = 0; i < this.agentNeighborList.length; i++) {
      this.setOrcaLine(RvoLine.addTo(lines), this.agentNeighborList[i].Value, simulator);
    }
    const kept = linearProgram2(lines, this.maxSpeed, this.prefVelocity, false, this.newVelocity);
    if (kept < lines.length) linearProgram3(lines, kept, this.maxSpeed, this.newVelocity);
    this.freeOrcaLineList();
  }

  update(simulator: RvoSimulator): void {
    const { position, velocity, newVelocity } = this;
    velocity.x = newVelocity.x;
    velocity.y = newVelocity.y;
    position.x += simulator.timeStep_ * newVelocity.x;
    position.y += simulator.timeStep_ * newVelocity.y;
    this.handler?.run();
  }

  /** The velocities to the left of the line avoid the other agent, when it does its own share. */
  private setOrcaLine(line: RvoLine, other: RvoAgent, { timeStep_2: perStep }: RvoSimulator): void {
    // The share that falls to this agent: the heavier the other one, the more.
    const share = other.mass / (this.mass + other.mass);
    const { velocity, prefVelocity } = this;
    // The lighter one counts with the velocity that it has, the heavier one rather with the one that it wants.
    let { x: ownX, y: ownY } = velocity;
    let { x: otherX, y: otherY } = other.velocity;
    if (share >= 0.5) {
      const had = 2 * (1 - share);
      ownX *= had;
      ownY *= had;
      otherX = other.prefVelocity.x + had * (otherX - other.prefVelocity.x);
      otherY = other.prefVelocity.y + had * (otherY - other.prefVelocity.y);
    } else {
      const had = 2 * share;
      ownX = prefVelocity.x + had * (ownX - prefVelocity.x);
      ownY = prefVelocity.y + had * (ownY - prefVelocity.y);
      otherX *= had;
      otherY *= had;
    }

    const x = other.position.x - this.position.x;
    const y = other.position.y - this.position.y;
    const radius = this.radius + other.radius;
    const distanceSq = x * x + y * y;
    const overlapping = distanceSq <= radius * radius;
    const factor = overlapping ? perStep : this.timeHorizon;
    const relativeX = ownX - otherX;
    const relativeY = ownY - otherY;
    const wx = relativeX - factor * x;
    const wy = relativeY - factor * y;
    const wSq = wx * wx + wy * wy;
    const dot = wx * x + wy * y;

    // Written part by part: what is handed to a function becomes an object each.
    const { direction, point } = line;
    // The way out of the forbidden cone: over its round end, or over one of its sides.
    let outX: number;
    let outY: number;
    if (overlapping || (dot < 0 && dot * dot > radius * radius * wSq)) {
      const length = Math.sqrt(wSq);
      const unitX = wx / (length || 1);
      const unitY = wy / (length || 1);
      direction.x = unitY;
      direction.y = -unitX;
      outX = (radius * factor - length) * unitX;
      outY = (radius * factor - length) * unitY;
    } else {
      const leg = Math.sqrt(distanceSq - radius * radius);
      const side = x * wy - y * wx > 0 ? 1 : -1;
      direction.x = (side * x * leg - y * radius) / distanceSq;
      direction.y = (x * radius + side * y * leg) / distanceSq;
      const along = relativeX * direction.x + relativeY * direction.y;
      outX = along * direction.x - relativeX;
      outY = along * direction.y - relativeY;
    }
    point.x = ownX + share * outX;
    point.y = ownY + share * outY;
  }
}
