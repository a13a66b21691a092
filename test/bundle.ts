import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { serialize } from 'node:v8';
import { Script } from 'node:vm';
import { rolldown } from 'rolldown';
import { constants } from '../tools/constants.mjs';

const root = resolve(import.meta.dirname, '..');
const src = `${root}/src/`;

/** The modules of src/ that these test files reach, through helpers beside them too. */
function reachedFrom(tests: string[]): string[] {
  const found = new Set<string>();
  const seen = new Set(tests);
  for (const file of seen) {
    for (const [, id] of readFileSync(file, 'utf8').matchAll(/(?:from|import)\s*\(?\s*'(\.[^']+)'/g)) {
      const target = resolve(dirname(file), id);
      const path = [target, `${target}.ts`, `${target}/index.ts`].find((one) => one.endsWith('.ts') && existsSync(one));
      if (!path) continue;
      if (path.startsWith(src)) found.add(path.slice(src.length));
      else if (path.startsWith(root)) seen.add(path);
    }
  }
  return [...found];
}

/** To parse the program takes longer than to start it, so it is parsed once for all test files. Only a script can be, not a module. */
const loader = (script: string): string => `import { readFileSync } from 'node:fs';
import { deserialize } from 'node:v8';
import { Script } from 'node:vm';
const filename = ${JSON.stringify(script)};
const { source, cachedData } = deserialize(readFileSync(filename + '.cache'));
new Script(source, { filename, cachedData }).runInThisContext();
export default globalThis.program;
`;

/** Bundles the modules of src/ under a name each, so that a test file loads one file instead of thousands. */
export default async function setup(): Promise<() => void> {
  const only = process.env.TEST_FILES?.split('\n').filter(Boolean);
  const files = only
    ? reachedFrom(only.map((file) => resolve(file)))
    : readdirSync(src, { recursive: true, encoding: 'utf8' }).filter((f) => /(?<!\.d|^main)\.ts$/.test(f));
  const all = files.map((f) => `export * as ${f.slice(0, -3).replace(/\W/g, '_')} from './${f.slice(0, -3)}';`).join('\n');
  const build = await rolldown({
    input: 'all',
    transform: { define: constants(true) },
    shimMissingExports: !!only,
    plugins: [
      {
        name: 'all',
        async resolveId(id, importer) {
          if (id === 'all') return `${src}all.ts`;
          if (!only || !id.startsWith('.')) return null;
          // Beside others who are at work: a module that they have not written yet stands empty.
          return (await this.resolve(id, importer, { skipSelf: true })) ?? '\0missing';
        },
        load: (id) => (id === `${src}all.ts` ? all || 'export {};' : id === '\0missing' ? 'export {};' : null),
      },
    ],
    onLog: (level, log, next) => (level === 'warn' && log.code === 'CIRCULAR_DEPENDENCY') || next(level, log),
  });
  const file = process.env.TEST_BUNDLE ?? `${root}/.build/game.mjs`;
  const script = file.replace(/\.mjs$/, '.js');
  await build.write({ file: script, format: 'iife', name: 'program', strict: true, sourcemap: true, codeSplitting: false });
  await build.close();
  const source = readFileSync(script, 'utf8');
  writeFileSync(`${script}.cache`, serialize({ source, cachedData: new Script(source, { filename: script }).createCachedData() }));
  writeFileSync(file, loader(script));
  return () => {
    if (only) for (const name of [file, script, `${script}.map`, `${script}.cache`]) rmSync(name, { force: true });
  };
}
