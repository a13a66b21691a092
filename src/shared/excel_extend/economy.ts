/** Views of items, weighted rewards and offers for what runs short. */
import { MathUtils } from '../../api/math/MathUtils';
import { HashMap } from '../../api/struct/HashMap';
import { CDItemType, CDResourceNotEnough, CDRewardWeightGroup } from '../../data/excel';
import { extension, rowBy, rowsBy } from './grouping';

/**
 * Files table rows under the ids they are looked up by. Two classes only declare views, which
 * their inherited init fills; the reward class fills its map in an init of its own. Until init has
 * run, the maps are empty and lookups find nothing.
 */
export class CEItemType extends extension({
  needStatistics: rowBy(CDItemType, ['id'], { where: (row) => row.needStatistics !== 0 }),
  itemTypeMap: rowBy(CDItemType, ['type', 'id'], { where: (row) => row.type > 0 }),
  /** Resource → items that turn into it. */
  canGetResItemId: rowsBy(CDItemType, [(row) => row.param[0]], { where: (row) => row.type > 0 && row.param.length > 1 }),
}) {}

/**
 * Both lists run in step: the weight at an index belongs to the row at that index.
 */
interface WeightGroup {
  readonly rewardArr: CDRewardWeightGroup[];
  readonly weight: number[];
}

export class CERewardWeightGroup {
  static readonly rewardGroup = new HashMap<number, WeightGroup>();

  /**
   * Must run only once, as a second run would append every row again.
   */
  static init(): void {
    for (const row of CDRewardWeightGroup.dataMap.getValues()) {
      // Rows of weight 0 are missing from getGroupReward too, and a group of nothing else gets no
      // entry.
      if (row.weight === 0) continue;
      let group = CERewardWeightGroup.rewardGroup.get(row.gropId);
      if (!group) CERewardWeightGroup.rewardGroup.put(row.gropId, (group = { rewardArr: [], weight: [] }));
      group.rewardArr.push(row);
      group.weight.push(row.weight);
    }
  }

  static getRandomReward(groupId: number): CDRewardWeightGroup | null {
    const group = CERewardWeightGroup.rewardGroup.get(groupId);
    return group && MathUtils.getRandomKeyByWeight(group.rewardArr, group.weight);
  }

  /** All that the groups can give, the last group first. */
  static getGroupReward(groupIds: readonly number[]): CDRewardWeightGroup[] {
    // The reversal works on a copy, so the caller's list keeps its order; unknown groups add
    // nothing.
    return groupIds.toReversed().flatMap((id) => CERewardWeightGroup.rewardGroup.get(id)?.rewardArr ?? []);
  }
}

export class CEResourceNotEnough extends extension({
  /** Resource → place → offer. */
  resNotEnoughGoods: rowBy(CDResourceNotEnough, ['resId', 'sort']),
}) {}
