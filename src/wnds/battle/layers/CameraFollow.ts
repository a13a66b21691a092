// Keeps its node softly above another one.
import { Component, registerComponent, type SceneNode, Vector2 } from '../../../engine';

const ABOVE = 100;
/** Part of the way that it would go in a second. */
const PULL = 2;

const goal = new Vector2();

export class CameraFollow extends Component {
  /** The one that started last. */
  static instance: CameraFollow | null = null;

  followNode: SceneNode | null = null;
  private follows = true;
  private isFirst = true;

  override start(): void {
    CameraFollow.instance = this;
  }

  override onEnd(): void {
    if (CameraFollow.instance === this) CameraFollow.instance = null;
  }

  setFollow(enabled: boolean): void {
    this.follows = enabled;
  }

  /** The first update jumps to its place. */
  setFirstUpdate(first: boolean): void {
    this.isFirst = first;
  }

  override update(dt: number): void {
    const { node, followNode } = this;
    if (!this.follows || !followNode?.parent || !node.parent) return;
    followNode.parent.toWorld(goal.set(followNode.x, followNode.y + ABOVE), goal);
    node.parent.toLocal(goal, goal);
    // After a long frame it must not swing past.
    const share = this.isFirst ? 1 : Math.min(1, PULL * dt);
    this.isFirst = false;
    node.x += (goal.x - node.x) * share;
    node.y += (goal.y - node.y) * share;
  }
}

registerComponent('CameraFollow', CameraFollow);
