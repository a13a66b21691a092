/** Turns rewards as the tables list them into what is shown: bags opened, equal entries summed, in display order. */
import { HashMap } from '../../api/struct/HashMap';
import { SortUtils } from '../../api/utils/SortUtils';
import { CDFreeSelect, CDGiftBag, CDItemType } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_RewardType } from '../enums';
import { SDRes } from './SDRes';

/** Parallel lists. */
export interface ResolvedReward {
  rewardType: number[];
  rewardItem: number[];
  rewardNum: number[];
}

/**
 * Item id → amount, within one kind. The outer maps go from kind to these, so the same id under
 * two kinds stays apart.
 */
type Counts = HashMap<number, number>;

/** The lists are long-lived and reused: these run for every reward that a screen shows. */
export class GoodsUtils {
  /** Kinds in the order in which they are shown; those that are missing here come first. */
  static readonly REWARD_TYPE_IDX: readonly number[] = [
    E_RewardType.Hero,
    E_RewardType.Weapon,
    E_RewardType.Res,
    E_RewardType.PlayerSkin,
    E_RewardType.Title,
    E_RewardType.UnlockCustomer,
    E_RewardType.AvatarFrame,
    E_RewardType.HeroEquipment,
    E_RewardType.SelectGiftPackage,
    E_RewardType.Gift,
    E_RewardType.RecruitmentCustomer,
  ];
  /**
   * Used as stacks: a map is popped for use and pushed back empty, or made anew when the pool has
   * none.
   */
  private static readonly resolvingTypeMapPool: HashMap<number, Counts>[] = [];
  private static readonly resolvingItemMapPool: Counts[] = [];
  /**
   * Working space of `sortRewardOrder` and `compare`. The three lists below are never shortened,
   * so just their first `kinds.length` entries belong to the current sort.
   */
  static readonly REWARD_IDX_LIST: number[] = [];
  static readonly REWARD_TYPE_LIST: number[] = [];
  static readonly REWARD_ID_LIST: number[] = [];
  static readonly REWARD_NUM_LIST: number[] = [];

  /** What `output` holds already is summed up with the new entries. */
  static resolving(
    kinds: readonly number[],
    ids: readonly number[],
    counts: readonly number[],
    player: Player,
    output: ResolvedReward = { rewardType: [], rewardItem: [], rewardNum: [] },
    sort = true,
  ): ResolvedReward {
    const found = GoodsUtils.resolvingTypeMapPool.pop() ?? new HashMap<number, Counts>();
    const { rewardType, rewardItem, rewardNum } = output;
    // Goes straight to `add`, so a bag that `output` already holds stays a bag. With 5 of an item
    // here and 3 new ones, one entry of 8 results.
    for (let i = rewardType.length - 1; i >= 0; i--) GoodsUtils.add(found, rewardType[i], rewardItem[i], rewardNum[i]);
    // Emptied in place, so the caller's lists stay the same objects. The input lists must not be
    // those of `output`, or `open` would find them empty.
    rewardType.length = rewardItem.length = rewardNum.length = 0;
    GoodsUtils.open(found, kinds, ids, counts);

    for (let i = 0; i < found.size(); i++) {
      const items = found.getValues()[i];
      // Has to run before the copying below, so that what it changes in the map reaches the
      // output.
      SDRes.transTimeResToNumAutoUse(player, items);
      for (let j = 0; j < items.size(); j++) {
        rewardType.push(found.getKeys()[i]);
        rewardItem.push(items.getKeys()[j]);
        rewardNum.push(items.getValues()[j]);
      }
      // `add` takes maps from the pool without clearing them; amounts left inside would turn up in
      // a later reward.
      items.clear();
      GoodsUtils.resolvingItemMapPool.push(items);
    }
    // Its inner maps are back in their pool by now; keeping them here as well would let two
    // rewards write to one map.
    found.clear();
    GoodsUtils.resolvingTypeMapPool.push(found);
    if (sort) GoodsUtils.sortRewardOrder(rewardType, rewardItem, rewardNum);
    return output;
  }

  /** By kind, resources by the order that their rows give, then by id. */
  static sortRewardOrder(kinds: number[], ids: number[], counts: number[]): void {
    const { REWARD_IDX_LIST, REWARD_TYPE_LIST, REWARD_ID_LIST, REWARD_NUM_LIST } = GoodsUtils;
    // The whole list gets sorted, so indices from a longer earlier call must go.
    REWARD_IDX_LIST.length = 0;
    for (let i = 0; i < kinds.length; i++) {
      REWARD_IDX_LIST.push(i);
      REWARD_TYPE_LIST[i] = kinds[i];
      REWARD_ID_LIST[i] = ids[i];
      REWARD_NUM_LIST[i] = counts[i];
    }
    SortUtils.quickSort(REWARD_IDX_LIST, GoodsUtils.compare);
    for (let i = 0; i < kinds.length; i++) {
      // For kinds [Res, Hero] the sorted indices are [1, 0], so place 0 takes entry 1. Reading
      // from the copies matters, as place 0 is overwritten before entry 0 is read.
      const from = REWARD_IDX_LIST[i];
      kinds[i] = REWARD_TYPE_LIST[from];
      ids[i] = REWARD_ID_LIST[from];
      counts[i] = REWARD_NUM_LIST[from];
    }
  }

  private static compare(a: number, b: number): number {
    const { REWARD_TYPE_IDX, REWARD_TYPE_LIST, REWARD_ID_LIST } = GoodsUtils;
    const kind = REWARD_TYPE_LIST[a];
    // A kind that is not listed gives -1 and so precedes Hero at 0. Two different unlisted kinds
    // tie and are ordered by id.
    const byKind = REWARD_TYPE_IDX.indexOf(kind) - REWARD_TYPE_IDX.indexOf(REWARD_TYPE_LIST[b]);
    if (byKind) return byKind;
    // Res is listed, so a tie with it means that `b` is Res too and its id belongs to the same
    // table.
    const rowA = kind === E_RewardType.Res ? CDItemType.getData(REWARD_ID_LIST[a]) : null;
    const rowB = rowA && CDItemType.getData(REWARD_ID_LIST[b]);
    // A missing row or equal `giftSort` falls through to the id, then to the original place, so no
    // two entries compare as equal.
    return (rowB && rowA.giftSort - rowB.giftSort) || REWARD_ID_LIST[a] - REWARD_ID_LIST[b] || a - b;
  }

  /** A bag counts once, however many of it there are. */
  private static open(into: HashMap<number, Counts>, kinds: readonly number[], ids: readonly number[], counts: readonly number[]): void {
    for (let i = 0; i < kinds.length; i++) {
      const isBag = kinds[i] === E_RewardType.Gift || kinds[i] === E_RewardType.SelectGiftPackage;
      const bag = isBag && (kinds[i] === E_RewardType.Gift ? CDGiftBag : CDFreeSelect).getData(ids[i]);
      // Bags inside bags are opened by the same call, so the tables must not let a bag contain
      // itself. A bag without a row adds nothing, since the other branch refuses bags.
      if (bag) GoodsUtils.open(into, bag.itemType, bag.rewardItem, bag.rewardNum);
      else if (!isBag) GoodsUtils.add(into, kinds[i], ids[i], counts[i]);
    }
  }

  private static add(into: HashMap<number, Counts>, kind: number, id: number, count: number): void {
    let items = into.get(kind);
    if (!items) into.put(kind, (items = GoodsUtils.resolvingItemMapPool.pop() ?? new HashMap()));
    HashMap.addV(items, id, count);
  }
}
