// What the levels of a shop bring, line by line.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { CDBlockBuildingLevel } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';

export interface Gain {
  readonly icon: string;
  readonly name: string;
  readonly pre: string;
  readonly next: string | null;
}

/** What a shop has gained, or will gain, with a level; all that it gives when both rows are the same. */
export function levelGains(before: CDBlockBuildingLevel, after: CDBlockBuildingLevel): Gain[] {
  const gain = (icon: string, name: string, value: (row: CDBlockBuildingLevel) => number, unit = ''): Gain & { isShown: boolean } => ({
    icon: `images/uis/street/gains/${icon}`,
    name,
    pre: `${value(before)}${unit}`,
    next: before === after ? null : `${value(after)}${unit}`,
    isShown: before === after ? value(before) > 0 : value(before) !== value(after),
  });
  // Without drops there is nothing to tell of them.
  const hasDrops = before.dropProb > 0;
  return [
    gain('level', '店铺等级', (row) => row.level),
    gain('coin', '金币收益', (row) => row.coin, '/分'),
    before.martial ? gain('book', '格斗书收益', (row) => row.martial, '/分') : gain('battery', '电池收益', (row) => row.energy, '/分'),
    gain('soul', '星魂收益', (row) => row.starSoul),
    { ...gain('drops', '掉落数量', (row) => row.dropNum), isShown: hasDrops },
    { ...gain('chance', '掉落概率', (row) => row.dropProb / 100, '%'), isShown: hasDrops },
    gain('seats', '打工位置', (row) => row.heroWorkNum),
    gain('hours', '打工时间', (row) => row.workTime, '小时'),
  ].filter(({ isShown }) => isShown);
}

export function showGains(root: SceneNode, gains: readonly Gain[]): void {
  copies(NodeUtils.need(root, 'attr_layout'), NodeUtils.need(root, 'attr'), gains, (row, { icon, name, pre, next }) =>
    fill(row, { icon, attr_name: name, pre, next: orHide(next), jihao: next !== null }),
  );
}
