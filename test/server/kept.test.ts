/*
 * Checks what a player keeps, loses or gets by mail when days, weeks and seasons end, or when rows
 * vanish from the tables. The clock is the variable now, which the tests move by hand before they
 * call the server's handlers through a scene. Before each test the clock goes back to the same
 * Sunday and a new sample player is made. twinOf gives a second player with the same past, so that
 * two courses can be compared. The tables are loaded once and shared by the tests, so a row that
 * one of them takes out or links anew has to be put right again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { countDeed } from '../../server/deeds';
import { spend } from '../../server/goods';
import { payments } from '../../server/handlers/shop';
import { lastQuest } from '../../server/newPlayer';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { ChallengeLog, DeviceTraining, Event, Goods, Hero, MeetingStarJoin, TaskInfo, TaskMap, TenantPlayer } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import {
  E_CardPoolType,
  E_ExtendBuilding,
  E_GoodsBuyMethod,
  E_HeroRating,
  E_LuckDrawCount,
  E_PassportType,
  E_ResBuyMethod,
  E_ResId,
  E_ServerActivityType,
  E_SpecialGoodsId,
  E_TaskCategory,
  E_TaskType,
  E_VipType,
} from '../../src/shared/enums';
import { CEExerciseBasic } from '../../src/shared/excel_extend/battleMode';
import { CEBusinessBookQuest } from '../../src/shared/excel_extend/plot';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDBattleLevel } from '../../src/shared/server_data/SDBattleLevel';
import { SDEvent } from '../../src/shared/server_data/SDEvent';
import { SDMiniWorld } from '../../src/shared/server_data/SDMiniWorld';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { play, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/**
 * Months count from 0, so this is 30 June 2024, 04:00 UTC. The day of the game ends 12 hours
 * later, at 16:00 UTC, and with it the week.
 */
const SUNDAY = Date.UTC(2024, 5, 30, 4);
let now = SUNDAY;
// The function reads the variable anew at each call, so a plain assignment to now moves the time
// for the server code and for the twins alike.
platform.now = () => now;

let scene: Scene;
beforeEach(() => {
  now = SUNDAY;
  scene = play(samplePlayer(now));
  // The login is put a day back before the update runs, so that a midnight lies between the two
  // and the test begins with a player who has that change of day behind him.
  assign(scene.player.playerInfo, { loginTime: now - E_Timer.Day });
  scene.call('player/ScheduledUpdate');
});

/**
 * Moves the clock by exactly 24 hours, so the time of day stays the same and one midnight is
 * crossed. The first call after beforeEach leads from Sunday to Monday and so ends the week as
 * well. The clock is shared: a twin that is not updated here finds the whole time at its next
 * call.
 */
function nextDay({ call }: Scene): void {
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
}

test('who collects every ten minutes has as much as who comes once', () => {
  const { player } = scene;
  const shops = SDStreet.getOpenedBuildingList(player).filter(({ id }) => SDStreet.isWorkingHero(player, id));
  for (const { id, workMgr } of shops) {
    // At 2 diamonds an hour a visit after ten minutes is worth a third of one. Rounding down at
    // each visit would leave nothing of it, while a single visit after two hours brings 4.
    assign(SDStreet.getBuildingProfitConfig(player, id, false), { diamond: 2, starSoul: 7 });
    // With the schedule set to this moment and no time worked so far, nothing from the sample
    // player's past gets into the sums.
    assign(workMgr, { scheduleTime: now, jobTime: 0 });
  }
  // The twin is made after the shops are set and before the clock moves, so both players start
  // with the same stock and the same work ahead of them.
  const once = twinOf(scene);
  const before = [E_ResId.Diamond, E_ResId.StarSoul, E_ResId.Coin].map((id) => player.getRes(id));
  const income = (one: Scene): number[] =>
    [E_ResId.Diamond, E_ResId.StarSoul, E_ResId.Coin].map((id, i) => one.player.getRes(id) - before[i]);
  for (let i = 0; i < 12; i++) {
    now += 10 * E_Timer.Minute;
    scene.call('business/building/RecvWorkIncome', {});
  }
  // The loop has moved the clock by 12 times 10 minutes. The twin comes for the first time now, at
  // the moment of the other's last visit.
  once.call('business/building/RecvWorkIncome', {});
  expect(income(scene)).toEqual(income(once));
  expect([shops.length > 0, income(once)[0]]).toEqual([true, 4 * shops.length]);
});

