/*
 * Starts the game without a display, signs in a rich player and checks single rules of the server
 * by sending requests as the client does. A test usually prepares the player inside give, sends
 * requests through ask, and then compares the reply or its refusal code with what the player
 * holds. All tests share one role, one server and one clock, so what a test changes stays for the
 * next ones. That is why counts are mostly compared with a value read just before, and why mocks,
 * pool times and the random source are put back.
 */
import { expect, test, vi } from 'vitest';
import { countDeed } from '../../server/deeds';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDBingoQuest, CDDrawBasic, CDEquipPoint, CDHeroBase, CDHeroQuestGroup, CDPushGoods, CDShopCustomer } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { AccreditInfo, DeviceTraining, Hero, TimeGiftPackage } from '../../src/data/struct';
import { setRandomSource } from '../../src/engine';
import { startHeadless } from '../../src/engine/testing';
import { httpClient } from '../../src/proto/HttpClient';
import '../../src/game/GameInterface';
import {
  E_BIZNpcType,
  E_BIZPlayerCultivationExtraTaskType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_BuyItemType,
  E_CardPoolType,
  E_ExtendBuilding,
  E_GameFeature,
  E_GoodsBuyMethod,
  E_HeroConfigId,
  E_LuckDrawCount,
  E_MiniWorldAction,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_RewardType,
  E_TaskCategory,
  E_TaskType,
  E_WeaponType,
} from '../../src/shared/enums';
import { CERelicQuest } from '../../src/shared/excel_extend/activity';
import { CEDrawTask } from '../../src/shared/excel_extend/draw';
import { CEEquipBasic } from '../../src/shared/excel_extend/equipment';
import { CEShopGoods } from '../../src/shared/excel_extend/shop';
import type { GameApi, GameReply, GameRequest } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { SDSpecificTraining } from '../../src/shared/server_data/SDSpecificTraining';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { SDWeapon } from '../../src/shared/server_data/SDWeapon';
import { signInRich } from '../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role, server, give } = await signInRich(t);
const { Coin, Diamond, Vitality, EightHourBattery, EnergyShards, MeteoricIron } = E_ResId;
const { Success, ConditionNotMet, ExpendItemLimit, TimeOver } = E_MsgCode;
const { FightHall, Mansion } = E_BIZVenueType;

/** What the reply holds, or the code of the refusal. */
async function ask<K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | number> {
  // The reply is not awaited at once: the clock of the test has to run on first, and only then is
  // the result picked up. Without a client or an error code the outcome is -1.
  const reply = MyServer.wsClient?.callApi(name, request);
  await t.run(100);
  const result = await reply;
  return result?.isSucc ? result.res : Number(result?.err.code ?? -1);
}
/**
 * Replies are objects and refusals are numbers, so any object counts as Success. This lets tests
 * compare both kinds of outcome with one expectation.
 */
const codeOf = (outcome: object | number): number => (typeof outcome === 'number' ? outcome : Success);

test('customers train again after a training, and others come only when there are some', async () => {
  const all = role.business.getVenue(FightHall)?.specificTraining;
  const known = role.business.customerMgr.getTypeInfoKeys();
  // Gives each known kind of customer one training, under ids from 9000 on, and removes those who
  // wait. The two times decide the case: (1, 0) is a training that has begun and not been
  // collected, (0, 1) one that is over.
  const train = (startTime: number, recvTime: number): unknown =>
    give(() => {
      all?.clearWaitCustomerMap(true);
      for (const [i, customerId] of known.entries())
        all?.putDeviceTraining(
          9000 + i,
          DeviceTraining.create({ deviceId: 9000 + i, startTime, recvTime, trainingCustomer: { customerId } }),
        );
    });
  const refresh = async (): Promise<number> =>
    codeOf(await ask('business/venue/training/VenueRefreshTrainingCustomer', { venueId: FightHall }));
  const before = role.getRes(Diamond);
  await train(1, 0);
  // With everybody in training there is nobody who could come, so the refusal must leave the
  // diamonds as they were.
  expect([await refresh(), role.getRes(Diamond)]).toEqual([ConditionNotMet, before]);
  await train(0, 1);
  expect(await refresh()).toBe(Success);
  expect(role.getRes(Diamond)).toBe(before); // the first time is free
  const guests = all?.getWaitCustomerValues() ?? [];
  // Three guests have to wait now, and each must ask for something; an empty list of requirements
  // would fail here.
  expect(guests.map((guest) => guest.getTrainingRequireKeys().length > 0)).toEqual([true, true, true]);
  // Before his first training, nobody asks more than the player has.
  const needs = guests.flatMap((guest) => guest.getTrainingRequireValues());
  // The promise holds for newcomers only, so it is checked just when the history counts no
  // scheduled training yet.
  if (!role.taskMgr.getTaskHistoryStatistics(0)?.getCount(E_TaskType.ScheduleTraining))
    expect(SDSpecificTraining.isMeetAllRequire(role, FightHall, needs)).toBe(true);
});

