import type { SceneNode } from '../core/SceneNode';
import { animate, type Motion, type MotionClock } from './Motion';
import type { MotionStep } from './motionSteps';

type Steps = readonly MotionStep<'x' | 'y' | 'scale' | 'opacity'>[];

interface Passer {
  readonly node: SceneNode;
  readonly way: { y: number };
  motion: Motion | null;
}

interface PassingOptions {
  readonly clock?: MotionClock;
  /** Whoever finds more than so many at rest does not join them. */
  readonly most?: number;
}

/**
 * Nodes that come, move and go, again and again: sparks, ripples, numbers. They are kept with their motions, so that another one costs
 * next to nothing. The steps may be told how far each one rises.
 *
 *     const ripples = new Passing(() => template.clone(), () => [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 1 }]);
 *     ripples.show(pond).x = touch.x;
 */
export class Passing {
  private readonly idle: Passer[] = [];

  constructor(
    private readonly create: () => SceneNode,
    private readonly stepsOf: (way: { readonly y: number }) => Steps,
    private readonly options: PassingOptions = {},
  ) {}

  /** The caller places it. It comes to the parent with its first time. */
  show(parent: SceneNode, rise = 0, zIndex = 0): SceneNode {
    let one = this.idle.pop();
    while (one && !one.node.isValid) one = this.idle.pop();
    one ??= { node: this.create(), way: { y: 0 }, motion: null };
    const { node, way, motion } = one;
    if (!node.parent) parent.addChild(node, zIndex);
    node.opacity = 255;
    way.y = rise;
    if (motion) motion.restart();
    else one.motion = this.move(one);
    return node;
  }

  private move(one: Passer): Motion {
    const { clock } = this.options;
    const rest = (): void => this.rest(one);
    return animate(one.node, [...this.stepsOf(one.way), rest], clock ? { clock } : {});
  }

  private rest(one: Passer): void {
    one.node.opacity = 0;
    if (this.idle.length > (this.options.most ?? 64)) one.node.destroy();
    else this.idle.push(one);
  }
}
