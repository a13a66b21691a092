/*
 * Plays the guild through requests, windows and the walkers on its map, all in one headless game
 * with one signed-in player. Requests go out by ask and are awaited with answer, which keeps the
 * clock moving; their effects are then read from MyServer.sdPlayer, GuildBase and the window
 * stack. The tests share that player, so their order matters: the first joins guild_1, the next
 * three need that membership, and the two after them start without a guild. partner.give sets
 * resources or ends the membership without a window. The last two tests check packetTasks and
 * placeTag by themselves.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { MyServer } from '../../../src/data/MyServer';
import { TaskInfo } from '../../../src/data/struct';
import { startHeadless } from '../../../src/engine/testing';
import { E_GuildJob, E_HeroConfigId, E_ResId } from '../../../src/shared/enums';
import { GuildBase } from '../../../src/wnds/guild/GuildBase';
import { placeTag } from '../../../src/wnds/guild/GuildForm';
import { GuildPlayerMove } from '../../../src/wnds/guild/GuildPlayerMove';
import { WndGuildMain } from '../../../src/wnds/guild/WndGuildMain';
import { WndGuildMemberInfo } from '../../../src/wnds/guild/WndGuildMemberInfo';
import { packetTasks } from '../../../src/wnds/guild/WndGuildRedPacket';
import { WndGuildShowInfo } from '../../../src/wnds/guild/WndGuildShowInfo';
import { ask } from '../../../src/wnds/kit/requests';
import { type Partner, signInRich } from '../../support/richPlayer';
import '../../../src/features';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
// Errors are left out of the list, so they still reach the console.
for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
let partner: Partner;
beforeAll(async () => {
  partner = await signInRich(t);
});

const isOpen = WndMgr.isWindowsInStack;
/**
 * Being in the stack is not enough for tapping: the nodes of the prefab must be there, too. A
 * window that is not there counts as not loaded.
 */
const isLoaded = (wnd: abstract new () => PrefabUIWnd): boolean => !!WndMgr.getWindowsByClass(wnd)?.prefabUINodeLoaded;
/** The answer of the server, with the clock running. */
async function answer<T>(promise: Promise<T>): Promise<T> {
  // The flag is set by finally, so a rejection ends the wait as well, and returning the promise
  // hands that rejection to the caller.
  let isThere = false;
  promise.finally(() => (isThere = true));
  await t.until(() => isThere);
  return promise;
}
/**
 * A function and not a constant, so that each use reads what the player's data holds at that
 * moment.
 */
const mine = () => MyServer.sdPlayer.guildMgr;

test('a player without a guild finds one, joins, and shares in what its members do', async () => {
  WndGuildMain.open();
  await t.until(() => isLoaded(WndGuildShowInfo));
  expect(isOpen(WndGuildMain)).toBe(false);

  // One takes everybody; another wants to think about it, and one asks for a higher level.
  expect(await answer(ask('guild/ApplyGuild', { id: 'guild_3' }))).toBeNull();
  // A truthy answer means that the application was taken, not that the player is in: guildId stays
  // empty after this one and is set after guild_1.
  expect(await answer(ask('guild/ApplyGuild', { id: 'guild_2' }))).toBeTruthy();
  expect(mine().guildId).toBe('');
  expect(await answer(ask('guild/ApplyGuild', { id: 'guild_1' }))).toBeTruthy();
  // Both lists are filled apart from the answer to ApplyGuild, and the help list must have an
  // entry before its first one is taken below.
  await t.until(() => GuildBase.curMemberList.length && GuildBase.curHelpInfoList.length);
  expect([mine().guildId, GuildBase.curGuildBaseInfo?.myJob, GuildBase.curMemberList.length]).toEqual(['guild_1', E_GuildJob.Member, 6]);

  const packets = (await answer(ask('guild/GetGuildRedPacket', {})))?.packetList ?? [];
  // Counted before the packet is grabbed, because the gain below is the difference. The second
  // grab of the same packet is refused and must add nothing to it.
  const diamonds = MyServer.sdPlayer.getRes(E_ResId.Diamond);
  const [first] = packets;
  expect(await answer(ask('guild/RecvGuildRedPacket', { id: first._id }))).toBeTruthy();
  expect(await answer(ask('guild/RecvGuildRedPacket', { id: first._id }))).toBeNull();
  const after = (await answer(ask('guild/GetGuildRedPacketInfo', { id: first._id })))?.packet;
  const gain = MyServer.sdPlayer.getRes(E_ResId.Diamond) - diamonds;
  expect(gain).toBeGreaterThan(0);
  // Three accounts must agree: the diamonds that arrived, what the packet notes for this player,
  // and his count for the day. The last equals a single gain because this is his first packet.
  expect([after && GuildBase.getRedPacketReceivedNum(after), mine().recvDiamondCount]).toEqual([gain, gain]);

  // Helping costs a stamp; the own wish is fulfilled by four.
  const [{ playerId }] = GuildBase.curHelpInfoList;
  expect(await answer(ask('guild/HelpMember', { playerId }))).toBeNull();
  await partner.give((role) => role.putRes(E_ResId.GuildHelpStamp, 1));
  expect(await answer(ask('guild/HelpMember', { playerId }))).toBeTruthy();
  expect(await answer(ask('guild/PublishHelp', { heroId: E_HeroConfigId.SunWuKong }))).toBeTruthy();
  // Nobody has helped yet, so there is nothing to receive. Only after the four minutes stepped
  // below does the same request succeed.
  expect(await answer(ask('guild/ReceiveHelpReward', {}))).toBeNull();
  t.step(4 * E_Timer.Minute);
  await answer(GuildBase.reqToGetGuildHelpInfo());
  // The pieces of a hero have the id of the hero plus 10_000. They are counted just before the
  // reward, so that only the reward can raise the number.
  const pieces = MyServer.sdPlayer.getRes(E_HeroConfigId.SunWuKong + 10_000);
  expect(await answer(ask('guild/ReceiveHelpReward', {}))).toBeTruthy();
  expect([MyServer.sdPlayer.getRes(E_HeroConfigId.SunWuKong + 10_000) > pieces, mine().pushHelpTime]).toEqual([true, 0]);

  // Its day begins with the player's, not with his next look at the guild.
  t.step(E_Timer.Day);
  await answer(ask('player/ScheduledUpdate', {}));
  expect(mine().recvDiamondCount).toBe(0);
});

