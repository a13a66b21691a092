import type { CDBlockBuildingLevel } from '../../data/excel';

export interface Gain {
  readonly name: string;
  readonly pre: string;
  readonly next: string;
}

/** What a shop has gained, or will gain, with a level. Without drops there is nothing to tell of them. */
export function levelGains(before: CDBlockBuildingLevel, after: CDBlockBuildingLevel): Gain[] {
  const gain = (name: string, value: (row: CDBlockBuildingLevel) => number, unit = ''): Gain & { isShown: boolean } => ({
    name,
    pre: `${value(before)}${unit}`,
    next: `${value(after)}${unit}`,
    isShown: value(before) !== value(after),
  });
  const hasDrops = before.dropProb > 0;
  return [
    gain('店铺等级', (row) => row.level),
    gain('金币收益', (row) => row.coin, '/分'),
    before.martial ? gain('格斗书收益', (row) => row.martial, '/分') : gain('电池收益', (row) => row.energy, '/分'),
    { ...gain('掉落数量', (row) => row.dropNum), isShown: hasDrops },
    { ...gain('掉落概率', (row) => row.dropProb / 100, '%'), isShown: hasDrops },
    gain('打工位置', (row) => row.heroWorkNum),
    gain('打工时间', (row) => row.workTime, '小时'),
  ].filter(({ isShown }) => isShown);
}
