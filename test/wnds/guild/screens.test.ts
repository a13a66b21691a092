// The guild as a player goes through it: by the buttons of its screens, against the local server.
import { expect, test, vi } from 'vitest';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import type { WndClass } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDGuildQuest, CDPlayerLevel } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { EditBox, type SceneNode, ScrollView, TextLabel } from '../../../src/engine';
import { E_GuildJob, E_MsgCode, E_RedPointType, E_ResId } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { GuildBase } from '../../../src/wnds/guild/GuildBase';
import { E_GuildEnter } from '../../../src/wnds/guild/GuildEnum';
import { openGuildPage } from '../../../src/wnds/guild/guildPages';
import { WndGuildChangeInfo } from '../../../src/wnds/guild/WndGuildChangeInfo';
import { WndGuildConfirm } from '../../../src/wnds/guild/WndGuildConfirm';
import { WndGuildCooperation } from '../../../src/wnds/guild/WndGuildCooperation';
import { WndGuildMain } from '../../../src/wnds/guild/WndGuildMain';
import { WndGuildManage } from '../../../src/wnds/guild/WndGuildManage';
import { WndGuildMemberInfo } from '../../../src/wnds/guild/WndGuildMemberInfo';
import { WndGuildOpenPacket } from '../../../src/wnds/guild/WndGuildOpenPacket';
import { WndGuildRedPacket } from '../../../src/wnds/guild/WndGuildRedPacket';
import { WndGuildShowInfo } from '../../../src/wnds/guild/WndGuildShowInfo';
import { WndGuildStore } from '../../../src/wnds/guild/WndGuildStore';
import { WndGuildTask } from '../../../src/wnds/guild/WndGuildTask';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { signedIn } from '../../support/signedIn';

/**
 * One player and one local server serve all tests below, which build on each other: the first test
 * gets him into a guild, the later ones use it, he leaves, and the last test manages the guild
 * that he founded in the one before.
 */
const { t, server, change } = await signedIn();
const isOpen = WndMgr.isWindowsInStack;

/**
 * An inactive node hides everything beneath it, so the search stops there. A node that matches is
 * still searched for further matches inside it.
 */
const below = (root: SceneNode, name: string): SceneNode[] =>
  root.active ? [...(root.name === name ? [root] : []), ...root.children.flatMap((child) => below(child, name))] : [];
/**
 * The origin of the node in world coordinates, so that nodes under different parents can be
 * compared; a larger y is further up.
 */
const height = (node: SceneNode): number => node.toWorld({ x: 0, y: 0 }).y;
/** What the window shows under this name, from the top down. */
const shown = (wnd: WndClass, name: string): SceneNode[] =>
  below(WndMgr.getWindowsByClass(wnd) as SceneNode, name).sort((a, b) => height(b) - height(a));
/**
 * Reads the topmost match. It throws when nothing of that name is shown, and gives undefined when
 * the node has no label.
 */
const text = (wnd: WndClass, name: string): string | undefined => shown(wnd, name)[0].get(TextLabel)?.text;

/**
 * place counts the matches from the top, beginning with 0. The 600 afterwards give answers and
 * windows their time; tests of hasty fingers call t.tap themselves, to have no such pause between
 * two taps.
 */
async function tap(wnd: WndClass, name: string, place = 0): Promise<void> {
  t.tap(shown(wnd, name)[place]);
  await t.run(600);
}

/**
 * Clears the windows first, so that what is found afterwards belongs to this entrance. The same
 * Info leads to WndGuildShowInfo without a guild and to WndGuildMemberInfo with one.
 */
async function enter(entrance: E_GuildEnter): Promise<void> {
  WndMgr.clear();
  openGuildPage(entrance);
  await t.run(600);
}

test('whoever is accepted while he still looks around is led in', async () => {
  await enter(E_GuildEnter.Info);
  await tap(WndGuildShowInfo, 'btn_apply', 1);
  // The application is noted but not yet granted: one guild is marked and the player stays where
  // he is.
  expect([shown(WndGuildShowInfo, 'in_apply').length, isOpen(WndGuildMain)]).toEqual([1, false]);
  // Nothing is tapped in this time. The acceptance has to arrive and exchange the windows by
  // itself.
  await t.run(11_000);
  expect([isOpen(WndGuildShowInfo), text(WndGuildMain, 'guild_name')]).toEqual([false, '银河武馆']);
});

test('an entrance waits for the information that is on its way', async () => {
  // Puts GuildBase back to its start, so that the page is asked for before its information is
  // there. The window stays open afterwards, and the next test taps in it.
  GuildBase.init();
  await enter(E_GuildEnter.Task);
  expect(isOpen(WndGuildTask)).toBe(true);
});

