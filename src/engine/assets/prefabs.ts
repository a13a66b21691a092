// Reads prefabs, with everything that they name.
import type { Clip } from './clips';
import { readClip } from './clips';
import { Prefab } from './Prefab';
import { PlanReader } from './PrefabPlan';
import { parsePrefab } from './prefabText';
import { registerReader } from './readers';

registerReader('prefab', (reading) => {
  const prefab = new Prefab();
  // Problems do not end the load: they stay with the prefab, and whatever could be read is still
  // used.
  const complain = (at: string, problem: string): void => {
    prefab.problems.push(`${at}: ${problem}`);
    console.error(`${at}: ${problem}`);
  };
  reading.text((text) => {
    const { root, clips } = parsePrefab(text, `assets/${reading.path}.ui`, complain);
    if (!root) {
      reading.fail(`an empty prefab: ${reading.path}`);
      return;
    }
    // Paths of inner prefabs leave out the `prefabs/` folder. `take` gets null for a missing one,
    // and also when the answer is no prefab.
    const reader = new PlanReader(reading.need.bind(reading), complain, (path, take) =>
      reading.need(`prefabs/${path}`, 'prefab', (used) => take(used instanceof Prefab ? used.root : null)),
    );
    prefab.root = reader.read(root);
    prefab.clips = clips.map((clip): Clip => readClip(clip, complain));
  });
  return prefab;
});
