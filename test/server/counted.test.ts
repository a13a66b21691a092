// What counts for quests and sprints, and what doesn't.
import { beforeEach, expect, test, vi } from 'vitest';
import { countDeed } from '../../server/deeds';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDLimitRankBasic } from '../../src/data/excel';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_ResId, E_ServerActivityType, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { play, type Scene } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/**
 * 04:00 UTC is noon at UTC+8, far from either end of the day there.
 */
const NOON = Date.UTC(2024, 5, 26, 4);
let now = NOON;
// The function reads the variable at each call, so assigning `now` moves the time for client and
// server code alike.
platform.now = () => now;

const { Book, EnergyShards } = E_ResId;
const { LimitDrawCoupon, LimitBattleBook } = E_ServerActivityType;

/** Somebody on the day of this sprint, the first of which comes with the server's first day. */
function arrive(sprint: number, beside?: Scene): Scene {
  const player = samplePlayer(now);
  // Both come from the same sample, so the second needs an id of his own to share a server with
  // the first.
  if (beside) player.playerId = 'rival';
  const scene = play(player, beside?.session.server, player.playerId);
  // The sprints of the sample are removed, so that the update builds those that fit the server's
  // age. For sprint 2 the server opened two days ago.
  player.activityMgr.clearLimitRankActivityMap();
  assign(player.playerInfo, { loginTime: now - E_Timer.Day, serverOpenTime: now - sprint * E_Timer.Day });
  scene.call('player/ScheduledUpdate');
  return scene;
}
const rankingOf = ({ call }: Scene, type: E_ServerActivityType): number[] =>
  (call('rank/GetRankList', { type }) as GameReply<'rank/GetRankList'>).rankList?.map(({ score }) => score) ?? [];
const counted = ({ player }: Scene, type: E_TaskType, ...param: number[]): number =>
  SDTask.getHistoryTaskProcess(player, type, param, E_TaskCategory.Main);

// The tests push the clock forward, and each must start at noon again.
beforeEach(() => {
  now = NOON;
});

test('what somebody does after a sprint takes no place away from whoever comes later', () => {
  const leader = arrive(2);
  const rival = arrive(2, leader);
  countDeed(leader.player, E_TaskType.DrawCardCount, 190);
  countDeed(rival.player, E_TaskType.DrawCardCount, 170);
  now += E_Timer.Day;
  rival.call('player/ScheduledUpdate');
  // The rival comes back first and now has 170 + 80 = 250, more than the leader's 190. The sprint
  // is over by then, so when the leader looks in later he is still first with 190, and the rival
  // second with 170.
  countDeed(rival.player, E_TaskType.DrawCardCount, 80);
  leader.call('player/ScheduledUpdate');
  const mails = [leader, rival].map(({ session }) => Object.values(session.role?.storage ?? {}).find((text) => text.includes('招募冲刺')));
  expect(mails).toEqual([expect.stringContaining('第1名'), expect.stringContaining('第2名')]);
  expect(rankingOf(leader, LimitDrawCoupon).slice(0, 2)).toEqual([190, 170]);
});

test('a figure can have several seasons, and each ranks what counts in it', () => {
  const [first, ...others] = CDLimitRankBasic.dataMap.getValues().filter(({ rankName }) => rankName.endsWith('招募冲刺'));
  const second = others.at(-1) ?? expect.fail();
  const { serverRankType } = second;
  // Gives two seasons of the table the same figure to rank. The table is shared by the whole file,
  // so the old value is put back at the end.
  second.serverRankType = first.serverRankType;
  // The player arrives on the day of the later season, where spent coupons must count under the
  // shared figure.
  const scene = arrive(second.id - 1);
  countDeed(scene.player, E_TaskType.UseResCount, 190, [E_ResId.DrawCouponSenior]);
  expect(rankingOf(scene, first.serverRankType)[0]).toBe(190);
  second.serverRankType = serverRankType;
});

test('who earns more books meets rivals who have spent more, and after the end they stay as they were', () => {
  const scene = arrive(5);
  const { business } = scene.player;
  const best = (speed: number): number => {
    business.putEarnSpeed(Book, speed);
    return rankingOf(scene, LimitBattleBook)[0];
  };
  // The best rival grows with the player's own earnings: 100 books a minute over four days make
  // 576,000. With no earnings he still has 80,000.
  expect([best(0), best(100)]).toEqual([80_000, 100 * 4 * 24 * 60]);
  now += E_Timer.Day;
  scene.call('player/ScheduledUpdate');
  const paid = rankingOf(scene, LimitBattleBook);
  // The earn speed is raised far above before, but the sprint has ended, so the best score must
  // equal the one in `paid`.
  expect([best(9999), paid.length > 10]).toEqual([paid[0], true]);
});

