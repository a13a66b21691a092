// Amounts that the player has, beside those that he needs.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { fill } from './fill';

const ENOUGH = new Color(63, 154, 44);
const SHORT = new Color(216, 57, 43);
const big = StringUtils.getBigNumberShow;

/** Writes "held/needed", in green when that is enough and in red when not, and tells which. */
export function showNeed(label: SceneNode, held: number, needed: number, text = `${big(held)}/${big(needed)}`): boolean {
  const isEnough = held >= needed;
  fill(label, { '': text });
  label.color = isEnough ? ENOUGH : SHORT;
  return isEnough;
}

/** The same for a resource with its icon. */
export function showCost(box: SceneNode, resId: number, needed: number, icon = 'icon', num = 'num'): boolean {
  fill(box, { [icon]: GameIconUtils.getResIcon(E_RewardType.Res, resId), [num]: '' });
  return showNeed(NodeUtils.need(box, num), SDRes.getResNum(MyServer.sdPlayer, resId), needed);
}
