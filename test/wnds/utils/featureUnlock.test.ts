/*
 * Follows a locked feature from its lock on a main button to the moment it opens before the
 * player. Most tests start from atHome, which runs a headless game with a home window, register a
 * button with FeatureUnLockUtils, write the unlock into the player's log and let time pass until
 * the change is noticed. Open windows delay that moment, and the delay is what several tests are
 * about. The last test needs no scene and checks the texts and the preview drawn from the feature
 * table.
 */
import { expect, test } from 'vitest';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Color, platform, SceneNode } from '../../../src/engine';
import { type Driver, startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { E_GameFeature, E_GameFeatureUnlockType } from '../../../src/shared/enums';
import { FeatureUnLockUtils } from '../../../src/wnds/utils/FeatureUnLockUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { WndUnlockFeature } from '../../../src/wnds/utils/WndUnlockFeature';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import { fixturePlayer } from '../../support/player';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

/**
 * A full-screen window that atHome hands to pages.mansion, so that the code under test takes it
 * for the player's home.
 */
class Home extends Wnd {
  override fullScreen = true;
}
class Popup extends Wnd {}
/**
 * First and Second are passed to the lock as classes, in the place where other tests pass a
 * callback.
 */
class First extends Wnd {}
class Second extends Wnd {}

/**
 * Prepares the running game and returns its driver, the home window and a factory for buttons. The
 * buttons must be children of home, since clearing home is how a test gets rid of them.
 */
async function atHome(): Promise<{ t: Driver; home: Home; button(): SceneNode }> {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  MyServer.sdPlayer = samplePlayer(platform.now());
  pages.mansion.bring(Home);
  const home = Home.open();
  const button = (): SceneNode => {
    const node = new SceneNode('button');
    node.width = node.height = 100;
    home.addChild(node);
    return node;
  };
  return { t, home, button };
}
/**
 * Only writes the log entry; nothing is told to the buttons, so a test has to run the game
 * afterwards before it can see an effect.
 */
const open = (feature: E_GameFeature): unknown => MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(feature, platform.now());

test('a locked button opens before the eyes of the player, when nothing is in the way', async () => {
  const { t, button } = await atHome();
  const [grey, hidden] = [button(), button()];
  let calls = 0;
  // The third argument decides how the locked button looks: false leaves it visible but grey with
  // a lock on it, true hides it altogether.
  FeatureUnLockUtils.lockFeatureBtnInMain(grey, E_GameFeature.CustomerActivity, false, () => calls++);
  FeatureUnLockUtils.lockFeatureBtnInMain(hidden, E_GameFeature.Sms, true);
  await t.run(200);
  expect([grey.child('lock_feature_node')?.child('bg_lock_btn')?.active, grey.color, hidden.active]).toEqual([
    true,
    new Color(127, 127, 127),
    false,
  ]);
  // The lock node is there on the hidden button, too, and sits at 5, -7 when no position is given.
  expect([hidden.child('lock_feature_node')?.x, hidden.child('lock_feature_node')?.y]).toEqual([5, -7]);

  const popup = Popup.open();
  // This popup blocks while it is entered in existWndList; the one opened later is not entered
  // there and blocks merely by lying over home.
  WndUtils.existWndList.push(popup);
  open(E_GameFeature.CustomerActivity);
  open(E_GameFeature.Sms);
  await t.run(500);
  expect([calls, hidden.active]).toEqual([0, false]);
  popup.close();
  // Opened without letting time pass after the first was closed, so the buttons get no free moment
  // in between.
  const covering = Popup.open();
  await t.run(500);
  expect([calls, hidden.active]).toEqual([0, false]);
  covering.close();
  await t.run(200);
  // One call, because only the grey button was given a callback. The hidden button loses its lock
  // node immediately, while the grey one keeps its node for a while and drops it within the next
  // 1500 ms.
  expect([calls, hidden.active, grey.color, hidden.child('lock_feature_node')]).toEqual([1, true, Color.WHITE, null]);
  expect(grey.child('lock_feature_node')?.isValid).toBe(true);
  await t.run(1500);
  expect([calls, grey.child('lock_feature_node'), hidden.opacity]).toEqual([1, null, 255]);

  const late = button();
  // The feature is open already, so no lock is put on and the callback is not run: calls stays at
  // 1.
  FeatureUnLockUtils.lockFeatureBtnInMain(late, E_GameFeature.Sms, true, () => calls++);
  await t.run(300);
  expect([late.active, late.children.length, calls]).toEqual([true, 0, 1]);
  t.stop();
});

test('a button whose feature opened far from home arrives also after the game was begun anew', async () => {
  const { t, home, button } = await atHome();
  const calls: string[] = [];
  const lock = (name: string): void => FeatureUnLockUtils.lockFeatureBtnInMain(button(), E_GameFeature.Guild, true, () => calls.push(name));
  const away = Popup.open();
  lock('before');
  open(E_GameFeature.Guild);
  await t.run(300);
  // Destroys the button that was waiting. The arrival still due belongs to the feature, so the
  // next button locked for Guild receives it.
  home.clearChildren();
  lock('after');
  away.close();
  await t.run(300);
  // The arrival has been used up by the button before, so this one is simply there and its
  // callback stays silent.
  lock('once more');
  await t.run(300);
  expect(calls).toEqual(['after']);
  t.stop();
});

test('windows that waited for a feature open one after the other, the last one first', async () => {
  const { t, button } = await atHome();
  FeatureUnLockUtils.lockFeatureBtnInMain(button(), E_GameFeature.Mail, false, First);
  FeatureUnLockUtils.lockFeatureBtnInMain(button(), E_GameFeature.Rank, false, Second);
  open(E_GameFeature.Mail);
  open(E_GameFeature.Rank);
  await t.run(200);
  const are = (): boolean[] => [First, Second].map((one) => WndMgr.isWindowsInStack(one));
  expect(are()).toEqual([false, true]);
  // Closing the window on show is what lets the next waiting one open.
  WndMgr.close(Second);
  await t.run(50);
  expect(are()).toEqual([true, false]);
  t.stop();
});

test('the icon of a new feature flies to its button; without an icon it has arrived at once', async () => {
  const { t, home, button } = await atHome();
  const target = button();
  target.x = 200;
  const phases: number[] = [];
  // The callback gets 0 and later 1 as the flight proceeds; the list keeps their order.
  const show = (): unknown => FeatureUnLockUtils.addFlyIconTo(home, target, null, 0, (phase) => phases.push(phase));
  expect(show()).toBe(618);
  await t.run(500);
  const wnd = (): WndUnlockFeature => WndMgr.getWindowsByClass(WndUnlockFeature) as WndUnlockFeature;
  t.tap(wnd());
  await t.run(800);
  expect(phases).toEqual([]);
  // The first tap did not yet start the flight; only after the second does phase 0 arrive.
  t.tap(wnd());
  await t.run(400);
  // Between the two phases the flight still counts as something open, so other windows that ask
  // will wait.
  expect([phases, WndUtils.isHaveWndOrNodeInStack()]).toEqual([[0], true]);
  await t.run(300);
  // Only the target is left under home, so whatever the flight had added is gone.
  expect([phases, home.children.length]).toEqual([[0, 1], 1]);

  show();
  await t.run(100);
  // Without a target there is nowhere to fly, yet closing the window must deliver both phases and
  // remove the blocker, or home would stay blocked.
  target.destroy();
  wnd().close();
  expect([phases, home.child('fly_blocker')]).toEqual([[0, 1, 0, 1], null]);
  t.stop();
});

test('what is still missing', () => {
  const player = fixturePlayer();
  const tip = (feature: E_GameFeature): string => FeatureUnLockUtils.getUnlockTipString(player, feature);
  // The present quest is 132; 8010 comes next.
  assign(CDUnlockFeature.getData(E_GameFeature.Guild), { parameters: 8010 });
  // The present quest counts as well: 132 and 8010 make two. An empty text means that nothing is
  // missing.
  expect([tip(E_GameFeature.Guild), tip(E_GameFeature.Mail)]).toEqual(['再通过2个主线任务解锁', '']);
  assign(CDUnlockFeature.getData(E_GameFeature.Mail), {
    unlockConditionType2: E_GameFeatureUnlockType.ServerOpenTime,
    parameters2: 23,
  });
  // The tip names the days that remain, not the 23 from the table.
  expect(tip(E_GameFeature.Mail)).toBe('2天后开启');
  expect(FeatureUnLockUtils.getShowFunctionPreview(player)?.rank).toBe(1);
  // Taking the reward of rank 1 moves the preview on to rank 2.
  player.guideMgr.putFeatureUnlockRewardLog(CDUnlockFeature.dataMap.getValues().find(({ rank }) => rank === 1)?.id ?? 0, 1);
  expect(FeatureUnLockUtils.getShowFunctionPreview(player)?.rank).toBe(2);
});