test('heroes pay what they have earned in the mansion', async () => {
  const [heroId] = role.heroMgr.getHeroKeys();
  await give(() => {
    const place = role.business.getVenue(Mansion)?.accreditMgr;
    place?.putAccreditHero(0, heroId);
    // Both times lie an hour back, so that there is some income to collect when the request
    // arrives.
    const lastRecvTime = t.platform.now() - E_Timer.Hour;
    place?.putAccreditInfo(heroId, AccreditInfo.create({ heroId, accreditTime: lastRecvTime, lastRecvTime }));
  });
  const reply = await ask('business/RecvHeroAccreditIncome', { venueId: Mansion, buildingId: 0, heroId });
  // The amount is left open; it is enough that at least one number is paid out.
  expect(reply).toMatchObject({ reward: { res: { numArr: expect.arrayContaining([expect.any(Number)]) } } });
});

test('hours of an income that there is not are kept', async () => {
  await give(() => role.putRes(EightHourBattery, 5));
  // A speed of 0 means that eight hours would yield nothing. The request must then fail without
  // using up the five batteries, which is seen in the next expectation.
  const speed = vi.spyOn(role.business, 'getEarnSpeed').mockReturnValue(0);
  expect(await ask('backpack/UseItem', { itemId: EightHourBattery, itemNum: 5 })).toBe(E_MsgCode.NoIncome);
  speed.mockReturnValue(1);
  const had = role.getRes(EnergyShards);
  // The entries are evaluated from left to right, so the batteries are counted before the second
  // request uses them.
  expect([role.getRes(EightHourBattery), codeOf(await ask('backpack/UseItem', { itemId: EightHourBattery, itemNum: 5 }))]).toEqual([
    5,
    Success,
  ]);
  // At a speed of 1 a minute, one battery is worth 8 * 60 = 480, and five of them 2400.
  expect(role.getRes(EnergyShards)).toBe(had + 5 * 480);
  // Later tests read the real speed again, such as the one about coins in chests.
  speed.mockRestore();
});

test('a hero whom the player has already comes, and is told, as pieces', async () => {
  const [legendBox, { CaoCao }] = [23003, E_HeroConfigId];
  // The hero is taken away first, so that the first of the four boxes brings him and the other
  // three find him there already.
  await give(() => {
    role.heroMgr.removeHero(CaoCao);
    role.putRes(legendBox, 4);
  });
  const open = (itemNum: number): Promise<unknown> => ask('backpack/UseItem', { itemId: legendBox, itemNum, seq: 0 });
  const piece = SDHero.getHeroPieceId(CaoCao);
  const had = role.getRes(piece);
  expect(await open(1)).toMatchObject({ reward: { hero: { idArr: [CaoCao], starArr: [5] } } });
  // Three boxes at 50 pieces each make 150. The reply must name the pieces and not the hero, and
  // the player's own count must agree with it.
  expect(await open(3)).toMatchObject({ reward: { res: { idArr: [piece], numArr: [150] } } });
  expect(role.getRes(piece)).toBe(had + 150);
});

