// What each sample of a screen costs a frame: how much it holds and in how many draw calls it is shown. SAMPLE=hero picks some.
import { samples } from '../src/allSamples';
import { app } from '../src/engine';
import { drawnCounts } from '../src/engine/render/screen';
import { startHeadless } from '../src/engine/testing';
import '../src/game/GameInterface';
import { showSample } from '../src/view';
import { loadTables } from '../test/support/tables';
import { bench, benchHeap } from './bench';

const t = await startHeadless({ scene: 'game', design: { width: 750, height: 1334 } });
t.step();
loadTables();
const frame = (): void => t.step();
for (const name of samples.keys()) {
  if (!name.includes(process.env['SAMPLE'] ?? '')) continue;
  showSample(name);
  await t.run(1500);
  bench(`${name}: ${app.scene?.root.depthChildrenCount} nodes, ${drawnCounts().calls} draw calls`, frame);
  benchHeap('the same', frame, 3000);
}
process.exit(0);
