/*
 * Drives the windows and requests of the street's shops in one headless game with a local server
 * and a single signed-in player. A test usually puts the player into the state it needs with
 * `give`, then taps or sends a request, lets the game's clock run and reads the outcome from the
 * windows, from `role` or from the client's own player. Only windows and toasts are cleared
 * between tests, so stationed heroes, built shops and changed table rows carry over, and some
 * tests build on what earlier ones left.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { newRound } from '../../../server/handlers/streetManager';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { TimerUtils } from '../../../src/api/timer/TimerUtils';
import { assign } from '../../../src/api/utils/assign';
import { CDCustomer, CDHeroQuestGroup, CDIrrelevantNews, CDRelevantChat, CDRelevantNews } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type Building, CustomerType, ExpendItem, GameReward, TaskInfo, type TipInfo } from '../../../src/data/struct';
import { PageView, RichText } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZCustomerType, E_BIZDeviceType, E_BuyItemType, E_TaskType } from '../../../src/shared/enums';
import { CEBlockProfit, CEStreetBuilding } from '../../../src/shared/excel_extend/street';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { markSoughtCustomers } from '../../../src/wnds/business/mansion/soughtCustomers';
import { ask } from '../../../src/wnds/kit/requests';
import { WndStreetHeroTask } from '../../../src/wnds/street/WndStreetHeroTask';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_BIZStreetBuilding, E_BIZVenueType, E_GameFeature, E_HeroConfigId, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { BUILDING, Place, VENUE } from '../../../src/wnds/accredit/Place';
import { toggleStation } from '../../../src/wnds/accredit/stationing';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { flightsOf } from '../../../src/wnds/street/cultivation/WndStreetDevelopAnime';
import { WndExtraProfit } from '../../../src/wnds/street/WndExtraProfit';
import { WndStreetBuildingBuild } from '../../../src/wnds/street/WndStreetBuildingBuild';
import { WndStreetBuildingInside } from '../../../src/wnds/street/WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from '../../../src/wnds/street/WndStreetBuildingUpgrade';
import { WndStreetBusiness } from '../../../src/wnds/street/WndStreetBusiness';
import { WndStreetSavingsBox } from '../../../src/wnds/street/WndStreetSavingsBox';
import { signInRich } from '../../support/richPlayer';
import { cellsOf, textOf } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { server, give, role } = await signInRich(t);
await give(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.Accredit, 1));
const toasts: string[] = [];
// Toasts are collected as text instead of being shown. Several tests compare the whole list, so it
// must be empty when a test begins.
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
const { EquipmentStore, Barbecue, Bar } = E_BIZStreetBuilding;
const { CaoCao, ChangE, DaErWen, PanGu, SunWuKong } = E_HeroConfigId;
const street = () => MyServer.sdPlayer.business.streetMgr;
/**
 * The request is already under way when this is called, because the argument is evaluated first.
 * Running the clock for 100 ms gives the answer time to arrive before the promise is awaited.
 */
const later = async <T>(promise: Promise<T>): Promise<T> => {
  await t.run(100);
  return promise;
};

beforeEach(() => {
  WndMgr.clear();
  toasts.length = 0;
});

test('heroes come and go by slots; who works elsewhere stays there', async () => {
  const hall = new Place(VENUE, E_BIZVenueType.FightHall);
  // A seat holds a hero's id, or -1 while it is free.
  expect(hall.seats).toEqual([CaoCao, -1, -1]);
  expect(await later(toggleStation(hall, PanGu))).toBe(true);
  expect(hall.seats).toEqual([CaoCao, PanGu, -1]);
  expect(await later(toggleStation(hall, CaoCao))).toBe(true);
  // Leaving does not close the gap: PanGu keeps the second seat, and the first becomes free.
  expect(hall.seats).toEqual([-1, PanGu, -1]);
  expect(hall.isElsewhere(ChangE)).toBe(true);
  expect(await later(toggleStation(hall, ChangE))).toBe(false);

  const shop = new Place(BUILDING, Barbecue);
  // CaoCao can work here because he was taken out of the hall above; otherwise he would be refused
  // as ChangE was. The two fill the shop, so DaErWen changes no seat and causes the toast.
  for (const id of [CaoCao, SunWuKong]) await later(toggleStation(shop, id));
  await later(toggleStation(shop, DaErWen));
  expect([shop.seats, toasts.at(-1)]).toEqual([[CaoCao, SunWuKong], '已满员，请卸下已派驻的格斗家后再操作']);
});