test('a task pays once and brings the guild points', async () => {
  // Takes the second task of the day and the points as they are now; being a plain number,
  // taskIntegral does not follow the later change.
  const { dailyTaskArr: [, id] = [], taskIntegral = 0 } = GuildBase.curGuildBaseInfo ?? {};
  const { target, addPoint } = CDGuildQuest.getData(id) as CDGuildQuest;
  // Brings the task to its target, so that it can be paid without being played.
  await change(({ guildMgr }) => assign(guildMgr.getDailyTask(id), { value: target }));
  // Two taps with no time between them. With 20 points before and 10 for the task the window must
  // show 30 and not 40.
  t.tap(shown(WndGuildTask, 'btn_receive')[0]);
  await tap(WndGuildTask, 'btn_receive');
  expect([isOpen(WndGetReward), text(WndGuildTask, 'point_num')]).toEqual([true, `${taskIntegral + addPoint}`]);
});

test('packets call until they are grabbed; a refusal is too late', async () => {
  const calls = (): boolean => RedPointUtils.guildRedMap.get(E_RedPointType.GuildRedPacketCanReceive) !== null;
  // Taps the topmost unopened packet twice at once, notes whether the answer was "too late", and
  // closes the packet so that the next grab finds the list uncovered.
  const grab = async (): Promise<boolean> => {
    t.tap(shown(WndGuildRedPacket, 'not_open')[0]);
    await tap(WndGuildRedPacket, 'not_open');
    const isLate = shown(WndGuildOpenPacket, 'too_late').length > 0;
    WndMgr.close(WndGuildOpenPacket);
    await t.run(100);
    return isLate;
  };
  await enter(E_GuildEnter.RedPacket);
  // The refusal comes from the server, not from the state of the packet. So the packet can still
  // be had, and the red point must stay.
  server.trouble.refusals.set('guild/RecvGuildRedPacket', E_MsgCode.TimeOver);
  expect([await grab(), calls()]).toEqual([true, true]);
  server.trouble.refusals.clear();
  // The entries are worked out from left to right: two grabs, and only then the red point and the
  // counter. "2/30" shows that each double tap counted once and that the refused attempt did not
  // count.
  expect([await grab(), await grab(), calls(), text(WndGuildRedPacket, 'limit_num')]).toEqual([false, false, false, '2/30']);
});

test('on a slow line nobody is helped twice', async () => {
  await change((player) => player.putRes(E_ResId.GuildHelpStamp, 9));
  await enter(E_GuildEnter.Cooperation);
  // A second request for the same member would be refused with a tip, so any tip recorded here
  // gives it away.
  const told = vi.spyOn(SuspendTip, 'add');
  const wishes = shown(WndGuildCooperation, 'btn_help').length;
  // As long as the pause in tap: the answer is still due about when the tap returns, and the extra
  // 100 in the loop let it come in.
  server.trouble.delayMs = 600;
  for (let helped = 0; helped < wishes; helped++) {
    await tap(WndGuildCooperation, 'btn_help');
    await t.run(100);
    // The reward would otherwise lie over the button that is tapped next.
    WndMgr.close(WndGetReward);
  }
  server.trouble.delayMs = 0;
  // More than one wish is required, since with a single one the loop could not reach a member who
  // has been helped already.
  expect([wishes > 1, shown(WndGuildCooperation, 'btn_help').length, told.mock.calls]).toEqual([true, 0, []]);
  told.mockRestore();
});

test('the merchant: "购买" comes under the finger that has bargained, and the price follows the friends', async () => {
  // Steps over exactly the time that is left until goodsUpdateTime.
  t.step((GuildBase.curGuildBaseInfo?.goodsUpdateTime ?? 0) - t.clock.now);
  await change((player) => player.putRes(E_ResId.GuildCoin, 10_000));
  await enter(E_GuildEnter.Store);
  const button = shown(WndGuildStore, 'btn_bargain')[0];
  // The place is worked out once, while the button is there. Both touches go to this point on the
  // screen and not to a node, so the second one meets whatever has taken the button's place.
  const { x, y } = button.toWorld({ x: 60, y: 0 });
  for (let i = 0; i < 2; i++) {
    t.touch('start', x, y);
    t.touch('end', x, y);
    await t.run(180);
  }
  // The first touch has bargained, as the button is gone; the second, 180 later, has bought
  // nothing, as all the coins are left.
  expect([button.active, MyServer.sdPlayer.getRes(E_ResId.GuildCoin)]).toEqual([false, 10_000]);
  const price = (): number => Number(text(WndGuildStore, 'price'));
  const before = price();
  // The clock has to run beside the request, or its answer would not arrive; only the first
  // result, the store, is of use.
  const store = (await Promise.all([GuildBase.reqToGetGuildStoreInfo(), t.run(100)]))[0] ?? expect.fail();
  // The same store with one bargain more, as if a friend had just made it. Nothing is tapped from
  // here on, so the lower price shows that the open window asks again by itself.
  const asked = vi.spyOn(GuildBase, 'reqToGetGuildStoreInfo').mockResolvedValue({ ...store, bargains: store.bargains + 1 });
  await t.run(5500);
  expect(price()).toBeLessThan(before);
  asked.mockRestore();
});