test('books and batteries that a reset gives back count once', () => {
  const scene = arrive(5);
  const { player, call } = scene;
  const { heroMgr, weaponMgr } = player;
  const heroId = heroMgr.startingHero.getHero(0);
  const weaponId = weaponMgr.useWeaponId;
  const level = heroMgr.getHero(heroId)?.level ?? 0;
  for (const id of [Book, EnergyShards, E_ResId.MeteoricIron, E_ResId.BreakthroughKey, E_ResId.Coin]) player.putRes(id, 1e9);
  // Weapon and hero both start at level 1, so that the first raise and the one after the reset
  // cost the same.
  assign(weaponMgr.getWeapon(weaponId), { level: 1 });
  const spent = (): number[] => [Book, EnergyShards].map((id) => counted(scene, E_TaskType.UseResCount, id));
  // Brings the hero back to his former level and the weapon from 1 to 6, then returns the total
  // counts of books and shards used.
  const raise = (): number[] => {
    expect(call('hero/HeroLevelUp', { heroId, level })).not.toBeNull();
    for (let i = 0; i < 5; i++) expect(call('player/weapon/WeaponLevelUp', { weaponId })).not.toBeNull();
    return spent();
  };
  // Taking the hero out of his place and putting him back resets him, and the weapon has a request
  // of its own. What was spent comes back.
  const reset = (): void => {
    call('hero/OutStartingTeam', { siteNum: 0 });
    call('hero/InStartingTeam', { siteNum: 0, heroId });
    call('player/weapon/ResetWeapon', { weaponId });
  };
  assign(heroMgr.getHero(heroId), { level: 1 });
  const before = spent();
  const once = raise();
  reset();
  // The second raise pays for the same levels again and must leave the counts exactly where the
  // first one put them.
  expect([once.every((count, i) => count > before[i]), raise()]).toEqual([true, once]);
  // The step from 6 to 7 has not been paid for before, so it must count.
  call('player/weapon/WeaponLevelUp', { weaponId });
  expect(spent()[1]).toBeGreaterThan(once[1]);
});

test('visitors whom somebody else brings in count; fights that were not fought and shifts without workers do not', () => {
  const scene = arrive(5);
  const { player, call } = scene;
  const { RecruitVisitor, TimeSpaceRelicsCount, BuildingWork } = E_TaskType;
  const counts = (): number[] => [RecruitVisitor, TimeSpaceRelicsCount, BuildingWork].map((type) => counted(scene, type));
  player.business.autoConsumeVitality.vitality = 10;
  player.battleMgr.timeSpaceRelics.level = 1;
  player.battleMgr.timeSpaceRelics.clearChannelLogMap();
  player.putRes(E_ResId.Energy, 1e6);
  const [{ id: buildingId }] = SDStreet.getOpenedBuildingList(player);
  // The clock moves between start and stop, so `ms` is the time that was really fought.
  const fight = (ms: number): void => {
    expect(call('battle/time_space_relics/TimeSpaceRelicsStartAFK', { level: 1, count: 3 })).not.toBeNull();
    now += ms;
    expect(call('battle/time_space_relics/TimeSpaceRelicsStopAFK', { level: 1 })).not.toBeNull();
  };
  const before = counts();
  const more = (): number[] => counts().map((count, i) => count - before[i]);
  // Stopping at once means no fight took place, and a shift with an empty hero list is no work, so
  // neither adds anything.
  fight(0);
  call('business/building/ScheduleHeroWork', { buildingId, heroIdList: [] });
  expect(more()).toEqual([0, 0, 0]);
  call('business/AutoConsumeVitality', { num: 3 });
  fight(E_Timer.Day);
  call('business/building/ScheduleHeroWork', { buildingId, heroIdList: player.heroMgr.getHeroKeys().slice(0, 1) });
  // Three visitors for three vitality, three fights in a full day, and one shift with one hero.
  expect(more()).toEqual([3, 3, 1]);
});
