// What a midnight takes away from a player who has something of everything: each kind of field that becomes less has a line here that
// says what becomes of what is left in it.
import { expect, test, vi } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDMiniWorldLimitActBasic, CDShopGoods, CDSignReward, CDUnlockFeature } from '../../src/data/excel';
import type { StateRecord } from '../../src/data/StateRecord';
import type { Kind } from '../../src/data/stateFields';
import { Goods } from '../../src/data/struct';
import { platform, setRandomSource } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_PassportType, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { foundGuild, play } from '../support/scene';
import { loadTables } from '../support/tables';

/** From Sunday, 30 June, to Monday: a day, a week, a month, a period of signing in and all seasons end. */
const MIDNIGHT = Date.UTC(2024, 5, 30, 16);

/** Each night. */
const DAILY = {
  'counts or logs the day': `
    activityMgr.dailyPayAmountActivity.rewardLog
    activityMgr.recvOnlineRewardExtraLog
    activityMgr.recvOnlineRewardLog
    battleMgr.resurrectionCount
    business.customerMgr.todayAutoRecruitCount
    business.streetMgr.building[].dailyResGetted
    business.streetMgr.building[].todayVisitorCount
    business.tips
    business.venue[].specificTraining.deviceTraining[].trainingCount
    expendItemMgr.expendItemMap[].expendItem[].buyCountByAd
    expendItemMgr.expendItemMap[].expendItem[].buyCountByFree
    expendItemMgr.expendItemMap[].expendItem[].buyCountByRes
    expendItemMgr.expendItemMap[].expendItem[].buyCountByShared
    generalCountMgr.generalCount[].buyCountByAd
    generalCountMgr.generalCount[].buyCountByDiamond
    generalCountMgr.generalCount[].buyCountByShare
    guildMgr.isBargain
    guildMgr.isBuyGoods
    guildMgr.pushHelpCount
    guildMgr.recvDiamondCount
    guildMgr.recvRedPacketCount
    guildMgr.sendRedPacketCount
    luckDrawMgr.luckDrawInfo[].freeDrawCount
    meetingStarMgr.joinCount
    shopMgr.goods[]
    vipMgr.vip[].recvReward
    wechatMgr.gameCircle.dailyTaskRewardLog`,
  'what was reached comes by mail': `
    activityMgr.dailyPayAmountActivity.payAmount
    guildMgr.dailyTask[]
    luckDrawMgr.luckDrawInfo[].task[]
    miniWorldMgr.dailyTask.dailyTask[]
    playerInfo.todayGameTime
    taskMgr.dailyTask[]
    taskMgr.passportTask[]`,
  'runs for its hours all the same': `
    business.streetMgr.streetManage.maxEffectiveTime
    business.streetMgr.streetManage.selectBuilding[]
    business.streetMgr.streetManage.settingTime`,
  'is over with the day': `
    business.streetMgr.building[].heroTask.acceptTime
    business.streetMgr.building[].heroTask.recvTime
    business.streetMgr.building[].heroTask.taskInfo[]
    guildMgr.redPacket[]`,
};