test('a member leaves, and founds a guild that looks at applications', async () => {
  await enter(E_GuildEnter.Info);
  await tap(WndGuildMemberInfo, 'tab_2');
  // An ordinary member sees neither button; shown leaves out whatever is inactive.
  expect(['btn_arrange', 'btn_rewrite'].flatMap((name) => shown(WndGuildMemberInfo, name))).toEqual([]);
  await tap(WndGuildMemberInfo, 'btn_quit');
  await tap(WndGuildConfirm, 'btn_confirm');
  expect([MyServer.sdPlayer.guildMgr.guildId, isOpen(WndGuildMemberInfo)]).toEqual(['', false]);

  // Clears the way for founding: no time of leaving, the experience of level 11, and 500 diamonds,
  // which is just the price, as the 0 at the end shows.
  await change((player) => {
    player.guildMgr.exitTime = 0;
    player.putRes(E_ResId.Diamond, 500);
    player.putRes(E_ResId.Experience, CDPlayerLevel.getData(11)?.exp ?? 0);
  });
  await enter(E_GuildEnter.Info);
  await tap(WndGuildShowInfo, 'tab_2');
  // The blanks around the name must be gone in the guild that comes of it.
  (shown(WndGuildShowInfo, 'name_edit')[0].get(EditBox) as EditBox).text = ' 新馆 ';
  for (const name of ['select_2', 'guild_tag', 'select_box', 'btn_create']) await tap(WndGuildShowInfo, name);
  expect(GuildBase.curGuildBaseInfo).toMatchObject({ name: '新馆', tagArr: [1], isNeedApproval: true, myJob: E_GuildJob.President });
  expect([isOpen(WndGuildMain), MyServer.sdPlayer.getRes(E_ResId.Diamond)]).toEqual([true, 0]);
});

test('the president takes people in, gives them jobs, removes them, and changes the rule', async () => {
  await enter(E_GuildEnter.Info);
  for (const name of ['tab_2', 'btn_arrange']) await tap(WndGuildMemberInfo, name);
  // Each tap takes the topmost applicant who is left. Two are accepted and one is refused, which
  // makes three members together with the president.
  for (const name of ['btn_2', 'btn_agree', 'btn_agree', 'btn_refuse', 'btn_1']) await tap(WndGuildManage, name);
  expect(text(WndGuildManage, 'member_num')).toBe('3/22');

  await tap(WndGuildManage, 'btn_appoint');
  for (const name of ['job_2', 'btn_confirm']) await tap(WndGuildConfirm, name);
  expect(shown(WndGuildManage, 'job_label').map((node) => node.get(TextLabel)?.text)).toEqual(['会长', '副会长', '成员']);

  // His own job he gives away only after a second word.
  await tap(WndGuildManage, 'btn_appoint');
  for (const name of ['job_1', 'btn_confirm']) await tap(WndGuildConfirm, name);
  // Saying no to the second question must leave everything as it was, though the first has been
  // confirmed.
  await tap(WndConfirmDialog, 'btn_cancel');
  expect(GuildBase.curGuildBaseInfo?.myJob).toBe(E_GuildJob.President);

  // Asked until he says yes: then he wants to hear no more of it today.
  await tap(WndGuildManage, 'btn_kick');
  // A tick on a question that is then cancelled must not be kept: the next kick has to ask again,
  // or the tap on check_box below would find nothing.
  for (const name of ['check_box', 'btn_cancel']) await tap(WndGuildConfirm, name);
  await tap(WndGuildManage, 'btn_kick');
  await tap(WndGuildConfirm, 'check_box');
  t.tap(shown(WndGuildConfirm, 'btn_confirm')[0]);
  // A hasty second tap falls on the next member.
  await t.run(180);
  // Comes 180 after the confirmation, when questions are already switched off. It must be ignored,
  // so 2 members remain and not 1. The pause in tap then makes the following kick a deliberate
  // one, which removes without asking.
  await tap(WndGuildManage, 'btn_kick');
  expect(text(WndGuildManage, 'member_num')).toBe('2/22');
  await tap(WndGuildManage, 'btn_kick');
  expect([isOpen(WndGuildConfirm), text(WndGuildManage, 'member_num')]).toEqual([false, '1/22']);

  WndMgr.close(WndGuildManage);
  await t.run(500);
  // A release has removed its tag.
  Object.assign(GuildBase.curGuildBaseInfo ?? {}, { tagArr: [9999] });
  await tap(WndGuildMemberInfo, 'btn_rewrite');
  await tap(WndGuildChangeInfo, 'level_condition_box');
  await tap(WndGuildChangeInfo, 'condition_box', 1);
  (shown(WndGuildChangeInfo, 'edit_box')[0].get(EditBox) as EditBox).text = '每天签到\n周五抢红包\n周日团战\n不来请假\n新人先看日志';
  // Saving has to work although the guild still carries the unknown tag 9999.
  await tap(WndGuildChangeInfo, 'btn_create');
  expect([isOpen(WndGuildChangeInfo), text(WndGuildMemberInfo, 'join_rule')]).toEqual([false, '10级以上']);
  // However many lines it has, members can read them all.
  expect(shown(WndGuildMemberInfo, 'notice')[0].get(ScrollView)?.maxScroll.y).toBeGreaterThan(0);
});
