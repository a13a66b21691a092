/*
 * Replaces rows of the constant tables with setRows and then reads the shared constants, whose
 * getters turn rows into values at each access. An expected value therefore belongs to the latest
 * setRows call for its table. The cases show where a missing row, a 0 and an empty list differ.
 */
import { expect, test } from 'vitest';
import { CDConstant, CDGuildConst, CDMailText, CDMiniWorldConst, CDPvpConstant } from '../../../src/data/excel';
import {
  CommonConstant,
  GuildConstant,
  ImConstant,
  MailConstant,
  MiniWorldConstant,
  PVPConstant,
} from '../../../src/shared/server_data/SDConstant';
import { DAY, fixturePlayer, HOUR, MINUTE, NOW } from '../../support/player';
import { setRows } from '../../support/tables';

test('tables are read anew each time; 0 and missing rows stand for the default', () => {
  fixturePlayer();
  setRows(CDGuildConst, []);
  // The destructuring stays inside the function so that the getters run on each call; values taken
  // out once would never change.
  const read = () => {
    const { CreateGuildCost, GuildApplyLevelArr, ReJoinTimeLimit } = GuildConstant;
    return [CreateGuildCost, GuildApplyLevelArr, ReJoinTimeLimit];
  };
  expect(read()).toEqual([500, [0], 2 * HOUR]);
  // Row 8 exists without a list, which gives [] instead of the [0] of a missing row. Row 5 counts
  // in minutes.
  setRows(CDGuildConst, [{ id: 1 }, { id: 5, param: 30 }, { id: 8 }]);
  expect(read()).toEqual([500, [], 30 * MINUTE]);
  setRows(CDGuildConst, [{ id: 1, param: 80 }]);
  expect(read()).toEqual([80, [0], 2 * HOUR]);
  expect([ImConstant.ChatLogMax, MiniWorldConstant.addDiceNumLimitByPassport, CommonConstant.BingoRowColumCount]).toEqual([100, 10, 5]);
});

test('members with rules of their own', () => {
  fixturePlayer();
  setRows(CDGuildConst, [{ id: 6, param: 60, paramArr: [20] }]);
  // The list holds an hour of the day: 20 lies 8 hours after NOW, which is noon. Without the row,
  // hour 0 counts, 12 hours before NOW.
  expect([GuildConstant.GoodsDuration, GuildConstant.GoodsUpdateTime]).toEqual([HOUR, NOW + 8 * HOUR]);
  setRows(CDGuildConst, []);
  expect(GuildConstant.GoodsUpdateTime).toBe(NOW - 12 * HOUR);

  const hunts = [
    [1, 2],
    [1, 2, 3],
    [1, 2, 3, 4],
  ].map((paramArr) => {
    setRows(CDMiniWorldConst, [{ id: 301, paramArr }]);
    return MiniWorldConstant.TreasureHuntMini;
  });
  // A list is accepted only with exactly three entries.
  expect(hunts).toEqual([
    [30, 15, 5],
    [1, 2, 3],
    [30, 15, 5],
  ]);
  setRows(CDPvpConstant, []);
  // Here a missing row stays apart from a row without a number: null against 0.
  expect(PVPConstant.RobotCount).toBeNull();
  setRows(CDPvpConstant, [{ id: 5 }]);
  expect(PVPConstant.RobotCount).toBe(0);

  setRows(CDConstant, [{ id: 4101, paramArr: [0, 5] }]);
  expect(CommonConstant.openCycleSchedule).toEqual({
    firstStartTime: 3 * DAY,
    firstDuration: 5 * DAY,
    firstId: 201,
    nextStartTime: 7 * DAY,
    nextFirstDuration: 3 * DAY,
    nextFirstId: 301,
  });
  const [first, second] = CommonConstant.PVPChickenActiveTime;
  // The first time has no predecessor, so !i lets it pass.
  expect([first.startTime, first.endTime, second.startTime, second.endTime].every((time, i, all) => !i || time > all[i - 1])).toBe(true);

  setRows(CDMailText, []);
  expect(MailConstant.getWelcomeMail).toEqual({ title: '', content: '', rewardTypeArr: [], rewardIdArr: [], rewardNumArr: [] });
  setRows(CDMailText, [{ id: 1, title: '你好', text: '欢迎', rewardType: [1], rewardId: [1024], rewardNum: [50] }]);
  expect(MailConstant.getWelcomeMail).toMatchObject({ title: '你好', content: '欢迎', rewardIdArr: [1024] });
});