test('the savings box leads into a shop also where heroes work already', async () => {
  const wnd = WndStreetSavingsBox.open();
  await t.run(400);
  const [working] = cellsOf(wnd.need('scroll_view_root'));
  // Guards the premise of the test: the first cell must be a shop with workers, or the tap below
  // would prove nothing about that case.
  expect(NodeUtils.need(working, 'work').active).toBe(true);
  t.tap(NodeUtils.need(working, 'btn_enter'));
  await t.run(300);
  expect(WndMgr.isWindowsInStack(WndStreetBuildingInside)).toBe(true);
});

test('a shop is built, works and rises', async () => {
  await give((player) => {
    player.putRes(E_ResId.Coin, 10_000_000);
    player.putRes(E_ResId.Experience, 10_000_000);
    player.putProperty(E_PlayerPropertyId.Charm, 100_000);
  });
  const build = WndStreetBuildingBuild.open(Bar);
  await t.run(400);
  const button = build.need('btn_build');
  t.tap(button);
  // The clock does not move between the two taps, so the second comes before any answer to the
  // first. Bar must still end at level 1, with an unlockTime of 0 because it is not opened yet.
  t.tap(button);
  await t.run(100);
  expect(street().getBuilding(Bar)).toMatchObject({ level: 1, unlockTime: 0 });

  const inside = WndStreetBuildingInside.open(Barbecue);
  await t.run(400);
  // The first test left CaoCao and SunWuKong in Barbecue, which fills it. One tap and the
  // confirmation bring the crew from two down to one.
  t.tap(NodeUtils.need(inside.need('scroll_view_root'), 'hero_item'));
  t.tap(inside.need('btn_confirm'));
  await t.run(200);
  expect(
    street()
      .getBuilding(Barbecue)
      ?.workMgr.getWorkHeroValues()
      .filter((id) => id > 0),
  ).toHaveLength(1);
  // Credits an hour of work directly, so there is income to collect without running the clock that
  // long. The cast drops the undefined that getBuilding may give; a missing shop would throw here.
  await give(
    ({ business }) => ((business.streetMgr.getBuilding(Barbecue) as { workMgr: { jobTime: number } }).workMgr.jobTime = E_Timer.Hour),
  );
  const coins = role.getRes(E_ResId.Coin);
  t.tap(inside.need('btn_receive'));
  await t.run(200);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  expect(role.getRes(E_ResId.Coin)).toBeGreaterThan(coins);
  WndMgr.clear();

  await give(({ business }) => assign(business.streetMgr.getBuilding(Barbecue), { visitorCount: 100_000 }));
  const upgrade = WndStreetBuildingUpgrade.open(Barbecue);
  await t.run(400);
  t.tap(upgrade.need('btn_upgrade'));
  await t.run(200);
  // A levelUpTime above zero marks an upgrade that has begun. The level itself rises in a later
  // step, which the test about customers goes through.
  expect(street().getBuilding(Barbecue)?.levelUpTime).toBeGreaterThan(0);
});

test('a shop pays what it promises: star souls by the hour, coins by the minute', async () => {
  const reward = [E_ResId.StarSoul, E_ResId.Coin];
  // Every profit row of Barbecue gets the same rates, so the result does not depend on the level
  // the shop has reached. The rows are changed in the shared table and stay so for the tests that
  // follow.
  for (const grade of CEBlockProfit.buildLevel.get(Barbecue) ?? []) assign(grade, { starSoul: 3, coin: 40, reward });
  const inside = WndStreetBuildingInside.open(Barbecue);
  await t.run(400);
  expect([1, 2].map((i) => textOf(inside.need(`board_efficient_${i}`), 'num'))).toEqual(['3/小时', '40/分钟']);
  // With scheduleTime set to now, the time worked is just the two hours in jobTime; the moment
  // that the request takes is too short to add a minute.
  await give(({ business }) =>
    assign(business.streetMgr.getBuilding(Barbecue)?.workMgr, { scheduleTime: t.platform.now(), jobTime: 2 * E_Timer.Hour }),
  );
  const before = reward.map((id) => role.getRes(id));
  await later(ask('business/building/RecvWorkIncome', { buildingId: Barbecue }));
  // Two hours at 3 an hour give 6 star souls, and 120 minutes at 40 a minute give 4800 coins.
  // Differences are compared because the player owns some of both already.
  expect(reward.map((id, i) => role.getRes(id) - before[i])).toEqual([2 * 3, 2 * 60 * 40]);
});

