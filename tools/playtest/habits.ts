// What he does, and in which order.
import * as t from '../../src/data/excel';
import {
  E_ActivityId,
  E_BIZVenueType,
  E_CardPoolType,
  E_LuckDrawCount,
  E_ResBuyMethod,
  E_ResId,
  E_TaskCategory,
  E_TaskType,
  E_WeaponType,
} from '../../src/shared/enums';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { HALLS } from '../../src/wnds/business/data/constants';
import { explore } from './battles';
import { type Chore, each, isKeeping, work } from './chores';
import { build, seatHeroes, starUp, train } from './growth';
import { enterHalls, pass, played } from './halls';
import { play, playAny } from './modes';
import { ask, born, clock, HOUR, has, logIn, logOut, me, openShops, pickOne, quest, ranking } from './player';
import { isCurious, temper } from './tempers';

const { Coin, Book, EnergyShards, Diamond, Energy, Vitality } = E_ResId;
const { Normal, Special, NormalWeapon } = E_CardPoolType;
const { OneDraw, TenDraw } = E_LuckDrawCount;
const { Free } = E_ResBuyMethod;
const T = E_TaskType;

/** What waits for him when he comes. */
function greetings(): Chore[] {
  const { signActivity } = me.activityMgr;
  const refilling = t.CDGeneralCount.dataMap.getValues().filter(({ recover }) => recover > 0);
  // A first price entry that is 0 or absent counts as free.
  const freeGoods = t.CDShopGoods.dataMap.getValues().filter(({ buyPrice }) => !buyPrice[0]);
  // Items he has none of are dropped here, so the request below never asks to use zero of them.
  const minutesOfIncome = t.CDItemType.dataMap.getValues().filter(({ id, canUse }) => canUse && has(id));
  const idleShops = openShops().filter(({ workMgr }) => !workMgr.getWorkHeroValues().some((id) => id > 0));
  // Best first, as ranking gives them: the first idle shop gets the best idle hero, the second
  // shop the next one. The pairing is fixed when the list is built, before any greeting is carried
  // out.
  const idleHeroes = ranking().filter((id) => !SDHero.isWorking(me, id));
  return [
    ...each(refilling, ({ id: resId }) => [0, 'general_count/RecoverCount', { resId }]),
    [2, 'business/RecvOfflineIncome', { buyMethod: 0 }],
    [2, 'battle/RecvBattleAfkReward', {}],
    [2, 'battle/RecvQuickAfkReward', { buyMethod: Free }],
    [2, 'activity/DailySignIn', { day: signActivity.day, buyMethod: 0 }],
    [2, 'activity/RecvLoginReward', { type: 1, day: me.activityMgr.getLoginActivity(1)?.loginDays ?? 1 }],
    [2, 'mail/RecvMailReward', { mailId: '', isRecvAll: true }],
    ...each([Coin, Book, EnergyShards], (resId) => [2, 'activity/RecvGoldClickReward', { buyMethod: Free, resId }]),
    ...each(freeGoods, ({ id }) => [1, 'shop/BuyGoods', { goodsId: id, currencyType: 0, buyCount: 1 }]),
    ...each(minutesOfIncome, ({ id }) => [1, 'backpack/UseItem', { itemId: id, itemNum: has(id), seq: 0 }]),
    [0, 'player/weapon/UseWeapon', { weaponId: E_WeaponType.HeiJingQuanBi }],
    [2, 'business/building/RecvWorkIncome', { buildingId: 0 }],
    ...idleShops.map(({ id }, i): Chore => [3, 'business/building/ScheduleHeroWork', { buildingId: id, heroIdList: [idleHeroes[i]] }]),
    ...HALLS.filter((id) => me.business.getVenue(id)?.unlockTime).map(station),
  ];
}

/** The best ones whom no other place has. */
const station = (venueId: number): Chore => {
  // At most three are sent, from the top of the ranking; fewer if fewer are free.
  const free = ranking().filter((id) => !SDHero.isAccrediting(me, id, venueId));
  return [3, 'business/venue/VenueAccreditHero', { venueId, heroIdList: free.slice(0, 3) }];
};

/** The next one of the pass that waits for him, or is to be reached. */
const passLevel = (): number => 1 + me.passportMgr.recvFreeRewardLog.size();

