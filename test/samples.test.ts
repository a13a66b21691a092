/*
 * Opens the samples one after another in a single headless game and counts scene nodes, timer
 * handlers and event listeners around each visit. Each sample is visited twice in a row, and only
 * the second visit is compared, so that whatever a screen creates once and keeps is already in the
 * count taken before.
 */
import { expect, test } from 'vitest';
import { samples } from '../src/allSamples';
import { IAsync } from '../src/api/event/IAsync';
import { ISync } from '../src/api/event/ISync';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { Timer } from '../src/api/timer/Timer';
import { startHeadless } from '../src/engine/testing';
import { openSample } from '../src/sampleWorld';
import { SuspendTip } from '../src/wnds/com/SuspendTip';
import { loadTables } from './support/tables';
import '../src/game/GameInterface';

test('every sample opens without an error and leaves nothing behind', { timeout: 60_000 }, async () => {
  const t = await startHeadless({ scene: 'game' });
  t.step();
  const left = () => ({
    nodes: WndMgr.baseLayer.depthChildrenCount,
    timers: [...Timer.active].reduce((sum, timer) => sum + timer.handlerCount, 0),
    listeners: IAsync.dispatcher.listenerCount + ISync.dispatcher.listenerCount,
  });
  const close = async (): Promise<void> => {
    WndMgr.clear();
    SuspendTip.clearAll();
    await t.run(100);
  };
  loadTables();
  for (const name of samples.keys()) {
    // The second time nothing is new: what a screen keeps for good is there.
    for (const isSecond of [false, true]) {
      const before = left();
      openSample(name);
      await t.run(600);
      await close();
      // What waited before may have come to its end.
      const after = left();
      // Handlers that were pending before may run out during the visit, so their number may fall
      // but not rise: 5 before and 3 after compare as 5, while 6 after fails. Nodes and listeners
      // have to match exactly.
      if (isSecond) expect({ ...after, timers: Math.max(after.timers, before.timers) }, name).toEqual(before);
    }
  }
});
