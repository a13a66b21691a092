// Many deeds take two requests: one begins a game, another brings its result. A restart of the server in between loses nothing.
import { mkdtempSync, readdirSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { countDeed } from '../../server/deeds';
import { partOf, scoresIn, totalOf } from '../../server/fund';
import { dissolve, keep } from '../../server/guild';
import { LocalServer } from '../../server/LocalServer';
import { Roles } from '../../server/Roles';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { Venue } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import {
  E_BIZPlayerCultivationExtraTaskType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_FriendAction,
  E_GoodsBuyMethod,
  E_LevelType,
  E_ResBuyMethod,
  E_ResId,
  E_ServerActivityType,
  E_TaskCategory,
  E_TaskType,
} from '../../src/shared/enums';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDMiniWorld } from '../../src/shared/server_data/SDMiniWorld';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { foundGuild, play, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/** A Wednesday. */
const START = Date.UTC(2024, 5, 26, 4);
let now = START;
// Servers made during a test share this clock, so a restarted one sees the same time as the one it
// came from.
platform.now = () => now;

const { TherapyRoom } = E_BIZVenueType;
const [buildingId, venueId] = [E_BIZStreetBuilding.Barbecue, TherapyRoom];
const stroll = { buildingId, rightEnvCond: 0, extraTaskType: E_BIZPlayerCultivationExtraTaskType.Dialogue };

/**
 * Sets the clock back first, because tests move it forward and the sample player is made for the
 * current time. The steps after that give him what the requests below draw on: a day's update,
 * items, a venue and two lineups.
 */
function begin(): Scene {
  now = START;
  const scene = play(samplePlayer(now));
  const { player, call } = scene;
  assign(player.playerInfo, { loginTime: now - E_Timer.Day });
  call('player/ScheduledUpdate');
  // A stock of each item keeps requests from failing for want of something to pay with. Tests that
  // check a price or a reward therefore compare the amounts before and after.
  for (const id of excel.CDItemType.dataMap.getKeys()) player.putRes(id, 100);
  player.business.putVenue(venueId, Venue.create({ id: venueId, unlockTime: now }));
  const heroIdArr = player.heroMgr.getHeroKeys().slice(0, 3);
  for (const name of ['pvp_battle_king/BattleKingSetHeroLineup', 'pvp/PVPSetDefendLineup']) call(name, { heroIdArr });
  return scene;
}

// Each row names the request that begins something and the one that ends it. The reply to the
// first is merged into the second, and fields of the result win where both have them.
test.each<[begins: string, request: object, ends: string, result: object]>([
  ['pvp_battle_king/BattleKingStartGame', {}, 'pvp_battle_king/BattleKingGameResult', { rank: 1, killCount: 0 }],
  ['mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.Free }, 'mini_world/MWMiniGameUploadResult', { score: 1000 }],
  ['business/building/PlayerCultivation', stroll, 'business/building/PlayerCultivationByTalk', { buildingId, answer: [] }],
  ['business/building/PlayerCultivation', stroll, 'business/building/PlayerCultivationByOther', { buildingId, method: E_ResBuyMethod.AD }],
  [
    'business/venue/game/UseVenueGameStep',
    { venueId },
    'business/venue/game/RecvVenueGameReward',
    { venueId, resIdArr: [E_ResId.CoinMin5], resNumArr: [1] },
  ],
])('%s, and after a restart the result', (begins, request, ends, result) => {
  const scene = begin();
  const reply = scene.call(begins, request);
  expect(reply).not.toBeNull();
  // The twin is made between the two requests, so it can finish only what survived the restart.
  const restarted = twinOf(scene);
  now += E_Timer.Minute;
  // Both finish at the same moment of the shared clock, so a difference between the replies cannot
  // come from the time.
  const [usual, after] = [scene, restarted].map(({ call }) => call(ends, { ...reply, ...result }));
  // Without this check two refusals would be equal as well, and the test would pass with nothing
  // finished.
  expect(usual).not.toBeNull();
  expect(after).toEqual(usual);
});

test('a game that sleeps when the server ends without a farewell has been away since its last call', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  const server = new LocalServer(new Roles(file));
  // This test does without begin(), so the clock may stand where an earlier test left it. Only the
  // hour between the two calls matters.
  const { player, session } = play(samplePlayer(now), server);
  player.playerInfo.online = true;
  session['call']('player/ScheduledUpdate', {});
  const last = now;
  now += E_Timer.Hour;
  session['call']('friend/GetFriendList', {});
  server.roles.write();
  // A second Roles on the same file shares no objects with the first, so the logout time seen here
  // must have been written. It is the time of the first call, not of the one an hour later.
  expect(new Roles(file).all[0].player.playerInfo.logoutTime).toBe(last);
});

test('what was ordered before a restart can be paid after it', () => {
  const scene = begin();
  const { order } = scene.call('shop/BuyGoods', { goodsId: 1001, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 }) as { order: string };
  const { player, session, call } = twinOf(scene);
  const before = player.getRes(E_ResId.Diamond);
  // The entries run from left to right: the order is still unpaid, then it is paid, then paid
  // again. The second payment also answers true but adds nothing, so the gain is 60 diamonds and
  // not 120.
  const paid = [call('shop/OrderStatus', { order }), session.server.orders.get(order)?.pay(), session.server.orders.get(order)?.pay()];
  expect([...paid, player.getRes(E_ResId.Diamond) - before]).toEqual([null, true, true, 60]);
  // Once paid, the same question that gave null before brings the reward, so the game can ask as
  // often as it needs to.
  expect(call('shop/OrderStatus', { order })).toMatchObject({ reward: { res: { idArr: [E_ResId.Diamond], numArr: [60] } } });
});

test('a game that was left without a result counts as lost when the next one begins', () => {
  const { call } = begin();
  const ranks = (): number[] =>
    (call('pvp_battle_king/BattleKingGetLog') as { logList: { rank: number }[] }).logList.map(({ rank }) => rank);
  const start = (): object => call('pvp_battle_king/BattleKingStartGame') as object;
  // The first game is open and not in the log yet. Starting the second closes it with rank 5, the
  // lost one.
  start();
  expect(ranks()).toEqual([]);
  const second = start();
  expect(ranks()).toEqual([5]);
  // The second game gets a proper result, so the third start has nothing to close. The log then
  // reads 1, 5, with the newest game in front.
  call('pvp_battle_king/BattleKingGameResult', { ...second, rank: 1, killCount: 4 });
  start();
  expect(ranks()).toEqual([1, 5]);
});

test('and so does a duel', () => {
  const scene = begin();
  const { player, call } = scene;
  // Takes the last opponent offered, challenges him and never reports a result, so the duel stays
  // open until something closes it.
  const challenge = (): void => {
    const { opponentArr } = call('pvp/PVPGetOpponents', { buyMethod: 0 }) as GameReply<'pvp/PVPGetOpponents'>;
    const { playerId = '', power } = opponentArr.at(-1)?.player ?? {};
    const { opponent } = call('pvp/PVPChallenge', { playerId, buyMethod: E_ResBuyMethod.Free }) as GameReply<'pvp/PVPChallenge'>;
    const rival = SDPlayer.pvpPlayerToPlayer(opponent);
    // He is as strong as he was shown.
    expect(SDPlayer.getBattleTotalPower(rival, rival.heroMgr.onBattleTeam, false)).toBe(power);
  };
  // Starting from 1000 leaves room for the defeats to take something away, which the last check
  // looks for.
  player.pvpMgr.score = 1000;
  // Four duels give three defeats: the second, third and fourth each close the one before, and the
  // fourth is still open when the log is read.
  for (let i = 0; i < 4; i++) challenge();
  // The log is read from a twin, so the defeats must be part of what a restart keeps.
  const { logList } = twinOf(scene).call('pvp/PVPGetLog') as { logList: { isWin: boolean }[] };
  expect(logList.map(({ isWin }) => isWin)).toEqual([false, false, false]);
  expect(player.pvpMgr.score).toBeLessThan(1000);
});

test("the week's task of a guild, and a gift of a friend", () => {
  const scene = begin();
  const { player, call } = scene;
  for (const id of [E_ResId.Diamond, E_ResId.Experience]) player.putRes(id, 1e6);
  foundGuild(scene, '重启');
  const progress = (one: Scene): number => (one.call('guild/GetGuildInfo') as GameReply<'guild/GetGuildInfo'>).info.weeklyTaskValue ?? 0;
  const before = progress(scene);
  const { weeklyTask = 0 } = (call('guild/GetGuildInfo') as GameReply<'guild/GetGuildInfo'>).info;
  // The deed is looked up from whichever task the guild has this week, so the test does not depend
  // on a particular one.
  const { questType = 0, param = [] } = excel.CDGuildQuest.getData(weeklyTask) ?? {};
  countDeed(player, questType, 7, param);
  // The role is kept before the twin is made. Otherwise the 7 that were just counted might not be
  // in what the twin starts from.
  if (scene.session.role) keep(scene.session.role);
  expect(progress(twinOf(scene))).toBe(before + 7);

  // It waits over midnight, too.
  const gifts = () =>
    (call('friend/GetFriendList') as GameReply<'friend/GetFriendList'>).friendList.filter(
      ({ getGiftTime, recvGiftTime }) => getGiftTime && !recvGiftTime,
    );
  // Needs a friend whose gift has come and is not yet taken; with none in the list this line
  // throws.
  const [{ playerId }] = gifts();
  call('friend/FriendAction', { playerId, action: E_FriendAction.SendGift });
  // The new day also matters for the last check: yesterday's gift to this friend no longer stands
  // in the way of today's.
  now += E_Timer.Day;
  expect(gifts().map((friend) => friend.playerId)).toContain(playerId);
  const { SendGift, RecvGift, Delete, Add } = E_FriendAction;
  // A refused request answers null, so act turns each reply into whether it was accepted.
  const act = (action: E_FriendAction): boolean => !!call('friend/FriendAction', { playerId, action });
  // The gift that waited can be taken once; the second attempt is refused.
  expect([RecvGift, RecvGift].map(act)).toEqual([true, false]);
  // Who parts and meets again has had today's gifts.
  expect([SendGift, RecvGift, Delete, Add, SendGift, RecvGift].map(act)).toEqual([true, true, true, true, false, false]);
});

test('a guild is found before one of its members has come back', () => {
  const { player, session, call } = begin();
  for (const id of [E_ResId.Diamond, E_ResId.Experience]) player.putRes(id, 1e6);
  const look = { notice: '', tagArr: [], isNeedApproval: false, joinNeedLevel: 0, iconShape: 101, iconImg: 201, iconColor: 301 };
  expect(call('guild/CreateGuild', { name: '早起的人', ...look })).not.toBeNull();
  // The guild is taken away while the player's own record still names it, as things stand when a
  // server has just started.
  dissolve({ _id: player.guildMgr.guildId });
  // Somebody else does the searching, so the member himself makes no request that could bring his
  // guild back. Part of the name is enough to find it.
  const search = (): object | null => play(samplePlayer(now)).call('guild/SearchGuild', { name: '早起' });
  expect(search()).toEqual({ guildList: [] });
  // Made only for what its constructor does: it goes through the saved roles and restores the
  // guild, though nobody has logged in.
  new LocalServer(session.server.roles);
  expect(search()).toMatchObject({ guildList: [{ name: '早起的人' }] });
});

test('who joins a guild has no part in its earlier weeks', () => {
  const { player, session, call } = begin();
  const member = play(samplePlayer(now), session.server, 'member');
  assign(member.player, { playerId: 'member' });
  dissolve({ _id: 'guild_1' });
  // A failed application ends the test here, since mail counts for somebody who never joined would
  // prove nothing.
  const join = (scene: Pick<Scene, 'call'>): unknown => scene.call('guild/ApplyGuild', { id: 'guild_1' }) ?? expect.fail();
  join({ call });
  join(member);
  call('guild/QuitGuild');
  // Eight days after a Wednesday is the Thursday of the next week, so exactly one week has ended
  // in between.
  now += 8 * E_Timer.Day;
  const mails = (): number[] => [player, member.player].map(({ mailMgr }) => mailMgr.mail.size());
  const [own, others] = mails();
  // The member who stayed looks in first, and then the one who left joins again. Only the first
  // may get mail for the week that ended.
  member.call('guild/GetGuildInfo');
  join({ call });
  expect(mails()).toEqual([own, others + 1]);
});

test('the members of a guild do their part on days when no player looks in', () => {
  const { player, call } = begin();
  for (const id of [E_ResId.Diamond, E_ResId.Experience]) player.putRes(id, 1e6);
  const look = { notice: '', tagArr: [], isNeedApproval: false, joinNeedLevel: 0, iconShape: 101, iconImg: 201, iconColor: 301 };
  call('guild/CreateGuild', { name: '周末见', ...look });
  const points = (): number => (call('guild/GetGuildInfo') as GameReply<'guild/GetGuildInfo'>).info.taskIntegral ?? 0;
  // The start of this week plus seven days is the next Monday at midnight, so the points are
  // counted from the beginning of a fresh week.
  now = TimerUtils.getWeekZeroTime(now) + 7 * E_Timer.Day;
  const monday = points();
  // No request is made between Monday and Sunday, so the days in between must all be made up for
  // in one go. If Monday gave 20 points, Sunday must show 7 * 20 + 5 = 145.
  now += 6 * E_Timer.Day;
  // What the player had done himself on Monday counts although he has not claimed it.
  expect([monday > 0, points()]).toEqual([true, 7 * monday + 5]);
  // So does the help that has come for his wish, whoever looks at it first.
  const [heroId] = player.heroMgr.getHeroKeys();
  // The wish must be accepted, for expect.anything() does not match null, but right after it there
  // is no help to collect. An hour later there is.
  expect([call('guild/PublishHelp', { heroId }), call('guild/ReceiveHelpReward')]).toEqual([expect.anything(), null]);
  now += E_Timer.Hour;
  expect(call('guild/ReceiveHelpReward')).not.toBeNull();
});

test('a run for the fund that a new login cuts off comes back, once a day', () => {
  const { player, session, call } = begin();
  session.server.tokens.set('token', 'tester');
  // The fields in more are added to the request, which is how a return after a short break is told
  // from a fresh start.
  const login = (more = {}): unknown => call('player/LoginGame', { token: 'token', serverId: 's1', ...more });
  const starts = (buyMethod = E_ResBuyMethod.Free): boolean => !!call('mini_world/MWMiniGameStart', { buyMethod, isReborn: false });
  login();
  // There is one free run a day, so the second start is refused while the first is still
  // unfinished.
  expect([starts(), starts()]).toEqual([true, false]);
  // Through a short loss of the line it goes on.
  login({ slept: 0 });
  expect(starts()).toBe(false);
  // A login without slept means that the game was started anew and the run is lost. The free run
  // comes back, but after the next such login it does not.
  login();
  expect(starts()).toBe(true);
  login();
  expect(starts()).toBe(false);

  now += E_Timer.Day;
  login();
  // Read after the login, so that nothing the new day brings is mistaken for part of the price.
  const before = player.getRes(E_ResId.Diamond);
  expect(starts(E_ResBuyMethod.OtherRes)).toBe(true);
  login();
  // A run that was paid for comes back as its price. The diamonds lie in the latest mail and are
  // not yet in the player's stock, so the difference still shows what he paid.
  const [{ id, num }] = player.mailMgr.getMailValues().at(-1)?.getRewardValues() ?? [];
  expect([id, num]).toEqual([E_ResId.Diamond, before - player.getRes(E_ResId.Diamond)]);
});

test('a run for the fund counts in the week in which it began', () => {
  const { player, call } = begin();
  call('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.Free, isReborn: false });
  // The week ends between start and result. The score must then appear under -1, the week before,
  // while 0, the current one, stays empty.
  now += E_Timer.Week;
  expect(call('mini_world/MWMiniGameUploadResult', { score: 1000 })).toEqual({ newRank: 1 });
  expect([partOf(player, -1).score, partOf(player, 0).score]).toEqual([1000, 0]);
});

test('the fund pays for the place that its ranking shows, of equal scores, too', () => {
  const { player, session, call } = begin();
  // The player gets exactly the best score of last week, so his place depends on how equal scores
  // are ordered. Ranking and payment must settle that in the same way.
  partOf(player, -1).score = Math.max(...scoresIn(session.server, -1).values());
  const { myRank } = call('rank/GetRankList', { type: E_ServerActivityType.MiniWorldMiniGame, seq: -1 }) as GameReply<'rank/GetRankList'>;
  const share = SDMiniWorld.getMiniGameRankReward(totalOf(session.server, -1, player), myRank?.rank ?? 0);
  const before = player.getRes(E_ResId.Coin);
  call('mini_world/MWRecvMiniGameReward');
  // The share must be above zero, or a reward that was never paid would pass as equal to it.
  expect([share > 0, player.getRes(E_ResId.Coin) - before]).toEqual([true, share]);
});

test('a boss fight that a new login cuts off costs as little as a lost one', () => {
  const { player, session, call } = begin();
  session.server.tokens.set('token', 'tester');
  const { chapterId, bossLevel } = player.chapter;
  // Gives the net cost of a fight: what UseEnergy takes less whatever end gives back. If 5 are
  // taken and 4 returned, the price is 1.
  const price = (end: () => unknown): number => {
    const before = player.getRes(E_ResId.Energy);
    call('battle/energy/UseEnergy', { levelType: E_LevelType.NormalLevel });
    end();
    return before - player.getRes(E_ResId.Energy);
  };
  const lose = (): unknown => call('battle/PassBossLevel', { chapterId, bossLevel, isPass: false });
  const lost = price(lose);
  // If a defeat were free, the comparison with the login would hold even when neither had cost
  // anything.
  expect(lost).toBeGreaterThan(0);
  expect(price(() => call('player/LoginGame', { token: 'token', serverId: 's1' }))).toBe(lost);
  // Nor does a second defeat pay.
  const before = player.getRes(E_ResId.Energy);
  // No fight has been started since the login settled the last one, so this defeat has nothing to
  // give back.
  lose();
  expect(player.getRes(E_ResId.Energy)).toBe(before);
});

test('the thanks for a talk that a new login cuts off come by mail', () => {
  const { player, session, call } = begin();
  session.server.tokens.set('token', 'tester');
  call('business/building/PlayerCultivation', stroll);
  // The talk is still open when the login comes, so the login settles it and sends the thanks.
  call('player/LoginGame', { token: 'token', serverId: 's1' });
  const [thanks] = player.mailMgr.getMailValues().at(-1)?.getRewardValues() ?? [];
  expect(thanks).toMatchObject({ id: E_ResId.CoinMin10, num: 1 });
  // The talk is closed once its thanks have been sent. Answering it afterwards is refused, so
  // nobody is paid twice.
  expect(call('business/building/PlayerCultivationByTalk', { buildingId, answer: [] })).toBeNull();
});

test('somebody who has not come back yet is in the ranking, and a duel against him counts', () => {
  const scene = begin();
  // The rival is only a saved role. He never makes a request, so whatever the server knows of him
  // comes from his record.
  const rival = scene.session.server.roles.add('rival', 's1', samplePlayer(now));
  assign(rival.player, { playerId: 'rival' });
  assign(rival.player.pvpMgr, { rankLevel: 1, score: 1000 });
  // The new server goes through the roles again, now that the rival has his id and score. Made any
  // earlier, it would not have met him like this.
  new LocalServer(scene.session.server.roles);
  // His score is of this season only as long as the week lasts.
  const isRanked = (): boolean =>
    (scene.call('pvp/PVPGetRank') as GameReply<'pvp/PVPGetRank'>).rankList?.some((one) => one.player?.playerId === 'rival') ?? false;
  const before = isRanked();
  // Stands in for a challenge, so that the result below has an opponent to belong to.
  scene.player.pvpMgr.opponentId = 'rival';
  expect(scene.call('pvp/PVPChallengeResult', { isWin: true })).toMatchObject({ scoreChange: expect.any(Number) });
  // His last login moves back a week, and with it his score drops out of the season. The first
  // answer was taken before this change.
  rival.player.playerInfo.loginTime -= 7 * E_Timer.Day;
  expect([before, isRanked()]).toEqual([true, false]);
});

test("a plot's talk counts as it opens, once", () => {
  const { player, call } = begin();
  const plot = excel.CDMainPlot.dataMap.getValues().find(({ customer }) => customer) ?? expect.fail();
  const talks = (): number => SDTask.getHistoryTaskProcess(player, E_TaskType.CustomerChat, [plot.customer], E_TaskCategory.Main);
  // Opening the plot counts the talk by itself, without waiting for the game to report it.
  call('task/OpenPlot', { plotId: plot.startPlotId });
  expect(talks()).toBe(1);
  // The game reports the same talk as well. The count must stay at 1, or one talk would advance a
  // task by two.
  call('task/StatisticsTaskByClient', { taskType: E_TaskType.CustomerChat, value: 1, params: [plot.customer] });
  expect(talks()).toBe(1);
});

test('what the server knows of a player lies in his record or beside it, not in its memory', () => {
  // The path is relative, so the test has to run from the root of the project.
  const files = readdirSync('server', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  // Looks for constants at the start of a line that hold a Map, Set, WeakMap or WeakSet keyed by
  // Player. A line such as "const notes = new WeakMap<Player, ..." in kept.ts gives "kept.ts
  // notes". Another collection of this kind makes the test fail until it is listed below.
  const found = files.flatMap((file) =>
    [...readFileSync(`server/${file}`, 'utf8').matchAll(/^const (\w+) = new (?:Weak)?(?:Map|Set)<Player\b/gm)].map(
      ([, name]) => `${file} ${name}`,
    ),
  );
  // The notes themselves; who can be met in rankings, which his record tells anew.
  expect(found.sort()).toEqual(['arena.ts members', 'kept.ts notes']);
});
