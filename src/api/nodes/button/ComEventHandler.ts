// Lets the engine's controls call a handler of the framework, which ends with the node.
import { Component, type EventLink, type SceneNode } from '../../../engine';
import type { Handler } from '../../utils/Handler';

export class ComEventHandler extends Component {
  private handler: Handler | null = null;

  /** A link for any event list of a control. */
  static create(node: SceneNode, handler: Handler): EventLink {
    const component = node.add(ComEventHandler);
    component.handler = handler;
    return () => component.onEventEmit();
  }

  /** Runs the handler, for the last time when it answers true. */
  onEventEmit(): void {
    if (this.handler?.run(false) === true) this.drop();
  }

  override destroy(): boolean {
    this.drop();
    return super.destroy();
  }

  private drop(): void {
    this.handler?.destroy();
    this.handler = null;
  }
}
