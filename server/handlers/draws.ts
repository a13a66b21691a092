// Draws from card pools. Some pools are always open, the others belong to activities.
import { MathUtils } from '../../src/api/math/MathUtils';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { CDDrawBasic, CDDrawTask, CDEquipBasic, CDEquipPoint, CDHeroBase, CDHeroDrawReward, type CDLuckyDraw } from '../../src/data/excel';
import { LuckDrawInfo, type Player } from '../../src/data/struct';
import { escapeText } from '../../src/engine';
import {
  E_CardPoolType,
  E_Command,
  E_HeroRating,
  E_LuckDrawCount,
  E_MsgCode,
  E_ResId,
  E_RewardType,
  E_ServerActivityType,
  E_TaskType,
} from '../../src/shared/enums';
import { CEDrawBasic, CEDrawRank, CEDrawTask, CELuckDraw } from '../../src/shared/excel_extend/draw';
import { CEShopGoods } from '../../src/shared/excel_extend/shop';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDLuckDraw } from '../../src/shared/server_data/SDLuckDraw';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { SDWeapon } from '../../src/shared/server_data/SDWeapon';
import { claimLeft, each, eachDay } from '../days';
import { countDeed, openTasks } from '../deeds';
import { endings } from '../endings';
import { grant, grantItems, grantPrize, spend } from '../goods';
import type { LocalServer } from '../LocalServer';
import { rungOf } from '../others';
import { runSeasons } from '../seasons';
import { serve } from '../serve';
import { taskLists } from '../taskLists';
import { keepPlaces, payPlace } from './rankLists';
import { drawsOf, rankValues } from './ranks';
import { itemsPaidSince, payments, restock, saleRules } from './shop';
import { counting, finish, tasksOf } from './tasks';

const { Normal, Special, Special2, NormalWeapon, FeastHero, FeastWeapon, HeroEquip, LuckyWheel } = E_CardPoolType;
const { Hero, Weapon, PlayerSkin, HeroEquipment, Res } = E_RewardType;

// ---- pools ----

const poolsOf = (type: E_CardPoolType): CDDrawBasic[] => CEDrawBasic.typeMap.get(type) ?? [];
/**
 * These tasks start again each day in the daily pass below. Those from activityTask are left out
 * of that reset and keep their progress while the pool stays open.
 */
const activeTasks = (poolId: number): number[] => CEDrawTask.activeTask.get(poolId)?.getKeys() ?? [];
const tasksFor = (poolId: number): number[] => [...activeTasks(poolId), ...(CEDrawTask.activityTask.get(poolId)?.getKeys() ?? [])];

/**
 * The next pool of the type. Where that is the same one again, or takes the place of one that a release has removed, the draws towards
 * its sure prize go on counting.
 */
function openPool(player: Player, type: E_CardPoolType, startTime: number, endTime: number): void {
  const { luckDrawMgr } = player;
  const pools = poolsOf(type).map(({ id }) => id);
  const old = luckDrawMgr.getLuckDrawInfo(type);
  const last = old?.cardPoolId ?? 0;
  // A pool that is not in the list has index -1, so the rotation begins at the first one: (-1 + 1)
  // % 3 = 0. The last of three leads there as well, (2 + 1) % 3 = 0, and a single pool follows
  // itself.
  const cardPoolId = pools[(pools.indexOf(last) + 1) % pools.length];
  // Both claims must come before putLuckDrawInfo, because the handlers of these requests look into
  // the info that is still stored. Once it is replaced, the old tasks and the log of the old steps
  // are out of their reach.
  claimLeft(player, 'luck_draw/RecvLuckDrawTaskReward', each('taskId', old?.getTaskKeys() ?? []));
  // The steps are offered whatever type opens; the handler itself turns away types other than
  // HeroEquip.
  const steps = CDEquipPoint.dataMap.getKeys().map((rewardId) => ({ cardPoolType: type, rewardId }));
  claimLeft(player, 'luck_draw/RecvDrawServerAchievementReward', steps);
  const isGone = !CDDrawBasic.getData(last);
  // The counts are taken over if the pool is the same one or if the last one has no row any more.
  // Otherwise, or with nothing stored yet, they begin at 0.
  const { drawCardCount = 0, bigDrawCardCount = 0, totalDrawCount = 0 } = (cardPoolId === last || isGone) && old ? old : {};
  // The total goes on only for a removed pool. If the same pool comes round again after 57 draws,
  // the last 9 of them without a prize, it starts with 9 towards the sure prize and a total of 0.
  const counted = { drawCardCount, bigDrawCardCount, totalDrawCount: isGone ? totalDrawCount : 0 };
  luckDrawMgr.putLuckDrawInfo(
    type,
    LuckDrawInfo.create({ cardPoolType: type, cardPoolId, startTime, endTime, task: tasksOf(tasksFor(cardPoolId)), ...counted }),
  );
  restock(player, CEShopGoods.shopGoods.get(CDDrawBasic.getData(cardPoolId)?.goodsShopId ?? 0)?.getKeys() ?? [], old?.endTime);
}

