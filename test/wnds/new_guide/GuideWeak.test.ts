import { expect, test } from 'vitest';
import { Button } from '../../../src/api/nodes/button/Button';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { assign } from '../../../src/api/utils/assign';
import { CDDevice, type CDDeviceLevel, CDExtendBuilding, CDMainQuest, CDPlayerLevel, CDVenueLevel } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type Building, Device, Event, ExpendItem } from '../../../src/data/struct';
import { platform, SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_BuyItemType,
  E_ClientWeakGuide,
  E_ExtendBuilding,
  E_GameFeature,
  E_PlayerPropertyId,
  E_ResId,
  E_TaskType,
} from '../../../src/shared/enums';
import { CEPlayerExp, CEPlayerLevel } from '../../../src/shared/excel_extend/player';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDStreet } from '../../../src/shared/server_data/SDStreet';
import { canGrow, nextDeviceLevel } from '../../../src/shared/server_data/terms';
import { selectWeakGuideHero } from '../../../src/wnds/hero/weakGuideHero';
import { earningsHooks } from '../../../src/wnds/new_guide/earnings';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { wayToMansion, weakNode } from '../../../src/wnds/new_guide/guideNodes';
import { nextStep, noteLoss } from '../../../src/wnds/new_guide/missing';
import { hallOfQuest } from '../../../src/wnds/new_guide/questHalls';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

class Screen extends Wnd {
  override fullScreen = true;
}
class Home extends Screen {}
class Street extends Screen {}
class Battle extends Screen {}

test('the hand follows the quest from screen to screen and goes when the player does something else', async () => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  MyServer.sdPlayer = samplePlayer(platform.now());
  pages.mansion.bring(Home);
  GuideWeak.init();
  const button = (wnd: Wnd, x: number): SceneNode => {
    const node = new SceneNode('button');
    assign(node, { width: 100, height: 100, x });
    wnd.addChild(node);
    Button.addDefaultListener(node, () => {});
    return node;
  };
  const lit = (): SceneNode | null | undefined => GuideMain.guideState.light?.node;
  const home = Home.open();
  const [work, other] = [button(home, 150), button(home, -150)];
  // The present quest is to send somebody to work in the street.
  weakNode(work, [E_TaskType.BuildingWork]);
  weakNode(other, [E_TaskType.BuildingWork], { param: 7 });

  GuideWeak.checkGuide();
  await t.run(100);
  expect(lit()).toBe(work);
  t.tap(work);
  await t.run(50);
  expect(GuideWeak.inGuide).toBe(true);

  // Covered, it leads back first; in the screen that covers it, it may lead on.
  const street = Street.open();
  const [back, shop] = [button(street, 0), button(street, 200)];
  wayToMansion(back);
  // The second of two taps lands here, too: it is held back, or hits no button.
  t.tap(shop);
  const { x: beside, y: there } = home.toWorld({ x: 100, y: 0 });
  t.touch('start', beside, there);
  t.touch('end', beside, there);
  await t.run(300);
  expect(lit()).toBe(back);
  weakNode(shop, [E_TaskType.BuildingWork]);
  await t.run(300);
  expect(lit()).toBe(shop);
  // Of a button a part may be lit.
  const part = assign(new SceneNode('part'), { width: 100, height: 50, y: 25 });
  shop.addChild(part);
  weakNode(part, [E_TaskType.BuildingWork]);
  await t.run(300);
  expect(lit()).toBe(part);
  const { x, y } = shop.toWorld({ x: 0, y: -25 });
  t.touch('start', x, y);
  t.touch('end', x, y);
  await t.run(50);
  expect(GuideWeak.inGuide).toBe(true);
  t.tap(back);
  await t.run(50);
  expect([GuideWeak.inGuide, lit()]).toEqual([false, undefined]);
  street.close();
  // The quest may go on in a screen alone that was opened from the mansion.
  work.destroy();
  const hall = Street.open();
  weakNode(button(hall, 0), [E_TaskType.BuildingWork]);
  const battle = Battle.open();
  const leave = button(battle, 0);
  wayToMansion(leave);
  GuideWeak.checkGuide();
  await t.run(300);
  expect(lit()).toBe(leave);
  GuideWeak.giveUp();
  for (const wnd of [battle, hall]) wnd.close();

  // A feature's own guide has one quest of its own.
  const count = CDMainQuest.dataMap.size();
  for (let i = 0; i < 2; i++) {
    GuideWeak.startClientGuide(E_ClientWeakGuide.ReplaceMansionSkin);
    expect(GuideWeak.taskConfig?.questType).toBe(-E_ClientWeakGuide.ReplaceMansionSkin);
    GuideWeak.giveUp();
  }
  expect(CDMainQuest.dataMap.size()).toBe(count + 1);
  t.stop();
});