/** When a week, a month and the seasons end, too. */
const SEASONAL = {
  'logs the period': `
    activityMgr.bingoActivity.lineRewardLog
    activityMgr.bingoActivity.progressRewardLog
    activityMgr.payAmountActivity.rewardLog
    activityMgr.payDayActivity.rewardLog
    activityMgr.piggyBank.isRecv
    activityMgr.relicActivity.isRecvPassportFinalReward
    activityMgr.relicActivity.passportAdvanceRewardLog
    activityMgr.relicActivity.passportFreeRewardLog
    activityMgr.relicActivity.taskChapterRewardRecvLog
    activityMgr.relicActivity.taskRewardRecvLog
    activityMgr.signActivity.day
    activityMgr.signActivity.processRewardLog
    activityMgr.signActivity.signLog
    activityMgr.signActivity.supplementSign
    guildMgr.isRecvWeeklyTaskReward
    guildMgr.recvprocessRewardLog[]
    luckDrawMgr.luckDrawInfo[].serverAchievementRewardLog
    miniWorldMgr.dailyTask.recvIntegralLog
    miniWorldMgr.limitActivity.passportAdvanceRewardLog
    miniWorldMgr.limitActivity.passportFreeRewardLog
    passportMgr.recvFreeRewardLog
    passportMgr.recvPayRewardLog
    wechatMgr.inviteRewardLog`,
  'what was reached comes by mail': `
    activityMgr.bingoActivity.cell
    activityMgr.bingoActivity.task[]
    activityMgr.limitTimeTaskActivity.task[]
    activityMgr.luckyFishActivity.luckyNum
    activityMgr.payAmountActivity.payAmount
    activityMgr.payDayActivity.payDay
    battleMgr.challengeMgr.challengePassLog
    battleMgr.challengeMgr.level
    luckDrawMgr.luckDrawInfo[].task
    luckDrawMgr.luckDrawInfo[].totalDrawCount
    miniWorldMgr.dailyTask.taskIntegral
    miniWorldMgr.limitActivity.activityIntegral
    passportMgr.exp
    pvpMgr.score
    taskMgr.taskHistoryStatistics[]
    wechatMgr.inviteLog`,
  'is over with the season': `
    activityMgr.piggyBank.resMap
    passportMgr.type
    res.FeastHeroCoupon
    res.FeastWeaponCoupon
    res.HeroEquipCoupon`,
};

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
let now = MIDNIGHT;
platform.now = () => now;
// A fixed value in place of chance makes both nights run the same way each time, so that their
// losses can be compared with a written list.
setRandomSource(() => 0.5);

/** Numbers with a meaning of their own: what they name could not be found. */
const NAMES = /id$|type$|index$|^pos$|^rank|^seq$|^value1$/i;
/** Which quests, hints and favourites there are, and when a season is: others follow. */
const REPLACED = /id$|weeklyTask$|isRelated$|battleBuff|activityInfo\[\]\.\w*(Time|Settlement)$/i;

/** Puts something into each number, switch and map that is empty. */
function fill(record: StateRecord): void {
  const slots = record as unknown as Record<string, never>;
  // The name decides what a zero becomes: a field with time or log in it gets the present moment,
  // others get 7, so recvOnlineRewardLog is set to now and payAmount to 7. A false turns true, and
  // what remains becomes 'x'.
  const some = (name: string, zero: unknown): unknown => (zero === 0 ? (/time|log/i.test(name) ? now : 7) : zero === false || 'x');
  // The fields come from the record's own declaration, so a field that is added later is filled
  // too and asks for its line in the lists.
  for (const { name, kind } of record.$declared.fields as readonly { name: string; kind: Kind & { zero?: unknown } }[]) {
    // The type fits maps alone. For the other kinds held is a record or a plain value, and the
    // branches below use it accordingly.
    const held = slots[name] as { size(): number; getValues(): StateRecord[]; put(key: number, value: unknown): void };
    if (kind.kind === 'record') fill(slots[name]);
    else if (kind.kind === 'records') {
      // Only an empty map gets an invented entry; what the sample player has in it stays and is
      // filled up in the next step.
      if (!held.size()) kind.fromJson(held, { 1: { id: 1, taskId: 1 } });
      for (const one of held.getValues()) fill(one);
    } else if (kind.kind === 'map') {
      if (!held.size()) held.put(1, some(name, kind.zero));
    } else if (kind.kind === 'scalar' && !NAMES.test(name) && typeof held !== 'string')
      assign(record, { [name]: held || some(name, held) });
  }
}

type Json = { readonly [key: string]: Json } | number | boolean | string | undefined;

/** The fields of which there was more before. A quest and its progress are one, and so are some goods and how often they were bought. */
function lost(before: Json, after: Json, path = ''): string[] {
  // True counts as 1 and false as 0, so a switch that goes off is a loss. A value that has
  // vanished becomes NaN, which is not greater than or equal to anything, and is a loss as well.
  if (typeof before !== 'object') return after === before || Number(after) >= Number(before) || REPLACED.test(path) ? [] : [path];
  // A map or record that is gone as a whole is named without brackets. That is why
  // luckDrawInfo[].task and luckDrawInfo[].task[] are different lines: the first went entirely,
  // the second lost something in an entry.
  if (after === undefined || typeof after !== 'object') return [path];
  const inner = Object.keys(before).flatMap((key) => {
    // Keys that begin with a digit all become [], so the entries of a map share one path.
    // Resources are the exception and carry their enum name, as in res.FeastHeroCoupon.
    const part = path === 'res' ? `.${E_ResId[Number(key)]}` : /^\d/.test(key) ? '[]' : `${path && '.'}${key}`;
    return lost(before[key], after[key], path + part);
  });
  // For quests and goods a loss in any inner field is reported once, under the path of the entry.
  return ('taskId' in before || 'buyTime' in before) && inner.length ? [path] : inner;
}