/** The packs of a pool end with it: nobody pays for coupons that he cannot use any more. */
saleRules.push((player, { shopId }) => {
  // Many pools may have no shop, so an id of 0 must not match. Goods whose shop belongs to no pool
  // pass this rule.
  const pool = CDDrawBasic.dataMap.getValues().find(({ goodsShopId }) => goodsShopId > 0 && goodsShopId === shopId);
  return !pool || SDLuckDraw.isValid(player, pool.type) || E_MsgCode.TimeOver;
});

const LIMITED_DAYS = 14;
eachDay((player, now) => {
  const { luckDrawMgr } = player;
  // Midnight serves as the start time, and the later daily pass compares with the same value to
  // recognise the pools that have opened today.
  const today = TimerUtils.getDayZeroTime(now);
  // These two get an end time of 0, and the loop over Special and Special2 does not touch them. So
  // they stay open until their row disappears.
  for (const type of [Normal, NormalWeapon]) if (!luckDrawMgr.getLuckDrawInfo(type)) openPool(player, type, today, 0);
  // A release can remove a pool that is open.
  for (const { cardPoolId, cardPoolType, startTime, endTime } of luckDrawMgr.getLuckDrawInfoValues())
    if (!CDDrawBasic.getData(cardPoolId) && poolsOf(cardPoolType).length) openPool(player, cardPoolType, startTime, endTime);
  // A missing info counts as ended at 0, so the first opening and each later change take the same
  // path. A pool opened on the 1st ends at midnight of the 15th, and the pass of that day finds
  // endTime <= now and opens the next one.
  for (const type of [Special, Special2])
    if ((luckDrawMgr.getLuckDrawInfo(type)?.endTime ?? 0) <= now) openPool(player, type, today, today + LIMITED_DAYS * E_Timer.Day);
});

/**
 * The pairs are used twice: the first loop opens the pool when a season of the activity starts,
 * the second settles coupons and places when it ends.
 */
const ACTIVITIES = [
  [E_ServerActivityType.FeastHeroCardPool, FeastHero],
  [E_ServerActivityType.FeastWeaponCardPool, FeastWeapon],
  [E_ServerActivityType.HeroEquipDraw, HeroEquip],
  [E_ServerActivityType.LuckyWheel, LuckyWheel],
] as const;
for (const [activity, type] of ACTIVITIES)
  runSeasons(
    activity,
    7,
    () => [type],
    (player, { startTime, endTime }) => openPool(player, type, startTime, endTime),
  );

/**
 * Their coupons end with the season, but for those that were paid later. The parties rank their guests by draws; players whom nobody
 * plays draw the more, the further they are.
 */
