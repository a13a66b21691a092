import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Color, type SceneNode } from '../../engine';
import { held } from '../kit/amounts';
import { fill } from '../kit/fill';
import { resIcon } from '../utils/GameIconUtils';

const ENOUGH = new Color(0xff, 0xff, 0xea);
const SHORT = new Color(0xf5, 0x5d, 0x5d);

/** What a draw takes: icon, and the amount in red when the player has too little. */
export function showDrawCost(button: SceneNode, resId: number, count: number, text = `x${count}`, isEnough = held(resId) >= count): void {
  fill(button, { consume_icon: resIcon(resId), consume_num: text });
  NodeUtils.need(button, 'consume_num').color = isEnough ? ENOUGH : SHORT;
}