test('the highest levels count for quests, also after they were given back', async () => {
  const { HeroMaxLevel, WeaponMaxLevel } = E_TaskType;
  const reached = (): number[] =>
    [HeroMaxLevel, WeaponMaxLevel].map((type) => SDTask.getHistoryTaskProcess(MyServer.sdPlayer, type, [], E_TaskCategory.Main));
  // The levels are set on the hero at place 0 of the starting team and on the weapon in use, the
  // same two that the requests below take out and reset.
  await give(({ heroMgr, weaponMgr }) => {
    assign(heroMgr.getHero(heroMgr.startingHero.getHero(0)), { level: 150 });
    assign(weaponMgr.getWeapon(weaponMgr.useWeaponId), { level: 55 });
  });
  const before = reached();
  expect(codeOf(await ask('hero/OutStartingTeam', { siteNum: 0 }))).toBe(Success);
  expect(codeOf(await ask('player/weapon/ResetWeapon', { weaponId: role.weaponMgr.useWeaponId }))).toBe(Success);
  // The first pair shows that the levels were counted at all, the second that they still count
  // once hero and weapon have been given back.
  expect([before, reached()]).toEqual([
    [150, 55],
    [150, 55],
  ]);
});

test('what the levels of equipment have taken comes back when it is melted, whether that succeeds or not', async () => {
  const { heroEquipMgr } = role.heroMgr;
  const greenWeapon = CEEquipBasic.campPartQuality.get(0)?.get(1)?.get(1)?.getKeys()[0] ?? 0;
  // The number of pieces before the gift marks where the new ones begin. Both slices rely on new
  // pieces standing behind the old ones.
  const before = heroEquipMgr.getHeroEquipKeys().length;
  await give(() => {
    SDRes.addComRes(role, E_RewardType.HeroEquipment, greenWeapon, 4);
    for (const piece of heroEquipMgr.getHeroEquipValues().slice(before)) piece.level = 3;
  });
  const idArr = heroEquipMgr.getHeroEquipKeys().slice(before);
  const reply = await ask('hero/equip/HeroEquipSynthesis', { idArr });
  // A piece that can no longer be found under its id has been melted. Counting them this way works
  // for either result of the synthesis, as the refund is compared with what is really gone.
  const melted = idArr.filter((id) => !heroEquipMgr.getHeroEquip(id)).length;
  // Without this, a request that melted nothing would have nothing to refund and prove little.
  expect(melted).toBeGreaterThan(0);
  // Levels 2 and 3 cost 2500 coins and 5 irons together.
  expect(reply).toMatchObject({ reward: { res: { idArr: [Coin, MeteoricIron], numArr: [2500 * melted, 5 * melted] } } });
});

test('a game in a shop of the street counts in the ranking, and can be continued', async () => {
  await give(() => role.putRes(E_ResId.ActionValue, 5));
  const visit = { buildingId: E_BIZStreetBuilding.Barbecue, rightEnvCond: 0, extraTaskType: E_BIZPlayerCultivationExtraTaskType.Game };
  const again = { buyMethod: E_ResBuyMethod.OtherRes, isReborn: true };
  // No game has been started yet, so there is none to continue. The same request succeeds below,
  // after the first result has been sent.
  expect(codeOf(await ask('mini_world/MWMiniGameStart', again))).toBe(ConditionNotMet);
  expect(codeOf(await ask('business/building/PlayerCultivation', visit))).toBe(Success);
  t.step(E_Timer.Minute);
  const places: unknown[] = [];
  // The game ends with 40 points, is continued, and ends again with 300. The continuation has to
  // stand between the two results.
  for (const score of [40, 300]) {
    places.push(await ask('mini_world/MWMiniGameUploadResult', { score }));
    if (score === 40) expect(codeOf(await ask('mini_world/MWMiniGameStart', again))).toBe(Success);
  }
  const [first, second] = places as { newRank: number }[];
  // A smaller number is a better place: the higher score must move the player up, and to the very
  // top.
  expect([first.newRank > second.newRank, second.newRank]).toEqual([true, 1]);
});