const PARTIES: Partial<Record<E_CardPoolType, string>> = { [FeastHero]: '格斗盛宴', [FeastWeapon]: '武器盛宴' };
// The wheel is left out, so its coupons outlast the season. They have to, since payments between
// two seasons bring coupons as well.
for (const [activity, type] of ACTIVITIES.filter(([, one]) => one !== LuckyWheel)) {
  const party = PARTIES[type];
  if (party) {
    // Only a player without an info for this pool gets a made-up count, for example 35 on rung 5.
    // Someone who has the pool but has not drawn keeps his 0, because ?? does not replace it.
    rankValues[activity] = (player) => player.luckDrawMgr.getLuckDrawInfo(type)?.totalDrawCount ?? rungOf(player) * 7;
    keepPlaces(activity);
  }
  endings[activity] = (role, { endTime }, server) => {
    // The pool comes from the info that is still stored, so this must run before openPool puts the
    // next season's pool there. Its id also picks the rewards for the places.
    const { id = 0, expendItem = 0 } = CDDrawBasic.getData(role.player.luckDrawMgr.getLuckDrawInfo(type)?.cardPoolId) ?? {};
    const late = itemsPaidSince(role.player, expendItem, endTime);
    // With 30 coupons left and 12 of them paid after the end, 12 remain. With 5 left, the smaller
    // number holds and 5 remain, so nobody gains coupons here.
    if (expendItem) role.player.putRes(expendItem, Math.min(role.player.getRes(expendItem), late));
    if (party) payPlace(role, server, activity, party, (rank) => CEDrawRank.getReward(id, rank));
  };
}

eachDay((player, now) => {
  for (const info of player.luckDrawMgr.getLuckDrawInfoValues()) {
    // Free draws are set, not added, so unused ones do not pile up. This stands before the check
    // for today's pools because openPool leaves the free draws to this line.
    info.freeDrawCount = CDDrawBasic.getData(info.cardPoolId)?.dayFreeCount ?? 0;
    // What has opened today is new already.
    if (info.startTime === TimerUtils.getDayZeroTime(now)) continue;
    const tasks = activeTasks(info.cardPoolId);
    // Claiming comes before the reset: once the value is 0, a finished task could not be told from
    // one that was never begun.
    claimLeft(player, 'luck_draw/RecvLuckDrawTaskReward', each('taskId', tasks));
    for (const id of tasks) assign(info.getTask(id), { value: 0, recvTime: 0 });
  }
});

// Each pool that is still valid gives its stored tasks together with the ids that belong to it
// according to the tables.
taskLists.push((player) =>
  player.luckDrawMgr
    .getLuckDrawInfoValues()
    .filter(({ cardPoolType }) => SDLuckDraw.isValid(player, cardPoolType))
    .map(({ task, cardPoolId }) => [task, tasksFor(cardPoolId)]),
);
openTasks.push(({ luckDrawMgr }) =>
  luckDrawMgr.getLuckDrawInfoValues().flatMap((info) => counting(info.getTaskValues(), (id) => CDDrawTask.getData(id))),
);

serve('luck_draw/RecvLuckDrawTaskReward', (player, { taskId }) => {
  const quest = CDDrawTask.getData(taskId);
  // The request names only the task, so its row leads to the pool, the pool to the type, and the
  // type to the player's info. If the player now has another pool of that type, the task is simply
  // not found there.
  const type = CDDrawBasic.getData(quest?.cardPool)?.type ?? 0;
  const task = player.luckDrawMgr.getLuckDrawInfo(type)?.getTask(taskId);
  const code = finish(task, SDTask.getLuckDrawTaskProcess(player, taskId), quest?.target);
  return code || !quest ? code : grantItems(player, quest.rewardItem, quest.rewardNum);
});

// ---- draws ----

const FIRST_TEAM = 6;
const FIRST_DRAWS = 10;

/**
 * The weights are listed in the order of the rows. The list must not be empty, since drawOne reads
 * the result at once.
 */
const chosenFrom = (rows: readonly CDLuckyDraw[]): CDLuckyDraw =>
  MathUtils.getRandomKeyByWeight(
    rows,
    rows.map((row) => row.rewardWeight),
  ) ?? rows[0];

