// Sky, gardens and road in the skin of the house.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../../engine';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';

export class MansionSkinBg {
  static updateBg(map: SceneNode): void {
    MansionEffectUtils.followSkin(map, (dir) => {
      // The same name serves the node and the file: `bg_1` in skin `def` fills node `bg/bg_1` from
      // `skin/def/bg/bg_1`.
      const show = (name: string): void => MansionEffect.loadDynamicSprite(NodeUtils.need(map, `bg/${name}`), `skin/${dir}/bg/${name}`);
      for (const name of ['bg_1', 'bg_2', 'bg_3', 'bg_4']) show(name);
      // Set in both directions, so that changing from `dragon_boat` to another skin hides the node
      // again.
      NodeUtils.need(map, 'bg/watermelon').active = dir === 'dragon_boat';
      if (dir === 'dragon_boat') show('watermelon');
    });
  }
}