test('guests help as often as their rows say', async () => {
  await give(() => {
    // Cards and levels are taken away first, so that the limits and prices below are those of a
    // player without privileges.
    for (const card of role.vipMgr.getVipKeys()) role.vipMgr.removeVip(card, true);
    role.vipMgr.vipLevel = 0;
    role.playerInfo.createTime -= E_Timer.Day;
    role.putRes(Diamond, 10_000);
    role.putRes(Vitality, 100);
    for (const type of [E_BuyItemType.NpcXLZ, E_BuyItemType.NpcAML])
      role.expendItemMgr.getExpendItemMap(type)?.getExpendItem(type)?.parse({}, false);
  });
  const crowds: number[] = [];
  for (let i = 0; i < 7; i++) crowds.push(codeOf(await ask('business/customer/CompleteNpcEvent', { npcId: E_BIZNpcType.JianMeiXiaoLiZi })));
  // Six visits succeed and cost 20, 40 and four times 60, together 300 diamonds, which leaves
  // 9700. The seventh is refused and must cost nothing.
  expect([crowds, role.getRes(Diamond)]).toEqual([[...Array(6).fill(Success), ExpendItemLimit], 10_000 - 20 - 40 - 4 * 60]);

  const help = async (): Promise<number> => {
    // What the last help left behind is wiped before each request, so the second one meets the
    // limit and not a help that is still running.
    assign(role.business.autoConsumeVitality, { useTime: 0, vitality: 0 });
    return codeOf(await ask('business/UseAutoConsumeVitality', {}));
  };
  // One help takes 10 of the 100 vitality; the refused one takes none.
  expect([await help(), await help(), role.getRes(Vitality)]).toEqual([Success, ExpendItemLimit, 90]);
});

test('looks come with the levels of the association, and rarer weapons give more pieces', async () => {
  const looks = (): boolean[] => [4, 5, 6].map((id) => MyServer.sdPlayer.settingsMgt.getPlayerSkinUnlock(id) > 0);
  await give(() => {
    // The looks are locked first, so that those found open afterwards were opened by the level set
    // here.
    for (const id of [4, 5, 6]) role.settingsMgt.putPlayerSkinUnlock(id, 0);
    role.vipMgr.vipLevel = 8;
  });
  // The level was written straight into the player. A request has to pass through the server
  // before the looks are read.
  await ask('general_count/RecoverCount', { resId: Vitality });
  expect(looks()).toEqual([true, true, false]);
  // A duplicate of the one weapon is worth 100 pieces, that of the other 50.
  expect([E_WeaponType.HeiJingQuanBi, 1000].map((id) => SDWeapon.getDuplicatePieceCount(id))).toEqual([100, 50]);
});

test('a shop never offers the task of another one or the same twice running, nor asks for customers who do not come yet, and three changes are free', async () => {
  // Shops that are not unlocked are left out, since the count of different tasks is compared with
  // the number of shops.
  const shops = role.business.streetMgr.getBuildingValues().filter(({ unlockTime }) => unlockTime > 0);
  const [shop] = shops;
  const buildingId = shop?.id ?? 0;
  role.guideMgr.putFeatureUnlockLog(E_GameFeature.HeroTask, 1);
  t.step(E_Timer.Day);
  await ask('player/ScheduledUpdate', {});
  // A set drops duplicates, so its size equals the number of shops only if no two of them share a
  // task group.
  expect(new Set(shops.map(({ heroTask }) => heroTask.taskGroupId)).size).toBe(shops.length);
  const item = role.expendItemMgr.getExpendItemMap(E_BuyItemType.RefreshHeroTask)?.getExpendItem(buildingId);
  const before = role.getRes(Diamond);
  // With no kinds of customers known, each task offered below must be one that needs none, which
  // the row shows with isCustomer 0.
  role.business.customerMgr.clearTypeInfoMap(true);
  for (let i = 0; i < 4; i++) {
    // The group is read before the request, as the new one is compared just with its predecessor;
    // an older one may return.
    const group = shop?.heroTask.taskGroupId;
    expect(codeOf(await ask('business/building/RefreshHeroTask', { buildingId }))).toBe(Success);
    expect(shop?.heroTask.taskGroupId).not.toBe(group);
    expect(CDHeroQuestGroup.getData(shop?.heroTask.taskGroupId)?.isCustomer).toBe(0);
  }
  // Of the four changes three are counted as free, and the last costs 10 diamonds.
  expect([item?.buyCountByFree, before - role.getRes(Diamond)]).toEqual([3, 10]);
});

