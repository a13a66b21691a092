/*
 * Checks the rules that depend on the clock: opening windows, the change of days and weeks, card
 * pools, meetings, automatic battles, and the round of dates and weather. Moments are written
 * relative to NOW, and setTime moves the clock where a case needs a later one. Several cases sit
 * exactly on a limit and one step past it, because windows differ in whether their last moment
 * still belongs to them.
 */
import { expect, test } from 'vitest';
import { CDDate, CDDrawBasic, CDMeetingStar, CDTimeSpaceBasic, CDWeather } from '../../../src/data/excel';
import { LuckDrawInfo, MeetingStarJoin, TimeSpaceRelicsChangeLog, Vip } from '../../../src/data/struct';
import { setRandomSource } from '../../../src/engine';
import { E_CardPoolType, E_VipType } from '../../../src/shared/enums';
import { SDEnv } from '../../../src/shared/server_data/SDEnv';
import { SDGuild } from '../../../src/shared/server_data/SDGuild';
import { SDLuckDraw } from '../../../src/shared/server_data/SDLuckDraw';
import { SDServer } from '../../../src/shared/server_data/SDServer';
import { SDSocialActivity } from '../../../src/shared/server_data/SDSocialActivity';
import { SDTime } from '../../../src/shared/server_data/SDTime';
import { SDTimeSpaceRelics } from '../../../src/shared/server_data/SDTimeSpaceRelics';
import { DAY, fixturePlayer, HOUR, MINUTE, NOW, setTime } from '../../support/player';
import { setRows } from '../../support/tables';

/**
 * NOW is noon in UTC+8, so this is the start of the same day there.
 */
const MIDNIGHT = NOW - 12 * HOUR;

// A rule holds the kind of beginning, the minutes until it opens and the minutes it lasts, with -1
// for no end. The server opened 20 days before NOW, so 21 × 1440 minutes lead to NOW + DAY. The
// end does not belong to the window: 9 days from NOW - 9 * DAY end at NOW and are over, and one
// minute more is still open. An unknown kind begins at 0 and is not valid.
test.each([
  ['no rule', null, 0, 0, false],
  ['too short a rule', [1, 0], 0, 0, false],
  ['from an hour after the opening of the server, for ever', [1, 60, -1], NOW - 20 * DAY + HOUR, -1, true],
  ['not begun yet', [1, 21 * 1440, -1], NOW + DAY, -1, false],
  ['closes where it opens', [2, 0, 0], NOW - 9 * DAY, NOW - 9 * DAY, false],
  ['ends now', [2, 0, 9 * 1440], NOW - 9 * DAY, NOW, false],
  ['the last minute', [2, 0, 9 * 1440 + 1], NOW - 9 * DAY, NOW + MINUTE, true],
  ['unknown beginning', [9, 60, 60], 0, HOUR, false],
] as const)('opening rule: %s', (_, rule, startTime, endTime, isValid) => {
  expect(SDTime.getOpenTime(fixturePlayer(), rule)).toEqual({ startTime, endTime, isValid });
});

test('days and weeks change at midnight in UTC+8', () => {
  const player = fixturePlayer();
  const { playerInfo, guildMgr } = player;
  // The day of opening counts as the first, so 20 days later is day 21.
  expect(SDServer.getServerOpenDays(player)).toBe(21);
  // One minute of age is enough for day 2 when midnight lies in it, as calendar days are counted
  // and not spans of 24 hours.
  playerInfo.serverOpenTime = MIDNIGHT - MINUTE;
  setTime(MIDNIGHT);
  expect(SDServer.getServerOpenDays(player)).toBe(2);

  guildMgr.dailyTaskUpdateTime = guildMgr.weeklyTaskUpdateTime = MIDNIGHT - MINUTE;
  const due = (): boolean[] => [SDGuild.isNeedUpdateDailyTask(player), SDGuild.isNeedUpdateWeeklyTask(player)];
  // Without a guild nothing is due, however old the update times are.
  expect(due()).toEqual([false, false]);
  guildMgr.guildId = 'guild';
  expect(due()).toEqual([true, false]);
  // The week changes here and not a minute earlier, although the last weekly update is then
  // already 59 minutes old.
  const monday = MIDNIGHT + 5 * DAY;
  guildMgr.weeklyTaskUpdateTime = monday - HOUR;
  setTime(monday - MINUTE);
  expect(due()).toEqual([true, false]);
  setTime(monday);
  expect(due()).toEqual([true, true]);
});

