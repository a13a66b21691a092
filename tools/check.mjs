// `npm run check PLACE…`: types, lint and tests of these folders and files alone, the way to work while others write beside
// you. Places of src/, server/ and assets/tables bring their tests with them. What one forgets elsewhere is looked at each
// time: the lists that name modules, what features promise each other, the rows of all tables and their pictures, the buttons over
// the mansion and the quests that they serve, the import rules.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';

const ALWAYS = ['features', 'wiring', 'icons', 'data/sampleData', 'wnds/hud/entries'].map((name) => `test/${name}.test.ts`);
/** A button at the wrong place, or a quest that nobody can do, locks newcomers out. */
const FIRST_HOUR = [
  'src/wnds/hud',
  'assets/prefabs/ui/business/main.ui',
  ...['common', 'plot', 'task'].map((name) => `assets/tables/${name}.ts`),
];

const named = process.argv.slice(2).map((p) => relative('.', resolve(p)));
const missing = named.filter((p) => !existsSync(p));
if (!named.length || missing.length) {
  console.error(missing.length ? `not there: ${missing.join(', ')}` : 'usage: npm run check PLACE…');
  process.exit(2);
}
const isFile = (p) => statSync(p).isFile();
const isIn = (file, place) => `${file}/`.startsWith(`${place}/`);

/** Tests mirror src/. What has no folder of its own there is tested in the next one above, and by neighbours who use it. */
function testsOf(place) {
  if (isIn(place, 'server')) return ['test/server'];
  if (place === 'src') return ['test'];
  if (!isIn(place, 'src')) return [];
  const folder = isFile(place) ? dirname(place) : place;
  const mirror = folder.replace(/^src/, 'test');
  if (existsSync(mirror)) return mirror === 'test' ? [] : [mirror];
  let above = mirror;
  while (!existsSync(above)) above = dirname(above);
  const uses = (file) => readFileSync(file, 'utf8').includes(`/${folder}/`);
  return readdirSync('test', { recursive: true, encoding: 'utf8' })
    .map((name) => join('test', name))
    .filter((p) => p.endsWith('.test.ts') && ((dirname(p) === above && above !== 'test') || uses(p)));
}

const isFirstHour = named.some((p) => FIRST_HOUR.some((one) => isIn(p, one) || isIn(one, p)));
const newcomer = isFirstHour ? ['test/wnds/new_guide/newcomer.test.ts'] : [];
const places = [...new Set([...named, ...named.flatMap(testsOf), ...newcomer])];
const inside = (file) => places.some((p) => isIn(file, p));
/** Whoever was killed has found nothing, and has no status: that is no success. */
function run(command, args, env) {
  const options = { encoding: 'utf8', maxBuffer: 1 << 28, env: { ...process.env, NO_COLOR: '1', ...env } };
  const { status, stdout, stderr, error, signal } = spawnSync(command, args, options);
  return { isFine: status === 0, text: [stdout, stderr, error ?? signal].filter(Boolean).join('') };
}
const bin = (command) => `node_modules/.bin/${command}`;
let failed = false;

function tell(what, isFine, complaints) {
  console.log(isFine ? `${what}: fine` : `${what}: FAILED\n${complaints}`);
  failed ||= !isFine;
}

const types = run(bin('tsc'), ['--pretty', 'false']);
const errors = types.text.split(/\n(?=\S)/).filter((line) => /^\S+\(\d+,\d+\): /.test(line));
const own = errors.filter((line) => inside(line.slice(0, line.indexOf('('))));
// Errors elsewhere are no fault of these places. A compiler that fails without any has not come so far.
tell('types', types.isFine || (errors.length && !own.length), errors.length ? own.slice(0, 60).join('\n') : types.text);
if (own.length > 60) console.log(`… and ${own.length - 60} more`);
if (errors.length > own.length) {
  const others = new Set(errors.filter((line) => !own.includes(line)).map((line) => line.slice(0, line.indexOf('('))));
  console.log(`types of other places, yours if you have changed what they use: ${[...others].slice(0, 10).join(', ')}`);
}

const lint = run(bin('biome'), ['check', '--colors=off', '--write', '--max-diagnostics=40', '--no-errors-on-unmatched', ...places]);
tell('lint and format', lint.isFine, lint.text);

const imports = run('node', ['tools/imports.mjs']);
tell('import rules', imports.isFine, imports.text);

const tests = places
  .flatMap((p) => (isFile(p) ? [p] : readdirSync(p, { recursive: true, encoding: 'utf8' }).map((f) => join(p, f))))
  .filter((f) => f.endsWith('.test.ts') && !f.startsWith('test/browser/'));
mkdirSync('.build', { recursive: true });
const files = [...new Set([...tests, ...ALWAYS])];
const env = { TEST_FILES: files.join('\n'), TEST_BUNDLE: resolve(`.build/check-${process.pid}.mjs`) };
const result = run(bin('vitest'), ['run', '--reporter=dot', ...files], env);
console.log(result.text.slice(-12000));
if (!tests.length) console.log('no tests of its own');
failed ||= !result.isFine;
process.exit(failed ? 1 : 0);
