// Badges of rankings.
import { E_RedPointType as K } from '../../shared/enums';
import { CERankSuccessReward } from '../../shared/excel_extend/arena';
import { RedPointUtils } from '../utils/RedPointUtils';
import { addRedPointRules } from '../utils/red_point/rules';

addRedPointRules({
  // A null ranking accepts an id of any ranking; otherwise the id must be among that ranking's
  // rewards. Either way one reached but untaken reward is enough.
  [K.RankRewardCanReceive]({ rankMgr }, ranking) {
    const rewards = CERankSuccessReward.rankSuccessMap.get(ranking);
    const isOpen = (id: number): boolean => (ranking === null || !!rewards?.get(id)) && rankMgr.getRecvAchieveLog(id) <= 0;
    return RedPointUtils.unAchieveRankIdArr.some(isOpen);
  },
});