test('nor does the idle battle keep the rare things from him', () => {
  const before = scene.player.getRes(E_ResId.MeteoricIron);
  const once = twinOf(scene);
  // 24 visits, 5 minutes apart, make two hours, which the twin then collects in one go.
  for (let i = 0; i < 24; i++) {
    now += 5 * E_Timer.Minute;
    scene.call('battle/RecvBattleAfkReward');
  }
  once.call('battle/RecvBattleAfkReward');
  const [often, iron] = [scene, once].map(({ player }) => player.getRes(E_ResId.MeteoricIron) - before);
  // The lower bound gives the next check its force: with 2 pieces or more for the twin, a player
  // who got none would be off by more than the 1 that is allowed.
  expect(iron).toBeGreaterThan(1);
  expect(Math.abs(often - iron)).toBeLessThanOrEqual(1);
});

test('floors of the tower count as passed when the week has begun anew, and a hero who was reached comes by mail', () => {
  const { battleMgr, mailMgr } = scene.player;
  const floors = (): number => SDTask.getHistoryTaskProcess(scene.player, E_TaskType.ChallengeLevelCount, [], E_TaskCategory.Achievement);
  const { level } = battleMgr.challengeMgr;
  // Logs each stage of the current level as passed, so that the level counts as complete when the
  // week ends in the next update.
  for (const id of CEExerciseBasic.exerciseMap.get(level)?.getKeys() ?? [])
    battleMgr.challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: now }));
  nextDay(scene);
  // The tower itself starts again at 1, while the count for achievements still gives the level
  // that was reached before the reset.
  expect([battleMgr.challengeMgr.level, floors()]).toEqual([1, level]);
  const hero = excel.CDExerciseReward.dataMap.getValues().find(({ chapterId }) => chapterId === level)?.rewardItem[0];
  expect(mailMgr.getMailValues().flatMap((mail) => mail.getRewardValues().map(({ id }) => id))).toContain(hero);
});

test("a feast's coupons end with it, its places are paid in others, and the draws towards the sure prize stay", () => {
  const { activityMgr, luckDrawMgr, mailMgr } = scene.player;
  const { FeastHero, Special } = E_CardPoolType;
  for (const type of [FeastHero, Special]) assign(luckDrawMgr.getLuckDrawInfo(type), { drawCardCount: 30, totalDrawCount: 500 });
  for (const info of luckDrawMgr.getLuckDrawInfoValues()) if (info.endTime) info.endTime = now + E_Timer.Hour;
  const feast = activityMgr.getActivityInfo(E_ServerActivityType.FeastHeroCardPool) ?? expect.fail();
  // The feast ends in an hour but is shown for 30. The first update, after 24 hours, falls between
  // the two; the second, after 48, comes when both are past.
  assign(feast, { endTime: now + E_Timer.Hour, showTime: now + 30 * E_Timer.Hour });
  scene.player.putRes(E_ResId.FeastHeroCoupon, 7);
  nextDay(scene);
  expect(scene.player.getRes(E_ResId.FeastHeroCoupon)).toBe(0);
  const places = mailMgr.getMailValues().find(({ title }) => title === '格斗盛宴排名奖励');
  // The prize for the place holds senior draw coupons and diamonds. Feast coupons would be of no
  // use here, as the feast they belong to is over.
  expect(places?.getRewardValues().map(({ id }) => id)).toEqual([E_ResId.DrawCouponSenior, E_ResId.Diamond]);
  // What he gets on the day after is for the next feast.
  scene.player.putRes(E_ResId.FeastHeroCoupon, 2);
  nextDay(scene);
  expect(scene.player.getRes(E_ResId.FeastHeroCoupon)).toBe(2);
  expect([FeastHero, Special].map((type) => luckDrawMgr.getLuckDrawInfo(type)?.drawCardCount)).toEqual([30, 30]);
});

