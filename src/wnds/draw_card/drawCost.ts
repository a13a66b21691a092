import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Color, type SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { held } from './pools';

const ENOUGH = new Color(0xff, 0xff, 0xea);
const SHORT = new Color(0xf5, 0x5d, 0x5d);

/** What a draw takes: icon, and the amount in red when the player has too little. */
export function showDrawCost(button: SceneNode, resId: number, count: number, text = `x${count}`, isEnough = held(resId) >= count): void {
  fill(button, { consume_icon: GameIconUtils.getResIcon(E_RewardType.Res, resId), consume_num: text });
  NodeUtils.need(button, 'consume_num').color = isEnough ? ENOUGH : SHORT;
}
