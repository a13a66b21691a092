/*
 * Checks the rules behind the badges through holds, without buttons or a scene. One test takes a
 * brand-new player and lists what is lit for him; the table CASES then takes single rules and
 * brings each from off to on by a small change. The tests at the end cover a place numbered 0, the
 * quest that counts the others, and frames that run out. The variable player is replaced before
 * each test, and helpers and table entries reach it only when they are called.
 */
import { beforeEach, expect, test } from 'vitest';
import { newPlayer } from '../../../server/newPlayer';
import { assign } from '../../../src/api/utils/assign';
import { CDDayQuest, CDEventBase, CDHeadFrameUnlock, CDItemType, CDLimitRankBasic } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Activity, Device, Event, LimitRankActivity, Mail, MeetingStarJoin, type Player, Reward } from '../../../src/data/struct';
import {
  E_BIZDeviceType,
  E_BIZVenueType,
  E_CardPoolType,
  E_FriendListType,
  E_GameFeature,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
  E_ServerActivityType,
  E_TaskCategory,
  E_TaskType,
  E_VipType,
  E_RedPointType as K,
} from '../../../src/shared/enums';
import { CEDevice } from '../../../src/shared/excel_extend/device';
import { FriendUIUtils } from '../../../src/wnds/friend/FriendUIUtils';
import { GuildBase, type GuildBaseInfo } from '../../../src/wnds/guild/GuildBase';
import { FrameTitleUtils } from '../../../src/wnds/utils/FrameTitleUtils';
import type { OtherPlayer } from '../../../src/wnds/utils/pages';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { holds } from '../../../src/wnds/utils/red_point/rules';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { DAY, fixturePlayer, HOUR, MINUTE, NOW, setTime } from '../../support/player';
import '../../../src/features';

/**
 * A numeric enum also lists its names among its values, so only the numbers are kept.
 */
const KINDS = Object.values(K).filter((kind): kind is K => typeof kind === 'number');
const hall = E_BIZVenueType.FightHall;
/**
 * A device id is the type times 100 plus a running number: type 3 with number 1 would be 301.
 */
const ring = E_BIZDeviceType.BoxingRing * 100 + 1;

let player: Player;
// Unlocks all features, so that a badge that is off in a case is off because of its own rule and
// not because of a locked feature.
beforeEach(() => {
  player = MyServer.sdPlayer = fixturePlayer();
  for (const feature of Object.values(E_GameFeature)) if (typeof feature === 'number') player.guideMgr.putFeatureUnlockLog(feature, NOW);
});

test('a new player sees what is free or new to him, and nothing else', () => {
  // Replaces the player from beforeEach, so the features unlocked there do not count in this test.
  MyServer.sdPlayer = newPlayer('new', '新人', { id: 's1', name: '一服' }, NOW);
  // These never stand alone.
  const about: Partial<Record<K, unknown>> = {
    [K.reachedRes]: { resId: E_ResId.Coin, needNum: 1e9 },
    [K.venueComponentCanUpgradeSmall]: [E_BIZVenueType.GravityChamber, 1],
    [K.TrainingCanOperate]: { deviceId: null, vt: hall },
    [K.TrainingCustomerIsComplete]: { deviceId: null, vt: hall },
    [K.taskCanReceiveReward]: { taskType: E_TaskCategory.Main },
  };
  // Kinds without an entry in about are asked with null.
  const lit = KINDS.filter((kind) => holds(MyServer.sdPlayer, kind, about[kind] ?? null));
  // Sorted by character code, capitals come before small letters, which is why
  // eventsRoomCanUpgrade follows the names with W. A new kind that is lit for a new player has to
  // be added here.
  expect(lit.map((kind) => K[kind]).sort()).toEqual([
    'BattleEntranceDailyShow',
    'CustomerIntervalRewardCanReceive',
    'DailyLoginTip',
    'DailySignCanReceiveReward',
    'DungeonUniverseDailyShow',
    'FreeVipCanShare',
    'FriendInvitingReward',

    'MonopolyHappyFundHaveFreeTimes',
    'OnlineRewardCanReceive',
    'PermanentLimitGiftFree',
    'PiggyBankDayOnce',
    'QuickHangupCanWatchAd',
    'StrategyShow',
    'VipDailyGift',
    'WelfareCanReceiveFreeLimitGift',
    'eventsRoomCanUpgrade',
    'heroRosterPoint',
    'startingHeroCanActivate',
  ]);
});