test("yesterday's minutes don't count for the bingo of a new season", () => {
  const { activityMgr, playerInfo } = scene.player;
  // The season closes an hour from now, before midnight, so the three hours of play belong to the
  // old one. A task with a value after the update would mean that they were counted for the new
  // season.
  assign(activityMgr.getActivityInfo(E_ServerActivityType.Bingo), { endTime: now + E_Timer.Hour, showTime: now + E_Timer.Hour });
  playerInfo.todayGameTime = 3 * E_Timer.Hour;
  nextDay(scene);
  expect(activityMgr.bingoActivity.getTaskValues().filter(({ value }) => value)).toEqual([]);
});

const { PVPChallenge, Diamond, Coin, LuckyWheelCoupon } = E_ResId;

test("the day's tickets are used first, and those that were bought are there in the morning", () => {
  const { player, call } = scene;
  player.putRes(Diamond, 1000);
  for (let i = 0; i < 4; i++) call('general_count/BuyCount', { resId: PVPChallenge, buyMethod: E_ResBuyMethod.Diamond });
  // Four bought tickets and the day's 5 make 9. Spending 5 uses up the day's share and leaves the
  // 4 that were bought.
  expect([player.getRes(PVPChallenge), spend(player, [PVPChallenge], [5])]).toEqual([9, 0]);
  // Each round begins with a new day and spends afterwards. After 2 are used 7 are left, after 3
  // only 6, and still the morning finds 9, because less than the day's 5 has gone and the bought
  // ones are untouched.
  const mornings = [2, 3, 0].map((used) => {
    nextDay(scene);
    const held = player.getRes(PVPChallenge);
    spend(player, [PVPChallenge], [used]);
    return held;
  });
  expect(mornings).toEqual([9, 9, 9]);
  // Of these 7 the day's share covers 5, so 2 bought tickets go too. The other 2 and a new share
  // of 5 make 7 the next morning.
  spend(player, [PVPChallenge], [7]);
  nextDay(scene);
  expect(player.getRes(PVPChallenge)).toBe(7);
});

test("the street's choice runs for its hours past midnight, and two of them bring twice as much, whenever he looks in", () => {
  const { streetManage: game } = scene.player.business.streetMgr;
  // Plays a list of visits on a fresh twin and returns the coins that it brought. The hours count
  // from Sunday noon, not from the visit before, so each list runs on the same clock whatever was
  // played earlier. A visit either chooses the strategy or collects its reward.
  const earn = (visits: readonly [hour: number, choose: boolean][]): number => {
    const { player, call } = twinOf(scene);
    const before = player.getRes(Coin);
    for (const [hour, choose] of visits) {
      now = SUNDAY + hour * E_Timer.Hour;
      call('player/ScheduledUpdate');
      // Looked up at each visit, after the update, since a change of day may have altered which
      // buildings are on offer.
      const { rightBuilding } = player.business.streetMgr.streetManage;
      const buildingIdList = rightBuilding.getKeys().filter((id) => rightBuilding.get(id));
      call(`business/street_manager/${choose ? 'SetMgrStrategy' : 'RecvStreetMgrReward'}`, { buildingIdList });
    }
    return player.getRes(Coin) - before;
  };
  // The measure for the rest: chosen at 2 and collected at 10, with no midnight in between.
  const once = earn([
    [2, true],
    [10, false],
  ]);
  expect([game.rightBuilding.size() > 0, once > 0]).toEqual([true, true]);
  // Midnight is at 12.
  for (const visits of [
    [
      [11, true],
      [13, false],
      [21, false],
    ],
    [
      [11, true],
      [30, false],
    ],
  ] as const)
    expect(earn(visits as never)).toBe(once);
  // The second choice falls on the next day, at 13 or at 20, while the first was made an hour
  // before midnight. Further midnights are at 36 and 60: one list collects just before the first
  // of these, the other exactly on the second. Neither the split nor the delay may change the sum.
  for (const visits of [
    [
      [11, true],
      [13, true],
      [14, false],
      [35.9, false],
    ],
    [
      [11, true],
      [20, true],
      [60, false],
    ],
  ] as const)
    expect(earn(visits as never)).toBe(2 * once);
});

