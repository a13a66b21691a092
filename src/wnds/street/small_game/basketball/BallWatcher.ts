import { type Collider, Component } from '../../../../engine';

/** On the ball: tells what it has touched. */
export class BallWatcher extends Component {
  ended: (other: Collider) => unknown = () => {};

  onContactEnd(other: Collider): void {
    this.ended(other);
  }
}
