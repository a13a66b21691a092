import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

test('the list of features names each of them', () => {
  const features = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => !file.startsWith('shared') && /(?:^|\/)feature\.ts$/.test(file),
  );
  const named = [...readFileSync('src/features.ts', 'utf8').matchAll(/^import '\.\/(.+)';$/gm)].map(([, path]) => `${path}.ts`);
  expect(named.toSorted()).toEqual(features.toSorted());
});