/** What he looks for again and again: the server knows whether it is ready, and paid for. */
function chores(): Chore[] {
  // The list is built anew whenever the habit runs, so ids, the pass level and the amount of
  // diamonds are those of the moment. Its entries are attempts, many of which the server may
  // refuse.
  const { Main, Daily, Achievement, BusinessBook, Passport } = E_TaskCategory;
  const { taskMgr, luckDrawMgr, business } = me;
  const { businessBookLevel: bookId } = taskMgr;
  const { SevenDay_NZ, Weapon_HJQB: activityId } = E_ActivityId;
  // Pairs of category and id, so that five differently stored kinds of task can share one request
  // below.
  const tasks = [
    ...taskMgr.getMainTaskKeys().map((id) => [Main, id]),
    ...taskMgr.getDailyTaskValues().map(({ taskId }) => [Daily, taskId]),
    ...taskMgr.getPassportTaskValues().map(({ taskId }) => [Passport, taskId]),
    ...t.CDAchievementQuest.dataMap.getKeys().map((id) => [Achievement, id]),
    ...(taskMgr.getBusinessBookTask(bookId)?.getTaskValues() ?? []).map(({ taskId }) => [BusinessBook, taskId]),
  ];
  const carnival = t.CDSevenDayQuest.dataMap.getValues();
  const boxes = t.CDSevenDayReward.dataMap.getValues();
  const isDrawFree = luckDrawMgr.getLuckDrawInfo(Normal)?.freeDrawCount;
  // Until the street is unlocked the list is empty, which drops the four building requests for all
  // shops at once.
  const shops = business.getVenue(E_BIZVenueType.Street)?.unlockTime ? t.CDBlockBuilding.dataMap.getKeys() : [];
  // The leading number is the seconds a chore takes; a main quest's reward takes 15, other tasks'
  // 2. Temper decides the diamonds: a saver buys no energy or vitality, and buys goods 2004 ten at
  // a time once he has 2000 diamonds, while others try for one at any time.
  return [
    ...each(tasks, ([taskCategory, taskId]) => [taskCategory === Main ? 15 : 2, 'task/RecvTaskReward', { taskCategory, taskId }]),
    [2, 'task/RecvBusinessBookReward', { bookId }],
    [2, 'passport/RecvPassportReward', { level: passLevel() }],
    ...each(carnival, ({ id: taskId, day }) => [2, 'activity/RecvSevenDayTaskReward', { activityId: SevenDay_NZ, day, taskId }]),
    ...each(boxes, ({ level }) => [2, 'activity/RecvSevenDayReward', { activityId: SevenDay_NZ, level }]),
    ...each(t.CDWeaponTask.dataMap.getKeys(), (taskId) => [2, 'activity/RecvWeaponActivityTaskReward', { activityId, taskId }]),
    [2, 'activity/RecvWeaponActivityReward', { activityId }],
    ...each(t.CDOnlineReward.dataMap.getKeys(), (id) => [2, 'activity/RecvOnlineReward', { id, buyMethod: 0 }]),
    [3, 'business/BusinessLevelUp', {}],
    ...each(business.getVenueKeys(), (venueId) => [3, 'business/venue/VenueUnlockComplete', { venueId }]),
    ...each(t.CDExtendBuilding.dataMap.getKeys(), (extendType) => [3, 'business/ExtendBuilding', { extendType }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingUnlock', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingUnlockComplete', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingLevelUpComplete', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingLevelUp', { buildingId }]),
    ...each(isDrawFree ? [Normal] : [], (cardPoolType) => [8, 'luck_draw/LuckDrawCard', { cardPoolType, drawCountType: OneDraw }]),
    ...each([Normal, Special, NormalWeapon], (cardPoolType) => [8, 'luck_draw/LuckDrawCard', { cardPoolType, drawCountType: TenDraw }]),
    ...each(temper.saves ? [] : [Energy, Vitality], (resId) => [1, 'general_count/BuyCount', { resId, buyMethod: E_ResBuyMethod.Diamond }]),
    ...each(temper.saves && has(Diamond) < 2000 ? [] : [2004], (goodsId) => [
      3,
      'shop/BuyGoods',
      { goodsId, currencyType: Diamond, buyCount: temper.saves ? 10 : 1 },
    ]),
    ...each(freeSeats(), (siteNum) => [2, 'hero/OpenBattleSeat', { siteNum }]),
  ];
}
/**
 * Seats whose status is unset or 0 count as not yet open; the same status decides in seatHeroes
 * who may sit there.
 */
