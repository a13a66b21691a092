import { spawn } from 'node:child_process';

/** Where the files lie that are made from others, beside those in assets/. */
export const MADE_FILES = '.build/assets';

let running: Promise<boolean> | null = null;
let next: Promise<boolean> | null = null;

/**
 * Writes the configuration file from the sample rows. A program of its own, since the rows are code that changes; one at a
 * time, and once more for all that has changed meanwhile.
 */
export function exportTables(): Promise<boolean> {
  if (running) {
    next ??= running.then(() => {
      next = null;
      return exportTables();
    });
    return next;
  }
  const tool = spawn(process.execPath, ['tools/run.mjs', 'tools/excel.ts', `${MADE_FILES}/excel.bin`], { stdio: 'inherit' });
  running = new Promise((resolve) =>
    tool.on('exit', (code) => {
      running = null;
      resolve(code === 0);
    }),
  );
  return running;
}