test('a card pays for each day of an absence on which it ran, less what he has taken', () => {
  // Returns the diamonds mailed to a player who comes back after 30 days. Without paidDaysAgo he
  // holds a card with 7 days to run when he leaves. With it he only places an order, which is paid
  // that many days before his return. The 0 is a case of its own, paid at the moment he comes
  // back, so the test is for undefined and not for a falsy value.
  const mailed = (vipType: E_VipType, isTaken: boolean, paidDaysAgo?: number): number => {
    now = SUNDAY;
    const twin = twinOf(scene);
    const { player, call, session } = twin;
    const isLate = paidDaysAgo !== undefined;
    player.vipMgr.parse(isLate ? {} : { vip: { [vipType]: { vipType, endTime: now + 7 * E_Timer.Day } } });
    if (isTaken) call('vip/RecvVipReward', { vipType });
    if (isLate) call('shop/BuyGoods', { goodsId: E_SpecialGoodsId.VipWeek, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 });
    // The absence is cut in two around the payment. With paidDaysAgo at 2 the clock goes 28 days,
    // the order is paid, and 2 more days follow; with the value left out all 30 pass here.
    now += (30 - (paidDaysAgo ?? 0)) * E_Timer.Day;
    if (isLate) for (const order of session.server.orders.values()) order.pay();
    now += (paidDaysAgo ?? 0) * E_Timer.Day;
    // Mail that was there before is skipped by position, so this number has to be taken before the
    // update adds the new letters.
    const before = player.mailMgr.mail.size();
    call('player/ScheduledUpdate');
    const rewards = player.mailMgr
      .getMailValues()
      .slice(before)
      .flatMap((mail) => (mail.title === '未领取的奖励' ? mail.getRewardValues() : []));
    return rewards.reduce((sum, { id, num }) => sum + (id === Diamond ? num : 0), 0);
  };
  // A card type next to the free one serves as the zero line: what the mails hold without a card
  // under test is subtracted from the other results.
  const none = mailed(E_VipType.FreeVip + 1, false);
  // Seven times 24 hours from a Sunday noon touch eight calendar days, the first and the last by
  // half, hence 8 times 60 for the week card.
  expect([E_VipType.WeekVip, E_VipType.LifetimeVip].map((card) => mailed(card, false) - none)).toEqual([8 * 60, 120]);
  // The reward of the first day was taken by hand before he left, so 7 of the 8 days remain for
  // the mail.
  expect(mailed(E_VipType.WeekVip, true) - none).toBe(7 * 60);
  // The money can come while he is away.
  expect(mailed(E_VipType.WeekVip, false, 2) - mailed(E_VipType.WeekVip, false, 0)).toBe(2 * 60);
});

test("money towards the wheel's next turn counts in the next season, and between two", () => {
  const { player } = scene;
  const wheel = player.activityMgr.getActivityInfo(E_ServerActivityType.LuckyWheel);
  // Calls each listener in payments, so that everything that counts money hears of the sum without
  // an order in the shop.
  const pay = (yuan: number): void => {
    for (const paid of payments) paid(player, yuan);
  };
  const before = player.getRes(LuckyWheelCoupon);
  pay(8);
  // The season ends at once but is shown for another hour, so the next 7 are paid between two
  // seasons. The 8 before and the 15 after the night bring the sum to 30, for one coupon.
  assign(wheel, { endTime: now, showTime: now + E_Timer.Hour });
  pay(7);
  nextDay(scene);
  pay(15);
  expect(player.getRes(LuckyWheelCoupon) - before).toBe(1);
});

