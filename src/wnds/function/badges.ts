// Badges of features to come.
import { E_RedPointType as K } from '../../shared/enums';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules } from '../utils/red_point/rules';

addRedPointRules({
  [K.FunctionPreviewCanReceive](player) {
    // Looks at the one feature that the preview window also scrolls to, and accepts either of the
    // two tests by which that window's rows count as open.
    const next = FeatureUnLockUtils.getShowFunctionPreview(player);
    if (!next) return false;
    return SDFeature.isOpen(player, next.id) || FeatureUnLockUtils.isFeatureUnlock(player, next.id);
  },
});