test('the first pick of this visit gives way, what was found right never does', async () => {
  await give(({ business: { streetMgr } }) => {
    // Adds just the shops that the player lacks, with an unlockTime other than 0 so that they
    // count as opened. Shops from earlier tests keep their state.
    for (const id of [1, 2, 3, 4, 5])
      if (!streetMgr.getBuilding(id)) streetMgr.parse({ building: { [id]: { id, level: 1, unlockTime: 1 } } }, true);
    streetMgr.streetManage.parse({ rightBuilding: { [EquipmentStore]: 1, [Barbecue]: 1 }, rightIncome: 20 });
  });
  const wnd = WndStreetBusiness.open();
  await t.run(400);
  const shops = wnd.need('store_btn_list').children.filter((one) => one.active);
  t.tap(wnd.need('btn_confirm_choice'));
  t.tap(shops[0]);
  // Confirming with nothing picked gives the first toast, and confirming with a single pick the
  // second, since two are needed.
  t.tap(wnd.need('btn_confirm_choice'));
  expect(toasts).toEqual(['请先选择店铺', '选中商店按钮不足2个']);
  for (const shop of shops.slice(1, 3)) t.tap(shop);
  const isPicked = (shop: (typeof shops)[0]): boolean => NodeUtils.need(shop, 'clicked').active;
  // The three taps exceed the two picks allowed, so the earliest one, shops[0], is dropped and the
  // later two stay.
  expect(shops.slice(0, 3).map(isPicked)).toEqual([false, true, true]);
  t.tap(wnd.need('btn_confirm_choice'));
  await t.run(200);
  expect(street().streetManage.settingTime).toBeGreaterThan(0);
});

test('each shop that was guessed right brings a share of all that the player earns', async () => {
  const now = t.platform.now();
  await give(({ business: { streetMgr } }) => {
    // Of the chosen shops 1, 2 and 4, just 1 and 2 are among the right ones. At a rightIncome of
    // 10 percent each, the share is 20 percent.
    streetMgr.streetManage.parse({ rightBuilding: { 1: 1, 2: 1, 3: 1 }, selectBuilding: { 1: 1, 2: 1, 4: 1 }, reward: {} });
    // The choice was made an hour ago and stops paying now, so exactly 60 minutes count, even
    // though the clock moves on while the request is answered. A lastRecvRewardTime of 0 means
    // that nothing was collected before.
    assign(streetMgr.streetManage, { settingTime: now - E_Timer.Hour, maxEffectiveTime: now, lastRecvRewardTime: 0, rightIncome: 10 });
  });
  const reply = await later(ask('business/street_manager/RecvStreetMgrReward', {}));
  const income = SDBusiness.getIncomePerMin(role).get(E_ResId.Coin) ?? 0;
  // An income of 50 coins a minute, for example, would give 50 * 60 * 0.2 = 600. Fractions are cut
  // off.
  expect(reply?.reward?.res?.numArr).toEqual([Math.floor(income * 60 * 0.2)]);
});

test('a choice that begins to pay when the former one has ended has paid for no time yet', async () => {
  const now = t.platform.now();
  await give(({ business: { streetMgr } }) => {
    // The time from which pay counts lies an hour ahead, so now minus that start is negative. The
    // window has to show zero for it, not a time below zero.
    const [settingTime, lastRecvRewardTime, maxEffectiveTime] = [now, now + E_Timer.Hour, now + 9 * E_Timer.Hour];
    assign(streetMgr.streetManage, { settingTime, lastRecvRewardTime, maxEffectiveTime });
  });
  const wnd = WndStreetBusiness.open();
  await t.run(1500);
  // The angle brackets belong to the markup around the value. Including them makes sure that the
  // zero is the whole value and not the end of a longer one.
  expect(wnd.need('time_label', RichText).text).toContain(`>${TimerUtils.getTimeDesc(0, 1)}<`);
});