test('a duel and a fight in the tower that last past the midnight to Monday count', () => {
  const { player, call, session } = scene;
  const { challengeMgr } = player.battleMgr;
  const rival = session.server.roles.add('rival', 's1', samplePlayer(now));
  rival.player.playerId = 'rival';
  // Both stand at the same rank and score, so the duel is between equals.
  for (const one of [player, rival.player]) assign(one.pvpMgr, { rankLevel: 2, score: 1000 });
  call('pvp/PVPGetRank');
  // The opponent is entered before the week ends, so that the result below belongs to a duel that
  // was already under way.
  player.pvpMgr.opponentId = 'rival';
  const { level } = challengeMgr;
  const stages = CEExerciseBasic.exerciseMap.get(level)?.getValues() ?? [];
  // The stages are turned round to split off the final one. The others are logged as passed, so a
  // single win completes the level.
  const [last, ...others] = stages.toReversed();
  for (const { id } of others) challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: now }));
  // One minute into the new week. The update runs before the results come in, so rank and tower
  // have been reset by then.
  now = TimerUtils.getNextWeekTime(now) + E_Timer.Minute;
  call('player/ScheduledUpdate');
  expect([player.pvpMgr.rankLevel, challengeMgr.level]).not.toEqual([2, level]);
  expect(call('pvp/PVPChallengeResult', { isWin: true })).not.toBeNull();
  const heroIdArr = player.heroMgr.getHeroKeys().slice(0, last.heroNum);
  const win = (): unknown =>
    call('battle/challenge/PassChallengeLevel', { levelId: last.id, heroIdArr, skillIdArr: [], skillMonsterCount: 0 });
  // The fight that was under way counts once. The same win sent again is refused with null, as the
  // old week has nothing left to finish.
  expect([win(), win()]).toEqual([{}, null]);
  // The late win must not spill into the new week: the tower stays at its first level with an
  // empty log, and the prizes go out by mail.
  expect([challengeMgr.level, challengeMgr.challengePassLog.size()]).toEqual([1, 0]);
  const hero = excel.CDExerciseReward.dataMap.getValues().find(({ chapterId }) => chapterId === level)?.rewardItem[0];
  const [mail] = player.mailMgr.getMailValues().slice(-1);
  expect(mail.getRewardValues().map(({ id }) => id)).toEqual(expect.arrayContaining([last.rewardItem[0], hero]));
});

test('a training that runs over midnight counts for the day on which it began', () => {
  const { specificTraining } = scene.player.business.getVenueValues()[0];
  // The start lies before midnight, so its count of 3 belongs to Sunday and the new day begins at
  // 0.
  specificTraining.putDeviceTraining(1, DeviceTraining.create({ deviceId: 1, startTime: now, trainingCount: 3 }));
  nextDay(scene);
  expect(specificTraining.getDeviceTraining(1)?.trainingCount).toBe(0);
});

