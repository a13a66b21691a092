/*
 * Measures how many bytes of heap a frame takes while a list of 1000 items is shown, and which
 * functions allocate them. The scene is stepped by hand: first with the list, then under the
 * sampling profiler, and last with the timers of the list's scroll view cleared. The difference
 * between the two printed figures is what those timers cost.
 */
import { startHeadless } from '../src/engine/testing';
import '../src/game/GameInterface';
import inspector from 'node:inspector/promises';
import { ScrollViewUtils } from '../src/api/nodes/list/ScrollViewUtils';
import { ITimer } from '../src/api/timer/ITimer';
import { app, SceneNode, TextLabel } from '../src/engine';

const t = await startHeadless({ scene: 'game' });
t.step();
const box = (w: number, h: number, p: SceneNode) => {
  const n = new SceneNode('b');
  n.width = w;
  n.height = h;
  p.addChild(n);
  return n;
};
const canvas = app.scene!.canvas;
const root = box(700, 1000, canvas);
const tpl = box(700, 120, canvas);
for (let i = 0; i < 8; i++) {
  const c = box(10, 10, tpl);
  c.name = 'x' + i;
  c.add(TextLabel, { text: '文字' + i });
}
const l = ScrollViewUtils.showItems(
  root,
  tpl,
  Array.from({ length: 1000 }, (_, i) => i),
  () => {},
  { cellDy: 10 },
);
/**
 * The first 3000 frames let caches and compiled code settle. The collection before the count
 * happens only if node runs with --expose-gc.
 */
const heap = () => {
  for (let i = 0; i < 3000; i++) t.step();
  globalThis.gc?.();
  const h0 = process.memoryUsage().heapUsed;
  for (let i = 0; i < 600; i++) t.step();
  return ((process.memoryUsage().heapUsed - h0) / 600).toFixed(0);
};
console.log('with list', heap());
const s = new inspector.Session();
s.connect();
// With both flags the profile also holds objects that were already collected; otherwise
// short-lived garbage would be missing from it.
await s.post('HeapProfiler.startSampling', {
  samplingInterval: 64,
  includeObjectsCollectedByMajorGC: true,
  includeObjectsCollectedByMinorGC: true,
} as never);
for (let i = 0; i < 600; i++) t.step();
const { profile } = await s.post('HeapProfiler.stopSampling');
const sums: Record<string, number> = {};
/**
 * Adds up each function's own allocations over all its callers. The profiler counts lines from 0.
 */
const walk = (n: any, path: string) => {
  const k = n.callFrame.functionName + ':' + n.callFrame.lineNumber;
  sums[k] = (sums[k] || 0) + n.selfSize;
  n.children.forEach((c: any) => walk(c, k));
};
walk(profile.head, '');
// The twelve largest, in bytes a frame: a sum of 38,400 over 600 frames prints as 64.
console.log(
  Object.entries(sums)
    .sort((a, b) => b[1] - a[1])
    .slice(0, 12)
    .map(([k, v]) => `${(v / 600).toFixed(0)} ${k}`)
    .join('\n'),
);
ITimer.clearAll(l.cells.scrollView.node);
console.log('without its step', heap());
t.stop();
process.exit(0);