test('visitors take what the log tells, and shields turn raids away', async () => {
  await give(() => {
    const { playerInfo, miniWorldMgr, overviewMgr } = role;
    overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, 1);
    // Twelve hours of absence are what the three entries of the log stand for.
    playerInfo.lastLogoutTime = playerInfo.loginTime - 12 * E_Timer.Hour;
    // There are as many shields as entries, so even if all three were raids, none could get
    // through.
    miniWorldMgr.shieldCount = 3;
    role.putRes(Coin, 10_000_000);
  });
  const reply = await ask('mini_world/MWGetLog', {});
  // A refusal becomes an empty log, which then fails the expected length of 3.
  const log = typeof reply === 'number' ? [] : reply.logList;
  const raids = log.filter(({ action }) => action === E_MiniWorldAction.PVP);
  // Each raid uses up one shield: with two raids in the log, one shield is left. No raid may carry
  // a truthy actionParam.
  expect([log.length, role.miniWorldMgr.shieldCount, raids.some(({ actionParam }) => actionParam)]).toEqual([3, 3 - raids.length, false]);
  // Whoever looks again meets nobody new.
  await ask('mini_world/MWGetLog', {});
  // The coins were set to exactly ten million, so the difference is the whole loss. It must equal
  // the sum in the first log; if the second look took anything more, the two would differ.
  expect(10_000_000 - role.getRes(Coin)).toBe(log.reduce((sum, { resNumArr }) => sum + resNumArr[0], 0));
});

test('time online counts for the tasks of the bingo', async () => {
  const quest = CDBingoQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.OnlineTime);
  const taskId = quest?.questId ?? 0;
  // The bingo is given this one task, so the test does not depend on which tasks the player was
  // dealt.
  await give(() => role.activityMgr.bingoActivity.parse({ task: { [taskId]: { taskId } } }, true));
  const take = async (minutes: number): Promise<number> => {
    // The login is set to this very moment, so that only the minutes given here count as time
    // online.
    assign(role.playerInfo, { todayGameTime: minutes * E_Timer.Minute, loginTime: t.platform.now() });
    return codeOf(await ask('activity/bingo/BingoRecvTaskReward', { taskId }));
  };
  // No minutes are refused, and exactly the target is enough.
  expect([await take(0), await take(quest?.target ?? 0)]).toEqual([ConditionNotMet, Success]);
});

test('the prize of a round of relic tasks waits until their own rewards are taken', async () => {
  const chapterId = SDActivity.getRelicCurrentChapter(role);
  const tasks = CERelicQuest.task.get(chapterId) ?? [];
  await give(() => {
    // The deeds fulfil the tasks, but their rewards are still there. That is the state in which
    // the prize of the round must be refused.
    for (const { questType } of tasks) countDeed(role, questType, 10_000);
  });
  const takeRound = async () => codeOf(await ask('activity/relic/RelicRecvTaskChapterReward', { chapterId }));
  const early = await takeRound();
  // The tasks are taken one after the other; the last of them opens the prize.
  for (const { id } of tasks) await ask('activity/relic/RelicRecvTaskReward', { taskId: id });
  expect([early, await takeRound()]).toEqual([ConditionNotMet, Success]);
});

test('coins in chests keep their worth', async () => {
  await give(() => {
    role.putRes(E_ResId.Chest1, 2);
    role.business.putEarnSpeed(Coin, 1_000_000);
  });
  const before = role.getRes(Coin);
  await ask('luck_draw/LuckDrawChest', { chestId: E_ResId.Chest1, count: 2 });
  // Two chests have to bring at least five times the speed each. At a speed of 1,000,000 that is
  // 10,000,000 coins; more is allowed.
  expect(role.getRes(Coin) - before).toBeGreaterThanOrEqual(2 * 5 * role.business.getEarnSpeed(Coin));
});

test('the piggy bank pays out what it holds, and is empty then', async () => {
  const { piggyBank } = role.activityMgr;
  await give(() => {
    // The bank is neither paid out nor past its time, so nothing but its content decides the
    // result.
    assign(piggyBank, { finishTime: t.platform.now() + E_Timer.Hour, isRecv: false });
    piggyBank.putResMap(MeteoricIron, 500);
  });
  const before = role.getRes(MeteoricIron);
  await ask('activity/RecvPiggyBankReward', {});
  // Both sides are checked: the player gets the full 500, and the bank keeps none that could be
  // paid a second time.
  expect([role.getRes(MeteoricIron) - before, piggyBank.getResMap(MeteoricIron)]).toEqual([500, 0]);
});

