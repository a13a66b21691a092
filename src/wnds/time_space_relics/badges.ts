// Badges of relics.
import { E_RedPointType as K } from '../../shared/enums';
import { SDTimeSpaceRelics } from '../../shared/server_data/SDTimeSpaceRelics';
import { addRedPointRules } from '../utils/red_point/rules';

// One log is enough to light the badge. It must have started, its reward must not have been taken,
// and its time left must be 0 or less.
addRedPointRules({
  [K.TimeSpaceRelicsCanRecvReward]: (player) =>
    player.battleMgr.timeSpaceRelics
      .getChannelLogValues()
      .some(
        ({ level, afkStartTime, recvRewardTime }) =>
          afkStartTime > 0 && recvRewardTime <= 0 && SDTimeSpaceRelics.getAFKLeftTime(player, level) <= 0,
      ),
});
