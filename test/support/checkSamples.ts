import { beforeAll, expect, test } from 'vitest';
import { AudioMgr } from '../../src/api/audio/AudioMgr';
import { IAsync } from '../../src/api/event/IAsync';
import { ISync } from '../../src/api/event/ISync';
import { Button } from '../../src/api/nodes/button/Button';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { Timer } from '../../src/api/timer/Timer';
import { ExcelData } from '../../src/data/ExcelData';
import type { SceneNode } from '../../src/engine';
import { startHeadless } from '../../src/engine/testing';
import { samples } from '../../src/samples/all';
import { openSample } from '../../src/samples/world';
import { loadTables } from './tables';
import '../../src/game/GameInterface';

/** Buttons inside others. A finger clicks the inner one alone: a new pair has to be looked at. */
const PAIRS = [
  'main_task_info > btn_box',
  'diamond > btn_go_buy',
  'passport_entrance > reward_cell',
  'building_menu > btn_accredit',
  'player_head > chat_close',
  'item_prefab > btn_research',
  'skill_item > btn_more',
  'roster_hero_node > button_collect',
  'get_weapon_show > btn_pass',
  'wnd_storyboard > btn_skip',
  'new_attribute > lock_bg',
  'old_attribute > lock_bg',
  'day_goods > reward_item',
  'customer_item > reward_cell',
  'track_item > reward_item',
  'line_N > reward_item',
  'N > head',
  'card_N > reward_cell',
  'day_N > reward_cell',
  'hero_N > name_spr',
  'row_N > btn_receive',
  'task_box > icon',
];

function innerButtons(node: SceneNode, outer: SceneNode | null = null): string[] {
  if (!node.active) return [];
  const hasClick = Button.hasClick(node);
  const pair = hasClick && outer ? [`${outer.name} > ${node.name}`.replace(/\d+/g, 'N')] : [];
  return [...pair, ...node.children.flatMap((child) => innerButtons(child, hasClick ? node : outer))];
}

/** Opens and closes every nth sample: each without an error or a new button inside another, and with nothing left behind. The files share them out. */
export function checkSamples(part: number, parts: number): void {
  let t: Awaited<ReturnType<typeof startHeadless>>;
  beforeAll(async () => {
    t = await startHeadless({ scene: 'game' });
    t.step();
    loadTables();
    // The login's samples would fetch the tables anew, and empty them where the file has not been exported.
    ExcelData.loadedCount = ExcelData.loadMaxCount;
    // The first sound of a run starts a clean-up that stays for good: that is no sample's doing.
    let hasSounded = false;
    AudioMgr.playEffect('click', false, () => (hasSounded = true));
    await t.until(() => hasSounded);
  });

  const left = () => ({
    nodes: WndMgr.baseLayer.depthChildrenCount,
    timers: [...Timer.active].reduce((sum, timer) => sum + timer.handlerCount, 0),
    listeners: IAsync.dispatcher.listenerCount + ISync.dispatcher.listenerCount,
  });

  test.each([...samples.keys()].filter((_, i) => i % parts === part))('%s', async (name) => {
    // The second time nothing is new: what a screen keeps for good is there.
    for (const isSecond of [false, true]) {
      const before = left();
      openSample(name);
      await t.run(600);
      expect(innerButtons(WndMgr.baseLayer).filter((pair) => !PAIRS.includes(pair))).toEqual([]);
      WndMgr.clear();
      SuspendTip.clearAll();
      await t.run(100);
      // What waited before may have come to its end.
      const after = left();
      if (isSecond) expect({ ...after, timers: Math.max(after.timers, before.timers) }).toEqual(before);
    }
  });
}
