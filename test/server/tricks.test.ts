// Ways to gain from nothing: what is done again, undone, or done just before it counts.
import { beforeEach, expect, test, vi } from 'vitest';
import { allGuilds } from '../../server/guild';
import { meetings } from '../../server/meetings';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDLimitRankBasic, CDLimitRankGift, CDShopGoods } from '../../src/data/excel';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_GoodsBuyMethod, E_GuildJob, E_LimitRankType, E_RedPointType, E_ResBuyMethod } from '../../src/shared/enums';
import { CELimitRankTarget } from '../../src/shared/excel_extend/activity';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { foundGuild, play, type Scene } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
// Loaded before the tests run, since they look up sprints, gifts and goods in these tables.
loadTables();
/**
 * Months count from zero, so this is 26 June 2024 at 04:00 UTC, which is noon at UTC+8.
 */
const NOON = Date.UTC(2024, 5, 26, 4);
let now = NOON;
// The clock reads the variable at each call, so a test lets a day pass by adding to now; the hook
// below undoes that.
platform.now = () => now;
beforeEach(() => {
  now = NOON;
});

/**
 * The first player keeps the sample's id. One who arrives beside another joins that scene's server
 * and needs an id of his own, because both stem from the same sample. The login is put a day back
 * before the scheduled update, so the update meets a player from yesterday.
 */
function arrive(beside?: Scene, playerId = 'rival'): Scene {
  const player = samplePlayer(now);
  if (beside) player.playerId = playerId;
  const scene = play(player, beside?.session.server, player.playerId);
  assign(player.playerInfo, { loginTime: now - E_Timer.Day });
  scene.call('player/ScheduledUpdate');
  return scene;
}

test("the street's plan calls customers once for each right shop, however often it is made", () => {
  const { player, call } = arrive();
  const { streetMgr } = player.business;
  const { streetManage } = streetMgr;
  const buildingIdList = streetManage.getRightBuildingKeys().filter((id) => streetManage.getRightBuilding(id) > 0);
  // Counts the waiting customers and empties the buildings, so each call returns just those who
  // came since the one before.
  const comeFor = (): number => {
    const came = buildingIdList.reduce((sum, id) => sum + (streetMgr.getBuilding(id)?.unRecruitCustomer.size() ?? 0), 0);
    for (const id of buildingIdList) streetMgr.getBuilding(id)?.clearUnRecruitCustomerMap();
    return came;
  };
  // Those already waiting are thrown away here, or they would be credited to the first plan.
  comeFor();
  const plan = (): number => {
    expect(call('business/street_manager/SetMgrStrategy', { buildingIdList })).not.toBeNull();
    return comeFor();
  };
  expect([plan() > 0, plan()]).toEqual([true, 0]);
});

test('opponents who were drawn for a weak line-up go when a strong one comes', () => {
  const { player, call } = arrive();
  // Weakest first by the power of each hero alone, so slice(0, 1) is the weakest and slice(-6) the
  // six strongest.
  const heroes = player.heroMgr
    .getHeroKeys()
    .toSorted((a, b) => SDPlayer.getLineupPower(player, [a]) - SDPlayer.getLineupPower(player, [b]));
  /** What he fights, in hundredths of what he fights with. */
  const opposed = (heroIdArr: number[], buyMethod = 0): number => {
    call('pvp/PVPSetDefendLineup', { heroIdArr });
    const { opponentArr } = call('pvp/PVPGetOpponents', { buyMethod }) as GameReply<'pvp/PVPGetOpponents'>;
    const power = Math.max(...opponentArr.map((one) => one.player?.power ?? 0));
    // An opponent of power 1200 against a line-up of 1000 gives 120.
    return (100 * power) / SDPlayer.getLineupPower(player, heroIdArr);
  };
  opposed(heroes.slice(0, 1), E_ResBuyMethod.Free);
  // Opponents kept from the weakest hero's draw would now be weighed against six strong ones and
  // fall short of this mark.
  expect(opposed(heroes.slice(-6))).toBeGreaterThan(110);
});

/** On the day of the sprint by this type. */
function sprintOf(type: E_LimitRankType): { scene: Scene; tasks: number[]; figure: () => number } {
  // The row's id doubles as the server day of its sprint: for id 3 the opening is put one day
  // back, so today is day two and the sprint falls on day three.
  const { id = 0 } = CDLimitRankBasic.dataMap.getValues().find(({ rankType }) => rankType === type) ?? {};
  const scene = arrive();
  const tasks = (CELimitRankTarget.typeMap.get(id) ?? []).map((target) => target.id);
  // It begins tomorrow.
  assign(scene.player.playerInfo, { serverOpenTime: now - (id - 2) * E_Timer.Day });
  // The figure is a function because progress has to be read afresh after each change of day, team
  // or power.
  return { scene, tasks, figure: () => SDTask.getLimitRankTaskProcess(scene.player, tasks[0]) };
}

