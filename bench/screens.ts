// What screens cost a frame: how much they hold and in how many draw calls they are shown. SAMPLE=hero picks other samples.

import { app } from '../src/engine';
import { drawnCounts } from '../src/engine/render/screen';
import { startHeadless } from '../src/engine/testing';
import { samples } from '../src/samples/all';
import '../src/game/GameInterface';
import { showSample } from '../src/samples/view';
import { loadTables } from '../test/support/tables';
import { bench, benchHeap } from './bench';

const { SAMPLE } = process.env;
/** The busiest screens, and some that rest. */
const USUAL = ['business/mansion', 'business/street', 'battle/crowd', 'arena/rewards', 'street/upgrade', 'player/main'];

const t = await startHeadless({ scene: 'game', design: { width: 750, height: 1334 } });
t.step();
loadTables();
const frame = (): void => t.step();
for (const name of samples.keys()) {
  if (!(SAMPLE ? name.includes(SAMPLE) : USUAL.includes(name))) continue;
  showSample(name);
  await t.run(1500);
  bench(`${name}: ${app.scene?.root.depthChildrenCount} nodes, ${drawnCounts().calls} draw calls`, frame);
  benchHeap('the same', frame, 3000);
}
process.exit(0);
