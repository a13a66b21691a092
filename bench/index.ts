// `npm run bench [WORD]`: prints the figures of all files beside this one, or of those with WORD in their name. Each runs in
// a process of its own, so that none warms up or litters for the next. Figures only: nothing here ever fails.
import { spawnSync } from 'node:child_process';
import { readdirSync } from 'node:fs';

const word = process.argv[2] ?? '';
const files = readdirSync('bench').filter(
  (file) => file.endsWith('.ts') && !['index.ts', 'bench.ts', 'profile.ts'].includes(file) && file.includes(word),
);
for (const file of files) {
  console.log(`\n${file.slice(0, -3)}`);
  spawnSync(process.execPath, ['--expose-gc', 'tools/run.mjs', `bench/${file}`], { stdio: 'inherit' });
}