test('a quest whose deed would be refused leads to what is missing first', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.ExpendBuilding, param: [E_ExtendBuilding.AbilityChamber] });
  const next = (): readonly number[] => {
    const { questType, param } = nextStep(quest);
    return [questType, ...param];
  };
  const { needPlayerLevel, needPopularity, need5d } = CDExtendBuilding.getData(quest.param[0]) as CDExtendBuilding;
  const [attribute, level] = need5d;
  const { Popularity } = E_PlayerPropertyId;
  player.putRes(E_ResId.Experience, 0);
  for (const id of [attribute, Popularity]) player.putProperty(id, 0);
  expect(next()).toEqual([E_TaskType.PassBossLevel]);
  player.putRes(E_ResId.Experience, CDPlayerLevel.getData(needPlayerLevel)?.exp ?? 0);
  expect(next()).toEqual([E_TaskType.Dimension, attribute]);
  // A shop that waits for its opening trains nobody yet.
  const school = assign(player.business.streetMgr.getBuilding(E_BIZStreetBuilding.Barbecue), { unlockTime: 0 });
  expect(next()).toEqual([E_TaskType.UnlockBuilding, E_BIZStreetBuilding.Barbecue]);
  assign(school, { unlockTime: 1 });
  player.putProperty(attribute, CEPlayerExp.levelNeedAllExp.get(attribute)?.get(level) ?? 0);
  expect(next()).toEqual([E_TaskType.Property, Popularity]);
  player.putProperty(Popularity, needPopularity);
  player.putRes(E_ResId.Coin, 1e9);
  expect(next()).toEqual([E_TaskType.ExpendBuilding, ...quest.param]);
});