test('an entrance opens for a tap, and a drag from it moves the map as far as the finger', async () => {
  const wnd = WndGuildMain.open();
  // The wait goes on after loading until guild_info has an opacity other than 0; only then do the
  // touches begin.
  await t.until(() => wnd.prefabUINodeLoaded && wnd.need('guild_info').opacity);
  const map = wnd.need('guild_map');
  // Takes the number out of the node, so it keeps the old place while map.x moves on.
  const { x } = map;
  t.drag(wnd.need('enter_info'), -20, 0);
  await t.run(100);
  // The drag begins on an entrance, yet it must move the map by the full -20 and must not count as
  // a tap on that entrance.
  expect([map.x - x, isOpen(WndGuildMemberInfo)]).toEqual([-20, false]);
  t.tap(wnd.need('enter_info'));
  await t.until(() => isOpen(WndGuildMemberInfo));
  WndMgr.clear();
});

test('members stroll on routes of their own, and go on where they were', async () => {
  const { mgr } = GuildPlayerMove;
  const walkers = () => mgr.getMovePlayerValues();
  GuildPlayerMove.step();
  // With the guild screen closed a step does nothing, so the time of the walk has not begun.
  expect(mgr.runTime).toBe(0);
  WndGuildMain.open();
  let [most, meetings] = [0, 0];
  for (let i = 0; i < 6000; i++) {
    GuildPlayerMove.step();
    // Counts walkers that share a route or a name at the same moment. Routes 1, 1 and 2 would give
    // 3 - 2 = 1. The sum over all 6000 steps must stay 0, so even a short meeting is noticed.
    for (const key of ['route', 'nickname'] as const) meetings += walkers().length - new Set(walkers().map((one) => one[key])).size;
    most = Math.max(most, walkers().length);
  }
  // More than three walkers at once must have been seen, or the absence of meetings would prove
  // little.
  expect([most > 3, meetings]).toEqual([true, 0]);
  // Copies the numbers into new arrays; the walkers themselves would change along with the steps
  // and always equal themselves.
  const places = () => walkers().map(({ posX, posY }) => [posX, posY]);
  const before = places();
  WndMgr.clear();
  // While the screen is closed these steps must move nobody, so that the walk can go on from the
  // same places.
  for (let i = 0; i < 100; i++) GuildPlayerMove.step();
  expect(places()).toEqual(before);
});

test('the screens close for whoever is removed', async () => {
  WndGuildMain.open();
  WndGuildMemberInfo.open();
  await t.until(() => isLoaded(WndGuildMemberInfo));
  // At midnight the merchant of the next day is known at once.
  await t.run(500);
  const { goodsUpdateTime: arrival = 0 } = GuildBase.curGuildBaseInfo ?? {};
  t.step(E_Timer.Day);
  await answer(ask('player/ScheduledUpdate', {}));
  await t.run(500);
  expect(GuildBase.curGuildBaseInfo?.goodsUpdateTime).toBeGreaterThan(arrival);

  // Emptying guildId is the whole removal; both windows have to close by themselves, without a
  // tap.
  await partner.give((role) => (role.guildMgr.guildId = ''));
  await t.until(() => !isOpen(WndGuildMain) && !isOpen(WndGuildMemberInfo));
  expect([GuildBase.curGuildBaseInfo, GuildBase.curMemberList]).toEqual([null, []]);
});

