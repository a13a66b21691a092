import { BrowserPlatform } from './BrowserPlatform';
import { HeadlessPlatform } from './HeadlessPlatform';
import { MiniGamePlatform } from './MiniGamePlatform';
import type { MiniGameDevice } from './miniGameDevice';
import type { Platform } from './types';

declare const wx: MiniGameDevice | undefined;

function find(): Platform {
  if (typeof document !== 'undefined') return new BrowserPlatform();
  return typeof wx === 'undefined' ? new HeadlessPlatform() : new MiniGamePlatform(wx);
}

/** The device that the program runs on. Module code may ask it before the program starts. */
export let platform: Platform = find();

export function usePlatform(other: Platform): void {
  platform = other;
}