test('whoever lacks the price is led to what lies ready, then to shops without work, and hears at last how it comes', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const {
    ExpendBuilding,
    WeaponMaxLevel,
    UnlockBuilding,
    UnlockDevice,
    BusinessLevel,
    DrawCardCount,
    StartTeamHeroCount,
    MWUnLuckBoard,
    Property,
  } = E_TaskType;
  const { CoinPerMin, BookPerMin } = E_PlayerPropertyId;
  const { Coin, EnergyShards, OneHourBattery, MeteoricIron, DrawCoupon, BusinessBadge } = E_ResId;
  const quest = CDMainQuest.getData(player.taskMgr.getMainTaskKeys()[0]) as CDMainQuest;
  /** Where the hand leads, or else the words. */
  const way = (questType: E_TaskType, ...param: number[]): string => {
    assign(quest, { questType, param, target: 100 });
    const advice = GuideWeak.checkGuide();
    expect(GuideWeak.inGuide).toBe(!advice);
    const { questType: next = 0, param: about = [] } = GuideWeak.quest ?? {};
    return advice.replace(/\d.*，/, '…，') || [E_TaskType[next], ...about].join(' ');
  };
  for (const id of player.getPropertyKeys()) player.putProperty(id, 1e6);
  player.putRes(E_ResId.Experience, 1e9);
  for (const id of [Coin, EnergyShards]) player.putRes(id, 0);
  player.putRes(MeteoricIron, 1e6);
  player.business.putEarnSpeed(Coin, 1);
  const { extendType, expendNum } = CDExtendBuilding.getData(E_ExtendBuilding.AbilityChamber) as CDExtendBuilding;
  const hall = (): string => way(ExpendBuilding, extendType);

  // The idle battles earn from the first day on; the way to their chest opens later.
  player.chapter.lastAfkRecvRewardTime = 0;
  expect(hall()).not.toBe('AfkRewardCount');
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1);
  expect(hall()).toBe('AfkRewardCount');
  player.chapter.lastAfkRecvRewardTime = platform.now();
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.HangupQuick, 1);
  expect(hall()).toBe('FastAutoBattle');
  assign(SDExpendItem.getExpendItem(player, E_BuyItemType.SpeedUpAfk), { buyCountByFree: 9 });
  const shops = SDStreet.getOpenedBuildingList(player);
  const heroes = [...player.heroMgr.getHeroKeys()];
  const send = ({ workMgr }: Building): void => {
    assign(workMgr, { scheduleTime: platform.now() }).putWorkHero(0, heroes.pop() ?? 0);
  };
  for (const { workMgr } of shops) workMgr.clearWorkHeroMap();
  send(shops[0]);
  shops[0].workMgr.putConfirmCalcIncome(Coin, expendNum);
  expect(hall()).toBe('RecvBuildingAccreditIncome');
  shops[0].workMgr.clearConfirmCalcIncomeMap();
  // Coins on the floor come before words: in any hall when they nearly suffice, and else where he is.
  const { coinsOnFloor } = earningsHooks;
  const { GravityChamber, Street } = E_BIZVenueType;
  const drop = (coins: number, place = GravityChamber): void => {
    earningsHooks.coinsOnFloor = (one) => (one && one !== place ? 0 : coins);
  };
  const toCoins = `GetResCount ${Coin} ${GravityChamber}`;
  drop(1e9);
  expect([hall(), hallOfQuest(GuideWeak.quest)]).toEqual([toCoins, GravityChamber]);
  drop(1e9, Street);
  expect(hall()).toBe(`GetResCount ${Coin} ${Street}`);
  earningsHooks.coinsOnFloor = coinsOnFloor;
  for (const shop of shops.slice(1)) {
    expect(hall()).toBe(`BuildingWork ${shop.id}`);
    send(shop);
  }
  drop(1);
  expect(hall()).toBe('金币还差…，晚些再来吧');
  JumpPageUtils.curVenue = GravityChamber;
  expect(hall()).toBe(toCoins);
  JumpPageUtils.curVenue = 0;
  earningsHooks.coinsOnFloor = coinsOnFloor;
  const next = CDDevice.dataMap.getValues().flatMap((row) => nextDeviceLevel(player, row) ?? []);
  const device = next.find(({ level }) => level === 1) ?? next[0];
  // The idle battles earn as much in a few minutes.
  expect(way(UnlockDevice, device.id)).toBe('金币还差…，稍等片刻就够了');
  // Whoever can't collect that yet would wait in vain: his customers pay him.
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 0);
  expect([way(UnlockDevice, device.id), hall()]).toEqual(Array(2).fill('金币还差…，去场馆里收一收吧'));
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1);
  earningsHooks.coinsOnFloor = () => 1e9;
  expect(way(UnlockDevice, device.id)).toBe(`UnlockDevice ${device.id}`);
  // The next board of the dice game waits for devices, too, and so does income in coins. Some devices are free.
  for (const row of next) row.unlockCoin ||= 1;
  drop(1e9);
  expect([way(UnlockDevice, device.id), way(MWUnLuckBoard), way(Property, CoinPerMin)]).toEqual(Array(3).fill(toCoins));
  expect(way(Property, BookPerMin)).toBe(`Property ${BookPerMin}`);
  earningsHooks.coinsOnFloor = coinsOnFloor;

  // No work pays batteries.
  shops[0].workMgr.clearWorkHeroMap();
  player.putRes(OneHourBattery, 1);
  expect(way(WeaponMaxLevel)).toBe('电池还差…，用背包里的道具能换');
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.ClickGold, 1);
  player.expendItemMgr.getExpendItemMap(E_BuyItemType.GoldClick)?.putExpendItem(EnergyShards, ExpendItem.create());
  expect(way(WeaponMaxLevel)).toBe('电池还差…，点主楼上方的金币能免费领');
  player.putRes(EnergyShards, 1e6);
  expect(way(WeaponMaxLevel)).toBe('WeaponMaxLevel');
  assign(shops[0], { unlockTime: 0, buildingTime: platform.now() });
  expect(way(UnlockBuilding, shops[0].id)).toBe('施工队正在赶工，完工后再来吧');

  // The day's quests bring coupons and badges.
  player.business.level = 4;
  for (const id of [DrawCoupon, BusinessBadge]) player.putRes(id, 0);
  const ofDay = (): string[] => [way(BusinessLevel), way(DrawCardCount), way(StartTeamHeroCount)];
  expect(ofDay()).toEqual(Array(3).fill('RecvDayTaskReward'));
  for (const task of player.taskMgr.getDailyTaskValues()) task.recvTime = 1;
  expect(ofDay()).toEqual(['经营徽章', '招募信标', '招募信标'].map((name) => `${name}不足，今天的任务都完成了，明天再来吧`));
  player.putRes(DrawCoupon, 1);
  expect(way(StartTeamHeroCount)).toBe('DrawCardCount');
  GuideWeak.giveUp();
});

