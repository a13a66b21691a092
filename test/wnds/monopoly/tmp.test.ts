/*
 * Opens the sample 'board/new devices', lets it run for a while and prints the node tree of its
 * unlock window, or 'none'. It compares nothing.
 */
import { test } from 'vitest';
import { samples } from '../../../src/allSamples';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { openSample } from '../../../src/sampleWorld';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

/**
 * One line per node, indented by depth; nodes at depth 12 are printed without their children.
 */
const dump = (n: SceneNode, d = 0): string =>
  `${' '.repeat(d)}${n.name} ${Math.round(n.width)}x${Math.round(n.height)} @${Math.round(n.x)},${Math.round(n.y)} s${n.scaleX} o${n.opacity} ${n.active}\n${d < 12 ? n.children.map((c) => dump(c, d + 1)).join('') : ''}`;
test('x', async () => {
  const t = await startHeadless({ scene: 'game' });
  t.step();
  loadTables();
  // Using the name keeps the import, whose module might otherwise not be loaded.
  void samples;
  openSample('board/new devices');
  await t.run(1300);
  const find = (n: SceneNode, name: string): SceneNode | null =>
    n.child(name) ?? n.children.map((c) => find(c, name)).find((x) => x) ?? null;
  const pop = find(WndMgr.baseLayer, 'new_device_unlock');
  console.log(pop ? dump(pop) : 'none');
});
