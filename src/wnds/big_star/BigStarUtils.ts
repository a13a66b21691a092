// Meetings with stars: those that the server has announced, which the device remembers, and those that the player has joined.
import { IAsync } from '../../api/event/IAsync';
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDMeetingStar } from '../../data/excel';
import type { MeetingStarJoin, Player } from '../../data/struct';
import { E_AsyncEvent } from '../../shared/enums';
import { readPairs, writePairs } from '../utils/storedPairs';

export interface AnnouncedMeeting {
  readonly id: string;
  readonly configId: number;
  /** When the announcement came, by the server's clock. */
  readonly createTime: number;
}

const STORED = 'Meeting_Big_Star_';

const isOver = (configId: number, since: number): boolean =>
  since + (CDMeetingStar.getData(configId)?.durationTime ?? -Infinity) * E_Timer.Minute < ITimer.getServerTime();

export class BigStarUtils {
  static readonly meetingMap = new HashMap<string, AnnouncedMeeting>();
  /** The announcement that waits until the player is in the campaign. */
  static waitOpenInfo: AnnouncedMeeting | null = null;

  static init(): void {
    BigStarUtils.destroy();
    for (const [id, entry] of readPairs(STORED)) {
      const { configId = 0, createTime = 0 } = (entry ?? {}) as Partial<AnnouncedMeeting>;
      if (typeof id === 'string') BigStarUtils.meetingMap.put(id, { id, configId: Number(configId), createTime: Number(createTime) });
    }
  }

  static destroy(): void {
    BigStarUtils.meetingMap.clear();
    BigStarUtils.waitOpenInfo = null;
  }

  static saveMeetingBigStar(id: string, configId: number, time: number): void {
    BigStarUtils.meetingMap.put(id, { id, configId, createTime: time });
    BigStarUtils.save();
    IAsync.dispatch(E_AsyncEvent.ActivateMeetingStar);
  }

  static setWaitOpenList(id: string, configId: number, time: number): void {
    BigStarUtils.waitOpenInfo = { id, configId, createTime: time };
  }

  static clearMeetingBigStar(id: string): void {
    if (BigStarUtils.meetingMap.remove(id)) BigStarUtils.save();
  }

  private static save(): void {
    writePairs(STORED, BigStarUtils.meetingMap, true);
  }

  /** What the player has joined, until he has his reward and the meeting is over. */
  static getInTimeList({ meetingStarMgr }: Player): MeetingStarJoin[] {
    return meetingStarMgr.getJoinInfoValues().filter(({ configId, startTime, recvTime }) => !recvTime || !isOver(configId, startTime));
  }

  /** Announced meetings that still go on; the others are forgotten. Screens ask every second. */
  static getInTimeShowList(): AnnouncedMeeting[] {
    const { meetingMap } = BigStarUtils;
    const over = meetingMap.getValues().filter(({ configId, createTime }) => isOver(configId, createTime));
    for (const { id } of over) meetingMap.remove(id);
    if (over.length) BigStarUtils.save();
    return [...meetingMap.getValues()];
  }

  /** The hero is with a star, and the player has not taken the reward yet. */
  static isSendAnotherStar(player: Player, heroId: number): boolean {
    return BigStarUtils.getInTimeList(player).some((join) => !join.recvTime && join.getHeroValues().includes(heroId));
  }
}
