/** Rewards as the tables hold them, in parallel lists, written entry by entry: `rewards([E_ResId.Diamond, 50], [1012, 1, E_RewardType.Hero])`. */
import { E_RewardType } from '../../src/shared/enums';

export type Reward = readonly [id: number, count: number, kind?: E_RewardType];

/** Resources in a row: `items(E_ResId.Diamond, 50, E_ResId.Coin, 1000)`. */
export const items = (...list: number[]): Reward[] => list.flatMap((id, i) => (i % 2 ? [] : [[id, list[i + 1]] as const]));

/** The lists under the names of any columns. */
export function rewardsAs<K extends string, I extends string, C extends string>(
  kind: K,
  id: I,
  count: C,
  entries: readonly Reward[],
): Record<K | I | C, number[]> {
  return {
    [kind]: entries.map((one) => one[2] ?? E_RewardType.Res),
    [id]: entries.map((one) => one[0]),
    [count]: entries.map((one) => one[1]),
  } as Record<K | I | C, number[]>;
}

export const rewards = (...entries: Reward[]) => rewardsAs('rewardType', 'rewardItem', 'rewardNum', entries);

export function resources(...entries: (readonly [id: number, amount: number])[]): Record<'rewardItem' | 'rewardNum', number[]> {
  return { rewardItem: entries.map(([id]) => id), rewardNum: entries.map(([, amount]) => amount) };
}

/** What the exporter is told about these columns. */
export const REWARDS = ['rewardType', 'rewardItem', 'rewardNum'] as const;
export const RESOURCES = [null, 'rewardItem', 'rewardNum'] as const;
