import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type Browser, chromium } from 'playwright-core';

/**
 * The Chromium on the PATH, without a window; it asks nobody on the network for anything. `likePhones`: its graphics process has the
 * canvases and painted pictures, too.
 */
export function openBrowser(likePhones = false): Promise<Browser> {
  const file = programOnPath('chromium');
  if (!file) throw new Error('no chromium on the PATH');
  const quiet = ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'];
  const graphics = likePhones ? ['--use-angle=swiftshader', '--enable-gpu-rasterization'] : [];
  return chromium.launch({
    executablePath: file,
    args: [...quiet, ...graphics, '--enable-unsafe-swiftshader', '--autoplay-policy=no-user-gesture-required'],
  });
}

export const programOnPath = (name: string): string | undefined =>
  (process.env['PATH'] ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find(canRun);

function canRun(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
