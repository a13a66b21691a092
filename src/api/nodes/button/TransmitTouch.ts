// Set in prefabs: touches on the node also reach what lies beneath it.
import { Component, type EventLink, registerComponent, runLinks } from '../../../engine';

export class TransmitTouch extends Component {
  static override settings = { clickEvents: 'links' } as const;

  /** Called with each touch that begins on the node. */
  clickEvents: EventLink[] = [];

  override onLoad(): void {
    this.node.passTouches = true;
    this.node.on('touch-start', (touch) => runLinks(this.clickEvents, touch));
  }
}

registerComponent('TransmitTouch', TransmitTouch);