// ---- what turns a badge on, from a state in which it is off ----

const own = (amount: number): void => {
  // Sets the amount of each item instead of adding to it; experience is left out, so the player's
  // level is not touched by this.
  for (const id of CDItemType.dataMap.getKeys()) if (id !== E_ResId.Experience) player.putRes(id, amount);
};
const subLevel = (value: number): void => void assign(player.business.getVenue(hall)?.getDevice(ring), { subLevel: value });
/**
 * Gives all devices of the hall the levels from 1 up to the given one; a device that the player
 * does not have yet is created on the way.
 */
const completeTheme = (level: number): void => {
  const venue = player.business.getVenue(hall);
  for (const { id } of CEDevice.deviceMap.get(hall) ?? []) {
    const device = venue?.getDevice(id) ?? Device.create({ id });
    for (let one = 1; one <= level; one++) device.putUnlockTime(one, NOW);
    venue?.putDevice(id, device);
  }
};
/**
 * Returns a function, so the log is written when the case runs; a time of 0 locks the feature
 * again.
 */
const accredit = (time: number) => (): void => void player.guideMgr.putFeatureUnlockLog(E_GameFeature.Accredit, time);
const run = (type: E_ServerActivityType, more = {}): void => {
  // Season 7 began a day ago, ends in a day and stays visible for one more; whatever is passed in
  // more wins, because it is spread last.
  const season = { type, id: 1, seq: 7, startTime: NOW - DAY, endTime: NOW + DAY, showTime: NOW + 2 * DAY, ...more };
  player.activityMgr.putActivityInfo(type, Activity.create(season));
};
/**
 * For cases in which the fixture's player already has the badge off.
 */
const nothing = (): void => {};
/**
 * Sets the clock relative to NOW, not to the present time, so calling it twice does not add up.
 */
const giftDay = (days: number) => (): void => setTime(NOW + days * DAY);
/**
 * A gift that was sent but not yet received, as recvGiftTime is still 0.
 */
const friend = { playerId: 'f', getGiftTime: NOW, recvGiftTime: 0 };

/**
 * Both steps are functions because the table is built while the module loads, before player is
 * set. The on step works on top of what off has prepared, so it holds only the change that
 * matters: with sublevel 9 the ring can be upgraded but not unlocked, with 10 it is the other way
 * round. Where off gives plenty of items, the badge is off for another reason than poverty.
 */