const freeSeats = (): number[] => [0, 1, 2, 3, 4, 5, 6, 7, 8].filter((seat) => !me.heroMgr.getBattleTeamSiteStatus(seat));

/** Heroes come first: they need the iron, too. */
const forge = (weaponId = me.weaponMgr.useWeaponId): Chore[] => [
  [2, 'player/weapon/WeaponLevelUp', { weaponId }],
  [2, 'player/weapon/WeaponEvolve', { weaponId }],
  [2, 'player/talent/TalentLevelUp', {}],
  [2, 'hero/StartingTeamLevelUp', {}],
];

/** He goes to the shop that teaches what the next hall or shop asks of him, and anywhere when he knows enough. */
function stroll(): unknown {
  // Both lists are brought to the same shape: player level needed, skill, level of that skill. The
  // spread relies on need5d starting with the skill and its level.
  const halls = t.CDExtendBuilding.dataMap.getValues().map(({ needPlayerLevel, need5d }) => [needPlayerLevel, ...need5d]);
  const shops = t.CDBlockBuilding.dataMap.getValues().map((row) => [row.needPlayerLevel, row.unlockProperty[0], row.unlockNum[0]]);
  // Keeps what he still falls short of: a demand for skill level 5 stays while he is at 4 and goes
  // when he reaches 5.
  const lessons = [...halls, ...shops].filter(([, skill, level]) => SDPlayer.calculatePlayerLevel(me, skill) < level);
  // The demand with the lowest player level comes first, since that hall or shop is the nearest to
  // opening.
  const next = lessons.toSorted(([a], [b]) => a - b)[0]?.[1];
  // If no open shop teaches the skill, or nothing is lacking, an open shop is picked instead, so
  // that he still learns something.
  const school = openShops().find(({ id }) => t.CDBlockBuilding.getData(id)?.unlockProperty[0] === next) ?? pickOne(openShops());
  return ask('business/building/PlayerCultivation', { buildingId: school?.id, rightEnvCond: 1, extraTaskType: 0 });
}
const roll = (): number => play('board');

/** What nobody does without being asked, beside what only the client sees, such as a chat. Everything else is a habit. */
const ERRANDS: Partial<Record<number, (param: number[]) => unknown>> = {
  // The keys are quest types and the argument is the quest's parameter list. A truthy result means
  // the errand was done, which ends the search in runErrands.
  [T.UnlockDeviceProject]: ([projectId]) => ask('business/device_project/ProjectUnlock', { projectId }),
  [T.ServiceXCustomerCount]: ([customerId]) => ask('business/device_project/RecvProjectFee', { customerId, projectIdArr: [1000] }),
  [T.VenueAccredit]: () => work([station(E_BIZVenueType.FightHall)]),
  // The default shop matters for pass quests, which are run with an empty parameter list.
  [T.BuildingWork]: ([buildingId = openShops()[0]?.id]) =>
    ask('business/building/ScheduleHeroWork', { buildingId, heroIdList: ranking().slice(0, 1) }),
  // The event's index serves as its site number; without any event the request goes out with an
  // undefined one.
  [T.DealEventTotalCount]: () =>
    ask('event/DealEvent', { siteNum: me.eventMgr.getEventValues()[0]?.index, heroIdArr: ranking().slice(0, 1), exclusiveHeroId: 0 }),
  [T.MWDiceCount]: roll,
  [T.MWPassCell]: roll,
  [T.MWUnLuckBoard]: roll,
  [T.Venue2GameCount]: ([venueId]) => ask('business/venue/game/UseVenueGameStep', { venueId }),
  [T.ExpendBuilding]: stroll,
  [T.MonsterInvadeCount]: () => play('invasion'),
  [T.PVPCount]: () => play('arena'),
};

