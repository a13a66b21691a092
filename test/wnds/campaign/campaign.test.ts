/*
 * Plays the campaign through its windows: the idle battle that runs on by itself, the boss fight
 * by hand, the hint on the quick idle rewards, and the arena's entrance. The tests share one
 * headless game and one signed-in player, so each starts from what the earlier ones have left or
 * sets the stage with give. Battles are ended by calling BDWorld.complete instead of being fought
 * out, and the simulated time is moved on with t.run and t.until until windows and layers have
 * followed.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { WndClass } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { startHeadless } from '../../../src/engine/testing';
import { WndGameMain } from '../../../src/wnds/campaign/WndGameMain';
import '../../../src/features';
import '../../../src/game/GameInterface';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { E_AsyncEvent, E_BattleZIndex, E_BuyItemType, E_GameFeature, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { BDWorld } from '../../../src/wnds/battle/data/BDWorld';
import { WndBattle } from '../../../src/wnds/battle/ui/WndBattle';
import { WndBattleWin } from '../../../src/wnds/battle/ui/WndBattleWin';
import { BgHangupBattleLayer } from '../../../src/wnds/campaign/BgHangupBattleLayer';
import { WndBattleEntrance } from '../../../src/wnds/campaign/WndBattleEntrance';
import { WndBattleWanted } from '../../../src/wnds/campaign/WndBattleWanted';
import { WndBgHangupBattle } from '../../../src/wnds/campaign/WndBgHangupBattle';
import { WndChapterSelect } from '../../../src/wnds/campaign/WndChapterSelect';
import { WndHangupQuick } from '../../../src/wnds/campaign/WndHangupQuick';
import { WndTrans } from '../../../src/wnds/com/WndTrans';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { signInRich } from '../../support/richPlayer';
import { openWindow } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role, give } = await signInRich(t);
// With the tutorial on, its lessons could come between the taps made here.
GuideMain.GUIDE_ENABLE = false;
await give(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1));

/**
 * Read anew at each use, because every finished battle is replaced by another layer. The cast
 * hides that the instance is null during a fight by hand, so that case is checked on the class
 * itself.
 */
const idle = (): BgHangupBattleLayer => BgHangupBattleLayer.instance as BgHangupBattleLayer;
const place = (): number[] => [role.chapter.chapterId, role.chapter.bossLevel];
const campaign = (): WndBgHangupBattle => openWindow(WndBgHangupBattle);
const isLoaded = (wnd: WndClass<PrefabUIWnd>): boolean => !!WndMgr.getWindowsByClass(wnd)?.prefabUINodeLoaded;
/** A button of a window that has popped up. */
async function press(wnd: WndClass<PrefabUIWnd>, name: string): Promise<void> {
  // A tap counts on the window being loaded and on the transition window having left the stack;
  // the further 400 ms let the window come to rest.
  await t.until(() => isLoaded(wnd) && !WndMgr.isWindowsInStack(WndTrans), 9000);
  await t.run(400);
  t.tap(openWindow(wnd).need(name));
}

test('the idle battle goes on from stage to stage, with the same ground and everybody in his place', async () => {
  // It begins behind the home screen, and is as far as if it had run all the time.
  BgHangupBattleLayer.listen();
  await t.run(1000);
  BgHangupBattleLayer.begin();
  t.step();
  // 1000 ms have passed since listen, and the single step adds one frame of about 17 ms, so the
  // new battle already stands at 1017. Until the campaign is open it hangs invisible in the game's
  // run node.
  expect([idle().opacity, idle().parent, Math.round(idle().battleLayer.world.gameTime)]).toEqual([0, WndMgr.gameRunNode, 1017]);
  WndGameMain.checkSelectAndOpen('home');
  await t.until(() => isLoaded(WndBgHangupBattle) && idle().battleLayer.world.gameTime > 500, 10_000);
  expect([idle().parent, idle().opacity]).toEqual([campaign(), 255]);

  const told: boolean[] = [];
  IAsync.on(E_AsyncEvent.AutoBattleFinish, told, (won) => told.push(won));
  const first = idle();
  const { world, battleMap } = first.battleLayer;
  const { ctrlPlayer } = world;
  // An unusual spot for the leader, by which the next battle can be recognised as taking over his
  // position.
  assign(ctrlPlayer, { x: 321, y: -45 });
  const coins = role.getRes(E_ResId.Coin);
  BDWorld.complete(world, true);
  // The next stage comes as a new layer, so the change of instance marks the end of the old
  // battle.
  await t.until(() => idle() !== first, 5000);
  expect(place()).toEqual([2, 3]);
  expect(role.getRes(E_ResId.Coin)).toBeGreaterThan(coins);
  expect(told).toEqual([true]);
  const { battleLayer, parent } = idle();
  expect(parent).toBe(campaign());
  // The very same map node must have been moved to the new battle, with no second valid one beside
  // it.
  expect(battleLayer.layers[E_BattleZIndex.Map].children.filter((map) => map.isValid)).toEqual([battleMap]);
  // The new battle is already running and the leader may have walked a little, so a distance below
  // 20 counts as the same place.
  expect(Math.hypot((battleLayer.world.ctrlPlayer?.x ?? 0) - 321, (battleLayer.world.ctrlPlayer?.y ?? 0) + 45)).toBeLessThan(20);

  // A loss brings nobody on, and the next battle begins at once.
  const second = idle();
  BDWorld.complete(second.battleLayer.world, false);
  await t.run(100);
  expect([idle() === second, place(), told]).toEqual([false, [2, 3], [true, false]]);
});

