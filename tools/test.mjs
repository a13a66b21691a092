// `npm test`: types, lint, import rules, tests, and the browser tests where Chromium is found.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

/**
 * An entry is name, command, arguments and optional extra environment. The .bin paths are
 * relative, so start this from the project root.
 */
const steps = [
  ['types', 'node_modules/.bin/tsc', ['--pretty', 'false']],
  ['lint and format', 'node_modules/.bin/biome', ['ci', '--colors=off', '--max-diagnostics=50']],
  ['import rules', 'node', ['tools/imports.mjs']],
  ['tests', 'node_modules/.bin/vitest', ['run']],
];
const lacks = (program) => !(process.env.PATH ?? '').split(':').some((folder) => existsSync(`${folder}/${program}`));
if (lacks('chromium')) console.log('browser tests: skipped, no chromium on the PATH');
else {
  // TEST_BROWSER empties the exclude list in vitest.config.ts; without it test/browser stays
  // excluded, as in the plain tests step.
  steps.push(['browser tests', 'node_modules/.bin/vitest', ['run', 'test/browser', '--no-file-parallelism'], { TEST_BROWSER: '1' }]);
  // Missing engines are only reported: the step above still runs and nothing counts as failed.
  const others = ['firefox-esr', 'WebKitWebDriver', 'Xvfb'].filter(lacks);
  if (others.length) console.log(`browser tests: not in all engines, no ${others.join(', ')} on the PATH`);
}
let failed = 0;
// A failed step doesn't end the loop, so one run reports on all of them.
for (const [name, command, args, env] of steps) {
  const start = Date.now();
  // Whoever was killed has no status.
  const isFine = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, NO_COLOR: '1', ...env } }).status === 0;
  console.log(`${name}: ${isFine ? 'fine' : 'FAILED'} (${((Date.now() - start) / 1000).toFixed(1)} s)\n`);
  if (!isFine) failed++;
}
process.exit(failed ? 1 : 0);
