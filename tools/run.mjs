// Runs a TypeScript tool: `node tools/run.mjs tools/start.ts [arguments]`. It is bundled first, packages stay outside.
import { rmSync } from 'node:fs';
import { basename, dirname, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { rolldown } from 'rolldown';
import { constants } from './constants.mjs';

/** Bundles one entry for Node and gives the file it was written to: each process has its own, so that two can run at once. */
export async function compile(entry) {
  const file = resolve('.build/tools', `${basename(dirname(entry))}-${basename(entry, '.ts')}-${process.pid}.mjs`);
  const build = await rolldown({
    input: resolve(entry),
    platform: 'node',
    external: (id) => !/^[./\0]/.test(id),
    transform: { define: constants(true) },
    shimMissingExports: !!process.env.SHIM,
    onLog: (level, log, next) => level === 'warn' || next(level, log),
  });
  await build.write({ file, sourcemap: true, codeSplitting: false });
  await build.close();
  return file;
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const [, , entry, ...args] = process.argv;
  process.setSourceMapsEnabled(true);
  process.argv = [process.argv[0], resolve(entry), ...args];
  const file = await compile(entry);
  process.on('exit', () => {
    for (const made of [file, `${file}.map`]) rmSync(made, { force: true });
  });
  await import(pathToFileURL(file).href);
}
