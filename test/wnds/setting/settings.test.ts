/*
 * Plays the settings windows by taps and typed text against a simulated server. Results are read
 * from two sides: player is the account as the server keeps it, MyServer.sdPlayer the client's
 * view of it. The session, the clock and the account are shared by the tests, so those that depend
 * on diamonds or on the number of earlier renames set these first. Nothing happens without t.run()
 * or t.step(), which is why each tap is followed by a wait.
 */
import { expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { MyServer } from '../../../src/data/MyServer';
import { EditBox, type SceneNode, TextLabel } from '../../../src/engine';
import { E_ResId, E_SyncEvent } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { WndLogin } from '../../../src/wnds/login/WndLogin';
import { WndChangeHead } from '../../../src/wnds/setting/WndChangeHead';
import { WndChangeName } from '../../../src/wnds/setting/WndChangeName';
import { WndGiftCode } from '../../../src/wnds/setting/WndGiftCode';
import { WndSettingMain } from '../../../src/wnds/setting/WndSettingMain';
import { FrameTitleUtils } from '../../../src/wnds/utils/FrameTitleUtils';
import { openWindow, textOf } from '../../support/screens';
import { signedIn } from '../../support/signedIn';

const { t, server, player, change } = await signedIn();

const lastTip = (): string | undefined => SuspendTip.allTips.at(-1)?.html;

test('music that was switched off stays silent at the next start, until it is switched on again', async () => {
  // The stored '0' stands for off and must be there before loadConfig() reads it; the toggle
  // further down writes '1' for on.
  Loader.setLocalStorage('__music_toggle_state__everyone__', '0');
  // Silence is kept as a map of reasons. The player's switch is one entry and this is another, so
  // taking one away must leave the other in force.
  AudioMgr.setStopMusic.put('another reason', true);
  WndSettingMain.loadConfig();
  AudioMgr.playMusic('login');
  expect(AudioMgr.setStopMusic.getKeys()).toEqual(['WndSettingMain_PLAY_STOP_MUSIC', 'another reason']);
  AudioMgr.setStopMusic.remove('another reason');

  const wnd = WndSettingMain.open();
  await t.run(600);
  expect([wnd.need('music_toggle_on').active, wnd.need('shake_toggle_on').active]).toEqual([false, true]);
  t.tap(wnd.need('toggle_box/music'));
  await t.run(100);
  expect([wnd.need('music_toggle_on').active, AudioMgr.setStopMusic.size()]).toEqual([true, 0]);
  expect(Loader.getLocalStorage('__music_toggle_state__everyone__')).toBe('1');
  wnd.close();
});

test('a name has up to six characters, costs from the second time on, and is paid for once', async () => {
  await change((one) => one.putRes(E_ResId.Diamond, 500));
  // Each name is paired with the tip that refuses it. The last one looks like six characters, but
  // its first takes two UTF-16 units, so its length is 7 and it is refused like the
  // seven-character name before it.
  const refused = { '': '输入名字不能为空', 一二三四五六七: '输入名字不能超过6个字符', 𠮷二三四五六: '输入名字不能超过6个字符' };
  const wnd = WndChangeName.open();
  await t.run(400);
  expect(wnd.need('res_num', TextLabel).text).toBe('免费');
  for (const [name, tip] of Object.entries(refused)) {
    wnd.need('name_box', EditBox).text = name;
    t.tap(wnd.need('btn_change'));
    await t.run(50);
    expect(lastTip()).toBe(tip);
  }
  // The trailing space makes the first name seven units long, yet it passes, because it is trimmed
  // before it is measured and stored. It is free and leaves 500; the second costs 200 and leaves
  // 300.
  for (const [name, left] of [
    ['一二三四五六 ', 500],
    ['又改了', 300],
  ] as const) {
    const open = WndChangeName.open();
    await t.run(500);
    open.need('name_box', EditBox).text = name;
    t.tap(open.need('btn_change'));
    // A different name is sent before the first is answered. If this second tap counted, the
    // nickname would end in an exclamation mark or the diamonds would drop once more.
    open.need('name_box', EditBox).text = `${name.slice(0, 2)}!`;
    t.tap(open.need('btn_change'));
    await t.run(400);
    expect([MyServer.sdPlayer.playerInfo.nickname, player.getRes(E_ResId.Diamond), open.destroyed]).toEqual([name.trim(), left, true]);
  }
});

test('a name that is given before the last one is answered costs nothing, and its window then tells the price', async () => {
  await change((one) => {
    one.putRes(E_ResId.Diamond, 500);
    // The renames of the test before have used up the free one; zero makes the next change free
    // again.
    one.playerInfo.setNameCount = 0;
  });
  // The second name goes out about 600 ms after the first, well within this delay, so the client
  // still believes that a change is free.
  server.trouble.delayMs = 1500;
  for (const name of ['第一个', '第二个']) {
    WndMgr.close(WndChangeName);
    const wnd = WndChangeName.open();
    await t.run(500);
    wnd.need('name_box', EditBox).text = name;
    t.tap(wnd.need('btn_change'));
    await t.run(100);
  }
  // This is the second window, opened while the first answer was under way. Its price has to
  // change in place once that answer arrives.
  const price = openWindow(WndChangeName).need('res_num', TextLabel);
  expect(price.text).toBe('免费');
  await t.run(3000);
  server.trouble.delayMs = 0;
  // The server turns the second name down rather than charge 200 for what was shown as free: the
  // first name stays and all 500 diamonds are left.
  expect([price.text, player.playerInfo.nickname, player.getRes(E_ResId.Diamond)]).toEqual(['x200', '第一个', 500]);
  WndMgr.clear();
});

test('a name whose check never answers is taken after a while', async () => {
  // The check is handed to a listener that never replies, so only the client's own time limit can
  // let the name through. The caller t is the key by which offCaller() removes the listener at the
  // end.
  ISync.on(E_SyncEvent.MsgSecCheck, t, () => {});
  const wnd = WndChangeName.open();
  await t.run(500);
  wnd.need('name_box', EditBox).text = '没人管';
  t.tap(wnd.need('btn_change'));
  await t.run(8500);
  expect(MyServer.sdPlayer.playerInfo.nickname).toBe('没人管');
  ISync.offCaller(t);
});

test('looks can be tried on; what has run out is locked even while it is worn', async () => {
  const now = ITimer.getServerTime();
  await change(({ settingsMgt, playerInfo }) => {
    settingsMgt.putAvatarFrameUnlock(2, now);
    // Frame 5 is worn but was unlocked eight days ago, which is longer than it lasts; frame 6
    // starts its time now, and frame 2 shows no time at all.
    settingsMgt.putAvatarFrameUnlock(5, now - 8 * E_Timer.Day);
    settingsMgt.putAvatarFrameUnlock(6, now);
    playerInfo.avatarFrame = 5;
  });
  const wnd = WndChangeHead.open();
  await t.run(600);
  // The order is: can be put on, is being worn, is locked, shows its remaining time. The expected
  // arrays below follow it.
  const state = (): boolean[] => ['btn_use', 'using_state', 'btn_lock', 'time'].map((name) => wnd.need(name).active);
  // Read afresh at each call, so a list that was rebuilt in between does not leave old cells to
  // tap.
  const cells = (): readonly SceneNode[] => wnd.need('list_2/content').children;
  const look = async (i: number): Promise<boolean[]> => {
    t.tap(cells()[i]);
    await t.run(50);
    return state();
  };
  t.tap(wnd.need('tab_2'));
  await t.run(100);
  // Usable ones first: 1, 2, 6, 3, 4, 5.
  expect(await look(5)).toEqual([false, false, true, false]);
  expect(await look(2)).toEqual([true, false, false, true]);
  expect(await look(1)).toEqual([true, false, false, false]);
  t.tap(wnd.need('btn_use'));
  // The answer comes while the player looks at another one.
  expect(await look(2)).toEqual([true, false, false, true]);
  await t.run(400);
  // Frame 2 is now worn, but the panel still describes frame 6, the one being looked at. A late
  // answer must not pull the view back.
  expect([state(), MyServer.sdPlayer.playerInfo.avatarFrame]).toEqual([[true, false, false, true], 2]);

  // Only what he has can be seen as new.
  const { frameSaveMap } = FrameTitleUtils;
  // Frame 5 was looked at as well, but it is locked, so it gets no entry.
  expect([2, 5, 6].map((id) => frameSaveMap.get(id) !== null)).toEqual([true, false, true]);
  // The button acts on the frame in view, which is 6, although 2 was put on last.
  t.tap(wnd.need('btn_use'));
  await t.run(400);
  const left = textOf(wnd, 'time');
  // The clock jumps an hour, and the wait after it gives the countdown a second in which to
  // redraw.
  t.step(E_Timer.Hour);
  await t.run(1100);
  expect([textOf(wnd, 'time') === left, state()]).toEqual([false, [false, true, false, true]]);
  // Its time is over before his eyes.
  t.step(8 * E_Timer.Day);
  await t.run(1100);
  expect(state()).toEqual([false, true, false, false]);
  wnd.close();
});

test('a code brings its gift once', async () => {
  const wnd = WndGiftCode.open();
  await t.run(400);
  t.tap(wnd.need('btn_confirm'));
  await t.run(50);
  expect(lastTip()).toBe('请输入兑换码');
  const before = player.getRes(E_ResId.Diamond);
  const redeem = async (): Promise<void> => {
    // The text is entered anew on each call, so the second attempt does not depend on what the
    // window keeps in its box.
    wnd.need('code_box', EditBox).text = 'wuguan666';
    t.tap(wnd.need('btn_confirm'));
    await t.run(400);
  };
  await redeem();
  WndMgr.close(WndGetReward);
  await t.run(1000);
  await redeem();
  // The difference covers both attempts: 500 once, and from the second only the tip.
  expect([player.getRes(E_ResId.Diamond) - before, lastTip()]).toEqual([500, '奖励已领取']);
  wnd.close();
});

test('the id is copied, or the player hears why not', async () => {
  const wnd = WndSettingMain.open();
  await t.run(400);
  const tips = vi.spyOn(SuspendTip, 'add');
  // The two prepared outcomes serve the first two taps, a refusal without a reason and a rejection
  // with one. The third tap reaches the real copy().
  vi.spyOn(t.platform.page, 'copy').mockResolvedValueOnce(false).mockRejectedValueOnce('denied');
  for (let i = 0; i < 3; i++) {
    t.tap(wnd.need('btn_copy'));
    await t.run(1100);
  }
  expect(tips.mock.calls.map(([text]) => text).slice(-3)).toEqual(['无法复制', '无法复制: denied', '已复制到剪贴板']);
});

test('who changes the server chooses it without signing in again', async () => {
  const { token, serverId } = MyServer;
  const wnd = WndSettingMain.open();
  await t.run(400);
  t.tap(wnd.need('change_server'));
  await t.run(500);
  t.tap(openWindow(WndConfirmDialog).need('btn_confirm'));
  await t.run(600);
  const login = openWindow(WndLogin);
  // Token and server are unchanged, so the session is kept, while the login window already offers
  // the choice of server.
  expect([MyServer.token, MyServer.serverId, login.need('select_server').active]).toEqual([token, serverId, true]);
});