/**
 * Fills a player at noon, lets the given midnight pass, and returns the paths of what he has less
 * of a minute later. With isEnd the seasons are set to end at that same midnight; otherwise they
 * keep their own ends.
 */
function lostOvernight(midnight: number, isEnd: boolean): string[] {
  now = midnight - 12 * E_Timer.Hour;
  const scene = play(samplePlayer(now));
  const { player, call } = scene;
  const signDays = CDSignReward.dataMap.size();
  // The period of signing in counts from the creation of the player. If the table has 7 rows, he
  // is 7 days old at the midnight that ends it, and 6 at the ordinary one, which leaves him a day.
  assign(player.playerInfo, { loginTime: now - E_Timer.Day, createTime: midnight - (signDays - Number(!isEnd)) * E_Timer.Day });
  player.putRes(E_ResId.Diamond, 10_000);
  call('player/ScheduledUpdate');
  // The text names the weekday that is ending: Sunday for the great night, Thursday for the one
  // three days earlier.
  foundGuild(scene, isEnd ? '周日' : '周四');
  for (const id of CDShopGoods.dataMap.getKeys()) player.shopMgr.putGoods(id, Goods.create({ id, buyTime: now, buyGoodsCount: 1 }));
  // A numeric enum also lists its names among its values, so the filter keeps the ids.
  for (const id of Object.values(E_ResId)) if (typeof id === 'number') player.putRes(id, 1000);
  assign(player.pvpMgr, { rankLevel: 1, score: 1e5 });
  player.passportMgr.type = E_PassportType.Normal;
  for (const id of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(id, now);
  fill(player);
  const { activityMgr, luckDrawMgr, miniWorldMgr, passportMgr } = player;
  // fill passes over value1 because of its name, so the wheel gets its amount by hand.
  assign(activityMgr.getActivityInfo(E_ServerActivityType.LuckyWheel), { value1: 7 });
  if (isEnd) {
    for (const season of activityMgr.getActivityInfoValues()) assign(season, { endTime: midnight, showTime: midnight });
    // A pool whose endTime is 0 has no end, and keeps it that way.
    for (const pool of luckDrawMgr.getLuckDrawInfoValues()) pool.endTime &&= midnight;
    const { cdTime = 0 } = CDMiniWorldLimitActBasic.getData(miniWorldMgr.limitActivity.activityId) ?? {};
    // The board stays for cdTime minutes after its end, so the end is moved forward by as much and
    // the whole is over at midnight.
    miniWorldMgr.limitActivity.endTime = midnight - cdTime * E_Timer.Minute;
    activityMgr.payAmountActivity.endTime = activityMgr.payDayActivity.endTime = passportMgr.finishTime = midnight;
    activityMgr.piggyBank.finishTime = 1;
  }
  // What follows from the rest is as it should be.
  call('activity/AsyncActivity');
  // Writing to text and reading it back gives a copy that the update below can't change.
  const before = JSON.parse(player.stringify(true)) as Json;
  now = midnight + E_Timer.Minute;
  call('player/ScheduledUpdate');
  return [...new Set(lost(before, JSON.parse(player.stringify(true)) as Json))];
}

/**
 * The lists are split at white space. Without trim the line break at the start would give an empty
 * path that nothing matches.
 */
const linesOf = (fates: object): string[] => Object.values(fates).flatMap((lines: string) => lines.trim().split(/\s+/));

test.each([
  ['an ordinary night', MIDNIGHT - 3 * E_Timer.Day, linesOf(DAILY)],
  ['the night that ends everything', MIDNIGHT, [...linesOf(DAILY), ...linesOf(SEASONAL)]],
])('whatever %s takes has a line that says what becomes of it', (_, midnight, lines) => {
  // The comparison works both ways: a loss without a line fails, and so does a line for something
  // that is no longer lost. Both sides are sorted, so the order of the lists is free, but a path
  // may stand in them only once.
  expect(lostOvernight(midnight, midnight === MIDNIGHT).sort()).toEqual(lines.sort());
});
