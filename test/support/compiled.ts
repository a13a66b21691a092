import { existsSync, readdirSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { threadId } from 'node:worker_threads';
import { missingModules } from '../../tools/bundle';
import { constants } from '../../tools/constants.mjs';

/** A module with all that it needs in one file, made anew when something in the folders has changed. */
export async function compiled<T>(entry: string, name: string, folders: readonly string[]): Promise<T> {
  const file = resolve('.build', `${name}.mjs`);
  const changes = folders.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => statSync(`${folder}/${name}`).mtimeMs),
  );
  if (existsSync(file) && statSync(file).mtimeMs > Math.max(...changes)) return import(file);
  const { rolldown } = await import('rolldown');
  const build = await rolldown({
    input: entry,
    platform: 'node',
    external: (id) => !/^[./\0]/.test(id),
    transform: { define: constants(true) },
    shimMissingExports: true,
    plugins: [missingModules],
    onLog() {},
  });
  const { output } = await build.generate({ codeSplitting: false });
  await build.close();
  // Other tests may be reading the file, or making it as well.
  const mine = `${file}.${process.pid}.${threadId}`;
  writeFileSync(mine, output[0].code);
  renameSync(mine, file);
  return import(file);
}