test('whoever fields nobody over midnight has gained no power by fielding his heroes again', () => {
  const { scene, figure } = sprintOf(E_LimitRankType.Power);
  const { player, call } = scene;
  const { onBattleTeam: teamId } = player.heroMgr;
  const heroIdArr = [...(player.heroMgr.getHeroTeam(teamId)?.getHeroValues() ?? [])];
  // A refused save would leave the team as it was and let the test pass for nothing, so each one
  // must be answered.
  const field = (heroes: number[]): unknown => expect(call('hero/SaveHeroTeam', { teamId, heroIdArr: heroes })).not.toBeNull();
  // Three heroes a, b, c become a, -1, -1: the first stays and the other places are empty when the
  // day changes.
  field(heroIdArr.map((_, i) => (i ? -1 : heroIdArr[0])));
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
  expect(figure()).toBe(0);
  field(heroIdArr);
  expect(figure()).toBe(0);
});

test('what a player has only after a sprint brings none of its rewards', () => {
  const { scene, tasks } = sprintOf(E_LimitRankType.Power);
  const { player, call } = scene;
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
  const claim = (taskId: number): boolean => {
    // Far more power before each attempt, so that a refusal cannot come from a missed target.
    player.playerInfo.power += 1e9;
    return call('activity/RecvLimitRankTaskReward', { taskId }) !== null;
  };
  expect(claim(tasks[0])).toBe(true);
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
  // The first task was claimed during the sprint, but the others were not; they are refused
  // because it is over.
  expect(tasks.map(claim)).toEqual(tasks.map(() => false));
});

test('on the day after a sprint, targets that were missed tell how far the player had come', () => {
  const { scene, tasks, figure } = sprintOf(E_LimitRankType.Power);
  const { player, call } = scene;
  const nextDay = (): void => {
    now += E_Timer.Day;
    call('player/ScheduledUpdate');
  };
  nextDay();
  player.playerInfo.power += 200;
  expect(figure()).toBe(200);
  nextDay();
  // A gain after the sprint: the figure stays at the 200 reached during it, and the claim is
  // refused.
  player.playerInfo.power += 1e9;
  expect([figure(), call('activity/RecvLimitRankTaskReward', { taskId: tasks[0] })]).toEqual([200, null]);
});

test('gifts of sprints are there while these are shown', () => {
  const { call, player } = sprintOf(E_LimitRankType.Power).scene;
  now += E_Timer.Day;
  call('player/ScheduledUpdate');
  const free = CDLimitRankGift.dataMap.getValues().filter(({ goodsId }) => !CDShopGoods.getData(goodsId)?.buyPrice[0]);
  // The filter does the buying: a refused purchase answers null and drops out.
  const taken = free.filter(({ goodsId }) => call('shop/BuyGoods', { goodsId, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 }));
  const shown = CDLimitRankBasic.dataMap
    .getValues()
    .filter(({ serverRankType }) => (player.activityMgr.getActivityInfo(serverRankType)?.showTime ?? 0) > now);
  expect(taken.map(({ basicId }) => basicId)).toEqual(shown.map(({ id }) => id));
});

test("a star's poster pays who has met him", () => {
  const scene = arrive();
  const other = arrive(scene);
  scene.session['call']('player/GetPlayer', {});
  const [id = ''] = [...meetings.keys()].filter((one) => one.startsWith(scene.player.playerId));
  const advertise = ({ call }: Scene): boolean => call('meeting_star/MeetingStarAdvertise', { id }) !== null;
  // Elements run from left to right: the other player is refused, the star's owner is paid once,
  // and his second try is refused.
  expect([advertise(other), advertise(scene), advertise(scene)]).toEqual([false, true, false]);
});

test('founders are paid for the tasks that their page shows, and who inherits a club hears of those who wait', () => {
  const founder = arrive();
  const [heir, applicant] = [arrive(founder, 'heir'), arrive(founder, 'applicant')];
  foundGuild(founder, '接班人');
  const { guildId } = founder.player.guildMgr;
  const guild = allGuilds().find(({ _id }) => _id === guildId) ?? expect.fail();
  founder.call('guild/GetGuildInfo');
  expect(founder.player.guildMgr.getDailyTaskKeys().toSorted()).toEqual(guild.dailyTaskArr.toSorted());
  // The heir applies before approval is demanded and becomes a member; the applicant comes after
  // the flag is set and is left waiting, which is the 1 that the heir's red point shows at the
  // end.
  heir.call('guild/ApplyGuild', { id: guildId });
  assign(guild, { isNeedApproval: true });
  applicant.call('guild/ApplyGuild', { id: guildId });
  founder.call('guild/QuitGuild');
  expect(guild.members[heir.player.playerId]?.job).toBe(E_GuildJob.President);
  expect(heir.player.getRedPoint(E_RedPointType.GuildNeedCheckApply)).toBe(1);
});