test('packs with coupons are sold as long as their pool is open, and then nobody draws either', async () => {
  const pool = role.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.HeroEquip) ?? expect.fail();
  const shop = CEShopGoods.shopGoods.get(CDDrawBasic.getData(pool.cardPoolId)?.goodsShopId ?? 0)?.getValues() ?? [];
  // Packs whose first price is 0 or missing are chosen, so that a refusal cannot come from a lack
  // of money.
  const [{ id: goodsId, currencyType }] = shop.filter(({ buyPrice }) => !buyPrice[0]);
  const buy = async () => codeOf(await ask('shop/BuyGoods', { goodsId, currencyType: currencyType[0], buyCount: 1 }));
  const { endTime } = pool;
  // One millisecond past the end is enough to close the pool for both the shop and the draw.
  pool.endTime = t.platform.now() - 1;
  const late = [
    await buy(),
    await ask('luck_draw/LuckDrawCard', { cardPoolType: pool.cardPoolType, drawCountType: E_LuckDrawCount.OneDraw }),
  ];
  // The old end is put back before the third purchase, which must succeed, and for later tests
  // that use the same pool.
  pool.endTime = endTime;
  expect([...late, await buy()]).toEqual([TimeOver, TimeOver, Success]);
});

test('gifts of the moment and the customer of the showcase are sold in their time only', async () => {
  const { shopMgr } = role;
  const { type, id, goodsId } = CDPushGoods.dataMap.getValues()[0];
  const { shopId } = CDShopCustomer.dataMap.getValues()[0];
  const buy = async (one: number) => codeOf(await ask('shop/BuyGoods', { goodsId: one, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 }));
  // Puts the same end on the gift and on the customer's shop, then buys from both. The log of the
  // gift holds its end under the id of the row, while the package itself is stored under its type.
  const buyBoth = async (endTime: number): Promise<number[]> => {
    shopMgr.putTimeGiftPackage(type, TimeGiftPackage.create({ type, id: type, pushLog: { [id]: endTime } }));
    shopMgr.customerShopMgr.endTime = endTime;
    return [await buy(goodsId[0]), await buy(shopId)];
  };
  const now = t.platform.now();
  // An end one millisecond ago refuses both purchases, and one that is an hour ahead allows both.
  expect([await buyBoth(now - 1), await buyBoth(now + E_Timer.Hour)]).toEqual([
    [TimeOver, TimeOver],
    [Success, Success],
  ]);
});

test('the whole server hunts for treasures, also while the player does not', async () => {
  const pool = role.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.HeroEquip) ?? expect.fail();
  const { startTime, endTime } = pool;
  const steps = CDEquipPoint.dataMap.getValues();
  // Moves the pool's span of seven days so that the given number of them has passed: with 3, it
  // began three days ago and ends in four. The result is how many steps the reported draw count
  // has reached.
  const reached = async (passed: number): Promise<number> => {
    assign(pool, { startTime: t.platform.now() - passed * E_Timer.Day, endTime: t.platform.now() + (7 - passed) * E_Timer.Day });
    const { drawCount = 0 } = (await ask('luck_draw/GetDrawServerAchievement', { cardPoolType: pool.cardPoolType })) as {
      drawCount?: number;
    };
    return steps.filter(({ point }) => drawCount >= point).length;
  };
  const counts = [await reached(0), await reached(3), await reached(6.9)];
  assign(pool, { startTime, endTime });
  // The player draws nothing in between, so the steps come from the time that has passed alone:
  // none at the start, three after three days, and four shortly before the end.
  expect(counts).toEqual([0, 3, 4]);
});

