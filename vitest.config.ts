// Tests run against one bundle of src/, made anew for each run: loading thousands of modules one by one costs a
// single test 25 s, the bundle 2 s. Each test file still gets a fresh program, so static state never leaks.
import { readFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { setFlagsFromString } from 'node:v8';
import { parseSync } from 'rolldown/utils';
import { defineConfig } from 'vitest/config';
import { constants } from './tools/constants.mjs';

// Node 20 crashes now and then when a test file's thread ends while its compiler wants garbage to be marked step by step.
setFlagsFromString('--no-incremental-marking');

const root = import.meta.dirname;
const src = `${root}/src/`;
process.env.TEST_BUNDLE ??= `${root}/.build/game.mjs`;
const bundle = process.env.TEST_BUNDLE;
const key = (file: string): string => file.slice(src.length, -3).replace(/\W/g, '_');

function exportedNames(file: string): string[] {
  const { module } = parseSync(file, readFileSync(file, 'utf8'));
  return module.staticExports
    .flatMap((e) => e.entries)
    .filter((e) => !e.isType)
    .flatMap((e) => e.exportName.name ?? []);
}

/** A module that only passes others on (`export * from`) is handed over whole. */
function passesOn(file: string): string[] {
  const { module } = parseSync(file, readFileSync(file, 'utf8'));
  return module.staticExports
    .flatMap((e) => e.entries)
    .flatMap((e) => (e.exportName.kind === 'None' && e.moduleRequest ? e.moduleRequest.value : []));
}

export default defineConfig({
  define: constants(true),
  plugins: [
    {
      name: 'tests use the bundle',
      enforce: 'pre',
      async resolveId(id, importer) {
        if (!importer || importer.startsWith(src)) return null;
        const from = importer.startsWith('\0game:') ? importer.slice(6) : importer;
        const found = await this.resolve(id, from, { skipSelf: true });
        return found?.id.startsWith(src) ? `\0game:${found.id}` : null;
      },
      load(id) {
        if (!id.startsWith('\0game:')) return null;
        const file = id.slice(6);
        const names = new Set(exportedNames(file));
        for (const from of passesOn(file)) for (const name of namesBehind(file, from)) names.add(name);
        return `import program from ${JSON.stringify(bundle)};\nexport const { ${[...names].join(', ')} } = program.${key(file)};`;
      },
    },
  ],
  test: {
    include: ['test/**/*.test.ts'],
    exclude: process.env.TEST_BROWSER ? [] : ['test/browser/**'],
    pool: 'threads',
    // Waiting is never part of a test; a busy machine is.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    globalSetup: './test/bundle.ts',
    setupFiles: './test/seed.ts',
    server: { deps: { external: [/\/\.build\//] } },
  },
});

function namesBehind(file: string, from: string): string[] {
  const base = resolve(dirname(file), from);
  for (const path of [`${base}.ts`, `${base}/index.ts`, base]) {
    try {
      return [...exportedNames(path), ...passesOn(path).flatMap((next) => namesBehind(path, next))];
    } catch {}
  }
  return [];
}
