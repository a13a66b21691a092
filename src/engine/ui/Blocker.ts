import { Component } from '../core/Component';
import { registerComponent } from '../core/settings';

/** Takes every touch in its node's box, so that nothing beneath can be pressed. */
export class Blocker extends Component {
  override readonly takesTouches = true;
}

registerComponent('Blocker', Blocker, { word: 'block' });
