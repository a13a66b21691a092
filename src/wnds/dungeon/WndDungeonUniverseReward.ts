// What whole floors of the tower bring, once for all time.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDExerciseReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ChallengeMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { claimState } from '../kit/claims';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { GameIconUtils } from '../utils/GameIconUtils';

const record = (): ChallengeMgr => MyServer.sdPlayer.battleMgr.challengeMgr;
/**
 * The log gives a number, and anything above 0 means the reward was taken.
 */
const isTaken = ({ id }: CDExerciseReward): boolean => record().getAchieveRewardLog(id) > 0;
/**
 * Strictly below: with the record at level 5, floor 4 counts and floor 5 does not.
 */
const isBelow = ({ chapterId }: CDExerciseReward): boolean => chapterId < record().level;

export class WndDungeonUniverseReward extends PrefabUIWnd {
  /**
   * Puts untaken rewards before taken ones, then floors already climbed past before the others,
   * then lower ids first; each step decides only when the one before gives 0. At level 5, with
   * floor 3 taken and floors 4 and 6 untaken, the order is 4, 6, 3.
   */
  static sortList(a: CDExerciseReward, b: CDExerciseReward): number {
    return Number(isTaken(a)) - Number(isTaken(b)) || Number(isBelow(b)) - Number(isBelow(a)) || a.id - b.id;
  }

  override init(): void {
    this.loadUIPrefab('ui/dungeon/dungeon_universe_reward');
  }

  override initPrefabUI(): void {
    closable(this);
    const all = CDExerciseReward.dataMap.getValues();
    // The banner advertises the first reward row that holds a hero. itemType and rewardItem run in
    // parallel, so if the hero type is at index 1, its id is rewardItem[1]. Without such a row the
    // tip names floor 1 and the hero is null.
    const withHero = all.find(({ itemType }) => itemType.includes(E_RewardType.Hero));
    const hero = withHero?.rewardItem[withHero.itemType.indexOf(E_RewardType.Hero)];
    fill(this.need('top_banner'), {
      tip: `通过第${withHero?.chapterId ?? 1}层 直接领取`,
      hero: hero ? GameIconUtils.getHeroIcon(hero) : null,
    });
    // The list is sorted again whenever ChallengeMgr changes, so a reward just taken sinks to the
    // end. toSorted returns a new array and leaves all in its order.
    rows(this.need('reward_box'), 'scroll_view_root', 'task_item', () => all.toSorted(WndDungeonUniverseReward.sortList), showFloor, {
      on: [ChallengeMgr],
      cellDy: 15,
      paddingTop: 10,
    });
  }
}

/**
 * One state decides which of the three nodes is shown: the button when ready, btn_not when locked,
 * complete when taken.
 */
function showFloor(cell: SceneNode, row: CDExerciseReward): void {
  const { id, chapterId, itemType, rewardItem, rewardNum } = row;
  const state = claimState(SDBattleLevel.isPassChallengeLevel(MyServer.sdPlayer, chapterId), isTaken(row));
  fill(cell, {
    desc: `通过第${chapterId}层`,
    btn_receive: [state === 'ready', () => claim('battle/challenge/RecvChallengeAchieveReward', { achieveId: id })],
    btn_not: state === 'locked',
    complete: state === 'taken',
  });
  // itemType goes along as well, because these rewards can be heroes and not just resources.
  showRewards(NodeUtils.need(cell, 'reward_layout'), rewardsOf(rewardItem, rewardNum, itemType), { scale: 0.8 });
}
