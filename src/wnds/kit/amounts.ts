// Amounts that the player has, beside those that he needs.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode } from '../../engine';
import { SDRes } from '../../shared/server_data/SDRes';
import { resIcon } from '../utils/GameIconUtils';
import { fill } from './fill';

const ENOUGH = new Color(47, 127, 30);
const SHORT = new Color(194, 45, 32);
const big = StringUtils.getBigNumberShow;

/** Of a resource or an item. */
export const held = (resId: number): number => SDRes.getResNum(MyServer.sdPlayer, resId);

/** Writes "held/needed", in green when that is enough and in red when not, and tells which. */
export function showNeed(label: SceneNode, owned: number, needed: number, text = `${big(owned)}/${big(needed)}`): boolean {
  const isEnough = owned >= needed;
  fill(label, { '': text });
  label.color = isEnough ? ENOUGH : SHORT;
  return isEnough;
}

/** The same for a resource with its icon. */
export function showCost(box: SceneNode, resId: number, needed: number, icon = 'icon', num = 'num'): boolean {
  fill(box, { [icon]: resIcon(resId), [num]: '' });
  return showNeed(NodeUtils.need(box, num), held(resId), needed);
}
