import { readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { build, type InputOptions, type OutputChunk, type OutputOptions, type Plugin } from 'rolldown';
import { constants } from './constants.mjs';

/** How the page's program is bundled; release builds lose all code that stands behind DEVELOPMENT. */
export function pageBundle(development: boolean, file: string): InputOptions & { output: OutputOptions } {
  return {
    input: 'src/main.ts',
    platform: 'browser',
    transform: { define: constants(development) },
    // Modules may import each other in circles; `tools/imports.mjs` finds the harmful ones.
    onLog: (level, log, next) => (level === 'warn' && log.code === 'CIRCULAR_DEPENDENCY') || next(level, log),
    output: { file, sourcemap: development || 'hidden', minify: !development, codeSplitting: false },
  };
}

const LACKING = ['TextEncoder', 'TextDecoder', 'atob', 'btoa', 'queueMicrotask'];

/** The same program for the mini-game platform: a plain script in the language of 2020, with what that platform lacks. */
export function miniGameBundle(): InputOptions & { output: OutputOptions } {
  const { transform, output, ...page } = pageBundle(false, 'main.js');
  const lacking = resolve('src/engine/platform/lacking.ts');
  const inject = Object.fromEntries(LACKING.map((name): [string, [string, string]] => [name, [lacking, name]]));
  return { ...page, transform: { ...transform, target: 'es2020', inject }, output: { ...output, format: 'iife' } };
}

/** Writes a program for players and gives its scripts with their maps, which are not for players. */
export async function buildReleased(folder: string, bundle: InputOptions & { output: OutputOptions }): Promise<OutputChunk[]> {
  const { output } = await build({ ...bundle, write: false });
  const scripts = output.filter((one) => one.type === 'chunk');
  for (const { fileName, code } of scripts) writeFileSync(`${folder}/${fileName}`, code);
  return scripts;
}

const FIRST_DATA = ['settings.json', 'files/index.json'];

/** Writes the release's page and program. What the program imports later becomes a file of its own. */
export async function buildProgram(folder: string, input = 'src/main.ts'): Promise<OutputChunk[]> {
  const bundle = pageBundle(false, '');
  const names = { dir: '.', entryFileNames: 'main.js', chunkFileNames: 'game-[hash].js' };
  const { minify, sourcemap } = bundle.output;
  const program = await buildReleased(folder, { ...bundle, input, output: { ...names, minify, sourcemap } });
  // The browser asks for them together with the program, not when it has read it.
  const data = FIRST_DATA.map((file) => `<link rel="preload" href="${file}" as="fetch" crossorigin>`);
  const scripts = new Set(program[0].imports);
  // What they import joins the set while it is walked through.
  for (const file of scripts) for (const next of program.find(({ fileName }) => fileName === file)?.imports ?? []) scripts.add(next);
  const links = [...data, ...[...scripts].map((file) => `<link rel="modulepreload" href="${file}">`)];
  writeFileSync(`${folder}/index.html`, readFileSync('index.html', 'utf8').replace('</head>', `${links.join('')}</head>`));
  return program;
}

/** Beside others who are at work: a module that they have not written yet stands empty. Goes with `shimMissingExports`. */
export const missingModules: Plugin = {
  name: 'missing',
  async resolveId(id, importer) {
    if (!importer || !id.startsWith('.')) return null;
    return (await this.resolve(id, importer, { skipSelf: true })) ?? '\0missing';
  },
  load: (id) => (id === '\0missing' ? 'export {};' : null),
};
