// Rewards for passed boss levels: how far each is, and how it is claimed.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { CDChapterPassReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type ClaimState, claimState } from '../kit/claims';
import { claim } from '../kit/requests';

/**
 * Turns two chapter logs into a claim state: one says whether the level was passed, the other
 * whether its reward was taken. `claimLevel` works on that state.
 */
export function stateOf({ passKey, getRewardKey }: CDChapterPassReward): ClaimState {
  const { chapter } = MyServer.sdPlayer;
  return claimState(chapter.getPassLog(passKey) > 0, chapter.getRecvProcessRewardLog(getRewardKey) > 0);
}

/**
 * The state is read anew at each call, so a locked or taken reward ends in a tip and no request is
 * sent.
 */
export function claimLevel(row: CDChapterPassReward): void {
  const state = stateOf(row);
  if (state === 'locked') SuspendTip.add('通过后才可以领取哦');
  else if (state === 'taken') SuspendTip.add('不能重复领取哦');
  else claim('battle/RecvBattleProcessReward', { isOneClickClaim: false, chapterId: row.chapterId, bossLevel: row.bossLevel });
}
