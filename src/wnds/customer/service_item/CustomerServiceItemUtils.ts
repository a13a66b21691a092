// The level of a service as stars: yellow ones up to five, red ones beyond.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';

const BOX = 'arrange_star';
const STARS = 5;

export class CustomerServiceItemUtils {
  /** In the node, or in its box of stars if it has one. What is not researched yet shows its first level; `add` looks ahead. */
  static setDeviceProjectStar(node: SceneNode, projectId: number, add = 0): void {
    const box = node.name === BOX ? node : NodeUtils.getChildByName(node, BOX);
    if (!box) return;
    const level = (MyServer.sdPlayer.business.getDeviceProject(projectId) || 1) + add;
    const light = (name: string, count: number): void => {
      for (const [i, star] of NodeUtils.need(box, name).children.entries()) star.active = i < count;
    };
    light('yellow', level > STARS ? 0 : level);
    light('red', level - STARS);
  }
}
