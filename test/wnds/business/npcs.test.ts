/*
 * Brings special characters and visitors together in the mansion of a freshly opened business and
 * lets the clock run to see when each character appears, what it does to those nearby and when it
 * leaves. Some tests wait for the world to generate the character, others create it directly and
 * may fix its place, so that distances are known. Requests are answered when settle is awaited,
 * and prepared failures show which of them are repeated. Expected times and distances are tight,
 * so the order of run, settle and changed answers matters.
 */
import { expect, test } from 'vitest';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDNpc } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { NpcInfo } from '../../../src/data/struct';
import type { NpcActor, VenueActor, VisitorActor } from '../../../src/data/struct_business';
import { settle } from '../../../src/engine/platform/settle';
import { E_BIZActorEvent, E_BIZNpcType, E_BIZWorldEvent, E_GameFeature } from '../../../src/shared/enums';
import { BIZMove } from '../../../src/wnds/business/data/BIZMove';
import { BIZVisitor } from '../../../src/wnds/business/data/mansion/BIZVisitor';
import { BIZNpc } from '../../../src/wnds/business/data/npc/BIZNpc';
import { tapActor } from '../../../src/wnds/business/data/tapActor';
import { answers, calls, openBusiness, run } from '../../support/business';

const { HeiChangZhiNcJiaoGuan: Coach, DiPiXiaoHei: Thug, ShanYaoAiMeiLi: Beauty, JianMeiXiaoLiZi: Athlete } = E_BIZNpcType;

/**
 * The position is set after creation, replacing whatever place create has chosen.
 */
const visit = (mansion: VenueActor, x: number, y: number, kind = 1001): VisitorActor =>
  assign(BIZVisitor.create(mansion, kind) as VisitorActor, { x, y });
/** Stands at a place, wherever he was going. */
function guest(type: E_BIZNpcType, x = 0, y = 0) {
  // Creates the character without waiting for its conditions. The put function is handed back
  // uncalled, so a test that wants the natural walk just leaves it alone.
  const business = openBusiness();
  const actor = BIZNpc.create(business.mansion, type) as NpcActor;
  const put = (): void => {
    // Stopping comes first, as a move still under way could carry the actor off from the new
    // place.
    BIZMove.stop(actor);
    assign(actor, { x, y });
  };
  return { ...business, actor, put };
}
const requests = (path: string) => calls.filter((call) => call[0] === path);

test('the coach comes behind so many visitors, wins those who pass, and goes ever faster', () => {
  const { mansion, world } = openBusiness();
  const [between] = CDNpc.getData(Coach)?.generateArg ?? [];
  const find = (): NpcActor | null => world.npcMgr.getNpcActor(Coach);
  let visitors = 0;
  // The limit of 200 ends the loop if no coach ever comes. He appears with the visitor after the
  // configured number, so the count is one higher, and his visitor counter starts again at 0.
  for (; !find() && visitors < 200; visitors++) {
    visit(mansion, 1000, 0);
    BIZNpc.addVisitorGenCount(world);
  }
  const coach = find() as NpcActor;
  expect([visitors, world.npcMgr.getNpcExistVisitorCount(Coach)]).toEqual([between + 1, 0]);
  BIZMove.stop(coach);
  assign(coach, { x: 0, y: 0 });
  expect([1, 2, 3, 4].map(() => BIZNpc.click(coach))).toEqual([true, true, true, false]);
  // The coach stands at 0,0. Kind 1001 is won at distances 100 and 50 but not at 200, and kind
  // 1004 is not won even at 100.
  const near = [visit(mansion, 100, 0), visit(mansion, 200, 0), visit(mansion, 0, 100, 1004), visit(mansion, 0, 50)];
  run(40);
  expect(near.map(({ visitor }) => visitor.clickDone)).toEqual([true, false, false, true]);
  BIZNpc.generateLeave(coach);
  const speed = coach.moveInfo.moveSpeedV;
  // Over this second the speed rises by 0.04, within the tolerance of toBeCloseTo, which is 0.005
  // by default.
  run(1000);
  expect(coach.moveInfo.moveSpeedV - speed).toBeCloseTo(0.04);
  run(60_000);
  expect([find(), world.npcMgr.getNpc(Coach)]).toEqual([null, 0]);
});

