/** Rounds of meeting a star. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDMeetingStar } from '../../data/excel';
import type { Player } from '../../data/struct';

export class SDSocialActivity {
  /** A round is shown while it lasts, and after it to those who can take the reward for having joined. */
  static isValid({ meetingStarMgr }: Player, joinId: string, startTime: number, configId: number): boolean {
    const { durationTime = 0, handleTime = 0 } = CDMeetingStar.getData(configId) ?? {};
    const now = ITimer.getServerTime();
    if (now <= startTime + durationTime * E_Timer.Minute) return true;
    const joined = meetingStarMgr.getJoinInfo(joinId);
    return !!joined && now >= joined.joinTime + handleTime * E_Timer.Minute;
  }
}
