// Features open as soon as their conditions are met; a few wait until the client asks for them.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDUnlockFeature } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_GameFeatureUnlockType, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { SDFeature } from '../../src/shared/server_data/SDFeature';
import { SDServer } from '../../src/shared/server_data/SDServer';
import { grantItems, grantPrize } from '../goods';
import { serve } from '../serve';

/** What a feature brings when it opens. */
export const whenOpened: { [feature: number]: (player: Player) => unknown } = {};

/**
 * This can run as often as needed, since a feature with an entry in the log is passed over and its
 * callback does not run again. Rows marked unLockByClient are left to the request below.
 */
export function openFeatures(player: Player): void {
  const { guideMgr } = player;
  for (const row of CDUnlockFeature.dataMap.getValues())
    if (!row.unLockByClient && !guideMgr.getFeatureUnlockLog(row.id) && SDFeature.isReached(player, row)) {
      // The log is written before the callback. Code that asks for it, as bringFirstCase in the
      // events does, would otherwise still find the feature closed.
      guideMgr.putFeatureUnlockLog(row.id, ITimer.getServerTime());
      whenOpened[row.id]?.(player);
    }
}

serve('guide/UnlockFeature', (player, { featureId }) => {
  const row = CDUnlockFeature.getData(featureId);
  // Features that open by themselves are refused here, just like unknown ids.
  if (!row?.unLockByClient) return E_MsgCode.ParamError;
  if (SDServer.getServerOpenDays(player) < SDFeature.getParameter(row, E_GameFeatureUnlockType.ServerOpenTime))
    return E_MsgCode.ConditionNotMet;
  // Asking again succeeds but keeps the time of the first opening.
  if (!player.guideMgr.getFeatureUnlockLog(featureId)) player.guideMgr.putFeatureUnlockLog(featureId, ITimer.getServerTime());
  return E_MsgCode.Success;
});

serve('guide/RecvFeatureReward', (player, { featureId }) => {
  const { guideMgr } = player;
  const row = CDUnlockFeature.getData(featureId);
  // A row without a rank has no reward to give.
  if (!row?.rank) return E_MsgCode.ParamError;
  if (!SDFeature.isOpen(player, featureId)) return E_MsgCode.FeatureLocked;
  if (guideMgr.getFeatureUnlockRewardLog(featureId)) return E_MsgCode.AlreadyReceived;
  // The entry is made before the reward is granted, and a second request is stopped by it.
  guideMgr.putFeatureUnlockRewardLog(featureId, ITimer.getServerTime());
  return grantPrize(player, row);
});

/** For whoever reads the game's guide. */
serve('guide/RecvTipsReward', (player) => {
  if (player.guideMgr.isRecvTipsReward) return E_MsgCode.AlreadyReceived;
  player.guideMgr.isRecvTipsReward = true;
  return grantItems(player, [E_ResId.Diamond], [100]);
});