const CASES: readonly (readonly [name: keyof typeof K, about: unknown, off: () => unknown, on: () => unknown])[] = [
  [
    'reachedRes',
    { resId: E_ResId.Coin, needNum: () => 500 },
    () => player.putRes(E_ResId.Coin, 499),
    () => player.putRes(E_ResId.Coin, 500),
  ],
  // Unlocking a level and upgrading within it exclude each other.
  [
    'VenueDeviceCanUnlock',
    [hall, ring],
    () => [own(1e9), player.putProperty(E_PlayerPropertyId.Popularity, 1e6), subLevel(9)],
    () => subLevel(10),
  ],
  ['VenueDeviceCanUpgrade', [hall, ring], () => [own(1e9), completeTheme(4), subLevel(10)], () => subLevel(9)],
  ['venueComponentCanUpgrade', E_BIZVenueType.GravityChamber, () => own(0), () => own(1e6)],
  ['streetBusinessCanSet', null, nothing, () => player.business.streetMgr.streetManage.putRightBuilding(1, 1)],
  ['buildingCanAccreditHero', null, accredit(0), accredit(NOW)],
  ['venueCanAccreditHero', null, accredit(0), accredit(NOW)],
  ['VenueOverviewCanUpgrade', null, () => own(0), () => own(1e9)],
  ['heroCanUpgrade', E_HeroConfigId.CaoCao, () => own(1e9), () => player.heroMgr.startingHero.putHero(2, E_HeroConfigId.CaoCao)],
  ['StartingTeamCanUpgrade', null, () => own(0), () => own(1e9)],
  ['HeroEquip_WearEquipCanStrengthen', E_HeroConfigId.SunWuKong, () => own(0), () => own(1e9)],
  ['weaponCanUpgrade', null, () => own(0), () => own(1e9)],
  // A card's reward of yesterday stays in the log with 0.
  [
    'PrivilegeCanReceiveDailyCard',
    E_VipType.WeekVip,
    () => player.vipMgr.getVip(E_VipType.WeekVip)?.putRecvReward(1, NOW),
    () => player.vipMgr.getVip(E_VipType.WeekVip)?.putRecvReward(1, 0),
  ],
  ['PiggyBankDayOnce', null, () => seenMarks.piggyBank.visit(), giftDay(1)],
  [
    'eventsRewardCanReceive',
    null,
    () => player.eventMgr.putEvent(1, Event.create({ eventId: CDEventBase.dataMap.getKeys()[0], createTime: NOW, dealTime: NOW })),
    giftDay(1),
  ],
  ['DailyLoginTip', 'Daily_Show_Red_', () => seenMarks.dailyTask.restToday(), giftDay(1)],
  ['PiggyBankCanReceiveReward', null, () => assign(player.activityMgr.piggyBank, { finishTime: NOW + DAY + 1 }), () => setTime(NOW + 1)],
  [
    'LotteryLuckyMan',
    null,
    () => [
      run(E_ServerActivityType.LuckyFish),
      player.activityMgr.luckyFishActivity.putLuckyNum(5, 0),
      (seenMarks.luckyNumbers.text = '[5]'),
      (seenMarks.lotteryResult.value = 7),
    ],
    () => player.activityMgr.luckyFishActivity.putLuckyNum(5, 1),
  ],
  [
    'LotteryLuckyMan',
    null,
    // The numbers are those of the season before.
    () => [
      run(E_ServerActivityType.LuckyFish),
      player.activityMgr.luckyFishActivity.putLuckyNum(5, 1),
      (seenMarks.luckyNumbers.text = '[5]'),
      (seenMarks.lotteryResult.value = 6),
    ],
    () => (seenMarks.lotteryResult.value = 7),
  ],
  [
    'DrawCardFreeCount',
    E_CardPoolType.Normal,
    nothing,
    () => assign(player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal), { freeDrawCount: 1 }),
  ],
  [
    'ChallengeTopLastHalfHour',
    null,
    () => {
      const { id, serverRankType } = CDLimitRankBasic.dataMap.getValues()[0];
      // Other rankings are removed first, since one of them could be in its last half hour and
      // light the badge. The one put in has an hour left, so the badge is off; at NOW + 30 min
      // exactly half an hour remains, which already counts.
      player.activityMgr.clearLimitRankActivityMap();
      player.activityMgr.putLimitRankActivity(serverRankType, LimitRankActivity.create({ id, startTime: NOW - DAY, endTime: NOW + HOUR }));
    },
    () => setTime(NOW + 30 * MINUTE),
  ],
  [
    'MeetingStarCanReceive',
    'm',
    () => player.meetingStarMgr.putJoinInfo('m', MeetingStarJoin.create({ id: 'm', configId: 1, joinTime: NOW })),
    giftDay(1),
  ],
  ['chestCanOpen', E_ResId.Chest1, () => player.putRes(E_ResId.Chest1, 0), () => player.putRes(E_ResId.Chest1, 100)],
  ['hangOutRewardIsFull', null, nothing, giftDay(1)],
  ['GuildStoreOpen', null, nothing, () => (GuildBase.curGuildBaseInfo = { goodsUpdateTime: NOW } as GuildBaseInfo)],
  ['FriendCanRecvGift', 'f', nothing, () => FriendUIUtils.friendListMap.set(E_FriendListType.Friend, [friend as OtherPlayer])],
  [
    'mailCanReceiveReward',
    null,
    () => player.mailMgr.putMail('a', Mail.create({ id: 'a' })),
    () => player.mailMgr.getMail('a')?.putReward(1, Reward.create()),
  ],
  ['RankRewardCanReceive', null, nothing, () => (RedPointUtils.unAchieveRankIdArr = [3])],
];

