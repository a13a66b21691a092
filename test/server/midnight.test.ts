// Whoever takes his rewards in time has no more than who leaves them: asked of every service that hands some out, over a midnight
// with which a day, a week, a month and all seasons end.
import { expect, test, vi } from 'vitest';
import { countDeed, openTasks } from '../../server/deeds';
import { keep, renewGuild } from '../../server/guild';
import { payments } from '../../server/handlers/shop';
import { isServed } from '../../server/serve';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { ChallengeLog, type Player, Reward } from '../../src/data/struct';
import { platform, setRandomSource } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_ActivityId, E_ResId, E_UpdateType } from '../../src/shared/enums';
import { CEExerciseBasic } from '../../src/shared/excel_extend/battleMode';
import { serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { foundGuild, play, requestsOf, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

/** From Sunday, 30 June, to Monday. */
const MIDNIGHT = Date.UTC(2024, 5, 30, 16);
const MUCH = 1e5;
/** What each day has for whoever comes, and fees of customers, who pay each time. */
const GIFTS = /QuickAfk|GoldClick|VipLevelDailyExp|FreeVip|ProjectFee|GameCircleTask/;
const FREE_OF_PAYERS = 100;
/** These wait for ever, or open only with the rewards of others, which are taken here. */
const LASTING = [
  'battle/RecvBattleAfkReward',
  'battle/time_space_relics/TimeSpaceRelicsRecvAFKReward',
  'pvp_battle_king/BattleKingRecvScoreReward',
  'hero/RecvIntegralReward',
  'meeting_star/MeetingStarRecvReward',
  'business/RecvHeroAccreditIncome',
  'business/device/RecvDeviceSuitReward',
  'business/venue/game/RecvVenueGameReward',
  'business/venue/training/RecvVenueTrainingReward',
  'event/RecvAgentLevelReward',
  'activity/RecvFirstPayReward',
  'activity/RecvWeaponActivityReward',
  'activity/relic/RelicRecvPassportFinalReward',
  'activity/relic/RelicRecvPassportLevelReward',
  'activity/relic/RelicRecvTaskChapterReward',
  'luck_draw/RecvChestIntegralReward',
  'vip/RecvVipAfkIncome',
  'wechat/RecvGameCircleSignReward',
  'wechat/RecvSubscribeReward',
  'task/RecvBusinessBookReward',
  'task/RecvPlotReward',
  'guild/ReceiveHelpReward',
  'guild/RecvGuildRedPacket',
];

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
let now = MIDNIGHT;
platform.now = () => now;
setRandomSource(() => 0.5);

const claims = Object.keys(serviceProto.declared).filter(
  (name) => /Recv|Receive/.test(name) && !name.startsWith('mail/') && !GIFTS.test(name) && isServed(name),
);

/** Somebody who has done all that is asked for and taken nothing, a minute before it ends. */
function reached(days: number): Scene {
  now = MIDNIGHT - 12 * E_Timer.Hour;
  const scene = play(samplePlayer(now));
  const { player, call, session } = scene;
  assign(player.playerInfo, { loginTime: now - E_Timer.Day, createTime: MIDNIGHT - days * E_Timer.Day });
  player.putRes(E_ResId.Diamond, 10_000);
  player.putRes(E_ResId.NewHappyPoint, MUCH);
  call('player/ScheduledUpdate');
  foundGuild(scene, `守夜人${days}`);

  const { activityMgr, battleMgr, business, chapter, luckDrawMgr, miniWorldMgr, passportMgr, wechatMgr } = player;
  const guild = renewGuild(session.role, session.server) ?? expect.fail();
  for (const { dataMap } of Object.values<{ dataMap: { getValues(): object[] } }>(excel))
    for (const { questType, param } of dataMap.getValues() as { questType?: number; param?: number[] }[])
      if (questType && Array.isArray(param)) countDeed(player, questType, MUCH, param);
  for (const list of openTasks) for (const [task] of list(player)) task.value = MUCH;
  for (const paid of payments) paid(player, 1000);
  guild.taskIntegral = MUCH;
  for (const id of CEExerciseBasic.exerciseMap.get(battleMgr.challengeMgr.level)?.getKeys() ?? [])
    battleMgr.challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: now }));
  for (const day of Array(31).keys()) activityMgr.signActivity.putSignLog(day + 1, now);
  for (const cell of Array(25).keys()) activityMgr.bingoActivity.putCell(cell + 1, Reward.create({ id: 1, type: 1, num: 1 }));
  const { cdTime = 0 } = excel.CDMiniWorldLimitActBasic.getData(miniWorldMgr.limitActivity.activityId) ?? {};
  assign(miniWorldMgr.limitActivity, { activityIntegral: MUCH, endTime: MIDNIGHT - cdTime * E_Timer.Minute });
  miniWorldMgr.dailyTask.taskIntegral = MUCH;
  wechatMgr.putInviteLog(1, '馆长');
  assign(activityMgr.getActivity(E_ActivityId.SevenDay_NZ), { taskExp: MUCH });

  assign(passportMgr, { exp: MUCH, finishTime: MIDNIGHT });
  for (const season of activityMgr.getActivityInfoValues()) assign(season, { endTime: MIDNIGHT, showTime: MIDNIGHT });
  for (const pool of luckDrawMgr.getLuckDrawInfoValues()) assign(pool, { totalDrawCount: MUCH, endTime: pool.endTime && MIDNIGHT });
  now = MIDNIGHT - E_Timer.Minute;
  // Incomes stop at their limits.
  for (const { workMgr } of business.streetMgr.getBuildingValues()) workMgr.scheduleTime = now;
  chapter.lastAfkRecvRewardTime = now;
  assign(player.playerInfo, { loginTime: now, todayGameTime: 12 * E_Timer.Hour });
  if (session.role) keep(session.role);
  return scene;
}