test('while no case waits in the event house, customers are wanted, who bring some', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const next = (): E_TaskType => nextStep(assign(new CDMainQuest(), { questType: E_TaskType.DealEventTotalCount })).questType;
  expect(next()).toBe(E_TaskType.DealEventTotalCount);
  player.eventMgr.clearEventMap(true);
  expect(next()).toBe(E_TaskType.RecruitCustomer);
  // They bring none to a house that is full of cases which heroes deal with.
  const [createTime, dealTime] = [platform.now(), platform.now()];
  for (const index of [1, 2, 3, 4]) player.eventMgr.putEvent(index, Event.create({ index, eventId: 1002, createTime, dealTime }));
  expect(next()).toBe(E_TaskType.DealEventTotalCount);
});

test('a quest for popularity leads to the hall with the cheapest device', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.Property, param: [E_PlayerPropertyId.Popularity] });
  const halls = [E_BIZVenueType.FightHall, E_BIZVenueType.GravityChamber];
  const found = halls.map((hall) => {
    const device = CDDevice.dataMap.getValues().find((row) => row.venueId === hall && canGrow(player, row)) as CDDevice;
    const next = nextDeviceLevel(player, device) as CDDeviceLevel;
    const { unlockCoin } = next;
    next.unlockCoin = -1;
    const led = hallOfQuest(quest);
    next.unlockCoin = unlockCoin;
    return led;
  });
  expect(found).toEqual(halls);
});

test('a device that waits for the others of its theme leads to those', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const hall = player.business.getVenue(E_BIZVenueType.FightHall);
  const ring = E_BIZDeviceType.BoxingRing * 100 + 1;
  for (const id of player.getPropertyKeys()) player.putProperty(id, 1e6);
  const next = (others: number): E_TaskType => {
    for (const { id, venueId } of CDDevice.dataMap.getValues()) {
      if (venueId !== hall?.id) continue;
      const device = Device.create({ id });
      for (let level = 1; level <= (id === ring ? 2 : others); level++) device.putUnlockTime(level, 1);
      hall.putDevice(id, device);
    }
    return nextStep(assign(new CDMainQuest(), { questType: E_TaskType.UnlockDevice, param: [ring * 100 + 3] })).questType;
  };
  expect([next(1), next(2)]).toEqual([E_TaskType.Property, E_TaskType.UnlockDevice]);
});

test('where nobody may fight the next stage of the tower, its quest leads to more stars or to more heroes', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const { heroMgr } = player;
  // From here on the first seat asks for six stars.
  player.battleMgr.challengeMgr.level = 6;
  const next = (): E_TaskType => nextStep(assign(new CDMainQuest(), { questType: E_TaskType.ChallengeLevelCount })).questType;
  expect(next()).toBe(E_TaskType.ChallengeLevelCount);
  for (const hero of heroMgr.getHeroValues()) hero.starLevel = 5;
  expect(next()).toBe(E_TaskType.HeroStarLevelUpCount);
  // There the hand points at somebody who can have his star.
  const ids = heroMgr.getHeroKeys();
  for (const id of ids) player.putRes(SDHero.getHeroPieceId(id), id === ids.at(-1) ? 100 : 0);
  player.putRes(E_ResId.CommonCampPiece, 0);
  expect(selectWeakGuideHero(assign(new CDMainQuest(), { questType: next() }), ids)).toBe(ids.at(-1));
  for (const id of ids.slice(1)) heroMgr.removeHero(id);
  player.putRes(E_ResId.DrawCoupon, 1);
  expect(next()).toBe(E_TaskType.DrawCardCount);
  // The day's quests bring coupons.
  player.putRes(E_ResId.DrawCoupon, 0);
  expect(next()).toBe(E_TaskType.RecvDayTaskReward);
});

test.each([
  { about: 'steps alone', level: 1, popularity: 150, next: [E_TaskType.Property, E_PlayerPropertyId.Popularity] },
  { about: 'popularity', level: 1, popularity: 10, next: [E_TaskType.PassBossLevel] },
  { about: 'an attribute', level: 3, popularity: 150, next: [E_TaskType.Dimension, E_PlayerPropertyId.Alert] },
])('where all devices lack $about, a quest that wants popularity leads on', ({ level, popularity, next }) => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  for (const { id, venueId } of CDDevice.dataMap.getValues()) {
    const device = Device.create({ id });
    for (let i = 1; i <= level; i++) device.putUnlockTime(i, 1);
    player.business.getVenue(venueId)?.putDevice(id, device);
  }
  for (const id of player.getPropertyKeys()) player.putProperty(id, 0);
  player.putProperty(E_PlayerPropertyId.Popularity, popularity);
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.BusinessLevel });
  player.business.level = CDVenueLevel.dataMap.getKeys().findLast((one) => CDVenueLevel.getData(one + 1)) ?? 0;
  player.putRes(E_ResId.Experience, 1e9);
  const { questType, param } = nextStep(quest);
  expect([questType, ...param]).toEqual(next);
  expect(hallOfQuest(nextStep(quest)) > 0).toBe(questType === E_TaskType.Property);
});

