// The big features in the order in which they open, each with a present for whoever gets there.
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GuideMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { CEUnlockFeature } from '../../shared/excel_extend/common';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { claimState, showClaim } from '../kit/claims';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';

/**
 * Takes its rows from `featurePreview` and lets each one show whether its feature is locked, ready
 * to claim or taken.
 */
export class WndFunctionPreview extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/function/function_preview');
  }

  override initPrefabUI(): void {
    closable(this);
    const features = CEUnlockFeature.featurePreview.getValues();
    rows(this, 'scroll_view_root', 'feature_item', () => features, showFeature, { on: [GuideMgr], cellDy: 10 });
    const next = FeatureUnLockUtils.getShowFunctionPreview(MyServer.sdPlayer);
    // `indexOf` compares by identity, so `next` has to be the very object that stands in
    // `features`; a copy with the same id would give -1.
    if (next) ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), features.indexOf(next));
  }
}

function showFeature(cell: SceneNode, row: CDUnlockFeature): void {
  const { id, feature, text, rank } = row;
  const player = MyServer.sdPlayer;
  // Either test is enough to count the feature as open.
  const isOpen = FeatureUnLockUtils.isFeatureUnlock(player, id) || SDFeature.isOpen(player, id);
  // A reward log above 0 means that the present has been taken.
  const state = claimState(isOpen, player.guideMgr.getFeatureUnlockRewardLog(id) > 0);
  showClaim(cell, state);
  // An open feature shows its own text. A locked one shows the unlock tip, and since `||` passes
  // over an empty string too, a blank tip gives way to `title2` and then to `title`. The claim
  // request goes with the state 'ready'.
  fill(cell, {
    rank,
    feature_name: feature,
    feature_text: isOpen ? text : FeatureUnLockUtils.getUnlockTipString(player, id) || row.title2 || row.title,
    btn_receive: [state === 'ready', () => claim('guide/RecvFeatureReward', { featureId: id })],
  });
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(row), { scale: 0.6 });
}