test('whoever stood on what a release has removed goes on behind it, and what he has paid for is open', () => {
  const { player, session, call } = scene;
  const { chapter, eventMgr, heroMgr, luckDrawMgr, meetingStarMgr, miniWorldMgr, passportMgr, taskMgr } = player;
  session.server.tokens.set('token', 'tester');
  // An id that stands for a row that the tables no longer have. The lines below put it wherever
  // the player's state points to a row.
  const GONE = 9999;
  const login = (): unknown => call('player/LoginGame', { token: 'token', serverId: 's1' });
  taskMgr.clearMainTaskMap(true);
  taskMgr.putMainTask(GONE, TaskInfo.create({ taskId: GONE }));
  assign(chapter, { chapterId: 2, bossLevel: GONE });
  assign(miniWorldMgr, { level: 3 });
  assign(miniWorldMgr.normalWorld, { worldId: GONE, pos: 5, action: 1 });
  for (const pool of luckDrawMgr.getLuckDrawInfoValues()) assign(pool, { cardPoolId: GONE, drawCardCount: 30 });
  assign(passportMgr, { id: GONE, type: E_PassportType.Advance, exp: 500 });
  const book = TaskMap.create({ task: { [GONE]: { taskId: GONE } } });
  taskMgr.putBusinessBookTask(taskMgr.businessBookLevel, book);
  // The same hero is sent to the event and to the meeting. Both have to let go of him at login, or
  // he would stay deployed for something that can't end.
  const [deployExclusiveHero] = heroMgr.getHeroKeys();
  eventMgr.putEvent(GONE, Event.create({ index: GONE, eventId: GONE, dealTime: now, deployExclusiveHero }));
  meetingStarMgr.putJoinInfo('gone', MeetingStarJoin.create({ id: 'gone', configId: GONE, hero: { 0: deployExclusiveHero } }));
  login();
  // The book is the object made above, so the login repairs it in place: the unknown quest goes
  // and the quests of its level come in.
  expect(book.getTaskKeys()).toEqual(CEBusinessBookQuest.questMap.get(taskMgr.businessBookLevel)?.getKeys());
  expect(SDEvent.getUndeployHeroList(player)).toContain(deployExclusiveHero);
  expect(meetingStarMgr.joinInfo.size()).toBe(0);
  // The arena makes rivals to the measure of his team.
  heroMgr.putHero(GONE, Hero.create({ configId: GONE, level: 5 }));
  heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.putHero(0, GONE);
  expect(call('pvp/PVPGetRank')).not.toBeNull();
  const [quest] = taskMgr.getMainTaskKeys();
  // The quest that replaces the missing one must still be open. One that his stage has already
  // fulfilled would send him too far back.
  expect(SDTask.getMainTaskProcess(player, quest)).toBeLessThan(excel.CDMainQuest.getData(quest)?.target ?? 0);
  expect(SDBattleLevel.levelToStr(chapter)).toBe('2-2-1');
  // At level 3 he gets world 3. His position starts from 1, since the 5 referred to the world that
  // is gone.
  expect([miniWorldMgr.normalWorld.worldId, miniWorldMgr.normalWorld.pos]).toEqual([3, 1]);
  player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, now);
  call('mini_world/MWDice', { multiple: 1 });
  expect(miniWorldMgr.normalWorld.pos).not.toBe(1);

  miniWorldMgr.normalWorld.putTenantPlayer(GONE, TenantPlayer.create());
  now += E_Timer.Day;
  login();
  expect(miniWorldMgr.normalWorld.getTenantPlayer(GONE)).toBeNull();
  // The pools are moved to cards that exist, but the 30 draws towards the sure prize are kept in
  // each of them.
  expect(luckDrawMgr.getLuckDrawInfoValues().map(({ drawCardCount }) => drawCardCount)).toEqual(
    luckDrawMgr.getLuckDrawInfoKeys().map(() => 30),
  );
  expect(call('luck_draw/LuckDrawCard', { cardPoolType: E_CardPoolType.Normal, drawCountType: E_LuckDrawCount.OneDraw })).not.toBeNull();
  expect([passportMgr.type, call('passport/RecvPassportReward', { level: 1 })]).toEqual([E_PassportType.Advance, expect.anything()]);

  // Nobody is sent back whose quest and stage are there, or who has done all; and a longer line goes on.
  const last = excel.CDMainQuest.dataMap.getValues().find(({ nextQuestId }) => !nextQuestId) ?? expect.fail();
  taskMgr.clearMainTaskMap(true);
  taskMgr.putMainTask(last.questId, TaskInfo.create({ taskId: last.questId, value: last.target }));
  // A million deeds of the right kind, so that the target is met even if progress is read from the
  // history and not from the quest's own value.
  countDeed(player, last.questType, 1e6, last.param);
  // Lengthens the chain after he has reached its end. This writes to the shared table row, so the
  // link has to go back to 0 before the test is over.
  last.nextQuestId = excel.CDMainQuest.getData(quest)?.nextQuestId ?? 0;
  expect(call('task/RecvTaskReward', { taskCategory: E_TaskCategory.Main, taskId: last.questId })).not.toBeNull();
  // The next one is removed.
  taskMgr.clearMainTaskMap(true);
  taskMgr.putMainTask(GONE, TaskInfo.create({ taskId: GONE }));
  login();
  // The quest he was on tells nothing about his place in the chain. It is found through the last
  // one that he finished, and so he gets its successor.
  expect(taskMgr.getMainTaskKeys()).toEqual([last.nextQuestId]);
  // With the chain ending here again, an empty list of quests means that he has done all, and the
  // login must leave both it and his stage alone.
  last.nextQuestId = 0;
  taskMgr.clearMainTaskMap(true);
  login();
  expect([taskMgr.getMainTaskKeys(), SDBattleLevel.levelToStr(chapter)]).toEqual([[], '2-2-1']);
  for (const isOldFile of [false, true]) {
    taskMgr.clearMainTaskMap(true);
    // Without this entry the server has no note of his last quest, and the longer chain must still
    // be picked up.
    if (isOldFile) lastQuest.delete(player);
    last.nextQuestId = quest;
    login();
    last.nextQuestId = 0;
    expect(taskMgr.getMainTaskKeys()).toEqual([quest]);
  }
});