// What is left over joins the last flight instead of making a small one: 12 in steps of 5 is 5 and
// 7. An amount below one step flies as it is, and zero gives no flight.
test.each([
  [10, 5, [5, 5]],
  [12, 5, [5, 7]],
  [3, 5, [3]],
  [0, 5, []],
])('%i points fly up in steps of %i as %j', (amount, step, flights) => expect(flightsOf(amount, step)).toEqual(flights));

test('a second hero waits until the first one has his slot, and takes the next; a second tap for the first one does nothing', async () => {
  const hall = new Place(VENUE, E_BIZVenueType.GravityChamber);
  const [first, second] = MyServer.sdPlayer.heroMgr.getHeroKeys().filter((id) => !hall.isElsewhere(id));
  // All three start before any answer is in. Had the second tap waited for the first to finish, it
  // would have taken the hero out again, as the first test shows; here it has to come back false
  // and leave him seated.
  const changes = [first, first, second].map((id) => toggleStation(hall, id));
  expect(await later(Promise.all(changes))).toEqual([true, false, true]);
  expect(hall.heroes).toEqual([first, second]);
});

test('the level that asks for customers is refused without them and reached with them, even while its window is open', async () => {
  await give((player) => {
    player.putRes(E_ResId.Coin, 10_000_000);
    // Sets level 2 and ends the upgrade that an earlier test began, so that the step to level 3 is
    // asked for. With every known customer's favorability at 0, the demand for customers is the
    // one that fails.
    assign(player.business.streetMgr.getBuilding(Barbecue), { level: 2, levelUpTime: 0, visitorCount: 1000 });
    for (const known of player.business.customerMgr.getTypeInfoValues()) known.favorability = 0;
  });
  const wnd = WndStreetBuildingUpgrade.open(Barbecue);
  await t.run(400);
  t.tap(wnd.need('btn_upgrade'));
  expect(toasts).toEqual([expect.stringMatching(/^点头之交的.+顾客不足/)]);
  await give(({ business: { customerMgr } }) => {
    // The window opened above stays open. Its next tap must judge by these new customers and not
    // by what it knew when it opened.
    for (const id of CDCustomer.dataMap.getKeys()) customerMgr.putTypeInfo(id, CustomerType.create({ id, favorability: 5000 }));
  });
  t.tap(wnd.need('btn_upgrade'));
  await t.run(200);
  expect(street().getBuilding(Barbecue)?.levelUpTime).toBeGreaterThan(0);

  const busy = WndStreetBuildingUpgrade.open(Barbecue);
  const ms = (CEStreetBuilding.streetBuilding.get(Barbecue)?.get(3)?.unlockTime ?? 0) * E_Timer.Second;
  // Backdates the start so that 1500 ms of the upgrade remain: if it takes 600 seconds, it began
  // 598.5 seconds ago. The button is therefore still hidden after 400 ms and back after another
  // 2500.
  await give(({ business }) => assign(business.streetMgr.getBuilding(Barbecue), { levelUpTime: t.platform.now() - ms + 1500 }));
  await t.run(400);
  expect(busy.need('btn_upgrade').active).toBe(false);
  await t.run(2500);
  // The same button that starts an upgrade also completes it once its time is over, and only then
  // does the level become 3.
  t.tap(busy.need('btn_upgrade'));
  await t.run(200);
  expect(street().getBuilding(Barbecue)?.level).toBe(3);
});

const { FindSpecialCustomer } = E_TaskType;
const { Zhubajie, Shaheshang } = E_BIZCustomerType;
/**
 * Returns a function, so that nothing is sent while the table of cases is being built; the test
 * decides when each deed happens.
 */
