import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import { animate } from '../../engine';

const SWING_S = 0.36;

/** "ani/sword_1" and "ani/sword_2" clash for ever: the sign of fights that go on by themselves. */
export function crossSwords(box: SceneNode): void {
  for (const [i, angle] of [20, -20].entries()) {
    const swing = [
      { to: { angle }, in: SWING_S },
      { to: { angle: 0 }, in: SWING_S },
    ];
    animate(NodeUtils.need(box, `ani/sword_${i + 1}`), swing, { times: Infinity });
  }
}