test('the thug drives visitors away, gives a portion for each tap, and goes with the last one', async () => {
  const { actor, put, mansion, world } = guest(Thug);
  put();
  actor.npc.mainState = 1;
  run(2000);
  const visitor = visit(mansion, 10, 0);
  // Nothing has happened 440 ms after the visitor's arrival. At 520 ms he is driven away, stamped
  // with the game time of the last frame run.
  run(440);
  expect(visitor.visitor.banishTime).toBe(0);
  run(80);
  expect(visitor.visitor.banishTime).toBe(world.gameTime);
  // A copy, so that the taps below cannot change the amounts that the sum is built from.
  const portions = actor.specialReward?.getRewardValues().slice() ?? [];
  expect(portions.map((portion) => portion >= 5)).toEqual([true, true, true]);
  answers['other/SetStorage'] = { isSucc: false };
  expect(portions.map(() => tapActor(actor))).toEqual([true, true, true]);
  const { unConfirm } = MyServer.sdPlayer.business.income;
  const sum = portions.reduce((all, portion) => all + portion, 0);
  // Evaluated in order: the three portions have arrived in full, a fourth tap gives nothing, and
  // the state is 99 after that.
  expect([unConfirm.getRes(actor.specialReward?.resId ?? 0), tapActor(actor), actor.npc.mainState]).toEqual([sum, false, 99]);
  await settle();
  run(400);
  delete answers['other/SetStorage'];
  // Two marks failed once and succeed when repeated, 2 * 2 = 4 requests. The extra rounds would
  // reveal any further repeat.
  for (let i = 0; i < 3; i++) {
    run(1000);
    await settle();
  }
  // The mark of the thug and that of all who give something, each repeated until the server has taken it.
  expect([requests('other/SetStorage').length, actor.specialReward]).toEqual([4, null]);
  expect(requests('business/customer/CompleteNpcEvent')).toEqual([['business/customer/CompleteNpcEvent', { npcId: Thug }]]);
});

test('the beauty recruits with the vitality that the player has left with her, one visitor at a time', async () => {
  const { actor, mansion } = guest(Beauty);
  const { autoConsumeVitality } = MyServer.sdPlayer.business;
  run(80);
  expect(actor.npc.standInQueen).toBe(true);
  autoConsumeVitality.vitality = 2;
  // The first place in the queue serves as the reference: at work she stands 268 above or below
  // it, with the smaller y.
  const [head] = actor.npc.inQueen?.siteList ?? [];
  run(10_000);
  expect([actor.npc.aml?.inCollect, actor.y - head.pos.y]).toEqual([true, -268]);
  const path = 'business/AutoConsumeVitality';
  answers[path] = { isSucc: false };
  // At distances 50 and 60 both are near her and the vitality would do for two, yet just the first
  // is won by the end.
  const visitors = [visit(mansion, actor.x + 50, actor.y), visit(mansion, actor.x, actor.y + 60)];
  run(400);
  expect(requests(path)).toHaveLength(1);
  await settle();
  // After the failure she does not ask again at once: 400 ms later there is still one request, and
  // the second comes within the next 1000.
  run(400);
  expect(requests(path)).toHaveLength(1);
  delete answers[path];
  run(1000);
  await settle();
  expect([requests(path).length, visitors.map(({ visitor }) => visitor.clickDone)]).toEqual([2, [true, false]]);
  // With nothing left to spend she walks back to the queue.
  autoConsumeVitality.vitality = 0;
  run(20_000);
  expect(actor.npc.standInQueen).toBe(true);
});

test('the athlete comes to those who stay for a short time, too, and not all the time to the others', () => {
  // The callback enters the feature as unlocked while the business is being opened.
  const { mansion, world } = openBusiness(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.NpcXL, 1));
  const { playerInfo, business } = MyServer.sdPlayer;
  const comes = (minutesSinceLogin: number, minutesSinceVisit: number): boolean => {
    const now = ITimer.getServerTime();
    // Both times are set back from now, so each call describes its own situation without the clock
    // having to run.
    playerInfo.loginTime = now - minutesSinceLogin * E_Timer.Minute;
    business.npcMgr.putNpcInfo(Athlete, NpcInfo.create({ id: Athlete, param: now - minutesSinceVisit * E_Timer.Minute }));
    BIZNpc.check(mansion);
    return !!world.npcMgr.getNpcActor(Athlete);
  };
  // One minute after login is too early, and a visit 4 minutes ago is too recent. The case in
  // which she comes has to be last, since she would still be found by any later call.
  expect([comes(1, 60), comes(60, 4), comes(3, 60)]).toEqual([false, false, true]);
});

test.each([
  { accepted: 0, state: 99 },
  { accepted: 1, state: 1 },
])('the athlete makes an offer: with the answer $accepted she is in state $state', async ({ accepted, state }) => {
  const { actor, world } = guest(Athlete);
  run(80);
  const offers: unknown[] = [];
  world.on(E_BIZWorldEvent.NpcWatchAD, offers, () => offers.push(1));
  // Three taps, but the world hears a single offer. The answer goes the other way, to the actor
  // itself.
  for (let tap = 0; tap < 3; tap++) BIZNpc.click(actor);
  actor.dispatch(E_BIZActorEvent.NpcWatchADResult, accepted);
  await settle();
  expect([offers.length, actor.npc.mainState]).toEqual([1, state]);
  // Kept before the long run, because the actor is looked up by it once gone. Both answers end
  // with her departure within 90 seconds.
  const { uniqId } = actor;
  run(90_000);
  expect(world.getActor(uniqId)).toBeNull();
});