/** One of the wanted prizes, or any when there is none. So many draws without a prize of the kind, then it comes for sure. */
function drawOne(pool: CDDrawBasic, info: LuckDrawInfo, isWanted: (row: CDLuckyDraw) => boolean = () => true): CDLuckyDraw {
  const all = CELuckDraw.cardPool.get(pool.id) ?? [];
  // A wish for certain prizes is dropped if the pool has none of them, so the filter cannot empty
  // a pool that has rows.
  const rows = all.some(isWanted) ? all.filter(isWanted) : all;
  // The count holds the draws without such a prize before this one. With a limit of 10 and 9
  // misses, 9 + 1 >= 10 makes the tenth draw sure. A limit of 0 switches the guarantee off.
  const isDue = (limit: number, count: number): boolean => limit > 0 && count + 1 >= limit;
  // The big guarantee goes first when both are due. Both look only among the wanted rows.
  const sure = isDue(pool.bigUpPityNum, info.bigDrawCardCount)
    ? rows.filter(({ bigPityType }) => bigPityType > 0)
    : isDue(pool.pityNum, info.drawCardCount)
      ? rows.filter(({ pityType }) => pityType > 0)
      : [];
  // If no wanted row is of the due kind, the draw is made from all wanted rows. The counter then
  // keeps rising, and as the test is >=, the guarantee stays due for the next draw.
  const prize = chosenFrom(sure.length ? sure : rows);
  // The counters change with each single draw, so the later draws of a ten already see the misses
  // of the earlier ones. A row that carries both marks resets both.
  info.drawCardCount = prize.pityType ? 0 : info.drawCardCount + 1;
  info.bigDrawCardCount = prize.bigPityType ? 0 : info.bigDrawCardCount + 1;
  return prize;
}

/**
 * The very first draw brings a hero, and the tenth fills the first team, at once or one by one: as many of the last ones as it takes
 * bring one whom the player lacks. Whoever has too few later on gets them next.
 */
function drawHeroes(player: Player, pool: CDDrawBasic, info: LuckDrawInfo, size: number): CDLuckyDraw[] {
  // This set runs ahead of the player's own heroes, who arrive only in handOver after the last
  // draw. Adding each drawn hero to it keeps one request from counting the same hero twice as new.
  const heroes = new Set(player.heroMgr.getHeroKeys());
  const isFirst = !info.totalDrawCount;
  // The draws over which the missing heroes can still be spread. With 7 draws made and a size of 1
  // it is max(1, 3) = 3; with 12 made and a size of 5 it is max(5, -2) = 5.
  const left = Math.max(size, FIRST_DRAWS - info.totalDrawCount);
  const isNew = ({ rewardType, rewardId }: CDLuckyDraw): boolean => rewardType === Hero && !heroes.has(rewardId);
  return Array.from({ length: size }, (_, i) => {
    // Take a player without heroes who draws ten and gets no hero by chance after the first. With
    // one owned, 6 - 1 >= 10 - i holds from i = 5 on, so the last five draws each bring a new one
    // and make six. With six owned the left side is at most 0 and the right at least 1, so only
    // the very first draw can still be due.
    const isDue = (isFirst && !i) || FIRST_TEAM - heroes.size >= left - i;
    const prize = drawOne(pool, info, isDue ? isNew : undefined);
    if (prize.rewardType === Hero) heroes.add(prize.rewardId);
    return prize;
  });
}

type DrawReward = NonNullable<NonNullable<GameReply<'luck_draw/LuckDrawCard'>['reward']>['res']>;

