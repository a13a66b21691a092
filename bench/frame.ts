// Whole frames of a program without a display: a scene with a list, texts and animations, a hundred times over.
import { assets, type Prefab } from '../src/engine';
import { frameSteps } from '../src/engine/core/frame';
import { drawnCounts } from '../src/engine/render/screen';
import { startHeadless } from '../src/engine/testing';
import { bench, benchHeap } from './bench';

const COPIES = 20;
const t = await startHeadless({ scene: 'hello' });
const prefab = assets.get('scenes/hello', 'prefab') as Prefab;
// The copies join what the scene already shows, so the canvas ends up with its own content and
// twenty more of it.
for (let i = 0; i < COPIES; i++) t.find('Canvas').addChild(prefab.create());
await t.run(500);

const nodes = t.find('').depthChildrenCount;
console.log(`  ${nodes} nodes, ${drawnCounts().calls} draw calls`);
bench(`frame`, () => t.step());
benchHeap('600 frames', () => t.step());

const steps = frameSteps as Record<string, (dt: number) => void>;
for (const [name, run] of Object.entries(steps)) {
  let spent = 0;
  // Puts a timed wrapper in place of the step. `Object.entries` has already listed the pairs, so
  // the loop still gets the plain functions.
  steps[name] = (dt) => {
    const start = performance.now();
    run(dt);
    spent += performance.now() - start;
  };
  for (let i = 0; i < 300; i++) t.step();
  // The plain function returns before the next one is wrapped, so only one step at a time bears
  // the cost of reading the clock.
  steps[name] = run;
  // The mean per frame; whatever takes a microsecond or less, that is up to 0.3 ms over the 300
  // frames, is not printed.
  if (spent / 300 > 0.001) console.log(`    ${name.padEnd(50)} ${(spent / 300).toFixed(3).padStart(14)} ms`);
}

const made = prefab.create().depthChildrenCount;
// Each copy is destroyed in the body that made it, so that they do not pile up from run to run.
bench(`${made} nodes from a prefab`, () => prefab.create().destroy());
