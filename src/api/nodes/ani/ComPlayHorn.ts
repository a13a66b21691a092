// The horn of windows that celebrate: one part swells, the other one swings.
import { animate, Component, registerComponent } from '../../../engine';
import { NodeUtils } from '../utils/NodeUtils';

export class ComPlayHorn extends Component {
  override start(): void {
    const swelling = NodeUtils.getChildByName(this.node, 'xh_02');
    const swinging = NodeUtils.getChildByName(this.node, 'xh_03');
    const forEver = { times: Infinity };
    // Each round ends at the scale it began with, so the repeat shows no jump; it takes 0.28 +
    // 0.28 = 0.56.
    if (swelling) animate(swelling, [{ set: { scale: 1 } }, { to: { scale: 1.2 }, in: 0.28 }, { to: { scale: 1 }, in: 0.28 }], forEver);
    // Starts at one extreme for the same reason; a round of 0.36 keeps it out of step with the
    // swelling.
    if (swinging) animate(swinging, [{ set: { angle: 12 } }, { to: { angle: -12 }, in: 0.18 }, { to: { angle: 12 }, in: 0.18 }], forEver);
  }
}

// The name is a separate string, so renaming the class does not change it.
registerComponent('ComPlayHorn', ComPlayHorn);