test('whoever is removed while no screen is open is told, and the members of that guild do not walk about his next one', async () => {
  // Takes a request that is already under way, insists on its success, and waits for the members,
  // since without them there is nobody to walk.
  const enter = async (joined: Promise<unknown>): Promise<void> => {
    expect(await answer(joined)).toBeTruthy();
    WndGuildMain.open();
    await t.until(() => GuildBase.curMemberList.length > 0);
  };
  const walkers = () => GuildPlayerMove.mgr.getMovePlayerValues().map(({ nickname }) => nickname);
  await enter(ask('guild/ApplyGuild', { id: 'guild_1' }));
  for (let i = 0; i < 2000; i++) GuildPlayerMove.step();
  const before = walkers();
  WndMgr.clear();
  // Set up after the windows are gone and just before the removal, so that every recorded call
  // belongs to it. Exactly one tip is expected.
  const told = vi.spyOn(SuspendTip, 'add');
  await partner.give((role) => (role.guildMgr.guildId = ''));
  expect([before.length > 1, told.mock.calls]).toEqual([true, [['你已不在俱乐部中']]]);
  told.mockRestore();

  await partner.give((role) => role.putRes(E_ResId.Diamond, 10_000));
  const look = { notice: '', iconShape: 101, iconImg: 201, iconColor: 301, isNeedApproval: true, joinNeedLevel: 0, tagArr: [] };
  await enter(ask('guild/CreateGuild', { ...look, name: '下一家' }));
  GuildPlayerMove.step();
  // Members who walked in the old guild must be gone after the first step in the new one. The
  // player himself is left out of the comparison because he belongs to both.
  expect(walkers().filter((name) => before.includes(name) && name !== MyServer.sdPlayer.playerInfo.nickname)).toEqual([]);
  WndMgr.clear();
  // Leaves no membership behind; the next test founds a guild and needs a player without one.
  await partner.give((role) => (role.guildMgr.guildId = ''));
});

test('a founder decides who may join, and what becomes of them', async () => {
  const look = { notice: '', iconShape: 101, iconImg: 201, iconColor: 301, isNeedApproval: true, joinNeedLevel: 0, tagArr: [1] };
  // The two requests differ in nothing but the name, so it is the name that is refused here.
  expect(await answer(ask('guild/CreateGuild', { ...look, name: '铁拳联盟' }))).toBeNull();
  expect(await answer(ask('guild/CreateGuild', { ...look, name: '新的俱乐部' }))).toBeTruthy();
  const id = mine().guildId;
  const { applyList: [first, second] = [] } = (await answer(ask('guild/GetGuildApply', { id }))) ?? {};
  // Whoever decides once more succeeds when it is the same.
  const decisions = [first, second].flatMap(({ playerId }, i) => [!i, !i, !!i].map((agree) => ({ id, playerId, agree })));
  const isDone: boolean[] = [];
  // One after the other, because each verdict is judged by the one before it. The first applicant
  // gets yes, yes, no and the second no, no, yes: repeating a verdict succeeds, turning it round
  // does not.
  for (const decision of decisions) isDone.push(!!(await answer(ask('guild/CheckGuildApply', decision))));
  expect(isDone).toEqual([true, true, false, true, true, false]);
  // Sorted, since the order in which the members arrive is not at issue.
  const jobs = async () => (await answer(GuildBase.reqToGetMemberList()))?.map(({ memberInfo }) => memberInfo.job).sort();
  expect(await jobs()).toEqual([E_GuildJob.President, E_GuildJob.Member]);

  // His successor rules, and removes him no sooner than he has left by himself.
  expect(await answer(ask('guild/GuildAppoint', { id, playerId: first.playerId, job: E_GuildJob.President }))).toBeTruthy();
  // The same two jobs as before, now in other hands: naming a president has made the founder an
  // ordinary member, so there are never two. That is why his next request, a removal, is refused.
  expect(await jobs()).toEqual([E_GuildJob.President, E_GuildJob.Member]);
  expect(await answer(ask('guild/GuildRemoveMember', { id, playerId: first.playerId }))).toBeNull();
  expect(await answer(ask('guild/QuitGuild', { id }))).toBeTruthy();
  // guild_1 took the player at once in the first test; right after he has quit it refuses him.
  expect([mine().guildId, await answer(ask('guild/ApplyGuild', { id: 'guild_1' }))]).toEqual(['', null]);
});

test('packets of a group are offered one after the other', () => {
  const offered = (): number[] => packetTasks().map(({ id }) => id);
  const sent = (id: number): unknown => mine().putRedPacket(id, TaskInfo.create({ taskId: id, recvTime: 1 }));
  mine().clearRedPacketMap(true);
  expect(offered()).toEqual([10, 20, 30]);
  sent(10);
  expect(offered()).toEqual([11, 20, 30]);
  for (const id of [11, 12]) sent(id);
  // A group offers its next packet once the one before is recorded: 10 gives way to 11. When 10,
  // 11 and 12 are all recorded, the group still shows 12, but behind the groups with something
  // left to send.
  expect(offered()).toEqual([20, 30, 12]);
});

test('a tag has one place', () => {
  const tags = new Map([[1, 5]]);
  // The map leads from place to tag. Tag 5 stood at place 1 and moves to 2, so place 1 must
  // vanish. Putting tag 6 at place 3 twice must change nothing the second time; it is no switch.
  placeTag(tags, 2, 5);
  placeTag(tags, 3, 6);
  placeTag(tags, 3, 6);
  expect([...tags]).toEqual([
    [2, 5],
    [3, 6],
  ]);
});