function runErrands(): unknown {
  // A quest type without an errand is reported to the server as one count by the client, with the
  // quest's own parameters.
  const run = ({ questType, param = [] }: { questType: number; param?: number[] }): unknown =>
    ERRANDS[questType] ? ERRANDS[questType](param) : ask('task/StatisticsTaskByClient', { taskType: questType, value: 1, params: param });
  const main = quest();
  // The target is checked first, so a finished quest whose reward is still waiting doesn't use up
  // the turn. If the errand fails, the daily tasks get their chance.
  if (main && SDTask.getMainTaskProcess(me, main.questId) < main.target && run(main)) return true;
  const { taskMgr } = me;
  // The search stops at the first daily task whose errand succeeds, so one call does one errand at
  // most.
  const isForDay = taskMgr.getDailyTaskValues().some(({ taskId }) => {
    const daily = t.CDDayQuest.getData(taskId);
    return daily && SDTask.getDailyTaskProcess(me, taskId) < daily.target && run({ questType: daily.questType });
  });
  if (isForDay) return true;
  return taskMgr.getPassportTaskValues().some(({ taskId }) => {
    // A task without a row gets a target of 0, which no progress is below, so it is skipped.
    // Unlike the main and daily ones, pass tasks without an errand are not reported by the client.
    const { questType = 0, target = 0 } = t.CDPermitQuest.getData(taskId) ?? {};
    return SDTask.getPassportTaskProcess(me, taskId) < target && ERRANDS[questType]?.([]);
  });
}

/** The first that works, and the seconds that it takes unless it counts them itself. */
const HABITS: readonly (readonly [seconds: number, act: () => unknown])[] = [
  [0, () => work(chores())],
  [3, runErrands],
  [3, seatHeroes],
  [1, explore],
  [2, () => !isKeeping() && starUp()],
  [1, train],
  [0, () => work(forge())],
  [1, build],
  [0, () => (isCurious ? playAny() : play('tower') || play('dominators'))],
  [4, stroll],
  [0, roll],
];

export async function session(minutes: number): Promise<void> {
  logIn();
  enterHalls();
  // Counted in seconds: 15 minutes add 900. The end is set before the greetings, so the time they
  // take comes out of the session.
  const end = played + minutes * 60;
  // Greetings are handed to work one by one, so that the seconds of exactly those that succeed are
  // passed.
  for (const one of greetings()) if (work([one])) await pass(one[0]);
  while (played < end) {
    let seconds = 0;
    // The first habit that succeeds ends the round, and the next round starts from the top. A
    // later habit therefore gets a turn only when all before it have nothing to do: he trains
    // heroes only while no chore, errand or fight is left.
    for (const [cost, act] of HABITS) {
      // Some habits may return a promise, which would count as done by itself; awaiting gives its
      // real result and leaves plain values as they are.
      const done = await act();
      if (!done) continue;
      // A cost of 0 means that the result is the number of seconds: if work returns 8, the round
      // takes 8. With a cost of its own, such as 3 for an errand, the result only tells that it
      // was done.
      seconds = cost || Number(done);
      break;
    }
    // A round in which nothing worked takes 10 seconds. Without that, time would stand still and
    // the loop, which waits for played to reach the end, would not finish.
    await pass(seconds || 10);
  }
  // By the next time some coupons may have ended.
  while (isCurious && play('draws')) await pass(8);
  // Comes after the coupons are spent, which may run past the planned end of the session.
  logOut();
}

/** When he plays, and for how many minutes. */
const SESSIONS = [
  [8, 3],
  [12.5, 15],
  [16, 3],
  [20, 15],
  [23, 3],
] as const;

export async function playDay(day: number): Promise<void> {
  // Days count from 1, and the first is always played: a rhythm of 3 gives days 1, 4 and 7.
  if ((day - 1) % temper.rhythm) return;
  for (const [hour, minutes] of SESSIONS) {
    // Hours count from born: on day 2 the session at 12.5 starts 36.5 hours after it. If the clock
    // is already past that, because an earlier session ran long, it advances by 0 and never goes
    // back.
    clock.advance(Math.max(0, born + ((day - 1) * 24 + hour) * HOUR - clock.now));
    // Sessions must run one after another, as they share the clock and the one logged-in player.
    await session(minutes);
  }
}