// A case first has to be off; without that check a rule that always holds would pass.
test.each(CASES)('%s', (name, about, off, on) => {
  off();
  expect(holds(player, K[name], about)).toBe(false);
  on();
  expect(holds(player, K[name], about)).toBe(true);
});

test('the mansion, whose number is 0, has a badge for its own places', () => {
  // The second pair of brackets runs the function that accredit returns.
  accredit(NOW)();
  const places = [E_BIZVenueType.Mansion, hall];
  // Fills the nine slots of one place and empties those of the other with -1, then asks for both.
  // With the mansion full the answer is off for it and on for the hall, and the reverse with the
  // hall full; a rule that took 0 for no place would give the mansion a wrong answer.
  const lit = (full: E_BIZVenueType): boolean[] => {
    for (const id of places) {
      const { accreditMgr } = player.business.getVenue(id) ?? expect.fail();
      for (let slot = 0; slot < 9; slot++) accreditMgr.putAccreditHero(slot, id === full ? 999 : -1);
    }
    return places.map((id) => holds(player, K.venueCanAccreditHero, id));
  };
  expect(places.map(lit)).toEqual([
    [false, true],
    [true, false],
  ]);
});

test('the quest to do all daily quests counts the others', () => {
  const tasks = player.taskMgr.getDailyTaskValues();
  const others = tasks.filter(({ taskId }) => CDDayQuest.getData(taskId)?.questType !== E_TaskType.AllDailyTask);
  const isDue = (): boolean => holds(player, K.taskCanReceiveReward, { taskType: E_TaskCategory.Daily });
  // Makes sure that exactly one quest was left out, the one that counts the others.
  expect(others).toHaveLength(tasks.length - 1);
  // With one reward still to be taken the badge is off, which also shows that this last quest is
  // not due by itself.
  for (const task of others.slice(0, -1)) task.recvTime = NOW;
  expect(isDue()).toBe(false);
  // Now none of the others can light the badge any more, so it must come from the quest that
  // counts them.
  others[others.length - 1].recvTime = NOW;
  expect(isDue()).toBe(true);
});

test('a frame that was lost is new when it comes back, as long as it stays', () => {
  // Only a frame with a limited time can be lost; continueTime is given in minutes.
  const frame = CDHeadFrameUnlock.dataMap.getValues().find(({ continueTime }) => continueTime > 0) as CDHeadFrameUnlock;
  const lasts = frame.continueTime * MINUTE;
  const isNew = (): boolean => holds(player, K.NewPlayerAvatarFrame, frame.id);
  player.settingsMgt.putAvatarFrameUnlock(frame.id, NOW);
  expect(isNew()).toBe(true);
  // Remembers the frame as seen together with its unlock time, so a later unlock differs from it
  // and is new again.
  FrameTitleUtils.setFrameSaveMap(frame.id, NOW);
  expect(isNew()).toBe(false);
  player.settingsMgt.putAvatarFrameUnlock(frame.id, NOW + 2 * lasts);
  // The last moment still counts. For a frame of 60 minutes the second unlock comes at minute 120,
  // it is new up to and including minute 180, and one millisecond later it is gone.
  setTime(NOW + 3 * lasts);
  expect(isNew()).toBe(true);
  setTime(NOW + 3 * lasts + 1);
  expect(isNew()).toBe(false);
});