test('a card pool is open up to its last moment, and has a podium of three', () => {
  const player = fixturePlayer();
  const pool = E_CardPoolType.Special;
  const state = (): unknown[] => [SDLuckDraw.isValid(player, pool), SDLuckDraw.getDrawTaskPastDay(player, pool)];
  expect(state()).toEqual([false, 0]);
  const info = LuckDrawInfo.create({ cardPoolId: 201, startTime: MIDNIGHT - MINUTE });
  player.luckDrawMgr.putLuckDrawInfo(pool, info);
  expect(state()).toEqual([true, 2]);
  // Unlike the opening rules above, a pool is still open at its end time and closes one
  // millisecond later. The count of days goes on regardless.
  info.endTime = NOW;
  expect(state()).toEqual([true, 2]);
  info.endTime = NOW - 1;
  expect(state()).toEqual([false, 2]);

  setRows(CDDrawBasic, [{ id: 201, top3limit: 1000 }]);
  const podium = (...scores: number[]): number =>
    SDLuckDraw.getDrawRankSliceIdx(
      player,
      pool,
      scores.map((score) => ({ score })),
    );
  // The scores are counted from the front until one is below the limit. After 1500 the 900 stops
  // the count, so the 1200 behind it is not reached, and a score of exactly 1000 still qualifies.
  expect([podium(1500, 900, 1200), podium(1500, 1000), podium(3000, 2000, 1000, 5), podium()]).toEqual([1, 2, 3, 0]);
});

test('a meeting is shown while it lasts, then to those whose reward waits', () => {
  const player = fixturePlayer();
  setRows(CDMeetingStar, [{ id: 1, durationTime: 30, handleTime: 60 }]);
  // The meeting lasts 30 minutes, so NOW is its last valid moment.
  const start = NOW - 30 * MINUTE;
  const isValid = (): boolean => SDSocialActivity.isValid(player, 'm1', start, 1);
  expect(isValid()).toBe(true);
  setTime(NOW + 1);
  expect(isValid()).toBe(false);
  // He joined 10 minutes ago and handling takes 60, so the reward is ready at NOW + 50 minutes.
  // Between the end of the meeting and that moment it is hidden from him too.
  player.meetingStarMgr.putJoinInfo('m1', MeetingStarJoin.create({ id: 'm1', joinTime: NOW - 10 * MINUTE }));
  expect(isValid()).toBe(false);
  setTime(NOW + 50 * MINUTE);
  expect(isValid()).toBe(true);
});

test('automatic battles in the relics take their time, but not for holders of the privilege', () => {
  const player = fixturePlayer();
  const [row] = CDTimeSpaceBasic.dataMap.getValues();
  row.maxPassTime = 30;
  // Four battles of 30 seconds make 120 000 ms.
  expect([SDTimeSpaceRelics.getAFKTime(row.level, 4), SDTimeSpaceRelics.getAFKTime(999, 4)]).toEqual([120_000, 120_000]);
  expect(SDTimeSpaceRelics.getAFKLeftTime(player, row)).toBe(0);
  const log = TimeSpaceRelicsChangeLog.create({ level: row.level, afkStartTime: NOW - 50_000, afkCount: 4 });
  player.battleMgr.timeSpaceRelics.putChannelLog(row.level, log);
  // Of the 120 seconds 50 have passed, which leaves 70. The row and its level are both accepted,
  // and a level without a log has nothing left to wait for.
  expect([row, row.level, 999].map((level) => SDTimeSpaceRelics.getAFKLeftTime(player, level))).toEqual([70_000, 70_000, 0]);
  player.vipMgr.putVip(E_VipType.LifetimeVip, Vip.create({ vipType: E_VipType.LifetimeVip }));
  expect(SDTimeSpaceRelics.getAFKLeftTime(player, row)).toBe(0);
});

test('dates go round, and the weather is drawn by weight', () => {
  fixturePlayer();
  const dates = CDDate.dataMap.getKeys();
  // After the last date comes the first again, and so it does for the id 5.
  expect([dates[0], dates.at(-1) as number, 5].map(SDEnv.getNextDateId)).toEqual([dates[1], dates[0], dates[0]]);
  // Row 1 has no weight and is never drawn. The others share a total of 4: the point 0.74 falls at
  // 2.96, inside the first 3, and 0.76 at 3.04, past them.
  setRows(CDWeather, [{ id: 1 }, { id: 2, weights: 3 }, { id: 3, weights: 1 }]);
  const drawn = [0, 0.74, 0.76, 0.999].map((point) => {
    setRandomSource(() => point);
    return SDEnv.getWeatherIdByWeight();
  });
  expect(drawn).toEqual([2, 2, 3, 3]);
  setRows(CDWeather, [{ id: 1 }]);
  // With no weights at all there is nothing to draw, and the answer is 0.
  expect(SDEnv.getWeatherIdByWeight()).toBe(0);
});