const found = (id: number) => () => ask('task/StatisticsTaskByClient', { taskType: FindSpecialCustomer, value: 1, params: [id] });
const photo = (type: E_BIZDeviceType) => () =>
  ask('task/PhotoTaskByClient', { photos: [{ deviceId: type * 100 + 1, customerIdArr: [Zhubajie] }] });

// The deeds in vain leave the task unfinished: finding the same customer twice does not stand in
// for the second one, and a photo at the wrong device does not count. The last deed completes it.
test.each([
  { about: 'customers', group: 1, inVain: [found(Zhubajie), found(Zhubajie)], last: found(Shaheshang) },
  { about: 'a photo', group: 4, inVain: [photo(E_BIZDeviceType.Sandbag)], last: photo(E_BIZDeviceType.BoxingRing) },
])("a hero's task about $about counts from its acceptance on, and pays", async ({ group, inVain, last }) => {
  const [taskId] = CDHeroQuestGroup.getData(group)?.questArr ?? [];
  await give(({ business }) => {
    const { heroTask } = business.streetMgr.getBuilding(Barbecue) as Building;
    assign(heroTask, { heroId: CaoCao, taskGroupId: group, acceptTime: 0, recvTime: 0 });
    heroTask.putTaskInfo(taskId, TaskInfo.create({ taskId }));
  });
  const wnd = WndStreetHeroTask.open(null, Barbecue);
  await t.run(400);
  // The completing deed is done once before the task is accepted. If it counted, the customer task
  // would be finished after the deeds in vain, and the check for the doing state would fail.
  await later(last());
  t.tap(wnd.need('btn_get'));
  await t.run(200);
  for (const deed of inVain) await later(deed());
  expect([wnd.need('state_doing').active, wnd.need('btn_receive').active]).toEqual([true, false]);
  await later(last());
  const diamonds = role.getRes(E_ResId.Diamond);
  t.tap(wnd.need('btn_receive'));
  await t.run(200);
  expect(role.getRes(E_ResId.Diamond)).toBeGreaterThan(diamonds);
});

test('whoever taps on after the last free refresh of a task pays nothing, however late its answer comes', async () => {
  await give(({ business, expendItemMgr }) => {
    // Two free refreshes are used up already, which leaves the one that the label shows.
    expendItemMgr.getExpendItemMap(E_BuyItemType.RefreshHeroTask)?.putExpendItem(Barbecue, ExpendItem.create({ buyCountByFree: 2 }));
    assign(business.streetMgr.getBuilding(Barbecue)?.heroTask, { heroId: CaoCao, taskGroupId: 1, acceptTime: 0, recvTime: 0 });
  });
  const wnd = WndStreetHeroTask.open(null, Barbecue);
  await t.run(400);
  const diamonds = role.getRes(E_ResId.Diamond);
  const price = (): string => textOf(wnd, 'price/num');
  expect(price()).toBe('免费:1次');
  // Answers take 400 ms while taps come every 180 ms, so more taps follow before the first answer
  // has used up the free refresh. By the end the price reads x10, yet none of the six taps may
  // have cost a diamond.
  server.trouble.delayMs = 400;
  for (let i = 0; i < 6; i++) {
    t.tap(wnd.need('btn_refresh'));
    await t.run(180);
  }
  // The server is shared by the whole file, so the delay has to be taken back before the next
  // test.
  server.trouble.delayMs = 0;
  expect([price(), role.getRes(E_ResId.Diamond)]).toEqual(['x10', diamonds]);
});

test('customers are looked for as long as the task that asks for them is there', async () => {
  const [taskId] = CDHeroQuestGroup.getData(1)?.questArr ?? [];
  markSoughtCustomers();
  await give(({ business, guideMgr, expendItemMgr }) => {
    guideMgr.putFeatureUnlockLog(E_GameFeature.HeroTask, 1);
    // Replaces the count of refreshes that the test before has run up for this shop.
    expendItemMgr.getExpendItemMap(E_BuyItemType.RefreshHeroTask)?.putExpendItem(Barbecue, ExpendItem.create({}));
    const { heroTask } = business.streetMgr.getBuilding(Barbecue) as Building;
    assign(heroTask, { heroId: CaoCao, taskGroupId: 1, acceptTime: 0, recvTime: 0 });
    // Earlier tests left other tasks on this shop; they are cleared so that just the one about
    // customers remains.
    heroTask.clearTaskInfoMap(true);
    heroTask.putTaskInfo(taskId, TaskInfo.create({ taskId }));
  });
  await later(ask('business/building/AcceptHeroTask', { buildingId: Barbecue }));
  expect(SDTask.customerList).toContain(Zhubajie);
  // No window is open here, so the list has to follow the answers to the requests alone: filled by
  // accepting, emptied when the refresh takes the task away.
  await later(ask('business/building/RefreshHeroTask', { buildingId: Barbecue }));
  expect(SDTask.customerList).toEqual([]);
});

