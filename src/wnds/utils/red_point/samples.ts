/*
 * Registers two samples that show locked entry buttons and badges in one small window. Opening it
 * loads the prefab; the hook for the loaded nodes then logs two features with 0, locks their
 * buttons and attaches coin badges to three nodes. The second sample opens the same window and
 * gives it a close callback, which opens the new-feature window on the node `open`.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../../data/MyServer';
import { sample } from '../../../samples';
import { E_BIZVenueType, E_GameFeature, E_RedPointType, E_ResId } from '../../../shared/enums';
import { FeatureUnLockUtils } from '../FeatureUnLockUtils';
import { RedPointUtils } from '../RedPointUtils';
import { WndUnlockFeature } from '../WndUnlockFeature';

class WndEntries extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('samples/entries');
  }

  override initPrefabUI(): void {
    for (const feature of [E_GameFeature.Guild, E_GameFeature.CustomerActivity]) MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(feature, 0);
    FeatureUnLockUtils.lockFeatureBtnInMain(this.need('locked'), E_GameFeature.Guild);
    FeatureUnLockUtils.lockFeatureBtnInMain(this.need('popularity'), E_GameFeature.CustomerActivity);
    // The reachedRes rule compares with >=, so a player with a single coin already lights these
    // badges.
    const rich = { resId: E_ResId.Coin, needNum: 1, venueId: E_BIZVenueType.Bathroom };
    for (const name of ['open', 'waiting']) RedPointUtils.setRedPoint(this.need(name), [[E_RedPointType.reachedRes, rich]]);
    RedPointUtils.setRedPoint(this.need('bubble'), [[E_RedPointType.reachedRes, rich]], 0, 1, 30, 60, true);
  }
}

sample('entries/locks and badges', () => WndEntries.open());
sample('entries/new feature', () => {
  const entries = WndEntries.open();
  entries.openSuccessCloseCb = { close: () => WndUnlockFeature.open(entries.need('open'), '', () => {}) };
});
