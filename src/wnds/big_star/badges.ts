// Badges of meetings with stars.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDMeetingStar } from '../../data/excel';
import { E_GameFeature, E_RedPointType as K } from '../../shared/enums';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { BigStarUtils } from './BigStarUtils';

// Adds two badge rules, each made of a function that lists ids and one that tests a single id
// against the server's time. The first goes through the meetings in the shared map while the
// feature is unlocked, the second through the player's own joins. Joining takes a meeting out of
// the first rule, and its join is then what the second one tests.
addRedPointRules({
  [K.MeetingStarCanSend]: oneOrAny(
    (player) => (FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.MeetingStar) ? BigStarUtils.meetingMap.getKeys() : []),
    ({ meetingStarMgr }, id) => {
      const meeting = BigStarUtils.meetingMap.get(id);
      // Without a row the duration is 0, so the meeting counts as over from its createTime on.
      const lasts = CDMeetingStar.getData(meeting?.configId)?.durationTime ?? 0;
      if (!meeting || meetingStarMgr.joinCount >= CommonConstant.MeetingStarJoinLimit) return false;
      return ITimer.getServerTime() < meeting.createTime + lasts * E_Timer.Minute && !meetingStarMgr.getJoinInfo(id);
    },
  ),
  [K.MeetingStarCanReceive]: oneOrAny(
    ({ meetingStarMgr }) => meetingStarMgr.getJoinInfoKeys(),
    ({ meetingStarMgr }, id) => {
      const joined = meetingStarMgr.getJoinInfo(id);
      const takes = CDMeetingStar.getData(joined?.configId)?.handleTime;
      // Only undefined is refused here: a handleTime of 0 is valid and makes the reward due at
      // joinTime itself.
      if (!joined || takes === undefined || joined.recvTime > 0) return false;
      return ITimer.getServerTime() >= joined.joinTime + takes * E_Timer.Minute;
    },
  ),
});