test('a boss is fought by hand; the way back leads over the new planet to an idle battle there', async () => {
  // Puts the player at a stage whose boss has to be fought by hand.
  await give(({ chapter }) => assign(chapter, { chapterId: 2, bossLevel: 5, autoFightId: 1 }));
  const before = idle();
  // Winning the idle battle here starts another one but leaves the stage at 2-5.
  BDWorld.complete(before.battleLayer.world, true);
  await t.run(300);
  expect([idle() === before, place()]).toEqual([false, [2, 5]]);

  const energy = role.getRes(E_ResId.Energy);
  await press(WndBgHangupBattle, 'fight_boss_btn');
  await press(WndBattleWanted, 'btn_sure');
  await t.until(() => WndMgr.getWindowsByClass(WndBattle)?.prefabUINode, 5000);
  // The fight costs 10 energy, and the idle battle is gone for as long as it lasts.
  expect([role.getRes(E_ResId.Energy), BgHangupBattleLayer.instance]).toEqual([energy - 10, null]);

  const fight = openWindow(WndBattle);
  BDWorld.complete(fight.battleLayer.world, true);
  await t.until(() => isLoaded(WndBattleWin), 5000);
  // Winning the boss of chapter 2 leads to the first stage of chapter 3, both for the role and in
  // MyServer.
  expect([place(), MyServer.sdPlayer.chapter.chapterId]).toEqual([[3, 1], 3]);
  await press(WndBattleWin, 'close_tip');
  // Closing the win window sets off several things, so this waits until the fight is destroyed,
  // the chapter window is loaded and a new idle battle exists.
  await t.until(() => fight.destroyed && isLoaded(WndChapterSelect) && BgHangupBattleLayer.instance, 5000);
  expect([idle().parent, idle().battleLayer.world.bossBattle?.param.chapterId]).toEqual([campaign(), 3]);
  // The layer is static and would otherwise run on during the next tests.
  BgHangupBattleLayer.stopRun();
});

test('the hand leads to the hours that cost nothing, and to none that cost diamonds', async () => {
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.FastAutoBattle, target: 1 });
  // Opens the window, sets the weak guide to the quest and returns the names of those hint nodes
  // inside this window that serve it. The wait comes first, so that the window has had time to
  // register its nodes.
  const open = async (): Promise<{ wnd: WndHangupQuick; lit: string[] }> => {
    const wnd = WndHangupQuick.open();
    await t.run(600);
    assign(GuideWeak, { inGuide: true, taskConfig: quest });
    const serving = [...weakNodes].filter((entry) => NodeUtils.isChildOf(entry.node, wnd) && servesQuest(entry, quest));
    return { wnd, lit: serving.map(({ node }) => node.name) };
  };
  const { wnd, lit } = await open();
  t.tap(wnd.need('btn_receive'));
  await t.run(400);
  expect([lit, wnd.destroyed]).toEqual([['btn_receive'], true]);
  // Nine free purchases are counted as used, so the next hours would cost diamonds and no node may
  // be lit. If the item were lacking, the values would go into a throwaway object and the
  // expectation below would fail.
  await give((one) => assign(SDExpendItem.getExpendItem(one, E_BuyItemType.SpeedUpAfk) ?? {}, { buyCountByFree: 9 }));
  expect((await open()).lit).toEqual([]);
  // The guide's state is static, so it is cleared for the test that follows.
  GuideWeak.giveUp();
});

test('a locked arena tells neither how long its week lasts nor how many fights are left', async () => {
  const { guideMgr } = MyServer.sdPlayer;
  guideMgr.removeFeatureUnlockLog(E_GameFeature.PVP);
  const wnd = WndBattleEntrance.open();
  const shown = async (): Promise<boolean[]> => {
    await t.run(1100);
    // A node can be active itself while its parent is hidden, so the whole chain above it is
    // asked.
    return ['count_down', 'points'].map((name) => NodeUtils.need(wnd.need('btn_pvp'), name).activeInHierarchy);
  };
  expect(await shown()).toEqual([false, false]);
  // The window stays open, so the two nodes have to appear on their own after the unlock.
  guideMgr.putFeatureUnlockLog(E_GameFeature.PVP, 1);
  expect(await shown()).toEqual([true, true]);
});