test('the paper hints at a right shop under luck or under news, the chat at the others in any line', () => {
  const { streetManage: game } = role.business.streetMgr;
  const seen = new Set<string>();
  // Each round is drawn at random, so many are made: every one must keep the rules, and together
  // they must show all the variants listed at the end.
  for (let round = 0; round < 60; round++) {
    newRound(role, ITimer.getServerTime());
    const { luckInfo, newsInfo } = game;
    const rowOf = ({ isRelated, contentId }: TipInfo) => (isRelated ? CDRelevantNews : CDIrrelevantNews).getData(contentId);
    // The luck line comes from rows of type 1 and the news line from rows of type 2. Exactly one
    // of the two is related to a right shop.
    expect([rowOf(luckInfo)?.type, rowOf(newsInfo)?.type, luckInfo.isRelated]).toEqual([1, 2, !newsInfo.isRelated]);
    const hints = [luckInfo, newsInfo].filter(({ isRelated }) => isRelated).map(({ contentId }) => CDRelevantNews.getData(contentId));
    const said = game.getChatValues().flatMap(({ isRelated, contentId }) => (isRelated ? CDRelevantChat.getData(contentId) : []));
    const right = game.getRightBuildingKeys().filter((id) => game.getRightBuilding(id));
    // Paper and chat together must name all the right shops and no other. Unrelated chat lines
    // were left out above, as they hint at nothing.
    expect(new Set([...hints, ...said].map((row) => row?.buildingId))).toEqual(new Set(right));
    seen.add(`hint ${luckInfo.isRelated}`);
    // Records where the first unrelated chat line stands. A round without one would add "noise -1"
    // and fail the comparison below.
    seen.add(`noise ${game.getChatValues().findIndex(({ isRelated }) => !isRelated)}`);
  }
  expect([...seen].sort()).toEqual(['hint false', 'hint true', 'noise 0', 'noise 1', 'noise 2']);
});

test('the first shop that opens begins a round of the management, whose chat is a swipe away', async () => {
  await give(({ business: { streetMgr } }) => {
    streetMgr.streetManage.nextUpdateTime = 0;
    // An unlockTime of 0 with a buildingTime long past is a shop whose construction is over but
    // which is not opened yet, as the request below needs.
    assign(streetMgr.getBuilding(Bar), { unlockTime: 0, buildingTime: 1 });
  });
  await later(ask('business/building/BuildingUnlockComplete', { buildingId: Bar }));
  const wnd = WndStreetBusiness.open();
  await t.run(400);
  t.drag(wnd.need('important_info_bg'), -400, 0, 300);
  await t.run(1200);
  expect(wnd.need('page_view_root', PageView).page).toBe(1);
  // The list also holds inactive children, so the first visible line is taken.
  const [line] = wnd.need('chat_list').children.filter(({ active }) => active);
  t.tap(NodeUtils.need(line, 'btn_show_tip'));
  expect(NodeUtils.need(line, 'store_tip_box').active).toBe(true);

  // The next round opens it anew, with nothing beneath.
  WndExtraProfit.open(GameReward.create());
  // Any change of nextUpdateTime that reaches the client stands for a new round, so one more is
  // enough. The extra profit window must then be gone from the stack.
  await give(({ business }) => business.streetMgr.streetManage.nextUpdateTime++);
  await t.run(100);
  expect([WndExtraProfit, WndStreetBusiness].map((one) => WndMgr.isWindowsInStack(one))).toEqual([false, true]);
});
