/*
 * Runs the game client against a test server and a headless mini-game platform, and checks the
 * club button, the game zone, the group share reward and message subscriptions. The player, the
 * server and the platform are shared by the tests, so state carries over from one to the next and
 * their order matters. Each test triggers an action, lets game time run, then reads the recorded
 * platform calls or the player's data.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { SceneNode } from '../../../src/engine';
import { HeadlessMiniGame } from '../../../src/engine/platform/HeadlessMiniGame';
import { Event_WX_OnShow } from '../../../src/sdk/wechat/WeChatUtils';
import { E_AsyncEvent, E_GameFeature, E_ResId, E_SubscribeId } from '../../../src/shared/enums';
import { createButton } from '../../../src/wnds/wechat/clubButton';
import { E_ZoneData, SDGameZone } from '../../../src/wnds/wechat/SDGameZone';
import { SDWechatSubscribe } from '../../../src/wnds/wechat/SDWechatSubscribe';
import { WndGameZone } from '../../../src/wnds/wechat/WndGameZone';
import { WndGroupShare } from '../../../src/wnds/wechat/WndGroupShare';
import { signedIn } from '../../support/signedIn';

const { t, server, player } = await signedIn();
const wx = new HeadlessMiniGame(t.platform.clock);
t.platform.miniGame = wx;
wx.answers['getGameClubData'] = { signature: 's', encryptedData: 'e', iv: 'i' };
wx.answers['requestSubscribeMessage'] = { message_3: 'accept' };
/**
 * Counts from the start of the file, since nothing here empties the list of calls.
 */
const called = (name: string): number => wx.calls.filter((call) => call.name === name).length;

test("the platform's button lies over the game's own", () => {
  const node = new SceneNode('go');
  node.width = 200;
  node.height = 76;
  WndMgr.baseLayer.addChild(node);
  node.x = 0;
  // The node's centre is 200 above the bottom edge, with y pointing up from the middle. From the
  // top that is 1334 - 200 - 38 = 1096 for its upper edge, and at half scale 548.
  node.y = 200 - 667;
  createButton(node, () => {});
  // The empty object lets a missing call fail in the expectation below, not in the destructuring.
  const { options } = wx.calls.find(({ name }) => name === 'createGameClubButton') ?? {};
  expect(options).toMatchObject({ style: { left: 137.5, top: 548, width: 100, height: 38 } });
  t.step();
  expect(called('hideClubButton')).toBe(1);
  node.destroy();
});

test('the platform is asked once a day, at each look into the window, and after each visit', async () => {
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.WeChatGameZone, 1);
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(500);
  WndGameZone.startCheck();
  // The second start must not add a request: the first count is still 1.
  WndGameZone.startCheck();
  const counts: number[] = [];
  const after = async (ms: number): Promise<void> => {
    await t.run(ms);
    counts.push(called('getGameClubData'));
  };
  await after(5000);
  expect(SDGameZone.getData(E_ZoneData.Joined)).toBe(2);
  WndGameZone.open();
  await after(1000);
  wx.tell('clubTap');
  // Two taps lead to one request, which comes between 29 and 31 seconds later: the counts go 2, 2,
  // 3.
  wx.tell('clubTap');
  await after(29_000);
  await after(2000);
  // Coming back asks again, but not within the first 500 ms; the last minute adds nothing, so the
  // count stays at 4.
  IAsync.dispatch(Event_WX_OnShow);
  await after(500);
  await after(1000);
  await after(60_000);
  expect(counts).toEqual([1, 2, 2, 3, 3, 4, 4]);
  expect(player.wechatMgr.gameCircle.signDay).toBe(1);
  WndMgr.clear();
});

test('whoever comes back through his own message in a group gets the reward once', async () => {
  WndGroupShare.checkToOpen();
  const before = player.getRes(E_ResId.Diamond);
  for (let i = 0; i < 2; i++) {
    IAsync.dispatch(E_AsyncEvent.GetGroupShareReward);
    await t.run(1500);
  }
  // Two rewards would make the difference 100.
  expect(player.getRes(E_ResId.Diamond) - before).toBe(50);
  WndMgr.clear();
});

test('a message is offered once in a login, before what the player wanted', async () => {
  SDWechatSubscribe.reqWxStatus();
  await t.run(100);
  const { AfkIncomeFull, MiniGame } = E_SubscribeId;
  // The limit holds for each message by itself: the repeated one is refused, the other still
  // passes.
  expect([AfkIncomeFull, AfkIncomeFull, MiniGame].map(SDWechatSubscribe.checkToReq)).toEqual([true, false, true]);
  await t.run(500);
  expect(server.roles.all[0].storage['subscribed']).toBe('message_3');
  // The platform is not put back, so tests that need it must stand above this one.
  t.platform.miniGame = null;
  SDWechatSubscribe.reqWxStatus();
  expect(SDWechatSubscribe.checkToReq(AfkIncomeFull)).toBe(false);
});