// The first task of the pool is tried before and after drawing. The early attempt must fail, or
// the later success would not show that the draws did it.
test.each([E_CardPoolType.FeastHero, E_CardPoolType.FeastWeapon])(
  'draws of feast %i do the tasks that lead back to it',
  async (cardPoolType) => {
    const pool = role.luckDrawMgr.getLuckDrawInfo(cardPoolType) ?? expect.fail();
    const [quest] = CEDrawTask.activityTask.get(pool.cardPoolId)?.getValues() ?? [];
    await give(() => role.putRes(CDDrawBasic.getData(pool.cardPoolId)?.expendItem ?? 0, 1000));
    const take = async () => codeOf(await ask('luck_draw/RecvLuckDrawTaskReward', { taskId: quest.questId }));
    const early = await take();
    // Draws go in tens until the target is reached or passed: a target of 25 takes three rounds,
    // 30 draws.
    for (let drawn = 0; drawn < quest.target; drawn += 10)
      await ask('luck_draw/LuckDrawCard', { cardPoolType, drawCountType: E_LuckDrawCount.TenDraw });
    expect([early, await take()]).toEqual([ConditionNotMet, Success]);
  },
);

const { OneDraw, TenDraw } = E_LuckDrawCount;
test.each([
  ['at once', [OneDraw, TenDraw]],
  ['one by one', Array<E_LuckDrawCount>(10).fill(OneDraw)],
])("a newcomer's first draw brings a hero, and ten fill the first team, %s, whatever the luck", async (_, draws) => {
  // Without heroes and with a draw count of 0 the player stands as a newcomer. Eleven coupons
  // cover the longer way, one draw and then ten; the other way uses ten.
  await give(() => {
    role.heroMgr.clearHeroMap(true);
    assign(role.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal), { totalDrawCount: 0 });
    role.putRes(E_ResId.DrawCoupon, 11);
  });
  // A source that returns 0 every time leaves nothing to chance, so the heroes must come from the
  // rule for newcomers.
  setRandomSource(() => 0);
  const heroes: number[] = [];
  for (const drawCountType of draws) {
    const reply = await ask('luck_draw/LuckDrawCard', { cardPoolType: E_CardPoolType.Normal, drawCountType });
    expect(codeOf(reply)).toBe(Success);
    // The number of heroes owned is noted after each request, so the first entry belongs to the
    // first single draw and the last to the end of the series.
    heroes.push(role.heroMgr.hero.size());
  }
  expect([heroes[0], heroes.at(-1)]).toEqual([1, 6]);
  // Hands the choice back to the default source, so that later draws do not run on zeros.
  setRandomSource(null);
});

test('who has all heroes gets his first draw, too', async () => {
  await give(() => {
    // With each hero of the table owned, the rule for the first draw finds no new one to give. The
    // draw must go through all the same.
    for (const configId of CDHeroBase.dataMap.getKeys()) role.heroMgr.putHero(configId, Hero.create({ configId, level: 1, starLevel: 1 }));
    assign(role.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal), { totalDrawCount: 0 });
    role.putRes(E_ResId.DrawCoupon, 1);
  });
  const draw = { cardPoolType: E_CardPoolType.Normal, drawCountType: E_LuckDrawCount.OneDraw };
  expect(codeOf(await ask('luck_draw/LuckDrawCard', draw))).toBe(Success);
});

test('ten draws bring ten prizes, also equal ones', async () => {
  await give(() => role.putRes(E_ResId.DrawWeapon, 10));
  const draw = { cardPoolType: E_CardPoolType.NormalWeapon, drawCountType: E_LuckDrawCount.TenDraw };
  const { reward } = (await ask('luck_draw/LuckDrawCard', draw)) as GameReply<'luck_draw/LuckDrawCard'>;
  // Prizes may be resources or weapons, so the entries of both lists are added, such as 7 and 3.
  // Entries are counted and not amounts: two equal prizes merged into one would leave 9.
  expect((reward?.res?.idArr?.length ?? 0) + (reward?.weapon?.idArr.length ?? 0)).toBe(10);
});

test('a player without a name gets one of his own', async () => {
  // As in ask, the login is started, the clock runs on, and only then is the answer awaited.
  const login = httpClient.callApi('Login', { account: 'nameless', password: 'x' });
  await t.run(100);
  const signedIn = await login;
  const token = signedIn.isSucc ? signedIn.res.token : '';
  expect(codeOf(await ask('player/LoginGame', { token, serverId: 's1', nickName: '' }))).toBe(Success);
  const names = server.roles.all.map(({ player }) => player.playerInfo.nickname);
  // The server must know exactly two players now, and the second must have a name that differs
  // from the first one's.
  expect([names.length, names[1] !== '', names[1] !== names[0]]).toEqual([2, true, true]);
});