test('the arena finds rivals for a team of a removed hero and all of his equals', () => {
  const { heroMgr } = scene.player;
  const { dataMap } = excel.CDHeroBase;
  // The rows are collected before the removal, so the missing hero and the rest of his rating can
  // still fill the team. No hero of that rating is left outside it to stand in for him.
  const [gone, ...equals] = dataMap.getValues().filter(({ score }) => score === E_HeroRating.ARank);
  for (const [seat, { id }] of [gone, ...equals].entries()) {
    heroMgr.putHero(id, Hero.create({ configId: id, level: 5 }));
    heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.putHero(seat, id);
  }
  dataMap.remove(gone.id);
  const ranking = scene.call('pvp/PVPGetRank');
  // Put back ahead of the expectation, so that a failed check does not leave the table short for
  // the tests that follow.
  dataMap.put(gone.id, gone);
  expect(ranking).not.toBeNull();
});

test('a season whose row a release has removed gives way to the next one, with all that was bought for it', () => {
  const { player } = scene;
  const { activityMgr, shopMgr, miniWorldMgr } = player;
  const { LuckyFish, Relic } = E_ServerActivityType;
  // A function, because the three values are read again after the night has changed the seasons.
  const paid = (): unknown[] => [
    SDActivity.isRelicPassportValid(player),
    SDMiniWorld.isActivityPassport(player),
    activityMgr.luckyFishActivity.luckyNum.size(),
  ];
  // The passes of all rows are bought, so the outcome does not depend on which season takes over.
  const passes = [
    ...excel.CDRelicBasic.dataMap.getValues().map(({ passportGoodsId }) => passportGoodsId),
    ...excel.CDMiniWorldLimitActBasic.dataMap.getValues().map(({ goodsId }) => goodsId),
  ];
  for (const id of passes) shopMgr.putGoods(id, Goods.create({ id, buyTime: now, buyGoodsCount: 1 }));
  activityMgr.luckyFishActivity.putLuckyNum(1, 1);
  const GONE = 9999;
  const seasons = [LuckyFish, Relic].map((type) => activityMgr.getActivityInfo(type) ?? expect.fail());
  for (const season of seasons) assign(season, { id: GONE, endTime: now + 9 * E_Timer.Day, showTime: now + 10 * E_Timer.Day });
  miniWorldMgr.limitActivity.activityId = GONE;
  nextDay(scene);
  expect([activityMgr.getActivityInfo(Relic)?.id, ...paid()]).toEqual([excel.CDRelicBasic.dataMap.getKeys()[0], true, true, 1]);
  // A cycle of the board that was over when he was last here has had its time.
  const boardPasses = [now + 1, now].map((endTime) => {
    assign(miniWorldMgr.limitActivity, { activityId: GONE, endTime });
    nextDay(scene);
    return SDMiniWorld.isActivityPassport(player);
  });
  expect(boardPasses).toEqual([true, false]);

  // Also when it has ended while he was away; but lines that were drawn from have had their time.
  const lines = [false, true].map((isDrawn) => {
    // Made anew in each round, so the season ends a millisecond after the latest visit and is over
    // at the next one.
    const season = { endTime: now + 1, showTime: now + 9 * E_Timer.Day };
    assign(activityMgr.getActivityInfo(LuckyFish), { ...season, id: isDrawn ? 1 : GONE });
    assign(activityMgr.luckyFishActivity, season);
    nextDay(scene);
    // Here the season ends with its row in place, so its draw takes place. The row goes missing
    // only afterwards, and by then the lines are used up.
    if (isDrawn) {
      assign(activityMgr.getActivityInfo(LuckyFish), { id: GONE });
      nextDay(scene);
    }
    return activityMgr.luckyFishActivity.luckyNum.size();
  });
  expect(lines).toEqual([1, 0]);
});

