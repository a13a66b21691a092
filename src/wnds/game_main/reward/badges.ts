// Badges of time online.
import { CDOnlineReward } from '../../../data/excel';
import { E_RedPointType as K } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { addRedPointRules } from '../../utils/red_point/rules';

addRedPointRules({
  [K.OnlineRewardCanReceive](player) {
    const minutes = SDPlayer.getTodayOnlineTime(player);
    const rows = CDOnlineReward.dataMap.getValues();
    // One tier reached and not yet claimed is enough. Extras that are still open don't count here.
    // `onlineTime` is in minutes, like the value it is compared with.
    return rows.some(({ id, onlineTime }) => onlineTime <= minutes && player.activityMgr.getRecvOnlineRewardLog(id) <= 0);
  },
});
