/*
 * Keeps three things in step: the sound recipes, the mp3 files in assets/music, and the names used
 * in the source.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { groups } from '../tools/sound/effects';
import { tunes } from '../tools/sound/tunes';

const effects = groups.flatMap((group) => Object.keys(group.effects));

// That there is a recipe for each name that the code asks for is up to the types.
test('each recipe has its file and each file its recipe', () => {
  const files = readdirSync('assets/music', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.mp3'));
  const made = [...effects.map((name) => `effect/${name}.mp3`), ...Object.keys(tunes).map((name) => `${name}.mp3`)];
  expect(files.sort()).toEqual(made.sort());
});

test('the code plays each sound', () => {
  // Files ending in sounds.ts are left out, so being named there does not count as being played.
  const sources = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!sounds)\.ts$/.test(file));
  const code = sources.map((file) => readFileSync(`src/${file}`, 'utf8')).join('\n');
  // Only the last part of the name is sought, after a quote or slash and before a closing quote,
  // so a longer name with the same ending does not match.
  const isPlayed = (name: string): boolean => new RegExp(`['/]${name.replace(/.*\//, '')}'`).test(code);
  expect([...effects, ...Object.keys(tunes)].filter((name) => !isPlayed(name))).toEqual([]);
});
