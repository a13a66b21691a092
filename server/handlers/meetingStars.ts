/*
 * Lets the player send heroes to a meeting and pays him once they have been there long enough. The
 * meetings live in a store of their own, while the player's record keeps his joins, his
 * advertisement times and a daily count. MeetingStarJoin checks the heroes and writes the join,
 * and its joinTime starts the wait that MeetingStarRecvReward checks. Until recvTime is set, the
 * heroes of a join can't go to another meeting.
 */
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDMeetingStar } from '../../src/data/excel';
import { MeetingStarJoin, type Player } from '../../src/data/struct';
import { E_MsgCode, E_ResId, E_RewardType } from '../../src/shared/enums';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { eachDay } from '../days';
import { grant, grantPrize } from '../goods';
import { hasMet, type Meeting, meetings } from '../meetings';
import { summaryOf } from '../others';
import { serve } from '../serve';

const CAMP = 1;
const { Success, DataNotFound, ParamError, ConditionNotMet, AlreadyDone, AlreadyReceived, TimeOver, TimeNotReached, CountFull } = E_MsgCode;

/** What was taken so long ago is forgotten, or the record would grow for ever. */
const KNOWN_FOR = E_Timer.Week;
eachDay(({ meetingStarMgr }, now) => {
  meetingStarMgr.joinCount = 0;
  // A time of 0 means not taken yet and is never old, so a join with an unclaimed reward stays
  // however long it waits.
  const isOld = (time: number): boolean => time > 0 && time < now - KNOWN_FOR;
  for (const { id } of meetingStarMgr.getJoinInfoValues().filter(({ recvTime }) => isOld(recvTime)))
    meetingStarMgr.removeJoinInfo(id, true);
  for (const id of meetingStarMgr.getAdTimeKeys().filter((one) => isOld(meetingStarMgr.getAdTime(one)))) meetingStarMgr.removeAdTime(id);
});

serve('meeting_star/MeetingStarGetInfo', (player, { id }) => {
  const info = meetings.get(id) ?? recall(player, id);
  return info ? { info } : DataNotFound;
});

/** A meeting from before the server's start is known by those who have joined it. */
function recall(player: Player, id: string): Meeting | null {
  const join = player.meetingStarMgr.getJoinInfo(id);
  if (!join) return null;
  // The join doesn't hold the conditions, so they are made up again from the camps of the heroes
  // sent, one for each.
  const campOf = (heroId: number): number => player.heroMgr.getHero(heroId)?.basicConfig?.camp ?? CAMP;
  return {
    configId: join.configId,
    createTime: join.startTime,
    discoverer: summaryOf(player),
    joinPlayerArr: [],
    conditionArr: join.getHeroValues().map((heroId) => ({ type: CAMP, value: campOf(heroId) })),
  };
}

serve('meeting_star/MeetingStarJoin', (player, { id, heroIdArr }) => {
  const { meetingStarMgr, heroMgr } = player;
  const meeting = meetings.get(id);
  const row = CDMeetingStar.getData(meeting?.configId);
  const now = ITimer.getServerTime();
  if (!meeting || !row) return DataNotFound;
  if (meetingStarMgr.getJoinInfo(id)) return AlreadyDone;
  if (meetingStarMgr.joinCount >= CommonConstant.MeetingStarJoinLimit) return CountFull;
  if (now > meeting.createTime + row.durationTime * E_Timer.Minute) return TimeOver;
  if (heroIdArr.length !== meeting.conditionArr.length || new Set(heroIdArr).size < heroIdArr.length) return ParamError;
  // Heroes of joins not yet rewarded are taken; claiming the reward frees them.
  const busy = meetingStarMgr.getJoinInfoValues().flatMap((join) => (join.recvTime ? [] : join.getHeroValues()));
  // Conditions and heroes are matched by seat. A camp has to be equal, while for another type the
  // value is the least star level: with 5, a hero of 6 passes and one of 4 doesn't.
  const isSuited = meeting.conditionArr.every(({ type, value }, seat) => {
    const hero = heroMgr.getHero(heroIdArr[seat]);
    return !!hero && !busy.includes(hero.configId) && (type === CAMP ? hero.basicConfig?.camp === value : hero.starLevel >= value);
  });
  if (!isSuited) return ConditionNotMet;
  // Turns the list into heroes by seat: [12, 7] becomes { 0: 12, 1: 7 }.
  const hero = Object.fromEntries(heroIdArr.entries());
  const join = { id, configId: meeting.configId, startTime: meeting.createTime, joinTime: now, hero };
  meetingStarMgr.putJoinInfo(id, MeetingStarJoin.create(join));
  meetingStarMgr.joinCount++;
  meeting.joinPlayerArr.push(summaryOf(player));
  return Success;
});

serve('meeting_star/MeetingStarAdvertise', (player, { id }) => {
  const row = CDMeetingStar.getData(meetings.get(id)?.configId);
  if (!row || !hasMet(player, id)) return DataNotFound;
  if (player.meetingStarMgr.getAdTime(id)) return AlreadyReceived;
  player.meetingStarMgr.putAdTime(id, ITimer.getServerTime());
  return grant(player, [E_RewardType.Res], [E_ResId.Diamond], [row.advertisingRevenue]);
});

serve('meeting_star/MeetingStarRecvReward', (player, { id }) => {
  const join = player.meetingStarMgr.getJoinInfo(id);
  const row = CDMeetingStar.getData(join?.configId);
  const now = ITimer.getServerTime();
  if (!join || !row) return DataNotFound;
  if (join.recvTime) return AlreadyReceived;
  // Counted from the player's own joining, not from the start of the meeting.
  if (now < join.joinTime + row.handleTime * E_Timer.Minute) return TimeNotReached;
  join.recvTime = now;
  return grantPrize(player, row);
});
