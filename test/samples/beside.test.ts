// Clicks on the ground beside the picture, as a wide monitor has it.
import { beforeAll, expect, test } from 'vitest';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import type { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { startHeadless } from '../../src/engine/testing';
import '../../src/game/GameInterface';
import '../../src/samples/all';
import { openSample } from '../../src/samples/world';
import { GuideTip } from '../../src/wnds/new_guide/GuideTip';
import { WndSettingMain } from '../../src/wnds/setting/WndSettingMain';
import { loadTables } from '../support/tables';

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
  loadTables();
});

async function clickBeside(x: number): Promise<void> {
  for (const phase of ['start', 'end'] as const) t.touch(phase, x, 600);
  await t.run(100);
}

function topWindow(): Wnd {
  let top: Wnd | null = null;
  // The callback returns true once it has stored a window. The result is the topmost one only as
  // long as the walk begins there and ends at the first true; otherwise a later window would
  // overwrite `top`.
  WndMgr.foreachWindows((wnd) => !!(top = wnd));
  return top ?? expect.fail('no window');
}

test.each([
  'arena/won',
  'battle/won',
  'board/random event',
  'business/hall opened',
  'campaign/new planet',
  'customer/closer',
  'draw/one result',
  'entries/new feature',
  'guide/weapon won',
  'notice/talent skill',
  'reward/hero card',
  'royale/online promotion',
])('%s: a click anywhere goes on', async (name) => {
  // Near the picture some nodes still reach, far from it none does.
  for (const x of [-100, -1500]) {
    openSample(name);
    await t.run(3000);
    const wnd = topWindow();
    await clickBeside(x);
    await t.run(400);
    // Name and x stand on both sides so that a failure shows which window and which distance it
    // was; only the third entry can differ. `destroyed` is asked first because `topWindow` fails
    // the test when no window is left.
    expect([wnd.constructor.name, x, wnd.destroyed || topWindow() !== wnd]).toEqual([wnd.constructor.name, x, true]);
    WndMgr.clear();
    await t.run(400);
  }
});

test.each(['scroll_view_hero', 'scroll_view_root'])('after a battle a tap on %s goes on, too', async (list) => {
  openSample('battle/won');
  await t.run(3000);
  const wnd = topWindow();
  const node = NodeUtils.need(wnd, list);
  // A point 4 units inside the upper left corner of the list, counted from its anchor. With
  // anchors of 0.5 and a size of 600 by 800 that is x = 4 - 300 = -296 and y = 400 - 4 = 396.
  const { x, y } = node.toWorld({ x: 4 - node.anchorX * node.width, y: (1 - node.anchorY) * node.height - 4 });
  for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
  await t.run(400);
  expect(wnd.destroyed || topWindow() !== wnd).toBe(true);
  WndMgr.clear();
  await t.run(400);
});

test('what a lesson explains stays open', async () => {
  const wnd = WndSettingMain.open();
  let taps = 0;
  GuideTip.open(240006).clickCallBack = () => taps++;
  await t.run(1000);
  await clickBeside(-1500);
  // The lesson hears the tap exactly once, and the window it lies over must not take the same tap
  // as a reason to close.
  expect([taps, wnd.destroyed]).toEqual([1, false]);
  GuideTip.close();
});
