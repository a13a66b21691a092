// `npm run check FOLDER…`: types, lint and tests of these folders alone, the way to work while others write beside you.
// A folder of src/ brings its tests with it (src/engine/ui → test/engine/ui); single files work too.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, statSync } from 'node:fs';
import { join, relative, resolve } from 'node:path';

const named = process.argv.slice(2).map((p) => relative('.', resolve(p)));
if (!named.length) {
  console.error('usage: npm run check FOLDER…');
  process.exit(2);
}
const places = [...new Set(named.flatMap((p) => (p.startsWith('src/') ? [p, p.replace(/^src/, 'test')] : [p])))].filter((p) =>
  existsSync(p),
);
const inside = (file) => places.some((p) => file === p || file.startsWith(`${p}/`));
const run = (command, args, env) =>
  spawnSync(`node_modules/.bin/${command}`, args, { encoding: 'utf8', maxBuffer: 1 << 28, env: { ...process.env, NO_COLOR: '1', ...env } });
let failed = false;

const types = run('tsc', ['--pretty', 'false', '--incremental', 'false']);
const errors = `${types.stdout}${types.stderr}`
  .split(/\n(?=\S)/)
  .filter((line) => /^\S+\(\d+,\d+\): /.test(line) && inside(line.slice(0, line.indexOf('('))));
console.log(errors.length ? errors.slice(0, 60).join('\n') : 'types: fine');
if (errors.length > 60) console.log(`… and ${errors.length - 60} more`);
failed ||= errors.length > 0;

const lint = run('biome', ['check', '--colors=off', '--write', '--max-diagnostics=40', '--no-errors-on-unmatched', ...places]);
console.log(lint.status ? `${lint.stdout}${lint.stderr}` : 'lint and format: fine');
failed ||= lint.status !== 0;

const tests = places
  .flatMap((p) => (statSync(p).isFile() ? [p] : readdirSync(p, { recursive: true, encoding: 'utf8' }).map((f) => join(p, f))))
  .filter((f) => f.endsWith('.test.ts') && !f.startsWith('test/browser/'));
if (tests.length) {
  mkdirSync('.build', { recursive: true });
  const env = { TEST_FILES: tests.join('\n'), TEST_BUNDLE: resolve(`.build/check-${process.pid}.mjs`) };
  const result = run('vitest', ['run', '--reporter=dot', ...tests], env);
  console.log(`${result.stdout}${result.stderr}`.slice(-12000));
  failed ||= result.status !== 0;
} else console.log('no tests there');
process.exit(failed ? 1 : 0);
