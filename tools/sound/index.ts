// `node tools/run.mjs tools/sound/index.ts` makes all sounds. What it writes is kept with the pictures; run it again after
// a change here. With words behind it, it writes only paths that hold one.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { groups, LOOPS } from './effects';
import { mp3 } from './mp3';
import { play } from './music';
import { level, trim } from './synth';
import { tunes } from './tunes';

const FOLDER = 'assets/music';

const files: [path: string, make: () => Uint8Array][] = [
  ...groups.flatMap(({ loudness, effects }) =>
    Object.entries(effects).map(([name, make]): [string, () => Uint8Array] => [
      `effect/${name}`,
      () => (LOOPS.includes(name) ? mp3(level(make(), loudness), 40, true) : mp3(trim(level(make(), loudness)), 40)),
    ]),
  ),
  ...Object.entries(tunes).map(([name, track]): [string, () => Uint8Array] => [name, () => mp3(play(track), 48, true)]),
];
const words = process.argv.slice(2);
const wanted = files.filter(([path]) => !words.length || words.some((word) => path.includes(word)));
for (const [path, make] of wanted) {
  const file = `${FOLDER}/${path}.mp3`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, make());
}
console.log(`${wanted.length} sounds`);
