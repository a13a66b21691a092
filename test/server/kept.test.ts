import { beforeEach, expect, test, vi } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { ChallengeLog } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_CardPoolType, E_ResId, E_ServerActivityType, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import { CEExerciseBasic } from '../../src/shared/excel_extend/battleMode';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { play, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
const SUNDAY = Date.UTC(2024, 5, 30, 4);
let now = SUNDAY;
platform.now = () => now;

let scene: Scene;
beforeEach(() => {
  now = SUNDAY;
  scene = play(samplePlayer(now));
  assign(scene.player.playerInfo, { loginTime: now - E_Timer.Day });
  scene.call('player/ScheduledUpdate');
});

function nextDay({ call }: Scene): void {
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
}

test('who collects every ten minutes has as much as who comes once', () => {
  const { player } = scene;
  const shops = SDStreet.getOpenedBuildingList(player).filter(({ id }) => SDStreet.isWorkingHero(player, id));
  for (const { id, workMgr } of shops) {
    assign(SDStreet.getBuildingProfitConfig(player, id, false), { diamond: 2, starSoul: 7 });
    assign(workMgr, { scheduleTime: now, jobTime: 0 });
  }
  const once = twinOf(scene);
  const before = [E_ResId.Diamond, E_ResId.StarSoul, E_ResId.Coin].map((id) => player.getRes(id));
  const income = (one: Scene): number[] =>
    [E_ResId.Diamond, E_ResId.StarSoul, E_ResId.Coin].map((id, i) => one.player.getRes(id) - before[i]);
  for (let i = 0; i < 12; i++) {
    now += 10 * E_Timer.Minute;
    scene.call('business/building/RecvWorkIncome', {});
  }
  once.call('business/building/RecvWorkIncome', {});
  expect(income(scene)).toEqual(income(once));
  expect([shops.length > 0, income(once)[0]]).toEqual([true, 4 * shops.length]);
});

test('nor does the idle battle keep the rare things from him', () => {
  const before = scene.player.getRes(E_ResId.MeteoricIron);
  const once = twinOf(scene);
  for (let i = 0; i < 24; i++) {
    now += 5 * E_Timer.Minute;
    scene.call('battle/RecvBattleAfkReward');
  }
  once.call('battle/RecvBattleAfkReward');
  const [often, iron] = [scene, once].map(({ player }) => player.getRes(E_ResId.MeteoricIron) - before);
  expect(iron).toBeGreaterThan(1);
  expect(Math.abs(often - iron)).toBeLessThanOrEqual(1);
});

test('floors of the tower count as passed when the week has begun anew, and a hero who was reached comes by mail', () => {
  const { battleMgr, mailMgr } = scene.player;
  const floors = (): number => SDTask.getHistoryTaskProcess(scene.player, E_TaskType.ChallengeLevelCount, [], E_TaskCategory.Achievement);
  const { level } = battleMgr.challengeMgr;
  for (const id of CEExerciseBasic.exerciseMap.get(level)?.getKeys() ?? [])
    battleMgr.challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: now }));
  nextDay(scene);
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
  assign(feast, { endTime: now + E_Timer.Hour, showTime: now + 30 * E_Timer.Hour });
  scene.player.putRes(E_ResId.FeastHeroCoupon, 7);
  nextDay(scene);
  expect(scene.player.getRes(E_ResId.FeastHeroCoupon)).toBe(0);
  const places = mailMgr.getMailValues().find(({ title }) => title === '格斗家盛宴排名奖励');
  expect(places?.getRewardValues().map(({ id }) => id)).toEqual([E_ResId.DrawCouponSenior, E_ResId.Diamond]);
  // What he gets on the day after is for the next feast.
  scene.player.putRes(E_ResId.FeastHeroCoupon, 2);
  nextDay(scene);
  expect(scene.player.getRes(E_ResId.FeastHeroCoupon)).toBe(2);
  expect([FeastHero, Special].map((type) => luckDrawMgr.getLuckDrawInfo(type)?.drawCardCount)).toEqual([30, 30]);
});

test("yesterday's minutes don't count for the bingo of a new season", () => {
  const { activityMgr, playerInfo } = scene.player;
  assign(activityMgr.getActivityInfo(E_ServerActivityType.Bingo), { endTime: now + E_Timer.Hour, showTime: now + E_Timer.Hour });
  playerInfo.todayGameTime = 3 * E_Timer.Hour;
  nextDay(scene);
  expect(activityMgr.bingoActivity.getTaskValues().filter(({ value }) => value)).toEqual([]);
});