/** What the player has already comes as pieces, or as points; the reply tells so beside the rewards. */
function handOver(player: Player, prizes: readonly (readonly [kind: number, id: number, count: number])[]): ReturnType<typeof grant> {
  const again = { heroIdArr: [], heroStarArr: [], heroPieceNumArr: [], weaponIdArr: [], weaponPieceNumArr: [], playerSkinIdArr: [] };
  // This is the same object as again, only typed so that numbers can be pushed into its empty
  // arrays.
  const told: { [K in keyof typeof again]: number[] } = again;
  // Nothing is granted until the whole list has been mapped, so isOwned cannot see a prize from
  // earlier in the same list. The second copy of a new hero is recognised here and becomes pieces.
  const fresh = new Set<string>();
  const isOwned = (kind: number, id: number): boolean => {
    if (kind === Hero) return !!player.heroMgr.getHero(id);
    if (kind === Weapon) return !!player.weaponMgr.getWeapon(id);
    return kind === PlayerSkin && player.settingsMgt.getPlayerSkinUnlock(id) > 0;
  };
  const given = prizes.map(([kind, id, count]) => {
    const key = `${kind}_${id}`;
    // Kinds other than these three pass unchanged, however often they come.
    if (![Hero, Weapon, PlayerSkin].includes(kind) || (!isOwned(kind, id) && !fresh.has(key))) {
      fresh.add(key);
      return [kind, id, count] as const;
    }
    if (kind === PlayerSkin) {
      told.playerSkinIdArr.push(id);
      return [Res, E_ResId.LuckyWheelPoint, CommonConstant.getLuckyWheelFinishReturnRate] as const;
    }
    // The star matters for heroes only. For a weapon the lookup may find nothing, and the value is
    // not used.
    const star = CDHeroBase.getData(id)?.startLevel ?? 0;
    const pieces = kind === Hero ? SDHero.getHeroToPieceCount(star) : SDWeapon.getDuplicatePieceCount(id);
    told[kind === Hero ? 'heroIdArr' : 'weaponIdArr'].push(id);
    told[kind === Hero ? 'heroPieceNumArr' : 'weaponPieceNumArr'].push(pieces);
    if (kind === Hero) told.heroStarArr.push(star);
    return [Res, kind === Hero ? SDHero.getHeroPieceId(id) : SDWeapon.getWeaponPieceId(id), pieces] as const;
  });
  // Each prize is a card of its own.
  const reward: NonNullable<ReturnType<typeof grant>['reward']> = {};
  // The calls share one reward object, which gathers what they give and is read after the loop.
  for (const [kind, id, count] of given) grant(player, [kind], [id], [count], reward);
  const res: DrawReward = { ...reward.res, ...told };
  return { reward: { ...reward, res } };
}

const SIZES: Readonly<Record<number, number>> = {
  [E_LuckDrawCount.OneDraw]: 1,
  [E_LuckDrawCount.FiveDraw]: 5,
  [E_LuckDrawCount.TenDraw]: 10,
};
/** Where drawing is recruiting. */
const HERO_POOLS = [Normal, Special, Special2, FeastHero];
const LOGGED = 100;
/**
 * Kept in memory for all players together, the newest entries in front, and gone when the process
 * ends.
 */
const log: GameReply<'luck_draw/GetLuckDrawLog'>['logList'] = [];

serve('luck_draw/LuckDrawCard', (player, { cardPoolType, drawCountType, wishIdArr = [] }, { server }) => {
  const { luckDrawMgr } = player;
  const info = luckDrawMgr.getLuckDrawInfo(cardPoolType);
  const pool = CDDrawBasic.getData(info?.cardPoolId);
  // An unknown kind of draw has no size and is refused below, before anything is paid.
  const size = SIZES[drawCountType];
  if (!info || !pool || !size) return E_MsgCode.ParamError;
  if (!SDLuckDraw.isValid(player, cardPoolType)) return E_MsgCode.TimeOver;
  const [wish = 0] = wishIdArr;
  // A pool with wishParams needs a wished piece of the right colour. This is settled before the
  // payment, so a wrong wish costs nothing.
  if (pool.wishParams.length && CDEquipBasic.getData(wish)?.color !== pool.wishParams[0]) return E_MsgCode.ParamError;
  // A free draw stands in for a single draw only. Draws of five or ten are paid in full, one
  // expendItem for each, even while free ones are left.
  if (size === 1 && info.freeDrawCount > 0) info.freeDrawCount--;
  else {
    const code = spend(player, [pool.expendItem], [size]);
    if (code) return code;
  }

  const prizes = cardPoolType === Normal ? drawHeroes(player, pool, info, size) : Array.from({ length: size }, () => drawOne(pool, info));
  // Raised after drawing, because drawHeroes needs the number of draws made before this request to
  // find the first and the tenth.
  info.totalDrawCount += size;
  if (pool.pointResId) player.putRes(pool.pointResId, player.getRes(pool.pointResId) + pool.rewardPoint * size);
  // One point for each draw, to be spent in ExchangeHeroIntegral.
  if (cardPoolType === Normal) luckDrawMgr.heroDrawIntegral += size;
  const isWeapon = cardPoolType === NormalWeapon || cardPoolType === FeastWeapon;
  if (isWeapon || HERO_POOLS.includes(cardPoolType)) {
    // Draws from the wheel or for hero equipment count towards neither of these tasks.
    countDeed(player, isWeapon ? E_TaskType.DrawWeapon : E_TaskType.DrawCardCount, size);
    if (size === 10) countDeed(player, isWeapon ? E_TaskType.DrawWeaponByTen : E_TaskType.TenDrawCardCount);
  }

  if (cardPoolType === LuckyWheel) {
    const { nickname } = player.playerInfo;
    log.unshift(...prizes.map(({ rewardType, rewardId, rewardNum }) => ({ nickname, rewardType, rewardId, rewardNum })));
    log.length = Math.min(log.length, LOGGED);
  }
  const isWish = ({ pityType }: CDLuckyDraw): boolean => wish > 0 && pityType > 0;
  const given = prizes.map((row) => (isWish(row) ? [HeroEquipment, wish, 1] : [row.rewardType, row.rewardId, row.rewardNum]) as never);
  for (const { rewardType, rewardId } of prizes) if (rewardType === Hero) announceHero(player, rewardId, server);
  return { ...handOver(player, given), drawResult: prizes.map(({ id }) => id) };
});

