/*
 * Starts a headless game, signs in a player and returns functions that drive him through its
 * windows. A test goes in with `enter`, then lets `fightUntil` play the battle; both end in
 * `shown`, which waits for a window to settle. Driver, server and player are shared by all tests
 * that use one result, so what a test changes in the player is still there for the next.
 */
import { afterEach, vi } from 'vitest';
import { Loader } from '../../src/api/io/Loader';
import { ScrollViewUtils } from '../../src/api/nodes/list/ScrollViewUtils';
import type { PrefabUIWnd } from '../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { CDUnlockFeature } from '../../src/data/excel';
import type { SceneNode } from '../../src/engine';
import type { GameApi, GameReply, GameRequest } from '../../src/shared/protocols/serviceProto_gameServer';
import { WndBattleSelectSkill } from '../../src/wnds/battle/ui/WndBattleSelectSkill';
import { WndBattleEntrance } from '../../src/wnds/campaign/WndBattleEntrance';
import { WndChapterBuff } from '../../src/wnds/campaign/WndChapterBuff';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../src/wnds/com/WndGetReward';
import { WndTrans } from '../../src/wnds/com/WndTrans';
import { ask } from '../../src/wnds/kit/requests';
import '../../src/features';
import '../../src/game/GameInterface';
import { startHeadless } from '../../src/engine/testing';
import { signInRich } from './richPlayer';

/**
 * With `never[]` as parameters, classes fit whatever their constructors take, and `abstract`
 * admits those that can't be constructed.
 */
type Class<W> = abstract new (...args: never[]) => W;

/** Somebody to whom all battle modes are open, and his hands. */
export async function modePlayer() {
  const t = await startHeadless({ scene: 'game' });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
  const partner = await signInRich(t);
  Loader.loadRes('prefabs/ui/com/item_all', 'prefab');
  // All unlocks are written to the server's role first and reach the client in a single push.
  await partner.give((role) => {
    for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, 1);
  });
  // Windows and refusals are cleared between tests, then frames run so that the closing takes
  // effect. The role isn't reset.
  afterEach(async () => {
    WndMgr.clear();
    partner.server.trouble.refusals.clear();
    await t.run(100);
  });

  const find = <W extends Wnd>(type: Class<W>): W | null => WndMgr.getWindowsByClass(type);

  /** When its layout is there and no curtain covers it. */
  async function shown<W extends Wnd & { prefabUINode: SceneNode | null }>(type: Class<W>): Promise<W> {
    await t
      .until(() => find(type)?.prefabUINode && !find(WndTrans), 8000)
      .catch(() => {
        // A bare timeout wouldn't tell what went wrong, so the error names the open windows and
        // the arguments of the last tip, which often explain a refusal.
        const open: string[] = [];
        WndMgr.foreachWindows((wnd) => void open.push(wnd.constructor.name));
        throw new Error(`no ${type.name} among ${open}; last tip: ${tips.mock.lastCall}`);
      });
    await t.run(400);
    return find(type) as W;
  }

  async function tap(node: SceneNode): Promise<void> {
    t.tap(node);
    await t.run(350);
  }

  /** Closes what lies over the window. */
  async function backTo(wnd: Wnd): Promise<void> {
    WndMgr.close(WndGetReward);
    WndMgr.popTo(wnd);
    await t.run(100);
  }

  /** Past the windows. */
  async function call<K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
    // Not awaited yet: frames have to run first, as the reply comes while the test's clock moves.
    const reply = ask(name, request);
    await t.run(100);
    return reply;
  }

  /** From the hall of the modes. */
  async function enter<W extends PrefabUIWnd>(tile: string, type: Class<W>): Promise<W> {
    WndBattleEntrance.open();
    const hall = await shown(WndBattleEntrance);
    // A tile outside the visible part of the list couldn't be tapped, so it is scrolled into view
    // and given 1100 ms to get there.
    ScrollViewUtils.scrollChildInVisible(hall.need('scroll_view_root'), hall.need(tile));
    await t.run(1100);
    await tap(hall.need(tile));
    return shown(type);
  }

  /** Lets the battle run, and takes whatever it offers, until the window shows. */
  async function fightUntil<W extends PrefabUIWnd>(type: Class<W>, seconds = 240): Promise<W> {
    // Each round is one second of game time. With the default, a battle gets 240 rounds, then
    // `shown` waits up to 8 seconds more and throws if the window still isn't there.
    for (let passed = 0; passed < seconds && !find(type); passed++) {
      await t.run(1000);
      find(WndChapterBuff)?.close();
      // A confirm dialog is answered with cancel, and of the skills offered the first card is
      // taken.
      const noSkip = find(WndConfirmDialog)?.need('btn_cancel');
      if (noSkip) t.tap(noSkip);
      const card = find(WndBattleSelectSkill)?.need('sel_skill_bg').children[0];
      if (card) t.tap(card);
    }
    const wnd = await shown(type);
    // Results stay until they were seen.
    await t.run(600);
    return wnd;
  }

  return { t, ...partner, find, shown, tap, backTo, call, enter, fightUntil, lastTip: () => tips.mock.lastCall?.[0] };
}