test('whoever has lost a fight is led to his fighters first, as long as he is too weak and can train them', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const {
    PassBossLevel,
    ChallengeLevelCount,
    HeroLevelUpCount,
    HeroMaxLevel,
    RecvDayTaskReward,
    AfkRewardCount,
    TalentLevelUpCount,
    WeaponLevel,
  } = E_TaskType;
  const next = (power: number, books: number, questType = PassBossLevel): E_TaskType => {
    player.playerInfo.power = power;
    player.putRes(E_ResId.Book, books);
    return nextStep(assign(new CDMainQuest(), { questType })).questType;
  };
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1);
  expect(next(0, 1e6)).toBe(PassBossLevel);
  noteLoss(PassBossLevel);
  // Without books he has those that the idle battles have earned.
  expect([next(0, 1e6), next(1e9, 1e6), next(0, 0)]).toEqual([HeroLevelUpCount, PassBossLevel, AfkRewardCount]);
  expect([next(1e9, 0, HeroLevelUpCount), next(1e9, 1e6, HeroLevelUpCount)]).toEqual([AfkRewardCount, HeroLevelUpCount]);
  player.chapter.lastAfkRecvRewardTime = platform.now();
  expect([next(0, 0), next(0, 0, HeroLevelUpCount)]).toEqual([PassBossLevel, E_TaskType.BuildingWork]);
  // He himself can get stronger, too, and his weapon.
  for (const feature of [E_GameFeature.OtherGymFeature, E_GameFeature.WeaponFeature]) player.guideMgr.putFeatureUnlockLog(feature, 1);
  player.putRes(E_ResId.MeteoricIron, 1e6);
  const withGoods = (keys: number, batteries: number): E_TaskType => {
    player.putRes(E_ResId.BreakthroughKey, keys);
    player.putRes(E_ResId.EnergyShards, batteries);
    return next(0, 0);
  };
  expect([withGoods(1e6, 1e9), withGoods(0, 1e9), withGoods(0, 0)]).toEqual([TalentLevelUpCount, WeaponLevel, PassBossLevel]);
  // The one to whom the hand leads needs iron.
  const [first, ...others] = player.heroMgr.startingHero.getHeroValues().flatMap((id) => player.heroMgr.getHero(id) ?? []);
  for (const hero of others) hero.level = 61;
  first.level = 60;
  player.putRes(E_ResId.MeteoricIron, 0);
  expect(next(0, 1e6)).toBe(PassBossLevel);
  player.putRes(E_ResId.MeteoricIron, 100);
  expect(next(0, 1e6)).toBe(HeroLevelUpCount);

  // Heroes grow no further than he does. Who can't win any experience gets it for the day's quests.
  others[0].level = CEPlayerLevel.getConfig(player.getRes(E_ResId.Experience))?.heroLevelMax ?? 0;
  expect([next(0, 1e6, HeroMaxLevel), next(1e9, 0, HeroMaxLevel), next(0, 0, HeroMaxLevel)]).toEqual([
    HeroLevelUpCount,
    PassBossLevel,
    RecvDayTaskReward,
  ]);
  player.putRes(E_ResId.BreakthroughKey, 1e6);
  expect(next(0, 0, HeroMaxLevel)).toBe(TalentLevelUpCount);
  player.putRes(E_ResId.BreakthroughKey, 0);
  player.chapter.bossLevel++;
  expect([next(0, 1e6), next(0, 0, HeroMaxLevel)]).toEqual([PassBossLevel, PassBossLevel]);
  expect(next(0, 1e6, ChallengeLevelCount)).toBe(ChallengeLevelCount);
  noteLoss(ChallengeLevelCount);
  expect([next(0, 1e6, ChallengeLevelCount), next(0, 0, ChallengeLevelCount)]).toEqual([HeroLevelUpCount, ChallengeLevelCount]);
});
