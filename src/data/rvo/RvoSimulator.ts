import { HashMap } from '../../api/struct/HashMap';
import { RvoAgent } from './RvoAgent';
import { RvoKdTree } from './RvoKdTree';
import type { RvoObstacle } from './RvoObstacle';

/** Moves a crowd so that nobody runs into anybody: optimal reciprocal collision avoidance, shared by mass. */
export class RvoSimulator {
  readonly agentMap = new HashMap<number, RvoAgent>();
  readonly kdTree_ = new RvoKdTree();
  /** The corners of all obstacles. */
  readonly obstacles_: RvoObstacle[] = [];
  /** Seconds of a step. */
  timeStep_ = 0;
  /** One over the step: agents that overlap part within a single one. */
  timeStep_2 = 0;
  neighborDist = 0;
  private maxNeighbors = 0;
  private timeHorizon = 0;
  private radius = 0;
  private maxSpeed = 0;

  setTimeStep(seconds: number): void {
    this.timeStep_ = seconds;
    this.timeStep_2 = 1 / seconds;
  }

  /** For agents added from now on. Agents avoid only each other, so the horizon for obstacles has no effect. */
  setAgentDefaults(
    neighborDist: number,
    maxNeighbors: number,
    timeHorizon: number,
    _timeHorizonObst: number,
    radius: number,
    maxSpeed: number,
  ): void {
    this.neighborDist = neighborDist;
    this.maxNeighbors = maxNeighbors;
    this.timeHorizon = timeHorizon;
    this.radius = radius;
    this.maxSpeed = maxSpeed;
  }

  addAgent(x: number, y: number): RvoAgent {
    const agent = RvoAgent.create();
    agent.position.setTo(x, y);
    agent.maxNeighborCount = this.maxNeighbors;
    agent.timeHorizon = this.timeHorizon;
    agent.radius = this.radius;
    agent.maxSpeed = this.maxSpeed;
    this.agentMap.put(agent.uniqId, agent);
    return agent;
  }

  /** Takes an agent back that was taken out. */
  addOldAgent(agent: RvoAgent): void {
    agent.needDeleteType = 0;
    this.agentMap.put(agent.uniqId, agent);
  }

  doStep(): void {
    this.removeAgents();
    this.kdTree_.buildAgentTree(this);
    const agents = this.agentMap.getValues();
    for (let i = 0; i < agents.length; i++) {
      agents[i].computeNeighbors(this);
      agents[i].computeNewVelocity(this);
    }
    for (let i = 0; i < agents.length; i++) agents[i].update(this);
  }

  /** Owners may still hold agents and destroy them later, so these do not go back to the pool here. */
  destroy(): void {
    this.agentMap.destroy();
    this.kdTree_.destroy();
  }

  private removeAgents(): void {
    const agents = this.agentMap.getValues();
    for (let i = agents.length - 1; i >= 0; i--) {
      const agent = agents[i];
      if (agent.needDeleteType === 0) continue;
      this.agentMap.removeAtIndex(i);
      if (agent.needDeleteType === 2) agent.freeRes();
    }
  }
}
