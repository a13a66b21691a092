import { spawn } from 'node:child_process';

/** Where the files lie that are made from others, beside those in assets/. */
export const MADE_FILES = '.build/assets';

/** Writes the configuration file from the sample rows. A program of its own, since the rows are code that changes. */
export function exportTables(): Promise<boolean> {
  const tool = spawn(process.execPath, ['tools/run.mjs', 'tools/excel.ts', `${MADE_FILES}/excel.bin`], { stdio: 'inherit' });
  return new Promise((resolve) => tool.on('exit', (code) => resolve(code === 0)));
}