/** The whole server hears of the best ones. */
function announceHero({ playerInfo }: Player, heroId: number, { sessions }: LocalServer): void {
  const { score, name } = CDHeroBase.getData(heroId) ?? {};
  const content = `恭喜${escapeText(playerInfo.nickname || '馆长')}招募到SSS级格斗家【${name}】！`;
  // The rating is tested here, so the caller can pass each hero it has drawn. An id without a row
  // has no score and stays silent.
  if (score === E_HeroRating.SSSRank) for (const session of sessions) session.push(E_Command.NoticeBar, { content });
}

serve('luck_draw/GetLuckDrawLog', () => ({ logList: log }));

/** Points of the normal pool bring a hero of the camp that the player chooses. */
serve('luck_draw/ExchangeHeroIntegral', (player, { campId }) => {
  const camp = CDHeroDrawReward.getData(campId);
  if (!camp) return E_MsgCode.ParamError;
  const { luckDrawMgr } = player;
  if (luckDrawMgr.heroDrawIntegral < CommonConstant.HeroDrawIntegralExchange) return E_MsgCode.ConditionNotMet;
  // Only the price is taken off, and points beyond it stay for the next exchange.
  luckDrawMgr.heroDrawIntegral -= CommonConstant.HeroDrawIntegralExchange;
  const hero = MathUtils.getRandomKeyByWeight(camp.hero, camp.weight) ?? camp.hero[0];
  // Going through handOver turns a hero whom the player already has into pieces.
  return handOver(player, [[Hero, hero, 1]]);
});

/** Money that was paid brings turns of the wheel, between two seasons for the next one. */
payments.push((player, yuan) => {
  const wheel = player.activityMgr.getActivityInfo(E_ServerActivityType.LuckyWheel);
  if (!wheel) return;
  const total = wheel.value1 + yuan;
  const coupons = Math.floor(total / CommonConstant.LuckyWheelPayAmount);
  // Money that does not fill a whole coupon waits in value1. If a coupon took 30 and 20 were
  // waiting, a payment of 50 would make 70: two coupons, and 10 kept.
  wheel.value1 = total % CommonConstant.LuckyWheelPayAmount;
  player.putRes(E_ResId.LuckyWheelCoupon, player.getRes(E_ResId.LuckyWheelCoupon) + coupons);
});

/** What all players of the server have reached together in the treasure, for each of them. */
serve('luck_draw/RecvDrawServerAchievementReward', (player, { cardPoolType, rewardId }, { server }) => {
  const step = CDEquipPoint.getData(rewardId);
  const info = player.luckDrawMgr.getLuckDrawInfo(cardPoolType);
  if (cardPoolType !== HeroEquip || !step || !info || info.getServerAchievementRewardLog(rewardId) > 0) return E_MsgCode.DataNotFound;
  // The step is measured by the draws of the server, not by the player's own.
  if (drawsOf(server, cardPoolType, player) < step.point) return E_MsgCode.ConditionNotMet;
  // The time marks the step as taken. It lies in the info of the pool, and openPool puts a new one
  // there for the next season.
  info.putServerAchievementRewardLog(rewardId, ITimer.getServerTime());
  return grantPrize(player, step);
});