test('a meeting with a star is forgotten a week after its reward', () => {
  const { meetingStarMgr } = scene.player;
  const [configId] = excel.CDMeetingStar.dataMap.getKeys();
  for (const [id, recvTime] of [['taken', now] as const, ['waits', 0] as const]) {
    meetingStarMgr.putJoinInfo(id, MeetingStarJoin.create({ id, configId, recvTime }));
    // The clicked time follows the reward: now for the one that was taken, a week ahead for the
    // one that still waits, whose recvTime is 0.
    meetingStarMgr.putAdTime(id, recvTime || now + E_Timer.Week);
  }
  const known = [1, 7].map((days) => {
    // nextDay adds the last day itself, so the rounds end 1 and 8 days after the start. By then a
    // week has passed since the reward was taken, while the waiting one has no reward to count
    // from.
    now += (days - 1) * E_Timer.Day;
    nextDay(scene);
    return [...meetingStarMgr.getJoinInfoKeys(), ...meetingStarMgr.getAdTimeKeys()];
  });
  expect(known).toEqual([
    ['taken', 'waits', 'taken', 'waits'],
    ['waits', 'waits'],
  ]);
});

test('what comes back from equipment fills no piggy bank when it is spent again', () => {
  const { player, call } = scene;
  const { piggyBank } = player.activityMgr;
  const [equip] = player.heroMgr.heroEquipMgr.getHeroEquipValues();
  equip.level = 5;
  const before = player.getRes(Coin);
  call('hero/equip/HeroEquipReset', { equipId: equip.id });
  const returned = player.getRes(Coin) - before;
  // Spends exactly the returned coins first, which must add nothing to the bank. The 100 after
  // them are ordinary coins and do fill it, which shows that the bank works at all.
  const saved = [returned, 100].map((count) => {
    spend(player, [Coin], [count]);
    return piggyBank.getResMap(Coin);
  });
  expect([returned > 0, saved[0], saved[1] > 0]).toEqual([true, 0, true]);
});

test('as many lines of the lottery win as its window says, and invented players only with those that nobody holds', () => {
  const { player, call } = scene;
  const { luckyFishActivity } = player.activityMgr;
  const lines = excel.CDLuckyFishLexicon.dataMap.getValues();
  // He holds all lines of level 1, so none of them is free for an invented winner.
  for (const { id, level } of lines) if (level === 1) luckyFishActivity.putLuckyNum(id, 1);
  luckyFishActivity.endTime = now;
  const { winningList } = call('activity/GetLuckyFishResult', { isSearchWinningList: true }) as GameReply<'activity/GetLuckyFishResult'>;
  for (const { level, prizeNum } of excel.CDLuckyFishBasic.dataMap.getValues()) {
    const winners = winningList.filter((one) => one.level === level).map((one) => one.player?.playerId === player.playerId);
    // One array checks two things: its length is the number of prizes for the level, and its
    // values say that level 1 is won by him alone and the other levels by others.
    expect(winners).toEqual(Array<boolean>(prizeNum).fill(level === 1));
  }
});

test('the days go on where the tables have no sprints and no pass', () => {
  // His pass runs out now, so the night looks for a successor while the table has none.
  scene.player.passportMgr.finishTime = now;
  // The rows are copied before the tables are cleared, as they are needed to fill them again.
  const removed = [excel.CDLimitRankBasic, excel.CDPermitBasic].map(({ dataMap }) => ({ dataMap, rows: [...dataMap.getValues()] }));
  for (const { dataMap } of removed) dataMap.clear();
  expect(() => nextDay(scene)).not.toThrow();
  for (const { dataMap, rows } of removed) for (const row of rows) dataMap.put(row.id, row as never);
});
