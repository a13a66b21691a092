/*
 * Compares source files on disk with the import lines that should load them, reading both as text
 * and running none of them. Paths are relative to the working folder, so the tests have to start
 * from the root of the project.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';

const modulesOf = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts'))
    .map((file) => join(folder, file));
const hasRows = (file: string): boolean => /^export default \[/m.test(readFileSync(file, 'utf8'));

// What such a list forgets is never loaded, and nothing else says so.
test.each([
  ['src/features.ts', 'src', /\/feature\.ts$/],
  ['src/samples/all.ts', 'src', /\/samples\w*\.ts$/],
  ['server/handlers/index.ts', 'server/handlers', /\/(?!index)\w+\.ts$/],
  ['assets/tables/index.ts', 'assets/tables', /\/(?!index)\w+\.ts$/],
  ['src/data/excel/index.ts', 'src/data/excel', /\/(?!index|columns)\w+\.ts$/],
])('%s names each module of its kind', (list, folder, kind) => {
  // Paths are resolved from the folder of the list: './a' in src/features.ts becomes src/a.ts, the
  // same form that modulesOf gives, so the two can be compared as strings.
  const named = [...readFileSync(list, 'utf8').matchAll(/^(?:import (?:\w+ from )?|export \* from )'(\.[^']+)';/gm)].map(
    ([, path]) => `${join(dirname(list), path)}.ts`,
  );
  const there = modulesOf(folder).filter((file) => kind.test(file) && !file.startsWith('src/shared'));
  // A table counts only if it exports an array by default; one that is listed without such rows
  // shows up as gone.
  const due = folder === 'assets/tables' ? there.filter(hasRows) : there;
  expect({ forgotten: due.filter((file) => !named.includes(file)), gone: named.filter((file) => !due.includes(file)) }).toEqual({
    forgotten: [],
    gone: [],
  });
});

test('each feature loads its badges and its lessons', () => {
  const files = modulesOf('src/wnds');
  const loaded = files
    .filter((file) => file.endsWith('/feature.ts'))
    .flatMap((file) =>
      [...readFileSync(file, 'utf8').matchAll(/^import '(\..+)';$/gm)].map(([, path]) => `${join(dirname(file), path)}.ts`),
    );
  const owned = files.filter((file) => /\/(?:badges|lessons)\.ts$/.test(file) && file !== 'src/wnds/new_guide/lessons.ts');
  expect(owned.filter((file) => !loaded.includes(file))).toEqual([]);
});
