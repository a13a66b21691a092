import type { CDChiefPower } from '../../data/excel';

const percent = (rate: number): string => `${rate / 100}%`;

/** What a level of the starting team gives, by name. */
export const CHIEF_POWER: readonly (readonly [name: string, value: (row: CDChiefPower) => number | string])[] = [
  ['生命值', (row) => row.blood],
  ['攻击力', (row) => row.att],
  ['暴击率', (row) => percent(row.crit)],
  ['暴击伤害', (row) => percent(row.critDamage)],
];