/** How often he got something. Each claim can open the next one. */
function take(name: string, scene: Scene): number {
  let taken = 0;
  for (let before = -1, round = 0; before < taken && round < 8; round++) {
    before = taken;
    for (const request of requestsOf(name, scene))
      if ((request as { rewardId?: number }).rewardId !== FREE_OF_PAYERS && scene.call(name, request)) taken++;
  }
  return taken;
}

const held = (player: Player): Map<string, number> =>
  new Map(Object.entries(E_ResId).flatMap(([name, id]) => (typeof id === 'number' ? [[name, player.getRes(id)]] : [])));

const reachedOnce = new Set<string>();

// The carnival of new players ends, and then a period of signing in.
test.each([14, 35])('what was earned and not taken is there after the midnight that ends everything (day %i)', (days) => {
  const done = reached(days);
  const lost = claims.flatMap((name) => {
    const [eager, lazy] = [true, false].map((isInTime) => {
      now = MIDNIGHT - E_Timer.Minute;
      const scene = twinOf(done);
      if (isInTime && take(name, scene)) reachedOnce.add(name);
      now = MIDNIGHT + E_Timer.Minute;
      scene.call('player/ScheduledUpdate');
      scene.call('mail/RecvMailReward', { isRecvAll: true });
      take(name, scene);
      return held(scene.player);
    });
    // Minutes of income are worth a little more or less with each weather.
    const least = (res: string, count: number): number => (res === 'Coin' ? 0.99 * count : count);
    const less = [...eager].flatMap(([res, count]) =>
      (lazy.get(res) ?? 0) < least(res, count) ? `${res} -${count - (lazy.get(res) ?? 0)}` : [],
    );
    return less.length ? `${name}: ${less}` : [];
  });
  expect(lost).toEqual([]);
});

test('the player of this test has something to take of each service that can end', () => {
  expect(claims.filter((name) => !reachedOnce.has(name))).toEqual(LASTING);
});

// ---- the client asks for the new day within a second, and hears of it a little later ----

/** On a day of his card, half a second after it. */
function signingLate(day: number): Scene {
  now = MIDNIGHT - E_Timer.Hour;
  const scene = play(samplePlayer(now));
  assign(scene.player.playerInfo, { loginTime: now - E_Timer.Day, createTime: MIDNIGHT - day * E_Timer.Day });
  scene.player.putRes(E_ResId.Diamond, MUCH);
  scene.call('player/ScheduledUpdate');
  now = MIDNIGHT + 500;
  return scene;
}
const sign = ({ call, player }: Scene, day: number): number[] => {
  call('activity/DailySignIn', { day, buyMethod: 1 });
  return player.activityMgr.signActivity.signLog.getKeys();
};

test('who signs just after midnight pays nothing for it, and begins the next card with nothing signed', () => {
  const last = signingLate(28);
  expect(sign(last, 28)).toEqual([28]);
  last.call('player/ScheduledUpdate');
  expect(sign(last, 1)).toEqual([1]);

  // The free one is gone; each further day that is made up for costs diamonds.
  const late = signingLate(12);
  const { signActivity } = late.player.activityMgr;
  signActivity.putSignLog(1, now);
  signActivity.supplementSign = 1;
  late.call('player/ScheduledUpdate');
  expect([sign(late, 12), signActivity.supplementSign]).toEqual([[1, 12], 1]);
  expect([sign(late, 11), signActivity.supplementSign]).toEqual([[1, 11, 12], 2]);
});

test('what was bought in the old week is no part of the new one, though the player buys on over midnight', () => {
  const { player, call } = signingLate(12);
  const isWeekly = ({ updateType, stock }: excel.CDShopGoods): boolean => updateType === E_UpdateType.Week && stock > 5;
  const { id, stock, currencyType } = excel.CDShopGoods.dataMap.getValues().find(isWeekly) ?? expect.fail();
  player.putRes(currencyType[0], MUCH);
  const buy = (buyCount: number): unknown => call('shop/BuyGoods', { goodsId: id, currencyType: currencyType[0], buyCount });
  now = MIDNIGHT - E_Timer.Minute;
  buy(stock - 1);
  now = MIDNIGHT + 500;
  buy(1);
  call('player/ScheduledUpdate');
  expect(player.shopMgr.getGoods(id)?.buyGoodsCount).toBe(1);
});
